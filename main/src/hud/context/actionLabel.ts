import type { GameTarget } from "@brindova/protocol/gameState";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";

/** What the button that uses a target says. */
const LABELS = new Map(
  Object.entries({
    MAIL: "Open Mailbox",
    INSTALL: "Install Compass",
    RELAY: "Attune relay · 2s",
    MAZE_SWAT: "Swat Critter!",
    PICKUP: "Pick up",
    FARM_HARVEST: "Harvest crops",
    FARM: "Open Farm & Silo",
    SHOO_CRITTER: "Shoo Hungry Critter!",
    CONSTRUCT: "Deliver & Build stage",
    SHORE_DOCK: "Set coastal mooring · 2s",
    SHORE_UNDOCK: "Retract mooring",
    SHORE_GATHER: "Gather ashore · 2s",
    SHORE_SURVEY: "Survey landmark · 1s",
    DOOR: "Enter Observatory",
    SEED_PICKUP: "Lift seed vessel",
    BED_PLANT: "Plant seed vessel",
    BLOOM_ANCHOR: "Anchor Skyflower bloom",
    OBSERVE: "Study clue",
  }),
);

const REGROWING = ["growing", "settling", "replenishing"];

type LabelledTarget = Pick<GameTarget, "id" | "label" | "action" | "state" | "destination">;

export function actionButtonLabel(target: LabelledTarget, cabinOpen: boolean): string {
  const { id, label, action, state = "", destination } = target;
  switch (action) {
    case "PRIVACY":
      return cabinOpen ? "Pause visits" : "Resume visits";
    case "CULTIVATION":
      return `Use ${label}`;
    case "MAZE_INTERACT":
      if (id === MAZE_TARGETS.exit) return "Climb Exit Stairs";
      return id === MAZE_TARGETS.vault ? "Open Deep Vault" : "Pull Valve / Switch";
    case "SALVAGE":
      return REGROWING.some((word) => state.includes(word)) ? state : `${state || "Gather"} · 1s`;
    case "RECOVER":
      return id === "garden-cliff-slip" ? "Recover to landing" : "Recover Compass";
    case "ROUTE":
      return `Travel to ${destination?.toLowerCase().replaceAll("_", " ") ?? "waters"}`;
    case "CARRY":
      return id.startsWith("seed-") ? "Lift seed vessel" : "Lift coupling";
    case "FIT":
      return id.startsWith("plant-") ? "Plant seed vessel" : "Fit coupling";
    default:
      return LABELS.get(action) ?? "Interact";
  }
}
