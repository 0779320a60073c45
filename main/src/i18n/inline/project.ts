import type { Locale } from "../locales";
import { byLocale } from "./families";

/** The tab of the building projects, then the signals "prepare", "parts ready" and "review". */
export const PROJECT_STRINGS = byLocale(({ project }) => [
  project.tab,
  project.prepare,
  project.ready,
  project.review,
]);

/** The slots of a component: foundation, frame, lens. */
export const PROJECT_SLOT_STRINGS = byLocale(({ project }) => [
  project.foundation,
  project.frame,
  project.lens,
]);

export function projectStrings(locale: Locale): Record<string, string> {
  const [tab, prepare, ready, review] = PROJECT_STRINGS[locale];
  const [foundation, frame, lens] = PROJECT_SLOT_STRINGS[locale];
  return {
    "project.tab": tab,
    "project.signal.prepare": prepare,
    "project.signal.ready": ready,
    "project.signal.review": review,
    "project.slot.foundation": foundation,
    "project.slot.frame": frame,
    "project.slot.lens": lens,
  };
}
