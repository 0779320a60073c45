import { Color, Matrix4, PlaneGeometry, ShaderMaterial, Vector3 } from "three";
import { AIR_SHADER, air } from "../light/air";
import { noiseTexture } from "../light/noise";
import { Copies } from "../shapes/Copies";

const MOST = 40;
/** The foam reaches so many times as far as what it washes around. */
const REACH = 1.7;
const ABOVE_WATER_M = 0.12;
/** From where a bow cuts the water, so far before the middle of its boat. */
const WAKE_M = 30;
const BOW_M = 6;

/** White water around rocks and hulls, and behind a boat that sails. */
export class Foam {
  readonly #copies = new Copies(new PlaneGeometry(2, 2, 1, 1).rotateX(-Math.PI / 2), foamMaterial(), MOST);

  constructor() {
    // The sea must lie under it.
    this.group.renderOrder = 11;
  }

  get group() {
    return this.#copies.mesh;
  }

  begin(): void {
    this.#copies.begin();
  }

  /** Around a rock that is so wide at the waterline. */
  around(x: number, z: number, radiusM: number): void {
    PLACE.makeScale(radiusM * REACH, 1, radiusM * REACH);
    this.#copies.put(PLACE.setPosition(x, ABOVE_WATER_M, z), ROCK);
  }

  /** `turn` is in radians. */
  aroundHull(x: number, y: number, z: number, halfWidthM: number, halfLengthM: number, turn: number): void {
    PLACE.makeRotationY(turn).scale(SIZE.set(halfWidthM * REACH, 1, halfLengthM * REACH));
    this.#copies.put(PLACE.setPosition(x, y + ABOVE_WATER_M, z), HULL);
  }

  /** Behind a boat that sails towards `turn`; `pace` is 1 at full speed. */
  behind(x: number, y: number, z: number, turn: number, pace: number): void {
    PLACE.makeRotationY(turn).scale(SIZE.set(WAKE_M * 0.3, 1, WAKE_M / 2));
    const middleM = WAKE_M / 2 - BOW_M;
    PLACE.setPosition(x - Math.sin(turn) * middleM, y + ABOVE_WATER_M, z - Math.cos(turn) * middleM);
    this.#copies.put(PLACE, WAKE.setRGB(pace, 1, 0));
  }

  end(): void {
    this.#copies.end();
  }

  dispose(): void {
    this.#copies.dispose();
  }
}

const PLACE = new Matrix4();
const SIZE = new Vector3();
/** The shader reads them as the colour of the copy: strength, and what it is. */
const ROCK = new Color().setRGB(1, 0, 0);
const HULL = new Color().setRGB(1, 0.5, 0);
const WAKE = new Color();

function foamMaterial(): ShaderMaterial {
  return new ShaderMaterial({
    uniforms: { ...air, noise: { value: noiseTexture() } },
    vertexShader: /* glsl */ `
      ${AIR_SHADER}
      varying vec2 spot, place;
      varying vec2 kind;
      void main() {
        spot = position.xz;
        // A wake is as wide as it has to be: every pixel of it costs.
        if (instanceColor.g > 0.75) spot.x *= 0.64 - 0.36 * spot.y;
        vec4 world = modelMatrix * (instanceMatrix * vec4(spot.x, position.y, spot.y, 1.0));
        place = world.xz;
        kind = vec2(instanceColor.r * (1.0 - hazeAt(world.xyz - cameraPosition)), instanceColor.g);
        gl_Position = projectionMatrix * (viewMatrix * world);
      }`,
    fragmentShader: /* glsl */ `
      ${AIR_SHADER}
      uniform sampler2D noise;
      varying vec2 spot, place;
      varying vec2 kind;
      void main() {
        // A hull is blunt at its stern.
        float away = (kind.y > 0.25 ? sqrt(length(spot * spot)) : length(spot)) * ${REACH};
        bool isWake = kind.y > 0.75;
        if (!isWake && (away < 0.86 || away > 1.9)) discard;
        vec4 froth = texture2D(noise, place / 7.0 + seconds * vec2(0.008, -0.006));
        float grain = froth.g;
        float web = froth.b;
        float foam;
        if (isWake) {
          float back = 0.5 - spot.y * 0.5;
          float bow = abs(abs(spot.x) - 0.14 - 0.7 * back);
          float lines = smoothstep(0.14 + 0.1 * back, 0.0, bow) * smoothstep(0.25, 0.6, grain + 0.2 * (1.0 - back));
          float churn = smoothstep(0.16 + 0.3 * back, 0.0, abs(spot.x)) * (0.35 + 0.65 * web);
          foam = max(lines, churn) * (1.0 - back) * smoothstep(0.0, 0.04, back);
        } else {
          float lap = 0.1 * sin(seconds * 1.1 + place.x * 0.3);
          float rim = smoothstep(1.5 + lap, 1.0, away + (grain - 0.5) * 0.7) * smoothstep(0.86, 0.96, away);
          foam = rim * (0.5 + 0.5 * smoothstep(0.3, 0.6, grain + 0.4 * web));
        }
        gl_FragColor = vec4(skyLight * 0.9 + sunLight * 0.85 + 0.1, clamp(foam, 0.0, 1.0) * kind.x * 0.85);
      }`,
    transparent: true,
    depthWrite: false,
  });
}
