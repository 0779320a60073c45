/** Of everything in this package. Page and server must carry the same. */
export const CONTENT_VERSION = 53;
