import { structureCentre } from "@brindova/content/machines";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget, Portal } from "@brindova/protocol/gameState";
import { walkableNear } from "@brindova/rules/game/collision";
import { canReachArch, wrappedOffset } from "@brindova/rules/game/reach";
import { serverNow } from "./place";
import type { SceneState } from "./state";

export type PortalTarget = GameTarget & { portal: Portal };

export function isPortal(target: GameTarget | undefined): target is PortalTarget {
  return target?.portal !== undefined;
}

/** Whether a Home Portal stands open right before a point, with nothing in between. */
export function portalInReach(
  { model }: Pick<SceneState, "model">,
  game: GameState,
  from: Readonly<Point>,
  target: GameTarget,
): boolean {
  const { portal } = target;
  if (!portal || portal.expiresAt <= serverNow(model, game)) return false;
  const gate = { arch: { x: target.x, y: target.y }, approach: portal.approach };
  return canReachArch(from, gate, walkableNear(game.worldStructures ?? [], from));
}

const HOUSE_NEAR = 256;
const ASIDE = 0.28;
const PAST_HOUSE = 0.42;

/** Turns the view towards a portal, past the house that would hide it. */
export function framePortal(
  { engine, model }: SceneState,
  { worldStructures = [] }: GameState,
  from: Readonly<Point>,
  portal: Readonly<Point>,
): void {
  const way = wrappedOffset(from, portal);
  let nearest = HOUSE_NEAR;
  let side = ASIDE;
  for (const structure of worldStructures) {
    if (structure.templateId !== "CABIN" || structure.complete === false) continue;
    const centre = structureCentre(structure);
    const distance = pointDistance(centre, from);
    const house = wrappedOffset(from, centre);
    if (distance >= nearest || house.x * way.x + house.y * way.y >= 0) continue;
    nearest = distance;
    side = way.x * house.y - way.y * house.x >= 0 ? -PAST_HOUSE : PAST_HOUSE;
  }
  engine.followCamera.facePoint(way.x, way.y, model.reducedMotion, side);
}
