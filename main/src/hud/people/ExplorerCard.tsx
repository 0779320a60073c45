import type { GameplayHudProps } from "../../harbour/shell/hudProps";
import type { ExplorerRosterEntry } from "../../harbour/shell/roster";
import { useI18n } from "../../i18n";
import type { SignalContext } from "../../social/chat/signalChoice";
import { HudButton } from "../../ui/HudButton";
import { visitPeer } from "./visit";

const NEAR_TILES = 3;

export function explorerTitle({ guildTag, characterName }: ExplorerRosterEntry): string {
  return guildTag ? `[${guildTag}] ${characterName}` : characterName;
}

/** The player who was tapped. */
export function ExplorerCard(props: GameplayHudProps & { openSignals(context: SignalContext): void }) {
  const { game, selected, nearbyExplorers, pending, onSelect, protect, sendSignal, openSignals } = props;
  const { t } = useI18n();
  const explorer = nearbyExplorers.find(({ accountId }) => selected === `peer:${accountId}`);
  if (!explorer || game.encounter || game.tunnelMaze) return null;
  const { accountId, username, level, specialization, regionTitle, direction, distanceTiles } = explorer;
  const person = [`@${username}`, level && `Lv ${level}`, specialization];
  const place = [regionTitle, direction, `${distanceTiles}t away`, explorer.inWing && "In your Group"];
  const target = { kind: "player", id: accountId } as const;
  return (
    <section className="game-context hud-corner" aria-label="Selected explorer">
      <h3>{explorerTitle(explorer)}</h3>
      <p>{person.filter(Boolean).join(" · ")}</p>
      <p>{place.filter(Boolean).join(" · ")}</p>
      <div className="item-actions">
        {explorer.canSignal && (
          <>
            <HudButton
              icon="wave"
              pending={pending}
              onPress={() => sendSignal({ signal: "HELLO", audience: "player", target })}
            >
              Wave
            </HudButton>
            <HudButton icon="signals" onPress={() => openSignals({ target, label: explorer.characterName })}>
              {t("signals.open", {}, "Signals")}
            </HudButton>
          </>
        )}
        <HudButton icon="shield" onPress={() => protect(accountId, false)}>
          {t("guild.block", {}, "Block")}
        </HudButton>
        {game.you.openWorld && explorer.canVisit && distanceTiles > NEAR_TILES && (
          <HudButton pending={pending} onPress={() => void visitPeer(props, accountId, () => onSelect(null))}>
            Visit
          </HudButton>
        )}
        <HudButton onPress={() => onSelect(null)}>Close</HudButton>
      </div>
    </section>
  );
}
