import { decorationLimitError, houseLayoutLimitError } from "@brindova/content/game/home-island";
import { isHomeDecoration } from "@brindova/content/game/templates";
import { structureCentre } from "@brindova/content/machines";
import type { GameState } from "@brindova/protocol/gameState";
import { homeDecorationPlacementError } from "@brindova/rules/game/home-placement";
import { houseBoundPlacementError } from "@brindova/rules/game/house-bound";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import type { WorldStructure } from "@brindova/rules/game/structures";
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
    (you.openWorld
      ? openLandPlacementError(worldStructures, structure, movedId)
      : homeDecorationPlacementError(you.structures, structure))
  );
}

function refusalAtHouse({ you, worldStructures = [] }: GameState, structure: WorldStructure) {
  const home = worldStructures.find(({ id }) => id === you.homeLocation?.structureId);
  const house = home?.complete === false ? undefined : home;
  return houseBoundPlacementError(house, you.worldLocation, structure);
}

export function previewStructure({ templateId, x, y, rotation }: PlacementPreview) {
  const paid = { Vurozore: 0, Vudadorov: 0 };
  return { id: "preview", templateId, version: 1, x, y, rotation, paid };
}

/** Whether a place is free takes many looks at the ground: it is asked once for each place and state of the game. */
const judged = new WeakMap<GameState, { preview: PlacementPreview; record: PlacementRenderRecord }>();

export function previewFootprint(
  game: GameState,
  preview: PlacementPreview | null | undefined,
): PlacementRenderRecord | null {
  if (!preview) return null;
  const known = judged.get(game);
  if (known?.preview === preview) return known.record;
  const structure = previewStructure(preview);
  const { templateId, rotation, movingStructureId } = preview;
  const valid = !placementRefusal(game, structure, movingStructureId);
  const record = { templateId, ...structureCentre(structure), rotation, valid };
  judged.set(game, { preview, record });
  return record;
}
