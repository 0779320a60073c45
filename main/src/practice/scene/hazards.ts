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
import { isOutdoors, type PracticeState } from "./state";
import { stopWalking } from "./steering";

const RAID_EVERY_MS = 6000;
const RAID_LASTS_MS = 36_000;
const MOST_CRITTERS = 3;
const MOST_DAMAGE_PCT = 60;

/** Lets hungry animals come, eat and leave. Times are wall clock. */
export function raidFarm(scene: PracticeState, wallMs: number): void {
  if (wallMs - scene.lastCritterTick < RAID_EVERY_MS) return;
  scene.lastCritterTick = wallMs;
  for (const critter of scene.farmCritters.values()) nibble(scene, critter, wallMs);
  if (scene.farmCritters.size < MOST_CRITTERS) lure(scene, wallMs);
}

function nibble(scene: PracticeState, critter: FarmCritter, wallMs: number): void {
  const plot = scene.farmPlots.get(critter.targetPlotId);
  if (!plot?.cropId || wallMs - critter.spawnedAt > RAID_LASTS_MS) {
    scene.farmCritters.delete(critter.id);
    return;
  }
  const isKeptOut = plotProtection(plot.x, plot.y, plot.upgradeTier, scene.structures).fullyProtected;
  const state = isKeptOut ? "blocked_by_fence" : "nibbling";
  scene.farmCritters.set(critter.id, { ...critter, state });
  if (isKeptOut) return;
  const eaten = plot.critterDamagePct + FARM_CRITTERS[critter.kind].nibblePctPerTick;
  scene.farmPlots.set(plot.structureId, { ...plot, critterDamagePct: Math.min(MOST_DAMAGE_PCT, eaten) });
}

function lure(scene: PracticeState, wallMs: number): void {
  const plot = [...scene.farmPlots.values()].find((candidate) => isTempting(scene, candidate));
  if (!plot) return;
  const kind = FARM_CRITTER_KINDS[scene.critterCounter % FARM_CRITTER_KINDS.length];
  scene.critterCounter++;
  const id = `local-critter-${scene.critterCounter}`;
  const { fenced } = plotProtection(plot.x, plot.y, plot.upgradeTier, scene.structures);
  scene.farmCritters.set(id, {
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

/** Keeps the creature of the Hollow alive while the player is near it. `now` is frame time. */
export function tickHollow(scene: PracticeState, now: number, wallMs: number): void {
  const { position, structures } = scene;
  const isNear = isOutdoors(scene) && inCoastalEncounterView(position);
  if (!isNear || structuresNearCoastalEncounter(structures)) {
    scene.coastalCombat = null;
    return;
  }
  const wasWindingUp = scene.coastalCombat?.creature.state === "windup";
  const player = { id: "player", x: position.x, y: position.y };
  const bite = (_id: string, damage: number) => sufferBite(scene, damage, now);
  scene.coastalCombat = tickCoastalEncounter(scene.coastalCombat, [player], wallMs, randomUuid, bite);
  if (scene.coastalCombat.creature.state === "windup" && !wasWindingUp) scene.sfx.play("critter-skitter");
}

function sufferBite(scene: PracticeState, damage: number, now: number): void {
  const { charStats, recoveredHp } = takeBite(playerOf(scene), damage);
  scene.charStats = charStats;
  if (recoveredHp === undefined) {
    say(scene, `Hollow Nibbler bit you for ${damage} HP.`, now, 2500);
    return;
  }
  scene.position = { x: NIBBLER_HOLLOW.safe.x, y: NIBBLER_HOLLOW.safe.y };
  stopWalking(scene);
  say(scene, "You recovered at the Hollow trail with your gear and pack intact.", now, 6000);
}

export function coastalView(scene: PracticeState, wallMs: number) {
  const { coastalCombat, position } = scene;
  if (!isOutdoors(scene) || !coastalCombat) return undefined;
  const player = { id: "player", x: position.x, y: position.y };
  return coastalEncounterView(coastalCombat, player, wallMs) satisfies CoastalEncounterView;
}

export function swatCoastalNpc(scene: PracticeState, now: number, wallMs: number): void {
  const { coastalCombat: encounter, position, bag } = scene;
  if (!encounter?.members.has("player") || !isOutdoors(scene)) {
    say(scene, "Follow the trail past the cairns to swat the nibbler.", now, 2000);
    return;
  }
  const player = { id: "player", x: position.x, y: position.y };
  const swat = swatAtDen(encounter, player, randomUuid(), wallMs, bag.equipment.mainhand?.itemId);
  if (!swat.ok) {
    say(scene, SWAT_REFUSALS[swat.reason], now, 1800);
    return;
  }
  scene.sfx.play("critter-swat");
  report(scene);
}
