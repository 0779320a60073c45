/*
 * Shows a card for the explorer whose person id is the shared selection, with who and where they
 * are and what can be done with them. Each action has its own condition, taken from the roster
 * entry or the game state, and closing the card clears the selection. The title is also used by
 * the list of people nearby.
 */
import { ownOrFirstCrew } from "../../harbour/scene/place";
import { sendSignal } from "../../harbour/shell/commands";
import { blockPeer } from "../../harbour/shell/people";
import type { ExplorerRosterEntry } from "../../harbour/shell/roster";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { openPanel } from "../../harbour/shell/view";
import { useExplorers, useGame, usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { bearingName } from "../../maps/compass";
import { personId } from "../../scene/personId";
import type { SignalContext } from "../../social/chat/signalChoice";
import { AddFriendButton } from "../../social/friends/AddFriendButton";
import { HudButton } from "../../ui/HudButton";
import { KeptRoom } from "../../ui/KeptRoom";
import { Pieces } from "../../ui/Pieces";
import { Shelf } from "../../ui/Shelf";
import { canInvite } from "../hudState";
import { InviteButton } from "./InviteButton";
import { VisitButton } from "./VisitButton";

/**
 * A visit is offered only beyond this distance: not at 3 tiles, but at 4, if the conditions of
 * VisitButton hold as well.
 */
const NEAR_TILES = 3;

/**
 * The tag "SEA" and the name "Mira" give "[SEA] Mira"; without a tag the name stands alone.
 */
export function explorerTitle({ guildTag, characterName }: ExplorerRosterEntry): string {
  return guildTag ? `[${guildTag}] ${characterName}` : characterName;
}

/** Where they read what the player writes; nothing for a stranger far away. */
function talkWith({ accountId, inWing, isFriend, canSignal }: ExplorerRosterEntry) {
  // The order matters: a friend who is also in the Group is reached through the group talk, and a
  // friend nearby through the friend's own. Undefined means there is no way to talk, and the Chat
  // button isn't shown.
  if (inWing) return { talk: "group" } as const;
  if (isFriend) return { friendId: accountId };
  return canSignal ? ({ talk: "nearby" } as const) : undefined;
}

/** The player who was tapped. */
export function ExplorerCard({ openSignals }: { openSignals(context: SignalContext): void }) {
  const { t, locale } = useI18n();
  const shell = useShellServices();
  const game = useGame();
  const selected = useShell((state) => state.selected);
  const pending = usePending();
  // The selection holds a person id, not a bare account id, so both sides must go through the same
  // form. If nobody listed matches, there is no card.
  const explorer = useExplorers().find(({ accountId }) => selected === personId(accountId));
  // The hooks all run above this line, which keeps their order the same in each render. An
  // encounter or a maze hides the card but leaves the selection, so the card can return
  // afterwards.
  if (!explorer || game.encounter || game.tunnelMaze) return null;
  const { accountId, username, level, specialization, regionTitle, direction, distanceTiles } = explorer;
  const person = [
    `@${username}`,
    level && t("vitals.levelShort", { level }, "Lv {{level}}"),
    told(locale, specialization ?? ""),
  ];
  // In a house, places count from its corner.
  const isOutside = !game.you.surface;
  // With a surface the first three entries are false, which leaves at most the note about the
  // Group.
  const place = [
    isOutside && regionTitle,
    isOutside && bearingName(t, direction),
    isOutside && t("people.tilesAwayShort", { count: distanceTiles }, "{{count}}t away"),
    explorer.inWing && t("people.inYourGroup", {}, "In your Group"),
  ];
  // The wave and the signals share this target. ChatPlace compares the id of a player target with
  // account ids, so a person id here would make the wheel close at once.
  const target = { kind: "player", id: accountId } as const;
  const close = () => shell.store.set({ selected: null });
  const talk = talkWith(explorer);
  return (
    <Shelf
      key={accountId}
      corner
      label={t("people.selectedExplorer", {}, "Selected explorer")}
      title={explorerTitle(explorer)}
      onClose={close}
      closeLabel={t("common.close", {}, "Close")}
      actions={
        <>
          <KeptRoom shown={explorer.canSignal}>
            <HudButton
              icon="wave"
              pending={pending}
              onPress={() => sendSignal(shell, { signal: "HELLO", audience: "player", target })}
            >
              {t("people.wave", {}, "Wave")}
            </HudButton>
            <HudButton icon="signals" onPress={() => openSignals({ target, label: explorer.characterName })}>
              {t("signals.open", {}, "Signals")}
            </HudButton>
          </KeptRoom>
          <KeptRoom shown={talk !== undefined}>
            <HudButton icon="chat" onPress={() => openPanel(shell, { tab: "chat", ...talk })}>
              {t("hud.chatShort", {}, "Chat")}
            </HudButton>
          </KeptRoom>
          <HudButton icon="shield" look="quiet" onPress={() => blockPeer(shell, accountId)}>
            {t("guild.block", {}, "Block")}
          </HudButton>
          <KeptRoom shown={distanceTiles > NEAR_TILES}>
            <VisitButton explorer={explorer} close={close} />
          </KeptRoom>
          <KeptRoom shown={!explorer.inWing && ownOrFirstCrew(game)?.captainId === game.you.id}>
            <InviteButton
              accountId={accountId}
              label={t("people.groupInvite", {}, "Group Invite")}
              disabled={!canInvite(game)}
            />
          </KeptRoom>
          <AddFriendButton accountId={accountId} name={explorer.characterName} />
        </>
      }
    >
      <p>
        <Pieces of={person} />
      </p>
      <p>
        <Pieces of={place} />
      </p>
    </Shelf>
  );
}
