/*
 * Builds the water surface of one ground window as transparent meshes that share a single shader.
 * The window's heights and coast distances become the `depth` and `shore` of each corner, dry
 * triangles are dropped, and a flat frame carries the sea far beyond the window. Wide lakes and
 * rivers join as further pieces with the same material. The vertex shader adds swell and haze, and
 * the fragment shader turns depth, shore and time into colour, foam and opacity. The meshes are
 * built once, so changed ground needs a new `Sea`, and the old one has to be disposed of.
 */
import { BufferAttribute, BufferGeometry, Color, Group, Mesh, ShaderMaterial } from "three";
import { AIR_SHADER, air } from "../light/air";
import { noiseTexture } from "../light/noise";
import { grainOffset, gridIndex } from "./GroundMesh";
import { GRID, type GroundWindow } from "./GroundWindow";
import { paletteOf } from "./palette";
import { tiled } from "./tiles";
import { wideWaterPieces } from "./wideWater";

/** The sea out to where nobody sees it any more. */
const FAR_M = 6000;
/**
 * Also written into the fragment shader as it stands, so it must keep a decimal point: GLSL ES
 * takes a bare 6 for an int and refuses it as a float.
 */
const OPEN_SEA_M = 6.3;
/** The swell never comes so high: ground above it has no water over it. */
const DRY_M = 0.1;
/** How far up a river's mouth the sea goes, thinning out. */
const MOUTH_M = 14;
/** Cells to a side that are drawn as one where nothing but the haze differs. */
const OPEN_SEA_CELLS = 4;

/** The sea of one ground window, and its wide lakes and rivers: they know their depth, so they know their shores. */
export class Sea {
  readonly group = new Group();
  readonly #material: ShaderMaterial;
  readonly #pieces: readonly BufferGeometry[];

  constructor(ground: GroundWindow) {
    // Decided once for the whole window: a single cell no deeper than 6.3 m brings back foam and
    // varying depth for all of it.
    this.#material = waterMaterial(ground, isShoreless(ground) ? { SHORELESS: 1 } : {});
    this.#pieces = [...seaPieces(ground), ...wideWaterPieces(ground)];
    for (const piece of this.#pieces) {
      const mesh = new Mesh(piece, this.#material);
      mesh.renderOrder = 10;
      this.group.add(mesh);
    }
  }

  dispose(): void {
    // Taking the group out of the scene frees nothing on the graphics card, so geometries and
    // material are released by hand.
    for (const piece of this.#pieces) piece.dispose();
    this.#material.dispose();
  }
}

/** As deep everywhere as the open sea. */
const isShoreless = ({ heightM }: GroundWindow): boolean => heightM.every((height) => height < -OPEN_SEA_M);

function seaPieces(ground: GroundWindow): BufferGeometry[] {
  const { half, spacing, heightM, coastM } = ground;
  const count = GRID * GRID;
  // Eight extra corners after the grid belong to the frame around it. The y of a corner is never
  // written and stays 0, the level of the sea.
  const position = new Float32Array((count + 8) * 3);
  const depth = new Float32Array(count + 8);
  const shore = new Float32Array(count + 8);
  for (let cell = 0; cell < count; cell++) {
    position[cell * 3] = -half + (cell % GRID) * spacing;
    position[cell * 3 + 2] = -half + Math.floor(cell / GRID) * spacing;
    // Both signs are turned: ground at -3 m gets a depth of 3, and a `coastM` of -20, out at sea,
    // a shore of 20. On dry land inland both are negative.
    depth[cell] = -heightM[cell]!;
    shore[cell] = -coastM[cell]!;
  }
  // Corners 0 to 3 are the window's edge and 4 to 7 the far square, in the same turn, so that
  // corner n faces corner n + 4.
  const ring = [half, FAR_M].flatMap((side) => [
    [-side, -side],
    [side, -side],
    [side, side],
    [-side, side],
  ]);
  ring.forEach(([x, z], corner) => {
    position[(count + corner) * 3] = x!;
    position[(count + corner) * 3 + 2] = z!;
    depth[count + corner] = OPEN_SEA_M;
    shore[count + corner] = 200;
  });

  const wet: number[] = [];
  // Larger cells skip the depths between their corners, which is harmless only where no shore or
  // foam depends on them.
  const cells = gridIndex(isShoreless(ground) ? OPEN_SEA_CELLS : 1);
  for (let at = 0; at < cells.length; at += 3) {
    const corners = [cells[at]!, cells[at + 1]!, cells[at + 2]!];
    // The beds of lakes and rivers may lie lower than the sea, which doesn't reach them.
    const isShore = corners.some((corner) => coastM[corner]! < MOUTH_M);
    if (isShore && corners.some((corner) => heightM[corner]! < DRY_M)) wet.push(...corners);
  }
  // Each side is a trapezoid of two triangles. The remainder closes the frame: side 3 joins
  // corners 3 and 0 to 7 and 4.
  for (let side = 0; side < 4; side++) {
    const next = (side + 1) % 4;
    const [a, b, c, d] = [side, next, side + 4, next + 4].map((corner) => count + corner) as [
      number,
      number,
      number,
      number,
    ];
    wet.push(a, b, c, b, d, c);
  }

  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(position, 3));
  geometry.setAttribute("depth", new BufferAttribute(depth, 1));
  geometry.setAttribute("shore", new BufferAttribute(shore, 1));
  return tiled(geometry, wet);
}

/**
 * Also for lakes and rivers: their meshes carry `depth` and `shore` as well. Without a graphics card every pixel pays
 * for all that the shader could draw, so it holds only what this water has.
 */
export function waterMaterial(
  ground: GroundWindow,
  kind: { readonly INLAND?: 1; readonly SHORELESS?: 1 },
): ShaderMaterial {
  const palette = paletteOf(ground.header.region);
  // Spreading `air` copies references to its uniform objects, so a value set there reaches each
  // water material. Depth isn't written, so water hides nothing that is drawn after it.
  return new ShaderMaterial({
    uniforms: {
      ...air,
      noise: { value: noiseTexture() },
      shallows: { value: new Color(palette.shallows) },
      deep: { value: new Color(palette.deep) },
      grainOffset: { value: grainOffset(ground) },
    },
    defines: kind,
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    transparent: true,
    depthWrite: false,
    side: 2,
  });
}

/**
 * The swell of 0.07 m must stay below `DRY_M`, or water would rise over ground whose triangles
 * were left out. It is added to the depth too, so the waterline moves with it.
 */
const VERTEX = /* glsl */ `
${AIR_SHADER}
attribute float depth, shore;
varying vec3 place;
varying vec2 water;
varying vec4 haze;
void main() {
  #ifdef INLAND
    float swell = 0.0;
  #else
    float swell = 0.07 * sin(seconds * 0.7);
  #endif
  place = (modelMatrix * vec4(position, 1.0)).xyz + vec3(0.0, swell, 0.0);
  water = vec2(depth + swell, shore);
  vec3 fromEye = place - cameraPosition;
  haze = vec4(skyTowards(fromEye), hazeAt(fromEye));
  gl_Position = projectionMatrix * (viewMatrix * vec4(place, 1.0));
}
`;

/**
 * With INLAND, a `shore` below -500 marks falling water, whose `depth` is a sideways distance
 * instead. Lines of foam lie 1 / 0.16 = 6.25 m apart and run to the coast at 0.075 / 0.16, about
 * 0.47 m/s. Without INLAND or SHORELESS, cover fades from 4 m inland to nothing at `MOUTH_M`,
 * which has to be a whole number because ".0" is appended to it.
 */
const FRAGMENT = /* glsl */ `
${AIR_SHADER}
uniform sampler2D noise;
uniform vec3 shallows, deep;
uniform vec2 grainOffset;
varying vec3 place;
varying vec2 water;
varying vec4 haze;
void main() {
  vec2 spot = place.xz + grainOffset;
  #ifdef INLAND
    if (water.y < -500.0) {
      float run = texture2D(noise, vec2(water.x * 0.16, place.y * 0.035 + seconds * 0.55)).g;
      float streak = smoothstep(0.3, 0.72, run);
      vec3 falling = mix(shallows * 0.95, vec3(1.0), 0.35 + 0.65 * streak) * (skyLight + sunLight * 0.7);
      gl_FragColor = vec4(mix(falling, haze.rgb, haze.a), 0.62 + 0.36 * streak);
      return;
    }
  #endif
  #ifdef SHORELESS
    const float depth = ${OPEN_SEA_M};
  #else
    float depth = max(0.0, water.x);
  #endif
  vec4 waveA = texture2D(noise, spot / 16.0 + seconds * vec2(0.011, 0.007));
  vec4 waveB = texture2D(noise, spot / 64.0 * 3.0 - seconds * vec2(0.006, 0.012));
  float ripple = waveA.g + waveB.g - 1.0;
  float web = waveA.b * waveB.b;

  vec3 body = mix(shallows, deep, 1.0 - exp(-depth * 0.55));
  body *= 0.97 + 0.14 * ripple;
  body += web * (0.07 + 0.5 * exp(-depth * 0.8) * smoothstep(0.05, 0.5, depth));
  vec3 lit = body * (skyLight + sunLight * 0.6) * (1.0 - 0.3 * lamps);

  vec3 toEye = cameraPosition - place;
  float away = length(toEye);
  toEye /= away;
  float graze = 1.0 - max(0.0, toEye.y);
  float mirror = 0.05 + 0.66 * graze * graze * graze * graze;
  vec3 sky = mix(horizonTowards(-toEye), zenith, 0.25 + 0.3 * toEye.y);
  lit = mix(lit, sky, mirror * (0.95 + 0.3 * ripple));
  // The sun's road over the water: a sheen, and sparks where small waves happen to turn towards it.
  float towards = max(0.0, dot(vec3(-toEye.x, toEye.y, -toEye.z), sunDirection));
  float road = towards * towards * towards * towards;
  if (road > 0.2) {
    // Laid askew, so that no pattern repeats.
    vec2 askew = vec2(dot(spot, vec2(0.82, 0.57)), dot(spot, vec2(-0.57, 0.82)));
    float small = texture2D(noise, spot / 0.9 + seconds * 0.08, -1.5).g * texture2D(noise, askew / 0.62 - seconds * 0.1, -1.5).g;
    lit += sunLight * road * road * (0.14 + (1.1 - 0.75 * lamps) * clamp(1.4 - away * 0.018, 0.0, 1.0) * smoothstep(0.42, 0.52, small));
  }

  float cover = max(mirror, clamp(0.34 + depth * 0.42, 0.0, 0.96));
  #ifndef SHORELESS
    float foam = 0.9 * smoothstep(0.2 + waveA.r * 0.16, 0.02, depth);
    #ifndef INLAND
      float reach = 1.0 - smoothstep(0.0, 1.5, depth);
      float roll = fract(water.y * 0.16 + seconds * 0.075 + waveB.r * 0.55);
      float line = smoothstep(0.74, 0.93, roll) * smoothstep(1.0, 0.95, roll) * smoothstep(0.3, 0.62, waveA.g + reach * 0.3);
      foam = min(1.0, foam + line * reach * 1.1);
    #endif
    lit = mix(lit, vec3(0.99) * (skyLight * 0.9 + sunLight * 0.85 + 0.1), foam * 0.86);
    cover = max(cover, foam) * smoothstep(0.0, 0.035, water.x + 0.01);
    #ifndef INLAND
      cover *= smoothstep(-${MOUTH_M}.0, -4.0, water.y);
    #endif
  #endif
  // Out there a triangle is wider than the sun's glow on the horizon.
  vec3 far = haze.a > 0.5 ? horizonTowards(-toEye) : haze.rgb;
  gl_FragColor = vec4(mix(lit, far, haze.a), mix(cover, 1.0, haze.a));
}
`;
