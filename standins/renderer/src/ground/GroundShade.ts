import {
  CanvasTexture,
  ClampToEdgeWrapping,
  Color,
  CustomBlending,
  DoubleSide,
  LinearFilter,
  MaxEquation,
  Mesh,
  NoBlending,
  type Object3D,
  OneFactor,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  ShaderMaterial,
  Vector3,
  type WebGLRenderer,
  WebGLRenderTarget,
} from "three";
import { air } from "../light/air";

/** What marks the ground around it. Shadows fall from the shapes themselves. */
export interface Caster {
  x: number;
  z: number;
  /** Half its width. */
  radius: number;
  /** Trodden earth around it, in metres beyond its walls; nothing for plants. */
  yard?: number;
  /** How far its lamps reach at night, in metres. */
  lampM?: number;
}

const AREA_M = 190;
const MARKS_PIXELS = 512;
/** Things this far outside still throw their evening shadows into the area. */
const MARGIN_M = 30;
/** How far the player may walk, and how far the sun may turn, before the shadows are drawn anew. */
const STEP_M = 28;
const SUN_STEP = 0.99975;
/** Shadows are never longer than this many times the height. */
const LONGEST = 2.6;

/** In texels. */
const RIM = 3;

const NOWHERE = new Vector3(1e7, 1e7, 1);
const CLEAR = new Color();

/**
 * What falls on the ground around the player, drawn flat from above and kept until something moves: red is shade (a
 * third of it is only the dimness close to things), green trodden earth, blue lamplight, and alpha how high the
 * shadow's thrower is. The ground reads all of it with one look-up, so shadows cost next to nothing, whatever draws
 * the picture.
 */
export class GroundShade {
  readonly #canvas = document.createElement("canvas");
  readonly #dim = document.createElement("canvas");
  readonly #earth = document.createElement("canvas");
  readonly #lamplight = document.createElement("canvas");
  readonly #marks: CanvasTexture;
  /** Shadows as they are thrown, with hard edges. */
  readonly #thrown: WebGLRenderTarget;
  readonly #target: WebGLRenderTarget;
  readonly #floor: Mesh<PlaneGeometry, ShaderMaterial>;
  readonly #floorScene = new Scene();
  readonly #throwers = new Scene();
  readonly #shadow: ShaderMaterial;
  readonly #eye = new OrthographicCamera();
  readonly #sun = new Vector3();
  /** The middle's x and z, and the side. */
  readonly #area = new Vector3(0, 0, AREA_M);
  readonly #texelM: number;
  #casters: readonly Caster[] = [];
  #marksAreStale = true;
  #isStale = true;

  constructor(fine: boolean) {
    this.#canvas.width = this.#canvas.height = MARKS_PIXELS;
    softDisc(this.#dim, "255,0,0");
    softDisc(this.#earth, "0,255,0");
    softDisc(this.#lamplight, "0,0,255");
    this.#marks = new CanvasTexture(this.#canvas);
    this.#marks.wrapS = this.#marks.wrapT = ClampToEdgeWrapping;
    this.#marks.minFilter = this.#marks.magFilter = LinearFilter;
    this.#marks.generateMipmaps = false;
    this.#marks.flipY = false;
    const pixels = fine ? 2048 : 1024;
    const options = { depthBuffer: false, generateMipmaps: false };
    this.#thrown = new WebGLRenderTarget(pixels, pixels, { ...options, samples: fine ? 4 : 0 });
    // The rim is stretched over all that lies outside, so nothing may throw a shadow on it.
    this.#thrown.scissor.set(RIM, RIM, pixels - 2 * RIM, pixels - 2 * RIM);
    this.#thrown.scissorTest = true;
    this.#target = new WebGLRenderTarget(pixels, pixels, options);
    this.#texelM = AREA_M / pixels;
    air.shadeMap.value = this.#target.texture;

    this.#shadow = new ShaderMaterial({
      uniforms: { shadeArea: { value: this.#area }, slant: air.slant },
      vertexShader: SHADOW_VERTEX,
      fragmentShader: SHADOW_FRAGMENT,
      side: DoubleSide,
      depthTest: false,
      depthWrite: false,
      blending: CustomBlending,
      blendEquation: MaxEquation,
      blendSrc: OneFactor,
      blendDst: OneFactor,
    });
    this.#throwers.overrideMaterial = this.#shadow;
    this.#throwers.matrixWorldAutoUpdate = false;
    this.#floor = new Mesh(
      new PlaneGeometry(2, 2),
      new ShaderMaterial({
        uniforms: {
          marks: { value: this.#marks },
          thrown: { value: this.#thrown.texture },
          beside: { value: 2 / 3 / pixels },
        },
        vertexShader: FLOOR_VERTEX,
        fragmentShader: FLOOR_FRAGMENT,
        depthTest: false,
        depthWrite: false,
        blending: NoBlending,
      }),
    );
    this.#floor.frustumCulled = false;
    this.#floorScene.add(this.#floor);
    const half = AREA_M / 2 + MARGIN_M;
    Object.assign(this.#eye, { left: -half, right: half, top: half, bottom: -half, near: 0, far: 2000 });
    this.#eye.updateProjectionMatrix();
    this.#eye.rotation.x = -Math.PI / 2;
  }

  cast(casters: readonly Caster[]): void {
    this.#casters = casters;
    this.#marksAreStale = true;
  }

  /** The picture stays as it is, only its place has other numbers now. */
  shift(dx: number, dz: number): void {
    const area = this.#area;
    area.x += dx;
    area.y += dz;
    this.#casters = this.#casters.map((caster) => ({ ...caster, x: caster.x + dx, z: caster.z + dz }));
  }

  follow(x: number, z: number): void {
    const area = this.#area;
    if (Math.hypot(x - area.x, z - area.y) > STEP_M) {
      // By whole texels, so that no edge moves.
      const snapped = (to: number, from: number) =>
        from + Math.round((to - from) / this.#texelM) * this.#texelM;
      area.set(snapped(x, area.x), snapped(z, area.y), AREA_M);
      this.#marksAreStale = true;
    }
    if (this.#marksAreStale || this.#sun.dot(air.sunDirection.value) < SUN_STEP) this.#isStale = true;
  }

  /** Indoors and at sea nobody stands in the shadows of the land. */
  show(isOutdoors: boolean): void {
    air.shadeArea.value.copy(isOutdoors ? this.#area : NOWHERE);
  }

  /** Draws the shadows of `things` when something moved enough to be seen. */
  draw(renderer: WebGLRenderer, things: readonly Object3D[]): void {
    if (!this.#isStale) return;
    this.#isStale = false;
    if (this.#marksAreStale) this.#paintMarks();
    this.#marksAreStale = false;
    const sun = this.#sun.copy(air.sunDirection.value);
    air.slant.value.set(-sun.x, -sun.z).divideScalar(Math.max(0.05, sun.y)).clampLength(0, LONGEST);
    const area = this.#area;
    this.#eye.position.set(area.x, 1000, area.y);
    this.#eye.updateMatrixWorld();
    // They stay where they are; they are only looked at from here too.
    this.#throwers.children = [...things];

    renderer.getClearColor(CLEAR);
    const clearAlpha = renderer.getClearAlpha();
    renderer.setClearColor(0x000000, 0);
    renderer.setRenderTarget(this.#thrown);
    renderer.render(this.#throwers, this.#eye);
    renderer.setRenderTarget(this.#target);
    renderer.render(this.#floorScene, this.#eye);
    renderer.setRenderTarget(null);
    renderer.setClearColor(CLEAR, clearAlpha);
    this.#throwers.children = [];
  }

  dispose(): void {
    this.#marks.dispose();
    this.#thrown.dispose();
    this.#target.dispose();
    this.#shadow.dispose();
    this.#floor.geometry.dispose();
    this.#floor.material.dispose();
  }

  #paintMarks(): void {
    const pen = this.#canvas.getContext("2d");
    if (!pen) return;
    const area = this.#area;
    const scale = MARKS_PIXELS / AREA_M;
    pen.globalCompositeOperation = "source-over";
    pen.globalAlpha = 1;
    pen.fillStyle = "#000";
    pen.fillRect(0, 0, MARKS_PIXELS, MARKS_PIXELS);
    pen.globalCompositeOperation = "lighter";
    const spot = (brush: HTMLCanvasElement, x: number, z: number, sideM: number, strength: number) => {
      const side = sideM * scale;
      pen.globalAlpha = strength;
      pen.drawImage(brush, x - side, z - side, side * 2, side * 2);
    };
    for (const { x, z, radius, yard, lampM = 0 } of this.#casters) {
      const atX = (x - area.x) * scale + MARKS_PIXELS / 2;
      const atZ = (z - area.y) * scale + MARKS_PIXELS / 2;
      const reach = (radius * 2 + lampM + (yard ?? 0)) * scale;
      if (atX < -reach || atZ < -reach || atX > MARKS_PIXELS + reach || atZ > MARKS_PIXELS + reach) continue;
      if (lampM > 0) spot(this.#lamplight, atX, atZ, lampM, 0.7);
      if (yard !== undefined) spot(this.#earth, atX, atZ, (radius + yard) * 1.5, 0.8);
      spot(this.#dim, atX, atZ, radius * 1.35, 0.75);
    }
    pen.globalCompositeOperation = "source-over";
    pen.globalAlpha = 1;
    pen.strokeStyle = "#000";
    pen.lineWidth = 4;
    pen.strokeRect(0, 0, MARKS_PIXELS, MARKS_PIXELS);
    this.#marks.needsUpdate = true;
  }
}

function softDisc(canvas: HTMLCanvasElement, colour: string): void {
  canvas.width = canvas.height = 64;
  const pen = canvas.getContext("2d");
  if (!pen) return;
  const soft = pen.createRadialGradient(32, 32, 8, 32, 32, 32);
  soft.addColorStop(0, `rgba(${colour},1)`);
  soft.addColorStop(0.55, `rgba(${colour},0.6)`);
  soft.addColorStop(1, `rgba(${colour},0)`);
  pen.fillStyle = soft;
  pen.fillRect(0, 0, 64, 64);
}

const FLOOR_VERTEX = /* glsl */ `
varying vec2 spot;
void main() {
  spot = position.xy * 0.5 + 0.5;
  gl_Position = vec4(position.xy, 0.0, 1.0);
}
`;

/** Each look-up between texels blends four of them: together they take the mean of nine, which softens every edge. */
const FLOOR_FRAGMENT = /* glsl */ `
uniform sampler2D marks, thrown;
uniform float beside;
varying vec2 spot;
void main() {
  vec3 mark = texture2D(marks, spot).rgb;
  vec2 side = vec2(beside, -beside);
  vec4 shadow = 0.25 * (
    texture2D(thrown, spot + side.xx) + texture2D(thrown, spot + side.xy) +
    texture2D(thrown, spot + side.yx) + texture2D(thrown, spot + side.yy)
  );
  gl_FragColor = vec4(max(mark.r * 0.35, shadow.r * (2.0 - shadow.r)), mark.g, mark.b, shadow.a);
}
`;

/** Everything slides down along the sun's rays to the height of its own foot. */
const SHADOW_VERTEX = /* glsl */ `
uniform vec3 shadeArea;
uniform vec2 slant;
varying float high;
varying vec2 onMap;
void main() {
  vec4 world = vec4(position, 1.0);
  vec4 foot = vec4(0.0, 0.0, 0.0, 1.0);
  #ifdef USE_INSTANCING
    world = instanceMatrix * world;
    foot = instanceMatrix * foot;
  #endif
  world = modelMatrix * world;
  foot = modelMatrix * foot;
  high = max(0.0, world.y - foot.y);
  vec2 spot = world.xz + slant * high;
  onMap = (spot - shadeArea.xy) / shadeArea.z * 2.0;
  gl_Position = vec4(onMap, 0.0, 1.0);
}
`;

const SHADOW_FRAGMENT = /* glsl */ `
varying float high;
varying vec2 onMap;
void main() {
  float rim = max(abs(onMap.x), abs(onMap.y));
  gl_FragColor = vec4(1.0 - 0.6 * smoothstep(0.8, 1.0, rim), 0.0, 0.0, high / 24.0);
}
`;
