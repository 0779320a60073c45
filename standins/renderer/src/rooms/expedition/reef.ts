/*
 * Shapes the reef from one height function and fills it with finds, rocks, palms and lanterns. The
 * ground mesh and the scattered things both ask reefHeight, so whatever is put down rests on the
 * sand that is drawn. The first of the site's grounds is the reef and the second the refuge;
 * without a refuge its palms and lanterns are left out, and without a reef there is only deep,
 * bare ground.
 */
import { BufferAttribute, BufferGeometry, Color } from "three";
import { lamp } from "../../buildings/parts";
import type { CellArea, OpenSiteFrame } from "../../records";
import { CELL_M } from "../../scene";
import { PLANTS } from "../../scenery/plants";
import { ROCKS } from "../../scenery/rocks";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { palm, tuft } from "./plants";

const { PI, sin, cos, min, max, hypot } = Math;

/** A reef in the last light: sandbars, pools that one wades through, and a refuge with palms in its middle. */

export const REEF_SEA_M = -0.16;
/**
 * Half the side of the square that the ground mesh covers, centred on the origin.
 */
const HALF_M = 84;
const STEP_M = 2;

/** Slow hills and hollows, from -1 to 1. */
const swell = (x: number, z: number) =>
  0.5 * sin(x * 0.23 + 1.7 * sin(z * 0.12)) + 0.5 * sin(z * 0.19 + 1.3 + 1.4 * sin(x * 0.1));

/** How far within an area a point lies, in metres; outside it is less than nothing. */
function within({ x: left, z: top, width, height }: CellArea, x: number, z: number): number {
  // Both are negative inside, where the larger one tells the nearest edge. A point 3 m to the left
  // and 4 m above a corner gives -5.
  const dx = max(left - x, x - left - width * CELL_M);
  const dz = max(top - z, z - top - height * CELL_M);
  return dx > 0 && dz > 0 ? -hypot(dx, dz) : -max(dx, dz);
}

/** The sand under one's feet. Nowhere that one walks does it stray far from the floor. */
export function reefHeight({ grounds }: OpenSiteFrame, x: number, z: number): number {
  const [reef, refuge] = grounds;
  if (!reef) return -6;
  const inside = within(reef, x, z);
  const wave = swell(x, z);
  // Deep hollows become pools, at most 0.5 deep, and everything else is nearly flat. A wave of
  // -0.5 gives -0.18, just under the sea; a wave of 1 gives a bar of 0.12.
  const bar = wave < -0.3 ? max(-0.5, (wave + 0.3) * 0.9) : wave * 0.12;
  // Nothing falls off until 3 m outside the reef; from there the ground sinks by 0.11 for each
  // metre, and humps may rise out of it where the second swell is above 0.45.
  const beyond = min(0, inside + 3);
  const outer = bar + beyond * 0.11 + (beyond < 0 ? max(0, swell(x * 1.4 + 9, z * 1.4) - 0.45) * 3.4 : 0);
  if (!refuge) return max(-6, outer);
  // Blends to an even 0.16 in the refuge, over about 5 m around it. The wave makes that border
  // uneven, but from 1 m inside the refuge it is dry whatever the wave.
  const dry = min(1, max(0, (within(refuge, x, z) + 5 + wave) / 5));
  return max(-6, outer * (1 - dry) + 0.16 * dry);
}

const SAND = new Color(0xe4dcc8);
const DAMP = new Color(0xcfc3a6);
const SEABED = new Color(0xbfc9a4);
const MEADOW = new Color(0xb4cf82);
const CORAL = new Color(0xe8a58e);

/** The same mesh as sculptures have, but with soft slopes. */
export function reefGround(site: OpenSiteFrame): BufferGeometry {
  // Corners along one side, both ends included: 168 / 2 + 1 = 85.
  const side = (2 * HALF_M) / STEP_M + 1;
  const position = new Float32Array(side * side * 3);
  const normal = new Float32Array(side * side * 3);
  const colour = new Float32Array(side * side * 4);
  const index: number[] = [];
  const ink = new Color();
  for (let at = 0; at < side * side; at++) {
    const [x, z] = [(at % side) * STEP_M - HALF_M, Math.floor(at / side) * STEP_M - HALF_M];
    const height = reefHeight(site, x, z);
    // Heights are compared over 2 m, which is why the normal has 2 as its upward part before it is
    // brought to length 1.
    const slopeX = reefHeight(site, x + 1, z) - reefHeight(site, x - 1, z);
    const slopeZ = reefHeight(site, x, z + 1) - reefHeight(site, x, z - 1);
    const length = hypot(slopeX, 2, slopeZ);
    position.set([x, height, z], at * 3);
    normal.set([-slopeX / length, 2 / length, -slopeZ / length], at * 3);
    const dry = min(1, max(0, (height - REEF_SEA_M) / 0.22));
    ink.copy(DAMP).lerp(SAND, dry);
    // Under water the sand turns to seabed, with patches of coral; a blend of 0 leaves the colour
    // as it is.
    if (height < REEF_SEA_M - 0.1) ink.lerp(SEABED, 0.7).lerp(CORAL, swell(x * 3, z * 3) > 0.3 ? 0.5 : 0);
    const refuge = site.grounds[1];
    // The swell, up to 2.4 m either way, frays the edge of the meadow.
    if (refuge && within(refuge, x, z) + 2.4 * swell(x * 2, z * 2) > 0.4) ink.lerp(MEADOW, 0.8);
    // Only humps outside the reef get this high: bars reach 0.12 and the refuge 0.16.
    if (height > 0.4) ink.lerp(MEADOW, 0.7);
    // `ink` is shared by all corners. It may be changed here because its numbers are copied out at
    // once and the next round starts again from DAMP.
    colour.set([...ink.multiplyScalar(0.95 + 0.07 * swell(x * 5, z * 5)).toArray(), 0], at * 4);
    // The last column and the last row have no square beyond them.
    if (at % side === side - 1 || at >= side * (side - 1)) continue;
    // Two triangles for each square, wound so that they face up.
    index.push(at, at + side, at + 1, at + 1, at + side, at + side + 1);
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(position, 3));
  geometry.setAttribute("normal", new BufferAttribute(normal, 3));
  geometry.setAttribute("color", new BufferAttribute(colour, 4));
  geometry.setIndex(index);
  return geometry;
}

export const shell = (colour: number): Sculpture => {
  const fan = new Sculpture();
  // The ribs spread evenly to both sides of the middle one, and the outer ones sit slightly
  // further back.
  for (let rib = -2; rib <= 2; rib++)
    fan.ball(
      [0.11, 0.07, 0.34],
      [rib * 0.08, 0, -Math.abs(rib) * 0.03],
      colour,
      { turn: [0.2, rib * 0.28, 0] },
      0,
    );
  return fan;
};

function starfish(): Sculpture {
  const star = new Sculpture();
  for (let arm = 0; arm < 5; arm++) {
    const angle = (arm / 5) * PI * 2;
    star.ball(
      [0.13, 0.08, 0.32],
      [sin(angle) * 0.13, 0, cos(angle) * 0.13],
      0xe8835e,
      { turn: [0, angle, 0] },
      0,
    );
  }
  return star;
}

const driftwood = (): Sculpture =>
  new Sculpture()
    .rod(0.09, 1.3, [0.6, 0.04, 0], 0xcbbd9f, { turn: [0, 0, PI / 2 - 0.08], grain: 0.2 }, 6, 0.6)
    .rod(0.05, 0.5, [0.1, 0.08, 0], 0xbfae8e, { turn: [0.9, 0, 0.5] }, 4, 0.5);

/** Branches of coral around a spot. */
export function coral(colour: number, count: number, tall: number, radius: number): Sculpture {
  const reef = new Sculpture();
  for (let branch = 0; branch < count; branch++) {
    // Steps of 2.4 radians with a square root for the distance spread the branches evenly over the
    // disc, without rows.
    const angle = branch * 2.4;
    const out = radius * Math.sqrt((branch + 0.5) / count);
    const high = tall * (0.6 + ((branch * 5) % 4) * 0.16);
    // Starts 0.3 below the ground, and the rod is longer by as much, so that no foot shows on a
    // slope.
    const at: Triple = [sin(angle) * out, -0.3, cos(angle) * out];
    reef
      .rod(
        0.1,
        high + 0.3,
        at,
        colour,
        { turn: [cos(angle) * 0.25, 0, -sin(angle) * 0.25], grain: 0.2 },
        5,
        0.6,
      )
      .ball([0.24, 0.24, 0.24], [at[0] * 1.25, high * 0.92, at[2] * 1.25], colour, { glow: 0.35 }, 0);
  }
  return reef;
}

const lanternPole = (): Sculpture =>
  new Sculpture()
    .rod(0.06, 2, [0, -0.2, 0], 0xcbbd9f, { turn: [0.05, 0, 0] }, 5)
    .with(lamp([0, 1.75, 0.1], 1.4));

/** What lies about, and what grows where nobody walks. */
export function reefThings(site: OpenSiteFrame): Sculpture {
  const things = new Sculpture();
  const [reef, refuge] = site.grounds;
  if (!reef) return things;
  // Takes the height from the sand, so callers give only a place on the map.
  const put = (thing: Sculpture, x: number, z: number, turn: number, scale = 1) =>
    things.with(thing, [x, reefHeight(site, x, z), z], turn, scale);
  const grass = tuft(0xb4b878, null);
  const finds = [shell(0xffd9c4), grass, starfish(), grass, shell(0xf3a992), driftwood()];
  const wetFinds = [PLANTS.reed!(), coral(0xf08a6a, 5, 0.5, 0.5), coral(0xb98be0, 4, 0.4, 0.5)];
  for (let find = 0; find < 190; find++) {
    // 97 and 89 have no common factor, so a spot would only come again after 8633 finds; these 190
    // all differ, and are the same on every call.
    const x = reef.x + ((find * 37) % 97) * ((reef.width * CELL_M) / 97);
    const z = reef.z + ((find * 61) % 89) * ((reef.height * CELL_M) / 89);
    const isWet = reefHeight(site, x, z) < REEF_SEA_M;
    // The divisors are the lengths of the two lists and must change with them. Grass is listed
    // twice, so it turns up twice as often on dry sand.
    const thing = isWet ? wetFinds[find % 3]! : finds[find % 6]!;
    put(thing, x, z, find, isWet ? 0.8 : 1.6);
  }
  const [halfX, halfZ] = [reef.width * CELL_M * 0.5, reef.height * CELL_M * 0.5];
  for (let bank = 0; bank < 22; bank++) {
    const angle = (bank / 22) * PI * 2 + 0.1;
    // Together with the 1.1 below, an ellipse at 1.24 to 1.44 times half the reef's sides.
    const far = 1.13 + (bank % 3) * 0.09;
    const [x, z] = [
      reef.x + halfX + sin(angle) * halfX * far * 1.1,
      reef.z + halfZ + cos(angle) * halfZ * far * 1.1,
    ];
    const kind = bank % 4;
    if (kind === 0) put(ROCKS.cliff_limestone!(), x, z, bank, 0.8);
    else if (kind === 2) put(ROCKS.boulder!(), x, z, bank, 1.3);
    else put(palm(), x, z, bank, 1.1 + (bank % 2) * 0.3);
  }
  if (!refuge) return things;
  // Lanterns on poles: this is where the lost ones are brought.
  for (let post = 0; post < 10; post++) {
    // The posts stand on an ellipse that reaches slightly beyond the middle of each side of the
    // refuge.
    const angle = (post / 10) * PI * 2;
    const x = refuge.x + refuge.width * CELL_M * (0.5 + 0.56 * sin(angle));
    const z = refuge.z + refuge.height * CELL_M * (0.5 + 0.58 * cos(angle));
    put(lanternPole(), x, z, angle);
  }
  // Shares of the refuge's width and height; below 0 or above 1 the palm stands outside it.
  for (const [across, down] of [
    [0.06, 0.1],
    [0.94, 0.08],
    [-0.16, 0.7],
    [1.22, 0.74],
    [0.5, 0.03],
  ] as const) {
    const x = refuge.x + refuge.width * CELL_M * across;
    const z = refuge.z + refuge.height * CELL_M * down;
    put(palm(), x, z, across * 9, 1.25);
    put(PLANTS.flower!(), x + 0.9, z + 0.6, down * 7, 1.2);
  }
  return things;
}
