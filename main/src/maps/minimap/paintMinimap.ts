/*
 * Draws one full picture of the map with a pen whose units are map pixels. In a labyrinth the
 * chart takes over entirely; otherwise the terrain is laid down first, then places, the search
 * area, structures, peers, the waypoint and last the player's arrow, so that later marks cover
 * earlier ones. World positions of marks become pixels through radarMarker, which also tells
 * whether one lies in range or needs an arrow on the rim. Nothing is kept between calls.
 */
import { BREAKER_STATIONS } from "@brindova/content/game/breaker";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import type { Point } from "@brindova/content/world-geography/units";
import {
  diamond,
  disc,
  drawGuildShield,
  type Ink,
  type Pen,
  paint,
  polygon,
  square,
  turnedPolygon,
} from "../cartography/shapes";
import type { ResourceFocusTarget } from "../resource-search/resolve";
import { MINIMAP_SIZE, minimapImageOffset } from "./grid";
import { drawHeadingArrow } from "./headingArrow";
import { type ChartedMaze, drawLabyrinthChart } from "./labyrinthChart";
import { type RadarMarker, type RadarTarget, radarMarker, radarPriority, searchBearing } from "./radar";
import type { MinimapImage } from "./useMinimapTerrain";

export interface MinimapStructure extends Point {
  templateId: string;
}

/**
 * An optional mark that is absent or null is left out of the picture.
 */
export interface MinimapContent {
  playerX: number;
  playerY: number;
  cameraYaw?: number;
  playerHeading?: number;
  structures?: readonly MinimapStructure[];
  peers?: readonly RadarTarget[];
  groupWaypoint?: Point | null;
  tunnelMaze?: ChartedMaze | null;
  showCoastalEncounter?: boolean;
  breaker?: { phase: string } | null;
  resourceSearch?: Pick<ResourceFocusTarget, "area" | "direction" | "status"> | null;
}

const CENTRE = MINIMAP_SIZE / 2;
const INK = "#082028";

/** Paints everything anew, in the pixels of the map. */
export function paintMinimap(pen: Pen, terrain: MinimapImage | null, content: MinimapContent): void {
  const { playerX, playerY, tunnelMaze, playerHeading, cameraYaw } = content;
  const player = { x: playerX, y: playerY };
  if (tunnelMaze) drawLabyrinthChart(pen, tunnelMaze, playerHeading, cameraYaw);
  else {
    paintSurroundings(pen, terrain, content, player);
    drawHeadingArrow(pen, CENTRE, CENTRE, playerHeading, cameraYaw);
  }
}

function paintSurroundings(
  pen: Pen,
  terrain: MinimapImage | null,
  content: MinimapContent,
  player: Point,
): void {
  // Covers the last frame, and shows wherever the terrain has not arrived or does not reach.
  pen.fillStyle = "#0b3456";
  pen.fillRect(0, 0, MINIMAP_SIZE, MINIMAP_SIZE);
  if (terrain) {
    // The picture is 104 pixels wide for a map of 96, so its offset may lie between -8 and 0
    // before a bare strip shows.
    const { x, y } = minimapImageOffset(terrain.center, player.x, player.y);
    pen.drawImage(terrain.image, x, y);
  }
  const place = (point: Point) => radarMarker(player.x, player.y, point);
  if (content.breaker) drawBreaker(pen, place(BREAKER_STATIONS.bell), content.breaker.phase);
  if (content.showCoastalEncounter) drawHollow(pen, place(NIBBLER_HOLLOW.safe));
  if (content.resourceSearch) drawSearch(pen, player, content.resourceSearch);
  for (const structure of content.structures ?? [])
    drawStructure(pen, place(structure), structure.templateId);
  // Copied because the list is readonly and sort works in place. The lowest priority comes first,
  // so a tracked peer ends up on top.
  const peers = [...(content.peers ?? [])].sort((a, b) => radarPriority(a) - radarPriority(b));
  for (const peer of peers) drawPeer(pen, player, peer);
  if (content.groupWaypoint) drawWaypoint(pen, player, content.groupWaypoint);
}

type Placed = { px: number; py: number };

function drawBreaker(pen: Pen, { px, py }: Placed, phase: string): void {
  polygon(
    pen,
    px,
    py,
    [
      [0, -7],
      [6, 0],
      [0, 7],
      [-6, 0],
    ],
    { fill: phase === "resting" ? "#d0dcd4" : "#ffc274", stroke: "#153739", width: 1.7 },
  );
}

function drawHollow(pen: Pen, { px, py }: Placed): void {
  polygon(
    pen,
    px,
    py,
    [
      [0, -6],
      [6, 4],
      [-6, 4],
    ],
    { fill: "#fac878", stroke: "#272832", width: 1.3 },
  );
}

/** The part of the map that is worth a search. */
function drawSearch(
  pen: Pen,
  player: Point,
  { area, direction, status }: NonNullable<MinimapContent["resourceSearch"]>,
): void {
  if (!area) return;
  pen.beginPath();
  // Close by, a ring around the player replaces the sector, and the direction is not used.
  if (status === "nearby") pen.arc(CENTRE, CENTRE, 11, 0, Math.PI * 2);
  else {
    const angle = searchBearing(player, area, direction);
    // A slice of a ring, 45 degrees wide. For east the outer arc runs from -22.5 to 22.5 degrees,
    // and the inner one runs back the other way, so that closing the path joins the two without
    // crossing.
    pen.arc(CENTRE, CENTRE, 36, angle - Math.PI / 8, angle + Math.PI / 8);
    pen.arc(CENTRE, CENTRE, 9, angle + Math.PI / 8, angle - Math.PI / 8, true);
    pen.closePath();
  }
  paint(pen, { fill: "rgba(250, 220, 158, 0.23)", stroke: "#f6dfaa", width: 1.5 });
}

function drawStructure(pen: Pen, { px, py }: Placed, templateId: string): void {
  // Structures may come within 2 pixels of the edge, where peers turn into arrows at 4. Beyond
  // that they are dropped, not moved to the rim.
  const isInside = (value: number) => value >= 2 && value <= MINIMAP_SIZE - 2;
  if (!isInside(px) || !isInside(py)) return;
  // The edge keeps the pale squares apart from pale sand.
  const edge = { stroke: INK, width: 1 };
  if (templateId === "GUILD_CHAPTERHOUSE") drawGuildShield(pen, px, py, 4);
  else if (templateId === "WAYGATE_PORTAL") square(pen, px, py, 4, { fill: "#5ef5ec", ...edge });
  else if (templateId === "CABIN") square(pen, px, py, 5, { fill: "#ffe082", ...edge });
  else square(pen, px, py, 4, { fill: "#f4cf6a", ...edge });
}

function drawPeer(pen: Pen, player: Point, peer: RadarTarget): void {
  const marker = radarMarker(player.x, player.y, peer);
  const { px, py, color, haloColor } = marker;
  // Flags can combine: the colour follows the highest priority, the shape follows leader or wing.
  // A tracked group leader is therefore an amber diamond of size 4.
  const { isTracked = false, isGroupLeader = false, inWing = false } = peer;
  const ink = { fill: color, stroke: "#072229", width: 1.25 };
  // Out of range there is no halo, and the arrow is longer for the leader and the wing.
  if (!marker.inBounds) {
    drawRimArrow(pen, marker, { tip: isGroupLeader || inWing ? 5 : 4.2, wing: 3.4, notch: 1.4 }, ink);
    return;
  }
  const haloOfOthers = inWing ? 5 : 4.5;
  disc(pen, px, py, isTracked || isGroupLeader ? 5.8 : haloOfOthers, { fill: haloColor });
  if (isGroupLeader || inWing) diamond(pen, px, py, isGroupLeader ? 4 : 3.3, ink);
  else disc(pen, px, py, isTracked ? 3.2 : 2.7, ink);
}

function drawWaypoint(pen: Pen, player: Point, waypoint: Point): void {
  const marker = radarMarker(player.x, player.y, { ...waypoint, isGroupLeader: true });
  const { px, py } = marker;
  const ink = { fill: "#fbbf24", stroke: "#1f1606", width: 1.3 };
  // Like a peer it becomes an arrow out of range, but in its own colours and sizes.
  if (marker.inBounds) {
    disc(pen, px, py, 6.2, { fill: "rgba(251, 191, 36, 0.4)" });
    diamond(pen, px, py, 4.5, ink);
  } else drawRimArrow(pen, marker, { tip: 5.5, wing: 3.8, notch: 1.2 }, ink);
}

/** The way to something that lies beyond the map. */
function drawRimArrow(
  pen: Pen,
  { rimX, rimY, angle }: RadarMarker,
  { tip, wing, notch }: { tip: number; wing: number; notch: number },
  ink: Ink,
): void {
  // Laid out as if pointing right, then turned by the angle. The notch lies ahead of the wings,
  // which hollows the back of the arrow.
  const corners = [
    [tip, 0],
    [-3, -wing],
    [-notch, 0],
    [-3, wing],
  ] as const;
  turnedPolygon(pen, rimX, rimY, angle, corners, ink);
}
