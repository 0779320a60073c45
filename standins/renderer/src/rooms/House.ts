import { ROOM_GRID_CELL, ROOM_LAYOUT } from "@brindova/content/cabin";
import { DOORSTEP, FIRST_APPARATUS, NAME_BEFORE_M, nextApparatus } from "@brindova/content/interiors";
import { Group, Mesh, type Vector3 } from "three";
import { casement, INK } from "../buildings/parts";
import { MACHINES } from "../buildings/works";
import { paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import { isLying } from "../people/poses";
import type { InteriorRoom, SceneFrame } from "../records";
import { FLOOR_M } from "../scene";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { FirstSteps } from "./FirstSteps";
import { FURNITURE } from "./furniture";
import { GUILD_STATIONS } from "./guildStations";

const { PI } = Math;

/** One room in metres; the page measures it as 256 by 192. */
const ROOM = { width: 10, depth: 9, unitsX: 256, unitsZ: 192 };
const WALL_M = 2.9;

const toX = (units: number) => (units / ROOM.unitsX - 0.5) * ROOM.width;
const toZ = (units: number) => (units / ROOM.unitsZ - 0.5) * ROOM.depth;

interface Look {
  floor: number;
  wall: number;
  panel: number;
}

const LOOKS: Record<string, Look> = {
  CABIN: { floor: 0xc79a6b, wall: 0xf1e2c4, panel: 0xa57a52 },
  BLACKSMITH: { floor: 0x8d867c, wall: 0xb9ada0, panel: 0x6b625a },
  FOUNDRY: { floor: 0x857c74, wall: 0xb98770, panel: 0x6b5148 },
  GUILD_CHAPTERHOUSE: { floor: 0xa97f58, wall: 0xe6dcc8, panel: 0x4d6f98 },
  STUDIO_HALL: { floor: 0xd8b88c, wall: 0xf8f1e2, panel: 0xd98f6c },
};

/** Where machines stand, in metres. Places that still wait for theirs are marked on the floor. */
const BAYS: Record<string, readonly (readonly [machine: string, x: number, z: number])[]> = {
  WORKSHOP: [
    ["MACHINE_WORKBENCH", -3.1, -2.3],
    ["MACHINE_LOOM", 3.1, -2.4],
  ],
  BLACKSMITH: [
    ["MACHINE_FORGE", -3.1, -2.3],
    ["MACHINE_OPTICS", 3.1, -2.4],
  ],
  STUDIO_HALL: [["MACHINE_DRAFTING", 0, -1.3]],
  SAWMILL: [
    ["MACHINE_SAW", -2.5, -1.6],
    ["MACHINE_LATHE", 2.5, -1.6],
  ],
  FOUNDRY: [["MACHINE_KILN", -2.2, -1.7]],
  BOATHOUSE: [["MACHINE_HULL", -2, -1.6]],
  FARM_BARN: [["FARM_MILL", -2.2, -1.6]],
};

/** The middle of the doorstep. */
const DOORSTEP_Z = (DOORSTEP.from + DOORSTEP.to) / 2;

/** Workplaces that are blocked like a cabin keep stores where its furniture would be. */
const CABIN_SHAPED = new Set(["WORKSHOP", "BLACKSMITH", "STUDIO_HALL"]);

/** Where the head of a sleeper lies, in room metres. */
export const PILLOW = [-3.65, -3.48] as const;

/** At the south side of the dining table, in room metres. */
export const CHAIRS = { x: [2.6, 3.75], z: -0.75 } as const;

/** The inside of a building. Its walls are only seen from within, so the camera looks in over any of them. */
export class House {
  readonly group = new Group();
  readonly #paint = paint({ indoors: true, givesWay: true });
  readonly #mesh = new Mesh(undefined, this.#paint);
  readonly #blanket = new Mesh(blanketOverSleeper().geometry(), this.#paint);
  readonly #firstSteps = new FirstSteps();
  #key = "";
  #targets: SceneFrame["interiorTargets"] = [];
  #hasDoor = false;

  constructor() {
    this.group.position.y = FLOOR_M.house;
    this.group.add(this.#mesh, this.#blanket, this.#firstSteps.group);
  }

  update(frame: SceneFrame): void {
    this.#hasDoor = frame.interiorFloor === 0;
    this.#blanket.visible = frame.actors.some(isLying);
    this.#targets = [
      ...frame.interiorTargets,
      ...frame.interiorStairs.filter(({ id }) => !frame.interiorTargets.some((other) => other.id === id)),
    ];
    const next = nextApparatus(frame.interiorTargets);
    this.#firstSteps.update(next && { id: next.id, x: toX(next.x), z: toZ(next.y) }, frame.interiorCompass);
    const key = JSON.stringify([
      frame.interiorKind,
      frame.interiorFloor,
      frame.interiorRooms,
      frame.interiorUpperFurnishings,
      frame.interiorMachines,
      frame.interiorStations,
      frame.interiorCompass,
      this.#targets,
    ]);
    if (key === this.#key) return;
    this.#key = key;
    this.#mesh.geometry.dispose();
    this.#mesh.geometry = furnish(frame, this.#targets).geometry();
  }

  animate(isCalm: boolean): void {
    this.#firstSteps.animate(isCalm);
  }

  nameAll(labels: Labels, eye: Vector3, { stepOutside = "" }: Record<string, string> = {}): void {
    for (const { label, x, y } of this.#targets)
      labels.hang(label ?? "", toX(x), FLOOR_M.house, toZ(y) + NAME_BEFORE_M, eye, true);
    if (this.#hasDoor) labels.hang(stepOutside, 0, FLOOR_M.house, DOORSTEP.to - 0.3, eye, true);
  }

  dispose(): void {
    this.#mesh.geometry.dispose();
    this.#blanket.geometry.dispose();
    this.#firstSteps.dispose();
    this.#paint.dispose();
  }
}

/** In the bed of a house, from the chest to the feet of whoever lies there. */
function blanketOverSleeper(): Sculpture {
  const [x, z] = PILLOW;
  return new Sculpture()
    .hip([1.06, 0.31, 1.4], [x, 0.78, z + 1.44], INK.teal, {}, 0.62)
    .hip([1.08, 0.3, 0.3], [x, 0.78, z + 0.82], 0xf7ead0, {}, 0.62);
}

/** Which piece stands where a newcomer has something to do. */
const FIRST_PIECES: Readonly<Record<string, string>> = {
  "mount-starter": "mount",
  "tutorial-crossing": "mount",
  "tutorial-relay": "relay",
  "tutorial-compass": "compass",
  "install-compass": "pedestal",
  "cabin-starter-board": "planDesk",
};

/** The first of those that a newcomer works at is to be used now. */
/** The landing tells where a stair leads: on each floor, that towards the ground and the other one have their places. */
function leadsUp({ x }: { x: number }, floor: number): boolean {
  const { groundStairLanding, onwardStairLanding } = ROOM_LAYOUT;
  if (floor === 0) return x === groundStairLanding.x;
  const leadsOn = (x - onwardStairLanding.x) % ROOM_GRID_CELL.x === 0;
  return leadsOn === floor > 0;
}

function furnish(frame: SceneFrame, targets: SceneFrame["interiorTargets"]): Sculpture {
  const { interiorKind: kind, interiorFloor: floor } = frame;
  const look = LOOKS[kind] ?? LOOKS.CABIN!;
  const house = new Sculpture();
  const rooms =
    floor === 0 || frame.interiorRooms.length === 0 ? [{ id: "ground", x: 0, y: 0 }] : frame.interiorRooms;
  for (const room of rooms)
    house.with(shell(room, look, floor), [toX(room.x) + ROOM.width / 2, 0, toZ(room.y) + ROOM.depth / 2]);
  if (floor === 0) groundFloor(house, frame);
  for (const { templateId, x, y, rotation } of frame.interiorUpperFurnishings) {
    const piece = FURNITURE[templateId];
    if (piece) house.with(piece(), [toX(x), 0, toZ(y)], (-rotation * Math.PI) / 180);
  }
  for (const { id, x, y } of targets) {
    const at: Triple = [toX(x), 0, toZ(y)];
    if (id.startsWith("vertical-stair:")) {
      if (leadsUp({ x }, floor)) house.with(FURNITURE.stairs!(), [at[0], 0, at[2] - 1.5]);
      else house.with(FURNITURE.stairsDown!(), [at[0], 0, at[2] - 1]);
    } else if (id.startsWith("guild-station:")) {
      const station = GUILD_STATIONS[id.split(":").at(-1)!];
      if (station) house.with(station(), at);
    } else {
      const isAsleep = id === "tutorial-relay" && nextApparatus(targets)?.id === id;
      const piece = FURNITURE[isAsleep ? "idleRelay" : (FIRST_PIECES[id] ?? "")];
      if (piece) house.with(piece(), at);
    }
  }
  if (frame.interiorCompass && floor === 0) firstApparatus(house, targets);
  return house;
}

/**
 * What a newcomer has brought to work. The Compass has been lifted before its pedestal has it. Nothing of it shines any
 * more: what does invites a tap.
 */
function firstApparatus(house: Sculpture, targets: SceneFrame["interiorTargets"]): void {
  const { relay, pedestal } = FIRST_APPARATUS;
  const waits = (wanted: string) => targets.some(({ id }) => id === wanted);
  if (!waits("tutorial-relay")) house.with(FURNITURE.calmRelay!(), [toX(relay.x), 0, toZ(relay.y)]);
  if (waits("install-compass")) return;
  const at: Triple = [toX(pedestal.x), 0, toZ(pedestal.y)];
  house.with(FURNITURE.calmPedestal!(), at).with(FURNITURE.compass!(), at);
}

function groundFloor(
  house: Sculpture,
  { interiorKind: kind, interiorMachines: machines, interiorStairs: stairs }: SceneFrame,
): void {
  house.with(wayOut(), [0, 0, ROOM.depth / 2 - 0.06], Math.PI);
  const { halfWidth, from, to } = DOORSTEP;
  house.box([2 * halfWidth, 0.12, to - from], [0, -0.1, DOORSTEP_Z], INK.stone, { grain: 0.1 });
  house.box([2.6, 0.03, 0.8], [0, 0.02, DOORSTEP_Z], INK.teal);
  house.box([2.3, 0.035, 0.58], [0, 0.02, DOORSTEP_Z], 0xf0d9a8);
  const bays = BAYS[kind];
  for (const [machine, x, z] of bays ?? []) {
    const isBuilt = machines.includes(machine) || machine === "FARM_MILL";
    const shape = isBuilt ? (MACHINES[machine] ?? FURNITURE.shelf) : FURNITURE.bay;
    house.with(shape!(), [x, 0, z]);
  }
  if (bays && !CABIN_SHAPED.has(kind)) return;
  if (bays) {
    house.with(FURNITURE.shelf!(), [-3.75, 0, 1.9]).with(FURNITURE.stool!(), [0.2, 0, -0.35]);
    if (kind === "STUDIO_HALL")
      house.with(FURNITURE.DESK!(), [3.1, 0, -2.6]).with(FURNITURE.shelf!(), [-3.1, 0, -2.3], Math.PI / 2);
    return;
  }
  // Its stations stand where others have their furniture.
  if (kind === "GUILD_CHAPTERHOUSE") {
    house.with(FURNITURE.hearth!(), [0.3, 0, -4.05]).with(FURNITURE.RUG!(), [0.3, 0, 1.5], 0, 1.4);
    for (const side of [-1, 1]) {
      for (const z of [-3.1, -0.1, 2.9])
        house.with(FURNITURE.banner!(), [side * 4.88, 0, z], (-side * PI) / 2);
      house.with(FURNITURE.candles!(), [side * 4.3, 0, -4]).with(FURNITURE.candles!(), [side * 4.3, 0, 3.9]);
    }
    return;
  }
  house.with(FURNITURE.bed!(), [-3.15, 0, -2.3]);
  house.with(FURNITURE.diningTable!(), [3.15, 0, -2.5]);
  for (const x of CHAIRS.x) house.with(FURNITURE.chair!(), [x, 0, CHAIRS.z]);
  house.with(FURNITURE.cupboard!(), [-3.75, 0, 1.9]);
  // Stairs up take the place of the side table.
  if (!stairs.some((stair) => leadsUp(stair, 0))) house.with(FURNITURE.sideTable!(), [0.35, 0, -0.35]);
  house.with(FURNITURE.hearth!(), [0.3, 0, -4.05]).with(FURNITURE.RUG!(), [0.3, 0, 1.5], 0, 1.2);
}

/** The door to the south. Like the walls it is only seen from inside. */
function wayOut(): Sculpture {
  const flat = (width: number, low: number, high: number, out: number): Triple[] => [
    [-width / 2, low, out],
    [width / 2, low, out],
    [width / 2, high, out],
    [-width / 2, high, out],
  ];
  return new Sculpture()
    .sheet(flat(1.6, 0, 2.25, 0.06), INK.darkTimber)
    .sheet(flat(1.3, 0, 2.1, 0.08), INK.teal)
    .sheet(flat(0.9, 1.15, 1.85, 0.1), 0xffd98f, { glow: 0.6 });
}

/** Floor and walls of one room around its middle. */
function shell({ doorways = [], x: left, y: top }: InteriorRoom, look: Look, floor: number): Sculpture {
  const room = new Sculpture();
  const [halfX, halfZ] = [ROOM.width / 2, ROOM.depth / 2];
  const boards = 14;
  for (let board = 0; board < boards; board++) {
    const z = -halfZ + ((board + 0.5) * ROOM.depth) / boards;
    room.box([ROOM.width, 0.1, ROOM.depth / boards - 0.015], [0, -0.1, z], look.floor, { grain: 0.13 });
  }
  const earthen = floor < 0 ? 0xa39884 : look.wall;
  for (const side of [0, 1, 2, 3]) {
    const turn = (side * Math.PI) / 2;
    const along = side % 2 === 0 ? ROOM.width : ROOM.depth;
    const out = side % 2 === 0 ? halfZ : halfX;
    const gap = doorways.find((doorway) => wallOf(doorway, left, top) === side);
    const middle = gap ? gapAlong(gap, left, top, side) : 0;
    const stretches: readonly (readonly [number, number])[] = gap
      ? [
          [-along / 2, middle - 0.95],
          [middle + 0.95, along / 2],
        ]
      : [[-along / 2, along / 2]];
    const wall = new Sculpture();
    for (const [from, to] of stretches) {
      // Seen from inside only.
      wall.sheet(
        [
          [from, 0, 0],
          [to, 0, 0],
          [to, WALL_M, 0],
          [from, WALL_M, 0],
        ],
        earthen,
      );
      wall.sheet(
        [
          [from, 0, 0.03],
          [to, 0, 0.03],
          [to, 0.95, 0.03],
          [from, 0.95, 0.03],
        ],
        look.panel,
      );
      wall.sheet(
        [
          [from, 0.95, 0.05],
          [to, 0.95, 0.05],
          [to, 1.05, 0.05],
          [from, 1.05, 0.05],
        ],
        INK.darkTimber,
      );
      wall.sheet(
        [
          [from, WALL_M - 0.16, 0.05],
          [to, WALL_M - 0.16, 0.05],
          [to, WALL_M, 0.05],
          [from, WALL_M, 0.05],
        ],
        INK.darkTimber,
      );
    }
    if (!gap && floor >= 0 && side !== 2) {
      for (const x of side === 0 ? [-3.2, 3.2] : [-1.6, 1.8])
        wall.with(casement(INK.paleTimber, 1, 1.05, false, { sky: true }), [x, 1.25, -0.02]);
    }
    room.with(wall, [-Math.sin(turn) * out, 0, -Math.cos(turn) * out], turn);
  }
  return room;
}

type Doorway = NonNullable<InteriorRoom["doorways"]>[number];

/** 0 north, 1 west, 2 south, 3 east: the wall in which a doorway lies. */
function wallOf({ axis, coordinate }: Doorway, left: number, top: number): number {
  if (axis === "x") return coordinate <= left ? 1 : 3;
  return coordinate <= top ? 0 : 2;
}

/** How far along its wall a doorway lies, as the turned wall counts. */
function gapAlong({ axis, center }: Doorway, left: number, top: number, side: number): number {
  const off =
    axis === "x" ? toZ(center) - toZ(top) - ROOM.depth / 2 : toX(center) - toX(left) - ROOM.width / 2;
  return side === 0 || side === 3 ? off : -off;
}
