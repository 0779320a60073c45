import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import { joinCrew } from "@brindova/server/subjects/crew/crews";
import { invite } from "@brindova/server/subjects/crew/invitations";
import { propose } from "@brindova/server/subjects/crew/proposals";
import { tellOf } from "@brindova/server/subjects/friends/friendships";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { PHONE, useBrowser } from "./browser";
import { noticed, pressOnceNoticed } from "./settled";
import { newcomer, startTown } from "./town";

const open = useBrowser();

// A watch is an object that holds what it waits for: the page has it before anybody does anything.

/** What lies where the button "Decline" was as soon as it has gone, and once that is drawn. The uppermost first. */
async function afterDecline(page: Page): Promise<() => Promise<string[][]>> {
  const button = page.getByRole("button", { name: "Decline" });
  await noticed(button);
  const watch = await button.evaluateHandle((element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    const met = () =>
      document.elementsFromPoint(left + width / 2, top + height / 2).map(({ className }) => className);
    const gone = new Promise<void>((done) => {
      const changes = new MutationObserver(() => !element.isConnected && done());
      changes.observe(document.body, { subtree: true, childList: true });
    });
    const readings = async () => {
      await gone;
      const atOnce = met();
      await new Promise(requestAnimationFrame);
      await new Promise((drawn) => setTimeout(drawn));
      return [atOnce, met()];
    };
    return { met: readings() };
  });
  return () => watch.evaluate(({ met }) => met);
}

/** What lies where a button has just gone by itself, some time after another went while it still waited for its answer. */
const afterWork = (page: Page): Promise<string[]> =>
  page.evaluate(async () => {
    const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
    const [work, other] = ["Work", "Other"].map((name) => {
      const button = document.createElement("button");
      button.textContent = name;
      document.querySelector(".place:has(button)")?.append(button);
      return button;
    }) as [HTMLButtonElement, HTMLButtonElement];
    await pause(1500);
    work.click();
    work.disabled = true;
    await pause(1500);
    work.remove();
    // A busy page may take long to notice that.
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
    await pause(3000);
    const { left, top, width, height } = other.getBoundingClientRect();
    other.remove();
    await Promise.resolve();
    return document.elementsFromPoint(left + width / 2, top + height / 2).map(({ className }) => className);
  });

test("a press on a card that has just gone by itself does nothing in the world, and after one's own press it does", async () => {
  const town = await startTown({ position: { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 } });
  const page = await open(town.url);
  const [ada] = await Promise.all([
    town.visitor("ada_leaves"),
    town.visitor("tom_invites"),
    newcomer(page, "mira_decides"),
  ]);
  const ask = (name: string) =>
    invite(town.world(), town.player(name), { account_id: town.player("mira_decides").account.id });

  ask("ada_leaves");
  const withdrawn = await afterDecline(page);
  // Nobody can join somebody who has gone.
  ada.leave();
  for (const met of await withdrawn()) expect(met).toContain("press-shield");

  ask("tom_invites");
  const declined = await afterDecline(page);
  await page.getByRole("button", { name: "Decline" }).click();
  for (const met of await declined()) expect(met).not.toContain("press-shield");

  expect(await afterWork(page), "after a button that went before its answer came").toContain("press-shield");
});

test("a finger that came down on the world presses no button that has come under it meanwhile", async () => {
  const town = await startTown({ position: { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 } });
  const page = await open(town.url, PHONE);
  await Promise.all([newcomer(page, "mira_taps"), town.visitor("tom_asks")]);
  const [mira, tom] = [town.player("mira_taps"), town.player("tom_asks")];
  const ask = () => tellOf(tom, mira, "request");
  const answer = page.getByRole("button", { name: "Answer" });
  ask();
  const { x, y, width, height } = (await answer.boundingBox())!;
  await pressOnceNoticed(page.getByRole("button", { name: "Dismiss notice" }));
  await answer.waitFor({ state: "detached" });
  // What has gone takes presses for a moment.
  await page.waitForTimeout(1500);
  // Asked the moment the card changes: on a busy machine a frame may take as long as it lets presses through.
  const under = await page.evaluateHandle(
    ([x, y]) => ({
      met: new Promise<boolean[]>((done) => {
        const seen: boolean[] = [];
        const changes = new MutationObserver((changed) => {
          if (!changed.some(({ target }) => (target as Element).matches(".hud-toast"))) return;
          seen.push(document.elementFromPoint(x, y)?.closest(".press-shield, .place") === null);
          if (seen.length < 2) return;
          changes.disconnect();
          done(seen);
        });
        changes.observe(document.body, { subtree: true, attributeFilter: ["style"] });
      }),
    }),
    [x + width / 2, y + height / 2] as const,
  );
  ask();
  expect(
    await under.evaluate(({ met }) => met),
    "a card that has just come lets presses through to the world",
  ).toEqual([true, false]);
  await pressOnceNoticed(page.getByRole("button", { name: "Dismiss notice" }));
  await answer.waitFor({ state: "detached" });
  await page.waitForTimeout(1500);

  const fingers = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchEnd", touchPoints: { x: number; y: number }[]) =>
    fingers.send("Input.dispatchTouchEvent", { type, touchPoints });
  const finger = await page.evaluateHandle(() => ({
    down: new Promise<void>((met) => window.addEventListener("pointerdown", () => met(), { once: true })),
  }));
  await touch("touchStart", [{ x: x + width / 2, y: y + height / 2 }]);
  await finger.evaluate(({ down }) => down);
  ask();
  await answer.waitFor();
  await touch("touchEnd", []);
  await page.waitForTimeout(1000);
  expect(await answer.isVisible()).toBe(true);
  await answer.click();
  await page.getByRole("dialog", { name: "Friends" }).waitFor();
});

test("a question that shows over the world map takes its presses there, and leaves the map its buttons", async () => {
  const town = await startTown({ position: { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 } });
  const page = await open(town.url, PHONE);
  await Promise.all([newcomer(page, "mira_reads"), town.visitor("tom_talks")]);
  await page.getByRole("button", { name: /Mini-map: / }).click();
  const centre = page.getByRole("button", { name: "Center on me" });
  await centre.waitFor();
  tellOf(town.player("tom_talks"), town.player("mira_reads"), "talk");
  const answer = page.getByRole("button", { name: "Answer" });
  await answer.waitFor();
  await centre.click();
  await pressOnceNoticed(answer);
  await page.getByLabel("I agree to the Community Rules").check();
});

test("what a friend asks moves nothing that one uses on a phone, and takes no press that was meant for it", async () => {
  const town = await startTown({ position: { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 } });
  const page = await open(town.url, PHONE);
  await Promise.all([newcomer(page, "mira_writes"), town.visitor("tom_sails")]);
  const [mira, tom] = [town.player("mira_writes"), town.player("tom_sails")];
  await page.getByRole("button", { name: "Chat", exact: true }).click();
  const close = page.getByRole("button", { name: "Close chat" });
  const before = await close.boundingBox();
  joinCrew(town.world(), mira, tom);
  propose(town.world(), tom, { destination: "OBSERVATORY", intent: "TRANSFER" });
  const ready = page.getByRole("button", { name: "I’m Ready" });
  await ready.waitFor();
  await page.getByRole("tab", { name: "Group" }).waitFor();
  expect(await close.boundingBox()).toEqual(before);
  await pressOnceNoticed(ready);
  await page.getByText("Only the Group leader can set off.").waitFor();

  // A question over a panel lets the press through that was meant for what lies there.
  await page.getByRole("button", { name: "Build" }).click();
  await page.getByRole("dialog", { name: "Build" }).waitFor();
  const question = await page.evaluateHandle(() => ({
    isThrough: new Promise<boolean>((done) => {
      new MutationObserver(() => {
        const answer = document.querySelector(".panel-notice .hud-answer");
        if (!answer?.getAttribute("style")) return;
        const { left, top } = answer.getBoundingClientRect();
        done(!answer.contains(document.elementFromPoint(left + 20, top + 20)));
      }).observe(document.body, { subtree: true, attributeFilter: ["style"] });
    }),
  }));
  tellOf(tom, mira, "request");
  expect(await question.evaluate(({ isThrough }) => isThrough)).toBe(true);
  await pressOnceNoticed(page.getByRole("button", { name: "Answer" }));
  await page.getByRole("dialog", { name: "Friends" }).waitFor();
});

test("a late answer closes the panel that it was asked in, and none that has been opened since", async () => {
  const town = await startTown({
    position: { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 },
    socialSettings: { ...DEFAULT_SOCIAL_SETTINGS, shareLocation: true },
  });
  const page = await open(town.url);
  await Promise.all([newcomer(page, "mira_visits"), town.visitor("tom_waits")]);
  let arrive = () => {};
  const isComing = new Promise<void>((done) => (arrive = done));
  await page.route("**/v1/world/visit", (route) => isComing.then(() => route.continue()));
  await page.getByRole("button", { name: /· Nearby$/ }).click();
  await page.getByRole("button", { name: "Visit" }).click();
  await page.getByRole("button", { name: "Close Nearby" }).click();
  await page.getByRole("button", { name: "Friends" }).click();
  const name = page.getByLabel("Add friend by username");
  await name.fill("edda");
  arrive();
  await page
    .getByText(/tom_waits/)
    .first()
    .waitFor();
  expect(await name.inputValue()).toBe("edda");
});
