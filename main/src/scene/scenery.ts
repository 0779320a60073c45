import type { PickResult } from "../engine3d/picking/context";
import { t } from "../i18n";

/** The answer to a tap on a tree or a rock of the landscape, or on what only stands at a building. */
export function onlyScenery({ idlePiece }: Pick<PickResult, "idlePiece">): string {
  switch (idlePiece) {
    case "barrel":
      return t("scene.onlyBarrel", {}, "Only an old barrel. Your goods are in the House Cabinet inside.");
    case "fireside":
      return t(
        "scene.onlyFireside",
        {},
        "Benches around a fire. What the neighbours plan hangs on the board.",
      );
    default:
      return t("scene.onlyScenery", {}, "Only scenery. What can be gathered has a golden ring at its foot.");
  }
}

/** The same in a room. */
export function onlyFurniture(piece: PickResult["idlePiece"]): string {
  switch (piece) {
    case "compass":
      return t("scene.onlyCompass", {}, "Your Wayfinder Compass. Its needle points out to sea.");
    case "relay":
      return t("scene.onlyRelay", {}, "The Coastal relay. It keeps your Compass awake.");
    case "hearth":
      return t("scene.onlyHearth", {}, "A fireplace. It keeps the room warm.");
    case "sideTable":
      return t("scene.onlySideTable", {}, "A side table. You can sit down at the long one.");
    case "window":
      return t("scene.onlyWindow", {}, "A window. It lets in the light.");
    default:
      return t("scene.nothingHere", {}, "There is nothing to do here.");
  }
}
