/*
 * Builds rocks, cliffs and a mountain out of rough balls, rods and cones. ROCKS maps a kind to a
 * function that makes a new Sculpture at each call; kinds that differ only in colour share
 * boulders or crag. The irregular layout comes from fixed arithmetic on the loop number, so parts
 * are placed alike at each call. The lowest parts start below 0, so that no gap shows at the
 * ground.
 */
import { Sculpture, type Triple } from "../shapes/Sculpture";

const { PI, sin, cos } = Math;

const stone = (rock: Sculpture, size: Triple, at: Triple, colour: number, turn = 0) =>
  rock.ball(size, at, colour, { rough: 0.34, fade: 0.3, grain: 0.14, turn: [0, turn, 0] });

function boulders(colour: number, second: number): Sculpture {
  const rock = new Sculpture();
  stone(rock, [3.1, 2.5, 2.7], [0, -0.6, 0], colour);
  stone(rock, [1.9, 1.5, 1.7], [1.6, -0.4, 0.9], second, 1);
  return stone(rock, [1.2, 0.9, 1.1], [-1.5, -0.25, 1.0], colour, 2);
}

/** Of a pool that the tide leaves behind: low enough to wade across. */
function poolRim(colour: number, second: number): Sculpture {
  const rim = new Sculpture();
  // Nine stones: the last, at 5.6, is about one step short of a full turn, which closes the ring.
  for (let angle = 0; angle < 6; angle += 0.7) {
    const high = 1.4 + 0.15 * sin(angle * 3);
    const at: Triple = [1.5 * sin(angle), -0.5, 1.35 * cos(angle)];
    stone(rim, [0.8, high, 0.6], at, angle % 1.4 < 0.7 ? colour : second, angle);
  }
  return rim;
}

/** A crag of leaning pillars, each with a darker foot and a lighter head. */
function crag([foot, body, head]: readonly [number, number, number], width: number): Sculpture {
  const cliff = new Sculpture();
  for (let pillar = 0; pillar < 6; pillar++) {
    const angle = pillar * 2.4 + 0.5;
    const out = pillar === 0 ? 0 : width * (0.2 + (pillar % 3) * 0.045);
    const radius = width * (0.25 - pillar * 0.014);
    // Shrinks with the number, but not strictly: pillar 0 is 5, pillar 1 is 4.38 + 0.7 = 5.08, and
    // pillar 5 only 2.25.
    const tall = 5 - pillar * 0.62 + ((pillar * 5) % 3) * 0.35;
    const lean: Triple = [cos(angle) * -0.07, angle, sin(angle) * 0.07];
    const [x, z] = [sin(angle) * out, cos(angle) * out];
    const finish = { turn: lean, rough: 0.16, grain: 0.18 };
    cliff.rod(radius, tall * 0.62, [x, -0.8, z], pillar % 2 ? body : foot, { ...finish, fade: 0.3 }, 7, 0.9);
    // Starts at 0.6 of the height while the lower part ends at 0.62, and leans alike, so no gap
    // opens between them.
    cliff.rod(radius * 0.86, tall * 0.42, [x, tall * 0.6 - 0.8, z], pillar % 2 ? head : body, finish, 7, 0.8);
  }
  return cliff;
}

/**
 * The names matter: rocks.test.ts picks the kinds that start with "cliff".
 */
export const ROCKS: Record<string, () => Sculpture> = {
  boulder: () => boulders(0xa49c8c, 0x938b7e),
  pool_rim: () => poolRim(0xa49c8c, 0x938b7e),
  granite_boulder: () => boulders(0xb3aea8, 0xa49f9d),
  basalt_boulder: () => boulders(0x5b5759, 0x4c494d),
  moss_boulder: () => {
    const rock = boulders(0x98917f, 0x8a8474);
    rock.ball([2.6, 0.9, 2.2], [0, 1.1, 0], 0x7f9f4b, { rough: 0.2, fade: 0.2 });
    return rock.ball([1.4, 0.5, 1.2], [1.6, 0.65, 0.9], 0x8fae55, { rough: 0.2, fade: 0.2 });
  },
  cliff_limestone: () => crag([0xb9ae94, 0xd3c8ac, 0xe6ddc6], 5.6),
  cliff_sandstone: () => crag([0xb07d55, 0xcb9563, 0xdcb07c], 5.6),
  cliff_basalt: () => {
    const cliff = new Sculpture();
    for (let column = 0; column < 17; column++) {
      const angle = column * 2.4;
      const out = 0.58 * Math.sqrt(column);
      // Lower towards the rim: column 0 is 5.4 high, column 16, at 2.32 out, about 2.38.
      const tall = 5.4 - out * 1.3 + ((column * 5) % 4) * 0.35;
      const shade = column % 3 === 0 ? 0x6a666a : column % 3 === 1 ? 0x5a575c : 0x4e4b51;
      cliff.rod(0.56, tall, [sin(angle) * out, -0.8, cos(angle) * out], shade, { fade: 0.2, grain: 0.08 }, 6);
    }
    return cliff;
  },
  mountain: () => {
    const peak = new Sculpture();
    const rise = (radius: number, tall: number, at: Triple, turn: number) => {
      peak.cone(radius, tall, at, 0x8f8c88, { rough: 0.13, fade: 0.28, grain: 0.16, turn: [0, turn, 0] }, 9);
      // The cap covers the upper 0.36 of the rock. Where it begins the rock is 0.36 of its radius
      // wide, so a cap of 0.4, lifted by 0.1, lies outside it.
      const cap = tall * 0.36;
      peak.cone(
        radius * 0.4,
        cap,
        [at[0], at[1] + tall - cap + 0.1, at[2]],
        0xf2f6f8,
        { rough: 0.1, turn: [0, turn, 0] },
        9,
      );
    };
    rise(5.4, 9.6, [0, -1.2, 0], 0);
    rise(3.7, 6.3, [3.4, -1.2, 1.6], 1);
    rise(3.2, 5.2, [-3.3, -1.2, 1.9], 2);
    for (let scree = 0; scree < 6; scree++) {
      const angle = scree * (PI / 3) + 0.3;
      stone(peak, [1.5, 1.1, 1.3], [sin(angle) * 5, -0.4, cos(angle) * 5], 0x9c978f, scree);
    }
    return peak;
  },
};
