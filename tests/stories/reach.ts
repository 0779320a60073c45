import type { Page } from "playwright-core";

/**
 * What keeps a player from pressing a button, a field or a link that is in use: it lies under something, overlaps its
 * neighbour, or is neither on the screen nor in a part that scrolls. A panel as a whole may only scroll up and down.
 * The world is left out, and so are the bubbles and arrows that float in it.
 */
export function outOfReach(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const CONTROLS = "button, a[href], input, select, textarea, summary, [role='button'], [tabindex='0']";
    const FLOATING = ".group-arrow-layer, .chat-bubble-layer, .harbour-world, .atlas-layer";
    /** Where a finger may land, as parts of width and height. */
    const SPOTS = [
      [0.5, 0.5],
      [0.12, 0.25],
      [0.88, 0.25],
      [0.12, 0.75],
      [0.88, 0.75],
    ] as const;
    const SLACK_PX = 1.5;

    const modal = [...document.querySelectorAll("dialog:modal, [aria-modal='true']")].at(-1);
    const drawer = document.querySelector("[role='dialog']:not([aria-modal])");
    const nameOf = (element: Element) => {
      const label = element.getAttribute("aria-label") ?? element.textContent ?? "";
      const place = element.closest("[class]")?.classList[0] ?? element.localName;
      return `"${label.trim().slice(0, 40) || element.getAttribute("name") || element.localName}" (${place})`;
    };
    /** What one presses for it: a small box stands for its whole label. */
    const pressedFor = (control: HTMLElement) =>
      control instanceof HTMLInputElement && control.labels?.[0]?.contains(control)
        ? control.labels[0]
        : control;
    const scrollersOf = (element: Element) => {
      const found: HTMLElement[] = [];
      for (let at = element.parentElement; at; at = at.parentElement) {
        const { overflowX, overflowY } = getComputedStyle(at);
        const scrolls = (overflow: string) => overflow === "auto" || overflow === "scroll";
        const isHigher = scrolls(overflowY) && at.scrollHeight > at.clientHeight;
        const isWider = scrolls(overflowX) && at.scrollWidth > at.clientWidth;
        if (isHigher || isWider) found.push(at);
      }
      if (document.scrollingElement) found.push(document.scrollingElement as HTMLElement);
      return found;
    };
    /** As a player does it: only what scrolls by itself. */
    const bringToMiddle = (element: HTMLElement) => {
      for (const scroller of scrollersOf(element)) {
        const box = element.getBoundingClientRect();
        const isPage = scroller === document.scrollingElement;
        const view = isPage ? new DOMRect(0, 0, innerWidth, innerHeight) : scroller.getBoundingClientRect();
        scroller.scrollTop += box.top + box.height / 2 - view.top - view.height / 2;
        scroller.scrollLeft += box.left + box.width / 2 - view.left - view.width / 2;
      }
    };
    const hitsOn = (control: HTMLElement) => {
      const { left, top, width, height } = control.getBoundingClientRect();
      return SPOTS.map(([x, y]) => document.elementFromPoint(left + width * x, top + height * y));
    };
    const isPart = (control: HTMLElement, hit: Element | null) =>
      hit !== null && (control.contains(hit) || hit.closest("label") === control);

    const faults = new Set<string>();
    const controls = [...(modal ?? document).querySelectorAll<HTMLElement>(CONTROLS)]
      .filter((control) => !control.closest(`${FLOATING}, [inert]`))
      .map(pressedFor)
      .filter((control) => {
        const { width, height } = control.getBoundingClientRect();
        return (
          width > 2 &&
          height > 2 &&
          control.checkVisibility({ visibilityProperty: true, opacityProperty: true })
        );
      });
    const inUse = [...new Set(controls)].filter((control) => {
      if (!hitsOn(control).every((hit) => isPart(control, hit))) bringToMiddle(control);
      const hits = hitsOn(control);
      // A drawer that the player opened may hide what lies behind it, but not leave half of it in view.
      if (drawer && !drawer.contains(control) && hits.every((hit) => drawer.contains(hit))) return false;
      const index = hits.findIndex((hit) => !isPart(control, hit));
      const hit = hits[index];
      if (hit) faults.add(`${nameOf(control)} is under ${nameOf(hit)}`);
      else if (index >= 0) faults.add(`${nameOf(control)} is off the screen`);
      return true;
    });
    /** What scrolls with it, or stays with it while the rest scrolls. */
    const partOf = (control: Element) => {
      const [scroller] = scrollersOf(control);
      for (let at: Element | null = control; at && at !== scroller; at = at.parentElement)
        if (getComputedStyle(at).position === "sticky") return at;
      return scroller;
    };
    const boxes = inUse.map(
      (control) => [control, control.getBoundingClientRect(), partOf(control)] as const,
    );
    for (const [index, [one, a, part]] of boxes.entries()) {
      for (const [other, b, otherPart] of boxes.slice(index + 1)) {
        const width = Math.min(a.right, b.right) - Math.max(a.left, b.left);
        const height = Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top);
        // What scrolls apart is cut off where the other begins.
        if (part !== otherPart || one.contains(other) || other.contains(one)) continue;
        if (width > SLACK_PX && height > SLACK_PX) faults.add(`${nameOf(one)} overlaps ${nameOf(other)}`);
      }
    }
    for (const body of document.querySelectorAll(".dialog-body, .inv-body")) {
      if (body.scrollWidth > body.clientWidth + SLACK_PX)
        faults.add(`${nameOf(body)} is wider than its frame`);
    }
    return [...faults];
  });
}
