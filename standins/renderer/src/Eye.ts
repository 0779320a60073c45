import { MathUtils, PerspectiveCamera, Vector3 } from "three";
import { approach } from "./eased";
import type { SceneFrame } from "./records";
import type { SceneKind } from "./scene";

const EYE_M = 1.62;
const CHEST_M = 1.15;
const NEAR_PITCH = MathUtils.degToRad(15);
const FAR_PITCH = MathUtils.degToRad(27);
/** Indoors there is no horizon to see, only walls to look over. */
const INDOOR_PITCH = MathUtils.degToRad(34);
/** At sea one looks ahead to where one sails. */
const SEA_PITCH = MathUtils.degToRad(14);
/** Up a tall light into the sky. */
const SKYWARD_PITCH = MathUtils.degToRad(-15);
const LOWEST_PITCH = MathUtils.degToRad(4);
const STEEPEST_PITCH = MathUtils.degToRad(78);
const PITCH_STEP = MathUtils.degToRad(5);
const CLEAR_OF_GROUND_M = 0.5;
/** Where it stands itself: lower down, a bank of grass fills half of the picture. */
const OVER_GROUND_M = 1.2;
/** It comes no nearer for what stands behind the person: from inside a trunk one looks out of it. */
const NEAREST_M = 6;
/** The camera rises and sinks softly after the person, but never further behind than this share of its distance. */
const RISE_RATE = 4;
const MOST_BEHIND = 0.1;
/** Room between the frame's edge and the player: rooms and boats are seen whole. */
const FRAMING = 0.45;
const WHOLE_FRAMING = 0.6;
/** In a labyrinth on a wide screen buttons hide the floor before the person: by this share of its distance the camera steps back. */
const BACK_FROM_BAR = 0.13;
/** The scene's units per metre at zoom 1. */
const UNITS_PER_M = 16;
const INDOOR_UNITS_PER_M = 21.3;

type View = Pick<
  SceneFrame,
  "cameraPerspective" | "cameraYaw" | "cameraTilt" | "cssHeight" | "followActor" | "zoom"
>;

type HeightAt = (x: number, z: number) => number;

/** What the camera must not sink into: the ground on its whole way, and roofs where it stands. */
interface Land {
  groundAt: HeightAt;
  topAt: HeightAt;
  /** How far one can step back from there before something stands in the way that is too thick to look through. */
  clearBehind(x: number, z: number, yaw: number): number;
  /** From 0 to 1, how far it looks up instead of down at the person. */
  skyward: number;
}

/** The camera: behind and above the followed person, or in their head. */
export class Eye {
  readonly camera = new PerspectiveCamera(50, 1, 0.1, 7000);
  firstPerson = false;
  #distance = 0;
  #pitch = 0;
  #height = 0;
  readonly #forward = new Vector3();
  readonly #right = new Vector3();
  readonly #up = new Vector3();

  /** `feet` is where the followed point stands. */
  look(
    view: View,
    scene: SceneKind,
    feet: { x: number; y: number; z: number },
    seconds: number,
    land: Land,
  ): void {
    const { camera } = this;
    this.firstPerson = view.cameraPerspective === "first-person";
    const yaw = view.followActor ? view.cameraYaw : 0;
    camera.fov = this.firstPerson ? 70 : 50;
    if (this.firstPerson) {
      this.#turn(yaw, view.cameraTilt);
      camera.position.set(feet.x, feet.y + EYE_M, feet.z).addScaledVector(this.#forward, 0.12);
      this.#distance = 0;
    } else {
      const isOutdoors = scene === "world" || scene === "passage";
      const units = isOutdoors ? UNITS_PER_M : INDOOR_UNITS_PER_M;
      const clear = Math.max(NEAREST_M, land.clearBehind(feet.x, feet.z, yaw));
      const framing = scene === "world" ? FRAMING : WHOLE_FRAMING;
      const wanted = Math.min(clear, framing * distanceToFill(view.cssHeight, view.zoom, units, camera.fov));
      const isCut = this.#distance === 0;
      this.#distance = isCut ? wanted : approach(this.#distance, wanted, 9, seconds);
      const far = MathUtils.smoothstep(this.#distance, 8, 45);
      const onLand = isOutdoors ? MathUtils.lerp(NEAR_PITCH, FAR_PITCH, far) : INDOOR_PITCH;
      const level = scene === "passage" ? SEA_PITCH : onLand;
      const wantedPitch = Math.max(LOWEST_PITCH, level - view.cameraTilt);
      const slack = this.#distance * MOST_BEHIND;
      const risen = isCut ? feet.y : approach(this.#height, feet.y, RISE_RATE, seconds);
      this.#height = MathUtils.clamp(risen, feet.y - slack, feet.y + slack);
      const stand = { x: feet.x, y: this.#height, z: feet.z };
      const clearPitch =
        land.skyward > 0.01
          ? MathUtils.lerp(wantedPitch, SKYWARD_PITCH, land.skyward)
          : this.#overTheHills(stand, yaw, wantedPitch, land);
      this.#pitch = isCut ? clearPitch : approach(this.#pitch, clearPitch, 7, seconds);
      this.#turn(yaw, this.#pitch);
      camera.position
        .set(stand.x, stand.y + CHEST_M, stand.z)
        .addScaledVector(this.#forward, -this.#distance);
      if (scene === "labyrinth" && camera.aspect > 1) {
        const back = BACK_FROM_BAR * this.#distance;
        camera.position.x += Math.sin(yaw) * back;
        camera.position.z += Math.cos(yaw) * back;
      }
      const lowest = land.groundAt(camera.position.x, camera.position.z) + OVER_GROUND_M;
      camera.position.y = Math.max(camera.position.y, lowest);
    }
    camera.near = this.firstPerson ? 0.08 : Math.max(0.2, this.#distance * 0.04);
    camera.updateProjectionMatrix();
    camera.updateMatrixWorld();
  }

  /** How far it stands behind the followed point, on the level. */
  get behindM(): number {
    return this.#distance * Math.cos(this.#pitch);
  }

  /** The next look starts at its own distance instead of gliding there. */
  cut(): void {
    this.#distance = 0;
  }

  /** What the page needs to turn taps into rays. `anchor` is what the scene was moved by before it was drawn. */
  pose(stamps: object, anchor: { x: number; z: number }): string {
    const { position, fov, aspect } = this.camera;
    const [f, r, u] = [this.#forward, this.#right, this.#up];
    return JSON.stringify({
      px: position.x + anchor.x,
      py: position.y,
      pz: position.z + anchor.z,
      fx: f.x,
      fy: f.y,
      fz: f.z,
      rx: r.x,
      ry: r.y,
      rz: r.z,
      ux: u.x,
      uy: u.y,
      uz: u.z,
      fov,
      aspect,
      ...stamps,
    });
  }

  /** The flattest pitch from which no rise of the ground hides the person, and which leaves the camera in the open. */
  #overTheHills(
    feet: { x: number; y: number; z: number },
    yaw: number,
    wanted: number,
    { groundAt, topAt }: Land,
  ): number {
    for (let pitch = wanted; pitch < STEEPEST_PITCH; pitch += PITCH_STEP) {
      let isClear = true;
      for (let part = 1; part <= 6 && isClear; part++) {
        const away = (this.#distance * part) / 6;
        const level = away * Math.cos(pitch);
        const height = feet.y + CHEST_M + away * Math.sin(pitch);
        const lowest = (part === 6 ? topAt : groundAt)(
          feet.x + Math.sin(yaw) * level,
          feet.z + Math.cos(yaw) * level,
        );
        isClear = height > lowest + (part === 6 ? OVER_GROUND_M : CLEAR_OF_GROUND_M);
      }
      if (isClear) return pitch;
    }
    return STEEPEST_PITCH;
  }

  #turn(yaw: number, pitch: number): void {
    const level = Math.cos(pitch);
    this.#forward.set(-Math.sin(yaw) * level, -Math.sin(pitch), -Math.cos(yaw) * level);
    this.#right.set(Math.cos(yaw), 0, -Math.sin(yaw));
    this.#up.crossVectors(this.#right, this.#forward);
    this.camera.matrix.makeBasis(this.#right, this.#up, this.#forward.clone().negate());
    this.camera.quaternion.setFromRotationMatrix(this.camera.matrix);
  }
}

/** From so far away the whole height of the picture is filled. */
function distanceToFill(cssHeight: number, zoom: number, unitsPerM: number, fov: number): number {
  const heightM = (cssHeight || 720) / (unitsPerM * Math.max(0.05, zoom));
  return heightM / (2 * Math.tan(MathUtils.degToRad(fov / 2)));
}
