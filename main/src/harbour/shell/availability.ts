/*
 * Works out from the shell state what may show, which controls are allowed and whether the player
 * stands still. COVERS turns the state into named covers, and `isHidden` decides which of them
 * hide a given thing. Most functions here just answer a question, but settleScreens returns a
 * corrected state in which whatever no longer fits the place is closed. It runs withPanel first,
 * because `hudPanel` and `chat` follow from other fields.
 */
import { isFarFromCove } from "@brindova/content/open-land";
import type { GameState } from "@brindova/protocol/gameState";
import { isOutdoors } from "../../scene/whereabouts";
import { type Cover, isHidden, type Thing } from "../frame/arrange";
import { type ShellState, useShell } from "./store";

/** What may show at the moment, and what stops the world. */

const gameOf = ({ snapshot }: ShellState): GameState | undefined => snapshot?.game;
const isInside = (game: GameState | undefined) => Boolean(game?.you.surface);

/** Something fills the screen. The Home Portal's tool does not. */
function isModalOpen(state: ShellState): boolean {
  const { profile, hudPanel, worldMap, mazeMap, journal } = state.open;
  // Asks isFloorBoardOpen and not the bare flag, since a floor board left open outdoors fills
  // nothing.
  const isOpen = profile || hudPanel || worldMap || mazeMap || journal || isFloorBoardOpen(state);
  return isOpen || state.styledHouse !== null || state.mailbox !== null;
}

/**
 * The Record type demands a test for each Cover, so a new cover does not compile until it is
 * described here.
 */
const COVERS: Record<Cover, (state: ShellState) => boolean> = {
  profile: ({ open }) => open.profile,
  // A question must hide neither the button that asked it nor itself.
  panel: ({ open }) => open.hudPanel && !open.question,
  worldMap: ({ open }) => open.worldMap,
  mazeMap: ({ open }) => open.mazeMap,
  journal: ({ open }) => open.journal,
  floorBoard: isFloorBoardOpen,
  portalTool: ({ open }) => open.portalTool,
  building: ({ styledHouse, mailbox }) => styledHouse !== null || mailbox !== null,
  plan: ({ preview }) => preview !== null,
  // Takes in the tunnel maze as well as a surface, while `house` below leaves the maze out.
  indoors: (state) => isInside(gameOf(state)) || Boolean(gameOf(state)?.tunnelMaze),
  house: (state) => isInside(gameOf(state)) && !gameOf(state)?.tunnelMaze,
  interior: ({ view }) => view.interior,
  expedition: (state) => Boolean(gameOf(state)?.encounter),
  // Tracks are read where they lie, whatever leads the way.
  story: ({ questGuidance, guide }) => questGuidance !== null && !guide?.isWord,
};

export function isCovered(thing: Thing, state: ShellState): boolean {
  return isHidden(thing, (cover) => COVERS[cover](state));
}

export function useCovered(thing: Thing): boolean {
  return useShell((state) => isCovered(thing, state));
}

/** The player stands still. */
export function isSuspended(state: ShellState): boolean {
  // Adds the portal tool, which holds the player although it does not fill the screen.
  return isModalOpen(state) || state.open.portalTool;
}

/** Only a panel holds the player, and the world is visible beside it. */
export function isBesidePanel(state: ShellState): boolean {
  // Tries out the state without the hub request. If the player would then be free, the panel alone
  // was the cause. With the world map open too, or with signals or a question keeping the panel
  // up, the trial is still suspended and the answer is no.
  return isSuspended(state) && !isSuspended(settleScreens({ ...state, hubTabRequest: null }));
}

/**
 * The flag counts only inside, so it has no effect between leaving a house and the next settling.
 */
export function isFloorBoardOpen(state: ShellState): boolean {
  return state.open.floorBoard && isInside(gameOf(state));
}

export function areWorldControlsAllowed(state: ShellState): boolean {
  const game = gameOf(state);
  const { profile, hudPanel } = state.open;
  // The common ground for the building shelves and the portal tool, which both add their own
  // conditions. Open maps and the journal do not count here; isReading covers those.
  return game !== undefined && !profile && !hudPanel && !state.view.interior && !game.encounter;
}

function isReading({ open }: ShellState): boolean {
  return open.worldMap || open.mazeMap || open.journal;
}

export function areBuildingShelvesAllowed(state: ShellState): boolean {
  const game = gameOf(state);
  if (!game || !areWorldControlsAllowed(state) || isReading(state) || !isOutdoors(game)) return false;
  return !state.open.portalTool && !state.styledHouse && !state.preview;
}

export function isPortalToolAvailable(state: ShellState): boolean {
  const game = gameOf(state);
  if (!game || !areWorldControlsAllowed(state) || isReading(state) || !isOutdoors(game)) return false;
  const { openWorld, homeBuilt, homePortal, worldLocation } = game.you;
  // Compared with the game's own time, as the snapshot carries it, and not with the device's
  // clock.
  const hasPortal = homePortal !== undefined && homePortal.expiresAt > game.now;
  const isStranded = worldLocation !== undefined && isFarFromCove(worldLocation);
  // Needs the open world and one reason: a home to go to, a portal that still runs and may need
  // dismissing, or being far from the cove.
  return Boolean(openWorld) && (Boolean(homeBuilt) || hasPortal || isStranded);
}

/** The map that M opens where the player is. */
export function mapOfPlace(state: ShellState): "worldMap" | "mazeMap" | null {
  const game = gameOf(state);
  const { profile, hudPanel, journal } = state.open;
  if (!game || profile || hudPanel || journal || COVERS.building(state)) return null;
  // Comes before the busy check, so in a maze the answer stays "mazeMap" even while that map or
  // the portal tool is open.
  if (game.tunnelMaze) return "mazeMap";
  // The world map itself is not counted as busy, so the answer remains "worldMap" while it is
  // open.
  const isBusy = state.open.portalTool || state.open.mazeMap || isFloorBoardOpen(state);
  return isBusy || state.view.interior || game.encounter ? null : "worldMap";
}

export function canResetView(state: ShellState): boolean {
  const { profile, hudPanel, portalTool, mazeMap, worldMap } = state.open;
  if (profile || hudPanel || portalTool || mazeMap || worldMap || isFloorBoardOpen(state)) return false;
  if (COVERS.building(state)) return false;
  // There is something to reset just when the camera is in free mode.
  return state.worldView.mode === "free";
}

const NOTHING_TO_BUILD: Pick<ShellState, "heldBuilding" | "preview"> = { heldBuilding: null, preview: null };

/** Closes what no longer fits where the player is, or what else has opened. */
export function settleScreens(given: ShellState): ShellState {
  // Must come first: the tests below read `hudPanel`, which would otherwise still show the panel
  // as it was before the latest request.
  const state = withPanel(given);
  const { open, snapshot } = state;
  if (!snapshot) return state;
  const { game } = snapshot;
  // Gives way to anything that fills the screen, and closes when the player goes where the tool is
  // not available.
  const portalTool = open.portalTool && !isModalOpen(state) && isPortalToolAvailable(state);
  const floorBoard = open.floorBoard && isInside(game);
  const mazeMap = open.mazeMap && game.tunnelMaze !== undefined;
  const tip = open.tip && !(open.worldMap || open.mazeMap || open.profile || open.portalTool);
  const isPromptOver =
    open.profile || open.hudPanel || open.journal || state.view.interior || game.encounter || isInside(game);
  const autopilotPrompt = isPromptOver ? null : state.autopilotPrompt;
  // Forgets the house as soon as it can no longer be styled, for instance when the player steps
  // inside.
  const styledHouse = state.styledHouse && canBeStyled(game, state.styledHouse) ? state.styledHouse : null;
  // Nobody builds elsewhere, and with a plan in hand a finger moves that, and not the player.
  const { heldBuilding, preview } = isOutdoors(game) ? state : NOTHING_TO_BUILD;
  // Reuses the `open` object if none of the four flags changed, so that comparisons by reference
  // see no change in it.
  const isSettled =
    portalTool === open.portalTool &&
    floorBoard === open.floorBoard &&
    mazeMap === open.mazeMap &&
    tip === open.tip;
  return {
    ...state,
    autopilotPrompt,
    styledHouse,
    heldBuilding,
    preview,
    open: isSettled ? open : { ...open, portalTool, floorBoard, mazeMap, tip },
  };
}

function withPanel(state: ShellState): ShellState {
  const { open, hubTabRequest } = state;
  const chat = hubTabRequest?.tab === "chat";
  // Derived anew each time, so setting `hudPanel` directly does not last. A request for the "chat"
  // tab gives true for both flags; one for "pavilion" leaves the panel closed unless signals or a
  // question hold it open.
  const hudPanel = isPanelOpen(state) || open.signals || open.question;
  // Returns the very same state when nothing differs, which spares a copy.
  if (hudPanel === open.hudPanel && chat === open.chat) return state;
  return { ...state, open: { ...open, hudPanel, chat } };
}

/** One plays at a pavilion while its board is open. */
function isPanelOpen({ hubTabRequest }: ShellState): boolean {
  return hubTabRequest !== null && hubTabRequest.tab !== "pavilion";
}

function canBeStyled({ you, worldStructures = [] }: GameState, id: string): boolean {
  const house = worldStructures.find((structure) => structure.id === id);
  // An unknown id finds no house and gives false. The house must be the player's own, complete and
  // with an appearance, and the player must not be inside.
  return !you.surface && house?.ownerId === you.id && Boolean(house.complete && house.houseAppearance);
}
