import type { SolidCircle } from "@brindova/content/scenery/solids";
import type { Point } from "@brindova/content/world-geography/units";
import { movedTo, pushedOut } from "@brindova/rules/locomotion/solids";
import type { FlatSpot } from "./frameTypes";
import { MailboxRecord, parseRecord } from "./picking/records";
import { toLocalMetres, toWorldUnits, type WindowOrigin } from "./windowCoords";

/** Solid things that only the renderer knows: trunks and boulders, the ramps of the great trees, and its predators. */

/** In metres from the window's origin, as everything here. */
export interface SolidObstacles {
  originSeq: number;
  circles?: readonly SolidCircle[];
}

/** Where the player climbs on a great tree. */
export interface CanopyNav {
  originSeq: number;
  inCanopy: boolean;
  inRoot: boolean;
  /** Above the tree's foot. */
  elevM: number;
  /** The trunk. */
  cx: number;
  cz: number;
  /** The middles of the spiral ramps. */
  ramps?: readonly FlatSpot[];
  /** The decks. */
  nodes?: readonly (FlatSpot & { r: number })[];
  /** Between decks, with half their width. */
  bridges?: readonly { ax: number; az: number; bx: number; bz: number; w: number }[];
  /** Where the walk along the roots begins. */
  rx: number;
  rz: number;
}

export interface PredatorEvent {
  seq: number;
  /** "player_yield" when the player was overwhelmed; otherwise it lunged. */
  kind: string;
  name: string;
  /** The player's, out of 3. */
  footing: number;
  retreatDx: number;
  retreatDz: number;
}

/** The mailbox's part, and the origin that positions count from now. */
export interface ObjectsSource {
  solidObstaclesJson: string;
  canopyNavJson: string;
  predatorEventJson: string;
}

interface Place {
  origin: WindowOrigin;
  originSeq: number;
}

export class WorldObjects {
  readonly #source: ObjectsSource;
  readonly #place: Place;
  readonly #obstacles = new MailboxRecord<SolidObstacles>();
  readonly #canopy = new MailboxRecord<CanopyNav>();
  /** As it was when a step was last held to the canopy: that step and its collisions belong together. */
  #climb: CanopyNav | null = null;
  #lastPredatorEvent = 0;

  constructor(source: ObjectsSource, place: Place) {
    this.#source = source;
    this.#place = place;
  }

  isBlocked(wx: number, wy: number, radius: number): boolean {
    const [x, z] = toLocalMetres(wx, wy, this.#place.origin);
    return this.#circles().some((circle) => {
      const reach = circle.r + radius;
      return (x - circle.x) ** 2 + (z - circle.z) ** 2 < reach * reach;
    });
  }

  /** Pushes a point out of what it would stand in. */
  resolve(wx: number, wy: number, radius: number): Point & { collided: boolean } {
    const [x, z] = toLocalMetres(wx, wy, this.#place.origin);
    const pushed = pushedOut(this.#circles(), { x, z }, radius);
    return pushed
      ? { ...this.#toWorld(pushed.x, pushed.z), collided: true }
      : { x: wx, y: wy, collided: false };
  }

  /** Holds somebody who climbs to the ramps, decks and roots. */
  constrain(wx: number, wy: number): Point & { constrained: boolean } {
    this.#climb = this.#canopy.read(this.#source.canopyNavJson);
    const climb = this.#currentClimb();
    const [x, z] = toLocalMetres(wx, wy, this.#place.origin);
    const held = climb && heldPoint(climb, { x, z });
    return held
      ? { ...this.#toWorld(held.x, held.z), constrained: true }
      : { x: wx, y: wy, constrained: false };
  }

  /** Every event once. */
  pollPredatorEvent(): PredatorEvent | null {
    const event = parseRecord<PredatorEvent>(this.#source.predatorEventJson);
    if (!event || !(event.seq > this.#lastPredatorEvent)) return null;
    this.#lastPredatorEvent = event.seq;
    return event;
  }

  /** Nothing is in the way of somebody who climbs over it. */
  #circles() {
    const climb = this.#currentClimb();
    if (climb?.inCanopy || climb?.inRoot) return [];
    const obstacles = this.#obstacles.read(this.#source.solidObstaclesJson);
    return (obstacles?.originSeq === this.#place.originSeq && obstacles.circles) || [];
  }

  #currentClimb(): CanopyNav | null {
    return this.#climb?.originSeq === this.#place.originSeq ? this.#climb : null;
  }

  #toWorld(x: number, z: number): Point {
    const [wx, wy] = toWorldUnits(x, z, this.#place.origin);
    return { x: wx, y: wy };
  }
}

const RAMP = { fromM: 1.2, inner: 5.8, outer: 10.4 };
/** The decks lie at this height. */
const DECK_M = 23.5;
const DECK_RADIUS = 10.8;
const ROOT = { halfWidth: 2.8, length: 16.5 };

/** Where the point may be instead, or nothing when it may stay. */
function heldPoint(climb: CanopyNav, point: FlatSpot): FlatSpot | null {
  if (climb.inCanopy && climb.elevM >= DECK_M) return heldToDeck(climb, point);
  if (climb.inCanopy && climb.elevM >= RAMP.fromM) return heldToRamp(climb, point);
  return climb.inRoot ? heldToRoot(climb, point) : null;
}

function heldToRamp({ ramps = [], cx, cz }: CanopyNav, point: FlatSpot): FlatSpot | null {
  const trunk = { x: cx, z: cz };
  const distanceTo = (ramp: FlatSpot) => Math.hypot(point.x - ramp.x, point.z - ramp.z);
  const ramp = ramps.reduce((a, b) => (distanceTo(b) < distanceTo(a) ? b : a), ramps[0] ?? trunk);
  const distance = distanceTo(ramp);
  const allowed = Math.max(RAMP.inner, Math.min(RAMP.outer, distance));
  return distance > 0.01 && allowed !== distance ? movedTo(ramp, point, distance, allowed) : null;
}

interface DeckEdge {
  centre: FlatSpot;
  distance: number;
  /** How far from the centre one may stand, and where somebody who strays is put back. */
  stays: number;
  back: number;
}

function heldToDeck({ nodes, bridges = [], cx, cz }: CanopyNav, point: FlatSpot): FlatSpot | null {
  const decks = nodes?.length ? nodes : [{ x: cx, z: cz, r: DECK_RADIUS }];
  const edge = (centre: FlatSpot, half: number, margin: number): DeckEdge => ({
    centre,
    distance: Math.hypot(point.x - centre.x, point.z - centre.z),
    stays: half - margin,
    back: half - margin - 0.1,
  });
  const edges = [
    ...decks.map((deck) => edge(deck, deck.r, 0.5)),
    ...bridges.map(({ ax, az, bx, bz, w }) => edge(closestOnSegment(ax, az, bx, bz, point), w, 0.3)),
  ];
  if (edges.some(({ distance, stays }) => distance <= stays)) return null;
  const reachable = edges.filter(({ distance }) => distance >= 0.001);
  if (reachable.length === 0) return point;
  const nearest = reachable.reduce((a, b) => (b.distance - b.back < a.distance - a.back ? b : a));
  return movedTo(nearest.centre, point, nearest.distance, nearest.back);
}

function closestOnSegment(ax: number, az: number, bx: number, bz: number, { x, z }: FlatSpot): FlatSpot {
  const [dx, dz] = [bx - ax, bz - az];
  const lengthSq = dx * dx + dz * dz;
  const along = lengthSq > 0 ? ((x - ax) * dx + (z - az) * dz) / lengthSq : 0;
  const part = Math.max(0, Math.min(1, along));
  return { x: ax + dx * part, z: az + dz * part };
}

function heldToRoot({ rx, rz }: CanopyNav, { x, z }: FlatSpot): FlatSpot | null {
  const aside = x - rx;
  const along = z - rz;
  if (along < 0 || along > ROOT.length || Math.abs(aside) <= ROOT.halfWidth) return null;
  return { x: rx + Math.sign(aside) * ROOT.halfWidth, z };
}
