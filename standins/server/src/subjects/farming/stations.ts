/*
 * Lists the farm targets around a player and carries out what using them does. The prefix of a
 * target id, such as farm-plot, is a key of FARM_STATIONS, whose handler looks the structure up
 * again before acting. Harvests go through tend, which keeps the plot; barn work changes no plot
 * and is settled directly.
 */
import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { plotGrowthState } from "@brindova/content/farming/plots";
import { PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import type { UsableId } from "@brindova/content/usables";
import { USUAL_REACH } from "@brindova/content/usables";
import type { GameTarget } from "@brindova/protocol/gameState";
import { harvestPlot, processInBarn } from "@brindova/rules/play/farm";
import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import { madeOf } from "@brindova/rules/play/trade/goods";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import { settle } from "../../world/settle";
import { isFreeFor, ownStationAt } from "../../world/stations";
import type { Command, Reply, Use } from "../../world/subject";
import { target } from "../../world/targets";
import { isPublic, type World } from "../../world/World";
import { farmerOf, plotOf, tend } from "./plots";
import { crittersOf, shooAway } from "./raids";

export function farmStations(world: World, player: LivePlayer): GameTarget[] {
  const { id: ownerId } = player.account;
  const animals = crittersOf(world, player).map((critter) =>
    target(critter.id as UsableId, critter.name, critter),
  );
  // Public structures and the player's own are listed, those of other players are not. Templates
  // that are not of the farm give an empty list and vanish.
  const stations = [...world.builtBy(PUBLIC_OWNER_ID), ...world.builtBy(ownerId)].flatMap((structure) => {
    const { id, templateId } = structure;
    const place = siteCenter(structure);
    if (templateId === "FARM_PLOT") {
      const bed = target(`farm-plot:${id}`, "Farm Plot", place);
      // The harvest action is set by the same test that the handler uses, so what is offered and
      // what happens agree.
      return [isRipe(world, structure) ? { ...bed, action: "FARM_HARVEST" } : bed];
    }
    // This must come before the store check, which would also match a public barn and give it the
    // farm-building id.
    if (templateId === "FARM_BARN" && isPublic(structure)) {
      return [target(`public-barn:${id}`, "Mill & Bakery", place)];
    }
    const isStore = templateId === "FARM_SILO" || templateId === "FARM_BARN";
    return isStore ? [target(`farm-building:${id}`, siteLabel(templateId), place)] : [];
  });
  return [...animals, ...stations];
}

function isRipe(world: World, bed: PlacedStructure): boolean {
  const plot = plotOf(world, bed);
  // An unfinished bed has no plot and an empty one no crop; neither is ripe.
  return plot?.cropId ? plotGrowthState(plot).stage === "ready" : false;
}

/** A ripe bed is harvested, an animal chased off. The rest opens its screen. */
export const FARM_STATIONS: Readonly<Record<string, Use>> = {
  // The fourth argument has to equal the animal's own id, since shooAway compares the two.
  critter: (world, player, _, critter_id) => shooAway(world, player, { critter_id }),
  "farm-plot": (world, player, id) => {
    const bed = ownStationAt(world, player, id, ["FARM_PLOT"]);
    // Ripeness is tested again at the moment of use. A bed that is not ripe opens its panel
    // instead.
    if (isRipe(world, bed)) {
      const harvested = harvestByHand(world, player, id);
      return { ...harvested, data: { picked_up: true } };
    }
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

/** For whoever takes the bed down. Answers what they read. */
export function harvestRipe(world: World, player: LivePlayer, bed: PlacedStructure): string | undefined {
  return isRipe(world, bed) ? harvestByHand(world, player, bed.id).message : undefined;
}

/** Into the farmer's silo if it takes all, else into the pack. */
function harvestByHand(world: World, player: LivePlayer, plotId: string): Reply {
  // The silo is looked for among the buildings of whoever harvests.
  const buildings = world.builtBy(player.account.id);
  const hasSilo = buildings.some(({ templateId }) => templateId === "FARM_SILO");
  return tend(world, player, plotId, (farmer, plot) => {
    // Each call works the harvest out anew from the same farmer and plot, so the first try must
    // leave both unchanged.
    const harvestInto = (silo: boolean) => harvestPlot(farmer, plot, buildings, silo, Date.now());
    const stored = harvestInto(hasSilo);
    // Without a silo the first try already aimed at the pack, and this repeats it. If both fail,
    // the refusal for the pack is the one reported.
    return stored.ok ? stored : harvestInto(false);
  });
}

/**
 * Here the request decides: with to_silo set, a refusal by the silo stands and the pack is not
 * tried. Left out, it means the pack.
 */
export const harvest: Command<"FARM_HARVEST"> = (world, player, { plot_id, to_silo = false }) =>
  tend(world, player, plot_id, (farmer, plot) =>
    harvestPlot(farmer, plot, world.builtBy(player.account.id), to_silo, Date.now()),
  );

export const processAtBarn: Command<"BARN_PROCESS"> = (
  world,
  player,
  { recipe_id, structure_id, batch_qty },
) => {
  // Without a structure_id the first finished barn that is free for the player is taken, and the
  // reach check below applies to that one.
  const barn = world.structures.find((structure) => {
    const isAsked = !structure_id || structure.id === structure_id;
    const isBarn = structure.templateId === "FARM_BARN" && structure.complete;
    return isBarn && isAsked && isFreeFor(structure, player.account.id);
  });
  requireReach(player, barn && siteCenter(barn), USUAL_REACH, "Visit a finished barn first.");
  const made = processInBarn(farmerOf(world, player), recipe_id, batch_qty, barn?.tier);
  const recipe = BARN_RECIPES.find(({ id }) => id === recipe_id);
  // An unknown recipe has nothing for madeOf to work with, so the answer of processInBarn is
  // settled as it stands.
  return settle(world, player, recipe ? madeOf(makerOf(world, player), made, recipe) : made);
};
