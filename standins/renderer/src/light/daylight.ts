/*
 * Turns the shared clock into an hour of the day and that hour into light. hourAt gives the hour;
 * lightTheHour blends the two rows of the day's table around it and writes the result into the
 * shared records of air, then placeSun sets the directions there. The values are changed in place,
 * so materials that hold these records need no word of it.
 */
import { Color } from "three";
import { air } from "./air";

/**
 * One row of the day's table. Rows must rise by hour from 0 to 24, and the first and last must
 * hold the same colours, or the light would jump at midnight.
 */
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
  { hour: 0,    zenith: 0x122048, horizon: 0x355078, horizonBySun: 0x4a6a94, sun: 0x5a7099, sky: 0x435a8c, ground: 0x2f3a58, lamps: 1 },
  { hour: 4.8,  zenith: 0x22355e, horizon: 0x5c7291, horizonBySun: 0xa8808a, sun: 0x53638a, sky: 0x4a6090, ground: 0x363f5a, lamps: 1 },
  { hour: 6.2,  zenith: 0x5d8fc0, horizon: 0xdcc4bc, horizonBySun: 0xffbf86, sun: 0xffb070, sky: 0x8a92b2, ground: 0x7a6560, lamps: 0.4 },
  { hour: 8.5,  zenith: 0x4595d6, horizon: 0xc6e1e8, horizonBySun: 0xf8e4c0, sun: 0xdcb680, sky: 0x7b8ea8, ground: 0x94816a, lamps: 0 },
  { hour: 12.5, zenith: 0x358bd2, horizon: 0xbfe2ee, horizonBySun: 0xdcecea, sun: 0xf4cc8c, sky: 0x5a78b4, ground: 0x646a80, lamps: 0 },
  { hour: 16.5, zenith: 0x428ccc, horizon: 0xd2e0dc, horizonBySun: 0xfde0a8, sun: 0xd8aa68, sky: 0x7d8ba2, ground: 0x968066, lamps: 0 },
  { hour: 18.6, zenith: 0x4c6ca2, horizon: 0xdcb0a2, horizonBySun: 0xffa964, sun: 0xffb07c, sky: 0x8a8cb2, ground: 0x7e5f58, lamps: 0.55 },
  { hour: 19.8, zenith: 0x30457c, horizon: 0x957c9a, horizonBySun: 0xea8870, sun: 0xa06a64, sky: 0x666e9c, ground: 0x4e465c, lamps: 0.95 },
  { hour: 21.2, zenith: 0x16274e, horizon: 0x3d587e, horizonBySun: 0x526e96, sun: 0x5a7099, sky: 0x465e92, ground: 0x313c5a, lamps: 1 },
  { hour: 24,   zenith: 0x122048, horizon: 0x355078, horizonBySun: 0x4a6a94, sun: 0x5a7099, sky: 0x435a8c, ground: 0x2f3a58, lamps: 1 },
];

const DAY_LENGTH_MS = 48 * 60_000;
/** Nights pass quickly: they take this share of the day's length. */
const NIGHT_SHARE = 0.14;
const DAWN = 5.2;
const NIGHTFALL = 20.4;

/** The hour, 0..24, at a moment of the shared clock. */
export function hourAt(clockMs: number): number {
  // The second remainder brings clocks below zero into 0 to 1 as well: -0.25 of a day becomes
  // 0.75.
  const part = (((clockMs / DAY_LENGTH_MS) % 1) + 1) % 1;
  const daylight = 1 - NIGHT_SHARE;
  // A day begins at dawn, not at midnight: clock 0 is 5.2, and 24 minutes later it is about 14.
  if (part < daylight) return DAWN + (part / daylight) * (NIGHTFALL - DAWN);
  // Night squeezes 8.8 hours into under seven minutes and runs past midnight, hence the remainder:
  // a part of 0.93 gives 24.8, which is 0.8.
  return (NIGHTFALL + ((part - daylight) / NIGHT_SHARE) * (24 - NIGHTFALL + DAWN)) % 24;
}

/** Sets the light of an hour. */
export function lightTheHour(hour: number): void {
  // Hour 0 finds the first row, which has none before it, so the search result is raised to 1.
  const next = Math.max(
    1,
    DAY.findIndex((entry) => entry.hour >= hour),
  );
  const from = DAY[next - 1]!;
  const to = DAY[next]!;
  // At 7.35, halfway from 6.2 to 8.5, this is 0.5, and the lamps stand at 0.2.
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
  // Day runs from 0 to 1 over 14.8 hours. Night lasts 9.2 hours, counted from 20.2, and keeps to
  // 0.1 to 0.9, so the light changes sides when one takes over from the other.
  const part = isDay ? (hour - 5.4) / 14.8 : (((hour + 3.8) % 24) / 9.2) * 0.8 + 0.1;
  const side = Math.PI * (0.04 + 0.92 * part);
  // Never below 0.1, so the light always comes from above the horizon.
  const height = 0.1 + 0.95 * Math.sin(Math.PI * part);
  air.sunDirection.value.set(Math.cos(side), height, 0.35 + 0.45 * Math.sin(side)).normalize();
  air.sunHeading.value.set(air.sunDirection.value.x, air.sunDirection.value.z).normalize();
}

/**
 * Scratch colour for the blending, so that no new one is made for each of the six colours.
 */
const OTHER = new Color();
