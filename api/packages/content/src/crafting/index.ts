export * from "./blueprints";
export * from "./expertise";
export * from "./joinery";
export * from "./practice";
export * from "./wayboard";
