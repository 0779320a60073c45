import { siloCapacityWith } from "@brindova/content/farming/silo";
import { hasMachines } from "@brindova/content/machines";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { computeCharacterStatsView } from "@brindova/content/stats/record";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { planeDistance } from "@brindova/rules/game/tiles";
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { effectiveCharacterStats } from "@brindova/rules/specializations";
import { useState } from "react";
import type { GatedSend } from "../harbour/shell/commands";
import { useShellServices } from "../harbour/shell/shell";
import { openPanel } from "../harbour/shell/view";
import { useActor, useGame, useNotice, usePending, useSend } from "../harbour/shell/world";
import { InventoryScreen } from "../inventory/InventoryScreen";
import type { Farmland, FittingGroup, HubTab } from "../inventory/InventoryScreen/props";
import { MaterialsPanel } from "../inventory/MaterialsPanel";
import { findStationProjectJobs } from "../projects/homeProjects";
import { JobBench } from "../projects/JobBench";
import { craftingStationActions } from "./craftingStationActions";
import { goodsCommands } from "./goodsCommands";
import { bagOf, builtStructures, carriedBy, harmonyOf, isInside, specializationOf } from "./hudState";
import type { PanelProps, Station } from "./panel";
import { upgradeOffer } from "./upgradeOffer";
import { useHudClock } from "./useHudClock";

const GROUND_REACH = 192;

/** The screen of goods with the shared world behind it. */
export default function GoodsPanel(props: PanelProps) {
  const { you } = useGame();
  const { station, close } = props;
  // Asked for again whenever the panel is opened anew.
  const [recipesAt, showRecipesAt] = useState<Station | null>(null);
  if (!you.openWorld) return <MaterialsPanel close={close} />;
  const work =
    station.tab === "craft" && recipesAt !== station
      ? findStationProjectJobs(you.homeProjects, station.structureId, station.machineId)
      : null;
  if (work) return <JobBench work={work} showRecipes={() => showRecipesAt(station)} close={close} />;
  return <GoodsScreen {...props} />;
}

function GoodsScreen({ station, close }: PanelProps) {
  const shell = useShellServices();
  const game = useGame();
  const actor = useActor();
  const now = useHudClock(game);
  const pending = usePending();
  const notice = useNotice();
  const send = useSend();
  const { you, worldStructures = [], groundItems = [] } = game;
  const specialization = specializationOf(you);
  const { title, perkSummary } = SPECIALIZATION_DEFINITIONS[specialization];
  const { used, capacity } = carriedBy(you);
  const bag = bagOf(you);
  const inside = isInside(you);
  const built = builtStructures(game);
  const hasHouse = Boolean(you.homeBuilt) || countOf(built, "CABIN") > 0;
  const isAtHome = you.surface?.homeId === you.homeId && you.surface.floor === 0;
  const hasMarket = worldStructures.some(
    ({ templateId, complete }) => templateId === "MARKET_STORE" && complete !== false,
  );
  const commands = goodsCommands(send, game, station);
  const { workOrders } = game;
  const site = worldStructures.find(({ id }) => id === station.structureId);
  return (
    <InventoryScreen
      {...commands.pack}
      bag={bag}
      now={now}
      carryUsed={used}
      carryCapacity={capacity}
      pending={pending}
      notice={notice}
      onlineMode
      activeTab={station.tab as HubTab}
      characterName={actor?.character_name ?? actor?.username}
      specializationTitle={title}
      specializationPerk={perkSummary}
      characterStats={
        you.characterStats ?? computeCharacterStatsView(null, specialization, bag, { inSanctuary: inside })
      }
      stats={effectiveCharacterStats(specialization, harmonyOf(game).distinctSpecializations)}
      knowledge={you.knowledge}
      houseStorage={you.houseStorage ?? createCabinet()}
      hasBuiltHouse={hasHouse}
      youId={you.id}
      pendingClaims={you.pendingClaims}
      materialJournal={you.materialJournal}
      cultivation={you.cultivation}
      discoveryStamps={you.inventory.Stamp}
      nearbyGroundItems={
        actor && !inside && !game.encounter
          ? groundItems.filter((item) => planeDistance(item, actor) <= GROUND_REACH)
          : []
      }
      canDrop={!inside && !game.encounter}
      studioStationId={station.structureId ?? undefined}
      upgradeTarget={upgradeOffer(game, station)}
      storage={{ ...commands.storage, canAccessStorage: hasHouse && isAtHome }}
      market={
        hasMarket
          ? {
              ...commands.market,
              storeTier: site?.templateId === "MARKET_STORE" ? site.tier : undefined,
              workOrders,
              marketListings: game.marketListings,
              stewardship: you.stewardship,
              gemSettings: you.gemSettings,
              configuredCrafts: you.configuredCrafts,
            }
          : undefined
      }
      craft={{
        ...commands.craft,
        ...craftingStationActions(game, pending, station.machineId, station.structureId, send),
        workOrders,
        activeMachine: station.machineId,
        configuredCrafts: you.configuredCrafts,
        creatorEntitlements: you.creatorEntitlements,
        scribingStaminaCosts: you.scribingStaminaCosts,
      }}
      pavilion={
        site && hasMachines(site.templateId)
          ? {
              ...commands.pavilion,
              structure: site,
              onOpen: () => openPanel(shell, { ...station, tab: "pavilion_upgrade" }),
              isForLevel: station.machineId !== null,
            }
          : undefined
      }
      fitting={fittingGroup(send, game, station)}
      farm={{ ...commands.farm, ...farmland(game, built, station) }}
      onDismissNotice={shell.notices.dismiss}
      onClose={close}
    />
  );
}

/** The thing or the plot whose screen is open. */
function fittingGroup(
  send: GatedSend,
  { worldStructures = [] }: GameState,
  { tab, structureId, plotId }: Station,
): FittingGroup | undefined {
  const wanted = tab === "farm_plot" ? plotId : tab === "fittings" ? structureId : null;
  const target = worldStructures.find(({ id }) => id === wanted);
  if (!target) return undefined;
  const structure_id = target.id;
  return {
    target,
    onFit: (item_id) => send("REGIONAL_FIT", { structure_id, item_id }),
    onUnfit: () => send("REGIONAL_UNFIT", { structure_id }),
    onSurvey: (source_id) =>
      send("REGIONAL_SURVEY", { structure_id, source_id } as CommandPayloads["REGIONAL_SURVEY"]),
  };
}

function farmland(game: GameState, built: readonly WorldStructure[], station: Station): Farmland {
  const { you, worldStructures = [] } = game;
  const count = (...templates: string[]) => countOf(built, ...templates);
  const site = worldStructures.find(({ id }) => id === station.structureId);
  return {
    farmPlots: game.farmPlots,
    farmCritters: game.farmCritters,
    farmSilo: you.farmSilo,
    farmResources: {
      Vurozore: you.inventory.Vurozore,
      Shorestone: you.stone ?? 0,
      Vudadorov: you.inventory.Vudadorov,
    },
    focusPlotId: station.plotId,
    siloBuildingCount: count("FARM_SILO"),
    barnBuildingCount: count("FARM_BARN"),
    fenceBuildingCount: count("FENCE_WOOD", "FENCE_STONE"),
    scarecrowBuildingCount: count("SCARECROW"),
    maxSiloCapacity: siloCapacityWith(built),
    publicBarn: site?.templateId === "FARM_BARN" && site.publicCraft === true,
  };
}

function countOf(built: readonly WorldStructure[], ...templates: string[]): number {
  return built.filter(({ templateId }) => templates.includes(templateId)).length;
}
