/** The 2D camera of a scene: where it looks and how near. It draws nothing. */
export class RuntimeCamera {
  zoom = 1;
  scrollX = 0;
  scrollY = 0;
  width: number;
  height: number;
  visible = true;
  readonly zoomEffect = { reset() {} };

  constructor(width: number, height: number) {
    this.width = Math.max(1, width);
    this.height = Math.max(1, height);
  }

  /**
   * `scrollX` and `scrollY` are the top left corner of the view at zoom 1. The middle is derived
   * from them without the zoom, so zooming does not shift it.
   */
  get midPoint() {
    return { x: this.scrollX + this.width / 2, y: this.scrollY + this.height / 2 };
  }

  get worldView() {
    const { x: midX, y: midY } = this.midPoint;
    const width = this.width / this.#divisor;
    const height = this.height / this.#divisor;
    const left = midX - width / 2;
    const top = midY - height / 2;
    return { x: left, y: top, width, height, left, right: midX + width / 2, top, bottom: midY + height / 2 };
  }

  /**
   * The inverse of the view: at 800 by 600, centred on (50, -20) with zoom 2, screen point (0, 0)
   * gives x = 50 - 400 / 2 = -150 and y = -20 - 300 / 2 = -170, the corner of `worldView`.
   */
  getWorldPoint(screenX: number, screenY: number) {
    const { x, y } = this.midPoint;
    return {
      x: x + (screenX - this.width / 2) / this.#divisor,
      y: y + (screenY - this.height / 2) / this.#divisor,
    };
  }

  centerOn(x: number, y: number): this {
    this.scrollX = x - this.width / 2;
    this.scrollY = y - this.height / 2;
    return this;
  }

  setZoom(zoom: number): this {
    this.zoom = zoom;
    return this;
  }

  /** At once: nothing here is seen, so nothing here is animated. */
  zoomTo(zoom: number): this {
    return this.setZoom(zoom);
  }

  /**
   * The scroll stays, so the middle moves: from 800 to 1000 wide it goes 100 to the right.
   */
  setViewport(_x: number, _y: number, width: number, height: number): this {
    this.width = Math.max(1, width);
    this.height = Math.max(1, height);
    return this;
  }

  setVisible(visible: boolean): this {
    this.visible = visible;
    return this;
  }

  setBackgroundColor(_colour?: unknown): this {
    return this;
  }

  setBounds(..._bounds: number[]): this {
    return this;
  }

  get #divisor(): number {
    // Keeps the divisions finite. Zoom 0 and negative zooms count as 0.0001.
    return Math.max(0.0001, this.zoom);
  }
}
