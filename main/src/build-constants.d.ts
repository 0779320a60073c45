/** Set by the build: twelve hexadecimal digits of the sources it was made from. */
declare const __BUILD_SOURCE_ID__: string;
