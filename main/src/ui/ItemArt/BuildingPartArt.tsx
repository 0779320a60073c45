/*
 * Chooses the drawing of a building part by its item id: FRAME is composed on each render from
 * finish and shape, other ids come from a fixed table, and an id outside that table renders
 * nothing.
 */
import { PAINT_FINISHES } from "@brindova/content/crafting/joinery";
import { DrawingGroup } from "./DrawingGroup";
import { BUILDING_PART_DRAWINGS, frameDrawing } from "./drawings/parts";

export interface FrameLook {
  finish?: string;
  shape?: string;
}

/** A part of a building, without a box: place it in a picture of 48 × 48. */
export function BuildingPartArt({ itemId, frame }: { itemId: string; frame?: FrameLook }) {
  if (itemId === "FRAME") {
    return <DrawingGroup drawing={frameDrawing(paintOf(frame?.finish), frame?.shape === "bowed")} />;
  }
  if (!Object.hasOwn(BUILDING_PART_DRAWINGS, itemId)) return null;
  return <DrawingGroup drawing={BUILDING_PART_DRAWINGS[itemId]} />;
}

function paintOf(finish: string | undefined): string | undefined {
  // The wider type admits a finish without an entry, which gives undefined here and leaves the
  // frame in its bare wood colours.
  const finishes: Readonly<Record<string, { color: string } | undefined>> = PAINT_FINISHES;
  return finish === undefined ? undefined : finishes[finish]?.color;
}
