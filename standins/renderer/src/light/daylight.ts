import { Color } from "three";
import { air } from "./air";

interface Hour {
  hour: number;
  zenith: number;
  horizon: number;
  horizonBySun: number;
  sun: number;
  sky: number;
  ground: number;
  lamps: number;
}

/** The colours of one day. Between two hours they blend. */
// biome-ignore format: a row a line
const DAY: readonly Hour[] = [
  { hour: 0,    zenith: 0x16264a, horizon: 0x3d5a7c, horizonBySun: 0x4a6688, sun: 0x3c4a68, sky: 0x566c94, ground: 0x39455e, lamps: 1 },
  { hour: 4.8,  zenith: 0x22355e, horizon: 0x5c7291, horizonBySun: 0x9d7f86, sun: 0x3c4560, sky: 0x5c7098, ground: 0x3f4960, lamps: 1 },
  { hour: 6.2,  zenith: 0x5d8fc0, horizon: 0xd9c4bb, horizonBySun: 0xffc48f, sun: 0x9a6a4a, sky: 0x8290ac, ground: 0x655e62, lamps: 0.4 },
  { hour: 8.5,  zenith: 0x4f97d2, horizon: 0xc9e2e6, horizonBySun: 0xf6e6c8, sun: 0x8c7a5e, sky: 0x93a3b2, ground: 0x6f6c64, lamps: 0 },
  { hour: 12.5, zenith: 0x3f8fd0, horizon: 0xc2e3ea, horizonBySun: 0xdcecea, sun: 0x867c66, sky: 0x98a8b4, ground: 0x747064, lamps: 0 },
  { hour: 16.5, zenith: 0x4a90cb, horizon: 0xd4e0da, horizonBySun: 0xfbe3b4, sun: 0x987a52, sky: 0x949faa, ground: 0x726a5e, lamps: 0 },
  { hour: 18.6, zenith: 0x50709f, horizon: 0xd9b3a4, horizonBySun: 0xffb070, sun: 0x9c6238, sky: 0x84849e, ground: 0x625560, lamps: 0.55 },
  { hour: 19.8, zenith: 0x344a7c, horizon: 0x9a8198, horizonBySun: 0xe98f74, sun: 0x5c4450, sky: 0x6c7499, ground: 0x4b4a60, lamps: 0.95 },
  { hour: 21.2, zenith: 0x1a2b52, horizon: 0x456184, horizonBySun: 0x566e90, sun: 0x3c4a68, sky: 0x596f98, ground: 0x3b4760, lamps: 1 },
  { hour: 24,   zenith: 0x16264a, horizon: 0x3d5a7c, horizonBySun: 0x4a6688, sun: 0x3c4a68, sky: 0x566c94, ground: 0x39455e, lamps: 1 },
];

const DAY_LENGTH_MS = 48 * 60_000;
/** Nights pass quickly: they take this share of the day's length. */
const NIGHT_SHARE = 0.14;
const DAWN = 5.2;
const NIGHTFALL = 20.4;

/** The hour, 0..24, at a moment of the shared clock. */
export function hourAt(clockMs: number): number {
  const part = (((clockMs / DAY_LENGTH_MS) % 1) + 1) % 1;
  const daylight = 1 - NIGHT_SHARE;
  if (part < daylight) return DAWN + (part / daylight) * (NIGHTFALL - DAWN);
  return (NIGHTFALL + ((part - daylight) / NIGHT_SHARE) * (24 - NIGHTFALL + DAWN)) % 24;
}

/** Sets the light of an hour. `lampMood` 0..1 keeps some lamps lit by day in gloomy places. */
export function lightTheHour(hour: number): void {
  const next = Math.max(
    1,
    DAY.findIndex((entry) => entry.hour >= hour),
  );
  const from = DAY[next - 1]!;
  const to = DAY[next]!;
  const part = (hour - from.hour) / (to.hour - from.hour);
  const blend = (target: Color, a: number, b: number) => target.set(a).lerp(OTHER.set(b), part);
  blend(air.zenith.value, from.zenith, to.zenith);
  blend(air.horizon.value, from.horizon, to.horizon);
  blend(air.horizonBySun.value, from.horizonBySun, to.horizonBySun);
  blend(air.sunLight.value, from.sun, to.sun);
  blend(air.skyLight.value, from.sky, to.sky);
  blend(air.groundLight.value, from.ground, to.ground);
  air.lamps.value = from.lamps + (to.lamps - from.lamps) * part;
  placeSun(hour);
}

/** East in the morning, south at noon, west in the evening; at night the moon takes the same way. */
function placeSun(hour: number): void {
  const isDay = hour > 5.4 && hour < 20.2;
  const part = isDay ? (hour - 5.4) / 14.8 : (((hour + 3.8) % 24) / 9.2) * 0.8 + 0.1;
  const side = Math.PI * (0.04 + 0.92 * part);
  const height = 0.1 + 0.95 * Math.sin(Math.PI * part);
  air.sunDirection.value.set(Math.cos(side), height, 0.35 + 0.45 * Math.sin(side)).normalize();
  air.sunHeading.value.set(air.sunDirection.value.x, air.sunDirection.value.z).normalize();
}

const OTHER = new Color();
