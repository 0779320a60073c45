/*
 * Lays a flat square of foam on the water for each person added, all drawn through one shared
 * `Copies` mesh. `begin`, `add` and `end` pass straight on to it, and `add` gives each copy a
 * place and a pace. The pace travels as the instance colour, and the shader builds rings, tail and
 * splash from it, the spot on the square and the running time.
 */
import { Color, Matrix4, PlaneGeometry, ShaderMaterial } from "three";
import { AIR_SHADER, air } from "../light/air";
import { Copies } from "../shapes/Copies";

const MOST_SWIMMERS = 24;
const SIZE_M = 5;
const ABOVE_WATER_M = 0.1;

/** Foam around everybody in the water, and two lines of it behind whoever swims. */
export class Wakes {
  /**
   * The plane is made upright, so a quarter turn about x lays it flat and lets the shader read a
   * spot as `position.xz`. Its edge is 2.5 m from the middle, just past the 2.4 m where the rings
   * have faded out.
   */
  readonly #copies = new Copies(
    new PlaneGeometry(SIZE_M, SIZE_M, 1, 1).rotateX(-Math.PI / 2),
    wakeMaterial(),
    MOST_SWIMMERS,
  );

  constructor() {
    // The sea must lie under it.
    this.mesh.renderOrder = 11;
  }

  get mesh() {
    return this.#copies.mesh;
  }

  begin(): void {
    this.#copies.begin();
  }

  /** `turn` in radians, `pace` 1 for somebody who swims and 0 for somebody who rests. */
  add(x: number, waterline: number, z: number, turn: number, pace: number): void {
    // `makeRotationY` overwrites the whole matrix, so the position has to be set after it.
    PLACE.makeRotationY(turn).setPosition(x, waterline + ABOVE_WATER_M, z);
    // Only red is read: 0 hides the tail, 1 shows it and dims the rings to 0.4 of their strength.
    this.#copies.put(PLACE, PACE.setScalar(pace));
  }

  end(): void {
    this.#copies.end();
  }

  dispose(): void {
    this.#copies.dispose();
  }
}

/**
 * Scratch space that each `add` overwrites; nothing may rely on it between calls.
 */
const PLACE = new Matrix4();
/** The shader reads it as the colour of the copy. */
const PACE = new Color();

/**
 * Forward is +z. One metre behind a swimmer, the tail's middle lies 0.3 + 0.42 = 0.72 m to either
 * side, at 1 - 1 / 2.5 = 0.6 of its strength.
 */
function wakeMaterial(): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: { ...air },
    vertexShader: /* glsl */ `
      ${AIR_SHADER}
      varying vec2 spot;
      varying vec2 look;
      void main() {
        spot = position.xz;
        vec4 world = modelMatrix * (instanceMatrix * vec4(position, 1.0));
        look = vec2(instanceColor.r, 1.0 - hazeAt(world.xyz - cameraPosition));
        gl_Position = projectionMatrix * (viewMatrix * world);
      }`,
    fragmentShader: /* glsl */ `
      ${AIR_SHADER}
      varying vec2 spot;
      varying vec2 look;
      void main() {
        float far = length(spot);
        float fade = 1.0 - smoothstep(1.2, 2.4, far);
        float beat = 0.5 + 0.5 * sin(far * 9.0 - seconds * 4.0);
        float rings = smoothstep(0.72, 0.96, beat) * fade * (1.0 - 0.6 * look.x);
        float behind = max(0.0, -spot.y);
        float line = abs(abs(spot.x) - 0.3 - behind * 0.42);
        float broken = 0.8 + 0.2 * sin(behind * 11.0 + seconds * 7.0 + spot.x * 5.0);
        float tail = look.x * broken * smoothstep(0.2, 0.02, line) * step(0.05, behind) * (1.0 - behind / 2.5);
        float splash = (0.4 + 0.2 * sin(spot.x * 17.0 + seconds * 6.0) * sin(spot.y * 19.0)) * smoothstep(0.8, 0.25, length(spot - vec2(0.0, 0.4 * look.x)));
        float foam = clamp(max(max(rings * 0.55, tail), splash), 0.0, 1.0) * look.y;
        gl_FragColor = vec4(skyLight * 0.9 + sunLight * 0.85 + 0.1, foam * 0.8);
      }`,
    transparent: true,
    depthWrite: false,
  });
}
