/*
 * Plays one shared building project in two browser pages against a running town, with mira as the
 * owner and tom as her helper. The project is opened directly in the server's world, after which
 * supplying, inviting, fitting and finishing go through buttons on the pages. The steps build on
 * each other: mira supplies the first part and invites tom, he accepts and fits it, she does the
 * other two, and the finished house must then name him in its credits.
 */
import { homeDoorPoint } from "@brindova/content/game/home-island";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { newSite } from "@brindova/rules/play/sites";
import { PROJECTS } from "@brindova/server/subjects/projects/index";
import { type LivePlayer, relocate } from "@brindova/server/world/players";
import type { World } from "@brindova/server/world/World";
import type { Page } from "playwright-core";
import { test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { drawRarely, newcomer, startTown } from "./town";

const open = useBrowser();

/** Plans a Chart House near its owner, and gives where one stands before it. */
function planChartHouse(world: World, owner: LivePlayer): Point {
  const [column, row] = [owner.record.position.x, owner.record.position.y].map((at) =>
    Math.floor(at / TILE_SIZE),
  );
  // The 900 steps cover a square of 30 by 30 tiles around the owner once, row by row. Step 0 tries
  // 15 tiles left and 15 up, step 31 tries 14 left and 14 up, and the last one 14 right and 14
  // down.
  for (let step = 0; step < 900; step++) {
    const place = { x: column + (step % 30) - 15, y: row + Math.floor(step / 30) - 15 };
    const site = { ...place, rotation: 0 as const };
    // This plan exists only to ask the placement rules about the spot. The project itself is
    // opened by the command below, which gets the same site.
    const plan = newSite({ id: "plan", templateId: "CHART_HOUSE", ...site }, owner.account.specialization);
    if (openLandPlacementError(world.structures, plan)) continue;
    PROJECTS.commands?.HOME_PROJECT?.(world, owner, { action: "open", site });
    return homeDoorPoint(site);
  }
  throw new Error("There is no free ground.");
}

test("a Chart House is supplied by its owner and fitted with a friend, and tells who did it", async () => {
  const town = await startTown({});
  const small = { ...DESKTOP, viewport: { width: 760, height: 620 } };
  const mira = await open(town.url, small);
  await newcomer(mira, "mira");
  await drawRarely(mira);
  const tom = await open(town.url, small);
  await newcomer(tom, "tom");
  await drawRarely(tom);
  // Only now: every newcomer comes with buildings, which would stand on the planned ground.
  const door = planChartHouse(town.world(), town.player("mira"));
  relocate(town.player("mira"), door);
  relocate(town.player("tom"), { x: door.x + 20, y: door.y });
  const shelfOf = (page: Page) => page.getByRole("dialog", { name: "Chart House project" });
  const turnAndFit = async (page: Page, turns: number) => {
    const turn = shelfOf(page).getByRole("button", { name: /^Rotate part/ });
    await turn.waitFor();
    // With zero turns nothing is clicked here, but the wait above still holds the fitting back
    // until the part can be handled.
    for (let turned = 0; turned < turns; turned++) await turn.click();
    await shelfOf(page).getByRole("button", { name: "Fit part" }).click();
  };

  await mira.getByRole("button", { name: "Build", exact: true }).press("Enter");
  await mira.getByRole("button", { name: "Find Chart House project site" }).click();
  const shelf = shelfOf(mira);
  await shelf.getByRole("button", { name: "Supply prepared Footing" }).click();
  await shelf.getByRole("button", { name: "Helpers" }).click();
  await shelf.getByRole("button", { name: "Invite helper for seven days" }).click();
  await expectAccessible(mira);

  await tom.getByRole("button", { name: "Chat" }).press("Enter");
  await tom.getByRole("tab", { name: "Projects" }).click();
  await tom.getByRole("button", { name: "Accept helper invitation" }).click();
  await expectAccessible(tom);
  await tom.getByRole("button", { name: "Find project site" }).click();
  await turnAndFit(tom, 0);

  await shelf.getByRole("button", { name: "Parts" }).click();
  // The step and its part can have different names, so both are listed, along with the quarter of
  // the work that differs: how often the part is turned.
  for (const [step, part, turns] of [
    ["Frame", "Frame", 0],
    ["Chart lens", "Lens Assembly", 2],
  ] as const) {
    // Without the exact match, "Frame" would also find a button such as "Supply prepared Frame",
    // as names otherwise match by any part of them.
    await shelf.getByRole("button", { name: step, exact: true }).click();
    await shelf.getByRole("button", { name: `Supply prepared ${part}` }).click();
    await turnAndFit(mira, turns);
  }
  await expectAccessible(mira);
  await shelf.getByRole("button", { name: "Finish Chart House" }).click();
  await mira.getByText(/^It stands!/).waitFor();

  const id = town.player("mira").account.id;
  const house = town
    .world()
    .builtBy(id)
    .find(({ templateId }) => templateId === "CHART_HOUSE")!;
  const desk = await town.use(mira, "mira", homeDoorPoint(house), "Chart House desk");
  await desk.getByRole("button", { name: "Maker credits" }).click();
  // Tom fitted only the Footing, so his name here shows that a single part is enough to be
  // credited.
  await desk.getByRole("region", { name: "Maker credits" }).getByText("tom").waitFor();
}, 420_000);
