import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { communityHallWorkPoint } from "@brindova/content/home-projects/sites";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { fittingPlaceError } from "@brindova/rules/game/beside";
import { planeDistance } from "@brindova/rules/game/tiles";
import { liesBeforeDoor } from "../../../scene/buildings/doorways";
import { findOpenSpotNear } from "../../../scene/buildings/openSpot";
import { isPlanSeen } from "../../../scene/buildings/outlook";
import { isInTheOpen, placementRefusal, previewStructure } from "../../../scene/buildings/placement";
import { isLevel, turnFromHill } from "../../../scene/buildings/slope";
import type { PlacementPreview, WorldViewReport } from "../../../scene/sceneModel";

const NOWHERE: Point = { x: 128, y: 128 };

/** Where a plan that was just chosen lies at first: on the nearest free ground, if possible in view, level and clear of doors. */
export function firstPlaceFor(
  templateId: BuildingTemplateId,
  game: GameState,
  actor: Point | null,
  { cameraYaw, size, zoom }: WorldViewReport,
): PlacementPreview {
  if (!game.you.openWorld) return { templateId, x: 0, y: 0, rotation: 0 };
  const player = actor ?? game.you.worldLocation;
  const preview = (tile: Point): PlacementPreview => ({ templateId, ...tile, rotation: 0 });
  const isAllowed = (plan: PlacementPreview) => !placementRefusal(game, previewStructure(plan));
  const isFree = (tile: Point) => isAllowed(preview(tile));
  const { worldStructures = [] } = game;
  const isWelcome = (tile: Point) => {
    const plan = previewStructure(preview(tile));
    return !liesBeforeDoor(plan, worldStructures) && isInTheOpen(plan, worldStructures) && isLevel(plan);
  };
  /** Otherwise the view would turn to it, away from what the player wants it beside. */
  const isInView = (tile: Point) => {
    if (!player || cameraYaw === undefined) return false;
    const plan = preview(tile);
    const around = { own: player, structures: worldStructures, screen: { ...size, zoom } };
    return !fittingPlaceError(player, plan) && isPlanSeen(around, plan, cameraYaw);
  };
  // A Hall is opened at its board, so the nearest ground is the best.
  const wishes =
    templateId === "COMMUNITY_HALL" ? [] : [(spot: Point) => isWelcome(spot) && isInView(spot), isWelcome];
  const tile = findOpenSpotNear(player ?? NOWHERE, templateId, isFree, wishes);
  const plan = preview(tile);
  const rotation =
    templateId === "CABIN"
      ? turnFromHill(plan, (turned) => isAllowed({ ...plan, rotation: turned }))
      : facingFor(templateId, tile, player);
  return { ...plan, rotation };
}

/** A hall turns its board to the player who chose it. */
function facingFor(
  templateId: BuildingTemplateId,
  tile: Readonly<Point>,
  player: Readonly<Point> | undefined,
): PlacementPreview["rotation"] {
  if (templateId !== "COMMUNITY_HALL" || !player) return 0;
  const away = (rotation: PlacementPreview["rotation"]) =>
    planeDistance(communityHallWorkPoint({ ...tile, rotation }), player);
  return ([0, 90, 180, 270] as const).reduce((best, next) => (away(next) < away(best) ? next : best));
}
