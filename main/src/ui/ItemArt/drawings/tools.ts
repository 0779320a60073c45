/*
 * Holds two tables of pictures, hand tools and carried gear, each from item id to shapes painted
 * in list order. Six tools start with the same handle and grain and then add a head that covers
 * the upper end. These shapes and the pack drawing are single values shared between entries, so
 * they must not be changed in place. The fills steel, brass, glow and glass name gradients, which
 * must exist under the picture name that DrawingGroup receives.
 */
import { type Drawing, drawing, fill, line, oval, soft } from "../shapes";

/**
 * Outlines every tool but WATERING_CAN; the gear further down brings its own outlines.
 */
const EDGE = "#3b2a20";
/**
 * Runs from the lower left to an end between 32,11 and 36,15. A head has to cover that end, or the
 * bare tip shows. The chisel and the scythe have handles of their own and do not follow a change
 * here.
 */
const HANDLE = "M8 37L32 11l4 4L12 41c-3 2-6-1-4-4z";
const handle = fill("#a3703f", HANDLE);
/**
 * Lies within the handle, from 12,36 to 29,19, and must follow it in a list or the handle would
 * cover it. If HANDLE moves, this line has to move too.
 */
const grain = line("#d9a873", "M12 36l17-19");

/** Tools for the hands. */
export const TOOL_DRAWINGS: Record<string, Drawing> = {
  STONE_HATCHET: drawing(
    EDGE,
    handle,
    grain,
    fill("#8c9a9b", "M21 9c6-4 13-3 19 3 2 6 2 12-1 17-2-7-6-11-12-12-5 0-8-4-6-8z"),
    line("#dbe5df", "M25 10c5-2 9 0 12 4"),
    line("#e2c893", "M25 13l8 8M28 11l7 8", 2),
  ),
  IRON_AXE: drawing(
    EDGE,
    handle,
    grain,
    fill("steel", "M24 6c9-3 17 3 18 13-1 5-4 9-8 11 0-8-5-13-14-13 0-4 1-8 4-11z"),
    fill("brass", "M27 13l7 7-4 4-7-7z"),
    line("#f6fbfb", "M41 17c0 5-2 8-5 11"),
  ),
  STONE_CHISEL: drawing(
    EDGE,
    fill("#a3703f", "M7 37l11-12 6 6-11 12c-4 3-9-2-6-6z"),
    fill("brass", "M17 24l4-4 7 7-4 4z"),
    fill("steel", "M22 20L36 6l6 6-14 14z"),
    line("#ffffff", "M36 8l4 4M25 20l10-10"),
    line("#d9a873", "M11 37l8-8"),
  ),
  BUILD_MALLET: drawing(
    EDGE,
    handle,
    grain,
    fill("#c2925a", "M16 13L28 3l13 15-12 10z"),
    fill("#805531", "M16 13l4-3 13 15-4 3zM25 6l3-3 13 15-4 3z"),
    line("#f0cd96", "M25 12l6 7"),
  ),
  FARMING_HOE: drawing(
    EDGE,
    handle,
    grain,
    fill("steel", "M28 7l12 3 3 5-4 13-6-3 2-10-8-2z"),
    line("#f6fbfb", "M40 15l-3 11"),
  ),
  WATERING_CAN: drawing(
    "#153f42",
    { path: "M18 16c2-9 15-9 17 1", stroke: "#cfa052", width: 3.2 },
    fill("#3f9a95", "M13 17h20l3 24H11z"),
    fill("#2d7773", "M13 25L4 15l3-3 9 7z"),
    fill("brass", "M2 16l6-7 3 3-6 7z"),
    fill("#8fd6cd", "M18 23h9l1 9H17z"),
    line("#c9f3ea", "M15 20h16"),
  ),
  HARVEST_SCYTHE: drawing(
    EDGE,
    fill("#a3703f", "M20 42L30 8l5 1-10 34z"),
    fill("steel", "M33 7C20 2 9 8 4 21c8-7 17-9 28-7z"),
    line("#ffffff", "M6 18c6-7 14-11 25-8"),
    line("#805531", "M24 28l7 3", 3),
  ),
  OAK_MALLET: drawing(
    EDGE,
    handle,
    grain,
    fill("#b9854c", "M15 15C17 7 24 3 30 5c7 2 12 9 10 15-3 8-10 11-15 7z"),
    fill("#e2b64f", "M22 8l4-3 12 17-4 4z"),
    line("#f6dfa6", "M19 14c2-3 3-4 5-5M27 9l9 13"),
  ),
  SEASTEEL_PICK: drawing(
    EDGE,
    handle,
    grain,
    fill("steel", "M11 9c12-5 24 2 31 19l-3 3C33 20 25 14 11 13z"),
    line("#f6fbfb", "M14 10c11-2 20 4 26 17"),
    fill("#c69b58", "M27 11l7 8-4 4-7-8z"),
  ),
};

/**
 * One drawing serves four ids, the pouch, the satchel and both packs, so an edit shows in all of
 * them and their pictures cannot be told apart. The strap comes first, so that the body hides its
 * ends at height 11.
 */
const PACK = drawing(
  "#2b2a1d",
  { path: "M19 11c0-6 10-6 10 0", stroke: "#7a5433", width: 3 },
  fill("#5f7f59", "M11 20c0-8 4-11 13-11s13 3 13 11v20H11z"),
  fill("#8a5f3b", "M11 20c0-8 4-11 13-11s13 3 13 11v6c-8 4-18 4-26 0z"),
  fill("#4a6748", "M11 35h26v6H11z"),
  fill("brass", "M16 24h5v6h-5zM27 24h5v6h-5z"),
  line("#c69a6c", "M14 18c2-5 5-6 9-6"),
);

/** Lanterns, packs and glasses. */
export const GEAR_DRAWINGS: Record<string, Drawing> = {
  CAMP_LANTERN: drawing(
    "#3a2a18",
    soft("glow", oval(24, 25, 22)),
    { path: "M17 11c0-8 14-8 14 0", stroke: "#855f23", width: 2 },
    fill("#ffdf8e", "M15 17h18l2 17H13z"),
    fill("brass", "M17 10h14l4 7H13zM12 34h24v6H12z"),
    fill("#ef8b3a", "M24 20c4 5 5 7 4 10-2 3-6 3-8 0-1-3 1-5 4-10z"),
    line("#fffbe0", "M24 26l1 4M17 19l-1 12"),
  ),
  DRIFTWOOD_POUCH: PACK,
  ROPE_SATCHEL: PACK,
  SEAFARER_PACK: PACK,
  WAYFARER_TRUNK_PACK: PACK,
  SPYGLASS: drawing(
    "#3a2a18",
    fill("brass", "M5 35l6-6 8 8-6 6z"),
    fill("#4a3a2f", "M11 28l11-11 9 9-11 11z"),
    fill("brass", "M21 17L33 5l10 10-12 12z"),
    fill("#6cc9c0", "M32 6l3-2 9 9-2 3z"),
    line("#fff3cf", "M25 17l8-8M9 34l4-4"),
  ),
  WAYFARER_LANTERN: drawing(
    "#38241a",
    soft("#ffe89c", oval(24, 26, 14), 0.35),
    { path: "M18 11c0-7 12-7 12 0", stroke: "#6d4a2f", width: 2 },
    fill("glow", "M16 17h16l3 17H13z"),
    fill("#7a5433", "M16 10h16l3 7H13zM12 34h24v6H12z"),
    fill("#ffe9ac", "M24 20c4 5 4 7 3 10-1 2-5 2-6 0-1-3 0-5 3-10z"),
    line("#fff6d4", "M18 19l-1 12M31 19l1 12"),
  ),
  PRISM_SPYGLASS: drawing(
    "#33291c",
    fill("#c99a4a", "M7 35l14-14 8 8-14 14c-4 3-11-4-8-8z"),
    fill("#a87a32", "M19 19l9-9 12 12-9 9z"),
    fill("glass", "M27 10c4-4 8-5 11-2 4 3 3 9-1 13z"),
    line("#ffffff", "M31 11c2-2 4-2 5-1"),
    line("#f6dfa6", "M12 35l9-9"),
  ),
};
