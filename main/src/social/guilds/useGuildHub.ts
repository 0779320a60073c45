/*
 * Keeps the state of the guild hub: the player's guild with roster and chat, or the directory for
 * somebody without one. `load` reads it at the start, after page events and after most changes,
 * and a newer reading overrules an older one. Chat lines that arrive live are merged into what is
 * shown, and also into the answer of a reading that was under way. Changes and searches go through
 * `run` of `useActions`, which supplies `busy` and the words for a failure.
 */
import type {
  GuildChatMessage,
  GuildDirectoryEntry,
  GuildRosterMember,
  MyGuildView,
} from "@brindova/protocol/rest/guilds";
import { useEffect, useReducer, useRef, useState } from "react";
import { askToBlock, blockContact } from "../../harbour/shell/people";
import { useShellServices } from "../../harbour/shell/shell";
import { useI18n } from "../../i18n";
import { changeGuild, type GuildPath, readGuilds } from "../../network/guilds";
import { messageOf } from "../../network/messageOf";
import { reportAccount } from "../../network/social";
import { listen, type PageEvents } from "../../page/events";
import { useActions } from "../../ui/useActions";
import { LiveLines, mergeGuildChat } from "./guildChat";

/** Changes something about guilds, and reads everything anew. One at a time. */
export type GuildAction = (path: GuildPath, body?: object) => Promise<void>;

export interface GuildHubState {
  /** Nothing until the first answer. */
  view: MyGuildView | null;
  roster: readonly GuildRosterMember[];
  directory: readonly GuildDirectoryEntry[];
  chat: readonly GuildChatMessage[];
  busy: boolean;
  error: string;
  /** What has gone out and waits for an answer: nothing else shows it. */
  sent: string;
  /** How many other changes have succeeded. */
  changes: number;
  /** What is being typed: a line of the chat, or the message of the day. */
  text: string;
  setText(text: string): void;
  act: GuildAction;
  search(query: string): void;
  block(accountId: string, name: string): void;
  report(accountId: string): void;
}

export function useGuildHub(youId: string): GuildHubState {
  const { t } = useI18n();
  const shell = useShellServices();
  const [view, setView] = useState<MyGuildView | null>(null);
  const [roster, setRoster] = useState<readonly GuildRosterMember[]>([]);
  const [directory, setDirectory] = useState<readonly GuildDirectoryEntry[]>([]);
  const [chat, setChat] = useState<readonly GuildChatMessage[]>([]);
  const wordsFor = (failure: unknown) => messageOf(failure, t("guild.error", {}, "Please try again."));
  const { isBusy: busy, status: error, setStatus: setError, run } = useActions(wordsFor);
  const [sent, setSent] = useState("");
  const [text, setText] = useState("");
  const [changes, countChange] = useReducer((count: number) => count + 1, 0);
  // A ref and not state, because `load` and `hear` are also called from listeners that outlive the
  // render they were made in. They need the present values, not those of that render.
  const reading = useRef({ generation: 0, guildId: undefined as string | undefined, live: new LiveLines() });

  /** The newest reading wins. */
  const load = async (signal?: AbortSignal) => {
    const state = reading.current;
    // Each call takes the next number. If reading 4 is still waiting when 5 starts, `isOver` is
    // true for 4 and its answer is dropped.
    const generation = ++state.generation;
    // Noted before the first request, so that `since(sequence)` later yields the lines heard
    // during this reading.
    const { sequence } = state.live;
    const isOver = () => generation !== state.generation || signal?.aborted;
    const mine = await readGuilds<MyGuildView>(["mine"], signal);
    if (isOver()) return;
    const guildId = mine.guild?._id;
    // Somebody has said yes.
    if (guildId !== state.guildId) setSent("");
    // Set before roster and chat are requested, so `hear` already accepts live lines of a guild
    // just joined while those two are on their way.
    state.guildId = guildId;
    setView(mine);
    if (guildId) {
      const [{ members }, { messages }] = await Promise.all([
        readGuilds<{ members: GuildRosterMember[] }>([guildId, "roster"], signal),
        readGuilds<{ messages: GuildChatMessage[] }>([guildId, "chat"], signal),
      ]);
      if (isOver()) return;
      setRoster(members);
      // The server's answer may be older than the last live lines. Without the merge, those would
      // vanish from the chat until the next reading.
      setChat(mergeGuildChat(guildId, messages, state.live.since(sequence)));
      return;
    }
    setChat([]);
    const { guilds } = await readGuilds<{ guilds: GuildDirectoryEntry[] }>(["directory"], signal);
    if (!isOver()) setDirectory(guilds);
  };
  const hear = (message: GuildChatMessage) => {
    // The line is kept even if it isn't shown, since a reading under way may need it. It's shown
    // only if it belongs to the guild of the latest reading.
    const { live, guildId } = reading.current;
    live.add(message);
    if (message.guildId === guildId) setChat((shown) => mergeGuildChat(guildId, shown, [message]));
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: anew for another player only
  useEffect(() => {
    // Readings and both listeners get the same signal, and the cleanup aborts it when the player
    // changes or the hub unmounts.
    const page = new AbortController();
    const { signal } = page;
    // Readings started by events fail silently and leave what is shown as it is; the first one,
    // below, puts its failure into words.
    const readAnew = () => void load(signal).catch(() => {});
    load(signal).catch((failure: unknown) => {
      if (!signal.aborted) setError(wordsFor(failure));
    });
    const onGuild = ({ type, message }: PageEvents["guild"]) => {
      // A chat line that comes with its message needs no request. Other guild events, or a chat
      // event without a message, read everything.
      if (type === "guild_chat" && message) hear(message as GuildChatMessage);
      else readAnew();
    };
    const onRefresh = () => {
      // The kept lines have to go as well as the shown ones, or the coming reading could merge
      // them back in.
      reading.current.live.clear();
      setChat([]);
      readAnew();
    };
    listen("guild", onGuild, signal);
    listen("social-refresh", onRefresh, signal);
    return () => page.abort();
  }, [youId]);

  return {
    view,
    roster,
    directory,
    chat,
    busy,
    error,
    sent,
    changes,
    text,
    setText,
    act: (path, body) =>
      run(async () => {
        setSent("");
        const { message } = await changeGuild<{ message?: GuildChatMessage }>(path, body);
        // The last part of the path decides: a chat line that the server returns goes in directly,
        // anything else costs a full reading. This `load` gets no signal, but a later reading
        // still overrules it.
        if (path.at(-1) === "chat" && message) hear(message);
        else await load();
        // Whoever types on meanwhile keeps it.
        const typed: unknown[] = Object.values(body ?? {});
        // Compares with the text at this moment, not with that of the render. If "Ahoy" was sent
        // and still stands there, it's cleared; "Ahoy there" stays.
        setText((now) => (typed.includes(now) ? "" : now));
        // Comes after `load`, which clears `sent` when the guild has changed and would otherwise
        // wipe out the new words.
        if (path.at(-1) === "apply") setSent(t("group.requestSent", {}, "Request sent"));
        else if (path.at(-1) === "invite") setSent(t("hud.invited", {}, "Invitation sent"));
        else if (path.at(-1) !== "chat") countChange();
      }),
    search: (query) =>
      run(async () => {
        const { guilds } = await readGuilds<{ guilds: GuildDirectoryEntry[] }>(
          ["directory"],
          undefined,
          query,
        );
        setDirectory(guilds);
      }),
    block: (accountId, name) => {
      // Handed to `askToBlock` as a callback, so nothing is blocked at this point. Once it runs,
      // the reading waits for the block to succeed.
      const block = () => {
        run(async () => {
          await blockContact(shell, accountId);
          await load();
        });
      };
      askToBlock(shell, accountId, block, name);
    },
    report: (accountId) =>
      run(async () => {
        await reportAccount(accountId);
        return t("guild.reportSaved", {}, "Report saved for review.");
      }),
  };
}
