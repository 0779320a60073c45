import { ColorManagement, LinearSRGBColorSpace, WebGLRenderer } from "three";
import type { PredatorEvent } from "./creatures/Hunt";
import { readGround } from "./ground/GroundWindow";
import { disposeNoise } from "./light/noise";
import { Play } from "./Play";
import { Wardrobe } from "./people/Wardrobe";
import { CharacterPicture } from "./pictures/CharacterPicture";
import { StudioPicture } from "./pictures/StudioPicture";
import { WorldMap } from "./pictures/WorldMap";
import type { GodotBridge, SceneFrame } from "./records";
import { litIn } from "./scene";
import type { Drawn } from "./shapes/Instances";
import type { Bulk } from "./Thinning";

export interface StageOptions {
  /** Keeps the light of one hour instead of letting the day pass. */
  hour: number | undefined;
  /** Draws with all its care even where no graphics card helps. */
  fine: boolean;
}

/** How many are shown before what they don't need is made ready. */
const FIRST_FRAMES = 10;
const WILDLIFE_PAUSE_MS = 200;
/** Anyone who walks through a wood sees other trees give way at every step. */
const THINNED_PAUSE_MS = 500;
const cm = (metres: number) => Math.round(metres * 100) / 100;

// Colours are mixed as they are seen; nothing here needs linear light.
ColorManagement.enabled = false;

/** Draws what the mailbox says, once per display frame, and writes back what it drew. */
export class Stage {
  readonly #canvas: HTMLCanvasElement;
  readonly #bridge: GodotBridge;
  readonly #renderer: WebGLRenderer;
  readonly #wardrobe: Wardrobe;
  readonly #play: Play;
  readonly #map = new WorldMap();
  readonly #studioPicture = new StudioPicture();
  readonly #characterPicture: CharacterPicture;
  #frame: SceneFrame | null = null;
  #frameSeq = 0;
  #offerId = 0;
  #gridId = 0;
  #lastMs = 0;
  #greetings = 0;
  /** The roofs that were lifted when the boxes were written. */
  #lifted: ReadonlySet<string> = new Set();
  /** What had thinned out then. */
  #thinned: readonly Bulk[] = [];
  #thinnedToldMs = 0;
  /** Over what the light stood then. */
  #sought = "";
  #predatorEvent: PredatorEvent | null = null;
  #predatorEvents = 0;
  #wildlifeToldMs = 0;
  /** What the first picture doesn't need is there too. */
  #isSettled = false;
  #request = 0;
  #undergrowth: readonly Drawn[] = [];
  #disposed = false;

  static async open(
    canvas: HTMLCanvasElement,
    bridge: GodotBridge,
    pack: ArrayBuffer,
    options: StageOptions,
  ): Promise<Stage> {
    return new Stage(canvas, bridge, await Wardrobe.open(pack), options);
  }

  private constructor(
    canvas: HTMLCanvasElement,
    bridge: GodotBridge,
    wardrobe: Wardrobe,
    options: StageOptions,
  ) {
    this.#canvas = canvas;
    this.#bridge = bridge;
    this.#wardrobe = wardrobe;
    const fine = options.fine || !drawsInSoftware(bridge);
    this.#renderer = new WebGLRenderer({
      canvas,
      antialias: fine,
      powerPreference: "high-performance",
      stencil: false,
    });
    this.#renderer.outputColorSpace = LinearSRGBColorSpace;
    this.#renderer.setClearColor(0x1d2228);
    // Asking for errors waits for the graphics card, each time something new comes into sight.
    this.#renderer.debug.checkShaderErrors = false;
    this.#play = new Play(wardrobe, fine, options.hour);
    this.#characterPicture = new CharacterPicture(wardrobe);
    this.#request = requestAnimationFrame(this.#tick);
  }

  dispose(): void {
    if (this.#disposed) return;
    this.#disposed = true;
    cancelAnimationFrame(this.#request);
    for (const part of [this.#play, this.#map, this.#studioPicture, this.#characterPicture, this.#wardrobe]) {
      part.dispose();
    }
    disposeNoise();
    this.#renderer.dispose();
    this.#renderer.forceContextLoss();
  }

  #tick = (nowMs: number): void => {
    if (this.#disposed) return;
    this.#request = requestAnimationFrame(this.#tick);
    const seconds = Math.min(0.1, (nowMs - this.#lastMs) / 1000);
    this.#lastMs = nowMs;
    this.#takeOffer();
    this.#takeFrame(nowMs);
    this.#play.covers = this.#bridge.covers ?? [];
    const { width, height } = this.#canvas;
    if (this.#frame && width > 0 && height > 0) this.#draw(this.#frame, width, height, nowMs, seconds);
    this.#characterPicture.draw(this.#renderer, this.#bridge.characterPreview, nowMs);
    this.#studioPicture.draw(this.#renderer, this.#bridge);
  };

  /** The land is built while the old one is still on show; the answer must come in this very tick. */
  #takeOffer(): void {
    const offer = this.#bridge.terrainOffer;
    if (!offer || offer.id === this.#offerId) return;
    this.#offerId = offer.id;
    if (offer.gridId !== this.#gridId) {
      const start = performance.now();
      const ground = readGround(offer.header, offer.buffer);
      if (!ground) {
        this.#bridge.terrainReady = -offer.id;
        return;
      }
      this.#play.stageGround(ground);
      this.#gridId = offer.gridId;
      this.#bridge.terrainCommitMs = performance.now() - start;
    }
    this.#bridge.terrainReady = offer.id;
  }

  #takeFrame(nowMs: number): void {
    const bridge = this.#bridge;
    if (bridge.frameSeq === this.#frameSeq) return;
    // A missed frame may have carried a list that is sent only once: ask for all of them again.
    if (bridge.frameSeq > this.#frameSeq + 1 && this.#frameSeq > 0) bridge.eyeGeometryAck = 0;
    this.#frameSeq = bridge.frameSeq;
    const frame = JSON.parse(bridge.frameJson) as SceneFrame;
    // The new land and the first frame that is measured from its middle are shown together.
    const isNewGround = bridge.terrainApplied !== bridge.terrainSeq;
    if (isNewGround) {
      this.#play.swapGround();
      bridge.terrainApplied = bridge.terrainSeq;
    }
    this.#frame = this.#play.update(frame, nowMs);
    if (isNewGround || frame.features || frame.structures || frame.nodes) {
      const { originSeq } = frame;
      bridge.solidObstaclesJson = JSON.stringify({ originSeq, circles: this.#play.solids() });
    }
    const { predatorEvent } = this.#play;
    if (predatorEvent !== this.#predatorEvent) {
      this.#predatorEvent = predatorEvent;
      bridge.predatorEventJson = JSON.stringify({ seq: ++this.#predatorEvents, ...predatorEvent });
    }
    if (frame.structures) bridge.structuresAck = frame.structuresRevision ?? 0;
    if (frame.maze) {
      this.#play.showLabyrinth(frame.maze);
      bridge.mazeLayoutAck = frame.maze.signature;
    }
    this.#publishVolumes(frame);
  }

  /** Until a revision is acknowledged the page sends every list, so the boxes can be complete. */
  #publishVolumes(frame: SceneFrame): void {
    const { eyeGeometryRevision: revision, sceneSeq, originSeq } = frame;
    const bridge = this.#bridge;
    // The first picture does not wait for them: nobody has pointed at anything yet.
    if (bridge.firstPresentedFrameSeq === 0) return;
    const isWhole = frame.nodes && frame.loot && frame.structures && frame.features;
    const isKnown = revision === bridge.eyeGeometryAck;
    const { lifted, thinned } = this.#play;
    const hasThinned = thinned !== this.#thinned && this.#lastMs - this.#thinnedToldMs > THINNED_PAUSE_MS;
    const isOther = lifted !== this.#lifted || hasThinned || litIn(frame) !== this.#sought;
    if (revision === 0 || !(isKnown ? isOther : isWhole)) return;
    this.#lifted = lifted;
    this.#thinned = thinned;
    this.#thinnedToldMs = this.#lastMs;
    this.#sought = litIn(frame);
    const volumes = this.#play.volumes(frame);
    bridge.eyeGeometryJson = JSON.stringify({ revision, sceneSeq, originSeq, volumes });
    bridge.eyeGeometryAck = revision;
  }

  #draw(frame: SceneFrame, width: number, height: number, nowMs: number, seconds: number): void {
    const renderer = this.#renderer;
    renderer.setViewport(0, 0, width, height);
    this.#play.camera.aspect = width / height;
    this.#play.animate(frame, nowMs, seconds);
    if (this.#map.read(this.#bridge.worldMapJson)) this.#map.draw(renderer, width, height);
    else {
      this.#play.prepare(renderer);
      renderer.render(this.#play.scene, this.#play.camera);
    }
    this.#report(frame, width, height);
    this.#reportPlants(frame);
  }

  #reportWildlife(originSeq: number): void {
    const bridge = this.#bridge;
    if (bridge.wildlifeInteractSeq !== this.#greetings) {
      this.#greetings = bridge.wildlifeInteractSeq;
      this.#play.greetWildlife(bridge.wildlifeInteractId);
    }
    if (this.#lastMs - this.#wildlifeToldMs < WILDLIFE_PAUSE_MS) return;
    this.#wildlifeToldMs = this.#lastMs;
    const agents = this.#play.wildlife.map(({ x, y, z, ...agent }) => ({
      ...agent,
      x: cm(x),
      y: cm(y),
      z: cm(z),
    }));
    bridge.wildlifeJson = JSON.stringify({ originSeq, agents });
  }

  /** They are told anew after some steps of the player. */
  #reportPlants(frame: SceneFrame): void {
    const { undergrowth } = this.#play;
    if (undergrowth === this.#undergrowth) return;
    this.#undergrowth = undergrowth;
    const { originSeq } = frame;
    this.#bridge.plantsJson = JSON.stringify({ originSeq, bounds: this.#play.plantBoxes(frame) });
  }

  #report(
    { sceneSeq, originSeq, combatScope: scope, ...frame }: SceneFrame,
    width: number,
    height: number,
  ): void {
    const bridge = this.#bridge;
    const { eye, anchor, bow, opening } = this.#play;
    const size = { viewportWidth: width, viewportHeight: height };
    const pose = eye.pose(
      { sceneSeq, originSeq, firstPerson: eye.firstPerson, bow, opening, ...size },
      anchor,
    );
    if (pose !== bridge.camJson) bridge.camJson = pose;
    if (scope) {
      const bodies = this.#play.hostileBodies({ sceneSeq, originSeq, ...frame });
      bridge.hostileJson = JSON.stringify({ scope, originSeq, bodies });
    }
    this.#reportWildlife(originSeq);
    const nav = this.#play.canopyNav({ sceneSeq, originSeq, ...frame });
    const climb = nav ? JSON.stringify({ originSeq, ...nav }) : "";
    if (climb !== bridge.canopyNavJson) bridge.canopyNavJson = climb;
    const { triangles, calls } = this.#renderer.info.render;
    bridge.terrainWorkJson = `{"triangles":${triangles},"calls":${calls}}`;
    const globals = window as { __brindovaGodot?: GodotBridge; __brindovaGodotReady?: boolean };
    if (globals.__brindovaGodot === bridge && !globals.__brindovaGodotReady) {
      bridge.firstPresentedFrameSeq = this.#frameSeq;
      globals.__brindovaGodotReady = true;
    } else if (!this.#isSettled && this.#frameSeq > bridge.firstPresentedFrameSeq + FIRST_FRAMES) {
      this.#isSettled = true;
      this.#play.buildFarPlaces();
      // What is not seen yet gets ready in the background: nobody should halt at their own door.
      this.#renderer.compile(this.#play.scene, this.#play.camera);
    }
  }
}

function drawsInSoftware({ graphics = "" }: GodotBridge): boolean {
  return /swiftshader|llvmpipe|software/i.test(graphics);
}
