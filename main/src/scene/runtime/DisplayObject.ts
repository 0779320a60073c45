/** Calls that a drawing surface would answer. Here they only return the object, so that painters can be chained. */
// biome-ignore format: one glance
const WITHOUT_EFFECT = [
  "setOrigin", "setFlipX", "setFlipY", "setStyle", "setColor", "setTint", "clearTint", "setFillStyle",
  "setStrokeStyle", "setScrollFactor", "setInteractive", "disableInteractive", "setTileScale", "on", "off",
  "clear", "fillStyle", "lineStyle", "fillRect", "strokeRect", "fillRoundedRect", "strokeRoundedRect",
  "fillCircle", "strokeCircle", "fillEllipse", "strokeEllipse", "fillTriangle", "strokeTriangle", "fillPoints",
  "strokePoints", "beginPath", "closePath", "moveTo", "lineTo", "arc", "fillPath", "strokePath", "lineBetween",
] as const;

/**
 * Because of `as const` this is the union of the exact names in the list, so one new name there
 * extends both the type and the loop that adds the methods.
 */
type Ignored = (typeof WITHOUT_EFFECT)[number];

/**
 * Merges with the class of the same name, which tells the compiler about methods that the class
 * body does not contain. They exist at run time through the loop over `WITHOUT_EFFECT`; without
 * that loop such a call would compile and then throw.
 */
export interface DisplayObject extends Record<Ignored, (...args: unknown[]) => DisplayObject> {}

/** Keeps the values that are set on it and draws nothing. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the calls without effect are added below, in one loop
export class DisplayObject {
  x = 0;
  y = 0;
  depth = 0;
  visible = true;
  alpha = 1;
  rotation = 0;
  angle = 0;
  scaleX = 1;
  scaleY = 1;
  width = 0;
  height = 0;
  displayWidth = 0;
  displayHeight = 0;
  tilePositionX = 0;
  tilePositionY = 0;
  text = "";
  active = true;
  texture = { key: "" };

  setPosition(x: number, y?: number): this {
    // A missing y keeps the old one: at (3, 4), `setPosition(7)` gives (7, 4).
    return this.#set({ x, y: y ?? this.y });
  }
  setX(x: number): this {
    return this.#set({ x });
  }
  setY(y: number): this {
    return this.#set({ y });
  }
  setDepth(depth: number): this {
    return this.#set({ depth });
  }
  setVisible(visible: boolean): this {
    return this.#set({ visible });
  }
  setAlpha(alpha: number): this {
    return this.#set({ alpha });
  }
  setRotation(rotation: number): this {
    // Nothing is converted between `rotation` and `angle`; setting one leaves the other as it was.
    return this.#set({ rotation });
  }
  setAngle(angle: number): this {
    return this.#set({ angle });
  }
  /**
   * One argument scales both axes: `setScale(2)` sets `scaleX` and `scaleY` to 2. `displayWidth`
   * and `displayHeight` do not follow.
   */
  setScale(x: number, y = x): this {
    return this.#set({ scaleX: x, scaleY: y });
  }
  setSize(width: number, height: number): this {
    return this.#set({ width, height });
  }
  setDisplaySize(width: number, height: number): this {
    return this.#set({ displayWidth: width, displayHeight: height });
  }
  setTexture(key: string, _frame?: unknown): this {
    return this.#set({ texture: { key } });
  }
  setText(value: string | readonly string[]): this {
    return this.#set({ text: typeof value === "string" ? value : value.join("\n") });
  }
  setTilePosition(x = this.tilePositionX, y = this.tilePositionY): this {
    return this.#set({ tilePositionX: x, tilePositionY: y });
  }
  destroy(): void {
    // Drops nothing but the flag. The values stay readable and later calls still work, so whoever
    // holds the object has to look at `active`.
    this.active = false;
  }

  /**
   * The setters end here: `Object.assign` writes the values onto the object and returns that same
   * object, which is what makes the calls chain.
   */
  #set(values: Partial<DisplayObject>): this {
    return Object.assign(this, values);
  }
}

// `on` is in the list too, so a listener given to a display object is not kept and is never
// called.
for (const name of WITHOUT_EFFECT) {
  // This has to be a plain function: `this` is then the object the method was called on, whereas
  // an arrow function would not return that object and the chain would break.
  DisplayObject.prototype[name] = function () {
    return this;
  };
}

/** What a scene's `add` makes. */
export const displayFactories = {
  graphics: (_config?: unknown) => new DisplayObject(),
  image: (x = 0, y = 0, key = "", _frame?: unknown) => new DisplayObject().setPosition(x, y).setTexture(key),
  text: (x = 0, y = 0, text = "", _style?: unknown) => new DisplayObject().setPosition(x, y).setText(text),
  ellipse: (x = 0, y = 0, width = 0, height = 0, _fill?: unknown, _alpha?: unknown) =>
    new DisplayObject().setPosition(x, y).setSize(width, height),
  tileSprite: (x = 0, y = 0, width = 0, height = 0, key = "") =>
    new DisplayObject().setPosition(x, y).setSize(width, height).setTexture(key),
  rectangle: (x = 0, y = 0, width = 0, height = 0, _fill?: unknown, _alpha?: unknown) =>
    new DisplayObject().setPosition(x, y).setSize(width, height),
  container: (x = 0, y = 0) => new DisplayObject().setPosition(x, y),
};
