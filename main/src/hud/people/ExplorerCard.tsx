import { sendSignal } from "../../harbour/shell/commands";
import { askForFriendship, blockPeer, visitPeer } from "../../harbour/shell/people";
import type { ExplorerRosterEntry } from "../../harbour/shell/roster";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { useExplorers, useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import type { SignalContext } from "../../social/chat/signalChoice";
import { HudButton } from "../../ui/HudButton";
import { Shelf } from "../../ui/Shelf";
import { canInvite, crewOf } from "../hudState";

const NEAR_TILES = 3;

export function explorerTitle({ guildTag, characterName }: ExplorerRosterEntry): string {
  return guildTag ? `[${guildTag}] ${characterName}` : characterName;
}

/** The player who was tapped. */
export function ExplorerCard({ openSignals }: { openSignals(context: SignalContext): void }) {
  const { t } = useI18n();
  const shell = useShellServices();
  const game = useGame();
  const selected = useShell((state) => state.selected);
  const friends = useShell((state) => state.friends);
  const pending = usePending();
  const send = useSend();
  const explorer = useExplorers().find(({ accountId }) => selected === `peer:${accountId}`);
  if (!explorer || game.encounter || game.tunnelMaze) return null;
  const { accountId, username, level, specialization, regionTitle, direction, distanceTiles } = explorer;
  const person = [`@${username}`, level && `Lv ${level}`, specialization];
  const place = [regionTitle, direction, `${distanceTiles}t away`, explorer.inWing && "In your Group"];
  const target = { kind: "player", id: accountId } as const;
  const close = () => shell.store.set({ selected: null });
  return (
    <Shelf
      corner
      label="Selected explorer"
      title={explorerTitle(explorer)}
      onClose={close}
      closeLabel="Close"
      actions={
        <>
          {explorer.canSignal && (
            <>
              <HudButton
                icon="wave"
                pending={pending}
                onPress={() => sendSignal(shell, { signal: "HELLO", audience: "player", target })}
              >
                Wave
              </HudButton>
              <HudButton
                icon="signals"
                onPress={() => openSignals({ target, label: explorer.characterName })}
              >
                {t("signals.open", {}, "Signals")}
              </HudButton>
            </>
          )}
          <HudButton icon="shield" look="quiet" onPress={() => void blockPeer(shell, accountId)}>
            {t("guild.block", {}, "Block")}
          </HudButton>
          {game.you.openWorld && explorer.canVisit && distanceTiles > NEAR_TILES && (
            <HudButton pending={pending} onPress={() => void visitPeer(shell, accountId, close)}>
              Visit
            </HudButton>
          )}
          {!explorer.inWing && crewOf(game)?.captainId === game.you.id && (
            <HudButton
              pending={pending}
              disabled={!canInvite(game)}
              onPress={() => send("DOCK_INVITE", { account_id: accountId })}
            >
              Group Invite
            </HudButton>
          )}
          {!friends.some((friend) => friend.accountId === accountId) && (
            <HudButton
              pending={pending}
              onPress={() => void askForFriendship(shell, accountId, explorer.characterName)}
            >
              + Friend
            </HudButton>
          )}
        </>
      }
    >
      <p>{person.filter(Boolean).join(" · ")}</p>
      <p>{place.filter(Boolean).join(" · ")}</p>
    </Shelf>
  );
}
