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

function slabs(colours: readonly number[], width: number): Sculpture {
  const cliff = new Sculpture();
  let up = -0.8;
  for (let layer = 0; layer < 6; layer++) {
    const tall = 0.7 + ((layer * 7) % 4) * 0.16;
    const wide = width * (1 - layer * 0.075);
    const at: Triple = [sin(layer * 1.9) * 0.28, up, cos(layer * 2.3) * 0.22 - layer * 0.1];
    const colour = colours[layer % colours.length]!;
    cliff.rod(
      wide / 2,
      tall,
      at,
      colour,
      { turn: [0, layer * 0.5, 0], rough: 0.09, grain: 0.1, fade: 0.14 },
      9,
      0.93,
    );
    up += tall * 0.96;
  }
  return cliff;
}

export const ROCKS: Record<string, () => Sculpture> = {
  boulder: () => boulders(0xa49c8c, 0x938b7e),
  granite_boulder: () => boulders(0xb3aea8, 0xa49f9d),
  basalt_boulder: () => boulders(0x5b5759, 0x4c494d),
  moss_boulder: () => {
    const rock = boulders(0x98917f, 0x8a8474);
    rock.ball([2.6, 0.9, 2.2], [0, 1.1, 0], 0x7f9f4b, { rough: 0.2, fade: 0.2 });
    return rock.ball([1.4, 0.5, 1.2], [1.6, 0.65, 0.9], 0x8fae55, { rough: 0.2, fade: 0.2 });
  },
  cliff_limestone: () => slabs([0xe2d9c0, 0xd3c8ac, 0xeae2cd], 5.6),
  cliff_sandstone: () => slabs([0xdfa971, 0xc98c5a, 0xe9bd86], 5.6),
  cliff_basalt: () => {
    const cliff = new Sculpture();
    for (let column = 0; column < 17; column++) {
      const angle = column * 2.4;
      const out = 0.58 * Math.sqrt(column);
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
