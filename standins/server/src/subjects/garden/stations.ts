/*
 * Decides which structures count as places for garden work, who may use them, and how they appear
 * as targets. Access goes through gardenAt, which finds the structure, derives its station and
 * refuses strangers at a bed. The list of targets applies the same ownership rule, so a player is
 * not shown a bed that gardenAt would refuse them for its owner.
 */
import { CULTIVATION_REACH } from "@brindova/content/cultivation";
import type { GameTarget } from "@brindova/protocol/gameState";
import { type GardenStation, newUpgrade } from "@brindova/rules/play/garden/stations";
import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { stationAt } from "../../world/stations";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import { isPublic, type World } from "../../world/World";

declare module "../../world/records" {
  interface PlacedStructure {
    /** What grows there, and how far its next grade is. */
    garden?: GardenStation;
  }
}

/** The public bench begins at the first grade, a greenhouse of a player's own at the second. */
export function stationOf(structure: PlacedStructure): GardenStation | undefined {
  if (structure.garden || structure.templateId !== "GREENHOUSE" || !structure.complete) {
    return structure.garden;
  }
  // Built anew on each call and not stored here. It becomes lasting when garden work rebuilds the
  // structure with a station, after which the branch above returns that one.
  return { grade: isPublic(structure) ? 1 : 2, upgrade: newUpgrade() };
}

/** Greenhouses are free for everybody, beds are their owners'. */
export function gardenAt(world: World, player: LivePlayer, id: string) {
  const structure = stationAt(world, player, id, ["GREENHOUSE", "GARDEN_BED"]);
  const station = stationOf(structure);
  const isOpen = structure.templateId === "GREENHOUSE" || structure.ownerId === player.account.id;
  if (station && isOpen) return { structure, station };
  throw new Refusal("FORBIDDEN", "That belongs to somebody else.", 403);
}

/**
 * Depends on the structures alone, with nothing about the player in it. Whose bed it is gets
 * checked afterwards in gardensAround, so one list serves everybody.
 */
const places = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => complete && ["GREENHOUSE", "GARDEN_BED"].includes(templateId))
    .map((structure) => ({ structure, target: targetOf(structure) })),
);

function targetOf(structure: PlacedStructure): GameTarget {
  const { id, templateId } = structure;
  const name = isPublic(structure) ? "Public Cultivation Bench" : siteLabel(templateId);
  return {
    ...target(`cultivation:${id}`, name, siteCenter(structure)),
    range: CULTIVATION_REACH,
  };
}

export function gardensAround({ structures }: World, { account }: LivePlayer): GameTarget[] {
  return places(structures)
    .filter(({ structure }) => structure.templateId === "GREENHOUSE" || structure.ownerId === account.id)
    .map((place) => place.target);
}
