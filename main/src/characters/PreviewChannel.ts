/*
 * Connects a canvas with the game's renderer through one slot of a shared mailbox object. The
 * public fields say what is wanted, and the renderer answers by calling `present` with the pixels.
 * A frame loop keeps the channel in the current mailbox until `dispose` takes it out.
 */
import type { CharacterPreviewChannel, GodotBridge } from "../engine3d/mailbox";

const LARGEST_RATIO = 2;

/** What the renderer presents: rows from the top, four bytes a pixel. */
export function paintPicture(
  canvas: HTMLCanvasElement,
  base64Rgba: string,
  width: number,
  height: number,
): void {
  // Assigning a canvas size clears the canvas even if the number is the same.
  if (canvas.width !== width) canvas.width = width;
  if (canvas.height !== height) canvas.height = height;
  const picture = new ImageData(width, height);
  const bytes = atob(base64Rgba);
  // Surplus bytes are dropped; if there are too few, the remaining pixels stay transparent.
  const count = Math.min(bytes.length, picture.data.length);
  for (let index = 0; index < count; index++) picture.data[index] = bytes.charCodeAt(index);
  canvas.getContext("2d")?.putImageData(picture, 0, 0);
}

/** Asks the game's renderer for live pictures of a character, and paints them into a canvas. */
export class PreviewChannel implements CharacterPreviewChannel {
  appearance = "";
  facing = 0;
  walking = false;
  width = 0;
  height = 0;
  readonly #canvas: HTMLCanvasElement;
  readonly #listeners = new AbortController();
  readonly #sizeObserver: ResizeObserver | null;
  #mailbox: GodotBridge | undefined;
  #request = 0;

  constructor(canvas: HTMLCanvasElement) {
    this.#canvas = canvas;
    const { signal } = this.#listeners;
    window.addEventListener("resize", () => this.#measure(), { signal });
    document.addEventListener("visibilitychange", () => this.#attach(), { signal });
    this.#sizeObserver =
      typeof ResizeObserver === "undefined" ? null : new ResizeObserver(() => this.#measure());
    this.#sizeObserver?.observe(canvas);
    this.#measure();
    this.#step();
  }

  /** Called by the renderer. */
  readonly present = (base64Rgba: string, width: number, height: number): void => {
    // Drops a picture that was made for an earlier size, or that arrives after the slot has gone
    // to another channel.
    const isWanted =
      this.#mailbox?.characterPreview === this && width === this.width && height === this.height;
    if (!isWanted || width <= 0 || height <= 0) return;
    paintPicture(this.#canvas, base64Rgba, width, height);
  };

  dispose(): void {
    // Comes first, or the next frame would attach the channel again.
    cancelAnimationFrame(this.#request);
    this.#listeners.abort();
    this.#sizeObserver?.disconnect();
    this.#moveTo(undefined);
  }

  /**
   * Looks for the renderer on each frame, so it is found whenever it appears.
   */
  #step = (): void => {
    this.#attach();
    this.#request = requestAnimationFrame(this.#step);
  };

  /** The renderer may come and go, and rests while nobody looks. */
  #attach(): void {
    this.#moveTo(document.hidden ? undefined : window.__brindovaGodot);
  }

  #moveTo(mailbox: GodotBridge | undefined): void {
    if (mailbox === this.#mailbox) return;
    // Another channel may have taken the slot meanwhile; that one must stay.
    if (this.#mailbox?.characterPreview === this) delete this.#mailbox.characterPreview;
    this.#mailbox = mailbox;
    if (mailbox) mailbox.characterPreview = this;
  }

  #measure(): void {
    const { clientWidth, clientHeight } = this.#canvas;
    const ratio = Math.min(window.devicePixelRatio || 1, LARGEST_RATIO);
    // A width of 100 at ratio 1.5 gives 120 × 1.5 = 180. Zero stays zero, and `present` then
    // paints nothing.
    this.width = clientWidth > 0 ? Math.ceil(Math.max(120, clientWidth) * ratio) : 0;
    this.height = clientHeight > 0 ? Math.ceil(Math.max(140, clientHeight) * ratio) : 0;
  }
}
