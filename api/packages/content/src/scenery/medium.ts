/*
 * Scatters up to four middle-sized props over one cell, always the same for the same cell and
 * terrain. Cheap looks at the whole cell come first, then up to eight hashed places are tried in
 * turn, and the full terrain is sampled only for a place that is clear of anchors and of props
 * already set. The biome and a hashed roll then decide what grows there and how wide it is, and
 * makeSceneryProp builds it.
 */
import { signedCoastDistance } from "../world-geography/coast";
import { hashCell } from "../world-geography/hash";
import { sampleMacro, sampleTerrain, type TerrainSample } from "../world-terrain/sampler";
import { isNearSceneryAnchor } from "./anchors";
import { makeSceneryProp, type SceneryProp, type ScenerySprite } from "./props";

/**
 * Must equal the size that index.ts keeps for tier M, which is used there to turn boxes into
 * cells.
 */
const CELL_SIZE = 4096;
const MOST = 4;
/**
 * Kept within a cell only. Props of neighbouring cells are held apart by the strip of some 360
 * units left free along each side.
 */
const SPACING = 900;

/** Sea stacks, highland groves and cliff faces of one cell. */
export function scatterMediumScenery(column: number, row: number): SceneryProp[] {
  const left = column * CELL_SIZE;
  const top = row * CELL_SIZE;
  const props: SceneryProp[] = [];
  if (isBare(left, top)) return props;
  if (signedCoastDistance(left + CELL_SIZE / 2, top + CELL_SIZE / 2) < -3200) return props;
  for (let attempt = 0; attempt < 8 && props.length < MOST; attempt++) {
    // Each attempt uses three salts of its own, 211 to 213 and then 218 to 220. Other salts would
    // move the scenery of the whole world.
    const wx = left + 360 + (hashCell(column, row, 7 * attempt + 211) % 3376);
    const wy = top + 360 + (hashCell(column, row, 7 * attempt + 212) % 3376);
    const roll = hashCell(column, row, 7 * attempt + 213);
    if (isNearSceneryAnchor(wx, wy, 480)) continue;
    if (props.some((prop) => (prop.wx - wx) ** 2 + (prop.wy - wy) ** 2 < SPACING * SPACING)) continue;
    const ground = sampleTerrain(wx, wy);
    const growth = growthOn(ground, roll);
    if (!growth) continue;
    // The attempt's number, not the count of props, goes into the id, so skipped attempts leave
    // gaps.
    const id = `feat:M:${column}:${row}:${attempt}`;
    props.push(makeSceneryProp({ id, wx, wy, tier: "M", region: ground.region }, ...growth));
  }
  return props;
}

/** Three cheap looks tell most of the sea and the plains from ground worth sampling. */
function isBare(left: number, top: number): boolean {
  // One look that isn't bare is enough to have the cell scattered, and ends the looking.
  return [0.5, 0.2, 0.8].every((share) => {
    const macro = sampleMacro(left + CELL_SIZE * share, top + CELL_SIZE * share);
    return macro.macroElev < 0.05 && macro.reefW < 0.2 && macro.macroForest < 0.35 && macro.rockW < 0.2;
  });
}

/**
 * One roll settles both whether something grows and its width. In a forest far enough from the
 * coast, 1234 passes, as 1234 % 10 is 4, and gives 680 + 394 = 1074 units.
 */
function growthOn(
  { biome, coastDist, region }: TerrainSample,
  roll: number,
): readonly [sprite: ScenerySprite, width: number] | undefined {
  switch (biome) {
    case "SHALLOW_REEF":
      if (coastDist < -360 || coastDist > -80 || roll % 3 !== 0) return undefined;
      return ["water-seastack", 480 + (roll % 240)];
    case "DENSE_FOREST":
    case "PINE_HIGHLAND":
      return coastDist >= 220 && roll % 10 < 6 ? ["grove-highland", 680 + (roll % 420)] : undefined;
    case "ROCKY_FOOTHILLS":
    case "MOUNTAIN_SLOPE":
      return roll % 10 < 6 ? [cliffOf(region), 640 + (roll % 510)] : undefined;
    default:
      return undefined;
  }
}

function cliffOf(region: TerrainSample["region"]): ScenerySprite {
  if (region === "dark-basalt") return "rock-cliff-basalt";
  return region === "wind-cliffs" ? "rock-cliff-limestone" : "rock-cliff-sandstone";
}
