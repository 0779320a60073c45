/*
 * Turns the canned busy game into named moments for the makers' screens. Each entry's snapshot
 * starts at `onShore`, which takes a new busy sample, strips it and then applies the entry's own
 * change. What was stripped and is needed again comes from a further `busySnapshot`. The helpers
 * change the snapshot in place, which is why each call needs a new one. After that `begin` can
 * send first events, and `press` names buttons to push.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { defaultHouseAppearance } from "@brindova/content/house-styles";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { OpenedPanel, Snapshot } from "@brindova/protocol/messages";
import { busySnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import type { SessionEvents } from "../src/harbour/shell/events";
import type { GuideReport, SceneModel } from "../src/scene/sceneModel";

/** What lies over the shared world in one moment. */
export interface WorldState {
  /** Each call makes a new one. */
  snapshot(): Snapshot;
  /** What the player does and hears there first. */
  begin?(model: SceneModel, events: SessionEvents, snapshot: Snapshot): void;
  /** The player is told of it all the time. */
  news?: string;
  /** The keys and the English texts of the buttons that are pressed at last, one after the other. */
  press?: readonly (readonly [key: string, english: string])[];
  /** The id of the story that the player follows. */
  story?: string;
}

const TIP = [["hud.tip", "Tip"]] as const;
/**
 * One step, where `TIP` is a whole list, so that another step can follow it: `group-chat` presses
 * Group and then Group Chat.
 */
const GROUP = ["hud.group", "Group"] as const;
/** As long as a notice gets. */
const NEWS = "Your Group is near the old pier. Wait for the others, or go on to the lighthouse.";

/** By the shore, with a crew of four, a portal and what one gathers just now. */
function onShore(change?: (snapshot: Snapshot) => void): Snapshot {
  const snapshot = busySnapshot();
  const { game } = snapshot;
  const { you } = game;
  // `Object.assign` copies undefined values as well, so this clears the fields.
  Object.assign(game, { encounter: undefined, tunnelMaze: undefined, breaker: undefined });
  Object.assign(game, { coastalEncounter: undefined, quests: undefined, notice: undefined });
  game.invites = [];
  game.activities = [];
  game.navigation.autopilot = undefined;
  game.onlineExplorers = undefined;
  you.surface = undefined;
  you.skiff = undefined;
  you.openWorld = true;
  you.lastHarvest = undefined;
  you.recentDiscoveries = undefined;
  // Counted from the snapshot's own `now`, so the portal is open at that moment whatever the real
  // clock says.
  you.homePortal = {
    id: you.id,
    access: "public",
    openedAt: game.now,
    expiresAt: game.now + 247_000,
  };
  const crew = crewOf(game);
  if (crew) crew.proposal = undefined;
  // Runs last, so that a change can put back what was cleared above; entries that use `onShore`
  // itself pass none.
  change?.(snapshot);
  return snapshot;
}

/**
 * Undefined when no flotilla has the player's `flotillaId`, so callers check before they change
 * it.
 */
const crewOf = ({ flotillas, you }: GameState) => flotillas.find(({ id }) => id === you.flotillaId);

function alone({ game }: Snapshot): void {
  const crew = crewOf(game);
  if (!crew) return;
  // Cuts the list in place to its first member; the flotilla itself stays, and the player still
  // belongs to it.
  crew.members.length = 1;
  crew.group = undefined;
  crew.shoreDock = undefined;
}

/** Somebody who has no House yet. */
function newcomer(snapshot: Snapshot): void {
  alone(snapshot);
  const { you, worldStructures = [] } = snapshot.game;
  Object.assign(you, { homeBuilt: false, homePortal: undefined, interaction: undefined });
  you.tutorial.complete = false;
  // The player's own buildings go too, to agree with `homeBuilt: false`. A missing list becomes an
  // empty one.
  snapshot.game.worldStructures = worldStructures.filter(({ ownerId }) => ownerId !== you.id);
}

/** Where a labyrinth was cleared and its reward waits. */
function rewarded({ game }: Snapshot): void {
  // `onShore` has removed the quests, so they are taken from a second sample.
  game.quests = busySnapshot().game.quests;
}

/**
 * Plays the server's `ok` to an `INTERACT_START`. The building it names is in the world only if
 * the snapshot has added it, as `atBench` does.
 */
function openAtOwnBuilding(open_panel: OpenedPanel, events: SessionEvents): void {
  const data = { open_panel, structure_id: OWN_BUILDING };
  events.onCommandResult(
    { v: 1, type: "command_result", request_id: "", status: "ok", data },
    "INTERACT_START",
  );
}

/**
 * The result fits `begin`. If `onGuide` is not set yet, the optional call does nothing and the
 * hint is lost, so the screen has to listen first.
 */
const leadTo = (guide: Pick<GuideReport, "label" | "travel">) => (model: SceneModel) =>
  model.onGuide?.({ id: "place", angle: 0.6, tiles: 340, near: false, way: { x: 1, y: 0 }, ...guide });

function talk(_: SceneModel, events: SessionEvents, { entities }: Snapshot): void {
  // Passes over the first entity and lets the next two speak, the first of them briefly and the
  // second at length.
  const [, ...others] = entities;
  others.slice(0, 2).forEach(({ id, username }, index) => {
    const text = index ? "The tide is out, come and look for glass!" : "Over here";
    events.onChat({ type: "chat", event_id: id, account_id: id, username, text });
  });
}

function lookFromAbove(model: SceneModel): void {
  const size = { width: innerWidth, height: innerHeight };
  // `x` is half the span and `y` three eighths of it: 6_684_672 / 2 = 3_342_336, and 6_684_672 * 3
  // / 8 = 2_506_752.
  const view = { x: 3_342_336, y: 2_506_752, span: 6_684_672 };
  model.onWorldView?.({ mode: "free", view, zoom: 0.0002, interior: false, size, playerHeading: 0 });
}

/** Something that the player stands beside. */
function beside({ game, entities, you_id }: Snapshot, target: Omit<GameTarget, "x" | "y">): void {
  const { x = 0, y = 0 } = entities.find(({ id }) => id === you_id) ?? {};
  // Replaces the whole list, so this is the one target there and the one that `choose` selects. It
  // lies exactly where the player's entity is, or at 0, 0 without one.
  game.targets = [{ ...target, x, y }];
}

const choose = (model: SceneModel, _: SessionEvents, { game }: Snapshot) =>
  model.selectTarget?.(game.targets[0]?.id ?? null);

/**
 * Shared by the snapshot that adds the building and the event that refers to it; the two must name
 * the same id.
 */
const OWN_BUILDING = uuid(990);

/** A building of the player, long pressed. */
const manage = (templateId: BuildingTemplateId): WorldState => ({
  snapshot: () => onShore(({ game }) => game.worldStructures?.unshift(ownBuilding(game, templateId))),
  begin: (model) => model.onBuildingHold?.(OWN_BUILDING),
});

function ownBuilding({ you }: GameState, templateId: BuildingTemplateId): WorldStructure {
  const { x, y } = you.worldLocation ?? { x: 0, y: 0 };
  // The location is divided by 32 and rounded down, also below zero: an x of 100 gives 3, and -1
  // gives -1. The last two lines add their field for that template alone, since spreading `false`
  // adds nothing.
  return {
    id: OWN_BUILDING,
    templateId,
    version: 1,
    x: Math.floor(x / 32),
    y: Math.floor(y / 32),
    rotation: 0,
    ownerId: you.id,
    ownerName: "Mira",
    paid: { Vurozore: 24, Vudadorov: 0 },
    paidStone: 16,
    tier: 1,
    complete: true,
    isHome: templateId === "CABIN",
    ...(templateId === "CABIN" && { houseAppearance: defaultHouseAppearance(OWN_BUILDING) }),
    ...(templateId === "WAYBOARD" && { wayboardFittings: { signFinish: "moss" } }),
  };
}

function inCave(): Snapshot {
  const { tunnelMaze } = busySnapshot().game;
  return onShore(({ game }) => {
    game.tunnelMaze = tunnelMaze;
    // `onShore` leaves the sample's interaction and the crew's shore dock in place, so a state
    // away from the shore clears both itself.
    game.you.interaction = undefined;
    const crew = crewOf(game);
    if (crew) crew.shoreDock = undefined;
  });
}

function atSea(): Snapshot {
  // Taken from a sample of its own, as `onShore` empties `skiff` before the change runs.
  const { skiff } = busySnapshot().game.you;
  return onShore(({ game }) => {
    game.you.skiff = skiff;
    game.you.interaction = undefined;
    game.navigation.permitted = true;
    game.navigation.autopilot = { status: "sailing", targetX: -1200, targetY: 400 };
    const crew = crewOf(game);
    if (crew) crew.shoreDock = undefined;
  });
}

function inObservatory(): Snapshot {
  const { encounter } = busySnapshot().game;
  return onShore((snapshot) => {
    snapshot.game.encounter = encounter;
    beside(snapshot, { id: "lever-0", label: "Water intake pressure lever", action: "HOLD" });
  });
}

/** Everybody is ready, and the player leads them. */
function beforeSettingOff(): Snapshot {
  const snapshot = atMechanism();
  const { game, you_id } = snapshot;
  const crew = crewOf(game);
  // The crew from `atMechanism` has lost its proposal in `onShore`, hence the second sample.
  // Without a crew or a proposal the snapshot stays as `atMechanism` made it.
  const proposal = crewOf(busySnapshot().game)?.proposal;
  if (crew && proposal) {
    crew.captainId = you_id;
    // Everyone is connected and everyone's account is in `ready`, so the player, as captain, is
    // the one left to act.
    crew.members = crew.members.map((member) => ({ ...member, connected: true }));
    crew.proposal = { ...proposal, ready: crew.members.map(({ accountId }) => accountId) };
  }
  return snapshot;
}

/** Worked by hand or with a power. */
function atMechanism(): Snapshot {
  return onShore((snapshot) => {
    const state = "A lantern creature may hide here: search the place. By hand it takes twice as long.";
    const target = { id: "lantern-socket-1", label: "Hollow reef stone", action: "FARBEAM_SOCKET", state };
    beside(snapshot, { ...target, powers: ["Farbeam"] });
    snapshot.game.you.interaction = undefined;
  });
}

/** The player stands at their own bench for seeds. */
function atBench(snapshot: Snapshot): void {
  const { game } = snapshot;
  // Borrows the cultivation of the first structure in the sample that has one; it is undefined if
  // none does.
  const { cultivation } = busySnapshot().game.worldStructures?.find((place) => place.cultivation) ?? {};
  game.worldStructures?.unshift({ ...ownBuilding(game, "WORKSHOP"), cultivation });
  beside(snapshot, { id: `cultivation:${OWN_BUILDING}`, label: "Seed bench", action: "USE" });
}

/** By the name of the makers' screen. */
export const WORLD_STATES: Record<string, WorldState> = {
  shell: { snapshot: () => onShore(rewarded), begin: talk, news: NEWS },
  atlas: { snapshot: onShore, begin: lookFromAbove },
  newcomer: {
    snapshot: () => onShore(newcomer),
    begin: leadTo({ label: "Wood · Driftwood", travel: "Walk" }),
  },
  tip: { snapshot: onShore, news: NEWS, press: TIP },
  "coast-fight": {
    snapshot: () =>
      onShore(({ game }) => {
        game.coastalEncounter = busySnapshot().game.coastalEncounter;
      }),
    news: NEWS,
    press: TIP,
  },
  "shell-labyrinth": { snapshot: inCave, news: NEWS },
  "labyrinth-tip": { snapshot: inCave, press: TIP },
  "at-sea": { snapshot: atSea, begin: leadTo({ label: "Observatory", travel: "Autopilot" }), press: TIP },
  sailing: { snapshot: atSea, news: NEWS },
  "labyrinth-story": { snapshot: inCave, story: "lost-strongbox" },
  story: { snapshot: () => onShore(alone), story: "light-to-steer-by", news: NEWS },
  // No arrow leads to it, but words under the map.
  "story-in-words": {
    snapshot: () =>
      onShore((snapshot) => {
        alone(snapshot);
        snapshot.game.you.chartHouse = undefined;
      }),
    story: "high-water-bearing",
    news: NEWS,
  },
  invitation: {
    snapshot: () =>
      onShore((snapshot) => {
        alone(snapshot);
        // Put back after `onShore` emptied the list; `alone` has cut the crew to one member by
        // then.
        snapshot.game.invites = busySnapshot().game.invites;
      }),
    news: NEWS,
  },
  proposal: {
    snapshot: () =>
      onShore(({ game }) => {
        const crew = crewOf(game);
        if (crew) crew.proposal = crewOf(busySnapshot().game)?.proposal;
      }),
    begin: leadTo({ label: "Wood · Driftwood", travel: "Walk" }),
    news: NEWS,
  },
  "leaders-turn": { snapshot: beforeSettingOff, begin: choose },
  "friend-asks": {
    snapshot: onShore,
    // The same account as the pending request from Jonas in the canned directory, where `person(3,
    // ...)` gives `uuid(150 + 3)`.
    begin: (_, events) =>
      events.onFriendEvent({
        type: "friend_event",
        account_id: uuid(153),
        kind: "request",
        character_name: "Jonas",
      }),
  },
  "manage-house": manage("CABIN"),
  "manage-wayboard": manage("WAYBOARD"),
  gateway: {
    snapshot: () =>
      onShore((snapshot) => {
        // The player stands at the first waygate and has discovered the next two, so there are
        // other places to go to.
        const [here, ...others] = WORLD_WAYGATES;
        snapshot.game.you.discoveredWaygates = others.slice(0, 2).map(({ id }) => id);
        beside(snapshot, { id: `waygate:${here.id}`, label: here.name, action: "WAYGATE" });
      }),
    begin: choose,
  },
  mechanism: { snapshot: atMechanism, begin: choose },
  "observatory-lever": { snapshot: inObservatory, begin: choose },
  "observatory-tip": { snapshot: inObservatory, begin: choose, press: TIP },
  "bench-with-notice": {
    snapshot: () => onShore(atBench),
    // Opens the panel for the building that `atBench` has just added, so the two belong together.
    begin: (_, events) => openAtOwnBuilding("cultivation", events),
    news: NEWS,
  },
  friends: { snapshot: onShore, news: NEWS, press: [["hud.friends", "Friends"]] },
  group: { snapshot: onShore, news: NEWS, press: [GROUP] },
  "group-chat": { snapshot: onShore, press: [GROUP, ["social.groupChat", "Group Chat"]] },
  "group-finder": { snapshot: () => onShore(alone), news: NEWS, press: [GROUP] },
};
