/*
 * Puts the player's next step on a card in the HUD, with whatever helps to take it. Nearly all of
 * it is worked out afresh from the game snapshot at each render: the stage, the errand, the goods
 * and the monuments decide which paragraphs appear, and small components add the goods list, the
 * way to a workshop and the step in the Observatory. The card itself keeps just the number of the
 * hint on show, while useFold holds whether it is folded. The recap comes from the parent and is
 * hidden from here once the player folds or closes the card.
 */
import { BUILDING_DISPLAY_NAMES } from "@brindova/content/build-menu";
import { structureCentre } from "@brindova/content/machines";
import type { GameState } from "@brindova/protocol/gameState";
import { useEffect, useRef, useState } from "react";
import { useIsFolded } from "../../harbour/frame/Place";
import { InCabinet } from "../../harbour/shell/InCabinet";
import { useShellServices } from "../../harbour/shell/shell";
import { openPanel } from "../../harbour/shell/view";
import { useActor, useGame } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import { told } from "../../i18n/told";
import { SiteGoods } from "../../inventory/SiteGoods";
import { requestResourceFocus } from "../../maps/resource-search/focus";
import { inTouchWords, isByTouch } from "../../page/isByTouch";
import { workshopToUse } from "../../scene/buildings/publicWorkshop";
import { hasEnough, type SiteNeeds } from "../../scene/buildings/siteNeeds";
import { walkByKey, walkByTouch } from "../../scene/howToWalk";
import { isOutdoors } from "../../scene/whereabouts";
import { wayTo } from "../../social/groups/groups";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { isStaked } from "../hudState";
import { useHudClock } from "../useHudClock";
import { isNextInBuild } from "./homestead";
import { observatoryStep } from "./observatoryStep";
import { onboardingStage, STAGE, tutorialHints } from "./onboarding";
import { progressTip } from "./progressTip";
import { StoriesLead } from "./StoriesLead";
import { buildingOfTip, goodsOfTip, monumentsToBuild } from "./toBuild";
import { useFold } from "./useFold";
import type { SavedRecap } from "./useSavedRecap";
import { errandNote, errandOf } from "./wayToFarm";

/** What the next building takes, until it has it all. */
function GoodsNeeded({ game, goods }: { game: GameState; goods: SiteNeeds }) {
  const { t } = useI18n();
  const { you } = game;
  // This may be undefined. The sentence about having enough then falls back to opening Build, as
  // it does for a House that has no site yet.
  const building = buildingOfTip(game);
  return (
    <>
      <SiteGoods {...goods} find={(itemId) => requestResourceFocus(`item:${itemId}`)} />
      {!hasEnough(goods) && <InCabinet />}
      {!you.homeBuilt && hasEnough(goods) && (
        <p className="hud-tip-enough">
          <b>
            {building && isStaked(game, building)
              ? t("hud.enoughForSite", {}, "That is enough. Next: tap the site of your House to build it.")
              : t("hud.enoughForHouse", {}, "That is enough. Next: open Build and place your House.")}
          </b>
        </p>
      )}
    </>
  );
}

/** Where one goes on in the Observatory. Folded, the tip says this alone. */
function HallStep({ game }: { game: GameState }) {
  const { t } = useI18n();
  const own = useActor();
  const now = useHudClock(game);
  // The words can hold a countdown, such as the seconds until a lever is charged, so they need the
  // time as well as the snapshot. As this component is mounted only during an encounter, the clock
  // hook is not in use at other times.
  const step = own && observatoryStep(t, game, own, now);
  return step && <p className="hud-tip-now">{step}</p>;
}

/** Many pavilions stand around the one that the tip speaks of, and their names are read from near only. */
function WayToWorkshop({ game }: { game: GameState }) {
  const { t } = useI18n();
  const own = useActor();
  // The value is false indoors and otherwise whatever workshopToUse finds, so the one check below
  // covers both being indoors and having no workshop to go to.
  const workshop = isOutdoors(game) && workshopToUse(game);
  if (!own || !workshop) return null;
  const { templateId } = workshop;
  // A template without an entry in the display names falls back to its id, so the line never lacks
  // a name to hand to buildingName.
  const name = buildingName(t, templateId, BUILDING_DISPLAY_NAMES[templateId] ?? templateId);
  return <p>{`${name} · ${wayTo(t, own, structureCentre(workshop))}`}</p>;
}

/** The next step, and up to three hints on the way to it. */
export function TipPopover({ recap }: { recap: SavedRecap }) {
  const { t, locale } = useI18n();
  const { store } = useShellServices();
  const game = useGame();
  // Zero means that no hint is shown, and 1 to 3 pick entry hint - 1 of tutorialHints. The button
  // counts with (hint + 1) % 4, so pressing it at 3 gives 0 and puts the hints away again.
  const [hint, setHint] = useState(0);
  // During an encounter the hints and their button are gone, but the number stays in the state:
  // whoever had hint 2 open sees hint 2 again afterwards if the card has stayed mounted.
  const hasHints = !game.encounter && !game.you.tutorial.complete;
  const errand = errandNote(t, game);
  const goods = goodsOfTip(game);
  const monuments = monumentsToBuild(game);
  // Whoever has gathered something has found out how to walk.
  const stage = onboardingStage(game);
  // The stage ashore already means an open world with neither a House nor a site for it, so this
  // adds only that nothing was harvested and that the player is outdoors.
  const isArriving = stage === STAGE.ashore && !game.you.lastHarvest && isOutdoors(game);
  const { encounter } = game;
  const card = useRef<HTMLElement>(null);
  const { isFolded, toggle } = useFold(card);
  // Either source gives the card its folded class. Only the player's own fold, isFolded, hides the
  // recap and sets the expanded state of the fold button.
  const isLine = useIsFolded("tip") || isFolded;
  // Once is enough.
  const { hide } = recap;
  // This also runs on mount, so a card that starts out folded hides the recap at once. Depending
  // on hide instead of the whole recap keeps a new recap object with the same function from
  // running it again.
  useEffect(() => {
    if (isFolded) hide();
  }, [isFolded, hide]);
  // Chooses between the two monument sentences below. "There you also find" leans on Build having
  // been named just before, so it needs an errand note, no result from errandOf, and a next
  // building that is already open in Build.
  const isBuildNamed = errand !== undefined && !errandOf(game) && isNextInBuild(game);
  // With no monuments the name is an empty string, which is not shown because the paragraph asks
  // for a length above zero.
  const brought = {
    name: monuments.map((id) => buildingName(t, id, BUILDING_DISPLAY_NAMES[id] ?? id)).join(" · "),
  };
  return (
    <aside
      ref={card}
      className={isLine ? "hud-tip is-folded" : "hud-tip"}
      role="note"
      aria-label={t("tips.helpfulTip", {}, "Helpful tip")}
    >
      <GameIcon name="tip" />
      <div>
        {errand?.progress && <small>{errand.progress}</small>}
        <p className="hud-tip-step">{inTouchWords(told(locale, progressTip(t, game)))}</p>
        {encounter && <HallStep game={game} />}
        {errand?.words && (
          <p className={goods && hasEnough(goods) ? "hud-tip-enough" : undefined}>{errand.words}</p>
        )}
        <WayToWorkshop game={game} />
        {goods && <GoodsNeeded game={game} goods={goods} />}
        {isArriving && <p>{t("hud.tapToFind", {}, "Tap Wood or Stone, and you are shown the nearest.")}</p>}
        {isArriving && (
          <p>
            {isByTouch() ? walkByTouch(t) : walkByKey(t)}{" "}
            {matchMedia("(hover: hover)").matches &&
              t("hud.useByKey", {}, "F chooses what is near, and E uses it.")}
          </p>
        )}
        {monuments.length > 0 && isOutdoors(game) && (
          <p>
            {isBuildNamed
              ? t("hud.monumentToo", brought, "There you also find what you have brought home: {{name}}.")
              : t(
                  "hud.monumentWaits",
                  brought,
                  "You have brought something home: {{name}}. You find it in Build.",
                )}
          </p>
        )}
        {stage >= STAGE.compass && isOutdoors(game) && !errandOf(game) && <StoriesLead />}
        {recap.text && <p>{recap.text}</p>}
        {hasHints && hint > 0 && (
          <p>
            <b>{t("tips.hintNumber", { number: hint }, "Hint {{number}}/3:")}</b>{" "}
            {tutorialHints(t, game)[hint - 1]}
          </p>
        )}
        <div className="hud-tip-more">
          {hasHints && (
            <HudButton look="quiet" onPress={() => setHint((hint + 1) % 4)}>
              {hint === 0
                ? t("tips.moreHint", {}, "More hint")
                : t("tips.nextHint", { number: hint }, "Next hint ({{number}}/3)")}
            </HudButton>
          )}
          <HudButton
            look="quiet"
            onPress={() => {
              // Opening the guide closes the tip but does not hide the recap, unlike the close
              // button.
              store.setOpen({ tip: false });
              openPanel({ store }, { tab: "guide" });
            }}
          >
            {t("settings.openGuide", {}, "Open Game Guide")}
          </HudButton>
        </div>
      </div>
      <HudButton
        icon="up"
        look="quiet"
        className="hud-tip-fold"
        aria-label={t("hud.wholeTip", {}, "Whole tip")}
        expanded={!isFolded}
        onPress={toggle}
      />
      <HudButton
        icon="close"
        look="quiet"
        className="hud-tip-close"
        aria-label={t("tips.closeTip", {}, "Close tip")}
        onPress={() => {
          // Closing counts as having seen the recap, just as folding does.
          hide();
          store.setOpen({ tip: false });
        }}
      />
    </aside>
  );
}
