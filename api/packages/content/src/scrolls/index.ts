export * from "./catalog";
export * from "./knowledge";
export * from "./types";
