/*
 * Turns one sample of terrain and water into a map colour. Sources are tried in order of
 * precedence: fresh water, sea, rivers and lava, and finally land, whose biome colour is blended
 * step by step and then shaded by relief. The first one that yields a colour wins. The result
 * depends on the arguments alone, so a place keeps its colour when a picture is moved and partly
 * repainted.
 */
import type { WaterCue } from "@brindova/content/water-immersion";
import type { TerrainSample } from "@brindova/content/world-terrain/sampler";
import { BIOME_COLOURS, type Colour, clampChannel, mixColour } from "../cartography/colours";

export type MapGround = Pick<
  TerrainSample,
  | "biome"
  | "canopy"
  | "coastDist"
  | "floraKind"
  | "heightM"
  | "hillshade"
  | "inRoute"
  | "lavaFactor"
  | "reefFactor"
  | "riverFactor"
  | "sandFactor"
  | "snowFactor"
  | "vegetation"
>;

export interface MapPlace {
  worldX: number;
  worldY: number;
  worldUnitsPerPixel: number;
}

const SEA_ABYSS = BIOME_COLOURS.DEEP_OCEAN;
const SEA_SHALLOW: Colour = [56, 174, 170];
const SEA_MID: Colour = [30, 130, 148];
const SEA_DEEP: Colour = [18, 82, 118];
const REEF_TINT: Colour = [42, 182, 148];
const COAST_INK: Colour = [16, 66, 82];
const RIVER_COLOUR: Colour = [40, 142, 170];
const RIVERBANK_TINT: Colour = [52, 152, 66];

/**
 * Marine water has no entry, so land under the tide falls through to the land colours.
 */
const FRESH_WATER: Partial<Record<WaterCue["mapKind"], Colour>> = {
  waterfall: [178, 234, 248],
  fresh_calm: [44, 144, 176],
  fresh_fast: [58, 166, 200],
  tidal: [36, 136, 162],
  intertidal: [74, 174, 170],
};

const FLORA: Partial<Record<TerrainSample["floraKind"], Colour>> = {
  marsh_reed: [64, 144, 82],
  pine: [32, 108, 62],
  broadleaf: [30, 114, 48],
  fern_highland: [88, 126, 78],
  moss_basalt: [74, 102, 78],
};

const ROCKY: ReadonlySet<string> = new Set([
  "ROCKY_FOOTHILLS",
  "MOUNTAIN_SLOPE",
  "WIND_CLIFFS",
  "BASALT_PLAIN",
  "MOUNTAIN_PEAK",
  "VOLCANIC_PEAK",
]);

/** The colour of the ground at one point of the mini-map. */
export function minimapPixelColour(
  ground: MapGround,
  water: Pick<WaterCue, "submerged" | "mapKind">,
  place: MapPlace,
): Colour {
  const [red, green, blue] =
    (water.submerged && FRESH_WATER[water.mapKind]) ||
    (ground.coastDist <= 0 && seaColour(ground, Math.max(1, place.worldUnitsPerPixel))) ||
    flowColour(ground) ||
    withRelief(landColour(ground, place), ground);
  return [clampChannel(red), clampChannel(green), clampChannel(blue)];
}

/** Bands of depth along the coast. They keep a width that can be seen, however far away the map is. */
function seaColour(ground: MapGround, unitsPerPixel: number): Colour {
  const band = (most: number, least: number, pixels: number) =>
    Math.min(most, Math.max(least, pixels * unitsPerPixel));
  const offshore = -ground.coastDist;
  // At 79 units per pixel, 2.2 pixels make 174 units, above the least of 160. The middle band
  // would be 356 and is raised to 900.
  const shallow = band(42_000, 160, 2.2);
  const middle = band(48_000, 900, 4.5);
  const deep = band(36_000, 1800, 6);
  const ink = band(28_000, 24, 1.15);
  let colour: Colour;
  if (offshore < shallow) colour = mixColour(SEA_SHALLOW, SEA_MID, offshore / shallow);
  else if (offshore < shallow + middle) {
    // At the mini-map's scale, 500 units offshore gives (500 - 174) / 900, so 0.36 of the way from
    // middle to deep.
    colour = mixColour(SEA_MID, SEA_DEEP, (offshore - shallow) / middle);
  } else colour = mixColour(SEA_DEEP, SEA_ABYSS, (offshore - shallow - middle) / deep);
  const isKelp = ground.floraKind === "coastal_kelp";
  // Kelp tints even where there is no reef. A full reef with dense kelp would reach 0.83 and stops
  // at 0.6.
  if (ground.reefFactor > 0.14 || isKelp) {
    const kelp = isKelp ? 0.28 * ground.vegetation : 0;
    colour = mixColour(colour, REEF_TINT, Math.min(0.6, 0.55 * ground.reefFactor + kelp));
  }
  // Goes on last, so reefs do not hide the shoreline. At the coast it is pure ink, gone after
  // about 91 units at the mini-map's scale.
  return offshore < ink ? mixColour(COAST_INK, colour, offshore / ink) : colour;
}

function flowColour({ biome, riverFactor, lavaFactor }: MapGround): Colour | undefined {
  if (biome === "RIVER_WATER" || riverFactor >= 0.46) {
    return mixColour([56, 156, 176], RIVER_COLOUR, (riverFactor - 0.42) / 0.25);
  }
  if (biome === "LAVA_FISSURE" || lavaFactor >= 0.48) {
    return mixColour([184, 72, 34], [244, 134, 52], (lavaFactor - 0.42) / 0.4);
  }
  return undefined;
}

function landColour(ground: MapGround, place: MapPlace): Colour {
  const { biome, vegetation, floraKind, riverFactor, sandFactor, snowFactor } = ground;
  // A biome without a colour of its own is shown as meadow.
  let colour = BIOME_COLOURS[biome] ?? BIOME_COLOURS.COASTAL_MEADOW;
  const isRocky = ROCKY.has(biome);
  if (vegetation > 0.14 && !isRocky) {
    colour = mixColour(colour, FLORA[floraKind] ?? [124, 178, 82], Math.min(0.68, 0.65 * vegetation));
  } else if (isRocky && vegetation > 0.25) {
    colour = mixColour(colour, [94, 118, 86], Math.min(0.24, 0.38 * (vegetation - 0.25)));
  }
  // Banks grow greener up to 0.46, where flowColour has already taken over. A factor of 0.29 gives
  // a share of 0.275.
  if (riverFactor > 0.12 && riverFactor < 0.46) {
    colour = mixColour(colour, RIVERBANK_TINT, Math.min(0.55, (0.55 * (riverFactor - 0.12)) / 0.34));
  }
  // Comes before sand, snow and route, so that they lie over the plants.
  colour = withTexture(colour, ground, place);
  if (sandFactor > 0.35 && ground.coastDist < 90) {
    colour = mixColour(colour, BIOME_COLOURS.SAND_BEACH, Math.min(0.52, 0.78 * (sandFactor - 0.35)));
  }
  if (snowFactor > 0.2) {
    colour = mixColour(colour, [236, 244, 248], Math.min(0.9, 1.1 * (snowFactor - 0.2)));
  }
  // Mixed last, so a route stays visible through snow and trees.
  return ground.inRoute ? mixColour(colour, [216, 194, 148], 0.58) : colour;
}

/** Crowns of trees, and lighter and darker patches of grass and reed. */
function withTexture(colour: Colour, ground: MapGround, place: MapPlace): Colour {
  const { canopy, vegetation, floraKind } = ground;
  const noise = canopyNoise(place.worldX, place.worldY, place.worldUnitsPerPixel);
  if (canopy > 0.2) {
    const [dark, light]: readonly Colour[] =
      floraKind === "pine"
        ? [
            [22, 78, 48],
            [52, 138, 76],
          ]
        : [
            [24, 86, 40],
            [64, 158, 66],
          ];
    const tone = mixColour(dark, light, 0.5 + 0.48 * noise);
    return mixColour(colour, tone, Math.min(0.76, 0.95 * (canopy - 0.2)));
  }
  if (floraKind === "meadow" && vegetation > 0.4 && noise > 0.25) {
    return mixColour(colour, [142, 192, 86], 0.32 * (noise - 0.25) * vegetation);
  }
  if (floraKind !== "marsh_reed") return colour;
  // The sign picks the lighter or darker reed and the size sets the strength, so there is no jump
  // at zero.
  return mixColour(colour, noise > 0 ? [92, 166, 88] : [48, 122, 84], 0.26 * Math.abs(noise));
}

/** From -1 to 1. */
export function canopyNoise(x: number, y: number, unitsPerPixel = 80): number {
  // Patches grow with the scale of the map but have a least size. At 79 units per pixel, 2.4
  // pixels are 190, so 220 applies.
  const size = Math.max(220, 2.4 * unitsPerPixel);
  const broad = (2 * Math.PI) / (2.8 * size);
  const fine = (2 * Math.PI) / (1.45 * size);
  const a = Math.sin(broad * x + 0.63 * broad * y + 0.7) * Math.cos(broad * y - 0.58 * broad * x - 0.4);
  const b = Math.sin(fine * x - 0.71 * fine * y + 1.9) * Math.cos(fine * y + 0.49 * fine * x + 1.1);
  return Math.min(1, Math.max(-1, 0.62 * a + 0.38 * b));
}

/** Light from the north-west, then the steps and lines of height. */
function withRelief([red, green, blue]: Colour, { hillshade, heightM }: MapGround): Colour {
  // A hillshade of 1 is level ground. One that is not finite counts as level too, or it would
  // spoil all three channels.
  const light = Number.isFinite(hillshade) ? hillshade - 1 : 0;
  const lift = heightM >= 6 ? heightLift(heightM) : 0;
  // Lit slopes gain extra red and green and turn warm; in the shade red fades fastest, which
  // leaves a blue cast.
  if (light >= 0) {
    return [
      red * (1 + 0.68 * light) + 16 * light + lift,
      green * (1 + 0.62 * light) + 12 * light + lift,
      blue * (1 + 0.44 * light) + lift,
    ];
  }
  return [red * (1 + 0.7 * light) + lift, green * (1 + 0.6 * light) + lift, blue * (1 + 0.46 * light) + lift];
}

function heightLift(heightM: number): number {
  // Ground brightens by 2.5 for each 18 of height, up to 22, which is reached at 162.
  const step = Math.min(22, 2.5 * Math.floor(heightM / 18));
  // Coarse lines are tested first, since 120 is a multiple of 60, 24 and 6 and takes the darkest
  // line. At 24.5 the result is 2.5 - 17 = -14.5.
  if (heightM >= 60 && heightM % 60 < 2) return step - 28;
  if (heightM >= 24 && heightM % 24 < 1.35) return step - 17;
  return heightM % 6 < 0.75 ? step - 8 : step;
}
