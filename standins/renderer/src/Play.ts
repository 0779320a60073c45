import type { Cover } from "@brindova/content/name-size";
import type { CanopyNav } from "@brindova/content/scenery/great-trees";
import { SIGHT_LINE } from "@brindova/content/scenery/sight-line";
import type { SolidCircle } from "@brindova/content/scenery/solids";
import { Group, MathUtils, type PerspectiveCamera, Scene, type Vector3, type WebGLRenderer } from "three";
import { Creatures } from "./creatures/Creatures";
import { Driftline } from "./creatures/Driftline";
import { Hunt, hunted, type PredatorEvent } from "./creatures/Hunt";
import type { WildAgent } from "./creatures/Wildlife";
import { Eye } from "./Eye";
import { approach, EasedPoint } from "./eased";
import type { EyeVolume } from "./eyeGeometry";
import type { GroundWindow } from "./ground/GroundWindow";
import { air } from "./light/air";
import { hourAt, lightTheHour } from "./light/daylight";
import { Sky } from "./light/Sky";
import { Labels } from "./marks/Labels";
import { Marks } from "./marks/Marks";
import { Portals } from "./marks/Portals";
import { Tokens } from "./marks/Tokens";
import { Outdoors } from "./Outdoors";
import { Crowd } from "./people/Crowd";
import type { Wardrobe } from "./people/Wardrobe";
import type { FrameActor, FrameMazeLayout, SceneFrame, Spot } from "./records";
import { House } from "./rooms/House";
import { Labyrinth } from "./rooms/Labyrinth";
import { Observatory } from "./rooms/Observatory";
import { Passage } from "./rooms/Passage";
import { FLOOR_M, litIn, type SceneKind, sceneOf } from "./scene";
import type { Bounds } from "./shapes/boxes";
import type { Drawn } from "./shapes/Instances";
import type { Bulk } from "./Thinning";

/** Far from the middle of the world numbers grow too coarse to draw with: at sea all is measured from near the boat. */
const ANCHOR_REACH_M = 300;
/** Clocks that stand still begin in the middle of the morning. */
const MORNING_MS = 11 * 60_000;
/** Indoors one looks a little towards the door, so that its step lies clear of the buttons below. */
const TO_DOORSTEP_M = 1.3;
/** Roofs reach so far over the ground of their buildings. */
const OVERHANG_M = 0.5;
/** How far before a House that the player has just finished the eye rests: then all of it is in view. */
const BEFORE_NEW_M = 3;
/** Further from the middle of a phone's screen one loses sight of oneself. */
const MOST_LEAN_M = 4.5;
const LEAN_RATE = 2.5;
const NO_GAZE = { share: 0, skyward: 0, x: 0, z: 0 };
const OWN_PLACE_M = 0.2;
const OWN_EYES_REACH_M = 7;

/** What shows a scene, but for the people and creatures in it. */
interface Place {
  group: Group;
  nameAll(labels: Labels, eye: Vector3, signs: SceneFrame["uiLabels"], feet: Spot): void;
}

interface FarPlaces {
  observatory: Observatory;
  passage: Passage;
}

/** The five scenes and everybody in them. One is on at a time; people and creatures go from one to the next. */
export class Play {
  readonly scene = new Scene();
  readonly eye = new Eye();
  /** What has been taken off all positions of the scene before drawing it. */
  readonly anchor = { x: 0, z: 0 };
  readonly #fixedHour: number | undefined;
  readonly #sky = new Sky();
  readonly #outdoors: Outdoors;
  readonly #house = new House();
  readonly #labyrinth = new Labyrinth();
  #far: FarPlaces | undefined;
  readonly #places = new Map<SceneKind, Place>();
  readonly #crowd: Crowd;
  readonly #creatures = new Creatures();
  readonly #driftline = new Driftline();
  readonly #hunt = new Hunt();
  #solids: readonly SolidCircle[] = [];
  #huntedMs = 0;
  readonly #marks = new Marks();
  readonly #portals = new Portals();
  readonly #tokens = new Tokens();
  readonly #labels: Labels;
  /** What the page shows over the world. */
  covers: readonly Cover[] = [];
  readonly #lookedAt = new EasedPoint();
  /** From the player to where the eye rests instead. */
  readonly #lean = { x: 0, z: 0 };
  #kind: SceneKind = "world";
  #sceneSeq = -1;

  constructor(wardrobe: Wardrobe, fine: boolean, fixedHour: number | undefined) {
    this.#fixedHour = fixedHour;
    this.#outdoors = new Outdoors(fine);
    this.#crowd = new Crowd(wardrobe, fine ? 24 : 12);
    const letters = new Group();
    this.#labels = new Labels(letters);
    this.#outdoors.group.add(this.#portals.group, this.#tokens.group);
    this.#addPlace("world", { group: this.#outdoors.group, nameAll: this.#nameOutdoors });
    this.#addPlace("house", this.#house);
    this.#addPlace("labyrinth", this.#labyrinth);
    this.scene.add(
      this.#sky.mesh,
      this.#crowd.group,
      this.#creatures.group,
      this.#driftline.group,
      this.#marks.group,
      letters,
    );
  }

  /** Builds the places that nobody sees at first. Whoever goes there earlier waits for it. */
  buildFarPlaces(): FarPlaces {
    if (this.#far) return this.#far;
    const far = { observatory: new Observatory(), passage: new Passage() };
    this.#addPlace("observatory", far.observatory);
    this.#addPlace("passage", far.passage);
    this.#far = far;
    return far;
  }

  #addPlace(kind: SceneKind, place: Place): void {
    place.group.visible = kind === this.#kind;
    this.#places.set(kind, place);
    this.scene.add(place.group);
  }

  // Each is there only while its scene is on.

  get #land(): Outdoors | undefined {
    return this.#kind === "world" ? this.#outdoors : undefined;
  }

  get #room(): House | undefined {
    return this.#kind === "house" ? this.#house : undefined;
  }

  get #isle(): Observatory | undefined {
    return this.#kind === "observatory" ? this.buildFarPlaces().observatory : undefined;
  }

  get #voyage(): Passage | undefined {
    return this.#kind === "passage" ? this.buildFarPlaces().passage : undefined;
  }

  get camera(): PerspectiveCamera {
    return this.eye.camera;
  }

  stageGround(ground: GroundWindow): void {
    this.#outdoors.stage(ground);
  }

  /** Shows the staged ground. Everything keeps its place in the world while its numbers change. */
  swapGround(): void {
    const { dx, dz } = this.#outdoors.swap();
    for (const part of [this.#lookedAt, this.#crowd, this.#creatures, this.#driftline, this.#hunt]) {
      part.shift(dx, dz);
    }
  }

  showLabyrinth(layout: FrameMazeLayout): void {
    this.#labyrinth.show(layout);
  }

  update(sent: SceneFrame, nowMs: number): SceneFrame {
    this.#kind = sceneOf(sent);
    const isCut = sent.sceneSeq !== this.#sceneSeq;
    this.#sceneSeq = sent.sceneSeq;
    const frame = this.#anchored(sent);
    if (isCut) for (const part of [this.eye, this.#lookedAt, this.#crowd, this.#creatures]) part.cut();
    this.#chooseScene();

    this.#outdoors.update(frame);
    this.#room?.update(frame);
    this.#isle?.update(frame);
    this.#voyage?.update(frame, this.anchor);
    this.#crowd.update(frame, this.#kind, nowMs, this.#footingAt);
    this.#letHunt(frame, nowMs);
    this.#creatures.update(frame, this.#hunt.hunters, nowMs, FLOOR_M[this.#kind], this.#groundAt);
    this.#driftline.update(frame, nowMs, FLOOR_M[this.#kind]);
    this.#marks.update(frame, this.#outdoors.placeOf(litIn(frame)), FLOOR_M[this.#kind], this.#groundAt);
    this.#tokens.update(frame);
    const { homePortals, portalNow, portalReducedMotion } = frame;
    this.#portals.update(homePortals, portalNow, portalReducedMotion, this.#outdoors.heightAt);
    this.#lookedAt.aim(frame.camX, Math.max(0, this.#groundAt(frame.camX, frame.camZ)), frame.camZ, nowMs);
    return frame;
  }

  animate(frame: SceneFrame, nowMs: number, seconds: number): void {
    air.seconds.value = (nowMs / 1000) % 3600;
    const hour = hourAt(frame.portalNow || nowMs + MORNING_MS);
    const [land, isle] = [this.#land, this.#isle];
    lightTheHour(this.#fixedHour ?? this.#far?.observatory.hourOf(hour, isle !== undefined, seconds) ?? hour);
    this.#lookedAt.glide(nowMs);
    this.#crowd.animate(nowMs, seconds, this.#footingAt, this.#outdoors.workOf);
    this.#creatures.animate(nowMs, seconds);
    this.#driftline.animate(nowMs);
    this.#marks.animate();
    const feet = this.#crowd.find(frame.followActor) ?? this.#lookedAt;
    const groundAt = (x: number, z: number) => Math.max(0, this.#groundAt(x, z));
    const isGroundFloor = this.#room && frame.interiorFloor === 0;
    const gaze = isle?.gazeFrom(feet, seconds) ?? NO_GAZE;
    this.#leanToNew(frame, feet, seconds);
    const aheadM = isle?.lookAheadM(feet.z) ?? 0;
    const middle = {
      x: MathUtils.lerp(feet.x + this.#lean.x, gaze.x, gaze.share),
      y: feet.y,
      z:
        MathUtils.lerp(feet.z + this.#lean.z - aheadM, gaze.z, gaze.share) +
        (isGroundFloor ? TO_DOORSTEP_M : 0),
    };
    this.eye.look(frame, this.#kind, middle, seconds, {
      groundAt,
      topAt: land?.topAt ?? groundAt,
      clearBehind: land?.clearBehind ?? (() => Number.POSITIVE_INFINITY),
      skyward: gaze.skyward,
    });
    const { firstPerson, behindM } = this.eye;
    const sight = land?.sightM ?? OPEN_SIGHT_M;
    // The land reaches as far before the person as to the sides: who stands back sees all of it.
    air.hazeNear.value = sight * 0.28 + behindM * 0.8;
    air.hazeFar.value = sight + behindM * 0.8;
    this.#keepInView(frame, feet);
    this.#crowd.seeFrom(this.camera.position, firstPerson ? frame.followActor : null);
    land?.animate(feet, firstPerson ? null : this.camera, seconds, this.#marks.cutter);
    if (land) this.#tokens.animate(land.heightAt);
    if (this.#kind === "labyrinth") this.#crowd.lightLamps(frame.followActor);
    this.#room?.animate(frame.portalReducedMotion);
    isle?.animate(seconds, this.#crowd.armsOf);
    this.#voyage?.animate(this.#lookedAt, seconds);
    this.#nameEverything(frame, feet);
  }

  #leanToNew({ cameraYaw, newHouse }: SceneFrame, feet: { x: number; z: number }, seconds: number): void {
    const building = this.eye.firstPerson ? undefined : this.#land?.buildingNamed(newHouse);
    const toX = building ? building.x + Math.sin(cameraYaw) * BEFORE_NEW_M - feet.x : 0;
    const toZ = building ? building.z + Math.cos(cameraYaw) * BEFORE_NEW_M - feet.z : 0;
    const share = Math.min(1, MOST_LEAN_M / Math.max(0.01, Math.hypot(toX, toZ)));
    const rate = this.#land ? LEAN_RATE : Number.POSITIVE_INFINITY;
    this.#lean.x = approach(this.#lean.x, toX * share, rate, Math.max(seconds, 0.001));
    this.#lean.z = approach(this.#lean.z, toZ * share, rate, Math.max(seconds, 0.001));
  }

  /** Trees and walls give way before the followed person, or before the House that they have just finished. */
  #keepInView({ newHouse }: SceneFrame, feet: { x: number; y: number; z: number }): void {
    const building = this.#land?.buildingNamed(newHouse);
    const { firstPerson, camera } = this.eye;
    if (!building || firstPerson) {
      air.viewWidth.value = firstPerson ? 0 : SIGHT_LINE.halfWidthM;
      air.viewTo.value.set(feet.x, feet.y + 1, feet.z);
      return;
    }
    // Up to the wall that is nearest to the eye.
    const { x, y, z, halfX, halfZ } = building;
    const way = { x: camera.position.x - x, z: camera.position.z - z };
    const nearer =
      1 / Math.max(1, Math.abs(way.x) / (halfX + OVERHANG_M), Math.abs(way.z) / (halfZ + OVERHANG_M));
    air.viewWidth.value = Math.hypot(halfX, halfZ);
    air.viewTo.value.set(x + way.x * nearer, y + 1, z + way.z * nearer);
  }

  /** What would hide this point from the eye gave way in the last picture. */
  get opening(): (Spot & { halfWidthM: number }) | undefined {
    const { x, y, z } = air.viewTo.value;
    const halfWidthM = air.viewWidth.value;
    return this.#land && halfWidthM > 0 ? { x, y, z, halfWidthM } : undefined;
  }

  /** Draws what the picture itself needs: the shadows on the ground. */
  prepare(renderer: WebGLRenderer): void {
    this.#outdoors.prepare(renderer);
  }

  /** Boxes around all that can be looked at in the open world. */
  volumes(frame: SceneFrame): EyeVolume[] {
    const { camX: x, camZ: z } = frame;
    return this.#outdoors.volumes(this.#marks.cutter, litIn(frame), { x, z });
  }

  /** What grows low around the player; another list whenever it is planted anew. */
  get undergrowth(): readonly Drawn[] {
    return this.#outdoors.undergrowth;
  }

  plantBoxes({ camX: x, camZ: z }: SceneFrame): Bounds[] {
    return this.#outdoors.plantBoxes({ x, z });
  }

  /** Radians from north to west, aboard only. */
  get bow(): number | undefined {
    return this.#voyage?.bow;
  }

  /** Buildings of which only the lower part can be looked at now; another set whenever that changes. */
  get lifted(): ReadonlySet<string> {
    return this.#outdoors.lifted;
  }

  /** What has thinned out before the eye; another list whenever it changes. */
  get thinned(): readonly Bulk[] {
    return this.#outdoors.thinned;
  }

  /** What one runs into in the open world. */
  solids(): readonly SolidCircle[] {
    this.#solids = this.#outdoors.solids();
    return this.#solids;
  }

  /** What holds the player to a great tree, or nothing far from all of them. */
  canopyNav({ followActor }: SceneFrame): CanopyNav | undefined {
    const feet = this.#crowd.find(followActor);
    return feet ? this.#land?.canopyNav(feet.x, feet.z) : undefined;
  }

  get predatorEvent(): PredatorEvent | null {
    return this.#hunt.event;
  }

  /** Those that can be meant by a tap. Through one's own eyes a far moth must not hide the bell before it. */
  get wildlife(): readonly WildAgent[] {
    const wildlife = [...this.#outdoors.wildlife, ...hunted(this.#hunt.hunters, this.#outdoors.heightAt)];
    const { x, z } = this.camera.position;
    if (!this.eye.firstPerson) return wildlife;
    return wildlife.filter((agent) => Math.hypot(agent.x - x, agent.z - z) < OWN_EYES_REACH_M);
  }

  greetWildlife(id: string): void {
    this.#outdoors.greetWildlife(id);
    this.#hunt.repel(id);
  }

  hostileBodies(frame: SceneFrame): { id: string; x: number; y: number; z: number }[] {
    return this.#creatures.bodies(new Set((frame.hostileNpcs ?? []).map(({ id }) => id)));
  }

  dispose(): void {
    for (const part of [
      this.#sky,
      this.#outdoors,
      this.#house,
      this.#labyrinth,
      ...Object.values(this.#far ?? {}),
      this.#crowd,
      this.#creatures,
      this.#driftline,
      this.#marks,
      this.#portals,
      this.#tokens,
      this.#labels,
    ]) {
      part.dispose();
    }
  }

  #chooseScene(): void {
    const kind = this.#kind;
    if (!this.#places.has(kind)) this.buildFarPlaces();
    for (const [of, { group }] of this.#places) group.visible = of === kind;
    this.scene.background = kind === "labyrinth" ? air.mist.value : null;
    this.#sky.mesh.visible = kind !== "house" && kind !== "labyrinth";
  }

  #anchored(frame: SceneFrame): SceneFrame {
    const { anchor } = this;
    const voyage = this.#voyage;
    if (!voyage) {
      anchor.x = anchor.z = 0;
      return frame;
    }
    const [fromX, fromZ] = [anchor.x, anchor.z];
    if (Math.hypot(frame.camX - anchor.x, frame.camZ - anchor.z) > ANCHOR_REACH_M) {
      anchor.x = Math.round(frame.camX);
      anchor.z = Math.round(frame.camZ);
      for (const part of [this.#lookedAt, this.#crowd]) part.shift(fromX - anchor.x, fromZ - anchor.z);
    }
    const near = <Place extends { x: number; z: number }>(place: Place): Place => ({
      ...place,
      x: place.x - anchor.x,
      z: place.z - anchor.z,
    });
    return voyage.board({
      ...frame,
      camX: frame.camX - anchor.x,
      camZ: frame.camZ - anchor.z,
      actors: frame.actors.map(near),
      cutterReturn: frame.cutterReturn && near(frame.cutterReturn),
    });
  }

  #letHunt({ worldPredators = [], actors, followActor }: SceneFrame, nowMs: number): void {
    const seconds = Math.min(0.2, (nowMs - this.#huntedMs) / 1000);
    this.#huntedMs = nowMs;
    const self = actors.find(({ id }) => id === followActor);
    const isOnGround = self && this.#land && !isOutOfReach(self, this.#land);
    this.#hunt.pass(worldPredators, isOnGround ? self : null, seconds, this.#solids);
  }

  /** Where people stand: there are trees to climb. */
  #footingAt = (x: number, z: number): number => this.#land?.footingAt(x, z) ?? this.#groundAt(x, z);

  #groundAt = (x: number, z: number): number =>
    this.#land?.heightAt(x, z) ?? FLOOR_M[this.#kind] + (this.#isle?.heightAt(x, z) ?? 0);

  /** In rooms nobody is followed by name: there the camera looks at the player, and nobody needs their own name. */
  #ownIn({ actors, camX, camZ }: SceneFrame): string {
    const own = actors.find(({ isSelf, x, z }) => isSelf || Math.hypot(x - camX, z - camZ) < OWN_PLACE_M);
    return own?.id ?? "";
  }

  #nameOutdoors = (labels: Labels, eye: Vector3): void => {
    this.#tokens.nameAll(labels, eye, this.#outdoors);
    this.#portals.nameAll(labels, eye);
    this.#outdoors.nameAll(labels, eye);
  };

  #nameEverything(frame: SceneFrame, feet: Spot): void {
    const eye = this.camera.position;
    const labels = this.#labels;
    labels.begin(this.covers);
    this.#crowd.nameAll(labels, eye, frame.followActor || this.#ownIn(frame));
    this.#creatures.nameAll(labels, eye);
    this.#driftline.nameAll(labels, eye);
    this.#places.get(this.#kind)?.nameAll(labels, eye, frame.uiLabels, feet);
    labels.end(this.camera);
  }
}

/** At sea, in the water and up a tree. */
function isOutOfReach({ x, z, pose }: FrameActor, outdoors: Outdoors): boolean {
  return (
    ["boarded", "swim", "tread"].includes(pose) || outdoors.footingAt(x, z) > outdoors.heightAt(x, z) + 2
  );
}

const OPEN_SIGHT_M = 360;
