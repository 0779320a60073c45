/*
 * Shows the state of a labyrinth run and a row of actions: swat, meal, chalk, bait and leave.
 * Cooldowns are the server's end times, compared with the time passed in. The run's id ties the
 * arming of the way out and the pause after arrival to one run. Swatting goes through its own
 * callback, while the other commands built here go through send.
 */
import { MAZE_CHALK_LIMIT } from "@brindova/content/tunnel-maze/tables";
import type { GameState } from "@brindova/protocol/gameState";
import type { ReactNode } from "react";
import type { GatedSend } from "../../harbour/shell/commands";
import { useI18n } from "../../i18n";
import { MazeStatus } from "../../quests/combat/MazeStatus";
import { SwatMedallion } from "../../quests/combat/SwatControls";
import type { Chalk } from "../../quests/combat/useChalk";
import { attackerOf } from "../../scene/mazeLead";
import { useArmed } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { useNewFor } from "../../ui/useNewFor";

interface MazeBarProps {
  maze: NonNullable<GameState["tunnelMaze"]>;
  /** The server's time. */
  now: number;
  /**
   * Holds back the swat, chalk, bait and leave buttons alike. The meal comes ready made and has to
   * see to this itself.
   */
  pending: boolean;
  /**
   * Belongs to the caller. The bar reads the symbol in turn and asks for the next one after a
   * mark.
   */
  chalk: Chalk;
  swat(): void;
  send: GatedSend;
  /**
   * Stands inside the group of actions, so the pause after arrival covers it too.
   */
  meal: ReactNode;
}

/** So long after coming in, a press may have been meant for the button outside that was there before. */
const ARRIVAL_MS = 1000;

/** What is still to be done in a labyrinth, what helps there, and the way out. */
export function MazeBar({ maze, now, pending, chalk, swat, send, meal }: MazeBarProps) {
  const { t } = useI18n();
  // Leaving is handed to this hook instead of being sent at once. The button reads Leave until it
  // is armed, then Confirm in the danger look.
  const [armed, leave] = useArmed(maze.runId);
  const { chalkMarks, swatCooldownUntil, distractCooldownUntil } = maze;
  const hasJustCome = useNewFor(maze.runId, ARRIVAL_MS);
  // Rounded up, so the button does not come free early: 4200 ms left gives 5, and even 1 ms gives
  // 1. A time gone by gives 0, which enables the bait.
  const wait = Math.max(0, Math.ceil((distractCooldownUntil - now) / 1000));
  const mark = t("maze.chalk", {}, "Mark Chalk (C)");
  const bait = t("maze.distract", {}, "Crumb Bait (Q)");
  return (
    <section className="maze-hud-bar" aria-label={t("maze.controls", {}, "Labyrinth objective and actions")}>
      <MazeStatus maze={maze} />
      {/* biome-ignore lint/a11y/useSemanticElements: these buttons are no form */}
      <div
        className="maze-hud-actions"
        role="group"
        aria-label={t("maze.quickActions", {}, "Labyrinth quick actions")}
        onClickCapture={(event) => {
          // The capture phase runs before the buttons' own click handlers, so stopping the click
          // here keeps it from all of them at once. They do not look disabled meanwhile.
          if (hasJustCome) event.stopPropagation();
        }}
      >
        <SwatMedallion
          isUrgent={attackerOf(maze, maze) !== undefined}
          disabled={pending || swatCooldownUntil > now}
          onSwat={swat}
        />
        {meal}
        <HudButton
          pending={pending}
          title={`${mark} · ${chalkMarks.length}/${MAZE_CHALK_LIMIT}`}
          aria-label={mark}
          onPress={() => {
            // The symbol sent must be the one written on the button, so the chalk moves on only
            // afterwards.
            send("MAZE_PLACE_CHALK", { symbol: chalk.symbol });
            chalk.next();
          }}
        >
          {t("maze.chalkMark", { symbol: chalk.symbol }, "{{symbol}} Chalk")}
        </HudButton>
        <HudButton
          icon="tip"
          pending={pending}
          disabled={wait > 0}
          title={
            wait > 0 ? t("maze.baitRecharging", { seconds: wait }, "Bait recharging ({{seconds}}s)") : bait
          }
          aria-label={bait}
          onPress={() => send("MAZE_DISTRACT_CRITTERS", {})}
        >
          {wait > 0 ? `${wait}s` : t("maze.bait", {}, "Bait")}
        </HudButton>
        <HudButton
          look={armed ? "danger" : "plain"}
          pending={pending}
          title={t("maze.leaveHelp", {}, "Leave sea-cave run cleanly (your saved inventory stays intact)")}
          aria-label={
            armed ? t("maze.confirmLeave", {}, "Confirm leave maze") : t("maze.leaveMaze", {}, "Leave maze")
          }
          onPress={() => leave(() => send("MAZE_LEAVE", {}))}
        >
          {armed ? t("common.confirm", {}, "Confirm") : t("maze.leave", {}, "Leave")}
        </HudButton>
      </div>
    </section>
  );
}
