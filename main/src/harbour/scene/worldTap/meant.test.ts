/*
 * Checks which thing pickMeant chooses when a tap could mean several: a building in front, a thing
 * on the ground behind it, or a machine of a workshop. A fake pick answers differently for the two
 * ways it is asked, so each case sets the ground and the building apart. The cases share one
 * cabin, one workshop and one list of targets.
 */
import type { GameTarget } from "@brindova/protocol/gameState";
import { uuid } from "@brindova/protocol/testing/snapshots";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { expect, test } from "vitest";
import { FollowCamera } from "../../../engine3d/followCamera";
import type { PickResult } from "../../../engine3d/picking/context";
import { SHORE, shoreSnapshot } from "../../../scene/testing/shore";
import { targetAt } from "../testing/world";
import { pickMeant } from "./meant";

const [workshop, house, other] = [uuid(1), uuid(2), uuid(3)];
/**
 * The tile of the shore, at 32 units a tile. The cabin stands on it and the workshop 20 tiles
 * further east.
 */
const [x, y] = [SHORE.x, SHORE.y].map((at) => Math.floor(at / 32));
const cabin = { id: house, templateId: "CABIN", x, y, rotation: 0, complete: true } as WorldStructure;
const saw = `machine:${workshop}:SAW`;
const lathe = `machine:${workshop}:LATHE`;
const hall: WorldStructure = { ...cabin, id: workshop, templateId: "WORKSHOP", x: x + 20 };
const board = `building-upgrade:${workshop}`;
/**
 * The lathe is listed before the saw though it lies further from the shore, so a choice by mere
 * list order would fail the roof cases, which expect the saw.
 */
const targets: GameTarget[] = [
  targetAt(40, { id: board, action: "CONTRIBUTE" }),
  targetAt(90, { id: lathe, action: "CRAFT" }),
  targetAt(60, { id: saw, action: "CRAFT" }),
  targetAt(20, { id: `world-cabin:${house}`, action: "ENTER" }),
  targetAt(20, { id: `building-upgrade:${other}`, action: "CONTRIBUTE" }),
];

/** `onGround` lies behind the building in front. */
function meant(onGround: Partial<PickResult>, inFront?: string, isMouse = true, behind = -32) {
  const at = { wx: x * 32, wy: y * 32 };
  // Asked with `managing`, the pick gives the building, else what lies on the ground. The default
  // `behind` of -32 puts the building's point 32 units south of the ground's; 64 puts it 64 units
  // north.
  const pick = (_x: number, _y: number, managing?: boolean): PickResult =>
    managing ? { ...at, wy: at.wy - behind, structureId: inFront } : { ...at, ...onGround };
  const snapshot = shoreSnapshot({ game: { targets, worldStructures: [cabin, hall] } });
  const {
    wx: _wx,
    wy: _wy,
    ...found
  } = pickMeant({ engine: { pick, followCamera: new FollowCamera() } }, snapshot, { x: 0, y: 0, isMouse })!;
  return found;
}

// biome-ignore format: a tap a line
test.each([
  ["a workshop's roof before reeds",      { nodeId: "reeds" },                       workshop,  { worldTarget: saw }],
  ["a roof over the workshop's board",    { worldTarget: board },                    workshop,  { worldTarget: saw }],
  ["a roof over a machine",               { worldTarget: lathe },                    workshop,  { worldTarget: lathe }],
  ["the board itself",                    { worldTarget: board },                    undefined, { worldTarget: board }],
  ["a workshop that has no machine yet",  {},                                        other,     { worldTarget: `building-upgrade:${other}` }],
  ["a house before a workshop's machine", { worldTarget: saw },                      house,     { structureId: house }],
  ["somebody before a house",             { actorId: "friend" },                     house,     { actorId: "friend" }],
])("a tap on %s means what is in front", (_, onGround, inFront, expected) => {
  // toEqual passes over fields that are undefined, so a result may carry an empty `structureId`.
  expect(meant(onGround, inFront)).toEqual(expected);
});

test("a board is tapped also when another building stands behind it", () => {
  // The 64 moves the house north of the board, so here the house is the one behind.
  expect(meant({ worldTarget: board }, house, true, 64)).toEqual({ worldTarget: board });
});

test("on the floor of a workshop its machine is meant, and never the board beside it", () => {
  // One tile east and two south of the workshop's corner. From here the lathe at 90 is nearer than
  // the saw at 60, while at the shore's own tile it is the other way round.
  const onFloor = { wx: (x + 21) * 32, wy: (y + 2) * 32 };
  expect(meant(onFloor)).toEqual({ worldTarget: lathe });
  // A thing that was hit itself keeps its meaning, even on the floor of the workshop.
  expect(meant({ ...onFloor, nodeId: "reeds" })).toEqual({ nodeId: "reeds" });
  expect(meant({ wx: (x + 30) * 32 })).toEqual({});
});

test("on the grass beside a house a mouse means the grass, and a finger the house", () => {
  // `east` counts from a line three tiles east of the cabin's corner. A mouse still means the
  // house 8 units past it but no longer at 40, where a finger does.
  const at = (east: number) => ({ structureId: house, wx: (x + 3) * 32 + east });
  expect(meant(at(40))).toEqual({});
  expect(meant(at(8))).toEqual({ structureId: house });
  expect(meant(at(40), undefined, false)).toEqual({ structureId: house });
});
