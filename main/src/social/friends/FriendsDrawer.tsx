import type { FriendEntry, FriendshipAction } from "@brindova/protocol/rest/friends";
import { type ReactNode, useEffect, useRef, useState } from "react";
import { CharacterPortrait } from "../../characters/CharacterPortrait";
import { openReport } from "../../harbour/shell/reports";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useI18n } from "../../i18n";
import { blockAccount, requestFriendByUsername, updateFriendship } from "../../network/social";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { friendGroups } from "./friendGroups";
import "./friends.css";

const LONGEST_NAME = 25;
const SHORTEST_NAME = 3;

/** The player's friends, and who wants to be one. */
interface FriendsDrawerProps {
  close(): void;
  writeTo?(friendId: string): void;
}

export default function FriendsDrawer({ close, writeTo }: FriendsDrawerProps) {
  const { t } = useI18n();
  const { social } = useShellServices();
  const { friends, incoming, sent, online } = friendGroups(useShell((state) => state.friends));
  const [name, setName] = useState("");
  const { isBusy, status, setStatus, run } = useActions(social.refreshFriends);

  const add = () =>
    run(async () => {
      const { status: state, character_name, username } = await requestFriendByUsername(name.trim());
      setName("");
      const who = `${character_name} (@${username})`;
      return state === "accepted" ? `You and ${who} are now friends!` : `Friend request sent to ${who}.`;
    });
  const change = ({ accountId, requestId }: FriendEntry, action: FriendshipAction, done: string) =>
    run(async () => {
      await updateFriendship(accountId, action, requestId);
      return done;
    });
  const block = ({ accountId }: FriendEntry) =>
    run(async () => {
      await blockAccount(accountId);
      return t("social.contactBlocked", {}, "Contact blocked.");
    });
  const presenceOf = (friend: FriendEntry) => {
    if (friend.presence === "dnd") return t("settings.presenceQuiet", {}, "Do not disturb");
    return friend.online ? t("social.online", {}, "Online") : t("social.unavailable", {}, "Unavailable");
  };

  const onlineCount = t("hud.onlineCount", { count: online }, "{{count}} online");
  return (
    <Dialog
      title={t("hud.friends", {}, "Friends")}
      closeLabel={t("friends.close", {}, "Close friends")}
      className="friends"
      onClose={close}
    >
      <p>{`${onlineCount} / ${friends.length}`}</p>
      <div className="friends-status">
        <StatusLine>{status}</StatusLine>
        {status && (
          <HudButton look="quiet" aria-label={t("common.close", {}, "Close")} onPress={() => setStatus("")}>
            ×
          </HudButton>
        )}
      </div>
      <form
        className="friends-add"
        onSubmit={(event) => {
          event.preventDefault();
          if (name.trim().length >= SHORTEST_NAME) add();
        }}
      >
        <div className="field">
          <input
            value={name}
            maxLength={LONGEST_NAME}
            autoCapitalize="none"
            spellCheck={false}
            placeholder={t("friends.addPlaceholder", {}, "Add friend by @username…")}
            aria-label={t("friends.addAria", {}, "Add friend by username")}
            onChange={(event) => setName(event.target.value)}
          />
        </div>
        <HudButton icon="add" disabled={isBusy || name.trim().length < SHORTEST_NAME} onPress={add}>
          {t("friends.add", {}, "Add")}
        </HudButton>
      </form>

      {incoming.length > 0 && (
        <h3>{`${t("friends.requests", {}, "Friend requests")} (${incoming.length})`}</h3>
      )}
      <ul className="hud-list">
        {incoming.map((friend) => (
          <FriendRow
            key={friend.accountId}
            friend={friend}
            about={t("friends.wantsFriends", {}, "wants to be friends")}
          >
            <HudButton
              disabled={isBusy}
              onPress={() => change(friend, "accept", `You and ${nameOf(friend)} are now friends!`)}
            >
              {t("guild.accept", {}, "Accept")}
            </HudButton>
            <HudButton disabled={isBusy} onPress={() => change(friend, "decline", "Request declined.")}>
              {t("guild.decline", {}, "Decline")}
            </HudButton>
          </FriendRow>
        ))}
      </ul>

      <h3>{`${t("friends.yourFriends", {}, "Your friends")} (${online} / ${friends.length})`}</h3>
      {friends.length === 0 && (
        <p>{t("friends.none", {}, "No friends yet. Add someone by @username above.")}</p>
      )}
      <ul className="hud-list">
        {friends.map((friend) => (
          <FriendRow key={friend.accountId} friend={friend} about={presenceOf(friend)}>
            <HudButton icon="mail" onPress={() => writeTo?.(friend.accountId)}>
              {t("guild.message", {}, "Message")}
              {friend.unreadCount ? ` (${friend.unreadCount})` : ""}
            </HudButton>
            <HudButton disabled={isBusy} onPress={() => block(friend)}>
              {t("guild.block", {}, "Block")}
            </HudButton>
            <HudButton
              disabled={isBusy}
              onPress={() => {
                const { accountId: id, characterName } = friend;
                openReport({ id, ref: id, name: characterName, kind: "profile" });
              }}
            >
              {t("guild.report", {}, "Report")}
            </HudButton>
            <HudButton
              look="danger"
              title="Remove friend"
              aria-label="Remove friend"
              disabled={isBusy}
              onPress={() => change(friend, "remove", `Removed ${nameOf(friend)}.`)}
            >
              ×
            </HudButton>
          </FriendRow>
        ))}
      </ul>

      {sent.length > 0 && <h3>Sent requests</h3>}
      <ul className="hud-list">
        {sent.map((friend) => (
          <FriendRow key={friend.accountId} friend={friend} about="pending">
            <HudButton
              disabled={isBusy}
              onPress={() => change(friend, "cancel", "Friend request cancelled.")}
            >
              Cancel
            </HudButton>
          </FriendRow>
        ))}
      </ul>
    </Dialog>
  );
}

function FriendRow({ friend, about, children }: { friend: FriendEntry; about: string; children: ReactNode }) {
  return (
    <li>
      <CharacterPortrait id={friend.characterId ?? "sailor"} className={friend.online ? "is-online" : ""} />
      <span>
        <b>{nameOf(friend)}</b>
        <small>{`@${friend.username} · ${about}`}</small>
      </span>
      <div className="friends-actions">{children}</div>
    </li>
  );
}

function nameOf({ characterName, username }: FriendEntry): string {
  return characterName || username;
}

/** One action at a time. What it answers is shown, or why it failed. */
function useActions(refresh: () => Promise<void>) {
  const [isBusy, setBusy] = useState(false);
  const [status, setStatus] = useState("");
  // Two presses can come before the buttons are drawn as disabled.
  const isRunning = useRef(false);
  useEffect(() => void refresh(), [refresh]);
  const run = async (action: () => Promise<string>) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    setStatus("");
    try {
      const done = await action();
      await refresh();
      setStatus(done);
    } catch (failure) {
      setStatus((failure instanceof Error && failure.message) || "Action failed. Try again.");
    } finally {
      isRunning.current = false;
      setBusy(false);
    }
  };
  return { isBusy, status, setStatus, run: (action: () => Promise<string>) => void run(action) };
}
