/*
 * Fills the corner of the map and the story's place beside it: the small map, the number of
 * players online, the journal button, the check-in at a trail stop and the cue towards a
 * companion. The parts read the latest snapshot from the store, and those that need the player's
 * own entity draw nothing until it is there. The journal reports its guidance back to the store,
 * and the small map takes it from there unless a companion or a chart trail goes before it.
 * Actions leave through the shell's commands.
 */
import { useMemo, useState } from "react";
import { Place } from "../../harbour/frame/Place";
import { meetingPlace, ownCrew, ownEntity, playerOnMap, pointOnMap } from "../../harbour/scene/place";
import { useCovered } from "../../harbour/shell/availability";
import { send, sendForJournal } from "../../harbour/shell/commands";
import { useResourceFocus } from "../../harbour/shell/resourceFocus";
import { explorerRoster, mapIsles, mapPeers, mapStructures, onlineCount } from "../../harbour/shell/roster";
import { type Shell, useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { openJournal, openMazeMap, openPanel, openWorldMap } from "../../harbour/shell/view";
import { CompassTrailCue } from "../../hud/people/CompassTrailCue";
import { useI18n, withPlainDigits } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { minimapVitals } from "../../maps/minimap/vitals";
import type { ResourceFocusTarget } from "../../maps/resource-search/resolve";
import { SearchNews } from "../../maps/resource-search/SearchNews";
import { resolveChartTrailGuidance } from "../../quests/online/chartTrail";
import type { QuestSystemProps } from "../../quests/online/QuestSystem";
import { useCompassTrail } from "../../social/groups/trails/CompassTrail";
import { meetingPointGuidance } from "../../social/groups/trails/leads";
import { HudButton } from "../../ui/HudButton";
import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";
import { useReturningFocus } from "../../ui/useReturningFocus";

/**
 * The component is a named export, while a lazy import expects a `default`, so the module is
 * wrapped. The same goes for the journal below.
 */
const MiniMap = lazy(async () => ({ default: (await import("../../maps/minimap")).MiniMap }));
const QuestSystem = lazy(async () => ({
  default: (await import("../../quests/online/QuestSystem")).QuestSystem,
}));

const HIGH_BELL = 3;

/** The corner with the small map, and who is there. */
export function MapCluster() {
  const resourceSearch = useResourceFocus();
  // State and not a ref: the element is null on the first render, and setting it renders the
  // journal again with the place for its cue, which lies in another part of the page.
  const [cuePlace, setCuePlace] = useState<HTMLElement | null>(null);
  return (
    <>
      <SearchNews search={resourceSearch} />
      <Place name="map">
        <OnDemand>
          <MiniMapPlace resourceSearch={resourceSearch} />
        </OnDemand>
        <div className="map-buttons">
          <OnlinePill />
          <OnDemand>
            <JournalPlace cuePlace={cuePlace} />
          </OnDemand>
        </div>
      </Place>
      <Place name="story">
        <div ref={setCuePlace} className="story-cue-place" />
        <TrailStop />
        <CompanionTrail />
      </Place>
    </>
  );
}

function MiniMapPlace({ resourceSearch }: { resourceSearch: ResourceFocusTarget | null }) {
  const shell = useShellServices();
  const snapshot = useShell((state) => state.snapshot);
  const selected = useShell((state) => state.selected);
  const guidedTo = useShell((state) => state.guidedTo);
  const cameraYaw = useShell(({ worldView }) => worldView.cameraYaw);
  const playerHeading = useShell(({ worldView }) => worldView.playerHeading);
  const isPlacing = useShell(({ preview }) => preview !== null);
  const hidden = useCovered("map");
  const returning = useReturningFocus(hidden, ".minimap-button");
  const questGuidance = useShell((state) => state.questGuidance);
  const isLive = useShell(({ link }) => link === "connected");
  const lead = useCompassTrail()?.lead;
  // Null without a snapshot, so the check on `player` below also proves that there is a snapshot
  // to take the game from.
  const player = snapshot && ownEntity(snapshot);
  if (!player) return null;
  const { game } = snapshot;
  const place = pointOnMap(shell.model, player);
  // Where the world's zero point falls on the map. Structures and peers are given this offset,
  // while the player's own place is converted directly.
  const origin = pointOnMap(shell.model, { x: 0, y: 0 });
  const crew = ownCrew(game);
  // Stays empty unless a trail to a companion has a lead. Whatever it yields goes before the chart
  // trail and the story in `questGuidance` below.
  const companion = lead && meetingPointGuidance(lead, game, player);
  // Asked for while connected; during a break in the connection the map falls back to the story.
  const trail = isLive ? resolveChartTrailGuidance(game, player) : undefined;
  // On a voyage the map shows where it leads, and nothing that waits on land. In a cave it has the name of the cave.
  const isElsewhere = game.tunnelMaze || (game.you.skiff && questGuidance?.mode !== "sea");
  // In a maze the story is dropped. On a skiff, guidance with mode "sea" stays and other guidance
  // is dropped; on foot it passes through as it is. A companion or chart trail is not affected by
  // this.
  const story = isElsewhere ? null : questGuidance;
  return (
    <MiniMap
      resourceSearch={resourceSearch}
      questGuidance={companion ?? trail ?? story}
      playerX={place.x}
      playerY={place.y}
      cameraYaw={cameraYaw}
      playerHeading={playerHeading}
      structures={game.you.skiff ? mapIsles(game) : mapStructures(game, origin)}
      peers={mapPeers(explorerRoster(snapshot, shell.social.friends), crew, { selected, guidedTo }, origin)}
      ashore={playerOnMap(shell.model, player)}
      groupWaypoint={meetingPlace(game)}
      tunnelMaze={game.tunnelMaze}
      showCoastalEncounter={game.coastalEncounter !== undefined}
      breaker={game.breaker}
      vitals={isPlacing ? undefined : minimapVitals(game)}
      hidden={hidden}
      onOpenWorldMap={() => {
        returning();
        openWorldMap(shell);
      }}
      onOpenMazeMap={() => {
        returning();
        openMazeMap(shell);
      }}
    />
  );
}

/** Where the trail to a companion leads next, as long as the player follows one. */
function CompanionTrail() {
  const trail = useCompassTrail();
  const snapshot = useShell((state) => state.snapshot);
  const isHidden = useCovered("trail");
  const player = snapshot && ownEntity(snapshot);
  if (!trail || !player || isHidden) return null;
  const { lead, status, clear } = trail;
  // A trail may have no lead yet. The cue is shown even so, with its status and the way to clear
  // it, just without guidance.
  const guidance = lead && meetingPointGuidance(lead, snapshot.game, player);
  return <CompassTrailCue guidance={guidance} status={status} clear={clear} />;
}

/** Checks the player in at the next stop of their trail. */
function TrailStop() {
  const { t } = useI18n();
  const shell = useShellServices();
  const snapshot = useShell((state) => state.snapshot);
  const disabled = useShell((state) => state.pending || state.link !== "connected");
  const isHidden = useCovered("trail");
  const player = snapshot && ownEntity(snapshot);
  const trail = player && resolveChartTrailGuidance(snapshot.game, player);
  const active = snapshot?.game.you.chartHouse?.active;
  const isMeeting = Boolean(useCompassTrail()?.lead);
  // Both are needed: `trail` has the hint and whether the player is near, `active` has what the
  // command must name. Following a companion hides the button, just as the companion goes first on
  // the map.
  if (!trail || !active || isHidden || isMeeting) return null;
  // Plan, revision and index come from the snapshot that the button was drawn with, so the command
  // names the stop the player saw.
  const { id: plan_id, revision, index } = active;
  return (
    <HudButton
      title={toldHere(trail.hint)}
      disabled={disabled || !trail.near}
      onPress={() => send(shell, "CHART_HOUSE", { action: "arrive", plan_id, revision, index })}
    >
      {t("hud.trailCheckIn", {}, "Check in at trail stop")}
    </HudButton>
  );
}

/** The stories' button beside the map, and what they tell the rest of the game. */
function JournalPlace({ cuePlace }: Pick<QuestSystemProps, "cuePlace">) {
  const shell = useShellServices();
  // This component renders again with new snapshots; the memo keeps the journal's callbacks the
  // same through them, as long as the shell is the same.
  const calls = useMemo(() => journalCalls(shell), [shell]);
  const { account } = shell;
  const snapshot = useShell((state) => state.snapshot);
  const link = useShell((state) => state.link);
  const isPlacing = useShell(({ preview }) => preview !== null);
  const isLed = useShell(({ guidedTo }) => guidedTo !== null);
  const isOpen = useShell(({ open }) => open.journal);
  const isHidden = useCovered("journal");
  const player = snapshot && ownEntity(snapshot);
  if (!player) return null;
  return (
    <QuestSystem
      key={account.id}
      accountId={account.id}
      game={snapshot.game}
      player={player}
      connected={link === "connected"}
      enabled={!isHidden}
      isOpen={isOpen}
      isPlacing={isPlacing}
      isLed={isLed}
      cuePlace={cuePlace}
      {...calls}
    />
  );
}

/**
 * Connects the journal to the store, the model and the sounds. The type leaves out what
 * `JournalPlace` reads from state itself, so a new required prop of the journal that neither of
 * them supplies is a type error.
 */
function journalCalls(
  shell: Shell,
): Omit<
  QuestSystemProps,
  "accountId" | "game" | "player" | "connected" | "enabled" | "isOpen" | "isPlacing" | "isLed" | "cuePlace"
> {
  const { store, model, sounds } = shell;
  return {
    clearPlace: () => store.set({ selected: null, guidedTo: null }),
    send: (kind, payload) => sendForJournal(shell, kind, payload),
    // Opening goes through the shared `openJournal`, closing merely clears the flag.
    onOpenChange(isOpen) {
      if (isOpen) openJournal(shell);
      else store.setOpen({ journal: false });
    },
    // The small map, the world map and the mark for the style sheets read the guidance from here.
    onGuidanceChange: (questGuidance) => store.set({ questGuidance }),
    onOpenMap: (story) => openWorldMap(shell, story),
    onGaze(lookTowards) {
      // Kept on the model and not in the store, so no subscriber of the store is told.
      model.lookTowards = lookTowards;
    },
    // Reads the mute setting when the note is played, so a change made after these callbacks were
    // built still counts.
    onKept: () => sounds.playPavilionNote(HIGH_BELL, model.muteEffects),
  };
}

/** How many play, or that the connection is being mended. It opens the list of those nearby. */
function OnlinePill() {
  const shell = useShellServices();
  const { t, locale } = useI18n();
  const link = useShell((state) => state.link);
  const count = useShell(({ snapshot }) => onlineCount(snapshot));
  const isAway = useCovered("online");
  const returning = useReturningFocus(isAway, ".online-pill");
  // Comes after the hooks, which must run in the same order on each render. The component stays
  // mounted while covered, so `returning` can outlive the pill itself.
  if (isAway) return null;
  // A link that is neither "connected" nor "connecting" is told as reconnecting.
  const isLive = link === "connected";
  const offline =
    link === "connecting" ? t("hud.connecting", {}, "Connecting") : t("hud.reconnecting", {}, "Reconnecting");
  const label = isLive ? t("hud.onlineCount", { count }, "{{count}} online") : offline;
  // Keeps the pill narrow: in English 1234 becomes "1.2K". Screen readers get the full label
  // instead, as the short text is hidden from them.
  const compact = new Intl.NumberFormat(withPlainDigits(locale), {
    notation: "compact",
    maximumFractionDigits: 1,
  });
  const text = isLive ? compact.format(count) : "…";
  const look = { title: label, "data-live": isLive || undefined };
  const showNearby = () => {
    returning();
    shell.store.setOpen({ tip: false, portalTool: false });
    openPanel(shell, { tab: "around" });
  };
  return (
    <HudButton icon="person" className="online-pill" {...look} onPress={showNearby}>
      <span className="visually-hidden">{label}</span>
      <span aria-hidden="true">{text}</span>
    </HudButton>
  );
}
