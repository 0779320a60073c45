import { resolve } from "node:path";
import { getMachine, machineWorldPosition } from "@brindova/content/machines";
import { PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import type { Point } from "@brindova/content/world-geography/units";
import { refitSiteNear } from "@brindova/rules/house/refitSite";
import { siteCenter } from "@brindova/rules/play/sites";
import { type RunningServer, startServer } from "@brindova/server/serve";
import { HEAD_START, raise } from "@brindova/server/subjects/headStart";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { relocate } from "@brindova/server/world/players";
import type { PlacedStructure } from "@brindova/server/world/records";
import type { Subject } from "@brindova/server/world/subject";
import type { World } from "@brindova/server/world/World";
import { afterEach, beforeEach, expect, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { CoastPlayer } from "./coast-player";
import { register, stateOf } from "./online-player";

const open = useBrowser();
let game: RunningServer;
let world: World;

/** An empty Workshop a few steps from the house, before which the player starts. */
const HOMESTEAD: Subject = {
  welcome(opened, player) {
    world = opened;
    const house = world.homeOf(player.account.id)!;
    player.record.commissioned = [];
    player.record.assembly = {
      id: house.id,
      templateId: "GROVE_HEART",
      version: 1,
      revision: 1,
      family: "Grove",
      branch: "base",
      starter: true,
      paid: { Vurozore: 0, Vudadorov: 0 },
    };
    player.record.position = { x: (house.x + 1.5) * 32, y: (house.y - 0.6) * 32 };
    world.rebuild(raise(world, player, "WORKSHOP")!, { machines: [] });
    // Where one lands is left to chance, and a silo before the house would take its presses.
    const isNeeded = ({ templateId }: PlacedStructure) => ["CABIN", "WORKSHOP"].includes(templateId);
    world.remove(world.structures.filter((one) => one.ownerId === player.account.id && !isNeeded(one)));
  },
};

beforeEach(async () => {
  const pages = resolve(import.meta.dirname, "../../main/dist-stories");
  game = await startServer({ port: 0, pages, subjects: [...SUBJECTS, HEAD_START, HOMESTEAD] });
});
afterEach(() => game.close());

/** The middle of a building of the player. */
function middleOf(templateId: string) {
  const own = world.structures.findLast(
    (one) => one.ownerId !== PUBLIC_OWNER_ID && one.templateId === templateId,
  );
  return siteCenter(own!);
}

/** Beside the house, where there is room for a fitting too. */
function besideFreeGround(): Point {
  const home = world.structures.findLast((one) => one.templateId === "CABIN")!;
  const places = [-4, 20, 44, 68, 92].flatMap((along) => [
    { x: home.x * 32 + along, y: home.y * 32 - 12 },
    { x: home.x * 32 + along, y: home.y * 32 + 108 },
    { x: home.x * 32 - 12, y: home.y * 32 + along },
    { x: home.x * 32 + 108, y: home.y * 32 + along },
  ]);
  const { structures } = world;
  return places.find((owner) => refitSiteNear({ house: home, floors: undefined, structures, owner }))!;
}

/** A long press on a building opens its shelf. */
async function manage(player: CoastPlayer, templateId: string, name: string) {
  const { mouse } = player.page;
  const { x, y } = await player.onScreen(middleOf(templateId));
  await mouse.move(x, y);
  await mouse.down();
  const shelf = player.page.getByRole("region", { name: `Manage ${name}` });
  await shelf.waitFor();
  await mouse.up();
  return shelf;
}

test("a house is restyled and raised, a fence taken down, and a Workbench pooled that opens the way to a Sawmill", async () => {
  const page = await open("/play/#register", {
    ...DESKTOP,
    viewport: { width: 900, height: 600 },
    baseURL: game.url,
  });
  await register(page, "mira");
  const player = new CoastPlayer(page);

  const house = await manage(player, "CABIN", "House");
  await expectAccessible(page);
  await house.getByRole("button", { name: "Style House" }).click();
  const exterior = page.getByRole("dialog", { name: "House exterior" });
  await expectAccessible(page);
  const other = exterior.getByRole("group", { name: "Painted trim" }).getByRole("radio", { checked: false });
  await other.first().check();
  await exterior.getByRole("button", { name: "Apply free style" }).click();
  await exterior.waitFor({ state: "hidden" });
  await manage(player, "CABIN", "House");
  await house.getByRole("button", { name: "Upgrade to Tier 2" }).click();
  await house.getByRole("button", { name: "Upgrade to Tier 3" }).waitFor();
  await house.getByRole("button", { name: "Hold to dismantle" }).hover();
  await page.mouse.down();
  const progress = house.getByRole("progressbar");
  await progress.waitFor();
  await page.mouse.up();
  await progress.waitFor({ state: "hidden" });
  // A fitting needs free ground beside whoever sets it up.
  const mira = world.playerNamed("mira")!;
  const before = mira.record.position;
  const moveTo = async (place: typeof before) => {
    relocate(mira, place);
    await expect.poll(async () => Math.round(Number((await stateOf(page)).x))).toBe(Math.round(place.x));
    // The world draws the new place a frame later, and lets go of all keys.
    await page.evaluate(
      () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))),
    );
  };
  relocate(mira, besideFreeGround());
  await house.getByRole("button", { name: "Contribution fittings" }).click();
  const fittings = page.getByRole("region", { name: "Contribution fittings" });
  await fittings.getByLabel("Installed").selectOption({ label: "Add a second fitting" });
  await fittings.getByRole("button", { name: "Tide" }).click();
  await expectAccessible(page);
  await fittings.getByRole("button", { name: "Preview refit" }).click();
  await fittings.getByText("Gain Tide Sluice · Route").waitFor();
  await fittings.getByRole("button", { name: "Fit contribution" }).click();
  await fittings.waitFor({ state: "hidden" });
  await moveTo(before);

  const build = page.getByRole("button", { name: "Build", exact: true });
  await build.click();
  await page.getByRole("button", { name: "Choose Wood Fence" }).click();
  await page.getByRole("button", { name: "Confirm", exact: true }).click();
  await page.getByText(/^Fence wood complete/).waitFor();
  // The answer comes before the fence does: with the next place the page knows both. The nearest building is meant.
  const built = middleOf("FENCE_WOOD");
  await moveTo({ x: built.x + 2, y: built.y - 20 });
  // Beside it the held key does the same, also while the sail of a boat is in the way.
  await page.keyboard.down("e");
  const fence = page.getByRole("region", { name: "Manage Wood Fence" });
  await fence.waitFor();
  await page.keyboard.up("e");
  await fence.getByRole("button", { name: "Hold to dismantle" }).hover();
  await page.mouse.down();
  await fence.waitFor({ state: "hidden" });
  await page.mouse.up();

  const sawmill = page.getByRole("listitem").filter({ hasText: "· Sawmill" });
  await build.click();
  await page.getByRole("button", { name: /^What comes later/ }).click();
  await sawmill.getByText("Requires built Timber Workbench").waitFor();
  await page.getByRole("button", { name: "Close Build" }).click();
  // Close enough to its bay that no find on the shore is nearer.
  const workshop = world.builtBy(mira.account.id).find(({ templateId }) => templateId === "WORKSHOP")!;
  await player.walkTo(machineWorldPosition(workshop, getMachine("MACHINE_WORKBENCH")!), 28, 40);
  await page.keyboard.press("e");
  await page.getByRole("button", { name: "Contribute Toward Timber Workbench" }).click();
  await page.getByText("#1 mira").waitFor();
  await expectAccessible(page);
  await page.getByRole("button", { name: "Back to coast (Esc)" }).click();
  await build.click();
  await expect.poll(() => sawmill.getByRole("button", { name: "Choose Sawmill" }).isVisible()).toBe(true);
  await page.getByRole("button", { name: /^Choose Blacksmith/ }).waitFor();
}, 420_000);
