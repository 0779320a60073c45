/*
 * Takes guilds through their whole life, partly in browser pages and partly by visitors who call
 * the server directly. The first story founds a guild, gathers members, and tries roles, chat,
 * rallies and the privacy of a home. The second starts with a guild that already has its building,
 * and goes from station to station until the last member leaves. Both hold on to the server's
 * world, to check what a click has changed and to prepare what would take long to earn. Their
 * steps build on each other, so the order matters.
 */
import { randomUUID } from "node:crypto";
import { HOME_PRIVACY_LEVELS } from "@brindova/content/guilds";
import { ITEM_IDS } from "@brindova/content/items/ids";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { planeDistance } from "@brindova/rules/game/tiles";
import { outdoorTargets } from "@brindova/server/subjects/guilds/chapterhouse";
import { GUILD_START } from "@brindova/server/subjects/guilds/start";
import { closedTo } from "@brindova/server/subjects/house/visitors";
import type { Visitor } from "@brindova/server/testing/visitor";
import { relocate } from "@brindova/server/world/players";
import type { PlayerRecord } from "@brindova/server/world/records";
import type { World } from "@brindova/server/world/World";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { siteBeside } from "../../main/src/social/guilds/siteBeside";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { drawRarely, newcomer, startTown } from "./town";

const open = useBrowser();
const SMALL = { ...DESKTOP, viewport: { width: 900, height: 600 } };

/**
 * Hands back a locator for the whole guild region. It stays usable while the views inside it
 * change, because it is looked up again at each use.
 */
async function openGuild(page: Page) {
  await page.getByRole("button", { name: "Guild", exact: true }).click();
  return page.getByRole("region", { name: "Guild", exact: true });
}

/**
 * Acts for a member who has no browser page. Every call gets an actionId of its own, and a refusal
 * fails the test with the server's answer as the message.
 */
async function change(member: Visitor, path: string, body: object = {}) {
  const answer = await member.call("POST", `/v1/guilds${path}`, { actionId: randomUUID(), ...body });
  expect(answer.status, JSON.stringify(answer.body)).toBe(200);
}

/** Where there is room for a Chapterhouse beside somebody. */
function besideFreeGround({ structures }: World, { x, y }: Point): Point {
  // Looks outward along the two axes, nearest first and up to 199 tiles. With away = 3 it tries 3
  // tiles right, left, down and up, but no diagonals; with 0 it tries the spot itself.
  for (let away = 0; away < 200; away++) {
    for (const [dx, dy] of [
      [away, 0],
      [-away, 0],
      [0, away],
      [0, -away],
    ]) {
      // The place is where the player would stand. The site tested is what siteBeside makes of it,
      // the function from the page's own source, so the test doesn't work out a spot of its own.
      // No placement error means that it is free.
      const place = { x: x + dx * TILE_SIZE, y: y + dy * TILE_SIZE };
      const site = {
        id: "site",
        templateId: "GUILD_CHAPTERHOUSE",
        rotation: 0,
        version: 1,
        ownerId: "",
      } as const;
      if (!openLandPlacementError(structures, { ...site, ...siteBeside(place) })) return place;
    }
  }
  throw new Error("There is no free ground.");
}

test("a guild is founded and signed, takes in who applied, talks, and looks for company", async () => {
  const town = await startTown({});
  const mara = await open(town.url, SMALL);
  await newcomer(mara, "mara");
  await drawRarely(mara);
  const dara = await open(town.url, PHONE);
  await newcomer(dara, "dara");
  await drawRarely(dara);
  // These two act through calls only, as signers of the charter and as members to be managed.
  const [kai, lio] = await Promise.all(["kai", "lio"].map(town.visitor));
  // Only now: every newcomer comes with buildings.
  relocate(town.player("mara"), besideFreeGround(town.world(), town.player("mara").record.position));

  const hall = await openGuild(mara);
  await hall.getByRole("button", { name: "Found a guild" }).click();
  await hall.getByLabel("Guild name").fill("Reed Wardens");
  // Too odd a tag on purpose: the form has to name the rule and stay open for the correction.
  await hall.getByLabel("Tag").fill("r!");
  await mara.keyboard.press("Enter");
  await hall.getByText("A tag has 2 to 5 letters from A to Z, or digits.").waitFor();
  await hall.getByLabel("Tag").fill("reed");
  await expectAccessible(mara);
  await mara.keyboard.press("Enter");
  // The id shown on the page is also the key of the guild in the world's record and the owner of
  // its building, and is used as both below.
  const charterId = await hall.locator("code").innerText();
  // The founder and two signers make the 3 in "3/15".
  for (const signer of [kai, lio]) await change(signer, `/${charterId}/cosign`);
  await hall.getByText("Rank 1 · 3/15").waitFor();
  const establish = hall.getByRole("button", { name: "Establish Chapterhouse site beside me" });
  await establish.click();
  await establish.waitFor({ state: "detached" });
  await hall.getByRole("button", { name: "Edit charter & heraldry" }).click();
  await hall.getByLabel("Membership").selectOption("apply");
  await hall.getByLabel("Crest").selectOption("oak");
  // The empty entry between the commas must vanish, and "Night Sailing" becomes "night-sailing",
  // which leaves two tags.
  await hall.getByLabel("Playstyles (comma separated)").fill("Night Sailing, , trade");
  await hall.getByRole("button", { name: "Save" }).last().click();
  // Reads the record again at every call, so that polling sees the latest state.
  const guild = () => town.world().record.guilds[charterId];
  await expect.poll(() => guild().playstyleTags).toEqual(["night-sailing", "trade"]);
  expect(town.world().structure(guild().chapterhouseId!)).toMatchObject({ ownerId: charterId });
  await expectAccessible(mara);

  const compass = await openGuild(dara);
  await compass.getByLabel("Message").fill("I know the reeds");
  await compass.getByRole("button", { name: "Apply" }).click();
  await dara.getByText("Request sent").waitFor();
  await hall.getByRole("button", { name: "Invitations & applications" }).click();
  await expectAccessible(dara);
  await hall.getByText("dara: I know the reeds").waitFor();
  await hall.getByRole("button", { name: "Accept" }).click();
  await compass.getByText("Rank 1 · 4/15").waitFor();
  // Once she is accepted, the note about her request has to go from dara's page.
  await dara.getByText("Request sent").waitFor({ state: "detached" });

  await hall.getByRole("button", { name: "Roster" }).click();
  await hall.getByLabel("Role: dara").selectOption("steward");
  await hall.getByLabel("Role: lio").selectOption("initiate");
  await compass.getByRole("button", { name: "Roster" }).click();
  // Dara can do this only as a steward, so the click waits until mara's change has reached her
  // page. It lifts lio from initiate to member.
  await compass.getByLabel("Role: lio").selectOption("member");
  await expect
    .poll(() => guild().members.map(({ role }) => role))
    .toEqual([...["guildmaster", "member", "member", "steward"]]);
  // With lio a member there is no one left whose role a steward may choose, so the choices must
  // disappear from dara's page.
  await compass.getByLabel(/^Role: /).waitFor({ state: "detached" });
  await expectAccessible(dara);
  // The second press of a double click doesn't take the question away.
  const lioInRoster = hall.getByRole("listitem").filter({ hasText: "lio" });
  await lioInRoster.getByRole("button", { name: "Remove" }).dblclick();
  const question = mara.getByRole("dialog", { name: "Remove: lio" });
  // This is the button inside the question; the one in the roster only asked. Four members less
  // lio leaves three.
  await question.getByRole("button", { name: "Remove" }).click();
  await expect.poll(() => guild().members).toHaveLength(3);

  // One text runs from right to left, the other has umlauts, and both must come through unchanged
  // in both logs. "as const" keeps page, region and words as separate types when the rows are
  // taken apart.
  for (const [page, place, words] of [
    [mara, hall, "مرحبا بكم"],
    [dara, compass, "Grüße vom Schilf"],
  ] as const) {
    await place.getByRole("button", { name: "Guild chat" }).click();
    await place.getByLabel("I agree to the Community Rules").check();
    await place.getByRole("button", { name: "Confirm" }).click();
    await place.getByLabel("Message").fill(words);
    await page.keyboard.press("Enter");
  }
  for (const place of [hall, compass]) {
    await place.getByRole("log").getByText("مرحبا بكم").waitFor();
    await place.getByRole("log").getByText("Grüße vom Schilf").waitFor();
  }
  await expectAccessible(dara);

  for (const place of [hall, compass]) await place.getByRole("button", { name: "My Guild" }).first().click();
  await hall.getByRole("button", { name: "Group Rally Board" }).click();
  await hall.getByLabel("Rally title").fill("To the Observatory");
  await hall.getByRole("button", { name: "Post rally" }).click();
  await compass.getByRole("button", { name: "Group Rally Board" }).click();
  await compass.getByRole("button", { name: "Join Group" }).click();
  // Joined first, closed afterwards: closing has to remove a rally that somebody has already
  // joined.
  await compass.getByRole("button", { name: "Joined" }).waitFor();
  await hall.getByRole("button", { name: "Close rally" }).click();
  await expect.poll(() => guild().rallies).toEqual([]);

  await hall.getByRole("button", { name: "Safe House privacy" }).click();
  const world = town.world();
  const house = world.homeOf(town.player("mara").account.id)!;
  const welcome = [];
  // The server must have stored a level before dara's access is asked for, hence the poll in each
  // round. The answers are gathered in the order of the levels: closed to her at the first two,
  // open at the last two. The loop ends on an open level, and her visit below depends on that.
  for (const level of HOME_PRIVACY_LEVELS) {
    await hall.getByLabel("Who may enter").selectOption(level);
    await expect.poll(() => town.player("mara").record.homePrivacy).toBe(level);
    welcome.push(!closedTo(world, town.player("dara"), house));
  }
  expect(welcome).toEqual([false, false, true, true]);
  await dara.getByRole("button", { name: "Close Guild" }).click();
  // Her guild view is closed by now, so that the key is meant for the door in front of her.
  await town.bring(dara, "dara", structureDoor(house).door);
  await dara.keyboard.press("e");
  // Outdoors there may be no surface, which gives undefined and lets the poll go on.
  const entered = () => town.player("dara").record.surface?.structureId;
  await expect.poll(entered).toBe(house.id);
}, 360_000);

test("every station of a Chapterhouse does what it promises", async () => {
  const town = await startTown({}, GUILD_START);
  const mara = await open(town.url, SMALL);
  await newcomer(mara, "mara");
  await drawRarely(mara);
  const world = town.world();
  // The start handed to the town already contains a guild, and its first is the one used here.
  const [guild] = Object.values(world.record.guilds);
  const house = world.structure(guild.chapterhouseId!)!;
  // Guild and record are the server's own objects, kept for the whole story. What is written to
  // them takes effect in the world, and later checks read the same objects.
  const { record } = town.player("mara");
  const surface: PlayerRecord["surface"] = {
    homeId: guild.id,
    floor: 0,
    x: 128,
    y: 144,
    structureId: house.id,
    kind: "cabin",
    buildingTemplate: "GUILD_CHAPTERHOUSE",
  };
  // She is put inside without having come through the door, so the place outside has to be noted
  // by hand.
  record.outside = record.position;
  // Stands her at a point indoors, uses the station there and gives back its dialog. The title
  // must be the station's own, as the dialog is known by it.
  const goTo = (title: string, x: number, y: number) => town.use(mara, "mara", { x, y }, title, surface);

  const desk = await goTo("Charter Desk", 208, 84);
  await desk.getByRole("button", { name: "Contribute 25 Crowns" }).click();
  await desk.getByRole("button", { name: "Coastal Timber & Stone Drive" }).click();
  await desk.getByText("Coastal Timber & Stone Drive: 0/400").waitFor();
  await desk.getByRole("button", { name: "Harbor Hearth · 1 Seal" }).click();
  await expect.poll(() => guild.boons.length).toBe(1);
  await expectAccessible(mara);
  await desk.getByRole("button", { name: "Close" }).click();

  // One unit short of the 400 announced at the desk, so a single contribution can finish the
  // drive. The chronicle is asked about that further down.
  guild.endeavors[0].currentUnits = 399;
  // Twelve kinds of goods, one of each: slice(1, 13) leaves out the first id and stops before
  // index 13. That fills the list enough to show whether the dialog opens at its top.
  guild.depot = Object.fromEntries(ITEM_IDS.slice(1, 13).map((itemId) => [itemId, 1]));
  const depot = await goTo("Supply Depot", 68, 136);
  await depot.getByRole("button", { name: "Take 1" }).last().waitFor();
  expect(await depot.locator(".dialog-body").evaluate((body) => body.scrollTop), "one sees what came").toBe(
    0,
  );
  await depot
    .getByRole("button", { name: /Wood|Timber|Vurozore/i })
    .first()
    .click();
  await expect.poll(() => guild.depot.VUROZORE).toBe(1);
  // The price is left open in the pattern. That the order was taken shows in the offer to cancel
  // it.
  await depot.getByRole("button", { name: /^Post · \d+ Crowns$/ }).click();
  await depot.getByRole("button", { name: "Cancel & refund" }).waitFor();
  await expectAccessible(mara);
  await depot.getByRole("button", { name: "Close" }).click();

  const folio = await goTo("Guild Scroll Folio", 96, 40);
  // A scroll has to be archived in the folio before it can be studied there.
  await folio
    .getByRole("button", { name: /^Archive / })
    .first()
    .click();
  await folio.getByRole("button", { name: "Study" }).click();
  await expect.poll(() => town.player("mara").record.knowledge.learnedScrollIds.length).toBe(1);
  await folio.getByRole("button", { name: "Close" }).click();

  // Gives her one chowder in the first slot, in place of whatever was there. with() returns a new
  // array and leaves the old one untouched, so the bag is replaced as a whole.
  record.bag = { ...record.bag, slots: record.bag.slots.with(0, { itemId: "HARBOR_CHOWDER", qty: 1 }) };
  const banquet = await goTo("Banquet Table", 136, 56);
  await banquet.getByRole("button", { name: "Contribute Harbor Root Chowder" }).click();
  await expect.poll(() => guild.banquet).toEqual({ HARBOR_CHOWDER: 1 });
  await banquet.getByRole("button", { name: "Dine together" }).click();
  // Dining uses up the one portion, and its entry must be gone, not left standing at 0.
  await expect.poll(() => guild.banquet).toEqual({});
  await banquet.getByRole("button", { name: "Close" }).click();

  // The second of the outdoor targets. No surface is passed on this time, since the link stands
  // outside.
  const [, courtyard] = outdoorTargets(world, town.player("mara"));
  const links = await town.use(mara, "mara", courtyard, "Guild Waygate Link");
  // Attuning comes first; the journey is offered after it.
  await links.getByRole("button", { name: "Attune" }).click();
  await expectAccessible(mara);
  await links.getByRole("button", { name: "Travel" }).click();
  await links.waitFor({ state: "detached" });
  // Proves that she really went somewhere: more than 1000 from where she used the link.
  expect(planeDistance(record.position, courtyard)).toBeGreaterThan(1000);

  const hall = await openGuild(mara);
  await hall.getByRole("button", { name: "Living Guild Chronicle" }).click();
  // The tick shows that the drive was completed by the contribution at the depot, and the roster
  // counts mara alone.
  await hall.getByText(/Coastal Timber & Stone Drive ✓ · Roster: 1/).waitFor();
  await expectAccessible(mara);

  // As the last member she takes the guild with her. The page must say so before she confirms, and
  // afterwards the building must be gone from the world as well.
  await hall.getByRole("button", { name: "Leave guild" }).click();
  await hall.getByText("the guild ends, with its Trust Crowns and its Chapterhouse").waitFor();
  await hall.getByRole("button", { name: "Confirm" }).click();
  await hall.getByRole("button", { name: "Found a guild" }).waitFor();
  expect(world.structure(house.id)).toBeUndefined();
});
