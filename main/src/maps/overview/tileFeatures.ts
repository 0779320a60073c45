import type { SceneryProp } from "@brindova/content/scenery/props";
import type { Pen } from "../cartography/shapes";
import { FEATURE_SPRITES } from "../pictures/crops";
import { featureSheetImage } from "./groundTextures";

/** Trees, rocks and mountains on a tile of the chart, fading in and out with their size. */

/** In pixels of the tile, by the width of the thing; `anchorY` is where in its height it touches the ground. */
export interface FeatureSizes {
  minPx: number;
  fullPx: number;
  fullMaxPx: number;
  maxPx: number;
  anchorY: number;
}

interface TilePlace {
  originX: number;
  originY: number;
  tilePx: number;
  unitsPerPx: number;
}

type Feature = Pick<SceneryProp, "wx" | "wy" | "worldW" | "worldH" | "kind" | "spriteKey" | "tier">;

const MARGIN_PX = 4;

export function drawTileFeatures(
  pen: Pen,
  features: readonly Feature[],
  { originX, originY, tilePx, unitsPerPx }: TilePlace,
  sizes: FeatureSizes,
): void {
  for (const feature of features) {
    const { wx, wy, worldW, worldH, kind } = feature;
    const [width, height] = [worldW / unitsPerPx, worldH / unitsPerPx];
    const opacity = featureOpacity(width, sizes);
    const sprite = FEATURE_SPRITES[spriteOf(feature)];
    const sheet = sprite && featureSheetImage(sprite.sheet);
    if (!sheet || opacity <= 0.02) continue;
    const isWater = kind === "water";
    const left = (wx - originX) / unitsPerPx - width / 2;
    const top = (wy - originY) / unitsPerPx - height * (isWater ? 0.5 : sizes.anchorY);
    const isBeside = left > tilePx + MARGIN_PX || left + width < -MARGIN_PX;
    if (isBeside || top > tilePx + MARGIN_PX || top + height < -MARGIN_PX) continue;
    if (!isWater) {
      const isMountain = kind === "mountain";
      pen.fillStyle = `rgba(18, 34, 28, ${(0.22 * opacity).toFixed(3)})`;
      pen.beginPath();
      const foot = top + height * (isMountain ? 0.87 : 0.9);
      pen.ellipse(
        left + width / 2,
        foot,
        width * (isMountain ? 0.43 : 0.36),
        Math.max(2, 0.14 * height),
        0,
        0,
        7,
      );
      pen.fill();
    }
    pen.globalAlpha = isWater ? 0.84 * opacity : opacity;
    pen.drawImage(sheet, ...sprite.crop, left, top, width, height);
    pen.globalAlpha = 1;
  }
}

/** Nothing below the least and above the greatest size. */
export function featureOpacity(px: number, { minPx, fullPx, fullMaxPx, maxPx }: FeatureSizes): number {
  if (px < minPx || px > maxPx) return 0;
  const entering = px >= fullPx ? 1 : (px - minPx) / (fullPx - minPx);
  const leaving = px <= fullMaxPx ? 1 : (maxPx - px) / (maxPx - fullMaxPx);
  return entering * leaving;
}

/** A small cliff would be a wall by itself. */
function spriteOf({ tier, spriteKey }: Feature): string {
  return tier === "S" && spriteKey === "rock-cliff-sandstone" ? "rock-boulders-moss" : spriteKey;
}
