/*
 * Reads and changes the style of a house. The reader also serves as the check for the command:
 * whatever has no appearance can't be restyled.
 */
import { defaultHouseAppearance, type HouseAppearance } from "@brindova/content/house-styles";
import { forDevelopers } from "@brindova/content/result";
import { Refusal } from "../../refusal";
import type { PlacedStructure } from "../../world/records";
import type { Command } from "../../world/subject";
import { ownStructure } from "./own";

/** How a finished house looks; nothing for what is none. */
export function appearanceOf(structure: PlacedStructure): HouseAppearance | undefined {
  const { id, templateId, complete, appearance } = structure;
  // A house that was never restyled gets a default derived from its id, and that default also
  // supplies the first revision to compare with.
  return templateId === "CABIN" && complete ? (appearance ?? defaultHouseAppearance(id)) : undefined;
}

/** Free of charge. `revision` is the one that the new look was chosen over. */
export const restyleHouse: Command<"HOUSE_APPEARANCE_SET"> = (world, player, request) => {
  const house = ownStructure(world, player, request.structure_id);
  const saved = appearanceOf(house);
  if (!saved) throw new Refusal("INVALID_STATE", "Finish your House first.");
  // With revision 4 saved, a request made over 4 is stored as 5, and a second one still made over
  // 4 is refused instead of overwriting the first.
  if (request.revision !== saved.revision) {
    throw new Refusal("STALE_VERSION", "Saved style changed. Reopen this menu.");
  }
  // A reset takes style and finish from the default but not its revision, which goes on counting
  // from the saved one so that menus opened earlier become stale.
  const { style, finish } = request.reset ? defaultHouseAppearance(house.id) : request;
  if (!style || !finish)
    throw new Refusal("BAD_MESSAGE", forDevelopers("Choose an architecture and a trim."));
  world.rebuild(house, { appearance: { style, finish, revision: saved.revision + 1 } });
  return { message: "House style saved." };
};
