import { wordIn } from "./pressesToTake";

export const CONTROLS = "button, a, input, select, textarea";

/** The first of its texts: the others only add to it. */
export function wordOf(control: Element): string {
  const text = document.createTreeWalker(control, NodeFilter.SHOW_TEXT).nextNode();
  return wordIn(text?.nodeValue, control.getAttribute("aria-label"));
}
