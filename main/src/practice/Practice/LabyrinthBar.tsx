/*
 * Shows the state of a maze run with its quick actions, and separately the notice for collecting
 * the reward. Presses leave as practice actions through act, or through collect for the reward;
 * the run itself is read and not changed here. The chosen chalk symbol lives in the chalk object
 * passed in.
 */
import { MAZE_CHALK_LIMIT } from "@brindova/content/tunnel-maze/tables";
import type { MazeRunView } from "@brindova/rules/labyrinth/view";
import type { ReactNode } from "react";
import { useI18n } from "../../i18n";
import { MazeStatus } from "../../quests/combat/MazeStatus";
import { SwatMedallion } from "../../quests/combat/SwatControls";
import type { Chalk } from "../../quests/combat/useChalk";
import { attackerOf } from "../../scene/mazeLead";
import { HudButton } from "../../ui/HudButton";
import type { PracticeAction } from "../types";

interface LabyrinthBarProps {
  maze: MazeRunView;
  chalk: Chalk;
  act(action: PracticeAction): void;
  /**
   * Placed among the quick actions as it is, so the caller decides what it shows and does.
   */
  meal: ReactNode;
}

/** What is still to be done down there, and what helps. */
export function LabyrinthBar({ maze, chalk, act, meal }: LabyrinthBarProps) {
  // The cooldown is compared with the clock while rendering, so the swat button comes free with
  // the first render after it ends, not by a timer here.
  return (
    <section className="maze-hud-bar" aria-label="Labyrinth objective and actions">
      <MazeStatus maze={maze} />
      {/* biome-ignore lint/a11y/useSemanticElements: these buttons are no form */}
      <div className="maze-hud-actions" role="group" aria-label="Labyrinth quick actions">
        <SwatMedallion
          isUrgent={attackerOf(maze, maze) !== undefined}
          disabled={maze.swatCooldownUntil > Date.now()}
          onSwat={() => act({ kind: "mazeSwat", critterId: "nearest" })}
        />
        {meal}
        <HudButton
          title={`Chalk ${maze.chalkMarks.length}/${MAZE_CHALK_LIMIT}`}
          onPress={() => {
            // The mark takes the symbol shown on the button; only then does next move on for the
            // following press.
            act({ kind: "mazeChalk", symbol: chalk.symbol });
            chalk.next();
          }}
        >
          {chalk.symbol} Chalk
        </HudButton>
        <HudButton icon="tip" onPress={() => act({ kind: "mazeDistract" })}>
          Bait
        </HudButton>
      </div>
    </section>
  );
}

/**
 * Has no condition of its own: it shows for as long as the caller renders it.
 */
export function LabyrinthReward({ collect }: { collect(): void }) {
  const { t } = useI18n();
  return (
    <section className="practice-reward" role="status" aria-label="Driftline Labyrinth Quest Reward">
      <p>
        <b>{t("quest.driftlineTitle", {}, "The Driftline Labyrinth")}</b>
        <span>cleared! Claim your Strongbox reward.</span>
      </p>
      <HudButton look="primary" onPress={collect}>
        {t("quest.collectReward", {}, "Collect Reward")}
      </HudButton>
    </section>
  );
}
