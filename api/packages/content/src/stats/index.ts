export * from "./attributes";
export * from "./record";
export * from "./trader";
export * from "./vitals";
