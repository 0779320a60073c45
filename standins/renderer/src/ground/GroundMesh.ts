/*
 * Turns the heights and land factors of one window into meshes, and holds the shader that colours
 * them. groundGeometry walks the grid once and derives positions and normals from the heights,
 * while paintCell packs the colour and all covers into two attributes of four numbers. The vertex
 * shader works out light and haze at the grid points; the fragment shader reads the covers as
 * thresholds and shifts them with noise. Patterns are keyed to the window's origin in the world,
 * in the geometry as in the shader, so they stay in place when the window moves.
 */
import { BufferAttribute, BufferGeometry, Color, Group, Mesh, ShaderMaterial, Vector2 } from "three";
import { AIR_SHADER, air } from "../light/air";
import { chance, noiseTexture } from "../light/noise";
import { GRID, type GroundWindow } from "./GroundWindow";
import { paletteOf, type RegionPalette } from "./palette";
import { POOL, thicketAt, WOOD, waterAt } from "./patches";
import { tiled } from "./tiles";

/** The land of one ground window. */
export class GroundMesh {
  readonly group = new Group();
  readonly #material: ShaderMaterial;
  readonly #pieces: readonly BufferGeometry[];

  constructor(ground: GroundWindow, fine: boolean) {
    this.#material = groundMaterial(ground, fine);
    // Each piece becomes a mesh of its own, which lets three skip those out of view. They share
    // one material, so it is disposed of once.
    this.#pieces = tiled(groundGeometry(ground), gridIndex());
    for (const piece of this.#pieces) this.group.add(new Mesh(piece, this.#material));
  }

  dispose(): void {
    // Taking the group out of the scene does not free the buffers on the graphics card, so the
    // owner has to call this when the window is dropped.
    for (const piece of this.#pieces) piece.dispose();
    this.#material.dispose();
  }
}

function groundGeometry(ground: GroundWindow): BufferGeometry {
  const count = GRID * GRID;
  const position = new Float32Array(count * 3);
  const normal = new Float32Array(count * 3);
  const colour = new Float32Array(count * 4);
  const cover = new Float32Array(count * 4);
  const inks = inksOf(paletteOf(ground.header.region));
  const step = ground.spacing;
  const { heightM } = ground;
  // Colour patches belong to places in the world, not to places in the window.
  const worldColumn = Math.round(ground.header.originWX / 16 / step);
  // The origin divided by 16 is in metres, and divided by the step it is in cells. It is rounded
  // because whole numbers name the same cell in each window that covers it.
  const worldRow = Math.round(ground.header.originWY / 16 / step);

  for (let row = 0, cell = 0; row < GRID; row++) {
    for (let column = 0; column < GRID; column++, cell++) {
      // At the border a cell stands in for its missing neighbour. Without this, the last column
      // would read the first cell of the next row, and the outer rows would read past the array.
      const east = heightM[column < GRID - 1 ? cell + 1 : cell]!;
      const west = heightM[column > 0 ? cell - 1 : cell]!;
      const south = heightM[row < GRID - 1 ? cell + GRID : cell]!;
      const north = heightM[row > 0 ? cell - GRID : cell]!;
      // The normal comes from the heights on both sides, two steps apart. With a step of 1, 10 m
      // in the west and 9 m in the east, it is (1, 2, 0) / 2.24, which is (0.45, 0.89, 0) and
      // leans east, downhill.
      const length = Math.hypot(west - east, 2 * step, north - south);
      position[cell * 3] = -ground.half + column * step;
      position[cell * 3 + 1] = heightM[cell]!;
      position[cell * 3 + 2] = -ground.half + row * step;
      normal[cell * 3] = (west - east) / length;
      normal[cell * 3 + 1] = (2 * step) / length;
      normal[cell * 3 + 2] = (north - south) / length;
      const patch = chance(worldColumn + column, worldRow + row);
      // 64 is the middle of the 129 columns, so this is the place in world metres, which the
      // patterns of thickets and water need.
      const worldX = (worldColumn + column - 64) * step;
      const worldZ = (worldRow + row - 64) * step;
      paintCell(ground, cell, normal[cell * 3 + 1]!, patch, worldX, worldZ, inks, colour, cover);
    }
  }

  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(position, 3));
  geometry.setAttribute("normal", new BufferAttribute(normal, 3));
  geometry.setAttribute("color", new BufferAttribute(colour, 4));
  geometry.setAttribute("cover", new BufferAttribute(cover, 4));
  return geometry;
}

type Inks = Readonly<Record<keyof RegionPalette, Color>>;

/** Made once for a window: each of its 16,641 cells mixes nine of them. */
function inksOf(palette: RegionPalette): Inks {
  return Object.fromEntries(Object.entries(palette).map(([name, hex]) => [name, new Color(hex)])) as Inks;
}

/** Metres above the sea between which meadows turn to scree. */
const SCREE_M = [44, 84] as const;
/**
 * The range may also run downwards: between(0.845, [0.93, 0.76]) is 0.5, and smaller values give
 * more. Its two ends must differ, or it divides by zero.
 */
const between = (value: number, [from, to]: readonly [number, number]) =>
  Math.min(1, Math.max(0, (value - from) / (to - from)));

/**
 * The colour of what grows here, and how much else covers it: sand with the colour, then path, rock, snow, and
 * lava above or standing water below zero. The shader draws the borders between them finer than the grid.
 */
function paintCell(
  ground: GroundWindow,
  cell: number,
  level: number,
  patch: number,
  worldX: number,
  worldZ: number,
  inks: Inks,
  colour: Float32Array,
  cover: Float32Array,
): void {
  const land = ground.factors(cell);
  const height = ground.heightM[cell]!;
  // `level` is the upward part of the normal, 1 on flat ground. Rock begins to show at a slope of
  // about 22 degrees and is full at about 41.
  const steep = between(level, [0.93, 0.76]);
  const scree = between(height, SCREE_M);
  // The order of the mixes matters: each later one covers a share of all before it, so marsh tints
  // the forest floor and a river tints both.
  INK.copy(inks.grass).lerp(inks.dryGrass, patch * 0.42);
  INK.lerp(inks.forest, Math.min(1, land.forest * 1.15) * 0.85);
  if (land.forest > WOOD - 0.1) {
    // Fallen leaves between the thickets of a wood.
    const wood = between(land.forest, [WOOD - 0.1, WOOD + 0.15]) * (1 - land.marsh);
    // The range runs downwards, so leaves lie where thickets are thin: at 0.52 there are none, at
    // 0.44 half, and from 0.36 down the full share of 0.62.
    INK.lerp(inks.litter, wood * between(thicketAt(worldX, worldZ), [0.52, 0.36]) * 0.62);
  }
  INK.lerp(inks.marsh, land.marsh * 0.8);
  INK.lerp(inks.rock, land.snow * 0.9);
  INK.lerp(inks.dryGrass, Math.max(scree * 0.5, land.route * 0.4));
  // multiplyScalar changes the colour it is called on. Without the copy in MIX, the shared ink
  // would get darker with every cell.
  INK.lerp(MIX.copy(inks.shallows).multiplyScalar(0.72), land.river * 0.55);
  if (height < -0.4) INK.lerp(inks.sand, 0.9);
  INK.toArray(colour, cell * 4);
  // Beach fades out over 15 m inland and between 1.4 and 3.2 m of height. At 7.5 m from the coast
  // and 2.3 m up it is 0.5 * 0.5 = 0.25.
  const byTheSea =
    Math.max(0, 1 - Math.max(0, land.coastM) / 15) * Math.max(0, 1 - Math.max(0, height - 1.4) / 1.8);
  // toArray has filled the first three numbers of the cell; the fourth carries the sand. The
  // steepest slopes keep a fifth of it.
  colour[cell * 4 + 3] = Math.max(land.sand * 0.95, byTheSea * (1 - land.rock * 0.6)) * (1 - steep * 0.8);
  cover[cell * 4] = land.route * (1 - land.snow * 0.5);
  // The strongest reason for bare stone wins. Adding them up would turn moderately steep scree
  // into solid rock.
  cover[cell * 4 + 1] = Math.max(steep, land.rock * 0.75, scree * (0.55 + patch * 0.2));
  cover[cell * 4 + 2] = land.snow * (1 - steep * 0.55);
  // Water stands only on nearly level ground: there is none from a slope of about 14 degrees, and
  // the full share below about 6. Ways stay dry.
  const wet = land.marsh * between(level, [0.97, 0.995]) * (1 - land.route);
  const standing = wet > 0 ? wet * waterAt(worldX, worldZ) : 0;
  // One number holds both: without lava, a wetness of 0.8 and water of 0.5 give -0.4. The shader
  // takes values above zero as heat and turns those below into pools, so the sign must be kept.
  cover[cell * 4 + 3] = land.clear || height < 0.3 ? land.lava : land.lava - standing;
}

/**
 * Scratch colours, used anew for each cell so that thousands of objects need not be made. Nothing
 * may hold on to them after paintCell returns.
 */
const INK = new Color();
const MIX = new Color();

/**
 * Callers get the same array for the same width, so none of them may change it. 16 bits are
 * enough, as the highest of the 16,641 points has the number 16,640.
 */
const indexes = new Map<number, Uint16Array>();

/**
 * Two triangles per cell, split from the south-west to the north-east corner as `GroundWindow.heightAt` has them.
 * `wide` takes so many cells to a side for one.
 */
export function gridIndex(wide = 1): Uint16Array {
  let index = indexes.get(wide);
  if (index) return index;
  // `wide` has to divide 128, the number of cells to a side. A width of 1 gives 98,304 indexes and
  // 2 gives 24,576; with any other width the last squares would reach past the grid.
  index = new Uint16Array(((GRID - 1) / wide) ** 2 * 6);
  const down = wide * GRID;
  for (let row = 0, at = 0; row < GRID - 1; row += wide) {
    for (let column = 0; column < GRID - 1; column += wide) {
      const a = row * GRID + column;
      // The first cell gives 0, 129, 1 and 1, 129, 130. Both triangles run counter-clockwise seen
      // from above; the other way round, three would take them for back sides and not draw them.
      index.set([a, a + down, a + wide, a + wide, a + down, a + down + wide], at);
      at += 6;
    }
  }
  indexes.set(wide, index);
  return index;
}

/**
 * The air's uniforms are taken over by reference, so a value set there reaches every ground
 * material. The defines compile fire, pools and the finest grain only into shaders that need them.
 * #ifdef asks just whether a name is there, so a define of 0 would switch its part on as well.
 */
export function groundMaterial(ground: GroundWindow, fine: boolean): ShaderMaterial {
  const palette = paletteOf(ground.header.region);
  return new ShaderMaterial({
    uniforms: {
      ...air,
      noise: { value: noiseTexture() },
      sandColour: { value: new Color(palette.sand) },
      pathColour: { value: new Color(palette.path) },
      rockColour: { value: new Color(palette.rock) },
      grainOffset: { value: grainOffset(ground) },
    },
    defines: {
      ...(fine && { FINE: 1 }),
      ...(ground.isFiery && { FIERY: 1 }),
      ...(ground.isMarshy && { MARSHY: 1 }),
    },
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
  });
}

/** Metres to add so that the grain stays where it is in the world when the window moves. */
export function grainOffset(ground: GroundWindow): Vector2 {
  // The noise is read at 64, 8 and 2 m to a repeat, so whole spans of 64 m can be dropped: an
  // origin 100 m out gives 36. This keeps the numbers small enough for the shader's precision.
  return new Vector2((ground.header.originWX / 16) % 64, (ground.header.originWY / 16) % 64);
}

/**
 * Positions count as world positions and modelMatrix is left out, so moving or turning the group
 * would not move the land. `color` is declared here by hand; with vertexColors set on the
 * material, three would declare it a second time. The 0.2 added to the sun's angle lets slopes
 * turned slightly away from it still catch some light.
 */
const VERTEX = /* glsl */ `
${AIR_SHADER}
uniform sampler2D noise;
uniform vec2 grainOffset;
attribute vec4 color, cover;
varying vec4 growth, covered, haze;
varying vec3 ambient, sunny, place;
void main() {
  growth = color;
  covered = cover;
  place = position;
  ambient = mix(groundLight, skyLight, normal.y * 0.35 + 0.65);
  sunny = sunLight * (max(0.0, dot(normal, sunDirection) * 0.86 + 0.2) * sunThrough(noise, position.xz + grainOffset));
  vec3 fromEye = position - cameraPosition;
  haze = vec4(skyTowards(fromEye), hazeAt(fromEye));
  gl_Position = projectionMatrix * (viewMatrix * vec4(position, 1.0));
}
`;

/**
 * Grass, sand, ways, stone, snow and lava are laid in this order, then lit; pools and haze come
 * last, because they bring light of their own. `edge` is added to the covers before their
 * thresholds, which frays the borders: a sand of 0.48 is half mixed in where `edge` is 0, and gone
 * where it is -0.12. In shadeMap red darkens, green marks trodden or built ground and keeps pools
 * off it, and blue is the glow of lamps.
 */
const FRAGMENT = /* glsl */ `
uniform sampler2D noise, shadeMap;
uniform float lamps, seconds;
uniform vec3 sandColour, pathColour, rockColour, shadeArea;
#ifdef MARSHY
  uniform vec3 zenith, horizon;
#endif
uniform vec2 grainOffset;
varying vec4 growth, covered, haze;
varying vec3 ambient, sunny, place;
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
  // Grass lies in clumps: a light and a dark green with a soft border.
  float clump = smoothstep(0.36, 0.62, fine.g * 0.65 + broad.g * 0.35);
  vec3 base = growth.rgb * (0.82 + 0.2 * broad.r + 0.1 * clump + 0.2 * near);
  float sand = smoothstep(0.36, 0.6, growth.a + edge);
  base = mix(base, sandColour * (0.93 + 0.1 * fine.g + 0.1 * near), sand);
  // Old ways are half overgrown.
  float path = max(0.8 * smoothstep(0.5, 0.72, covered.x * 0.56 + edge), shade.g * smoothstep(0.2, 0.5, shade.g + edge));
  base = mix(base, pathColour * (0.9 + 0.2 * fine.r + 0.14 * near), path * 0.85);
  if (covered.y + covered.z > 0.05) {
    // Layers of stone, bent a little, and broken by cracks.
    float layer = abs(fract(place.y * 0.27 + broad.r * 1.4) * 2.0 - 1.0);
    float crack = max(0.0, 1.0 - 20.0 * abs(fine.g - 0.47)) + max(0.0, 1.0 - 16.0 * abs(broad.g - 0.5));
    vec3 stone = rockColour * (0.74 + 0.16 * layer + 0.3 * fine.g + 0.14 * near - 0.2 * crack);
    base = mix(base, stone, smoothstep(0.36, 0.56, covered.y + edge * 0.7));
    // The wind lays snow in long waves, blue on their lee side.
    // Whole waves to the 64 m of the noise, so that none jumps when the window moves.
    // No brighter than this: at noon the sun would drown all form in white.
    vec2 waves = abs(fract(vec2(
      dot(spot, vec2(6.0, 4.0)) / 64.0 + broad.r * 1.5,
      dot(spot, vec2(26.0, 18.0)) / 64.0 + broad.r * 6.0 + fine.r * 0.8
    )) * 2.0 - 1.0);
    float wave = 0.2 + 0.6 * waves.x + 0.45 * (waves.y - 0.5) * (1.0 - haze.a);
    vec3 snow = mix(vec3(0.55, 0.635, 0.77), vec3(0.755, 0.78, 0.82), smoothstep(0.1, 0.6, wave)) * (0.94 + 0.12 * fine.g + 0.08 * near);
    // Moonlight is blue enough by itself.
    snow *= mix(vec3(1.0), vec3(1.12, 1.02, 0.87), lamps);
    base = mix(base, snow, smoothstep(0.4, 0.56, covered.z + edge * 0.7));
  }
  base *= 1.0 - 0.26 * smoothstep(0.42, 0.04, place.y + edge * 0.3) * max(sand, 0.4);

  vec3 glow = base * vec3(1.0, 0.66, 0.32) * (shade.b * (1.25 - 0.6 * shade.b) * lamps);
  #ifdef FIERY
  if (covered.w > 0.02) {
    // A dark crust over the fire, which shows through its seams, and here and there lies open.
    float heat = smoothstep(0.05, 0.6, covered.w + edge * 0.3);
    float seam = max(smoothstep(0.45, 0.95, broad.b), 0.7 * smoothstep(0.5, 1.0, fine.b) * broad.r);
    float open = smoothstep(0.6, 0.74, broad.r) * smoothstep(0.6, 0.95, covered.w);
    float fire = clamp(max(seam * heat, open), 0.0, 1.0) * (0.86 + 0.14 * sin(seconds * 0.9 + broad.r * 20.0));
    base = mix(base, vec3(0.2, 0.17, 0.17) * (0.7 + 0.5 * fine.g), heat);
    glow = mix(glow, mix(vec3(0.85, 0.16, 0.03), vec3(1.0, 0.78, 0.3), fire * fire), fire);
  }
  #endif

  float dark = clamp(shade.r * 2.4 - 0.95, 0.0, 1.0);
  float dim = min(shade.r, 0.35) * 0.8;
  vec3 lit = base * (ambient * (1.0 - dim) + sunny * (1.0 - max(dark * 0.7, dim))) + glow;
  #ifdef MARSHY
  // Where people have built, the ground is dry.
  float wet = max(0.0, -covered.w) * (1.0 - smoothstep(0.05, 0.25, shade.g));
  if (wet > 0.0) {
    // Dark pools that mirror the sky, in a ring of mud.
    float low = (broad.r + 0.1 * (fine.r - 0.5)) * wet;
    lit *= 1.0 - 0.45 * smoothstep(${POOL - 0.08}, ${POOL}, low);
    float pool = smoothstep(${POOL}, ${POOL + 0.02}, low);
    vec3 look = normalize(place - cameraPosition);
    float graze = 1.0 + look.y + 0.08 * (texture2D(noise, spot / 5.0 + seconds * 0.02).g - 0.5);
    // At night they hold the last light: a black pool looks like a hole.
    vec3 sky = mix(zenith, horizon, max(graze * graze * graze, lamps * 0.9));
    lit = mix(lit, mix(vec3(0.17, 0.2, 0.13) * (ambient + sunny), sky, 0.14 + 0.8 * graze * graze) * (1.0 - dim), pool);
  }
  #endif
  gl_FragColor = vec4(mix(lit, haze.rgb, haze.a), 1.0);
}
`;
