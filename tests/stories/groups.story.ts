import { PUBLIC_MAIL_POSTS } from "@brindova/content/game/home-island";
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { COMPANY } from "@brindova/server/subjects/company/index";
import { relocate } from "@brindova/server/world/players";
import { test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { newcomer, startTown } from "./town";

const open = useBrowser();

const QUARTER = { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 };

test("one founds a group, one finds it, one is invited by name, and a trail brings them together", async () => {
  const town = await startTown({ position: QUARTER }, COMPANY);
  const mira = await open(town.url, { ...DESKTOP, viewport: { width: 900, height: 600 } });
  const tom = await open(town.url, PHONE);
  await Promise.all([newcomer(mira, "mira_leads"), newcomer(tom, "tom_follows")]);

  await mira.getByRole("button", { name: "Group", exact: true }).click();
  await mira.getByLabel("Group goal").fill("Reef tour");
  await expectAccessible(mira);
  await mira.getByRole("button", { name: "Create Group" }).click();
  await mira.getByRole("button", { name: "Invite players & Group settings" }).click();
  await mira.getByLabel("Invite player to Group by username").fill("@test_ada");
  await mira.getByRole("button", { name: "Invite", exact: true }).click();
  await mira.getByText("Roster (2/8)").waitFor();

  await tom.getByRole("button", { name: "Group", exact: true }).click();
  await tom.getByText("Reef tour").waitFor();
  await tom.getByRole("button", { name: "Join Group" }).click();
  await tom.getByText("Roster (3/8)").waitFor();
  await mira.getByText("tom_follows joined your Group.").first().waitFor();
  await expectAccessible(mira);

  await mira.getByRole("button", { name: "Compass trails" }).click();
  await mira.getByRole("button", { name: "Share an activity signal" }).click();
  await mira.getByRole("button", { name: "Publish signal" }).click();
  await mira.getByRole("button", { name: "Withdraw signal" }).waitFor();
  await tom.getByRole("button", { name: "Compass trails" }).click();
  const follow = tom.getByRole("button", { name: "Follow compass trail" });
  await follow.waitFor();
  await expectAccessible(tom);
  await follow.click();
  await tom.getByText("Walk to the public meeting point.").waitFor();
  const [meeting] = PUBLIC_MAIL_POSTS;
  for (const name of ["mira_leads", "tom_follows"]) relocate(town.player(name), meeting);
  await tom.getByText("You reached the public meeting point.").waitFor();
  await tom.getByRole("button", { name: "Clear compass trail" }).click();
}, 240_000);
