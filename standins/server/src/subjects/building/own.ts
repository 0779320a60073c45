import type { HouseAppearance } from "@brindova/content/house-styles";
import { withinBuildingReach } from "@brindova/rules/game/beside";
import { Refusal } from "../../refusal";
import { guildOf } from "../../world/guild";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import { memberOf } from "../guilds/guild";
import type { FittedPart } from "../parts/parts";

declare module "../../world/records" {
  interface PlacedStructure {
    /** What its owner chose for a house. */
    appearance?: HouseAppearance;
    /** Parts that were fitted into it, and come back when it is taken down. */
    parts?: readonly FittedPart[];
  }
}

/** A building of the player, or of the guild that they lead. */
export function ownStructure(world: World, player: LivePlayer, id: string): PlacedStructure {
  const structure = world.structure(id);
  if (!structure) throw new Refusal("NOT_FOUND", "That building is gone.", 404);
  if (structure.ownerId !== player.account.id && !leadsGuild(world, player, structure.ownerId)) {
    throw new Refusal("FORBIDDEN", "Only the owner can manage this building.", 403);
  }
  return structure;
}

/** The guildmaster answers for what belongs to the guild. */
function leadsGuild(world: World, { account, record }: LivePlayer, ownerId: string): boolean {
  const guild = guildOf(world, record);
  return guild?.id === ownerId && memberOf(guild, account.id)?.role === "guildmaster";
}

/** The same, and the player stands beside it. */
export function ownStructureBeside(world: World, player: LivePlayer, id: string): PlacedStructure {
  const structure = ownStructure(world, player, id);
  const { surface, position } = player.record;
  if (surface || !withinBuildingReach(position, structure)) {
    throw new Refusal("OUT_OF_REACH", "Stand beside the building to work.");
  }
  return structure;
}
