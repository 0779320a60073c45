/** The build's name and number, as the store and the title screen show them. */
export const BUILD_VERSION = Object.freeze({ version: "0.1.0-alpha", code: "208" });
