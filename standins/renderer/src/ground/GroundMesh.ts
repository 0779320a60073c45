import { BufferAttribute, BufferGeometry, Color, Group, Mesh, ShaderMaterial, Vector2 } from "three";
import { AIR_SHADER, air } from "../light/air";
import { chance, noiseTexture } from "../light/noise";
import type { GroundShade } from "./GroundShade";
import { GRID, type GroundWindow } from "./GroundWindow";
import { paletteOf, type RegionPalette } from "./palette";
import { tiled } from "./tiles";

/** The land of one ground window. */
export class GroundMesh {
  readonly group = new Group();
  readonly #material: ShaderMaterial;
  readonly #pieces: readonly BufferGeometry[];

  constructor(ground: GroundWindow, shade: GroundShade, fine: boolean) {
    this.#material = groundMaterial(ground, shade, fine);
    this.#pieces = tiled(groundGeometry(ground), gridIndex());
    for (const piece of this.#pieces) this.group.add(new Mesh(piece, this.#material));
  }

  dispose(): void {
    for (const piece of this.#pieces) piece.dispose();
    this.#material.dispose();
  }
}

function groundGeometry(ground: GroundWindow): BufferGeometry {
  const count = GRID * GRID;
  const position = new Float32Array(count * 3);
  const normal = new Float32Array(count * 3);
  const colour = new Float32Array(count * 4);
  const path = new Float32Array(count);
  const palette = paletteOf(ground.header.region);
  const step = ground.spacing;
  const { heightM } = ground;
  // Colour patches belong to places in the world, not to places in the window.
  const worldColumn = Math.round(ground.header.originWX / 16 / step);
  const worldRow = Math.round(ground.header.originWY / 16 / step);

  for (let row = 0, cell = 0; row < GRID; row++) {
    for (let column = 0; column < GRID; column++, cell++) {
      const east = heightM[column < GRID - 1 ? cell + 1 : cell]!;
      const west = heightM[column > 0 ? cell - 1 : cell]!;
      const south = heightM[row < GRID - 1 ? cell + GRID : cell]!;
      const north = heightM[row > 0 ? cell - GRID : cell]!;
      const length = Math.hypot(west - east, 2 * step, north - south);
      position[cell * 3] = -ground.half + column * step;
      position[cell * 3 + 1] = heightM[cell]!;
      position[cell * 3 + 2] = -ground.half + row * step;
      normal[cell * 3] = (west - east) / length;
      normal[cell * 3 + 1] = (2 * step) / length;
      normal[cell * 3 + 2] = (north - south) / length;
      const patch = chance(worldColumn + column, worldRow + row);
      paintCell(ground, cell, normal[cell * 3 + 1]!, patch, palette, colour, path);
    }
  }

  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(position, 3));
  geometry.setAttribute("normal", new BufferAttribute(normal, 3));
  geometry.setAttribute("color", new BufferAttribute(colour, 4));
  geometry.setAttribute("path", new BufferAttribute(path, 1));
  return geometry;
}

/** The fourth value is how sandy the place is: the shader draws that border finer than the grid. */
function paintCell(
  ground: GroundWindow,
  cell: number,
  level: number,
  patch: number,
  palette: RegionPalette,
  colour: Float32Array,
  path: Float32Array,
): void {
  const land = ground.factors(cell);
  const height = ground.heightM[cell]!;
  INK.set(palette.grass).lerp(MIX.set(palette.dryGrass), patch * 0.42);
  INK.lerp(MIX.set(palette.forest), Math.min(1, land.forest * 1.15) * 0.85);
  INK.lerp(MIX.set(palette.marsh), land.marsh * 0.8);
  const steep = Math.min(1, Math.max(0, (0.86 - level) / 0.16));
  INK.lerp(MIX.set(palette.rock).multiplyScalar(0.92 + patch * 0.14), Math.max(steep, land.rock * 0.7));
  INK.lerp(MIX.set(0xf4f7fa), land.snow);
  INK.lerp(MIX.set(0x3a3534), Math.min(1, land.lava * 2));
  if (land.lava > 0.55) INK.lerp(MIX.set(0xff7a33), (land.lava - 0.55) * 2);
  INK.lerp(MIX.set(palette.shallows).multiplyScalar(0.72), land.river * 0.55);
  if (height < -0.4) INK.lerp(MIX.set(palette.sand), 0.9);
  INK.toArray(colour, cell * 4);
  const byTheSea =
    Math.max(0, 1 - Math.max(0, land.coastM) / 15) * Math.max(0, 1 - Math.max(0, height - 1.4) / 1.8);
  colour[cell * 4 + 3] = Math.max(land.sand * 0.95, byTheSea * (1 - land.rock * 0.6)) * (1 - steep * 0.8);
  path[cell] = land.route * (1 - land.snow * 0.5);
}

const INK = new Color();
const MIX = new Color();

let sharedIndex: Uint16Array | null = null;

/** Two triangles per cell, split from the south-west to the north-east corner as `GroundWindow.heightAt` has them. */
export function gridIndex(): Uint16Array {
  if (sharedIndex) return sharedIndex;
  const index = new Uint16Array((GRID - 1) * (GRID - 1) * 6);
  for (let row = 0, at = 0; row < GRID - 1; row++) {
    for (let column = 0; column < GRID - 1; column++) {
      const a = row * GRID + column;
      index.set([a, a + GRID, a + 1, a + 1, a + GRID, a + GRID + 1], at);
      at += 6;
    }
  }
  sharedIndex = index;
  return index;
}

function groundMaterial(ground: GroundWindow, shade: GroundShade, fine: boolean): ShaderMaterial {
  const palette = paletteOf(ground.header.region);
  return new ShaderMaterial({
    uniforms: {
      ...air,
      ...shade.uniforms,
      noise: { value: noiseTexture() },
      sandColour: { value: new Color(palette.sand) },
      pathColour: { value: new Color(palette.path) },
      grainOffset: { value: grainOffset(ground) },
    },
    defines: fine ? { FINE: 1 } : {},
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
  });
}

/** Metres to add so that the grain stays where it is in the world when the window moves. */
export function grainOffset(ground: GroundWindow): Vector2 {
  return new Vector2((ground.header.originWX / 16) % 64, (ground.header.originWY / 16) % 64);
}

const VERTEX = /* glsl */ `
${AIR_SHADER}
attribute vec4 color;
attribute float path;
varying vec4 cover;
varying vec3 ambient, sunny, place;
varying vec4 haze;
varying float onPath;
void main() {
  cover = color;
  onPath = path;
  place = position;
  ambient = mix(groundLight, skyLight, normal.y * 0.35 + 0.65);
  sunny = sunLight * max(0.0, dot(normal, sunDirection) * 1.05);
  vec3 fromEye = position - cameraPosition;
  haze = vec4(horizonTowards(fromEye), hazeAt(fromEye));
  gl_Position = projectionMatrix * (viewMatrix * vec4(position, 1.0));
}
`;

const FRAGMENT = /* glsl */ `
uniform sampler2D noise, shadeMap;
uniform float lamps;
uniform vec3 sandColour, pathColour, shadeArea;
uniform vec2 grainOffset;
varying vec4 cover;
varying vec3 ambient, sunny, place;
varying vec4 haze;
varying float onPath;
void main() {
  vec2 spot = place.xz + grainOffset;
  vec4 broad = texture2D(noise, spot / 64.0);
  vec4 fine = texture2D(noise, spot / 8.0);
  vec2 onMap = (place.xz - shadeArea.xy) / shadeArea.z + 0.5;
  vec4 shade = texture2D(shadeMap, onMap);
  float edge = (broad.g - 0.5) * 0.5 + (fine.r - 0.5) * 0.5;

  #ifdef FINE
    float near = texture2D(noise, spot / 2.0).g - 0.5;
  #else
    float near = 0.0;
  #endif
  vec3 base = cover.rgb * (0.8 + 0.22 * broad.r + 0.2 * fine.g + 0.22 * near);
  float sand = smoothstep(0.36, 0.6, cover.a + edge);
  vec3 beach = sandColour * (0.93 + 0.1 * fine.g + 0.1 * near);
  base = mix(base, beach, sand);
  base = mix(base, pathColour * (0.9 + 0.2 * fine.r + 0.14 * near), max(smoothstep(0.34, 0.62, onPath + edge * 0.8), shade.g * smoothstep(0.2, 0.5, shade.g + edge)) * 0.85);
  base *= 1.0 - 0.26 * smoothstep(0.42, 0.04, place.y + edge * 0.3) * max(sand, 0.4);

  vec3 lit = base * (ambient * (1.0 - shade.r * 0.22) + sunny * (1.0 - shade.r * 0.82));
  lit += base * vec3(1.0, 0.7, 0.36) * shade.b * lamps * 0.95;
  gl_FragColor = vec4(mix(lit, haze.rgb, haze.a), 1.0);
}
`;
