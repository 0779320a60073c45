export * from "./blueprints";
export * from "./expertise";
export * from "./joinery";
export * from "./wayboard";
