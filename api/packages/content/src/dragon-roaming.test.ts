/*
 * Checks the starter dragon's walk and the search for territories on the real terrain. The walk's
 * timetable is worked out a second time here from the waypoints, so a change of speed, pause or
 * easing in the module shows up as a difference.
 */
import { expect, test } from "vitest";
import {
  dragonRoamPosition,
  dragonRoamWaypoints,
  dragonTerritoryAccepts,
  dragonTerritoryAnchor,
} from "./dragon-roaming";
import { dragonById, STARTER_ISLAND_DRAGONS } from "./dragons/roster";
import { STARTER_DRAGON } from "./dragons/starter-dragon";
import { DRIFTLINE_COVE } from "./open-land";
import { signedCoastDistance } from "./world-geography/coast";

/**
 * The module keeps its own pause private, so this copy has to change along with it.
 */
const PAUSE_MS = 4500;

test("the starter dragon walks a loop over dry meadow", () => {
  const points = dragonRoamWaypoints();
  expect(points.length).toBeGreaterThan(4);
  for (const { x, y } of points) {
    expect(signedCoastDistance(x, y)).toBeGreaterThanOrEqual(STARTER_DRAGON.minInlandCoastDist);
    expect(Math.hypot(x - points[0].x, y - points[0].y)).toBeLessThanOrEqual(STARTER_DRAGON.roamRadius);
  }
});

test("its place depends on the clock alone, and it eases in and out of every leg", () => {
  const points = dragonRoamWaypoints();
  const [home, first] = points;
  // The modulo closes the loop, so the last time is that of the way home.
  const walkMs = points.map(({ x, y }, index) => {
    const next = points[(index + 1) % points.length];
    return Math.max(1500, Math.round((Math.hypot(next.x - x, next.y - y) / 54) * 1000));
  });
  const period = walkMs.reduce((sum, ms) => sum + ms + PAUSE_MS, 0);
  const yawRad = Math.atan2(first.x - home.x, first.y - home.y);
  expect(dragonRoamPosition(0)).toEqual({ x: home.x, y: home.y, moving: true, yawRad });
  // A quarter of the time gives 0.25 × 0.25 × (3 − 0.5) = 0.15625 of the way.
  expect(dragonRoamPosition(walkMs[0] / 4).x).toBeCloseTo(home.x + (first.x - home.x) * 0.15625, 6);
  expect(dragonRoamPosition(walkMs[0] + 1)).toEqual({ x: first.x, y: first.y, moving: false, yawRad });
  expect(dragonRoamPosition(1234 - period)).toEqual(dragonRoamPosition(1234));
  // One millisecond before zero falls into the last pause, which is spent at home.
  expect(dragonRoamPosition(-1)).toMatchObject({ x: home.x, y: home.y, moving: false });
});

test("every dragon of the roster has a territory that suits it", () => {
  for (const dragon of STARTER_ISLAND_DRAGONS) {
    expect(dragonTerritoryAccepts(dragon, dragonTerritoryAnchor(dragon)), dragon.name).toBe(true);
  }
  expect(dragonById("windvane-headland")?.audio.moveSfx).toBe("dragons/windvane/wind_rush");
});

test("a territory at sea moves to the nearest ring of land, or stays where it was wished", () => {
  const [tideglow] = STARTER_ISLAND_DRAGONS;
  // Anchors are cached by id, so each variant needs an id of its own.
  const wishedAt = (id: string, dy: number) => ({
    ...tideglow,
    id,
    territory: { ...tideglow.territory, anchorOffset: { dx: 0, dy }, minCoastDistWu: 20 },
  });
  const beached = wishedAt("beached", -1100);
  expect(dragonTerritoryAccepts(beached, dragonTerritoryAnchor(beached))).toBe(true);
  // The rings end 608 units from the wished place, which is too near to find land from here.
  expect(dragonTerritoryAnchor(wishedAt("drowned", -4000))).toEqual({
    x: DRIFTLINE_COVE.x,
    y: DRIFTLINE_COVE.y - 4000,
  });
});
