/*
 * Turns the shell and its present state into the flat set of props that the gameplay screens work
 * with. Most values are read when the props are built, so a changed state needs a new call. The
 * callbacks lead the other way: they write to the store, send commands, or reach the model when
 * they run. Visiting and blocking go to the network, and their outcome comes back as words for the
 * player.
 */
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import type { CommandResult, PlayerEntity, SignalPayload } from "@brindova/protocol/messages";
import type { Emote } from "@brindova/rules/locomotion/state";
import { blockAccount, visitExplorer } from "../../network/social";
import type { LocomotionControls, PlacementPreview, SceneModel } from "../../scene/sceneModel";
import { ownEntity } from "../scene/place";
import { isModalOpen } from "./availability";
import { send, sendSignal } from "./commands";
import { openReport } from "./reports";
import { type ExplorerRosterEntry, explorerRoster } from "./roster";
import { isQuiet, type Shell } from "./shell";
import type { GroupLine, ShellState } from "./store";
import { openWorldMap } from "./view";

/** What the gameplay screens get from the shell. */
export interface GameplayHudProps {
  game: GameState;
  actor: PlayerEntity | null;
  pending: boolean;
  /**
   * The kind decides the payload's type, so a pair that does not match fails to compile.
   */
  send<Kind extends CommandKind>(
    kind: Kind,
    payload: CommandPayloads[Kind],
    succeeded?: (data: NonNullable<CommandResult["data"]>) => void,
  ): void;
  sendSignal(payload: SignalPayload): void;
  travel: NonNullable<SceneModel["travel"]>;
  locomotion: LocomotionControls | undefined;

  preview: PlacementPreview | null;
  onPreview(preview: PlacementPreview | null): void;
  selected: string | null;
  onSelect(id: string | null): void;
  /** Something of the gameplay screens covers the world, or no longer. */
  onPanel(open: boolean): void;
  onManageHome(structureId: string): void;
  onOpenWorldMap(): void;
  /**
   * Leaves out the panel that the gameplay screens report through onPanel. Otherwise their own
   * panel would count as something outside that covers them.
   */
  externalModalOpen: boolean;

  notice: string;
  materialNotice: string;
  onNotify(text: string): void;
  onDismissNotice(): void;
  /**
   * There only while the notice on show is the one that the reportable signal brought.
   */
  onReportNotice?: () => void;
  tipOpen: boolean;
  onCloseTip(): void;

  /** Counted: each change asks for something once. */
  hubTabRequest: ShellState["hubTabRequest"];
  travelled: number;
  nearbyRequest: number;
  crewRequest: number;

  nearbyExplorers: ExplorerRosterEntry[];
  groupMessages: readonly GroupLine[];
  unreadChat: number;
  unreadGroupChat: number;
  socialTextMuted: boolean;
  socialVoiceMuted: boolean;
  socialQuiet: boolean;
  invitationAccount: string;
  signOutForInvitation(): void;
  onRefreshFriends(): void;
  onChatOpenChange(open: boolean): void;
  /** Answers whether the words were a gesture. */
  onChatEmote(text: string): boolean;
  onMarkGroupChatRead(): void;
  onVisitExplorer(accountId: string): Promise<string>;
  /** Blocks, or opens the report. */
  protect(accountId: string, report: boolean): void;
}

/**
 * Looked up in lower case, so a new gesture needs a lower-case key to be found.
 */
const CHAT_EMOTES = new Map<string, Emote>([
  ["/sit", "sit"],
  ["/dance", "dance"],
  ["/yes", "yes"],
  ["/foldarms", "foldarms"],
]);

/**
 * The state's type asks for a snapshot that is there, so the caller has to rule out null first.
 */
export function hudProps(
  shell: Shell,
  state: ShellState & { snapshot: object },
  signOut: () => void,
): GameplayHudProps {
  const { model, store, notices, social, account } = shell;
  const { snapshot, reportable, notice } = state;
  const { preferences } = social;
  // Compared by the words: as soon as another notice replaces the signal's, the button to report
  // goes, although the target is still in the store.
  const isReportable = reportable?.notice === notice;
  return {
    game: snapshot.game,
    actor: ownEntity(snapshot) ?? null,
    pending: state.pending,
    send: (kind, payload, succeeded) => void send(shell, kind, payload, succeeded),
    sendSignal: (payload) => sendSignal(shell, payload),
    // Looks the function up at the moment of the call, so travel that the scene sets later still
    // works. Without it nothing happens.
    travel: (destination) => model.travel?.(destination),
    locomotion: model.locomotion,

    preview: state.preview,
    onPreview: (preview) => store.set({ preview }),
    selected: state.selected,
    onSelect: (selected) => store.set({ selected }),
    onPanel: (hudPanel) => store.setOpen({ hudPanel }),
    onManageHome: (heldBuilding) => store.set({ heldBuilding }),
    onOpenWorldMap: () => openWorldMap(shell),
    externalModalOpen:
      state.open.portalTool || isModalOpen({ ...state, open: { ...state.open, hudPanel: false } }),

    notice,
    materialNotice: state.materialNotice,
    onNotify: notices.notify,
    onDismissNotice: notices.dismiss,
    onReportNotice: isReportable ? () => openReport(reportable.target) : undefined,
    tipOpen: state.open.tip,
    onCloseTip: () => store.setOpen({ tip: false }),

    hubTabRequest: state.hubTabRequest,
    travelled: state.travelled,
    nearbyRequest: state.nearbyRequest,
    crewRequest: state.crewRequest,

    nearbyExplorers: explorerRoster(snapshot, social.friends),
    groupMessages: state.groupMessages.filter(({ account_id, ping }) => {
      // The player's own lines stay whatever is muted. Filtering here covers lines that were kept
      // before a mute was chosen, too, and leaves them in the store for when it is lifted.
      return account_id === account.id || !(ping ? preferences.muteSignals : preferences.muteText);
    }),
    unreadChat: state.unreadChat,
    unreadGroupChat: state.unreadGroupChat,
    socialTextMuted: preferences.muteText,
    socialVoiceMuted: preferences.muteVoice,
    socialQuiet: isQuiet(shell),
    invitationAccount: account.username,
    signOutForInvitation: signOut,
    onRefreshFriends: social.refreshFriends,
    onChatOpenChange: (chat) => {
      store.setOpen({ chat });
      // Opening the chat clears the nearby count alone. The Group's count waits until its own
      // lines are marked as read.
      if (chat) store.set({ unreadChat: 0 });
    },
    onChatEmote: (text) => {
      // Spaces and capitals do not matter, but the whole text must be the gesture: " /Dance "
      // dances, "/dance now" is ordinary talk.
      const emote = CHAT_EMOTES.get(text.trim().toLowerCase());
      if (emote) model.locomotion?.setEmote(emote);
      // Rests on the words alone, so a gesture is recognised even while there are no controls to
      // carry it out.
      return emote !== undefined;
    },
    onMarkGroupChatRead: () => store.set({ unreadGroupChat: 0 }),
    onVisitExplorer: arrivalAt,
    protect: (id, report) => {
      // A profile has no event behind it, so the account's id serves as the reference as well.
      if (report) openReport({ id, ref: id, kind: "profile" });
      else void block(shell, id);
    },
  };
}

/** Travels to another player, and gives the server's words about the arrival. */
export async function arrivalAt(accountId: string): Promise<string> {
  // An answer without words gives an empty text. A failed visit is not caught here and reaches the
  // caller.
  return (await visitExplorer(accountId)).message ?? "";
}

/**
 * Catches its own failures and tells them as a notice, which is why the caller can start it
 * without waiting.
 */
async function block({ notices }: Shell, accountId: string): Promise<void> {
  try {
    await blockAccount(accountId);
    notices.notify("Contact blocked. You can continue safely.");
  } catch (failure) {
    // Anything thrown that is no Error, or has an empty message, gets the general words instead.
    notices.notify((failure instanceof Error && failure.message) || "Please try again.");
  }
}
