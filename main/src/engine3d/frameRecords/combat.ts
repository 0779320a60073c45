/*
 * Turns the fighting part of the world state into what the renderer draws, with positions in
 * metres, y as height and z to the south. `combatFrame` picks one of three cases: a maze, the open
 * world, or nothing. Each case has its own `ToFrame` conversion, which is handed down to the
 * builders so that they need not know where they are. Source records are copied, never changed.
 */
import { BREAKER_STATIONS } from "@brindova/content/game/breaker";
import { throwAbility } from "@brindova/content/throw-abilities";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { breakerControlPoints } from "@brindova/rules/creatures/breaker";
import { toldHere } from "../../i18n/told";
import type { CombatExtras, DriftlineFrame, FrameBreaker, Spot } from "../frameTypes";
import type { BreakerRecord, MazeRenderRecord, RangedRecord, WorldRenderState } from "../renderState";
import { toLocalMetres, type WindowOrigin } from "../windowCoords";

/** Marks lie a little above the floor. */
const ABOVE_GROUND_M = 0.06;

/**
 * From world units to metres. The meaning of y changes on the way: southward in a `Point`, upward
 * in a `Spot`.
 */
type ToFrame = (point: Point) => Spot;

/** Creatures, blows and flights around the player. Their positions are not rounded. */
export function combatFrame(
  state: WorldRenderState,
  maze: MazeRenderRecord | null | undefined,
  openWorld: boolean,
  origin: WindowOrigin,
  heightAt: (wx: number, wy: number) => number,
): CombatExtras {
  const outdoors: ToFrame = ({ x, y }) => {
    const [east, south] = toLocalMetres(x, y, origin);
    return { x: east, y: heightAt(x, y) + ABOVE_GROUND_M, z: south };
  };
  // A maze comes first, even when `openWorld` is set, and leaves out everything that belongs
  // outdoors.
  if (maze) return mazeCombat(state, maze);
  if (!openWorld) return {};
  const { breaker, ranged, portalNow = Date.now(), coastalEncounter: coast } = state;
  const extras: CombatExtras = {};
  if (breaker || ranged) extras.driftline = driftlineFrame(breaker, ranged, outdoors, portalNow);
  // Without the coastal encounter no `combatScope` is set, though `driftline` may be.
  if (!coast) return extras;
  const { id, name, center, safe, radius } = NIBBLER_HOLLOW;
  // A point on the eastern edge of the circle. Converted like the rest, it carries the radius in
  // metres and the ground height at the edge.
  const boundary = outdoors({ x: center.x + radius, y: center.y });
  return {
    ...extras,
    combatScope: id,
    combatReducedMotion: Boolean(state.reducedMotion),
    hostileNpcs: coast.creature ? [{ ...coast.creature, ...outdoors(coast.creature) }] : [],
    npcStrikes: (coast.strikes ?? []).map((strike) => ({ ...strike, ...outdoors(strike) })),
    coastalEncounterSign: { ...outdoors(safe), name: toldHere(name), boundary },
  };
}

function mazeCombat({ reducedMotion }: WorldRenderState, maze: MazeRenderRecord): CombatExtras {
  // The floor is flat, so no height is looked up. The origin lies `width` and `height` metres into
  // the maze: with a width of 10, a point 13 m along gets x = 3.
  const toFrame: ToFrame = ({ x, y }) => ({
    x: x / UNITS_PER_METRE - maze.width,
    y: ABOVE_GROUND_M,
    z: y / UNITS_PER_METRE - maze.height,
  });
  // The converted position is spread last so that it replaces the record's own x and y in world
  // units. The other order would leave a southward coordinate in the height.
  return {
    combatScope: maze.runId,
    combatReducedMotion: Boolean(reducedMotion),
    hostileNpcs: maze.critters.map((critter) => ({ ...critter, ...toFrame(critter) })),
    npcStrikes: (maze.strikes ?? []).map((strike) => ({ ...strike, ...toFrame(strike) })),
  };
}

export function driftlineFrame(
  breaker: BreakerRecord | null | undefined,
  ranged: RangedRecord | null | undefined,
  toFrame: ToFrame,
  now: number,
): DriftlineFrame {
  // An absent breaker or ranged record leaves its key out altogether.
  return {
    now,
    ...(breaker && { breaker: breakerFrame(breaker, toFrame) }),
    ...(ranged && { ranged: rangedFrame(ranged, toFrame) }),
  };
}

function breakerFrame(state: BreakerRecord, toFrame: ToFrame): FrameBreaker {
  // `tell` is taken out of the copy because its ends are still in world units; it returns
  // converted, or not at all.
  const { tell, ...rest } = state;
  const beast = toFrame(state.beast);
  // The beast's position appears twice, at the top level and under `beast`. The control points are
  // worked out from the unconverted `state` and converted afterwards.
  return {
    ...rest,
    ...beast,
    beast,
    den: toFrame(BREAKER_STATIONS.den),
    controls: breakerControlPoints(state).map((point) => ({ ...point, ...toFrame(point) })),
    ...(tell && { tell: { ...tell, from: toFrame(tell.from), to: toFrame(tell.to) } }),
  };
}

function rangedFrame({ flights = [], rime = [] }: RangedRecord, toFrame: ToFrame) {
  // Each rime patch gets its converted centre as x, y and z, while its `center` field stays in
  // world units.
  return {
    flights: flights.map((flight) => {
      // An action without a throw ability still yields a flight, with a duration and lift of 0.
      const { flightMs = 0, lift = 0 } = throwAbility(flight.action) ?? {};
      return { ...flight, from: toFrame(flight.from), to: toFrame(flight.to), flightMs, lift };
    }),
    rime: rime.map((patch) => ({ ...patch, ...toFrame(patch.center) })),
  };
}
