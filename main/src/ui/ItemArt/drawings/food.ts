/*
 * Builds the pictures of food, seeds, crops and farm supplies as a table from item id to layered
 * shapes. Mushrooms, seed packets, grain and sacks come from factories that fix the form and take
 * the colours; the rest are written out in place. Shapes are painted in list order, with
 * highlights mostly near the end. CROP_LUMINOUS_MELON is the one drawing here with named fills,
 * glow and glass, so whoever draws it must supply those gradients under the same picture name.
 */
import { type Drawing, drawing, fill, line, oval, soft } from "../shapes";

/**
 * The stem is painted before the cap, which hides the join: the stem starts at height 23, while
 * the cap's lower edge sags from 26 at the sides to 29 in the middle. Spots and glint follow, so
 * that the cap does not cover them.
 */
function mushroom(outline: string, cap: `#${string}`, spots: `#${string}`, stem: `#${string}`): Drawing {
  return drawing(
    outline,
    fill(stem, "M19 23h10c-1 7 0 12 3 18H16c3-6 4-11 3-18z"),
    fill(cap, "M5 26C6 14 14 7 24 7s18 7 19 19c-9 4-29 4-38 0z"),
    soft(spots, `${oval(16, 18, 3)}${oval(27, 13.5, 3.4)}${oval(34, 21, 2.5)}`),
    line("#ffffff", "M12 16c2-3 5-5 8-6"),
  );
}

const moon = mushroom("#33264a", "#7d62a8", "#d8c6f0", "#d9cdea");
/**
 * Held in a const because STARSPORE_MUSHROOM takes both its outline and its shapes. That entry
 * spreads the shapes into a new list and adds two specks beside the cap, so this drawing itself
 * stays unchanged.
 */
const star = mushroom("#55341a", "#dc9a3f", "#fdeab8", "#f0e2c4");

/**
 * Only the label differs between the six packets, so its colour is all that tells one seed from
 * another in a picture. The three pale seeds lie within the label, which spans 15 to 33 by 18 to
 * 36.
 */
function seedPacket(label: `#${string}`): Drawing {
  return drawing(
    "#4d3a26",
    fill("#dcc497", "M11 6h26v36H11z"),
    fill("#c5a874", "M11 6h26v7H11z"),
    fill(label, "M15 18h18v18H15z"),
    soft("#fff6dc", `${oval(20.5, 27, 2, 3)}${oval(27.5, 27, 2, 3)}${oval(24, 22.5, 2, 3)}`),
    line("#f4e6c6", "M14 10h20"),
  );
}

/**
 * The stalks are strokes in the given colour, written as an object to carry their own width. The
 * heads are painted over them and hide their tops: the stalks end at heights 18, 14 and 18, the
 * heads reach down to 20, 17 and 20. The red band comes last, to lie across all three stalks.
 */
function grain(stalk: `#${string}`, head: `#${string}`): Drawing {
  return drawing(
    "#5e4316",
    { path: "M16 42L12 18M24 42V14M32 42l4-24", stroke: stalk, width: 2.6 },
    fill(
      head,
      "M12 20c-5-4-5-10-1-15 5 4 6 10 1 15zM24 17c-5-4-5-11 0-15 5 4 5 11 0 15zM36 20c-5-5-4-11 1-15 4 5 4 11-1 15z",
    ),
    line("#fff3c4", "M11 9v7M24 6v7M37 9v7"),
    fill("#c4493f", "M15 29h18v4H15z"),
  );
}

/**
 * The gathered top is painted over the cloth and overlaps it by two units, from 15 to 17, so no
 * gap opens at the neck. The emblem precedes the white lines because the small chevron among them
 * is drawn on it.
 */
function sack(cloth: `#${string}`, fold: `#${string}`, emblem: `#${string}`): Drawing {
  return drawing(
    "#3a2a1c",
    fill(cloth, "M11 15h26c5 9 5 20 1 27H10c-4-7-4-18 1-27z"),
    fill(fold, "M11 8l5 3 5-4 5 4 5-4 6 4-1 6H12z"),
    fill(emblem, oval(24, 29, 7)),
    line("#ffffff", "M14 20c-2 4-2 9-1 13M21 27l3-3 3 3"),
  );
}

/** What is eaten, drunk, foraged, sown and reaped. */
export const FOOD_DRAWINGS: Record<string, Drawing> = {
  WILD_MUSHROOM: mushroom("#1b4444", "#3f9a95", "#c9f0e4", "#f0e2c4"),
  MOONCAP_MUSHROOM: moon,
  STARSPORE_MUSHROOM: {
    ...star,
    shapes: [...star.shapes, soft("#ffe26b", `${oval(8, 9, 1.8)}${oval(41, 8, 1.5)}`)],
  },
  SEASALT_RATION: drawing(
    "#4f3517",
    fill("#dcb06a", "M9 12l25-5 5 24-25 5z"),
    soft(
      "#8f6531",
      `${oval(18, 16, 1.3)}${oval(25, 14.5, 1.3)}${oval(32, 13, 1.3)}${oval(19.5, 26, 1.3)}${oval(26.5, 24.5, 1.3)}${oval(33.5, 23, 1.3)}`,
    ),
    line("#f6dda4", "M12 14l20-4"),
    fill("#6c9a52", "M18 38c4-7 10-8 16-5-4 6-10 8-16 5z"),
    fill("#cf4a4a", `${oval(33, 39, 3.2)}${oval(39, 36, 3.2)}${oval(38.5, 42, 3)}`),
  ),
  FARMER_FEAST: drawing(
    "#56341a",
    fill("#a9bcc0", oval(24, 36, 20, 6)),
    fill("#d9993f", "M8 34c0-12 7-20 16-20s16 8 16 20c-8 4-24 4-32 0z"),
    fill("#f0c063", "M8 34c-2-3 1-5 4-4 2-3 6-3 8 0 2-3 6-3 8 0 3-3 7-2 8 0 3-1 6 1 4 4-8 4-24 4-32 0z"),
    line("#fff0bd", "M17 24l3-5M24 23v-5M31 24l-3-5"),
  ),
  HARBOR_CHOWDER: drawing(
    "#4a3325",
    fill("#b87a4f", "M6 24h36c0 10-7 17-18 17S6 34 6 24z"),
    fill("#f3dfb4", oval(24, 24, 18, 5.5)),
    fill("#e88a3c", oval(19, 24, 4, 2.2)),
    fill("#6c9a52", "M27 24c3-3 6-3 8-1-2 3-5 3-8 1z"),
    line("#e5eeea", "M18 15c-3-3 3-5 0-9M29 15c-3-3 3-5 0-9", 1.6),
  ),
  CINDER_TONIC: drawing(
    "#4a2018",
    fill("#d9f0ea", "M19 13h10v8l10 17c1 3-1 4-3 4H12c-2 0-4-1-3-4l10-17z"),
    fill("#e0582f", "M15 28h18l6 10c1 3-1 4-3 4H12c-2 0-4-1-3-4z"),
    fill("#a3703f", "M19 6h10v7H19z"),
    soft("#ffc38a", `${oval(20, 34, 2)}${oval(28, 37, 1.4)}`),
    line("#ffffff", "M21 17v5l-5 8"),
  ),
  STARBLOOM_TART: drawing(
    "#56341a",
    fill("#d39a4e", "M5 27h38l-5 12H10z"),
    fill("#edbd74", oval(24, 26, 19, 8)),
    fill("#7a4f9a", oval(24, 25.5, 14.5, 5.5)),
    fill("#ffd95e", "M24 18l2 5 6 .5-5 2.5 2 5-5-2.5-5 2.5 2-5-5-2.5 6-.5z"),
    line("#f9dfa8", "M12 33l2 4M24 35v3M36 33l-2 4"),
  ),
  SEED_SEA_OAT: seedPacket("#d9ab4e"),
  SEED_MARSH_BERRY: seedPacket("#c84a62"),
  SEED_CLIFF_ROOT: seedPacket("#b37443"),
  SEED_VOLCANIC_PEPPER: seedPacket("#e04832"),
  SEED_LUMINOUS_MELON: seedPacket("#3fd4c8"),
  SEED_STARBLOOM: seedPacket("#f4cf58"),
  CROP_SEA_OAT: grain("#d8a648", "#edc468"),
  CROP_STARBLOOM: grain("#ffd859", "#fff0a2"),
  CROP_MARSH_BERRY: drawing(
    "#571a2a",
    fill("#c93f58", oval(15, 30, 8.5)),
    fill("#d9556b", oval(32, 31, 8.5)),
    fill("#b8324c", oval(24, 21, 8)),
    fill("#6a9a55", "M24 14C15 13 11 9 11 5c9-1 14 3 13 9zM24 14c1-6 6-9 13-8-1 5-6 8-13 8z"),
    line("#ffc2cc", "M11 27c1-2 2-3 4-3M28 28c1-2 2-3 4-3M20 19c1-2 2-2 3-2"),
  ),
  CROP_CLIFF_ROOT: drawing(
    "#5a2f14",
    fill(
      "#5f9150",
      "M24 14C16 13 12 8 13 3c7 1 11 5 11 11zM24 14c-1-6 2-10 7-12 3 6 0 11-7 12zM26 14c4-5 9-6 13-3-2 5-8 6-13 3z",
    ),
    fill("#df8a3c", "M15 16c5-4 14-4 18 0 2 9-3 20-9 28-6-8-11-19-9-28z"),
    line("#ffcf95", "M18 22h6M22 30h5M20 17c-1 4 0 8 1 11"),
  ),
  CROP_VOLCANIC_PEPPER: drawing(
    "#56150f",
    { path: "M31 11c0-4 2-6 6-7", stroke: "#5f9150", width: 3.2 },
    fill("#d93b2b", "M25 12c8-4 14 0 14 7 0 13-14 23-31 22 12-4 13-11 13-19 0-5 1-8 4-10z"),
    fill("#5f9150", "M24 13c3-5 10-6 14 0-4 3-10 3-14 0z"),
    line("#ffb9a0", "M26 17c-1 5-1 9-4 14"),
  ),
  CROP_LUMINOUS_MELON: drawing(
    "#144a4c",
    soft("glow", oval(24, 26, 22)),
    fill("glass", oval(24, 26, 15)),
    line("#e6fffa", "M24 11c-8 8-8 22 0 30M24 11c8 8 8 22 0 30M24 11v30"),
    { path: "M24 11c0-3 2-5 5-6", stroke: "#4f8a56", width: 2.6 },
  ),
  FERTILIZER: sack("#6d4c34", "#8a6444", "#6fa05a"),
  FARM_FLOUR: sack("#efe0bf", "#dcc79c", "#d9a648"),
};
