/*
 * Chooses what the player is told: a tip, one reward panel at a time, and a line for what is
 * happening. The choices are ordered tests on the snapshot where the first match wins, so moving a
 * test changes its priority. The helpers return plain text, which the components pass through
 * `told` with the current locale. Buttons report through the props, and the only state kept here
 * is whether the account notice was closed.
 */
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { lastOwnStrike, strikeResultText } from "@brindova/rules/creatures/swat";
import { POUCH_GIVES } from "@brindova/rules/play/ground";
import { effectiveBuildCost } from "@brindova/rules/specializations";
import { useState } from "react";
import { type Translate, useI18n } from "../../i18n";
import { told, toldHere } from "../../i18n/told";
import { inTouchWords, isByTouch } from "../../page/isByTouch";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import type { PracticeAction, PracticeSnapshot } from "../types";
import { type WayOut, WayOutLink } from "./Leaving";
import { IN_LABYRINTH } from "./localQuests";

/**
 * Worked out once when the module loads, for the same specialization that `createControl` gives
 * the player. The price in the tip comes from here, so it follows the building rules.
 */
const HOUSE_COST = effectiveBuildCost("CABIN", "Shipwright");

/** The next thing that would help the player. */
function tipText(snapshot: PracticeSnapshot, t: Translate): string {
  // From the most particular place to the most general: labyrinth, house, a site close by, then
  // the way to the first house, and the controls last. A player in a labyrinth sees its text
  // whatever else is true.
  const { cabin, tunnelMaze, nearbySite, homeBuilt, structures, nearCabin } = snapshot;
  // Used over capacity, so 12 of 40 reads `12/40`.
  const load = `${snapshot.carryUsed}/${snapshot.carryCapacity}`;
  if (tunnelMaze) return IN_LABYRINTH;
  if (cabin) return "Inside your House · walk to the south doorway to step outside.";
  if (nearbySite) {
    const { label, percent, paidWood, reqWood, paidStone, reqStone, paidGlass, reqGlass } = nearbySite;
    const wood = `${paidWood}/${reqWood}`;
    const stone = `${paidStone}/${reqStone}`;
    const glass = `${paidGlass}/${reqGlass}`;
    // A site that needs no glass leaves that part out: half paid, it may read `House (50% ·
    // 10/20W, 5/10S)`.
    if (reqGlass === 0) return `${label} (${percent}% · ${wood}W, ${stone}S)`;
    return `${label} (${percent}% · ${wood}W, ${stone}S, ${glass}G)`;
  }
  if (!homeBuilt) {
    const site = structures.find(({ complete }) => !complete);
    // Once all materials are paid, sending the player out to gather would be wrong, so this test
    // comes before the text about bringing more.
    if (site && resolveConstructionProgress(site).materialsComplete) {
      return t("hud.enoughForSite", {}, "That is enough. Next: tap the site of your House to build it.");
    }
    return site
      ? `House in progress (${load} pack) · bring Wood & Stone back to your site.`
      : `Tap trees & rocks to gather (${load}), then open Build to place your House anywhere on dry land (${HOUSE_COST.Vurozore}W, ${HOUSE_COST.Shorestone}S).`;
  }
  if (nearCabin) return `Your Safe House · tap the doorway${isByTouch() ? "" : " or press E"} to enter.`;
  return isByTouch()
    ? "Hold a finger on land to walk, pinch to zoom locally, or tap the Mini-Map to open the World Map."
    : "Double-click land to run, scroll to zoom locally, or click the Mini-Map to open the World Map.";
}

interface TipProps {
  snapshot: PracticeSnapshot;
  close(): void;
}

export function Tip({ snapshot, close }: TipProps) {
  const { t, locale } = useI18n();
  return (
    <aside className="practice-tip" role="note" aria-label={t("practice.tip", {}, "Helpful tip")}>
      <GameIcon name="tip" />
      <p>{told(locale, tipText(snapshot, t))}</p>
      <HudButton icon="close" look="quiet" aria-label={t("tips.closeTip", {}, "Close tip")} onPress={close} />
    </aside>
  );
}

interface NewsProps {
  snapshot: PracticeSnapshot;
  /** Something lies over the world. */
  isCovered: boolean;
  act(action: PracticeAction): void;
  askToLeave(to: WayOut): void;
}

/** Rewards to collect, one at a time, and what is happening. */
export function News({ snapshot, isCovered, act, askToLeave }: NewsProps) {
  const { locale } = useI18n();
  // Lasts as long as `News` is mounted; after the page is loaded anew the notice can come again.
  const [isAccountTold, setAccountTold] = useState(false);
  const { homeEntered, nearCabin, mazeQuestClaimable, tunnelMaze } = snapshot;
  const { starterPouchReady, starterPouchClaimed } = snapshot;
  // Rewards wait until the player is out of the labyrinth.
  const hasReward = mazeQuestClaimable && !tunnelMaze;
  // The pouch also waits for the labyrinth's reward. If both are ready, the labyrinth's panel
  // shows first and the pouch follows once that one is claimed; the account notice needs both to
  // be gone.
  const hasPouch = starterPouchReady && !starterPouchClaimed && !mazeQuestClaimable && !tunnelMaze;
  // A live notice pushes the progress aside, so only one of the two lines has text. The value is
  // `false` or a string, and the empty string draws nothing either.
  const progress = !isCovered && !liveNotice(snapshot) && workProgress(snapshot);
  // While the world is covered, the panels are taken out, but the status line stays in place with
  // an empty text.
  return (
    <div className="practice-news">
      {hasReward && !isCovered && <LabyrinthReward collect={() => act({ kind: "claimMazeQuest" })} />}
      {hasPouch && !isCovered && <PouchNotice collect={() => act({ kind: "claim_starter_pouch" })} />}
      {homeEntered && nearCabin && !isAccountTold && !hasReward && !hasPouch && !isCovered && (
        <AccountNotice askToLeave={askToLeave} close={() => setAccountTold(true)} />
      )}
      <StatusLine className="practice-notice">
        {isCovered ? "" : inTouchWords(told(locale, liveNotice(snapshot)))}
      </StatusLine>
      {/* It counts up many times a second: nobody wants to hear that. */}
      {progress && <p className="status-line practice-notice">{told(locale, progress)}</p>}
    </div>
  );
}

/** What is happening right now, in one line. */
export function liveNotice(snapshot: PracticeSnapshot): string {
  const { tunnelMaze, coastalEncounter, objectStatus, notice } = snapshot;
  // The player's own last strike comes before everything else. The tests use truthiness, so an
  // empty `objectStatus` gives way to `notice` just as a missing one does.
  const strike = strikeResultText(lastOwnStrike("player", tunnelMaze, coastalEncounter));
  if (strike) return strike;
  return objectStatus || notice || "";
}

/**
 * Gathering goes before building if both are set. At 40 percent the text ends in `(40%)`, and with
 * neither the result is empty.
 */
function workProgress({ activeGather, activeBuild }: PracticeSnapshot): string {
  if (activeGather) return `${toldHere(activeGather.label)} (${activeGather.percent}%)…`;
  return activeBuild ? `Building ${activeBuild.label} (${activeBuild.percent}%)` : "";
}

function LabyrinthReward({ collect }: { collect(): void }) {
  const { t } = useI18n();
  const name = t("quest.driftlineTitle", {}, "The Driftline Labyrinth");
  const words = t("hud.rewardReady", { name }, "{{name}} cleared! Claim your Strongbox reward.");
  // Cuts the finished sentence at the name so that the name alone can be bold. In the English text
  // `before` is empty and `after` starts with ` cleared!`. A translation without the name leaves
  // `after` undefined, and the name then stands behind the whole sentence; text behind a second
  // mention would be dropped.
  const [before, after] = words.split(name);
  return (
    <section
      className="practice-reward unasked"
      role="status"
      aria-label={t("practice.labyrinthReward", {}, "Driftline Labyrinth Quest Reward")}
    >
      <p>
        <span>
          {before}
          <b>{name}</b>
          {after}
        </span>
      </p>
      <HudButton look="primary" onPress={collect}>
        {t("quest.collectReward", {}, "Collect Reward")}
      </HudButton>
    </section>
  );
}

/**
 * Pressing the button does not hide the panel. It goes when a later snapshot says that the pouch
 * is claimed.
 */
function PouchNotice({ collect }: { collect(): void }) {
  const { t, locale } = useI18n();
  return (
    <section
      className="practice-reward unasked"
      role="status"
      aria-label={t("practice.pouchReward", {}, "Recovered supplies reward")}
    >
      <p>
        <b>{t("practice.pouch", {}, "Supplies recovered")}</b>
        <span>{told(locale, POUCH_GIVES)}</span>
      </p>
      <HudButton look="primary" onPress={collect}>
        {t("practice.collect", {}, "Collect & Equip")}
      </HudButton>
    </section>
  );
}

/** For whoever comes out of their house: the next one could be there tomorrow. */
function AccountNotice({ askToLeave, close }: Pick<NewsProps, "askToLeave"> & { close(): void }) {
  // The link always gets the question about leaving, whereas the settings get it only when
  // something would be lost.
  const { t } = useI18n();
  return (
    <section
      className="practice-reward unasked"
      role="status"
      aria-label={t("practice.yourHome", {}, "Your home")}
    >
      <p>
        {t(
          "practice.whyAccount",
          {},
          "This House stays in the sample. With an account, what you build is kept, and friends can join you.",
        )}
      </p>
      <WayOutLink to="#register" className="hud-button hud-button--primary" ask={askToLeave}>
        {t("title.createAccount", {}, "Create account")}
      </WayOutLink>
      <HudButton icon="close" look="quiet" aria-label={t("common.close", {}, "Close")} onPress={close} />
    </section>
  );
}
