/*
 * Fits a heart into the player's house, or on their own island, where no house is needed.
 * `fitHeart` settles where it goes and whether it may, writes it to the player's record, and then
 * shows it on the house.
 */
import { HEART_REACH } from "@brindova/content/first-steps";
import { HEART_FITTINGS } from "@brindova/content/game/home-island";
import { structureDoor } from "@brindova/rules/game/collision";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";

type HeartId = keyof typeof HEART_FITTINGS;

export function isHeart(templateId: string): templateId is HeartId {
  // Asks for own keys only, so a name that every object inherits, such as "toString", is no heart.
  return Object.hasOwn(HEART_FITTINGS, templateId);
}

function houseBeside(world: World, player: LivePlayer): PlacedStructure {
  const house = world.homeOf(player.account.id);
  const door = house && structureDoor(house).door;
  requireReach(player, door, HEART_REACH, "Stand beside the doorway of your House.");
  return house!;
}

export function fitHeart(world: World, player: LivePlayer, templateId: HeartId): Reply {
  const { record } = player;
  const house = record.island ? undefined : houseBeside(world, player);
  // On an island the home's id stands in for that of a house, and one heart is all that fits
  // there.
  const id = house?.id ?? record.homeId;
  const { assembly } = record;
  // Only a heart with this very id is in the way. One left from an earlier house passes, and is
  // mounted anew if the family matches.
  if (assembly?.id === id) throw new Refusal("INVALID_STATE", "Your House has its heart already.");
  const { family } = HEART_FITTINGS[templateId];
  // The heart of a house that is gone waits for the next one.
  if (assembly && assembly.family !== family) {
    throw new Refusal("INVALID_STATE", `Your ${assembly.family} heart waits to be mounted.`);
  }
  // Written whole rather than changed, so a heart that moves to a new house starts from these
  // values again.
  record.assembly = {
    // By the id of its house one sees that it was mounted there.
    id,
    templateId,
    version: 1,
    revision: 1,
    family,
    branch: "base",
    starter: true,
    paid: { Vurozore: 0, Vudadorov: 0 },
  };
  record.stateVersion++;
  // Everybody sees it on the roof.
  if (house) world.rebuild(house, { heart: { family, branch: "base" } });
  world.changed();
  return { message: `${family} heart fitted.` };
}
