import { Group, type Scene } from "three";
import { Structures } from "./buildings/Structures";
import { type EyeVolume, eyeVolumes } from "./eyeGeometry";
import { GroundMesh } from "./ground/GroundMesh";
import { GroundShade } from "./ground/GroundShade";
import type { GroundWindow } from "./ground/GroundWindow";
import { InlandWater } from "./ground/InlandWater";
import { Sea } from "./ground/Sea";
import { Undergrowth } from "./ground/Undergrowth";
import { air } from "./light/air";
import { Sky } from "./light/Sky";
import type { FrameNode, SceneFrame, Spot } from "./records";
import { Scenery } from "./scenery/Scenery";
import { Things } from "./things/Things";

/** The drawn land of one window, ready to be shown. */
interface Land {
  ground: GroundWindow;
  land: GroundMesh;
  sea: Sea;
}

/** Everything under the open sky. */
export class Outdoors {
  readonly group = new Group();
  readonly #sky = new Sky();
  readonly #shade = new GroundShade();
  readonly #scenery = new Scenery();
  readonly #structures = new Structures();
  readonly #things = new Things();
  readonly #water = new InlandWater();
  readonly #undergrowth: Undergrowth;
  #shown: Land | null = null;
  #staged: Land | null = null;

  constructor(scene: Scene, fine: boolean) {
    this.#undergrowth = new Undergrowth(fine ? 38 : 17);
    scene.add(this.group);
    for (const part of [this.#scenery, this.#structures, this.#things, this.#undergrowth, this.#water])
      this.group.add(part.group);
    this.group.add(this.#sky.mesh);
  }

  get ground(): GroundWindow | null {
    return this.#shown?.ground ?? null;
  }

  get nodes(): readonly FrameNode[] {
    return this.#things.nodes;
  }

  /** Everything here that can be looked at. */
  volumes(cutter: Spot | null): EyeVolume[] {
    const { nodes, loot } = this.#things;
    const blockers = this.#scenery.blockers(this.heightAt);
    return eyeVolumes({ nodes, loot, structures: this.#structures.all, blockers, cutter }, this.heightAt);
  }

  /** Builds a window's land beside the one on show. */
  stage(ground: GroundWindow): void {
    if (this.#staged) disposeLand(this.#staged);
    this.#staged = { ground, land: new GroundMesh(ground, this.#shade), sea: new Sea(ground) };
  }

  /** Shows the staged land in place of the old one. */
  swap(): void {
    if (!this.#staged) return;
    if (this.#shown) {
      this.group.remove(this.#shown.land.mesh, this.#shown.sea.mesh);
      disposeLand(this.#shown);
    }
    this.#shown = this.#staged;
    this.#staged = null;
    this.group.add(this.#shown.land.mesh, this.#shown.sea.mesh);
    this.#undergrowth.forget();
    air.hazeFar.value = this.#shown.ground.half * 0.74;
    air.hazeNear.value = this.#shown.ground.half * 0.2;
  }

  heightAt = (x: number, z: number): number => this.#shown?.ground.heightAt(x, z) ?? 0;

  update(frame: SceneFrame): void {
    const ground = this.#shown?.ground;
    if (!ground) return;
    if (frame.features) this.#scenery.update(frame.features, ground);
    if (frame.structures) this.#structures.update(frame.structures, this.heightAt);
    if (frame.waterFeatures) this.#water.update(frame.waterFeatures, ground);
    this.#things.update(frame, this.heightAt);
    if (frame.features || frame.structures || frame.nodes) {
      this.#shade.cast([
        ...this.#structures.casters(),
        ...this.#things.casters(),
        ...this.#scenery.casters(),
      ]);
    }
  }

  animate(feet: { x: number; z: number }): void {
    this.#shade.follow(feet.x, feet.z);
    if (this.#shown) this.#undergrowth.follow(feet.x, feet.z, this.#shown.ground);
  }

  dispose(): void {
    if (this.#shown) disposeLand(this.#shown);
    if (this.#staged) disposeLand(this.#staged);
    this.#undergrowth.dispose();
    this.#things.dispose();
    this.#water.dispose();
    this.#scenery.dispose();
    this.#structures.dispose();
    this.#sky.dispose();
    this.#shade.dispose();
  }
}

function disposeLand({ land, sea }: Land): void {
  land.dispose();
  sea.dispose();
}
