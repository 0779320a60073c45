import { partName } from "@brindova/content/expeditions/hall-guide";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { holdControlStatus } from "../../engine3d/observatory/status";
import { nextInHall } from "../../harbour/scene/nextInHall";
import type { Translate } from "../../i18n";
import { routeOf, starSequence } from "../context/bays";
import { toUse } from "./toUse";

/** What a player on an expedition does now, called as it is called where it stands. */
export function observatoryStep(
  t: Translate,
  game: GameState,
  own: Readonly<Point>,
  now: number,
): string | undefined {
  const { encounter } = game;
  if (!encounter || encounter.closed) return undefined;
  const step = nextInHall(game, own, now);
  if ((encounter.kind ?? "OBSERVATORY") !== "OBSERVATORY") {
    return step?.target && toUse(t, step.target.label);
  }
  if (!step) return t("action.enterObservatory", {}, "Enter Observatory");
  const { bay, target } = step;
  const stars = bay !== undefined && !encounter.bays[bay].ordered && starSequence(encounter, bay);
  if (stars) return `${t("observatory.starDiagram", {}, "Revealed star diagram")} · ${stars}`;
  if (target) {
    const { id, label } = target;
    // Its name says what to do with it.
    if (id.startsWith("relay-")) return label;
    return bay !== undefined && id.startsWith("ratchet-")
      ? t(
          "observatory.hint3",
          {},
          "Solo: use the ratchet, wait until charged, open the bypass, wait for STABLE, then use the release brake.",
        )
      : toUse(t, partName(label, bay === undefined ? "" : routeOf(encounter).bayNames[bay]));
  }
  const lever = bay === undefined ? encounter.finale : encounter.bays[bay];
  return lever.holdAt > 0 ? holdControlStatus(lever, now).text : undefined;
}
