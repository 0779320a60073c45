/*
 * Builds the pictures of building fittings as plain data in two tables keyed by item id, one for
 * marsh, cliff and basalt, one for the reef and the shoals. Small factories give related items the
 * same form and vary the colours or add shapes. DrawingGroup paints shapes in list order, so a
 * later one lies over an earlier one. The tables are filled while the module loads, so a factory
 * held in a const must stand above the table that calls it. The colours here are all hex, which
 * lets RegionalPartArt draw without naming a picture for gradients.
 */
import { type Drawing, drawing, fill, line, oval, soft } from "../shapes";

/**
 * Demands the leading # at compile time; DrawingGroup tells a plain colour from a gradient name by
 * that sign alone.
 */
type Colour = `#${string}`;

/**
 * The second rectangle in the wood path is a hole, so what lies behind the frame shows through.
 * The outer one spans 7 to 41 by 8 to 40 and the inner 15 to 33 by 16 to 32, which leaves wood 8
 * wide on every side.
 */
const openFrame = (wood: Colour, outline: string) =>
  drawing(
    outline,
    fill(wood, "M7 8h34v32H7zM15 16v16h18V16z"),
    line("#f0cf83", "M10 11h28M10 37h28M18 13v-3M30 13v-3"),
  );

/**
 * Extra shapes go between the plate and the two dark ovals, so they can cover the metal but not
 * the ovals or the glint. The strip of MARSH_SEALED_FITTING spans 20 to 28 and passes between the
 * ovals centred at 14 and 34.
 */
const fastening = (metal: Colour, ...more: Drawing["shapes"]) =>
  drawing(
    "#37322a",
    fill(metal, "M6 18l8-7h20l8 7v12l-8 7H14l-8-7z"),
    ...more,
    fill("#2b2b2a", `${oval(14, 24, 3.5)}${oval(34, 24, 3.5)}`),
    line("#f3ead2", "M15 14h18"),
  );

/**
 * What stands on the base is painted first, so the base hides its lower end. The posts of
 * GRANITE_WINDBREAK run down to 32, one unit past the top of the slab at 31, and therefore show no
 * gap.
 */
const plinth = (...above: Drawing["shapes"]) =>
  drawing(
    "#34434a",
    ...above,
    fill("#8fa2a6", "M10 31h28v5H10z"),
    fill("#71858b", "M6 36h36v6H6z"),
    line("#d2dedd", "M12 33h20M9 38h24"),
  );

/**
 * The poles come before the cloth, which hides their tops. Those tops rise with its slope, at 22,
 * 18 and 14, so each ends beneath the cloth; a new slope needs new pole heights.
 */
const canopy = (cloth: Colour) =>
  drawing(
    "#3c3425",
    { path: "M10 22v20M24 18v24M38 14v28", stroke: "#8a6140", width: 3 },
    fill(cloth, "M4 21L40 7l5 8L7 30z"),
    line("#f5f3df", "M9 24l32-12M17 17l4 8M29 12l4 8"),
  );

/** A scope on its three legs: the base, the tube, the lens and the mark on the legs. */
const surveyScope = (outline: string, base: Colour, tube: Colour, lens: Colour, mark: Colour) =>
  drawing(
    outline,
    { path: "M24 28l-10 14M24 28l10 14M24 28v14", stroke: base, width: 3 },
    fill(tube, "M8 25L32 9l6 9-24 16z"),
    fill(lens, "M31 9l5-3 7 11-5 3z"),
    fill(mark, oval(24, 30, 3.8)),
    line("#ffffff", "M14 25l15-10M36 9l4 6"),
  );

/** The fittings of buildings: marsh and cliff, then basalt. */
export const FITTING_DRAWINGS: Record<string, Drawing> = {
  MARSH_FRAME: openFrame("#788c69", "#2f3b2a"),
  CLIFF_LIGHT_FRAME: openFrame("#c59561", "#4f3520"),
  BOG_FASTENING: fastening("#887e78"),
  MARSH_SEALED_FITTING: fastening("#b68b46", soft("#f4cb68", "M20 11h8v26h-8z")),
  GRANITE_BASE: plinth(fill("#a8b9bb", "M15 20h18v11H15z")),
  GRANITE_WINDBREAK: plinth(
    { path: "M13 32V12M35 32V12", stroke: "#80582f", width: 3 },
    fill("#cfa876", "M9 9h30v15H9z"),
    line("#f0d9ae", "M15 11v11M24 11v11M33 11v11"),
  ),
  GRANITE_LOOKOUT: plinth(
    fill("#cfa876", "M17 15h14l2 16H15z"),
    fill("#8a5a37", "M12 15L24 5l12 10z"),
    fill("#d8f4f0", oval(24, 22, 3.5)),
  ),
  MARSH_CANOPY: canopy("#83ad96"),
  CLIFF_CANOPY: canopy("#dcb778"),
  MARSH_WAYMARK: drawing(
    "#3c2c1b",
    fill("#8a6140", "M21 8h5v30h-5z"),
    fill("#6f7f62", "M13 37h22v5H13z"),
    fill("#e0b04c", "M26 13h14l4 5-4 5H26z"),
    fill("#ffe07a", oval(23.5, 7, 3.6)),
    soft("#3f9a95", oval(33, 18, 2.2)),
  ),
  BASALT_HEARTH_TILE: drawing(
    "#1f1e22",
    fill("#49474d", "M6 12l18-6 18 6v24l-18 6-18-6z"),
    fill("#77757c", "M16 18l8-3 8 3v12l-8 3-8-3z"),
    line("#f08a3c", "M7 24h9M32 24h9M24 7v8M24 33v8", 2),
  ),
  CINDER_CERAMIC_LINER: drawing(
    "#3f2216",
    fill("#8a553f", "M6 12l18-6 18 6v24l-18 6-18-6z"),
    fill("#d98a4e", "M16 18l8-3 8 3v12l-8 3-8-3z"),
    line("#ffb36b", "M7 24h9M32 24h9M24 7v8M24 33v8", 2),
  ),
  OBSIDIAN_CUTTING_INSERT: drawing(
    "#15141c",
    fill("#35323f", "M14 30L30 6l12 9-17 23z"),
    fill("#c49a68", "M7 36l7-8 12 9-7 7z"),
    line("#c9c4e0", "M17 29L31 9"),
    line("#6f6a86", "M24 33l14-18"),
  ),
  THERMAL_HOUSING: housing("#9c5a3c", false),
  THERMAL_LANTERN_HOOD: housing("#e8a24e", true),
  THERMAL_COLD_FRAME: drawing(
    "#26211f",
    fill("#4d4644", "M5 26h38v14H5z"),
    { path: "M5 26L12 11h25l6 15z", fill: "#8fd0b8", opacity: 0.8 },
    line("#ee8f46", "M13 25l4-13M24 25V12M35 25l-4-13", 1.8),
    line("#e9fff4", "M9 24l4-9"),
  ),
  THERMAL_HEARTH_BENCH: drawing(
    "#26211f",
    fill("#3b3736", "M8 23h5v18H8zM35 23h5v18h-5z"),
    fill("#e0662e", "M15 28h18v12H15z"),
    soft("#ffc564", "M19 39c0-5 3-6 5-9 2 3 5 4 5 9z"),
    fill("#8a6140", "M4 16h40v8H4z"),
    line("#d3a269", "M8 19h30"),
  ),
  OBSIDIAN_SURVEY_OPTIC: surveyScope("#15141c", "#4a4656", "#35323f", "#f0aa4c", "#6f6a86"),
};

/**
 * A function declaration is hoisted, which lets FITTING_DRAWINGS call it from further up while the
 * module loads. As a const arrow in this place it would throw there.
 */
function housing(window: Colour, lit: boolean): Drawing {
  const shapes = [
    fill("#3d3a3c", "M14 8h20l10 16-10 16H14L4 24z"),
    fill(window, "M18 15h12l6 9-6 9H18l-6-9z"),
    line("#8d868a", "M15 11h17"),
  ];
  // An unlit housing spreads an empty list, so no false or null gets among the shapes. The light
  // comes last to lie on the window: lit gives four shapes, unlit three.
  return drawing("#1f1c1d", ...shapes, ...(lit ? [soft("#fff4cf", oval(24, 24, 3.2))] : []));
}

/**
 * Returns the bare shapes rather than a finished drawing, so that REEF_DIFFUSER_LANTERN can append
 * its light on top of the same body.
 */
const diffuser = (window: Colour) => [
  fill("#c8a473", "M12 35h24v6H12z"),
  fill("#4f8a72", "M13 31h22v4H13z"),
  fill("#5b93c4", "M14 31L9 17 18 7h12l9 10-5 14z"),
  fill(window, "M20 14h8l4 5-3 8H19l-3-8z"),
  line("#dff2ff", "M12 17l7-8"),
];

/** The fittings of the reef and the shoals. */
export const REGIONAL_PART_DRAWINGS: Record<string, Drawing> = {
  CORAL_PLANTING_MOUNT: drawing(
    "#5a3022",
    fill("#b8795a", "M5 24h38l-5 15H10z"),
    fill("#e5a183", oval(24, 23, 19, 7)),
    soft("#52271c", `${oval(14, 23, 3.2, 1.9)}${oval(24, 24.5, 3.2, 1.9)}${oval(34, 23, 3.2, 1.9)}`),
    line("#ffd7c2", "M13 31l2 5M32 34l2-4"),
  ),
  PRISM_OPTIC_BLANK: drawing(
    "#223c66",
    fill("#5d86c9", "M24 5l19 33H5z"),
    soft("#a9c6f0", "M24 14l11 19H13z"),
    line("#ffffff", "M9 36h30", 1.8),
  ),
  SILK_KELP_RIGGING: drawing(
    "#1c4a38",
    { path: "M10 41C6 14 16 7 24 7s18 7 14 34", stroke: "#1c4a38", width: 8 },
    { path: "M10 41C6 14 16 7 24 7s18 7 14 34", stroke: "#4f9a76", width: 5.5 },
    line("#b9e6cd", "M10 40C7 15 16 8 24 8s17 7 14 32"),
    fill("#d6bd89", "M5 24h38v5H5z"),
  ),
  REEF_DIFFUSER: drawing("#1f3a52", ...diffuser("#b3d9f0")),
  REEF_DIFFUSER_LANTERN: drawing("#1f3a52", ...diffuser("#d8f6fb"), soft("#fff6cf", oval(24, 20, 3.2))),
  REEF_SURVEY_OPTIC: surveyScope("#243a4a", "#c8a473", "#4f86b8", "#d8f6fb", "#4f9a76"),
  CORAL_SHADE_TRELLIS: drawing(
    "#40342a",
    fill("#c8a473", "M9 14h4v28H9zM35 14h4v28h-4z"),
    { path: "M3 8h42v9H3z", fill: "#7fc7b0", opacity: 0.8 },
    line("#e6fff6", "M10 9v7M17 9v7M24 9v7M31 9v7M38 9v7"),
    line("#4f9a76", "M11 27h26", 3),
  ),
  QUARTZ_CALIBRATION_RING: drawing(
    "#3a3260",
    fill("#b3a4dc", oval(24, 24, 18)),
    fill("#4fa39c", oval(24, 24, 12.5)),
    fill("#f3eefb", oval(24, 24, 6.5)),
    line("#f0c35a", "M24 3v7M24 38v7M3 24h7M38 24h7", 2.6),
  ),
  STARLIGHT_MOUNT: drawing(
    "#3a3260",
    fill("#a897d4", "M13 34h22l4 8H9z"),
    fill("#3f9a95", oval(24, 21, 14)),
    soft("#fbf6dc", "M24 10l2.5 8.500L35 21l-8.5 2.500L24 32l-2.5-8.500L13 21l8.5-2.500z"),
  ),
  STARLIGHT_SHOALS_OPTIC: surveyScope("#26304a", "#a897d4", "#2f5f68", "#eef6ff", "#f0c35a"),
  STARLIGHT_WAYMARK: drawing(
    "#3a3260",
    fill("#a897d4", "M21 9h5v29h-5zM13 37h22v5H13z"),
    fill("#3f9a95", "M26 13h14l4 6-4 6H26z"),
    fill("#fbf8e6", oval(23.5, 7, 3.6)),
    soft("#fff0c0", "M33 14.500l1.3 3.2 3.2 1.3-3.2 1.300L33 23.500l-1.3-3.2-3.2-1.3 3.2-1.300z"),
  ),
};
