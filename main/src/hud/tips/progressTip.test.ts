/*
 * Compares the line progressTip gives with what happens in the game in the same state. The first
 * test builds a new cabin world for each place the player stands, presses the use key there, and
 * sets the tip beside what was sent and said. The second needs no world and passes progressTip a
 * bare state.
 */
import { FIRST_APPARATUS } from "@brindova/content/interiors";
import type { GameState } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { pressUse } from "../../harbour/scene/atHand";
import { playAlone } from "../../harbour/scene/testing/world";
import { DEFAULT_I18N_CONTEXT } from "../../i18n";
import { shoreSnapshot } from "../../scene/testing/shore";
import { progressTip } from "./progressTip";

const { t } = DEFAULT_I18N_CONTEXT;

const use = (id: string) => [["INTERACT_START", { target_id: id }]];

test("in a newcomer's House the use key does what the tip says of it, and leaves only from the mat", () => {
  const exit = { id: "cabin-exit", label: "Step outside", action: "EXIT", x: 128, y: 176 };
  const compass = { id: "tutorial-compass", label: "Compass", action: "RECOVER", ...FIRST_APPARATUS.compass };
  // It comes next, and lies nearer to the door.
  const pedestal = {
    id: "install-compass",
    label: "Pedestal",
    action: "INSTALL",
    ...FIRST_APPARATUS.pedestal,
  };
  // Each call starts from a fresh world, so one press leaves nothing behind for the next.
  const pressAt = (x: number, y: number) => {
    const surface = { kind: "cabin", homeId: "home", floor: 0, x, y } as never;
    const home = shoreSnapshot({
      game: { targets: [compass, pedestal, exit] },
      you: { surface },
      at: { x, y },
    });
    const { state, snapshot, sent, said } = playAlone(home);
    pressUse(state);
    return [progressTip(t, snapshot.game), sent, said];
  };
  const byTap = "Compass · tap the apparatus";
  expect(pressAt(170, 140)).toEqual([`${byTap} or press E`, use("tutorial-compass"), []]);
  // Out of reach the key sends nothing and says the tip's own line instead.
  expect(pressAt(128, 144), "where one comes in").toEqual([byTap, [], [byTap]]);
  // Here the key leaves, so the tip still names the Compass but not the key.
  expect(pressAt(128, 164), "on the mat").toEqual([byTap, use("cabin-exit"), []]);
});

test("whoever comes along in a boat is not asked to sail it", () => {
  const members = [{ accountId: "omar", username: "omar", characterName: "Omar" }];
  // The empty skiff object is enough to count as aboard, and permitted alone decides between the
  // two lines.
  const tipFor = (permitted: boolean) =>
    progressTip(t, {
      you: { skiff: {}, flotillaId: "crew" },
      navigation: { operatorId: "omar", permitted },
      flotillas: [{ id: "crew", members }],
    } as unknown as GameState);
  expect(tipFor(true)).toContain("Sail to the Observatory marker");
  expect(tipFor(false)).toContain("Omar steers");
});
