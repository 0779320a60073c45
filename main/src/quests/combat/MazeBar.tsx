/*
 * Draws the bar of a labyrinth run: the status, then the buttons for swatting, chalk, bait and
 * leaving. What it shows follows from the maze view and from now, which must be by the same clock
 * as the cooldown times it is compared with. The actions themselves are callbacks from the caller.
 * Leaving has to be confirmed through useArmed, except for a player who has the strongbox and is
 * at the stairs: there the same button calls climbStairs at once.
 */
import { MAZE_CHALK_LIMIT } from "@brindova/content/tunnel-maze/tables";
import type { TunnelMazeView } from "@brindova/protocol/encounter";
import { planeDistance } from "@brindova/rules/game/tiles";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { useI18n } from "../../i18n";
import { withWorkingKey } from "../../scene/keybindings/keybindings";
import { useArmed } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { SaidLine } from "../../ui/SaidLine";
import { secondsLabel } from "../../ui/times";
import { MazeStatus } from "./MazeStatus";
import { SwatMedallion } from "./SwatControls";
import type { Chalk } from "./useChalk";

interface MazeBarProps {
  maze: TunnelMazeView;
  /** By the clock of the labyrinth. */
  now: number;
  pending?: boolean;
  chalk: Chalk;
  swat(): void;
  mark(symbol: Chalk["symbol"]): void;
  distract(): void;
  /** Nothing is paid for a strongbox that is carried out this way. */
  leave(): void;
  climbStairs(): void;
}

/** In world units: in the cell of the stairs, or in the next one. */
const AT_STAIRS = 40;

/**
 * Measured from the player to the centre of the entrance cell, with the limit included: at a
 * distance of 40 the stairs can be climbed, at 41 the button leaves the labyrinth instead.
 */
function isAtStairs({ x, y, entranceCell: { gx, gy } }: TunnelMazeView): boolean {
  return planeDistance({ x, y }, mazeCellCentre(gx, gy)) <= AT_STAIRS;
}

/** What is still to be done in a labyrinth, what helps there, and the way out. */
export function MazeBar({ maze, now, pending, chalk, ...does }: MazeBarProps) {
  const { swat, mark, distract, leave, climbStairs } = does;
  const { t } = useI18n();
  const [armed, ask] = useArmed(maze.runId);
  const { chalkMarks, swatCooldownUntil, distractCooldownUntil } = maze;
  // Rounded up, so that the button opens only when the cooldown is fully over: 1,200 ms still to
  // go read as 2 seconds, 1 ms as 1, and a time already past as 0.
  const wait = Math.max(0, Math.ceil((distractCooldownUntil - now) / 1000));
  const chalkLabel = t("maze.chalk", {}, "Mark Chalk (C)");
  // The warning appears only after the first press on leaving, and only when there is a strongbox
  // to lose. Otherwise it is an empty string and not absent, because SaidLine stays mounted and is
  // given the text when it changes.
  const loss =
    armed && maze.vault.claimed
      ? t("maze.losesStrongbox", {}, "You lose the strongbox: only the stairs bring it out.")
      : "";
  // Remains the button's accessible name during the cooldown, while its face counts the seconds
  // and its title explains the wait.
  const bait = withWorkingKey(t("maze.distract", {}, "Crumb Bait (Q)"));
  return (
    <section className="maze-hud-bar" aria-label={t("maze.controls", {}, "Labyrinth objective and actions")}>
      <MazeStatus maze={maze} />
      {loss && <p>{loss}</p>}
      <SaidLine>{loss}</SaidLine>
      {/* biome-ignore lint/a11y/useSemanticElements: these buttons are no form */}
      <div
        className="maze-hud-actions unasked"
        role="group"
        aria-label={t("maze.quickActions", {}, "Labyrinth quick actions")}
      >
        <SwatMedallion
          isUrgent={maze.critters.some(({ state }) => state === "windup")}
          disabled={pending === true || swatCooldownUntil > now}
          onSwat={swat}
        />
        <HudButton
          pending={pending}
          title={`${chalkLabel} · ${chalkMarks.length}/${MAZE_CHALK_LIMIT}`}
          aria-label={chalkLabel}
          onPress={() => {
            // Marks with the symbol that the button is showing, and only then asks the chalk for
            // the next one.
            mark(chalk.symbol);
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
          onPress={distract}
        >
          {wait > 0 ? secondsLabel(t, wait) : t("maze.bait", {}, "Bait")}
        </HudButton>
        <HudButton
          look={armed ? "danger" : "plain"}
          pending={pending}
          title={t("maze.leaveHelp", {}, "Leave sea-cave run cleanly (your saved inventory stays intact)")}
          aria-label={
            armed ? t("maze.confirmLeave", {}, "Confirm leave maze") : t("maze.leaveMaze", {}, "Leave maze")
          }
          {...(maze.vault.claimed && isAtStairs(maze) ? { onPress: climbStairs } : ask(leave))}
        >
          {armed ? t("common.confirm", {}, "Confirm") : t("maze.leave", {}, "Leave")}
        </HudButton>
      </div>
    </section>
  );
}
