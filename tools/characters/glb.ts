/*
 * Turns meshes and animation clips into the bytes of one binary glTF file. `writeGlb` builds the
 * JSON description while handing each array to a `Parts`, which lays the bytes end to end and
 * returns the index by which the JSON refers to them. `pack` then joins the JSON and the bytes.
 * Nodes, joints and animation targets all number the bones by their place in `BONE_NAMES`, the
 * same list that the flesh uses for its joints.
 */
import type { Flesh } from "./Flesh";
import { BONE_NAMES, BONES, type BoneName } from "./skeleton";

export interface FigureMesh {
  name: string;
  material: string;
  flesh: Flesh;
}

export interface Clip {
  name: string;
  /** Seconds of each key; the last one closes the loop. */
  times: readonly number[];
  turns: Partial<Record<BoneName, readonly (readonly [number, number, number, number])[]>>;
  hips: readonly (readonly [number, number, number])[];
}

/**
 * glTF's codes for component types. Nothing checks them against the data, so each call must pair a
 * code with the matching kind of array.
 */
const FLOAT = 5126;
const BYTE = 5121;
const SHORT = 5123;

/** Writes meshes on the shared skeleton, and clips for it, as one binary glTF file. */
export function writeGlb(meshes: readonly FigureMesh[], clips: readonly Clip[] = []): Uint8Array {
  const parts = new Parts();
  // `BONES` holds positions in model space, while a glTF node is placed relative to its parent: a
  // parent at height 1.0 and a child at 1.3 would give 0.3.
  const boneNodes = BONE_NAMES.map((name) => {
    const { parent, at } = BONES[name];
    const from = parent ? BONES[parent as BoneName].at : [0, 0, 0];
    const children = BONE_NAMES.flatMap((child, index) => (BONES[child].parent === name ? [index] : []));
    return {
      name,
      translation: at.map((value, axis) => round(value - from[axis]!)),
      ...(children.length > 0 && { children }),
    };
  });
  const materials = [...new Set(meshes.map((mesh) => mesh.material))];
  const meshNodes = meshes.map(({ name }, mesh) => ({ name, mesh, skin: 0 }));
  // The nodes are bones, then meshes, then the figure, so the figure's index is the sum of both
  // counts. Of the bones only node 0 hangs directly below it, so the first bone has to be the root
  // of the others.
  const root = boneNodes.length + meshNodes.length;
  const nodes = [
    ...boneNodes,
    ...meshNodes,
    { name: "Figure", children: [0, ...meshNodes.map((_, index) => boneNodes.length + index)] },
  ];
  // Bones have no rotation at rest, so the inverse bind matrix is just a shift by minus the
  // position. glTF stores matrices by column, which puts the shift last.
  const inverse = BONE_NAMES.flatMap((name) => {
    const [x, y, z] = BONES[name].at;
    return [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -x!, -y!, -z!, 1];
  });
  // `describe` is spread last because the total length is final only after every `add`. Indices
  // are 16 bits wide, so a mesh may have at most 65535 points.
  const gltf = {
    asset: { version: "2.0", generator: "tools/characters" },
    scene: 0,
    scenes: [{ nodes: [root] }],
    nodes,
    ...(meshes.length > 0 && {
      meshes: meshes.map(({ name, material, flesh }) => ({
        name,
        primitives: [
          {
            material: materials.indexOf(material),
            indices: parts.add(new Uint16Array(flesh.index), SHORT, "SCALAR"),
            attributes: {
              POSITION: parts.add(new Float32Array(flesh.position.map(round)), FLOAT, "VEC3", true),
              NORMAL: parts.add(new Float32Array(flesh.normal), FLOAT, "VEC3"),
              COLOR_0: parts.add(colours(flesh), SHORT, "VEC4", false, true),
              JOINTS_0: parts.add(new Uint8Array(flesh.joints), BYTE, "VEC4"),
              WEIGHTS_0: parts.add(weights(flesh), BYTE, "VEC4", false, true),
            },
          },
        ],
      })),
      materials: materials.map((name) => ({
        name,
        pbrMetallicRoughness: { metallicFactor: 0, roughnessFactor: 0.8 },
      })),
      skins: [
        {
          joints: BONE_NAMES.map((_, index) => index),
          skeleton: 0,
          inverseBindMatrices: parts.add(new Float32Array(inverse), FLOAT, "MAT4"),
        },
      ],
    }),
    ...(clips.length > 0 && { animations: clips.map((clip) => animation(clip, parts)) }),
    ...parts.describe(),
  };
  return pack(JSON.stringify(gltf), parts.bytes());
}

function animation(clip: Clip, parts: Parts): object {
  // The tracks share these times, so each needs one value per key. glTF demands bounds for
  // animation times.
  const input = parts.add(new Float32Array(clip.times), FLOAT, "SCALAR", true);
  const samplers: object[] = [];
  const channels: object[] = [];
  const track = (bone: BoneName, path: string, values: number[], type: string) => {
    const output = parts.add(new Float32Array(values), FLOAT, type);
    channels.push({ sampler: samplers.length, target: { node: BONE_NAMES.indexOf(bone), path } });
    samplers.push({ input, output, interpolation: "LINEAR" });
  };
  for (const [bone, turns] of Object.entries(clip.turns))
    track(bone as BoneName, "rotation", turns.flat(), "VEC4");
  track("Hips", "translation", clip.hips.flat(), "VEC3");
  return { name: clip.name, samplers, channels };
}

/** glTF keeps colours in linear light. */
function colours({ colour }: Flesh): Uint16Array {
  const out: number[] = [];
  for (let at = 0; at < colour.length; at += 3) {
    for (let part = 0; part < 3; part++) {
      // A value of 128/255, for example, becomes about 0.216 of the full range.
      const seen = colour[at + part]!;
      out.push(Math.round((seen <= 0.04045 ? seen / 12.92 : ((seen + 0.055) / 1.055) ** 2.4) * 65535));
    }
    out.push(65535);
  }
  return new Uint16Array(out);
}

/** Bytes that add up to 255 for every point. */
function weights({ weights: shares }: Flesh): Uint8Array {
  const out = new Uint8Array(shares.length);
  // The first bone takes whatever rounding leaves over: two halves give 127 and 128. Its share has
  // to be large enough to absorb that difference.
  for (let at = 0; at < shares.length; at += 4) {
    for (let part = 1; part < 4; part++) out[at + part] = Math.round(shares[at + part]! * 255);
    out[at] = 255 - out[at + 1]! - out[at + 2]! - out[at + 3]!;
  }
  return out;
}

const round = (value: number) => Math.round(value * 10000) / 10000;

class Parts {
  readonly #pieces: Uint8Array[] = [];
  readonly #views: object[] = [];
  readonly #accessors: object[] = [];
  #length = 0;

  add(
    data: Float32Array | Uint16Array | Uint8Array,
    componentType: number,
    type: string,
    bounded = false,
    normalized = false,
  ): number {
    const width = { SCALAR: 1, VEC3: 3, VEC4: 4, MAT4: 16 }[type]!;
    // This is a view on the same memory, not a copy, so the data must not change before `bytes`
    // has run.
    const bytes = new Uint8Array(data.buffer, data.byteOffset, data.byteLength);
    this.#views.push({ buffer: 0, byteOffset: this.#length, byteLength: bytes.length });
    this.#pieces.push(bytes);
    // Each piece starts on a multiple of four bytes, as glTF wants for vertex data: 6 bytes get 2
    // of padding, 8 get none. The view's length leaves the padding out.
    const padding = (4 - (bytes.length % 4)) % 4;
    if (padding) this.#pieces.push(new Uint8Array(padding));
    this.#length += bytes.length + padding;
    // `pick` is wrapped because `reduce` also passes the index and the array, which would turn the
    // result of `Math.min` into NaN. There is no start value, so empty data throws.
    const bounds = (pick: (...values: number[]) => number) =>
      Array.from({ length: width }, (_, part) =>
        [...data]
          .filter((_value, index) => index % width === part)
          .reduce((best, value) => pick(best, value)),
      );
    this.#accessors.push({
      bufferView: this.#views.length - 1,
      componentType,
      count: data.length / width,
      type,
      ...(normalized && { normalized }),
      ...(bounded && { min: bounds(Math.min), max: bounds(Math.max) }),
    });
    return this.#accessors.length - 1;
  }

  describe(): object {
    return { buffers: [{ byteLength: this.#length }], bufferViews: this.#views, accessors: this.#accessors };
  }

  bytes(): Uint8Array {
    const all = new Uint8Array(this.#length);
    let at = 0;
    for (const piece of this.#pieces) {
      all.set(piece, at);
      at += piece.length;
    }
    return all;
  }
}

function pack(json: string, binary: Uint8Array): Uint8Array {
  const text = new TextEncoder().encode(json);
  const textLength = Math.ceil(text.length / 4) * 4;
  const file = new Uint8Array(12 + 8 + textLength + 8 + binary.length);
  const view = new DataView(file.buffer);
  view.setUint32(0, 0x46546c67, true);
  view.setUint32(4, 2, true);
  view.setUint32(8, file.length, true);
  view.setUint32(12, textLength, true);
  view.setUint32(16, 0x4e4f534a, true);
  // The chunk is filled with spaces before the text is laid over it, so only the gap from rounding
  // up stays blank: 101 bytes of text take 104.
  file.fill(0x20, 20, 20 + textLength);
  file.set(text, 20);
  view.setUint32(20 + textLength, binary.length, true);
  view.setUint32(24 + textLength, 0x004e4942, true);
  file.set(binary, 28 + textLength);
  return file;
}
