import type { SoundName } from "@brindova/content/sounds";
import type { ResultData } from "@brindova/protocol/messages";
import type { Talk } from "./store";

/** What the answer to a command means for the page. */

/** Opens one of the panels of the gameplay screens. */
export interface PanelRequest {
  tab: string;
  structureId?: string | null;
  plotId?: string | null;
  machineId?: string | null;
  /** To whom the player writes in the chat. */
  friendId?: string | null;
  /** The page on which the chat opens. */
  talk?: Talk | "projects";
}

export function panelForResult(data: ResultData | undefined): PanelRequest | null {
  const tab = data?.open_panel;
  const structureId = textOrNull(data?.structure_id);
  switch (tab) {
    case "storage":
      return { tab };
    case "farm":
    case "farm_plot":
      return { tab: "farm_plot", plotId: textOrNull(data?.plot_id) };
    case "pavilion":
    case "chart_house":
    case "home_project":
    case "community_hall_board":
    case "lookout":
      return structureId === null ? null : { tab, structureId };
    case "market":
    case "silo":
    case "barn":
    case "cultivation":
    case "fittings":
    case "pavilion_upgrade":
      return { tab, structureId };
    case "craft":
    case "studio":
      return { tab, structureId, machineId: textOrNull(data?.machine_id) };
    default:
      return null;
  }
}

const HANDIWORK: ReadonlyMap<string, "bed" | "bench"> = new Map([
  ["FARM_PLANT", "bed"],
  ["FARM_WATER", "bed"],
  ["FARM_FERTILIZE", "bed"],
  ["FARM_UPGRADE_PLOT", "bed"],
  ["FARM_HARVEST", "bed"],
  ["PICKUP_ITEM", "bed"],
  ["CRAFT_ITEM", "bench"],
  ["CREATOR_CRAFT", "bench"],
  ["MACHINE_CONTRIBUTE", "bench"],
  ["MACHINE_BUILD", "bench"],
]);

/** How a success is seen to be done. */
export function handiworkOf(kind: string, data: ResultData = {}): "bed" | "bench" | undefined {
  return data.picked_up ? "bed" : HANDIWORK.get(kind);
}

/** The sounds of a success. More than one may fit. */
export function soundsOfResult(kind: string, data: ResultData = {}): SoundName[] {
  const starts = (...beginnings: string[]) => beginnings.some((beginning) => kind.startsWith(beginning));
  const interacted = (field: string) => kind === "INTERACT_START" && Boolean(data[field]);
  // biome-ignore format: a sound a line
  const rules: [SoundName, boolean][] = [
    ["item-drop",    kind === "DROP_ITEM"],
    ["item-pickup",  ["PICKUP_ITEM", "INVENTORY_EQUIP", "INVENTORY_USE"].includes(kind) || interacted("picked_up")],
    ["bed-rest",     kind === "CABIN_SLEEP" || interacted("slept")],
    ["cabinet-open", starts("STORAGE_") || data.open_panel === "storage"],
    ["coin-trade",   starts("MARKET_", "FARM_", "SILO_") || kind === "BARN_PROCESS"],
  ];
  return rules.filter(([, fits]) => fits).map(([sound]) => sound);
}

function textOrNull(value: unknown): string | null {
  return typeof value === "string" ? value : null;
}
