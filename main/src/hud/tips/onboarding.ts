/*
 * Places a newcomer on a scale of numbered stages and holds the texts that go with it. The numbers
 * must keep rising in the order of play, since the tip asks for stage >= compass. A stage is not
 * stored but read from each snapshot, while the hints look at the player's own fields rather than
 * at the stage.
 */
import type { GameState } from "@brindova/protocol/gameState";
import type { Translate } from "../../i18n";
import { houseSite } from "../../scene/buildings/own";
import { stationNearHome } from "../../scene/buildings/publicWorkshop";
import { standingOf } from "../../scene/buildings/standing";

/** How far a newcomer has come: each stage is called after what the player has got since the last one. */
export const STAGE = {
  homeIslands: 0,
  ashore: 1,
  site: 2,
  house: 3,
  heart: 4,
  /** What is built next may take levels, and there is more to do meanwhile. */
  compass: 5,
  workshop: 6,
  /** From there on the player chooses what comes next. */
  workbench: 7,
} as const;

/** What is told when a stage is reached. */
export const MILESTONE_TOASTS: ReadonlyMap<number, (t: Translate) => string> = new Map([
  [
    STAGE.site,
    (t) =>
      t(
        "tips.reachedSite",
        {},
        "Milestone Complete: House site staked! Deliver Wood & Stone to finish your House.",
      ),
  ],
  [
    STAGE.house,
    (t) =>
      t(
        "tips.reachedHouse",
        {},
        "Your House is built · stand beside it and mount a free starter heart in Build.",
      ),
  ],
  [
    STAGE.heart,
    (t) =>
      t(
        "tips.reachedHeart",
        {},
        "Heart mounted · finish your Lantern and explore the relay inside your House.",
      ),
  ],
  [
    STAGE.compass,
    (t) =>
      t("tips.reachedCompass", {}, "Compass installed · your coastal skiff is ready for the Observatory."),
  ],
  [
    STAGE.workshop,
    (t) =>
      t(
        "tips.reachedWorkshop",
        {},
        "Workshop pavilion built · walk up to a machine bay to build your Workbench.",
      ),
  ],
  [
    STAGE.workbench,
    (t) => t("tips.reachedWorkbench", {}, "Workbench ready · stand beside it to craft tools."),
  ],
]);

/**
 * The checks run from the earliest stage to the latest and the first that fits wins, so each one
 * may rely on those above it. Without a House, for example, a finished tutorial or a standing
 * Workshop does not count.
 */
export function onboardingStage(game: GameState): number {
  const { openWorld, homeBuilt, tutorial, assembly } = game.you;
  if (!openWorld) return STAGE.homeIslands;
  if (!homeBuilt) return houseSite(game) ? STAGE.site : STAGE.ashore;
  // In this stretch the mounted heart alone makes the difference: assembly is set from the stage
  // heart on.
  if (!tutorial.complete) return assembly ? STAGE.heart : STAGE.house;
  const { buildings, machines } = standingOf(game);
  if (buildings.has("WORKSHOP")) {
    // A Workshop of one's own settles the matter here, even without a Farm Plot; a shared one is
    // looked at only below.
    return machines.has("MACHINE_WORKBENCH") ? STAGE.workbench : STAGE.workshop;
  }
  // The Farm Plot comes first.
  const shared = buildings.has("FARM_PLOT") ? stationNearHome(game, "WORKSHOP") : undefined;
  // Without a Farm Plot nothing shared was looked up, so the stage stays at compass even where a
  // public Workshop stands near the House.
  if (!shared) return STAGE.compass;
  // A shared station may come without a list of machines, which counts as having no Workbench.
  return shared.machines?.includes("MACHINE_WORKBENCH") ? STAGE.workbench : STAGE.workshop;
}

/** Three hints for a newcomer's next step, each telling more than the one before. */
export function tutorialHints(t: Translate, { you }: GameState): readonly [string, string, string] {
  // The cases go by what is still lacking: the House, then the heart, then the Compass. A player
  // outside the open world passes over the House hints and starts with the heart.
  if (you.openWorld && !you.homeBuilt) {
    return [
      t("tips.houseHint1", {}, "Pick up Wood and Stone with empty hands."),
      t("tips.houseHint2", {}, "Open Build, choose House, and use the preview to place it."),
      t("tips.houseHint3", {}, "Return with materials and finish each building stage. You earn tools later."),
    ];
  }
  // Only null counts as having no heart; an undefined assembly would go on to the hints below.
  if (you.assembly === null) {
    return [
      t("tips.heartHint1", {}, "Stand beside your completed House and open Build."),
      t("tips.heartHint2", {}, "Mount one free Grove, Gale or Glow starter heart on your actual House."),
      t("tips.heartHint3", {}, "Each installed heart supplies its owner’s independent contribution."),
    ];
  }
  // Once the relay is set in the tutorial the hints turn to the crossing; until then the last
  // three lead to the relay.
  if (you.tutorial.relay) {
    return [
      t("tips.compassHint1", {}, "Operate the crossing apparatus and recover the Wayfinder Compass."),
      t(
        "tips.compassHint2",
        {},
        "Install it at the House pedestal; the saved milestone survives reconnects.",
      ),
      t(
        "tips.compassHint3",
        {},
        "Then meet at the physical coastal skiff; every Group member chooses Ready.",
      ),
    ];
  }
  return [
    t("tips.relayHint1", {}, "Finish a Lantern beside your House, then step inside."),
    t("tips.relayHint2", {}, "Tap the coastal relay to attune its free solo apparatus."),
    t("tips.relayHint3", {}, "Your mounted heart and the relay open the Compass crossing."),
  ];
}
