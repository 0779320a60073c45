/*
 * Renders the farm tab to static markup and checks which place the harvest button names. The two
 * cases differ by a single stored item, so together they pin down the exact point at which the
 * silo no longer counts as having room.
 */
import type { FarmPlot } from "@brindova/content/farming/plots";
import { createEmptyBag } from "@brindova/rules/inventory/normalize";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { type FarmGroup, type Goods, GoodsContext } from "../goods";
import { FarmTab } from "./FarmTab";

const RIPE = { structureId: "bed", ownerId: "me", cropId: "SEA_OAT", stage: "ready", expectedYield: 3 };

test.each([
  ["the silo, with room for its seeds", 445, "→ Silo"],
  ["the pack, where the silo has no room for all", 446, "→ Pack"],
])("a harvest goes to %s", (_, stored, place) => {
  // No focusPlotId is given, so the locked plots view falls back to all own plots and still shows
  // this bed. Its ownerId equals the youId in the context below, which makes it an own plot.
  const farm = {
    farmPlots: [{ ...RIPE, upgradeTier: "NONE", growthPercent: 100, critterDamagePct: 0 } as FarmPlot],
    farmBuildings: [{ templateId: "FARM_SILO", x: 0, y: 0 }],
    farmSilo: { counts: { FARM_FLOUR: stored } },
  } as unknown as FarmGroup;
  const shown = renderToStaticMarkup(
    <GoodsContext value={{ bag: createEmptyBag(), youId: "me" } as Goods}>
      <FarmTab farm={farm} lockedView="plots" />
    </GoodsContext>,
  );
  expect(shown).toContain(place);
});
