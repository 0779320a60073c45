/*
 * Plays a guild's life through the same calls and acts that a player's page sends, in worlds built
 * anew for each test. Most tests start from a town of four: mara founds a guild there and two
 * others sign it, or a prepared guild already has its Chapterhouse and all four stand inside. From
 * there they send calls as one player or another and read the result from answers, from what is
 * seen, or straight from the world's record. Where a state would take long to reach by calls, it
 * is written into the record first. Days go by through a faked clock, and a second world started
 * from the first shows what lasts or is mended.
 */
import { randomUUID } from "node:crypto";
import type { HomePrivacy } from "@brindova/content/guilds";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import type {
  GuildApplication,
  GuildChatMessage,
  GuildRally,
  GuildStationData,
  GuildWorkOrders,
  MyGuildView,
} from "@brindova/protocol/rest/guilds";
import { structureDoor } from "@brindova/rules/game/collision";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { planeDistance } from "@brindova/rules/game/tiles";
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { bagOf } from "@brindova/rules/inventory/fixtures";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, pass, restarted, seen } from "../../testing/worlds";
import { type LivePlayer, relocate } from "../../world/players";
import type { World } from "../../world/World";
import { becomeFriends } from "../friends/friendships";
import { HEAD_START } from "../headStart";
import { SUBJECTS } from "../index";
import { partsOf, shapeNewest } from "../parts/parts";
import { GUILD_START } from "./start";

// Just the Date is faked. A test can jump a month ahead with setSystemTime while real timers keep
// running.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

const NAMES = ["mara", "kai", "lio", "dara"];

/**
 * The players come back in the order of NAMES, and the tests take them apart by position: mara
 * first, then kai, lio and dara. Another order would change who founds, who signs and who stays
 * outside.
 */
function townOf(...more: (typeof HEAD_START)[]) {
  const world = emptyWorld([...SUBJECTS, HEAD_START, ...more]);
  return { world, people: NAMES.map((name) => join(world, name)) };
}

/**
 * Each call gets an actionId of its own, since a repeated one would be answered from memory
 * without doing anything. The body is spread last, so a test could still put its own id there.
 */
const post = (world: World, player: LivePlayer, path: string, body: object = {}) =>
  ask(world, player, `POST /v1/guilds${path}`, { actionId: randomUUID(), ...body });
const mine = (world: World, player: LivePlayer) => ask<MyGuildView>(world, player, "GET /v1/guilds/mine");
const coins = ({ record }: LivePlayer) => record.charStats.coins;

/**
 * Takes the first three of the people it is given: mara founds, kai and lio sign, and the guild is
 * active when the id is returned. Dara is left out of it and can be the newcomer.
 */
function foundedBy(world: World, [mara, kai, lio]: LivePlayer[], joinPolicy = "apply"): string {
  post(world, mara, "", { name: "Reed Wardens", tag: "REED", joinPolicy });
  const id = mine(world, mara).guild!._id;
  for (const signer of [kai, lio]) post(world, signer, `/${id}/cosign`);
  return id;
}

test("a guild is founded once, signed by two, and takes in who applied", () => {
  const { world, people } = townOf();
  const [mara, kai, , dara] = people;
  const before = coins(mara);
  // Built once and sent twice with the same actionId, so the second call finds the answer kept
  // from the first. With a new id it would be a second founding.
  const founding = { actionId: randomUUID(), name: "Reed Wardens", tag: "REED", joinPolicy: "apply" };
  // The answer was lost, and the page sends the same again.
  for (let times = 0; times < 2; times++) ask(world, mara, "POST /v1/guilds", founding);
  // One charter costs 150 Crowns. Had the repeated call been carried out too, the purse would not
  // be short by just that.
  expect(coins(mara)).toBe(before - 150);
  const id = mine(world, mara).guild!._id;
  // Nobody has signed yet, so the charter is still a draft and takes no applications. Once kai and
  // lio have signed, the same wish is accepted below.
  expect(() => post(world, dara, `/${id}/apply`, { note: "" })).toThrow("no applications");
  for (const signer of people.slice(1, 3)) post(world, signer, `/${id}/cosign`);
  expect(mine(world, kai)).toMatchObject({
    guild: { status: "active", memberCount: 3 },
    membership: { role: "member" },
  });
  expect(() => post(world, dara, `/${id}/join`)).toThrow("chooses its members");
  post(world, dara, `/${id}/apply`, { note: "I sail" });
  expect(() => ask(world, kai, `GET /v1/guilds/${id}/applications`)).toThrow("steward");
  const { requests } = ask<{ requests: GuildApplication[] }>(
    world,
    mara,
    `GET /v1/guilds/${id}/applications`,
  );
  expect(requests).toMatchObject([{ note: "I sail", accountId: dara.account.id }]);
  // Dara tries to accept her own application. Only the guild's side may answer it, which mara then
  // does with the same request id.
  expect(() => post(world, dara, `/${id}/invites/${requests[0]._id}/respond`, { accept: true })).toThrow(
    "over",
  );
  post(world, mara, `/${id}/invites/${requests[0]._id}/respond`, { accept: true });
  expect(seen(world, dara).you.guild).toMatchObject({ tag: "REED", role: "initiate", rank: 1 });
  // Kai sees the three others online, and all of them wear the tag, dara included, who has only
  // just been let in.
  expect(seen(world, kai).onlineExplorers?.map(({ guildTag }) => guildTag)).toEqual(["REED", "REED", "REED"]);
  // A world started anew from this one still counts four, so the membership is in the record and
  // not just in the running world.
  expect(mine(restarted(world), mara).guild?.memberCount).toBe(4);
});

test("applications of whom the officers blocked take nobody's place", () => {
  const { world, people } = townOf();
  const [mara, , , dara] = people;
  const id = foundedBy(world, people);
  const accountId = join(world, "tom").account.id;
  const application = { kind: "application", accountId, note: "" } as const;
  // A hundred applications are written into the record directly, all from tom. The factory runs
  // for each, which gives every one its own id.
  world.record.guilds[id].requests = Array.from({ length: 100 }, () => ({
    id: randomUUID(),
    ...application,
  }));
  expect(() => post(world, dara, `/${id}/apply`, { note: "" })).toThrow("Too many");
  // Nothing is deleted by hand here: the block alone makes tom's hundred stop counting, and dara's
  // call, refused a moment ago, goes through.
  ask(world, mara, "POST /v1/blocks", { account_id: accountId });
  post(world, dara, `/${id}/apply`, { note: "" });
  // An array must match in length, so the one empty object means that exactly one application is
  // shown, whatever is in it.
  expect(ask(world, mara, `GET /v1/guilds/${id}/applications`)).toMatchObject({ requests: [{}] });
});

test("a full guild invites nobody, and of two officers only one gives its last place away", () => {
  const { world, people } = townOf();
  const [mara, kai, , dara] = people;
  const tom = join(world, "tom");
  const id = foundedBy(world, people);
  post(world, mara, `/${id}/roles`, { targetId: kai.account.id, role: "steward" });
  for (const newcomer of [dara, tom]) post(world, newcomer, `/${id}/apply`, { note: "" });
  const guild = world.record.guilds[id];
  // Filled up to 14 by hand, the guild has a single place left at its first rank: the next member
  // is taken and the one after is refused.
  while (guild.members.length < 14) {
    // Copies an existing member's entry and changes the account. Each account belongs to a player
    // who really joined, as the calls that follow may look members up.
    guild.members.push({
      ...guild.members[2],
      accountId: join(world, `peer${guild.members.length}`).account.id,
    });
  }
  const [first, second] = guild.requests.map((request) => request.id);
  // Answers a function and doesn't call yet, because toThrow needs something to run. The line
  // below calls it at once, where no refusal is expected.
  const accept = (by: LivePlayer, request: string) => () =>
    post(world, by, `/${id}/invites/${request}/respond`, { accept: true });
  accept(mara, first)();
  // The request is gone once mara has accepted it, so kai hears that it is over before the
  // question of room comes up. The second one is still open and fails for want of a place.
  expect(accept(kai, first)).toThrow("That request is over.");
  expect(accept(kai, second)).toThrow("no open places");
  const lea = join(world, "lea");
  expect(() => post(world, mara, `/${id}/invite`, { targetId: "lea" })).toThrow("no open places");
  // A refused invitation must leave nothing behind: lea has no request waiting for her.
  expect(mine(world, lea).requests).toEqual([]);
});

test("nobody joins whose guildmaster a block has parted from them since they were invited or applied", () => {
  const { world, people } = townOf();
  const [mara, , , dara] = people;
  const tom = join(world, "tom");
  const id = foundedBy(world, people);
  post(world, mara, `/${id}/invite`, { targetId: "dara" });
  post(world, tom, `/${id}/apply`, { note: "" });
  // Requests stand newest first. Tom applied after dara was invited, so his application is the
  // first of the two.
  const [application, invitation] = world.record.guilds[id].requests.map((request) => request.id);
  // The block comes after both requests were made, so this is about the moment of accepting and
  // not about that of asking.
  for (const { account } of [dara, tom]) ask(world, mara, "POST /v1/blocks", { account_id: account.id });
  expect(mine(world, dara).requests).toEqual([]);
  const accept = (by: LivePlayer, request: string) => () =>
    post(world, by, `/${id}/invites/${request}/respond`, { accept: true });
  expect(accept(dara, invitation)).toThrow("That request is over.");
  expect(accept(mara, application)).toThrow("That request is over.");

  const [, kai] = people;
  // Kai has blocked nobody. As a steward he still gets neither to see tom's application nor to
  // invite dara, because the guildmaster's block holds for the whole guild.
  post(world, mara, `/${id}/roles`, { targetId: kai.account.id, role: "steward" });
  expect(ask(world, kai, `GET /v1/guilds/${id}/applications`), "nor is their wish shown").toEqual({
    requests: [],
  });
  expect(() => post(world, kai, `/${id}/invite`, { targetId: "dara" })).toThrow("not available");
});

test("rights are judged by role, and a guildmaster can't just vanish", () => {
  const { world, people } = townOf();
  const [mara, kai, lio, dara] = people;
  const id = foundedBy(world, people, "open");
  // An invitation can name its target by username, here with an @ before it, as well as by account
  // id.
  post(world, mara, `/${id}/invite`, { targetId: "@dara" });
  const [{ _id }] = mine(world, dara).requests!;
  post(world, dara, `/${id}/invites/${_id}/respond`, { accept: true });
  const setRole = (by: LivePlayer, of: LivePlayer, role: string) =>
    post(world, by, `/${id}/roles`, { targetId: of.account.id, role });
  setRole(mara, kai, "steward");
  // Each entry holds a call still to be made and a part of the message it must fail with. Checking
  // the words tells apart a refusal for the right reason from any other error.
  const refused: [() => unknown, string][] = [
    [() => setRole(kai, mara, "member"), "initiates only"],
    [() => setRole(kai, dara, "artisan"), "initiates only"],
    [() => setRole(lio, dara, "member"), "steward"],
    [() => post(world, kai, `/${id}/kick`, { targetId: mara.account.id }), "guildmaster"],
    [() => post(world, mara, `/${id}/transfer`, { targetId: dara.account.id }), "initiate"],
    [() => post(world, mara, `/${id}/leave`), "Transfer"],
    [() => post(world, kai, `/${id}/motd`, { text: 5 }), "Check"],
  ];
  for (const [act, words] of refused) expect(act).toThrow(words);
  setRole(kai, dara, "member");
  // With everybody else an initiate, nobody can take the lead, and mara is told to change that
  // before she may leave. Raising kai to member is enough for the transfer.
  for (const mate of [kai, lio, dara]) setRole(mara, mate, "initiate");
  expect(() => post(world, mara, `/${id}/leave`), "what to do first").toThrow("initiate can't lead");
  setRole(mara, kai, "member");
  post(world, mara, `/${id}/transfer`, { targetId: kai.account.id });
  post(world, mara, `/${id}/leave`);
  expect(mine(world, mara)).toMatchObject({ guild: null, requests: [] });
  // Kai leads by now, and his account disappears without a transfer. Lio takes over although only
  // initiates are left, so a guild with members is not left without a guildmaster.
  world.forget(kai.account.id);
  expect(mine(world, lio).membership?.role).toBe("guildmaster");
  post(world, lio, `/${id}/kick`, { targetId: dara.account.id });
  expect(dara.notice?.text).toBe("You were removed from your guild.");
});

test("members talk, and a block silences both ways", () => {
  const { world, people } = townOf();
  const [mara, kai, lio] = people;
  const id = foundedBy(world, people);
  const heard: unknown[] = [];
  // Replaces what would reach kai's page and keeps just the type of each push. It is set before
  // the block, so a push from that would be noticed too.
  kai.send = (push) => heard.push(push.type);
  ask(world, kai, "POST /v1/blocks", { account_id: lio.account.id });
  const { message } = post(world, mara, `/${id}/chat`, { body: "مرحبا" }) as { message: GuildChatMessage };
  post(world, lio, `/${id}/chat`, { body: "Grüße" });
  // Two messages were sent and one push arrived: mara's came through, lio's did not. The history
  // agrees below, with one line for kai and two for mara.
  expect(heard).toEqual(["guild_chat"]);
  const linesOf = (player: LivePlayer) =>
    ask<{ messages: GuildChatMessage[] }>(world, player, `GET /v1/guilds/${id}/chat`).messages.length;
  expect([message.body, linesOf(kai), linesOf(mara)]).toEqual(["مرحبا", 1, 2]);
});

test("whoever may not write to others leads their guild without words", () => {
  const { world, people } = townOf();
  const [mara] = people;
  const id = foundedBy(world, people);
  // The decision goes straight into the record, with an id that doesn't matter here. It alone
  // takes away mara's right to write, while her role stays guildmaster.
  world.record.decisions.push({ id, accountId: mara.account.id, kind: "restrict", reason: "" });
  const { regionId, language, playstyleTags, listedInDirectory, heraldry } = mine(world, mara).guild!;
  // All of it is taken from the charter as it stands, apart from the join policy. The calls are
  // then complete and can fail over the words alone.
  const charter = { joinPolicy: "open", regionId, language, playstyleTags, listedInDirectory, heraldry };
  const rally = { title: "Ahoy", activity: "observatory" };
  const written: [string, object][] = [
    [`/${id}/motd`, { text: "Ahoy" }],
    [`/${id}/charter`, { ...charter, description: "Ahoy" }],
    [`/${id}/artisans`, { optIn: true, note: "Ahoy", professionTags: [] }],
  ];
  for (const [path, words] of written) expect(() => post(world, mara, path, words)).toThrow("may not write");
  expect(() => ask(world, mara, `POST /v1/guilds/${id}/rallies`, rally)).toThrow("may not write");
  // The same call with an empty description is accepted, which shows that the words were refused
  // and not the change of the charter.
  post(world, mara, `/${id}/charter`, { ...charter, description: "" });
});

test("a rally brings members into one group, as long as that has room", () => {
  const { world, people } = townOf();
  const [mara, kai, lio] = people;
  const id = foundedBy(world, people);
  ask(world, mara, `POST /v1/guilds/${id}/rallies`, { title: "Glass", activity: "observatory" });
  const shown = (player: LivePlayer) =>
    ask<{ rallies: GuildRally[] }>(world, player, `GET /v1/guilds/${id}/rallies`).rallies[0];
  // The one seat taken is mara's own, since whoever calls the rally counts.
  expect(shown(kai)).toMatchObject({ seats: 1, available: true, joined: false });
  ask(world, kai, `POST /v1/guilds/${id}/rallies/${shown(kai).id}/join`, {});
  expect(shown(kai)).toMatchObject({ seats: 2, joined: true });
  // Joining a rally puts kai into the group mara is in, so both now have the same crew.
  expect(seen(world, kai).you.flotillaId).toBe(mara.record.crewId);
  expect(() => ask(world, kai, `POST /v1/guilds/${id}/rallies/${shown(kai).id}/close`, {})).toThrow("else's");
  // Two are in the group already, so a limit of 2 leaves no room. Lio still sees the rally, but as
  // not available, and joining it is refused.
  act(world, mara, "GROUP_UPDATE", { max_size: 2 });
  expect(shown(lio)).toMatchObject({ seats: 2, available: false });
  expect(() => ask(world, lio, `POST /v1/guilds/${id}/rallies/${shown(lio).id}/join`, {})).toThrow("full");
});

test.each<[HomePrivacy, string[]]>([
  ["private", []],
  ["friends", ["kai"]],
  ["guild", ["kai", "lio"]],
  ["public", ["kai", "lio", "dara"]],
])("a house that is %s lets in %j", (access, welcome) => {
  const { world, people } = townOf();
  const [mara, kai] = people;
  // Kai and lio share the guild with mara, and kai is her friend as well. Dara is neither, so each
  // wider setting lets in one person more.
  foundedBy(world, people);
  becomeFriends(world, mara, kai);
  const house = world.homeOf(mara.account.id)!;
  post(world, mara, "/home-privacy", { access });
  // Puts everybody but the owner at the door, one after the other, and keeps those whose attempt
  // succeeds. It changes the world as it asks: whoever is kept stands inside afterwards.
  const entered = () =>
    people.slice(1).filter((guest) => {
      relocate(guest, structureDoor(house).door);
      return act(world, guest, "INTERACT_START", { target_id: `world-cabin:${house.id}` }).status === "ok";
    });
  const guests = entered();
  expect(guests.map(({ account }) => account.username)).toEqual(welcome);
  for (const guest of guests) expect(seen(world, guest).targets.map(({ id }) => id)).toEqual(["cabin-exit"]);
  // A private house has no guests, so there is nobody to block anyone and this part is skipped.
  const [first] = guests;
  if (first) {
    ask(world, first, "POST /v1/blocks", { account_id: mara.account.id });
    pass(world, 1000);
    // After a second of the world's time the guest who blocked the owner is out and the others are
    // still in. For a public house that gives false, true, true.
    expect(guests.map(({ record }) => record.surface !== undefined)).toEqual(
      guests.map((one) => one !== first),
    );
  }
  // The setting is the same as before, yet saving it sends out everybody who is inside.
  post(world, mara, "/home-privacy", { access });
  expect(guests.some(({ record }) => record.surface)).toBe(false);
  // With the owner gone from the world nobody gets in, not even into a public house.
  world.leave(mara.account.id);
  expect(entered()).toEqual([]);
});

test("a Chapterhouse finds the nearest free ground beside its guildmaster", () => {
  const { world, people } = townOf();
  const [mara] = people;
  const id = foundedBy(world, people);
  const { x, y } = world.ownedBy(mara.account.id)[0];
  relocate(mara, { x: (x + 1) * TILE_SIZE, y: (y - 3) * TILE_SIZE });
  // The place asked for is one that mara's own structure already takes, so the Chapterhouse can't
  // stand right there and has to move to free ground. Within 9 tiles is near enough.
  post(world, mara, `/${id}/chapterhouse`, { action: "place", x, y });
  const house = world.structures.find(({ templateId }) => templateId === "GUILD_CHAPTERHOUSE")!;
  expect(openLandPlacementError(world.structures, house, house.id)).toBeUndefined();
  expect(planeDistance(house, { x, y })).toBeLessThan(9);
});

/** Everybody stands in the Chapterhouse of a guild of the third rank. */
function chapterhouseDay() {
  // GUILD_START brings a guild that is already there, so nothing has to be founded, signed or
  // built.
  const { world, people } = townOf(GUILD_START);
  const [mara] = people;
  const guild = Object.values(world.record.guilds)[0];
  const house = world.structure(guild.chapterhouseId!)!;
  const enter = (player: LivePlayer) => {
    const door = seen(world, player).targets.find(({ id }) => id.startsWith("guild-house:"))!;
    relocate(player, door);
    expect(act(world, player, "INTERACT_START", { target_id: door.id }).status).toBe("ok");
    player.record.position = { x: 128, y: 116 };
  };
  // Read before anybody goes in, while mara still stands outside. Everybody is put there first,
  // because the door is found among what they see from that spot.
  const { position } = mara.record;
  for (const player of people) {
    player.record.position = position;
    enter(player);
  }
  const work = (player: LivePlayer, action: string, more: object = {}) =>
    post(world, player, `/${guild.id}/station`, { action, ...more });
  // One answer carries the endeavors, the audit and the waygates, so several tests read from it.
  const data = (player: LivePlayer) =>
    ask<GuildStationData>(world, player, `GET /v1/guilds/${guild.id}/endeavors`);
  return { world, people, guild, house, work, data };
}

test("each station opens where it stands, and does its work there only", () => {
  const { world, people, guild, house, work, data } = chapterhouseDay();
  const [mara, kai] = people;
  const stations = seen(world, mara).targets.filter(({ action }) => action === "GUILD_STATION");
  // The order matters as well: the second entry is opened below and must be the depot.
  expect(stations.map(({ label }) => label)).toEqual([
    "Charter Desk",
    "Supply Depot",
    "Banquet Table",
    "Guild Scroll Folio",
  ]);
  expect(act(world, mara, "INTERACT_START", { target_id: stations[1].id }).data).toMatchObject({
    open_panel: "guild_station",
    structure_id: house.id,
    station: "depot",
  });
  const trust = guild.trustCrowns;
  work(kai, "donate", { quantity: 25 });
  expect(guild.trustCrowns).toBe(trust + 25);
  expect(() => work(kai, "endeavor", { templateId: "timber-stone" })).toThrow("steward");
  work(mara, "endeavor", { templateId: "timber-stone" });
  work(mara, "endeavor", { templateId: "harvest" });
  // Two are under way, which is the most at this guild's rank.
  expect(() => work(mara, "endeavor", { templateId: "waygate" })).toThrow("2 Endeavors at once");
  work(kai, "deposit", { itemId: "VUROZORE", quantity: 8 });
  // Timber suits the first endeavor and not the harvest. The 8 units are counted there, and the
  // empty object only says that a second one exists.
  expect(data(mara).endeavors).toMatchObject([{ currentUnits: 8, targetUnits: 400 }, {}]);
  // New entries go to the front of the book, so the latest deed is read at index 0.
  expect(data(mara).audit[0]).toMatchObject({ actorName: "kai", action: "deposit", delta: { quantity: 8 } });
  // Two each, and bound to whoever took them.
  work(mara, "withdraw", { itemId: "VUROZORE", quantity: 2 });
  expect(() => work(mara, "withdraw", { itemId: "VUROZORE", quantity: 1 })).toThrow("fair share");
  expect(mara.record.stewardship.boundCounts).toEqual({ VUROZORE: 2 });

  // Takes the first recipe scroll in mara's pack. Empty slots are null and fall away in the
  // flatMap.
  const [scrollId] = mara.record.bag.slots.flatMap((slot) =>
    slot?.itemId.startsWith("SCROLL_RECIPE") ? [slot.itemId] : [],
  );
  work(mara, "archive", { scrollId });
  work(kai, "study", { scrollId });
  expect(kai.record.knowledge.learnedScrollIds).toEqual([scrollId]);
  expect(() => work(kai, "study", { scrollId })).toThrow("Already mastered");

  expect(() => work(mara, "dine")).toThrow("empty");
  // Kai is set down where he stood before he went in. The donation that worked at the station is
  // now refused for the distance.
  relocate(kai, kai.record.outside!);
  expect(() => work(kai, "donate", { quantity: 25 })).toThrow("Walk up");
});

test("a boon burns for a day, for every member and once at a time", () => {
  const { world, people, guild, work } = chapterhouseDay();
  const [mara, kai] = people;
  // Each run starts at 0 again and sails towards a point much too far to reach, so the distance
  // after a second is the speed. Kai is measured because mara bought the boon and it must reach
  // others too.
  const speed = () => {
    const { record } = kai;
    record.skiff = { x: 0, y: 0, course: { to: { x: 100_000, y: 0 }, status: "sailing" } };
    pass(world, 1000);
    return Math.round(record.skiff.x);
  };
  const before = speed();
  work(mara, "boon", { boonId: "tailwind" });
  expect(() => work(mara, "boon", { boonId: "tailwind" })).toThrow("already");
  // The boon adds 8 percent, so a run of 100 would become 108. The seals left are 2, and the
  // refused second purchase has taken none of them.
  expect([speed(), guild.seals]).toEqual([Math.round(before * 1.08), 2]);
  expect(kai.notice?.text).toContain("your skiffs sail faster");
  vi.setSystemTime(Date.now() + 24 * 60 * 60_000);
  expect(speed()).toBe(before);
});

test("no member brings more than a quarter of an endeavor", () => {
  const { people, guild, work } = chapterhouseDay();
  const [mara, kai] = people;
  work(mara, "endeavor", { templateId: "timber-stone" });
  // Only the share is set, not the units of the endeavor, which therefore still begin at 0. A
  // quarter of 400 is 100, so kai has 2 left to bring.
  guild.endeavors[0].given = { [kai.account.id]: 98 };
  for (const player of [kai, mara]) work(player, "deposit", { itemId: "VUROZORE", quantity: 5 });
  // Of kai's 5 units 2 are counted, up to his 100, and mara's 5 count in full: 2 + 5 = 7.
  expect(guild.endeavors[0]).toMatchObject({
    currentUnits: 7,
    given: { [kai.account.id]: 100, [mara.account.id]: 5 },
  });
  // Kai's 98 + 5 passes his share and he is told so. Mara is far from hers, so the last thing she
  // heard is still that the endeavor has begun.
  expect([kai.notice?.text, mara.notice?.text]).toEqual([
    expect.stringContaining("your quarter"),
    expect.stringContaining("has begun"),
  ]);
  work(mara, "endeavor", { templateId: "waygate" });
  // Stone fits both endeavors. Kai's share of the first is used up, so his 3 go to the waygate,
  // while mara's 3 go to the first one under way: 7 + 3 = 10.
  for (const player of [kai, mara]) work(player, "deposit", { itemId: "SHORESTONE", quantity: 3 });
  expect(
    guild.endeavors.map(({ currentUnits }) => currentUnits),
    "Stone suits both",
  ).toEqual([10, 3]);
});

test("an endeavor that is achieved earns renown and seals, and stands in the chronicle", () => {
  const { world, people, guild, work } = chapterhouseDay();
  const [mara, kai] = people;
  work(mara, "endeavor", { templateId: "timber-stone" });
  // One unit is missing from 400. Of the 5 that kai brings, 1 is counted, and that completes it.
  guild.endeavors[0].currentUnits = 399;
  const { renown, seals } = guild;
  work(kai, "deposit", { itemId: "VUROZORE", quantity: 5 });
  expect([guild.renown - renown, guild.seals - seals, guild.endeavors]).toEqual([100, 1, []]);
  const { messages } = ask<{ messages: { body: string }[] }>(
    world,
    kai,
    `GET /v1/guilds/${guild.id}/chronicle`,
  );
  // The chronicle keeps each entry as JSON in the body of a message. Kai is the only contributor,
  // because the 399 units were set without saying who gave them.
  expect(JSON.parse(messages[0].body)).toMatchObject({ templateId: "timber-stone", contributors: 1 });
});

test("the price of a work order waits with it, and comes back when its guild is left", () => {
  const { world, people, guild } = chapterhouseDay();
  const [mara, kai, lio] = people;
  const order = (player: LivePlayer, body: object) => post(world, player, `/${guild.id}/work-orders`, body);
  const orders = (player: LivePlayer) =>
    ask<GuildWorkOrders>(world, player, `GET /v1/guilds/${guild.id}/work-orders`);
  const [purse, wage] = [coins(kai), coins(mara)];
  // Three pieces at 3 Crowns each put 9 Crowns aside when the order is posted.
  const wish = { action: "post", itemId: "VUROZORE", quantity: 3, pricePerUnit: 3 };
  expect(() => order(kai, { ...wish, pricePerUnit: 999_999 })).toThrow("fair price");
  order(kai, wish);
  const orderId = orders(mara).orders[0]._id;
  expect(() => order(lio, { action: "claim", orderId })).toThrow("artisan");
  order(mara, { action: "claim", orderId });
  order(mara, { action: "fulfill", orderId });
  // The 9 Crowns have left kai's purse and reached mara's. The order refused for its price has
  // cost him nothing.
  expect([purse - coins(kai), coins(mara) - wage]).toEqual([9, 9]);
  order(kai, { action: "collect", orderId });
  expect(kai.record.stewardship.boundCounts).toEqual({ VUROZORE: 3 });
  expect(mara.record.deeds, "wood is no fitting").toEqual([]);
  // A second order sets another 9 Crowns aside. Nobody claims it, so this is the money that
  // leaving must give back.
  order(kai, wish);
  // The spy listens and still lets every push through. It is set before kai leaves, since the news
  // is sent during that call.
  const told = vi.spyOn(kai, "send");
  post(world, kai, `/${guild.id}/leave`);
  expect(mine(world, kai).recovery.refunds).toBe(9);
  expect(JSON.stringify(told.mock.calls)).toContain("Its 9 Crowns wait for you under Guild.");
  post(world, kai, "/recover");
  // The refund is back in the purse and can't be fetched twice. What is still missing is the 9
  // Crowns of the first order, which mara has earned.
  expect([purse - coins(kai), mine(world, kai).recovery.refunds]).toEqual([9, 0]);
});

test("half of what the Chapterhouse was built of waits for the last member who leaves", () => {
  const { world, people, guild } = chapterhouseDay();
  // Read before anybody leaves, as the Chapterhouse doesn't outlast its guild.
  const { paid } = world.structure(guild.chapterhouseId!)!;
  const [mara, ...others] = people.filter(({ record }) => record.guildId === guild.id);
  // Mara goes last: a guildmaster can't leave before a transfer while others remain, and what was
  // built waits for whoever leaves last.
  for (const player of [...others, mara]) post(world, player, `/${guild.id}/leave`);
  expect(mine(world, mara).recovery.deliveries).toContainEqual(
    expect.objectContaining({ itemId: "VUROZORE", quantity: paid.Vurozore / 2 }),
  );
});

test("a painted Frame stays the same when it was ordered, and in the Depot", () => {
  const { world, people, guild, work } = chapterhouseDay();
  const [mara, kai] = people;
  for (const { record } of [mara, kai]) {
    // Mara holds the one Frame, and kai's pack and both cabinets are empty. Any part found later
    // must then be this one.
    record.bag = bagOf(record === mara.record ? { 0: ["FRAME", 1] } : {});
    record.houseStorage = createCabinet();
  }
  shapeNewest(mara, "FRAME", 1, { finish: "ochre" });
  // Kept for comparison before the Frame changes hands. The same value must turn up with kai and,
  // by way of the Depot, with mara again.
  const painted = partsOf(mara);
  const order = (player: LivePlayer, body: object) => post(world, player, `/${guild.id}/work-orders`, body);
  order(kai, { action: "post", itemId: "FRAME", quantity: 1, pricePerUnit: 30 });
  const [{ _id: orderId }] = guild.workOrders;
  for (const action of ["claim", "fulfill"]) order(mara, { action, orderId });
  order(kai, { action: "collect", orderId });
  expect([partsOf(mara), partsOf(kai)]).toEqual([[], painted]);

  // What is collected from an order is bound to whoever collects it. The count is cleared so that
  // kai can hand the Frame on to the Depot.
  kai.record.stewardship = { ...kai.record.stewardship, boundCounts: {} };
  work(kai, "deposit", { itemId: "FRAME", quantity: 1 });
  work(mara, "withdraw", { itemId: "FRAME", quantity: 1 });
  expect([partsOf(mara), partsOf(kai)]).toEqual([painted, []]);
});

test("of goods that fit no pack at once, each visit brings as many as there is room for", () => {
  const { world, people } = townOf();
  const [mara] = people;
  const { record } = mara;
  record.guildDeliveries = [{ _id: randomUUID(), itemId: "FRAME", quantity: 50 }];
  let carried = 0;
  for (let visits = 0; record.guildDeliveries.length > 0; visits++) {
    // Fails the test when a visit brings nothing, where the loop would otherwise never end. Fifty
    // Frames at one or more a visit take at most 50 visits.
    expect(visits).toBeLessThan(50);
    // The pack is emptied before each visit, so what it holds afterwards was brought by that visit
    // alone and can be added up.
    record.bag = { ...record.bag, slots: record.bag.slots.map(() => null) };
    const [{ _id: deliveryId }] = record.guildDeliveries;
    post(world, mara, "/recover", { deliveryId });
    carried += record.bag.slots.reduce((sum, stack) => sum + (stack?.qty ?? 0), 0);
    if (record.guildDeliveries.length > 0) {
      // As long as something is left over the pack must be full, and a second try is refused.
      // After the last visit there is no delivery to ask for.
      expect(() => post(world, mara, "/recover", { deliveryId })).toThrow("Make room");
    }
  }
  expect(carried).toBe(50);
});

test("from the courtyard one travels to the guild's gateway, once attuned to it", () => {
  const { world, people, guild, house, data } = chapterhouseDay();
  const [mara] = people;
  const [gate, ...others] = data(mara).waygates;
  expect(others).toEqual([]);
  // Back outside, because the courtyard is a place in the open and not one of the stations within.
  relocate(mara, mara.record.outside!);
  const courtyard = seen(world, mara).targets.find(({ id }) => id === `guild-courtyard:${house.id}`)!;
  mara.record.position = { x: courtyard.x, y: courtyard.y };
  const travel = () => act(world, mara, "WAYGATE_TRAVEL", { target_waygate_id: gate._id });
  // Standing in the right place isn't enough: the same journey fails before mara is attuned to the
  // gateway and succeeds after.
  expect(travel().status).toBe("error");
  post(world, mara, `/${guild.id}/waygates`, { targetId: gate._id });
  expect(travel().status).toBe("ok");
  expect(Math.hypot(mara.record.position.x - gate.x, mara.record.position.y - gate.y)).toBeLessThan(400);
});

test("a mentee's new levels are the mentor's honour", () => {
  const { world, people } = townOf();
  const [mara, kai] = people;
  const id = foundedBy(world, people);
  post(world, mara, `/${id}/mentor`, { action: "offer", targetId: kai.account.id });
  const [{ offerId }] = mine(world, kai).mentorOffers!;
  const accept = () =>
    post(world, kai, `/${id}/mentor`, { action: "accept", targetId: mara.account.id, offerId });
  // Set after the offer was made. While the block lasts the offer is hidden and can't be accepted,
  // but it isn't deleted: with the block lifted the same offerId works.
  kai.record.blocked = [mara.account.id];
  expect(mine(world, kai).mentorOffers).toEqual([]);
  expect(accept).toThrow("That mentorship is over.");
  kai.record.blocked = [];
  kai.record.charStats = { ...kai.record.charStats, level: 7 };
  accept();
  // Kai was at level 7 when he accepted and is at 9 now. These two levels bring 20 Renown, and
  // those he had before bring none.
  kai.record.charStats = { ...kai.record.charStats, level: 9 };
  pass(world, 1000);
  expect(mine(world, kai).guild?.renown).toBe(20);
});

test("a guildmaster who stays away is replaced by somebody who plays, and by nobody while all are away", () => {
  const { world, people } = townOf();
  const [mara, kai, lio] = people;
  const id = foundedBy(world, people);
  // Moves the clock and then lets the world run for a second, as the world has to run to notice
  // how long somebody has been away.
  const later = (days: number) => {
    vi.setSystemTime(Date.now() + days * 24 * 60 * 60_000);
    pass(world, 1000);
  };
  post(world, mara, `/${id}/roles`, { targetId: kai.account.id, role: "steward" });
  // Guildmaster and steward both go, so lio, a plain member, is the only one still playing and
  // becomes the candidate after 31 days.
  for (const { account } of [mara, kai]) world.leave(account.id);
  later(31);
  expect(mine(world, lio).guild?.successionNotice?.candidateAccountId).toBe(lio.account.id);
  // The notice comes first and the change later: 39 days after mara left, lio leads.
  later(8);
  const leader = () => world.record.guilds[id].members.find(({ role }) => role === "guildmaster")?.accountId;
  expect(leader()).toBe(lio.account.id);
  world.leave(lio.account.id);
  // Now all three are away. Three times 31 days pass and lio keeps the role, since nobody who
  // plays could take it.
  for (let month = 0; month < 3; month++) later(31);
  expect(leader()).toBe(lio.account.id);
  world.enter(mara.account);
  later(1);
  // Mara has come back and kai, though made steward earlier, has not. The lead goes to the one who
  // is there.
  world.forget(lio.account.id);
  expect(leader()).toBe(mara.account.id);
});

test("whom an older world deleted, but left in their guild, keeps nobody in it, nor any order", () => {
  const { world, people } = townOf();
  const id = foundedBy(world, people);
  const [mara, kai, lio] = people.map(({ account }) => account);
  const order = { _id: randomUUID(), itemId: "VUROZORE", quantity: 3, pricePerUnit: 3 } as const;
  world.record.guilds[id].workOrders = [
    { ...order, status: "open", requesterAccountId: mara.id },
    { ...order, status: "claimed", requesterAccountId: kai.id, claimedByAccountId: mara.id },
  ];
  // Removes the player's record and nothing else, which leaves mara in the guild with an order of
  // her own and a claim on kai's. Starting the world anew has to clear that up.
  delete world.record.players[mara.id];
  const next = restarted(world);
  // Mara's order is gone and kai's is open again. The claim may remain as an undefined field,
  // which toEqual treats as absent.
  expect(next.record.guilds[id].workOrders).toEqual([
    { ...order, status: "open", requesterAccountId: kai.id },
  ]);
  for (const account of [kai, lio]) post(next, next.enter(account), `/${id}/leave`);
  expect(next.record.guilds).toEqual({});
  // This goes on with the first world, where now all three members are deleted, so the guild
  // itself must go at the next start.
  for (const account of [kai, lio]) delete world.record.players[account.id];
  expect(restarted(world).record.guilds, "without anybody left").toEqual({});
});

test("the Crowns for a charter that is never signed come back to whoever paid them", () => {
  const { world, people } = townOf();
  const [mara, kai] = people;
  const purses = people.map(coins);
  post(world, mara, "", { name: "Reed Wardens", tag: "REED", joinPolicy: "open" });
  const id = mine(world, mara).guild!._id;
  // Only one of the two signatures is given, so the charter never becomes active.
  post(world, kai, `/${id}/cosign`);
  // Kai leads when the guild ends and is the last to leave. The 150 Crowns must still go to mara,
  // who paid them, so all four purses are compared.
  post(world, mara, `/${id}/transfer`, { targetId: kai.account.id });
  post(world, mara, `/${id}/leave`);
  post(world, kai, `/${id}/leave`);
  expect(people.map(coins)).toEqual(purses);
});

test("the Crowns for a charter come back also from an older world that doesn't say who paid them", () => {
  const { world, people } = townOf();
  const [mara] = people;
  const before = coins(mara);
  post(world, mara, "", { name: "Reed Wardens", tag: "REED", joinPolicy: "open" });
  const [guild] = Object.values(world.record.guilds);
  // Older records have no founderId, and the founder must then be found in another way when the
  // world starts or the guild ends.
  Object.assign(guild, { founderId: undefined });
  const next = restarted(world);
  const founder = next.enter(mara.account);
  post(next, founder, `/${guild.id}/leave`);
  expect(coins(founder)).toBe(before);
});

test("what the Trust gives to a city arrives in its treasury", () => {
  const { world, people, guild } = chapterhouseDay();
  const [mara] = people;
  const city = { id: randomUUID(), name: "Driftmouth", founderId: mara.account.id, founderName: "mara" };
  // The city begins with 7 coins, which makes the gift visible: 7 + 25 = 32.
  const young = { x: 0, y: 0, citizens: [], trades: 0, treasuryCoins: 7, projects: [], contracts: [] };
  world.record.cities = [{ ...city, ...young, chronicle: [], scrolls: [] }];
  const patronize = (wish: object) => post(world, mara, `/${guild.id}/patronage`, wish);
  expect(() => patronize({ action: "donate", crowns: 25 })).toThrow("Pledge a city");
  patronize({ action: "pledge", cityId: city.id });
  // A new pledge has to wait for seven days, even one to the same city.
  expect(() => patronize({ action: "pledge", cityId: city.id })).toThrow("seven days");
  const trust = guild.trustCrowns;
  patronize({ action: "donate", crowns: 25 });
  expect([trust - guild.trustCrowns, world.record.cities[0].treasuryCoins]).toEqual([25, 32]);
  // The same city under a new id takes the place of the old one. A pledge to a city that no longer
  // exists doesn't hold the guild back, so the wait is waived.
  const other = { ...world.record.cities[0], id: randomUUID() };
  world.record.cities = [other];
  patronize({ action: "pledge", cityId: other.id });
  expect(guild.patronage?.cityId, "the first is gone").toBe(other.id);
});
