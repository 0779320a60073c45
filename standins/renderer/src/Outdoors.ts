import { Group, type Scene } from "three";
import { GroundMesh } from "./ground/GroundMesh";
import { GroundShade } from "./ground/GroundShade";
import type { GroundWindow } from "./ground/GroundWindow";
import { Sea } from "./ground/Sea";
import { air } from "./light/air";
import { Sky } from "./light/Sky";
import type { SceneFrame } from "./records";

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
  #shown: Land | null = null;
  #staged: Land | null = null;

  constructor(scene: Scene) {
    scene.add(this.group);
    this.group.add(this.#sky.mesh);
  }

  get ground(): GroundWindow | null {
    return this.#shown?.ground ?? null;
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
    air.hazeFar.value = this.#shown.ground.half * 0.74;
    air.hazeNear.value = this.#shown.ground.half * 0.2;
  }

  heightAt = (x: number, z: number): number => this.#shown?.ground.heightAt(x, z) ?? 0;

  update(_frame: SceneFrame): void {}

  animate(feet: { x: number; z: number }): void {
    this.#shade.follow(feet.x, feet.z);
  }

  dispose(): void {
    if (this.#shown) disposeLand(this.#shown);
    if (this.#staged) disposeLand(this.#staged);
    this.#sky.dispose();
    this.#shade.dispose();
  }
}

function disposeLand({ land, sea }: Land): void {
  land.dispose();
  sea.dispose();
}
