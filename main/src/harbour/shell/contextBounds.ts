/*
 * Measures the corner panel against the scene's container and writes the covered strip to the
 * model. A mutation observer notices when the panel comes, goes or is replaced, a resize observer
 * measures again, and the returned function stops both and clears the strip.
 */
import type { SceneModel } from "../../scene/sceneModel";

/** Keeps the scene told of the strip that the gameplay screens' corner panel covers. Gives what ends it. */
export function watchContextBounds(container: HTMLElement, model: SceneModel): () => void {
  const screens = container.parentElement?.querySelector(".game-hud");
  if (!screens) return () => {};
  let panel: Element | null = null;
  const measure = () => {
    const rect = panel?.getBoundingClientRect();
    const { left } = container.getBoundingClientRect();
    // An absent or widthless panel clears the strip. One from 900 to 1200, in a container that
    // starts at 100, gives 800 to 1100.
    model.contextBounds = rect?.width ? { left: rect.left - left, right: rect.right - left } : undefined;
  };
  const resized = new ResizeObserver(measure);
  const findPanel = () => {
    const found = screens.querySelector(".game-context");
    if (found !== panel) {
      if (panel) resized.unobserve(panel);
      if (found) resized.observe(found);
      panel = found;
    }
    measure();
  };
  const changed = new MutationObserver(findPanel);
  changed.observe(screens, { childList: true, subtree: true });
  resized.observe(container);
  findPanel();
  return () => {
    changed.disconnect();
    resized.disconnect();
    model.contextBounds = undefined;
  };
}
