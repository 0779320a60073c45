import { collectClaim } from "@brindova/rules/play/trade/claims";
import { makerOf } from "../../world/makers";
import { settle } from "../../world/settle";
import type { Command } from "../../world/subject";
import { bringSomeParts } from "../parts/parts";

/** Takes over what is owed to a player, as far as there is room. */
export const collect: Command<"PENDING_CLAIM_COLLECT"> = (world, player, { claim_id, destination }) => {
  const { record } = player;
  const parts = record.pendingClaims.find(({ id }) => id === claim_id)?.parts;
  const reply = settle(world, player, collectClaim(makerOf(world, player), claim_id, destination));
  const waiting = record.pendingClaims.find(({ id }) => id === claim_id);
  const left = bringSomeParts(player, parts, waiting?.items);
  if (waiting) waiting.parts = left;
  return reply;
};
