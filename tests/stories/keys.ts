import type { Page } from "playwright-core";

/** Holds letter keys for that long and at least one picture. The page lets go by itself: this driver may be too busy to do it in time. */
export function holdKeys(page: Page, letters: string, ms: number): Promise<void> {
  return page.evaluate(
    async ([letters, ms]) => {
      const tell = (kind: "keydown" | "keyup") => {
        for (const letter of letters) {
          const key = { key: letter.toLowerCase(), code: `Key${letter}`, bubbles: true };
          document.body.dispatchEvent(new KeyboardEvent(kind, key));
        }
      };
      tell("keydown");
      await Promise.all([
        new Promise((done) => setTimeout(done, ms)),
        new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
      ]);
      tell("keyup");
    },
    [letters, ms] as const,
  );
}
