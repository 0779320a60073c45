import { decorationLimitError, houseLayoutLimitError } from "@brindova/content/game/home-island";
import { isHomeDecoration } from "@brindova/content/game/templates";
import { structureCentre } from "@brindova/content/machines";
import { TILE_SIZE, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { homeDecorationPlacementError } from "@brindova/rules/game/home-placement";
import { houseBoundPlacementError } from "@brindova/rules/game/house-bound";
import { openLandPlacementError, portalPlacementError } from "@brindova/rules/game/placement";
import { turnedFootprint, type WorldStructure } from "@brindova/rules/game/structures";
import { isClearOfScenery } from "@brindova/rules/locomotion/scenery-guards";
import { siteCenter } from "@brindova/rules/play/sites";
import type { PlacementRenderRecord } from "../../engine3d/renderState";
import type { PlacementPreview } from "../sceneModel";

/** Why a structure may not stand where the player wants it. `movedId` names the one that is being moved. */
export function placementRefusal(
  game: GameState,
  structure: WorldStructure,
  movedId?: string,
): string | undefined {
  const { you, worldStructures = [] } = game;
  const limit =
    (you.openWorld ? undefined : houseLayoutLimitError(you.structures.length)) ??
    (!movedId && isHomeDecoration(structure.templateId)
      ? decorationLimitError(you.homeDecorations)
      : undefined);
  return (
    limit ??
    refusalAtHouse(game, structure) ??
    portalPlacementError(openPortals(game), structure) ??
    (you.openWorld
      ? openLandPlacementError(worldStructures, { ...structure, ownerId: you.id }, movedId)
      : homeDecorationPlacementError(you.structures, structure))
  );
}

const openPortals = ({ targets }: GameState) => targets.filter(({ portal }) => portal);

function refusalAtHouse({ you, worldStructures = [] }: GameState, structure: WorldStructure) {
  const home = worldStructures.find(({ id }) => id === you.homeLocation?.structureId);
  // A Wayboard may stand beside a House that is still being built.
  const isMissing = home?.complete === false && structure.templateId !== "WAYBOARD";
  const house = isMissing ? undefined : home;
  return houseBoundPlacementError(house, you.worldLocation, structure);
}

/** Whether a plan lies where nothing grows. What grows makes room for a building, but not for its plan. */
export function isInTheOpen(plan: WorldStructure, structures: readonly WorldStructure[]): boolean {
  const { width, height } = turnedFootprint(plan);
  const radiusM = (Math.max(width, height) * TILE_SIZE) / 2 / UNITS_PER_METRE;
  return isClearOfScenery(structures, siteCenter(plan), radiusM);
}

export function previewStructure({ templateId, x, y, rotation }: PlacementPreview) {
  const paid = { Vurozore: 0, Vudadorov: 0 };
  return { id: "preview", templateId, version: 1, x, y, rotation, paid };
}

/** Whether a place is free takes many looks at the ground: it is judged again only when something of this changes. */
let judged: { key: string; refusal: string | undefined } | undefined;

/** Why the plan may not lie where it is. Cheap to ask with every snapshot. */
export function previewRefusal(game: GameState, preview: PlacementPreview): string | undefined {
  const { you, worldStructures = [] } = game;
  const { x = 0, y = 0 } = you.worldLocation ?? {};
  const places = [
    ...you.structures.map(({ id }) => id),
    ...worldStructures.map((one) => `${one.id}${one.x},${one.y},${one.rotation}${one.complete}`),
  ];
  const gates = openPortals(game).map(({ id }) => id);
  const tile = [Math.floor(x / TILE_SIZE), Math.floor(y / TILE_SIZE)];
  const key = JSON.stringify([preview, tile, you.homeDecorations, you.homeLocation, places.join(), gates]);
  if (judged?.key !== key) {
    judged = { key, refusal: placementRefusal(game, previewStructure(preview), preview.movingStructureId) };
  }
  return judged.refusal;
}

const shown = new WeakMap<GameState, { preview: PlacementPreview; record: PlacementRenderRecord }>();

/** Once for each state of the game: the renderer is told of it in every frame. */
export function previewFootprint(
  game: GameState,
  preview: PlacementPreview | null | undefined,
): PlacementRenderRecord | null {
  if (!preview) return null;
  const known = shown.get(game);
  if (known?.preview === preview) return known.record;
  const { templateId, rotation } = preview;
  const valid = !previewRefusal(game, preview);
  const record = { templateId, ...structureCentre(previewStructure(preview)), rotation, valid };
  shown.set(game, { preview, record });
  return record;
}
