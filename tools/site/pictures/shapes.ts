/** Pieces of landscape as SVG, cut like the stones and trees of the game: in flat facets. */

export type Spot = readonly [x: number, y: number];

/** Always the same row of numbers from 0 to 1. */
export function dice(seed: number): () => number {
  let state = seed;
  return () => {
    // The product can pass the range of exact integers and is then rounded. That is still
    // repeatable, but exact arithmetic would give other numbers and so other pictures. Seed 3
    // gives about 0.54 first.
    state = (state * 1_103_515_245 + 12_345) % 2_147_483_648;
    return state / 2_147_483_648;
  };
}

/**
 * One decimal keeps the markup short. The last argument is put into the tag as it is, for further
 * attributes.
 */
export const polygon = (spots: readonly Spot[], fill: string, more = ""): string =>
  `<path d="M${spots.map(([x, y]) => `${x.toFixed(1)} ${y.toFixed(1)}`).join("L")}Z" fill="${fill}" ${more}/>`;

/** A colour between two others, all as `#rrggbb`. */
export function mix(from: string, to: string, part: number): string {
  const channel = (colour: string, at: number) => Number.parseInt(colour.slice(at, at + 2), 16);
  // The clamp lets callers pass shares below 0 or above 1, as the shading sums in rock and blob
  // can. Halfway from 00 to ff is 127.5, rounded to 128.
  const blend = (at: number) =>
    Math.round(channel(from, at) + (channel(to, at) - channel(from, at)) * Math.min(1, Math.max(0, part)));
  // Without the padding a channel below 16 would give one digit and an invalid colour.
  return `#${[1, 3, 5].map((at) => blend(at).toString(16).padStart(2, "0")).join("")}`;
}

interface Rock {
  /** The crest, from left to right. */
  crest: readonly Spot[];
  /**
   * The y of the flat lower edge; y grows downwards, so this should exceed the crest's heights.
   */
  foot: number;
  lit: string;
  shade: string;
  /** Where the light comes from: -1 left, 1 right. */
  light?: number;
  seed: number;
}

/** A ridge, a cliff or a boulder. Facets that lean towards the light are brighter. */
export function rock({ crest, foot, lit, shade, light = 1, seed }: Rock): string {
  const roll = dice(seed);
  const rows = 5;
  const grid = Array.from({ length: rows + 1 }, (_, row) =>
    crest.map(([x, y], column): Spot => {
      const isEdge = column === 0 || column === crest.length - 1;
      const down = y + ((foot - y) * row) / rows;
      // The crest and the foot stay exactly as given, so the outline is the caller's and the base
      // meets the water in a straight line.
      if (row === 0 || row === rows) return [x, down];
      // Points shift up to 23 sideways and at most 0.4 of a row up or down, so two rows can't
      // cross within a column. The side edges move only vertically.
      return [x + (isEdge ? 0 : (roll() - 0.5) * 46), down + (roll() - 0.5) * ((foot - y) / rows) * 0.8];
    }),
  );
  const facet = (a: Spot, b: Spot, c: Spot) => {
    // Positive where the line from a to b falls to the right. The added 1 avoids a division by
    // zero when both have the same x.
    const lean = (b[1] - a[1]) / (Math.abs(b[0] - a[0]) + 1);
    const depth = (a[1] + b[1] + c[1]) / 3 / foot;
    const tone = 0.5 + lean * 0.42 * light + (roll() - 0.5) * 0.34 - depth * 0.12;
    const colour = mix(shade, lit, tone);
    // An outline in the facet's own colour covers the thin seams between neighbours.
    return polygon([a, b, c], colour, `stroke="${colour}" stroke-width="1"`);
  };
  return grid
    .slice(0, -1)
    .flatMap((line, row) =>
      line.slice(0, -1).flatMap((_, column) => {
        // Both slices leave out the last entry, so row + 1 and column + 1 stay inside the grid.
        const [a, b] = [grid[row]![column]!, grid[row]![column + 1]!];
        const [c, d] = [grid[row + 1]![column]!, grid[row + 1]![column + 1]!];
        // The cell is cut along the diagonal from b to c. The second triangle measures its slope
        // along that rising diagonal, so the halves usually differ in tone.
        return [facet(a, b, c), facet(c, b, d)];
      }),
    )
    .join("");
}

/** A crest between two heights, rougher with more `swing`. */
export function crest(from: Spot, to: Spot, count: number, swing: number, seed: number): Spot[] {
  const roll = dice(seed);
  return Array.from({ length: count }, (_, index): Spot => {
    // Needs a count of at least 2, as a single point would divide zero by zero.
    const part = index / (count - 1);
    // The ends keep their exact places; a swing of 90 moves the others by up to 45 either way.
    const away = index === 0 || index === count - 1 ? 0 : (roll() - 0.5) * swing;
    return [from[0] + (to[0] - from[0]) * part, from[1] + (to[1] - from[1]) * part + away];
  });
}

/** A fir, by its foot. */
export function fir([x, y]: Spot, height: number, lit: string, shade: string): string {
  // For a height of 100 the tiers span 100 to 50, 78 to 31 and 56 to 12 above the foot, so each
  // overlaps the next.
  const tiers = [0, 1, 2].map((tier) => {
    const top = y - height + tier * height * 0.22;
    const bottom = y - height * (0.5 - tier * 0.19);
    const half = height * (0.15 + tier * 0.05);
    const middle: Spot = [x + half * 0.12, bottom + height * 0.035];
    return (
      polygon([[x, top], [x - half, bottom], middle], shade) +
      polygon([[x, top], middle, [x + half, bottom]], lit)
    );
  });
  const trunk = polygon(
    [
      [x - height * 0.025, y],
      [x + height * 0.025, y],
      [x + height * 0.02, y - height * 0.2],
      [x - height * 0.02, y - height * 0.2],
    ],
    "#5b3526",
  );
  // Reversed, so that the lowest tier is painted first and the upper ones lie over it.
  return trunk + tiers.reverse().join("");
}

/** A broad tree, by its foot. */
export function tree([x, y]: Spot, height: number, lit: string, shade: string, seed: number): string {
  const roll = dice(seed);
  // Sideways offset, height above the foot and size, as shares of the tree's height. All three
  // blobs draw on the same roll, so their outlines differ.
  const crown = [
    [-0.2, 0.6, 0.23],
    [0.2, 0.62, 0.22],
    [0, 0.78, 0.27],
  ].map(([dx, dy, size]) => blob([x + dx! * height, y - dy! * height], size! * height, lit, shade, roll));
  const trunk = polygon(
    [
      [x - height * 0.045, y],
      [x + height * 0.045, y],
      [x + height * 0.025, y - height * 0.5],
      [x - height * 0.025, y - height * 0.5],
    ],
    "#6b3f2a",
  );
  return trunk + crown.join("");
}

function blob([x, y]: Spot, size: number, lit: string, shade: string, roll: () => number): string {
  const rim = Array.from({ length: 8 }, (_, index): Spot => {
    const turn = (index / 8) * Math.PI * 2 + 0.3;
    const reach = size * (0.86 + roll() * 0.22);
    return [x + Math.cos(turn) * reach, y + Math.sin(turn) * reach * 0.82];
  });
  // The shared corner sits up and to the right of the centre, which makes the facets unequal.
  const heart: Spot = [x + size * 0.18, y - size * 0.22];
  return rim
    .map((spot, index) => {
      // The remainder joins the last rim point to the first and closes the crown.
      const next = rim[(index + 1) % rim.length]!;
      const high = (y - (spot[1] + next[1]) / 2) / size;
      const right = ((spot[0] + next[0]) / 2 - x) / size;
      // Brightest at the upper right: 0.5 for both gives 0.5 + 0.225 + 0.125 = 0.85.
      const colour = mix(shade, lit, 0.5 + high * 0.45 + right * 0.25);
      return polygon([heart, spot, next], colour, `stroke="${colour}"`);
    })
    .join("");
}

/** Light on water: short strokes that grow longer towards the viewer. */
export function glitter(from: Spot, to: Spot, count: number, colour: string, seed: number): string {
  const roll = dice(seed);
  return Array.from({ length: count }, () => {
    const part = roll();
    // The power crowds strokes towards the first height: a roll of 0.5 lands only 0.35 of the way
    // down.
    const y = from[1] + (to[1] - from[1]) * part ** 1.5;
    const depth = (y - from[1]) / (to[1] - from[1]);
    // From 4 at the far edge to nearly 107.5 at the near one.
    const width = (16 + roll() * 70) * (0.25 + depth);
    const x = from[0] + (to[0] - from[0]) * roll();
    const strength = (0.16 + roll() * 0.34).toFixed(2);
    return `<rect x="${(x - width / 2).toFixed(1)}" y="${y.toFixed(1)}" width="${width.toFixed(1)}" height="${(1.2 + depth * 2.4).toFixed(1)}" rx="1.5" fill="${colour}" opacity="${strength}"/>`;
  }).join("");
}

export function gradient(
  id: string,
  ...stops: readonly (readonly [at: number, colour: string, opacity?: number])[]
) {
  const colours = stops.map(
    ([at, colour, opacity = 1]) => `<stop offset="${at}" stop-color="${colour}" stop-opacity="${opacity}"/>`,
  );
  // Runs from top to bottom of whichever shape uses it, so the stops are shares of that shape's
  // height.
  return `<linearGradient id="${id}" x2="0" y2="1">${colours.join("")}</linearGradient>`;
}

export function glow(id: string, colour: string, strength = 1): string {
  // Both stops have the same colour and only the opacity falls to 0, so the edge fades without a
  // tint.
  return `<radialGradient id="${id}"><stop stop-color="${colour}" stop-opacity="${strength}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>`;
}
