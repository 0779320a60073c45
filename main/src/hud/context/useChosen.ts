import type { GameTarget } from "@brindova/protocol/gameState";
import { useShell } from "../../harbour/shell/store";
import { useActor, useGame } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { contextTarget } from "./model";

interface Chosen {
  target?: GameTarget;
  /** Somebody else was done with it first: its card says so, and stays while one may still be about to press there. */
  done?: string;
}

/** The chosen thing, if the player stands near enough to use it. */
export function useChosen(): Chosen {
  const { t } = useI18n();
  const game = useGame();
  const actor = useActor();
  const selected = useShell((state) => state.selected);
  const finished = useShell((state) => state.finished);
  if (selected || !finished) return { target: contextTarget(game, actor, selected) };
  const { target, by } = finished;
  return {
    target: contextTarget({ targets: [target] }, actor, target.id),
    done: by
      ? t("context.doneBy", { name: by }, "{{name}} did this.")
      : t("context.done", {}, "This is done."),
  };
}
