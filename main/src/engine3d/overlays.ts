/*
 * Lays cards over the 3D world: one while it loads or when WebGL 2 is lacking, and one while the
 * graphics context is lost. Each LoadingOverlay enters itself in a shared set when built and
 * leaves it in remove, and isWorldLoading reads that set. The notice of a lost context stays out
 * of it, so it does not count as loading. All cards are put together by the card and element
 * helpers.
 */
import { t } from "../i18n";
import "../ui/controls.css";
import "./overlays.css";

/**
 * A function rather than a constant, so the text is looked up at each use and not once at import.
 */
const loadingText = () => t("engine.loading", {}, "Loading Brindova 3D World…");

/**
 * Holds the overlays themselves, not a count, so removing one twice does no harm and several may
 * cover the world at once.
 */
const covering = new Set<LoadingOverlay>();

/** Nobody plays what they cannot see yet. */
export function isWorldLoading(): boolean {
  return covering.size > 0;
}

/** The card that covers the world until there is one to see. */
export class LoadingOverlay {
  readonly #element = element("div", "world-overlay");
  readonly #text = element("p", "", loadingText());
  readonly #bar = element("div", "world-overlay__bar");

  constructor(parent: HTMLElement) {
    this.#element.setAttribute("data-world-loading", "");
    const track = element("div", "world-overlay__track");
    track.append(this.#bar);
    this.#text.setAttribute("role", "status");
    // The same least width that progress keeps to, so the first report cannot make the bar shrink.
    this.#fill(8);
    this.#element.append(card(this.#text, track));
    parent.append(this.#element);
    covering.add(this);
  }

  /** A total of 0 says nothing yet. */
  progress(current: number, total: number): void {
    // Written as a negation so that NaN is turned away too, along with zero and negative totals.
    if (!(total > 0)) return;
    // Held between 8 and 99: 1 of 200 still shows 8, and 200 of 200 shows 99, as the card stays
    // until remove is called.
    const percent = Math.max(8, Math.min(99, Math.round((current / total) * 100)));
    this.#fill(percent);
    // Nobody wants to hear each percent.
    this.#text.setAttribute("aria-live", "off");
    this.#text.textContent = `${loadingText()} ${percent}%`;
  }

  say(text: string): void {
    // Progress switches announcements off, so they are switched on again before the text changes.
    this.#text.setAttribute("aria-live", "polite");
    this.#text.textContent = text;
  }

  /**
   * Replaces the loading card, so later calls of progress or say alter only detached elements. The
   * overlay stays in the set, and the world counts as loading until remove.
   */
  askForWebGl2(): void {
    const download = element("a", "", t("engine.android", {}, "Download Brindova for Android"));
    download.href = "/#play";
    const need = t(
      "engine.needsWebGlWhy",
      {},
      "Brindova’s 3D world requires WebGL 2 hardware acceleration, which is disabled or unavailable in this browser.",
    );
    const help = t(
      "engine.needsWebGlHelp",
      {},
      "Enable hardware acceleration in Chrome, Firefox, Edge, or Safari—or install the signed Android app.",
    );
    this.#element.classList.add("world-overlay--asks");
    this.#element.replaceChildren(
      card(
        element("h2", "", t("engine.needsWebGl", {}, "WebGL 2 Required for Browser 3D")),
        element("p", "", need),
        element("p", "", help),
        download,
      ),
    );
  }

  remove(): void {
    this.#element.remove();
    covering.delete(this);
  }

  #fill(percent: number): void {
    this.#bar.style.width = `${percent}%`;
  }
}

/** Shown while the device has taken the graphics away. Answers what removes it. */
export function showContextLost(parent: HTMLElement): () => void {
  const notice = element("div", "world-overlay world-overlay--paused");
  notice.setAttribute("role", "alert");
  const reload = element("button", "hud-button hud-button--primary", t("engine.reload", {}, "Reload 3D"));
  // A button submits a surrounding form by default; this type prevents that.
  reload.type = "button";
  reload.addEventListener("click", () => window.location.reload());
  const text = t(
    "engine.pausedWhy",
    {},
    "Your device reset the 3D WebGL context. Waiting to restore, or reload 3D now.",
  );
  notice.append(
    card(
      element("h2", "", t("engine.paused", {}, "3D Graphics Context Paused")),
      element("p", "", text),
      reload,
    ),
  );
  parent.append(notice);
  return () => notice.remove();
}

function card(...children: HTMLElement[]): HTMLElement {
  const box = element("div", "world-overlay__card");
  box.append(...children);
  return box;
}

function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className: string,
  text = "",
): HTMLElementTagNameMap[Tag] {
  const made = document.createElement(tag);
  if (className) made.className = className;
  // Set as text, so markup in a translation is shown literally and not parsed.
  if (text) made.textContent = text;
  return made;
}
