/**
 * Runs over the same bytes eight times, each lane with its own seed and shift, and joins the eight
 * 32-bit results in lane order, so that reordering the seeds changes every fingerprint.
 */
const LANE_SEEDS = [
  0x811c9dc5, 0x9e3779b9, 0x85ebca6b, 0xc2b2ae35, 0x27d4eb2f, 0x165667b1, 0xd3a2646c, 0xfd7046c5,
] as const;

/** The fingerprint of a texture: 64 hexadecimal digits. It tells pictures apart and protects nothing. */
export function textureContentDigest(bytes: Uint8Array): string {
  return LANE_SEEDS.map((seed, lane) => hex32(laneDigest(bytes, seed, 31 * lane))).join("");
}

/**
 * `>>> 0` drops the sign that bitwise steps leave: -1 gives "ffffffff", 1 gives "00000001".
 */
export function hex32(value: number): string {
  return (value >>> 0).toString(16).padStart(8, "0");
}

function laneDigest(bytes: Uint8Array, seed: number, shift: number): number {
  let state = seed;
  for (let index = 0; index < bytes.length; index++) {
    state = Math.imul(state ^ ((bytes[index] + shift + index) & 0xff), 0x01000193);
  }
  // Mixes in the length, the only input that an empty file has besides the seed.
  state ^= bytes.length;
  state = Math.imul(state ^ (state >>> 16), 0x85ebca6b);
  state = Math.imul(state ^ (state >>> 13), 0xc2b2ae35);
  return state ^ (state >>> 16);
}
