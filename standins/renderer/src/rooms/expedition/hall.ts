import { INK, lamp } from "../../buildings/parts";
import type { CellArea, ObservatoryFrame } from "../../records";
import { CELL_M } from "../../scene";
import { PLANTS } from "../../scenery/plants";
import { TREES } from "../../scenery/trees";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { beam, greatDome } from "./dome";
import { type Floor, layFloor, pave } from "./paving";

export const HALL_SEA_M = -7;
const MARBLE = 0xf2ecdf;
export const INLAY = 0x4d7f96;
/** Where crews arrive, in metres from the middle. */
export const ARRIVAL = { x: -52, z: 26, width: 6, height: 6 };
/** Behind the door that stands there. */
const DOME = { x: ARRIVAL.x + 5, z: ARRIVAL.z - 9.6, scale: 1.45 };

const { PI, sin, cos } = Math;

const FLOOR = { hall: 0xc4d2cc, arrival: 0xb8c4ba, water: 0xa9c4c0, stone: 0xb4bfb0 };

/** What stays as it is: the stone over the sea. */
export function hallGround({ room, tideFlow, stoneSupport }: ObservatoryFrame): Sculpture {
  const place = new Sculpture();
  const floors: Floor[] = [
    { ...room, colour: FLOOR.hall },
    { ...ARRIVAL, colour: FLOOR.arrival },
  ];
  if (tideFlow) floors.push({ ...tideFlow.terrace, colour: FLOOR.water });
  if (stoneSupport) {
    for (const terrace of [stoneSupport.entry, stoneSupport.apron])
      floors.push({ ...terrace, colour: FLOOR.stone });
  }
  const lanes = stoneSupport?.lanes ?? [];
  pave(
    place,
    floors,
    lanes.map(({ bridge }) => bridge),
  );
  for (const { landing } of lanes) layFloor(place, landing, FLOOR.stone);
  raiseDome(place, room);
  place
    .rod(9.6, -HALL_SEA_M, [DOME.x, HALL_SEA_M, DOME.z], INK.stone, { grain: 0.14 }, 20, 0.98)
    .with(greatDome(), [DOME.x, 0, DOME.z], 0, DOME.scale);
  for (const x of [0.7, 11.3]) place.with(standingLamp(), [ARRIVAL.x + x, 0, ARRIVAL.z + 0.7]);
  return place;
}

function standingLamp(): Sculpture {
  return new Sculpture()
    .rod(0.34, 0.22, [0, 0, 0], INK.stone, { grain: 0.14 }, 8, 0.8)
    .rod(0.09, 2, [0, 0.2, 0], INK.iron, {}, 6)
    .with(lamp([0, 2.2, 0], 1.8));
}

const PILLARS = 20;
const PILLAR_M = 6.3;
/** The cosine of the angle from the south within which the hall has no pillars. */
const OPEN_SOUTH = 0.3;
/** Where the ribs of the open dome meet. */
const EYE = { radius: 10, up: 19 };
const RIB_PARTS = 6;

/** Pillars around the hall, beams from one to the next, and the ribs of an open dome. */
function raiseDome(place: Sculpture, { x, z, width, height }: CellArea): void {
  const [wide, deep] = [width * CELL_M, height * CELL_M];
  const middle: Triple = [x + wide / 2, 0, z + deep / 2];
  // The doorway lies between the first and the last.
  const angleOf = (pillar: number) => ((pillar + 0.5) / PILLARS) * PI * 2;
  const at = (pillar: number, share: number, up: number): Triple => {
    const angle = angleOf(pillar);
    return [
      middle[0] + sin(angle) * (wide / 2 - 0.7) * share,
      up,
      middle[2] + cos(angle) * (deep / 2 - 0.7) * share,
    ];
  };
  // One always looks north in here: what is high in the south would only stand before the eye.
  const isOpen = (pillar: number) => cos(angleOf(pillar)) > OPEN_SOUTH;
  for (let pillar = 0; pillar < PILLARS; pillar++) {
    const foot = at(pillar, 1, 0);
    if (isOpen(pillar)) {
      place.rod(0.75, 0.5, foot, 0xc9c0ae, {}, 8).with(lamp([0, 0.7, 0], 1.2), foot);
      continue;
    }
    place
      .rod(0.75, 0.5, foot, 0xc9c0ae, {}, 8)
      .rod(0.45, 5.4, [foot[0], 0.5, foot[2]], MARBLE, { fade: 0.16 }, 8, 0.86)
      .rod(0.7, 0.4, [foot[0], 5.9, foot[2]], INK.gold, {}, 8);
    if (!isOpen(pillar + 1)) beam(place, at(pillar, 1, PILLAR_M), at(pillar + 1, 1, PILLAR_M), 0.5, MARBLE);
    if (Math.min(pillar, PILLARS - 1 - pillar) % 2) continue;
    const hook: Triple = [foot[0] * 0.97, 3.2, foot[2] * 0.97];
    beam(place, [foot[0], 3.2, foot[2]], hook, 0.09, INK.iron);
    place.with(lamp([hook[0], 2.6, hook[2]], 1.5));
    if (cos(angleOf(pillar)) > 0.01) continue;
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

const CAGE = { radius: 3.2, height: 6.2, ribs: 10, parts: 6 };

/** Thin ribs, so that one sees the instrument behind them, closed until the dome is lifted. */
export function instrumentDome(): Sculpture {
  const { radius, height, ribs, parts } = CAGE;
  const dome = new Sculpture();
  const at = (rib: number, part: number): Triple => {
    const [turn, rise] = [(rib / ribs) * PI * 2, (part / parts) * (PI / 2)];
    return [sin(turn) * radius * cos(rise), 0.2 + height * sin(rise), cos(turn) * radius * cos(rise)];
  };
  for (let rib = 0; rib < ribs; rib++) {
    for (let part = 0; part < parts; part++) beam(dome, at(rib, part), at(rib, part + 1), 0.09, INK.gold);
    beam(dome, at(rib, 0), at(rib + 1, 0), 0.16, INK.gold);
    beam(dome, at(rib, 3), at(rib + 1, 3), 0.07, INK.gold);
  }
  return dome.ball([0.5, 0.5, 0.5], [0, 0.2 + height, 0], 0xffe2a0, { glow: 0.8 }, 1);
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
