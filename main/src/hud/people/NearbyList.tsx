import type { GameplayHudProps } from "../../harbour/shell/hudProps";
import { HudButton } from "../../ui/HudButton";
import type { GatedSend } from "../GameplayHUD";
import { explorerTitle } from "./ExplorerCard";
import { visitPeer } from "./visit";

const NO_LANDMARKS = ["SALVAGE", "PICKUP", "ENTER_MAZE"];

/** People and places around. */
export function NearbyList(props: GameplayHudProps & { send: GatedSend; close(): void }) {
  const { game, nearbyExplorers, pending, onSelect, close } = props;
  const landmarks = game.targets.filter(({ action }) => !NO_LANDMARKS.includes(action));
  const guideTo = (id: string) => {
    onSelect(id);
    close();
  };
  return (
    <>
      {nearbyExplorers.length > 0 && <h3>Explorers online ({nearbyExplorers.length})</h3>}
      <ul className="hud-list">
        {nearbyExplorers.map((explorer) => {
          const { accountId, username, level, regionTitle, direction, distanceTiles } = explorer;
          const about = [
            `@${username}`,
            level && `Lv ${level}`,
            regionTitle,
            direction,
            `${distanceTiles} tiles away`,
          ];
          return (
            <li key={accountId}>
              <span>
                <b>{explorerTitle(explorer)}</b>
                <small>{about.filter(Boolean).join(" · ")}</small>
              </span>
              <HudButton onPress={() => guideTo(`peer:${accountId}`)}>Guide</HudButton>
              {game.you.openWorld && explorer.canVisit && (
                <HudButton pending={pending} onPress={() => void visitPeer(props, accountId, close)}>
                  Visit
                </HudButton>
              )}
            </li>
          );
        })}
      </ul>
      <h3>Landmarks & structures nearby</h3>
      {landmarks.length === 0 && <p>No structures or landmarks nearby yet.</p>}
      <ul className="hud-list">
        {landmarks.map(({ id, label, state }) => (
          <li key={id}>
            <HudButton onPress={() => guideTo(id)}>
              <b>{label}</b>
              {state && <small>{state}</small>}
            </HudButton>
          </li>
        ))}
      </ul>
    </>
  );
}
