import { test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { register } from "./online-player";

const open = useBrowser();

test("two become friends, agree to write, and a letter reaches the other's chat", async () => {
  const mira = await open("/play/#register", { ...DESKTOP, viewport: { width: 800, height: 600 } });
  await register(mira, "mira_writes");
  const tom = await open("/play/#register", PHONE);
  await register(tom, "tom_reads");

  await mira.getByRole("button", { name: "Friends" }).click();
  await mira.getByLabel("Add friend by username").fill("tom_reads");
  await mira.getByRole("button", { name: "Add", exact: true }).click();
  await tom.getByRole("button", { name: "Friends (1)" }).click();
  await tom.getByRole("button", { name: "Accept" }).click();
  await tom.getByRole("button", { name: "Message" }).click();
  await mira.getByRole("button", { name: "Message" }).click();
  for (const page of [mira, tom]) {
    await page.getByText("Direct messages are available when both friends turn them on.").waitFor();
    await expectAccessible(page);
    await page.getByLabel("I agree to the Community Rules").check();
    await page.getByRole("button", { name: "Allow direct messages" }).click();
  }
  await mira.getByLabel("Message tom_reads").fill("Meet me at the lighthouse.");
  await mira.keyboard.press("Enter");
  await tom.getByRole("log").getByText("Meet me at the lighthouse.").waitFor();
  await expectAccessible(tom);
  await tom.getByRole("button", { name: "Back to messages" }).click();
  await tom.getByText("Meet me at the lighthouse.").waitFor();
  await expectAccessible(tom);
}, 180_000);
