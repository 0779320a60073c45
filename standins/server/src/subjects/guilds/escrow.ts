/*
 * Settles what somebody has at stake in a guild's work orders: the refund is booked on the record
 * passed in before anybody is told, so it stands even when no player is found to tell.
 */
import type { PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";
import { tellOrWrite } from "../mail/post";
import type { GuildRecord } from "./records";

export type Orderer = Pick<PlayerRecord, "accountId" | "guildRefunds">;

/** The escrow of somebody's own orders waits for them; what they had claimed is open again. */
export function giveUpOrders(world: World, guild: GuildRecord, record: Orderer): void {
  const { accountId } = record;
  const own = guild.workOrders.filter(({ requesterAccountId }) => requesterAccountId === accountId);
  // Each order is worth its quantity times its price, so orders of 3 at 3 and 2 at 5 Crowns give
  // back 19.
  const crowns = own.reduce((sum, { quantity, pricePerUnit }) => sum + quantity * pricePerUnit, 0);
  record.guildRefunds += crowns;
  guild.workOrders = guild.workOrders
    .filter((order) => !own.includes(order))
    .map((order) => {
      if (order.claimedByAccountId !== accountId) return order;
      return { ...order, status: "open", claimedByAccountId: undefined };
    });
  const orderer = crowns > 0 ? world.playerWith(accountId) : undefined;
  if (!orderer) return;
  const news = `Your guild order is over. Its ${crowns} Crowns wait for you under Guild.`;
  tellOrWrite(world, orderer, news, news);
}
