/*
 * Turns a drawing into SVG paths inside a group that carries the outline stroke and no fill, so a
 * shape without a fill or stroke of its own inherits those.
 */
import type { Drawing, Fill } from "./shapes";

/** Draws the shapes of a picture. `picture` names the one instance whose gradients are used. */
export function DrawingGroup({ drawing, picture = "" }: { drawing: Drawing; picture?: string }) {
  return (
    <g stroke={drawing.outline} strokeWidth="1.4" strokeLinejoin="round" strokeLinecap="round" fill="none">
      {drawing.shapes.map(({ path, fill, stroke, width, opacity }, index) => (
        <path
          key={index}
          d={path}
          fill={fill && paintOf(fill, picture)}
          fillRule="evenodd"
          stroke={stroke}
          strokeWidth={width}
          opacity={opacity}
        />
      ))}
    </g>
  );
}

function paintOf(fill: Fill, picture: string): string {
  if (fill.startsWith("#")) return fill;
  // Other fills name a gradient, and the suffix keeps pictures on one page apart: steel in picture
  // a1 gives url(#steel-a1).
  return `url(#${fill === "material" ? "resource" : fill}-${picture})`;
}
