import { cos, sin } from "../steady-math";
import type { RegionId } from "../world-geography/regions";
import { LEGACY_TO_WORLD_SCALE } from "../world-geography/units";

/** Folded hills and valleys between 0 and 1. The fields of this file are laid out in legacy units. */
export function ridgeNoise(x: number, y: number): number {
  const lx = x / LEGACY_TO_WORLD_SCALE;
  const ly = y / LEGACY_TO_WORLD_SCALE;
  const a = 1 - Math.abs(sin(0.00011 * lx + 0.000073 * ly + 0.7) * cos(0.00012 * ly - 0.000067 * lx - 0.4));
  const b = 1 - Math.abs(sin(0.00043 * lx - 0.00037 * ly + 1.9) * cos(0.00041 * ly + 0.00029 * lx + 0.8));
  const c = 1 - Math.abs(sin(0.0017 * lx + 0.0013 * ly - 2.1) * cos(0.0019 * ly - 0.0011 * lx + 1.3));
  const d = 1 - Math.abs(sin(0.0067 * lx - 0.0059 * ly + 0.5));
  return clamp01(0.46 * a + 0.29 * (b * b) + 0.17 * (c * c) + 0.08 * d);
}

const FOREST_BIAS: Readonly<Record<RegionId, number>> = {
  "coastal-meadow": 0.14,
  "luminous-reef": 0.12,
  "wind-cliffs": 0.12,
  "reed-marsh": 0.08,
  "pale-shoals": 0.04,
  "dark-basalt": -0.06,
};

/** The forest's density between 0 and 1: the coarse map, broken up into groves and glades. */
export function forestDetail(x: number, y: number, macroForest: number, region: RegionId): number {
  const lx = x / LEGACY_TO_WORLD_SCALE;
  const ly = y / LEGACY_TO_WORLD_SCALE;
  const p = 0.5 + 0.5 * sin(0.00014 * lx + 0.00011 * ly + 0.9) * cos(0.00016 * ly - 0.00009 * lx - 0.5);
  const q = 0.5 + 0.5 * sin(0.00052 * lx - 0.00044 * ly + 2.1) * cos(0.00048 * ly + 0.00037 * lx + 1.4);
  return clamp01(0.62 * macroForest + 0.28 * p + 0.1 * q + FOREST_BIAS[region]);
}

/** What makes the edges of rivers and lava irregular: within ±0.23, or ±0.4 with detail. */
export function riverLavaNoise(x: number, y: number, withDetail: boolean): number {
  const lx = x / LEGACY_TO_WORLD_SCALE;
  const ly = y / LEGACY_TO_WORLD_SCALE;
  const broad =
    0.14 * sin(0.000018 * lx + 0.000014 * ly + 0.5) + 0.09 * cos(0.000043 * lx - 0.000037 * ly + 1.3);
  if (!withDetail) return broad;
  return broad + 0.11 * sin(0.0021 * lx + 0.0017 * ly) + 0.06 * cos(0.0049 * lx - 0.0053 * ly);
}

export function clamp01(value: number): number {
  return Math.min(1, Math.max(0, value));
}
