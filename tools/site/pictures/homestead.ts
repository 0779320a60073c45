/*
 * Composes one SVG string from back to front: sky, mountains, water, shore, woods, cottage, field
 * and the nearest trees. Scenery comes from the shared shape helpers with fixed seeds, so each
 * call gives the same string, while the cottage and the beds are laid out by hand around an anchor
 * point. The helpers here refer to gradients by id and so rely on the definitions at the top of
 * the SVG.
 */
import { crest, fir, glitter, glow, gradient, polygon, rock, type Spot, tree } from "./shapes";

/** A homestead among forests, mountains and a bay, for the cards that other sites show. 1200 by 630. */
export function homestead(): string {
  // The horizon: both mountain ranges end at this height and the water starts there, so they must
  // move together.
  const [width, height, sea] = [1200, 630, 330];
  // Later elements cover earlier ones. The meadow nearly repeats the sand's curve but lies 12
  // lower at the left edge and 22 lower at the right, and that difference is the visible strip of
  // beach.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">
    <defs>
      ${gradient("sky", [0, "#4f93bd"], [0.6, "#c9dfd6"], [1, "#ffe2ad"])}
      ${gradient("water", [0, "#a9d8cf"], [0.35, "#3f9a97"], [1, "#1c6670"])}
      ${gradient("meadow", [0, "#a6bd5c"], [1, "#44702f"])}
      ${glow("sun", "#fff3c9")}${glow("lamp", "#ffdf95", 0.8)}
    </defs>
    <rect width="${width}" height="${height}" fill="url(#sky)"/>
    <circle cx="880" cy="190" r="260" fill="url(#sun)"/><circle cx="880" cy="190" r="44" fill="#fffbe8"/>
    ${rock({ crest: crest([0, 150], [560, 300], 12, 90, 3), foot: sea, lit: "#d9d2c4", shade: "#6f8fa3", seed: 4 })}
    ${rock({ crest: crest([690, 310], [1200, 190], 11, 70, 7), foot: sea, lit: "#c8cfc2", shade: "#7d9dab", light: -1, seed: 8 })}
    <rect y="${sea}" width="${width}" height="300" fill="url(#water)"/>
    ${glitter([560, sea + 4], [1200, 520], 90, "#fff6d8", 6)}
    <path d="M0 372C180 330 330 352 470 392S700 470 1200 498V630H0Z" fill="#e9d3a0"/>
    <path d="M0 384C180 344 320 368 460 410S700 496 1200 520V630H0Z" fill="url(#meadow)"/>
    ${woods()}
    ${cottage(560, 470)}
    ${field(770, 548)}
    ${tree([180, 600], 230, "#9cc24c", "#2f6a34", 5)}${fir([70, 622], 210, "#4f8a4a", "#1f4c3c")}
    ${tree([1085, 590], 150, "#b5cc57", "#3b7337", 9)}
  </svg>`;
}

function woods(): string {
  // Foot x, foot y and height. The far row comes first and the four nearer firs, at 430 and below,
  // come last, so that they overlap it.
  const spots: readonly (Spot | readonly [number, number, number])[] = [
    [40, 392, 90],
    [95, 384, 110],
    [150, 380, 96],
    [205, 378, 118],
    [262, 384, 92],
    [318, 392, 104],
    [372, 404, 84],
    [20, 430, 120],
    [120, 436, 130],
    [236, 432, 116],
    [330, 440, 98],
  ];
  // A spot of only two numbers would get a height of 90.
  return spots.map(([x, y, size = 90]) => fir([x, y], size, "#5f9a52", "#24574a")).join("");
}

/** By the middle of its front, on the ground. */
function cottage(x: number, y: number): string {
  // Takes the left edge of the pane. The glow is centred 15 further right, at the middle of the 30
  // wide pane, and is painted first so that it stays behind the frame.
  const window = (at: number) =>
    `<circle cx="${at + 15}" cy="${y - 44}" r="52" fill="url(#lamp)"/><rect x="${at}" y="${y - 62}" width="30" height="30" fill="#ffe9a8" stroke="#5f8f8a" stroke-width="5"/><path d="M${at + 15} ${y - 62}v30M${at} ${y - 47}h30" stroke="#5f8f8a" stroke-width="2.5"/><path d="M${at - 5} ${y - 28}h40v9h-40z" fill="#8a5233"/>`;
  // The order hides the joins: the chimney reaches down to y - 136, but the roof painted after it
  // starts at y - 158 and covers its lower end. Door and windows come last, on top of the front
  // wall.
  return `<ellipse cx="${x + 26}" cy="${y + 8}" rx="170" ry="16" fill="#2d5526" opacity="0.45"/>
    ${polygon(
      [
        [x + 90, y],
        [x + 168, y - 18],
        [x + 168, y - 88],
        [x + 129, y - 150],
        [x + 90, y - 84],
      ],
      "#b8a594",
    )}
    ${polygon(
      [
        [x - 100, y],
        [x + 90, y],
        [x + 90, y - 84],
        [x - 100, y - 84],
      ],
      "#f3e3c6",
    )}
    ${polygon(
      [
        [x - 100, y],
        [x + 90, y],
        [x + 90, y - 16],
        [x - 100, y - 16],
      ],
      "#8d7c75",
    )}
    <rect x="${x + 34}" y="${y - 196}" width="26" height="60" fill="#a1654a"/>
    <path d="M${x + 46} ${y - 204}c-16-22 16-34 0-58s10-30 4-46" fill="none" stroke="#fff" stroke-width="12" stroke-linecap="round" opacity="0.4"/>
    ${polygon(
      [
        [x - 118, y - 78],
        [x + 94, y - 78],
        [x + 132, y - 158],
        [x - 76, y - 158],
      ],
      "#3f6d78",
    )}
    ${polygon(
      [
        [x - 118, y - 78],
        [x + 94, y - 78],
        [x + 98, y - 88],
        [x - 112, y - 88],
      ],
      "#7fb0ad",
    )}
    ${polygon(
      [
        [x + 94, y - 78],
        [x + 132, y - 158],
        [x + 178, y - 84],
        [x + 168, y - 82],
        [x + 130, y - 142],
        [x + 98, y - 74],
      ],
      "#2d5560",
    )}
    <rect x="${x - 22}" y="${y - 66}" width="36" height="66" fill="#2f7f7a"/><circle cx="${x + 7}" cy="${y - 32}" r="3" fill="#f5d58c"/>
    ${window(x - 76)}${window(x + 38)}`;
}

function field(x: number, y: number): string {
  // The front edge is 130 wide and the back edge 112, which makes the bed look as if it lies flat.
  const bed = (left: number, top: number) => {
    const plants = Array.from({ length: 5 }, (_, index) => {
      // Five plants stand from left + 14 to left + 98, within the 112 of the back edge.
      const at = left + 14 + index * 21;
      // The leaf rises 26 from top + 8, so its tip is at top - 18, just where the blossom sits.
      return `<path d="M${at} ${top + 8}q-7-14 0-26q7 12 0 26" fill="#6fa044"/><circle cx="${at}" cy="${top - 18}" r="5" fill="#f0a640"/>`;
    });
    return `${polygon(
      [
        [left, top],
        [left + 112, top],
        [left + 122, top + 20],
        [left - 8, top + 20],
      ],
      "#7a4a2b",
    )}${polygon(
      [
        [left + 6, top + 4],
        [left + 106, top + 4],
        [left + 112, top + 15],
        [left, top + 15],
      ],
      "#4a2c1d",
    )}${plants.join("")}`;
  };
  // The two back beds are painted first, because the blossoms of the front beds reach up to their
  // lower edge.
  return bed(x, y - 34) + bed(x + 136, y - 28) + bed(x - 12, y + 8) + bed(x + 132, y + 14);
}
