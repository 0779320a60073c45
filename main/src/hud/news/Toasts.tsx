/*
 * Shows one piece of news at a time, with the floor, building progress and attuning beside it.
 * `useNews` gathers the shell's notices, the harvest notice and the game's state, and `latestNews`
 * picks the first source that has a text. `Toasts` then adds the picture, the hint or the buttons
 * that go with that source. `useNews` also acts on the stores: it dismisses an old notice when the
 * labyrinth speaks, and clears the materials notice once other news has replaced it.
 */
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import type { GameState } from "@brindova/protocol/gameState";
import { siteLabel } from "@brindova/rules/play/sites";
import { useEffect, useRef } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useGame } from "../../harbour/shell/world";
import { type Translate, useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { toldHere } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { Meter } from "../../ui/Meter";
import { NewsLine } from "../../ui/StatusLine";
import { useNewFor } from "../../ui/useNewFor";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { QuestionToast } from "../AnswerPerson";
import { useHarvestNotice } from "../harvest/useHarvestNotice";
import { ReportSignal, SignalPicture } from "../ReportSignal";
import { useHudClock } from "../useHudClock";
import { latestNews, type News } from "./news";
import "./news.css";

/** Time to read two lines. The labyrinth keeps its last word until it has another. */
const MAZE_NEWS_MS = 8000;

interface ToastsProps {
  shown: boolean;
  /** Screen readers say what is new, and nothing hides the view. */
  isUnseen: boolean;
}

/** What just happened, and where one stands. */
export function Toasts({ shown, isUnseen }: ToastsProps) {
  const { t } = useI18n();
  const { you } = useGame();
  const news = useNews();
  const site = siteAtWork(useGame());
  // The mailbox tells it over its own edge.
  const isAtMail = useShell(({ mailbox }) => mailbox !== null);
  // The news line stays mounted while covered and is told so, instead of being removed.
  const isCovered = !shown || isAtMail;
  // Empty while covered, which also takes away the picture, the hint and the buttons.
  const text = (!isCovered && news?.text) || "";
  const { surface } = you;
  // A surface that names no template counts as a cabin.
  const isHouse = surface && (surface.buildingTemplate ?? "CABIN") === "CABIN";
  return (
    <>
      {shown && isHouse && <p className="hud-floor">{floorText(t, surface.floor)}</p>}
      {/* The line is there before it speaks: else screen readers miss its first words. */}
      <div className={text && !isUnseen ? "hud-toast unasked" : "visually-hidden"}>
        {text && news?.gemId && <ItemArt itemId={news.gemId} size={30} />}
        {text && news?.isNotice && <SignalPicture />}
        <NewsLine isCovered={isCovered}>{news?.text}</NewsLine>
        {/* What newcomers look for under its plain name. */}
        {text && news?.itemId === "VUROZORE" && !you.homeBuilt && (
          <small>({t("hud.wood", {}, "Wood")})</small>
        )}
        {text && news?.isNotice && <NoticeButtons notice={text} />}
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
      {shown && <Attuning />}
      <QuestionToast isFree={shown} />
    </>
  );
}

/** An apparatus takes a moment, and has no panel that would show it. */
function Attuning() {
  const game = useGame();
  const now = useHudClock(game);
  const { interaction } = game.you;
  const target = game.targets.find(({ id }) => id === interaction?.targetId);
  // The target may have left the state before the interaction ends; without its label there is
  // nothing to show.
  if (interaction?.power !== "Attuning" || !target) return null;
  const { startedAt, endsAt } = interaction;
  // Runs from 0 to 1: from 1000 to 5000, a clock at 2000 gives 0.25, so 25%. The lower bounds keep
  // a clock before the start at 0 and avoid dividing by zero when both times are equal.
  const done = Math.min(1, Math.max(0, now - startedAt) / Math.max(1, endsAt - startedAt));
  const percent = Math.round(done * 100);
  return (
    <div className="hud-toast">
      <Meter label={toldHere(target.label)} value={percent} max={100} text={`${percent}%`} />
    </div>
  );
}

function NoticeButtons({ notice }: { notice: string }) {
  const { t } = useI18n();
  const { notices } = useShellServices();
  const isUnread = useUntilSeen(false, notice);
  return (
    <>
      <ReportSignal />
      <HudButton
        icon="close"
        look="quiet"
        pending={isUnread}
        aria-label={t("social.dismissNotice", {}, "Dismiss notice")}
        onPress={notices.dismiss}
      />
    </>
  );
}

function useNews(): News | undefined {
  const game = useGame();
  const { notices, store } = useShellServices();
  const notice = useShell((state) => state.notice);
  const heard = useShell((state) => state.heard);
  const workNotice = useShell((state) => state.workNotice);
  const materialNotice = useShell((state) => state.materialNotice);
  const now = useHudClock(game);
  const { id, lastHarvest, recentDiscoveries } = game.you;
  // Takes the time of the game state that brought the harvest, not the HUD's clock. The hook
  // judges freshness only when the account or the ids change.
  const harvest = useHarvestNotice(id, lastHarvest, game.now, recentDiscoveries);
  // A bite is newer than the answer to the last swat.
  const mazeNews = game.tunnelMaze?.notice;
  // `latestNews` asks for the notice before the labyrinth's word, so an older answer left standing
  // would hide the bite.
  useEffect(() => {
    if (mazeNews) notices.dismiss();
  }, [mazeNews, notices]);
  const isBuilding = siteAtWork(game) !== undefined;
  const isMazeNews = useNewFor(mazeNews ?? "", MAZE_NEWS_MS);
  // Only the notice is taken out when its time is over. The rest of the labyrinth must stay,
  // because `latestNews` looks there for the player's own last strike.
  const tunnelMaze = game.tunnelMaze && { ...game.tunnelMaze, notice: isMazeNews ? mazeNews : undefined };
  const news = latestNews({
    game: { ...game, tunnelMaze },
    notice,
    heard,
    workNotice,
    materialNotice,
    harvest,
    isBuilding,
    now,
  });
  // `latestNews` does not say which source won, so the texts are compared. An empty materials
  // notice cannot match, as news always has a text.
  const isOfMaterials = news !== undefined && news.text === materialNotice;
  const wasOfMaterials = useRef(false);
  // Acts only on the change from materials to something else. If `+2` stands there and a harvest
  // takes its place, `+2` is cleared and does not return when the harvest is gone.
  useEffect(() => {
    // What was spent would look spent again after the news of what came of it.
    if (wasOfMaterials.current && !isOfMaterials) store.set({ materialNotice: "" });
    // Has to follow the check, which needs the value of the run before.
    wasOfMaterials.current = isOfMaterials;
  }, [isOfMaterials, store]);
  return news;
}

/** What the player builds just now, and how far it has come. */
function siteAtWork({ you, worldStructures = [] }: GameState) {
  // Undefined unless the player is constructing and the site is in the state. `useNews` takes that
  // as not building, and the notice that work has begun then keeps its place.
  const { interaction } = you;
  if (interaction?.power !== "CONSTRUCT") return undefined;
  // The target's id carries a prefix: a structure `h7` is targeted as `construct:h7`.
  const site = worldStructures.find(({ id }) => interaction.targetId === `construct:${id}`);
  return site && { templateId: site.templateId, percent: resolveConstructionProgress(site).percent };
}

/**
 * Floors without a case of their own, 0 among them, get the words of the ground floor.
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
