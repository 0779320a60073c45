/*
 * Gives the refusal text for the two templates tied to a house, and undefined when the spot will
 * do or the template is another one. The Wayboard is measured twice: from its centre to the house,
 * then from the builder to its own footprint.
 */
import { WAYBOARD_HOME_RADIUS, WAYBOARD_STAND_RADIUS } from "@brindova/content/crafting/wayboard";
import { structureCentre } from "@brindova/content/machines";
import type { Point } from "@brindova/content/world-geography/units";
import { fitsHouseGrounds } from "../house/grid";
import { distanceToFootprint } from "./beside";
import type { WorldStructure } from "./structures";

/** Why something that belongs to a house may not stand there. All other buildings pass. */
export function houseBoundPlacementError(
  house: WorldStructure | undefined,
  builder: Readonly<Point> | undefined,
  structure: WorldStructure,
): string | undefined {
  const { templateId } = structure;
  if (templateId === "HOME_LOOKOUT") {
    return house && fitsHouseGrounds(house, structure)
      ? undefined
      : "Fit the whole Home Lookout within your House grounds.";
  }
  if (templateId !== "WAYBOARD") return undefined;
  if (!house || distanceToFootprint(structureCentre(structure), house) > WAYBOARD_HOME_RADIUS) {
    return "Choose a dry tile within ten tiles of your House.";
  }
  // Without a builder this is undefined, which refuses the placement just as standing too far away
  // does.
  const isBeside = builder && distanceToFootprint(builder, structure) <= WAYBOARD_STAND_RADIUS;
  return isBeside ? undefined : "Stand beside the Wayboard placement.";
}
