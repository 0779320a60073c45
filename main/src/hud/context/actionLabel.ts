/*
 * Finds the icon and the wording of a target's button from its action. Both exported functions go
 * through `buttonOf`, which looks in `BUTTONS` and falls back to the shared `INTERACT` entry.
 * Labels are functions because the text depends on the translator and, for some actions, on the
 * target's id, state, label or destination, or on whether the cabin is open. Longer wordings live
 * in helper functions below the table.
 */
import type { ActionName } from "@brindova/content/usables";
import type { GameTarget } from "@brindova/protocol/gameState";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import type { Translate } from "../../i18n";
import { destinationName } from "../../i18n/content-names";
import type { IconName } from "../../ui/icons";

/** The button that uses a target: what it says and shows, for each action of `content/usables.ts`. */

type LabelledTarget = Pick<GameTarget, "id" | "label" | "action" | "state" | "destination">;

interface ActionButton {
  icon: IconName;
  /**
   * All entries are called with the same three arguments and may ignore what they don't need;
   * `cabinOpen` matters to PRIVACY alone.
   */
  label(t: Translate, target: LabelledTarget, cabinOpen: boolean): string;
}

/**
 * One object shared by many actions and by the fallback for unknown ones, so changing it changes
 * all of those buttons.
 */
const INTERACT: ActionButton = { icon: "tools", label: (t) => t("action.interact", {}, "Interact") };

/**
 * The type demands an entry for each `ActionName`, so a newly added action fails type checking
 * until it is listed here. The table can name helpers such as `travelLabel` before they appear
 * because function declarations are hoisted; as `const` arrows they would throw while the module
 * loads.
 */
const BUTTONS: Readonly<Record<ActionName, ActionButton>> = {
  ENTER: INTERACT,
  EXIT: INTERACT,
  DOOR: { icon: "tools", label: (t) => t("action.enterObservatory", {}, "Enter Observatory") },
  USE_STAIR: INTERACT,
  ENTER_MAZE: INTERACT,
  PORTAL: INTERACT,
  WAYGATE: INTERACT,
  BOARD_SKIFF: INTERACT,
  RETURN: INTERACT,
  ROUTE: { icon: "tools", label: travelLabel },
  CHART: INTERACT,
  PRIVACY: {
    icon: "lock",
    // Names what a press will do, not how things stand: an open cabin offers "Pause visits".
    label: (t, _, cabinOpen) =>
      cabinOpen ? t("action.pauseVisits", {}, "Pause visits") : t("action.resumeVisits", {}, "Resume visits"),
  },
  USE_PROP: INTERACT,
  VERTICAL_BOARD: INTERACT,
  RELAY: { icon: "power", label: (t) => t("action.attuneRelay", {}, "Attune relay · 2s") },
  RECOVER: {
    icon: "compass",
    // One exact id gets the landing text; other RECOVER targets are labelled as the compass. The
    // icon is the same for both.
    label: (t, { id }) =>
      id === "garden-cliff-slip"
        ? t("action.recoverToLanding", {}, "Recover to landing")
        : t("action.recoverCompass", {}, "Recover Compass"),
  },
  INSTALL: { icon: "compass", label: (t) => t("action.installCompass", {}, "Install Compass") },
  DISMANTLE: INTERACT,
  CONSTRUCT: { icon: "build", label: (t) => t("action.buildStage", {}, "Deliver & Build stage") },
  CONTRIBUTE: INTERACT,
  CRAFT: INTERACT,
  MARKET: INTERACT,
  MAIL: { icon: "mail", label: (t) => t("action.openMailbox", {}, "Open Mailbox") },
  USE_MACHINE: INTERACT,
  GUILD_STATION: INTERACT,
  PAVILION: INTERACT,
  SURVEY_POST: INTERACT,
  SALVAGE: { icon: "wood", label: gatherLabel },
  PICKUP: { icon: "bag", label: (t) => t("action.pickUp", {}, "Pick up") },
  CULTIVATION: { icon: "tools", label: (t, { label }) => t("action.use", { label }, "Use {{label}}") },
  FARM: { icon: "tools", label: (t) => t("action.openFarm", {}, "Open Farm & Silo") },
  FARM_HARVEST: { icon: "bag", label: (t) => t("action.harvestCrops", {}, "Harvest crops") },
  SHOO_CRITTER: { icon: "shield", label: (t) => t("action.shooCritter", {}, "Shoo Hungry Critter!") },
  SHORE_DOCK: { icon: "link", label: (t) => t("action.setMooring", {}, "Set coastal mooring · 2s") },
  SHORE_UNDOCK: { icon: "home", label: (t) => t("action.retractMooring", {}, "Retract mooring") },
  SHORE_GATHER: { icon: "wood", label: (t) => t("action.gatherAshore", {}, "Gather ashore · 2s") },
  SHORE_SURVEY: { icon: "compass", label: (t) => t("action.surveyLandmark", {}, "Survey landmark · 1s") },
  SURVEY: INTERACT,
  MAZE_INTERACT: { icon: "tools", label: mazeLabel },
  MAZE_SWAT: { icon: "shield", label: (t) => t("action.swatCritter", {}, "Swat Critter!") },
  OBSERVE: { icon: "reveal", label: (t) => t("action.studyClue", {}, "Study clue") },
  PRESS: INTERACT,
  HOLD: INTERACT,
  RATCHET: INTERACT,
  BYPASS: INTERACT,
  RELEASE: INTERACT,
  CARRY: {
    icon: "tools",
    // Decided by the start of the id: "seed-2" lifts a seed vessel, anything else a coupling.
    // SEED_PICKUP uses the same translation key, so the two default texts should stay equal.
    label: (t, { id }) =>
      id.startsWith("seed-")
        ? t("action.liftSeed", {}, "Lift seed vessel")
        : t("action.liftCoupling", {}, "Lift coupling"),
  },
  FIT: {
    icon: "tools",
    // Works like CARRY, with the prefix "plant-". Its seed text shares a key with BED_PLANT.
    label: (t, { id }) =>
      id.startsWith("plant-")
        ? t("action.plantSeed", {}, "Plant seed vessel")
        : t("action.fitCoupling", {}, "Fit coupling"),
  },
  TURN: INTERACT,
  POWER: INTERACT,
  FARBEAM_SOCKET: INTERACT,
  GUST_GUIDE: INTERACT,
  ANCHOR_MOOR: INTERACT,
  SKYVINE_CROSSING: INTERACT,
  SEED_PICKUP: { icon: "bag", label: (t) => t("action.liftSeed", {}, "Lift seed vessel") },
  BED_REVEAL: INTERACT,
  BED_PLANT: { icon: "anchor", label: (t) => t("action.plantSeed", {}, "Plant seed vessel") },
  BLOOM_ANCHOR: { icon: "anchor", label: (t) => t("action.anchorBloom", {}, "Anchor Skyflower bloom") },
};

/**
 * Matched as lower-case pieces of the state text, so "regrowing" counts as well but "Growing" does
 * not.
 */
const REGROWING = ["growing", "settling", "replenishing"];

/**
 * A regrowing state is returned as it is, without a duration, since there is nothing to gather
 * yet. Otherwise "Chop" becomes "Chop · 1s", and a missing or empty state becomes "Gather · 1s".
 */
function gatherLabel(t: Translate, { state = "" }: LabelledTarget): string {
  if (REGROWING.some((word) => state.includes(word))) return state;
  return `${state || t("action.gather", {}, "Gather")} · 1s`;
}

function travelLabel(t: Translate, { destination }: LabelledTarget): string {
  // Without a destination the label still reads as a sentence: "Travel to waters".
  const place = destination ? destinationName(t, destination) : t("action.waters", {}, "waters");
  return t("action.travelTo", { place }, "Travel to {{place}}");
}

/**
 * Exit and vault are recognised by exact id; any other maze target gets the valve text.
 */
function mazeLabel(t: Translate, { id }: LabelledTarget): string {
  if (id === MAZE_TARGETS.exit) return t("action.climbExit", {}, "Climb Exit Stairs");
  return id === MAZE_TARGETS.vault
    ? t("action.openVault", {}, "Open Deep Vault")
    : t("action.pullValve", {}, "Pull Valve / Switch");
}

/** The server may know actions that the page does not. */
function buttonOf(action: string): ActionButton {
  // `Object.hasOwn` also keeps out inherited names: a plain lookup of "toString" would find a
  // function without a `label`, and calling that would throw.
  return Object.hasOwn(BUTTONS, action) ? BUTTONS[action as ActionName] : INTERACT;
}

export function actionButtonLabel(t: Translate, target: LabelledTarget, cabinOpen: boolean): string {
  return buttonOf(target.action).label(t, target, cabinOpen);
}

/**
 * Needs just the action, so an icon can't vary with the id or state as a label can.
 */
export function targetActionIcon({ action }: { action: string }): IconName {
  return buttonOf(action).icon;
}
