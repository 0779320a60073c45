import { dragonRoamPosition, dragonTerritoryAnchor } from "@brindova/content/dragon-roaming";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import type { DragonRenderRecord, NpcRenderRecord } from "../../engine3d/renderState";
import type { DragonStage } from "../types";
import { distanceTo } from "./nearby";
import { earnXp, report, say, syncBag } from "./pack";
import type { PracticeState } from "./state";
import { walkAlong } from "./steering";

/** The friendly dragon behind the cove. `now` is the page's own clock. */

const LONGEST_STEP_MS = 250;
const SEEN_FROM = 3800;
const XP_FOR_MEETING = 15;
const BOND: Readonly<Record<DragonStage, { stage: number; affinity: number }>> = {
  stranger: { stage: 0, affinity: 0.25 },
  met: { stage: 1, affinity: 0.55 },
  befriended: { stage: 2, affinity: 1 },
};

const { name, reachRadius, offeringCost, rewardXp } = STARTER_DRAGON;

export function handleDragonInteract(scene: PracticeState, now: number): void {
  const { dragonPos, inventory } = scene;
  if (distanceTo(scene, dragonPos) > reachRadius) {
    walkAlong(scene, [{ x: dragonPos.x, y: dragonPos.y + 48 }]);
    scene.pendingDragonInteract = true;
    say(scene, `Walking over to greet ${name}...`, now, 2600);
    return;
  }
  scene.pendingDragonInteract = false;
  scene.walkPath = [];
  const { Vurozore: wood, Vudadorov: glass } = offeringCost;
  if (scene.dragonStage === "stranger") {
    scene.dragonStage = "met";
    perform(scene, "greet", now, 3400);
    earnXp(scene, XP_FOR_MEETING);
    scene.sfx.play("vault-unlock");
    const wish = `Bring ${wood} Vurozore & ${glass} Vudadorov to share coastal warmth.`;
    say(scene, `${name} greets you with a sea-glass shimmer! ${wish} (+${XP_FOR_MEETING} XP)`, now, 5200);
  } else if (scene.dragonStage === "befriended") {
    celebrate(scene, now, 7500);
    const welcome = "spreads its sea-glass wings and circles Radiroziz Evez to welcome you back!";
    say(scene, `${name} ${welcome}`, now, 4500);
  } else if (inventory.Vurozore >= wood && inventory.Vudadorov >= glass) {
    scene.inventory = {
      ...inventory,
      Vurozore: inventory.Vurozore - wood,
      Vudadorov: inventory.Vudadorov - glass,
    };
    syncBag(scene);
    scene.dragonStage = "befriended";
    celebrate(scene, now, 8000);
    earnXp(scene, rewardXp);
    const joy = "soars joyfully over Radiroziz Evez! You’ve made a lasting friend on the shore.";
    say(scene, `${name} ${joy} (+${rewardXp} XP)`, now, 6200);
  } else {
    perform(scene, "talk", now, 3200);
    const wish = `Gather ${wood} Vurozore & ${glass} Vudadorov from Radiroziz Evez to share warmth.`;
    say(scene, `${name} tilts its head curiously. ${wish}`, now, 4500);
  }
}

function celebrate(scene: PracticeState, now: number, forMs: number): void {
  scene.dragonCelebrateSeq++;
  perform(scene, "happy", now, forMs);
  scene.sfx.play("vault-unlock");
}

function perform(
  scene: PracticeState,
  state: PracticeState["dragonAnimState"],
  now: number,
  forMs: number,
): void {
  scene.dragonAnimState = state;
  scene.dragonAnimUntil = now + forMs;
  report(scene);
}

/** Lets the dragon roam on, unless it is busy with the player, and answers how it looks. */
export function tickDragon(scene: PracticeState, now: number): DragonRenderRecord {
  const stepMs = scene.dragonLastTickMs ? Math.min(LONGEST_STEP_MS, now - scene.dragonLastTickMs) : 0;
  scene.dragonLastTickMs = now;
  const isPerforming = now < scene.dragonAnimUntil;
  if (!isPerforming) scene.dragonRoamClockMs += stepMs;
  const { x, y, moving } = dragonRoamPosition(scene.dragonRoamClockMs);
  scene.dragonPos = { x, y };
  if (scene.pendingDragonInteract) followDragon(scene, now);
  const isFriend = scene.dragonStage === "befriended";
  return {
    id: STARTER_DRAGON.id,
    x,
    y,
    perchX: scene.dragonPerch.x,
    perchY: scene.dragonPerch.y,
    affinity: BOND[scene.dragonStage].affinity,
    state: now < scene.dragonAnimUntil ? scene.dragonAnimState : moving ? "walk" : "idle",
    celebrateSeq: scene.dragonCelebrateSeq,
    label: isFriend ? `${name} · Bonded Meadow Drake` : `${name} · Meadow Drake`,
  };
}

function followDragon(scene: PracticeState, now: number): void {
  const { dragonPos, walkPath } = scene;
  if (distanceTo(scene, dragonPos) <= reachRadius) handleDragonInteract(scene, now);
  else if (walkPath.length > 0) walkPath[walkPath.length - 1] = { x: dragonPos.x, y: dragonPos.y + 44 };
  else scene.pendingDragonInteract = false;
}

/** The island's dragons in sight of the player. */
export function dragonsInSight(scene: PracticeState): NpcRenderRecord[] {
  return STARTER_ISLAND_DRAGONS.flatMap((dragon) => {
    const isStarter = dragon.id === STARTER_DRAGON.id;
    const perch = dragonTerritoryAnchor(dragon);
    const { x, y } = isStarter ? scene.dragonPos : perch;
    if (distanceTo(scene, { x, y }) > SEEN_FROM) return [];
    const { id, slug, kind, name, epithet, maxBondStage, territory } = dragon;
    return [
      {
        ...{ id, slug, kind, name, epithet, x, y, maxBondStage },
        altitudeM: territory.altitudeBandM.min,
        yawRad: 0,
        perchX: perch.x,
        perchY: perch.y,
        state: "perch_survey",
        bondStage: isStarter ? BOND[scene.dragonStage].stage : 0,
        celebrateSeq: isStarter ? scene.dragonCelebrateSeq : 0,
        approachMet: true,
        label: `${name} · ${epithet}`,
      },
    ];
  });
}
