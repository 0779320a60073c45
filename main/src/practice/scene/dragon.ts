import { dragonRoamPosition, dragonTerritoryAnchor } from "@brindova/content/dragon-roaming";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { type DragonStage, type DragonVisit, visitStarterDragon } from "@brindova/rules/play/starter-dragon";
import type { DragonRenderRecord, NpcRenderRecord } from "../../engine3d/renderState";
import { settle } from "./actions/apply";
import { distanceTo } from "./nearby";
import { playerOf, say } from "./pack";
import type { PracticeState } from "./state";
import { planWalk, walkAlong } from "./steering";

/** The friendly dragon behind the cove. `now` is the page's own clock. */

const LONGEST_STEP_MS = 250;
const SEEN_FROM = 3800;
/** Of a friend who comes back. */
const WELCOME_MS = 7500;
const MOOD_MS = { greet: 3400, talk: 3200, happy: 8000 } satisfies Record<DragonVisit["mood"], number>;
const BOND: Readonly<Record<DragonStage, { stage: number; affinity: number }>> = {
  stranger: { stage: 0, affinity: 0.25 },
  met: { stage: 1, affinity: 0.55 },
  befriended: { stage: 2, affinity: 1 },
};

const { name, reachRadius } = STARTER_DRAGON;

export function handleDragonInteract(scene: PracticeState, now: number): void {
  const { dragonPos } = scene;
  scene.visitsDragon = false;
  if (distanceTo(scene, dragonPos) > reachRadius) {
    walkAlong(scene, [{ x: dragonPos.x, y: dragonPos.y + 48 }]);
    scene.pendingDragonInteract = true;
    say(scene, `Walking over to greet ${name}...`, now, 2600);
    return;
  }
  stopBeforeDragon(scene);
  const visit = visitStarterDragon(playerOf(scene), scene.dragonStage);
  if (!settle(scene, visit, now)) return;
  const isWelcome = scene.dragonStage === "befriended";
  scene.dragonStage = visit.stage;
  scene.dragonAnimState = visit.mood;
  scene.dragonAnimUntil = now + (isWelcome ? WELCOME_MS : MOOD_MS[visit.mood]);
  if (visit.mood === "happy") scene.dragonCelebrateSeq++;
}

/** Leads to the dragon, and leaves the greeting to the player. */
export function visitDragon(scene: PracticeState): void {
  scene.visitsDragon = true;
  if (distanceTo(scene, scene.dragonPos) <= reachRadius) stopBeforeDragon(scene);
  else scene.pendingDragonInteract = true;
}

function stopBeforeDragon(scene: PracticeState): void {
  const { control, dragonPos, position } = scene;
  scene.pendingDragonInteract = false;
  scene.walkPath = [];
  control.lookTowards = { x: dragonPos.x - position.x, y: dragonPos.y - position.y };
}

/** Lets the dragon roam on, unless it is busy with the player, and answers how it looks. */
export function tickDragon(scene: PracticeState, now: number): DragonRenderRecord {
  const stepMs = scene.dragonLastTickMs ? Math.min(LONGEST_STEP_MS, now - scene.dragonLastTickMs) : 0;
  scene.dragonLastTickMs = now;
  const isPerforming = now < scene.dragonAnimUntil;
  // Whoever was led to it can greet it at leisure.
  const isWaiting = scene.visitsDragon && distanceTo(scene, scene.dragonPos) <= reachRadius;
  if (!isPerforming && !isWaiting) scene.dragonRoamClockMs += stepMs;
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
    state: now < scene.dragonAnimUntil ? scene.dragonAnimState : moving && !isWaiting ? "walk" : "idle",
    celebrateSeq: scene.dragonCelebrateSeq,
    label: isFriend ? `${name} · Bonded Meadow Drake` : `${name} · Meadow Drake`,
  };
}

function followDragon(scene: PracticeState, now: number): void {
  const { dragonPos, walkPath } = scene;
  const goal = { x: dragonPos.x, y: dragonPos.y + 44 };
  if (distanceTo(scene, dragonPos) <= reachRadius) {
    if (scene.visitsDragon) visitDragon(scene);
    else handleDragonInteract(scene, now);
  } else if (walkPath.length > 0) walkPath[walkPath.length - 1] = goal;
  else {
    // It roamed on behind something that bars the straight way.
    const path = planWalk(scene, goal);
    walkAlong(scene, path ?? []);
    scene.pendingDragonInteract = Boolean(path?.length);
  }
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
        id,
        slug,
        kind,
        name,
        epithet,
        x,
        y,
        maxBondStage,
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
