export * from "./expand";
export * from "./sites";
export * from "./slots";
export * from "./vocabulary";
