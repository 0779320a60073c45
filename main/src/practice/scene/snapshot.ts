/*
 * Condenses the live game state into one value for the page to draw, and assigns nothing to that
 * state along the way. `buildSnapshot` gathers the simple fields itself and leaves to helpers what
 * depends on time or place: nodes in range, work under way and farm plots. Two clocks run through
 * it and must not be swapped: `now` times the notice and the gathering bar, `wallMs` growth,
 * regrowth and the views of the creature and the labyrinth. Lists and maps are handed over as new
 * arrays in several places, but their elements are partly still the state's own objects.
 */
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { hasItemInHandOrBag, plotGrowthState } from "@brindova/content/farming/plots";
import { plotProtection } from "@brindova/content/farming/protection";
import { normalizeSilo } from "@brindova/content/farming/silo";
import { structureDoor } from "@brindova/rules/game/collision";
import { normalizeCabinet } from "@brindova/rules/inventory/cabinet";
import { carriedItemSummary, legacyResourceCounts } from "@brindova/rules/inventory/counts";
import { normalizeBag } from "@brindova/rules/inventory/normalize";
import { bagCarryWeight } from "@brindova/rules/inventory/weight";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { carryCapacityOf, statsOf } from "@brindova/rules/play/player";
import { resourceNodeState } from "@brindova/rules/play/regrowth";
import { siteLabel } from "@brindova/rules/play/sites";
import { LOCAL_PLAYER_ID, type PracticeSnapshot } from "../types";
import { nearestConstructionSite } from "./construction";
import { nearestSalvage } from "./gathering";
import { coastalView } from "./hazards";
import { distanceTo, isAtDoor, nearbyGroundItemsList } from "./nearby";
import { playerOf } from "./pack";
import { type PracticeState, playerPoint } from "./state";

const CANDIDATES_WITHIN = 1024;

/** All that the page shows, copied out of its state. `now` is frame time. */
export function buildSnapshot(state: PracticeState, now: number, wallMs: number): PracticeSnapshot {
  const { inside, homeCabin, knowledge, mazeState, mazeHistory } = state;
  // During a labyrinth run this is the position within the run, because `state.position` stays at
  // the cave's mouth until the player is out again.
  const { x, y } = playerPoint(state);
  const player = playerOf(state);
  const nearbyGroundItems = nearbyGroundItemsList(state);
  const encounter = coastalView(state, wallMs);
  // The player's own notice wins while its time lasts. From `noticeUntil` on, or if its text is
  // empty, the labyrinth's notice shows through, if there is one.
  const notice = (now < state.noticeUntil && state.noticeText) || mazeState?.notice;
  // Optional parts are spread in behind a condition. Spreading null, false or undefined adds
  // nothing, so the key is absent instead of holding an empty value.
  return {
    resourceCandidates: resourceCandidates(state, wallMs),
    position: { x, y },
    cabin: inside,
    nearCabin: isAtDoor(state),
    homeBuilt: homeCabin !== null,
    homeEntered: state.homeEntered,
    ...(homeCabin && { homeLocation: structureDoor(homeCabin).door }),
    inventory: legacyResourceCounts(state.bag),
    items: carriedItemSummary(state.bag),
    bag: normalizeBag(state.bag),
    houseStorage: normalizeCabinet(state.houseStorage),
    farmSilo: normalizeSilo(state.farmSilo),
    farmPlots: shownPlots(state, wallMs),
    farmCritters: [...state.farmCritters.values()],
    characterStats: statsOf(player),
    knowledge: {
      ...knowledge,
      learnedScrollIds: [...knowledge.learnedScrollIds],
      milestoneScrollIds: [...knowledge.milestoneScrollIds],
    },
    groundItems: state.groundItems.map((item) => ({ ...item })),
    nearbyGroundItems,
    nearbyGroundItem: nearbyGroundItems[0] ?? null,
    carryCapacity: carryCapacityOf(player),
    carryUsed: bagCarryWeight(state.bag),
    structures: [...state.structures],
    salvageCount: state.gatherCount,
    starterPouchProgress: state.starterPouchProgress,
    starterPouchReady: state.starterPouchReady,
    starterPouchClaimed: state.starterPouchClaimed,
    nearbySalvage: nearestSalvage(state, wallMs),
    nearbySite: nearestConstructionSite(state),
    ...(encounter && { coastalEncounter: encounter }),
    ...(mazeState && { tunnelMaze: mazeRunView(mazeState, wallMs) }),
    mazeQuestClaimable: mazeHistory.claimable,
    mazeClearCount: mazeHistory.clearCount,
    dragonStage: state.dragonStage,
    dragonPosition: { ...state.dragonPos },
    ...underWay(state, now),
    ...(notice && { notice }),
    ...(state.objectPose?.status && { objectStatus: state.objectPose.status }),
  };
}

/**
 * Keeps the nodes up to and including 1024 away and copies each, so that `harvestable` never lands
 * on the state's own nodes.
 */
function resourceCandidates(state: PracticeState, wallMs: number): PracticeSnapshot["resourceCandidates"] {
  return state.salvageNodes
    .filter((node) => distanceTo(state, node) <= CANDIDATES_WITHIN)
    .map((node) => {
      // A node without a record goes in with undefined, which is the normal case for one that
      // nobody has harvested yet.
      const { harvestable } = resourceNodeState(node, state.resourceNodeRecords.get(node.id), wallMs);
      return { ...node, harvestable };
    });
}

function underWay(
  { activeGather, activeBuildId, structures }: PracticeState,
  now: number,
): Pick<PracticeSnapshot, "activeGather" | "activeBuild"> {
  // Without an active build the id is null and matches no structure. The same happens if the
  // structure has gone since, and `activeBuild` is then left out.
  const site = structures.find(({ id }) => id === activeBuildId);
  return {
    ...(activeGather && {
      activeGather: {
        id: activeGather.id,
        label: activeGather.label,
        resource: activeGather.node.resource,
        percent: sharePercent(now - activeGather.startedAt, activeGather.endsAt - activeGather.startedAt),
      },
    }),
    ...(site && {
      activeBuild: {
        id: site.id,
        label: siteLabel(site.templateId),
        percent: resolveConstructionProgress(site).percent,
        working: true,
      },
    }),
  };
}

/**
 * Gathering from 1000 to 3500, seen at 2000, gives 1000 / 2500, so 40. The divisor is at least 1,
 * which keeps a span of zero from yielding NaN, and the limits hold a late frame at 100.
 */
function sharePercent(done: number, whole: number): number {
  return Math.min(100, Math.max(0, Math.round((done / Math.max(1, whole)) * 100)));
}

/** Other people's plots, and the player's own as soon as they are built. */
function shownPlots({ farmPlots, structures, bag }: PracticeState, wallMs: number) {
  const hasScythe = hasItemInHandOrBag(bag, "HARVEST_SCYTHE");
  return [...farmPlots.values()].flatMap((plot) => {
    if (plot.ownerId !== LOCAL_PLAYER_ID) {
      return [plotGrowthState({ ...plot, fenced: true, scarecrowProtected: true }, wallMs)];
    }
    // An empty array makes `flatMap` drop the plot, so one whose structure is unfinished or gone
    // does not appear.
    if (!structures.some(({ id, complete }) => id === plot.structureId && complete)) return [];
    // Protection is worked out anew from the structures for each snapshot. Spread after the plot,
    // it overrides flags of the same name there.
    const { fenced, scarecrowProtected } = plotProtection(plot.x, plot.y, plot.upgradeTier, structures);
    return [plotGrowthState({ ...plot, fenced, scarecrowProtected }, wallMs, hasScythe)];
  });
}
