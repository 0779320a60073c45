import { setLegacyResourceCounts } from "@brindova/rules/inventory/counts";
import { type Player, withXp } from "@brindova/rules/play/player";
import type { PracticeState } from "./state";

/** The scene's player, as the shared rules see one. */
export function playerOf(scene: PracticeState): Player {
  const { bag, houseStorage, farmSilo, charStats, knowledge, inside, control, homeCabin } = scene;
  const { specialization } = control;
  const hasHome = homeCabin !== null;
  return { bag, houseStorage, farmSilo, charStats, knowledge, specialization, inside, hasHome };
}

/** After the resource counts have changed. */
export function syncBag(scene: PracticeState): void {
  scene.bag = setLegacyResourceCounts(scene.bag, scene.inventory);
}

export function earnXp(scene: PracticeState, amount: number): void {
  scene.charStats = withXp(playerOf(scene), scene.bag, amount).stats;
}

/** Tells the player something from `now` on, both in frame time. */
export function say(scene: PracticeState, text: string, now: number, forMs: number): void {
  scene.noticeText = text;
  scene.noticeUntil = now + forMs;
  report(scene);
}

/** A new level is told beside whatever brought it. Crafts name theirs themselves. */
export function tellLevel(scene: PracticeState, now: number): void {
  const { level } = scene.charStats;
  const isRisen = level > scene.toldLevel;
  scene.toldLevel = level;
  const said = scene.noticeUntil > now ? (scene.noticeText ?? "") : "";
  if (!isRisen || said.includes(`Lv ${level}!`)) return;
  say(scene, `${said} You are now Lv ${level}! Build may have new plans for you.`.trim(), now, 6000);
}

/** The page must see a change at the next frame. */
export function report(scene: PracticeState): void {
  scene.lastReport = 0;
}
