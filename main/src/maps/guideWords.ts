import type { Translate } from "../i18n";
import { told } from "../i18n/told";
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
