import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import type { GameTarget } from "@brindova/protocol/gameState";
import { processInBarn } from "@brindova/rules/play/farm";
import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import { madeOf } from "@brindova/rules/play/trade/goods";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import { settle } from "../../world/settle";
import { isFreeFor, ownStationAt } from "../../world/stations";
import { target } from "../../world/targets";
import { isPublic, type World } from "../../world/World";
import type { Command, Use } from "../subject";
import { farmerOf } from "./plots";

const REACH = 200;

export function farmStations(world: World, { account }: LivePlayer): GameTarget[] {
  return [...world.builtBy(PUBLIC_OWNER_ID), ...world.builtBy(account.id)].flatMap((structure) => {
    const { id, templateId } = structure;
    const place = siteCenter(structure);
    if (templateId === "FARM_PLOT") return [target(`farm-plot:${id}`, "Farm Plot", place)];
    if (templateId === "FARM_BARN" && isPublic(structure)) {
      return [target(`public-barn:${id}`, "Mill & Bakery", place)];
    }
    const isStore = templateId === "FARM_SILO" || templateId === "FARM_BARN";
    return isStore ? [target(`farm-building:${id}`, siteLabel(templateId), place)] : [];
  });
}

/** The screens that the buildings of a farm open. */
export const FARM_STATIONS: Readonly<Record<string, Use>> = {
  "farm-plot": (world, player, id) => {
    ownStationAt(world, player, id, ["FARM_PLOT"]);
    return { data: { open_panel: "farm_plot", plot_id: id } };
  },
  "farm-building": (world, player, id) => {
    const { templateId } = ownStationAt(world, player, id, ["FARM_SILO", "FARM_BARN"]);
    return { data: { open_panel: templateId === "FARM_SILO" ? "silo" : "barn", structure_id: id } };
  },
  "public-barn": (world, player, id) => {
    ownStationAt(world, player, id, ["FARM_BARN"]);
    return { data: { open_panel: "barn", structure_id: id } };
  },
};

export const processAtBarn: Command<"BARN_PROCESS"> = (
  world,
  player,
  { recipe_id, structure_id, batch_qty },
) => {
  const barn = world.structures.find((structure) => {
    const isAsked = !structure_id || structure.id === structure_id;
    const isBarn = structure.templateId === "FARM_BARN" && structure.complete;
    return isBarn && isAsked && isFreeFor(structure, player.account.id);
  });
  requireReach(player, barn && siteCenter(barn), REACH, "Visit a finished barn first.");
  const made = processInBarn(farmerOf(world, player), recipe_id, batch_qty, barn?.tier);
  const recipe = BARN_RECIPES.find(({ id }) => id === recipe_id);
  return settle(world, player, recipe ? madeOf(makerOf(world, player), made, recipe) : made);
};
