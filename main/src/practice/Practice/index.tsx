/*
 * Puts the sample together: the scene runs in one element, and the controls, maps and dialogs lie
 * over it. Data goes round in a circle: the scene yields a snapshot, the parts draw it, and their
 * wishes return through `control`. What is open is kept apart in `screens` and changed through
 * `show`. That state also decides when the world pauses, which keys count and which parts are
 * drawn.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import type { QuestStepGuidance } from "../../maps/questStep";
import { requestResourceFocus, useResourceSearch } from "../../maps/resource-search/focus";
import { useChalk } from "../../quests/combat/useChalk";
import { BackgroundMusic } from "../../scene/audio/BackgroundMusic";
import { leaveKeysToWorld } from "../../scene/leaveKeysToWorld";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";
import type { HubTab } from "../types";
import { BottomBar } from "./BottomBar";
import { createControl, useControl, useResourceFocus, wishesFor } from "./control";
import { IslandState } from "./IslandState";
import { LeaveQuestion, useAskBeforeLeaving, type WayOut, WayOutLink, wouldLose } from "./Leaving";
import { LocalQuestSystem } from "./LocalQuestSystem";
import { Maps } from "./Maps";
import { News, Tip } from "./Notices";
import { usePreferences } from "./preferences";
import { SettingsDialog } from "./SettingsDialog";
import { isCovered, useCloseOnLeaving, useScreens } from "./screens";
import { usePracticeShortcuts } from "./shortcuts";
import { useScene } from "./useScene";
import "./practice.css";

/**
 * `fetchAhead` imports the same module, so once that has succeeded, opening the hub needs no
 * further request.
 */
const Hub = lazy(() => import("./Hub"));

/**
 * These screens are small, and the sample is also played where the connection comes and goes. A browser asks only once for
 * what did not come: it would be gone until the page is loaded anew, which ends the sample.
 */
const fetchAhead = () =>
  Promise.allSettled([
    import("./Hub"),
    import("../../quests/journal/QuestJournal"),
    import("../../maps/worldmap"),
    import("../../maps/labyrinth-map"),
  ]);

/**
 * The whole world is a single image to a screen reader, and this is its label outdoors; `INSIDE`
 * takes over with `snapshot.cabin`.
 */
const OUTSIDE =
  "Coastal shoreline of Radiroziz Evez: sandy beach, turquoise shallows, coastal meadow, and salvaged driftwood.";
const INSIDE = "Inside your furnished coastal house, with an exit through the south door.";

/** The sample: free play on the starting coast, without an account. */
export default function Practice() {
  const { t } = useI18n();
  const { preferences, change } = usePreferences();
  // Made once and never set again, since the setter is not even taken. Everything that depends on
  // `control` counts on it staying the same object; new preferences are written into it by
  // `useControl`.
  const [control] = useState(() => createControl(preferences));
  const { act, queue, gaze } = useMemo(() => wishesFor(control), [control]);
  const { screens, show, movePreview } = useScreens();
  const showJournal = useCallback((journal: boolean) => show({ journal }), [show]);
  // Also puts away the palette and the plan, both when a tab opens and when `null` closes the hub.
  const openHub = useCallback((hub: HubTab | null) => show({ hub, palette: false, preview: null }), [show]);
  // Shuts the settings, hub and map in the same step that puts the question, so it does not have
  // to share the page with them.
  const askToLeave = useCallback(
    (leaving: WayOut) => show({ settings: false, hub: null, map: null, leaving }),
    [show],
  );
  const { ref: world, snapshot, ready, zoom } = useScene(control, { openHub, movePreview });
  // Found by the quest system and needed by the maps. The two are siblings, so the state lives
  // here.
  const [questGuidance, setQuestGuidance] = useState<QuestStepGuidance | null>(null);
  const { focusId } = useResourceSearch();
  const resourceSearch = useResourceFocus(control, snapshot, focusId);
  const { tip, settings, journal, palette, preview, hub, map } = screens;
  // One answer for several parts: while covered, the world is paused, the tip and bottom bar are
  // gone, and the news falls silent.
  const covered = isCovered(screens);
  const chalk = useChalk();
  useControl(control, preferences, preview, covered);
  useMusic(preferences.music);
  // Waits for the scene, so that the screens do not compete with it for the connection.
  // `allSettled` does not reject, so a failed import is no unhandled error here.
  useEffect(() => {
    if (ready) void fetchAhead();
  }, [ready]);
  useCloseOnLeaving(snapshot, screens, show);
  // An open hub or maze map does not suspend the keys: each is passed on separately, so the
  // shortcuts can still act on it. The settings, world map, journal and leaving question do
  // suspend them.
  usePracticeShortcuts({
    snapshot,
    suspended: settings || map === "world" || journal || screens.leaving !== null,
    readingMap: map === "maze",
    hub,
    chalk: chalk.symbol,
    act,
    // With a map open the key closes it, and with none it opens the maze map, so it goes from
    // `maze` to `null` and back.
    toggleMazeMap: () => show({ map: map ? null : "maze" }),
    building: palette,
    // When it is opened by key, a plan stays on the ground.
    openHub: (tab) => show({ hub: tab, palette: false }),
  });
  // An item called `rope` is asked for as `item:rope`.
  const findItem = (itemId: string) => requestResourceFocus(`item:${itemId}`);
  const { cabin } = snapshot;
  const hasMuch = wouldLose(snapshot);
  // Undefined when there is nothing to lose. The sign-in link and the settings get this one; the
  // news gets `askToLeave` itself.
  const askIfLost = hasMuch ? askToLeave : undefined;
  const leave = useAskBeforeLeaving(hasMuch, askToLeave);
  // A condition that fails leaves `false` or `null` in the list, and the filter takes these out
  // before joining.
  const classes = [
    "practice",
    preferences.leftHand && "left-hand",
    cabin && "cabin-inside",
    journal && "quest-journal-open",
    questGuidance && "quest-following",
    map === "world" && "world-map-open",
  ];
  // `|| undefined` leaves the attribute for reduced motion out when it is off. With `false` React
  // would write it as text, and a style that only looks for the attribute would still match.
  return (
    <main
      className={classes.filter(Boolean).join(" ")}
      data-reduced-motion={preferences.reduced || undefined}
      aria-busy={!ready}
      onMouseDown={leaveKeysToWorld}
    >
      <div
        ref={world}
        className="practice-world"
        role="img"
        aria-label={cabin ? t("practice.inside", {}, INSIDE) : t("practice.outside", {}, OUTSIDE)}
      />
      <div className="practice-top" role="toolbar" aria-label={t("practice.controls", {}, "Coast controls")}>
        <WayOutLink
          to="#harbour"
          className="hud-button"
          aria-label={t("practice.signIn", {}, "Sign in to online world")}
          ask={askIfLost}
        >
          <GameIcon name="person" />
          <span>{t("title.signIn", {}, "Sign in")}</span>
        </WayOutLink>
        <HudButton
          icon="tip"
          title={t("hud.tip", {}, "Tip")}
          aria-label={tip ? t("hud.hideTip", {}, "Hide tip") : t("hud.showTip", {}, "Show tip")}
          expanded={tip}
          onPress={() => show({ tip: !tip })}
        />
        <HudButton
          icon="settings"
          title={t("hud.settings", {}, "Settings")}
          aria-label={t("practice.openSettings", {}, "Open settings")}
          onPress={() => show({ tip: false, settings: true })}
        />
        <LocalQuestSystem
          snapshot={snapshot}
          resourceFocusId={focusId}
          enabled={!settings && hub === null && map === null && !palette && screens.leaving === null}
          onGuidanceChange={setQuestGuidance}
          onOpenChange={showJournal}
          onGaze={gaze}
          onOpenMap={(shownStory) => show({ map: "world", shownStory })}
        />
      </div>
      <Maps
        snapshot={snapshot}
        resourceSearch={resourceSearch}
        questGuidance={questGuidance}
        control={control}
        showVitals={ready && !preview && !palette}
        screens={screens}
        show={show}
      />
      {ready && tip && !covered && <Tip snapshot={snapshot} close={() => show({ tip: false })} />}
      <News snapshot={snapshot} isCovered={covered} act={act} askToLeave={askToLeave} />
      {!covered && (
        <BottomBar
          snapshot={snapshot}
          screens={screens}
          show={show}
          act={act}
          findItem={findItem}
          chalk={chalk}
        />
      )}
      {hub && !settings && (
        <OnDemand close={() => openHub(null)}>
          <Hub
            snapshot={snapshot}
            queue={queue}
            characterId={preferences.characterId}
            tab={hub}
            close={() => openHub(null)}
          />
        </OnDemand>
      )}
      {settings && (
        <SettingsDialog
          preferences={preferences}
          change={change}
          keysChanged={() => {
            // Only the change of the number matters. A missing one counts as 0, so the first edit
            // makes it 1.
            control.keybindingsVersion = (control.keybindingsVersion ?? 0) + 1;
          }}
          askToLeave={askIfLost}
          close={() => show({ settings: false })}
        />
      )}
      {screens.leaving && (
        <LeaveQuestion to={screens.leaving} leave={leave} close={() => show({ leaving: null })} />
      )}
      <IslandState
        snapshot={snapshot}
        characterId={preferences.characterId}
        zoom={zoom}
        locomotion={control.locomotion}
      />
    </main>
  );
}

/**
 * Keeps one music player for as long as the page is mounted and disposes of it at the end. Effects
 * run in the order they are written, so the player exists before the second one first switches it.
 * The other way round, the starting preference would be lost.
 */
function useMusic(on: boolean): void {
  const player = useRef<BackgroundMusic>(undefined);
  useEffect(() => {
    const music = new BackgroundMusic();
    player.current = music;
    return () => music.dispose();
  }, []);
  useEffect(() => player.current?.setEnabled(on), [on]);
}
