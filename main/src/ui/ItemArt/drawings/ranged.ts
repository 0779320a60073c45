/*
 * Holds the pictures of a bow, an arrow and a knife as shapes listed from back to front, in hex
 * colours that need no gradient.
 */
import { type Drawing, drawing, fill, line } from "../shapes";

/**
 * Outlines all three, and also edges the bow stave and arrow shaft. These are strokes, which have
 * no outline, so each path is drawn twice: 6.4 wide in this colour, then 4 in wood, leaves 1.2 on
 * either side.
 */
const EDGE = "#3b2a20";

/** What is shot and thrown. */
export const RANGED_DRAWINGS: Record<string, Drawing> = {
  VUROZORE_BOW: drawing(
    EDGE,
    line("#efe3c4", "M8 41L41 8", 1.4),
    { path: "M8 41C31 42 42 31 41 8", stroke: EDGE, width: 6.4 },
    { path: "M8 41C31 42 42 31 41 8", stroke: "#a3703f", width: 4 },
    line("#d9a873", "M13 40C31 39 39 31 39 14"),
    fill("#6d4328", "M28 35l7-7 4 3-7 7z"),
  ),
  COAST_ARROW: drawing(
    EDGE,
    { path: "M9 39L35 13", stroke: EDGE, width: 4.6 },
    { path: "M9 39L35 13", stroke: "#c2925a", width: 2.6 },
    fill("#b9c6c8", "M43 5L37 21l-10-10z"),
    fill("#5e9f9b", "M12 27l8 1-9 9-7 1z"),
    fill("#8fd6cd", "M21 36l-1-8-9 9-1 7z"),
    line("#f6fbfb", "M40 8l-9 4"),
  ),
  THROWING_KNIFE: drawing(
    EDGE,
    fill("#b9c6c8", "M20 24L42 6c1 9-4 19-14 26z"),
    fill("#cfa052", "M16 22l14 13-3 3-14-13z"),
    fill("#6d4328", "M17 28l6 6L11 44l-6-6z"),
    line("#ffffff", "M40 10L26 24"),
    line("#a3703f", "M10 38l4 4M14 34l4 4", 2),
  ),
};
