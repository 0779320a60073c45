/*
 * Draws a card for each region in view, with its name, its lowest level and one line of news, and
 * a frame around the region under the pointer. Cards are written and measured first, then placed
 * one after another so that later ones avoid earlier ones, and only then painted. The list that
 * comes back holds the final places, which the press test and the labels rely on.
 */
import { canAccessRegion, regionProgression } from "@brindova/content/region-progression";
import { WORLD_GEOGRAPHY } from "@brindova/content/world-geography/coast";
import type { Region } from "@brindova/content/world-geography/regions";
import type { Point } from "@brindova/content/world-geography/units";
import type { Translate } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import { isByTouch } from "../../page/isByTouch";
import { type Pen, paint } from "../cartography/shapes";
import type { WrittenLabel } from "./labels";
import { regionMapBounds } from "./regionBounds";
import type { RegionCount } from "./relations";
import { isInView, mapWorldToScreen, type WorldMapView } from "./view";

const TITLE_FONT = "700 12px system-ui, sans-serif";
const LINE_FONT = "600 10px system-ui, sans-serif";
/**
 * Shared by painting, by the press test and by the search for room, so cards of another height
 * need only this changed.
 */
const HEIGHT = 38;

export interface RegionCardsInput {
  view: WorldMapView;
  player: Point;
  hoveredRegion: string | null;
  playerRegion: string;
  characterLevel: number;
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
  // A region this small on the screen gets no frame.
  if (width <= 20 || height <= 20) return;
  pen.beginPath();
  pen.roundRect(from.x, from.y, width, height, 14);
  pen.setLineDash([7, 5]);
  paint(pen, { fill: "rgba(255, 240, 184, 0.08)", stroke: "rgba(255, 232, 160, 0.72)", width: 2 });
  // The pen is shared, so without this reset later strokes would be dashed too.
  pen.setLineDash([]);
}

/**
 * x and y are the middle of the card after it was moved, not the middle of the region.
 */
export interface Card {
  x: number;
  y: number;
  width: number;
  region: Region;
  title: string;
  tags: string;
  line: string;
  isOpen: boolean;
}

export function drawRegionCards(pen: Pen, input: RegionCardsInput): readonly Card[] {
  const cards: Card[] = [];
  const player = mapWorldToScreen(input.view, input.player.x, input.player.y);
  // The player's own mark counts as a card 40 wide, so the cards keep clear of it.
  const you = { ...player, width: 40 };
  for (const region of WORLD_GEOGRAPHY.regions) {
    const { centerX, centerY } = regionMapBounds(region.id);
    const centre = mapWorldToScreen(input.view, centerX, centerY);
    // The margins let in a card whose middle is just off the screen but whose edge may still show.
    if (!isInView(input.view, centre, 140, 40)) continue;
    const card = { ...centre, ...writeCard(pen, region, input) };
    // Only cards already placed are avoided, so the order of the regions decides which one keeps
    // its place.
    cards.push({ ...card, ...findRoom(card, [you, ...cards], input.view) });
  }
  for (const card of cards) drawCard(pen, card, input);
  return cards;
}

export function isOnCard({ x, y }: { x: number; y: number }, cards: readonly Card[]): boolean {
  // A margin of 6 pixels around the card counts as well: up and down that makes 19 + 6 = 25 from
  // the middle.
  return cards.some(
    (card) => Math.abs(card.x - x) < card.width / 2 + 6 && Math.abs(card.y - y) < HEIGHT / 2 + 6,
  );
}

/** A press on a card means its region, also where the card had to move away from it. */
export function labelOfCard({ region, x, y, width }: Card): WrittenLabel {
  return { of: region, x, y, width, height: HEIGHT };
}

function writeCard(pen: Pen, region: Region, input: RegionCardsInput): Omit<Card, "x" | "y"> {
  const { id, name } = region;
  const { t } = input;
  const { minLevel } = regionProgression(id);
  const isOpen = canAccessRegion(id, input.characterLevel);
  const title = `${regionName(t, id, name)} · ${t("vitals.levelShort", { level: `${minLevel}+` }, "Lv {{level}}")}`;
  const tags = regionTags(t, input.playerRegion === id, input.counts[id], input.showGroup);
  const invitation = isByTouch()
    ? t("map.exploreByTouch", {}, "Tap to explore")
    : t("map.explore", {}, "Click to explore");
  // Tags push out the invitation and even the required level; a closed region with tags then shows
  // it is closed by its colours alone.
  const line =
    tags || (isOpen ? invitation : t("map.needsLevel", { level: minLevel }, "Requires Lv {{level}}"));
  // Each line is measured in the font it is painted with. Widths of 120.4 and 90 give 121 + 22 =
  // 143, which leaves 11 pixels or a little more on either side.
  const width = Math.ceil(Math.max(measure(pen, title, TITLE_FONT), measure(pen, line, LINE_FONT))) + 22;
  return { region, title, tags, line, isOpen, width };
}

/** On a narrow screen the regions lie closer together than their cards: those that follow move out of the way. */
export function findRoom(
  card: { x: number; y: number; width: number },
  others: readonly { x: number; y: number; width: number }[],
  view: { width: number },
): { x: number; y: number } {
  // Only a card whose region has its middle on the screen is held inside the edges; the others
  // slide out with their region.
  const isSeen = card.x >= 0 && card.x <= view.width;
  // On a screen narrower than the card the right limit would fall below half its width, so it
  // stops there.
  const most = Math.max(card.width / 2, view.width - card.width / 2 - 4);
  const x = isSeen ? Math.min(most, Math.max(card.width / 2 + 4, card.x)) : card.x;
  // Side by side is fine once the middles are half of both widths apart; above each other they
  // need 40 pixels.
  const covers = (y: number) =>
    others.some(
      (other) => Math.abs(other.x - x) < (other.width + card.width) / 2 && Math.abs(other.y - y) < HEIGHT + 2,
    );
  // Tries places two pixels further each time, below before above, so a tie goes downward. Cards
  // move only up and down here; x is already settled.
  for (let away = 0; away < 200; away += 2) {
    if (!covers(card.y + away)) return { x, y: card.y + away };
    if (!covers(card.y - away)) return { x, y: card.y - away };
  }
  // With nothing free within 198 pixels the card stays at its own height and overlaps.
  return { x, y: card.y };
}

function drawCard(
  pen: Pen,
  { x, y, width, region, title, tags, line, isOpen }: Card,
  input: RegionCardsInput,
) {
  const isHovered = input.hoveredRegion === region.id;
  const isHere = input.playerRegion === region.id;
  pen.beginPath();
  pen.roundRect(x - width / 2, y - HEIGHT / 2, width, HEIGHT, 9);
  // Hover or the player's presence thickens the border as well as changing the colours.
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

function regionTags(
  t: Translate,
  isHere: boolean,
  count: RegionCount | undefined,
  showGroup: boolean,
): string {
  // A count that is missing or 0 leaves no tag. The group's count also needs showGroup, the
  // guild's does not. The player and two group members give "★ You  ◆ 2".
  const tags = [
    isHere && `★ ${t("map.you", {}, "You")}`,
    showGroup && count?.group ? `◆ ${count.group}` : "",
    count?.guild ? `⚑ ${count.guild}` : "",
  ];
  return tags.filter(Boolean).join("  ");
}

function measure(pen: Pen, text: string, font: string): number {
  // The font stays set on the pen, so whoever writes next must set its own, as drawCard does.
  pen.font = font;
  return pen.measureText(text).width;
}

/**
 * Hover comes before the player's presence, and that before open or closed, which shows only in
 * the border of a card that is neither.
 */
function cardInk(isHovered: boolean, isHere: boolean, isOpen: boolean): { fill: string; stroke: string } {
  const open = isOpen ? "rgba(222, 198, 138, 0.72)" : "rgba(186, 120, 110, 0.68)";
  if (isHovered) return { fill: "rgba(24, 68, 78, 0.94)", stroke: "#ffe7a3" };
  if (isHere) return { fill: "rgba(14, 54, 62, 0.88)", stroke: "#7ef2d4" };
  return { fill: "rgba(7, 22, 30, 0.82)", stroke: open };
}
