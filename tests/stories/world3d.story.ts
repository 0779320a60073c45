/*
 * Drives the 3D world of the makers' page through taps, drags, the wheel and keys, and reads the
 * outcome from `window.lookout`, which holds the engine, the player and the last tap. `openWorld`
 * returns when the engine can already turn a point on the screen into a place, so stories may tap
 * at once. The last two stories start on another page instead, to spoil something before the world
 * loads.
 */
import { structureCentre } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import type { Page } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { useBrowser } from "./browser";

const open = useBrowser();
const SMALL = { viewport: { width: 480, height: 320 } };
const WORLD = "/makers/#screen/world";

/** Worlds that are no longer looked at must not go on drawing. */
async function openQuietly(path: string): Promise<Page> {
  const page = await open(path, SMALL);
  // Registered per page, so it closes even when the story fails halfway.
  onTestFinished(() => page.context().close());
  return page;
}

/** Waits until the loading card is gone and taps have an answer. */
async function openWorld(): Promise<Page> {
  const page = await openQuietly(WORLD);
  // On a quick machine the card is gone before anybody can look for it.
  await page.waitForFunction(() => window.lookout?.engine.hasCurrentProjection());
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
  return page;
}

const tapped = (page: Page) => page.evaluate(() => window.lookout?.tapped);
const selfOnScreen = (page: Page) =>
  page.evaluate(() => window.lookout!.engine.projectActorAnchors(["person-0"], 1).get("person-0"));

test("the loading card gives way to the world, where a finger finds people and buildings", async () => {
  const page = await openWorld();
  const self = await selfOnScreen(page);
  expect(self).toMatchObject({ isSelf: true, visible: true });
  // Forty pixels below the player's own anchor there should be bare ground, so the tap gives a
  // place in the world.
  await page.mouse.click(self!.x, self!.y + 40);
  const ground = await tapped(page);
  expect(ground).toMatchObject({ wx: expect.any(Number), wy: expect.any(Number) });

  // Numbers that leave 1 when divided by 3 (1, 4, 7) are passed over. The bounds keep 60 pixels
  // from each edge of the 480 by 320 view, so the person can be tapped.
  const other = await page.evaluate(() => {
    const ids = Array.from({ length: 32 }, (_, index) => `person-${index + 1}`);
    const people = [...window.lookout!.engine.projectActorAnchors(ids, 1)];
    // Those who stand still, and in the middle of the view.
    return people.find(
      ([id, { x, y }]) => Number(id.slice(7)) % 3 !== 1 && x > 60 && x < 420 && y > 60 && y < 260,
    );
  });
  await page.mouse.click(other![1].x, other![1].y);
  expect((await tapped(page))?.actorId).toBe(other![0]);
});

test("dragging turns the view and taps nothing", async () => {
  const page = await openWorld();
  const yaw = () => page.evaluate(() => window.lookout!.engine.followCamera.yaw);
  const before = await yaw();
  await page.mouse.move(200, 200);
  await page.mouse.down();
  // Four moves of 15 pixels each, as a hand would make them, instead of one jump.
  await page.mouse.move(260, 200, { steps: 4 });
  await page.mouse.up();
  await page.waitForFunction((yaw) => Math.abs(window.lookout!.engine.followCamera.yaw - yaw) > 0.4, before);
  // This page is new and nothing was tapped before, so any value here would come from the drag.
  expect(await tapped(page)).toBeUndefined();
});

test("the wheel leads into the first person, where E uses what the reticle points at", async () => {
  const page = await openWorld();
  const reticle = page.locator(".first-person-reticle");
  expect(await reticle.isVisible()).toBe(false);
  await page.mouse.move(240, 160);
  // Scrolling up brings the camera closer, and six turns are enough to pass from the follow view
  // into the eyes.
  for (let step = 0; step < 6; step++) await page.mouse.wheel(0, -240);
  await reticle.waitFor({ state: "visible" });
  await page.waitForFunction(() => window.lookout?.engine.currentCamera()?.firstPerson);
  expect(await page.evaluate(() => localStorage.getItem("brindova.camera.view"))).toContain("first-person");

  const barn = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "FARM_BARN")!;
  const { x, y } = structureCentre(barn);
  // Sets the player down 120 units, or 7.5 m, south of the barn's centre. `Object.assign` changes
  // the player object in place, and the reset lets the camera start afresh from there.
  await page.evaluate(
    (place) => {
      const { player, engine } = window.lookout!;
      Object.assign(player, place);
      engine.followCamera.reset();
    },
    { x, y: y + 120 },
  );
  // E acts on what the reticle has at that moment, so the key waits until it has found a building.
  await page.waitForFunction(() => window.lookout?.engine.pickAtReticle()?.structureId);
  await page.keyboard.press("e");
  expect(await tapped(page)).toMatchObject({ structureId: barn.id, eyeLevel: true });

  await page.mouse.wheel(0, 240);
  await reticle.waitFor({ state: "hidden" });
});

test("the ground keeps coming to somebody who walks 400 m, and taps keep working", async () => {
  const page = await openWorld();
  const originSeq = () => page.evaluate(() => JSON.parse(window.__brindovaGodot!.frameJson).originSeq);
  expect(await originSeq()).toBe(1);
  await page.evaluate(async () => {
    const world = window.lookout!;
    const start = JSON.parse(window.__brindovaGodot!.terrainJson).originWX;
    // Takes 51 steps of 8 m, which is 128 units each, up to 6400 units from the start.
    for (let metres = 0; metres <= 400; metres += 8) {
      Object.assign(world.player, { x: start + metres * 16, moving: true });
      // However slowly the pictures come: nobody runs far between two of them.
      await new Promise((resolve) => setTimeout(resolve, 40));
      // Waits for a picture on top of the timer, so a slow machine takes longer but skips no
      // stretch of ground.
      await new Promise(requestAnimationFrame);
    }
  });
  await page.waitForFunction(() => window.lookout?.engine.hasCurrentProjection());
  // The count began at 1, so it must have gone up at least twice on the way.
  expect(await originSeq()).toBeGreaterThan(2);
  expect(page.workers(), "the ground is built beside the page").toHaveLength(1);
  await page.mouse.click(240, 250);
  const { wx } = (await tapped(page))!;
  const x = await page.evaluate(() => window.lookout!.player.x!);
  // The tap has to land within 400 units, or 25 m, of the player. A place still reckoned from an
  // old origin could be much further off.
  expect(Math.abs(wx - x)).toBeLessThan(400);
});

test("a lost picture is explained until it comes back", async () => {
  const page = await openWorld();
  // Sends the browser's own event names to the canvas, without really taking the graphics away.
  // They are cancelable, as a real loss is.
  const toggle = (name: string) =>
    page.evaluate(
      (type) => window.lookout!.engine.canvas.dispatchEvent(new Event(type, { cancelable: true })),
      name,
    );
  await toggle("webglcontextlost");
  const notice = page.getByRole("alert").filter({ hasText: "3D Graphics Context Paused" });
  await notice.getByRole("button", { name: "Reload 3D" }).waitFor();
  await toggle("webglcontextrestored");
  await notice.waitFor({ state: "detached" });
});

test("without the graphics that it needs, the page says what to do and fetches no engine", async () => {
  // Starts on a page without the world, so that the listener and the missing graphics are in place
  // before the world is opened.
  const page = await openQuietly("/docs/");
  const fetched: string[] = [];
  page.on("request", (request) => fetched.push(request.url()));
  await page.addInitScript(() => {
    // Every canvas now answers as a browser does that lacks the kind of context asked for.
    HTMLCanvasElement.prototype.getContext = () => null;
  });
  await page.goto(WORLD);
  await page.getByRole("heading", { name: "WebGL 2 Required for Browser 3D" }).waitFor();
  expect(await page.getByRole("link", { name: "Download Brindova for Android" }).getAttribute("href")).toBe(
    "/#play",
  );
  // The heading alone would not show this: the engine must not be downloaded for somebody who
  // cannot run it.
  expect(fetched.filter((url) => url.includes("godot-engine"))).toEqual([]);
});

test("an engine that cannot be fetched is named on the card", async () => {
  const page = await openQuietly("/docs/");
  // Blocks just the engine's entry script. The page itself loads, so its card can name the file
  // that failed.
  await page.route("**/godot-engine/index.js*", (route) => route.abort());
  await page.goto(WORLD);
  await page.getByText("3D Engine error: Failed to load /godot-engine/index.js").waitFor();
});
