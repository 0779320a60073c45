import { useShellServices } from "../../harbour/shell/shell";
import { guideTo } from "../../harbour/shell/view";
import { useExplorers, useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { AddFriendButton } from "../../social/friends/AddFriendButton";
import { HudButton } from "../../ui/HudButton";
import { canInvite } from "../hudState";
import { explorerTitle } from "./ExplorerCard";
import { VisitButton } from "./VisitButton";

const NO_LANDMARKS = ["SALVAGE", "PICKUP", "ENTER_MAZE"];

/** People and places around. */
export function NearbyList({ close }: { close(): void }) {
  const { t } = useI18n();
  const shell = useShellServices();
  const game = useGame();
  const explorers = useExplorers();
  const pending = usePending();
  const send = useSend();
  const landmarks = game.targets.filter(({ action }) => !NO_LANDMARKS.includes(action));
  const guide = (id: string) => {
    guideTo(shell, id);
    close();
  };
  return (
    <>
      {explorers.length > 0 && <h3>Explorers online ({explorers.length})</h3>}
      {explorers.length === 0 && (
        <p>
          {t(
            "hud.nobodyNear",
            {},
            "Nobody else is here at the moment. Invite a friend with the Friends button.",
          )}
        </p>
      )}
      <ul className="hud-list">
        {explorers.map((explorer) => {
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
              <div className="item-actions">
                <HudButton onPress={() => guide(`peer:${accountId}`)}>Guide</HudButton>
                <VisitButton {...{ explorer, close }} />
                <HudButton
                  pending={pending}
                  disabled={explorer.inWing || !canInvite(game)}
                  onPress={() => send("DOCK_INVITE", { account_id: accountId })}
                >
                  {explorer.inWing ? "In Group" : "Invite to Group"}
                </HudButton>
                <AddFriendButton accountId={accountId} name={explorer.characterName} />
              </div>
            </li>
          );
        })}
      </ul>
      <h3>Landmarks & structures nearby</h3>
      {landmarks.length === 0 && <p>No structures or landmarks nearby yet.</p>}
      <ul className="hud-list">
        {landmarks.map(({ id, label, state }) => (
          <li key={id}>
            <HudButton onPress={() => guide(id)}>
              <b>{label}</b>
              {state && <small>{state}</small>}
            </HudButton>
          </li>
        ))}
      </ul>
    </>
  );
}
