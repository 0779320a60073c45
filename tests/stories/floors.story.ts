/*
 * Builds an upper floor from the board inside a house, climbs to it and clears it again, on a
 * server started for the test. The newcomer begins at their own door, so the first key press leads
 * inside. From there CoastPlayer walks between board and stairs, and the same key uses whichever
 * is near.
 */
import { resolve } from "node:path";
import { structureDoor } from "@brindova/rules/game/collision";
import { type RunningServer, startServer } from "@brindova/server/serve";
import { HEAD_START } from "@brindova/server/subjects/headStart";
import { SUBJECTS } from "@brindova/server/subjects/index";
import type { Subject } from "@brindova/server/world/subject";
import { afterEach, beforeEach, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { CoastPlayer } from "./coast-player";
import { register } from "./online-player";

const open = useBrowser();
let game: RunningServer;

/** Between the board and the stairs stands a table: one walks past its corner. */
const PAST_THE_TABLE = { x: 192, y: 140 };

/**
 * The newcomer must already own a house when this runs, or there is no door to stand at.
 */
const AT_THE_DOOR: Subject = {
  welcome(world, player) {
    player.record.position = structureDoor(world.homeOf(player.account.id)!).door;
  },
};

beforeEach(async () => {
  const pages = resolve(import.meta.dirname, "../../main/dist-stories");
  game = await startServer({ port: 0, pages, subjects: [...SUBJECTS, HEAD_START, AT_THE_DOOR] });
});
afterEach(() => game.close());

test("a house gets a room upstairs and stairs from the board on its ground floor, one climbs them, and clears the floor again", async () => {
  // The base address makes the relative path lead to this test's server.
  const page = await open("/play/#register", {
    ...DESKTOP,
    viewport: { width: 900, height: 600 },
    baseURL: game.url,
  });
  await register(page, "mira");
  const player = new CoastPlayer(page);
  await page.keyboard.press("e");
  await page.getByText("Ground Floor · Floor 0").waitFor();
  // walkTo heads straight for its goal and knows no obstacles, so each way between board and
  // stairs goes through this point.
  await player.walkTo(PAST_THE_TABLE, 16);
  await player.walkTo({ x: 224, y: 96 }, 40);
  await page.keyboard.press("e");
  const board = page.getByRole("dialog", { name: "Starter Floor Board" });
  await board.getByText(/legal slots/).waitFor();
  await expectAccessible(page);
  await board.getByRole("button", { name: /^Build room/ }).click();
  await board.getByText(/^1 built/).waitFor();
  await board.getByRole("button", { name: /^Build stairs/ }).click();
  await board.getByRole("button", { name: "Place furnishing" }).click();
  // Room, stairs and furnishing make the three that will be cleared.
  await board.getByRole("button", { name: "Ordered clear (3)" }).waitFor();
  await expectAccessible(page);
  await page.getByRole("button", { name: "Close" }).click();
  await player.walkTo(PAST_THE_TABLE, 16);
  await player.walkTo({ x: 128, y: 128 }, 30);
  await page.keyboard.press("e");
  await page.getByText("1st Upper Storey · Floor +1").waitFor();
  // Sooner, the key still means the stairs below.
  await page.waitForTimeout(1000);
  await page.keyboard.press("e");
  await page.getByText("Ground Floor · Floor 0").waitFor();
  // Back downstairs, the board has to be reached and opened again before it can clear anything.
  await player.walkTo(PAST_THE_TABLE, 16);
  await player.walkTo({ x: 224, y: 96 }, 40);
  await page.keyboard.press("e");
  await board.getByRole("button", { name: "Ordered clear (3)" }).click();
  await board.getByText(/^0 built/).waitFor();
}, 420_000);
