import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { expect, test } from "vitest";
import { cavesToWalkTo } from "./cavesToWalkTo";
import { hostNear } from "./gatewayJourney";
import { cavePin } from "./pins";
import { normaliseMapView } from "./view";

const [driftline, gullsreach, burrows, far] = SEA_CAVE_ENTRANCES;
const villager = { x: driftline.x, y: driftline.y + 500 };
const view = normaliseMapView({
  width: 1280,
  height: 800,
  spanX: WORLD_DIMENSIONS.width / 4,
  centerX: driftline.x,
  centerY: driftline.y,
});

test.each([
  [
    "the mark that the caves of the village share",
    cavePin(driftline, villager),
    villager,
    [gullsreach, burrows],
  ],
  ["a cave that is too far", cavePin(far, villager), villager, [driftline, gullsreach, burrows]],
  ["the same from where no cave is near", cavePin(far, villager), { x: far.x + 90_000, y: far.y }, []],
])("whoever presses %s is led to the caves within a walk", (_, pin, player, caves) => {
  expect(new Set(cavesToWalkTo(pin, view, player))).toEqual(new Set(caves));
});

test("a far place is reached through whoever is near it and can be visited", () => {
  const near = { id: "near", x: far.x + 900, y: far.y, canVisit: true };
  const shy = { id: "shy", x: far.x, y: far.y, canVisit: false };
  const away = { id: "away", ...villager, canVisit: true };
  expect(hostNear(far, [away, shy, near])).toBe(near);
  expect(hostNear(far, [away, shy])).toBeUndefined();
  const mate = { ...shy, inWing: true };
  expect(hostNear(far, [away, mate])).toBe(mate);
});
