import type { GameTarget } from "@brindova/protocol/gameState";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import type { Translate } from "../../i18n";

const REGROWING = ["growing", "settling", "replenishing"];

type LabelledTarget = Pick<GameTarget, "id" | "label" | "action" | "state" | "destination">;

/** What the button that uses a target says. */
export function actionButtonLabel(t: Translate, target: LabelledTarget, cabinOpen: boolean): string {
  const { id, label, action, state = "", destination } = target;
  switch (action) {
    case "PRIVACY":
      return cabinOpen
        ? t("action.pauseVisits", {}, "Pause visits")
        : t("action.resumeVisits", {}, "Resume visits");
    case "CULTIVATION":
      return t("action.use", { label }, "Use {{label}}");
    case "MAZE_INTERACT":
      if (id === MAZE_TARGETS.exit) return t("action.climbExit", {}, "Climb Exit Stairs");
      return id === MAZE_TARGETS.vault
        ? t("action.openVault", {}, "Open Deep Vault")
        : t("action.pullValve", {}, "Pull Valve / Switch");
    case "SALVAGE":
      if (REGROWING.some((word) => state.includes(word))) return state;
      return `${state || t("action.gather", {}, "Gather")} · 1s`;
    case "RECOVER":
      return id === "garden-cliff-slip"
        ? t("action.recoverToLanding", {}, "Recover to landing")
        : t("action.recoverCompass", {}, "Recover Compass");
    case "ROUTE": {
      const place = destination?.toLowerCase().replaceAll("_", " ") ?? t("action.waters", {}, "waters");
      return t("action.travelTo", { place }, "Travel to {{place}}");
    }
    case "CARRY":
      return id.startsWith("seed-")
        ? t("action.liftSeed", {}, "Lift seed vessel")
        : t("action.liftCoupling", {}, "Lift coupling");
    case "FIT":
      return id.startsWith("plant-")
        ? t("action.plantSeed", {}, "Plant seed vessel")
        : t("action.fitCoupling", {}, "Fit coupling");
    case "MAIL":
      return t("action.openMailbox", {}, "Open Mailbox");
    case "INSTALL":
      return t("action.installCompass", {}, "Install Compass");
    case "RELAY":
      return t("action.attuneRelay", {}, "Attune relay · 2s");
    case "MAZE_SWAT":
      return t("action.swatCritter", {}, "Swat Critter!");
    case "PICKUP":
      return t("action.pickUp", {}, "Pick up");
    case "FARM_HARVEST":
      return t("action.harvestCrops", {}, "Harvest crops");
    case "FARM":
      return t("action.openFarm", {}, "Open Farm & Silo");
    case "SHOO_CRITTER":
      return t("action.shooCritter", {}, "Shoo Hungry Critter!");
    case "CONSTRUCT":
      return t("action.buildStage", {}, "Deliver & Build stage");
    case "SHORE_DOCK":
      return t("action.setMooring", {}, "Set coastal mooring · 2s");
    case "SHORE_UNDOCK":
      return t("action.retractMooring", {}, "Retract mooring");
    case "SHORE_GATHER":
      return t("action.gatherAshore", {}, "Gather ashore · 2s");
    case "SHORE_SURVEY":
      return t("action.surveyLandmark", {}, "Survey landmark · 1s");
    case "DOOR":
      return t("action.enterObservatory", {}, "Enter Observatory");
    case "SEED_PICKUP":
      return t("action.liftSeed", {}, "Lift seed vessel");
    case "BED_PLANT":
      return t("action.plantSeed", {}, "Plant seed vessel");
    case "BLOOM_ANCHOR":
      return t("action.anchorBloom", {}, "Anchor Skyflower bloom");
    case "OBSERVE":
      return t("action.studyClue", {}, "Study clue");
    default:
      return t("action.interact", {}, "Interact");
  }
}
