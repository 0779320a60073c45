/*
 * Draws the regions' cards on the world map, and a dashed frame around the region under the
 * pointer. `drawRegionCards` places a card at the middle of each region in view; `drawCard`
 * settles both lines of text first, because their measured width decides the size of the box. The
 * colours tell hovered, present, open and locked regions apart. The pen is shared and keeps its
 * settings, so each step sets the font and fill that it needs.
 */
import { canAccessRegion, regionProgression } from "@brindova/content/region-progression";
import { WORLD_GEOGRAPHY } from "@brindova/content/world-geography/coast";
import type { Region } from "@brindova/content/world-geography/regions";
import type { Translate } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import { type Pen, paint } from "../cartography/shapes";
import { regionMapBounds } from "./regionBounds";
import type { RegionCount } from "./relations";
import { isInView, mapWorldToScreen, type WorldMapView } from "./view";

const TITLE_FONT = "700 12px system-ui, sans-serif";
const LINE_FONT = "600 10px system-ui, sans-serif";
const HEIGHT = 38;

export interface RegionCardsInput {
  view: WorldMapView;
  hoveredRegion: string | null;
  playerRegion: string;
  characterLevel: number;
  /**
   * A region without an entry has nobody to show.
   */
  counts: Readonly<Partial<Record<string, RegionCount>>>;
  showGroup: boolean;
  t: Translate;
}

/** The frame around the region that the pointer is on. */
export function drawHoveredRegion(pen: Pen, view: WorldMapView, region: string): void {
  const { minX, minY, maxX, maxY } = regionMapBounds(region);
  const from = mapWorldToScreen(view, minX, minY);
  const to = mapWorldToScreen(view, maxX, maxY);
  const [width, height] = [to.x - from.x, to.y - from.y];
  // On a map zoomed far out the frame would be too small to be of use, so sides of 20 pixels or
  // less draw nothing.
  if (width <= 20 || height <= 20) return;
  pen.beginPath();
  pen.roundRect(from.x, from.y, width, height, 14);
  pen.setLineDash([7, 5]);
  paint(pen, { fill: "rgba(255, 240, 184, 0.08)", stroke: "rgba(255, 232, 160, 0.72)", width: 2 });
  // The dash pattern stays on the pen, and later strokes would be dashed too if it were not
  // cleared.
  pen.setLineDash([]);
}

export function drawRegionCards(pen: Pen, input: RegionCardsInput): void {
  for (const region of WORLD_GEOGRAPHY.regions) {
    const { centerX, centerY } = regionMapBounds(region.id);
    const centre = mapWorldToScreen(input.view, centerX, centerY);
    if (isInView(input.view, centre, 140, 40)) drawCard(pen, centre.x, centre.y, region, input);
  }
}

/**
 * `x` and `y` are the middle of the card; the box and both baselines are set out from there.
 */
function drawCard(pen: Pen, x: number, y: number, { id, name }: Region, input: RegionCardsInput): void {
  const { minLevel } = regionProgression(id);
  const isOpen = canAccessRegion(id, input.characterLevel);
  const isHovered = input.hoveredRegion === id;
  const isHere = input.playerRegion === id;
  const title = `${regionName(input.t, id, name)} · Lv ${minLevel}+`;
  const tags = regionTags(isHere, input.counts[id], input.showGroup);
  // People come before advice: any tag takes the place of the invitation or the required level.
  const line = tags || (isOpen ? "Click to explore" : `Requires Lv ${minLevel}`);
  // The wider line decides, plus 11 pixels on either side: lines of 100.2 and 80 give 101 + 22 =
  // 123.
  const width = Math.ceil(Math.max(measure(pen, title, TITLE_FONT), measure(pen, line, LINE_FONT))) + 22;

  pen.beginPath();
  pen.roundRect(x - width / 2, y - HEIGHT / 2, width, HEIGHT, 9);
  paint(pen, { ...cardInk(isHovered, isHere, isOpen), width: isHovered || isHere ? 2 : 1.1 });
  pen.textAlign = "center";
  pen.textBaseline = "alphabetic";
  pen.font = TITLE_FONT;
  pen.fillStyle = isOpen ? "#fdf3d2" : "#f2c4ba";
  pen.fillText(title, x, y - 3);
  pen.font = LINE_FONT;
  pen.fillStyle = tags ? "#9ef0d2" : "#b7d8d0";
  pen.fillText(line, x, y + 11);
}

/**
 * Zero and missing counts drop out: present, with 2 of the group and 0 of the guild, gives "★ You
 * ◆ 2". If nothing applies the text is empty, which `drawCard` takes as having no tags.
 */
export function regionTags(isHere: boolean, count: RegionCount | undefined, showGroup: boolean): string {
  const tags = [
    isHere && "★ You",
    showGroup && count?.group ? `◆ ${count.group}` : "",
    count?.guild ? `⚑ ${count.guild}` : "",
  ];
  return tags.filter(Boolean).join("  ");
}

/**
 * Leaves its font on the pen, so the caller must set the font again before writing.
 */
function measure(pen: Pen, text: string, font: string): number {
  pen.font = font;
  return pen.measureText(text).width;
}

/**
 * Hovering outranks presence, and both outrank access; whether such a region is open then shows
 * only in the title's colour.
 */
function cardInk(isHovered: boolean, isHere: boolean, isOpen: boolean): { fill: string; stroke: string } {
  const open = isOpen ? "rgba(222, 198, 138, 0.72)" : "rgba(186, 120, 110, 0.68)";
  if (isHovered) return { fill: "rgba(24, 68, 78, 0.94)", stroke: "#ffe7a3" };
  if (isHere) return { fill: "rgba(14, 54, 62, 0.88)", stroke: "#7ef2d4" };
  return { fill: "rgba(7, 22, 30, 0.82)", stroke: open };
}
