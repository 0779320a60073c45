/*
 * Sends mail requests through the server as players would, and checks who ends up with the goods,
 * the Crowns, the message and its status. `postDay` builds a fresh world with everybody beside one
 * mailbox, `sendTimber` posts a parcel there, and `folder` reads back what a player sees. The
 * clock is faked and stands still until a test sets it, so expiry needs two steps: move the date,
 * then `pass` some time so that the world acts on it. After `restarted`, a test has to fetch its
 * players anew from the later world, as the old objects belong to the world before.
 */
import type { Slot } from "@brindova/content/items/types";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { parcelPriceBand } from "@brindova/content/parcels";
import type { MailMessage } from "@brindova/protocol/rest/mail";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, pass, restarted, seen } from "../../testing/worlds";
import { crewmatesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { joinCrew } from "../crew/crews";
import { areFriends } from "../friends/friendships";
import { join as joinGuild, newGuild } from "../guilds/membership";
import { HEAD_START } from "../headStart";
import { SUBJECTS } from "../index";

/**
 * The tests need a mailbox in the shared map content. Without one, the next line throws and no
 * test of this file runs.
 */
const POST = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "MAILBOX")!;
const mailboxId = POST.id;

// Only `Date` is faked, so real timers keep running while expiry follows the date that a test
// sets.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

/**
 * Everybody stands on the same spot next to the mailbox, as each mail request is refused out of
 * reach. With a mailbox at x 10 and y 20, that is (10.5 × 32, 21.5 × 32) = (336, 688).
 */
function postDay(...names: string[]) {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const people = names.map((name) => join(world, name));
  for (const { record } of people) record.position = { x: (POST.x + 0.5) * 32, y: (POST.y + 1.5) * 32 };
  return { world, people };
}

type Folder = { messages: MailMessage[]; unreadCount: number };

/**
 * Asks for the first 30 messages at most, while `unreadCount` also counts those beyond them. It
 * throws when the player isn't beside the mailbox.
 */
const folder = (world: World, player: LivePlayer, name = "inbox") =>
  ask<Folder>(world, player, `GET /v1/mail?mailboxId=${mailboxId}&folder=${name}&offset=0&limit=30`);

const coins = ({ record }: LivePlayer) => record.charStats.coins;
/**
 * Adds up bag and cabinet, as goods that come home may land in either. Empty slots are null and
 * count as 0.
 */
const holds = ({ record }: LivePlayer, itemId: string) =>
  [...record.bag.slots, ...record.houseStorage.slots].reduce(
    (sum, stack) => sum + (stack?.itemId === itemId ? stack.qty : 0),
    0,
  );

/**
 * At least three pieces, so that taking one for a parcel never empties the slot.
 */
const isStack = (stack: Slot) => stack !== null && stack.qty > 2;

/**
 * Posts one piece from the first stack of more than two. A price of 0 is what makes a parcel a
 * gift; otherwise the recommended price is asked, and returned so that a test can reckon with it.
 */
function sendTimber(world: World, sender: LivePlayer, to: string, isGift = false) {
  const slotIndex = sender.record.bag.slots.findIndex(isStack);
  const { itemId } = sender.record.bag.slots[slotIndex]!;
  const codCoins = isGift ? 0 : parcelPriceBand([{ itemId, qty: 1 }]).recommendedPrice;
  const items = [{ source: "bag", slotIndex, itemId, qty: 1 }];
  const parcel = { mailboxId, recipientUsername: to, subject: "For you", body: "", codCoins, items };
  ask(world, sender, "POST /v1/mail/send-parcel", parcel);
  return { itemId, codCoins };
}

test("a paid parcel waits until its recipient can pay, and is theirs for good", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  const before = coins(mara);
  const { itemId, codCoins } = sendTimber(world, mara, "@kai");
  // Sending costs the postage of 2 at once. The price moves only when the parcel is taken.
  expect(coins(mara)).toBe(before - 2);
  const { id } = folder(world, kai).messages[0];
  // A function rather than a result, as the same claim is made three times: too poor, paid, and
  // once too often.
  const claim = () =>
    ask(world, kai, `POST /v1/mail/${id}/claim`, { mailboxId, decision: "claim", destination: "bag" });
  const purse = coins(kai);
  // One Crown short is the closest case that must fail. The parcel has to stay pending after it,
  // or the later claim couldn't succeed.
  kai.record.charStats = { ...kai.record.charStats, coins: codCoins - 1 };
  expect(claim).toThrow(`Need ${codCoins} Crowns`);
  // While goods still lie in the message, deleting it is refused, as they would vanish with it.
  expect(() => ask(world, kai, `DELETE /v1/mail/${id}?mailboxId=${mailboxId}`)).toThrow("first");
  kai.record.charStats = { ...kai.record.charStats, coins: purse };
  const held = holds(kai, itemId);
  claim();
  expect(claim).toThrow("claimed");
  // With a price of 10 and 100 Crowns each, kai ends with 90 and mara with 100 - 2 + 10 = 108. The
  // refused second claim must not have moved anything again.
  expect([holds(kai, itemId), coins(kai), coins(mara)]).toEqual([
    held + 1,
    purse - codCoins,
    before - 2 + codCoins,
  ]);
  // Goods that were paid for are bound to whoever bought them, here the one piece.
  expect(kai.record.stewardship.boundCounts[itemId]).toBe(1);
});

test("what is declined or never taken comes home, also over a new start", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  const slot = mara.record.bag.slots.find(isStack)!;
  const held = holds(mara, slot.itemId);
  sendTimber(world, mara, "kai", true);
  sendTimber(world, mara, "kai", true);
  expect(holds(mara, slot.itemId)).toBe(held - 2);
  // Takes one of the two gifts to decline. The other is left alone, to run out of time later.
  const { id } = folder(world, kai).messages[0];
  ask(world, kai, `POST /v1/mail/${id}/claim`, { mailboxId, decision: "decline" });
  expect(holds(mara, slot.itemId)).toBe(held - 1);
  const request = { mailboxId, recipientUsername: "kai", kind: "friend_request", subject: "Hello", body: "" };
  ask(world, mara, "POST /v1/mail/send", request);
  // The second gift and the request must expire from what was saved, not from what the first world
  // held in memory.
  const later = restarted(world);
  // Eight days are longer than a parcel or a request waits for its answer.
  vi.setSystemTime(Date.now() + 8 * 24 * 60 * 60_000);
  pass(later, 1000);
  const back = later.playerNamed("mara")!;
  expect(holds(back, slot.itemId)).toBe(held);
  const sent = folder(later, back, "sent").messages;
  // The latest comes first: the request, then the gift that was declined, then the one nobody
  // took. A letter has no parcel status and a parcel no action status, so the other half of each
  // pair is "none".
  expect(sent.map(({ actionStatus, parcel }) => [actionStatus, parcel.status])).toEqual([
    ["expired", "none"],
    ["none", "declined"],
    ["none", "expired"],
  ]);
  // None of them says any more that its time is up.
  expect(sent.every(({ expiresAt }) => expiresAt > Date.now())).toBe(true);
  // Just one letter, though two parcels came back: mara was in the game at the decline and was
  // told of it there, while the expiry had to be written to her.
  expect(folder(later, back).messages).toMatchObject([{ subject: "Your parcel to kai came back." }]);
});

test("a gift outlives its sender's account, and a parcel to be paid for does not", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  const { itemId } = sendTimber(world, mara, "kai", true);
  sendTimber(world, mara, "kai");
  // Counted after both parcels are sent, so that the one piece more can only be the gift.
  const held = holds(kai, itemId);
  world.forget(mara.account.id);
  expect(holds(kai, itemId)).toBe(held + 1);
  // The notice stands alone: neither parcel is left in the inbox once the account is gone.
  expect(folder(world, kai).messages).toMatchObject([{ senderName: "Coastal Post", kind: "system_notice" }]);
});

test.each([
  ["recipient", 1],
  ["sender", 0],
])(
  "parcels go back at once when their %s blocks the other, also those hidden before a new start",
  (_, by) => {
    // `by` is the index in `people` of whoever blocks, and `1 - by` is the other: 1 lets kai block
    // mara, 0 lets mara block kai.
    const { world, people } = postDay("mara", "kai");
    const [mara, kai] = people;
    const slot = mara.record.bag.slots.find(isStack)!;
    const before = [holds(mara, slot.itemId), holds(kai, slot.itemId), coins(mara), coins(kai)];
    // One gift and one parcel with a price, as both must come back and no price may be paid. Two
    // postages of 2 make the 4 Crowns that mara is short of in the end.
    for (const isGift of [true, false]) sendTimber(world, mara, "kai", isGift);
    const account_id = people[1 - by].account.id;
    ask(world, people[by], "POST /v1/blocks", { account_id });
    // The new start comes before any time passes, so the return has to work from the saved block
    // and mail alone. The date isn't moved either, which rules out expiry as the cause.
    const later = restarted(world);
    pass(later, 2000);
    const [back, other] = ["mara", "kai"].map((name) => later.playerNamed(name)!);
    const [wood, theirs, purse, theirPurse] = before;
    const after = [holds(back, slot.itemId), holds(other, slot.itemId), coins(back), coins(other)];
    // The post keeps its postage.
    expect(after).toEqual([wood, theirs, purse - 4, theirPurse]);
    const news = { subject: "Your parcel to kai came back." };
    expect(folder(later, back).messages).toMatchObject([news, news]);
    expect(folder(later, other).messages).toEqual([]);
  },
);

test("whoever may not write to others doesn't do so by parcel", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara] = people;
  // Puts the restriction straight into the record, as no request in this test could set it.
  world.record.decisions.push({
    id: mara.account.id,
    accountId: mara.account.id,
    kind: "restrict",
    reason: "",
  });
  expect(() => sendTimber(world, mara, "kai", true)).toThrow("You may not write");
});

test("a parcel that waits is shown, however many letters came later", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  sendTimber(world, mara, "kai");
  const letter = {
    mailboxId,
    recipientUsername: "kai",
    kind: "homestead_invite",
    subject: "Hello",
    body: "",
  };
  // Thirty later letters would fill the 30 places that `folder` asks for, and push the parcel to
  // place 31 if only the date decided.
  for (let count = 0; count < 30; count++) {
    vi.setSystemTime(Date.now() + 60_000);
    ask(world, mara, "POST /v1/mail/send", letter);
  }
  expect(folder(world, kai).messages[0].kind).toBe("parcel");
});

test.each([
  ["makes friends, though who was asked declined it in the drawer", 1, "decline", "accepted"],
  ["is over once who asked has withdrawn it", 0, "cancel", "expired"],
])("a letter that asks for friendship %s", (_, by, action, status) => {
  // `by` names who acts in the list of friends after the letter is sent: kai (1) declines, or mara
  // (0) cancels. Only the sender's own withdrawal ends the letter; a no from its reader can still
  // be taken back there.
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  const letter = { mailboxId, recipientUsername: "kai", kind: "friend_request", subject: "Hello", body: "" };
  ask(world, mara, "POST /v1/mail/send", letter);
  ask(world, people[by], "POST /v1/friends", { account_id: people[1 - by].account.id, action });
  const [{ id }] = folder(world, kai).messages;
  const accept = () => ask(world, kai, `POST /v1/mail/${id}/action`, { mailboxId, decision: "accept" });
  if (status === "accepted") accept();
  else expect(accept).toThrow("over");
  expect(folder(world, kai).messages[0].actionStatus).toBe(status);
  expect(areFriends(world, mara, kai)).toBe(status === "accepted");
});

test("whoever has no room for a parcel that comes back learns where it waits", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  sendTimber(world, mara, "kai", true);
  const { record } = mara;
  // Something in each slot of both bag and cabinet leaves no empty place for the returned piece,
  // so it has to wait among the claims.
  const full = (slots: readonly Slot[]) => slots.map(() => ({ itemId: "FARMING_HOE" as const, qty: 1 }));
  record.bag = { ...record.bag, slots: full(record.bag.slots) };
  record.houseStorage = { slots: full(record.houseStorage.slots) };
  // Out of the game, mara can't be told, so the news has to be written as a letter that can be
  // read here.
  world.leave(mara.account.id);
  const [{ id }] = folder(world, kai).messages;
  ask(world, kai, `POST /v1/mail/${id}/claim`, { mailboxId, decision: "decline" });
  expect(folder(world, mara).messages[0].body).toContain("under Pending Material Claims");
});

test("whoever wants no disturbance finds in a letter what became of their goods", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  // Unlike in the test before, mara stays in the game. Her preference alone turns the news into a
  // letter.
  ask(world, mara, "POST /v1/social/preferences", { presence: "dnd" });
  sendTimber(world, mara, "kai", true);
  const [{ id }] = folder(world, kai).messages;
  ask(world, kai, `POST /v1/mail/${id}/claim`, { mailboxId, decision: "claim", destination: "bag" });
  // A gift has no price, so the sentence ends without the part about Crowns paid.
  expect(folder(world, mara).messages).toMatchObject([{ body: "kai took your parcel." }]);
});

test("letters reach their reader at a mailbox, and an accepted one does what it asks for", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  // The kind serves as the subject too, and `to` can be set to try a letter to oneself.
  const write = (kind: string, to = "kai") =>
    ask(world, mara, "POST /v1/mail/send", {
      mailboxId,
      recipientUsername: to,
      kind,
      subject: kind,
      body: "",
    });
  for (const kind of ["letter", "friend_request", "group_invite"]) write(kind);
  expect(() => write("letter", "mara")).toThrow("yourself");
  expect(seen(world, kai).you.unreadMailCount).toBe(3);
  const use = act(world, kai, "INTERACT_START", { target_id: `mailbox:${mailboxId}` });
  expect(use.data).toMatchObject({ open_panel: "mail", structure_id: mailboxId });
  // A plain letter asks nothing, so it is only read. Each of the other two is answered twice, as a
  // second yes must not act again.
  for (const { id, kind } of folder(world, kai).messages) {
    ask(world, kai, `POST /v1/mail/${id}/read`, { mailboxId });
    if (kind === "letter") continue;
    const answer = () => ask(world, kai, `POST /v1/mail/${id}/action`, { mailboxId, decision: "accept" });
    answer();
    expect(answer).toThrow("over");
  }
  expect(areFriends(world, mara, kai)).toBe(true);
  expect(crewmatesOf(world, kai)).toContain(mara.account.id);
  expect(folder(world, kai).unreadCount).toBe(0);

  // A block hides the mail that came before it, and tells the blocked sender only that there is no
  // such explorer.
  ask(world, kai, "POST /v1/blocks", { account_id: mara.account.id });
  expect(folder(world, kai).messages).toEqual([]);
  expect(() => write("letter")).toThrow("No explorer");
  // Reading needs the mailbox as much as writing does.
  kai.record.position = { x: 0, y: 0 };
  expect(() => folder(world, kai)).toThrow("Walk beside a Mailbox");
});

test("an invitation that its sender can't keep any more is over, and asks nobody again", () => {
  const { world, people } = postDay("mara", "kai", "lio");
  const [mara, kai, lio] = people;
  const letter = { mailboxId, recipientUsername: "kai", kind: "group_invite", subject: "Hello", body: "" };
  ask(world, mara, "POST /v1/mail/send", letter);
  // By joining lio's Group, mara stops leading one, so the invitation she sent before can't be
  // kept.
  joinCrew(world, mara, lio);
  const [{ id }] = folder(world, kai).messages;
  const accept = () => ask(world, kai, `POST /v1/mail/${id}/action`, { mailboxId, decision: "accept" });
  expect(accept).toThrow("over");
  expect(folder(world, kai).messages[0].actionStatus).toBe("expired");

  const send = (recipientUsername = "kai") =>
    ask(world, lio, "POST /v1/mail/send", { ...letter, recipientUsername });
  // The refusals are checked in the order of the code: a block first, then one shared Group, then
  // a full one. Here mara is in lio's Group already.
  expect(() => send("mara")).toThrow("in one Group already");
  // With lio and mara inside, a limit of 2 is reached. The block that follows is between mara and
  // kai, not lio, and is still reported before the full Group.
  act(world, lio, "GROUP_UPDATE", { max_size: 2 });
  expect(send, "nor is one sent that nobody could accept").toThrow("full");
  ask(world, mara, "POST /v1/blocks", { account_id: kai.account.id });
  expect(send, "nor is one sent that a block in the Group ends").toThrow("not available");
});

test("nobody is told to leave the guild into which a letter asks them", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  const guild = newGuild(mara, { name: "Reeds", tag: "REED", joinPolicy: "open" });
  // Only an active guild lets its officers invite, so without this the letter itself would be
  // refused.
  guild.status = "active";
  world.record.guilds[guild.id] = guild;
  joinGuild(world, guild, mara, "guildmaster");
  const letter = { mailboxId, recipientUsername: "kai", kind: "guild_invite", subject: "Hello", body: "" };
  ask(world, mara, "POST /v1/mail/send", letter);
  // kai gets in by another way while the letter waits. Accepting it must then succeed without
  // admitting him again, so the guild keeps two members.
  joinGuild(world, guild, kai, "member");
  const [{ id }] = folder(world, kai).messages;
  ask(world, kai, `POST /v1/mail/${id}/action`, { mailboxId, decision: "accept" });
  expect(folder(world, kai).messages[0].actionStatus).toBe("accepted");
  expect(guild.members.map(({ role }) => role)).toEqual(["guildmaster", "member"]);
});

test("whoever comes back hears of the mail that waits, and after a moment without a line only of what is new", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, { account }] = people;
  // Enters, collects the summaries pushed to the player, and leaves again. `send` is replaced
  // before the `arrived` hooks are called by hand, so that their pushes land in the list.
  const comesBack = () => {
    const kai = world.enter(account);
    const summaries: string[] = [];
    kai.send = (push) => "summary" in push && summaries.push(String(push.summary));
    for (const { arrived } of world.offers.subjects) arrived?.(world, kai);
    world.leave(account.id);
    return summaries;
  };
  world.leave(account.id);
  expect(comesBack()).toEqual([]);
  sendTimber(world, mara, "kai");
  expect(comesBack()).toEqual(["A parcel from mara: For you"]);
  // No time has passed since the last visit, so the same parcel isn't announced twice.
  expect(comesBack()).toEqual([]);
  // After an hour away, everything that waits is counted again: the old parcel and the new one
  // make 2.
  vi.setSystemTime(Date.now() + 60 * 60_000);
  sendTimber(world, mara, "kai");
  expect(comesBack()).toEqual(["2 letters and parcels wait for you."]);
});

test("whoever was away for a year finds what friends wrote, and has days to read it", () => {
  const { world, people } = postDay("mara", "kai");
  const [mara, kai] = people;
  const write = (subject: string) =>
    ask(world, mara, "POST /v1/mail/send", {
      mailboxId,
      recipientUsername: "kai",
      kind: "letter",
      subject,
      body: "",
    });
  // Moving the date changes nothing by itself; the pass after it lets the world act on what is
  // due.
  const wait = (days: number) => {
    vi.setSystemTime(Date.now() + days * 86_400_000);
    pass(world, 1000);
  };
  const subjects = () => folder(world, kai).messages.map(({ subject }) => subject);
  pass(world, 1000);
  world.leave(kai.account.id);
  sendTimber(world, mara, "kai", true);
  // 99 letters and the gift make 100 messages, and the next one is refused. The steps of 0.01
  // days, about 14 minutes, keep all of them within one day.
  for (let count = 1; count < 100; count++) {
    write(`Where are you? ${count}`);
    wait(0.01);
  }
  expect(() => write("One more")).toThrow("full");
  // Twelve times 30 days away, and the letters are still there, as the end of the test shows.
  for (let month = 0; month < 12; month++) wait(30);
  write("Still away?");
  // A look at what has come is not yet some days to read.
  world.enter(kai.account);
  pass(world, 1000);
  world.leave(kai.account.id);
  // Eight days out of the game cost no letter: the 101 unread are the gift, the 99 letters and the
  // last one.
  wait(8);
  expect(subjects()).toContain("Still away?");
  expect(folder(world, kai).unreadCount).toBe(101);
  world.enter(kai.account);
  // Now the same eight days pass with kai in the game, in 16 halves. The old letters run out, and
  // the one written last outlives them.
  for (let half = 0; half < 16; half++) wait(0.5);
  expect(subjects()).toEqual(["Still away?"]);
});
