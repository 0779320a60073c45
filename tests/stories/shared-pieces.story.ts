import { expect, test } from "vitest";
import { expectAccessible, useBrowser } from "./browser";
import { noticed } from "./settled";

const open = useBrowser();

test("a dialog holds the keyboard, closes on Escape and gives the focus back", async () => {
  const page = await open("/makers/");
  await expectAccessible(page);
  const opener = page.getByRole("button", { name: "Open dialog" });
  await opener.press("Enter");
  const dialog = page.getByRole("dialog", { name: "Harbour board" });
  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  expect(await focused()).toContain("Close");
  await page.keyboard.press("Shift+Tab");
  expect(await focused()).toBe("Post");
  await page.keyboard.press("Tab");
  expect(await focused()).toContain("Close");
  await expectAccessible(page);
  await page.keyboard.press("Escape");
  await dialog.waitFor({ state: "detached" });
  expect(await focused()).toBe("Open dialog");
});

test("where the pressed button went away, Tab goes on beside its place", async () => {
  const page = await open("/makers/");
  await page.getByRole("button", { name: "Open dialog" }).click();
  await page.getByRole("button", { name: "Review" }).press("Enter");
  await page.getByRole("button", { name: "Sign" }).waitFor();
  await page.keyboard.press("Tab");
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe("Sign");
});

test("a row that has just moved takes no press, and one that has stayed does", async () => {
  const page = await open("/makers/");
  await page.getByRole("button", { name: "Open dialog" }).click();
  const board = page.getByRole("button", { name: "Go aboard" });
  await board.evaluate((button) => button.closest("ul")!.before(document.createElement("ul")));
  await noticed(board);
  const counts = await board.evaluate(async (button) => {
    const pressBelowRow = async (height: string) => {
      const row = document.createElement("li");
      row.style.height = height;
      button.closest("ul")!.previousElementSibling!.append(row);
      await Promise.resolve();
      return button.dispatchEvent(new MouseEvent("click", { detail: 1, bubbles: true, cancelable: true }));
    };
    return [await pressBelowRow("0"), await pressBelowRow("40px")];
  });
  expect(counts).toEqual([true, false]);
  const next = await board.evaluate(async (button) => {
    const press = (element: Element | null) =>
      element?.dispatchEvent(new MouseEvent("click", { detail: 1, bubbles: true, cancelable: true }));
    const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
    const row = button.closest("li")!;
    const sold = row.cloneNode(true) as HTMLElement;
    await wait(1000);
    press(button);
    row.before(sold);
    await Promise.resolve();
    const isTakenAfterOwn = press(button);
    await wait(1000);
    const isSold = press(sold.querySelector("button"));
    await wait(50);
    sold.remove();
    await Promise.resolve();
    return [isTakenAfterOwn, isSold, press(button)];
  });
  expect(next, "what one's own press moves, and one thing after the other at the top").toEqual([
    true,
    true,
    true,
  ]);
});

test.each(["mouse", "touch"])("a quick run of presses by %s goes on to no other row", async (pointerType) => {
  const page = await open("/makers/");
  await page.getByRole("button", { name: "Open dialog" }).click();
  const board = page.getByRole("button", { name: "Go aboard" });
  const taken = await board.evaluate(async (next, pointerType) => {
    const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
    const row = next.closest("li")!;
    const sold = row.cloneNode(true) as HTMLElement;
    const sell = sold.querySelector("button")!;
    row.before(sold);
    await wait(1500);
    const counts: number[] = [];
    for (let count = 1; count <= 20; count++) {
      const how = {
        pointerType,
        detail: pointerType === "mouse" ? count : 1,
        bubbles: true,
        cancelable: true,
      };
      const button = sold.isConnected ? sell : next;
      button.dispatchEvent(new PointerEvent("pointerdown", how));
      if (!button.matches(":disabled") && button.dispatchEvent(new PointerEvent("click", how)))
        counts.push(count);
      // The answer comes late, and with it the row goes.
      sell.disabled = true;
      await wait(100);
      if (count === 8) sold.remove();
    }
    return counts;
  }, pointerType);
  expect(taken).toEqual([1]);
});

test("a button that sent a command has the focus again when the answer is there", async () => {
  const page = await open("/makers/");
  const gather = page.getByRole("button", { name: "Gather" });
  await gather.press("Enter");
  // Who is impatient, or silences a screen reader, goes nowhere else.
  await page.keyboard.press("Enter");
  await page.keyboard.press("Control");
  await page.getByText("The wood is in your bag.").waitFor();
  await page.waitForFunction(() => document.activeElement?.textContent === "Gather");
});

test("what cannot be undone asks twice, and a typed number comes into its bounds on leaving", async () => {
  const page = await open("/makers/");
  await page.getByRole("button", { name: "Drop all" }).dblclick();
  // A double click is no answer to a question that one has yet to read. Its button says when it takes one.
  await page.getByRole("button", { name: "Press again to drop all" }).click();
  await page.getByText("All dropped.").waitFor();
  const amount = page.getByLabel("Amount");
  await amount.fill("70");
  // The press that leaves the field wakes the grey button, and orders nothing that nobody typed.
  const order = page.getByRole("button", { name: "Order" });
  await order.click({ force: true, delay: 50 });
  await page.waitForFunction(() => document.querySelector("input")?.value === "20");
  expect(await page.getByText("20 ordered.").count()).toBe(0);
  await order.click();
  await page.getByText("20 ordered.").waitFor();
});

test("who goes on typing when the field has gone presses no keys of the world", async () => {
  const page = await open("/makers/");
  await page.getByRole("region", { name: "Fields" }).evaluate((form) => form.setAttribute("role", "dialog"));
  await page.getByLabel("Amount").press("1");
  const heard = await page.evaluateHandle(() => {
    const keys: string[] = [];
    window.addEventListener("keydown", ({ key }) => keys.push(key));
    document.activeElement?.remove();
    return keys;
  });
  await page.keyboard.type("qe");
  await page.keyboard.press("Enter");
  await page.mouse.click(1, 1);
  await page.keyboard.press("w");
  expect(await heard.jsonValue()).toEqual(["w"]);
});

test("a question takes a press while rows move behind it", async () => {
  const page = await open("/makers/");
  await page.getByRole("button", { name: "Open dialog" }).click();
  const isTaken = await page.getByRole("button", { name: "Go aboard" }).evaluate(async (button) => {
    const list = button.closest("ul")!;
    const question = document.createElement("dialog");
    question.append(list.cloneNode(true));
    list.after(question);
    list.append(document.createElement("li"));
    await Promise.resolve();
    const press = new MouseEvent("click", { detail: 1, bubbles: true, cancelable: true });
    return question.querySelector("button")!.dispatchEvent(press);
  });
  expect(isTaken).toBe(true);
});
