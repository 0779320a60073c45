/*
 * Browser stories about what other players cause to appear on one's page: invitations, questions
 * and late answers that arrive while one is doing something else. The tests bring them about
 * directly on the server, with invite, tellOf, joinCrew and propose, and use the page only to
 * watch and press. Timing is the point throughout, so watchers and held requests are set up before
 * the event they are meant for.
 */
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import { joinCrew } from "@brindova/server/subjects/crew/crews";
import { invite } from "@brindova/server/subjects/crew/invitations";
import { propose } from "@brindova/server/subjects/crew/proposals";
import { tellOf } from "@brindova/server/subjects/friends/friendships";
import type { BrowserContextOptions, Page } from "playwright-core";
import { expect, test } from "vitest";
import { DESKTOP, PHONE, useBrowser } from "./browser";
import { newcomer, startTown } from "./town";

const open = useBrowser();
const HERE = { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 };

/** Whether buttons of that name take presses in the very moment in which there are so many of them. */
async function takesPresses(page: Page, name: string, count = 1): Promise<() => Promise<boolean>> {
  // An object that holds what it waits for: the page has it before anybody does anything.
  const watch = await page.evaluateHandle(
    ([name, count]) => ({
      isTaken: new Promise<boolean>((done) => {
        // Observer callbacks run right after the script that changed the page and before the next
        // picture is drawn. The buttons are therefore tested before anybody can have seen them.
        const changes = new MutationObserver(() => {
          const buttons = [...document.querySelectorAll("button")].filter((one) => one.textContent === name);
          // Changes that leave another number of buttons are passed over. With a count of 2, the
          // watch sleeps on while there is one invitation and answers when the second appears.
          if (buttons.length !== count) return;
          changes.disconnect();
          // A button counts as taking presses if it is enabled and the topmost element at its
          // centre is the button or lies inside it. Where nothing is hit, elementFromPoint gives
          // null and contains says false. One such button among several is enough for true.
          const isMet = buttons.some((button) => {
            const { left, top, width, height } = button.getBoundingClientRect();
            const met = document.elementFromPoint(left + width / 2, top + height / 2);
            return button.contains(met) && !button.disabled;
          });
          done(isMet);
        });
        changes.observe(document.body, { subtree: true, childList: true });
      }),
    }),
    [name, count] as const,
  );
  // Returns a function rather than the promise itself. An async function would pass a promise
  // through, and the caller would wait for buttons that its own next step is meant to bring.
  return () => watch.evaluate(({ isTaken }) => isTaken);
}

test.each<[string, BrowserContextOptions]>([
  ["by mouse", DESKTOP],
  ["by finger", PHONE],
  ["without motion", { ...DESKTOP, reducedMotion: "reduce" }],
])(
  "%s, what comes over the world by itself takes a press only once one can have seen it",
  async (_, options) => {
    const town = await startTown({ position: HERE });
    const page = await open(town.url, options);
    const [ada] = await Promise.all([
      town.visitor("ada_leaves"),
      town.visitor("tom_asks"),
      newcomer(page, "mira_decides"),
    ]);
    const [mira, tom] = ["mira_decides", "tom_asks"].map(town.player);
    // Watches first, then lets the event come, then checks that the button took no press in its
    // first moment. With a count it stops there; without one it expects a single button and also
    // presses it, as Playwright waits until the button can be hit. The soft expectation lets the
    // rest of the story run after a failure.
    const press = async (name: string, come: () => unknown, count?: number) => {
      const takes = await takesPresses(page, name, count);
      await come();
      expect.soft(await takes(), name).toBe(false);
      const button = page.getByRole("button", { name });
      if (!count) await (options.hasTouch ? button.tap() : button.click());
    };
    const ask = (name: string) => invite(town.world(), town.player(name), { account_id: mira.account.id });

    await press("Accept invitation", () => ask("ada_leaves"), 1);
    await press("Accept invitation", () => ask("tom_asks"), 2);
    // Nobody can join somebody who has gone: the other invitation has their place now.
    await press("Accept invitation", () => ada.leave());
    // The press has to reach the server first, hence the poll. Mira must end up in tom's crew,
    // since his was the invitation left.
    await expect.poll(() => mira.record.crewId).toBe(tom.record.crewId);

    await press("Answer", () => tellOf(tom, mira, "talk"));
    await page.getByLabel("I agree to the Community Rules").waitFor();
    // Over a panel, too.
    await page.getByRole("button", { name: "Build" }).click();
    await page.getByRole("dialog", { name: "Build" }).waitFor();
    await press("Answer", () => tellOf(tom, mira, "request"));
    await page.getByRole("dialog", { name: "Friends" }).waitFor();
  },
);

test("a finger that came down on the world presses no button that has come under it meanwhile", async () => {
  const town = await startTown({ position: HERE });
  const page = await open(town.url, PHONE);
  await Promise.all([newcomer(page, "mira_taps"), town.visitor("tom_asks")]);
  const ask = () => tellOf(town.player("tom_asks"), town.player("mira_taps"), "request");
  const answer = page.getByRole("button", { name: "Answer" });
  // This first question only serves to learn where the button will be. It is dismissed again so
  // that the finger can come down on the bare world at that very spot.
  ask();
  const { x, y, width, height } = (await answer.boundingBox())!;
  await page.getByRole("button", { name: "Dismiss notice" }).click();
  await answer.waitFor({ state: "detached" });

  // A tap would send the touch and its end together. The browser's own protocol lets the question
  // arrive between the two.
  const fingers = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchEnd", touchPoints: { x: number; y: number }[]) =>
    fingers.send("Input.dispatchTouchEvent", { type, touchPoints });
  // The listener has to be there before the touch. The promise is wrapped in an object because
  // evaluateHandle would otherwise wait for it, and the touch would never be sent.
  const finger = await page.evaluateHandle(() => ({
    down: new Promise<void>((met) => window.addEventListener("pointerdown", () => met(), { once: true })),
  }));
  await touch("touchStart", [{ x: x + width / 2, y: y + height / 2 }]);
  // Without this wait the question could arrive before the page has noticed the finger.
  await finger.evaluate(({ down }) => down);
  ask();
  await answer.waitFor();
  await touch("touchEnd", []);
  // Gives a wrongly taken press a second to show its effect. The ordinary click that follows
  // proves that the button does work.
  await page.waitForTimeout(1000);
  expect(await answer.isVisible()).toBe(true);
  await answer.click();
  await page.getByRole("dialog", { name: "Friends" }).waitFor();
});

test("a question that shows over the world map takes its presses there, and leaves the map its buttons", async () => {
  const town = await startTown({ position: HERE });
  const page = await open(town.url, PHONE);
  await Promise.all([newcomer(page, "mira_reads"), town.visitor("tom_talks")]);
  await page.getByRole("button", { name: /Mini-map: / }).click();
  const centre = page.getByRole("button", { name: "Center on me" });
  await centre.waitFor();
  tellOf(town.player("tom_talks"), town.player("mira_reads"), "talk");
  const answer = page.getByRole("button", { name: "Answer" });
  await answer.waitFor();
  // Playwright clicks only what is not covered, so this fails if the question lies over the map's
  // button or blocks it.
  await centre.click();
  await answer.click();
  await page.getByLabel("I agree to the Community Rules").check();
});

test("what a friend asks moves nothing that one uses on a phone", async () => {
  const town = await startTown({ position: HERE });
  const page = await open(town.url, PHONE);
  await Promise.all([newcomer(page, "mira_writes"), town.visitor("tom_sails")]);
  const [mira, tom] = [town.player("mira_writes"), town.player("tom_sails")];
  await page.getByRole("button", { name: "Chat", exact: true }).click();
  // The chat grows once it knows that one has yet to agree.
  await page.getByLabel("I agree to the Community Rules").waitFor();
  const close = page.getByRole("button", { name: "Close chat" });
  // Measured only after the chat has grown, or that growth would be taken for a shift caused by
  // the friend.
  const before = await close.boundingBox();
  // Mira has to be in tom's crew before he proposes the journey, so that the question reaches her.
  joinCrew(town.world(), mira, tom);
  propose(town.world(), tom, { destination: "OBSERVATORY", intent: "TRANSFER" });
  const ready = page.getByRole("button", { name: "I’m Ready" });
  await ready.waitFor();
  await page.getByRole("tab", { name: "Group" }).waitFor();
  // Compares position and size together, after both the question and the Group tab have appeared.
  expect(await close.boundingBox()).toEqual(before);
  await ready.click();
  await page.getByText("Only the Group leader can set off.").waitFor();
});

test("a late answer closes the panel that it was asked in, and none that has been opened since", async () => {
  const town = await startTown({
    position: HERE,
    socialSettings: { ...DEFAULT_SOCIAL_SETTINGS, shareLocation: true },
  });
  const page = await open(town.url);
  await Promise.all([newcomer(page, "mira_visits"), town.visitor("tom_waits")]);
  // The function given to a Promise runs at once, so arrive already releases the request by the
  // time the route is set up. Until it is called, the visit stays unanswered.
  let arrive = () => {};
  const isComing = new Promise<void>((done) => (arrive = done));
  await page.route("**/v1/world/visit", (route) => isComing.then(() => route.continue()));
  await page.getByRole("button", { name: /online$/ }).click();
  await page.getByRole("button", { name: "Visit" }).click();
  await page.getByRole("button", { name: "Close Nearby" }).click();
  await page.getByRole("button", { name: "Friends" }).click();
  const name = page.getByLabel("Add friend by username");
  await name.fill("edda");
  // Released only now that the panel it was asked in is closed and another one is open with text
  // in it.
  arrive();
  await page
    .getByText(/tom_waits/)
    .first()
    .waitFor();
  // Had the late answer closed this panel as well, the field and what was typed into it would be
  // gone.
  expect(await name.inputValue()).toBe("edda");
});
