/*
 * Draws a shared project while it is being built: the ordinary building site at a stage taken from
 * the fitted parts, with the pieces of its expansion in a ring around it.
 */
import { PROJECT_SLOTS } from "@brindova/content/home-projects/slots";
import { Sculpture } from "../shapes/Sculpture";
import { INK } from "./parts";
import { buildingSite, sizeOf } from "./templates";

const MOST_STAGES = 3;

/** A site of several makers: how far its frame has come, and each part of its court or walk where it will stand. */
export function projectSite(templateId: string, fitted: number, expansion: readonly string[]): Sculpture {
  // No fitted part gives stage 1, one gives stage 2, and from two on it stays at 3.
  const site = buildingSite({ templateId, stage: Math.min(MOST_STAGES, 1 + fitted) });
  const [width, depth] = sizeOf(templateId);
  expansion.forEach((slot, index) => {
    // Index and list length both decide the place: two slots stand at 45 and 225 degrees.
    const angle = (index / Math.max(1, expansion.length)) * Math.PI * 2 + Math.PI / 4;
    const [x, z] = [Math.sin(angle) * width * 0.46, Math.cos(angle) * depth * 0.46];
    site.with(fittedPart(slot), [x, 0, z], angle);
  });
  return site;
}

function fittedPart(slot: string): Sculpture {
  const slots: Readonly<Record<string, { itemId: string } | undefined>> = PROJECT_SLOTS;
  const part = new Sculpture();
  switch (slots[slot]?.itemId) {
    case "FOOTING":
      return part.box([0.9, 0.5, 0.9], [0, -0.1, 0], INK.stone, { grain: 0.2 });
    case "LENS_ASSEMBLY":
      return part
        .ring(0.45, 0.07, [0, 1, 0], INK.gold)
        .ball([0.8, 0.8, 0.12], [0, 0.6, 0], INK.glass, { glow: 0.6 }, 1);
    case "REEDBINDING":
      return part.ring(0.36, 0.12, [0, 0.2, 0], INK.rope, { turn: [Math.PI / 2, 0, 0] }, 12);
    // Any other item, and a slot that the content does not know, becomes a timber gate frame.
    default:
      return part
        .box([0.16, 2.1, 0.16], [-0.6, 0, 0], INK.timber)
        .box([0.16, 2.1, 0.16], [0.6, 0, 0], INK.timber)
        .box([1.5, 0.18, 0.18], [0, 2, 0], INK.timber);
  }
}
