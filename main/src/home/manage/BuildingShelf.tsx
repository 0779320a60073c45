/*
 * Draws the shelf for one building with one of three faces: the Wayboard fittings, the heart
 * refit, or a list of notes and actions. The answer of blockingNote is worked out first and rules
 * out both special faces and the action sections, so a blocked building shows just its texts.
 * Improvements and Removal each get the building and a callback that flips a flag in the parent,
 * which swaps the face on the next render. Upgrades leave as commands through order, while styling
 * and moving are handed over by writing to the shared store.
 */
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { upgradePlace } from "@brindova/rules/play/upgrades";
import { useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useActor, useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { HomeUnits } from "../../inventory/HomeUnits";
import { HudButton } from "../../ui/HudButton";
import { Pieces } from "../../ui/Pieces";
import { Shelf } from "../../ui/Shelf";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { HomeRefitShelf } from "../refit/HomeRefitShelf";
import { WayboardFittings } from "../wayboard/WayboardFittings";
import { DismantleHold } from "./DismantleHold";
import { order } from "./link";
import {
  blockingNote,
  canRefitHeart,
  keepsGoods,
  nameOfBuilding,
  salvageText,
  upgradeOffer,
  upgradeTexts,
  visitNote,
} from "./management";
import "./manage.css";

/** What its owner does with a building: improve it, change its looks, move it, take it down. */
export default function BuildingShelf({ building }: { building: WorldStructure }) {
  const { store } = useShellServices();
  const { t, locale } = useI18n();
  const game = useGame();
  const [isFitting, setFitting] = useState(false);
  // Heart works skip the list and start in the refit. The template is read at mount alone;
  // afterwards the flag changes just through openRefit.
  const [isRefitting, setRefitting] = useState(building.templateId === "HEART_WORK");
  // An answer may come when another building is open.
  const close = () => {
    if (store.get().heldBuilding === building.id) store.set({ heldBuilding: null });
  };
  // useActor() sits among the arguments but is still a hook, so this line has to stay above the
  // early returns. Below them, the number of hooks would differ between renders.
  const blocked = blockingNote(t, game, useActor(), building);
  const name = nameOfBuilding(t, building);
  // The flag outlives a block: an owner who steps away while fitting falls back to the list with
  // its note, and gets the fittings again once back beside the board.
  if (building.templateId === "WAYBOARD" && isFitting && !blocked) {
    return <WayboardFittings board={building} back={() => setFitting(false)} close={close} />;
  }
  // A heart work without a matching entry in homeWorks falls through to the list, even though its
  // flag starts out true.
  if (isRefitting && !blocked && canRefitHeart(game, building)) {
    return <HomeRefitShelf selectedId={building.id} close={close} />;
  }
  // Not exclusive with the note below: whoever holds somebody else's finished House in the open
  // world can read how to go in and also that only the owner manages it.
  const visit = visitNote(t, game, building);
  // The reason for a block wins over the hint about upgrades. That hint is left out on the home
  // island, where upgradeOffer returns nothing either.
  const note = blocked ?? (game.you.openWorld ? upgradePlace(building.templateId) : undefined);
  return (
    <Shelf
      corner
      isSaid
      className="building-shelf"
      label={t("manage.title", { name }, "Manage {{name}}")}
      title={name}
      onClose={close}
      closeLabel={t("manage.close", {}, "Close building management")}
    >
      {visit && <p>{told(locale, visit)}</p>}
      {note && <p>{told(locale, note)}</p>}
      {!blocked && <Improvements building={building} openRefit={() => setRefitting(true)} />}
      {!blocked && building.templateId !== "HEART_WORK" && (
        <Removal building={building} openFrames={() => setFitting(true)} />
      )}
    </Shelf>
  );
}

/**
 * Up to three buttons, each with its own condition. A blocked upgrade stays visible but disabled,
 * and its reason takes the place of the price in the line below, so the player learns what is
 * lacking.
 */
function Improvements({ building, openRefit }: { building: WorldStructure; openRefit(): void }) {
  const shell = useShellServices();
  const i18n = useI18n();
  const { t, locale } = i18n;
  // Once it is improved, the next tier is offered in the same place.
  const pending = useUntilSeen(usePending());
  const game = useGame();
  const next = upgradeOffer(game, building);
  // Undefined both without a next tier and without a blocker, which is what the button's disabled
  // check relies on.
  const blocker = next?.blocker && told(locale, next.blocker);
  const canRefit = canRefitHeart(game, building);
  const { id, templateId, complete, houseAppearance } = building;
  // complete may be absent, which counts as finished, so it is compared with false instead of
  // being tested for truth.
  const canStyle = templateId === "CABIN" && complete !== false && houseAppearance !== undefined;
  // Without this the shelf would get an empty row of actions.
  if (!canStyle && !canRefit && !next) return null;
  return (
    <div className="building-actions">
      {canRefit && (
        <HudButton pending={pending} onPress={openRefit}>
          {t("manage.contributionFittings", {}, "Contribution fittings")}
        </HudButton>
      )}
      {canStyle && (
        <HudButton
          icon="home"
          pending={pending}
          onPress={() => shell.store.set({ heldBuilding: null, styledHouse: id })}
        >
          {t("manage.style", {}, "Style House")}
        </HudButton>
      )}
      {next && (
        <HudButton
          icon="build"
          look="primary"
          pending={pending}
          disabled={blocker !== undefined}
          title={blocker ?? told(locale, next.benefit)}
          onPress={() => order(shell, "BUILD_UPGRADE", { structure_id: id })}
        >
          {t("manage.upgrade", { tier: next.tier }, "Upgrade to Tier {{tier}}")}
        </HudButton>
      )}
      {next && <p className={blocker && "loss"}>{blocker ?? <Pieces of={upgradeTexts(i18n, next)} />}</p>}
      {blocker && <HomeUnits />}
    </div>
  );
}

/**
 * Puts the texts about what comes back or is cleared above the hold button, so they are read
 * before the building goes. The parent leaves this section out for heart works.
 */
function Removal({ building, openFrames }: { building: WorldStructure; openFrames(): void }) {
  const { store } = useShellServices();
  const i18n = useI18n();
  const { t } = i18n;
  const pending = usePending();
  const { id, templateId, x, y, rotation, isHome } = building;
  // Empty when nothing is left after rounding, and then the paragraph is dropped: a Chapterhouse
  // paid with a single Vurozore gives back floor(0.5) = 0.
  const salvage = salvageText(i18n, building);
  const isKeepingGoods = keepsGoods(useGame(), building);
  // One write closes this shelf and opens the preview at the present place and rotation.
  // movingStructureId ties the preview to the building that already stands.
  const move = () =>
    store.set({ heldBuilding: null, preview: { templateId, x, y, rotation, movingStructureId: id } });
  return (
    <>
      {templateId === "WAYBOARD" && (
        <>
          <p>{t("manage.wayboard", {}, "Dismantling returns the fitted Frames and Shorestone.")}</p>
          <div className="building-actions">
            <HudButton pending={pending} onPress={openFrames}>
              {t("manage.frames", {}, "Fit Frames")}
            </HudButton>
            <HudButton pending={pending} onPress={move}>
              {t("build.moveWayboard", {}, "Move Wayboard")}
            </HudButton>
          </div>
        </>
      )}
      {isHome && (
        <p>
          {t(
            "manage.visits",
            { place: `${t("hud.guild", {}, "Guild")} · ${t("guild.homePrivacy", {}, "Safe House privacy")}` },
            "Guests come in by the door while you play. Choose who may enter here: {{place}}.",
          )}
        </p>
      )}
      <h3>{t("manage.dismantling", {}, "Dismantling")}</h3>
      {salvage && (
        <p>
          {t("manage.salvage", {}, "Base salvage")} ·{" "}
          {templateId === "GUILD_CHAPTERHOUSE"
            ? t("manage.toDepot", { salvage }, "{{salvage}} to the Guild Depot")
            : salvage}
        </p>
      )}
      {templateId === "CHART_HOUSE" && (
        <p>
          {t(
            "manage.chartHouse",
            {},
            "Returns your fitted components. Open the desk to fit discovery lenses.",
          )}
        </p>
      )}
      {isHome && (
        <p>{t("manage.house", {}, "Clears the House and its attached floors. Visitors must leave first.")}</p>
      )}
      {isKeepingGoods && (
        <p>
          {t(
            "manage.kept",
            {},
            "What you keep here stays yours. You will find it again in the next one you build.",
          )}
        </p>
      )}
      <DismantleHold building={building} />
    </>
  );
}
