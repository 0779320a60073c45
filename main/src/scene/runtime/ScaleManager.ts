/*
 * Holds the current size in whole pixels of at least 1 after an update, and tells its listeners
 * only when that size really changes.
 */
import { EventEmitter } from "./EventEmitter";

/** The scene's size in pixels. Emits "resize" with the new size. */
export class ScaleManager extends EventEmitter {
  width: number;
  height: number;
  gameSize: { width: number; height: number };

  constructor(width: number, height: number) {
    super();
    this.width = Math.max(1, width);
    this.height = Math.max(1, height);
    this.gameSize = { width: this.width, height: this.height };
  }

  updateSize(newWidth: number, newHeight: number): void {
    const width = Math.max(1, Math.round(newWidth));
    const height = Math.max(1, Math.round(newHeight));
    if (width === this.width && height === this.height) return;
    this.width = width;
    this.height = height;
    // A new object for each change, so a `gameSize` that somebody kept still shows the old size.
    this.gameSize = { width, height };
    this.emit("resize", this.gameSize);
  }
}
