/*
 * Builds each template of the game as placed, at a high tier and as a site, and measures that it
 * stays within its ground plus the overhang.
 */
import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { expect, test } from "vitest";
import type { FrameStructure } from "../records";
import { buildingShape, buildingSite, sizeOf } from "./templates";

/** Roofs and flags may stand out this far over the neighbours' ground. */
const OVERHANG_M = 1;

test.each(Object.keys(BUILDING_TEMPLATES))(
  "%s has a shape of its own that keeps to its ground",
  (templateId) => {
    const sample = { id: "a", templateId, rotation: 0, complete: true, stage: 3, tier: 1 } as FrameStructure;
    const [width, depth] = sizeOf(templateId);
    for (const shape of [
      buildingShape(sample)!,
      buildingShape({ ...sample, tier: 5 })!,
      buildingSite({ templateId, stage: 3 }),
    ]) {
      const geometry = shape.geometry();
      geometry.computeBoundingBox();
      const { min, max } = geometry.boundingBox!;
      // Takes the further reach from the origin, so a shape that is narrow enough but off centre
      // fails too.
      expect(Math.max(-min.x, max.x)).toBeLessThanOrEqual(width / 2 + OVERHANG_M);
      expect(Math.max(-min.z, max.z)).toBeLessThanOrEqual(depth / 2 + OVERHANG_M);
    }
  },
);
