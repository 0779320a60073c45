/*
 * Tests the credits of a finished work through its routes: who is named, who may put a design on
 * it, and how the history is paged. Each test starts from a Chart House that Kai owns and that
 * holds a Frame made by Mara, so that maker and installer are different people. Answers are
 * checked against the protocol's schemas as well as for their content.
 */
import { fits } from "@brindova/protocol/faults";
import type { CraftCreditsResult, CraftHistoryPage } from "@brindova/protocol/rest/credits";
import { CraftCreditsResultSchema, CraftHistoryPageSchema } from "@brindova/protocol/rest/credits";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ask, emptyWorld, join } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { HEAD_START, raise } from "../headStart";
import { SUBJECTS } from "../index";
import { partsOf, shapeNewest } from "../parts/parts";

// Only the date is faked, so timers and promises run as usual. As it stands still, works finished
// in one test can share a time.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

/** Kai fits a Chart House with a Frame that Mara made. */
function chartHouse() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const [mara, kai] = [join(world, "mara"), join(world, "kai")];
  shapeNewest(mara, "FRAME", 1, { finish: "moss", makerId: mara.account.id });
  const parts = partsOf(mara).filter(({ makerId }) => makerId);
  // The site is set back to unfinished with Mara's part in it, so that finishing it writes both
  // histories.
  const site = world.rebuild(raise(world, kai, "CHART_HOUSE")!, { complete: false, parts });
  return { world, mara, kai, house: world.finish(site) };
}

function creditsAt(world: World, player: LivePlayer, id: string): CraftCreditsResult {
  const result = ask<CraftCreditsResult>(world, player, `GET /v1/craft/credits/${id}`);
  expect(fits(CraftCreditsResultSchema, result)).toBe(true);
  return result;
}

test("a finished Chart House tells who prepared and fitted it, and nobody who does not want that", () => {
  const { world, mara, kai, house } = chartHouse();
  // Mara doesn't own the house, so the answer has no design choices for her.
  expect(creditsAt(world, mara, house.id)).toEqual({
    credits: [
      { kind: "maker", name: "mara", itemId: "FRAME" },
      { kind: "installer", name: "kai" },
    ],
  });
  const history = ask<CraftHistoryPage>(world, mara, "GET /v1/craft/history");
  expect(fits(CraftHistoryPageSchema, history)).toBe(true);
  expect(history.work).toMatchObject([{ kind: "prepared", itemId: "FRAME", finish: "moss" }]);
  ask(world, mara, "PUT /v1/craft/privacy", { showCredits: false });
  // Names are looked up on reading, so her wish also covers a work that was finished before.
  expect(creditsAt(world, kai, house.id).credits).toEqual([{ kind: "installer", name: "kai" }]);
});

test("only its owner puts a design on it, and only a published one of their own", () => {
  const { world, mara, kai, house } = chartHouse();
  const [product] = world.record.studio.products;
  const mark = { productId: product.id, version: product.editions.at(-1)!.version };
  const apply = (player: LivePlayer) => () =>
    ask<CraftCreditsResult>(world, player, `PUT /v1/craft/credits/${house.id}/mark`, { mark });
  // Kai owns the house but not yet the product, so the design is what fails here. Mara fails below
  // on the ownership of the house, which is checked first.
  expect(apply(kai)).toThrow("no longer published");
  product.ownerId = kai.account.id;
  expect(apply(mara)).toThrow("Only the owner");
  expect(apply(kai)()).toMatchObject({ mark, canRemoveMark: true, markChoices: [{ productId: product.id }] });
  expect(creditsAt(world, mara, house.id).credits.at(-1)).toEqual({ kind: "licensor", name: "kai" });
});

test("an older page follows the last that was shown", () => {
  const { world, kai, house } = chartHouse();
  // With the one from chartHouse, Kai has 31 entries: a page of 24 and a page of 7.
  for (let count = 0; count < 30; count++) world.finish(house);
  const first = ask<CraftHistoryPage>(world, kai, "GET /v1/craft/history");
  const query = encodeURIComponent(first.before!);
  const second = ask<CraftHistoryPage>(world, kai, `GET /v1/craft/history?before=${query}`);
  expect([first.work.length, second.work.length, second.before]).toEqual([24, 7, undefined]);
});
