export * from "./catalog";
export * from "./effects";
export * from "./ids";
export * from "./resources";
export * from "./types";
