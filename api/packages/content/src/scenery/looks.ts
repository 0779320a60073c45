import { fnv1a32 } from "../hash";
import type { SceneryProp } from "./props";

/** How a prop is shown. The renderer draws this, and what one runs into follows from it. */
export interface SceneryLook {
  kind: SceneryKind;
  /** 0 to 11. */
  variant: number;
  scale: number;
}

// biome-ignore format: one glance
export type SceneryKind =
  | "mountain" | "moss_boulder" | "granite_boulder" | "basalt_boulder" | "cliff_limestone" | "cliff_sandstone"
  | "cliff_basalt" | "boulder" | "ancient_canopy" | "jacaranda" | "cedar_pale" | "marsh_willow" | "alpine_frost"
  | "basalt_tree" | "grove" | "oak" | "flower" | "fern" | "berry_bush" | "reed" | "lilypad" | "log" | "shrub" | "pine";

const VARIANTS = 12;

export function sceneryLook(prop: Pick<SceneryProp, "id" | "kind" | "spriteKey" | "worldW">): SceneryLook {
  const scale = Math.max(0.8, Math.min(1.45, (prop.worldW || 96) / 108));
  return {
    kind: sceneryKind(prop),
    variant: fnv1a32(prop.id) % VARIANTS,
    scale: Math.round(scale * 100) / 100,
  };
}

/** Two of a kind are never quite the same size, nor do they look the same way. */
export const shownScale = ({ scale, variant }: SceneryLook): number => scale * (0.88 + (variant % 5) * 0.06);
/** In radians about the upright axis. */
export const shownTurn = ({ variant }: SceneryLook): number => variant * 2.1;

const ROCK_KINDS: ReadonlyMap<string, SceneryKind> = new Map([
  ["rock-boulders-moss", "moss_boulder"],
  ["rock-boulders-granite", "granite_boulder"],
  ["rock-boulders-basalt", "basalt_boulder"],
  ["rock-cliff-limestone", "cliff_limestone"],
  ["rock-cliff-sandstone", "cliff_sandstone"],
  ["rock-cliff-basalt", "cliff_basalt"],
]);

const TREE_KINDS: ReadonlyMap<string, SceneryKind> = new Map([
  ["tree-ancient-canopy", "ancient_canopy"],
  ["tree-jacaranda", "jacaranda"],
  ["tree-cedar-pale", "cedar_pale"],
  ["tree-marsh-willow", "marsh_willow"],
  ["tree-alpine-frost", "alpine_frost"],
  ["tree-basalt-gnarled", "basalt_tree"],
]);

/** What the renderer calls a prop. */
export function sceneryKind({ kind, spriteKey }: Pick<SceneryProp, "kind" | "spriteKey">): SceneryKind {
  if (spriteKey.startsWith("mtn-")) return "mountain";
  const rock = ROCK_KINDS.get(spriteKey);
  if (rock) return rock;
  // Sea stacks and the rims of tide pools are rock too.
  if (kind === "rock" || kind === "cliff" || kind === "water") return "boulder";
  const tree = TREE_KINDS.get(spriteKey);
  if (tree) return tree;
  if (kind === "grove") return "grove";
  if (spriteKey === "tree-oak") return "oak";
  if (kind === "flower" || kind === "fern") return kind;
  if (spriteKey === "bush-berry") return "berry_bush";
  if (kind === "reed" || kind === "lilypad" || kind === "log" || kind === "shrub") return kind;
  return "pine";
}
