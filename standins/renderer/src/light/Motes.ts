/*
 * Draws one cloud of points around the player and chooses what it shows from the ground and the
 * hour. Each call of follow asks kindAt what belongs here, fades the present kind out, and lets
 * #become write the new kind's values into the vectors that the material's uniforms share. The
 * shader then moves the points by the air's clock, so their buffer stays as it was filled. One
 * geometry and one material serve all kinds, and so two kinds are never seen at once.
 */
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  CustomBlending,
  OneFactor,
  OneMinusSrcAlphaFactor,
  Points,
  ShaderMaterial,
  Vector3,
  Vector4,
} from "three";
import type { GroundWindow } from "../ground/GroundWindow";
import { AIR_SHADER, air, secondsSince } from "./air";
import { chance } from "./noise";

interface MoteKind {
  ink: number;
  sizeM: number;
  /** Metres a second. */
  drift: readonly [x: number, y: number, z: number];
  /** How far each strays from its way, in metres. */
  strayM: number;
  /** How high above one's feet they reach. */
  highM: number;
  /** 1 shines by itself, 0 is lit by the day. */
  glow: number;
  /** 1 goes out between two flashes. */
  blink: number;
  /**
   * The part of MOST that is drawn: 420 for snow, 252 for embers, 126 for fireflies, 147 for
   * pollen.
   */
  share: number;
}

// biome-ignore format: a row a line
const KINDS = {
  snow:      { ink: 0xffffff, sizeM: 0.085, drift: [0.5, -1.1, 0.3],  strayM: 0.35, highM: 14, glow: 0,   blink: 0,   share: 1 },
  embers:    { ink: 0xff7a24, sizeM: 0.085, drift: [0.3, 0.8, 0.15],  strayM: 0.5,  highM: 9,  glow: 1,   blink: 0.5, share: 0.6 },
  fireflies: { ink: 0xe8ff8a, sizeM: 0.14,  drift: [0.05, 0, 0.03],   strayM: 1.1,  highM: 3,  glow: 1,   blink: 1,   share: 0.3 },
  pollen:    { ink: 0xfff3c8, sizeM: 0.055, drift: [0.3, -0.05, 0.1], strayM: 0.4,  highM: 6,  glow: 0.1, blink: 0.3, share: 0.35 },
} satisfies Record<string, MoteKind>;

const MOST = 420;
/** They fill a box of this side around one's feet, and who leaves it on one side comes in on the other. */
const WIDE_M = 34;
/**
 * Seconds for a whole fade one way. A change of kind fades out and then in, and so takes twice as
 * long.
 */
const FADE_S = 1.5;
const LAVA_NEAR_M = 14;

/** What floats in the air around the player: snow, embers over lava, fireflies at night, pollen by day. */
export class Motes {
  readonly group: Points<BufferGeometry, ShaderMaterial>;
  /**
   * This and the next three fields are the very objects the uniforms hold. They have to be changed
   * in place; a new object would not reach the shader.
   */
  readonly #box = new Vector3();
  readonly #drift = new Vector3();
  readonly #ink = new Color();
  /** Stray, glow, blink, size. */
  readonly #habit = new Vector4();
  readonly #amount = { value: 0 };
  readonly #pixels = { value: 1 };
  #kind: keyof typeof KINDS | null = null;
  #shownAt = 0;
  /** For those who want little to move. */
  isCalm = false;

  constructor() {
    // Not places but three seeds from 0 to 1 for each mote. The shader makes its start, speed,
    // size and the phase of its flashes from them.
    const seeds = Float32Array.from({ length: MOST * 3 }, (_, index) => chance(index, 7, 11));
    const geometry = new BufferGeometry().setAttribute("position", new BufferAttribute(seeds, 3));
    const material = new ShaderMaterial({
      uniforms: {
        ...air,
        box: { value: this.#box },
        drift: { value: this.#drift },
        ink: { value: this.#ink },
        habit: { value: this.#habit },
        amount: this.#amount,
        pixels: this.#pixels,
      },
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      transparent: true,
      depthWrite: false,
      // What shines adds its light, what doesn't covers.
      blending: CustomBlending,
      blendSrc: OneFactor,
      blendDst: OneMinusSrcAlphaFactor,
    });
    this.group = new Points(geometry, material);
    // Bounds worked out from the seeds would lie around the world's origin, and the motes would
    // vanish whenever that is out of sight.
    this.group.frustumCulled = false;
    // After all water.
    this.group.renderOrder = 12;
    // Made once and filled again before each draw. Its w is the viewport's height in pixels, which
    // the shader needs to turn metres into a point's size.
    const view = new Vector4();
    this.group.onBeforeRender = (renderer) => {
      this.#pixels.value = renderer.getCurrentViewport(view).w;
    };
  }

  follow(x: number, z: number, ground: GroundWindow): void {
    // At most 0.1 s counts, so a long pause between two calls moves the fade by no more than a
    // fifteenth.
    const passed = Math.min(0.1, secondsSince(this.#shownAt)) / FADE_S;
    this.#shownAt = air.seconds.value;
    const wanted = this.isCalm ? null : kindAt(x, z, ground);
    // Rises while the kind shown is the one wanted and falls otherwise, also when the new wish is
    // for nothing.
    const amount = this.#amount.value + (wanted === this.#kind ? passed : -passed);
    this.#amount.value = Math.min(1, Math.max(0, amount));
    // Changed at 0 alone, as colour, size and box jump all at once.
    if (wanted !== this.#kind && this.#amount.value === 0) this.#become(wanted);
    this.group.visible = this.#kind !== null && this.#amount.value > 0;
  }

  /**
   * For null the old values stay in the uniforms, which does no harm because follow hides the
   * group.
   */
  #become(kind: keyof typeof KINDS | null): void {
    this.#kind = kind;
    if (!kind) return;
    const { ink, sizeM, drift, strayM, highM, glow, blink, share } = KINDS[kind];
    this.#box.set(WIDE_M, highM, WIDE_M);
    this.#drift.set(...drift);
    this.#ink.set(ink);
    this.#habit.set(strayM, glow, blink, sizeM);
    this.group.geometry.setDrawRange(0, Math.round(MOST * share));
  }

  dispose(): void {
    this.group.geometry.dispose();
    this.group.material.dispose();
  }
}

/**
 * The order decides where several would fit: embers near lava come before snow, and snow before
 * the coast and sand, which have none of the rest.
 */
function kindAt(x: number, z: number, ground: GroundWindow): keyof typeof KINDS | null {
  const { snow, forest, marsh, sand, coastM } = ground.factors(ground.cellAt(x, z));
  if (ground.isFiery) {
    for (const [east, south] of [
      [0, 0],
      [1, 0],
      [-1, 0],
      [0, 1],
      [0, -1],
    ] as const) {
      // Lava is looked for underfoot and 14 m away on four sides, so embers already fly before one
      // stands on it.
      const cell = ground.cellAt(x + east * LAVA_NEAR_M, z + south * LAVA_NEAR_M);
      if (ground.factors(cell).lava > 0.2) return "embers";
    }
  }
  if (snow > 0.45) return "snow";
  if (coastM < 12 || sand > 0.5) return null;
  if (air.lamps.value > 0.7) return "fireflies";
  // Between 0.5 and 0.7 neither pollen nor fireflies show, which keeps day and night apart at dusk
  // and dawn.
  return air.lamps.value < 0.5 && (forest > 0.2 || marsh > 0.3) ? "pollen" : null;
}

/**
 * The mod folds each mote's endless way into the box around viewTo: one that is 35 m from the
 * corner of a 34 m box appears at 1 m. The box moves with the player, yet the motes keep their
 * places in the world. Points have a least size of 2 pixels, so small ones are dimmed instead, and
 * those close to the eye fade out.
 */
const VERTEX = /* glsl */ `
${AIR_SHADER}
uniform vec3 box, drift, viewTo;
uniform vec4 habit;
uniform float amount, pixels;
varying float bright;
void main() {
  vec3 way = position * box + drift * (0.7 + 0.6 * position.yzx) * seconds;
  way += habit.x * sin(seconds * (0.4 + 0.5 * position.zxy) + position * 40.0);
  vec3 corner = viewTo - vec3(box.x * 0.5, 1.6, box.z * 0.5);
  vec3 inside = mod(way - corner, box);
  vec4 seen = viewMatrix * vec4(corner + inside, 1.0);
  gl_Position = projectionMatrix * seen;
  float size = habit.w * (0.6 + 0.8 * position.x) * projectionMatrix[1][1] * 0.5 * pixels / max(0.1, -seen.z);
  gl_PointSize = clamp(size * 2.0, 2.0, 24.0);
  // None appears or goes out at a wall of the box.
  vec3 border = smoothstep(vec3(0.0), vec3(0.12), inside / box) * smoothstep(vec3(1.0), vec3(0.88), inside / box);
  float flash = 1.0 - habit.z * (0.5 - 0.5 * sin(seconds * (1.0 + position.y * 1.4) + position.z * 50.0));
  bright = amount * border.x * border.y * border.z * flash * clamp(size, 0.35, 1.0) * smoothstep(1.5, 5.0, -seen.z);
}
`;

/**
 * The colour is already multiplied by its strength, as the blending expects. With a glow of 1
 * alpha is 0 and the light is added to what lies behind; with 0 alpha equals the strength and the
 * mote covers.
 */
const FRAGMENT = /* glsl */ `
uniform vec3 ink, skyLight, sunLight;
uniform vec4 habit;
varying float bright;
void main() {
  float away = length(gl_PointCoord - 0.5) * 2.0;
  float soft = bright * (smoothstep(1.0, 0.0, away) * 0.5 + 0.5 * smoothstep(0.6, 0.35, away));
  vec3 light = mix(skyLight + sunLight * 0.7, vec3(1.0), habit.y);
  gl_FragColor = vec4(ink * light * soft, soft * (1.0 - habit.y));
}
`;
