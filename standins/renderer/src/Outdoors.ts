import type { CanopyNav } from "@brindova/content/scenery/great-trees";
import type { SolidCircle, SolidThing } from "@brindova/content/scenery/solids";
import { SEA_CAVE_ROCKS } from "@brindova/content/sea-caves/rocks";
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { Group, type Object3D, type PerspectiveCamera, type Vector3, type WebGLRenderer } from "three";
import type { Standing } from "./buildings/Roofs";
import { Smoke } from "./buildings/Smoke";
import { Structures } from "./buildings/Structures";
import { type WildAgent, Wildlife } from "./creatures/Wildlife";
import { boxAround, boxesOfPlant, type EyeVolume, eyeVolumes, type VisibleThings } from "./eyeGeometry";
import { Foam } from "./ground/Foam";
import { GroundMesh } from "./ground/GroundMesh";
import { GroundShade } from "./ground/GroundShade";
import type { GroundWindow } from "./ground/GroundWindow";
import { InlandWater } from "./ground/InlandWater";
import { Sea } from "./ground/Sea";
import { Undergrowth } from "./ground/Undergrowth";
import { Motes } from "./light/Motes";
import type { Labels } from "./marks/Labels";
import type { FrameActor, FrameNode, FrameStructure, SceneFrame, Spot } from "./records";
import { GreatTrees } from "./scenery/GreatTrees";
import { Scenery } from "./scenery/Scenery";
import type { Bounds } from "./shapes/boxes";
import type { Drawn } from "./shapes/Instances";
import { type Bulk, sailsOf, Thinning } from "./Thinning";
import { Spurts } from "./things/Spurts";
import { Things } from "./things/Things";

/** The drawn land of one window, ready to be shown. */
interface Land {
  ground: GroundWindow;
  land: GroundMesh;
  sea: Sea;
}

/** Beyond this share of the sight only a shimmer of a tree is left. */
const SEEN = 0.9;

/** From the middle of a house. */
const DOORSTEP_M = 56 / UNITS_PER_METRE;

function doorstepOf({ x, z, rotation }: FrameStructure): { x: number; z: number } {
  const turn = (rotation * Math.PI) / 180;
  return { x: x - Math.sin(turn) * DOORSTEP_M, z: z + Math.cos(turn) * DOORSTEP_M };
}

/** Everything under the open sky. */
export class Outdoors {
  readonly group = new Group();
  readonly #shade: GroundShade;
  readonly #scenery: Scenery;
  readonly #greatTrees = new GreatTrees();
  readonly #structures = new Structures();
  readonly #smoke = new Smoke();
  readonly #things = new Things((x, z) => this.snowAt(x, z));
  readonly #spurts = new Spurts();
  readonly #wildlife = new Wildlife();
  readonly #water = new InlandWater();
  readonly #undergrowth: Undergrowth;
  readonly #fine: boolean;
  readonly #motes = new Motes();
  readonly #foam = new Foam();
  readonly #thinning = new Thinning();
  #berth: SceneFrame["cutterBerth"] = null;
  readonly #parts: readonly { group: Object3D; dispose(): void }[];
  /** What people use, and where wild ones stay away. */
  #used: readonly { x: number; z: number }[] = [];
  /** Of the buildings that keep plants and animals away. */
  #builtRevision: number | undefined;
  #shown: Land | null = null;
  #staged: Land | null = null;

  constructor(fine: boolean) {
    this.#fine = fine;
    this.#shade = new GroundShade(fine);
    this.#scenery = new Scenery(fine ? 45 : 15, fine, this.snowAt);
    this.#undergrowth = new Undergrowth(fine ? 46 : 22);
    this.#parts = [
      ...[this.#scenery, this.#greatTrees, this.#structures, this.#things, this.#undergrowth],
      ...[this.#water, this.#wildlife, this.#smoke, this.#spurts, this.#motes, this.#foam],
    ];
    for (const part of this.#parts) this.group.add(part.group);
  }

  get ground(): GroundWindow | null {
    return this.#shown?.ground ?? null;
  }

  /** Something to gather from, the boat, or a building: of a house its doorstep. */
  placeOf(id: string): { x: number; z: number } | undefined {
    if (!id) return undefined;
    if (id === "coastal-skiff") return this.#berth ?? undefined;
    const isMeant = (place: { id: string }) => place.id === id;
    const building = this.#structures.all.find(isMeant);
    if (building?.templateId === "CABIN") return doorstepOf(building);
    return this.#things.nodes.find(isMeant) ?? building;
  }

  #sought(id: string): VisibleThings["sought"] {
    const place = this.placeOf(id);
    if (!place) return null;
    const kind = this.#things.nodes.some((node) => node.id === id) ? "node" : "structure";
    return { kind, id, x: place.x, y: Math.max(0, this.heightAt(place.x, place.z)), z: place.z };
  }

  /** What somebody gathers from. */
  workOf = (actor: FrameActor): FrameNode | null => this.#things.workOf(actor);

  get wildlife(): readonly WildAgent[] {
    return this.#wildlife.agents;
  }

  greetWildlife(id: string): void {
    this.#wildlife.greet(id);
  }

  /** Everything here that can be looked at; exactly around a point. `soughtId` names what the light stands over. */
  volumes(cutter: Drawn | null, soughtId: string, around: { x: number; z: number }): EyeVolume[] {
    return eyeVolumes(
      {
        nodes: this.#things.drawnNodes(this.floorAt),
        loot: this.#things.loot,
        structures: this.#structures.drawn(),
        lifted: this.#structures.lifted,
        topOf: this.topOf,
        blockers: this.#scenery.blockers(this.#structures.covers),
        greatTrees: this.#greatTrees.drawn(),
        cutter,
        sought: this.#sought(soughtId),
      },
      this.heightAt,
      around,
    );
  }

  /** What grows low around the player; another list whenever it is planted anew. */
  get undergrowth(): readonly Drawn[] {
    return this.#undergrowth.showy;
  }

  /** Boxes around all small plants near a point. */
  plantBoxes({ x, z }: { x: number; z: number }): Bounds[] {
    const plants = this.#scenery.plantsAround(x, z, this.#structures.covers);
    return [...plants.flatMap(boxesOfPlant), ...this.#undergrowth.showy.map(boxAround)];
  }

  /** Buildings without their roofs, by their ids; another set whenever that changes. */
  get lifted(): ReadonlySet<string> {
    return this.#structures.lifted;
  }

  /** What has thinned out before the eye; another list whenever it changes. */
  get thinned(): readonly Bulk[] {
    return this.#thinning.places;
  }

  /** The height from which on nothing is left of what stands there. */
  topOf = (thing: { x: number; z: number }): number => this.#thinning.topOf(thing);

  buildingNamed(id: string | undefined): Standing | undefined {
    return this.#structures.find(id);
  }

  /** Builds a window's land beside the one on show. */
  stage(ground: GroundWindow): void {
    if (this.#staged) disposeLand(this.#staged);
    this.#staged = { ground, land: new GroundMesh(ground, this.#fine), sea: new Sea(ground) };
  }

  /** What one runs into. */
  solids(): SolidCircle[] {
    const { covers } = this.#structures;
    const nodes = this.#things.solids(this.#origin).filter(({ x, z, roomM }) => !covers(x, z, roomM));
    return this.#scenery.solids(covers, [...nodes, ...this.#caveRocks(), ...this.#greatTrees.walls()]);
  }

  #caveRocks(): SolidThing[] {
    const [left, top] = [this.#origin.x / UNITS_PER_METRE, this.#origin.y / UNITS_PER_METRE];
    const half = this.#shown?.ground.half ?? 0;
    return SEA_CAVE_ROCKS.map(({ x, z, roomM, circles }) => ({
      x: x - left,
      z: z - top,
      roomM,
      circles: circles.map((circle) => ({ x: circle.x - left, z: circle.z - top, r: circle.r })),
    })).filter(({ x, z }) => Math.abs(x) < half && Math.abs(z) < half);
  }

  /** What holds somebody there to a great tree. */
  canopyNav(x: number, z: number): CanopyNav | undefined {
    return this.#greatTrees.nav(x, z);
  }

  /** The ground, or the floor that somebody has built on it. */
  floorAt = (x: number, z: number): number => this.#structures.floorAt(x, z, this.heightAt(x, z));

  /** Where feet are, on a floor or up a tree. */
  footingAt = (x: number, z: number): number =>
    Math.max(this.floorAt(x, z), this.#greatTrees.perchAt(x, z) ?? Number.NEGATIVE_INFINITY);

  /** Of the ground window, in world units. */
  get #origin(): Point {
    const { originWX = 0, originWY = 0 } = this.#shown?.ground.header ?? {};
    return { x: originWX, y: originWY };
  }

  /** Metres from the eye to where the haze has swallowed everything: the land must not be seen to end. */
  get sightM(): number {
    return (this.#shown?.ground.half ?? 300) * 0.74;
  }

  /** Shows the staged land in place of the old one; answers by how much all positions have changed. */
  swap(): { dx: number; dz: number } {
    const before = this.#shown?.ground.header;
    const after = this.#staged?.ground.header;
    this.#showStaged();
    if (!before || !after) return { dx: 0, dz: 0 };
    const dx = (before.originWX - after.originWX) / UNITS_PER_METRE;
    const dz = (before.originWY - after.originWY) / UNITS_PER_METRE;
    // The page sends the lists anew, but perhaps not with the very first frame.
    this.#scenery.shift(dx, dz, this.heightAt, this.#origin);
    this.#structures.shift(dx, dz, this.heightAt);
    this.#things.shift(dx, dz, this.floorAt);
    this.#water.shift(dx, dz);
    this.#shade.shift(dx, dz);
    this.#thinning.shift(dx, dz);
    return { dx, dz };
  }

  #showStaged(): void {
    if (!this.#staged) return;
    if (this.#shown) {
      this.group.remove(this.#shown.land.group, this.#shown.sea.group);
      disposeLand(this.#shown);
    }
    this.#shown = this.#staged;
    this.#staged = null;
    this.group.add(this.#shown.land.group, this.#shown.sea.group);
    this.#greatTrees.settle(this.#origin, this.#shown.ground.half, this.heightAt);
    this.#undergrowth.forget();
    this.#wildlife.forget();
  }

  /** The height of the ground, or of the roof that somebody has built over it. */
  topAt = (x: number, z: number): number => this.#structures.topAt(x, z, this.heightAt);

  clearBehind = (x: number, z: number, yaw: number): number => this.#greatTrees.clearOfTrunks(x, z, yaw);

  heightAt = (x: number, z: number): number => this.#shown?.ground.heightAt(x, z) ?? 0;

  /** The share of the ground there that snow covers. */
  snowAt = (x: number, z: number): number => this.#shown?.ground.snowAt(x, z) ?? 0;

  update(frame: SceneFrame): void {
    const ground = this.#shown?.ground;
    if (!ground) return;
    if (frame.features) this.#scenery.update(frame.features, this.heightAt, this.#origin);
    this.#berth = frame.cutterBerth;
    this.#scenery.moor(this.#berth);
    this.#motes.isCalm = frame.portalReducedMotion;
    if (frame.structures) {
      this.#structures.update(frame.structures, this.heightAt);
      if (frame.structuresRevision !== this.#builtRevision) {
        this.#builtRevision = frame.structuresRevision;
        this.#wildlife.forget();
        this.#undergrowth.forget();
        this.#scenery.forget();
      }
    }
    if (frame.waterFeatures) {
      if (this.#water.update(frame.waterFeatures, ground)) this.#undergrowth.forget();
      this.#spurts.update(frame.waterFeatures.vents);
    }
    this.#things.update(frame, this.floorAt);
    if (frame.structures || frame.nodes || frame.loot) {
      this.#smoke.update(this.#structures.all, this.heightAt);
      this.#used = [...this.#structures.all, ...this.#things.nodes, ...this.#things.loot];
    }
    if (frame.features || frame.structures || frame.nodes) {
      this.#shade.cast([
        ...this.#structures.casters(),
        ...this.#things.casters(),
        ...this.#scenery.casters(),
        ...this.#greatTrees.casters(),
      ]);
    }
  }

  /** `camera` is nothing when one looks out of the person's own head. */
  animate(feet: Spot, camera: PerspectiveCamera | null, seconds: number, cutter: Drawn | null = null): void {
    this.#structures.clearSight(camera, feet, seconds);
    this.#shade.follow(feet.x, feet.z);
    this.#scenery.follow(feet.x, feet.z, this.sightM * SEEN, this.#structures.covers);
    const boat = cutter && camera ? [sailsOf(cutter, camera.position)] : [];
    const bulks = [this.#scenery.bulks, this.#things.bulks, this.#structures.bulks, boat];
    this.#thinning.follow(camera, feet, bulks, seconds);
    this.#greatTrees.follow(feet.x, feet.z);
    const ground = this.#shown?.ground;
    if (!ground) return;
    this.#smoke.animate(feet, this.#structures.lifted);
    this.#spurts.animate(this.heightAt);
    this.#things.animate(feet, this.floorAt);
    this.#undergrowth.follow(
      feet.x,
      feet.z,
      ground,
      (x, z) => this.#structures.covers(x, z) || this.#water.covers(x, z, ground.heightAt(x, z)),
    );
    this.#wildlife.animate(feet.x, feet.z, ground, this.#used);
    this.#motes.follow(feet.x, feet.z, ground);
    this.#wash();
  }

  /** White water around rocks and the moored boat. */
  #wash(): void {
    const foam = this.#foam;
    const berth = this.#berth;
    foam.begin();
    if (berth) foam.aroundHull(berth.x, berth.y, berth.z, 1.6, 4.7, berth.yaw);
    for (const { x, z, radiusM } of this.#scenery.awash) foam.around(x, z, radiusM);
    foam.end();
  }

  isBehindBuilding = (eye: Vector3, spot: Spot): boolean => this.#structures.isBetween(eye, spot);

  nameAll(labels: Labels, eye: Vector3): void {
    this.#structures.nameAll(labels, eye, this.heightAt);
  }

  /** What has to be ready before the picture itself is drawn. */
  prepare(renderer: WebGLRenderer): void {
    this.#shade.show(this.group.visible);
    this.#thinning.show(this.group.visible);
    if (!this.group.visible) return;
    this.#shade.draw(renderer, [this.#scenery.group, this.#structures.group, this.#things.solid]);
  }

  dispose(): void {
    if (this.#shown) disposeLand(this.#shown);
    if (this.#staged) disposeLand(this.#staged);
    for (const part of this.#parts) part.dispose();
    this.#shade.dispose();
  }
}

function disposeLand({ land, sea }: Land): void {
  land.dispose();
  sea.dispose();
}
