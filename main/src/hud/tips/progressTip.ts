import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { buildingDefinition } from "@brindova/content/buildings/requirements";
import type { GameState } from "@brindova/protocol/gameState";
import { stakedFromAfar } from "@brindova/rules/play/sites";
import { isFirstApparatus } from "../../scene/puzzleControl";
import { builtStructures, carriedBy, ownStructures } from "../hudState";
import { nextErrand } from "./wayToFarm";

/** What to do next, in one line. */
export function progressTip(game: GameState): string {
  return (
    mazeTip(game) ??
    encounterTip(game) ??
    placeTip(game) ??
    workTip(game) ??
    voyageTip(game) ??
    (game.you.openWorld ? homesteadTip(game) : islandTip(game))
  );
}

function mazeTip({ tunnelMaze, quests }: GameState): string | undefined {
  if (tunnelMaze) {
    const { entranceName, vault, seals } = tunnelMaze;
    if (vault.claimed) {
      return `${entranceName} · Stolen Strongbox secured — race back to the Sea-Cave Exit Stairs!`;
    }
    if (vault.unlocked) return `${entranceName} · All 3 Seals broken! Open the Deep Vault chest.`;
    const pulled = seals.filter((seal) => seal.pulled).length;
    return `${entranceName} · Find and release ${3 - pulled} remaining Seal Valve(s) (${pulled}/3) to unbar the Deep Vault`;
  }
  return quests?.claimableRewardQuestIds?.length
    ? "The Driftline Labyrinth cleared · Click Collect Reward to claim your haul!"
    : undefined;
}

function encounterTip({ encounter, you }: GameState): string | undefined {
  if (!encounter) return undefined;
  const { kind, closed, creatures = [], vessels = [], bays, stage } = encounter;
  const saved = "your rewards are saved · explore or return Home";
  if (kind === "LANTERN_SHOAL") {
    if (closed) return `All lantern creatures rescued · ${saved}`;
    const rescued = creatures.filter(({ state }) => state === "rescued").length;
    return `${rescued}/3 lantern creatures safe · sweep alcoves with Farbeam, guide with Gust, and Anchor at the refuge`;
  }
  if (kind === "HANGING_GARDEN") {
    if (closed) return `The Hanging Garden is in bloom · ${saved}`;
    const planted = vessels.filter((vessel) => vessel.planted).length;
    return planted >= 2
      ? "Both seed vessels planted · Anchor the Skyflower bloom in the sanctuary"
      : `Grow Skyvine bridges, Reveal matching beds, and plant ${planted}/2 seed vessels`;
  }
  if (closed) return `The dome is open · ${saved}`;
  if (bays.some(({ carrier }) => carrier === you.id)) {
    return "Carry your coupling to its matching central feed";
  }
  if (stage === 2) return "All feeds connected · operate the dome lift, then the star instrument";
  const fitted = bays.filter((bay) => bay.fitted).length;
  return `${fitted}/${bays.length} feeds connected · read the diagrams and follow the brass pipes`;
}

function placeTip({ you, navigation, targets, worldStructures }: GameState): string | undefined {
  if (you.skiff) {
    return navigation.autopilot?.status === "sailing"
      ? "Skiff under sail · your House stays on land"
      : "Sail to the Observatory marker, then choose the voyage together";
  }
  if (!you.surface) return undefined;
  const { buildingTemplate: template = "CABIN" } = you.surface;
  if (template !== "CABIN") {
    const name = buildingDefinition(template)?.name ?? template;
    return `${name} · walk up to a machine bay to build or craft, or tap the south doorway to leave`;
  }
  const apparatus = targets.find(isFirstApparatus);
  if (apparatus) return `${apparatus.label} · tap the apparatus or press E`;
  const { homeId, structureId } = you.surface;
  const host = homeId !== you.homeId && worldStructures?.find(({ id }) => id === structureId)?.ownerName;
  return `${host ? `${host}’s` : "Your"} House · tap the south doorway to leave`;
}

function workTip({ you: { interaction }, targets }: GameState): string | undefined {
  if (!interaction) return undefined;
  const label = targets.find(({ id }) => id === interaction.targetId)?.label ?? "Working";
  if (interaction.power === "SALVAGE") return "Gathering · tap again to stop";
  const isBuilding = interaction.power === "CONSTRUCT";
  // The site is called after what one does there.
  return `${isBuilding ? `Building ${label.replace(/^Build /, "")}` : label} · tap again to stop`;
}

function voyageTip({ flotillas, you, now, navigation }: GameState): string | undefined {
  const proposal = flotillas.find(({ id }) => id === you.flotillaId)?.proposal;
  if (proposal && proposal.expiresAt > now) {
    return "Group travel proposal active · choose I’m Ready or Cancel";
  }
  return navigation.autopilot?.status === "sailing"
    ? "Skiff under sail · walk freely or tap Stop to cancel"
    : undefined;
}

function homesteadTip(game: GameState): string {
  const { you } = game;
  const { used, capacity } = carriedBy(you);
  const pack = `Pack ${used}/${capacity}`;
  if (!you.homeBuilt) {
    const site = ownStructures(game).find(({ complete }) => complete === false);
    if (site && resolveConstructionProgress(site).materialsComplete) return stakedFromAfar(site.templateId);
    return site
      ? `Step 2/5 · House site staked — gather Wood & Stone (${pack}) and build stages until done`
      : `Step 1/5 · Gather Wood & Stone (${pack}), then open Build to place your House`;
  }
  switch (nextErrand(game)) {
    case "heart":
      return "Stand beside your House · open Build and mount one free starter heart";
    case "wood":
      return `Gather shoreline Wood · ${you.tutorial.salvage.length}/3 tutorial finds saved`;
    case "lantern":
      return "Build and finish a Lantern beside your House";
    case "relay":
    case "compass":
      return "Enter your House · attune the relay, recover the Wayfinder Compass and install it";
    case "voyage":
      return "Compass saved · board the coastal skiff to explore the Observatory solo or with your Group";
  }
  const workshop = builtStructures(game).find(({ templateId }) => templateId === "WORKSHOP");
  if (!workshop) {
    return "Step 3/5 · House built · Next: build a Tilled Farm Plot (Lv 2) and Carpenter’s Workshop (Lv 3) open-air crafting pavilion";
  }
  return workshop.machines?.includes("MACHINE_WORKBENCH")
    ? "Homestead & Workshop active · expand Tier II–III upgrades, craft tools, or explore further regions"
    : "Step 4/5 · Walk into your open-air Carpenter’s Workshop pavilion and click a machine bay to build your Carpenter’s Workbench";
}

function islandTip({ you, flotillas }: GameState): string {
  const { plotClaimed, assembly, tutorial, structures } = you;
  if (!plotClaimed) return "Plot abandoned · long-press the map or open Build to claim a land plot";
  if (!assembly) return "Washed ashore · fit your free heart shrine at home";
  if (!tutorial.complete) {
    const finds = tutorial.salvage.length;
    if (finds < 3) return `Sail your skiff to Vurozore · ${finds}/3 found`;
    if (!structures.some(({ templateId }) => templateId === "LANTERN"))
      return "Build your first harbour lantern";
    return tutorial.relay ? "Bring your Tide Compass home" : "Attune the labelled harbour relay";
  }
  const crew = flotillas.find(({ id }) => id === you.flotillaId);
  if (crew?.shoreDock) {
    return "Coastal mooring active · walk ashore to gather & survey, or retract mooring at the post";
  }
  return crew?.destination === "OCEAN"
    ? "Long-press the map to sail by skiff or attune a Waygate"
    : "Long-press anywhere on the map to sail your skiff";
}
