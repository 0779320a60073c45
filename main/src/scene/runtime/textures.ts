/*
 * Keeps a register of textures by key, so that scene code can load, look up and announce them
 * although no image is fetched here. The loader writes placeholders into the texture manager it
 * was given, while `addCanvas` stores a real canvas and emits events about it. Both go through
 * `create`, where the first owner of a key keeps it.
 */
import { EventEmitter } from "./EventEmitter";

export type TextureSource = CanvasImageSource | null;

export const TEXTURE_EVENTS = { ADD: "addtexture", ADD_KEY: "addtexture-" } as const;

export class RuntimeTexture {
  readonly key: string;
  readonly source: TextureSource;
  readonly frames = new Set(["__BASE"]);

  constructor(key: string, source: TextureSource = null) {
    this.key = key;
    this.source = source;
  }

  add(frame: string): void {
    this.frames.add(frame);
  }

  has(frame: string): boolean {
    return this.frames.has(frame);
  }

  getSourceImage(): TextureSource {
    return this.source;
  }

  destroy(): void {
    this.frames.clear();
  }
}

export class TextureManager extends EventEmitter {
  readonly items = new Map<string, RuntimeTexture>();

  exists(key: string): boolean {
    return this.items.has(key);
  }

  get(key: string): RuntimeTexture {
    // An unknown key gives a fresh texture without a source, never null. It is not stored, so
    // `exists` stays false for that key.
    return this.items.get(key) ?? new RuntimeTexture("__MISSING");
  }

  /** Nothing when the key is taken. */
  create(key: string, source: TextureSource): RuntimeTexture | null {
    if (this.exists(key)) return null;
    const texture = new RuntimeTexture(key, source);
    // Stored without an event; the announcements are made by `addCanvas` alone, so names from the
    // loader appear silently.
    this.items.set(key, texture);
    return texture;
  }

  addCanvas(key: string, canvas: HTMLCanvasElement): RuntimeTexture | null {
    const texture = this.create(key, canvas);
    if (texture) {
      this.emit(TEXTURE_EVENTS.ADD, key, texture);
      // The second event carries the key in its name, so that a listener can wait for one texture:
      // key "sea" emits "addtexture-sea".
      this.emit(TEXTURE_EVENTS.ADD_KEY + key, key, texture);
    }
    return texture;
  }

  remove(key: string): this {
    // Frees the key for a new `create`. Whoever already holds the texture keeps it unchanged.
    this.items.delete(key);
    return this;
  }

  destroy(): void {
    this.items.clear();
    this.removeAllListeners();
  }
}

/** Registers names without fetching anything: what is seen of the world comes from the 3D renderer. */
export class RuntimeLoader extends EventEmitter {
  readonly textures: TextureManager;
  /**
   * One small canvas shared by all names that this loader registers.
   */
  readonly placeholder = Object.assign(document.createElement("canvas"), { width: 4, height: 4 });

  constructor(textures: TextureManager) {
    super();
    this.textures = textures;
  }

  setCORS(_mode?: string): this {
    return this;
  }

  image(key: string, _url?: string): this {
    this.textures.create(key, this.placeholder);
    return this;
  }

  spritesheet(key: string, _url?: string, _config?: unknown): this {
    return this.image(key);
  }

  start(): void {}
}
