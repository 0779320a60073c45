/*
 * Keeps the optional repair state of an encounter: which routes the crew's works open, which
 * stations are on offer and what finishing them does. repairsFor makes the state at the start,
 * repairTargets reads it, and repair returns an encounter with one more station in completed. That
 * list decides what is offered next, stops a station from counting twice and shows when a route is
 * whole.
 */
import {
  REPAIR_ROUTES_VERSION,
  REPAIR_STATIONS,
  repairStationsForRoutes,
} from "@brindova/content/expeditions/observatory-controls";
import type { HeartAbilityName } from "@brindova/content/game/hearts-charts";
import { ok, refuse } from "@brindova/content/result";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Encounter } from "@brindova/protocol/encounter";
import type { GameTarget } from "@brindova/protocol/gameState";
import { type Change, happened } from "./rules";

/** Works in the Observatory's room that only the branches of the crew's own fittings can do. */

type Repair = NonNullable<Encounter["repair"]>;

export function isRepair(id: string): boolean {
  return REPAIR_STATIONS.some((station) => station.id === id);
}

/** Nothing when nobody of the crew has such a branch. */
export function repairsFor(works: readonly string[]): Pick<Encounter, "repair"> {
  const known = new Set(REPAIR_STATIONS.map(({ family, branch }) => `${family}:${branch}`));
  // The Set removes repeats, so two players with Grove:depth open one route, and works without a
  // station here fall away.
  const routes = [...new Set(works)].filter((work) => known.has(work)) as Repair["routes"];
  return routes.length > 0 ? { repair: { version: REPAIR_ROUTES_VERSION, routes, completed: [] } } : {};
}

export function repairTargets({ repair, closed }: Encounter): GameTarget[] {
  if (!repair || closed) return [];
  const { completed } = repair;
  return repairStationsForRoutes(repair)
    .filter(({ id, requires }) => !completed.includes(id) && (!requires || completed.includes(requires)))
    .map(({ id, label, cell, power, family, branch }) => ({
      id,
      label,
      action: "POWER",
      ...cellCenter(cell),
      power: power as HeartAbilityName,
      specialist: { family, branch },
    }));
}

/** With both stations of a branch done, it seats the stabilisers of the next bay. */
export function repair(encounter: Encounter, id: string, now: number): Change {
  const { repair: works, bays } = encounter;
  if (!works || !isRepair(id) || works.completed.includes(id)) return refuse("Nothing happens.");
  const completed = [...works.completed, id];
  const next = { ...encounter, repair: { ...works, completed } };
  // Cuts the last character, so "repair-grove-depth-2" becomes "repair-grove-depth-", which both
  // stations of the route share. This needs ids that end in a single digit.
  const route = id.slice(0, -1);
  const isWhole = completed.filter((done) => done.startsWith(route)).length === 2;
  const index = bays.findIndex(({ operated, braces }) => !operated && !braces.every(Boolean));
  // The station stays recorded in completed even when its route is half done or no bay is left to
  // help.
  if (!isWhole || index < 0) return ok({ encounter: happened(next, "beat", "The repair holds.", now) });
  const helped = bays.map((bay, at) =>
    at === index ? { ...bay, braces: [true, true] as [boolean, boolean], revision: bay.revision + 1 } : bay,
  );
  const word = "The repair steadies the next bay: its stabilisers hold.";
  return ok({ encounter: happened({ ...next, bays: helped }, "success", word, now, index) });
}
