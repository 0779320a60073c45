/*
 * Plays the outdoor animals against the practice state: raids on the farm, the nibbler of the
 * Hollow, its bites and the player's swats. The rules modules decide what happens; the code here
 * hands them parts of the state, writes their answers back and adds sounds and messages. Raids
 * keep their own pace by the wall clock. The encounter lives in state.coastalCombat, so tickHollow
 * has to run near the den before coastalView has anything to show or swatCoastalNpc anything to
 * hit.
 */
import type { PlantedPlot } from "@brindova/content/farming/plots";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import {
  type CoastalEncounterView,
  coastalEncounterView,
  inCoastalEncounterView,
  structuresNearCoastalEncounter,
  swatAtDen,
  tickCoastalEncounter,
} from "@brindova/rules/creatures/coastal";
import { SWAT_REFUSALS } from "@brindova/rules/creatures/swat";
import { takeBite } from "@brindova/rules/play/bites";
import { RAID_EVERY_MS, raidFarm as raid } from "@brindova/rules/play/raids";
import { randomUuid } from "../../network/random";
import { LOCAL_PLAYER_ID } from "../types";
import { playerOf, report, say } from "./pack";
import { isOutdoors, PLAYER_ID, type PracticeState } from "./state";
import { stopWalking } from "./steering";

/** Lets hungry animals come, eat and leave. Times are wall clock. */
export function raidFarm(state: PracticeState, wallMs: number): void {
  if (wallMs < state.lastCritterTick) followClockBack(state, wallMs);
  // After a clock set back both times are equal here, so the wait for the next raid starts over
  // from the earlier time.
  if (wallMs - state.lastCritterTick < RAID_EVERY_MS) return;
  state.lastCritterTick = wallMs;
  const { farmCritters, critterCounter, structures } = state;
  const farm = { critters: [...farmCritters.values()], plots: ownPlots(state), visits: critterCounter };
  const { critters, plots, visits } = raid(farm, structures, wallMs);
  state.critterCounter = visits;
  for (const plot of plots) state.farmPlots.set(plot.structureId, plot);
  // An animal already on the farm keeps its id. A newcomer gets one built from the visit count the
  // raid has just answered.
  const called = critters.map((critter) =>
    farmCritters.has(critter.id) ? critter : { ...critter, id: `local-critter-${visits}` },
  );
  // The map is replaced as a whole, so an animal the raid no longer lists is gone.
  state.farmCritters = new Map(called.map((critter) => [critter.id, critter]));
}

/** No crop waits until it is as late again as when it was sown. */
function followClockBack(state: PracticeState, wallMs: number): void {
  state.lastCritterTick = wallMs;
  for (const [id, plot] of state.farmPlots) {
    // With the clock back at 9:00, a crop sown at 10:00 becomes sown at 9:00, and one sown at 8:00
    // stays as it was.
    state.farmPlots.set(id, { ...plot, plantedAt: Math.min(plot.plantedAt, wallMs) });
  }
}

/** The neighbour's bed is left alone. */
function ownPlots({ farmPlots, structures }: PracticeState): PlantedPlot[] {
  const finished = new Set(structures.filter(({ complete }) => complete).map(({ id }) => id));
  return [...farmPlots.values()].filter(
    ({ ownerId, structureId }) => ownerId === LOCAL_PLAYER_ID && finished.has(structureId),
  );
}

/** The player as the creature of the Hollow meets them. */
const asMet = ({ position: { x, y } }: PracticeState) => ({ id: PLAYER_ID, x, y });

/** Keeps the creature of the Hollow alive while the player is near it. `now` is frame time. */
export function tickHollow(state: PracticeState, now: number, wallMs: number): void {
  const { position, structures } = state;
  const isNear = isOutdoors(state) && inCoastalEncounterView(position);
  // Once the player is away or something stands too near, the encounter is dropped, and the next
  // tick close by starts from null.
  if (!isNear || structuresNearCoastalEncounter(structures)) {
    state.coastalCombat = null;
    return;
  }
  // Read before the tick replaces the encounter, so that the sound comes once, on the tick in
  // which the windup begins.
  const wasWindingUp = state.coastalCombat?.creature.state === "windup";
  const bite = (_id: string, damage: number) => sufferBite(state, damage, now);
  state.coastalCombat = tickCoastalEncounter(state.coastalCombat, [asMet(state)], wallMs, randomUuid, bite);
  if (state.coastalCombat.creature.state === "windup" && !wasWindingUp) state.sfx.play("critter-skitter");
}

function sufferBite(state: PracticeState, damage: number, now: number): void {
  const { charStats, recoveredHp } = takeBite(playerOf(state), damage);
  state.charStats = charStats;
  // Without recoveredHp the player stays where they were bitten. With it they are set down at the
  // safe spot.
  if (recoveredHp === undefined) {
    say(state, `Hollow Nibbler bit you for ${damage} HP.`, now, 2500);
    return;
  }
  state.position = { x: NIBBLER_HOLLOW.safe.x, y: NIBBLER_HOLLOW.safe.y };
  stopWalking(state);
  say(state, "You recovered at the Hollow trail with your gear and pack intact.", now, 6000);
}

export function coastalView(state: PracticeState, wallMs: number) {
  const { coastalCombat } = state;
  if (!isOutdoors(state) || !coastalCombat) return undefined;
  return coastalEncounterView(coastalCombat, asMet(state), wallMs) satisfies CoastalEncounterView;
}

export function swatCoastalNpc(state: PracticeState, now: number, wallMs: number): void {
  const { coastalCombat: encounter, bag } = state;
  if (!encounter?.members.has(PLAYER_ID) || !isOutdoors(state)) {
    say(state, "Follow the trail past the cairns to swat the nibbler.", now, 2000);
    return;
  }
  const swat = swatAtDen(encounter, asMet(state), randomUuid(), wallMs, bag.equipment.mainhand?.itemId);
  if (!swat.ok) {
    say(state, SWAT_REFUSALS[swat.reason], now, 1800);
    return;
  }
  state.sfx.play("critter-swat");
  report(state);
}
