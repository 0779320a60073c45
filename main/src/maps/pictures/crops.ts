/*
 * Ties picture names to rectangles on sheets, so that a painter asks for a name and needs to know
 * neither the sheet nor the pixels. Nothing is loaded or drawn here: the tables are built once,
 * when the module loads, and handed through deepFreeze. The rows of the first table give both the
 * data and, through their keys, the type of the names a painter may use. The mechanisms are bare
 * boxes without a sheet, and their place in the list is their number. The fixture icons look them
 * up by that number, so reordering the list would change those icons.
 */
import { deepFreeze } from "@brindova/content/table";

/** Where each picture lies on its sheet, in pixels. */

export type Box = readonly [x: number, y: number, width: number, height: number];

/**
 * A rectangle together with the sheet it is cut from. The type parameter keeps the sheet's name as
 * a literal where it is known, and falls back to plain string in the check at the end of the first
 * table. That check tests the shape of the rows without widening their keys.
 */
export interface Crop<Sheet extends string = string> {
  /**
   * This can differ from the key of the row: "observatory-wall" is cut from
   * "observatory-platform", and "tree" and "shrub" share "fixtures". A key can therefore not stand
   * in for the name of a sheet.
   */
  sheet: Sheet;
  /**
   * The last two numbers are a size, not the far corner. The "tree" at [1, 33, 365, 459] ends at x
   * 366 and y 492, just short of the "shrub", which begins at x 368 on the same sheet. A box made
   * too wide would show a strip of its neighbour.
   */
  crop: Box;
}

/**
 * The sheet's type is inferred from the first argument, so crop("props", ...) gives a
 * Crop<"props"> and not a Crop<string>. The numbers are taken as they come, without a check
 * against the size of the sheet.
 */
function crop<Sheet extends string>(
  sheet: Sheet,
  x: number,
  y: number,
  width: number,
  height: number,
): Crop<Sheet> {
  // The order has to stay that of Box, because readers take the numbers by position:
  // paintSailorFrame, for one, skips the first two to get at the width and height.
  return { sheet, crop: [x, y, width, height] };
}

/** What stands on the home islands. */
// biome-ignore format: a picture a line
export const PAINTED_SPRITE_CROPS = deepFreeze({
  "observatory-foundation": crop("observatory-foundation", 0, 0, 1426, 1103),
  "observatory-paving":     crop("observatory-paving", 0, 0, 1254, 1254),
  "observatory-arcade":     crop("observatory-arcade", 0, 0, 1776, 880),
  "observatory-receiver":   crop("observatory-receiver", 270, 67, 744, 1085),
  "observatory-submerged":  crop("observatory-submerged", 0, 0, 1536, 1024),
  "observatory-open":       crop("observatory-open", 117, 22, 960, 1168),
  "observatory-wall":       crop("observatory-platform", 264, 1150, 473, 147),
  "observatory-column":     crop("observatory-column", 267, 52, 699, 1024),
  "observatory-dome":       crop("observatory-dome", 117, 22, 960, 1168),
  ground:                   crop("ground", 33, 58, 1187, 1173),
  cabin:                    crop("cabin", 90, 67, 1076, 1079),
  tree:                     crop("fixtures", 1, 33, 365, 459),
  shrub:                    crop("fixtures", 368, 230, 310, 264),
  helm:                     crop("fixtures", 688, 251, 254, 248),
  beacon:                   crop("fixtures", 962, 51, 292, 456),
  Grove:                    crop("fixtures", 7, 622, 354, 300),
  Gale:                     crop("fixtures", 372, 624, 255, 306),
  Glow:                     crop("fixtures", 657, 627, 267, 306),
  Unfitted:                 crop("fixtures", 952, 729, 283, 199),
  LANTERN:                  crop("props", 103, 46, 157, 279),
  BENCH:                    crop("props", 385, 67, 305, 251),
  FLOWERBOX:                crop("props", 745, 74, 314, 240),
  TELESCOPE:                crop("props", 1171, 31, 218, 315),
  PENNANT:                  crop("props", 75, 376, 260, 320),
  POND:                     crop("props", 382, 392, 321, 292),
  TROPHY:                   crop("props", 771, 383, 241, 305),
  salvage:                  crop("props", 1099, 425, 325, 217),
  bed:                      crop("props", 79, 726, 208, 338),
  desk:                     crop("props", 378, 762, 321, 284),
  cupboard:                 crop("props", 768, 748, 267, 306),
  table:                    crop("props", 1099, 781, 320, 247),
  wood:                     crop("details", 24, 169, 373, 367),
  stone:                    crop("details", 441, 166, 369, 368),
  mirror:                   crop("details", 900, 131, 312, 426),
  pump:                     crop("details", 42, 665, 331, 431),
  mosaic:                   crop("details", 424, 681, 407, 403),
  relay:                    crop("details", 915, 655, 290, 468),
  "sailor-south-0":         crop("sailor", 102, 7, 101, 238),
  "sailor-south-1":         crop("sailor", 349, 8, 118, 238),
  "sailor-south-2":         crop("sailor", 595, 7, 98, 238),
  "sailor-south-3":         crop("sailor", 827, 9, 118, 237),
  "sailor-south-4":         crop("sailor", 1080, 7, 103, 237),
  "sailor-south-5":         crop("sailor", 1319, 9, 132, 238),
  "sailor-east-0":          crop("sailor", 112, 261, 75, 242),
  "sailor-east-1":          crop("sailor", 347, 262, 137, 239),
  "sailor-east-2":          crop("sailor", 581, 260, 120, 240),
  "sailor-east-3":          crop("sailor", 823, 261, 139, 241),
  "sailor-east-4":          crop("sailor", 1079, 259, 108, 240),
  "sailor-east-5":          crop("sailor", 1308, 261, 175, 242),
  "sailor-north-0":         crop("sailor", 103, 517, 98, 240),
  "sailor-north-1":         crop("sailor", 353, 517, 111, 240),
  "sailor-north-2":         crop("sailor", 604, 517, 101, 240),
  "sailor-north-3":         crop("sailor", 836, 516, 111, 240),
  "sailor-north-4":         crop("sailor", 1086, 515, 99, 241),
  "sailor-north-5":         crop("sailor", 1300, 518, 174, 239),
  "sailor-west-0":          crop("sailor", 114, 772, 76, 241),
  "sailor-west-1":          crop("sailor", 329, 772, 150, 241),
  "sailor-west-2":          crop("sailor", 592, 772, 126, 239),
  "sailor-west-3":          crop("sailor", 811, 771, 150, 242),
  "sailor-west-4":          crop("sailor", 1080, 773, 200, 238),
  "sailor-west-5":          crop("sailor", 1280, 774, 202, 240),
  "bench-east":             crop("finishes", 145, 25, 236, 450),
  "bench-west":             crop("finishes", 640, 25, 233, 450),
  "bench-north":            crop("finishes", 1027, 128, 469, 289),
  rug:                      crop("finishes", 25, 607, 468, 321),
  window:                   crop("finishes", 564, 546, 405, 448),
  wall:                     crop("finishes", 1059, 544, 438, 447),
  "meadow-tree-oak":        crop("features-trees", 12, 47, 276, 353),
  "meadow-tree-pine":       crop("features-trees", 310, 47, 280, 353),
  "meadow-shrub":           crop("features-trees", 610, 124, 280, 200),
  "meadow-grove":           crop("features-trees", 914, 43, 272, 362),
  "meadow-cliff-rock":      crop("features-rocks", 18, 100, 264, 248),
  "meadow-boulders":        crop("features-rocks", 320, 123, 260, 202),
  "meadow-tidepool":        crop("features-rocks", 623, 154, 254, 140),
  "meadow-seastack":        crop("features-rocks", 945, 109, 210, 230),
} satisfies Record<string, Crop>);

/**
 * The union of the keys above, so a new row can be asked for at once, and a misspelt name in a
 * direct call does not compile. Keys put together from parts escape this check: paintSailorFrame
 * builds "sailor-west-5" from a direction and a frame and casts it. The sailor's rows therefore
 * have to cover four directions with frames 0 to 5.
 */
export type SpriteKey = keyof typeof PAINTED_SPRITE_CROPS;

/** Trees, rocks and mountains. Several kinds share a picture. */
// biome-ignore format: a picture a line
const FEATURES = deepFreeze({
  "mtn-alpine-twin":       crop("features-mountains", 44, 141, 211, 166),
  "mtn-granite-crag":      crop("features-mountains", 356, 153, 187, 141),
  "mtn-terraced-ridge":    crop("features-mountains", 633, 159, 233, 129),
  "mtn-coastal-headland":  crop("features-mountains", 942, 162, 216, 123),
  "mtn-volcanic-peak":     crop("features-mountains", 47, 601, 206, 141),
  "mtn-foothill-massif":   crop("features-mountains", 345, 608, 210, 128),
  "mtn-pass-buttress":     crop("features-mountains", 628, 606, 243, 131),
  "mtn-limestone-spire":   crop("features-mountains", 962, 603, 175, 137),
  "tree-oak":              crop("features-trees", 12, 47, 276, 353),
  "tree-pine":             crop("features-trees", 310, 47, 280, 353),
  "tree-jacaranda":        crop("features-trees", 12, 47, 276, 353),
  "tree-ancient-canopy":   crop("features-trees", 914, 43, 272, 362),
  "shrub-wildflower":      crop("features-trees", 610, 124, 280, 200),
  "flower-sea-aster":      crop("features-trees", 610, 124, 280, 200),
  "flower-sunfoil":        crop("features-trees", 610, 124, 280, 200),
  "flower-coral-bell":     crop("features-trees", 610, 124, 280, 200),
  "flower-star-bloom":     crop("features-trees", 610, 124, 280, 200),
  "fern-giant":            crop("features-trees", 610, 124, 280, 200),
  "bush-berry":            crop("features-trees", 610, 124, 280, 200),
  "reed-cattail":          crop("features-trees", 612, 495, 276, 353),
  "grove-highland":        crop("features-trees", 914, 43, 272, 362),
  "tree-cedar-pale":       crop("features-trees", 10, 498, 280, 348),
  "tree-basalt-gnarled":   crop("features-trees", 310, 495, 280, 353),
  "tree-marsh-willow":     crop("features-trees", 612, 495, 276, 353),
  "tree-alpine-frost":     crop("features-trees", 910, 498, 280, 348),
  "water-lilypad":         crop("features-rocks", 623, 154, 254, 140),
  "log-mossy":             crop("features-rocks", 320, 123, 260, 202),
  "rock-cliff-sandstone":  crop("features-rocks", 18, 100, 264, 248),
  "rock-boulders-moss":    crop("features-rocks", 320, 123, 260, 202),
  "water-tidepool":        crop("features-rocks", 623, 154, 254, 140),
  "water-seastack":        crop("features-rocks", 945, 109, 210, 230),
  "rock-cliff-limestone":  crop("features-rocks", 21, 552, 257, 239),
  "rock-boulders-granite": crop("features-rocks", 323, 572, 254, 200),
  "rock-cliff-basalt":     crop("features-rocks", 617, 548, 266, 247),
  "rock-boulders-basalt":  crop("features-rocks", 919, 571, 261, 202),
});

/**
 * The same object under a wider type, so that it can be asked with a string that may not be a key;
 * the answer is then undefined, and the type makes callers deal with that. Kinds that share a
 * picture repeat its numbers: "tree-oak" and "tree-jacaranda" both lie at [12, 47, 276, 353], as
 * does "meadow-tree-oak" in the first table. If that picture moves on its sheet, the three rows
 * have to change together.
 */
export const FEATURE_SPRITES: Readonly<Partial<Record<string, (typeof FEATURES)[keyof typeof FEATURES]>>> =
  FEATURES;

/** On the sheet of mechanisms, each by its number. */
// biome-ignore format: a mechanism a line
export const MECHANISM_CROPS: readonly Box[] = deepFreeze([
  [44, 0, 320, 406],
  [453, 15, 355, 391],
  [894, 43, 326, 365],
  [10, 450, 384, 340],
  [437, 446, 383, 347],
  [846, 440, 393, 351],
  [24, 810, 374, 423],
  [440, 858, 369, 348],
  [844, 786, 397, 468],
]);
