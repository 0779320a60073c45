/*
 * Turns the stations of a garden frame into one sculpture. `gardenStations` reads the kind of a
 * station from its id, and the matching builder below makes a model around its own middle, which
 * is then set at the station's x and z on height 0. What changes in play comes in as plain flags:
 * what has been revealed and whether the flower blooms. Nothing is kept between calls, so a
 * changed flag shows only once the sculpture is built again.
 */
import { GARDEN_MATCHING_BEDS } from "@brindova/content/expeditions/hanging-garden";
import { darker, INK, lamp } from "../../buildings/parts";
import type { ObservatoryFrame, OpenSiteFrame } from "../../records";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { BLOSSOMS, hangingVine } from "./plants";

const { PI, sin, cos } = Math;

/** Moss, sun, trellis and wind stone: each bed has its colour. */
const BED_SIGNS = [0xa8d08a, 0xffcf6e, 0xf7a6c4, 0xb9d4e4] as const;

/** Everything that one works at on the terraces. */
export function gardenStations({ stations, seed }: ObservatoryFrame, site: OpenSiteFrame): Sculpture {
  const place = new Sculpture();
  for (const { id, x, z } of stations) {
    // The second part of the id is skipped: an id shaped like reveal-bed-2 gives the kind "reveal"
    // and the number "2". Without a third part the number is empty, which `Number` turns into 0.
    const [kind = "", , number = ""] = id.split("-");
    const at: Triple = [x, 0, z];
    // The site keeps its list without the prefix, so reveal-bed-2 is looked up as bed-2. An id
    // that has no such prefix is looked up whole.
    const isKnown = site.revealed.includes(id.replace("reveal-", ""));
    if (kind === "crossing") place.with(vineAnchor(isKnown), at);
    else if (kind === "seed") place.with(cradle(id === "seed-0"), at);
    else if (kind === "reveal") place.with(plantingBed(Number(number), isKnown), at);
    else if (kind === "bloom") place.with(skyflower(site.isInBloom), at);
    else if (kind === "garden") place.with(relief(GARDEN_MATCHING_BEDS[seed] ?? []), at);
  }
  return place;
}

function vineAnchor(isGrown: boolean): Sculpture {
  const anchor = new Sculpture().rod(0.75, 0.3, [0, -0.1, 0], INK.stone, { grain: 0.2 }, 8);
  // The nine coils narrow as they climb: from 0.55 out at height 0.16 to 0.23 out at 1.36. From
  // the fifteenth coil on, `out` would fall below zero and the vine would swing to the other side.
  for (let coil = 0; coil < 9; coil++) {
    const angle = coil * 0.95;
    const out = 0.55 - coil * 0.04;
    anchor.ball(
      [0.42, 0.36, 0.42],
      [sin(angle) * out, 0.16 + coil * 0.15, cos(angle) * out],
      coil % 2 ? 0x6f8f4a : 0x5c7d40,
      { rough: 0.2 },
      0,
    );
  }
  if (!isGrown) return anchor.ball([0.5, 0.7, 0.5], [0, 1.5, 0], 0xbfe87a, { glow: 1 });
  for (let petal = 0; petal < 6; petal++) {
    const angle = (petal / 6) * PI * 2;
    anchor.ball(
      [0.3, 0.12, 0.55],
      [sin(angle) * 0.35, 1.55, cos(angle) * 0.35],
      BLOSSOMS[petal % 2]!,
      { turn: [-0.4, angle, 0], glow: 0.4 },
      0,
    );
  }
  return anchor;
}

function cradle(isSun: boolean): Sculpture {
  const colour = isSun ? 0xffc46b : 0xa9d8f0;
  const bowl = new Sculpture()
    .rod(0.5, 0.75, [0, -0.05, 0], INK.stone, { grain: 0.16 }, 8, 0.7)
    .rod(0.4, 0.25, [0, 0.68, 0], darker(colour, 0.85), {}, 10, 1.5);
  // The same angle places a ray and tilts it, so that it leans away from the bowl on whichever
  // side it stands.
  for (let ray = 0; ray < 8; ray++) {
    const angle = (ray / 8) * PI * 2;
    bowl.cone(
      0.09,
      0.4,
      [sin(angle) * 0.6, 0.85, cos(angle) * 0.6],
      colour,
      { glow: 0.5, turn: [cos(angle) * 0.5, 0, -sin(angle) * 0.5] },
      4,
    );
  }
  return bowl;
}

/** Moss for the dawn, rays for the sun, a trellis for what climbs, stones for the wind. */
function plantingBed(kind: number, isKnown: boolean): Sculpture {
  const bed = new Sculpture()
    .rod(1.5, 0.3, [0, -0.1, 0], INK.stone, { grain: 0.2 }, 12)
    .rod(1.28, 0.06, [0, 0.18, 0], INK.soil, { grain: 0.14 }, 12)
    .ring(
      1.42,
      0.06,
      [0, 0.22, 0],
      isKnown ? 0xfff2a8 : 0x7a8f86,
      { turn: [PI / 2, 0, 0], glow: isKnown ? 1 : 0.1 },
      26,
    );
  // Kind 2 gets nothing from this loop, since its trellis is built after it. A number outside 0 to
  // 3 leaves just the stone, the soil and the ring.
  for (let part = 0; part < 8; part++) {
    const angle = (part / 8) * PI * 2;
    const at: Triple = [sin(angle) * 1.5, 0.1, cos(angle) * 1.5];
    if (kind === 0) bed.ball([0.8, 0.35, 0.7], at, part % 2 ? 0x8fbf6a : 0xa8d08a, { rough: 0.2 }, 0);
    else if (kind === 1)
      bed.cone(0.18, 0.7, at, 0xffcf6e, { glow: 0.4, turn: [cos(angle) * 0.9, 0, -sin(angle) * 0.9] }, 4);
    else if (kind === 3)
      bed.box([0.32, 0.8 + (part % 3) * 0.35, 0.24], at, 0xb9c4cc, { turn: [0, angle, 0], grain: 0.2 });
  }
  if (kind !== 2) return bed;
  for (const x of [-1.2, -0.4, 0.4, 1.2]) bed.rod(0.05, 2.6, [x, 0, -1.4], INK.paleTimber, {}, 5);
  // The height also sets how far along the lath its blossom sits: 0.7, 1.4 and 2.1 give -0.7, 0
  // and 0.7, a slanting row.
  for (const up of [0.7, 1.4, 2.1])
    bed
      .box([2.7, 0.08, 0.06], [0, up, -1.4], INK.paleTimber)
      .ball([0.4, 0.3, 0.2], [up - 1.4, up, -1.3], BLOSSOMS[0], {}, 0);
  return bed;
}

/** The signs of the four beds; below them those where the seeds take root, the first one on the left. */
function relief(beds: readonly string[]): Sculpture {
  const stone = new Sculpture()
    .box([2.6, 2.5, 0.5], [0, -0.1, -0.3], 0xb9b0a0, { grain: 0.14, fade: 0.16 })
    .hip([2.9, 0.5, 0.8], [0, 2.4, -0.3], 0xc9c0b0, {}, 0.5);
  BED_SIGNS.forEach((colour, index) => {
    stone.ring(0.16, 0.035, [-0.87 + index * 0.58, 1.95, -0.03], colour, { glow: 0.3 }, 12);
  });
  // The number in the bed's id picks the colour, so bed-2 takes the third sign, and an unknown one
  // turns gold. Two beds stand at -0.5 and 0.5; a third, at 1.5, would lie beyond the slab, which
  // ends at 1.3. An empty list leaves the four signs alone.
  beds.forEach((bed, index) => {
    const colour = BED_SIGNS[Number(bed.split("-")[1])] ?? INK.gold;
    const x = -0.5 + index;
    stone
      .ring(0.34, 0.07, [x, 1.1, -0.03], colour, { glow: 1 }, 16)
      .cone(0.13, 0.3, [x, 0.98, -0.03], colour, { glow: 1 }, 4);
  });
  return stone.with(hangingVine(1.4, BLOSSOMS[1]), [1.2, 2.5, 0.05]).with(lamp([-1.5, 0.9, 0.2], 1.2));
}

/** The heart of the garden: a closed bud, then a flower as wide as a house. */
function skyflower(isOpen: boolean): Sculpture {
  const flower = new Sculpture()
    .rod(1.1, 0.4, [0, -0.2, 0], INK.stone, { grain: 0.16 }, 10)
    .rod(0.22, isOpen ? 3.2 : 2.2, [0, 0, 0], 0x5c9a78, { turn: [0.04, 0, 0] }, 7, 0.7);
  const head = isOpen ? 3.3 : 2.1;
  // Open petals are long, lie nearly flat and reach 1.25 out. Closed ones are half as long, stand
  // almost upright and sit 0.5 higher, close around the heart.
  for (let petal = 0; petal < 12; petal++) {
    const angle = (petal / 12) * PI * 2;
    const out = isOpen ? 1.25 : 0.28;
    const colour = petal % 2 ? 0xbfd8ff : 0xf2d6ff;
    flower.ball(
      [0.8, 0.18, isOpen ? 2.4 : 1.2],
      [sin(angle) * out, head + (isOpen ? 0 : 0.5), cos(angle) * out],
      colour,
      { glow: 0.6, turn: [isOpen ? -0.25 : -1.35, angle, 0] },
      1,
    );
  }
  return flower.ball([0.9, 0.8, 0.9], [0, head, 0], 0xfff0b0, { glow: 1 });
}
