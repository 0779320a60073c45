/*
 * Three browser pages form a Group in the three ways there are here: founding it, accepting an
 * invitation and finding it by its goal. They then use what it offers, a shared trail, markers for
 * members out of sight and a common waypoint, and finally travel together through a gate. Long
 * walks are replaced by moving players on the server, while the choices are made in the pages. The
 * roster count is awaited after each joining, since the later steps need all three.
 */
import { PUBLIC_MAIL_POSTS } from "@brindova/content/game/home-island";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { pointDistance } from "@brindova/content/world-geography/units";
import { relocate } from "@brindova/server/world/players";
import { expect, test } from "vitest";
import { expectAccessible, PHONE, useBrowser } from "./browser";
import { pressOnceNoticed } from "./settled";
import { drawRarely, newcomer, startTown } from "./town";

const open = useBrowser();

/** They live at the first gate, and use another: at their own E may mean what they have built beside it. */
const [HOME, HERE, THERE] = WORLD_WAYGATES;
/**
 * Takes a gate's arrival point, not the gate's own position, as a place to stand.
 */
const besideGate = ({ arrivalX: x, arrivalY: y }: typeof HOME) => ({ x, y });

test("one founds a group, one finds it, one is invited, and they decide where to go and arrive together", {
  timeout: 480_000,
}, async () => {
  const town = await startTown({ position: besideGate(HOME), waygates: [HERE.id, THERE.id] });
  const mira = await open(town.url, { viewport: { width: 800, height: 560 } });
  const tom = await open(town.url, PHONE);
  const kai = await open(town.url, { viewport: { width: 560, height: 420 } });
  // In the same order as the pages, because the index pairs them below.
  const names = ["mira_leads", "tom_finds", "kai_is_asked"];
  await Promise.all([mira, tom, kai].map((page, index) => newcomer(page, names[index])));
  await Promise.all([mira, tom, kai].map(drawRarely));

  await mira.getByRole("button", { name: "Group", exact: true }).click();
  await mira.getByLabel("Group goal").fill("Reef tour");
  await expectAccessible(mira);
  await mira.getByRole("button", { name: "Create Group" }).click();
  await mira.getByRole("button", { name: "Invite players & Group settings" }).click();
  // The name is given with an @ in front, and the invitation must reach kai_is_asked all the same.
  await mira.getByLabel("Invite player to Group by username").fill("@kai_is_asked");
  await mira.getByRole("button", { name: "Invite", exact: true }).click();
  await pressOnceNoticed(kai.getByRole("button", { name: "Accept invitation" }));
  // Kai has to be in before tom joins, as the next count expected is 3.
  await mira.getByText("Roster (2/8)").waitFor();

  await tom.getByRole("button", { name: "Group", exact: true }).click();
  await tom.getByText("Reef tour").waitFor();
  // News stays for a few seconds only.
  const news = mira.getByText("tom_finds joined your Group.").first().waitFor();
  // Waiting begins before the click, so the news can't come and go between two awaits.
  await Promise.all([news, tom.getByRole("button", { name: "Join Group" }).click()]);
  await tom.getByText("Roster (3/8)").waitFor();
  await expectAccessible(mira);

  await mira.getByRole("tab", { name: "Group Chat" }).click();
  await mira.getByRole("button", { name: "Compass trails" }).click();
  await mira.getByRole("button", { name: "Share an activity signal" }).click();
  await mira.getByRole("button", { name: "Publish signal" }).click();
  // The button to withdraw appears once the signal is published. Only then does tom look for the
  // trail.
  await mira.getByRole("button", { name: "Withdraw signal" }).waitFor();
  await mira.getByRole("button", { name: "Close group" }).click();
  await tom.getByRole("button", { name: "Compass trails" }).click();
  const follow = tom.getByRole("button", { name: "Follow compass trail" });
  await follow.waitFor();
  await expectAccessible(tom);
  await follow.click();
  await tom.getByText("Walk to the public meeting point.").waitFor();
  // Puts him at the first mail post instead of walking there; the page must notice the arrival by
  // itself.
  relocate(town.player("tom_finds"), PUBLIC_MAIL_POSTS[0]);
  await tom.getByText("You reached the public meeting point.").waitFor();
  await tom.getByRole("button", { name: "Clear compass trail" }).click();
  // One friend on each side: at least one of them is out of sight.
  const { x, y } = PUBLIC_MAIL_POSTS[0];
  // Mirrors the mail post at the home gate. With the gate at x = 1000 and the post at 1300, kai
  // stands at 2 * 1000 - 1300 = 700, so 300 away on the other side.
  relocate(town.player("kai_is_asked"), { x: 2 * HOME.x - x, y });
  // Either friend will do, as which of them is out of sight depends on the view.
  await mira
    .getByRole("button", { name: /^(tom_finds|kai_is_asked), \d+ tiles away/ })
    .first()
    .waitFor();

  await mira.getByRole("button", { name: /Mini-map: / }).click();
  await mira.getByRole("button", { name: "Layers" }).click();
  await mira.getByRole("button", { name: "Set Group Waypoint" }).click();
  // The middle of mira's window of 800 by 560.
  await mira.mouse.click(400, 280);
  await mira.getByRole("button", { name: "Clear Waypoint" }).waitFor();
  await mira.keyboard.press("Escape");
  await kai.getByRole("button", { name: /^Group( \(\d+\))?$/ }).click();
  // Kai reads the waypoint that mira set: a name, a distance and a direction, in the form "◆ Mill
  // 12t NE".
  await kai.getByText(/^◆ .+ \d+t [NESW]+$/).waitFor();
  await kai.getByRole("button", { name: "Close group" }).click();

  // Everybody has to be at the gate of departure before mira opens it.
  for (const name of ["tom_finds", "kai_is_asked"]) relocate(town.player(name), besideGate(HERE));
  await town.bring(mira, "mira_leads", HERE);
  await mira.keyboard.press("e");
  await mira.getByRole("button", { name: THERE.name }).click();
  const travel = mira.getByRole("button", { name: "Travel", exact: true });
  // Taken before the others are ready, to be compared once they are.
  const place = await travel.boundingBox();
  for (const page of [tom, kai]) {
    await pressOnceNoticed(page.getByRole("button", { name: "I’m Ready" }));
  }
  // The journey can start when both of the others have agreed.
  await expect.poll(() => travel.isEnabled()).toBe(true);
  // Whoever aims at it already must not miss because the last one is ready.
  expect(await travel.boundingBox()).toEqual(place);
  await travel.click();
  // They stand beside each other there.
  const arrival = besideGate(THERE);
  // The largest of the three distances, so one who is left behind is enough to fail: 10, 20 and 70
  // give 70, and the poll goes on.
  const farthest = () =>
    Math.max(...names.map((name) => pointDistance(town.player(name).record.position, arrival)));
  await expect.poll(farthest).toBeLessThan(64);
});
