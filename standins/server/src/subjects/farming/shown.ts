/*
 * Works out the view of every finished plot once per moment and gives each player the nearest
 * ones. The result depends on the viewer only through the scythe, so two lists serve all players.
 */
import { hasItemInHandOrBag, plotGrowthState } from "@brindova/content/farming/plots";
import { withSurroundings } from "@brindova/content/farming/surroundings";
import type { FarmPlotView } from "@brindova/protocol/worldLists";
import { protectionOf } from "@brindova/rules/play/raids";
import { siteCenter } from "@brindova/rules/play/sites";
import { nearest } from "../../world/nearest";
import { type LivePlayer, outdoorPoint } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { Moment, World } from "../../world/World";
import { plotOf } from "./plots";

const MOST = 256;

/** A scythe promises more, so there are two views of each plot. */
const plainPlots = unsaved((moment: Moment) => allPlots(moment, false));
const scythedPlots = unsaved((moment: Moment) => allPlots(moment, true));

export function plotsNear({ moment }: World, player: LivePlayer): FarmPlotView[] {
  const hasScythe = hasItemInHandOrBag(player.record.bag, "HARVEST_SCYTHE");
  const plots = hasScythe ? scythedPlots(moment) : plainPlots(moment);
  // The centre is there only for sorting by distance and is dropped from what is sent.
  return nearest(plots, outdoorPoint(player), ({ centre }) => centre, MOST).map(({ plot }) => plot);
}

function allPlots({ world }: Moment, hasScythe: boolean) {
  const now = Date.now();
  return world.structures.flatMap((bed) => {
    const plot = plotOf(world, bed);
    if (!plot) return [];
    // Fences, scarecrow and surroundings come from the buildings of the bed's owner, not of
    // whoever is looking.
    const buildings = world.builtBy(bed.ownerId);
    const { fenced, scarecrowProtected } = protectionOf(plot, buildings);
    // Protection is merged in first because the growth state is worked out from it.
    const state = plotGrowthState({ ...plot, fenced, scarecrowProtected }, now, hasScythe);
    const shown = withSurroundings(state, buildings);
    return [{ centre: siteCenter(bed), plot: shown }];
  });
}
