/*
 * Plays two crafts from the first lesson to the finished thing, each in a town server of its own
 * with one newcomer called mara. The page does the crafting, while the test reaches into the
 * server's world to move her, change her bag or upgrade a building, and reads her record to see
 * what really happened. Changes made on the server come before the page step that needs them, and
 * most crafting steps wait for their result before the next begins.
 */
import { CULTIVATION_LESSON_PROMPTS } from "@brindova/content/cultivation";
import { PLACED_GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/placed";
import { INTERIOR_MACHINES, type MachineId, machineWorldPosition } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { newPractices } from "@brindova/rules/play/practice/practices";
import { siteCenter } from "@brindova/rules/play/sites";
import { relocate } from "@brindova/server/world/players";
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { drawRarely, newcomer, startTown } from "./town";

const open = useBrowser();
const SMALL = { ...DESKTOP, viewport: { width: 760, height: 620 } };

/**
 * Takes the first building made from the template; a template without a building in the quarter
 * would only fail later, where the result is used.
 */
const stationFor = (template: string) =>
  CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === template)!;

/**
 * A machine is placed relative to its building, so its place in the world needs both.
 */
function placeOf(id: MachineId) {
  const machine = INTERIOR_MACHINES[id];
  return machineWorldPosition(stationFor(machine.building), machine);
}

/** Somebody who has fitted a few Frames before. */
const JOINER = {
  practices: {
    ...newPractices(),
    joinery: {
      stations: [],
      accomplishments: [
        ...(["first-preparation", "first-component", "first-installed-output"] as const),
        ...(["second-purpose", "lasting-place", "station-independence"] as const),
      ],
    },
  },
};

test("a joiner paints a Frame for a Wayboard and saves timber, and a missing stone is found along the quarry", async () => {
  const town = await startTown({ position: placeOf("MACHINE_WORKBENCH"), ...JOINER });
  const page = await open(town.url, SMALL);
  await newcomer(page, "mara");
  await drawRarely(page);
  const mara = town.player("mara");
  const world = town.world();
  // Raises the public workshop to tier 2 on the server before the bench is first opened.
  world.rebuild(world.structure(stationFor("WORKSHOP").id)!, { tier: 2 });
  const atBench = () => town.use(page, "mara", placeOf("MACHINE_WORKBENCH"), "Crafting");

  const bench = await atBench();
  // The same button opens the details here and closes them again further down, before a recipe is
  // chosen.
  const details = bench.getByRole("button", { name: "Station details" });
  await details.click();
  await bench.getByRole("button", { name: "Frame techniques and toolkits" }).click();
  await bench.getByRole("button", { name: "Learn Painted Finish" }).click();
  await bench.getByLabel("Finish", { exact: true }).selectOption("moss");
  await bench.getByRole("button", { name: "Review materials" }).click();
  await bench.getByRole("button", { name: "Craft Painted Frame" }).click();
  // The count of 1 shows that the painted Frame is finished and kept, before the plan is changed.
  await bench.getByRole("button", { name: "Fitted Frame folio (1)" }).waitFor();
  await bench.getByLabel("Joinery plan").selectOption({ label: "Joinery Kit" });
  await expectAccessible(page);
  await bench.getByRole("button", { name: "Review materials" }).click();
  await bench.getByRole("button", { name: "Craft Joinery Kit" }).click();
  // Asks the server's record and not the page. The 2 returns below, where a batch of 20 timbers
  // reports 2 saved.
  await expect.poll(() => mara.record.practices.joinery.toolkit?.cap).toBe(2);
  await details.click();
  await bench.getByLabel("Recipe", { exact: true }).selectOption("mill-timber");
  await bench.getByRole("button", { name: "Max (20)" }).click();
  await bench.getByRole("button", { name: "Review materials" }).click();
  await bench.getByText("2 saved").waitFor();
  await expectAccessible(page);
  await page.keyboard.press("Escape");

  const house = world.homeOf(mara.account.id)!;
  // The house is placed in cells of 32 units, and the halves aim at the middle of a cell. A house
  // at 10, 10 puts her at 11.5 × 32 = 368 and 14.5 × 32 = 464.
  relocate(mara, { x: (house.x + 1.5) * 32, y: (house.y + 4.5) * 32 });
  await page.getByRole("button", { name: "Build", exact: true }).click();
  await page.getByRole("button", { name: "Choose Wayboard" }).click();
  const shelf = page.getByRole("region", { name: "Wayboard placement" });
  const frames = shelf.getByLabel("Choose a Frame");
  // Picks the last Frame in the list: with 3 options that is index 2. The finish checked below
  // tells whether it was the painted one.
  await frames.selectOption({ index: (await frames.locator("option").count()) - 1 });
  await shelf.getByRole("button", { name: "Fit Wayboard" }).click();
  await expect
    .poll(() => world.builtBy(mara.account.id).find(({ templateId }) => templateId === "WAYBOARD")?.parts)
    .toMatchObject([{ finish: "moss" }]);

  // Storage and bag are both emptied, so the next recipe lacks its Brick and offers to find it. It
  // also means that any stone counted at the end was gathered on the walk.
  mara.record.houseStorage = createCabinet();
  mara.record.bag = { ...mara.record.bag, slots: mara.record.bag.slots.map(() => null) };
  // The bag was written straight into the record, so its version is raised by hand too.
  mara.record.stateVersion++;
  const again = await atBench();
  await again.getByRole("button", { name: "Station details" }).click();
  await again.getByLabel("Recipe", { exact: true }).selectOption("craft-footing");
  await again.getByRole("button", { name: "Find Brick" }).click();
  // Find Brick closes the bench by itself; nothing here presses Escape.
  await again.waitFor({ state: "hidden" });
  // Whoever still looked for stone would take the marked one with E, and not the quarry's.
  await page.evaluate(() =>
    window.dispatchEvent(new CustomEvent("brindova:resource-search", { detail: null })),
  );
  const [quarry] = PLACED_GATHERING_CIRCUITS;
  // The stones are taken in the order of the circuit. She is set 12 units beside each one, and the
  // loop goes on only once the server has counted it: after index 0 there must be 1 claimed, after
  // index 1 there must be 2.
  for (const { index, x, y } of quarry.nodes) {
    await town.bring(page, "mara", { x: x + 12, y });
    await page.keyboard.press("e");
    const claimed = () => mara.record.circuitRuns[0]?.claimed.length;
    await expect.poll(claimed).toBe(index + 1);
  }
  await page.getByText(`${quarry.name} complete`).first().waitFor();
  const stones = mara.record.bag.slots.filter((slot) => slot?.itemId === "SHORESTONE");
  // The lists must be equally long, so the whole yield has to lie in one single slot.
  expect(stones).toMatchObject([{ qty: quarry.totalYield }]);
}, 420_000);

test("a gardener learns, grows, breeds and sets out a flower, and covers a plot", async () => {
  const bench = stationFor("GREENHOUSE");
  const town = await startTown({ position: siteCenter(bench) });
  const page = await open(town.url, SMALL);
  await newcomer(page, "mara");
  await drawRarely(page);
  const mara = town.player("mara");
  const world = town.world();

  const garden = await town.use(page, "mara", siteCenter(bench), "Public Cultivation Bench");
  const work = garden.getByLabel("Cultivation work");
  await work.selectOption("lessons");
  // The right answer is a key into the options, and the button carries the text found under it.
  // Only the first three lessons are taken, each waited for by its tick before the next.
  for (const { name, answer, options } of Object.values(CULTIVATION_LESSON_PROMPTS).slice(0, 3)) {
    await garden.getByRole("button", { name }).click();
    await garden.getByRole("button", { name: (options as Record<string, string>)[answer] }).click();
    await garden.getByText(`${name} ✓`).waitFor();
  }
  await expectAccessible(page);
  await work.selectOption("grow");
  // Grows the two flowers that the breeding below needs. The pattern list coming back marks the
  // end of each round.
  for (const [flower, layout, name] of [
    ["sea-aster", "drift", "Sea Aster"],
    ["coral-bell", "shelter", "Coral Bell"],
  ]) {
    await garden.getByLabel("Flower pattern").selectOption(flower);
    await garden.getByLabel("Growing layout").selectOption(layout);
    await garden.getByRole("button", { name: "Review flower materials" }).click();
    await garden.getByRole("button", { name: `Grow ${name}` }).click();
    await garden.getByLabel("Flower pattern").waitFor();
  }
  await work.selectOption("breed");
  await garden.getByRole("button", { name: "Breed Coral Aster" }).click();
  // Exactly one flower may be listed, the new one; neither parent may appear beside it.
  await expect.poll(() => mara.record.garden.flowers.map(({ kind }) => kind)).toEqual(["coral-aster"]);
  await page.keyboard.press("Escape");

  const house = world.homeOf(mara.account.id)!;
  relocate(mara, { x: (house.x + 1.5) * 32, y: (house.y + 4.5) * 32 });
  await page.getByRole("button", { name: "Build", exact: true }).click();
  // Matches any flower by its button, whatever name stands between the two words.
  await page.getByRole("button", { name: /^Choose .*Flower$/ }).click();
  await page.getByRole("button", { name: "Confirm", exact: true }).click();
  await expect.poll(() => mara.record.garden.placedCount).toBe(1);

  const plot = world.builtBy(mara.account.id).find(({ templateId }) => templateId === "FARM_PLOT")!;
  // Overwrites the first slot, whatever it held, so that there is a cover to fit.
  mara.record.bag.slots[0] = { itemId: "MARSH_CANOPY", qty: 1 };
  mara.record.stateVersion++;
  const farm = await town.use(page, "mara", siteCenter(plot), "Tilled Farm Plot");
  await farm.getByRole("button", { name: "Fit a cover" }).click();
  await farm.getByRole("button", { name: "Fit Marsh Rain Canopy" }).click();
  await farm.getByText("Waters crops when you plant them.").waitFor();
  await expectAccessible(page);
}, 420_000);
