/*
 * Models the creatures of the tunnels, each from a single skin colour that the content tables give
 * for its species. A builder sets the large masses first, then adds eyes, limbs and other repeated
 * parts in loops, all to the same sculpture. The table at the end ties each species to its
 * builder, and the bodies made from it are used by name elsewhere.
 */
import { type CritterSpeciesId, TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import { darker } from "../buildings/parts";
import { Sculpture } from "../shapes/Sculpture";

const { PI, sin, cos } = Math;
const FUR = { fade: 0.26, rough: 0.08 };

/**
 * Drops the first character and reads the rest as hexadecimal, so "#8040ff" becomes 0x8040ff. The
 * number is what the sculpture's calls take.
 */
const skinOf = (species: CritterSpeciesId): number =>
  Number.parseInt(TUNNEL_CRITTER_ECOLOGY[species].colorHex.slice(1), 16);

/**
 * Adds to the creature it is given and returns nothing, so it cannot stand within a chain. The
 * pupil is set forward by 0.32 of the size, just more than half the depth of the white, or it
 * would vanish inside it.
 */
function eyes(creature: Sculpture, x: number, y: number, z: number, size: number): void {
  for (const side of [-1, 1])
    creature
      .ball([size, size * 1.1, size * 0.6], [side * x, y, z], 0xfff6d8, { glow: 0.7 })
      .ball(
        [size * 0.4, size * 0.6, size * 0.3],
        [side * x * 0.95, y + size * 0.2, z + size * 0.32],
        0x1d1920,
        {},
        0,
      );
}

/** Round, and mostly mouth. */
function nibbler(skin: number): Sculpture {
  // Derived from the skin, so a new colour in the table changes both together.
  const belly = darker(skin, 1.35);
  const creature = new Sculpture()
    .ball([0.76, 0.7, 0.74], [0, 0.06, 0], skin, FUR)
    .ball([0.54, 0.46, 0.3], [0, 0.1, 0.25], belly, {})
    .ball([0.36, 0.16, 0.12], [0, 0.24, 0.37], 0x3a1f24, { grain: 0 }, 1);
  eyes(creature, 0.17, 0.48, 0.27, 0.21);
  // Five teeth in front of the mouth, from -0.14 to 0.14, turned by half a circle to hang down.
  for (let tooth = -2; tooth <= 2; tooth++)
    creature.cone(0.04, 0.12, [tooth * 0.07, 0.4, 0.43], 0xffffff, { turn: [PI, 0, 0] }, 4);
  for (const side of [-1, 1]) {
    creature.cone(0.12, 0.3, [side * 0.22, 0.66, 0], skin, { turn: [0, 0, side * -0.5] }, 5);
    for (const z of [-0.18, 0.2]) creature.ball([0.2, 0.15, 0.28], [side * 0.24, 0, z], belly, {}, 0);
  }
  return creature;
}

/** Flat, six-legged, its back full of the glass that it chews. */
function mite(skin: number): Sculpture {
  const creature = new Sculpture()
    .ball([0.66, 0.36, 0.82], [0, 0.14, -0.05], skin, FUR)
    .ball([0.36, 0.28, 0.34], [0, 0.16, 0.42], darker(skin, 0.8), FUR);
  // Steps of 2.4 radians, close to the golden angle, spread the shards around the back without
  // lining them up. Sine and cosine serve both place and tilt, so each leans outwards from the
  // middle. Lengths repeat as 0.3, 0.24 and 0.18.
  for (let shard = 0; shard < 7; shard++)
    creature.cone(
      0.08,
      0.3 - (shard % 3) * 0.06,
      [sin(shard * 2.4) * 0.16, 0.42, -0.08 + cos(shard * 2.4) * 0.2],
      shard % 2 ? 0xb6f0ee : 0xe6fffb,
      { glow: 0.9, turn: [cos(shard * 2.4) * 0.4, 0, -sin(shard * 2.4) * 0.4] },
      5,
    );
  for (const side of [-1, 1]) {
    creature
      .ball([0.09, 0.09, 0.09], [side * 0.1, 0.33, 0.56], 0xffe27a, { glow: 1 }, 0)
      .rod(0.018, 0.34, [side * 0.08, 0.38, 0.52], darker(skin, 0.7), { turn: [0.6, 0, side * -0.5] }, 4);
    // Three legs a side. The upper part rises outwards from the body and the lower one leans
    // inwards from the foot; both end near 0.56 to the side and 0.42 up, which makes the knee.
    // Changing one length or turn opens a gap there.
    for (const z of [-0.26, 0, 0.26])
      creature
        .rod(0.035, 0.34, [side * 0.26, 0.26, z], darker(skin, 0.7), { turn: [0, 0, side * -1.1] }, 4)
        .rod(0.03, 0.44, [side * 0.66, 0, z * 1.3], darker(skin, 0.7), { turn: [0, 0, side * 0.25] }, 4);
  }
  return creature;
}

/** Long, nearly blind, with hands like shovels. */
function mole(skin: number): Sculpture {
  const pink = 0xd9a08e;
  const creature = new Sculpture()
    .ball([0.7, 0.62, 1.15], [0, 0.04, -0.1], skin, FUR)
    .ball([0.46, 0.42, 0.5], [0, 0.1, 0.5], skin, FUR)
    .cone(0.15, 0.34, [0, 0.28, 0.68], pink, { turn: [PI / 2, 0, 0] }, 7);
  // Seven rays share one point at the tip of the snout and differ only in their angle, a seventh
  // of a circle apart.
  for (let ray = 0; ray < 7; ray++) {
    const angle = (ray / 7) * PI * 2;
    creature.cone(0.025, 0.14, [0, 0.28, 0.96], 0xf2b8a6, { turn: [0.9, 0, angle] }, 4);
  }
  for (const side of [-1, 1]) {
    creature
      .ball([0.05, 0.05, 0.05], [side * 0.13, 0.43, 0.66], 0x1d1920, {}, 0)
      .ball([0.3, 0.3, 0.3], [side * 0.3, 0.02, 0.34], skin, FUR, 0)
      .ball([0.34, 0.12, 0.34], [side * 0.4, 0, 0.44], pink, {}, 1)
      .ball([0.2, 0.12, 0.26], [side * 0.3, 0, -0.5], pink, {}, 0);
    // The offsets are not mirrored, which makes no difference as long as they are even around 0.
    for (const claw of [-0.11, 0, 0.11])
      creature.cone(0.04, 0.22, [side * 0.42 + claw, 0.05, 0.57], 0xf6ecd4, { turn: [1.45, 0, 0] }, 4);
  }
  return creature.rod(0.04, 0.3, [0, 0.2, -0.62], pink, { turn: [-1.3, 0, 0] }, 5, 0.5);
}

/** A mouse with ears as large as its head and a bundle on its back. */
function squeaker(skin: number): Sculpture {
  const belly = darker(skin, 1.3);
  const creature = new Sculpture()
    .ball([0.46, 0.62, 0.52], [0, 0.06, -0.05], skin, FUR)
    .ball([0.34, 0.42, 0.2], [0, 0.1, 0.14], belly, {})
    .ball([0.42, 0.38, 0.42], [0, 0.56, 0.1], skin, FUR)
    .cone(0.12, 0.24, [0, 0.71, 0.24], belly, { turn: [PI / 2, 0, 0] }, 6)
    .ball([0.07, 0.07, 0.07], [0, 0.68, 0.46], 0xe0706a, {}, 0)
    .ball([0.44, 0.42, 0.34], [0, 0.32, -0.36], 0xcfb488, { rough: 0.1 })
    .box([0.48, 0.05, 0.05], [0, 0.5, -0.2], 0x8a6a43);
  eyes(creature, 0.11, 0.72, 0.26, 0.1);
  // Ears are short rods turned to face forward as discs. The pink one is smaller and reaches 0.025
  // further forward, or the outer one would cover it.
  for (const side of [-1, 1])
    creature
      .rod(0.19, 0.04, [side * 0.24, 0.95, 0.02], skin, { turn: [PI / 2, 0, 0] }, 10)
      .rod(0.13, 0.05, [side * 0.24, 0.95, 0.035], 0xe8a59a, { turn: [PI / 2, 0, 0] }, 10)
      .ball([0.16, 0.09, 0.28], [side * 0.13, 0, 0.08], belly, {}, 0)
      .rod(0.035, 0.22, [side * 0.2, 0.42, 0.12], skin, { turn: [1.9, 0, 0] }, 5);
  // Each piece reaches about 0.23 back and 0.06 up, slightly more than the steps of 0.2 and 0.05,
  // so the tail has no gaps.
  for (let part = 0; part < 4; part++)
    creature.rod(
      0.025,
      0.24,
      [0, 0.08 + part * 0.05, -0.26 - part * 0.2],
      0xe8a59a,
      { turn: [-1.3, 0, 0] },
      4,
    );
  return creature;
}

/**
 * The type demands a builder for every species, so a new one in the content does not compile
 * without a body here. Nothing is built until a builder is called.
 */
export const CAVE_CREATURES: Readonly<Record<CritterSpeciesId, () => Sculpture>> = {
  TUNNEL_NIBBLER: () => nibbler(skinOf("TUNNEL_NIBBLER")),
  CAVE_MITE: () => mite(skinOf("CAVE_MITE")),
  ROOT_MOLE: () => mole(skinOf("ROOT_MOLE")),
  PACK_SQUEAKER: () => squeaker(skinOf("PACK_SQUEAKER")),
};
