import { PRESET_SIGNALS, type PresetSignal } from "@brindova/protocol/constants";
import type { Emote } from "@brindova/rules/locomotion/state";
import type { Locale } from "../../i18n";
import type { IconName } from "../../ui/icons";
import { SIGNAL_WORDS } from "./signalWords";

/** How a signal looks on its button, and what its sender does. */
// biome-ignore format: a signal a line
export const SIGNAL_GESTURES: Readonly<Record<PresetSignal, { icon: IconName; emote: Emote }>> = {
  HELLO:      { icon: "wave",    emote: "yes" },
  HELP_HERE:  { icon: "signals", emote: "yes" },
  SUPPLY:     { icon: "bag",     emote: "foldarms" },
  READY:      { icon: "check",   emote: "yes" },
  WAIT:       { icon: "anchor",  emote: "foldarms" },
  THANKS:     { icon: "lantern", emote: "yes" },
  COMPLIMENT: { icon: "power",   emote: "dance" },
  BREAK:      { icon: "home",    emote: "foldarms" },
  ROUTE:      { icon: "compass", emote: "yes" },
  SHOW_HOW:   { icon: "tip",     emote: "yes" },
};

/** In the language, else in English; an unknown signal by its id. */
export function signalWord(locale: string, signal: string): string {
  const words = Object.hasOwn(SIGNAL_WORDS, locale) ? SIGNAL_WORDS[locale as Locale] : SIGNAL_WORDS.en;
  return words[PRESET_SIGNALS.indexOf(signal as PresetSignal)] ?? signal;
}
