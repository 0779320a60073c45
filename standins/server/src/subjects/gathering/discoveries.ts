/*
 * Records what a player has just gathered and rolls for a gem along with it. The gem is put away
 * first, so that the stored harvest can say where it ended up.
 */
import { randomUUID } from "node:crypto";
import type { Harvest } from "@brindova/protocol/gameState";
import { keepGem, rareFind } from "@brindova/rules/play/gems";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { layOnGround } from "../ground/things";

declare module "../../world/records" {
  interface PlayerRecord {
    /** The latest, the newest first. */
    harvests: Harvest[];
  }
}

const KEPT_HARVESTS = 8;

/** The player's page tells of it. Each harvest may turn up a gem, however much it gave. */
export function noteHarvest(
  world: World,
  player: LivePlayer,
  harvest: Pick<Harvest, "sourceId" | "sourceLevel" | "qty" | "destination"> & { itemId: string },
): void {
  const { record, account } = player;
  const gem = rareFind(harvest.sourceLevel, Math.random);
  // Without a find, kept stays empty, both steps below are skipped and the bonus is null.
  const kept = gem && keepGem(world.goodsOf(player), gem);
  if (kept?.changes) world.apply(player, kept);
  if (kept?.laid) layOnGround(world, kept.laid, record.position, account.id);
  const bonus = kept ? { itemId: gem, qty: 1, destination: kept.destination } : null;
  const found = { id: randomUUID(), at: Date.now(), ...harvest, bonus } as Harvest;
  // The newest goes in front, so a ninth harvest pushes out the oldest.
  record.harvests = [found, ...record.harvests].slice(0, KEPT_HARVESTS);
  world.changed();
}
