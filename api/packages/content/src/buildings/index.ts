export * from "./construction";
export * from "./hierarchy-data";
export type { BuildingUpgrade } from "./ladders";
export * from "./requirements";
export * from "./upgrades";
