/*
 * Builds small PNG files chunk by chunk and holds the gate to its exact answers. The helpers
 * compute real lengths and checksums, so a file is sound unless a row spoils it deliberately.
 * Accepted files are compared with the bytes that should remain, refused ones with both code and
 * sentence. Two fixed digests pin the fingerprint itself.
 */
import { expect, test } from "vitest";
import { textureContentDigest } from "./digest";
import { crc32, validateStudioPng } from "./png-gate";

const SIGNATURE = [137, 80, 78, 71, 13, 10, 26, 10];
const ascii = (text: string) => [...text].map((letter) => letter.charCodeAt(0));
/**
 * Highest byte first, as PNG stores its numbers: 1025 becomes 0, 0, 4, 1.
 */
const uint32 = (value: number) => [value >>> 24, (value >>> 16) & 255, (value >>> 8) & 255, value & 255];

/**
 * A `crcFault` of 1 flips the last bit of the checksum and leaves the rest of the chunk sound.
 */
function chunk(type: string, data: number[] = [], crcFault = 0): number[] {
  const body = [...ascii(type), ...data];
  return [...uint32(data.length), ...body, ...uint32(crc32(Uint8Array.from(body)) ^ crcFault)];
}

/**
 * After the two sides come bit depth 8, colour type 6 (RGBA) and three zeros, which makes the 13
 * bytes that the gate demands.
 */
const header = (width: number, height: number) =>
  chunk("IHDR", [...uint32(width), ...uint32(height), 8, 6, 0, 0, 0]);
/**
 * Not a real compressed stream. The gate checks the frame and checksum of pixel data but does not
 * unpack it.
 */
const PIXELS = chunk("IDAT", [1, 2, 3]);
const END = chunk("IEND");
const png = (...chunks: number[][]) => Uint8Array.from([...SIGNATURE, ...chunks.flat()]);

/** As long as a file may be, and longer. */
function filled(length: number): Uint8Array {
  // The bytes after the 48 that are set stay zero. The gate reads them as an empty chunk of type
  // "\0\0\0\0", whose stored checksum of 0 is wrong; this is how the file of the greatest length
  // gets past the size check and fails later.
  const file = new Uint8Array(length);
  file.set(png(header(1, 1), PIXELS));
  return file;
}

test("a picture passes byte for byte, as a copy of its own", () => {
  const file = png(header(1024, 1024), PIXELS, END);
  const result = validateStudioPng(file);
  expect(result).toEqual({
    ok: true,
    width: 1024,
    height: 1024,
    decodedPixels: 1_048_576,
    bytes: file.length,
    sanitizedBytes: file,
    sha256Hex: textureContentDigest(file),
  });
  // Equal content is not enough: the result must not share memory with the upload.
  expect(result.ok && result.sanitizedBytes.buffer).not.toBe(file.buffer);
});

test("what its maker's tools wrote beside the picture stays behind", () => {
  // Both notes have correct checksums, so they are dropped for their type and not refused.
  const chatty = png(header(4, 3), chunk("tEXt", ascii("Author\0Me")), chunk("eXIf", [1]), PIXELS, END);
  expect(validateStudioPng(chatty)).toMatchObject({ sanitizedBytes: png(header(4, 3), PIXELS, END) });
});

/**
 * Pushes the tag to byte 65, behind three bytes of mark, a line feed and a blank, still within the
 * 256 bytes that are searched.
 */
const sixty = " ".repeat(60);
// Several rows have more than one fault and so fix the order of the checks. The animation chunk
// stands where the header should and has a wrong checksum, yet the answer must be "ANIMATED". The
// changed note shows that chunks which would be dropped are verified as well.
test.each<[string, Uint8Array | undefined, string, string]>([
  ["nothing", undefined, "EMPTY", "Texture file is empty."],
  ["an empty file", png().slice(8), "EMPTY", "Texture file is empty."],
  ["a long file", filled(2_097_153), "TOO_LARGE", "PNG exceeds the 2 MiB (2097152 bytes) limit."],
  ["a file of the greatest length", filled(2_097_152), "MALFORMED", 'PNG CRC mismatch in chunk "\0\0\0\0".'],
  ["a GIF", Uint8Array.from(ascii("GIF89a")), "DISGUISED", "GIF image is rejected; upload a static PNG."],
  ["a program", Uint8Array.from(ascii("MZ..")), "DISGUISED", "Executable binary (MZ/PE) is rejected."],
  [
    "markup behind a mark and blanks",
    new TextEncoder().encode(`\ufeff\n ${sixty}<SVG onload=x>`),
    "DISGUISED",
    "Markup or script content (SVG/HTML/JS) is rejected; upload a static PNG.",
  ],
  ["a scrap", png(header(1, 1)).slice(0, 32), "NOT_PNG", "File is too small to be a valid static PNG."],
  ["another file", filled(50).fill(7), "NOT_PNG", "File does not have a valid PNG signature."],
  ["a chunk cut off", png(header(1, 1), [0, 0, 0]), "MALFORMED", "Truncated PNG chunk header."],
  [
    "a chunk of 4 GiB",
    png(header(1, 1), [255, 255, 255, 255, ...ascii("IDAT"), 0, 0, 0, 0]),
    "MALFORMED",
    'Malformed or truncated PNG chunk "IDAT".',
  ],
  [
    "an animation, before anything else is judged",
    png(chunk("acTL", [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13], 1)),
    "ANIMATED",
    "Animated PNG (APNG) is not permitted; upload a static PNG.",
  ],
  [
    "a changed note",
    png(header(1, 1), chunk("tEXt", [1], 1), PIXELS, END),
    "MALFORMED",
    'PNG CRC mismatch in chunk "tEXt".',
  ],
  [
    "pixels before the header",
    png(PIXELS, header(1, 1), END),
    "MALFORMED",
    "PNG must begin with a valid 13-byte IHDR chunk.",
  ],
  [
    "a wide picture",
    png(header(1025, 1)),
    "DIMENSIONS",
    "PNG dimensions 1025x1 exceed the 1024x1024 maximum.",
  ],
  ["a flat picture", png(header(0, 10)), "DIMENSIONS", "PNG dimensions 0x10 exceed the 1024x1024 maximum."],
  [
    "a picture without an end",
    png(header(1, 1), PIXELS),
    "MALFORMED",
    "PNG is missing required IHDR, IDAT, or IEND chunks.",
  ],
  [
    "something hidden behind the end",
    png(header(1, 1), PIXELS, END, [0]),
    "DISGUISED",
    "Trailing bytes after PNG IEND are not permitted.",
  ],
])("the gate refuses %s", (_, file, code, error) => {
  expect(validateStudioPng(file)).toEqual({ ok: false, code, error });
});

test("the digest is the one that stored designs carry", () => {
  // A change to the seeds, shifts or mixing in the digest shows up here, since other expectations
  // compute the digest with the same function.
  expect(textureContentDigest(Uint8Array.from(ascii("abc")))).toBe(
    "df45221791b9fcc49e006c1bc3e90938cb9df2c6dff374ecadfe0f89436ccf25",
  );
  expect(textureContentDigest(new Uint8Array())).toBe(
    "ab3e7c0b92ca2f0ecb72770f0c66c0248c03471fbcf51837f4f7fb0708390c40",
  );
});
