/*
 * Runs the starter dragon from one tick to the next and lists the island's dragons for drawing.
 * Every tick moves a roam clock on, works out the dragon's place from it and stores that place in
 * the state, where greeting, following and the list of visible dragons read it. A greeting from
 * too far away becomes a walk with a pending goal; later ticks bend that walk towards the moving
 * dragon and greet again once it is in reach. A settled visit sets the bond stage and a timed
 * mood, and the roam clock stands still while the mood lasts.
 */
import { dragonRoamPosition, dragonTerritoryAnchor } from "@brindova/content/dragon-roaming";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { type DragonStage, type DragonVisit, visitStarterDragon } from "@brindova/rules/play/starter-dragon";
import type { DragonRenderRecord, NpcRenderRecord } from "../../engine3d/renderState";
import { settle } from "./actions/apply";
import { distanceTo } from "./nearby";
import { playerOf, say } from "./pack";
import type { PracticeState } from "./state";
import { stopWalking, walkAlong } from "./steering";

/** The friendly dragon behind the cove. `now` is the page's own clock. */

const LONGEST_STEP_MS = 250;
const SEEN_FROM = 3800;
/** Of a friend who comes back. */
const WELCOME_MS = 7500;
/**
 * The `satisfies` check makes a mood without a duration a compile error.
 */
const MOOD_MS = { greet: 3400, talk: 3200, happy: 8000 } satisfies Record<DragonVisit["mood"], number>;
/**
 * One row per stage feeds both records: `affinity` goes into the one from tickDragon, `stage` into
 * those from dragonsInSight.
 */
const BOND: Readonly<Record<DragonStage, { stage: number; affinity: number }>> = {
  stranger: { stage: 0, affinity: 0.25 },
  met: { stage: 1, affinity: 0.55 },
  befriended: { stage: 2, affinity: 1 },
};

const { name, reachRadius } = STARTER_DRAGON;

/**
 * Called for a direct greeting and again by followDragon on arrival, so it must cope with a player
 * near or far.
 */
export function handleDragonInteract(state: PracticeState, now: number): void {
  const { dragonPos } = state;
  if (distanceTo(state, dragonPos) > reachRadius) {
    walkAlong(state, [{ x: dragonPos.x, y: dragonPos.y + 48 }], { pendingDragonInteract: true });
    say(state, `Walking over to greet ${name}...`, now, 2600);
    return;
  }
  stopWalking(state);
  const visit = visitStarterDragon(playerOf(state), state.dragonStage);
  // A visit that does not settle leaves stage, mood and celebration count as they were.
  if (!settle(state, visit, now)) return;
  // Read before the stage is overwritten. A visit that only now reaches "befriended" lasts as long
  // as its mood, 8000 ms for "happy", while one that began there lasts 7500 ms.
  const isWelcome = state.dragonStage === "befriended";
  state.dragonStage = visit.stage;
  state.dragonAnimState = visit.mood;
  state.dragonAnimUntil = now + (isWelcome ? WELCOME_MS : MOOD_MS[visit.mood]);
  // A count rather than a flag, so two happy visits in a row still give two different values.
  if (visit.mood === "happy") state.dragonCelebrateSeq++;
}

/** Lets the dragon roam on, unless it is busy with the player, and answers how it looks. */
export function tickDragon(state: PracticeState, now: number): DragonRenderRecord {
  // The first tick has nothing to measure from and adds 0. A gap of 4000 ms, as after a paused
  // page, adds only 250, so the dragon does not leap along its route.
  const stepMs = state.dragonLastTickMs ? Math.min(LONGEST_STEP_MS, now - state.dragonLastTickMs) : 0;
  state.dragonLastTickMs = now;
  const isPerforming = now < state.dragonAnimUntil;
  // Holding the clock keeps the dragon in place during a mood and lets it go on from the same spot
  // afterwards.
  if (!isPerforming) state.dragonRoamClockMs += stepMs;
  const { x, y, moving } = dragonRoamPosition(state.dragonRoamClockMs);
  state.dragonPos = { x, y };
  // Comes after the new position is stored, so reach is measured to where the dragon is now, and
  // before the record is built, because a greeting here can change stage, mood and end time. That
  // is why the record compares `now` with the end time again instead of using `isPerforming`.
  if (state.goal?.pendingDragonInteract) followDragon(state, now);
  const isFriend = state.dragonStage === "befriended";
  return {
    id: STARTER_DRAGON.id,
    x,
    y,
    perchX: state.dragonPerch.x,
    perchY: state.dragonPerch.y,
    affinity: BOND[state.dragonStage].affinity,
    state: now < state.dragonAnimUntil ? state.dragonAnimState : moving ? "walk" : "idle",
    celebrateSeq: state.dragonCelebrateSeq,
    label: isFriend ? `${name} · Bonded Meadow Drake` : `${name} · Meadow Drake`,
  };
}

/**
 * Moves only the last waypoint, in place: with the dragon at (500, 300) the walk now ends at (500,
 * 344). When the path has run out and the dragon is still beyond reach, the goal is dropped.
 */
function followDragon(state: PracticeState, now: number): void {
  const { dragonPos, walkPath } = state;
  if (distanceTo(state, dragonPos) <= reachRadius) handleDragonInteract(state, now);
  else if (walkPath.length > 0) walkPath[walkPath.length - 1] = { x: dragonPos.x, y: dragonPos.y + 44 };
  else state.goal = null;
}

/** The island's dragons in sight of the player. */
export function dragonsInSight(state: PracticeState): NpcRenderRecord[] {
  return STARTER_ISLAND_DRAGONS.flatMap((dragon) => {
    const isStarter = dragon.id === STARTER_DRAGON.id;
    const perch = dragonTerritoryAnchor(dragon);
    // Only the starter dragon has a live position, so its distance is measured from there; the
    // others count as being at their perch.
    const { x, y } = isStarter ? state.dragonPos : perch;
    if (distanceTo(state, { x, y }) > SEEN_FROM) return [];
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
        bondStage: isStarter ? BOND[state.dragonStage].stage : 0,
        celebrateSeq: isStarter ? state.dragonCelebrateSeq : 0,
        approachMet: true,
      },
    ];
  });
}
