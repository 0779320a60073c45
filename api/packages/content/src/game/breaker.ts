import { deepFreeze } from "../table";
import { DRIFTLINE_ANCHOR, type Point } from "../world-geography/units";

/** The group encounter in the clearing behind the start. */

export const BREAKER_NAME = "The Driftline Breaker";
export const BREAKER_MUSTER_COUNT = 4;
export const BREAKER_MAX_COUNT = 16;
/** In world units around the centre. */
export const BREAKER_ARENA_RADIUS = 356;
const CLEARANCE = 160;

const centre: Readonly<Point> = { x: DRIFTLINE_ANCHOR.x + 626, y: DRIFTLINE_ANCHOR.y + 1421 };
const station = (dx: number, dy: number): Point => ({ x: centre.x + dx, y: centre.y + dy });

export const BREAKER_CENTER: Readonly<Point> = deepFreeze(centre);

export const BREAKER_STATIONS = deepFreeze({
  center: station(0, 0),
  safe: station(0, -420),
  bell: station(0, -316),
  west: station(-208, -48),
  east: station(208, -48),
  north: station(0, -158),
  south: station(0, 178),
  den: station(0, 294),
});

export const BREAKER_STATION_CONTROLS = deepFreeze(["bell", "west", "east", "north", "south"] as const);
export const BREAKER_VENTS = deepFreeze(["port", "starboard"] as const);
export const BREAKER_CONTROL_POINTS = deepFreeze([...BREAKER_STATION_CONTROLS, ...BREAKER_VENTS] as const);
export const BREAKER_PHASES = deepFreeze(["gathering", "bracing", "tell", "exposed", "resting"] as const);

/** How the creature attacks, which station lures it, and which vents then open for how long. */
// biome-ignore format: a pattern a line
export const BREAKER_ATTACK_PATTERNS = deepFreeze([
  { label: "Break the charge",   attack: "charge",       lure: "north", vents: ["port"],              openMs: 11_000 },
  { label: "Cross the undertow", attack: "undertow",     lure: "south", vents: ["starboard", "port"], openMs: 10_000 },
  { label: "Break the surge",    attack: "crosscurrent", lure: "north", vents: ["port", "starboard"], openMs: 8_500 },
] as const);

/** Whether a point belongs to the arena and the ground that is kept clear around it. */
export function isInBreakerArena(x: number, y: number): boolean {
  return (x - centre.x) ** 2 + (y - centre.y) ** 2 <= (BREAKER_ARENA_RADIUS + CLEARANCE) ** 2;
}

export function breakerVentPoints({ x, y }: Point): { port: Point; starboard: Point } {
  return { port: { x: x - 66, y }, starboard: { x: x + 66, y } };
}
