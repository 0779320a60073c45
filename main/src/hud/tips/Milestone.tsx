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
export function waitingReward({ tunnelMaze, quests }: GameState): string | undefined {
  return tunnelMaze ? undefined : quests?.claimableRewardQuestIds[0];
}

/** A step that the player has reached, or a reward that waits for them. */
export function Milestone({ shown }: { shown: boolean }) {
  const { t } = useI18n();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  const hasTip = useShell(({ open }) => open.tip);
  const isSmall = useIsSmall();
  const words = errandNote(t, game)?.words;
  const [milestone, clearMilestone] = useMilestone(game, words);
  if (!shown) return null;
  const reward = waitingReward(game);
  if (reward) {
    return (
      <div className="hud-toast hud-milestone unasked">
        <p role="status">
          {t(
            "hud.rewardReady",
            { name: t("quest.driftlineTitle", {}, "The Driftline Labyrinth") },
            "{{name}} cleared! Claim your Strongbox reward.",
          )}
        </p>
        <HudButton
          look="primary"
          pending={pending}
          onPress={() => send("QUEST_CLAIM_REWARD", { quest_id: reward })}
        >
          {t("quest.collectReward", {}, "Collect Reward")}
        </HudButton>
      </div>
    );
  }
  if (!milestone) return null;
  // The tip says it too, where there is room for both.
  const wayOn = hasTip && !isSmall ? undefined : words;
  return (
    <div className="hud-toast hud-milestone unasked">
      <p role="status">
        {milestone}
        {wayOn && <small className="hud-aside">{wayOn}</small>}
      </p>
      <HudButton look="primary" onPress={clearMilestone}>
        {t("common.gotIt", {}, "Got it")}
      </HudButton>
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
