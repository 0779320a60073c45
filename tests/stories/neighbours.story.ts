/*
 * Two browser stories in which mara, on a desktop, and tom, on a phone, act on one shared town.
 * The pages are driven by roles and labels, while town.world() and town.player() reach straight
 * into the server's state where waiting or earning would take too long. What one player posts has
 * to exist before the other can answer it, so the order of the steps is part of the story. The
 * accessibility checks sit at points where a panel has just changed its contents.
 */
import { communityHallWorkPoint } from "@brindova/content/home-projects/sites";
import { PUBLIC_HALL } from "@brindova/server/world/publicHall";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { drawRarely, newcomer, startTown } from "./town";

const open = useBrowser();

const BOARD = communityHallWorkPoint(PUBLIC_HALL);
const EVENTS = "Neighbourhood events";

test("neighbours plan an event, are reminded of it once, check in when it has begun, and talk", async () => {
  const town = await startTown({ position: BOARD });
  const mara = await open(town.url, { ...DESKTOP, viewport: { width: 760, height: 640 } });
  await newcomer(mara, "mara");
  await drawRarely(mara);
  const tom = await open(town.url, PHONE);
  await newcomer(tom, "tom");
  await drawRarely(tom);
  const join = async (page: Page, name: string) => {
    const board = await town.use(page, name, BOARD, EVENTS);
    await board.getByRole("button", { name: "Join neighbourhood" }).click();
    return board;
  };

  const hers = await join(mara, "mara");
  await hers.getByRole("button", { name: "New event" }).click();
  await hers.getByLabel("Start time").selectOption("In 15 minutes");
  await expectAccessible(mara);
  await hers.getByRole("button", { name: "Post event" }).click();
  const his = await join(tom, "tom");
  await his.getByRole("button", { name: "RSVP", exact: true }).click();
  await his.getByRole("button", { name: "Remind me" }).click();
  await his.getByRole("button", { name: "Remind me", pressed: true }).waitFor();
  await expectAccessible(tom);
  // The event is still about fifteen minutes away, so an RSVP must not offer the check-in yet.
  // count() reads the page at once without waiting, which is why the pressed reminder is awaited
  // first.
  expect(await his.getByRole("button", { name: "Check in" }).count()).toBe(0);

  // Moves the start of the hall's events to ms from now by replacing the records on the server, so
  // that nobody has to wait a quarter of an hour. Tom is then sent the message that the hall has
  // changed, as the assignment by itself sends nothing.
  const startIn = (ms: number) => {
    const { record } = town.world();
    record.hallEvents = record.hallEvents.map((event) => ({ ...event, startsAt: Date.now() + ms }));
    town.player("tom").send({ type: "hall_changed" });
  };
  startIn(60_000);
  await tom.getByText("Meet neighbours starts soon.").first().waitFor();
  // With 60_000 the start was a minute ahead and brought the reminder; with -1000 it is a second
  // in the past, and now the button to check in has to appear. click() waits for it.
  startIn(-1000);
  await his.getByRole("button", { name: "Check in" }).click();
  await his.getByRole("button", { name: "Checked in" }).waitFor();

  // Whoever writes must know all who read: the reader turns it on first.
  for (const page of [tom, mara]) {
    await page.getByRole("button", { name: "Close board" }).click();
    await page.getByRole("button", { name: "Chat" }).press("Enter");
    await page.getByRole("tab", { name: "Neighbourhood" }).click();
    await page.getByRole("button", { name: "Enable screened text" }).click();
  }
  await mara.getByRole("textbox", { name: "Neighbourhood Chat" }).fill("See you at the Hall.");
  await mara.keyboard.press("Enter");
  await tom.getByRole("log").getByText("See you at the Hall.").waitFor();
  await expectAccessible(tom);
}, 240_000);

test("a city is founded, its treasury filled, and a contract posted by one is delivered by another", async () => {
  const town = await startTown({});
  const mara = await open(town.url, { ...DESKTOP, viewport: { width: 900, height: 600 } });
  await newcomer(mara, "mara");
  await drawRarely(mara);
  const tom = await open(town.url, PHONE);
  await newcomer(tom, "tom");
  await drawRarely(tom);
  const { id } = town.player("mara").account;
  const world = town.world();
  // Gives mara a second building without building it: a copy of her home under a new id, with only
  // the template changed. It relies on newcomer having left her with a home.
  world.add({ ...world.homeOf(id)!, id: crypto.randomUUID(), templateId: "WORKSHOP" });
  for (const page of [mara, tom]) {
    await page.getByRole("button", { name: "Group", exact: true }).press("Enter");
    await page.getByRole("tab", { name: /^Cities/ }).click();
  }

  await mara.getByLabel("New city name").fill("Driftmouth");
  await mara.getByRole("button", { name: "Charter Settlement" }).focus();
  // A key that is held is one press.
  for (const heldMs of [600, 100, 0]) {
    await mara.keyboard.down("Enter");
    await mara.waitForTimeout(heldMs);
  }
  await mara.keyboard.up("Enter");
  await mara.getByRole("button", { name: "Press again to stay for good" }).click();
  await mara.getByLabel("Treasury donation Crowns").fill("900");
  await mara.getByRole("button", { name: "Donate Crowns" }).click();
  await mara.getByText("900 Cr", { exact: true }).waitFor();
  await expectAccessible(mara);
  const wanted = "TIMBER";
  await mara.getByLabel("Contract item").selectOption(wanted);
  await mara.getByRole("button", { name: "Post Supply Contract" }).click();
  await mara.getByText(/\(0\/4\)$/).waitFor();
  // The contract stands at 0 of 4, yet mara must see no button to deliver on it.
  expect(await mara.getByRole("button", { name: /^Deliver/ }).count()).toBe(0);

  const { record } = town.player("tom");
  // Puts nine of the wanted item into tom's first slot, in place of whatever was there, and keeps
  // his other slots. Nine cover the four that are asked for.
  record.bag = { ...record.bag, slots: [{ itemId: wanted, qty: 9 }, ...record.bag.slots.slice(1)] };
  // Read before the delivery, since the pay is checked only as a rise over this amount.
  const purse = record.charStats.coins;
  await tom.getByRole("button", { name: "Become Citizen" }).click();
  await tom.getByRole("button", { name: "Press again to stay for good" }).click();
  await tom.getByRole("button", { name: "Deliver 4" }).click();
  await tom.getByText("No open supply contracts right now.").waitFor();
  expect(town.crownsOf("tom")).toBeGreaterThan(purse);
  await expectAccessible(tom);
}, 240_000);
