/*
 * Draws what a player sees and hears when a creature is about to bite, and the button that drives
 * it off. MazeCombatHint serves the labyrinth and CoastalCombatBar the Hollow; the bar brings its
 * own SwatMedallion, while the maze hint has text only. What is shown follows from the state
 * passed in, and a swat is only reported through onSwat. Visible text and the line in SaidLine are
 * chosen apart, so they can differ at the same moment.
 */
import type { MazeTierId } from "@brindova/content/tunnel-maze/tables";
import { useI18n } from "../../i18n";
import { isByTouch } from "../../page/isByTouch";
import { HudButton } from "../../ui/HudButton";
import { SaidLine } from "../../ui/SaidLine";
import { swatKeyLabel } from "./swatKey";
import "./combat.css";

/** How one drives off a creature that bites, in a labyrinth and at the Hollow. */

interface SwatMedallionProps {
  /** Something is about to bite. */
  isUrgent?: boolean;
  disabled: boolean;
  onSwat(): void;
}

export function SwatMedallion({ isUrgent = false, disabled, onSwat }: SwatMedallionProps) {
  const { t } = useI18n();
  const label = t("maze.swat", { key: swatKeyLabel() }, "Swat Critter ({{key}})");
  return (
    <HudButton
      className="maze-action-medallion"
      icon="shield"
      look={isUrgent ? "primary" : "plain"}
      title={label}
      aria-label={label}
      disabled={disabled}
      onPress={onSwat}
    >
      {t("combat.swat", {}, "Swat")}
    </HudButton>
  );
}

interface MazeSight {
  tier: MazeTierId;
  critters: readonly { state: string }[];
  swatCooldownUntil: number;
}

/**
 * A warning, or what to do at the first creature of all. A creature crouches more briefly than a screen reader speaks: that says
 * once that something is after the player.
 */
export function MazeCombatHint({ maze }: { maze: MazeSight }) {
  const { t } = useI18n();
  const warning = t("combat.windup", {}, "Wind-up! Swat or step back.");
  // Every state but patrol and flee counts as hunting, windup included. The spoken warning so
  // begins before the crouch and stays the same text through it, while the visible one waits for
  // windup.
  const isHunted = maze.critters.some(({ state }) => state !== "patrol" && state !== "flee");
  const isWindup = maze.critters.some(({ state }) => state === "windup");
  return (
    <>
      {isWindup ? <p>{warning}</p> : <FirstSwat maze={maze} />}
      <SaidLine>{isHunted ? warning : ""}</SaidLine>
    </>
  );
}

function FirstSwat({ maze }: { maze: MazeSight }) {
  const { t } = useI18n();
  const { tier, critters, swatCooldownUntil } = maze;
  // The hint is for the first tier, with a creature there and a cooldown still at 0. Any other
  // value hides it, even a time that has passed.
  if (tier !== "TIER_1" || critters.length === 0 || swatCooldownUntil !== 0) return null;
  if (isByTouch()) {
    return <p>{t("combat.firstSwatByTouch", {}, "Tap the critter to swat. Bait clears a path.")}</p>;
  }
  const hint = "Tap the critter or press {{key}} to swat. Bait clears a path.";
  return <p>{t("combat.firstSwat", { key: swatKeyLabel() }, hint)}</p>;
}

interface CoastalCombatBarProps {
  view: { creature: { state: string } | null; visitId?: string; cooldownUntil: number };
  /**
   * On the same clock as cooldownUntil: at 4200 with a cooldown until 5000 the button is disabled,
   * and from 5000 on only a pending swat holds it back.
   */
  now: number;
  /** A swat is on its way. */
  pending: boolean;
  onSwat(): void;
}

export function CoastalCombatBar({ view, now, pending, onSwat }: CoastalCombatBarProps) {
  const { t } = useI18n();
  const { creature, visitId, cooldownUntil } = view;
  const place = t("combat.hollow", {}, "Nibbler Hollow");
  // The order matters: without a visit the trail is described even if a creature is given.
  // SaidLine gets this text during a windup too, when the visible paragraph shows the warning.
  const advice = () => {
    if (!visitId) {
      return t("combat.coastTrail", {}, "Optional detour · follow the trail past the cairns.");
    }
    if (!creature) return t("combat.coastClear", {}, "The nibbler has been driven off.");
    if (isByTouch()) return t("combat.coastSwatByTouch", {}, "Tap the nibbler. Retreat past the cairns.");
    const swat = "Tap the nibbler or press {{key}}. Retreat past the cairns.";
    return t("combat.coastSwat", { key: swatKeyLabel() }, swat);
  };
  return (
    <aside className="maze-hud-bar coastal-combat-hud" aria-label={place}>
      <b>{place}</b>
      <p>{creature?.state === "windup" ? t("combat.windup", {}, "Wind-up! Swat or step back.") : advice()}</p>
      <SaidLine>{advice()}</SaidLine>
      {visitId && creature && <SwatMedallion disabled={pending || cooldownUntil > now} onSwat={onSwat} />}
    </aside>
  );
}
