/*
 * Draws a sheet of small pictures for each character preset and writes it as a PNG, with a row for
 * each facing and a column for each frame of movement. For each cell, posed works out a matrix per
 * bone, picture moves the figure's points by those matrices and projects them, and fillTriangle
 * paints the triangles with a depth test. The large picture is then scaled down into its cell.
 * Everything runs when the module is loaded, and the figure is built once per preset and shared by
 * its 24 cells.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { CHARACTER_PRESETS } from "@brindova/content/characters";
import { createCanvas, ImageData } from "@napi-rs/canvas";
import { Euler, Matrix4, Quaternion, Vector3 } from "three";
import { MOVEMENTS, type MovementName } from "../../standins/renderer/src/people/poses";
import { type PresetFigure, presetFigure } from "./presets";
import { BONE_NAMES, BONES, type BoneName } from "./skeleton";

const CELL = 128;
/** Each picture is drawn this much larger and then scaled down, which gives it soft edges. */
const FINE = 4;
const SIZE = CELL * FINE;
/**
 * Without the body scale, a height of 1.8 m takes about 112 of a cell's 128 pixels.
 */
const PIXELS_PER_M = 62 * FINE;
/**
 * Leaves 7 pixels of the cell below the feet. What reaches past the edge of the picture is cut
 * off.
 */
const FEET_Y = 121 * FINE;
/** The eye looks a little from above. */
const TILT = 0.2;
/**
 * Fixed to the eye, not to the body: normals are turned before they meet it, so light comes from
 * the upper left in each facing.
 */
const LIGHT = new Vector3(-0.42, 0.62, 0.78).normalize();

/** Rows: south, east, north, west. */
const FACINGS = [0, Math.PI / 2, Math.PI, -Math.PI / 2];
/** Columns: standing, four steps, acting. */
const FRAMES: readonly (readonly [MovementName, number])[] = [
  ["idle", 0],
  ["walk", 0.25 * Math.PI],
  ["walk", 0.75 * Math.PI],
  ["walk", 1.25 * Math.PI],
  ["walk", 1.75 * Math.PI],
  ["operate", 0.6],
];

/** Where each bone has carried the points that it holds. */
function posed(movement: MovementName, phase: number): Matrix4[] {
  const { turns, hips } = MOVEMENTS[movement](phase);
  // Filled as the loop goes, so a parent has to come before its children in BONE_NAMES, which
  // follows the order of the keys in BONES.
  const places = new Map<string, Matrix4>();
  return BONE_NAMES.map((name) => {
    const { parent, at } = BONES[name];
    const from = parent ? BONES[parent as BoneName].at : [0, 0, 0];
    // The way from the parent's joint to this one; LowerArm_L lies 0.055 out and 0.27 below
    // UpperArm_L. Only the root, which has no parent, takes the movement's shift of the hips.
    const off = at.map((value, axis) => value - from[axis]! + (parent ? 0 : hips[axis]!));
    const [x, y, z] = turns[name] ?? [0, 0, 0];
    const turn = new Quaternion().setFromEuler(new Euler(x, y, z, "YXZ"));
    const place = new Matrix4().compose(new Vector3(off[0], off[1], off[2]), turn, new Vector3(1, 1, 1));
    if (parent) place.premultiply(places.get(parent)!);
    places.set(name, place);
    // Points are stored where they lie in the unturned body, so the joint's own place is taken off
    // first and `place` then carries them to the pose. With no turns and no shift the result
    // changes nothing. The clone is needed because multiply alters its matrix, and the children
    // still read `place`.
    return place.clone().multiply(new Matrix4().makeTranslation(-at[0]!, -at[1]!, -at[2]!));
  });
}

function picture(
  figure: PresetFigure,
  facing: number,
  [movement, phase]: (typeof FRAMES)[number],
): ImageData {
  const image = new ImageData(SIZE, SIZE);
  // Greater z is nearer to the eye, so each pixel starts far behind any body.
  const nearest = new Float32Array(SIZE * SIZE).fill(-1e9);
  const bones = posed(movement, phase);
  // The rightmost matrix acts first: the body is scaled along its own axes, then turned to its
  // facing, then tilted.
  const turn = new Matrix4().makeRotationX(TILT).multiply(new Matrix4().makeRotationY(facing));
  turn.multiply(new Matrix4().makeScale(figure.scaleXZ, figure.scaleY, figure.scaleXZ));
  const held = new Vector3();
  for (const { position, normal, colour, joints, weights, index } of figure.parts) {
    const points: number[] = [];
    const lights: number[] = [];
    for (let point = 0; point < position.length / 3; point++) {
      const at = new Vector3();
      const facingOut = new Vector3();
      // Up to four bones hold a point, and each adds its result by its share. The shares must add
      // up to 1, or the point is drawn towards the origin. `joints` counts in the order of
      // BONE_NAMES.
      for (let part = 0; part < 4; part++) {
        const share = weights[point * 4 + part]!;
        if (share === 0) continue;
        const bone = bones[joints[point * 4 + part]!]!;
        at.addScaledVector(held.fromArray(position, point * 3).applyMatrix4(bone), share);
        facingOut.addScaledVector(held.fromArray(normal, point * 3).transformDirection(bone), share);
      }
      at.applyMatrix4(turn);
      facingOut.transformDirection(turn);
      // There is no perspective. Rows of the image count downwards, hence the minus: x = 0.1 and y
      // = 1 land at 280.8 and 236.
      points.push(SIZE / 2 + at.x * PIXELS_PER_M, FEET_Y - at.y * PIXELS_PER_M, at.z);
      // Ranges from 0.54 for a surface facing straight down to about 1.15 for one facing the
      // light.
      lights.push(0.66 + 0.12 * facingOut.y + 0.42 * Math.max(0, facingOut.dot(LIGHT)));
    }
    for (let corner = 0; corner < index.length; corner += 3) {
      fillTriangle(image.data, nearest, points, lights, colour, [
        index[corner]!,
        index[corner + 1]!,
        index[corner + 2]!,
      ]);
    }
  }
  return image;
}

function fillTriangle(
  data: Uint8ClampedArray,
  nearest: Float32Array,
  points: readonly number[],
  lights: readonly number[],
  colour: readonly number[],
  [a, b, c]: readonly [number, number, number],
): void {
  const [ax, ay, bx, by, cx, cy] = [a, b, c].flatMap((point) => [
    points[point * 3]!,
    points[point * 3 + 1]!,
  ]) as [number, number, number, number, number, number];
  // Twice the signed area. With y counting downwards a front face comes out negative: corners (0,
  // 0), (0, 10), (10, 0) give -100. An area of 0 is turned away as well, which keeps the divisions
  // below from dividing by zero.
  const area = (bx - ax) * (cy - ay) - (cx - ax) * (by - ay);
  // Seen from behind.
  if (area >= 0) return;
  const [left, right] = [
    Math.max(0, Math.floor(Math.min(ax, bx, cx))),
    Math.min(SIZE - 1, Math.ceil(Math.max(ax, bx, cx))),
  ];
  const [top, foot] = [
    Math.max(0, Math.floor(Math.min(ay, by, cy))),
    Math.min(SIZE - 1, Math.ceil(Math.max(ay, by, cy))),
  ];
  for (let y = top; y <= foot; y++) {
    for (let x = left; x <= right; x++) {
      // The shares of the three corners in this pixel, which add up to 1; a negative one means
      // that the pixel lies outside. In the triangle above, (2, 2) gives 0.2 for b, 0.2 for c and
      // 0.6 for a.
      const toB = ((x - ax) * (cy - ay) - (cx - ax) * (y - ay)) / area;
      const toC = ((bx - ax) * (y - ay) - (x - ax) * (by - ay)) / area;
      const toA = 1 - toB - toC;
      if (toA < 0 || toB < 0 || toC < 0) continue;
      const depth = points[a * 3 + 2]! * toA + points[b * 3 + 2]! * toB + points[c * 3 + 2]! * toC;
      const pixel = y * SIZE + x;
      // On equal depth the surface drawn first stays.
      if (depth <= nearest[pixel]!) continue;
      nearest[pixel] = depth;
      const light = (lights[a]! * toA + lights[b]! * toB + lights[c]! * toC) * 255;
      // Light above 1 can push a value past 255; the clamped array holds it there instead of
      // wrapping round.
      for (let part = 0; part < 3; part++) data[pixel * 4 + part] = colour[a * 3 + part]! * light;
      data[pixel * 4 + 3] = 255;
    }
  }
}

const folder = resolve(import.meta.dirname, "../../main/public/characters");
mkdirSync(folder, { recursive: true });
for (const { id } of CHARACTER_PRESETS) {
  const figure = presetFigure(id);
  const sheet = createCanvas(CELL * FRAMES.length, CELL * FACINGS.length);
  const pen = sheet.getContext("2d");
  pen.imageSmoothingQuality = "high";
  const large = createCanvas(SIZE, SIZE);
  FACINGS.forEach((facing, row) => {
    FRAMES.forEach((frame, column) => {
      // putImageData replaces every pixel, the empty ones too, so nothing of the last frame is
      // left and the canvas can be reused.
      large.getContext("2d").putImageData(picture(figure, facing, frame), 0, 0);
      pen.drawImage(large, column * CELL, row * CELL, CELL, CELL);
    });
  });
  const bytes = sheet.toBuffer("image/png");
  writeFileSync(join(folder, `${id}-v1.png`), bytes);
  console.log(`${id}: ${Math.round(bytes.length / 1024)} KB`);
}
