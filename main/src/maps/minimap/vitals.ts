/*
 * Turns a character's stats into the three bars for health, strength and experience, each with a
 * translated title and a fill in per cent. It also picks from the game state the stats to show,
 * working them out when the snapshot does not bring them. The number format is shared by all calls
 * and replaced when the locale changes.
 */
import { specializationForAffinity } from "@brindova/content/specializations";
import { MAX_LEVEL } from "@brindova/content/stats/attributes";
import { type CharacterStatsView, computeCharacterStatsView } from "@brindova/content/stats/record";
import type { GameState } from "@brindova/protocol/gameState";
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import type { Translate } from "../../i18n";
import { withPlainDigits } from "../../i18n";

export interface VitalsBarContent {
  kind: "health" | "strength" | "xp";
  title: string;
  /** In per cent. */
  fill: number;
}

/**
 * A maximum below 1 counts as 1, so that 0 of 0 gives 0 and no division by zero. The result is
 * held between 0 and 100: 30 of 120 gives 25, and 150 of 100 gives 100.
 */
export function vitalsPercent(value: number, max: number): number {
  return Math.min(100, Math.max(0, (value / Math.max(1, max)) * 100));
}

/** The bars from top to bottom. */
export function vitalsBars(t: Translate, locale: string, stats: CharacterStatsView): VitalsBarContent[] {
  const { level, xp, xpToNext, hp, maxHp, stamina, maxStamina, fatigued } = stats;
  const format = wholeNumbers(locale);
  const health = { current: format(hp), max: format(maxHp) };
  const strength = { current: format(stamina), max: format(maxStamina) };
  const strengthText = t("vitals.strengthProgress", strength, "Strength {{current}} of {{max}}");
  // At the highest level the bar is full and its title names no numbers, whatever the experience
  // values say.
  const isGrown = level >= MAX_LEVEL;
  return [
    {
      kind: "health",
      title: t("vitals.healthProgress", health, "Health {{current}} of {{max}}"),
      fill: vitalsPercent(hp, maxHp),
    },
    {
      kind: "strength",
      title: fatigued ? `${strengthText} · ${t("vitals.fatigued", {}, "Fatigued")}` : strengthText,
      fill: vitalsPercent(stamina, maxStamina),
    },
    {
      kind: "xp",
      title: isGrown
        ? t("vitals.maxLevel", {}, "XP complete")
        : t("vitals.xpProgress", { xp: format(xp), next: format(xpToNext) }, "{{xp}} of {{next}} XP"),
      fill: isGrown ? 100 : vitalsPercent(xp, xpToNext),
    },
  ];
}

/**
 * Holds the format for one locale, the last that was asked for; switching to and fro between two
 * would make a new one each time.
 */
let lastFormat: { locale: string; format: (value: number) => string } | undefined;

/** Asked for with each snapshot, and dear to make. */
function wholeNumbers(locale: string): (value: number) => string {
  if (lastFormat?.locale !== locale) {
    lastFormat = {
      locale,
      format: new Intl.NumberFormat(withPlainDigits(locale), { useGrouping: false }).format,
    };
  }
  return lastFormat.format;
}

export interface MinimapVitals {
  stats: CharacterStatsView;
  /** In milliseconds since the epoch, as the time. */
  vigorUntil?: number;
  now?: number;
}

/** How an online player is, while that matters: out in the shared world, and in no encounter. */
export function minimapVitals({
  you,
  encounter,
  now,
}: Pick<GameState, "you" | "encounter" | "now">): MinimapVitals | undefined {
  // Undefined tells the caller that there are no vitals to show.
  if (!you.openWorld || encounter) return undefined;
  const specialization = you.specialization ?? specializationForAffinity(you.affinity);
  // The starter bag serves the calculation alone. The end of the vigour below is read from the
  // real bag, and stays undefined without one.
  const bag = you.bag ?? createStarterBag();
  const inSanctuary = you.surface !== undefined;
  const stats = you.characterStats ?? computeCharacterStatsView(null, specialization, bag, { inSanctuary });
  return { stats, vigorUntil: you.bag?.vigorUntil, now };
}
