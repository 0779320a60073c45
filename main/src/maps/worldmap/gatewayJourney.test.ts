import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { expect, test } from "vitest";
import { gatewayJourney } from "./gatewayJourney";

const [home, west, , bluffs] = WORLD_WAYGATES;

test.each([
  ["leads from the gateway beside the player to the one beside the goal", [home, west, bluffs], [home, west]],
  ["needs a second gateway", [home], undefined],
])("a journey by gateway %s", (_, found, journey) => {
  const [from, to] = journey ?? [];
  expect(gatewayJourney(home, west, found)).toEqual(journey && { from, to });
});

test("a gateway from which it is still too far to walk is no way there", () => {
  expect(gatewayJourney(home, { x: west.x + 60_000, y: west.y }, [home, west])).toBeUndefined();
});
