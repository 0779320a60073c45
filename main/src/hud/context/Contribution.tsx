import { HEART_FAMILY_POWERS } from "@brindova/content/heart-works";
import type { PowerSource } from "@brindova/protocol/families/interaction";
import type { GameTarget } from "@brindova/protocol/gameState";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { powerIcon } from "../../home/powers";
import { HudButton } from "../../ui/HudButton";
import { type ContextModel, type HomeSource, ownerName, powerAdvice, sourceRef } from "./model";

interface ContributionProps {
  target: GameTarget;
  model: ContextModel;
  now: number;
}

/** What a mechanism still needs, and what the player can give to it. */
export function Contribution({ target, model, now }: ContributionProps) {
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  const { power, missing, choices, activity, isCommitted, isCommittedHere, isWaiting, restMs } = model;
  if (!power || !choices) return null;
  const { ownChoices, relayChoice, apparatusRoles, apparatusAvailable, ownsHome } = choices;
  // Then one's own heart is only one way among others.
  const isShared = apparatusAvailable || apparatusRoles.length > 0;
  const canUseApparatus = !activity && apparatusAvailable;
  const isHeld = pending || isCommitted || restMs > 0;
  const needs = missing.length > 0 ? `Needs ${missing.join(" + ")}` : "Contributions ready";
  const joinSeconds = Math.max(0, Math.floor(((activity?.expiresAt ?? now) - now) / 1000));
  const commit = (source: PowerSource | undefined, use_relay?: true) =>
    send("INTERACT_START", {
      target_id: target.id,
      power,
      ...(source && isHome(source) && { source: sourceRef(source) }),
      ...(use_relay && { use_relay }),
    });
  return (
    <>
      <p role="status">{isWaiting ? `${needs} · ${joinSeconds}s to join` : needs}</p>
      {!isCommittedHere &&
        ownChoices.map((source) => (
          <HudButton
            key={`${source.affinity}${source.channel}${isHome(source) ? source.structureId : ""}`}
            // With the apparatus one needs nobody else: that is the golden way.
            look={canUseApparatus ? "plain" : "primary"}
            icon={powerIcon(HEART_FAMILY_POWERS[source.affinity])}
            disabled={isHeld || activity?.status === "channeling"}
            onPress={() => commit(source)}
          >
            {source.channel === 1
              ? `Operate ${ownerName(game, source)}’s second channel`
              : `Commit my ${HEART_FAMILY_POWERS[source.affinity]}`}
          </HudButton>
        ))}
      {!isCommittedHere && ownChoices.length === 0 && !target.specialist && (
        <p className={isShared ? "context-aside" : undefined}>{powerAdvice(target, ownsHome)}</p>
      )}
      {restMs > 0 && <p>Contribution ready in {Math.ceil(restMs / 1000)}s</p>}
      {!activity && apparatusRoles.length > 0 && (
        <p>Attune the labelled {apparatusRoles.join(" + ")} apparatus for the sequential route.</p>
      )}
      {canUseApparatus && (
        <>
          {ownChoices.length > 0 && (
            <p className="context-hint">The apparatus add whatever your heart lacks.</p>
          )}
          <HudButton look="primary" disabled={isHeld} onPress={() => commit(relayChoice, true)}>
            Use attuned apparatus
          </HudButton>
        </>
      )}
    </>
  );
}

function isHome(source: PowerSource): source is HomeSource {
  return source.kind === "home";
}
