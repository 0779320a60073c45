/*
 * Tries the shared pieces of the interface on the makers' page: a dialog, rows that go away,
 * buttons that send commands, and a number field. Most of it turns on the focus: a test presses
 * something, waits until the page has changed, and reads which element is active or where Tab
 * leads next. The waits in between matter, since a key pressed too early would meet the page as it
 * was before.
 */
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";

const open = useBrowser();

test("a dialog holds the keyboard, closes on Escape and gives the focus back", async () => {
  const page = await open("/makers/");
  await expectAccessible(page);
  const opener = page.getByRole("button", { name: "Open dialog" });
  await opener.press("Enter");
  const dialog = page.getByRole("dialog", { name: "Harbour board" });
  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  expect(await focused()).toContain("Close");
  // Close is the first stop in the dialog and Post the last. Going back from the first must lead
  // to the last, and Tab from there to the first again, without a stop on the page behind.
  await page.keyboard.press("Shift+Tab");
  expect(await focused()).toBe("Post");
  await page.keyboard.press("Tab");
  expect(await focused()).toContain("Close");
  await expectAccessible(page);
  await page.keyboard.press("Escape");
  // The focus is read only once the dialog has left the page, as it is given back on closing.
  await dialog.waitFor({ state: "detached" });
  expect(await focused()).toBe("Open dialog");
});

test("where the pressed button went away, Tab goes on beside its place", async () => {
  const page = await open("/makers/");
  await page.getByRole("button", { name: "Open dialog" }).click();
  await page.getByRole("button", { name: "Review" }).press("Enter");
  // Tab has to wait for this button, or it would be pressed while its target is not there yet.
  await page.getByRole("button", { name: "Sign" }).waitFor();
  await page.keyboard.press("Tab");
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe("Sign");
});

test.each([
  ["mouse", DESKTOP],
  ["touch", PHONE],
])(
  "two quick presses by %s meet one row, although it goes, and Tab goes on beside it",
  async (by, options) => {
    const page = await open("/makers/", options);
    await page.getByRole("button", { name: "Open dialog" }).click();
    const button = page.getByRole("button", { name: "Cast off" }).first();
    // A trial goes through Playwright's checks, among them that the button has stopped moving, but
    // presses nothing. The place measured next therefore holds for the presses.
    await button.click({ trial: true });
    const { x, y } = (await button.boundingBox())!;
    // Both presses go to one point in the window, whatever lies there by then; a locator would
    // look up the first button anew. For touch, the loop runs over a text of two characters, which
    // makes two taps.
    if (by === "mouse") await page.mouse.dblclick(x + 9, y + 9);
    else for (const _ of "12") await page.touchscreen.tap(x + 9, y + 9);
    await page.keyboard.press("Tab");
    // Each row becomes a pair: whether it is inert, and whether it holds the focus. The first must
    // have gone and the second must be untouched with the focus in it; a second press that met the
    // next row would make both inert.
    const rows = await page
      .getByRole("listitem")
      .filter({ hasText: "leaves with the tide" })
      .evaluateAll((all) => all.map((row) => [row.matches("[inert]"), row.contains(document.activeElement)]));
    expect(rows).toEqual([
      [true, false],
      [false, true],
    ]);
  },
);

test("whose row goes by key is left in its list, and goes on behind the row", async () => {
  const page = await open("/makers/");
  await page.getByRole("button", { name: "Open dialog" }).click();
  await page.getByRole("button", { name: "Cast off" }).last().press("Enter");
  // The list itself takes the focus, and Tab may be pressed only after that.
  await page.locator("ul:focus", { hasText: "leaves with the tide" }).waitFor();
  await page.keyboard.press("Tab");
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe("Ask for wood");
});

test("a row that has long gone takes its place along once one has scrolled past it, and nothing in sight moves", async () => {
  // The window is low so that a row can be scrolled out of sight.
  const page = await open("/makers/", { viewport: { width: 390, height: 260 } });
  await page.getByRole("button", { name: "Open dialog" }).click();
  const rows = page.getByRole("listitem").filter({ hasText: "leaves with the tide" });
  const count = await rows.count();
  await rows.first().getByRole("button").click();
  // Even after more than five seconds the row still counts, because it keeps its place while it is
  // in sight.
  await page.waitForTimeout(5100);
  expect(await rows.count()).toBe(count);
  // Scrolling and measuring happen in one call, so the row above cannot be removed between the
  // two.
  const top = await rows.nth(1).evaluate((row) => {
    row.scrollIntoView();
    return row.getBoundingClientRect().top;
  });
  await expect.poll(() => rows.count()).toBe(count - 1);
  // What was the second row is now the first. It may differ from its measured place by less than
  // half a pixel.
  expect((await rows.first().boundingBox())!.y).toBeCloseTo(top, 0);
});

test("a button that sent a command has the focus again when the answer is there", async () => {
  const page = await open("/makers/");
  const gather = page.getByRole("button", { name: "Gather" });
  await gather.press("Enter");
  // Who is impatient, or silences a screen reader, goes nowhere else.
  await page.keyboard.press("Enter");
  await page.keyboard.press("Control");
  await page.getByText("The wood is in your bag.").waitFor();
  // Waited for and not read once, since the focus may come back a little after the words appear.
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
  // The button is still grey, so force is needed to skip Playwright's wait for an enabled one. The
  // 50 ms between down and up give the field time to be left and the button time to wake within a
  // single press.
  await order.click({ force: true, delay: 50 });
  // The typed 70 lies above the bound and becomes 20.
  await page.waitForFunction(() => document.querySelector("input")?.value === "20");
  expect(await page.getByText("20 ordered.").count()).toBe(0);
  await order.click();
  await page.getByText("20 ordered.").waitFor();
});

test("who goes on typing when the field has gone presses no keys of the world", async () => {
  const page = await open("/makers/");
  // Turns the region into a dialog for the page, before the field in it is focused and removed.
  await page.getByRole("region", { name: "Fields" }).evaluate((form) => form.setAttribute("role", "dialog"));
  await page.getByLabel("Amount").press("1");
  // A handle keeps hold of the live list, to which later keys are still added. A plain evaluate
  // would bring back a copy that is still empty.
  const heard = await page.evaluateHandle(() => {
    const keys: string[] = [];
    window.addEventListener("keydown", ({ key }) => keys.push(key));
    document.activeElement?.remove();
    return keys;
  });
  await page.keyboard.type("qe");
  await page.keyboard.press("Enter");
  // The click on the page ends the typing: q, e and Enter before it must not reach the window,
  // while the w after it must.
  await page.mouse.click(1, 1);
  await page.keyboard.press("w");
  expect(await heard.jsonValue()).toEqual(["w"]);
});
