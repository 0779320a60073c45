import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { FollowCamera } from "@brindova/main/engine3d/followCamera";
import { keepInView } from "@brindova/main/scene/buildings/outlook";
import { drawnThings } from "@brindova/renderer/testing/drawn";
import { walkableNear } from "@brindova/rules/game/collision";
import { Vector3 } from "three";
import { expect, test } from "vitest";
import { type View, villageOf } from "./village";

const VILLAGE: readonly BuildingTemplateId[] = [
  ...(["CABIN", "WORKSHOP", "CABIN", "FOUNDRY", "BOATHOUSE", "STUDIO_HALL"] as const),
  ...(["COMMUNITY_HALL", "CABIN", "CHART_HOUSE", "BLACKSMITH", "SAWMILL", "MARKET_STORE"] as const),
];
const SIDES = 6;
/** From the corner of a building, in world units. */
const BESIDE = 110;
const STEPS = 50;
const STEP = 5;
const FRAME_S = 0.04;

/** Whether no building is drawn before the player's chest. */
function isSeen({ outdoors, eye, drawn, feet }: View): boolean {
  const chest = new Vector3(feet.x, feet.y + 1, feet.z);
  const away = chest.distanceTo(eye.camera.position);
  const { x, y } = chest.project(eye.camera);
  const met = drawnThings(outdoors, eye.camera, drawn.structures)(x, y);
  return !met.some(({ thing, distance }) => distance < away - 0.5 && !outdoors.lifted.has(thing.id));
}

test("whoever walks through a village is seen where they stop", () => {
  const { doorsteps, structures, lookFrom } = villageOf(VILLAGE, 0);
  const stops = doorsteps.flatMap((corner, building) =>
    Array.from({ length: SIDES }, (_, side) => {
      const angle = (side * 2 * Math.PI) / SIDES;
      const place = {
        x: corner.x + 48 + BESIDE * Math.cos(angle),
        y: corner.y + 48 + BESIDE * Math.sin(angle),
      };
      return { place, heading: 3 * angle + building };
    }).filter(({ place }) => walkableNear(structures, place)(place)),
  );
  const seen = stops.filter(({ place, heading }) => {
    const followCamera = new FollowCamera();
    const degrees = (heading * 180) / Math.PI;
    for (let left = STEPS; left >= -STEPS; left--) {
      const back = STEP * Math.max(0, left);
      const own = { x: place.x - back * Math.sin(heading), y: place.y - back * Math.cos(heading) };
      keepInView({ followCamera }, own, structures);
      followCamera.track("me", degrees, left > 0, false, FRAME_S);
    }
    return isSeen(lookFrom(place, followCamera.yaw, followCamera.tilt));
  });
  expect(stops.length).toBeGreaterThan(40);
  // Measured are 96 %, and 46 % where the view only swings behind people.
  expect(seen.length / stops.length).toBeGreaterThan(0.92);
});
