/*
 * Builds a single SVG string in which a paper sheet, with its grid, two objects and colour
 * samples, is tilted as one group on a desk. The planks below and the brush above stay outside
 * that group and keep their own angles. The lantern and the flowerbox stand on a common ground
 * line, and the grid's guide lines are written for exactly those positions. Gradients and the
 * shadow are defined once and used by id from the helpers.
 */
import { dice, glow, gradient, mix, polygon, type Spot } from "./shapes";

/** A sheet from a maker's desk: a lantern and a flowerbox, with their colours. 1024 by 1024. */
export function makers(): string {
  // The sheet turns by -2.2 degrees about 512, 512, which is also its own centre, so it tilts
  // without drifting.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1024 1024">
    <defs>
      ${gradient("desk", [0, "#2b5a5c"], [1, "#143b3e"])}
      ${gradient("paper", [0, "#fff8e6"], [1, "#f1e3c4"])}
      ${gradient("glass", [0, "#fff3c4"], [0.5, "#ffd477"], [1, "#e99a4e"])}
      ${glow("light", "#ffcf70", 0.75)}
      <filter id="shadow" x="-20%" y="-20%" width="140%" height="140%"><feDropShadow dx="0" dy="14" stdDeviation="16" flood-color="#04171b" flood-opacity="0.5"/></filter>
    </defs>
    <rect width="1024" height="1024" fill="url(#desk)"/>
    ${planks()}
    <g transform="rotate(-2.2 512 512)">
      <rect x="92" y="80" width="840" height="864" fill="url(#paper)" filter="url(#shadow)"/>
      ${grid()}
      ${lantern(356, 640)}
      ${flowerbox(690, 640)}
      ${swatches()}
    </g>
    ${brush()}
  </svg>`;
}

const planks = (): string =>
  [150, 402, 660, 880].map((y) => `<path d="M0 ${y}H1024" stroke="#0e2f33" stroke-width="5"/>`).join("");

function grid(): string {
  // Twenty positions, from 112 to 910 in steps of 42.
  const lines = Array.from({ length: 20 }, (_, index) => 112 + index * 42);
  // Each position serves twice: 112 gives a vertical line at x 112 and a horizontal one at y 104.
  // The dashed axes at x 356 and 690 and the line at y 640 repeat the anchors passed to the
  // lantern and the flowerbox, so moving either object means changing them here too.
  return `<path d="${lines.map((at) => `M${at} 96V928M108 ${at - 8}H916`).join("")}" stroke="#7fb0ad" stroke-width="1" opacity="0.35"/>
    <path d="M356 120V800M690 380V800M150 640H880" stroke="#c69b58" stroke-width="1.6" stroke-dasharray="14 7 3 7" opacity="0.8"/>
    <path d="M208 214V640M200 214H216M200 640H216M566 700H818M566 692V708M818 692V708" stroke="#48625f" stroke-width="2"/>`;
}

/** By the middle of its foot. */
function lantern(x: number, y: number): string {
  // The tone runs from 0, dark, to 1, bright. The left half of the roof gets 0.85 and the right
  // half 0.35, so the light seems to come from the left.
  const brass = (spots: readonly Spot[], tone: number) => polygon(spots, mix("#7a5426", "#f0cd86", tone));
  // The ring is painted before the roof, which overlaps its ends. The glass widens from 88 to 100
  // on either side, and the outer bars use the same corners so that they follow its edges.
  return `<circle cx="${x}" cy="${y - 180}" r="290" fill="url(#light)"/>
    <path d="M${x - 44} ${y - 372}a44 44 0 1 1 88 0" fill="none" stroke="#9a6f35" stroke-width="13"/>
    ${brass(
      [
        [x - 106, y - 300],
        [x, y - 300],
        [x, y - 384],
        [x - 38, y - 384],
      ],
      0.85,
    )}
    ${brass(
      [
        [x, y - 300],
        [x + 106, y - 300],
        [x + 38, y - 384],
        [x, y - 384],
      ],
      0.35,
    )}
    ${brass(
      [
        [x - 118, y - 280],
        [x + 118, y - 280],
        [x + 106, y - 302],
        [x - 106, y - 302],
      ],
      0.62,
    )}
    <path d="M${x - 88} ${y - 280}H${x + 88}L${x + 100} ${y - 60}H${x - 100}Z" fill="url(#glass)"/>
    ${polygon(
      [
        [x - 88, y - 280],
        [x - 30, y - 280],
        [x - 34, y - 60],
        [x - 100, y - 60],
      ],
      "#fffbe6",
      'opacity="0.4"',
    )}
    <path d="M${x} ${y - 100}c-44-34-26-76 0-122c26 46 44 88 0 122" fill="#fffdf0"/>
    <path d="M${x - 88} ${y - 280}L${x - 100} ${y - 60}M${x - 30} ${y - 280}L${x - 34} ${y - 60}M${x + 30} ${y - 280}L${x + 34} ${y - 60}M${x + 88} ${y - 280}L${x + 100} ${y - 60}" stroke="#8a622c" stroke-width="9"/>
    ${brass(
      [
        [x - 116, y - 62],
        [x + 116, y - 62],
        [x + 130, y - 22],
        [x - 130, y - 22],
      ],
      0.7,
    )}
    ${brass(
      [
        [x - 130, y - 22],
        [x + 130, y - 22],
        [x + 120, y],
        [x - 120, y],
      ],
      0.25,
    )}`;
}

function flowerbox(x: number, y: number): string {
  // A fixed seed keeps the flowers the same in each build. Every flower takes one number for its
  // height and five for its petals, so an extra roll would change all that follow.
  const roll = dice(9);
  const colours = ["#d9573f", "#f0a640", "#f6e3b0", "#8f6bb3", "#e58a8f"];
  const flowers = Array.from({ length: 13 }, (_, index) => {
    const at = x - 108 + index * 18;
    // Between 150 and 224 above the ground, well clear of the rim at 124.
    const top = y - 150 - roll() * 74;
    const petals = Array.from({ length: 5 }, (_, petal) => {
      // Petals are 72 degrees apart, plus up to one radian each, so the gaps are uneven and petals
      // may overlap.
      const turn = (petal / 5) * Math.PI * 2 + roll();
      // The five colours repeat along the row: the sixth flower has the first colour again.
      return `<circle cx="${at + Math.cos(turn) * 10}" cy="${top + Math.sin(turn) * 10}" r="8.5" fill="${colours[index % colours.length]}"/>`;
    });
    // Odd flowers have their leaf on the right, even ones on the left. The second curve undoes the
    // first, 22 - 22 and -46 + 46, so the outline closes at the stem.
    const leaf = `<path d="M${at} ${y - 108}q${index % 2 ? 26 : -26}-14 ${index % 2 ? 22 : -22}-46q${index % 2 ? -22 : 22} 14 ${index % 2 ? -22 : 22} 46" fill="${index % 3 ? "#4f8a4a" : "#7fae52"}"/>`;
    return `<path d="M${at} ${y - 100}V${top}" stroke="#3f7440" stroke-width="5"/>${leaf}${petals.join("")}<circle cx="${at}" cy="${top}" r="5.5" fill="#fff1b8"/>`;
  });
  // The box is painted over the flowers, because stems end at y - 100 and leaves at y - 108, both
  // behind the rim.
  return `${flowers.join("")}
    ${polygon(
      [
        [x - 140, y - 112],
        [x + 140, y - 112],
        [x + 122, y],
        [x - 122, y],
      ],
      "#2f7f7a",
    )}
    ${polygon(
      [
        [x - 150, y - 124],
        [x + 150, y - 124],
        [x + 146, y - 98],
        [x - 146, y - 98],
      ],
      "#c98b56",
    )}
    ${polygon(
      [
        [x - 150, y - 124],
        [x + 150, y - 124],
        [x + 149, y - 116],
        [x - 149, y - 116],
      ],
      "#e9b684",
    )}
    <path d="M${x - 92} ${y - 34}q23-34 46 0t46 0 46 0 46 0" fill="none" stroke="#f5d58c" stroke-width="8" stroke-linecap="round"/>`;
}

function swatches(): string {
  // These are copies of colours used in the axes, the glass, the box and the petals; a change
  // there doesn't reach the samples.
  const colours = ["#c69b58", "#ffd477", "#2f7f7a", "#d9573f", "#8f6bb3", "#f6e3b0"];
  return colours
    .map(
      (colour, index) =>
        `<circle cx="${236 + index * 110}" cy="826" r="38" fill="${colour}" stroke="#48625f" stroke-width="2"/>`,
    )
    .join("");
}

/**
 * The metal sleeve starts at 356 although the handle runs to 370, so the two overlap without a
 * gap. The bristles continue its width of 32.
 */
const brush = (): string => `<g transform="rotate(-38 880 250)" filter="url(#shadow)">
    <rect x="860" y="40" width="26" height="330" rx="12" fill="#b5543c"/>
    <rect x="857" y="356" width="32" height="52" fill="#d8dcd6"/>
    <path d="M857 408h32c6 44-8 70-16 92c-8-22-22-48-16-92" fill="#3c2a2c"/>
  </g>`;
