/*
 * Measures how often buildings hide what a player should see in a crowded village. Beside each
 * doorstep two places are tried, and those where nobody can walk are left out. At each place the
 * bearing under test chooses the yaw, lookFrom draws the view, and isSeen judges a point in it:
 * the middle of a planned workshop, or the player. Each share must exceed 55 %.
 */
import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import { type Point, worldOffset } from "@brindova/content/world-geography/units";
import { findOpenSpotNear } from "@brindova/main/scene/buildings/openSpot";
import { bearingOnPlan, bearingTowards } from "@brindova/main/scene/buildings/outlook";
import { drawnThings } from "@brindova/renderer/testing/drawn";
import { walkableNear } from "@brindova/rules/game/collision";
import { turnedFootprint, type WorldStructure } from "@brindova/rules/game/structures";
import { siteCenter } from "@brindova/rules/play/sites";
import { Vector3 } from "three";
import { expect, test } from "vitest";
import { DESK, PHONE, type View, villageOf } from "./village";

const VILLAGE: readonly BuildingTemplateId[] = [
  ...(["CABIN", "WORKSHOP", "CABIN", "FOUNDRY", "BOATHOUSE", "STUDIO_HALL"] as const),
  ...(["COMMUNITY_HALL", "CABIN", "CHART_HOUSE", "BLACKSMITH", "SAWMILL", "MARKET_STORE"] as const),
];
/** From the corner of a building, in world units. */
const BESIDE = 110;
const UNITS_PER_M = 16;

/** Whether no building is drawn before the player's chest, or before what is so far from it. */
function isSeen({ outdoors, eye, drawn, feet }: View, { x: east, y: south } = { x: 0, y: 0 }): boolean {
  const chest = new Vector3(feet.x + east / UNITS_PER_M, feet.y + 1, feet.z + south / UNITS_PER_M);
  // Measured before the projection below, which overwrites the chest with screen coordinates.
  const away = chest.distanceTo(eye.camera.position);
  const { x, y, z } = chest.project(eye.camera);
  // Both axes run from -1 to 1 across the screen, so a point close to the edge counts as unseen. A
  // z above 1 lies outside the camera's depth, as does what is behind it.
  if (Math.abs(x) > 0.95 || Math.abs(y) > 0.8 || z > 1) return false;
  const met = drawnThings(outdoors, eye.camera, drawn.structures)(x, y);
  // Half a metre of slack keeps a wall right at the chest from counting. Lifted buildings hide
  // nothing.
  return !met.some(({ thing, distance }) => distance < away - 0.5 && !outdoors.lifted.has(thing.id));
}

test.each([
  ["a desk", DESK, 1.3],
  ["a phone", PHONE, 0.95],
])("on %s one sees what one plans, and oneself when one is led somewhere", (_, screen, zoom) => {
  const { doorsteps, structures, lookFrom } = villageOf(VILLAGE, 0, screen);
  const size = { width: screen.width, height: screen.height, zoom };
  const seen = { plans: 0, planners: 0, led: 0 };
  let all = 0;
  for (const [index, corner] of doorsteps.entries()) {
    for (const angle of [0.4, 0.4 + Math.PI]) {
      // With an angle of 0.4 this is the corner plus about (149, 91), and with the opposite one
      // the corner plus about (-53, 5).
      const own = {
        x: corner.x + 48 + BESIDE * Math.cos(angle),
        y: corner.y + 48 + BESIDE * Math.sin(angle),
      };
      if (!walkableNear(structures, own)(own)) continue;
      all++;
      const around = { own, structures, screen: size };
      const yaw = index + 2 * angle;
      const isFree = (tile: Point) => !structures.some((other) => isOnWorkshop(tile, other));
      const plan = {
        templateId: "WORKSHOP",
        rotation: 0,
        ...findOpenSpotNear(own, "WORKSHOP", isFree),
      } as const;
      const onPlan = lookFrom(own, bearingOnPlan(around, plan, yaw));
      if (isSeen(onPlan, worldOffset(own, siteCenter(plan)))) seen.plans++;
      if (isSeen(onPlan)) seen.planners++;
      const goal = { x: 2000 * Math.sin(yaw), y: 2000 * Math.cos(yaw) };
      if (isSeen(lookFrom(own, bearingTowards(around, goal)))) seen.led++;
    }
  }
  // In lanes this narrow some places are hidden from everywhere. Least are the plans on a phone, with 60 %.
  for (const [what, count] of Object.entries(seen)) expect(count / all, what).toBeGreaterThan(0.55);
});

function isOnWorkshop({ x, y }: Point, other: WorldStructure): boolean {
  const { width, height } = turnedFootprint(other);
  const own = BUILDING_TEMPLATES.WORKSHOP.footprint;
  // Edges that merely touch do not overlap. The workshop's footprint is taken unturned, which fits
  // the plan's rotation of 0.
  return x < other.x + width && other.x < x + own.width && y < other.y + height && other.y < y + own.height;
}
