import "../../src/styles/shared.css";
import "../site.css";
import { nativeShell } from "../../src/page/native-shell";
import { giveFocusBack } from "../../src/ui/focusBack";
import { mountSitePage } from "../mount";
import type { SiteRelease } from "../releaseRecord";
import { Landing } from ".";
import texts from "./index?texts";

const root = document.getElementById("root");
if (root && nativeShell.isNative()) {
  // The app has been downloaded already: it begins with the game.
  root.replaceChildren();
  void import("../../src/main");
} else if (root) {
  giveFocusBack();
  void mountSitePage(root, <Landing initialRelease={prerenderedRelease()} />, texts);
}

/** The release that was current when the page was made. */
function prerenderedRelease(): SiteRelease | null {
  const text = document.getElementById("brindova-site-release")?.textContent;
  if (!text) return null;
  try {
    const release = JSON.parse(text) as SiteRelease | null;
    return Array.isArray(release?.releaseNotes) && release.versionCode ? release : null;
  } catch {
    return null;
  }
}
