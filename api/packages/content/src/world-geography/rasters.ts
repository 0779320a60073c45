/*
 * Unpacks two byte rasters while the module loads and answers point queries from them. A query
 * wraps the point into the world, finds the four texels around it and blends elevation, forest and
 * surface cover by distance, while the region comes from the nearest texel alone. Both rasters
 * share one row-major layout, so a single texel index serves for either.
 */
import { MACRO_SURFACE_TEXT, MACRO_TERRAIN_TEXT } from "./data/rasters";
import { REGION_ORDER, type RegionId } from "./regions";
import { WORLD_DIMENSIONS, wrapWorldPoint } from "./units";

export const MACRO_RASTER_WIDTH = 768;
export const MACRO_RASTER_HEIGHT = 576;
/**
 * Stands above the two decoded rasters because they need it as soon as the module runs.
 */
const TEXELS = MACRO_RASTER_WIDTH * MACRO_RASTER_HEIGHT;

export function base64ToBytes(text: string): Uint8Array {
  const binary = atob(text);
  const bytes = new Uint8Array(binary.length);
  for (let index = 0; index < bytes.length; index++) bytes[index] = binary.charCodeAt(index);
  return bytes;
}

/** Unpacks runs (a control byte from 128 on, then one value) and literals (below 128, then the bytes). */
export function decodeMacroRaster(text: string, length: number): Uint8Array {
  const packed = base64ToBytes(text);
  const raster = new Uint8Array(length);
  let from = 0;
  let to = 0;
  while (from < packed.length && to < length) {
    const control = packed[from++];
    if (control >= 128) {
      // Control 128 repeats its value once and 255 repeats it 128 times; `fill` stops at the
      // raster's end by itself.
      const end = to + control - 127;
      raster.fill(packed[from++] ?? 0, to, end);
      to = end;
    } else {
      const bytes = packed.subarray(from, from + control + 1);
      // Unlike `fill`, `set` throws when the source does not fit, so the literal is trimmed first.
      raster.set(bytes.subarray(0, length - to), to);
      from += bytes.length;
      to += bytes.length;
    }
  }
  return raster;
}

/** High four bits: elevation; low four: forest. Row after row from the north-west corner. */
export const MACRO_TERRAIN_RASTER = decodeMacroRaster(MACRO_TERRAIN_TEXT, TEXELS);
/** Bits 7-5: surface class; bits 4-2: region. */
export const MACRO_SURFACE_RASTER = decodeMacroRaster(MACRO_SURFACE_TEXT, TEXELS);

/** The coarse fields of the whole world at one point; each surface has the weight from 0 to 1 that it covers. */
export interface MacroFields {
  region: RegionId;
  macroElev: number;
  macroForest: number;
  sandW: number;
  marshW: number;
  riverW: number;
  rockW: number;
  lavaW: number;
  reefW: number;
  snowW: number;
}

export function sampleMacroFields(worldX: number, worldY: number): MacroFields {
  const { x, y } = wrapWorldPoint(worldX, worldY);
  // Half a texel is taken off because a texel's value belongs to its centre. A texel is 8704 units
  // wide, so x = 4352 gives u = 0, exactly column 0.
  const u = (x / WORLD_DIMENSIONS.width) * MACRO_RASTER_WIDTH - 0.5;
  const v = (y / WORLD_DIMENSIONS.height) * MACRO_RASTER_HEIGHT - 0.5;
  // At x = 0, u is -0.5 and its floor -1; adding the width turns that into column 767, so the
  // blend crosses the east-west seam.
  const c0 = (Math.floor(u) + MACRO_RASTER_WIDTH) % MACRO_RASTER_WIDTH;
  const c1 = (c0 + 1) % MACRO_RASTER_WIDTH;
  const fx = u - Math.floor(u);
  const r0 = clamp(Math.floor(v), 0, MACRO_RASTER_HEIGHT - 1);
  const r1 = clamp(r0 + 1, 0, MACRO_RASTER_HEIGHT - 1);
  const fy = clamp(v - Math.floor(v), 0, 1);

  // Region numbers are labels and cannot be averaged, so the nearer row and column decide.
  const fields: MacroFields = {
    region: regionOf(fy < 0.5 ? r0 : r1, fx < 0.5 ? c0 : c1),
    macroElev: 0,
    macroForest: 0,
    sandW: 0,
    marshW: 0,
    riverW: 0,
    rockW: 0,
    lavaW: 0,
    reefW: 0,
    snowW: 0,
  };
  // The four weights add up to 1, which keeps every field between 0 and 1 apart from rounding.
  addTexel(fields, r0 * MACRO_RASTER_WIDTH + c0, (1 - fx) * (1 - fy));
  addTexel(fields, r0 * MACRO_RASTER_WIDTH + c1, fx * (1 - fy));
  addTexel(fields, r1 * MACRO_RASTER_WIDTH + c0, (1 - fx) * fy);
  addTexel(fields, r1 * MACRO_RASTER_WIDTH + c1, fx * fy);
  return fields;
}

function addTexel(fields: MacroFields, texel: number, weight: number): void {
  const terrain = MACRO_TERRAIN_RASTER[texel];
  fields.macroElev += ((terrain >> 4) / 15) * weight;
  fields.macroForest += ((terrain & 15) / 15) * weight;
  // Class 0 has no case: its weight goes to no surface, so the surface weights may add up to less
  // than 1.
  switch (MACRO_SURFACE_RASTER[texel] >> 5) {
    case 1:
      fields.sandW += weight;
      break;
    case 2:
      fields.marshW += weight;
      break;
    case 3:
      fields.riverW += weight;
      break;
    case 4:
      fields.rockW += weight;
      break;
    case 5:
      fields.lavaW += weight;
      break;
    case 6:
      fields.reefW += weight;
      break;
    case 7:
      fields.snowW += weight;
      break;
  }
}

function regionOf(row: number, column: number): RegionId {
  // Three bits reach 7 but the list ends at 5, so 6 and 7 become the last region.
  const index = (MACRO_SURFACE_RASTER[row * MACRO_RASTER_WIDTH + column] >> 2) & 7;
  return REGION_ORDER[Math.min(index, REGION_ORDER.length - 1)];
}

function clamp(value: number, low: number, high: number): number {
  return Math.min(high, Math.max(low, value));
}
