import { MAZE_FOG } from "./cells";

/**
 * How a player's view of a labyrinth travels: base64 of a byte a cell, row after row, the fog in the upper half and the
 * tile in the lower. An unexplored cell is 0 and so reads as rock.
 */

export interface CellMask {
  fog: Uint8Array;
  tiles: Uint8Array;
}

export function encodeCellMask(
  { cells }: { cells: ArrayLike<number> },
  fog: ArrayLike<number | undefined>,
): string {
  const bytes = Uint8Array.from(cells, (tile, index) => {
    const level = fog[index] ?? MAZE_FOG.UNEXPLORED;
    return level === MAZE_FOG.UNEXPLORED ? 0 : ((level & 15) << 4) | (tile & 15);
  });
  return encodeBase64(bytes);
}

export function decodeCellMask(text: string | null | undefined, cellCount: number): CellMask {
  const bytes = decodeBase64Bytes(text, cellCount);
  return { fog: bytes.map((byte) => byte >> 4), tiles: bytes.map((byte) => byte & 15) };
}

const ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

export function encodeBase64(bytes: Uint8Array): string {
  let text = "";
  for (let at = 0; at < bytes.length; at += 3) {
    const group = (bytes[at] << 16) | ((bytes[at + 1] ?? 0) << 8) | (bytes[at + 2] ?? 0);
    text += ALPHABET[group >> 18] + ALPHABET[(group >> 12) & 63];
    text += at + 1 < bytes.length ? ALPHABET[(group >> 6) & 63] : "=";
    text += at + 2 < bytes.length ? ALPHABET[group & 63] : "=";
  }
  return text;
}

/** Exactly as many bytes as asked for. What the text does not give, or what follows a broken group, stays 0. */
export function decodeBase64Bytes(text: string | null | undefined, length: number): Uint8Array {
  const bytes = new Uint8Array(length);
  if (!text) return bytes;
  for (let at = 0, next = 0; at < text.length && next < length; at += 4) {
    const [a, b, c, d] = [0, 1, 2, 3].map((offset) => sextetOf(text[at + offset]));
    if (a < 0 || b < 0) break;
    const group = [(a << 2) | (b >> 4)];
    if (c >= 0) group.push(((b & 15) << 4) | (c >> 2));
    if (c >= 0 && d >= 0) group.push(((c & 3) << 6) | d);
    bytes.set(group.slice(0, length - next), next);
    next += group.length;
  }
  return bytes;
}

function sextetOf(character: string | undefined): number {
  return character ? ALPHABET.indexOf(character) : -1;
}
