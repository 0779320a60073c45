import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { type Point, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { STARTER_ISLAND_PLACES } from "@brindova/content/world-terrain/starter-island-features";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { resolveMapHeading } from "../../engine3d/heading";
import { t } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { waypointName } from "../../i18n/waypoint-name";
import { drawGuildShield, type Pen, square } from "../cartography/shapes";
import { placeOnWorldMap } from "../questStep";
import { type AtlasFrameBitmap, drawAtlasFrame } from "./atlas/frames";
import { type ChartPlan, drawChartStops } from "./charts";
import { drawGatheringCircuits } from "./circuits";
import {
  drawCaveGlyph,
  drawCityGlyph,
  drawExplorerGlyph,
  drawHouseGlyph,
  drawMeetingGlyph,
  drawPlayerGlyph,
  drawWaygateGlyph,
  drawWaypointGlyph,
} from "./glyphs";
import { createMapLabels, drawMapLabel, labelWidth, type MapLabels, type WrittenLabel } from "./labels";
import { drawCompassRose, drawMapGrid, drawScaleBar } from "./ornaments";
import { houseOf, landmarkName, levelRange, type MapMarkers, yourHouse } from "./pins";
import { type AtlasPlates, drawAtlasBackdrop } from "./plates";
import {
  type Card,
  drawHoveredRegion,
  drawRegionCards,
  isOnCard,
  labelOfCard,
  type RegionCardsInput,
} from "./regionCards";
import {
  houseRelation,
  isOwnHouse,
  isPeerShown,
  MAP_ROLE_ORDER,
  type MapPeer,
  type MapStructure,
  type PeerRole,
  peerMapRole,
  tagged,
} from "./relations";
import { isInView, type MapTier, mapWorldToScreen, type WorldMapView } from "./view";

export interface WorldMapPicture extends MapMarkers, Omit<RegionCardsInput, "showGroup"> {
  /** The 3D renderer draws the ground behind the map. */
  rendererActive: boolean;
  plates: AtlasPlates;
  frame: AtlasFrameBitmap | null;
  tier: MapTier;
  playerHeading?: number;
  cameraYaw?: number;
  chart: ChartPlan | null;
  activeChart?: { id: string; index: number };
  focusId: string | null;
}

interface Pass extends WorldMapPicture {
  pen: Pen;
  labels: MapLabels;
  /** Where a point of the world is on the screen, if it is close enough to be seen. */
  find(point: Point, margin: number): Point | undefined;
}

const EXPLORER_FONT = "700 11px system-ui, sans-serif";
const HOUSE_FONT = "700 10px system-ui, sans-serif";
const SMALL_FONT = "600 9.5px system-ui, sans-serif";

/** Paints everything anew, in the CSS pixels of the view. Answers where the labels stand. */
export function drawWorldMap(canvas: HTMLCanvasElement, picture: WorldMapPicture): readonly WrittenLabel[] {
  const { view, tier } = picture;
  const pen = preparePen(canvas, view);
  if (!pen) return [];
  const find = (point: Point, margin: number) => {
    const at = mapWorldToScreen(view, point.x, point.y);
    return isInView(view, at, margin) ? at : undefined;
  };
  const labels = createMapLabels(pen, view.width);
  const pass: Pass = { ...picture, pen, find, labels };
  const player = mapWorldToScreen(view, picture.player.x, picture.player.y);
  if (isInView(view, player, 0)) labels.keepClear(player.x, player.y, 24);

  drawGround(pass);
  drawMapGrid(pen, view);
  let cards: readonly Card[] = [];
  if (tier === "world") {
    if (picture.hoveredRegion) drawHoveredRegion(pen, view, picture.hoveredRegion);
    cards = drawRegionCards(pen, { ...picture, showGroup: picture.layers.group });
  }
  if (picture.landmarks.length === 0)
    for (const structure of picture.structures) drawStructure(pass, structure);
  drawLandmarks(pass);
  drawCities(pass);
  drawCaves(pass, cards);
  drawExplorers(pass);
  drawMeetingPoints(pass);
  if (picture.chart) drawChartStops(pen, view, picture.chart, picture.activeChart);
  if (tier === "region" && picture.hasCircuits) {
    drawGatheringCircuits(pen, view, picture.focusId, labels);
  }
  drawPlayerGlyph(pen, player.x, player.y, resolveMapHeading(picture.playerHeading, picture.cameraYaw));
  labels.keepOff(player.x, player.y, 34);
  const written = labels.write();
  // The land's own names give way to whoever and whatever is there.
  if (tier === "region") drawPlaceNames(pass);
  drawCompassRose(pen, view);
  drawScaleBar(pen, view);
  return [...written, ...cards.map(labelOfCard)];
}

function preparePen(canvas: HTMLCanvasElement, { width, height }: WorldMapView): Pen | null {
  const ratio = Math.min(2, window.devicePixelRatio || 1);
  const [w, h] = [Math.max(1, Math.round(width * ratio)), Math.max(1, Math.round(height * ratio))];
  if (canvas.width !== w) canvas.width = w;
  if (canvas.height !== h) canvas.height = h;
  const pen = canvas.getContext("2d");
  pen?.setTransform(ratio, 0, 0, ratio, 0, 0);
  return pen;
}

function drawGround({ pen, view, tier, rendererActive, plates, frame }: Pass): void {
  pen.clearRect(0, 0, view.width, view.height);
  if (rendererActive) return;
  pen.fillStyle = "#07243b";
  pen.fillRect(0, 0, view.width, view.height);
  drawAtlasBackdrop(pen, view, tier, plates);
  if (frame) drawAtlasFrame(pen, view, frame);
}

function drawPlaceNames({ pen, view, labels }: Pass): void {
  const write = (place: (typeof STARTER_ISLAND_PLACES)[number], isAside: boolean) => {
    const name = toldHere(place.name);
    const { x, y } = mapWorldToScreen(view, place.x, place.y);
    if (!isInView(view, { x, y }, 0, 30)) return true;
    const free = labels.findPlace(x, y + 6, labelWidth(name), isAside);
    if (!free) return false;
    drawMapLabel(
      pen,
      name,
      free.x,
      free.y - 6,
      "rgba(255, 248, 224, 0.90)",
      "italic 700 11px Georgia, serif",
    );
    drawMapLabel(pen, levelRange(place), free.x, free.y + 6, "rgba(218, 238, 224, 0.78)", SMALL_FONT);
    return true;
  };
  const hidden = STARTER_ISLAND_PLACES.filter((place) => !write(place, false));
  for (const place of hidden) write(place, true);
}

function drawStructure(pass: Pass, structure: MapStructure): void {
  const { pen, find, layers, tier, relations, labels } = pass;
  const at = find(structure, 14);
  if (!at) return;
  const { templateId } = structure;
  if (templateId === "GUILD_CHAPTERHOUSE") {
    if (layers.guild) drawGuildShield(pen, at.x, at.y, 7);
  } else if (templateId === "WAYGATE_PORTAL") {
    if (layers.waygates) drawWaygateGlyph(pen, at.x, at.y);
  } else if (layers.homes && isOwnHouse(structure, relations)) {
    drawHouseGlyph(pen, at.x, at.y, "self");
    if (tier !== "region") return;
    const place = { x: at.x, y: at.y - 12 };
    labels.ask({ of: structure, text: yourHouse(), ...place, colour: "#ffe9a8", need: "always" });
  } else if (layers.homes) {
    square(pen, at.x, at.y, 6, { fill: templateId === "MARKET_STORE" ? "#fb923c" : "#d8c28a" });
  }
}

function drawLandmarks(pass: Pass): void {
  const order = (landmark: WorldLandmark) =>
    landmark.templateId === "CABIN" ? MAP_ROLE_ORDER[houseRelation(landmark, pass.relations)] : 1;
  for (const landmark of [...pass.landmarks].sort((a, b) => order(a) - order(b))) {
    const at = pass.find(landmark, 20);
    if (at) drawLandmark(pass, landmark, at);
  }
}

function drawLandmark(pass: Pass, landmark: WorldLandmark, { x, y }: Point): void {
  const { pen, layers, tier, labels } = pass;
  switch (landmark.templateId) {
    case "CRAFT_QUARTER":
    case "PERSONAL_WAYMARK": {
      const fill = landmark.templateId === "CRAFT_QUARTER" ? "#8ff1d7" : "#f2b76f";
      square(pen, x, y, 8, { fill, stroke: "#082028", width: 1.4 });
      if (tier === "region") {
        labels.ask({
          of: landmark,
          text: landmarkName(landmark),
          x,
          y: y - 10,
          colour: "#fdf3d2",
          need: "above",
        });
      }
      return;
    }
    case "GUILD_CHAPTERHOUSE":
      drawGuildHall(pass, landmark, x, y);
      return;
    case "WAYGATE_PORTAL":
      if (layers.waygates) drawWaygateGlyph(pen, x, y);
      return;
    case "MARKET_STORE":
      if (tier === "region" && layers.homes) {
        square(pen, x, y, 7, { fill: "#fb923c", stroke: "#142026", width: 1.2 });
      }
      return;
    default:
      drawHouse(pass, landmark, x, y);
  }
}

function drawGuildHall(
  { pen, layers, tier, relations, labels }: Pass,
  hall: WorldLandmark,
  x: number,
  y: number,
) {
  const { playerGuildId, playerGuildTag } = relations;
  const isOwn =
    (playerGuildId !== undefined && hall.ownerId === playerGuildId) ||
    (Boolean(playerGuildTag) && hall.guildTag === playerGuildTag);
  if (!isOwn && !layers.guild) return;
  drawGuildShield(pen, x, y, isOwn ? 8 : 6.5);
  const place = { of: hall, x, y: y - 13 };
  if (isOwn) {
    const text = t("map.hallOf", { name: hall.ownerName }, "{{name}} Hall");
    labels.ask({ ...place, text, colour: "#bfdbfe", need: "always" });
  } else if (tier === "region") labels.ask({ ...place, text: hall.ownerName, colour: "#e2d8b6" });
}

function drawHouse(
  { pen, layers, tier, relations, labels }: Pass,
  house: WorldLandmark,
  x: number,
  y: number,
) {
  const relation = houseRelation(house, relations);
  if (!(relation === "guild" ? layers.guild : layers.homes)) return;
  if (relation === "other" && tier === "world") return;
  drawHouseGlyph(pen, x, y, relation, tier === "world" ? 0.88 : 1);
  if (relation === "self") {
    labels.ask({ of: house, text: yourHouse(), x, y: y - 13, colour: "#ffe9a8", need: "always" });
  } else if (relation === "guild" && tier === "region") {
    const text = houseOf(tagged(house.guildTag, house.ownerName));
    labels.ask({ of: house, text, x, y: y - 12, colour: "#bfdbfe", font: HOUSE_FONT });
  }
}

function drawCities({ pen, find, cities, labels }: Pass): void {
  for (const city of cities) {
    const at = find(city, 30);
    if (!at) continue;
    drawCityGlyph(pen, at.x, at.y);
    const text = `${city.name} (${city.citizenCount})`;
    labels.ask({ of: city, text, x: at.x, y: at.y - 12, colour: "#fff3c4", font: EXPLORER_FONT });
  }
}

interface CaveGroup<Cave> extends Point {
  first: Cave;
  count: number;
}

/** Points of the screen that would cover each other, as one each. */
export function groupCaves<Cave extends Point>(caves: readonly Cave[], radius: number): CaveGroup<Cave>[] {
  const groups: CaveGroup<Cave>[] = [];
  for (const cave of caves) {
    const { x, y } = cave;
    const group = groups.find((other) => Math.hypot(other.x - x, other.y - y) < radius);
    if (!group) {
      groups.push({ x, y, first: cave, count: 1 });
      continue;
    }
    group.count++;
    group.x += (x - group.x) / group.count;
    group.y += (y - group.y) / group.count;
  }
  return groups;
}

/** Leaves out what would hide the name of a region. */
function drawCaves(pass: Pass, cards: readonly Card[]): void {
  const { pen, view, find, tier, labels, questGuidance } = pass;
  const seen = SEA_CAVE_ENTRANCES.flatMap((cave) => {
    const at = find(cave, 20);
    return at && !isOnCard(at, cards) ? { ...at, cave } : [];
  });
  const isNamed = tier === "region" && view.spanX < WORLD_DIMENSIONS.width * 0.25;
  for (const { x, y, first, count } of groupCaves(seen, tier === "world" ? 22 : 10)) {
    drawCaveGlyph(pen, x, y, count);
    labels.keepOff(x, y, 14);
    // The cave that a story leads to is named by the story.
    const { name } = first.cave;
    if (count > 1 || !isNamed || name === questGuidance?.label) continue;
    labels.ask({
      of: first.cave,
      text: toldHere(name),
      x,
      y: y - 11,
      colour: "#f2dfaa",
      font: SMALL_FONT,
      need: "above",
    });
  }
}

function drawExplorers(pass: Pass): void {
  const { pen, find, peers, relations, layers } = pass;
  const explorers = peers
    .map((peer) => ({ peer, role: peerMapRole(peer, relations) }))
    .filter(({ role }) => isPeerShown(role, layers))
    .sort((a, b) => MAP_ROLE_ORDER[a.role] - MAP_ROLE_ORDER[b.role]);
  for (const { peer, role } of explorers) {
    const at = find(peer, 20);
    if (!at) continue;
    drawExplorerGlyph(pen, at.x, at.y, role);
    pass.labels.keepOff(at.x, at.y, 12);
    labelExplorer(pass, peer, role, at);
  }
}

function labelExplorer({ labels, tier }: Pass, peer: MapPeer, role: PeerRole, { x, y }: Point): void {
  const name = peer.name || peer.username;
  if (!name) return;
  const place = { of: peer, x, y: y - 12 };
  if (role === "leader") {
    const star = { text: `★ ${name}`, colour: "#fef08a", font: EXPLORER_FONT };
    labels.ask({ ...place, ...star, y: y - 13, need: "always" });
  } else if (role === "group") labels.ask({ ...place, text: name, colour: "#a7f3d0", need: "always" });
  else if (role === "guild") labels.ask({ ...place, text: tagged(peer.guildTag, name), colour: "#bfdbfe" });
  else if (role === "friend" && tier === "region") {
    labels.ask({ ...place, text: name, y: y - 10, colour: "#99f6e4", font: SMALL_FONT, need: "above" });
  }
}

function drawMeetingPoints(pass: Pass): void {
  const { pen, view, player, layers, groupWaypoint, companionMeeting, questGuidance, labels } = pass;
  const here = mapWorldToScreen(view, player.x, player.y);
  const name = (of: object, text: string, { x, y }: Point, colour: string, above = 14) =>
    labels.ask({ of, text, x, y: y - above, colour, font: EXPLORER_FONT, need: "always" });
  const goal = questGuidance && placeOnWorldMap(questGuidance);
  if (goal) {
    const at = mapWorldToScreen(view, goal.x, goal.y);
    drawWaypointGlyph(pen, here, at);
    name(questGuidance, toldHere(questGuidance.label), at, "#ffe4a3");
  }
  if (layers.group && groupWaypoint) {
    const at = mapWorldToScreen(view, groupWaypoint.x, groupWaypoint.y);
    drawWaypointGlyph(pen, here, at);
    name(groupWaypoint, `◆ ${waypointName(t, groupWaypoint)}`, at, "#fde68a");
  }
  if (companionMeeting) {
    const at = mapWorldToScreen(view, companionMeeting.x, companionMeeting.y);
    drawMeetingGlyph(pen, at.x, at.y);
    name(companionMeeting, toldHere(companionMeeting.name), at, "#c7f6e8", 13);
  }
}
