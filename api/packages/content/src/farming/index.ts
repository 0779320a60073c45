export * from "./barn-recipes";
export * from "./critters";
export * from "./crops";
export * from "./plots";
export * from "./protection";
export * from "./silo";
export * from "./soil";
export * from "./tiers";
