/*
 * Draws the fighting overlay: the Breaker's round, a button for the readied ranged action, and the
 * reticle while the player aims. Whether the player aims is state shared with the scene, so the
 * panel both reads it and ends it when aiming is no longer possible. The caller passes in now,
 * from which the status line and the cooldown are worked out. RangedMedallion turns what
 * rangedActionStatus says into one toggle button.
 */
import { BREAKER_NAME } from "@brindova/content/game/breaker";
import { type ThrowAbilityId, throwAbility } from "@brindova/content/throw-abilities";
import type { GameState } from "@brindova/protocol/gameState";
import { useEffect } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { keyCodeLabel, loadKeybindings } from "../../scene/keybindings/keybindings";
import { canAimHere, RANGED_ACTION_ICONS, rangedActionStatus } from "../../scene/ranged/actions";
import { setRangedAiming, useRangedAiming, useReadiedRanged } from "../../scene/ranged/readiness";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { SaidLine } from "../../ui/SaidLine";
import { secondsLabel } from "../../ui/times";
import { breakerStatusLine, breakerTitle } from "./breaker";
import "./combat.css";

interface BreakerStatusPanelProps {
  game: GameState;
  now: number;
  /** Something covers the world. */
  hidden: boolean;
  /** The player is at the clearing, or close by. */
  showsRound: boolean;
}

/** The Breaker's round, and the action that the player has at the ready. */
export function BreakerStatusPanel({ game, now, hidden, showsRound }: BreakerStatusPanelProps) {
  const { locale } = useI18n();
  const action = useReadiedRanged();
  const isAiming = useRangedAiming();
  // Holds for the whole panel, not for the button alone: where the player can't aim, the Breaker's
  // round isn't shown either.
  const mayAim = !hidden && canAimHere(game);
  // Stands before the early return, since hooks must run on each render and aiming has to end just
  // when the panel goes blank. The cleanup covers unmounting as well, so that no aim outlasts the
  // panel.
  useEffect(() => {
    if (!mayAim) setRangedAiming(false);
    return () => setRangedAiming(false);
  }, [mayAim]);
  if (!mayAim) return null;
  const { breaker } = game;
  const line = breaker ? told(locale, breakerStatusLine(breaker, now)) : "";
  const isResting = breaker?.phase === "resting";
  return (
    <>
      {breaker && showsRound && (
        <aside className="breaker-status" aria-label={told(locale, BREAKER_NAME)}>
          <GameIcon name="shield" />
          <b>{told(locale, breakerTitle(breaker))}</b>
          {/* A screen reader misses the first words of a new line, and would tell each second of the rest. */}
          <p role="status" aria-live={isResting ? "off" : "polite"}>
            {line}
          </p>
          <SaidLine about={isResting ? "resting" : ""}>{isResting ? line : ""}</SaidLine>
        </aside>
      )}
      {action && <RangedMedallion game={game} now={now} action={action} isAiming={isAiming} />}
      {isAiming && <div className="ranged-reticle" aria-hidden="true" />}
    </>
  );
}

interface RangedMedallionProps {
  game: GameState;
  now: number;
  action: ThrowAbilityId;
  isAiming: boolean;
}

/**
 * The tally shows the cooldown while one runs, after that the ammo, and nothing for an action
 * whose ammo is undefined. While the player aims the button is never disabled, so an aim can still
 * be cancelled when the action has become unavailable.
 */
function RangedMedallion({ game, now, action, isAiming }: RangedMedallionProps) {
  const { t, locale } = useI18n();
  const { ammo, cooldown, unavailable } = rangedActionStatus(game, action, now);
  // An action without an entry in the abilities is shown by its id.
  const name = throwAbility(action)?.name ?? action;
  // Asked for on each render and not kept in state, so the title isn't bound to the key that was
  // set at mounting.
  const key = keyCodeLabel(loadKeybindings().ranged);
  return (
    <HudButton
      className="ranged-medallion"
      icon={isAiming ? "close" : RANGED_ACTION_ICONS[action]}
      tally={cooldown > 0 ? secondsLabel(t, cooldown) : ammo === undefined ? undefined : String(ammo)}
      aria-label={told(locale, isAiming ? "Cancel aim" : (unavailable ?? `Aim ${name}`))}
      title={unavailable ? told(locale, unavailable) : `${told(locale, name)} · ${key}`}
      pressed={isAiming}
      disabled={!isAiming && unavailable !== undefined}
      onPress={() => setRangedAiming(!isAiming)}
    />
  );
}
