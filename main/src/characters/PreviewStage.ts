/*
 * Draws one animated character with three.js into a box of the page. Looks are loaded
 * asynchronously and swapped in whole, while direction and gait are stored at once and also apply
 * to a figure that arrives later. A frame loop advances the animation and turns the figure towards
 * its direction; it stops while the page is hidden. `dispose` has to be called at the end, as it
 * frees the listeners, the figure and the WebGL context.
 */
import type { CharacterAppearance } from "@brindova/content/characters";
import {
  DirectionalLight,
  HemisphereLight,
  PerspectiveCamera,
  Scene,
  SRGBColorSpace,
  WebGLRenderer,
} from "three";
import { normaliseAngle } from "../engine3d/angles";
import {
  type CharacterRig,
  disposeCharacterRig,
  loadCharacterAnimations,
  loadCharacterModel,
} from "./characterModels";
import { buildCharacterRig } from "./characterRig";
import { hairOverrideModel, modelFileOf } from "./looks";

const MODELS = "/models/characters/";
/**
 * After a stall of 0.1 s the animation moves on by 0.05 s instead of jumping.
 */
const LONGEST_STEP_S = 0.05;
const CROSS_FADE_S = 0.15;

/** A lit place for one figure, drawn by the page itself while no renderer is there yet. */
export class PreviewStage {
  readonly #box: HTMLElement;
  readonly #renderer: WebGLRenderer;
  readonly #scene = new Scene();
  readonly #camera = new PerspectiveCamera(34, 1, 0.1, 30);
  readonly #listeners = new AbortController();
  #rig: CharacterRig | null = null;
  /** The newest look that was asked for: models may arrive in another order. */
  #dressing = 0;
  #walking = false;
  #facing = 0;
  #request = 0;
  #last = 0;
  #disposed = false;

  /** Throws where there is no WebGL. */
  constructor(box: HTMLElement) {
    this.#box = box;
    this.#renderer = new WebGLRenderer({ antialias: true, alpha: true });
    this.#renderer.outputColorSpace = SRGBColorSpace;
    this.#renderer.setPixelRatio(Math.min(window.devicePixelRatio || 1, 2));
    Object.assign(this.#renderer.domElement.style, { display: "block", width: "100%", height: "100%" });
    box.append(this.#renderer.domElement);
    this.#camera.position.set(0, 1.32, 3.35);
    this.#camera.lookAt(0, 0.96, 0);
    this.#light();
    this.#fit();
    const { signal } = this.#listeners;
    window.addEventListener("resize", () => this.#fit(), { signal });
    document.addEventListener("visibilitychange", () => this.#run(), { signal });
    this.#run();
  }

  /** Until everything is there, and when something cannot be loaded, the figure keeps its last look. */
  async dress(appearance: CharacterAppearance): Promise<void> {
    const dressing = ++this.#dressing;
    const hair = hairOverrideModel(appearance);
    try {
      const [model, clips, hairModel] = await Promise.all([
        loadCharacterModel(MODELS + modelFileOf(appearance)),
        loadCharacterAnimations(),
        hair ? loadCharacterModel(MODELS + hair.file) : undefined,
      ]);
      // If look 1 finishes loading after look 2 was asked for, 1 is not 2 and the late one is
      // thrown away. Without clips there would be nothing to play.
      if (this.#disposed || dressing !== this.#dressing || clips.length === 0) return;
      const rig = buildCharacterRig({ model, clips, hairModel }, appearance);
      // The new figure takes over the angle of the old one, even in the middle of a turn; the
      // first one starts at the wanted angle.
      rig.char.rotation.y = this.#rig?.char.rotation.y ?? this.#turn;
      // The old figure goes only after the new one is built, so a failure in building leaves it
      // standing.
      disposeCharacterRig(this.#scene, this.#rig);
      this.#scene.add(rig.char);
      this.#rig = rig;
      (this.#walking ? rig.walkAction : rig.idleAction).play();
    } catch {
      // The last look stays.
    }
  }

  /** In quarter turns. */
  face(facing: number): void {
    this.#facing = facing;
  }

  walk(walking: boolean): void {
    if (walking === this.#walking) return;
    this.#walking = walking;
    if (!this.#rig) return;
    const { idleAction, walkAction } = this.#rig;
    const [from, to] = walking ? [idleAction, walkAction] : [walkAction, idleAction];
    // Where both gaits share one action there is nothing to fade, and a reset would make it jump.
    if (from !== to) to.reset().crossFadeFrom(from, CROSS_FADE_S, false).play();
  }

  dispose(): void {
    // Stops a `dress` that is still loading from adding a figure afterwards.
    this.#disposed = true;
    cancelAnimationFrame(this.#request);
    this.#listeners.abort();
    disposeCharacterRig(this.#scene, this.#rig);
    this.#renderer.dispose();
    // Gives the context back at once; browsers allow only a limited number of them.
    this.#renderer.forceContextLoss();
    this.#renderer.domElement.remove();
  }

  get #turn(): number {
    return (this.#facing * Math.PI) / 2;
  }

  #light(): void {
    const sun = new DirectionalLight("#fff0d4", 1.85);
    sun.position.set(2.2, 3.6, 2.8);
    const glow = new DirectionalLight("#88d4dc", 0.85);
    glow.position.set(-2.5, 2, -2);
    this.#scene.add(new HemisphereLight("#fff5e4", "#2b4d54", 1.35), sun, glow);
  }

  #fit(): void {
    // A box without a width counts as 168, and one of 100 is raised to 120.
    const width = Math.max(120, this.#box.clientWidth || 168);
    const height = Math.max(140, this.#box.clientHeight || 190);
    // `false` leaves the canvas style alone, so it keeps filling the box at 100%.
    this.#renderer.setSize(width, height, false);
    this.#camera.aspect = width / height;
    this.#camera.updateProjectionMatrix();
  }

  /** Nothing is drawn for a page that nobody sees. */
  #run(): void {
    // Cancelling first keeps it to one loop, however often this is called.
    cancelAnimationFrame(this.#request);
    if (document.hidden) return;
    // Without a new start time, the first step would count the hidden time too.
    this.#last = performance.now();
    this.#request = requestAnimationFrame(this.#step);
  }

  #step = (now: number): void => {
    const seconds = Math.min(LONGEST_STEP_S, Math.max(0, now - this.#last) / 1000);
    this.#last = now;
    if (this.#rig) {
      const { char, mixer } = this.#rig;
      mixer.update(seconds);
      // Covers a share of the remaining angle: at 60 frames a second about a sixth per frame, so
      // the turn slows down towards its end.
      char.rotation.y += normaliseAngle(this.#turn - char.rotation.y) * Math.min(1, seconds * 10);
    }
    this.#renderer.render(this.#scene, this.#camera);
    this.#request = requestAnimationFrame(this.#step);
  };
}
