import { pointDistance } from "@brindova/content/world-geography/units";
import { useEffect, useRef } from "react";
import { useShell } from "../../harbour/shell/store";
import { useActor, useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { interactionRange } from "../../scene/reach";
import { isOutdoors } from "../../scene/whereabouts";
import { HudButton } from "../../ui/HudButton";

/** The share of full health below which players are warned before they go where creatures bite. */
const LITTLE = 0.4;

/** Whoever is knocked out in a cave still swats for so long. */
const LAST_SWATS_MS = 1000;

/** Takes the player into the cave before whose mouth they stand, but not by the last of their swats in there. */
export function CaveButton() {
  const { t, locale } = useI18n();
  const game = useGame();
  const own = useActor();
  const pending = usePending();
  const send = useSend();
  const selected = useShell((state) => state.selected);
  const isInCave = game.tunnelMaze !== undefined;
  const leftAt = useRef(Number.NEGATIVE_INFINITY);
  useEffect(() => {
    if (!isInCave) return;
    return () => {
      leftAt.current = performance.now();
    };
  }, [isInCave]);
  const mouth =
    own &&
    isOutdoors(game) &&
    game.targets.find(
      (target) => target.action === "ENTER_MAZE" && pointDistance(target, own) <= interactionRange(target),
    );
  // What was chosen has its own panel.
  if (!mouth || mouth.id === selected) return null;
  const { id, label } = mouth;
  const { characterStats: health } = game.you;
  return (
    <>
      {health && health.hp < LITTLE * health.maxHp && (
        <p className="cave-warning">
          {t("combat.sleep", {}, "Little health. Sleep in a House, or find something to eat.")}
        </p>
      )}
      <HudButton
        look="primary"
        icon="next"
        pending={pending}
        onPress={() => {
          if (performance.now() - leftAt.current > LAST_SWATS_MS)
            send("MAZE_ENTER", { entrance_id: id.replace("tunnel-entrance:", "") });
        }}
      >
        {t("combat.enterCave", { cave: told(locale, label) }, "Enter {{cave}}")}
      </HudButton>
    </>
  );
}
