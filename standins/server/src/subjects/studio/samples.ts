/*
 * Makes the products a new world starts with and paints their textures in code, so these need no
 * files. sampleProducts turns the shared samples and a few more into products of one edition each,
 * and takes size and hash from the painted PNG. samplePicture paints a texture when it is first
 * asked for and keeps the bytes for later calls. Ids are worked out from a kind and a position in
 * a list, so reordering the patterns or samples changes which id means what.
 */
import { createHash } from "node:crypto";
import { deflateSync } from "node:zlib";
import { SAMPLE_STUDIO_CATALOGUE } from "@brindova/content/studio/catalogue";
import { crc32 } from "@brindova/content/studio/png-gate";
import { isStudioDesignTarget, studioTarget } from "@brindova/content/studio/targets";
import type { StudioAsset } from "@brindova/protocol/rest/studio";
import type { Product } from "./records";

/** A few designs by makers who do not exist, so that a new world's catalogue is not empty. */

const SIDE = 128;

/**
 * The grain lies from 0 up to but not including 1. Results may be fractions, as paint rounds them
 * and caps them at 255.
 */
type Paint = (x: number, y: number, grain: number) => readonly [red: number, green: number, blue: number];

const { abs, cos, floor, hypot, sin } = Math;
const shade = (red: number, green: number, blue: number, light: number) =>
  [red * light, green * light, blue * light] as const;

/** Patterns that go on over their edges. */
// biome-ignore format: a pattern a line
const PATTERNS: Readonly<Record<string, Paint>> = {
  // Boards are 32 pixels high, and every second row is shifted by 64. At x 64, y 40 the row is 1,
  // (64 + 64) % 128 is 0, and the pixel is a dark joint; at y 8 it is plain wood. Dividing x by
  // 20.4 makes 128 pixels almost one full turn of the sine, so the grain meets at the sides.
  planks:   (x, y, grain) => shade(168, 122, 78, y % 32 < 2 || (x + (floor(y / 32) % 2) * 64) % 128 < 2 ? 0.45 : 0.85 + 0.1 * sin(y * 0.9 + 2 * sin(x / 20.4)) + grain * 0.1),
  // Each shingle is round about a point near its top. In an unshifted row, 16 across and 20 down
  // is 16 away and lit by 0.7 + 20 / 90, about 0.92; 30 down is 26 away and falls in the dark gap.
  shingles: (x, y, grain) => shade(96, 128, 132, hypot(((x + (floor(y / 32) % 2) * 16) % 32) - 16, (y % 32) - 4) > 24 ? 0.5 : 0.7 + (y % 32) / 90 + grain * 0.08),
  glass:    (x, y, grain) => shade(150, 214, 204, abs((x % 32) - (y % 32)) < 2 || abs((x % 32) + (y % 32) - 32) < 2 ? 0.6 : 0.95 + grain * 0.06),
  // Stripes are 16 wide: x 5 is in stripe 0 and dark, x 20 in stripe 1 and pale. Eight stripes fit
  // the side, an even number, so the colours still alternate across the edge.
  cloth:    (x, y, grain) => shade(floor(x / 16) % 2 ? 236 : 70, floor(x / 16) % 2 ? 222 : 128, floor(x / 16) % 2 ? 190 : 140, 0.82 + ((x + y) % 4 < 2 ? 0.12 : 0) + grain * 0.06),
  stone:    (x, y, grain) => shade(158, 156, 146, (x + (floor(y / 32) % 2) * 32) % 64 < 3 || y % 32 < 3 ? 0.55 : 0.8 + grain * 0.22),
  petals:   (x, y, grain) => petal((x % 32) - 16, (y % 32) - 16, grain),
};

function petal(x: number, y: number, grain: number): readonly [number, number, number] {
  const distance = hypot(x, y);
  if (distance < 3.5) return shade(244, 204, 92, 1);
  // Gives five petals, as the cosine's absolute value repeats every 72 degrees. At angle 0 the
  // edge is at 13, so a distance of 10 is petal; at 36 degrees it is at 8, and the same distance
  // is leaf.
  const edge = 8 + 5 * abs(cos(2.5 * Math.atan2(y, x)));
  return distance < edge
    ? shade(232, 140, 156, 0.85 + distance / 60)
    : shade(112, 150, 92, 0.8 + grain * 0.2);
}

const NAMES = Object.keys(PATTERNS);
/**
 * Each kind has room for 100: kind 2, index 3 ends in 203, but index 100 would end in 300 and
 * collide with kind 3, index 0.
 */
const idOf = (kind: number, index: number) =>
  `5d1a0000-0000-4000-8000-${String(kind * 100 + index).padStart(12, "0")}`;
const PICTURES = new Map(NAMES.map((name, index) => [idOf(1, index), name]));
const painted = new Map<string, Uint8Array>();

/**
 * Without its last two digits the id still holds the kind, so it matches indexes 0 to 99 of the
 * products and no other kind.
 */
const PRODUCT_IDS = idOf(2, 0).slice(0, -2);

/** Whether a design was there when the world began. */
export const isSample = ({ id }: Pick<Product, "id">): boolean => id.startsWith(PRODUCT_IDS);

/** The picture of a sample's texture. */
export function samplePicture(assetId: string): Uint8Array | undefined {
  // Undefined tells pictureOf to look in the world's files instead.
  const name = PICTURES.get(assetId);
  if (!name) return undefined;
  const picture = painted.get(assetId) ?? paint(PATTERNS[name]);
  painted.set(assetId, picture);
  return picture;
}

/** What each of the samples wears, slot by slot. */
const WORN: Readonly<Record<string, readonly string[]>> = {
  LANTERN: ["", "glass"],
  CABIN: ["planks", "shingles"],
  PLOT_DRESS: ["stone", "petals"],
  BENCH: ["cloth"],
};

const MORE = [
  {
    creatorId: "maker-mirel-sand",
    creatorName: "Mirel Sand",
    title: "Sailcloth Bench",
    targetId: "BENCH",
    primaryColor: "#4f8088",
    accentColor: "#ecdebe",
    trimColor: "#6d5a44",
    publishedAt: 1_763_596_000_000,
  },
] as const;

export function sampleProducts(): Product[] {
  const makers = [...new Set(SAMPLE_STUDIO_CATALOGUE.map(({ creatorId }) => creatorId))];
  // The index counts skipped samples too, so leaving one out does not shift the ids of those after
  // it.
  return [...SAMPLE_STUDIO_CATALOGUE, ...MORE].flatMap((sample, index): Product[] => {
    const { title, targetId, primaryColor, accentColor, trimColor, publishedAt } = sample;
    if (!isStudioDesignTarget(targetId)) return [];
    const slots = studioTarget(targetId)!.slotNames;
    // The place in the list picks the slot: for CABIN, planks go to the first slot and shingles to
    // the second. A name has to be a key of PATTERNS, or its id would have no picture.
    const textures = WORN[targetId].flatMap((name, slot) =>
      name ? [{ assetId: idOf(1, NAMES.indexOf(name)), slotName: slots[slot] }] : [],
    );
    const design = {
      title,
      targetId,
      primaryColor,
      accentColor,
      trimColor,
      textures,
      strokes: [],
      description: "A sample of what the Studio makes.",
      tags: ["coastal" as const],
    };
    const edition = { version: 1, design, publishedAt, reports: [] };
    return [
      {
        id: idOf(2, index),
        ownerId: idOf(3, makers.indexOf(sample.creatorId)),
        ownerName: sample.creatorName,
        draftId: idOf(4, index),
        isWithdrawn: false,
        editions: [{ ...edition, assets: textures.map(({ assetId }) => assetOf(assetId)) }],
      },
    ];
  });
}

function assetOf(id: string): StudioAsset {
  const picture = samplePicture(id)!;
  const sha256 = createHash("sha256").update(picture).digest("hex");
  return { id, bytes: picture.length, width: SIDE, height: SIDE, sha256 };
}

function paint(pattern: Paint): Uint8Array {
  // Each row is one filter byte, left at 0 for no filter, and three bytes a pixel, 385 in all.
  // Pixel x 2, y 1 starts at 385 + 1 + 6 = 392.
  const rows = Buffer.alloc(SIDE * (1 + SIDE * 3));
  for (let y = 0; y < SIDE; y++) {
    for (let x = 0; x < SIDE; x++) {
      // Looks random but depends only on the position, so a repainted texture has the same pixels.
      const grain = abs(sin(x * 12.9898 + y * 78.233) * 43758.5453) % 1;
      // The cap matters because a byte would wrap round above 255 and turn a bright spot dark.
      rows.set(
        pattern(x, y, grain).map((value) => Math.min(255, Math.round(value))),
        y * (1 + SIDE * 3) + 1 + x * 3,
      );
    }
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(SIDE, 0);
  header.writeUInt32BE(SIDE, 4);
  // Has to agree with the rows above: another colour type or depth would need another number of
  // bytes for each pixel.
  header.set([8, 2, 0, 0, 0], 8);
  const signature = Buffer.from([137, 80, 78, 71, 13, 10, 26, 10]);
  return Buffer.concat([signature, chunk("IHDR", header), chunk("IDAT", deflateSync(rows)), chunk("IEND")]);
}

/**
 * The length counts the data alone, while the checksum covers type and data. For the 13 bytes of
 * IHDR, body is 17 long, the frame 25, and the checksum starts at 21.
 */
function chunk(type: string, data = Buffer.alloc(0)): Buffer {
  const body = Buffer.concat([Buffer.from(type, "latin1"), data]);
  const frame = Buffer.alloc(body.length + 8);
  frame.writeUInt32BE(data.length, 0);
  frame.set(body, 4);
  frame.writeUInt32BE(crc32(body), 4 + body.length);
  return frame;
}
