/*
 * Lays out one person in a list: portrait, name, user name and a few words about them. The caller
 * gives the words and the buttons, so friends and requests in both directions share it.
 */
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import { type ReactNode, useId } from "react";
import { nameOf } from "../../harbour/scene/nameOf";
import { RowSubject } from "../../ui/HudButton";
import { PersonPortrait } from "../PersonPortrait";

interface FriendRowProps {
  friend: FriendEntry;
  about: string;
  /** What one can do about them. */
  children: ReactNode;
}

export function FriendRow({ friend, about, children }: FriendRowProps) {
  // Differs in each row, so that what stands inside RowSubject can refer to this person's name.
  const nameId = useId();
  return (
    <li>
      <PersonPortrait accountId={friend.accountId} isOnline={friend.online} />
      <span>
        <b id={nameId}>{nameOf(friend)}</b>
        <small>
          <bdi dir="ltr">{`@${friend.username}`}</bdi>
          {` · ${about}`}
        </small>
      </span>
      <div className="friends-actions">
        <RowSubject value={nameId}>{children}</RowSubject>
      </div>
    </li>
  );
}
