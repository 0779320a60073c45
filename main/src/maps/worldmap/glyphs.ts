/*
 * Draws the marks of the world map with canvas calls, each centred on a point in pixels. Colours
 * and sizes that depend on a relation or a role come from the tables, and the corner lists give
 * shapes around an origin of 0, 0 with y pointing down. Halos go down first so that the solid
 * shape lies on top. Apart from the house, the glyphs do not save and restore the pen, so their
 * fill, stroke and font settings may stay behind for the next drawing.
 */
import type { MapHeading } from "../../engine3d/heading";
import { diamond, disc, type Pen, polygon, turnedPolygon } from "../cartography/shapes";
import type { HouseRelation, PeerRole } from "./relations";

type Corners = readonly (readonly [number, number])[];

// biome-ignore format: a house a line
const HOUSES = {
  self:  { scale: 1.15, roof: "#ffd666", wall: "#fff7dc", ink: "#10242c", halo: "rgba(255, 224, 128, 0.42)" },
  guild: { scale: 1,    roof: "#60a5fa", wall: "#dbeafe", ink: "#0c1f36", halo: "rgba(96, 165, 250, 0.36)" },
  other: { scale: 0.78, roof: "#c8b47c", wall: "#e8dec0", ink: "#16262c", halo: undefined },
};

const ROOF: Corners = [
  [-6.4, 0.4],
  [0, -6.2],
  [6.4, 0.4],
];

/**
 * Draws around the origin and lets the pen's transform do the placing and scaling, which is why it
 * has to save and restore.
 */
export function drawHouseGlyph(pen: Pen, x: number, y: number, relation: HouseRelation, scale = 1): void {
  const { roof, wall, ink, halo, scale: ownScale } = HOUSES[relation];
  pen.save();
  pen.translate(x, y);
  // Line widths and the halo scale too: at scale 1 one's own house has a halo of 10 * 1.15 = 11.5
  // pixels.
  pen.scale(scale * ownScale, scale * ownScale);
  pen.lineJoin = "round";
  if (halo) disc(pen, 0, 0, 10, { fill: halo });
  const outline = { stroke: ink, width: 1.4 };
  pen.beginPath();
  pen.rect(-4.6, -0.5, 9.2, 6.2);
  pen.fillStyle = wall;
  pen.fill();
  pen.strokeStyle = ink;
  pen.lineWidth = 1.4;
  pen.stroke();
  // The roof comes after the wall and hides its upper edge: the eaves are at 0.4, while the wall
  // begins at -0.5.
  polygon(pen, 0, 0, ROOF, { fill: roof, ...outline });
  pen.fillStyle = ink;
  // The door ends at 2.2 + 3.5 = 5.7, level with the foot of the wall at -0.5 + 6.2.
  pen.fillRect(-1.2, 2.2, 2.4, 3.5);
  pen.restore();
}

const SHIELD: Corners = [
  [-5, -5.2],
  [5, -5.2],
  [5, 1.2],
  [0, 6.2],
  [-5, 1.2],
];

// biome-ignore format: a role a line
const EXPLORERS: Record<PeerRole, { fill: string; size: number; halo?: string; haloRadius?: number }> = {
  leader: { fill: "#facc15",                  size: 7.2, halo: "rgba(250, 204, 21, 0.35)", haloRadius: 10.7 },
  group:  { fill: "#34d399",                  size: 5.8, halo: "rgba(52, 211, 153, 0.32)", haloRadius: 9.3 },
  guild:  { fill: "#60a5fa",                  size: 5,   halo: "rgba(96, 165, 250, 0.34)", haloRadius: 9.5 },
  friend: { fill: "#5eead4",                  size: 4.8 },
  other:  { fill: "rgba(130, 224, 224, 0.78)", size: 3.6 },
};

export function drawExplorerGlyph(pen: Pen, x: number, y: number, role: PeerRole): void {
  const { fill, size, halo, haloRadius = 0 } = EXPLORERS[role];
  const ink = { fill, stroke: "#072028", width: 1.5 };
  if (halo) disc(pen, x, y, haloRadius, { fill: halo });
  // The shape tells the role as well as the colour does: a shield for the guild, a diamond for the
  // group and its leader, a disc for friends and others.
  if (role === "guild") polygon(pen, x, y, SHIELD, ink);
  else if (role === "leader" || role === "group") diamond(pen, x, y, size, ink);
  else disc(pen, x, y, size, ink);
}

export function drawCityGlyph(pen: Pen, x: number, y: number): void {
  disc(pen, x, y, 10, { fill: "rgba(245, 210, 107, 0.32)" });
  disc(pen, x, y, 6, { fill: "#f5d26b", stroke: "#0b2229", width: 1.6 });
  disc(pen, x, y, 2.2, { fill: "#fff9df" });
}

const CAVE_MOUTH: Corners = [
  [-6.5, 4.5],
  [-4.5, -2.5],
  [0, -6],
  [4.5, -2.5],
  [6.5, 4.5],
];

/** Several caves that lie together share a glyph with their number. */
export function drawCaveGlyph(pen: Pen, x: number, y: number, count: number): void {
  polygon(pen, x, y, CAVE_MOUTH, { fill: "#d4b879", stroke: "#09272d", width: 1.5 });
  pen.beginPath();
  // From pi clockwise to 0 is the upper half of the circle, so the dark opening stands on the
  // lower edge of the cave at y + 4.5.
  pen.arc(x, y + 4.5, 3, Math.PI, 0);
  pen.fillStyle = "#123b44";
  pen.fill();
  if (count < 2) return;
  disc(pen, x + 6.5, y - 5.5, 5.5, { fill: "#fff2cd" });
  pen.font = "800 8.5px system-ui, sans-serif";
  pen.textAlign = "center";
  pen.textBaseline = "middle";
  pen.fillStyle = "#10373f";
  pen.fillText(String(count), x + 6.5, y - 5.2);
}

export function drawWaygateGlyph(pen: Pen, x: number, y: number): void {
  disc(pen, x, y, 9, { fill: "rgba(94, 245, 236, 0.28)" });
  diamond(pen, x, y, 6, { fill: "#5ef5ec", stroke: "#062026", width: 1.4 });
}

export function drawMeetingGlyph(pen: Pen, x: number, y: number): void {
  disc(pen, x, y, 6, { fill: "#8de6d4", stroke: "#113932", width: 2 });
}

interface ScreenPoint {
  x: number;
  y: number;
}

export function drawWaypointGlyph(pen: Pen, player: ScreenPoint, { x, y }: ScreenPoint): void {
  pen.beginPath();
  pen.moveTo(player.x, player.y);
  pen.lineTo(x, y);
  pen.setLineDash([5, 5]);
  pen.strokeStyle = "rgba(251, 191, 36, 0.72)";
  pen.lineWidth = 1.6;
  pen.stroke();
  // The dashes would otherwise carry over to the outline of the diamond and to whatever is stroked
  // next.
  pen.setLineDash([]);
  diamond(pen, x, y, 8, { fill: "#fbbf24", stroke: "#1f1606", width: 1.6 });
}

/**
 * The tip lies on the positive x axis, where angle 0 points on a canvas.
 */
const ARROW: Corners = [
  [9.5, 0],
  [-6.2, -6],
  [-2.8, 0],
  [-6.2, 6],
];

export function drawPlayerGlyph(pen: Pen, x: number, y: number, { headingRad, lookRad }: MapHeading): void {
  if (lookRad !== null) {
    const light = pen.createRadialGradient(x, y, 3, x, y, 36);
    light.addColorStop(0, "rgba(255, 246, 200, 0.44)");
    light.addColorStop(1, "rgba(255, 246, 200, 0)");
    pen.beginPath();
    pen.moveTo(x, y);
    // The beam is 1 radian wide, about 57 degrees, and fades to nothing at its rim, where the
    // gradient ends too.
    pen.arc(x, y, 36, lookRad - 0.5, lookRad + 0.5);
    pen.closePath();
    pen.fillStyle = light;
    pen.fill();
  }
  disc(pen, x, y, 11.5, { fill: "rgba(255, 244, 190, 0.34)" });
  turnedPolygon(pen, x, y, headingRad, ARROW, { fill: "#fff9df", stroke: "#092028", width: 2 });
}
