import { pointDistance } from "@brindova/content/world-geography/units";
import { hasLittleHealth } from "@brindova/rules/inventory/meals";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useActor, useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { interactionRange } from "../../scene/reach";
import { isOutdoors } from "../../scene/whereabouts";
import { HudButton } from "../../ui/HudButton";

/** For whoever stands before the mouth of a cave: nobody is taken in who only waits there. */
export function CaveButton() {
  const { t } = useI18n();
  const { model } = useShellServices();
  const game = useGame();
  const own = useActor();
  const pending = usePending();
  const selected = useShell((state) => state.selected);
  const mouth =
    own &&
    isOutdoors(game) &&
    game.targets.find(
      (target) => target.action === "ENTER_MAZE" && pointDistance(target, own) <= interactionRange(target),
    );
  // What was chosen has its own panel.
  if (!mouth || mouth.id === selected) return null;
  const { id, label, x, y } = mouth;
  const { characterStats: health } = game.you;
  return (
    <HudButton
      look={health && hasLittleHealth(health) ? "plain" : "primary"}
      icon="next"
      pending={pending}
      onPress={() => {
        model.errand = { id, x, y };
      }}
    >
      {t("combat.enterCave", { cave: label }, "Enter {{cave}}")}
    </HudButton>
  );
}
