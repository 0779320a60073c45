/*
 * Turns the snapshot into one sentence about the player's whereabouts and hands it to SaidLine.
 * Until there is a snapshot the sentence is empty.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { type Translate, useI18n } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { SaidLine } from "../../ui/SaidLine";
import { useShell } from "./store";

/** Says where one has arrived, to those who do not see it. */
export function PlaceNews() {
  const { t } = useI18n();
  const place = useShell(({ snapshot }) => (snapshot ? placeIn(t, snapshot.game) : ""));
  // A portal leads from outdoors to outdoors.
  const jumps = useShell(({ snapshot }) => snapshot?.game.you.surfaceEpoch);
  // A new epoch mounts a new line. Without the key, a jump from outdoors to outdoors would leave
  // the same text in place, with no change to announce.
  return <SaidLine key={jumps}>{place}</SaidLine>;
}

function placeIn(t: Translate, { you, tunnelMaze, encounter }: GameState): string {
  // The order decides: a cave comes before an encounter, and an encounter before being inside or
  // at sea.
  if (tunnelMaze) {
    return t("place.cave", { name: toldHere(tunnelMaze.entranceName) }, "You are in the cave {{name}}.");
  }
  if (encounter?.kind === "HANGING_GARDEN") {
    return t("place.garden", {}, "You are in the Hanging Garden.");
  }
  if (encounter?.kind === "LANTERN_SHOAL") return t("place.shoal", {}, "You are on the Lantern Shoal.");
  // Takes in whichever encounter kinds are not named above.
  if (encounter) return t("place.observatory", {}, "You are in the Observatory.");
  if (you.surface) return t("place.inside", {}, "You are inside.");
  return you.skiff ? t("place.sea", {}, "You are at sea.") : t("place.outside", {}, "You are outdoors.");
}
