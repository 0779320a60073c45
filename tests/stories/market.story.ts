import { resolve } from "node:path";
import { INTERIOR_MACHINES, type MachineId, machineWorldPosition } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { siteCenter } from "@brindova/rules/play/sites";
import { startServer } from "@brindova/server/serve";
import { HEAD_START } from "@brindova/server/subjects/headStart";
import { SUBJECTS } from "@brindova/server/subjects/index";
import type { Subject } from "@brindova/server/subjects/subject";
import { relocate } from "@brindova/server/world/players";
import type { World } from "@brindova/server/world/World";
import type { Page } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { register } from "./online-player";

const open = useBrowser();

const SMALL = { ...DESKTOP, viewport: { width: 600, height: 640 } };

const buildingOf = (template: string) =>
  CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === template)!;

function placeOf(station: MachineId | "MARKET_STORE") {
  if (station === "MARKET_STORE") return siteCenter(buildingOf(station));
  const machine = INTERIOR_MACHINES[station];
  return machineWorldPosition(buildingOf(machine.building), machine);
}

/** A world whose newcomers have a stock of everything. Nobody has to walk far in it: that would take minutes here. */
async function marketDay() {
  let world: World | undefined;
  const seen: Subject = {
    newPlayer: () => ({
      position: placeOf("MACHINE_OPTICS"),
      knowledge: { learnedScrollIds: ["SCROLL_SKILL_CLEAN_FELLING"], milestoneScrollIds: [] },
    }),
    welcome: (entered) => {
      world = entered;
    },
  };
  const server = await startServer({
    port: 0,
    pages: resolve(import.meta.dirname, "../../main/dist-stories"),
    subjects: [...SUBJECTS, HEAD_START, seen],
  });
  onTestFinished(() => server.close());
  const player = (name: string) => world!.playerNamed(name)!;
  return {
    url: `${server.url}/play/`,
    crownsOf: (name: string) => player(name).record.charStats.coins,
    async use(page: Page, name: string, station: MachineId | "MARKET_STORE", title: string) {
      relocate(player(name), placeOf(station));
      const screen = page.getByRole("dialog", { name: title });
      // A busy machine may swallow a key.
      while (!(await screen.isVisible())) {
        await page.keyboard.press("e");
        await page.waitForTimeout(1000);
      }
      return screen;
    },
  };
}

async function newcomer(page: Page, name: string) {
  await page.getByRole("button", { name: "Create account" }).click();
  await register(page, name);
}

test("a ruby-set spyglass is sold once although its buyer never hears the answer, and a neighbour fills an order", async () => {
  const world = await marketDay();
  const mara = await open(world.url, SMALL);
  await newcomer(mara, "mara");
  const bench = await world.use(mara, "mara", "MACHINE_OPTICS", "Crafting");
  await bench.getByRole("button", { name: /^Lapidary/ }).click();
  await bench.getByLabel("Optical item").selectOption("SPYGLASS");
  await bench.getByLabel("Lapidary finish").selectOption("RUBY");
  await expectAccessible(mara);
  await bench.getByRole("button", { name: "Set Ruby (lossless)" }).click();
  await bench.getByRole("list", { name: "Mounted gem settings" }).getByText("1× Ruby").waitFor();
  await mara.keyboard.press("Escape");

  const stall = await world.use(mara, "mara", "MARKET_STORE", "Coastal Market");
  await stall.getByRole("tab", { name: /^Player Market/ }).click();
  await stall.getByRole("button", { name: "List Lapidary Setting" }).click();
  await stall.getByText("Seller: You").waitFor();
  await stall.getByRole("tab", { name: /^Work Orders/ }).click();
  await stall.getByLabel("Crafted Item Requested").selectOption("craft-frame");
  await stall.getByRole("button", { name: /^Post Work Order/ }).click();
  await stall.getByText("Requested by You").waitFor();
  const purse = world.crownsOf("mara");
  // Two worlds at once would only slow each other down. What happens now, happens without her.
  await mara.context().close();

  const kai = await open("about:blank", SMALL);
  let isLost = false;
  await kai.routeWebSocket("**/v1/world", (socket) => {
    const server = socket.connectToServer();
    server.onMessage((message) => {
      if (!isLost || !String(message).includes("command_result")) return socket.send(message);
      isLost = false;
      void socket.close({ code: 1011 });
    });
  });
  await kai.goto(world.url);
  await newcomer(kai, "kai");
  const market = await world.use(kai, "kai", "MARKET_STORE", "Coastal Market");
  await market.getByRole("tab", { name: /^Player Market/ }).click();
  await market.getByLabel("Search player listings").fill("spyglass");
  await market.getByRole("button", { name: "Search" }).click();
  await market.getByText("1 match", { exact: true }).waitFor();
  const before = world.crownsOf("kai");
  isLost = true;
  await market.getByRole("button", { name: /^Buy \(/ }).click();
  await market.getByText("No active player listings yet.").waitFor();
  const price = before - world.crownsOf("kai");
  expect(price).toBeGreaterThan(0);
  expect(world.crownsOf("mara") - purse).toBe(price);
  await kai.keyboard.press("Escape");

  const optics = await world.use(kai, "kai", "MACHINE_OPTICS", "Crafting");
  await optics.getByRole("button", { name: /^Lapidary/ }).click();
  await optics.getByText("1× Ruby · Tide-Scroll · Bound").waitFor();
  await kai.keyboard.press("Escape");

  const workbench = await world.use(kai, "kai", "MACHINE_WORKBENCH", "Crafting");
  await workbench.getByRole("button", { name: "Station details" }).click();
  await workbench.getByRole("button", { name: "Community work orders (1)" }).click();
  await workbench.getByRole("button", { name: /^Fulfill Order/ }).click();
  await expect.poll(() => world.crownsOf("kai")).toBeGreaterThan(before - price);
  await kai.keyboard.press("Escape");

  const table = await world.use(kai, "kai", "MACHINE_DRAFTING", "Artisan Studio");
  await table.getByLabel("Activity").selectOption({ label: "Copy a scroll" });
  await table.getByRole("button", { name: "Scribe Scroll Copy" }).click();
  await table.getByRole("status").getByText("Clean Felling").waitFor();
});
