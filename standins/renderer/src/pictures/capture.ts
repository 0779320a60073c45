/*
 * Renders a scene into an offscreen target with a transparent ground and returns its RGBA bytes,
 * which toBase64 can turn into text. Target and buffers are kept until the size changes.
 */
import { type Camera, type Scene, type WebGLRenderer, WebGLRenderTarget } from "three";

/** Draws a scene aside and hands out its pixels, top row first. */
export class Capture {
  #target: WebGLRenderTarget | null = null;
  #pixels = new Uint8Array(0);
  #flipped = new Uint8Array(0);

  take(
    renderer: WebGLRenderer,
    scene: Scene,
    camera: Camera,
    width: number,
    height: number,
  ): Uint8Array<ArrayBuffer> {
    if (this.#target?.width !== width || this.#target.height !== height) {
      this.#target?.dispose();
      this.#target = new WebGLRenderTarget(width, height, { samples: 4 });
      this.#pixels = new Uint8Array(width * height * 4);
      this.#flipped = new Uint8Array(width * height * 4);
    }
    const target = this.#target!;
    renderer.setRenderTarget(target);
    renderer.setClearAlpha(0);
    renderer.clear();
    renderer.render(scene, camera);
    renderer.readRenderTargetPixels(target, 0, 0, width, height, this.#pixels);
    renderer.setRenderTarget(null);
    renderer.setClearAlpha(1);
    const row = width * 4;
    for (let line = 0; line < height; line++) {
      this.#flipped.set(this.#pixels.subarray((height - 1 - line) * row, (height - line) * row), line * row);
    }
    // This buffer is overwritten by the next take of the same size, so callers must encode or copy
    // it first.
    return this.#flipped;
  }

  dispose(): void {
    this.#target?.dispose();
    this.#target = null;
  }
}

const PIECE = 0x8000;

export function toBase64(bytes: Uint8Array): string {
  let text = "";
  // Each byte becomes an argument of its own, and engines limit how many a call may have.
  for (let at = 0; at < bytes.length; at += PIECE)
    text += String.fromCharCode(...bytes.subarray(at, at + PIECE));
  return btoa(text);
}
