import type { BuildFilter } from "@brindova/content/build-menu";
import type { HeartAbilityName } from "@brindova/content/game/hearts-charts";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import type { Snapshot } from "@brindova/protocol/messages";
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import type { GroupChatMessage } from "@brindova/protocol/rest/groups";
import type { SendLetter } from "@brindova/protocol/rest/mail";
import type { ChatSendIntent, SocialSettings } from "@brindova/protocol/rest/social";
import { createContext, useContext, useSyncExternalStore } from "react";
import type { QuestStepGuidance } from "../../maps/questStep";
import type { LinkStatus } from "../../network/worldLink";
import type { GuideReport, PlacementPreview, ViewReport, WorldViewReport } from "../../scene/sceneModel";
import type { IconName } from "../../ui/icons";
import type { ChatBubble } from "./chatBubbles";
import type { Finished } from "./finished";
import type { ReportTarget } from "./reports";
import type { PanelRequest } from "./results";

/**
 * What the screens over the world show. The session and the scene write it many times a second: a component reads
 * single fields with `useShell`, and is drawn again only when these change.
 */
export interface ShellState {
  link: LinkStatus;
  snapshot: Snapshot | null;
  /** A command of this player is on its way. */
  pending: boolean;
  notice: string;
  /** How many notices there have been: the same words again are news too. */
  noticeCount: number;
  /** What the world had said before that notice: it is older, and waits behind it. */
  heard: string;
  /** The notice that answered the player's last use of something. */
  workNotice: string;
  /** The notice about somebody's signal, its picture, and whom a report of it names. */
  reportable: { notice: string; icon: IconName; target: ReportTarget } | null;
  /** Somebody waits for the player's answer. */
  asked: Asked | null;
  /** Others who ask meanwhile. */
  asksNext: readonly Asked[];
  materialNotice: string;
  bubbles: readonly ChatBubble[];
  groupMessages: readonly GroupChatMessage[];
  /** What the player has begun to write, by conversation. */
  drafts: Readonly<Record<string, string>>;
  /** What they have begun to write at a mailbox, until it is sent. */
  letter: Readonly<Record<"recipient" | "subject" | "message", string>>;
  /** A letter or parcel that was sent and may not have arrived. */
  unsureLetter: UnsureLetter | null;
  /** What was sent in a conversation and may not have arrived. */
  unconfirmed: Readonly<Record<string, ChatSendIntent | null>>;
  /** Including requests in both directions. */
  friends: readonly FriendEntry[];
  /** Of players who have gone out of sight, by account. */
  faces: Readonly<Record<string, string | undefined>>;
  /** Nothing until the server has told them. */
  socialSettings: SocialSettings | null;
  /** By the clock of this device. */
  quietHours: boolean;
  /** Whom the player is about to block, and what does it. */
  blocking: { name: string; isStranger?: boolean; block(): void } | null;
  /** Somebody of the player's own Group whom they have just blocked. */
  blockedMate: string | null;
  unreadChat: number;
  unreadGroupChat: number;
  /** The newest line of each talk that the player has not read. */
  unheard: Readonly<Partial<Record<Talk, HeardLine>>>;
  /** The open panel of the gameplay screens. Counted, so that the same one can be asked for twice. */
  hubTabRequest: (PanelRequest & { tick: number }) | null;
  /** What the player had open when they sent the command that is on its way. */
  askedBeside: Opened | undefined;
  crewRequest: number;
  homeSurvey: unknown;
  mailPrefill: MailPrefill | null;

  view: ViewReport;
  /** Changes with nearly every frame while the player walks. */
  worldView: WorldViewReport;
  guide: GuideReport | null;
  /** The name of what the mouse points at, if it can be used. */
  usable: string | undefined;
  selected: string | null;
  /** The thing that the player used last. */
  used: string | null;
  /** Its card stays for a moment. */
  finished: Finished | null;
  /** Where the player asked to be led: a place or a person. It lasts until they are there, whatever they tap on the way. */
  guidedTo: string | null;
  /** The power that the player would give to a target. */
  powerChoice: PowerChoice | null;
  preview: PlacementPreview | null;
  /** The plans that the player looked through last. */
  buildCategory: BuildFilter;
  /** The building whose shelves are open. */
  heldBuilding: string | null;
  /** The house whose outside is being chosen. */
  styledHouse: string | null;
  mailbox: { mailboxId: string; prefill: MailPrefill | null } | null;
  autopilotPrompt: AutopilotPrompt | null;
  open: OpenScreens;
  /** The tip is folded, since the player has gone on in the world. */
  isTipFolded: boolean;
  /** They have opened the Quest Journal since they came. */
  hasSeenJournal: boolean;
  /** The way to the next step of the story that the player follows. */
  questGuidance: QuestStepGuidance | null;
  /** The story whose place the player looks at on the world map. They need not follow it. */
  shownStory: QuestStepGuidance | null;
}

/** What a player opens, and would lose if something else took its place. */
export type Opened = Pick<ShellState, "hubTabRequest" | "mailbox" | "styledHouse" | "preview" | "open">;

/** What players nearby say, and what the Group writes. */
export type Talk = "nearby" | "group";

export interface HeardLine {
  name: string;
  text: string;
  /** By the server's clock. */
  at: number;
  /** A notice or a question says it, too. */
  isTold: boolean;
}

export interface Asked {
  text: string;
  accountId: string;
  name: string;
  about: Question;
}

/**
 * To talk nearby, in the Group or as friends; to let somebody come, to go to them; to ask for a friendship, to answer one;
 * to come where the Group gathers; to help with a building. And to ask somebody into the Group, to meet them.
 */
export type Question =
  | "talk"
  | "group"
  | "letters"
  | "approve"
  | "join"
  | "befriend"
  | "friendship"
  | "rally"
  | "project"
  | "invite";

export interface PowerChoice {
  targetId: string;
  /** Null means the target's own action. */
  power: HeartAbilityName | null;
}

/** Several may be open at once. */
export interface OpenScreens {
  tip: boolean;
  portalTool: boolean;
  worldMap: boolean;
  mazeMap: boolean;
  /** Something of the gameplay screens themselves covers the world. It follows from the three below and their panel. */
  hudPanel: boolean;
  chat: boolean;
  /** The ring of signals. */
  signals: boolean;
  /** The player has to say yes or no. */
  question: boolean;
  journal: boolean;
  profile: boolean;
  floorBoard: boolean;
}

export interface MailPrefill {
  recipientUsername: string;
  kind: SendLetter["kind"] | "parcel";
}

/** A place on the water that the crew could sail to. */
export interface AutopilotPrompt {
  screenX: number;
  screenY: number;
  targetX: number;
  targetY: number;
  worldX: number;
  worldY: number;
  outOfBounds: boolean;
}

const NOTHING_OPEN: OpenScreens = {
  tip: false,
  portalTool: false,
  worldMap: false,
  mazeMap: false,
  hudPanel: false,
  chat: false,
  signals: false,
  question: false,
  journal: false,
  profile: false,
  floorBoard: false,
};

/** Something that may have been sent, although its answer was lost. */
export interface UnsureLetter {
  subject: string;
  body: string;
  /** By the server's clock. */
  since: number;
  notice: string;
  /** Ends with the answer, or with the loss of it. */
  posted: Promise<unknown>;
}

export const EMPTY_LETTER: ShellState["letter"] = { recipient: "", subject: "", message: "" };

/** Each sign-in starts from here: nothing of the last player may show. */
export function freshShellState(): ShellState {
  return {
    link: "connecting",
    snapshot: null,
    pending: false,
    notice: "",
    noticeCount: 0,
    heard: "",
    workNotice: "",
    reportable: null,
    asked: null,
    asksNext: [],
    materialNotice: "",
    bubbles: [],
    groupMessages: [],
    drafts: {},
    letter: EMPTY_LETTER,
    unsureLetter: null,
    unconfirmed: {},
    friends: [],
    faces: {},
    socialSettings: null,
    quietHours: false,
    blocking: null,
    blockedMate: null,
    unreadChat: 0,
    unreadGroupChat: 0,
    unheard: {},
    hubTabRequest: null,
    askedBeside: undefined,
    crewRequest: 0,
    homeSurvey: null,
    mailPrefill: null,
    view: { zoom: 1, overview: false, interior: false },
    worldView: firstWorldView(),
    guide: null,
    usable: undefined,
    selected: null,
    used: null,
    finished: null,
    guidedTo: null,
    powerChoice: null,
    preview: null,
    buildCategory: "all",
    hasSeenJournal: false,
    questGuidance: null,
    heldBuilding: null,
    styledHouse: null,
    mailbox: null,
    autopilotPrompt: null,
    open: NOTHING_OPEN,
    isTipFolded: false,
    shownStory: null,
  };
}

function firstWorldView(): WorldViewReport {
  const size = { width: window.innerWidth, height: window.innerHeight };
  const { width, height } = WORLD_DIMENSIONS;
  return {
    mode: "follow",
    view: { x: width / 2, y: height / 2, span: size.width / 1.3 },
    zoom: 1.3,
    interior: false,
    size,
    playerHeading: 0,
  };
}

export interface ShellStore {
  get(): ShellState;
  set(change: Partial<ShellState>): void;
  setOpen(change: Partial<OpenScreens>): void;
  subscribe(listener: () => void): () => void;
}

/** `settle` closes what no longer fits, with every change. */
export function createShellStore(
  initial: ShellState,
  settle: (state: ShellState) => ShellState = (state) => state,
): ShellStore {
  let state = initial;
  const listeners = new Set<() => void>();
  const set = (change: Partial<ShellState>) => {
    state = settle({ ...state, ...change });
    for (const listener of listeners) listener();
  };
  return {
    get: () => state,
    set,
    setOpen: (change) => set({ open: { ...state.open, ...change } }),
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}

export const ShellStoreContext = createContext<ShellStore | null>(null);

/** Reads from the state. `pick` gives a field, or something else that stays the same while nothing changed. */
export function useShell<Value>(pick: (state: ShellState) => Value): Value {
  const store = useContext(ShellStoreContext);
  if (!store) throw new Error("The shell's state is read outside the shell.");
  return useSyncExternalStore(store.subscribe, () => pick(store.get()));
}
