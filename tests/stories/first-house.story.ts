import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { CoastPlayer } from "./coast-player";

const open = useBrowser();

async function gather(player: CoastPlayer, resource: string, count: string, wanted: number): Promise<void> {
  for (let has = await player.number(count); has < wanted; has = await player.number(count)) {
    const [node] = await player.nodes(resource);
    await player.walkTo(node, 24);
    await player.page.keyboard.press("e");
    await player.until(`${resource} gathered`, (state) => Number(state[count]) > has);
  }
}

test("a castaway gathers wood and stone, builds a house and sleeps in it", async () => {
  const page = await open("/play/#title", { ...DESKTOP, viewport: { width: 800, height: 560 } });
  await page.getByText("Try the sample").click();
  const player = new CoastPlayer(page);
  await player.until("the beach", ({ carryUsed }) => carryUsed === "2", 60);
  await page.locator("main[aria-busy=false]").waitFor();
  await expectAccessible(page);

  await gather(player, "Vurozore", "vurozore", 18);
  await page.getByText("Collect & Equip").click();
  await gather(player, "Shorestone", "stone", 12);
  await page.getByRole("button", { name: "Build", exact: true }).click();
  await page.getByRole("button", { name: /· House/ }).click();
  await expectAccessible(page);
  await page.getByRole("button", { name: "Place", exact: true }).click();
  await player.until("a finished house", ({ homeBuilt }) => homeBuilt === "true", 60);

  const { homeX, homeY } = await player.state();
  await player.walkTo({ x: Number(homeX), y: Number(homeY) }, 30);
  await page.keyboard.press("e");
  await player.until("inside", ({ surface }) => surface === "cabin");
  expect(await player.state()).toMatchObject({ equippedPack: "DRIFTWOOD_POUCH", sanctuary: "true" });
  expect(await player.number("coins")).toBe(75);
}, 180_000);
