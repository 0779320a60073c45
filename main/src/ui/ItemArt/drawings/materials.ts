/*
 * Holds the pictures of raw and refined materials as a table from item id to shapes. Each list
 * runs from back to front, because DrawingGroup paints in that order: bodies first, then lighter
 * faces, with thin highlights towards the end. Fills are hex colours except for one shape of
 * VUDADOROV, whose fill named glass becomes a reference to a gradient. That gradient has to exist
 * under the picture name given to DrawingGroup, or the shape stays unfilled.
 */
import { type Drawing, drawing, fill, line, oval, soft } from "../shapes";

/**
 * The outline is the stroke of every shape that sets none itself. This one serves four drawings,
 * VUROZORE, SEASONED_PLANK, TURNED_HANDLE and COASTAL_LAUNCH, so a change shows in all of them.
 */
const WOOD_EDGE = "#4a2d1c";
/**
 * Used by SHORESTONE, where the order of the stones matters: the upper one is painted after the
 * two below, so it seems to rest on them, and the light faces follow once all three are in place.
 */
const STONE_EDGE = "#33424a";
/**
 * Used by VUDADOROV alone. TEMPERED_SEA_GLASS and REFRACTING_LENS write outlines of their own, so
 * a change here does not reach them.
 */
const GLASS_EDGE = "#174a50";
/**
 * Shared by COASTAL_FIBER, REEDFIBER and REEDBINDING. The coil of the last is one path of two
 * nested ovals, 16 by 14 and 6 by 5; the even-odd rule in DrawingGroup leaves the inner one open.
 */
const REED_EDGE = "#4c4a22";

/** Raw and refined materials. */
export const MATERIAL_DRAWINGS: Record<string, Drawing> = {
  VUROZORE: drawing(
    WOOD_EDGE,
    fill("#8d5f3b", "M8 12l5-5 27 25-5 6z"),
    fill("#e3bf8a", oval(10.5, 9.7, 4.6)),
    fill("#a3703f", "M40 13l-5-6L8 32l5 6z"),
    fill("#edcf9c", oval(37.7, 9.8, 4.8)),
    line("#b98a57", `${oval(37.7, 9.8, 2.2)}${oval(10.5, 9.7, 2)}`),
    line("#d9a873", "M31 17L14 33M16 17l6 5M28 28l6 6"),
  ),
  SHORESTONE: drawing(
    STONE_EDGE,
    fill("#76878c", "M6 36l3-12 10-5 8 6 2 12-9 5H9z"),
    fill("#8b9ca0", "M22 40l2-13 9-5 9 7 1 9-7 5H25z"),
    fill("#a9b8b9", "M15 22l6-13 10-1 6 9-6 9-10 2z"),
    soft("#d5dfdb", "M21 11l9-1 4 6-8 3z"),
    soft("#c3cfcd", "M11 25l8-4 6 5-7 3zM26 29l7-5 7 5-8 3z"),
    line("#eef3ec", "M22 12l8-1M12 26l6-3"),
  ),
  VUDADOROV: drawing(
    GLASS_EDGE,
    fill("#7fcdb8", "M8 33c0-6 5-9 10-8s8 6 5 11-15 5-15-3z"),
    fill("#a7dccb", "M28 35c0-5 4-8 8-7s7 6 4 10-12 3-12-3z"),
    fill("glass", "M13 20c1-8 9-13 17-11s11 9 7 16-12 7-17 5-8-5-7-10z"),
    line("#ffffff", "M18 17c2-4 6-5 9-5M12 31c1-2 3-3 4-3M32 33l2-2"),
  ),
  COASTAL_FIBER: drawing(
    REED_EDGE,
    fill("#e2d39a", "M17 42L12 12l3-1 6 31zM22 42V8h3v34zM27 42l7-30 3 1-6 29z"),
    fill("#7ea25c", "M20 26C12 24 8 19 7 13c7 2 12 6 13 13zM28 24c7-2 11-7 12-13-7 2-11 6-12 13z"),
    fill("#f1e6b8", `${oval(13.5, 9, 2.4, 4)}${oval(23.5, 6.8, 2.4, 3.6)}${oval(36, 9.5, 2.4, 4)}`),
    fill("#8a5a37", "M16 30h16l1 5H17z"),
    line("#c08a5c", "M17 32h15"),
  ),
  SEASONED_PLANK: drawing(
    WOOD_EDGE,
    fill("#9a6a3e", "M5 33L36 8l7 6v5L12 44l-7-6z"),
    fill("#d3a269", "M5 33L36 8l7 6-31 25z"),
    line("#f0cd96", "M11 33L36 13M17 34l20-16"),
    line("#a87542", "M9 32l8-6M28 20l5-4"),
  ),
  TURNED_HANDLE: drawing(
    WOOD_EDGE,
    fill("#b27b48", "M7 37l24-25 5 5-24 25c-3 2-7-2-5-5z"),
    fill("#8a5a34", "M31 9l8 8-4 4-8-8z"),
    fill("#d9a869", "M34 7l4-2 5 5-2 4z"),
    fill("#8a5a34", "M16 25l7 7-3 3-7-7z"),
    line("#f0cd96", "M11 36l4-4M24 22l6-6"),
  ),
  KILN_BRICK: drawing(
    "#5f2a1a",
    fill("#c96a3c", "M6 22l24-6v13L6 36z"),
    fill("#a9522f", "M30 16l12 5v13l-12-5z"),
    fill("#ea9a62", "M6 22l12-6 24 5-12 6z"),
    line("#ffd0a0", "M10 26l15-4M10 31l10-3M33 22l6 3"),
  ),
  TEMPERED_SEA_GLASS: drawing(
    "#1d4b3c",
    fill("#4ba183", "M8 20l10-9 20 3 4 16-12 9-19-4z"),
    fill("#b7ead2", "M8 20l10-9 20 3-11 9z"),
    fill("#2f7c64", "M27 23l11-9 4 16-12 9z"),
    line("#f0fff8", "M13 19l7-5M13 25l3 7"),
  ),
  REFRACTING_LENS: drawing(
    "#2b3437",
    fill("#3d4a4e", "M9 30C7 19 15 8 26 7s16 8 14 19-12 17-20 16-10-5-11-12z"),
    fill("#d5a950", "M12 29c-1-9 5-18 14-19s12 7 11 16-10 14-16 13-8-4-9-10z"),
    fill("#5ec0b8", "M15 29c-1-7 4-15 11-16s9 6 8 13-8 11-12 10-6-3-7-7z"),
    line("#ffffff", "M19 27c0-5 3-9 6-10M29 29l2-4"),
  ),
  COASTAL_LAUNCH: drawing(
    WOOD_EDGE,
    fill("#94623a", "M4 24h40c-2 9-8 14-16 14H16C9 38 5 32 4 24z"),
    fill("#c99a62", "M4 24c8-5 32-5 40 0-9 4-31 4-40 0z"),
    line("#3aa39a", "M8 33c9 3 23 3 32 0", 2.2),
    line("#f0cd96", "M16 25v8M24 26v8M32 25v8"),
  ),
  REEDFIBER: drawing(
    REED_EDGE,
    fill("#96a455", "M14 42L10 9l4-1 5 34zM22 42V6h4v36zM28 42l6-33 4 1-5 32z"),
    fill("#b8c56c", "M15 24C9 21 6 17 5 12c6 1 10 6 10 12zM30 20c1-7 6-11 12-12-1 6-5 11-12 12z"),
    fill("#d6bd89", "M13 29h21l-1 5H14z"),
    line("#f3e2b8", "M14 31h19"),
  ),
  REEDBINDING: drawing(
    REED_EDGE,
    fill("#5d6230", `${oval(23, 24, 16, 14)}${oval(23, 24, 6, 5)}`),
    line("#8b9347", oval(23, 24, 11, 9.5), 7),
    line("#d9dd9a", `${oval(23, 24, 13.5, 11.8)}${oval(23, 24, 8.5, 7.2)}`, 1.1),
    line("#8b9347", "M35 32c4 2 6 5 6 10", 4),
    line("#d9dd9a", "M36 33c3 2 5 5 5 8", 1),
  ),
  SEACLAY: drawing(
    "#59301f",
    fill("#b56a4a", "M6 33c-1-9 6-13 12-17s14-6 20 1 7 15 2 21-31 6-34-5z"),
    soft("#cf8b69", "M13 25c4-6 12-9 19-8-5 2-12 4-19 8z"),
    line("#edb595", "M13 32c5-2 9-2 13 0M28 24c3-1 6 0 8 2"),
  ),
};
