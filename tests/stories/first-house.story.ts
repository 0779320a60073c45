import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { CoastPlayer } from "./coast-player";

const open = useBrowser();

/** What is carried, as the build panel tells it. */
async function materials({ page }: CoastPlayer): Promise<{ Wood: number; Stone: number }> {
  await page.getByRole("button", { name: "Build", exact: true }).click();
  const line = await page.getByText(/^Wood \d+ · Stone \d+/).innerText();
  await page.getByRole("button", { name: "Close Build" }).click();
  const [Wood, Stone] = [...line.matchAll(/\d+/g)].map(Number);
  return { Wood, Stone };
}

async function gather(player: CoastPlayer, resource: string, name: "Wood" | "Stone", wanted: number) {
  for (let has = 0; has < wanted; ) {
    const [node] = await player.nodes(resource);
    await player.walkTo(node, 40);
    await player.page.keyboard.press("e");
    await player.page.waitForTimeout(1500);
    has = (await materials(player))[name];
  }
}

test("a newcomer of the shared world gathers wood and stone, builds a house and goes in", async () => {
  const page = await open("/play/#register", { ...DESKTOP, viewport: { width: 800, height: 560 } });
  await page.getByLabel("Username").fill("mira");
  await page.getByLabel("Password").fill("a long enough password");
  await page.getByRole("button", { name: "Create account" }).click();
  const player = new CoastPlayer(page);
  await player.until("the shore", ({ linkState, x }) => linkState === "connected" && Boolean(x), 60);
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
  await expectAccessible(page);

  await gather(player, "Vurozore", "Wood", 18);
  await gather(player, "Shorestone", "Stone", 12);
  await page.getByRole("button", { name: "Build", exact: true }).click();
  await expectAccessible(page);
  await page.getByRole("button", { name: "Choose House" }).click();
  await page.getByRole("button", { name: "Confirm", exact: true }).click();
  await page.getByRole("button", { name: "Confirm", exact: true }).waitFor({ state: "detached" });
  await page.getByText(/^Your House is built/).waitFor({ timeout: 60_000 });

  await page.reload();
  await player.until("still signed in", ({ linkState, x }) => linkState === "connected" && Boolean(x), 60);
  expect(await player.state()).toMatchObject({ characterName: "mira", coins: "75" });
}, 240_000);
