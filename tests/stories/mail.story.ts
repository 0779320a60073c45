/*
 * Tests the mailbox against a real town with two players, while answers are lost, held back or
 * refused. Requests are caught in the browser, so the server may have done its work although the
 * page does not know it. What the page then shows is compared with the mail, crowns and goods that
 * the town holds. The first story covers a parcel with payment on delivery, the second letters
 * whose sender walks away.
 */
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { siteCenter } from "@brindova/rules/play/sites";
import { Visitor } from "@brindova/server/testing/visitor";
import { relocate } from "@brindova/server/world/players";
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { arrive, PASSWORD } from "./online-player";
import { drawRarely, newcomer, startTown } from "./town";

const open = useBrowser();

/**
 * Both towns start their players here, and town.use is given the same point to open the mailbox.
 */
const POST = siteCenter(CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "MAILBOX")!);

test("a parcel goes out once although its answer is lost, and waits until its reader can pay", async () => {
  const town = await startTown({ position: POST });
  const mara = await open(town.url, { ...DESKTOP, viewport: { width: 760, height: 640 } });
  await newcomer(mara, "mara");
  await drawRarely(mara);
  const kai = await open(town.url, PHONE);
  await newcomer(kai, "kai");
  await drawRarely(kai);

  const post = await town.use(mara, "mara", POST, "Coastal Post Mailbox");
  await post.getByRole("tab", { name: "Compose" }).click();
  const subject = post.getByLabel("Subject");
  await post.getByLabel("To (@username)").fill("@kay");
  await subject.fill("Planks");
  await subject.press("Enter");
  await post.getByText("No explorer has that name.").waitFor();
  // Whoever has read that types on where they were.
  await subject.and(mara.locator(":focus")).waitFor();
  await mara.keyboard.type(" for your roof");
  expect(await subject.inputValue()).toBe("Planks for your roof");
  // Nor is it lost to whoever closes the mailbox to look for the right name, and plays on another device meanwhile.
  await mara.keyboard.press("Escape");
  await post.waitFor({ state: "detached" });
  // A second login for the same account, made without a browser. The page of mara then has to sign
  // in again, and her draft must outlast that.
  const phone = new Visitor(() => new URL(town.url).origin);
  await phone.call("POST", "/v1/auth/login", { username: "mara", password: PASSWORD });
  await phone.connect();
  await mara.getByLabel("Username").fill("mara");
  await mara.getByLabel("Password").fill(PASSWORD);
  await mara.getByLabel("Password").press("Enter");
  await arrive(mara);
  await town.use(mara, "mara", POST, "Coastal Post Mailbox");
  await post.getByRole("tab", { name: "Compose" }).click();
  expect(await subject.inputValue()).toBe("Planks for your roof");
  await post.getByLabel("To (@username)").fill("@kai");
  await post.getByLabel("Mail Type").selectOption("parcel");
  await post
    .getByRole("button", { name: /Timber/ })
    .first()
    .click();
  await expectAccessible(mara);
  // The request reaches the server, then the page is told that it failed: the parcel exists, but
  // its answer is gone. The route stays in place, so a further attempt would lose its answer as
  // well.
  await mara.route("**/v1/mail/send-parcel", async (route) => {
    await route.fetch();
    await route.abort();
  });
  const sendParcel = post.getByRole("button", { name: "Send Parcel (2 Crowns Postage)" });
  const price = post.getByRole("spinbutton", { name: /^COD Price/ });
  const fairPrice = await price.inputValue();
  // The fair price was read beforehand, to be put back after the refusal. The words of the refusal
  // cannot come from an answer to send-parcel, as the route above drops those.
  await price.fill("99999");
  await sendParcel.click();
  // Refused in the game's own words, and in sight although the button stands far below.
  const refusal = post.getByRole("alert");
  await refusal.getByText(/^Enter a COD price between/).waitFor();
  expect((await refusal.boundingBox())!.y).toBeGreaterThan(0);
  await price.fill(fairPrice);
  // Correcting the price has to clear the old refusal before anything is sent again.
  await refusal.getByText(/^Enter a COD price between/).waitFor({ state: "detached" });
  // The wait begins before the click, so a notice that shows briefly is not missed. It is awaited
  // afterwards.
  const announced = kai.getByText("Coastal Post: A parcel from mara: Planks for your roof").first().waitFor();
  await sendParcel.click();
  await announced;
  await post.getByRole("list", { name: "Sent messages" }).getByText("Planks for your roof").waitFor();
  // Exactly one entry: a page that sent the parcel anew after the lost answer would leave two.
  expect(await post.getByRole("list", { name: "Sent messages" }).getByRole("listitem").count()).toBe(1);

  const { record } = town.player("kai");
  const purse = record.charStats.coins;
  // Emptied in the town's record while kai is playing, so that the price is out of reach. The old
  // sum is kept in purse and put back below.
  record.charStats = { ...record.charStats, coins: 0 };
  const box = await town.use(kai, "kai", POST, "Coastal Post Mailbox");
  const claim = box.getByRole("button", { name: /^Pay \d+ Crowns & Claim$/ });
  await claim.waitFor();
  // isDisabled reads the state at once, hence the wait for the button before it. The click further
  // down waits by itself until the button is enabled again.
  expect(await claim.isDisabled()).toBe(true);
  await expectAccessible(kai);
  record.charStats = { ...record.charStats, coins: purse };
  await claim.click();
  await box.getByText(/· claimed$/).waitFor();
  await box.getByText(/ · 0 unread$/).waitFor();
  expect(town.crownsOf("kai")).toBeLessThan(purse);
  // One kind of goods, and one piece of it. A parcel delivered twice would show up here as another
  // number or another entry.
  expect(Object.values(record.stewardship.boundCounts)).toEqual([1]);
  // Moved 400 units away in the world itself, after which the mailbox must close without a key
  // being pressed.
  relocate(town.player("kai"), { x: POST.x + 400, y: POST.y });
  await box.waitFor({ state: "detached" });
});

test("a letter that is still on its way goes out once, and whoever has left the mailbox hears of a refusal", async () => {
  const town = await startTown({ position: POST });
  const mara = await open(town.url, { ...DESKTOP, viewport: { width: 760, height: 640 } });
  await newcomer(mara, "mara");
  await drawRarely(mara);
  // Gives the letter a recipient who exists, without a second browser page.
  await town.visitor("kai");
  const compose = async () => {
    const post = await town.use(mara, "mara", POST, "Coastal Post Mailbox");
    await post.getByRole("tab", { name: "Compose" }).click();
    return post;
  };
  /** Sends it, and leaves while it is on its way. Gives what lets it arrive. */
  const sendAndLeave = async (recipient: string, subject: string) => {
    // A placeholder until the promise below is made. Its executor runs at once, so the real
    // function is in place before the route is set. The name hides the imported arrive within this
    // function.
    let arrive = () => {};
    const isFree = new Promise<void>((done) => (arrive = done));
    // Holds back one request until the returned function is called. With times set to 1 a second
    // send would pass freely and leave a second letter to be counted.
    await mara.route("**/v1/mail/send", (route) => isFree.then(() => route.continue()), { times: 1 });
    const post = await compose();
    await post.getByLabel("To (@username)").fill(recipient);
    await post.getByLabel("Subject").fill(subject);
    await post.getByRole("button", { name: "Send Mail" }).click();
    await mara.keyboard.press("Escape");
    await post.waitFor({ state: "detached" });
    return arrive;
  };

  const arrive = await sendAndLeave("@kai", "Ahoy");
  const post = await compose();
  await post.getByRole("button", { name: "Check Sent Mail" }).click();
  // The reopened mailbox must still know of the letter under way, and the letter is let go after
  // that has been seen.
  await post.getByRole("button", { name: "Sending…" }).waitFor();
  arrive();
  await post.getByRole("list", { name: "Sent messages" }).getByText("Ahoy").waitFor();
  // Compares the whole list of the world's mail, so a letter sent twice would fail here even if
  // the page showed it once.
  expect(town.world().record.mail.map(({ subject }) => subject)).toEqual(["Ahoy"]);
  await mara.keyboard.press("Escape");
  await post.waitFor({ state: "detached" });

  // The mailbox is already closed when the refusal arrives, so the text is looked for on the whole
  // page.
  const refuse = await sendAndLeave("@nobody", "Hello");
  refuse();
  await mara.getByText("No explorer has that name.").first().waitFor();
});
