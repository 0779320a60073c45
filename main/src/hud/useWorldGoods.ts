/*
 * Gathers the props of the inventory screen from the game state, the open station and the commands
 * that can be sent. The station's ids pick out the structure, plot and machine in question, and
 * these decide which sections are filled: market, pavilion and fitting stay undefined where they
 * do not apply. A helper adds who the player is and what they carry. Because the time comes from
 * the HUD clock, the props are made anew at each of its ticks.
 */
import { hasMachines } from "@brindova/content/machines";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { computeCharacterStatsView } from "@brindova/content/stats/record";
import type { GameState } from "@brindova/protocol/gameState";
import type { PlayerEntity } from "@brindova/protocol/messages";
import { planeDistance } from "@brindova/rules/game/tiles";
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { effectiveCharacterStats } from "@brindova/rules/specializations";
import { useShellServices } from "../harbour/shell/shell";
import { openPanel } from "../harbour/shell/view";
import { useActor, useGame, useNotice, usePending, useSend } from "../harbour/shell/world";
import type { InventoryScreenProps } from "../inventory/InventoryScreen";
import { builtStructures } from "../scene/buildings/own";
import { carriedGoods } from "../scene/buildings/siteNeeds";
import { isOutdoors } from "../scene/whereabouts";
import { craftingStationActions } from "./craftingStationActions";
import { goodsCommands } from "./goodsCommands";
import { bagOf, carriedBy, harmonyOf, isInside, specializationOf } from "./hudState";
import type { Station } from "./panel";
import { upgradeOffer } from "./upgradeOffer";
import { useHudClock } from "./useHudClock";

/**
 * The limit itself still counts: an item at a distance of 192 from the player is listed, one at
 * 193 is not.
 */
const GROUND_REACH = 192;

/** The player's goods in the shared world, and what can be done with them where they stand. */
export function useWorldGoods(station: Station): Omit<InventoryScreenProps, "onClose"> {
  const shell = useShellServices();
  const game = useGame();
  const actor = useActor();
  const pending = usePending();
  const send = useSend();
  const now = useHudClock(game);
  const notice = useNotice();
  const { you, workOrders, worldStructures = [] } = game;
  const { configuredCrafts, gemSettings } = you;
  const { structureId, machineId, plotId, tab } = station;
  const { pack, storage, market, craft, pavilion, farm, fittingOf } = goodsCommands(send, game, station);
  const built = builtStructures(game);
  // Either sign is enough: the flag on the player, or a finished CABIN among their own structures.
  const hasBuiltHouse = Boolean(you.homeBuilt) || built.some(({ templateId }) => templateId === "CABIN");
  // Storage opens only on floor 0 of the player's own home, and only together with hasBuiltHouse.
  // Outdoors there is no surface, so the floor is not read.
  const isAtHome = you.surface?.homeId === you.homeId && you.surface.floor === 0;
  // Any market in the world will do, whoever owns it. A structure that says nothing about
  // `complete` counts as finished; only an explicit false rules it out.
  const hasMarket = worldStructures.some(
    ({ templateId, complete }) => templateId === "MARKET_STORE" && complete !== false,
  );
  // Stays undefined when the screen was opened without a structure or the structure is no longer
  // in the world. Whatever depends on it below then falls away or stays undefined.
  const site = worldStructures.find(({ id }) => id === structureId);
  // On the farm_plot tab the thing to be fitted is named by plotId, elsewhere by structureId. It
  // is passed on only for the tabs farm_plot and fittings, so a site behind another tab gets no
  // fitting.
  const fitted = tab === "farm_plot" ? worldStructures.find(({ id }) => id === plotId) : site;
  // Where two spreads or fields share a key, the later one wins, so the order matters: the
  // player's goods come after the pack's commands, and the station's crafting actions after the
  // general ones.
  return {
    ...pack,
    ...playerGoods(game, actor),
    hasBuiltHouse,
    now,
    pending,
    notice,
    onDismissNotice: shell.notices.dismiss,
    onlineMode: true,
    studioStationId: structureId ?? undefined,
    upgradeTarget: upgradeOffer(game, station),
    storage: { ...storage, canAccessStorage: hasBuiltHouse && isAtHome },
    market: hasMarket
      ? {
          ...market,
          storeTier: site?.templateId === "MARKET_STORE" ? site.tier : undefined,
          workOrders,
          marketListings: game.marketListings,
          stewardship: you.stewardship,
          gemSettings,
          configuredCrafts,
        }
      : undefined,
    craft: {
      ...craft,
      ...craftingStationActions(game, pending, machineId, structureId, send),
      workOrders,
      boundCounts: you.stewardship?.boundCounts,
      activeMachine: machineId,
      configuredCrafts,
      creatorEntitlements: you.creatorEntitlements,
      scribingStaminaCosts: you.scribingStaminaCosts,
    },
    pavilion:
      site && hasMachines(site.templateId)
        ? {
            ...pavilion,
            structure: site,
            // Only the tab changes. The structure and machine ids are carried over, so the next
            // screen finds the same site.
            onOpen: () => openPanel(shell, { ...station, tab: "pavilion_upgrade" }),
            isForLevel: machineId !== null,
          }
        : undefined,
    fitting: fitted && ["farm_plot", "fittings"].includes(tab) ? fittingOf(fitted) : undefined,
    farm: {
      ...farm,
      farmBuildings: built,
      farmPlots: game.farmPlots,
      farmCritters: game.farmCritters,
      farmSilo: you.farmSilo,
      farmResources: carriedGoods(you),
      focusPlotId: plotId,
      publicBarn: site?.templateId === "FARM_BARN" && site.publicCraft === true,
      barnTier: site?.templateId === "FARM_BARN" ? site.tier : undefined,
    },
  };
}

/** Who the player is, and what they carry. */
function playerGoods(game: GameState, actor: PlayerEntity | null) {
  // A snapshot without ground items is treated as one with none, so the filter below always has a
  // list.
  const { you, groundItems = [] } = game;
  const specialization = specializationOf(you);
  const { title, perkSummary } = SPECIALIZATION_DEFINITIONS[specialization];
  const { used, capacity } = carriedBy(you);
  const bag = bagOf(you);
  // Matters only while the snapshot brings no characterStats: the view is then computed here from
  // the specialization, the bag and this flag.
  const inSanctuary = isInside(you);
  // Decides two things at once: whether something may be dropped, and whether items on the ground
  // are listed at all. Indoors, or without an actor to measure from, the list is empty.
  const canDrop = isOutdoors(game);
  return {
    youId: you.id,
    characterName: actor?.character_name ?? actor?.username,
    specializationTitle: title,
    specializationPerk: perkSummary,
    characterStats:
      you.characterStats ?? computeCharacterStatsView(null, specialization, bag, { inSanctuary }),
    stats: effectiveCharacterStats(specialization, harmonyOf(game).distinctSpecializations),
    knowledge: you.knowledge,
    cultivation: you.cultivation,
    discoveryStamps: you.inventory.Stamp,
    bag,
    carryUsed: used,
    carryCapacity: capacity,
    houseStorage: you.houseStorage ?? createCabinet(),
    pendingClaims: you.pendingClaims,
    materialJournal: you.materialJournal,
    canDrop,
    nearbyGroundItems:
      actor && canDrop ? groundItems.filter((item) => planeDistance(item, actor) <= GROUND_REACH) : [],
  };
}
