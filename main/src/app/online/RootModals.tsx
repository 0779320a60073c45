import { Suspense, useEffect, useRef } from "react";
import { ownCrew, ownEntity } from "../../harbour/scene/place";
import { areBuildingShelvesAllowed, isFloorBoardOpen } from "../../harbour/shell/availability";
import { send } from "../../harbour/shell/commands";
import { watchContextBounds } from "../../harbour/shell/contextBounds";
import { arrivalAt, hudProps } from "../../harbour/shell/hudProps";
import { explorerRoster, mapCities, mapPeers, mapStructures } from "../../harbour/shell/roster";
import { type Shell, useShellServices } from "../../harbour/shell/shell";
import { type ShellState, useShell } from "../../harbour/shell/store";
import { guideTo, resetView } from "../../harbour/shell/view";
import { PLUGGED } from "./plugged";

interface RootModalsProps {
  container: HTMLElement;
  leftHand: boolean;
  signOut(): void;
}

/**
 * The places of the screens that other areas lend, in their order over the world, each with what it is given. One that
 * is still being loaded keeps nothing else waiting.
 */
export function RootModals({ container, leftHand, signOut }: RootModalsProps) {
  const shell = useShellServices();
  const state = useCalmState();
  if (!state.snapshot) return null;
  const place: Place = { shell, state: { ...state, snapshot: state.snapshot } };
  const { GameplayHUD, ReportDialog } = PLUGGED;
  const gameplay = hudProps(shell, place.state, signOut);
  if (!ReportDialog) gameplay.onReportNotice = undefined;
  return (
    <>
      <Suspense>{mazeMap(place)}</Suspense>
      <Suspense>{state.open.worldMap && <WorldMapPlace {...place} />}</Suspense>
      <Suspense>
        {GameplayHUD && <GameplayHUD {...gameplay} />}
        {GameplayHUD && <ContextBounds container={container} leftHand={leftHand} />}
      </Suspense>
      <Suspense>{buildingContext(place)}</Suspense>
      <Suspense>{mailbox(place)}</Suspense>
      <Suspense>{floorBoard(place)}</Suspense>
    </>
  );
}

/** Beside the gameplay screens, so that it starts when these are there. */
function ContextBounds({ container, leftHand }: Omit<RootModalsProps, "signOut">) {
  const { model } = useShellServices();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the layout changes sides with the hand
  useEffect(() => watchContextBounds(container, model), [container, model, leftHand]);
  return null;
}

interface Place {
  shell: Shell;
  state: ShellState & { snapshot: NonNullable<ShellState["snapshot"]> };
}

/** All but the view, which changes with every frame of a walk. */
function useCalmState(): ShellState {
  const last = useRef<ShellState | null>(null);
  return useShell((state) => {
    const { worldView, guide } = state;
    const isCalm = last.current && isSame({ ...last.current, worldView, guide }, state);
    if (!isCalm) last.current = state;
    return last.current ?? state;
  });
}

function isSame(a: ShellState, b: ShellState): boolean {
  return (Object.keys(a) as (keyof ShellState)[]).every((field) => a[field] === b[field]);
}

/** Apart from the rest: the way ahead changes while one walks. */
export function GuidePlace() {
  const shell = useShellServices();
  const guide = useShell((state) => state.guide);
  const isCovered = useShell((state) => {
    const { profile, hudPanel, journal } = state.open;
    return (
      profile ||
      hudPanel ||
      journal ||
      state.questGuidance !== null ||
      isFloorBoardOpen(state) ||
      state.view.interior
    );
  });
  if (!PLUGGED.DestinationGuide || !guide || isCovered) return null;
  const clear = () => shell.store.set({ selected: null });
  return <PLUGGED.DestinationGuide guide={guide} show={() => resetView(shell)} clear={clear} />;
}

function mazeMap({ shell, state: { snapshot, open } }: Place) {
  const { tunnelMaze } = snapshot.game;
  if (!PLUGGED.MazeMapModal || !tunnelMaze) return null;
  const close = () => shell.store.setOpen({ mazeMap: false });
  return <PLUGGED.MazeMapModal open={open.mazeMap} tunnelMaze={tunnelMaze} onClose={close} />;
}

function WorldMapPlace({ shell, state }: Place) {
  const { cameraYaw, playerHeading } = useShell(({ worldView }) => worldView);
  const { snapshot, selected, link, pending } = state;
  const player = ownEntity(snapshot);
  if (!PLUGGED.WorldMapModal || !player) return null;
  const { game } = snapshot;
  const { store, notices, social } = shell;
  const crew = ownCrew(game);
  const close = () => {
    store.setOpen({ worldMap: false });
    store.set({ focusCave: null });
  };
  const visit = async (accountId: string) => {
    try {
      const message = await arrivalAt(accountId);
      close();
      if (message) notices.notify(message);
    } catch (failure) {
      notices.notify((failure instanceof Error && failure.message) || "Could not travel to explorer.");
    }
  };
  return (
    <PLUGGED.WorldMapModal
      open
      focusCaveId={state.focusCave}
      playerId={snapshot.you_id}
      playerGuildId={game.you.guild?.id}
      playerGuildTag={game.you.guild?.tag}
      playerX={player.x}
      playerY={player.y}
      cameraYaw={cameraYaw}
      playerHeading={playerHeading}
      characterLevel={game.you.characterStats?.level ?? 1}
      structures={mapStructures(game)}
      landmarks={game.worldLandmarks}
      cities={mapCities(game)}
      peers={mapPeers(explorerRoster(snapshot, social.friends), crew, selected)}
      groupWaypoint={crew?.group?.waypoint}
      chartControls={{
        data: link === "connected" ? game.you.chartHouse : undefined,
        pending,
        send: (payload) => void send(shell, "CHART_HOUSE", payload),
      }}
      isPlayerGroupLeader={crew?.captainId === snapshot.you_id}
      onSetGroupWaypoint={(x, y, label) =>
        void send(shell, "GROUP_WAYPOINT_SET", { x, y, ...(label && { label }) })
      }
      onClearGroupWaypoint={() => void send(shell, "GROUP_WAYPOINT_CLEAR", {})}
      onGuidePeer={(accountId) => {
        guideTo(shell, `peer:${accountId}`);
        close();
      }}
      onVisitPeer={(accountId) => void visit(accountId)}
      onClose={close}
    />
  );
}

function buildingContext({ shell, state }: Place) {
  if (!PLUGGED.BuildingContext) return null;
  const { store, model, link, notices } = shell;
  return (
    <PLUGGED.BuildingContext
      game={state.snapshot.game}
      actor={ownEntity(state.snapshot)}
      pending={state.pending}
      heldId={areBuildingShelvesAllowed(state) ? state.heldBuilding : null}
      styledHouseId={state.styledHouse}
      model={model}
      link={link}
      hold={(heldBuilding) => store.set({ heldBuilding })}
      styleHouse={(styledHouse) => store.set({ styledHouse })}
      moveWayboard={({ id, x, y, rotation }) =>
        store.set({ preview: { templateId: "WAYBOARD", x, y, rotation, movingStructureId: id } })
      }
      onQueued={() => store.set({ pending: true })}
      notify={notices.notify}
    />
  );
}

function mailbox({ shell, state }: Place) {
  if (!PLUGGED.MailboxModal || !state.mailbox) return null;
  return (
    <PLUGGED.MailboxModal
      {...state.mailbox}
      game={state.snapshot.game}
      actor={ownEntity(state.snapshot)}
      onNotify={shell.notices.notify}
      onClose={() => shell.store.set({ mailbox: null })}
    />
  );
}

function floorBoard({ shell, state }: Place) {
  if (!PLUGGED.StarterFloorBoard) return null;
  const { you, verticalHome } = state.snapshot.game;
  return (
    <PLUGGED.StarterFloorBoard
      open={isFloorBoardOpen(state)}
      floor={you.surface?.floor ?? 0}
      layout={verticalHome}
      decorations={you.homeDecorations}
      survey={state.homeSurvey}
      pending={state.pending}
      send={(kind, payload) => send(shell, kind, payload)}
      onClose={() => shell.store.setOpen({ floorBoard: false })}
    />
  );
}
