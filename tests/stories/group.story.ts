/*
 * Two browser pages in one Group write to each other, then speak, and sound is judged by measuring
 * what the receiving page gets. The Group is formed directly on the server, so the story begins
 * with the consent to chat. Voice follows in a fixed order, quiet while the microphones are off
 * and audible in both directions once they are on. At the end the Group is dissolved while one of
 * them is typing, to see where the remaining keys go.
 */
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { joinCrew } from "@brindova/server/subjects/crew/crews";
import { tellOf } from "@brindova/server/subjects/friends/friendships";
import { act } from "@brindova/server/testing/worlds";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { DESKTOP, PHONE, useBrowser } from "./browser";
import { pressOnceNoticed } from "./settled";
import { drawRarely, newcomer, startTown } from "./town";

/**
 * The first two flags give Chromium a made-up microphone that produces sound and grant its use
 * without a question. The third lets audio start without a click, which the measuring below relies
 * on as well.
 */
const open = useBrowser([
  "--use-fake-device-for-media-stream",
  "--use-fake-ui-for-media-stream",
  "--autoplay-policy=no-user-gesture-required",
  // Between pages of one machine, names that only a local network resolves are in the way.
  "--disable-features=WebRtcHideLocalIpsWithMdns",
]);

/** How loud the others are: the strongest swing in two seconds of what arrives. */
const loudness = (page: Page) =>
  page.evaluate(async () => {
    // A result of -1 means that no audio element has a stream yet. It counts as quiet below, and a
    // poll for sound simply tries again.
    const element = [...document.querySelectorAll("audio")].find(({ srcObject }) => srcObject);
    if (!element) return -1;
    const context = new AudioContext();
    await context.resume();
    const analyser = context.createAnalyser();
    // The analyser is connected to no output; it just listens in.
    context.createMediaStreamSource(element.srcObject as MediaStream).connect(analyser);
    // The buffer takes 2048 samples by default, about 43 ms at 48,000 a second. Reading every 20
    // ms or so makes the windows overlap, so that short peaks are not missed.
    const samples = new Float32Array(analyser.fftSize);
    let loudest = 0;
    for (const end = performance.now() + 2000; performance.now() < end; ) {
      await new Promise((done) => setTimeout(done, 20));
      analyser.getFloatTimeDomainData(samples);
      // The absolute value counts swings to both sides: a sample of -0.3 is as loud as 0.3.
      for (const sample of samples) loudest = Math.max(loudest, Math.abs(sample));
    }
    // Polling calls this function again and again, and each call opens a context of its own.
    await context.close();
    return loudest;
  });

test("two in a Group write to each other, and hear each other speak", async () => {
  const town = await startTown({ position: { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 } });
  const [mira, tom] = await Promise.all([
    open(town.url, { ...DESKTOP, viewport: { width: 900, height: 600 } }),
    open(town.url, PHONE),
  ]);
  await Promise.all([newcomer(mira, "mira_speaks"), newcomer(tom, "tom_listens")]);
  await Promise.all([mira, tom].map(drawRarely));
  joinCrew(town.world(), town.player("tom_listens"), town.player("mira_speaks"));
  for (const page of [tom, mira]) {
    await page.getByRole("button", { name: /^Chat/ }).click();
    await page.getByRole("tab", { name: "Group" }).click();
    await page.getByLabel("Enable Group Chat and follow the Community Rules").check();
    await page.getByRole("button", { name: "Accept & continue" }).click();
  }
  // Both have to be counted before the first message, so that tom is there to receive it.
  await mira.getByText("2 eligible Group members").waitFor();
  // Whoever has just agreed can write at once.
  await mira.keyboard.type("Can you hear me?");
  await mira.getByRole("button", { name: "Send Group message" }).click();
  await tom.getByRole("log").getByText("Can you hear me?").waitFor();

  for (const page of [mira, tom]) {
    // The button may carry a number, as in "Group (2)", and is matched with or without it.
    await page.getByRole("button", { name: /^Group( \(\d+\))?$/ }).click();
    await page.getByRole("button", { name: "Join voice" }).click();
    await page.getByText("Mic off").waitFor();
  }
  // Measured while both microphones are still off, so that the sound found later can be put down
  // to turning them on.
  expect(await loudness(tom)).toBeLessThan(0.001);
  for (const page of [mira, tom]) await page.getByRole("button", { name: "Turn on mic" }).click();
  for (const page of [mira, tom]) await page.getByRole("button", { name: "Mute mic" }).waitFor();
  // One measurement takes two seconds, and the poll repeats it until the connection carries sound.
  await expect.poll(() => loudness(tom)).toBeGreaterThan(0.01);
  await expect.poll(() => loudness(mira)).toBeGreaterThan(0.01);

  // The Group ends while one writes to it: the rest of the words is not for those who are near.
  const [speaker, listener] = [town.player("mira_speaks"), town.player("tom_listens")];
  // With nearby chat allowed there is another field that the rest of her words could fall into
  // once the Group is gone.
  speaker.account.nearbyChat = true;
  await mira.keyboard.press("Escape");
  tellOf(listener, speaker, "group");
  await pressOnceNoticed(mira.getByRole("button", { name: "Answer" }));
  // The keyboard types into whatever has the focus, so the field must have it before the first
  // word.
  await mira.getByRole("textbox").and(mira.locator(":focus")).waitFor();
  await mira.keyboard.type("The key lies ");
  // Leaves on the server, without a click on tom's page, so that it happens between two halves of
  // one sentence.
  act(town.world(), listener, "FLOTILLA_LEAVE", {});
  const nearby = mira.getByLabel("Message nearby players");
  await nearby.waitFor();
  // No click and no new focus before this: the keys go wherever the page has put her. An empty
  // nearby field shows that it didn't take over the typing.
  await mira.keyboard.type("under a stone");
  expect(await nearby.inputValue()).toBe("");
});
