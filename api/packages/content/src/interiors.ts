import { deepFreeze } from "./table";
import type { Point } from "./world-geography/units";

/** The one room on the ground floor of a building, in interior units. */

export interface InteriorPiece {
  id: string;
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The way out of a ground floor, in metres from the middle of the room: all of it is drawn, and a tap anywhere on it leaves. */
export const DOORSTEP = Object.freeze({ halfWidth: 2.4, from: 4.2, to: 5.3 });

// biome-ignore format: a piece a line
export const CABIN_INTERIOR_LAYOUT = deepFreeze({
  width: 256,
  height: 192,
  entrance: { x: 128, y: 144 } as Point,
  exit: { x: 128, y: 176 } as Point,
  furniture: [
    { id: "bed",      x: 16,  y: 16,  width: 64, height: 64 },
    { id: "desk",     x: 176, y: 16,  width: 64, height: 48 },
    { id: "cupboard", x: 16,  y: 112, width: 32, height: 48 },
    { id: "table",    x: 112, y: 72,  width: 48, height: 32 },
  ] as readonly InteriorPiece[],
});

/** What a newcomer works at in their own House, on free floor where no furniture takes the taps. */
export const FIRST_APPARATUS = deepFreeze({
  relay: { x: 90, y: 62 } as Point,
  compass: { x: 184, y: 132 } as Point,
  pedestal: { x: 84, y: 152 } as Point,
});

/** Names lie on the floor so far before a thing, in metres, where they cover neither it nor what stands behind. */
export const NAME_BEFORE_M = 1;

/** What waits to be worked, of the things in a room. */
export function nextApparatus<Thing extends { id: string }>(things: readonly Thing[]): Thing | undefined {
  return things.find(({ id }) => ["tutorial-relay", "tutorial-compass", "install-compass"].includes(id));
}

/** They take the place of the furniture where people work. */
// biome-ignore format: a building a line
export const INTERIOR_MACHINE_BLOCKS: ReadonlyMap<string, readonly InteriorPiece[]> = new Map([
  ["SAWMILL",   deepFreeze([{ id: "saw", x: 41, y: 23, width: 46, height: 77 }, { id: "lathe", x: 146, y: 43, width: 92, height: 38 }])],
  ["FOUNDRY",   deepFreeze([{ id: "kiln", x: 33, y: 32, width: 77, height: 56 }])],
  ["BOATHOUSE", deepFreeze([{ id: "slip", x: 20, y: 40, width: 114, height: 44 }])],
  ["FARM_BARN", deepFreeze([{ id: "mill", x: 35, y: 41, width: 75, height: 42 }])],
]);
