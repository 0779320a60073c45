/*
 * Turns a ready-made context model into a line of text about missing powers and into buttons that
 * give them. There are two ways to give: one button for each own source, and one for the attuned
 * apparatus. Both run through the same `commit` helper, which builds the payload and sends
 * INTERACT_START. The component keeps no state of its own, so labels and disabled flags follow
 * from the model, the game, the pending flag and `now` on each render.
 */
import { HEART_FAMILY_POWERS } from "@brindova/content/heart-works";
import type { PowerSource } from "@brindova/protocol/families/interaction";
import type { GameTarget } from "@brindova/protocol/gameState";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { powerIcon } from "../../home/powers";
import { useI18n } from "../../i18n";
import { heartName, powerName } from "../../i18n/content-names";
import { contributionTo } from "../../scene/contribution";
import { HudButton } from "../../ui/HudButton";
import { type ContextModel, ownerName, powerAdvice } from "./model";

interface ContributionProps {
  target: GameTarget;
  model: ContextModel;
  /**
   * Milliseconds on the same clock as `activity.expiresAt`, because the two are subtracted below.
   */
  now: number;
}

/** What a mechanism still needs, and what the player can give to it. */
export function Contribution({ target, model, now }: ContributionProps) {
  const { t } = useI18n();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  const { power, missing, choices, activity, isCommitted, isCommittedHere, isWaiting, restMs } = model;
  // The hooks stand above this return because React needs them in the same order on each render.
  // Past it, `power` is known to be set, which `commit` relies on.
  if (!power || !choices) return null;
  const { ownChoices, relayChoice, apparatusRoles, apparatusAvailable, ownsHome } = choices;
  // On the reef and the terraces there is no apparatus: hands do there what hearts lack.
  const isHall = (game.encounter?.kind ?? "OBSERVATORY") === "OBSERVATORY";
  // Then one's own heart is only one way among others.
  const isShared = apparatusAvailable || apparatusRoles.length > 0;
  // Once an activity runs, the apparatus button goes away and own sources get the primary look
  // back.
  const canUseApparatus = !activity && apparatusAvailable;
  // Advice is for a player with no way to give: nothing committed here, no usable apparatus, no
  // own source and no specialist on the target. Outside the hall, owning a home also silences it.
  // A game without an encounter counts as the hall, through the default above.
  const needsAdvice =
    !isCommittedHere &&
    !canUseApparatus &&
    ownChoices.length === 0 &&
    !target.specialist &&
    (isHall || !ownsHome);
  // Blocks both kinds of button. `isCommitted` is wider than `isCommittedHere`, which hides the
  // own sources instead of disabling them.
  const isHeld = pending || isCommitted || restMs > 0;
  const needs =
    missing.length > 0
      ? t(
          "context.needs",
          { powers: missing.map((family) => heartName(t, family)).join(" + ") },
          "Needs {{powers}}",
        )
      : t("context.powersReady", {}, "Contributions ready");
  // Rounded down and kept at zero or above: with 2900 ms left it shows 2, and after expiry 0.
  // Without an activity, `now` minus `now` also gives 0.
  const joinSeconds = Math.max(0, Math.floor(((activity?.expiresAt ?? now) - now) / 1000));
  // `use_relay` is either `true` or left out, never `false`. Own sources leave it out; the
  // apparatus button passes it together with `relayChoice`.
  const commit = (source: PowerSource | undefined, use_relay?: true) =>
    send("INTERACT_START", contributionTo(target, power, source, use_relay));
  return (
    <>
      {/* A screen reader that told every second would say nothing else. */}
      <p role="status" className={isWaiting ? "visually-hidden" : undefined}>
        {needs}
      </p>
      {isWaiting && (
        <p>{t("context.timeToJoin", { needs, seconds: joinSeconds }, "{{needs}} · {{seconds}}s to join")}</p>
      )}
      {!isCommittedHere &&
        ownChoices.map((source) => (
          <HudButton
            key={`${source.affinity}${source.channel}${source.kind === "home" ? source.structureId : ""}`}
            // With the apparatus one needs nobody else: that is the golden way.
            look={canUseApparatus ? "quiet" : "primary"}
            className={canUseApparatus ? "context-aside" : undefined}
            icon={powerIcon(HEART_FAMILY_POWERS[source.affinity])}
            disabled={isHeld || activity?.status === "channeling"}
            onPress={() => commit(source)}
          >
            {source.channel === 1
              ? t(
                  "context.operateSecond",
                  { name: ownerName(t, game, source) },
                  "Operate {{name}}’s second channel",
                )
              : t("context.commit", { power: powerName(t, source.affinity) }, "Commit my {{power}}")}
          </HudButton>
        ))}
      {needsAdvice && (
        <p className={isShared ? "context-aside" : undefined}>{powerAdvice(t, target, ownsHome)}</p>
      )}
      {restMs > 0 && (
        <p>
          {t("context.readyIn", { seconds: Math.ceil(restMs / 1000) }, "Contribution ready in {{seconds}}s")}
        </p>
      )}
      {isHall && !activity && apparatusRoles.length > 0 && (
        <p>
          {t(
            "context.attuneHelp",
            { roles: apparatusRoles.join(" + ") },
            "Attune the labelled {{roles}} apparatus for the sequential route.",
          )}
        </p>
      )}
      {canUseApparatus && (
        <>
          {ownChoices.length > 0 && (
            <p className="context-hint">
              {t("context.apparatusHelp", {}, "The apparatus add whatever your heart lacks.")}
            </p>
          )}
          <HudButton look="primary" disabled={isHeld} onPress={() => commit(relayChoice, true)}>
            {t("context.useApparatus", {}, "Use attuned apparatus")}
          </HudButton>
        </>
      )}
    </>
  );
}
