/*
 * Writes the link, the player's place, stats and movement onto one hidden element as data
 * attributes. Most of it comes from the store's snapshot, the movement first from the model's
 * locomotion. Values that stay undefined leave their attribute out, while others fall back to an
 * empty string or a fixed word.
 */
import { ownEntity } from "../scene/place";
import { onlineCount } from "./roster";
import { useShellServices } from "./shell";
import { useShell } from "./store";

/** The state of the game as attributes, for whoever observes the page from outside. Nobody sees or hears it. */
export function StateMirror() {
  const { account, model } = useShellServices();
  const link = useShell((state) => state.link);
  const snapshot = useShell((state) => state.snapshot);
  const { zoom, overview } = useShell((state) => state.view);
  const you = snapshot?.game.you;
  // Missing until the player's own entity is in the snapshot. Name and character id then come from
  // the account, and `data-x` and `data-y` are left out.
  const self = snapshot ? ownEntity(snapshot) : undefined;
  const stats = you?.characterStats;
  // Goes before the entity's own values. For the gait, sprint wins over walk; with neither active,
  // the entity's gait is used, and "jog" if there is none.
  const motion = model.locomotion;
  return (
    <div
      id="harbour-state"
      hidden
      aria-hidden="true"
      data-link-state={link}
      data-character-name={self?.character_name ?? account.character_name}
      data-character={self?.character_id ?? account.character_id}
      data-x={self?.x}
      data-y={self?.y}
      data-home-id={you?.homeId}
      data-account-id={account.id}
      data-room-epoch={snapshot?.room_epoch}
      data-surface={you?.surface?.kind ?? "island"}
      data-surface-epoch={you?.surfaceEpoch}
      data-zoom={zoom}
      data-overview={overview}
      data-online={onlineCount(snapshot)}
      data-autopilot={snapshot?.game.navigation.autopilot?.status ?? ""}
      data-hp={stats?.hp ?? ""}
      data-stamina={stats?.stamina ?? ""}
      data-coins={stats?.coins ?? ""}
      data-level={stats?.level ?? ""}
      data-sanctuary={stats?.inSanctuary ?? false}
      data-loco-z={motion?.zM ?? self?.z ?? 0}
      data-gait={motion?.sprintActive ? "sprint" : motion?.walkActive ? "walk" : (self?.gait ?? "jog")}
      data-stance={motion?.crouchActive ? "crouch" : (self?.stance ?? "stand")}
      data-pose={motion?.pose ?? self?.pose ?? "idle"}
      data-auto-run={motion?.autoRunActive ?? false}
    />
  );
}
