import type { Point } from "@brindova/content/world-geography/units";
import { POUCH_READY } from "@brindova/rules/play/ground";
import { lazy, type MutableRefObject, useCallback, useEffect, useMemo, useRef, useState } from "react";
import type { QuestGuidance } from "../../maps/minimap/radar";
import { useResourceSearch } from "../../maps/resource-search/focus";
import { type ResourceFocusTarget, resolveResourceFocus } from "../../maps/resource-search/resolve";
import { syncWorldRuntimeConfig } from "../../network/runtimeConfig";
import { readStoredFlag, store } from "../../page/readStored";
import { prefersReducedMotion, REDUCED_MOTION_KEY } from "../../page/reducedMotion";
import { seesHollow } from "../../quests/combat/nearest";
import { CoastalCombatBar } from "../../quests/combat/SwatControls";
import { BACKGROUND_MUSIC_KEY, BackgroundMusic } from "../../scene/audio/BackgroundMusic";
import { leaveKeysToWorld } from "../../scene/leaveKeysToWorld";
import { HudButton } from "../../ui/HudButton";
import { OnDemand } from "../../ui/OnDemand";
import { StatusLine } from "../../ui/StatusLine";
import { createPracticeScene } from "../scene";
import type { HubTab, PlacementPreview, PracticeAction, PracticeControl, PracticeSnapshot } from "../types";
import { BuildPalette, PlacementBar } from "./BuildPalette";
import { IslandState } from "./IslandState";
import { initialSnapshot } from "./initial-snapshot";
import { CHALK_SYMBOLS, LabyrinthBar, LabyrinthReward } from "./LabyrinthBar";
import { LocalQuestSystem } from "./LocalQuestSystem";
import { Maps, type OpenMap } from "./Maps";
import { liveNotice, PouchNotice, Tip } from "./Notices";
import { LEFT_HAND_KEY, readLook, writeLook } from "./preferences";
import { type PracticePreferences, SettingsDialog } from "./SettingsDialog";
import { usePracticeShortcuts } from "./shortcuts";
import "./practice.css";

const Hub = lazy(() => import("./Hub"));

const OUTSIDE =
  "Coastal shoreline of Radiroziz Evez: sandy beach, turquoise shallows, coastal meadow, and salvaged driftwood.";
const INSIDE = "Inside your furnished coastal house, with an exit through the south door.";

/** The sample: free play on the starting coast, without an account. */
export default function Practice() {
  const [preferences, setPreferences] = useState(readPreferences);
  const [snapshot, setSnapshot] = useState(initialSnapshot);
  const [ready, setReady] = useState(false);
  const [zoom, setZoom] = useState(1);
  const [settingsOpen, setSettingsOpen] = useState(false);
  const [tipOpen, setTipOpen] = useState(true);
  const [paletteOpen, setPaletteOpen] = useState(false);
  const [preview, setPreview] = useState<PlacementPreview | null>(null);
  const [hub, setHub] = useState<HubTab | null>(null);
  const [chalkIndex, setChalkIndex] = useState(0);
  const [map, setMap] = useState<OpenMap>(null);
  const [mapCaveId, setMapCaveId] = useState<string>();
  const [journalOpen, setJournalOpen] = useState(false);
  const [questGuidance, setQuestGuidance] = useState<QuestGuidance | null>(null);
  const world = useRef<HTMLDivElement>(null);
  const control = useRef<PracticeControl>(null) as MutableRefObject<PracticeControl>;
  control.current ??= createControl(preferences);

  /** By key, what one is about to build stays on the ground. */
  const openHubByKey = useCallback((tab: HubTab | null) => {
    setPaletteOpen(false);
    setHub(tab);
  }, []);
  const openHub = useCallback(
    (tab: HubTab | null) => {
      setPreview(null);
      openHubByKey(tab);
    },
    [openHubByKey],
  );
  const show = useCallback((next: PracticeSnapshot) => {
    setSnapshot(next);
    setReady(true);
  }, []);
  useEffect(() => {
    const shared = control.current;
    void syncWorldRuntimeConfig();
    shared.onView = (view) => setZoom(view.zoom);
    shared.onPlaceRequest = (x, y) => setPreview((shown) => shown && { ...shown, x, y });
    shared.onOpenHub = openHub;
    const stop = world.current ? createPracticeScene(world.current, shared, show) : undefined;
    return () => {
      stop?.();
      shared.onView = undefined;
      shared.onPlaceRequest = undefined;
      shared.onOpenHub = undefined;
    };
  }, [show, openHub]);

  const isCovered = settingsOpen || hub !== null || map !== null || journalOpen;
  useControl(control.current, preferences, preview, isCovered);
  useMusic(preferences.music);
  const act = useCallback((action: PracticeAction) => {
    control.current.onAction = action;
  }, []);
  const queue = useCallback((action: PracticeAction) => {
    const shared = control.current;
    shared.actionQueue = [...(shared.actionQueue ?? []), action];
  }, []);
  const gaze = useCallback((direction: Point) => {
    control.current.lookTowards = direction;
  }, []);
  const showMap = (next: OpenMap) => {
    setMap(next);
    setMapCaveId(undefined);
  };
  const chalk = CHALK_SYMBOLS[chalkIndex % CHALK_SYMBOLS.length];
  const suspended = settingsOpen || map === "world" || journalOpen;
  const toggleMazeMap = () => showMap(map ? null : "maze");
  const readingMap = map === "maze";
  usePracticeShortcuts({
    snapshot,
    suspended,
    readingMap,
    hub,
    chalk,
    act,
    toggleMazeMap,
    building: paletteOpen,
    openHub: openHubByKey,
  });
  const { focusId } = useResourceSearch();
  const resourceSearch = useResourceFocus(control.current, snapshot, focusId);

  const { cabin, tunnelMaze, coastalEncounter, mazeQuestClaimable } = snapshot;
  const isIndoors = cabin || tunnelMaze !== undefined;
  useEffect(() => {
    if (!isIndoors) return;
    setPaletteOpen(false);
    setPreview(null);
  }, [isIndoors]);
  const isInMaze = tunnelMaze !== undefined;
  useEffect(() => {
    if (!isInMaze) setMap((shown) => (shown === "maze" ? null : shown));
  }, [isInMaze]);

  const togglePalette = () => {
    setPaletteOpen(!paletteOpen);
    if (paletteOpen) setPreview(null);
  };
  const place = ({ templateId, x, y, rotation }: PlacementPreview) => {
    act({ kind: "place", templateId, cellX: x, cellY: y, rotation });
    setPreview(null);
    setPaletteOpen(false);
  };
  // The card with the button says it already.
  const notice =
    isPouchOffered(snapshot) && snapshot.notice === POUCH_READY.notice?.text ? "" : liveNotice(snapshot);
  const carried = `${snapshot.carryUsed}/${snapshot.carryCapacity}`;
  const isQuestTime = !settingsOpen && hub === null && map === null && !paletteOpen;
  const classes = [
    "practice",
    preferences.leftHand && "left-hand",
    cabin && "cabin-inside",
    journalOpen && "quest-journal-open",
    questGuidance && "quest-following",
    map === "world" && "world-map-open",
  ];
  return (
    <main className={classes.filter(Boolean).join(" ")} aria-busy={!ready} onMouseDown={leaveKeysToWorld}>
      <div ref={world} className="practice-world" role="img" aria-label={cabin ? INSIDE : OUTSIDE} />
      <div className="practice-top" role="toolbar" aria-label="Coast controls">
        <a href="#harbour" className="hud-button" aria-label="Sign in to online world">
          Sign in
        </a>
        <HudButton
          icon="tip"
          title="Tip"
          aria-label={tipOpen ? "Hide tip" : "Show tip"}
          expanded={tipOpen}
          onPress={() => setTipOpen(!tipOpen)}
        />
        <HudButton
          icon="settings"
          title="Settings"
          aria-label="Open settings"
          onPress={() => {
            setTipOpen(false);
            setSettingsOpen(true);
          }}
        />
        <LocalQuestSystem
          snapshot={snapshot}
          resourceFocusId={focusId}
          enabled={isQuestTime}
          onGuidanceChange={setQuestGuidance}
          onOpenChange={setJournalOpen}
          onGaze={gaze}
          onOpenMap={(caveId) => {
            showMap("world");
            setMapCaveId(caveId);
          }}
        />
      </div>
      <Maps
        snapshot={snapshot}
        resourceSearch={resourceSearch}
        questGuidance={questGuidance}
        focusCaveId={mapCaveId}
        control={control.current}
        showVitals={ready && !preview && !paletteOpen}
        shown={map}
        show={showMap}
      />
      {tipOpen && !isCovered && <Tip snapshot={snapshot} close={() => setTipOpen(false)} />}
      <div className="practice-news">
        {mazeQuestClaimable && !tunnelMaze && !isCovered && (
          <LabyrinthReward collect={() => act({ kind: "claimMazeQuest" })} />
        )}
        {isPouchOffered(snapshot) && !isCovered && (
          <PouchNotice collect={() => act({ kind: "claim_starter_pouch" })} />
        )}
        <StatusLine className="practice-notice">{isCovered ? "" : notice}</StatusLine>
      </div>
      {!isCovered && (
        <div className="practice-bottom">
          {preview && (
            <PlacementBar
              preview={preview}
              structures={snapshot.structures}
              move={setPreview}
              place={place}
              cancel={() => setPreview(null)}
            />
          )}
          {paletteOpen && (
            <BuildPalette
              snapshot={snapshot}
              preview={preview}
              choose={setPreview}
              close={() => setPaletteOpen(false)}
            />
          )}
          {tunnelMaze && (
            <LabyrinthBar
              maze={tunnelMaze}
              chalk={chalk}
              act={act}
              nextChalk={() => setChalkIndex(chalkIndex + 1)}
            />
          )}
          {coastalEncounter && !paletteOpen && seesHollow(snapshot.position) && (
            <CoastalCombatBar
              view={coastalEncounter}
              now={Date.now()}
              pending={false}
              onSwat={() => coastalEncounter.creature && act({ kind: "coastalSwat" })}
            />
          )}
          <div className="practice-dock" role="toolbar" aria-label="Coast actions">
            {!isIndoors && (
              <HudButton
                icon="build"
                title="Build"
                aria-label={paletteOpen ? "Close build" : "Build"}
                expanded={paletteOpen}
                onPress={togglePalette}
              >
                Build
              </HudButton>
            )}
            <HudButton
              icon="bag"
              title={`Inventory & Stats (I) · ${carried}`}
              aria-label={`Open inventory (I) · Pack ${snapshot.carryUsed} of ${snapshot.carryCapacity}`}
              aria-haspopup="dialog"
              badge={snapshot.carryUsed}
              onPress={() => openHub("inventory")}
            />
          </div>
        </div>
      )}
      {hub && !settingsOpen && (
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
      {settingsOpen && (
        <SettingsDialog
          preferences={preferences}
          change={(changes) => setPreferences((before) => ({ ...before, ...changes }))}
          keysChanged={() => {
            control.current.keybindingsVersion = (control.current.keybindingsVersion ?? 0) + 1;
          }}
          close={() => setSettingsOpen(false)}
        />
      )}
      <IslandState
        snapshot={snapshot}
        characterId={preferences.characterId}
        zoom={zoom}
        locomotion={control.current.locomotion}
      />
    </main>
  );
}

/** One reward at a time. */
function isPouchOffered(snapshot: PracticeSnapshot): boolean {
  const { starterPouchReady, starterPouchClaimed, mazeQuestClaimable, tunnelMaze } = snapshot;
  return starterPouchReady && !starterPouchClaimed && !mazeQuestClaimable && !tunnelMaze;
}

function readPreferences(): PracticePreferences {
  return {
    ...readLook(),
    leftHand: readStoredFlag(LEFT_HAND_KEY, false),
    reducedMotion: prefersReducedMotion(),
    music: readStoredFlag(BACKGROUND_MUSIC_KEY, false),
  };
}

function createControl({ characterId, appearance, reducedMotion }: PracticePreferences): PracticeControl {
  return {
    direction: { x: 0, y: 0 },
    interact: false,
    specialization: "Shipwright",
    characterId,
    appearance,
    reducedMotion,
    preview: null,
    onAction: null,
    actionQueue: [],
    paused: false,
  };
}

/** Hands the page's state to the scene, and keeps what this device should remember. */
function useControl(
  control: PracticeControl,
  preferences: PracticePreferences,
  preview: PlacementPreview | null,
  paused: boolean,
): void {
  const { characterId, appearance, leftHand, reducedMotion } = preferences;
  useEffect(() => {
    Object.assign(control, { characterId, appearance });
    writeLook({ characterId, appearance });
  }, [control, characterId, appearance]);
  useEffect(() => {
    control.preview = preview;
  }, [control, preview]);
  useEffect(() => {
    control.reducedMotion = reducedMotion;
    store(LEFT_HAND_KEY, String(leftHand));
    store(REDUCED_MOTION_KEY, String(reducedMotion));
  }, [control, leftHand, reducedMotion]);
  useEffect(() => {
    control.paused = paused;
    if (!paused) return;
    control.direction = { x: 0, y: 0 };
    control.interact = false;
  }, [control, paused]);
}

function useMusic(on: boolean): void {
  const player = useRef<BackgroundMusic>(undefined);
  useEffect(() => {
    const music = new BackgroundMusic();
    player.current = music;
    return () => music.dispose();
  }, []);
  useEffect(() => {
    player.current?.setEnabled(on);
    store(BACKGROUND_MUSIC_KEY, String(on));
  }, [on]);
}

/** Lets the world point at the nearest source of what the player is looking for. */
function useResourceFocus(
  control: PracticeControl,
  snapshot: PracticeSnapshot,
  focusId: string | null,
): ResourceFocusTarget | null {
  const { cabin, tunnelMaze, resourceCandidates, position, characterStats } = snapshot;
  const isIndoors = cabin || tunnelMaze !== undefined;
  const { level } = characterStats;
  const target = useMemo(() => {
    if (isIndoors) return null;
    const player = { x: position.x, y: position.y, level };
    return resolveResourceFocus(focusId, resourceCandidates ?? [], player);
  }, [focusId, isIndoors, resourceCandidates, position, level]);
  const nodeId = target?.nearbyNodeId ?? undefined;
  useEffect(() => {
    control.resourceFocusId = nodeId;
  }, [control, nodeId]);
  return target;
}
