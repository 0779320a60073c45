import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { markReady, requireProposal } from "../crew/proposals";
import type { Command, Reply } from "../subject";
import { aboardWith } from "./company";
import { goAboard } from "./skiff";

/** A crewmate's skiff takes one along from anywhere on land. */
export function comeAboard(world: World, player: LivePlayer): Reply {
  if (player.record.room) throw new Refusal("INVALID_STATE", "Return to the land before you come aboard.");
  return goAboard(world, player);
}

/** Whoever is ready for a voyage on which others have set out joins them at once. */
export const sayReady: Command<"DESTINATION_READY"> = (world, player, { proposal_id }) => {
  const { destination } = requireProposal(world, player, proposal_id);
  const isLeftBehind = !player.record.skiff && aboardWith(world, player).length > 0;
  const reply = isLeftBehind && destination !== "HARBOUR" ? comeAboard(world, player) : {};
  markReady(world, player);
  return reply;
};
