/**
 * Plain shapes with a test for whether a point lies in them, called as a static function with the
 * shape as first argument.
 */
export class Circle {
  x: number;
  y: number;
  radius: number;

  constructor(x = 0, y = 0, radius = 0) {
    this.x = x;
    this.y = y;
    this.radius = radius;
  }

  static Contains(circle: Circle, x: number, y: number): boolean {
    // The rim belongs to the circle: radius 5 around (0, 0) contains (3, 4).
    return Math.hypot(x - circle.x, y - circle.y) <= circle.radius;
  }
}

export class Rectangle {
  x: number;
  y: number;
  width: number;
  height: number;

  constructor(x = 0, y = 0, width = 0, height = 0) {
    this.x = x;
    this.y = y;
    this.width = width;
    this.height = height;
  }

  get left(): number {
    return this.x;
  }
  /**
   * Worked out on each read, so it follows changes of `x` and `width`. With a negative width it
   * lies left of `left`, and `Contains` is false for every point.
   */
  get right(): number {
    return this.x + this.width;
  }
  get top(): number {
    return this.y;
  }
  get bottom(): number {
    return this.y + this.height;
  }

  /** The edges belong to it. */
  static Contains(rect: Rectangle, x: number, y: number): boolean {
    return x >= rect.left && x <= rect.right && y >= rect.top && y <= rect.bottom;
  }
}
