/*
 * Picks the one line that tells the player what to do next. A chain of functions is asked in order
 * of urgency, from maze and encounter over the place and the work in hand to the voyage, and each
 * returns undefined when it has nothing to say. The last link, for the homestead or the island,
 * returns a line in any case, so progressTip has one for each state. They keep no state and read
 * the GameState alone, apart from the wording of the apparatus tip, which also depends on touch.
 */
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { buildingDefinition } from "@brindova/content/buildings/requirements";
import { FINDS } from "@brindova/content/first-steps";
import type { GameState } from "@brindova/protocol/gameState";
import { firstApparatus } from "../../harbour/scene/atHand";
import { helmOfOthers } from "../../harbour/scene/helm";
import { isInReach } from "../../harbour/scene/nextInHall";
import type { Translate } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { toldHere } from "../../i18n/told";
import { houseSite } from "../../scene/buildings/own";
import { workshopToUse } from "../../scene/buildings/publicWorkshop";
import { isFirstApparatus } from "../../scene/puzzleControl";
import { toTap, toUse } from "../../scene/toUse";
import { ownCrew } from "../../scene/whereabouts";
import { carriedBy } from "../hudState";
import { nextBuilding } from "./homestead";
import { onboardingStage, STAGE } from "./onboarding";
import { nextErrand } from "./wayToFarm";

/** What to do next, in one line. */
export function progressTip(t: Translate, game: GameState): string {
  // The order is the priority: the first function that returns something hides all that follow.
  // Moving one changes what players read, for example a group proposal is not mentioned while a
  // job is in hand, because workTip comes before voyageTip.
  return (
    mazeTip(t, game) ??
    encounterTip(t, game) ??
    placeTip(t, game) ??
    workTip(t, game) ??
    voyageTip(t, game) ??
    (game.you.openWorld ? homesteadTip(t, game) : islandTip(t, game))
  );
}

function mazeTip(t: Translate, { tunnelMaze, quests }: GameState): string | undefined {
  // Inside the maze each path returns, so the reward line further down is for those who have left
  // it.
  if (tunnelMaze) {
    const { entranceName, vault, seals } = tunnelMaze;
    const name = toldHere(entranceName);
    // Claimed is asked before unlocked, or somebody who holds the strongbox could still be told to
    // open the chest.
    if (vault.claimed) {
      return t(
        "tips.mazeOut",
        { name },
        "{{name}} · Stolen Strongbox secured — race back to the Sea-Cave Exit Stairs!",
      );
    }
    if (vault.unlocked)
      return t("tips.mazeVault", { name }, "{{name}} · All 3 Seals broken! Open the Deep Vault chest.");
    // With one valve pulled this reads "release 2 remaining" and "(1/3)". The total of 3 is
    // written out here and in the sentences, so they have to change together.
    const pulled = seals.filter((seal) => seal.pulled).length;
    return t(
      "tips.mazeSeals",
      { name, left: 3 - pulled, pulled },
      "{{name}} · Find and release {{left}} remaining Seal Valve(s) ({{pulled}}/3) to unbar the Deep Vault",
    );
  }
  // Missing quests, a missing list and an empty list all end in undefined and let the next
  // function speak.
  return quests?.claimableRewardQuestIds?.length
    ? t("tips.mazeReward", {}, "The Driftline Labyrinth cleared · Click Collect Reward to claim your haul!")
    : undefined;
}

function encounterTip(t: Translate, { encounter, you }: GameState): string | undefined {
  if (!encounter) return undefined;
  // Creatures and vessels may be absent and then count as none. The bays have no such default, as
  // they are read only after the shoal and the garden have returned.
  const { kind, closed, creatures = [], vessels = [], bays, stage } = encounter;
  if (kind === "LANTERN_SHOAL") {
    if (closed)
      return t(
        "tips.shoalDone",
        {},
        "All lantern creatures rescued · your rewards are saved · explore or return Home",
      );
    const rescued = creatures.filter(({ state }) => state === "rescued").length;
    return t(
      "tips.shoal",
      { rescued },
      "{{rescued}}/3 lantern creatures safe · sweep alcoves with Farbeam, guide with Gust, and Anchor at the refuge",
    );
  }
  if (kind === "HANGING_GARDEN") {
    if (closed)
      return t(
        "tips.gardenDone",
        {},
        "The Hanging Garden is in bloom · your rewards are saved · explore or return Home",
      );
    const planted = vessels.filter((vessel) => vessel.planted).length;
    // From two planted vessels on the tip turns to the bloom. With one it still reads "plant 1/2
    // seed vessels".
    return planted >= 2
      ? t("tips.gardenBloom", {}, "Both seed vessels planted · Anchor the Skyflower bloom in the sanctuary")
      : t(
          "tips.garden",
          { planted },
          "Grow Skyvine bridges, Reveal matching beds, and plant {{planted}}/2 seed vessels",
        );
  }
  // Whatever is neither shoal nor garden is told as the dome, so a new kind of encounter needs its
  // own branch above this line.
  if (closed)
    return t("tips.domeOpen", {}, "The dome is open · your rewards are saved · explore or return Home");
  // This looks for the player's own id: a coupling in a companion's hands does not change the
  // line. It comes before the stage and the count, since whoever carries something has a nearer
  // task.
  if (bays.some(({ carrier }) => carrier === you.id)) {
    return t("tips.coupling", {}, "Carry your coupling to its matching central feed");
  }
  if (stage === 2) {
    return t("tips.dome", {}, "All feeds connected · operate the dome lift, then the star instrument");
  }
  // Here the total comes from the bays themselves, so one fitted bay of three reads "1/3 feeds
  // connected".
  const fitted = bays.filter((bay) => bay.fitted).length;
  return t(
    "tips.feeds",
    { fitted, count: bays.length },
    "{{fitted}}/{{count}} feeds connected · read the diagrams and follow the brass pipes",
  );
}

function placeTip(t: Translate, game: GameState): string | undefined {
  const { you, navigation, targets, worldStructures } = game;
  // Aboard, one of three lines is returned at once, so neither the surface nor the later functions
  // are looked at. Sailing by autopilot is asked first, and then a passenger too reads that the
  // skiff is under sail rather than who steers.
  if (you.skiff) {
    if (navigation.autopilot?.status === "sailing") {
      return t("tips.skiffSails", {}, "Skiff under sail · your House stays on land");
    }
    // What helmOfOthers returns is spread into the values of the sentence, so it has to carry a
    // name. Without a result the player is asked to sail.
    const helm = helmOfOthers(game);
    return helm
      ? t("tips.passenger", { ...helm }, "{{name}} steers · you go ashore together at an isle")
      : t("tips.skiff", {}, "Sail to the Observatory marker, then choose the voyage together");
  }
  // Outdoors the question passes on to workTip. Indoors each path below returns, so work in hand
  // and voyages are not mentioned there.
  if (!you.surface) return undefined;
  // A surface without a template counts as a cabin and goes on to the apparatus and the owner.
  const { buildingTemplate: template = "CABIN" } = you.surface;
  if (template !== "CABIN") {
    // A template without a definition is called by its id, so the sentence does not lose its name.
    const name = buildingName(t, template, buildingDefinition(template)?.name ?? template);
    return t(
      "tips.workshop",
      { name },
      "{{name}} · walk up to a machine bay to build or craft, or tap the south doorway to leave",
    );
  }
  // The first match in the order of the targets counts, not the nearest one. In the test the
  // Compass is named although the pedestal is nearer to the door.
  const apparatus = targets.find(isFirstApparatus);
  if (apparatus) {
    // The key is mentioned only if pressing it would work from here. In the test that holds at
    // 170, 140 but not at 128, 144, where the tip speaks of tapping alone.
    const isByKey = firstApparatus(game, you.surface) && isInReach(apparatus, you.surface);
    return (isByKey ? toUse : toTap)(t, apparatus.label);
  }
  const { homeId, structureId } = you.surface;
  // The owner is looked up only when the homeId is not the player's own. At home the expression is
  // false and the last line applies.
  const host = homeId !== you.homeId && worldStructures?.find(({ id }) => id === structureId)?.ownerName;
  return host
    ? t("tips.houseOf", { name: host }, "{{name}}’s House · tap the south doorway to leave")
    : t("tips.yourHouse", {}, "Your House · tap the south doorway to leave");
}

function workTip(
  t: Translate,
  { you: { interaction }, targets, worldStructures = [] }: GameState,
): string | undefined {
  if (!interaction) return undefined;
  // The target may have left the list while the work goes on, and then a general word takes the
  // place of its label.
  const label =
    targets.find(({ id }) => id === interaction.targetId)?.label ?? t("tips.working", {}, "Working");
  if (interaction.power === "SALVAGE") return t("tips.gathering", {}, "Gathering · tap again to stop");
  // Work on a site is aimed at "construct:" and the id of the structure, so a structure "s1" is
  // found through "construct:s1".
  const site = worldStructures.find(({ id }) => interaction.targetId === `construct:${id}`);
  // The site is called after what one does there.
  return interaction.power === "CONSTRUCT"
    ? t(
        "tips.building",
        { name: buildingName(t, site?.templateId ?? "", label.replace(/^Build /, "")) },
        "Building {{name}} · tap again to stop",
      )
    : t("tips.tapToStop", { name: label }, "{{name}} · tap again to stop");
}

function voyageTip(t: Translate, game: GameState): string | undefined {
  const { now, navigation } = game;
  const proposal = ownCrew(game)?.proposal;
  // A proposal that expires exactly now is already over. A running one is told before the sailing
  // skiff, because it waits for an answer.
  if (proposal && proposal.expiresAt > now) {
    return t("tips.proposal", {}, "Group travel proposal active · choose I’m Ready or Cancel");
  }
  // Reached only by somebody who is not aboard, since placeTip has answered for a player with a
  // skiff. That is why this line speaks of walking.
  return navigation.autopilot?.status === "sailing"
    ? t("tips.autopilot", {}, "Skiff under sail · walk freely or tap Stop to cancel")
    : undefined;
}

function homesteadTip(t: Translate, game: GameState): string {
  const { you } = game;
  const { used, capacity } = carriedBy(you);
  if (!you.homeBuilt) {
    const site = houseSite(game);
    // Asked before step 2, which would go on sending the player to gather although the site has
    // all it takes.
    if (site && resolveConstructionProgress(site).materialsComplete) {
      return t("hud.enoughForSite", {}, "That is enough. Next: tap the site of your House to build it.");
    }
    return site
      ? t(
          "tips.step2",
          { used, capacity },
          "Step 2/5 · House site staked — gather Wood & Stone (Pack {{used}}/{{capacity}}) and build stages until done",
        )
      : t(
          "tips.step1",
          { used, capacity },
          "Step 1/5 · Gather Wood & Stone (Pack {{used}}/{{capacity}}), then open Build to place your House",
        );
  }
  // An errand goes before the numbered steps below. Without one no case matches and the function
  // goes on after the switch. Relay and compass share a line, as both are done inside the House.
  switch (nextErrand(game)) {
    case "heart":
      return t("tips.heart", {}, "Stand beside your House · open Build and mount one free starter heart");
    case "wood":
      return t(
        "tips.wood",
        { finds: you.tutorial.salvage.length },
        "Gather shoreline Wood · {{finds}}/3 tutorial finds saved",
      );
    case "lantern":
      return t("tips.lantern", {}, "Build and finish a Lantern beside your House");
    case "relay":
    case "compass":
      return t(
        "tips.compass",
        {},
        "Enter your House · attune the relay, recover the Wayfinder Compass and install it",
      );
    case "voyage":
      return t(
        "tips.voyage",
        {},
        "Compass saved · board the coastal skiff to explore the Observatory solo or with your Group",
      );
  }
  // This has to come before the stage is read. In wayToFarm.test a player near a public Workshop
  // is at stage 7 without a chisel as well as with one, and with one reads that the Workshop is
  // active. Without this check both would read that.
  if (workshopToUse(game)) {
    return t(
      "tips.step4Public",
      {},
      "Step 4/5 · A public Carpenter’s Workshop stands near your House · walk over and make a Stone Chisel",
    );
  }
  const stage = onboardingStage(game);
  if (stage < STAGE.workshop) {
    // The Farm Plot goes first. Once nextBuilding has moved on to the Workshop, the plot is told
    // as built.
    if (nextBuilding(game) === "WORKSHOP") {
      return t(
        "tips.step3Workshop",
        {},
        "Step 3/5 · Farm Plot built · Next: build a Carpenter’s Workshop (Lv 3) open-air crafting pavilion",
      );
    }
    return t(
      "tips.step3",
      {},
      "Step 3/5 · House built · Next: build a Tilled Farm Plot (Lv 2) and Carpenter’s Workshop (Lv 3) open-air crafting pavilion",
    );
  }
  // Lower stages have returned above, so here anything but the workbench stage reads step 4.
  return stage === STAGE.workbench
    ? t(
        "tips.allSteps",
        {},
        "Homestead & Workshop active · expand Tier II–III upgrades, craft tools, or explore further regions",
      )
    : t(
        "tips.step4",
        {},
        "Step 4/5 · Walk into your open-air Carpenter’s Workshop pavilion and click a machine bay to build your Carpenter’s Workbench",
      );
}

function islandTip(t: Translate, game: GameState): string {
  const { plotClaimed, assembly, tutorial, structures } = game.you;
  // Each check takes the one before it for granted: a plot, then the heart, then the tutorial in
  // its own order of finds, Lantern, relay and Compass. The first that is missing gives the line.
  if (!plotClaimed)
    return t("tips.noPlot", {}, "Plot abandoned · long-press the map or open Build to claim a land plot");
  if (!assembly) return t("tips.noHeart", {}, "Washed ashore · fit your free heart shrine at home");
  if (!tutorial.complete) {
    const finds = tutorial.salvage.length;
    // The limit is FINDS, but the 3 in the sentence is written out, so a change of one needs the
    // other.
    if (finds < FINDS)
      return t("tips.islandWood", { finds }, "Sail your skiff to Vurozore · {{finds}}/3 found");
    if (!structures.some(({ templateId }) => templateId === "LANTERN"))
      return t("tips.islandLantern", {}, "Build your first harbour lantern");
    return tutorial.relay
      ? t("tips.islandCompass", {}, "Bring your Tide Compass home")
      : t("tips.islandRelay", {}, "Attune the labelled harbour relay");
  }
  const crew = ownCrew(game);
  // A mooring is told before the destination. A player without a crew falls through to the last
  // line.
  if (crew?.shoreDock) {
    return t(
      "tips.mooring",
      {},
      "Coastal mooring active · walk ashore to gather & survey, or retract mooring at the post",
    );
  }
  return crew?.destination === "OCEAN"
    ? t("tips.sailOrWaygate", {}, "Long-press the map to sail by skiff or attune a Waygate")
    : t("tips.sail", {}, "Long-press anywhere on the map to sail your skiff");
}
