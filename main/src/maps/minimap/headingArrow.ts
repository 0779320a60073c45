/*
 * Marks the player on a canvas as a dart over a soft glow, with a cone of light behind it when a
 * look direction is known. The cone goes first, so that the arrow and its disc cover its point.
 * Angles are canvas radians, zero to the right and growing clockwise.
 */
import { resolveMapHeading } from "../../engine3d/heading";
import { disc, type Pen, turnedPolygon } from "../cartography/shapes";

/**
 * Radians to either side of the look, so the whole cone spans about 60 degrees.
 */
export const LOOK_CONE_HALF_ANGLE = 0.52;

/** The player: an arrow the way they walk, in the light of where they look. */
export function drawHeadingArrow(
  pen: Pen,
  x: number,
  y: number,
  heading: number | undefined,
  yaw: number | undefined,
  coneRadius = 24,
): void {
  const { headingRad, lookRad } = resolveMapHeading(heading, yaw);
  if (lookRad !== null) drawLookCone(pen, x, y, lookRad, coneRadius);
  disc(pen, x, y, 6.5, { fill: "rgba(255, 245, 198, 0.28)" });
  turnedPolygon(
    pen,
    x,
    y,
    headingRad,
    [
      [6.4, 0],
      [-4.4, -4.2],
      [-2, 0],
      [-4.4, 4.2],
    ],
    { fill: "#fff9df", stroke: "#082028", width: 1.6 },
  );
}

function drawLookCone(pen: Pen, x: number, y: number, look: number, radius: number): void {
  const light = pen.createRadialGradient(x, y, 2, x, y, radius);
  light.addColorStop(0, "rgba(255, 246, 200, 0.42)");
  light.addColorStop(0.65, "rgba(255, 246, 200, 0.16)");
  light.addColorStop(1, "rgba(255, 246, 200, 0)");
  const edges = [look - LOOK_CONE_HALF_ANGLE, look + LOOK_CONE_HALF_ANGLE];
  pen.beginPath();
  pen.moveTo(x, y);
  pen.arc(x, y, radius, edges[0], edges[1]);
  pen.closePath();
  pen.fillStyle = light;
  pen.fill();
  // A second path, so that the two sides get a line while the arc stays soft.
  pen.beginPath();
  for (const edge of edges) {
    pen.moveTo(x, y);
    pen.lineTo(x + Math.cos(edge) * radius * 0.82, y + Math.sin(edge) * radius * 0.82);
  }
  pen.strokeStyle = "rgba(255, 246, 200, 0.3)";
  pen.lineWidth = 0.8;
  pen.stroke();
}
