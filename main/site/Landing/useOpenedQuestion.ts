import { useEffect } from "react";

/** Opens the question that the address names, and shows it from its top. */
export function useOpenedQuestion(): void {
  useEffect(() => {
    openNamedQuestion();
    window.addEventListener("hashchange", openNamedQuestion);
    return () => window.removeEventListener("hashchange", openNamedQuestion);
  }, []);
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
