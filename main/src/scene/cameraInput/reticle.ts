import "./reticle.css";

/** The dot in the middle of the view. It begins hidden. */
export function createFirstPersonReticle(canvas: HTMLElement): HTMLElement {
  const reticle = document.createElement("span");
  reticle.className = "first-person-reticle";
  reticle.setAttribute("aria-hidden", "true");
  reticle.hidden = true;
  canvas.parentElement?.append(reticle);
  return reticle;
}
