import { MAZE_CHALK_LIMIT, MAZE_SEAL_ORDER, MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import type { MazeRunView } from "@brindova/rules/labyrinth/run";
import { useI18n } from "../../i18n";
import { MazeCombatHint, SwatMedallion } from "../../quests/combat/SwatControls";
import { HudButton } from "../../ui/HudButton";
import type { PracticeAction } from "../types";

export const CHALK_SYMBOLS = ["•", "✓", "✕", "★", "↑"] as const;

interface LabyrinthBarProps {
  maze: MazeRunView;
  chalk: string;
  act(action: PracticeAction): void;
  /** The next mark gets another symbol. */
  nextChalk(): void;
}

/** What is still to be done down there, and what helps. */
export function LabyrinthBar({ maze, chalk, act, nextChalk }: LabyrinthBarProps) {
  const pulled = new Set(maze.seals.filter((seal) => seal.pulled).map(({ sealId }) => sealId));
  return (
    <section className="maze-hud-bar" aria-label="Labyrinth objective and actions">
      <div className="maze-hud-status">
        <b>{maze.entranceName}</b>
        <ul>
          {MAZE_SEAL_ORDER.map((id) => {
            const { symbol, label, colorHex } = MAZE_SEALS[id];
            return (
              <li key={id} style={{ borderColor: colorHex }}>
                {`${symbol} ${label.split(" ")[0]}${pulled.has(id) ? " ✓" : ""}`}
              </li>
            );
          })}
          <li>
            <VaultState maze={maze} pulled={pulled.size} />
          </li>
        </ul>
        <MazeCombatHint maze={maze} />
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: these buttons are no form */}
      <div className="maze-hud-actions" role="group" aria-label="Labyrinth quick actions">
        <SwatMedallion
          disabled={maze.swatCooldownUntil > Date.now()}
          onSwat={() => act({ kind: "mazeSwat", critterId: "nearest" })}
        />
        <HudButton
          title={`Chalk ${maze.chalkMarks.length}/${MAZE_CHALK_LIMIT}`}
          onPress={() => {
            act({ kind: "mazeChalk", symbol: chalk });
            nextChalk();
          }}
        >
          {chalk} Chalk
        </HudButton>
        <HudButton icon="tip" onPress={() => act({ kind: "mazeDistract" })}>
          Bait
        </HudButton>
      </div>
    </section>
  );
}

function VaultState({ maze: { vault }, pulled }: { maze: MazeRunView; pulled: number }) {
  const { t } = useI18n();
  if (vault.claimed) return t("maze.vaultClaimed", {}, "Strongbox Secured — Escape!");
  if (vault.unlocked) return t("maze.vaultUnlocked", {}, "Deep Vault: Unbarred!");
  return `${t("maze.seals", {}, "Seals")} ${pulled}/${MAZE_SEAL_ORDER.length}`;
}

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
