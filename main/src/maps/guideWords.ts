import type { Translate } from "../i18n";
import { told } from "../i18n/told";
import { isByTouch } from "../page/isByTouch";
import { keyCodeLabel } from "../scene/keybindings/keybindings";
import { accountOf } from "../scene/personId";
import type { GuideReport } from "../scene/sceneModel";

export function labelOf({ id, label }: GuideReport, locale: string): string {
  // Players are called as they like, be it "Ruby".
  return accountOf(id) === undefined ? told(locale, label) : label;
}

export function wayOf(t: Translate, { near, travel, tiles }: GuideReport): string {
  if (near) return t("nav.withinReach", {}, "Within reach");
  const how = travel === "Walk" ? t("nav.walk", {}, "Walk") : t("nav.autopilot", {}, "Autopilot");
  return `${how} · ${t("nav.tilesAway", { tiles }, "{{tiles}} tiles away")}`;
}

/** Those that walk right on the screen, then clockwise. */
const WALKING_KEYS = ["D", "SD", "S", "SA", "A", "WA", "W", "WD"];

/** What the arrow shows and the use key does, for those who see neither: which keys lead on from here. */
export function keysOf(t: Translate, { id, near, isByKey, travel, angle }: GuideReport): string {
  if (isByTouch()) return "";
  if (isByKey) return t("nav.useByKey", {}, "E uses it");
  const isThere = near && accountOf(id) !== undefined;
  if (isThere || angle === undefined || travel !== "Walk") return "";
  const eighth = (Math.round((angle * 4) / Math.PI) + 16) % 8;
  const keys = [...WALKING_KEYS[eighth]].map((key) => keyCodeLabel(`Key${key}`)).join("+");
  return t("nav.walkByKeys", { keys }, "{{keys}} leads there");
}
