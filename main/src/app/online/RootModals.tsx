/*
 * Decides which of the large screens over the world are mounted, and loads the code of each when
 * it is first needed. Most of the small components here follow one pattern: a selector tells
 * whether the screen is wanted, `OnDemand` wraps the lazy dialog, and a `close` function resets
 * the state that opened it. That same `close` goes to both `OnDemand` and the dialog, so a screen
 * can also be given up while it is not there yet. The guide to a destination is exported by itself
 * and is mounted beside these screens, not among them.
 */
import { Suspense } from "react";
import { Place } from "../../harbour/frame/Place";
import { ownCrew, playerOnMap } from "../../harbour/scene/place";
import { isFloorBoardOpen, useCovered } from "../../harbour/shell/availability";
import { send } from "../../harbour/shell/commands";
import { visitPeer } from "../../harbour/shell/people";
import { useReportRequests } from "../../harbour/shell/reports";
import { mapCities, mapPeers, mapStructures } from "../../harbour/shell/roster";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { guideTo, showWay } from "../../harbour/shell/view";
import { useActor, useExplorers, usePending } from "../../harbour/shell/world";
import { GuideNews } from "../../maps/GuideNews";
import { personId } from "../../scene/personId";
import type { GuideReport } from "../../scene/sceneModel";
import { useCompassTrail } from "../../social/groups/trails/CompassTrail";
import { lazy } from "../../ui/lazy";
import { OnDemand } from "../../ui/OnDemand";

const GameplayHUD = lazy(() => import("../../hud/GameplayHUD"));
const FloorBoard = lazy(() => import("../../home/floors/FloorBoard"));
const HouseExterior = lazy(() => import("../../home/exterior/HouseExterior"));
/**
 * The module has a named export, and a lazy import expects a `default`.
 */
const DestinationGuide = lazy(async () => ({
  default: (await import("../../maps/DestinationGuide")).DestinationGuide,
}));
const MailboxModal = lazy(() => import("../../social/mail/MailboxModal"));
const BlockDialogs = lazy(() => import("../../social/safety/BlockDialogs"));
const ReportDialog = lazy(() => import("../../social/safety/ReportDialog"));
const MazeMapModal = lazy(async () => ({
  default: (await import("../../maps/labyrinth-map")).MazeMapModal,
}));
const WorldMapModal = lazy(async () => ({ default: (await import("../../maps/worldmap")).WorldMapModal }));

/** The screens over the world, in their order. One that is still being loaded keeps nothing else waiting. */
export function RootModals() {
  return (
    <>
      <MazeMapPlace />
      <WorldMapPlace />
      <HouseExteriorPlace />
      <FloorBoardPlace />
      {/* Nobody plays without these: where they do not come, the whole page offers to try again. */}
      <Suspense>
        <GameplayHUD />
      </Suspense>
      <MailboxPlace />
      <ReportPlace />
      <BlockPlace />
    </>
  );
}

function HouseExteriorPlace() {
  const { store } = useShellServices();
  // The id is both the switch and the argument: null means closed, and a house id opens the screen
  // for that house.
  const houseId = useShell((state) => state.styledHouse);
  const close = () => store.set({ styledHouse: null });
  return (
    houseId && (
      <OnDemand close={close}>
        <HouseExterior houseId={houseId} close={close} />
      </OnDemand>
    )
  );
}

function FloorBoardPlace() {
  const { store } = useShellServices();
  // Whether the board shows is decided by the shared rule in `isFloorBoardOpen`, while closing
  // clears the plain flag.
  const isOpen = useShell(isFloorBoardOpen);
  const close = () => store.setOpen({ floorBoard: false });
  return (
    isOpen && (
      <OnDemand close={close}>
        <FloorBoard close={close} />
      </OnDemand>
    )
  );
}

/**
 * Keyed by mailbox, so going straight from one mailbox to another mounts a new dialog, and nothing
 * held inside the first is carried into the second.
 */
function MailboxPlace() {
  const { store } = useShellServices();
  const mailbox = useShell((state) => state.mailbox);
  const close = () => store.set({ mailbox: null });
  return (
    mailbox && (
      <OnDemand close={close}>
        <MailboxModal key={mailbox.mailboxId} {...mailbox} onClose={close} />
      </OnDemand>
    )
  );
}

function ReportPlace() {
  const { account } = useShellServices();
  // The target comes from the requests for this account and not from a field of the shell's store,
  // so closing goes through the hook as well. The key gives another target a new dialog.
  const { target, close } = useReportRequests(account.id);
  return (
    target && (
      <OnDemand close={close}>
        <ReportDialog key={target.ref} target={target} close={close} />
      </OnDemand>
    )
  );
}

function BlockPlace() {
  const { store } = useShellServices();
  // Either field opens the dialogs, so closing has to clear both. With one left set, they would
  // stay on the screen.
  const isOpen = useShell(({ blocking, blockedMate }) => blocking !== null || blockedMate !== null);
  return (
    isOpen && (
      <OnDemand close={() => store.set({ blocking: null, blockedMate: null })}>
        <BlockDialogs />
      </OnDemand>
    )
  );
}

/** Apart from the rest: the way ahead changes while one walks. */
export function GuidePlace() {
  const shell = useShellServices();
  const guide = useShell((state) => state.guide);
  const guidedTo = useShell((state) => state.guidedTo);
  const isHidden = useCovered("guide");
  // Ends the guiding altogether: the selection, the goal and the guide are reset in one change of
  // the store. A place with `isWord` set can be proposed again, as its id is not added to the
  // declined ones.
  const clear = ({ id, isWord }: GuideReport) => {
    // What the game proposes by itself goes away for good.
    const { model } = shell;
    // Builds a new set instead of adding to the old one, so whoever still holds the old set sees
    // it unchanged and can tell the two apart by identity.
    if (!isWord) model.declinedPlaces = new Set(model.declinedPlaces).add(id);
    shell.store.set({ selected: null, guidedTo: null, guide: null });
  };
  return (
    <>
      <GuideNews guide={guide} guidedTo={guidedTo} />
      {guide && !isHidden && (
        <Place name="guide">
          <DestinationGuide guide={guide} show={() => showWay(shell, guide)} clear={() => clear(guide)} />
        </Place>
      )}
    </>
  );
}

function MazeMapPlace() {
  const { store } = useShellServices();
  const isOpen = useShell(({ open }) => open.mazeMap);
  // The map needs the maze as well as the flag. When the snapshot no longer has a maze, the screen
  // goes away without `close` being called.
  const maze = useShell(({ snapshot }) => snapshot?.game.tunnelMaze);
  const close = () => store.setOpen({ mazeMap: false });
  return (
    maze &&
    isOpen && (
      <OnDemand close={close}>
        <MazeMapModal open tunnelMaze={maze} onClose={close} />
      </OnDemand>
    )
  );
}

function WorldMapPlace() {
  const { store } = useShellServices();
  const isOpen = useShell(({ open }) => open.worldMap);
  // The story has to go along with the flag. `OpenWorldMap` prefers `shownStory` to the current
  // guidance, so a story left behind would outlast the map it was opened for.
  const close = () => {
    store.setOpen({ worldMap: false });
    store.set({ shownStory: null });
  };
  return (
    isOpen && (
      <OnDemand close={close}>
        <OpenWorldMap close={close} />
      </OnDemand>
    )
  );
}

/**
 * A component of its own so that its many subscriptions exist just while the map is open. The
 * camera and the player's heading alone would otherwise render it again during play.
 */
function OpenWorldMap({ close }: { close(): void }) {
  const shell = useShellServices();
  const snapshot = useShell((state) => state.snapshot);
  const selected = useShell((state) => state.selected);
  const guidedTo = useShell((state) => state.guidedTo);
  const link = useShell((state) => state.link);
  const pending = usePending();
  const shownStory = useShell((state) => state.shownStory);
  // A story the map was opened for goes before the one being followed. Sea directions are taken
  // out further down, whichever of the two they come from.
  const questGuidance = useShell((state) => state.shownStory ?? state.questGuidance);
  const cameraYaw = useShell(({ worldView }) => worldView.cameraYaw);
  const playerHeading = useShell(({ worldView }) => worldView.playerHeading);
  const companion = useCompassTrail()?.lead;
  const explorers = useExplorers();
  const player = useActor();
  if (!snapshot || !player) return null;
  const { game } = snapshot;
  const place = playerOnMap(shell.model, player);
  // The offset between world and map, worked out from the player: standing at 5, 2 in the world
  // and shown at 105, 52 on the map gives 100, 50. Structures and peers get the same offset, so
  // they keep their distance from the player.
  const origin = { x: place.x - player.x, y: place.y - player.y };
  // May be missing for a player without a crew, hence the optional access below. Without one,
  // nobody counts as the leader, since undefined does not equal the player's id.
  const crew = ownCrew(game);
  return (
    <WorldMapModal
      open
      focusCaveId={shownStory?.caveId}
      playerId={snapshot.you_id}
      playerGuildId={game.you.guild?.id}
      playerGuildTag={game.you.guild?.tag}
      playerX={place.x}
      playerY={place.y}
      cameraYaw={cameraYaw}
      playerHeading={playerHeading}
      characterLevel={game.you.characterStats?.level ?? 1}
      structures={mapStructures(game, origin)}
      landmarks={game.worldLandmarks}
      cities={mapCities(game)}
      peers={mapPeers(explorers, crew, { selected, guidedTo }, origin)}
      groupWaypoint={crew?.group?.waypoint}
      companionMeeting={companion?.meeting}
      // Directions at sea mean nothing on land.
      questGuidance={questGuidance?.mode === "sea" ? null : questGuidance}
      chartControls={{
        data: link === "connected" ? game.you.chartHouse : undefined,
        pending,
        // The result is dropped with `void`; the chart controls learn from `pending` and from
        // later snapshots how it went.
        send: (payload) => void send(shell, "CHART_HOUSE", payload),
      }}
      isPlayerGroupLeader={crew?.captainId === snapshot.you_id}
      onSetGroupWaypoint={(x, y, label) =>
        void send(shell, "GROUP_WAYPOINT_SET", { x, y, ...(label && { label }) })
      }
      onClearGroupWaypoint={() => void send(shell, "GROUP_WAYPOINT_CLEAR", {})}
      onGuidePeer={(accountId) => {
        // The map names peers by account, while guiding needs the person's id in the scene. Here
        // the map closes at once; for a visit, `close` is handed over to `visitPeer` instead.
        guideTo(shell, personId(accountId));
        close();
      }}
      onVisitPeer={(accountId) => void visitPeer(shell, accountId, close)}
      onClose={close}
    />
  );
}
