import { ColorManagement, Group, LinearSRGBColorSpace, Scene, WebGLRenderer } from "three";
import { Creatures } from "./creatures/Creatures";
import { Eye } from "./Eye";
import { EasedPoint } from "./eased";
import { readGround } from "./ground/GroundWindow";
import { air } from "./light/air";
import { hourAt, lightTheHour } from "./light/daylight";
import { disposeNoise } from "./light/noise";
import { Labels } from "./marks/Labels";
import { Marks } from "./marks/Marks";
import { Portals } from "./marks/Portals";
import { Outdoors } from "./Outdoors";
import { Crowd } from "./people/Crowd";
import { Wardrobe } from "./people/Wardrobe";
import { CharacterPicture } from "./pictures/CharacterPicture";
import { StudioPicture } from "./pictures/StudioPicture";
import { WorldMap } from "./pictures/WorldMap";
import type { GodotBridge, SceneFrame } from "./records";
import { House } from "./rooms/House";
import { Labyrinth } from "./rooms/Labyrinth";
import { FLOOR_M, type SceneKind, sceneOf } from "./scene";

export interface StageOptions {
  /** Keeps the light of one hour instead of letting the day pass. */
  hour: number | undefined;
  /** Draws with all its care even where no graphics card helps. */
  fine: boolean;
}

// Colours are mixed as they are seen; nothing here needs linear light.
ColorManagement.enabled = false;

/** Draws what the mailbox says, once per display frame, and writes back what it drew. */
export class Stage {
  readonly #canvas: HTMLCanvasElement;
  readonly #bridge: GodotBridge;
  readonly #options: StageOptions;
  readonly #renderer: WebGLRenderer;
  readonly #scene = new Scene();
  readonly #eye = new Eye();
  readonly #outdoors: Outdoors;
  readonly #wardrobe: Wardrobe;
  readonly #crowd: Crowd;
  readonly #creatures = new Creatures();
  readonly #marks = new Marks();
  readonly #portals = new Portals();
  readonly #house = new House();
  readonly #labyrinth = new Labyrinth();
  readonly #map = new WorldMap();
  readonly #studioPicture = new StudioPicture();
  readonly #characterPicture: CharacterPicture;
  readonly #labels: Labels;
  readonly #feet = new EasedPoint();
  #frame: SceneFrame | null = null;
  #frameSeq = 0;
  #offerId = 0;
  #gridId = 0;
  #place: SceneKind = "world";
  #sceneSeq = -1;
  #lastMs = 0;
  #request = 0;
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
    this.#options = options;
    const fine = options.fine || !drawsInSoftware();
    this.#renderer = new WebGLRenderer({
      canvas,
      antialias: fine,
      powerPreference: "high-performance",
      stencil: false,
    });
    this.#renderer.outputColorSpace = LinearSRGBColorSpace;
    this.#renderer.setClearColor(0x1d2228);
    this.#outdoors = new Outdoors(this.#scene, fine);
    this.#wardrobe = wardrobe;
    this.#crowd = new Crowd(wardrobe);
    this.#characterPicture = new CharacterPicture(wardrobe);
    const letters = new Group();
    this.#labels = new Labels(letters);
    this.#scene.add(this.#crowd.group, this.#creatures.group, this.#marks.group, letters);
    this.#scene.add(this.#house.group, this.#labyrinth.group);
    this.#outdoors.group.add(this.#portals.group);
    this.#request = requestAnimationFrame(this.#tick);
  }

  dispose(): void {
    if (this.#disposed) return;
    this.#disposed = true;
    cancelAnimationFrame(this.#request);
    this.#outdoors.dispose();
    this.#crowd.dispose();
    this.#creatures.dispose();
    this.#marks.dispose();
    this.#portals.dispose();
    this.#house.dispose();
    this.#map.dispose();
    this.#studioPicture.dispose();
    this.#characterPicture.dispose();
    this.#labyrinth.dispose();
    this.#labels.dispose();
    this.#wardrobe.dispose();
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
      const ground = readGround(offer.header, offer.buffer);
      if (!ground) {
        this.#bridge.terrainReady = -offer.id;
        return;
      }
      this.#outdoors.stage(ground);
      this.#gridId = offer.gridId;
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
    this.#applyWindow();
    this.#frame = frame;
    if (frame.sceneSeq !== this.#sceneSeq) {
      this.#sceneSeq = frame.sceneSeq;
      this.#place = sceneOf(frame);
      this.#eye.cut();
    }
    this.#place = sceneOf(frame);
    this.#outdoors.group.visible = this.#place === "world";
    this.#house.group.visible = this.#place === "house";
    this.#labyrinth.group.visible = this.#place === "labyrinth";
    if (this.#place === "house") this.#house.update(frame);
    this.#outdoors.update(frame);
    if (frame.structures) bridge.structuresAck = frame.structuresRevision ?? 0;
    this.#publishVolumes(frame);
    if (frame.maze) {
      this.#labyrinth.show(frame.maze);
      bridge.mazeLayoutAck = frame.maze.signature;
    }
    this.#crowd.update(frame, this.#place, nowMs, this.#groundAt);
    const floor = FLOOR_M[this.#place];
    this.#creatures.update(frame, nowMs, floor, this.#groundAt);
    this.#marks.update(frame, this.#outdoors.nodes, floor, this.#groundAt);
    this.#portals.update(frame.homePortals, frame.portalReducedMotion, this.#outdoors.heightAt);
    this.#feet.aim(frame.camX, Math.max(0, this.#groundAt(frame.camX, frame.camZ)), frame.camZ, nowMs);
  }

  /** The new land and the first frame that is measured from its middle are shown together. */
  #applyWindow(): void {
    const bridge = this.#bridge;
    if (bridge.terrainSeq === bridge.terrainApplied) return;
    const before = this.#outdoors.ground?.header;
    this.#outdoors.swap();
    const after = this.#outdoors.ground?.header;
    if (before && after) {
      const dx = (before.originWX - after.originWX) / 16;
      const dz = (before.originWY - after.originWY) / 16;
      this.#feet.shift(dx, dz);
      this.#crowd.shift(dx, dz);
      this.#creatures.shift(dx, dz);
    }
    bridge.terrainApplied = bridge.terrainSeq;
  }

  /** Until a revision is acknowledged the page sends every list, so the boxes can be complete. */
  #publishVolumes(frame: SceneFrame): void {
    const { eyeGeometryRevision: revision, sceneSeq, originSeq, cutterBerth } = frame;
    const bridge = this.#bridge;
    const isWhole = frame.nodes && frame.loot && frame.structures && frame.features;
    if (revision === 0 || revision === bridge.eyeGeometryAck || !isWhole) return;
    const volumes = this.#outdoors.volumes(cutterBerth);
    bridge.eyeGeometryJson = JSON.stringify({ revision, sceneSeq, originSeq, volumes });
    bridge.eyeGeometryAck = revision;
  }

  #groundAt = (x: number, z: number): number =>
    this.#place === "world" ? this.#outdoors.heightAt(x, z) : FLOOR_M[this.#place];

  #draw(frame: SceneFrame, width: number, height: number, nowMs: number, seconds: number): void {
    this.#resize(width, height);
    air.seconds.value = (nowMs / 1000) % 3600;
    lightTheHour(this.#options.hour ?? hourAt(frame.portalNow || nowMs + 6 * 60_000));
    this.#feet.glide(nowMs);
    this.#crowd.animate(nowMs, seconds, this.#groundAt);
    this.#creatures.animate(nowMs, seconds);
    this.#marks.animate();
    const feet = this.#crowd.find(frame.followActor) ?? this.#feet;
    this.#eye.look(frame, this.#place, feet, seconds, this.#groundAt);
    air.viewWidth.value = this.#eye.firstPerson ? 0 : 1.5;
    air.viewTo.value.set(feet.x, feet.y + 1, feet.z);
    this.#crowd.hideBody(this.#eye.firstPerson ? frame.followActor : null);
    if (this.#place === "world") this.#outdoors.animate(feet);
    this.#nameEverything(frame.followActor);
    if (this.#map.read(this.#bridge.worldMapJson)) this.#map.draw(this.#renderer, width, height);
    else this.#renderer.render(this.#scene, this.#eye.camera);
    this.#report(frame, width, height);
  }

  #nameEverything(own: string): void {
    const eye = this.#eye.camera.position;
    this.#labels.begin();
    this.#crowd.nameAll(this.#labels, eye, own);
    this.#creatures.nameAll(this.#labels, eye);
    if (this.#place === "world") {
      this.#marks.nameAll(this.#labels, eye, this.#outdoors.heightAt);
      this.#portals.nameAll(this.#labels, eye);
    }
    if (this.#place === "house") this.#house.nameAll(this.#labels, eye);
    this.#labels.end();
  }

  #resize(width: number, height: number): void {
    const { camera } = this.#eye;
    const aspect = width / height;
    this.#renderer.setViewport(0, 0, width, height);
    if (camera.aspect !== aspect) camera.aspect = aspect;
  }

  #report(frame: SceneFrame, viewportWidth: number, viewportHeight: number): void {
    const bridge = this.#bridge;
    const stamps = {
      sceneSeq: frame.sceneSeq,
      originSeq: frame.originSeq,
      firstPerson: this.#eye.firstPerson,
      viewportWidth,
      viewportHeight,
    };
    const pose = this.#eye.pose(stamps, { x: 0, z: 0 });
    if (pose !== bridge.camJson) bridge.camJson = pose;
    if (frame.combatScope) {
      const ids = new Set((frame.hostileNpcs ?? []).map(({ id }) => id));
      const bodies = this.#creatures.bodies(ids);
      bridge.hostileJson = JSON.stringify({ scope: frame.combatScope, originSeq: frame.originSeq, bodies });
    }
    const { triangles, calls } = this.#renderer.info.render;
    bridge.terrainWorkJson = `{"triangles":${triangles},"calls":${calls}}`;
    const globals = window as { __brindovaGodot?: GodotBridge; __brindovaGodotReady?: boolean };
    if (globals.__brindovaGodot === bridge && !globals.__brindovaGodotReady) {
      bridge.firstPresentedFrameSeq = this.#frameSeq;
      globals.__brindovaGodotReady = true;
    }
  }
}

function drawsInSoftware(): boolean {
  const probe = document.createElement("canvas").getContext("webgl2");
  if (!probe) return false;
  const names = probe.getExtension("WEBGL_debug_renderer_info");
  const name = String(probe.getParameter(names ? names.UNMASKED_RENDERER_WEBGL : probe.RENDERER));
  probe.getExtension("WEBGL_lose_context")?.loseContext();
  return /swiftshader|llvmpipe|software/i.test(name);
}
