import type { Bounds } from "../windowCoords";

/** What the renderer writes back about things that only it knows. Positions are metres of the frame. */

export interface EyeVolume {
  /** "blocker", "floor", "node", "loot", "structure", "machine" or "upgrade"; others count as structures. */
  kind: string;
  id: string;
  bounds: Bounds;
  /** Nearer hits do not count, since it is not drawn then. */
  fadeNearEye?: number;
  /** The column of light over the thing: it shows through whatever stands before it. */
  isLight?: boolean;
  /** It is drawn whole also where other things open before the player. */
  isWhole?: boolean;
}

export interface EyeGeometry {
  /** The frame's `eyeGeometryRevision` that it describes. */
  revision: number;
  sceneSeq: number;
  originSeq: number;
  volumes: readonly EyeVolume[];
}

interface NamedSpot {
  id: string;
  x: number;
  y: number;
  z: number;
}

export interface HostileBodies {
  /** The labyrinth run or the den that they belong to. */
  scope: string;
  originSeq: number;
  bodies: readonly NamedSpot[];
}

export interface WildlifeAgent extends NamedSpot {
  kind: string;
  name: string;
  bonded: boolean;
}

export interface WildlifeAgents {
  originSeq: number;
  /** Where their feet are. */
  agents: readonly WildlifeAgent[];
}

/** Bushes, flowers and shells around the player, as boxes. They hide nothing, and nothing can be done with them. */
export interface SmallPlants {
  originSeq: number;
  bounds: readonly Bounds[];
}

/** Reads a text of the mailbox once for as long as it stays the same. A broken one counts as absent. */
export class MailboxRecord<Value extends object> {
  #text = "";
  #value: Value | null = null;

  read(text: string): Value | null {
    if (text === this.#text) return this.#value;
    this.#text = text;
    this.#value = parseRecord<Value>(text);
    return this.#value;
  }
}

export function parseRecord<Value extends object>(text: string): Value | null {
  if (!text) return null;
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === "object" && value !== null ? (value as Value) : null;
  } catch {
    return null;
  }
}
