import type { Locator, Page, Request } from "playwright-core";

/** Those on their way, without calls to the game server. */
export function requestsOf(page: Page): Set<Request> {
  const loading = new Set<Request>();
  page.on("request", (request) => !request.url().includes("/v1/") && loading.add(request));
  page.on("requestfinished", (request) => loading.delete(request));
  page.on("requestfailed", (request) => loading.delete(request));
  return loading;
}

/** Waits until nothing more is loaded or added. */
export async function settled(page: Page, loading: Set<Request>): Promise<void> {
  await page.locator("button, a, input").first().waitFor();
  await page.locator("[data-standing='false']").waitFor({ state: "detached" });
  const size = () => page.evaluate(() => document.getElementsByTagName("*").length);
  let before = 0;
  for (let now = await size(); loading.size > 0 || now !== before; now = await size()) {
    before = now;
    await page.waitForTimeout(100);
  }
}

/** Nobody decides about what has not stood there for a moment, and a busy page draws it late. */
export async function noticed(button: Locator): Promise<void> {
  await button.waitFor();
  await button.evaluate(
    () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
  );
  await button.page().waitForTimeout(1500);
}

/** The page takes no press on a card that came by itself and that nobody can have seen yet. */
export async function pressOnceNoticed(button: Locator): Promise<void> {
  await noticed(button);
  await button.click();
}
