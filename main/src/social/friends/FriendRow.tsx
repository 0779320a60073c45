import { DEFAULT_CHARACTER_ID } from "@brindova/content/characters";
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import { type ReactNode, useId } from "react";
import { CharacterPortrait } from "../../characters/CharacterPortrait";
import { nameOf } from "../../harbour/shell/roster";
import { RowSubject } from "../../ui/HudButton";

interface FriendRowProps {
  friend: FriendEntry;
  about: string;
  /** What one can do about them. */
  children: ReactNode;
}

export function FriendRow({ friend, about, children }: FriendRowProps) {
  const nameId = useId();
  return (
    <li>
      <CharacterPortrait
        id={friend.characterId ?? DEFAULT_CHARACTER_ID}
        className={friend.online ? "is-online" : ""}
      />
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
