/*
 * Layers a dusk scene into one SVG string: sky and clouds, far ridges, water, the building with
 * its reflection and beam, then near cliffs and a boat. The building is made once as a string and
 * placed twice, upright and mirrored at the waterline. Several positions are shared by plain
 * numbers rather than by variables, above all the waterline at 640 and the lens near 905, 362, so
 * they have to be changed together. Fixed seeds make the result repeatable.
 */
import { crest, dice, glitter, glow, gradient, mix, polygon, rock, type Spot } from "./shapes";

/** The Drowned Observatory at dusk: what nobody has photographed yet. 1536 by 1024. */
export function observatory(): string {
  const [width, height, sea] = [1536, 1024, 640];
  // The markup holds no ids of its own, so it can appear twice in the same SVG.
  const building = dome();
  // The mirror maps y to 1.8 * sea - 0.8 * y: the waterline stays at 640, while a point at 200
  // lands at 992. The clip sits on an outer group, so it is not mirrored itself and also trims
  // what the ripple pushes above the water. The beam is painted before the building, which hides
  // its start, and the lamp's glow comes after it.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">
    <defs>
      ${gradient("sky", [0, "#16335a"], [0.42, "#4a6a94"], [0.72, "#d99a86"], [1, "#ffc98a"])}
      ${gradient("water", [0, "#c98d7c"], [0.12, "#4f7f90"], [0.5, "#1e5563"], [1, "#0b2b35"])}
      <linearGradient id="beam"><stop stop-color="#ffe7ad" stop-opacity="0.8"/><stop offset="1" stop-color="#ffe7ad" stop-opacity="0"/></linearGradient>
      ${glow("sun", "#ffe3a8", 0.95)}${glow("lamp", "#ffd98c", 0.9)}
      <filter id="soft" x="-30%" y="-150%" width="160%" height="400%"><feGaussianBlur stdDeviation="14"/></filter>
      <filter id="ripple"><feTurbulence baseFrequency="0.006 0.09" numOctaves="2" seed="4"/><feDisplacementMap in="SourceGraphic" scale="26"/></filter>
      <clipPath id="sea"><rect y="${sea}" width="${width}" height="${height - sea}"/></clipPath>
    </defs>
    <rect width="${width}" height="${height}" fill="url(#sky)"/>
    <circle cx="470" cy="600" r="420" fill="url(#sun)"/>
    ${clouds()}
    ${rock({ crest: crest([0, 520], [620, 610], 12, 60, 5), foot: sea, lit: "#d7a191", shade: "#7f7f97", light: -1, seed: 3 })}
    ${rock({ crest: crest([900, 600], [1536, 470], 13, 70, 8), foot: sea, lit: "#c99990", shade: "#6d7390", light: -1, seed: 9 })}
    <rect y="${sea}" width="${width}" height="${height - sea}" fill="url(#water)"/>
    ${glitter([250, sea + 4], [760, height], 110, "#ffd9a0", 12)}
    <g clip-path="url(#sea)"><g transform="matrix(1 0 0 -0.8 0 ${sea * 1.8})" opacity="0.42" filter="url(#ripple)">${building}</g></g>
    <path d="M905 356L1560 130V330L905 368Z" fill="url(#beam)" opacity="0.6"/>
    ${building}
    <circle cx="905" cy="362" r="150" fill="url(#lamp)"/>
    <ellipse cx="900" cy="${sea + 6}" rx="300" ry="9" fill="#ffe9c4" opacity="0.35"/>
    ${glitter([0, sea + 30], [width, height], 90, "#bfe6d8", 21)}
    ${rock({ crest: cliff(false), foot: height + 10, lit: "#8a6f6c", shade: "#243a48", light: 1, seed: 31 })}
    ${rock({ crest: cliff(true), foot: height + 10, lit: "#6d5f68", shade: "#1b2f3c", light: -1, seed: 17 })}
    ${skiff(470, 850)}
  </svg>`;
}

/**
 * Points run from left to right, since the shading in rock reads the slope in that order. The
 * outer ends, -6 and 1540, lie just beyond the picture so that no side edge shows.
 */
const cliff = (right: boolean): Spot[] =>
  right
    ? [
        [1120, 1010],
        [1190, 930],
        [1250, 900],
        [1310, 800],
        [1370, 700],
        [1420, 640],
        [1470, 470],
        [1540, 420],
      ]
    : [
        [-6, 560],
        [50, 600],
        [100, 720],
        [160, 790],
        [220, 880],
        [290, 930],
        [360, 1012],
      ];

function clouds(): string {
  const roll = dice(44);
  return Array.from({ length: 9 }, (_, index) => {
    // Each cloud has its own stretch of 190, with up to 90 of scatter, so the nine spread over the
    // whole width instead of bunching. Heights run from 150 to 420.
    const [x, y] = [index * 190 + roll() * 90, 150 + roll() * 270];
    const size = 90 + roll() * 150;
    // Lower clouds are warmer: a height of 150 takes about 0.36 of the second colour, and 420
    // would take all of it.
    const colour = mix("#8c8fb0", "#ffc9a2", y / 420);
    return `<ellipse cx="${x}" cy="${y}" rx="${size}" ry="${size * 0.13}" fill="${colour}" opacity="0.55" filter="url(#soft)"/>`;
  }).join("");
}

/** A round hall with arcades, half under water, and its great lens in the slit of the dome. */
function dome(): string {
  // The base has to equal the waterline in observatory, or the building and its reflection come
  // apart.
  const [x, base, radius] = [905, 640, 236];
  const panels = 12;
  const ribs = Array.from({ length: panels }, (_, index) => {
    // Projects a point of the dome onto the picture: at counts panel borders from 0, left, to 12,
    // right, and up goes from 0 at the rim to 1 at the top.
    const edge = (at: number, up: number): Spot => {
      // Equal angles give unequal widths, as on a real round dome: about 61 for a panel at the
      // middle of the rim, but only 8 at its side.
      const turn = Math.PI * (1 - at / panels);
      const ring = Math.cos((up * Math.PI) / 2);
      // The factor 0.86 flattens the dome, so its top lies near 267 rather than 234.
      return [x + Math.cos(turn) * radius * ring, 470 - Math.sin((up * Math.PI) / 2) * radius * 0.86];
    };
    return [0, 0.25, 0.5, 0.75].map((up) => {
      const light = 1 - index / panels;
      // Brightness falls from left to right and rises with height. The leftmost top panel reaches
      // 0.85 + 0.15 = 1; the small extra on odd panels keeps neighbours distinct.
      const colour = mix("#274c5e", "#7fb5ae", light * 0.85 + up * 0.2 + (index % 2) * 0.06);
      const next = up + 0.25;
      // In the top ring the upper two corners meet in one point, so these panels come out as
      // triangles.
      return polygon(
        [edge(index, up), edge(index + 1, up), edge(index + 1, next), edge(index, next)],
        colour,
        `stroke="#c69b58" stroke-opacity="0.5" stroke-width="1.6"`,
      );
    });
  });
  const drum = Array.from({ length: 9 }, (_, index) => {
    // The nine bays share 500, the dome's width plus 14 on either side, so each is about 55.6
    // wide.
    const left = x - radius - 14 + (index * (radius * 2 + 28)) / 9;
    const width = (radius * 2 + 28) / 9;
    const wall = mix("#e9c6a0", "#5d5667", index / 8);
    // Bays 1, 4 and 7, counted from 0, get an almost pure light colour and look lit from inside.
    const door = mix("#ffd88f", "#20424f", index % 3 === 1 ? 0.05 : 0.9);
    // The extra 0.5 of width overlaps the next bay and closes the hairline between them. The
    // arch's radius is half the opening, which makes its top a half circle.
    return `<rect x="${left}" y="486" width="${width + 0.5}" height="${base - 486 + 20}" fill="${wall}"/>
      <path d="M${left + 13} ${base + 20}V556a${width / 2 - 13} ${width / 2 - 13} 0 0 1 ${width - 26} 0V${base + 20}Z" fill="${door}"/>`;
  });
  // The slit and the lens go over the panels, so they must follow the ribs.
  return `<g>${drum.join("")}
    <path d="M${x - radius - 26} 468H${x + radius + 26}L${x + radius + 14} 492H${x - radius - 14}Z" fill="#b98f63"/>
    <path d="M${x - radius - 26} 468H${x + 20}L${x + 10} 480H${x - radius - 20}Z" fill="#f0cf9c"/>
    ${ribs.flat().join("")}
    <path d="M${x - 42} 470C${x - 40} 380 ${x - 26} 300 ${x - 12} 268H${x + 22}C${x + 34} 300 ${x + 46} 380 ${x + 48} 470Z" fill="#12303c"/>
    <ellipse cx="${x + 2}" cy="362" rx="30" ry="42" fill="#fff1c4" stroke="#c69b58" stroke-width="8"/>
    <path d="M${x + 4} 270V236" stroke="#c69b58" stroke-width="6"/>
    <circle cx="${x + 4}" cy="216" r="19" fill="none" stroke="#c69b58" stroke-width="5"/>
    <ellipse cx="${x + 4}" cy="216" rx="34" ry="9" fill="none" stroke="#f0cd86" stroke-width="4" transform="rotate(-18 ${x + 4} 216)"/>
    ${polygon(
      [
        [x - 330, 660],
        [x - 318, 540],
        [x - 286, 536],
        [x - 276, 660],
      ],
      "#cfa98a",
    )}
    ${polygon(
      [
        [x + 300, 660],
        [x + 306, 580],
        [x + 336, 592],
        [x + 346, 660],
      ],
      "#6b6070",
    )}
  </g>`;
}

/** Two people who are nearly there. */
function skiff(x: number, y: number): string {
  const person = (at: number, coat: string) =>
    `<path d="M${at - 9} ${y - 4}L${at - 7} ${y - 32}H${at + 7}L${at + 9} ${y - 4}Z" fill="${coat}"/><circle cx="${at}" cy="${y - 41}" r="8.5" fill="#3c2a2c"/>`;
  // Mast and people come before the hull: the coats end at y - 4, below the hull's upper edge, and
  // so the figures seem to sit inside. The lantern's glow needs the lamp gradient of the
  // surrounding SVG.
  return `<ellipse cx="${x}" cy="${y + 20}" rx="118" ry="8" fill="#06202a" opacity="0.5"/>
    <path d="M${x + 14} ${y - 150}V${y}" stroke="#5b3526" stroke-width="5"/>
    ${polygon(
      [
        [x + 8, y - 146],
        [x + 8, y - 22],
        [x - 70, y - 26],
      ],
      "#fff0cd",
    )}
    ${polygon(
      [
        [x + 20, y - 128],
        [x + 20, y - 24],
        [x + 66, y - 26],
      ],
      "#e2b98d",
    )}
    ${person(x - 48, "#b5543c")}${person(x + 62, "#2f7f7a")}
    ${polygon(
      [
        [x - 112, y - 14],
        [x + 116, y - 18],
        [x + 84, y + 18],
        [x - 82, y + 18],
      ],
      "#7a4a2b",
    )}
    ${polygon(
      [
        [x - 112, y - 14],
        [x + 116, y - 18],
        [x + 108, y - 8],
        [x - 104, y - 4],
      ],
      "#c98b56",
    )}
    <circle cx="${x + 104}" cy="${y - 30}" r="46" fill="url(#lamp)"/><circle cx="${x + 104}" cy="${y - 30}" r="5" fill="#fff4d2"/>`;
}
