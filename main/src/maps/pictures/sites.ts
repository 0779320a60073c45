/*
 * Paints a building site in stages that build on each other: each later stage draws everything
 * common to all, then adds its own parts and returns when it has enough. The canvas and its ground
 * line come from frameFor, and all other measures are derived from its width, so a site scales
 * with the template and its rotation.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import {
  fillEllipse,
  fillRoundRect,
  outlineRoundRect,
  radial,
  softShadow,
  strokePolyline,
  within,
} from "./brush";
import { frameFor } from "./buildings";
import { drawSprite } from "./sheets";

/** A building while it is put up: materials, then a footing with scaffolds, then the frame. */

export function paintConstructionSite(
  template: BuildingTemplateId,
  rotation = 0,
  stage = 1,
): HTMLCanvasElement {
  const { canvas, pen, width, middle, ground } = frameFor(template, rotation);
  const inner = width - 28;
  // A width of 128 gives 100 inside and a depth of 65. Narrow sites stop at 36: an inner width of
  // 50 would give only 33.
  const depth = Math.max(36, Math.round(0.65 * inner));
  const left = 14;
  const top = ground - depth;

  softShadow(pen, middle, ground + 4, 0.48 * inner, 10);
  const [reachX, reachY] = [0.58 * inner, 0.56 * depth];
  const dirt = radial(
    pen,
    middle,
    top + 0.54 * depth,
    [6, 0.62 * inner],
    [
      [0, "rgba(164, 138, 99, 0.56)"],
      [0.68, "rgba(154, 131, 95, 0.36)"],
      [1, "rgba(154, 131, 95, 0)"],
    ],
  );
  fillEllipse(pen, middle, top + 0.54 * depth, reachX, reachY, dirt);
  pen.setLineDash([5, 4]);
  outlineRoundRect(pen, left + 5, top + 6, inner - 10, depth - 8, "rgba(229, 207, 156, 0.72)", 1.4, 6);
  // The dashes would otherwise stay on the pen and break up the lines of the roof.
  pen.setLineDash([]);
  for (const [x, y] of [
    [left + 3, top + 4],
    [left + inner - 8, top + 4],
    [left + 3, ground - 11],
    [left + inner - 8, ground - 11],
  ]) {
    fillRoundRect(pen, x, y, 5, 14, "#7d5630", 1);
    fillRoundRect(pen, x + 1, y, 3, 4, "#b8854e", 1);
  }
  // Stage 0 and below look like stage 1. The materials lie only here, and later stages don't show
  // them.
  if (stage <= 1) {
    drawSprite(pen, "salvage", left + 8, ground - 26, Math.min(48, Math.round(0.48 * inner)), 24);
    drawSprite(pen, "meadow-boulders", left + inner - 42, ground - 24, 34, 24);
    return canvas;
  }

  within(pen, [left + 6, ground - Math.round(0.46 * depth), inner - 12, Math.round(0.44 * depth)], 4, () => {
    drawSprite(pen, "stone", left + 2, ground - Math.round(0.52 * depth), inner, Math.round(0.56 * depth));
  });
  // A third post, 6 wide and so set 3 left of the middle, comes in only when there are at least 80
  // units inside.
  const posts = [left + 10, left + inner - 16, ...(inner >= 80 ? [middle - 3] : [])];
  for (const x of posts) fillRoundRect(pen, x, top - 16, 6, 0.55 * depth + 14, "#8d6236", 1);
  // Drawn after the posts, since it covers their heads: it reaches from 18 to 12 above the top,
  // and they begin at 16.
  fillRoundRect(pen, left + 8, top - 18, inner - 16, 6, "#b8864f", 1);
  if (stage < 3) return canvas;

  within(pen, [left + 14, top - 4, inner - 28, Math.round(0.52 * depth)], 3, () => {
    drawSprite(pen, "wood", left + 12, top - 6, inner - 24, Math.round(0.58 * depth));
  });
  // A flat list of x and y in turn: eave, ridge 18 higher, eave.
  const roof = [left + 6, top - 16, middle, top - 34, left + inner - 6, top - 16];
  strokePolyline(pen, roof, "#c89b62", 5);
  strokePolyline(pen, [left + 16, top - 22, left + inner - 16, top - 22], "#a97942", 3);
  return canvas;
}
