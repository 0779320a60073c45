import { SHOAL_CLUE_ORDERS } from "@brindova/content/expeditions/lantern-shoal";
import { BufferAttribute, BufferGeometry, Color } from "three";
import { INK, lamp } from "../../buildings/parts";
import type { CellArea, ObservatoryFrame, OpenSiteFrame } from "../../records";
import { PLANTS } from "../../scenery/plants";
import { ROCKS } from "../../scenery/rocks";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { palm, tuft } from "./plants";

const { PI, sin, cos, min, max, hypot } = Math;

/** A reef in the last light: sandbars, pools that one wades through, and a refuge with palms in its middle. */

export const REEF_SEA_M = -0.16;
const HALF_M = 84;
const STEP_M = 2;
const CELL_M = 2;

/** Slow hills and hollows, from -1 to 1. */
const swell = (x: number, z: number) =>
  0.5 * sin(x * 0.23 + 1.7 * sin(z * 0.12)) + 0.5 * sin(z * 0.19 + 1.3 + 1.4 * sin(x * 0.1));

/** How far within an area a point lies, in metres; outside it is less than nothing. */
function within({ x: left, z: top, width, height }: CellArea, x: number, z: number): number {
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
  const bar = wave < -0.3 ? max(-0.5, (wave + 0.3) * 0.9) : wave * 0.12;
  const beyond = min(0, inside + 3);
  const outer = bar + beyond * 0.11 + (beyond < 0 ? max(0, swell(x * 1.4 + 9, z * 1.4) - 0.45) * 3.4 : 0);
  if (!refuge) return max(-6, outer);
  const dry = min(1, max(0, (within(refuge, x, z) + 5 + wave) / 5));
  return max(-6, outer * (1 - dry) + 0.16 * dry);
}

const SAND = new Color(0xeeece2);
const DAMP = new Color(0xd9cfb6);
const SEABED = new Color(0xbfc9a4);
const MEADOW = new Color(0xb4cf82);
const CORAL = new Color(0xe8a58e);

/** The same mesh as sculptures have, but with soft slopes. */
export function reefGround(site: OpenSiteFrame): BufferGeometry {
  const side = (2 * HALF_M) / STEP_M + 1;
  const position = new Float32Array(side * side * 3);
  const normal = new Float32Array(side * side * 3);
  const colour = new Float32Array(side * side * 4);
  const index: number[] = [];
  const ink = new Color();
  for (let at = 0; at < side * side; at++) {
    const [x, z] = [(at % side) * STEP_M - HALF_M, Math.floor(at / side) * STEP_M - HALF_M];
    const height = reefHeight(site, x, z);
    const slopeX = reefHeight(site, x + 1, z) - reefHeight(site, x - 1, z);
    const slopeZ = reefHeight(site, x, z + 1) - reefHeight(site, x, z - 1);
    const length = hypot(slopeX, 2, slopeZ);
    position.set([x, height, z], at * 3);
    normal.set([-slopeX / length, 2 / length, -slopeZ / length], at * 3);
    const dry = min(1, max(0, (height - REEF_SEA_M) / 0.22));
    ink.copy(DAMP).lerp(SAND, dry);
    if (height < REEF_SEA_M - 0.1) ink.lerp(SEABED, 0.7).lerp(CORAL, swell(x * 3, z * 3) > 0.3 ? 0.5 : 0);
    const refuge = site.grounds[1];
    if (refuge && within(refuge, x, z) + 2.4 * swell(x * 2, z * 2) > 0.4) ink.lerp(MEADOW, 0.8);
    if (height > 0.4) ink.lerp(MEADOW, 0.7);
    colour.set([...ink.multiplyScalar(0.96 + 0.05 * swell(x * 5, z * 5)).toArray(), 0], at * 4);
    if (at % side === side - 1 || at >= side * (side - 1)) continue;
    index.push(at, at + side, at + 1, at + 1, at + side, at + side + 1);
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(position, 3));
  geometry.setAttribute("normal", new BufferAttribute(normal, 3));
  geometry.setAttribute("color", new BufferAttribute(colour, 4));
  geometry.setIndex(index);
  return geometry;
}

const shell = (colour: number): Sculpture => {
  const fan = new Sculpture();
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
function coral(colour: number, count: number, tall: number, radius: number): Sculpture {
  const reef = new Sculpture();
  for (let branch = 0; branch < count; branch++) {
    const angle = branch * 2.4;
    const out = radius * Math.sqrt((branch + 0.5) / count);
    const high = tall * (0.6 + ((branch * 5) % 4) * 0.16);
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
  const put = (thing: Sculpture, x: number, z: number, turn: number, scale = 1) =>
    things.with(thing, [x, reefHeight(site, x, z), z], turn, scale);
  const grass = tuft(0xb4b878, null);
  const finds = [shell(0xffd9c4), grass, starfish(), grass, shell(0xf3a992), driftwood()];
  const wetFinds = [PLANTS.reed!(), coral(0xf08a6a, 5, 0.5, 0.5), coral(0xb98be0, 4, 0.4, 0.5)];
  for (let find = 0; find < 190; find++) {
    const x = reef.x + ((find * 37) % 97) * ((reef.width * CELL_M) / 97);
    const z = reef.z + ((find * 61) % 89) * ((reef.height * CELL_M) / 89);
    const isWet = reefHeight(site, x, z) < REEF_SEA_M;
    const thing = isWet ? wetFinds[find % 3]! : finds[find % 6]!;
    put(thing, x, z, find, isWet ? 0.8 : 1.6);
  }
  const [halfX, halfZ] = [reef.width * CELL_M * 0.5, reef.height * CELL_M * 0.5];
  for (let bank = 0; bank < 22; bank++) {
    const angle = (bank / 22) * PI * 2 + 0.1;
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
    const angle = (post / 10) * PI * 2;
    const x = refuge.x + refuge.width * CELL_M * (0.5 + 0.56 * sin(angle));
    const z = refuge.z + refuge.height * CELL_M * (0.5 + 0.58 * cos(angle));
    put(lanternPole(), x, z, angle);
  }
  for (const [across, down] of [
    [0.06, 0.1],
    [0.94, 0.08],
    [0.04, 0.9],
    [0.95, 0.92],
    [0.5, 0.03],
  ] as const) {
    const x = refuge.x + refuge.width * CELL_M * across;
    const z = refuge.z + refuge.height * CELL_M * down;
    put(palm(), x, z, across * 9, 1.25);
    put(PLANTS.flower!(), x + 0.9, z + 0.6, down * 7, 1.2);
  }
  return things;
}

/** Each place where a creature may hide is another one. */
const SOCKETS: readonly (() => Sculpture)[] = [
  () => {
    const arch = new Sculpture();
    for (let step = 0; step < 11; step++) {
      const angle = (step / 10) * PI;
      const at: Triple = [cos(angle) * 1.7, sin(angle) * 2.6 - 0.3, 0];
      arch.ball([0.7, 0.7, 0.7], at, 0x6d7a5a, { rough: 0.2 }, 0);
      if (step % 2) arch.box([0.24, 1.1, 0.05], [at[0], at[1] - 0.9, 0.1], 0x7f9a4a, { sway: 0.6 });
    }
    return arch;
  },
  () => {
    const cove = new Sculpture();
    for (let log = 0; log < 7; log++) {
      const angle = PI * 0.6 + (log / 6) * PI * 0.8;
      const at: Triple = [sin(angle) * 1.7, 0, cos(angle) * 1.7];
      cove.rod(
        0.16,
        1.5 + (log % 3) * 0.5,
        at,
        log % 2 ? 0xcbbd9f : 0xa8977c,
        { turn: [cos(angle) * 0.5, 0, -sin(angle) * 0.5] },
        6,
        0.6,
      );
    }
    return cove;
  },
  () => {
    const basin = new Sculpture();
    for (let lip = 0; lip < 9; lip++) {
      const angle = (lip / 9) * PI * 2;
      basin.with(shell(0xf7e6dc), [sin(angle) * 1.4, 0.1, cos(angle) * 1.4], angle, 3.2);
    }
    return basin.ball([0.4, 0.4, 0.4], [0.3, 0, -0.2], 0xfffaf2, { glow: 0.8 }, 2);
  },
  () => {
    const pool = new Sculpture();
    for (let stone = 0; stone < 10; stone++) {
      const angle = (stone / 10) * PI * 2;
      pool.ball([0.9, 0.7, 0.8], [sin(angle) * 1.5, -0.2, cos(angle) * 1.5], 0x5f6a70, { rough: 0.3 }, 0);
    }
    return pool
      .rod(1.3, 0.1, [0, -0.02, 0], 0x6fd0d8, { glow: 0.3, grain: 0.1 }, 12)
      .with(coral(0xc987d0, 4, 0.4, 0.6));
  },
  () => {
    const bank = new Sculpture();
    for (let tuft = 0; tuft < 5; tuft++)
      bank.with(PLANTS.reed!(), [sin(tuft * 1.2 - 2.4) * 1.5, 0, -cos(tuft * 1.2 - 2.4) * 1.2], tuft, 1.1);
    return bank;
  },
  () => {
    const ring = new Sculpture();
    for (let part = 0; part < 9; part++) {
      const angle = 0.5 + (part / 9) * PI * 1.6;
      ring.with(
        coral(part % 2 ? 0xf2785c : 0xf7a68a, 3, 1.1, 0.35),
        [sin(angle) * 1.6, 0, cos(angle) * 1.6],
        angle,
      );
    }
    return ring;
  },
  () => {
    const bar = new Sculpture();
    for (const x of [-1.6, 1.6])
      bar.rod(0.08, 2.6, [x, -0.3, 0], INK.darkTimber, { turn: [0, 0, x * -0.05] }, 6);
    for (let light = 0; light < 5; light++) {
      const x = -1.2 + light * 0.6;
      bar.with(lamp([x, 1.75 - 0.3 * (1 - (x / 1.6) ** 2), 0], 0.9));
    }
    return bar;
  },
  () => {
    const shelf = new Sculpture().ball([3, 0.9, 1.8], [0, -0.35, -0.5], 0x8f9a98, { rough: 0.24 });
    for (let shard = 0; shard < 8; shard++)
      shelf.cone(
        0.2,
        0.9 - (shard % 3) * 0.2,
        [-1.1 + shard * 0.32, 0.3, -0.5],
        [0x9fe6dd, 0xbfeec8, 0xe6fffb][shard % 3]!,
        {
          glow: 0.7,
          turn: [0.2, 0, (shard - 4) * 0.1],
        },
      );
    return shelf;
  },
  () => {
    const hollow = new Sculpture();
    for (const [x, z, size] of [
      [-1.4, -0.5, 2],
      [1.4, -0.6, 2.2],
      [0, -1.5, 2.4],
    ] as const)
      hollow.ball([size, size * 0.95, size], [x, -0.3, z], 0x77736d, { rough: 0.3, fade: 0.2 });
    return hollow
      .ball([2.6, 0.9, 1.6], [0, 1.35, -0.9], 0x86827a, { rough: 0.25 })
      .rod(0.8, 0.05, [0, 0.65, -0.2], 0x1c2b30, { turn: [PI / 2, 0, 0] }, 10);
  },
  () => {
    const pillar = new Sculpture();
    for (let part = 0; part < 5; part++)
      pillar.rod(
        0.95 - part * 0.12,
        1,
        [sin(part * 2) * 0.12, -0.3 + part * 0.92, -0.4],
        part % 2 ? 0xc9bfa8 : 0xb5aa94,
        { grain: 0.2, rough: 0.06 },
        8,
        0.92,
      );
    return pillar.ball([0.9, 0.4, 0.9], [0, 4.2, -0.4], 0x9fb056, { rough: 0.2 }, 0);
  },
  () => {
    const dune = new Sculpture().ball([4, 0.9, 2.6], [0, -0.4, -0.4], 0xf6e6c2, { rough: 0.12 });
    for (let wisp = 0; wisp < 5; wisp++)
      dune.ball(
        [1.1, 0.35, 0.6],
        [-1.5 + wisp * 0.75, 0.6 + (wisp % 2) * 0.3, -0.3],
        0xffffff,
        { sway: 1, rough: 0.2 },
        0,
      );
    return dune.with(PLANTS.reed!(), [1.4, 0.1, -0.6], 0, 0.7);
  },
  () => {
    const crest = new Sculpture();
    for (let fan = 0; fan < 5; fan++) {
      const angle = PI * 0.65 + (fan / 4) * PI * 0.7;
      crest.ball(
        [1.3, 1.7, 0.14],
        [sin(angle) * 1.5, -0.2, cos(angle) * 1.5],
        fan % 2 ? 0xb98be0 : 0xf08a9a,
        { turn: [0, angle, 0], glow: 0.2, rough: 0.1 },
        1,
      );
    }
    return crest;
  },
];

const LANTERN_INKS = [0x7fe3e0, 0xffc46b, 0xff9fb4] as const;

/** The light of each creature: its marks and its place in the refuge have the same. */
export const lanternInk = (index: number): number => LANTERN_INKS[index % LANTERN_INKS.length]!;

/** Everything that one works at on the reef. */
export function reefStations({ stations, seed }: ObservatoryFrame, site: OpenSiteFrame): Sculpture {
  const place = new Sculpture();
  for (const { id, x, z } of stations) {
    const at: Triple = [x, reefHeight(site, x, z), z];
    const [kind = "", first = "0", second = "0"] = id.split("-");
    if (kind === "socket") {
      place.with(SOCKETS[Number(first) % SOCKETS.length]!(), at);
      const isSwept = site.revealed.includes(id);
      place.ball([0.34, 0.34, 0.34], [x, at[1] + 0.1, z - 0.2], isSwept ? 0xfff2c4 : 0x4f7f8a, {
        glow: isSwept ? 1 : 0.2,
      });
    } else if (kind === "guide") place.with(currentMark(Number(first), Number(second)), at);
    else if (kind === "mooring") place.with(mooring(Number(first)), at);
    else place.with(tideStone(SHOAL_CLUE_ORDERS[seed] ?? []), at);
  }
  return place;
}

/** Ribbons on two poles show where a creature can be led by the wind. */
function currentMark(creature: number, step: number): Sculpture {
  const colour = lanternInk(creature);
  const mark = new Sculpture();
  for (const x of [-0.9, 0.9]) {
    mark.rod(0.05, 2.1 + step * 0.12, [x, -0.3, 0], INK.paleTimber, {}, 5);
    for (let ribbon = 0; ribbon < 3; ribbon++)
      mark.box([0.06, 0.12, 0.9], [x, 1.2 + ribbon * 0.24, 0.45], colour, { sway: 0.9, glow: 0 });
  }
  return mark.ring(0.5, 0.05, [0, 0.04, 0], colour, { turn: [PI / 2, 0, 0], glow: 0.9 }, 18);
}

/** A nest of driftwood on a post, in the colour of whoever will rest there. */
function mooring(creature: number): Sculpture {
  const colour = lanternInk(creature);
  const nest = new Sculpture().rod(0.14, 1.4, [0, -0.3, 0], INK.darkTimber, {}, 7);
  for (let twig = 0; twig < 10; twig++) {
    const angle = (twig / 10) * PI * 2;
    nest.rod(
      0.05,
      0.8,
      [sin(angle) * 0.45 - cos(angle) * 0.35, 1 + (twig % 3) * 0.08, cos(angle) * 0.45 + sin(angle) * 0.35],
      0xcbbd9f,
      { turn: [0, angle, -1.4] },
      4,
    );
  }
  return nest.ring(0.85, 0.05, [0, 0.05, 0], colour, { turn: [PI / 2, 0, 0], glow: 0.8 }, 22);
}

/** Three carved signs, from the top: whoever is called first stands highest. */
function tideStone(order: readonly number[]): Sculpture {
  const stone = new Sculpture()
    .rod(1.3, 0.4, [0, -0.3, 0], 0xb5aa94, { grain: 0.16 }, 9)
    .box([1.5, 2.9, 0.6], [0, 0, -0.2], 0x8d9490, { grain: 0.16, fade: 0.2 })
    .hip([1.5, 0.5, 0.6], [0, 2.9, -0.2], 0x9aa29d, {}, 0.4);
  order.forEach((creature, row) => {
    const up = 2.3 - row * 0.75;
    stone
      .ring(0.24, 0.05, [0, up, 0.13], lanternInk(creature), { glow: 1 }, 14)
      .ball([0.18, 0.18, 0.08], [0, up - 0.09, 0.12], lanternInk(creature), { glow: 1 }, 0);
  });
  return stone;
}
