/*
 * Builds the part of the hall that follows the state of one frame: daises, pipes, stations on
 * their pillars, lamps, and the water works and stone crossings if the frame has them. `hallWorks`
 * hands one sculpture around; helpers that take `place` add to it, while `dais` and `lampPost`
 * return a model to be set down. Colour and glow carry most of the state. Nothing is remembered,
 * so a change shows once the sculpture is built anew. `armillary` takes no frame and is not placed
 * here.
 */
import { INK } from "../../buildings/parts";
import type { ObservatoryFrame, StoneSupportFrame, TideFlowFrame } from "../../records";
import { CELL_M } from "../../scene";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { isShining, stationShape, WORKING, worksControl } from "./controls";
import { layFloor } from "./paving";

/** In front of the dome's instrument. */
const INSTRUMENT: Triple = [0, 0, -20];

const { PI } = Math;

/** Everything that changes while a crew works. */
export function hallWorks(frame: ObservatoryFrame): Sculpture {
  const place = new Sculpture();
  const { bays, finale, stations, tideFlow, stoneSupport, closed, stage } = frame;
  for (const bay of bays) place.with(dais(bay.operated, bay.fitted), [bay.x, 0, bay.z]);
  // `closed` is passed where a bay passes `fitted`, so it colours the ring only as long as the
  // finale is not operated.
  place.with(dais(finale.operated, closed), INSTRUMENT, 0, 1.3);
  layPipes(place, frame);
  for (const station of stations) {
    const shape = stationShape(station, frame);
    if (shape) place.with(shape, [station.x, station.rootY, station.z], 0, station.modelScale);
    // A station at 0.3 m or lower needs no pillar. One without a shape still gets its pillar if it
    // stands higher.
    if (station.rootY <= 0.3) continue;
    const at: Triple = [station.x, 0, station.z];
    if (isShining(station.id, frame)) place.rod(0.46, station.rootY, at, WORKING, { glow: 0.9 }, 8, 0.8);
    else place.rod(0.42, station.rootY, at, INK.stone, { grain: 0.14 }, 8, 0.8);
  }
  // One light for each part of the way that a crew has come.
  for (let light = 0; light < 3; light++)
    place.with(lampPost(light < stage), [-2 + light * 2, 0, INSTRUMENT[2] + 5.2]);
  if (tideFlow) waterWorks(place, tideFlow);
  if (stoneSupport) crossings(place, stoneSupport);
  return place;
}

const lampPost = (isLit: boolean): Sculpture =>
  new Sculpture()
    .rod(0.07, 1.1, [0, 0, 0], INK.gold, {}, 6)
    .ball([0.36, 0.36, 0.36], [0, 1.1, 0], isLit ? 0xfff2c4 : 0x6f7f88, { glow: isLit ? 1 : 0 }, 1);

const BRASS = 0xc08f3f;
/** Between the middle of a dais and its rim. */
const RIM_M = 3;
/**
 * What a pipe leaves free around the middle of a feed.
 */
const FEED_M = 0.7;

interface Spot {
  x: number;
  z: number;
}

/** In the floor: from each bay to those that wait for it, and through its feed to the instrument. They shine under pressure. */
function layPipes(place: Sculpture, { bays, stations }: ObservatoryFrame): void {
  const [x, , z] = INSTRUMENT;
  bays.forEach((bay, index) => {
    // Dependencies are places in `bays`; one that points to no bay is passed over. The pipe is lit
    // by the bay it comes from, not by the one that waits.
    for (const before of bay.dependencies) {
      const from = bays[before];
      if (from) layPipe(place, from, bay, [RIM_M, RIM_M], from.operated);
    }
    // The feed is found by the bay's place in the list, so the order of `bays` must agree with the
    // socket ids. Without a feed this bay loses both pipes below, and the loop goes on with the
    // next.
    const feed = stations.find(({ id }) => id === `socket-${index}`);
    if (!feed) return;
    layPipe(place, bay, feed, [RIM_M, FEED_M], bay.operated);
    layPipe(place, feed, { x, z }, [FEED_M, RIM_M], bay.fitted);
  });
}

/** With arrows, the way that the pressure takes. `ends` is what it leaves free of both. */
function layPipe(
  place: Sculpture,
  from: Spot,
  to: Spot,
  ends: readonly [number, number],
  isLit: boolean,
): void {
  const [startM, endM] = ends;
  const [east, south] = [to.x - from.x, to.z - from.z];
  // With 12 m between two bays, 3 m are left free at both ends and the pipe is 6 m long, with
  // arrows at 4.5, 6 and 7.5 m. The two spots must lie further apart than both ends together, or
  // the length drops to zero or below.
  const long = Math.hypot(east, south) - startM - endM;
  const [colour, glow] = isLit ? [WORKING, 1] : [BRASS, 0.1];
  const pipe = new Sculpture().box([0.34, 0.05, long], [0, 0.01, startM + long / 2], colour, { glow });
  for (let arrow = 1; arrow < 4; arrow++)
    pipe.cone(0.4, 0.7, [0, 0.07, startM + (long * arrow) / 4], colour, { turn: [PI / 2, 0, 0], glow }, 4);
  // The pipe was built along +z, so the angle is measured from there and east comes first: a goal
  // due east gives a quarter turn.
  place.with(pipe, [from.x, 0, from.z], Math.atan2(east, south));
}

/** A basin that fills, a deck that rises, and what both are worked with. */
function waterWorks(place: Sculpture, flow: TideFlowFrame): void {
  const { terrace, landing, lift, irrigation, controlPoints, running } = flow;
  // Only at lift 2 does the deck leave the floor. At lift 1 the valve already shows as set, but
  // the deck and its controls stay at 0.
  const raised = lift === 2 ? landing.heightM : 0;
  layFloor(place, landing, 0x9fc4c4, raised);
  if (raised > 0)
    for (const x of [0.5, landing.width * CELL_M - 0.5])
      place.rod(0.2, raised, [landing.x + x, 0, landing.z + 0.6], INK.copper, {}, 8);
  // Sizes come in cells and positions in metres, so a width must be multiplied before it is added
  // to an x.
  const wide = terrace.width * CELL_M;
  place
    .box([wide - 2, 0.4, 1.2], [terrace.x + wide / 2, 0, terrace.z + 0.7], 0x8fa8a4, { grain: 0.1 })
    .box(
      [wide - 2.4, 0.05, 0.8],
      [terrace.x + wide / 2, 0.16 + irrigation * 0.13, terrace.z + 0.7],
      irrigation > 0 ? 0x6fd8e6 : 0x4a6f74,
      { glow: irrigation * 0.35 },
    );
  // The keys must be spelled as in `controlPoints`. A control that is not listed here is drawn as
  // not set.
  const isSet: Readonly<Record<string, boolean>> = {
    "irrigation:brace": flow.irrigationBrace,
    "lift:brace": flow.liftBrace,
    "irrigation:valve": irrigation > 0,
    "lift:valve": lift > 0,
    "lift:regulator": flow.regulator > 0,
  };
  for (const [key, { x, y, z }] of Object.entries(controlPoints)) {
    // The word after the colon picks the shape, so both valves look alike, while the whole key
    // decides whether it is running.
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
    // A latched bridge counts as open too and differs in the colour of its floor. In any other
    // state two ropes mark where the bridge would lie.
    const isOpen = state === "open" || state === "latched";
    if (isOpen) layFloor(place, bridge, state === "latched" ? 0xb98a58 : 0xa5764c);
    else
      for (const side of [0.4, bridge.height * CELL_M - 0.4])
        place.box(
          [bridge.width * CELL_M, 0.08, 0.08],
          [bridge.x + (bridge.width * CELL_M) / 2, 0.05, bridge.z + side],
          INK.rope,
        );
    // These names must match the ones in `operating`, which holds entries such as
    // stone-wind:brace.
    const lane = index === 0 ? "stone-wind" : "stone-root";
    for (const [name, { x, z }] of Object.entries(points)) {
      // The brace is set in any state but unbraced, the socket and the pin only once latched, the
      // rest as soon as the bridge is open. In the state open, then, the brace shows as set and
      // the pin does not.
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

function dais(running: boolean, fitted: boolean): Sculpture {
  // Running comes before fitted: a bay that is both shows the working colour.
  const light = running ? WORKING : fitted ? 0xffd489 : 0x7f97b0;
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
    // The radii shrink by at least 0.2 from ring to ring, more than a ring is thick, so the rings
    // can be turned freely without cutting into each other.
    sphere.ring(radius, 0.08, [0, 0, 0], INK.gold, { turn }, 40);
  }
  return sphere
    .ball([1.0, 1.0, 1.0], [0, -0.5, 0], 0xbff6f0, { glow: 0.9 }, 1)
    .rod(0.05, 4.6, [0, -2.3, 0], INK.copper, {}, 6);
}
