/*
 * Keeps one figure in a small scene and turns it into a picture whenever the page's channel asks
 * for one. Each draw dresses, turns and moves the figure, fits the camera to the asked size,
 * renders through Capture and hands base64 pixels, not a PNG, to the channel. The figure, its
 * paint and the capture buffers live on between pictures and are freed together in dispose.
 */
import { normalizeAppearance } from "@brindova/content/characters";
import { PerspectiveCamera, Scene, type ShaderMaterial, type WebGLRenderer } from "three";
import { paint } from "../light/paint";
import { Person } from "../people/Person";
import type { Wardrobe } from "../people/Wardrobe";
import type { CharacterPreviewChannel } from "../records";
import { Capture, toBase64 } from "./capture";

const PAUSE_MS = 80;

/** The live figure in the page's profile: the page asks for a size and gets finished pictures. */
export class CharacterPicture {
  readonly #scene = new Scene();
  readonly #camera = new PerspectiveCamera(34, 1, 0.1, 30);
  readonly #capture = new Capture();
  readonly #paint: ShaderMaterial;
  readonly #person: Person;
  #lastMs = 0;

  constructor(wardrobe: Wardrobe) {
    this.#paint = paint({ bones: wardrobe.bones.length, indoors: true });
    this.#person = new Person(wardrobe);
    this.#scene.add(this.#person.group);
    this.#camera.position.set(0, 1.32, 3.35);
    this.#camera.lookAt(0, 0.96, 0);
  }

  draw(renderer: WebGLRenderer, channel: CharacterPreviewChannel | undefined, nowMs: number): void {
    if (!channel || channel.width <= 0 || channel.height <= 0 || !channel.appearance) return;
    // The clock advances only when a picture is made, so the first one after a long gap comes at
    // once.
    const passed = nowMs - this.#lastMs;
    if (passed < PAUSE_MS) return;
    this.#lastMs = nowMs;
    const { width, height, facing, walking } = channel;
    // After a gap of 5000 ms the figure still moves on by only 0.2 s instead of leaping.
    const seconds = Math.min(0.2, passed / 1000);
    this.#person.dress(normalizeAppearance(readAppearance(channel.appearance)), this.#paint);
    this.#person.turn((facing * Math.PI) / 2, seconds);
    this.#person.move(walking ? "jog" : "idle", seconds);
    this.#camera.aspect = width / height;
    this.#camera.updateProjectionMatrix();
    const pixels = this.#capture.take(renderer, this.#scene, this.#camera, width, height);
    channel.present(toBase64(pixels), width, height);
  }

  dispose(): void {
    this.#person.dispose();
    this.#capture.dispose();
    this.#paint.dispose();
  }
}

function readAppearance(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}
