import { FITTING_REACH, MACHINE_REACH } from "@brindova/content/crafting-reach";
import { CULTIVATION_REACH } from "@brindova/content/cultivation";
import { CHART_HOUSE_REACH } from "@brindova/content/game/hearts-charts";
import { projectWorkPoint } from "@brindova/content/home-projects/sites";
import { pavilionBoardTargetId } from "@brindova/content/pavilion";
import type { UsableId } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { withinCommunityHallReach } from "@brindova/rules/game/beside";
import { planeDistance } from "@brindova/rules/game/tiles";
import { isInside } from "./hudState";
import type { Station } from "./panel";

/** One may step aside while one works. */
const WORK_REACH = MACHINE_REACH + 48;
/** Its bells and mirrors are worked while the board is read. */
const PAVILION_BOARD_REACH = 146;

/** Whether the player went away from the machine or the building whose screen is open. */
export function hasLeftStation(game: GameState, actor: Point | null, station: Station): boolean {
  const wanted = stationTarget(game, station);
  if (!wanted) return false;
  const target = game.targets.find(({ id }) => id === wanted.id);
  return !target || !actor || isInside(game.you) || planeDistance(actor, target) > wanted.reach;
}

/** Whether the desk of a Chart House is out of reach. */
export function hasLeftDesk(game: GameState, actor: Point | null, { structureId }: Station): boolean {
  const house = game.worldStructures?.find(({ id }) => id === structureId);
  if (house?.templateId !== "CHART_HOUSE" || !actor || isInside(game.you)) return true;
  return planeDistance(actor, projectWorkPoint(house)) > CHART_HOUSE_REACH;
}

/** Whether the board of a Community Hall can't be read any more. */
export function hasLeftHall(game: GameState, actor: Point | null, { structureId }: Station): boolean {
  const hall = game.worldStructures?.find(({ id, communityHall }) => id === structureId && communityHall);
  return !hall || !actor || isInside(game.you) || !withinCommunityHallReach(actor, hall);
}

/** Nothing for screens that can be read anywhere. */
function stationTarget(
  { worldStructures = [] }: GameState,
  { tab, structureId, machineId }: Station,
): { id: UsableId; reach: number } | undefined {
  if (!structureId) return undefined;
  switch (tab) {
    case "craft":
    case "studio":
      return { id: `machine:${structureId}:${machineId}`, reach: WORK_REACH };
    // Whoever came from a machine may stand behind it, too far from the board.
    case "pavilion_upgrade":
      return {
        id: machineId ? `machine:${structureId}:${machineId}` : `building-upgrade:${structureId}`,
        reach: WORK_REACH,
      };
    case "cultivation":
      return { id: `cultivation:${structureId}`, reach: CULTIVATION_REACH };
    case "pavilion":
      return { id: pavilionBoardTargetId(structureId), reach: PAVILION_BOARD_REACH };
    case "fittings":
      return { id: `world-prop:${structureId}`, reach: FITTING_REACH };
    case "barn": {
      const barn = worldStructures.find(({ id }) => id === structureId);
      return barn?.publicCraft ? { id: `public-barn:${structureId}`, reach: WORK_REACH } : undefined;
    }
    default:
      return undefined;
  }
}
