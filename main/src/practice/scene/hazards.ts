import { FARM_CRITTER_KINDS, FARM_CRITTERS, type FarmCritter } from "@brindova/content/farming/critters";
import type { PlantedPlot } from "@brindova/content/farming/plots";
import { plotProtection } from "@brindova/content/farming/protection";
import { soilBed } from "@brindova/content/farming/soil";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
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
import { randomUuid } from "../../network/random";
import { LOCAL_PLAYER_ID } from "../types";
import { playerOf, report, say } from "./pack";
import { isOutdoors, PLAYER_ID, type PracticeState } from "./state";
import { stopWalking } from "./steering";

const RAID_EVERY_MS = 6000;
const RAID_LASTS_MS = 36_000;
const MOST_CRITTERS = 3;
const MOST_DAMAGE_PCT = 60;

/** Lets hungry animals come, eat and leave. Times are wall clock. */
export function raidFarm(state: PracticeState, wallMs: number): void {
  if (wallMs - state.lastCritterTick < RAID_EVERY_MS) return;
  state.lastCritterTick = wallMs;
  for (const critter of state.farmCritters.values()) nibble(state, critter, wallMs);
  if (state.farmCritters.size < MOST_CRITTERS) lure(state, wallMs);
}

function nibble(state: PracticeState, critter: FarmCritter, wallMs: number): void {
  const plot = state.farmPlots.get(critter.targetPlotId);
  if (!plot?.cropId || wallMs - critter.spawnedAt > RAID_LASTS_MS) {
    state.farmCritters.delete(critter.id);
    return;
  }
  const isKeptOut = plotProtection(plot.x, plot.y, plot.upgradeTier, state.structures).fullyProtected;
  const doing = isKeptOut ? "blocked_by_fence" : "nibbling";
  state.farmCritters.set(critter.id, { ...critter, state: doing });
  if (isKeptOut) return;
  const eaten = plot.critterDamagePct + FARM_CRITTERS[critter.kind].nibblePctPerTick;
  state.farmPlots.set(plot.structureId, { ...plot, critterDamagePct: Math.min(MOST_DAMAGE_PCT, eaten) });
}

function lure(state: PracticeState, wallMs: number): void {
  const plot = [...state.farmPlots.values()].find((candidate) => isTempting(state, candidate));
  if (!plot) return;
  const kind = FARM_CRITTER_KINDS[state.critterCounter % FARM_CRITTER_KINDS.length];
  state.critterCounter++;
  const id = `local-critter-${state.critterCounter}`;
  const { fenced } = plotProtection(plot.x, plot.y, plot.upgradeTier, state.structures);
  state.farmCritters.set(id, {
    id,
    kind,
    name: FARM_CRITTERS[kind].name,
    targetPlotId: plot.structureId,
    ownerId: LOCAL_PLAYER_ID,
    x: plot.x * TILE_SIZE + 32 + (fenced ? 64 : 20),
    y: plot.y * TILE_SIZE + 32,
    state: fenced ? "blocked_by_fence" : "nibbling",
    spawnedAt: wallMs,
  });
}

function isTempting({ structures, farmCritters }: PracticeState, plot: PlantedPlot): boolean {
  const { structureId, ownerId, cropId, upgradeTier, x, y } = plot;
  if (ownerId !== LOCAL_PLAYER_ID || !cropId || soilBed(upgradeTier).critterProof) return false;
  if (!structures.some(({ id, complete }) => id === structureId && complete)) return false;
  if ([...farmCritters.values()].some(({ targetPlotId }) => targetPlotId === structureId)) return false;
  return !plotProtection(x, y, upgradeTier, structures).scarecrowProtected;
}

/** The player as the creature of the Hollow meets them. */
const asMet = ({ position: { x, y } }: PracticeState) => ({ id: PLAYER_ID, x, y });

/** Keeps the creature of the Hollow alive while the player is near it. `now` is frame time. */
export function tickHollow(state: PracticeState, now: number, wallMs: number): void {
  const { position, structures } = state;
  const isNear = isOutdoors(state) && inCoastalEncounterView(position);
  if (!isNear || structuresNearCoastalEncounter(structures)) {
    state.coastalCombat = null;
    return;
  }
  const wasWindingUp = state.coastalCombat?.creature.state === "windup";
  const bite = (_id: string, damage: number) => sufferBite(state, damage, now);
  state.coastalCombat = tickCoastalEncounter(state.coastalCombat, [asMet(state)], wallMs, randomUuid, bite);
  if (state.coastalCombat.creature.state === "windup" && !wasWindingUp) state.sfx.play("critter-skitter");
}

function sufferBite(state: PracticeState, damage: number, now: number): void {
  const { charStats, recoveredHp } = takeBite(playerOf(state), damage);
  state.charStats = charStats;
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
