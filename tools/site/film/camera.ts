import type { Page } from "playwright-core";
import type { Stage } from "./stage";

export interface Eye {
  /** Who holds the camera. */
  person: string;
  hour: number;
  /** Where it looks, in degrees: 0 north, 90 west. */
  yaw: number;
  /** Degrees down. */
  tilt?: number;
  /** Without it, through the person's own eyes. */
  zoom?: number;
}

export const FRAME = { width: 1280, height: 720 };

const FIRST_PERSON_ZOOM = 6.4;
export const SETTLING_FRAMES = 14;
const ONLY_THE_WORLD =
  "#root *:not(:has(canvas)):not(canvas), .minimap-button { visibility: hidden !important }";

/** Gives the renderer the hour, and its best light. It runs in the page, so it is kept as text. */
export const lightOf = (hour: number) => `
  let Engine;
  Object.defineProperty(window, "Engine", {
    configurable: true,
    get: () => Engine,
    set(Plain) {
      Engine = class extends Plain {
        constructor(config) {
          super({ ...config, args: [...config.args, "--hour", "${hour}", "--fine"] });
        }
      };
    },
  });`;

/** Opens the game for somebody who is signed in, stops its clock, and turns the camera. */
export async function openEye(stage: Stage, eye: Eye): Promise<Page> {
  const context = await stage.signIn(eye.person, FRAME);
  context.setDefaultTimeout(400_000);
  const page = await context.newPage();
  const view = {
    perspective: eye.zoom ? "third-person" : "first-person",
    zoom: eye.zoom ?? FIRST_PERSON_ZOOM,
  };
  await page.addInitScript({
    content: `localStorage.setItem("brindova.camera.view", '${JSON.stringify(view)}');${lightOf(eye.hour)}`,
  });
  await page.clock.install();
  await page.goto("/play/#harbour");
  await page.locator('#harbour-state[data-link-state="connected"][data-x]').waitFor({ state: "attached" });
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
  await page.addStyleTag({ content: ONLY_THE_WORLD });
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 8000));
  await turn(page, eye, FRAME);
  return page;
}

/** Draws the next pictures of a stopped game, each this much later than the one before. */
export async function pass(page: Page, frames: number, frameMs = 90): Promise<void> {
  for (let frame = 0; frame < frames; frame++) await page.clock.fastForward(frameMs);
}

/** As a hand does it: drags with the right button, and reaches out again when it is at the edge. */
async function turn(page: Page, { yaw, tilt = 0 }: Eye, { width, height }: typeof FRAME): Promise<void> {
  // People arrive looking south. A drag over the whole width turns once around.
  const across = ((180 - yaw) / 360) * width;
  const down = (tilt / 180) * height;
  const middle = { x: width / 2, y: height / 2 };
  const strokes = Math.ceil(Math.max(Math.abs(across) / width, Math.abs(down) / height) / 0.4);
  for (let stroke = 0; stroke < strokes; stroke++) {
    await page.mouse.move(middle.x, middle.y);
    await page.mouse.down({ button: "right" });
    await page.mouse.move(middle.x + across / strokes, middle.y + down / strokes, { steps: 4 });
    await page.mouse.up({ button: "right" });
  }
  await pass(page, SETTLING_FRAMES);
}
