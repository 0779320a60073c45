/*
 * Follows one player through restyling and raising a house, refitting it, fencing, dismantling and
 * pooling a Workbench. HOMESTEAD prepares the world on arrival and keeps it in a shared variable,
 * from which the helpers work out where buildings and free ground lie. Those world positions are
 * turned into mouse presses by CoastPlayer, or into moves by the town's bring. The test goes back
 * and forth between page and world, so its steps depend on the state left by the ones before.
 */
import { getMachine, machineWorldPosition } from "@brindova/content/machines";
import { PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import type { Point } from "@brindova/content/world-geography/units";
import { refitSiteNear } from "@brindova/rules/house/refitSite";
import { siteCenter } from "@brindova/rules/play/sites";
import { raise } from "@brindova/server/subjects/headStart";
import { relocate } from "@brindova/server/world/players";
import type { PlacedStructure } from "@brindova/server/world/records";
import type { Subject } from "@brindova/server/world/subject";
import type { World } from "@brindova/server/world/World";
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { CoastPlayer } from "./coast-player";
import { register } from "./online-player";
import { startTown } from "./town";

const open = useBrowser();
/**
 * Filled by welcome. middleOf and besideFreeGround read it, so neither may be called before the
 * player has entered.
 */
let world: World;

/** An empty Workshop a few steps from the house, before which the player starts. */
const HOMESTEAD: Subject = {
  // Replaces what the player was given with a known start: nothing commissioned, a base Grove
  // heart bound to the house by its id, and a Workshop without machines. The missing machines
  // matter, since the Sawmill must still be locked when the test first looks for it.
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
    // Buildings are placed in tiles and players in units of 32 to a tile. A house at tile 10, 20
    // puts the player at 368, 620.8, a little above its upper edge.
    player.record.position = { x: (house.x + 1.5) * 32, y: (house.y - 0.6) * 32 };
    world.rebuild(raise(world, player, "WORKSHOP")!, { machines: [] });
    // Where one lands is left to chance, and a silo before the house would take its presses.
    const isNeeded = ({ templateId }: PlacedStructure) => ["CABIN", "WORKSHOP"].includes(templateId);
    // Runs after raise, so the new Workshop has to be among the templates that are kept.
    // Structures of other owners stay as they are.
    world.remove(world.structures.filter((one) => one.ownerId === player.account.id && !isNeeded(one)));
  },
};

/** The middle of a building of the player. */
function middleOf(templateId: string) {
  // The town has public buildings of the same templates, hence the test of the owner. Taking the
  // last match gives the one added latest to the list, such as the fence that was just built.
  const own = world.structures.findLast(
    (one) => one.ownerId !== PUBLIC_OWNER_ID && one.templateId === templateId,
  );
  return siteCenter(own!);
}

/** Beside the house, where there is room for a fitting too. */
function besideFreeGround(): Point {
  const home = world.structures.findLast((one) => one.templateId === "CABIN")!;
  // Twenty places around the house, five along each of its four sides. They lie 12 units outside a
  // square of 96: for a home.x of 10 the left side is at 308 and the right one at 428.
  const places = [-4, 20, 44, 68, 92].flatMap((along) => [
    { x: home.x * 32 + along, y: home.y * 32 - 12 },
    { x: home.x * 32 + along, y: home.y * 32 + 108 },
    { x: home.x * 32 - 12, y: home.y * 32 + along },
    { x: home.x * 32 + 108, y: home.y * 32 + along },
  ]);
  const { structures } = world;
  // The first place wins from which the rules find a site for a fitting. Asking the same rule as
  // the game spares the test a guess about trees or neighbours in the way.
  return places.find((owner) => refitSiteNear({ house: home, floors: undefined, structures, owner }))!;
}

/** A long press on a building opens its shelf. */
async function manage(player: CoastPlayer, templateId: string, name: string) {
  const { mouse } = player.page;
  const { x, y } = await player.onScreen(middleOf(templateId));
  await mouse.move(x, y);
  // The button stays down until the shelf is there, whatever time that takes on a slow machine.
  // Letting go earlier would make it a short press.
  await mouse.down();
  const shelf = player.page.getByRole("region", { name: `Manage ${name}` });
  await shelf.waitFor();
  await mouse.up();
  return shelf;
}

// All steps share one page and one world, and the limit of 420,000 ms gives them seven minutes
// together.
test("a house is restyled and raised, a fence taken down, and a Workbench pooled that opens the way to a Sawmill", async () => {
  const { url, bring } = await startTown({}, HOMESTEAD);
  const page = await open(`${url}#register`, { ...DESKTOP, viewport: { width: 900, height: 600 } });
  await register(page, "mira");
  const player = new CoastPlayer(page);

  const house = await manage(player, "CABIN", "House");
  await expectAccessible(page);
  await house.getByRole("button", { name: "Style House" }).click();
  const exterior = page.getByRole("dialog", { name: "House exterior" });
  await expectAccessible(page);
  // Asks for a radio that is not checked, so the choice is a real change whichever trim the house
  // starts with.
  const other = exterior.getByRole("group", { name: "Painted trim" }).getByRole("radio", { checked: false });
  await other.first().check();
  await exterior.getByRole("button", { name: "Apply free style" }).click();
  await exterior.waitFor({ state: "hidden" });
  // Opens the shelf again after the dialog. The result is not needed: a locator is looked up anew
  // at each use, so house finds the reopened shelf too.
  await manage(player, "CABIN", "House");
  await house.getByRole("button", { name: "Upgrade to Tier 2" }).click();
  await house.getByRole("button", { name: "Upgrade to Tier 3" }).waitFor();
  await house.getByRole("button", { name: "Hold to dismantle" }).hover();
  // Held just until the progress bar shows, then released, which must call the dismantling off.
  // The house is needed for the refit below.
  await page.mouse.down();
  const progress = house.getByRole("progressbar");
  await progress.waitFor();
  await page.mouse.up();
  await progress.waitFor({ state: "hidden" });
  // A fitting needs free ground beside whoever sets it up.
  const mira = world.playerNamed("mira")!;
  // Kept for the way back, as the fitting needs her elsewhere for a while.
  const before = mira.record.position;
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
  await bring(page, "mira", before);

  // Found by its exact name, since other buttons may contain the word Build. The same locator
  // opens the list three times in this test.
  const build = page.getByRole("button", { name: "Build", exact: true });
  await build.click();
  await page.getByRole("button", { name: "Choose Wood Fence" }).click();
  await page.getByRole("button", { name: "Confirm", exact: true }).click();
  await page.getByText(/^Fence wood complete/).waitFor();
  // The answer comes before the fence does: with the next place the page knows both. The nearest building is meant.
  const built = middleOf("FENCE_WOOD");
  await bring(page, "mira", { x: built.x + 2, y: built.y - 20 });
  // Beside it the held key does the same, also while the sail of a boat is in the way.
  await page.keyboard.down("e");
  const fence = page.getByRole("region", { name: "Manage Wood Fence" });
  await fence.waitFor();
  await page.keyboard.up("e");
  await fence.getByRole("button", { name: "Hold to dismantle" }).hover();
  await page.mouse.down();
  // This time the button is released after the shelf has gone, so the hold runs to its end and the
  // fence is really taken down.
  await fence.waitFor({ state: "hidden" });
  await page.mouse.up();

  // One locator for the entry before and after the Workbench: first it must name the missing
  // requirement, later it must offer the choice.
  const sawmill = page.getByRole("listitem").filter({ hasText: "· Sawmill" });
  await build.click();
  await page.getByRole("button", { name: /^What comes later/ }).click();
  await sawmill.getByText("Requires built Timber Workbench").waitFor();
  await page.getByRole("button", { name: "Close Build" }).click();
  // Right at its bay: the Workshop itself, the House and finds on the shore take presses too.
  const workshop = world.builtBy(mira.account.id).find(({ templateId }) => templateId === "WORKSHOP")!;
  await bring(page, "mira", machineWorldPosition(workshop, getMachine("MACHINE_WORKBENCH")!));
  await page.keyboard.press("e");
  await page.getByRole("button", { name: "Contribute Toward Timber Workbench" }).click();
  await page.getByText("#1 mira").waitFor();
  await expectAccessible(page);
  await page.getByRole("button", { name: "Back to coast (Esc)" }).click();
  await build.click();
  // isVisible answers at once instead of waiting, so it is polled until the unlocked entry has
  // reached the page.
  await expect.poll(() => sawmill.getByRole("button", { name: "Choose Sawmill" }).isVisible()).toBe(true);
  await page.getByRole("button", { name: /^Choose Blacksmith/ }).waitFor();
}, 420_000);
