/*
 * Fills one square cell of the world with small props, which depend only on the cell's column and
 * row, the hash and the terrain. Each try hashes a position, drops it when it is too near an
 * anchor or an earlier prop, samples the ground and boils it down to a few flags. These flags and
 * the biome pick a growth rule, and one hashed roll decides in it whether something grows, what,
 * and how wide. The order of tries matters, since earlier props take room and count towards the
 * cap that later ones meet.
 */
import { cos, sin } from "../steady-math";
import { signedCoastDistance } from "../world-geography/coast";
import { hashCell } from "../world-geography/hash";
import { sampleTerrain, type TerrainSample } from "../world-terrain/sampler";
import { isNearSceneryAnchor } from "./anchors";
import { makeSceneryProp, type SceneryProp, type ScenerySprite } from "./props";

const CELL_SIZE = 512;
/**
 * The most props a cell could ever get. Tries that fail are not made up for.
 */
const TRIES = 18;

type Growth = readonly [sprite: ScenerySprite, width: number];

/** A try at one spot: its ground, and the roll that decides what grows there. */
interface Spot {
  ground: TerrainSample;
  /**
   * One hash serves several choices: its remainders gate the growth and set the width, its shifted
   * bits mostly pick the kind.
   */
  roll: number;
  onPath: boolean;
  /** Steep or stony. */
  rough: boolean;
  /** Meadows change between open grass and groves in long waves. */
  lush: boolean;
}

/**
 * Picked by index from the roll, so a new order changes which flower stands at spots that already
 * have one.
 */
const FLOWERS = ["flower-sea-aster", "flower-sunfoil", "flower-coral-bell", "flower-star-bloom"] as const;

/** Flowers, shrubs, trees, logs and boulders of one cell. */
export function scatterSmallScenery(column: number, row: number): SceneryProp[] {
  const left = column * CELL_SIZE;
  const top = row * CELL_SIZE;
  const props: SceneryProp[] = [];
  // A corner lies about 362 from the centre and even a reef spot needs a coastDist of at least
  // -88, so a centre beyond -520 leaves nothing to find and the tries are spared.
  if (signedCoastDistance(left + CELL_SIZE / 2, top + CELL_SIZE / 2) < -520) return props;
  for (let attempt = 0; attempt < TRIES; attempt++) {
    // Offsets run from 28 to 483, so spots of two neighbouring cells stay at least 57 apart
    // although neither cell looks at the other. Each try takes three salts out of a stride of 5
    // (101 to 103, then 106 to 108), so no two draws share one.
    const wx = left + 28 + (hashCell(column, row, 5 * attempt + 101) % 456);
    const wy = top + 28 + (hashCell(column, row, 5 * attempt + 102) % 456);
    if (isNearSceneryAnchor(wx, wy, 120) || isCrowded(props, wx, wy)) continue;
    const ground = sampleTerrain(wx, wy);
    const spot = spotOn(ground, wx, wy, hashCell(column, row, 5 * attempt + 103));
    const isReef = ground.biome === "SHALLOW_REEF" && ground.coastDist >= -88 && ground.coastDist <= -24;
    if (!isReef && ground.coastDist < 12) continue;
    // Ends the whole cell, not just this try: with three props placed, a spot in open meadow stops
    // the loop even if a later try would have met dense forest.
    if (!isReef && props.length >= capOf(spot)) break;
    const growth = isReef ? tidePool(spot.roll, props.length) : growthOn(spot);
    if (!growth) continue;
    // Numbered by try, not by place in the list, so failed tries leave gaps.
    const id = `feat:S:${column}:${row}:${attempt}`;
    props.push(makeSceneryProp({ id, wx, wy, tier: "S", region: ground.region }, ...growth));
  }
  return props;
}

/**
 * The room depends on the prop already there, not on the newcomer, whose kind is still unknown.
 */
function isCrowded(props: readonly SceneryProp[], x: number, y: number): boolean {
  return props.some((prop) => {
    const room = prop.collidable ? 68 : 48;
    return (prop.wx - x) ** 2 + (prop.wy - y) ** 2 < room * room;
  });
}

function spotOn(ground: TerrainSample, x: number, y: number, roll: number): Spot {
  // The weights add up to 1, so the wave stays within -1 and 1. Its two parts repeat after roughly
  // 10,400 and 5,400 units, or 20 and 10 cells, so neighbouring cells mostly agree.
  const wave = 0.55 * sin(0.00048 * x + 0.00037 * y) + 0.45 * cos(0.00091 * x - 0.00073 * y);
  return {
    ground,
    roll,
    onPath: ground.inTerrace || ground.inRoute,
    rough: ground.slopeGrade >= 0.22 || ground.rockFactor >= 0.28,
    lush: wave >= 0.18,
  };
}

/** How many props the cell may hold for another to grow here. */
function capOf({ ground, onPath, rough, lush }: Spot): number {
  // Comes first, so that a path through dense forest holds 2 and not 8.
  if (onPath) return ground.landformId === "driftline-sunfield-terrace" ? 1 : 2;
  if (ground.biome === "DENSE_FOREST") return 8;
  if (rough || ground.biome === "ROCKY_FOOTHILLS" || ground.biome === "MOUNTAIN_SLOPE") return 5;
  return lush ? 6 : 3;
}

/**
 * The count takes in all props of the cell, not just pools. A roll of 30 with none placed gives a
 * width of 68 + 6 = 74.
 */
function tidePool(roll: number, already: number): Growth | undefined {
  return roll % 5 === 0 && already < 2 ? ["water-tidepool", 68 + (roll % 24)] : undefined;
}

function growthOn(spot: Spot): Growth | undefined {
  const { riverFactor, biome } = spot.ground;
  // A river's edge overrides the biome and the path. From 0.48 up the biome decides again.
  if (riverFactor > 0.16 && riverFactor < 0.48) return riverBank(spot.roll);
  switch (biome) {
    case "DENSE_FOREST":
      return forest(spot);
    case "PINE_HIGHLAND":
      return highland(spot);
    case "COASTAL_MEADOW":
    case "PALE_SHOAL":
      if (spot.onPath) return wayside(spot.roll);
      if (spot.rough && spot.ground.coastDist >= 24) return stonyMeadow(spot.roll);
      return spot.lush ? lushMeadow(spot) : openMeadow(spot);
    case "REED_MARSH":
      return marsh(spot);
    case "WIND_CLIFFS":
      return cliffTop(spot);
    case "BASALT_PLAIN":
      return basalt(spot);
    case "ROCKY_FOOTHILLS":
    case "MOUNTAIN_SLOPE":
      return mountainside(spot);
    default:
      return undefined;
  }
}

function riverBank(roll: number): Growth {
  const choice = (roll >>> 3) % 5;
  if (choice <= 2) return ["reed-cattail", 52 + (roll % 20)];
  if (choice === 3) return ["fern-giant", 56 + (roll % 18)];
  // The 4 has to match the length of FLOWERS. A roll of 75 gives choice 9 % 5 = 4, flower 1 and
  // width 48 + 3 = 51.
  return [FLOWERS[(roll >>> 6) % 4], 48 + (roll % 18)];
}

const MARSH_FOREST = ["tree-marsh-willow", "tree-oak", "tree-ancient-canopy", "tree-jacaranda"] as const;
const DRY_FOREST = [
  "tree-oak",
  "tree-ancient-canopy",
  "tree-jacaranda",
  "tree-pine",
  "tree-marsh-willow",
] as const;

function forest({ ground, roll, onPath }: Spot): Growth | undefined {
  if (roll % 10 >= 8) return undefined;
  const choice = (roll >>> 4) % 10;
  // On a path, choices 0 to 4 match no later line either and end as nothing. Off it, a roll of
  // 1000 in the dry forest gives choice 62 % 10 = 2, species 3, a pine, and width 92 + 28 = 120.
  if (choice <= 4 && !onPath) {
    const species = ground.region === "reed-marsh" ? MARSH_FOREST : DRY_FOREST;
    const tree = species[(roll >>> 8) % species.length];
    return [tree, tree === "tree-ancient-canopy" ? 128 + (roll % 42) : 92 + (roll % 36)];
  }
  if (choice === 5 || choice === 6) return ["fern-giant", 58 + (roll % 22)];
  if (choice === 7) return [flower(roll), 50 + (roll % 18)];
  if (choice === 8) return ["bush-berry", 56 + (roll % 18)];
  return onPath ? undefined : [logOrBoulder(roll), 64 + (roll % 22)];
}

function highland({ ground, roll, onPath }: Spot): Growth | undefined {
  if (roll % 10 >= 7) return undefined;
  const choice = (roll >>> 4) % 8;
  if (choice <= 4 && !onPath) {
    // Height is asked before the choice, so up here no other tree grows.
    if (ground.elevation >= 0.56) return ["tree-alpine-frost", 88 + (roll % 34)];
    if (choice === 0) return ["tree-ancient-canopy", 120 + (roll % 38)];
    return [roll % 2 === 0 ? "tree-pine" : "tree-cedar-pale", 88 + (roll % 34)];
  }
  if (choice === 5) return ["fern-giant", 56 + (roll % 18)];
  if (choice === 6) return [flower(roll), 52 + (roll % 18)];
  return onPath ? undefined : ["rock-boulders-moss", 64 + (roll % 22)];
}

function wayside(roll: number): Growth | undefined {
  return roll % 12 === 0 ? [flower(roll), 48 + (roll % 14)] : undefined;
}

function stonyMeadow(roll: number): Growth | undefined {
  if (roll % 10 >= 5) return undefined;
  const choice = (roll >>> 4) % 4;
  if (choice === 0) return ["rock-boulders-granite", 70 + (roll % 26)];
  if (choice === 1) return ["rock-cliff-limestone", 70 + (roll % 26)];
  return choice === 2 ? ["tree-pine", 82 + (roll % 24)] : ["fern-giant", 52 + (roll % 16)];
}

function openMeadow({ ground, roll }: Spot): Growth | undefined {
  if (roll % 10 >= 3) return undefined;
  const choice = (roll >>> 4) % 7;
  // Nearer the coast, choice 0 falls through to the berry bush.
  if (choice === 0 && ground.coastDist >= 42) {
    return [ground.biome === "PALE_SHOAL" ? "tree-cedar-pale" : "tree-oak", 98 + (roll % 28)];
  }
  if (choice >= 1 && choice <= 4) return [flower(roll), 48 + (roll % 16)];
  return ["bush-berry", 54 + (roll % 16)];
}

const PALE_GROVE = ["tree-cedar-pale", "tree-oak"] as const;
const MEADOW_GROVE = ["tree-oak", "tree-jacaranda", "tree-ancient-canopy", "tree-cedar-pale"] as const;

function lushMeadow({ ground, roll }: Spot): Growth | undefined {
  if (roll % 10 >= 7) return undefined;
  const choice = (roll >>> 4) % 8;
  // The choice is bits 4 to 6 of the roll and the species starts at bit 7, so neither sways the
  // other. Nearer than 34 these choices reach the last line: a log or boulder from 30 on, else
  // nothing.
  if (choice <= 2 && ground.coastDist >= 34) {
    const species = ground.biome === "PALE_SHOAL" ? PALE_GROVE : MEADOW_GROVE;
    return [species[(roll >>> 7) % species.length], 92 + (roll % 30)];
  }
  if (choice === 3 || choice === 4) return [flower(roll), 52 + (roll % 18)];
  if (choice === 5) return ["fern-giant", 54 + (roll % 18)];
  if (choice === 6) return ["bush-berry", 56 + (roll % 18)];
  return ground.coastDist >= 30 ? [logOrBoulder(roll), 64 + (roll % 24)] : undefined;
}

function marsh({ roll, onPath }: Spot): Growth | undefined {
  if (roll % 10 >= 8) return undefined;
  const choice = (roll >>> 4) % 6;
  // On a path these two choices become cattails.
  if (choice <= 1 && !onPath) return ["tree-marsh-willow", 88 + (roll % 28)];
  if (choice <= 3) return ["reed-cattail", 56 + (roll % 20)];
  return choice === 4 ? ["fern-giant", 54 + (roll % 18)] : ["flower-sea-aster", 48 + (roll % 18)];
}

function cliffTop({ roll, onPath }: Spot): Growth | undefined {
  if (roll % 10 >= 6) return undefined;
  const choice = (roll >>> 4) % 4;
  if (choice === 0 && !onPath) return ["tree-cedar-pale", 78 + (roll % 26)];
  if (choice === 1) return ["fern-giant", 52 + (roll % 18)];
  if (choice === 2) return ["flower-sunfoil", 48 + (roll % 18)];
  return onPath ? undefined : ["rock-boulders-granite", 70 + (roll % 28)];
}

function basalt({ roll, onPath }: Spot): Growth | undefined {
  if (roll % 10 >= 5 || onPath) return undefined;
  return [(roll >>> 4) % 3 === 0 ? "tree-basalt-gnarled" : "rock-boulders-basalt", 70 + (roll % 28)];
}

function mountainside({ ground, roll, onPath }: Spot): Growth | undefined {
  if (roll % 10 >= 6) return undefined;
  const even = (roll >>> 4) % 2 === 0;
  // Under enough canopy the even half ends here, so only cliffs are left for the lines below.
  // Boulders need a canopy under 0.35.
  if (ground.canopy >= 0.35 && even) {
    return !onPath && roll % 2 === 0 ? ["tree-pine", 82 + (roll % 26)] : ["fern-giant", 54 + (roll % 18)];
  }
  if (onPath) return undefined;
  const width = 68 + (roll % 34);
  if (ground.region === "dark-basalt") return [even ? "rock-boulders-basalt" : "rock-cliff-basalt", width];
  if (ground.region === "wind-cliffs") {
    return [even ? "rock-boulders-granite" : "rock-cliff-limestone", width];
  }
  return [even ? "rock-boulders-moss" : "rock-cliff-sandstone", width];
}

function flower(roll: number): ScenerySprite {
  return FLOWERS[(roll >>> 8) % FLOWERS.length];
}

function logOrBoulder(roll: number): ScenerySprite {
  return roll % 2 === 0 ? "log-mossy" : "rock-boulders-moss";
}
