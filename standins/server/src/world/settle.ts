import type { Outcome } from "@brindova/rules/play/player";
import { Refusal } from "../refusal";
import type { Reply } from "../subjects/subject";
import type { LivePlayer } from "./players";
import type { World } from "./World";

/** A rule's outcome as an answer. One that changed nothing is a refusal in the rule's own words. */
export function settle(world: World, player: LivePlayer, outcome: Outcome | undefined): Reply {
  if (!outcome) throw new Refusal("INVALID_STATE", "That can't be done here.");
  const message = world.apply(player, outcome);
  if (!outcome.changes && message) throw new Refusal("INVALID_STATE", message);
  return { message };
}
