/*
 * Holds the display data for hearts and powers: texts for the starter hearts, icons by family and
 * icons by power name. The texts are functions of the translator, so they are worded when called
 * and not when the module loads. Families are a closed set checked by the type system, while
 * powers are plain strings and need a fallback.
 */
import type { Translate } from "../i18n";
import { GameIcon } from "../ui/GameIcon";
import type { IconName } from "../ui/icons";

/** The powers of the hearts, as players see them. */

export const STARTER_HEARTS = [
  {
    templateId: "GROVE_HEART",
    family: "Grove",
    description: (t: Translate) =>
      t(
        "build.heartGrove",
        {},
        "Living roots hold an eligible mechanism steady. Combine with Gale for Skyvine or Glow for Deeproot.",
      ),
  },
  {
    templateId: "GALE_HEART",
    family: "Gale",
    description: (t: Translate) =>
      t(
        "build.heartGale",
        {},
        "Sailworks move an eligible mechanism along its rail. Combine with Grove for Skyvine or Glow for Farbeam.",
      ),
  },
  {
    templateId: "GLOW_HEART",
    family: "Glow",
    description: (t: Translate) =>
      t(
        "build.heartGlow",
        {},
        "A lens assembly makes hidden patterns readable. Combine with Grove for Deeproot or Gale for Farbeam.",
      ),
  },
] as const;

export const POWER_FAMILY_ICONS = {
  Grove: "anchor",
  Gale: "gust",
  Glow: "reveal",
  Tide: "harbour",
  Stone: "build",
} as const;

const POWER_ICONS = new Map<string, IconName>([
  ["Anchor", "anchor"],
  ["Gust", "gust"],
  ["Reveal", "reveal"],
  ["Brace", "build"],
]);

/**
 * Takes any string: a name that isn't in the map, or one in another case such as "anchor", gets
 * "link".
 */
export function powerIcon(power: string): IconName {
  return POWER_ICONS.get(power) ?? "link";
}

export function PowerFamilyMark({ family }: { family: keyof typeof POWER_FAMILY_ICONS }) {
  return (
    <span className={`game-power-mark game-power-${family.toLowerCase()}`}>
      <GameIcon name={POWER_FAMILY_ICONS[family]} />
    </span>
  );
}
