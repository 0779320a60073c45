/*
 * Lets players fit regional crafts to their own structures, lift them off and use what they give.
 * A command first finds the player's structure within reach, then has the shared rules judge it,
 * and after that writes to the structure and the player's goods. The fitting lives in one optional
 * field on the structure, which the targets, the building view and the landmarks read. When a
 * structure is removed, its fitting is sent home to the owner.
 */
import { FITTING_REACH } from "@brindova/content/crafting-reach";
import type { RegionalFittingId } from "@brindova/content/regional/fittings";
import { USUAL_REACH } from "@brindova/content/usables";
import type { GameTarget } from "@brindova/protocol/gameState";
import type { ResultData } from "@brindova/protocol/messages";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import {
  type FittingPlace,
  fitStructure,
  isBeacon,
  liftFitting,
  restByHearth,
  surveyFrom,
  takesFittings,
} from "@brindova/rules/play/fittings";
import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import { markOf } from "../../world/landmarks";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import { granted, settle } from "../../world/settle";
import type { Reply, Subject } from "../../world/subject";
import { target } from "../../world/targets";
import type { World } from "../../world/World";
import { fitBound, unfitBound } from "../building/boundMaterials";
import { ownStructure } from "../building/own";
import { plotOf } from "../farming/plots";
import { sendFittedHome } from "../trade/claims";

declare module "../../world/records" {
  interface PlacedStructure {
    regionalFitting?: RegionalFittingId;
  }
}

/** What the regions' crafts add to the small things around a house. */
export const FITTINGS: Subject = {
  commands: {
    // The item moves from the player's goods to the structure, and its bound count moves with it.
    // The rules answer before anything is written, so the structure isn't rebuilt for a fitting
    // they refuse.
    REGIONAL_FIT: (world, player, { structure_id, item_id }) => {
      const structure = ownThing(world, player, structure_id);
      const fitted = granted(fitStructure(world.goodsOf(player), placeOf(world, structure), item_id));
      // A null from the rules becomes undefined, which is how the record says that nothing is
      // fitted.
      world.rebuild(structure, { regionalFitting: fitted.regionalFitting ?? undefined });
      const { record } = player;
      // Needs the record both before and after the goods have changed, because one item less may
      // alter how many of the rest are bound. The bound counts are spread last, so they win over
      // the same fields in the fitting's own changes.
      const bound = fitBound(record, { ...record, ...fitted.changes }, [{ itemId: item_id, qty: 1 }]);
      return settle(world, player, { ...fitted, changes: { ...fitted.changes, ...bound } });
    },
    REGIONAL_UNFIT: (world, player, { structure_id }) => {
      const structure = ownThing(world, player, structure_id);
      const lifted = granted(liftFitting(world.goodsOf(player), placeOf(world, structure)));
      world.rebuild(structure, { regionalFitting: undefined });
      // `structure` was read before the rebuild and still names the fitting that came off. Looked
      // up again here, it would have none.
      const bound = unfitBound(player.record, [{ itemId: structure.regionalFitting ?? "", qty: 1 }]);
      return settle(world, player, { ...lifted, changes: { ...lifted.changes, ...bound } });
    },
    // Taking a bearing writes nothing: neither goods nor structure change, and the answer goes
    // straight back.
    REGIONAL_SURVEY: (world, player, { structure_id, source_id }) => {
      const structure = ownThing(world, player, structure_id);
      const { sourceId, text } = granted(surveyFrom(placeOf(world, structure), source_id));
      return { message: text, data: { source_id: sourceId } };
    },
  },
  around: fittedThings,
  use: { "world-prop": useThing },
  building: ({ regionalFitting }) => ({ regionalFitting }),
  landmarks: waymarksOf,
  // Ends early where nothing was fitted or no player is found for the owner's id.
  removed: (world, { regionalFitting, ownerId }) => {
    const owner = regionalFitting && world.playerWith(ownerId);
    if (!owner) return;
    const from = { sourceKey: "regional-fitting", reason: "fitting_removed" };
    sendFittedHome(world, owner, { goods: [{ itemId: regionalFitting, qty: 1 }] }, from);
  },
};

/**
 * Ownership is settled first and distance second, so somebody else's thing is refused as such from
 * near and far. Reach is measured to the middle of the site.
 */
function ownThing(world: World, player: LivePlayer, id: string): PlacedStructure {
  const thing = ownStructure(world, player, id);
  requireReach(player, siteCenter(thing), USUAL_REACH, "Walk closer to use that.");
  return thing;
}

/**
 * The plot goes along as `bed`, so that the rules can judge a cover by the crop under it, as when
 * a lift has to wait for the harvest.
 */
function placeOf(world: World, structure: PlacedStructure): FittingPlace {
  const { templateId, regionalFitting } = structure;
  return { templateId, regionalFitting, bed: plotOf(world, structure) };
}

/** Plots open by themselves. */
function fittedThings(world: World, { account }: LivePlayer): GameTarget[] {
  return world
    .builtBy(account.id)
    .filter(({ templateId }) => templateId !== "FARM_PLOT" && takesFittings(templateId))
    .map((thing) => ({
      ...target(`world-prop:${thing.id}`, siteLabel(thing.templateId), siteCenter(thing)),
      range: FITTING_REACH,
    }));
}

/** A warm bench is also rested on. */
function useThing(world: World, player: LivePlayer, id: string): Reply {
  const thing = ownThing(world, player, id);
  const data: ResultData = { open_panel: "fittings", structure_id: id };
  // Other things just open the panel. The bench opens it as well, but first settles the rest,
  // which depends on the time of use.
  if (thing.regionalFitting !== "THERMAL_HEARTH_BENCH") return { data };
  return { ...settle(world, player, restByHearth(world.goodsOf(player), Date.now())), data };
}

/** On the owner's map only. */
function waymarksOf(world: World, { account }: LivePlayer): WorldLandmark[] {
  // The mark is made like that of any structure, then its template and tier are overwritten, so a
  // pennant with a beacon shows as a waymark of tier 1.
  return world
    .builtBy(account.id)
    .filter(({ regionalFitting }) => isBeacon(regionalFitting))
    .map((thing) => ({ ...markOf(world.nameOf, thing), templateId: "PERSONAL_WAYMARK", tier: 1 }));
}
