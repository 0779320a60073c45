import {
  BREAKER_ATTACK_PATTERNS,
  type BREAKER_CONTROL_POINTS,
  BREAKER_MUSTER_COUNT,
  BREAKER_NAME,
  BREAKER_STATIONS,
  breakerVentPoints,
} from "@brindova/content/game/breaker";
import type { Point } from "@brindova/content/world-geography/units";

export type BreakerControl = (typeof BREAKER_CONTROL_POINTS)[number];

/** From so far away a control is worked at, in world units. */
export const BREAKER_REACH = 88;

export interface BreakerControlPoint extends Point {
  control: BreakerControl;
  label: string;
  active: boolean;
}

/** What a player is told of the encounter, as far as its controls go. */
export interface BreakerSight {
  phase: string;
  /** Which attack comes next. */
  beat: number;
  joined: boolean;
  /** The sluices that are held. */
  west: boolean;
  east: boolean;
  beast: Point;
  /** The one that is exposed. */
  vent?: "port" | "starboard" | null;
  yourBrace?: string | null;
  yourLure?: boolean;
}

/** Where the encounter can be worked at, and what would happen there now. */
export function breakerControlPoints(view: BreakerSight): BreakerControlPoint[] {
  const { phase, beat, joined, west, east, beast, vent } = view;
  const canJoin = phase !== "resting" && !joined;
  const bracing = phase === "bracing" && joined;
  const lure = BREAKER_ATTACK_PATTERNS[beat]?.lure;
  const point = (
    control: keyof typeof BREAKER_STATIONS & BreakerControl,
    label: string,
    active: boolean,
  ) => ({
    ...BREAKER_STATIONS[control],
    control,
    label,
    active,
  });
  const canCall = (side: "north" | "south") => bracing && lure === side && west && east;
  const points: BreakerControlPoint[] = [
    point("bell", canJoin ? "Ring to join" : "Muster bell", canJoin),
    point("west", west ? "West sluice held" : "Brace west sluice", bracing && !west),
    point("east", east ? "East sluice held" : "Brace east sluice", bracing && !east),
    point("north", "Call the Breaker", canCall("north")),
    point("south", "Call the Breaker", canCall("south")),
  ];
  if (vent) {
    const active = joined && !view.yourBrace && !view.yourLure;
    points.push({ ...breakerVentPoints(beast)[vent], control: vent, label: "Exposed vent", active });
  }
  return points;
}

/** What to do instead, for whoever tries what cannot be done just now. */
export function breakerAdvice({ phase, joined, west, east, yourBrace, yourLure }: BreakerSight): string {
  if (phase === "resting") return `${BREAKER_NAME} rests. It soon returns.`;
  if (!joined) return `${BREAKER_NAME} · ring the muster bell to join.`;
  if (phase === "gathering") {
    return `You have mustered. It begins once ${BREAKER_MUSTER_COUNT} explorers have rung the bell.`;
  }
  if (phase === "tell") return "Get out of its way first.";
  if (yourBrace || yourLure) return "Hold your place. The others do the rest.";
  if (phase === "exposed") return "Strike the exposed vent.";
  return west && east ? "Call from the lit post." : "Brace both sluices first.";
}
