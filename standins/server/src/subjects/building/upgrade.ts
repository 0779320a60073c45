import type { ModuleKind } from "@brindova/content/cabin";
import { upgradeBuilding } from "@brindova/rules/play/upgrades";
import { Refusal } from "../../refusal";
import { granted, spend } from "../../world/settle";
import type { Command } from "../../world/subject";
import { creditMakers } from "../crafting/practices";
import { type FittedPart, plainParts, withoutParts } from "../parts/parts";
import { infrastructureOf } from "./infrastructure";
import { ownStructure } from "./own";

/** The building's owner pays, from wherever the building's own screen can be read. */
export const upgrade: Command<"BUILD_UPGRADE"> = (world, player, { structure_id }) => {
  const building = ownStructure(world, player, structure_id);
  const { templateId, tier = 1, complete, parts = [] } = building;
  if (!complete) throw new Refusal("INVALID_STATE", "Finish this building first.");
  const { used } = infrastructureOf(world, player);
  const upgraded = granted(upgradeBuilding(world.goodsOf(player), { templateId, tier, used }));
  const { next } = upgraded;
  // Parts of the price stay parts, and come back with the building.
  const fitted: FittedPart[] = next.refinedCost ? plainParts(player, partsIn(next.refinedCost)) : [];
  if (fitted.length > 0) {
    const { parts: left, boundFitted } = withoutParts(
      world,
      player,
      fitted.map(({ id }) => id),
    );
    Object.assign(player.record, { parts: left, boundFitted });
    // Only Chart Houses take parts: the lenses of their discovery trails.
    creditMakers(world, "chartHouse", fitted);
  }
  const reply = spend(world, player, upgraded);
  world.rebuild(building, { tier: next.tier, ...(fitted.length > 0 && { parts: [...parts, ...fitted] }) });
  return reply;
};

function partsIn(cost: Readonly<Record<string, number>>): Partial<Record<ModuleKind, number>> {
  return cost;
}
