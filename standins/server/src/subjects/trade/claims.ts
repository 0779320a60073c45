import { collectClaim } from "@brindova/rules/play/trade/claims";
import { makerOf } from "../../world/makers";
import { settle } from "../../world/settle";
import { bringParts, partsLeft } from "../parts/parts";
import type { Command } from "../subject";

/** Takes over what is owed to a player, as far as there is room. */
export const collect: Command<"PENDING_CLAIM_COLLECT"> = (world, player, { claim_id, destination }) => {
  const { record } = player;
  const parts = record.pendingClaims.find(({ id }) => id === claim_id)?.parts ?? [];
  const reply = settle(world, player, collectClaim(makerOf(world, player), claim_id, destination));
  const waiting = record.pendingClaims.find(({ id }) => id === claim_id);
  const left = partsLeft(parts, waiting?.items);
  bringParts(
    player,
    parts.filter((part) => !left.includes(part)),
  );
  if (waiting) waiting.parts = left;
  return reply;
};
