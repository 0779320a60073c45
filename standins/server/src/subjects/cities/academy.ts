/*
 * Lets citizens leave scrolls in their city's Academy and study those that are there. Archiving
 * takes one copy out of the giver's bag and adds its id to the city, while studying costs Stamina
 * and leaves the scroll on the shelf. Both start from cityWithAcademy, which settles who may take
 * part.
 */
import { itemDefinition } from "@brindova/content/items/catalog";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { takeMaterials } from "@brindova/rules/play/materials";
import { studyScroll as study } from "@brindova/rules/play/scrolls";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { settle, spend } from "../../world/settle";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { amend, type City, ownCity } from "./city";

/** Scrolls that citizens leave for each other. */

const MOST_SCROLLS = 32;
const STUDY_STAMINA = 4;

export const archiveScroll: Command<"CITY_ACADEMY_ARCHIVE_SCROLL"> = (world, player, payload) => {
  const city = cityWithAcademy(world, player, payload.city_id);
  const { scroll_id: scrollId } = payload;
  const { name } = SCROLLS_BY_ID[scrollId];
  if (city.scrolls.includes(scrollId)) {
    throw new Refusal("INVALID_STATE", `The Academy has ${name} already.`);
  }
  if (city.scrolls.length >= MOST_SCROLLS) throw new Refusal("FULL", "The Academy's shelves are full.");
  // Stacks are matched by the scrollId of their item definition, and empty slots are skipped.
  const carried = player.record.bag.slots.find(
    (stack) => stack && itemDefinition(stack.itemId)?.scrollId === scrollId,
  );
  // The quantity is set to 1, so a stack of five loses a single scroll.
  const taken =
    carried && takeMaterials({ ...world.goodsOf(player), hasHome: false }, [{ ...carried, qty: 1 }]);
  // Covers both a bag without the scroll and a take that did not succeed.
  if (!taken?.ok) throw new Refusal("NOT_FOUND", `You no longer carry ${name}.`);
  spend(world, player, { ok: true, changes: { bag: taken.bag } });
  amend(world, city, { scrolls: [...city.scrolls, scrollId] }, player, `Left ${name} in the Academy.`);
  return { message: `${name} is in the Academy now.` };
};

export const studyScroll: Command<"CITY_ACADEMY_STUDY"> = (world, player, { city_id, scroll_id }) => {
  const { scrolls } = cityWithAcademy(world, player, city_id);
  if (!scrolls.includes(scroll_id)) throw new Refusal("NOT_FOUND", "The Academy has no such scroll.", 404);
  const reader = world.goodsOf(player);
  // Subtracted before the test: 4 Stamina leaves 0 and passes, 3 gives -1 and is refused.
  const stamina = reader.charStats.stamina - STUDY_STAMINA;
  if (stamina < 0) {
    throw new Refusal("INVALID_STATE", `Rest first: studying takes ${STUDY_STAMINA} Stamina.`);
  }
  // The cost goes into a copy that is handed to study, so the record itself is untouched until
  // settle.
  const charStats = { ...reader.charStats, stamina };
  return settle(world, player, study({ ...reader, charStats }, scroll_id, Date.now()));
};

/**
 * Citizenship is checked before the building, and a project that is still being supplied does not
 * count as an Academy.
 */
function cityWithAcademy(world: World, player: LivePlayer, cityId: string): City {
  const city = ownCity(world, player, cityId);
  const stands = city.projects.some(({ projectId, complete }) => projectId === "ACADEMY" && complete);
  if (!stands) throw new Refusal("REQUIREMENTS", "This city has no Academy yet.");
  return city;
}
