/*
 * Lets two players trade in one town: mara lists a spyglass and posts a work order, then kai buys
 * the one and fulfils the other. They play one after the other in separate browser contexts, and
 * the town keeps the goods and crowns between them. The purchase is made while its answer is cut
 * off, so crowns are compared on the server for both sides. Stations are named by machine, and
 * their places are worked out from the public buildings.
 */
import { INTERIOR_MACHINES, type MachineId, machineWorldPosition } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { siteCenter } from "@brindova/rules/play/sites";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { drawRarely, newcomer, startTown } from "./town";

const open = useBrowser();

const SMALL = { ...DESKTOP, viewport: { width: 600, height: 640 } };

const buildingOf = (template: string) =>
  CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === template)!;

/**
 * A machine has no place of its own: its position follows from the building it stands in, so that
 * is looked up first. The market is a building itself and is met at its centre.
 */
function placeOf(station: MachineId | "MARKET_STORE") {
  if (station === "MARKET_STORE") return siteCenter(buildingOf(station));
  const machine = INTERIOR_MACHINES[station];
  return machineWorldPosition(buildingOf(machine.building), machine);
}

/**
 * Starts the town at the optics bench with one scroll learned, which kai needs for the copy at the
 * very end. The returned use replaces the town's own and takes a station instead of a point.
 */
async function marketDay() {
  const town = await startTown({
    position: placeOf("MACHINE_OPTICS"),
    knowledge: { learnedScrollIds: ["SCROLL_SKILL_CLEAN_FELLING"], milestoneScrollIds: [] },
  });
  const use = (page: Page, name: string, station: MachineId | "MARKET_STORE", title: string) =>
    town.use(page, name, placeOf(station), title);
  return { ...town, use };
}

test("a ruby-set spyglass is sold once although its buyer never hears the answer, and a neighbour fills an order", async () => {
  const world = await marketDay();
  const mara = await open(world.url, SMALL);
  await newcomer(mara, "mara");
  await drawRarely(mara);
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
  // Read after listing and ordering, so whatever those two cost is already gone and the later
  // difference is the sale alone.
  const purse = world.crownsOf("mara");
  // Two worlds at once would only slow each other down. What happens now, happens without her.
  await mara.context().close();

  // Starts on an empty page, because the socket must be routed before the game opens it.
  const kai = await open("about:blank", SMALL);
  let isLost = false;
  await kai.routeWebSocket("**/v1/world", (socket) => {
    // Messages from the page still pass to the server by themselves. Those coming back go through
    // the handler below, which has to hand them on.
    const server = socket.connectToServer();
    server.onMessage((message) => {
      if (!isLost || !String(message).includes("command_result")) return socket.send(message);
      // Cleared with the first result that is dropped, so the connection made after the close
      // works normally. The server has carried out the command by then, and the page must find
      // that out anew.
      isLost = false;
      void socket.close({ code: 1011 });
    });
  });
  await kai.goto(world.url);
  await newcomer(kai, "kai");
  await drawRarely(kai);
  const market = await world.use(kai, "kai", "MARKET_STORE", "Coastal Market");
  await market.getByRole("tab", { name: /^Player Market/ }).click();
  await market.getByLabel("Search player listings").fill("spyglass");
  await market.getByRole("button", { name: "Search" }).click();
  // Matched exactly, as "1 match" would otherwise be found within "11 matches" too.
  await market.getByText("1 match", { exact: true }).waitFor();
  const before = world.crownsOf("kai");
  // Set right before the purchase. Any earlier, the result of some other command would be the one
  // to get lost.
  isLost = true;
  await market.getByRole("button", { name: /^Buy \(/ }).click();
  await market.getByText("No active player listings yet.").waitFor();
  const price = before - world.crownsOf("kai");
  expect(price).toBeGreaterThan(0);
  // What kai paid must equal what mara received. Had the purchase been repeated after the lost
  // answer, a second payment or an error would be likely to show here or in the list.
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
  // Compared with what was left after the purchase: from 500 crowns and a price of 120 that is
  // 380, and the reward must lift it above. It is polled, as the payment follows the click with a
  // delay.
  await expect.poll(() => world.crownsOf("kai")).toBeGreaterThan(before - price);
  await kai.keyboard.press("Escape");

  const table = await world.use(kai, "kai", "MACHINE_DRAFTING", "Artisan Studio");
  await table.getByLabel("Activity").selectOption({ label: "Copy a scroll" });
  await table.getByRole("button", { name: "Scribe Scroll Copy" }).click();
  await table.getByRole("status").getByText("Clean Felling").waitFor();
});
