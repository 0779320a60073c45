import { hasMachines } from "@brindova/content/machines";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { distanceToFootprint } from "@brindova/rules/game/beside";
import type { PickResult } from "../../../engine3d/picking/context";
import { structureTargetFor, workplaceTargetFor } from "../../../scene/buildings/targets";
import { buildingOfControl } from "../buildings";
import { ownEntity, targetOf } from "../place";
import type { SceneEngine } from "../state";

/** So far beside a house, in world units, a mouse still means it. A finger may miss it by more. */
const BESIDE_HOUSE = 16;

interface Pointer {
  /** In pixels of the page. */
  x: number;
  y: number;
  isMouse: boolean;
}

/** What a tap means, of all that lies under it: the building in front, and not what is on the ground behind it. */
export function pickMeant(
  { engine }: { engine: Pick<SceneEngine, "pick" | "followCamera"> },
  snapshot: Snapshot,
  { x, y, isMouse }: Pointer,
): PickResult | undefined {
  const { game } = snapshot;
  const pick = engine.pick(x, y);
  if (!pick || pick.eyeLevel || !isOnGround(pick)) return pick;
  const { wx, wy } = pick;
  const building = engine.pick(x, y, true);
  const inFront = building?.structureId;
  if (!inFront) return isMouse && isBesideHouse(game, pick) ? { wx, wy } : (onFloor(game, pick) ?? pick);
  if (isWorkedAt(game, pick, inFront)) return pick;
  const isOther = pick.worldTarget && buildingOfControl(pick.worldTarget) !== inFront;
  if (isOther && !isNearer(building, pick, engine.followCamera.yaw)) return pick;
  if (structureTargetFor(game.targets, inFront)) return { wx, wy, structureId: inFront };
  const workplace = workplaceTargetFor(game.targets, inFront, ownEntity(snapshot) ?? { x: wx, y: wy });
  return workplace ? { wx, wy, worldTarget: workplace.id } : pick;
}

/** Of all that a pick can name, finds, buildings and their controls are found by their place on the ground. */
function isOnGround(pick: PickResult): boolean {
  const { wx, wy, structureId, nodeId, lootId, critterId, worldTarget, ...others } = pick;
  if (worldTarget && !buildingOfControl(worldTarget)) return false;
  return Object.values(others).every((name) => name === undefined);
}

/** To the camera, which looks over the player in that direction. */
function isNearer(a: PickResult, b: PickResult, yaw: number): boolean {
  return (b.wx - a.wx) * Math.sin(yaw) + (b.wy - a.wy) * Math.cos(yaw) < 0;
}

/** A machine or a control of that building. Its board and its empty bays must be hit themselves. */
function isWorkedAt(game: GameState, { worldTarget }: PickResult, structureId: string): boolean {
  if (!worldTarget || buildingOfControl(worldTarget) !== structureId) return false;
  return targetOf(game, worldTarget)?.action !== "CONTRIBUTE";
}

/** On the floor of a workshop one means its machines, though its board may be nearer. */
function onFloor({ worldStructures = [], targets }: GameState, pick: PickResult): PickResult | undefined {
  const { wx, wy, ...named } = pick;
  if (Object.values(named).some((name) => name !== undefined)) return undefined;
  const point = { x: wx, y: wy };
  const workshop = worldStructures.find(
    (structure) => hasMachines(structure.templateId) && distanceToFootprint(point, structure) === 0,
  );
  const machine = workshop && workplaceTargetFor(targets, workshop.id, point);
  return machine && { wx, wy, worldTarget: machine.id };
}

/** On the grass there one sets out to run, and does not want to go in. */
function isBesideHouse({ worldStructures = [] }: GameState, { wx, wy, structureId }: PickResult): boolean {
  const house = worldStructures.find(({ id, templateId }) => id === structureId && templateId === "CABIN");
  return house !== undefined && distanceToFootprint({ x: wx, y: wy }, house) > BESIDE_HOUSE;
}
