import { resolve } from "node:path";
import { homeDoorPoint } from "@brindova/content/game/home-island";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { newSite } from "@brindova/rules/play/sites";
import { type RunningServer, startServer } from "@brindova/server/serve";
import { HEAD_START } from "@brindova/server/subjects/headStart";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { PROJECTS } from "@brindova/server/subjects/projects/index";
import type { Subject } from "@brindova/server/subjects/subject";
import { afterEach, beforeEach, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { register } from "./online-player";

const open = useBrowser();
let game: RunningServer;

/** A Chart House is planned, and its owner stands before it. */
const AT_A_PROJECT: Subject = {
  welcome(world, player) {
    const { record, account } = player;
    const corner = {
      x: Math.floor(record.position.x / TILE_SIZE),
      y: Math.floor(record.position.y / TILE_SIZE),
    };
    for (let step = 0; step < 900; step++) {
      const place = { x: corner.x + (step % 30) - 15, y: corner.y + Math.floor(step / 30) - 15 };
      const site = { ...place, rotation: 0 as const };
      const plan = newSite(
        { id: "plan", templateId: "CHART_HOUSE" as const, ...site },
        account.specialization,
      );
      if (openLandPlacementError(world.structures, plan)) continue;
      record.position = homeDoorPoint(site);
      PROJECTS.commands?.HOME_PROJECT?.(world, player, { action: "open", site });
      return;
    }
  },
};

beforeEach(async () => {
  const pages = resolve(import.meta.dirname, "../../main/dist-stories");
  game = await startServer({ port: 0, pages, subjects: [...SUBJECTS, HEAD_START, AT_A_PROJECT] });
});
afterEach(() => game.close());

test("a planned Chart House is found, its parts are supplied and fitted, and it stands", async () => {
  const page = await open("/play/#register", {
    ...DESKTOP,
    viewport: { width: 900, height: 600 },
    baseURL: game.url,
  });
  await register(page, "mira");
  await page.getByRole("button", { name: "Build", exact: true }).click();
  await page.getByRole("button", { name: "Find Chart House project site" }).click();
  const shelf = page.getByRole("dialog", { name: "Chart House project" });
  await shelf.waitFor();
  await expectAccessible(page);
  for (const [part, turns] of [
    ["Footing", 0],
    ["Frame", 0],
    ["Lens Assembly", 2],
  ] as const) {
    await shelf.getByRole("button", { name: `Supply prepared ${part}` }).click();
    const turn = shelf.getByRole("button", { name: /^Rotate part/ });
    await turn.waitFor();
    for (let turned = 0; turned < turns; turned++) await turn.click();
    await shelf.getByRole("button", { name: "Fit part" }).click();
  }
  await expectAccessible(page);
  await shelf.getByRole("button", { name: "Finish Chart House" }).click();
  await page.getByText(/^It stands!/).waitFor();
}, 180_000);
