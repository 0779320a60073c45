import { darker, INK, lamp } from "../../buildings/parts";
import type { ObservatoryFrame, StoneSupportFrame, TideFlowFrame } from "../../records";
import { PLANTS } from "../../scenery/plants";
import { TREES } from "../../scenery/trees";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { stationShape, worksControl } from "./controls";

/** A cell of the layout in metres. */
const CELL_M = 2;
const MARBLE = 0xf2ecdf;
const INLAY = 0x4d7f96;
const RUNNING = 0x8ff0d8;
export const HALL_SEA_M = -7;
/** Where crews arrive, in metres from the middle. */
export const ARRIVAL = { x: -52, z: 26, width: 6, height: 6 };
/** In front of the dome's instrument. */
const INSTRUMENT: Triple = [0, 0, -20];

const { PI, sin, cos } = Math;

interface Terrace {
  x: number;
  z: number;
  /** In cells. */
  width: number;
  height: number;
}

/** What stays as it is: the marble over the sea. */
export function hallGround({ room, tideFlow, stoneSupport }: ObservatoryFrame): Sculpture {
  const place = new Sculpture();
  layFloor(place, room, MARBLE);
  raiseDome(place, room);
  layFloor(place, ARRIVAL, 0xcfc6b4);
  place
    .with(lamp([ARRIVAL.x + 0.6, 1.2, ARRIVAL.z + 0.6], 1.8))
    .with(lamp([ARRIVAL.x + 11.4, 1.2, ARRIVAL.z + 0.6], 1.8));
  if (tideFlow) layFloor(place, tideFlow.terrace, 0xb9cfc9);
  if (stoneSupport) {
    for (const terrace of [stoneSupport.entry, stoneSupport.apron]) layFloor(place, terrace, 0xc4b8a4);
    for (const { landing } of stoneSupport.lanes) layFloor(place, landing, 0xc4b8a4);
  }
  return place;
}

/** Everything that changes while a crew works. */
export function hallWorks(frame: ObservatoryFrame): Sculpture {
  const place = new Sculpture();
  const { bays, finale, stations, tideFlow, stoneSupport, closed, stage } = frame;
  for (const bay of bays) place.with(dais(bay.operated, bay.fitted), [bay.x, 0, bay.z]);
  place.with(dais(finale.operated, closed), INSTRUMENT, 0, 1.3);
  layPipes(place, frame);
  for (const station of stations) {
    const shape = stationShape(station, frame);
    if (shape) place.with(shape, [station.x, station.rootY, station.z], 0, station.modelScale);
    if (station.rootY > 0.3)
      place.rod(0.42, station.rootY, [station.x, 0, station.z], INK.stone, { grain: 0.14 }, 8, 0.8);
  }
  // One light for each part of the way that a crew has come.
  for (let light = 0; light < 3; light++)
    place.with(lampPost(light < stage), [-2 + light * 2, 0, INSTRUMENT[2] + 5.2]);
  if (closed) place.rod(0.7, 26, [0, 3.2, INSTRUMENT[2] + 1], 0xdff6ff, { glow: 1, grain: 0 }, 10, 1.8);
  if (tideFlow) waterWorks(place, tideFlow);
  if (stoneSupport) crossings(place, stoneSupport);
  return place;
}

const lampPost = (isLit: boolean): Sculpture =>
  new Sculpture()
    .rod(0.07, 1.1, [0, 0, 0], INK.gold, {}, 6)
    .ball([0.36, 0.36, 0.36], [0, 1.1, 0], isLit ? 0xfff2c4 : 0x6f7f88, { glow: isLit ? 1 : 0 }, 1);

/** Inlaid in the floor from each bay to those that wait for it. They shine once there is pressure. */
function layPipes(place: Sculpture, { bays }: ObservatoryFrame): void {
  for (const bay of bays) {
    for (const before of bay.dependencies) {
      const from = bays[before];
      if (!from) continue;
      const [east, south] = [bay.x - from.x, bay.z - from.z];
      const long = Math.hypot(east, south);
      const pipe = new Sculpture().box(
        [0.34, 0.05, long - 6],
        [0, 0.01, long / 2],
        from.operated ? RUNNING : INLAY,
        { glow: from.operated ? 1 : 0 },
      );
      for (let arrow = 1; arrow < 5; arrow++)
        pipe.cone(
          0.4,
          0.7,
          [0, 0.07, (long * arrow) / 5],
          from.operated ? RUNNING : INLAY,
          { turn: [PI / 2, 0, 0], glow: from.operated ? 1 : 0 },
          4,
        );
      place.with(pipe, [from.x, 0, from.z], Math.atan2(east, south));
    }
  }
}

/** A basin that fills, a deck that rises, and what both are worked with. */
function waterWorks(place: Sculpture, flow: TideFlowFrame): void {
  const { terrace, landing, lift, irrigation, controlPoints, running } = flow;
  const raised = lift === 2 ? landing.heightM : 0;
  layFloor(place, landing, 0x9fc4c4, raised);
  if (raised > 0)
    for (const x of [0.5, landing.width * CELL_M - 0.5])
      place.rod(0.2, raised, [landing.x + x, 0, landing.z + 0.6], INK.copper, {}, 8);
  const wide = terrace.width * CELL_M;
  place
    .box([wide - 2, 0.4, 1.2], [terrace.x + wide / 2, 0, terrace.z + 0.7], 0x8fa8a4, { grain: 0.1 })
    .box(
      [wide - 2.4, 0.05, 0.8],
      [terrace.x + wide / 2, 0.16 + irrigation * 0.13, terrace.z + 0.7],
      irrigation > 0 ? 0x6fd8e6 : 0x4a6f74,
      { glow: irrigation * 0.35 },
    );
  const isSet: Readonly<Record<string, boolean>> = {
    "irrigation:brace": flow.irrigationBrace,
    "lift:brace": flow.liftBrace,
    "irrigation:valve": irrigation > 0,
    "lift:valve": lift > 0,
    "lift:regulator": flow.regulator > 0,
  };
  for (const [key, { x, y, z }] of Object.entries(controlPoints)) {
    const control = worksControl(key.split(":")[1] ?? "", isSet[key] ?? false, running.includes(key));
    place.with(control, [x, raised > 0 ? y : 0, z]);
  }
}

function crossings(place: Sculpture, { lanes, stops, depth, operating }: StoneSupportFrame): void {
  stops.forEach(({ x, z }, index) => {
    const isReached = index < depth;
    place
      .rod(0.6, 0.07, [x, 0, z], isReached ? INK.gold : 0x9a8f7e, { glow: isReached ? 0.6 : 0 }, 6)
      .ring(0.62, 0.05, [x, 0.09, z], INK.stone, { turn: [PI / 2, 0, 0] }, 14);
  });
  lanes.forEach(({ bridge, state, points }, index) => {
    const isOpen = state === "open" || state === "latched";
    if (isOpen) layFloor(place, bridge, state === "latched" ? 0xb98a58 : 0xa5764c);
    else
      for (const side of [0.4, bridge.height * CELL_M - 0.4])
        place.box(
          [bridge.width * CELL_M, 0.08, 0.08],
          [bridge.x + (bridge.width * CELL_M) / 2, 0.05, bridge.z + side],
          INK.rope,
        );
    const lane = index === 0 ? "stone-wind" : "stone-root";
    for (const [name, { x, z }] of Object.entries(points)) {
      const isSet =
        name === "brace"
          ? state !== "unbraced"
          : name === "socket" || name === "pin"
            ? state === "latched"
            : isOpen;
      place.with(worksControl(name, isSet, operating.includes(`${lane}:${name}`)), [x, 0, z]);
    }
  });
}

/** Slabs over a foundation that reaches down to the water. */
function layFloor(place: Sculpture, { x, z, width, height }: Terrace, colour: number, up = 0): void {
  const [wide, deep] = [width * CELL_M, height * CELL_M];
  place.box(
    [wide + 0.6, 1 - HALL_SEA_M, deep + 0.6],
    [x + wide / 2, up + HALL_SEA_M - 1.12, z + deep / 2],
    darker(colour, 0.72),
    { grain: 0.1 },
  );
  const slab = wide > 30 ? 4 : 2;
  for (let row = 0; row < deep / slab; row++) {
    for (let column = 0; column < wide / slab; column++) {
      const shade = (row + column) % 2 ? colour : darker(colour, 0.95);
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

const PILLARS = 20;
const PILLAR_M = 6.3;
/** Where the ribs of the open dome meet. */
const EYE = { radius: 10, up: 19 };
const RIB_PARTS = 6;

/** Pillars around the hall, beams from one to the next, and the ribs of an open dome. */
function raiseDome(place: Sculpture, { x, z, width, height }: Terrace): void {
  const [wide, deep] = [width * CELL_M, height * CELL_M];
  const middle: Triple = [x + wide / 2, 0, z + deep / 2];
  const at = (pillar: number, share: number, up: number): Triple => {
    const angle = (pillar / PILLARS) * PI * 2;
    return [
      middle[0] + sin(angle) * (wide / 2 - 0.7) * share,
      up,
      middle[2] + cos(angle) * (deep / 2 - 0.7) * share,
    ];
  };
  for (let pillar = 0; pillar < PILLARS; pillar++) {
    const foot = at(pillar, 1, 0);
    place
      .rod(0.75, 0.5, foot, 0xc9c0ae, {}, 8)
      .rod(0.45, 5.4, [foot[0], 0.5, foot[2]], MARBLE, { fade: 0.16 }, 8, 0.86)
      .rod(0.7, 0.4, [foot[0], 5.9, foot[2]], INK.gold, {}, 8);
    beam(place, at(pillar, 1, PILLAR_M), at(pillar + 1, 1, PILLAR_M), 0.5, MARBLE);
    if (pillar % 2) continue;
    place.with(lamp([foot[0] * 0.97, 2.6, foot[2] * 0.97], 1.5));
    // One always looks north in here: southern ribs would only stand before the eye.
    if (cos((pillar / PILLARS) * PI * 2) > 0.01) continue;
    const rim = EYE.radius / (wide / 2);
    const rib = (part: number): Triple => {
      const bend = (part / RIB_PARTS) * (PI / 2);
      return at(pillar, 1 - (1 - rim) * sin(bend) ** 1.6, PILLAR_M + (EYE.up - PILLAR_M) * sin(bend));
    };
    for (let part = 0; part < RIB_PARTS; part++) beam(place, rib(part), rib(part + 1), 0.3, 0xd9c28a);
  }
  place.ring(EYE.radius, 0.28, [middle[0], EYE.up, middle[2]], INK.gold, { turn: [PI / 2, 0, 0] }, 40);
  compassRose(place, middle);
  for (const [east, south] of [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ] as const)
    place.with(
      planter(),
      [middle[0] + east * (wide / 2 - 4.5), 0, middle[2] + south * (deep / 2 - 4.5)],
      east + south,
    );
}

function beam(place: Sculpture, from: Triple, to: Triple, thick: number, colour: number): void {
  const [dx, dy, dz] = [to[0] - from[0], to[1] - from[1], to[2] - from[2]];
  const length = Math.hypot(dx, dy, dz);
  const turn: Triple = [Math.acos(dy / length), Math.atan2(dx, dz), 0];
  place.box([thick, length, thick], from, colour, { turn });
}

/** Laid into the marble: sixteen points, and the ring on which the central feeds stand. */
function compassRose(place: Sculpture, [x, , z]: Triple): void {
  for (let point = 0; point < 16; point++) {
    const angle = (point / 16) * PI * 2;
    const long = point % 4 === 0 ? 9 : point % 2 === 0 ? 7 : 4.6;
    const wide = 0.9;
    // The longer lie over the shorter.
    const up = 0.01 + long * 0.006;
    const to = (out: number, aside: number): Triple => [
      x + sin(angle) * out + cos(angle) * aside,
      up,
      z + cos(angle) * out - sin(angle) * aside,
    ];
    place
      .sheet([to(0, 0), to(long, 0), to(long * 0.3, wide)], INLAY, { grain: 0 })
      .sheet([to(0, 0), to(long * 0.3, -wide), to(long, 0)], 0xd9b65c, { grain: 0 });
  }
  place
    .ring(4.6, 0.12, [x, 0.03, z], INLAY, { turn: [PI / 2, 0, 0] }, 40)
    .ring(9.4, 0.14, [x, 0.03, z], INK.gold, { turn: [PI / 2, 0, 0] }, 48);
}

function planter(): Sculpture {
  return new Sculpture()
    .rod(2.1, 0.7, [0, 0, 0], 0xc9c0ae, { grain: 0.08 }, 8, 1.06)
    .rod(1.9, 0.1, [0, 0.66, 0], INK.soil, {}, 8)
    .with(TREES.jacaranda!(), [0, 0.7, 0], 0, 0.7)
    .with(PLANTS.flower!(), [1.1, 0.72, 0.6], 0, 1.2)
    .with(PLANTS.flower!(), [-0.9, 0.72, 0.9], 2, 1.2);
}

function dais(running: boolean, fitted: boolean): Sculpture {
  const light = running ? 0x8ff0d8 : fitted ? 0xffd489 : 0x7f97b0;
  return new Sculpture()
    .rod(3.1, 0.05, [0, 0, 0], 0xbfb7a6, { grain: 0.08 }, 18)
    .ring(2.9, 0.07, [0, 0.07, 0], light, { turn: [PI / 2, 0, 0], glow: running ? 1 : 0.4 }, 30);
}

/** The great star instrument. */
export function armillary(): Sculpture {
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
