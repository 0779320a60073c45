/*
 * Checks an upload in stages and rebuilds it from the chunks worth keeping. Size and opening bytes
 * are judged first, then one pass walks the chunks, verifies each and collects views of those to
 * keep. Only after the whole file has passed are the views copied into a new array, over which the
 * digest is taken. Failures come back as values with a code and a sentence, and the first one
 * found ends the check.
 */
import { textureContentDigest } from "./digest";
import { STUDIO_LIMITS } from "./limits";

/**
 * The only way for a picture into a design: a static PNG of modest size. What comes out holds only what is needed to
 * show it, so that no text, profile or other trace of its maker travels along.
 */

export type PngRefusalCode =
  "EMPTY" | "TOO_LARGE" | "DISGUISED" | "NOT_PNG" | "MALFORMED" | "ANIMATED" | "DIMENSIONS";

export interface PngRefusal {
  ok: false;
  code: PngRefusalCode;
  /** For the creator. */
  error: string;
}

export interface SanitizedPng {
  ok: true;
  width: number;
  height: number;
  decodedPixels: number;
  /** The length of the sanitised copy. */
  bytes: number;
  /**
   * Backed by a buffer of its own, so later writes to the upload do not reach it.
   */
  sanitizedBytes: Uint8Array<ArrayBuffer>;
}

export interface AcceptedPng extends SanitizedPng {
  /** Of the sanitised copy: `textureContentDigest`, whatever the name says. */
  sha256Hex: string;
}

/**
 * Test `ok` first; it tells the compiler which of the two shapes is there.
 */
export type PngCheckResult = PngRefusal | AcceptedPng;

const SIGNATURE = [137, 80, 78, 71, 13, 10, 26, 10];
/** The signature and an IHDR chunk. */
const SHORTEST = 33;
/** Length, type and CRC. */
const CHUNK_FRAME = 12;
/**
 * Chunks of other types must still pass the length and checksum tests before they are left out.
 */
const KEPT_CHUNKS = new Set(["IHDR", "PLTE", "tRNS", "IDAT", "IEND"]);
const ANIMATION_CHUNKS = new Set(["acTL", "fcTL", "fdAT"]);

/** What other files begin with. */
const DISGUISES = [
  { starts: [0x7f, 0x45, 0x4c, 0x46], error: "Executable ELF binary is rejected." },
  { starts: [0x4d, 0x5a], error: "Executable binary (MZ/PE) is rejected." },
  { starts: [0x50, 0x4b, 0x03, 0x04], error: "Archive payload (ZIP) is rejected." },
  { starts: [0x47, 0x49, 0x46], error: "GIF image is rejected; upload a static PNG." },
  { starts: [0xff, 0xd8, 0xff], error: "JPEG image is rejected; upload a static PNG." },
  { starts: [0x23, 0x21], error: "Executable script payload is rejected." },
];
/**
 * In lower case, because the text is lowered before it is compared.
 */
const MARKUP = ["<svg", "<?xml", "<!doctype", "<html", "<script"];

/**
 * Entry n is the remainder for the single byte n, worked out bit by bit with the reflected CRC-32
 * polynomial, so that `crc32` needs one lookup per byte.
 */
const CRC_TABLE = Uint32Array.from({ length: 256 }, (_, byte) => {
  let value = byte;
  for (let bit = 0; bit < 8; bit++) value = value & 1 ? 0xedb88320 ^ (value >>> 1) : value >>> 1;
  return value;
});

export function validateStudioPng(file: Uint8Array | null | undefined): PngCheckResult {
  const checked = sanitizeStudioPng(file);
  return checked.ok ? { ...checked, sha256Hex: textureContentDigest(checked.sanitizedBytes) } : checked;
}

/** The same without the digest, which takes longer than all the rest. */
export function sanitizeStudioPng(file: Uint8Array | null | undefined): PngRefusal | SanitizedPng {
  // Covers null, undefined and a length of zero alike.
  if (!file?.length) return refuse("EMPTY", "Texture file is empty.");
  const { maxFileBytes, maxWidth, maxHeight, maxDecodedPixels } = STUDIO_LIMITS;
  if (file.length > maxFileBytes) {
    return refuse("TOO_LARGE", `PNG exceeds the 2 MiB (${maxFileBytes} bytes) limit.`);
  }
  // Comes before the length and signature tests, so that a four-byte "MZ.." is named as a program
  // and not merely as too small.
  const disguise = sniffDisguisedPayload(file);
  if (disguise) return refuse("DISGUISED", disguise);
  if (file.length < SHORTEST) return refuse("NOT_PNG", "File is too small to be a valid static PNG.");
  if (!startsWith(file, SIGNATURE)) return refuse("NOT_PNG", "File does not have a valid PNG signature.");

  const kept: Uint8Array[] = [];
  let [width, height, offset] = [0, 0, SIGNATURE.length];
  let [hasPixels, hasEnd] = [false, false];
  // `offset` stands at the start of a chunk on every round. The walk stops after IEND, even when
  // bytes remain.
  while (offset < file.length && !hasEnd) {
    const left = file.length - offset;
    if (left < CHUNK_FRAME) return refuse("MALFORMED", "Truncated PNG chunk header.");
    const length = readUint32(file, offset);
    const type = chunkType(file, offset + 4);
    // Keeps all later reads inside the file. With 20 bytes left, a chunk may claim 8 of data at
    // most; a claim of 4294967295 ends here.
    if (length > left - CHUNK_FRAME) {
      return refuse("MALFORMED", `Malformed or truncated PNG chunk "${type}".`);
    }
    // Ahead of the checksum and header tests, so an animation is named as such even when it is
    // damaged as well.
    if (ANIMATION_CHUNKS.has(type)) {
      return refuse("ANIMATED", "Animated PNG (APNG) is not permitted; upload a static PNG.");
    }
    const crcAt = offset + 8 + length;
    // The checksum covers type and data but not the length field, hence the start at `offset + 4`.
    if (readUint32(file, crcAt) !== crc32(file, offset + 4, crcAt)) {
      return refuse("MALFORMED", `PNG CRC mismatch in chunk "${type}".`);
    }
    // True for the first chunk alone, since each one moves `offset` on by at least 12.
    if (offset === SIGNATURE.length) {
      if (type !== "IHDR" || length !== 13) {
        return refuse("MALFORMED", "PNG must begin with a valid 13-byte IHDR chunk.");
      }
      width = readUint32(file, offset + 8);
      height = readUint32(file, offset + 12);
      if (width < 1 || height < 1 || width > maxWidth || height > maxHeight) {
        const error = `PNG dimensions ${width}x${height} exceed the ${maxWidth}x${maxHeight} maximum.`;
        return refuse("DIMENSIONS", error);
      }
      if (width * height > maxDecodedPixels) {
        return refuse("DIMENSIONS", `PNG decoded pixel count (${width * height}) exceeds 1,048,576.`);
      }
    }
    hasPixels ||= type === "IDAT";
    hasEnd = type === "IEND";
    // A view, not a copy: length, type, data and checksum are carried over unchanged, so no
    // checksum has to be computed anew.
    if (KEPT_CHUNKS.has(type)) kept.push(file.subarray(offset, crcAt + 4));
    offset = crcAt + 4;
  }
  if (!hasPixels || !hasEnd) {
    return refuse("MALFORMED", "PNG is missing required IHDR, IDAT, or IEND chunks.");
  }
  // `offset` now lies just behind IEND, so anything short of the file's length means extra bytes.
  if (offset < file.length) return refuse("DISGUISED", "Trailing bytes after PNG IEND are not permitted.");

  const sanitizedBytes = joined(file.subarray(0, SIGNATURE.length), ...kept);
  return {
    ok: true,
    width,
    height,
    decodedPixels: width * height,
    bytes: sanitizedBytes.length,
    sanitizedBytes,
  };
}

/** The sentence for a file that is really something else. */
export function sniffDisguisedPayload(file: Uint8Array): string | undefined {
  // The longest of these marks has four bytes; shorter files skip this comparison and go on to the
  // markup test.
  const disguise = file.length >= 4 && DISGUISES.find(({ starts }) => startsWith(file, starts));
  if (disguise) return disguise.error;
  // Trimming takes a byte-order mark along.
  const text = new TextDecoder("utf-8", { ignoreBOM: true }).decode(file.subarray(0, 256));
  // `ignoreBOM: true` leaves the mark in the text, and `trimStart` counts U+FEFF as white space,
  // so a tag behind mark and blanks comes to the front.
  const start = text.trimStart().toLowerCase();
  return MARKUP.some((tag) => start.startsWith(tag))
    ? "Markup or script content (SVG/HTML/JS) is rejected; upload a static PNG."
    : undefined;
}

/**
 * `end` is exclusive. The register starts with all bits set and is inverted at the end, as PNG
 * prescribes; `>>> 0` makes the result comparable with `readUint32`.
 */
export function crc32(bytes: Uint8Array, start = 0, end = bytes.length): number {
  let register = 0xffff_ffff;
  for (let index = start; index < end; index++) {
    register = CRC_TABLE[(register ^ bytes[index]) & 0xff] ^ (register >>> 8);
  }
  return ~register >>> 0;
}

function refuse(code: PngRefusalCode, error: string): PngRefusal {
  return { ok: false, code, error };
}

function startsWith(file: Uint8Array, starts: readonly number[]): boolean {
  // A file shorter than the mark yields undefined at the missing places and does not match.
  return starts.every((byte, index) => file[index] === byte);
}

function readUint32(bytes: Uint8Array, at: number): number {
  // A first byte of 128 or more makes the shifted sum negative; `>>> 0` turns it back into a
  // number from 0 to 4294967295.
  return ((bytes[at] << 24) | (bytes[at + 1] << 16) | (bytes[at + 2] << 8) | bytes[at + 3]) >>> 0;
}

function chunkType(bytes: Uint8Array, at: number): string {
  // One character for each byte, so even a type that is not text can be compared and quoted.
  return String.fromCharCode(...bytes.subarray(at, at + 4));
}

/**
 * Allocates the full length once and copies the parts in the order given, which keeps the
 * signature first and the chunks in file order.
 */
function joined(...parts: Uint8Array[]): Uint8Array<ArrayBuffer> {
  const whole = new Uint8Array(parts.reduce((sum, part) => sum + part.length, 0));
  let offset = 0;
  for (const part of parts) {
    whole.set(part, offset);
    offset += part.length;
  }
  return whole;
}
