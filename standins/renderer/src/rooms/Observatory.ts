import { Group, Mesh, type Vector3 } from "three";
import { darker, INK, lamp } from "../buildings/parts";
import { OpenSea } from "../ground/OpenSea";
import { air } from "../light/air";
import { paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import type { SceneFrame } from "../records";
import { FLOOR_M } from "../scene";
import { Sculpture, type Triple } from "../shapes/Sculpture";

type ObservatoryFrame = NonNullable<SceneFrame["observatory"]>;
type Station = ObservatoryFrame["stations"][number];

/** A cell of the layout in metres. */
const CELL_M = 2;
const MARBLE = 0xf2ecdf;
const INLAY = 0x4d7f96;
const SEA_BELOW_M = 7;
/** Where crews arrive, in metres from the middle. */
const ARRIVAL = { x: -52, z: 26, width: 6, height: 6 };
const LABEL_REACH_M = 3.2;

const { PI, sin, cos } = Math;

/** A terrace of marble over the sea, full of machines that want to be understood. */
export class Observatory {
  readonly group = new Group();
  readonly #sea = new OpenSea();
  readonly #paint = paint({ givesWay: true });
  readonly #mesh = new Mesh(undefined, this.#paint);
  readonly #sphere = new Mesh(armillary().geometry(), this.#paint);
  #key = "";
  #frame: ObservatoryFrame | null = null;

  constructor() {
    this.group.position.y = FLOOR_M.observatory;
    this.#sea.group.position.y = -SEA_BELOW_M;
    this.group.add(this.#sea.group, this.#mesh, this.#sphere);
  }

  update(frame: ObservatoryFrame): void {
    this.#frame = frame;
    const { bays, finale, stations, tideFlow, stoneSupport } = frame;
    const levers = bays.map(({ operated, holdAt, order, fitted, revealed }) => [
      operated,
      holdAt > 0,
      order,
      fitted,
      revealed,
    ]);
    const works = [tideFlow?.lift, stoneSupport?.lanes, frame.grounds];
    const key = JSON.stringify([
      levers,
      finale.operated,
      finale.holdAt > 0,
      stations.length,
      frame.repairCompleted,
      works,
    ]);
    if (key === this.#key) return;
    this.#key = key;
    this.#mesh.geometry.dispose();
    this.#mesh.geometry = build(frame).geometry();
  }

  animate(): void {
    this.#sphere.visible = !this.#frame?.grounds;
    const turn = this.#frame?.finale.operated ? 0.3 : 0.05;
    this.#sphere.position.set(0, 3.2, -19);
    this.#sphere.rotation.set(0.4, air.seconds.value * turn, 0.2);
  }

  nameAll(
    labels: Labels,
    eye: Vector3,
    feet: { x: number; z: number },
    { observatoryAnchorage = "", skyOpen = "" }: Record<string, string> = {},
  ): void {
    const floor = FLOOR_M.observatory;
    if (!this.#frame?.grounds)
      labels.hang(observatoryAnchorage, ARRIVAL.x + 6, floor + 3.4, ARRIVAL.z + 6, eye, true);
    if (this.#frame?.finale.operated) labels.hang(skyOpen, 0, floor + 7, -19, eye, true);
    for (const { label, x, z, pickY, selected } of this.#frame?.targets ?? []) {
      const isNear = Math.hypot(x - feet.x, z - feet.z) < LABEL_REACH_M;
      if (selected || isNear) labels.hang(label, x, FLOOR_M.observatory + pickY + 0.7, z, eye, selected);
    }
    for (const { name, status, x, z, holdAt, bypassAt } of this.#frame?.bays ?? []) {
      const text = holdAt > 0 || bypassAt > 0 ? `${name}\n${status.text}` : name;
      labels.hang(text, x, FLOOR_M.observatory + 4.4, z, eye, true);
    }
  }

  dispose(): void {
    this.#sea.dispose();
    this.#mesh.geometry.dispose();
    this.#sphere.geometry.dispose();
    this.#paint.dispose();
  }
}

interface Terrace {
  x: number;
  z: number;
  /** In cells. */
  width: number;
  height: number;
}

function build(frame: ObservatoryFrame): Sculpture {
  const place = new Sculpture();
  const { room, bays, finale, stations, tideFlow, stoneSupport } = frame;
  if (frame.grounds) return openGround(frame, frame.grounds);
  layFloor(place, room, MARBLE);
  raiseDome(place, room);
  layFloor(place, ARRIVAL, 0xcfc6b4);
  place
    .with(lamp([ARRIVAL.x + 0.6, 1.2, ARRIVAL.z + 0.6], 1.8))
    .with(lamp([ARRIVAL.x + 11.4, 1.2, ARRIVAL.z + 0.6], 1.8));
  for (const bay of bays) place.with(dais(bay.operated, bay.fitted), [bay.x, 0, bay.z]);
  place.with(dais(finale.operated, false), [0, 0, -20], 0, 1.3);
  for (const station of stations) {
    const shape = stationShape(station, frame);
    if (shape) place.with(shape, [station.x, station.rootY, station.z], 0, station.modelScale);
    if (station.rootY > 0.3)
      place.rod(0.42, station.rootY, [station.x, 0, station.z], INK.stone, { grain: 0.14 }, 8, 0.8);
  }
  if (tideFlow) {
    layFloor(place, tideFlow.terrace, 0xb9cfc9);
    const raised = tideFlow.lift === 2 ? tideFlow.landing.heightM : 0;
    layFloor(place, tideFlow.landing, 0x9fc4c4, raised);
    for (const { x, y, z } of Object.values(tideFlow.controlPoints)) {
      place.with(wheel(INK.teal), [x, raised ? y : 0, z]);
    }
  }
  if (stoneSupport) {
    for (const terrace of [stoneSupport.entry, stoneSupport.apron]) layFloor(place, terrace, 0xc4b8a4);
    for (const { bridge, landing, state, points } of stoneSupport.lanes) {
      if (state === "open" || state === "latched") layFloor(place, bridge, 0xa5764c);
      layFloor(place, landing, 0xc4b8a4);
      for (const { x, z } of Object.values(points)) place.with(wheel(INK.coral), [x, 0, z]);
    }
  }
  return place;
}

/** What water and stone are worked with. */
function wheel(colour: number): Sculpture {
  return new Sculpture()
    .rod(0.14, 0.8, [0, 0, 0], INK.iron, {}, 8)
    .ring(0.3, 0.06, [0, 1, 0], colour, { turn: [0.5, 0, 0] }, 14);
}

/** A reef or terraces of a garden, and a lantern post at each thing that one can work at. */
function openGround({ stations }: ObservatoryFrame, grounds: readonly Terrace[]): Sculpture {
  const place = new Sculpture();
  for (const ground of grounds)
    layFloor(place, ground, ground.width * ground.height > 500 ? 0xd9c79a : 0x9dbb7c);
  for (const { x, z } of stations) {
    place
      .rod(0.5, 0.25, [x, 0, z], INK.stone, {}, 8)
      .rod(0.07, 1.2, [x, 0.2, z], INK.iron)
      .with(lamp([x, 1.3, z], 1.2));
  }
  return place;
}

/** Slabs over a foundation that reaches down to the water. */
function layFloor(place: Sculpture, { x, z, width, height }: Terrace, colour: number, up = 0): void {
  const [wide, deep] = [width * CELL_M, height * CELL_M];
  place.box(
    [wide + 0.6, SEA_BELOW_M + 1, deep + 0.6],
    [x + wide / 2, up - SEA_BELOW_M - 1.12, z + deep / 2],
    darker(colour, 0.72),
    { grain: 0.1 },
  );
  const slab = wide > 30 ? 4 : 2;
  for (let row = 0; row < deep / slab; row++) {
    for (let column = 0; column < wide / slab; column++) {
      const shade = (row + column) % 2 ? colour : darker(colour, 0.9);
      const [left, top] = [x + column * slab, z + row * slab];
      const [right, foot] = [Math.min(x + wide, left + slab), Math.min(z + deep, top + slab)];
      place.sheet(
        [
          [left, up, foot],
          [right, up, foot],
          [right, up, top],
          [left, up, top],
        ],
        shade,
        { grain: 0.05 },
      );
    }
  }
}

/** Pillars around the hall and the ribs of an open dome. */
function raiseDome(place: Sculpture, { x, z, width, height }: Terrace): void {
  const [wide, deep] = [width * CELL_M, height * CELL_M];
  const middle: Triple = [x + wide / 2, 0, z + deep / 2];
  for (let pillar = 0; pillar < 20; pillar++) {
    const angle = (pillar / 20) * PI * 2;
    const at: Triple = [
      middle[0] + sin(angle) * (wide / 2 - 0.7),
      0,
      middle[2] + cos(angle) * (deep / 2 - 0.7),
    ];
    place
      .rod(0.75, 0.5, at, 0xc9c0ae, {}, 8)
      .rod(0.45, 5.4, [at[0], 0.5, at[2]], MARBLE, { fade: 0.16 }, 8, 0.86);
    place.rod(0.7, 0.4, [at[0], 5.9, at[2]], INK.gold, {}, 8);
    if (pillar % 2 === 0) place.with(lamp([at[0] * 0.97, 2.6, at[2] * 0.97], 1.5));
  }
  place
    .ring(4.6, 0.12, [0, 0.03, middle[2]], INLAY, { turn: [PI / 2, 0, 0] }, 40)
    .ring(9.4, 0.14, [0, 0.03, middle[2]], INK.gold, { turn: [PI / 2, 0, 0] }, 48);
}

function dais(running: boolean, fitted: boolean): Sculpture {
  const light = running ? 0x8ff0d8 : fitted ? 0xffd489 : 0x7f97b0;
  return new Sculpture()
    .rod(3.1, 0.05, [0, 0, 0], 0xbfb7a6, { grain: 0.08 }, 18)
    .ring(2.9, 0.07, [0, 0.07, 0], light, { turn: [PI / 2, 0, 0], glow: running ? 1 : 0.4 }, 30);
}

const SYMBOL_COLOURS = [0xf2a48c, 0x6fc9d6, 0xffdf7a] as const;

/** What stands at a control; its own size is 1 and the frame says how large it is drawn. */
function stationShape({ id }: Station, frame: ObservatoryFrame): Sculpture | null {
  const [kind = "", bayName = "", part = ""] = id.split("-");
  const bay = bayName === "final" ? frame.finale : frame.bays[Number(bayName)];
  const isDown = bay ? bay.operated || bay.holdAt > 0 : false;
  const lean = isDown ? -0.58 : 0;
  switch (kind) {
    case "switch": {
      const colour = SYMBOL_COLOURS[Number(part)] ?? INLAY;
      return new Sculpture()
        .rod(0.16, 0.06, [0, 0, 0], INK.iron, {}, 10)
        .rod(0.12, 0.07, [0, 0.05, 0], colour, { glow: 0.7 }, 10);
    }
    case "lever":
    case "ratchet":
      return new Sculpture()
        .box([0.3, 0.1, 0.4], [0, 0, 0], INK.iron)
        .rod(0.035, kind === "lever" ? 0.36 : 0.27, [0, 0.08, 0], INK.gold, { turn: [lean, 0, 0] }, 6)
        .ball([0.11, 0.11, 0.11], [0, 0.04 + 0.34 * cos(lean), 0.34 * sin(lean)], INK.coral, { glow: 0.4 });
    case "coupling":
    case "socket":
      return new Sculpture()
        .box([0.9, 0.4, 0.7], [0, 0, 0], INK.copper)
        .rod(0.3, 0.16, [0, 0.4, 0], isDown ? 0x8ff0d8 : INK.iron, { glow: isDown ? 0.9 : 0 }, 10);
    case "brace":
      return new Sculpture()
        .box([0.25, 1.1, 0.25], [-0.3, 0, 0], INK.timber, { turn: [0, 0, -0.3] })
        .box([0.25, 1.1, 0.25], [0.3, 0, 0], INK.timber, { turn: [0, 0, 0.3] });
    case "relay":
      return new Sculpture()
        .cone(0.16, 0.34, [0, 0.2, 0], 0xffcf6e, { glow: 0.9 }, 6)
        .ring(0.22, 0.02, [0, 0.35, 0], INK.gold, { turn: [1.2, 0, 0] }, 16);
    case "repair":
      return new Sculpture()
        .box([0.9, 0.6, 0.6], [0, 0, 0], frame.repairCompleted.includes(id) ? INK.copper : INK.darkTimber)
        .ring(0.25, 0.06, [0, 0.75, 0], INK.gold, {}, 12);
    case "clue":
      return new Sculpture()
        .box([1.7, 1.3, 0.12], [0, 0.7, 0], INK.darkTimber)
        .box([1.5, 1.1, 0.14], [0, 0.8, 0], 0x24406b)
        .ball([0.16, 0.16, 0.06], [-0.4, 1.2, 0.08], 0xffdf7a, { glow: 1 }, 0)
        .ball([0.16, 0.16, 0.06], [0.05, 1.45, 0.08], 0xffdf7a, { glow: 1 }, 0)
        .ball([0.16, 0.16, 0.06], [0.42, 1.05, 0.08], 0xffdf7a, { glow: 1 }, 0);
    case "bypass":
    case "release":
      return new Sculpture()
        .rod(0.12, 0.7, [0, 0, 0], INK.iron, {}, 8)
        .ring(0.28, 0.05, [0, 0.55, 0.5], kind === "bypass" ? INK.teal : INK.coral, {}, 14)
        .rod(0.04, 0.5, [0, 0.55, 0], INK.iron, { turn: [PI / 2, 0, 0] }, 6);
    case "observatory":
      return new Sculpture()
        .box([0.4, 3, 0.4], [-1.1, 0, 0], INK.stone)
        .box([0.4, 3, 0.4], [1.1, 0, 0], INK.stone)
        .box([2.8, 0.45, 0.5], [0, 3, 0], INK.gold)
        .box([1.8, 3, 0.06], [0, 0, 0], 0x8fd8e0, { glow: 0.6 });
    default:
      return id === "instrument"
        ? null
        : new Sculpture()
            .rod(0.35, 0.6, [0, 0, 0], INK.copper, {}, 9, 0.7)
            .ball([0.3, 0.3, 0.3], [0, 0.6, 0], INK.gold, { glow: 0.5 });
  }
}

/** The great star instrument. */
function armillary(): Sculpture {
  const sphere = new Sculpture();
  for (const [radius, turn] of [
    [2.3, [0, 0, 0]],
    [2.1, [PI / 2, 0, 0]],
    [1.9, [0.7, 0.8, 0]],
    [1.6, [0, PI / 2, 0.5]],
  ] as const) {
    sphere.ring(radius, 0.08, [0, 0, 0], INK.gold, { turn }, 40);
  }
  return sphere
    .ball([1.0, 1.0, 1.0], [0, -0.5, 0], 0xbff6f0, { glow: 0.9 }, 1)
    .rod(0.05, 4.6, [0, -2.3, 0], INK.copper, {}, 6);
}
