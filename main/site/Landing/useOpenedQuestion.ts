import { useEffect } from "react";

/** Opens the question that the address names, and shows it from its top. */
export function useOpenedQuestion(): void {
  useEffect(() => {
    openNamedQuestion();
    window.addEventListener("hashchange", openNamedQuestion);
    return () => window.removeEventListener("hashchange", openNamedQuestion);
  }, []);
  useEffect(holdNamedPlace, []);
}

const HANDS = ["wheel", "touchstart", "pointerdown", "keydown", "click"] as const;
/** By then the page is as long as it gets by itself. */
const SETTLED_MS = 10_000;

/** The reader's language and the release make the page longer above it. Until the reader moves, it stays in view. */
function holdNamedPlace(): () => void {
  const growth = new ResizeObserver(() => {
    const id = decoded(location.hash.slice(1)).trim();
    if (id) document.getElementById(id)?.scrollIntoView({ block: "start" });
  });
  const letGo = () => growth.disconnect();
  const settled = setTimeout(letGo, SETTLED_MS);
  for (const hand of HANDS) window.addEventListener(hand, letGo, { once: true, passive: true });
  if (!isReturn()) growth.observe(document.body);
  return () => {
    letGo();
    clearTimeout(settled);
    for (const hand of HANDS) window.removeEventListener(hand, letGo);
  };
}

/** Browsers remember where one has read. */
function isReturn(): boolean {
  const [visit] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
  return visit?.type === "reload" || visit?.type === "back_forward";
}

function openNamedQuestion(): void {
  const id = decoded(location.hash.slice(1)).trim();
  const question = id && document.getElementById(id);
  if (!(question instanceof HTMLDetailsElement)) return;
  question.open = true;
  // How it scrolls, the style sheet says: smoothly, unless the reader wants less motion.
  requestAnimationFrame(() => question.scrollIntoView({ block: "start" }));
}

/** The address writes blanks as `%20`. */
function decoded(fragment: string): string {
  try {
    return decodeURIComponent(fragment);
  } catch {
    return fragment;
  }
}
