/*
 * Paints a square of the world pixel by pixel, then draws the scenery over it. A coarse grid of
 * terrain values is baked once per tile and interpolated for each pixel, whose distance from the
 * coast decides between sea and land. Land is built up in layers, each mixed over the colour left
 * by the one before. The pixel's place and colours live in shared module variables, so the steps
 * must run in their order and without a pause: `findTexels` before any texture is read,
 * `readGround` before `paintLand`.
 */
import { sceneryInBounds } from "@brindova/content/scenery/index";
import { WIDEST_LARGE_MOUNTAIN } from "@brindova/content/scenery/mountains";
import type { SceneryTier } from "@brindova/content/scenery/props";
import { PLATE_REGIONS, REGION_PLATE_BOUNDS } from "@brindova/content/world-geography/plates";
import { REGION_ORDER } from "@brindova/content/world-geography/regions";
import { bakeTerrainGrid, type TerrainGrid } from "@brindova/content/world-terrain/grid-bake";
import type { Pen } from "../cartography/shapes";
import {
  bilinearSample,
  ensureRegionPlates,
  GROUND_FALLBACK_RGB,
  GROUND_TEXTURES,
  type GroundTexture,
  groundTextureMips,
  type MipLevel,
  type Rgb,
  regionPlateData,
  sampleGroundTexture,
  TEXTURE_LOD_SCALE,
} from "./groundTextures";
import { type PlateLand, type Rgba, samplePlate } from "./plateLand";
import { drawTileFeatures, type FeatureSizes } from "./tileFeatures";

/** One square of the painted chart, at any scale. It runs for a quarter of a million pixels at a time: no garbage here. */

export interface TileFlags {
  /**
   * A tier whose flag is missing or false is not drawn.
   */
  includeTierS?: boolean;
  includeTierM?: boolean;
  includeTierL?: boolean;
  includeTierXL?: boolean;
}

/**
 * These are compared with the region numbers of the baked grid, so both must count by
 * `REGION_ORDER`.
 */
const REED_MARSH = REGION_ORDER.indexOf("reed-marsh");
const WIND_CLIFFS = REGION_ORDER.indexOf("wind-cliffs");
const DARK_BASALT = REGION_ORDER.indexOf("dark-basalt");
const PALE_SHOALS = REGION_ORDER.indexOf("pale-shoals");
/** The world under each plate, in world units, by the place of its region in `REGION_ORDER`. */
const PLATE_BOUNDS = PLATE_REGIONS.map((region) => REGION_PLATE_BOUNDS[region]);

/** What the distance changes: close by one sees foam and ripples, from afar the colours of whole regions. */
interface Distance {
  unitsPerPx: number;
  /** How far from the coast the sea fades out. */
  seaFade: number;
  /**
   * Weight of the plate colours: 0 up to 18 units a pixel, 0.43 at 73, and 0.86 from 128 on.
   */
  plates: number;
  textureLevel: number;
  detailLevel: number;
  detailScale: number;
  /**
   * Strength of the bending of the textures, 0.5 close by and 0 once the texture level reaches 5.
   */
  warp: number;
  canopy: number;
  /**
   * Weight of ripples, wet sand and the wobbling shore. It falls to 0.2 at 8 units a pixel and is
   * exactly 0 beyond, which lets those steps be skipped.
   */
  closeUp: number;
  foam: number;
  beach: number;
  /**
   * Weight of the light and dark patches, gone at 54 units a pixel; the wider ones in `lands` last
   * until 184.
   */
  fields: number;
  lands: number;
}

function distanceOf(u: number): Distance {
  // A pixel spans u * TEXTURE_LOD_SCALE texels, and each doubling is one mip level: 8 texels give
  // level 3.
  const textureLevel = Math.min(8, Math.max(0, Math.log2(Math.max(1, u * TEXTURE_LOD_SCALE))));
  // The square root makes this level rise by half a step where `textureLevel` rises by a whole
  // one, so the grain laid over the plates stays finer.
  const detail = Math.log2(Math.max(1, Math.sqrt(Math.max(1, u)) * TEXTURE_LOD_SCALE));
  return {
    unitsPerPx: u,
    seaFade: Math.max(88, 26 * u),
    plates: clamp01((u - 18) / 110) * 0.86,
    textureLevel,
    detailLevel: Math.min(4.2, Math.max(0, detail)),
    detailScale: TEXTURE_LOD_SCALE / Math.max(1, Math.max(1, u / 18) ** 0.72),
    warp: u <= 4 ? 0.5 : Math.max(0, 1 - textureLevel / 5) * 0.5,
    canopy: clamp01((u - 2) / 10),
    closeUp: u <= 8 ? Math.max(0, 1 - u / 10) : 0,
    foam: Math.min(48, Math.max(14, 2.5 * u)),
    beach: Math.max(46, 5 * u),
    fields: clamp01(1 - (u - 18) / 36),
    lands: clamp01(1 - (u - 64) / 120),
  };
}

/** A place on the ground while it is painted. */
interface Spot {
  x: number;
  y: number;
  /**
   * Distance from the coast, positive on land and negative at sea.
   */
  coast: number;
  region: number;
  elevation: number;
  slope: number;
  /**
   * A factor on brightness; 1 leaves the colour as it is.
   */
  light: number;
  forest: number;
  river: number;
  snow: number;
  lava: number;
  marsh: number;
  sand: number;
  rock: number;
  /** Two places of the textures, and how they are mixed. */
  x1: number;
  y1: number;
  x2: number;
  y2: number;
  /**
   * Share of the first place, between 0.16 and 0.84, so neither place vanishes.
   */
  mix: number;
}

/**
 * What stays the same for all pixels of a tile, gathered once before the loop.
 */
interface Tile {
  distance: Distance;
  textures: Readonly<Record<GroundTexture, readonly MipLevel[] | null>>;
  /**
   * Null as a whole when the view is too close for plates; a null entry leaves that region
   * untinted.
   */
  plates: readonly (PlateLand | null)[] | null;
}

/**
 * Reused for every pixel. `dip` writes into `texel` unless told otherwise, so a step that needs
 * two textures at once must send the other to `second`.
 */
const colour: Rgb = [0, 0, 0];
const texel: Rgb = [0, 0, 0];
const second: Rgb = [0, 0, 0];
const plateColour: Rgba = [0, 0, 0, 0];
const spot = {} as Spot;

/** Answers false for the deep sea, where there is nothing to paint. */
export function rasterizeTerrainTile(
  pen: Pen,
  worldX: number,
  worldY: number,
  tilePx: number,
  unitsPerPx: number,
  flags: TileFlags,
): boolean {
  // A pen that cannot make pixels gets a flat green square, which counts as painted.
  if (typeof pen.createImageData !== "function") {
    pen.fillStyle = "#5c7c48";
    pen.fillRect(0, 0, tilePx, tilePx);
    return true;
  }
  const cells = tilePx <= 256 ? 16 : unitsPerPx <= 128 ? 32 : 64;
  const side = tilePx * unitsPerPx;
  // With a cell more on each side: the light on a slope needs its neighbours, and would break at the edge of each tile.
  const cell = side / cells;
  const points = cells + 3;
  // 32 cells with one more on each side are 34, which need 35 points. The grid starts a cell
  // before the tile, hence the 1 added to gx and gy below.
  const grid = bakeTerrainGrid(worldX - cell, worldY - cell, side + 2 * cell, points, points);
  const distance = distanceOf(unitsPerPx);
  // Leaves before any pixel is made if even the place nearest to land is beyond the fading sea.
  // The 12 leaves room for `shoreWobble`, which moves the coast by at most 7.7.
  if (grid.maxCoastDist < -(distance.seaFade + 12)) return false;
  const hasPlates = distance.plates > 0.01;
  if (hasPlates) ensureRegionPlates();
  const tile: Tile = {
    distance,
    textures: Object.fromEntries(
      GROUND_TEXTURES.map((name) => [name, groundTextureMips(name)]),
    ) as Tile["textures"],
    plates: hasPlates ? REGION_ORDER.map((region) => regionPlateData(region)) : null,
  };
  // New image data is fully transparent, so pixels that the loop skips stay clear.
  const image = pen.createImageData(tilePx, tilePx);
  const { data } = image;
  for (let row = 0, at = 0; row < tilePx; row++) {
    for (let column = 0; column < tilePx; column++, at += 4) {
      spot.x = worldX + column * unitsPerPx;
      spot.y = worldY + row * unitsPerPx;
      const gx = 1 + (column * cells) / tilePx;
      const gy = 1 + (row * cells) / tilePx;
      spot.coast = bilinearSample(grid.coastDist, points, points, gx, gy) + shoreWobble(spot, distance);
      if (spot.coast < -distance.seaFade) continue;
      // A region number cannot be averaged like the other values, so the nearest grid point
      // decides.
      spot.region = grid.regionIdx[Math.round(gy) * points + Math.round(gx)];
      findTexels(spot, distance);
      let alpha = 255;
      if (spot.coast < -1) alpha = paintSea(tile);
      else {
        readGround(grid, points, gx, gy);
        paintLand(tile);
      }
      // Colours may exceed 255 by now, as with bright lava; the clamped array cuts them off.
      data[at] = Math.round(colour[0]);
      data[at + 1] = Math.round(colour[1]);
      data[at + 2] = Math.round(colour[2]);
      data[at + 3] = Math.round(alpha);
    }
  }
  // This replaces whatever the canvas holds, transparency included, so the scenery has to come
  // after it.
  pen.putImageData(image, 0, 0);
  if (typeof pen.drawImage === "function") drawScenery(pen, worldX, worldY, side, unitsPerPx, flags);
  return true;
}

const { sin, cos } = Math;

/**
 * The waves depend on world coordinates alone, so the shore runs on unbroken from tile to tile.
 */
function shoreWobble({ x, y }: Spot, { closeUp }: Distance): number {
  if (closeUp === 0) return 0;
  const waves =
    sin(0.037 * x + 0.023 * y) * 4.5 + cos(0.083 * x - 0.071 * y) * 2.2 + sin(0.17 * x + 0.19 * y);
  return waves * closeUp;
}

const WARP_FREQUENCY = (2 * Math.PI) / (384 * 3.1);

/** The second place is turned against the first, so that no repetition shows. */
function findTexels(at: Spot, { warp }: Distance): void {
  const { x, y } = at;
  const k = WARP_FREQUENCY;
  // Shifts the texture by at most 40 * warp texels, which is 20 close by.
  const ox = warp > 0 ? (sin(k * x + 0.7 * k * y) * 22 + cos(1.15 * k * y - 0.55 * k * x) * 18) * warp : 0;
  const oy =
    warp > 0 ? (cos(0.9 * k * y - 0.65 * k * x) * 22 + sin(1.2 * k * x + 0.5 * k * y) * 18) * warp : 0;
  at.x1 = Math.floor(x * TEXTURE_LOD_SCALE + ox);
  at.y1 = Math.floor(y * TEXTURE_LOD_SCALE + oy);
  // A turn of about 33 degrees and a scale of about 0.75. The added 173 and 291 keep the two
  // places apart at the origin too.
  at.x2 = Math.floor(0.63 * at.x1 - 0.41 * at.y1) + 173;
  at.y2 = Math.floor(0.41 * at.x1 + 0.63 * at.y1) + 291;
  at.mix = 0.5 + 0.34 * sin(0.0029 * x + 0.0023 * y) * cos(0.0017 * x - 0.0031 * y);
}

function readGround(grid: TerrainGrid, points: number, gx: number, gy: number): void {
  const read = (values: ArrayLike<number>) => bilinearSample(values, points, points, gx, gy);
  spot.elevation = read(grid.elev);
  spot.slope = read(grid.slope);
  spot.light = read(grid.hillshade);
  spot.forest = read(grid.forest);
  spot.river = read(grid.river);
  spot.snow = read(grid.snow);
  spot.lava = read(grid.lava);
  spot.marsh = read(grid.marsh);
  spot.sand = read(grid.sand);
  spot.rock = read(grid.rock);
}

function dip(
  { textures, distance }: Tile,
  name: GroundTexture,
  level = distance.textureLevel,
  out: Rgb = texel,
): Rgb {
  const { x1, y1, x2, y2, mix } = spot;
  return sampleGroundTexture(textures[name], GROUND_FALLBACK_RGB[name], x1, y1, x2, y2, mix, level, out);
}

/** Mixes the colour of the pixel towards another. */
function tint(red: number, green: number, blue: number, weight: number): void {
  // Weight 0 keeps the colour and 1 replaces it.
  colour[0] += (red - colour[0]) * weight;
  colour[1] += (green - colour[1]) * weight;
  colour[2] += (blue - colour[2]) * weight;
}

/** Answers how opaque the sea is there. */
function paintSea(tile: Tile): number {
  const { x, y, coast, region } = spot;
  const { seaFade, closeUp, plates: plateWeight, foam } = tile.distance;
  // 1 at the coast and 0 where the sea fades out. With a fade of 88, a coast of -44 gives 0.5 and
  // an opacity of about 96 before ripples.
  const near = clamp01((coast + seaFade) / seaFade);
  const [red, green, blue] = dip(tile, "coral-shoal");
  const wave = closeUp > 0 ? sin(0.085 * x + sin(0.055 * y) * 2.1) * cos(0.08 * y - cos(0.05 * x) * 2.1) : 0;
  // The cube leaves just the crests bright: a wave of 0.5 counts as 0.125.
  const ripple = Math.max(0, wave) ** 3 * near * closeUp;
  colour[0] = red * 0.72 + 48 * near + 74 * ripple;
  colour[1] = green * 0.85 + 32 * near + 58 * ripple;
  colour[2] = blue * 0.88 + 26 * near + 42 * ripple;
  const alpha = near ** 1.12 * 208 + 36 * ripple;
  const plate =
    tile.plates && samplePlate(tile.plates[region], PLATE_BOUNDS[region], x, y, false, plateColour);
  // Faint plate pixels are ignored, and the tint reaches its full weight at alpha 172.
  if (plate && plate[3] > 32) {
    tint(plate[0], plate[1], plate[2], plateWeight * clamp01((plate[3] - 32) / 140) * 0.72);
  }
  // The rest whitens the strip along the shore.
  if (coast < -foam) return alpha;
  const shore = clamp01((coast + foam) / foam);
  const crest =
    closeUp > 0 ? Math.max(0, sin(0.13 * x + 0.12 * y) * cos(0.095 * x - 0.15 * y)) * closeUp : 0.25;
  const white = Math.min(1, 0.74 * shore + 0.45 * crest);
  tint(236, 247, 243, 0.78 * white);
  // Foam is at least 180 opaque, however faint the sea beneath it would be.
  return Math.max(alpha, 180 + 72 * white);
}

function paintLand(tile: Tile): void {
  const brightness = broadLight(tile.distance);
  const [red, green, blue] = dip(tile, "meadow-lush");
  colour[0] = red * brightness;
  colour[1] = green * brightness;
  colour[2] = blue * brightness;
  coverRegion(tile, brightness);
  growForest(tile, brightness);
  strewSand(tile);
  bareRock(tile);
  const { snow, elevation, lava } = spot;
  // Snow needs height and little lava, and covers fully from 0.6.
  if (snow > 0.08 && elevation >= 0.54 && lava < 0.22) {
    tint(...dip(tile, "mountain-snow"), clamp01((snow - 0.08) / 0.52));
  }
  const wet = pourRiver(tile);
  // Snow and water soften the relief. A light of 0.6 stays 0.6 on bare ground, but becomes 0.82
  // under full snow and 0.94 on open water.
  const shade = 1 + (spot.light - 1) * (1 - 0.55 * snow) * (1 - 0.85 * wet);
  for (let channel = 0; channel < 3; channel++) colour[channel] *= shade;
  // Laid on after the shading, so a dark slope does not dim the lava.
  if (lava > 0.26) {
    const [r, g, b] = dip(tile, "volcanic-lava");
    tint(r * 1.08, g * 1.04, b, clamp01((lava - 0.26) / 0.24));
  }
  if (tile.plates) tintByPlate(tile, tile.plates, shade);
}

/** Fields and whole lands are a little lighter or darker. */
function broadLight({ fields, lands }: Distance): number {
  const { x, y } = spot;
  const patches =
    fields > 0 ? sin(0.00055 * x + 0.00043 * y) * cos(0.00037 * x - 0.00061 * y) * 0.042 * fields : 0;
  const country =
    lands > 0 ? sin(0.00017 * x - 0.00023 * y) * cos(0.00029 * x + 0.00019 * y) * 0.036 * lands : 0;
  // Stays between 0.922 and 1.078.
  return 1 + patches + country;
}

function coverRegion(tile: Tile, brightness: number): void {
  // Regions without a case keep the meadow already painted.
  switch (spot.region) {
    case REED_MARSH: {
      const [r, g, b] = dip(tile, "marsh-wetland");
      tint(r * brightness, g * brightness, b * brightness, clamp01(1.25 * spot.marsh + 0.35));
      return;
    }
    case WIND_CLIFFS: {
      const [r, g, b] = dip(tile, "wind-cliff-turf");
      tint(r * brightness, g * brightness, b * brightness, 1);
      return;
    }
    case DARK_BASALT:
      tint(...dip(tile, "basalt-ash"), 1);
      return;
    case PALE_SHOALS:
      tint(...dip(tile, "sand-beach"), 0.55);
  }
}

function growForest(tile: Tile, brightness: number): void {
  const { forest, region, elevation } = spot;
  if (forest <= 0.48 || region === DARK_BASALT) return;
  // Trees thicken from 0.48 to 0.74 and thin out with height from 0.56 to 0.70. Forest 0.61 at
  // elevation 0.63 gives 0.5 * 0.5 = 0.25.
  const cover = clamp01((forest - 0.48) / 0.26) * (1 - clamp01((elevation - 0.56) / 0.14));
  if (cover <= 0.01) return;
  const { canopy, textureLevel } = tile.distance;
  const floor = dip(tile, "forest-floor");
  const crowns = dip(tile, "forest-canopy", Math.max(0, textureLevel - 0.5), second);
  const isCool = region === WIND_CLIFFS || elevation >= 0.44;
  const tone = (channel: number) => (floor[channel] * (1 - canopy) + crowns[channel] * canopy) * brightness;
  tint(tone(0) * (isCool ? 0.88 : 1), tone(1) * (isCool ? 0.96 : 1), tone(2) * (isCool ? 1.04 : 1), cover);
}

function strewSand(tile: Tile): void {
  const { coast, sand } = spot;
  const { beach, closeUp } = tile.distance;
  if (coast >= beach && sand <= 0.34) return;
  // With a beach of 46, sand is full up to 23, half at 34.5 and gone at 46.
  const strand = coast < beach ? 1 - clamp01((coast - Math.min(28, beach / 2)) / (beach / 2)) : 0;
  const dunes = sand > 0.34 ? clamp01((sand - 0.34) / 0.3) : 0;
  const cover = Math.max(strand, dunes);
  if (cover > 0.01) {
    const [r, g, b] = dip(tile, "sand-beach");
    const wet = closeUp > 0 && coast < 9 ? clamp01((9 - coast) / 10) : 0;
    tint(r * (1 - 0.16 * wet), g * (1 - 0.16 * wet), b * (1 - 0.14 * wet), cover);
  }
  if (closeUp === 0 || coast < 14 || coast > 40 || sand >= 0.42) return;
  // The line that the last tide left.
  const dark = clamp01(1 - Math.abs(coast - 23) / 7) * 0.22 * closeUp;
  // A pale ridge around 30, just inland of the dark line around 23. It is added to the colour, not
  // mixed in.
  const light = clamp01(1 - Math.abs(coast - 30) / 5) * 0.11 * closeUp;
  colour[0] = colour[0] * (1 - dark) + 234 * light;
  colour[1] = colour[1] * (1 - dark) + 216 * light;
  colour[2] = colour[2] * (1 - dark) + 148 * light;
}

function bareRock(tile: Tile): void {
  const { elevation, rock, slope, coast, region } = spot;
  const isSteep = elevation >= 0.4 && coast >= 38;
  // Steepness bares rock only on raised ground away from the coast, and never by more than 0.65.
  if (elevation < 0.45 && rock <= 0.3 && !(slope >= 0.34 && isSteep)) return;
  const bare = Math.max(
    clamp01((elevation - 0.45) / 0.17),
    clamp01((rock - 0.3) / 0.34),
    isSteep ? clamp01((slope - 0.34) / 0.4) * 0.65 : 0,
  );
  if (bare <= 0.01) return;
  const high = clamp01((elevation - 0.54) / 0.18);
  const hills = dip(tile, "rocky-foothills");
  const peaks = dip(tile, "mountain-rock", undefined, second);
  for (let channel = 0; channel < 3; channel++) hills[channel] += (peaks[channel] - hills[channel]) * high;
  if (region === DARK_BASALT) {
    // `second` held the peaks, which are already mixed into `hills`, so it is free again.
    const ash = dip(tile, "basalt-ash", undefined, second);
    for (let channel = 0; channel < 3; channel++)
      hills[channel] = hills[channel] * 0.45 + ash[channel] * 0.55;
  }
  tint(...hills, bare);
}

/** Answers how much of the place is water. */
function pourRiver(tile: Tile): number {
  const { river, region, elevation, snow } = spot;
  if (river <= 0.3 || region === DARK_BASALT || elevation >= 0.56 || snow >= 0.25) return 0;
  if (river < 0.42) {
    // The bank is strongest at 0.34, where the water begins, and the water is then laid over it.
    const bank = clamp01(1 - Math.abs(river - 0.34) / 0.06) * 0.48;
    if (bank > 0.01) tint(...dip(tile, region === REED_MARSH ? "marsh-wetland" : "sand-beach"), bank);
  }
  const wet = clamp01((river - 0.34) / 0.22);
  if (wet <= 0.01) return wet;
  const deep = clamp01((river - 0.42) / 0.48);
  // Up to 2 units a pixel the bed hides the water colours entirely; from 12 on it is not seen.
  const clear = clamp01(1 - (tile.distance.unitsPerPx - 2) / 10);
  const water = dip(tile, "coral-shoal");
  const ocean = dip(tile, "ocean-deep", undefined, second);
  water[0] = water[0] * (1 - deep) + ocean[0] * 1.24 * deep;
  water[1] = water[1] * (1 - deep) + ocean[1] * 1.22 * deep;
  water[2] = water[2] * (1 - deep) + ocean[2] * 1.18 * deep;
  // Must follow the mixing above, because it overwrites the ocean colour in `second`.
  const bed = dip(tile, "river-bed", undefined, second);
  for (let channel = 0; channel < 3; channel++) water[channel] += (bed[channel] - water[channel]) * clear;
  tint(...water, wet);
  return wet;
}

/** Seen from afar, the land takes the colours of the painted plates, and keeps the grain of its ground. */
function tintByPlate(tile: Tile, plates: readonly (PlateLand | null)[], shade: number): void {
  const { x, y, coast, region } = spot;
  const plate = samplePlate(plates[region], PLATE_BOUNDS[region], x, y, true, plateColour);
  if (!plate) return;
  const { plates: weight, beach, detailLevel, detailScale, unitsPerPx } = tile.distance;
  // At the waterline the plate has 0.45 of its weight, so the beach shows through; it has all of
  // it from `beach` inland.
  const inland = coast < beach ? clamp01(coast / Math.max(1, beach)) * 0.55 + 0.45 : 1;
  const [x1, y1] = [Math.floor(x * detailScale), Math.floor(y * detailScale)];
  const [x2, y2] = [Math.floor(0.63 * x1 - 0.41 * y1) + 173, Math.floor(0.41 * x1 + 0.63 * y1) + 291];
  const name = grainOf(region);
  const mips = tile.textures[name];
  const fallback = GROUND_FALLBACK_RGB[name];
  sampleGroundTexture(mips, fallback, x1, y1, x2, y2, 0.5, detailLevel, texel);
  // The same place 2.5 levels coarser, capped at 8. Subtracting it leaves just the grain: 130
  // against 120 adds 10 * 0.55 = 5.5 to the plate colour.
  sampleGroundTexture(mips, fallback, x1, y1, x2, y2, 0.5, Math.min(8, detailLevel + 2.5), second);
  const grain = 0.55 * (1 - clamp01((unitsPerPx - 2500) / 12_000));
  // The plate covers ground that was already shaded, so it brings its own, weaker shade: 0.5
  // becomes 0.84.
  const light = 0.68 + 0.32 * shade;
  const target = (channel: number) => (plate[channel] + (texel[channel] - second[channel]) * grain) * light;
  tint(target(0), target(1), target(2), weight * inland);
}

function grainOf(region: number): GroundTexture {
  if (region === DARK_BASALT) return "basalt-ash";
  if (region === WIND_CLIFFS) return "wind-cliff-turf";
  return region === REED_MARSH ? "marsh-wetland" : "meadow-lush";
}

function clamp01(value: number): number {
  return Math.min(1, Math.max(0, value));
}

// biome-ignore format: a class a line
const SCENERY: readonly (FeatureSizes & { tier: SceneryTier; flag: keyof TileFlags; from: number; to: number })[] = [
  { tier: "XL", flag: "includeTierXL", from: 1800, to: Number.POSITIVE_INFINITY, minPx: 14, fullPx: 24, fullMaxPx: 240, maxPx: 320, anchorY: 0.78 },
  { tier: "L", flag: "includeTierL", from: 110, to: 5600, minPx: 6, fullPx: 12, fullMaxPx: 230, maxPx: 300, anchorY: 0.78 },
  { tier: "M", flag: "includeTierM", from: 3.5, to: 160, minPx: 4.5, fullPx: 9, fullMaxPx: 195, maxPx: 260, anchorY: 0.84 },
  { tier: "S", flag: "includeTierS", from: 0, to: 16, minPx: 4.5, fullPx: 9, fullMaxPx: 170, maxPx: 230, anchorY: 0.84 },
];

function drawScenery(
  pen: Pen,
  worldX: number,
  worldY: number,
  side: number,
  unitsPerPx: number,
  flags: TileFlags,
): void {
  // Runs from the largest tier to the smallest, so small things are drawn over big ones.
  for (const { tier, flag, from, to, ...sizes } of SCENERY) {
    // Ranges overlap and include both ends: at 12 units a pixel both M and S are drawn.
    if (!flags[flag] || unitsPerPx < from || unitsPerPx > to) continue;
    // Finding mountains that are too small to be drawn would take seconds.
    if (tier === "L" && WIDEST_LARGE_MOUNTAIN / unitsPerPx < sizes.minPx) continue;
    const features = sceneryInBounds(worldX, worldY, worldX + side, worldY + side, tier);
    drawTileFeatures(
      pen,
      features,
      { originX: worldX, originY: worldY, tilePx: side / unitsPerPx, unitsPerPx },
      sizes,
    );
  }
}
