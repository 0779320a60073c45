/*
 * Chooses a page or a single screen by the part of the address after the hash, and follows it as
 * it changes.
 */
import { type ReactNode, Suspense, useSyncExternalStore } from "react";
import { ContactSheet } from "./ContactSheet";
import { SharedPieces } from "./SharedPieces";
import { SCREENS } from "./screens";
import "./makers.css";

const PAGES: Record<string, () => ReactNode> = { pieces: SharedPieces, pictures: ContactSheet };

/** For the makers: all shared pieces, all pictures, and any single screen with a canned state (`#screen/NAME`). */
export function MakersPage() {
  const name = useSyncExternalStore(onHashChange, () => decodeURIComponent(location.hash.slice(1)));
  // An unknown screen name gives undefined and falls through to the pages below.
  const screen = name.startsWith("screen/") ? SCREENS[name.slice("screen/".length)] : undefined;
  if (screen) {
    // The key remounts everything when the name changes, so no state passes from one screen to the
    // next.
    return (
      <Suspense key={name} fallback="Loading…">
        {screen()}
      </Suspense>
    );
  }
  // An empty or unknown hash ends at the shared pieces.
  const Page = PAGES[name] ?? SharedPieces;
  return (
    <main className="makers">
      <nav aria-label="Makers' pages">
        <a href="#pieces">Pieces</a>
        <a href="#pictures">Pictures</a>
        {Object.keys(SCREENS).map((id) => (
          <a key={id} href={`#screen/${id}`}>
            {id}
          </a>
        ))}
      </nav>
      <Page />
    </main>
  );
}

/**
 * Kept outside the component so that its identity is stable; a new function on each render would
 * make React subscribe anew each time.
 */
function onHashChange(listener: () => void) {
  window.addEventListener("hashchange", listener);
  return () => window.removeEventListener("hashchange", listener);
}
