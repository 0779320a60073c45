import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import type { GameState } from "@brindova/protocol/gameState";
import { useEffect, useRef, useState } from "react";
import { useIsSmall } from "../../harbour/frame/Place";
import { useShell } from "../../harbour/shell/store";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { houseSite } from "../../scene/buildings/own";
import { standingOf } from "../../scene/buildings/standing";
import { HudButton } from "../../ui/HudButton";
import { MILESTONE_TOASTS, onboardingStage, STAGE } from "./onboarding";
import { errandNote } from "./wayToFarm";

/** What was won in a labyrinth, once the player is out of it. */
function waitingReward({ tunnelMaze, quests }: GameState): string | undefined {
  return tunnelMaze ? undefined : quests?.claimableRewardQuestIds[0];
}

/** A step that the player has reached, or a reward that waits for them. */
export interface Reached {
  words: string;
  wayOn?: string;
  /** The quest whose reward waits. */
  reward?: string;
  clear(): void;
}

export function useReached(): Reached | undefined {
  const { t } = useI18n();
  const game = useGame();
  const wayOn = errandNote(t, game)?.words;
  const [milestone, clear] = useMilestone(game, wayOn);
  const reward = waitingReward(game);
  if (!reward) return milestone ? { words: milestone, wayOn, clear } : undefined;
  const words = t(
    "hud.rewardReady",
    { name: t("quest.driftlineTitle", {}, "The Driftline Labyrinth") },
    "{{name}} cleared! Claim your Strongbox reward.",
  );
  return { words, reward, clear };
}

/** Screen readers hear it elsewhere: here it comes anew each time a panel closes. */
export function Milestone({ reached: { words, wayOn, reward, clear } }: { reached: Reached }) {
  const { t } = useI18n();
  const pending = usePending();
  const send = useSend();
  const hasTip = useShell(({ open }) => open.tip);
  const isSmall = useIsSmall();
  // The tip says it too, where there is room for both.
  const isInTip = hasTip && !isSmall;
  return (
    <div className="hud-toast hud-milestone unasked">
      <p>
        {words}
        {wayOn && !isInTip && <small className="hud-aside">{wayOn}</small>}
      </p>
      {reward ? (
        <HudButton
          look="primary"
          pending={pending}
          onPress={() => send("QUEST_CLAIM_REWARD", { quest_id: reward })}
        >
          {t("quest.collectReward", {}, "Collect Reward")}
        </HudButton>
      ) : (
        <HudButton look="primary" onPress={clear}>
          {t("common.gotIt", {}, "Got it")}
        </HudButton>
      )}
    </div>
  );
}

/** How long a reached step stays readable, even if the player goes on at once. */
const READ_MS = 6000;

/**
 * Steps that were reached before count as known, also when something of them was taken down since. What was reached is
 * news until the player has gone on from there.
 */
function useMilestone(game: GameState, wayOn: string | undefined): [string | undefined, () => void] {
  const stage = onboardingStage(game);
  const last = useRef(stage);
  const { t } = useI18n();
  const [news, setNews] = useState<{ words(t: Translate): string; at: string; until: number }>();
  const site = houseSite(game);
  const isPaid = site !== undefined && resolveConstructionProgress(site).materialsComplete;
  const hasWorkshop = standingOf(game).buildings.has("WORKSHOP");
  const { you, encounter } = game;
  const at = [you.surface?.structureId, Boolean(you.skiff), encounter?.kind, wayOn].join();
  useEffect(() => {
    // A neighbour's Workshop is nothing that the player has reached.
    if (stage >= STAGE.workshop && !hasWorkshop) return;
    // Nobody is asked for materials that they have already brought.
    const isNews = stage > last.current && !(stage === STAGE.site && isPaid);
    const words = isNews && MILESTONE_TOASTS.get(stage);
    if (words) setNews({ words, at, until: Date.now() + READ_MS });
    last.current = Math.max(last.current, stage);
  }, [stage, isPaid, hasWorkshop, at]);
  useEffect(() => {
    if (!news || news.at === at) return;
    const timer = setTimeout(() => setNews(undefined), Math.max(0, news.until - Date.now()));
    return () => clearTimeout(timer);
  }, [news, at]);
  return [news?.words(t), () => setNews(undefined)];
}
