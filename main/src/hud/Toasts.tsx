/*
 * Gathers the short messages of play into one line and sets up to two cards below it: the progress
 * of a building site, and either a reward to claim or a milestone. The line has room for one
 * message, so the sources are ranked and the first that isn't empty wins. Game state and the shell
 * store supply most of the text, useMilestone remembers which step was last seen, and the HUD
 * clock lets passing effects run out. When shown is false the messages are hidden, but the hooks
 * and their timers go on.
 */
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import type { GameState } from "@brindova/protocol/gameState";
import { lastOwnStrike, strikeResultText } from "@brindova/rules/creatures/swat";
import { siteLabel } from "@brindova/rules/play/sites";
import { useEffect, useRef, useState } from "react";
import { useShellServices } from "../harbour/shell/shell";
import { useShell } from "../harbour/shell/store";
import { useGame, usePending, useSend } from "../harbour/shell/world";
import { type Translate, useI18n } from "../i18n";
import { buildingName } from "../i18n/content-names";
import { HudButton } from "../ui/HudButton";
import { ItemArt } from "../ui/ItemArt";
import { Meter } from "../ui/Meter";
import { AnswerFriend } from "./AnswerFriend";
import { useHarvestNotice } from "./harvest/useHarvestNotice";
import { ownStructures } from "./hudState";
import { ReportSignal, SignalPicture } from "./ReportSignal";
import { MILESTONE_TOASTS, onboardingStage } from "./tips/onboarding";
import { errandNote } from "./tips/wayToFarm";
import { useHudClock } from "./useHudClock";

/** What just happened, where one stands, and what one has reached. */
export function Toasts({ shown }: { shown: boolean }) {
  const { t } = useI18n();
  const game = useGame();
  const { notices } = useShellServices();
  const notice = useShell((state) => state.notice);
  const materialNotice = useShell((state) => state.materialNotice);
  const pending = usePending();
  const send = useSend();
  const [milestone, clearMilestone] = useMilestone(game);
  const { surface } = game.you;
  // A surface without a template counts as a cabin. Outdoors there is no surface, so no floor is
  // named.
  const isHouse = surface && (surface.buildingTemplate ?? "CABIN") === "CABIN";
  const { tunnelMaze, coastalEncounter, quests } = game;
  const strike = strikeResultText(lastOwnStrike(game.you.id, tunnelMaze, coastalEncounter));
  const now = useHudClock(game);
  // A bite is newer than the answer to the last swat.
  const mazeNews = tunnelMaze?.notice;
  // The shell's notice ranks above the maze's in urgent, so an older one would cover the bite
  // unless it were dismissed here.
  useEffect(() => {
    if (mazeNews) notices.dismiss();
  }, [mazeNews, notices]);
  const { id, lastHarvest, recentDiscoveries } = game.you;
  const harvest = useHarvestNotice(id, lastHarvest, game.now, recentDiscoveries);
  // What was gathered is news; that it is being gathered no longer is.
  const site = siteAtWork(game);
  // Both checks go by the English opening words of the notice. One that begins otherwise is never
  // dropped as over.
  const isOver =
    (harvest !== undefined && notice.startsWith("Gathering ")) ||
    // Its progress is shown as it goes on.
    (site !== undefined && notice.startsWith("Building "));
  // Empty strings fall through to the next source. Say the notice begins with "Gathering " and the
  // harvest has come in: isOver is true, urgent stays empty if nothing else is urgent, and news
  // becomes the harvest's text, without the notice's buttons.
  const urgent = strike || game.notice || (isOver ? "" : notice) || tunnelMaze?.notice;
  const news = urgent || harvest?.text || materialNotice || effectOf(game, now) || "";
  // Whatever can be done about the notice stands only beside it, and not beside more urgent news.
  const isNotice = notice !== "" && news === notice;
  // Where the milestone takes the tip's place, it tells the next step too.
  const wayOn = milestone && errandNote(t, game)?.words;
  // Only the first claimable reward is offered, and none inside the maze. While it shows, the
  // milestone is held back, yet its time runs on, so it may be over before the reward is claimed.
  const reward = tunnelMaze ? undefined : quests?.claimableRewardQuestIds[0];
  return (
    <div className={surface ? "hud-news is-indoors" : game.you.skiff ? "hud-news is-at-sea" : "hud-news"}>
      {shown && isHouse && <p className="hud-floor">{floorText(t, surface.floor)}</p>}
      <div className="hud-toast" hidden={!shown || !news}>
        {!urgent && harvest && <ItemArt itemId={harvest.itemId} size={30} />}
        {isNotice && <SignalPicture />}
        <p role="status" dir="auto">
          {shown ? news : ""}
        </p>
        {/* What newcomers look for under its plain name. */}
        {!urgent && harvest?.itemId === "VUROZORE" && !game.you.homeBuilt && (
          <small>({t("hud.wood", {}, "Wood")})</small>
        )}
        {isNotice && (
          <>
            <ReportSignal />
            <AnswerFriend />
            <HudButton
              icon="close"
              look="quiet"
              aria-label={t("social.dismissNotice", {}, "Dismiss notice")}
              onPress={notices.dismiss}
            />
          </>
        )}
      </div>
      {shown && site && (
        <div className="hud-toast">
          <Meter
            label={t(
              "hud.buildingNow",
              { name: buildingName(t, site.templateId, siteLabel(site.templateId)) },
              "Building {{name}}",
            )}
            value={site.percent}
            max={100}
            text={`${site.percent}%`}
          />
        </div>
      )}
      {shown && reward && (
        <div className="hud-toast hud-milestone">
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
      )}
      {shown && !reward && milestone && (
        <div className="hud-toast hud-milestone">
          <p role="status">
            {milestone}
            {wayOn && <small className="hud-aside">{wayOn}</small>}
          </p>
          <HudButton look="primary" onPress={clearMilestone}>
            {t("common.gotIt", {}, "Got it")}
          </HudButton>
        </div>
      )}
    </div>
  );
}

/** What the player builds just now, and how far it has come. */
function siteAtWork({ you, worldStructures = [] }: GameState) {
  const { interaction } = you;
  if (interaction?.power !== "CONSTRUCT") return undefined;
  // The target of the work is the structure's id with a prefix: for a site "a7" it reads
  // "construct:a7". If no structure matches, the result is undefined and no meter is drawn.
  const site = worldStructures.find(({ id }) => interaction.targetId === `construct:${id}`);
  return site && { templateId: site.templateId, percent: resolveConstructionProgress(site).percent };
}

/**
 * An effect at 10,000 is told up to 14,999 and gone at 15,000. Both times have to come from the
 * same clock.
 */
const EFFECT_MS = 5000;

/** What has just happened to an expedition's works. */
function effectOf({ encounter }: GameState, now: number): string | undefined {
  const effect = encounter?.effect;
  return effect && now - effect.at < EFFECT_MS ? effect.reason : undefined;
}

/** Long enough to be read twice. The tip tells the next step anyway. */
const MILESTONE_MS = 20_000;

/** Steps that were reached before count as known. */
function useMilestone(game: GameState): [string | undefined, () => void] {
  const stage = onboardingStage(game);
  // Starts at the present stage, so nothing is announced on the first render: 3 > 3 is false. A
  // later move to 4 is news. The ref follows a fall as well, so a step that is lost and reached
  // again is told again.
  const last = useRef(stage);
  const { t } = useI18n();
  // Keeps the function, not its words, so the toast follows a change of language.
  const [toast, setToast] = useState<(t: Translate) => string>();
  // True if at least one of the player's unfinished sites has all its materials. Only an explicit
  // false counts as unfinished.
  const isPaid = ownStructures(game).some(
    (site) => site.complete === false && resolveConstructionProgress(site).materialsComplete,
  );
  useEffect(() => {
    // Nobody is asked for materials that they have already brought.
    const isNews = stage > last.current && !(stage === 2 && isPaid);
    // React calls a function given to a setter as an updater, so the toast's own function has to
    // be wrapped to be stored. A stage without a toast clears the one before.
    if (isNews) setToast(() => MILESTONE_TOASTS.get(stage));
    // Moves on even when nothing was told. If stage 2 is passed over because the materials are
    // there, a later change of isPaid doesn't bring it up, since 2 > 2 is false.
    last.current = stage;
  }, [stage, isPaid]);
  useEffect(() => {
    if (!toast) return;
    // The clean-up stops the old timer when another toast takes over or the player presses the
    // button, so each toast gets its full time.
    const timer = setTimeout(() => setToast(undefined), MILESTONE_MS);
    return () => clearTimeout(timer);
  }, [toast]);
  return [toast?.(t), () => setToast(undefined)];
}

/**
 * Storeys count up and basements down from 0. A number outside -2 to 2 reads as the ground floor,
 * just as 0 does.
 */
function floorText(t: Translate, floor: number): string {
  switch (floor) {
    case 2:
      return t("hud.floorUp2", {}, "2nd Upper Storey · Floor +2");
    case 1:
      return t("hud.floorUp1", {}, "1st Upper Storey · Floor +1");
    case -1:
      return t("hud.floorDown1", {}, "1st Basement · Floor -1");
    case -2:
      return t("hud.floorDown2", {}, "2nd Basement · Floor -2");
    default:
      return t("hud.floorGround", {}, "Ground Floor · Floor 0");
  }
}
