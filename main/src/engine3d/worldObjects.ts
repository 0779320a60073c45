import type { CanopyNav as Climbing } from "@brindova/content/scenery/great-trees";
import type { SolidCircle } from "@brindova/content/scenery/solids";
import { pushedOut } from "@brindova/content/scenery/solids";
import type { Point } from "@brindova/content/world-geography/units";
import { heldToTree } from "@brindova/rules/locomotion/canopy";
import { MailboxRecord, parseRecord } from "./picking/records";
import { toLocalMetres, toWorldUnits, type WindowOrigin } from "./windowCoords";

/** Solid things that only the renderer knows: trunks and boulders, the ramps of the great trees, and its predators. */

/** In metres from the window's origin, as everything here. */
export interface SolidObstacles {
  originSeq: number;
  circles?: readonly SolidCircle[];
}

/** Where the player climbs on a great tree. */
export interface CanopyNav extends Climbing {
  originSeq: number;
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

/**
 * No step leads so far off a ramp. Whoever is there was taken to another place, which the renderer has not shown yet: held
 * to the tree, they would never be shown anywhere else.
 */
const ELSEWHERE_M = 6;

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
    const held = climb && heldToTree(climb, { x, z });
    if (!held) return { x: wx, y: wy, constrained: false };
    if (Math.hypot(held.x - x, held.z - z) > ELSEWHERE_M) {
      this.#climb = null;
      return { x: wx, y: wy, constrained: false };
    }
    return { ...this.#toWorld(held.x, held.z), constrained: true };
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
