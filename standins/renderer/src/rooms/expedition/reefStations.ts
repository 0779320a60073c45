/*
 * Builds one Sculpture with everything at the reef's stations. The id of a station, split at its
 * hyphens, tells which builder makes it and with which numbers, and reefHeight sets it on the
 * sand. The seed picks the hiding places and the order on the tide stone, while the site tells
 * which sockets are swept and which creatures are already out. Creatures are known by their index
 * throughout, and lanternInk gives the same index the same colour on marks, moorings, signs and
 * heads.
 */
import { SHOAL_CLUE_ORDERS, SHOAL_SOCKET_PICKS } from "@brindova/content/expeditions/lantern-shoal";
import { INK, lamp } from "../../buildings/parts";
import type { ObservatoryFrame, OpenSiteFrame } from "../../records";
import { PLANTS } from "../../scenery/plants";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { coral, reefHeight, shell } from "./reef";

const { PI, sin, cos } = Math;

/** Each place where a creature may hide is another one. */
const SOCKETS: readonly (() => Sculpture)[] = [
  () => {
    const arch = new Sculpture();
    for (let step = 0; step < 11; step++) {
      // Half a circle with both ends included: the feet sink to -0.3 and the crown reaches 2.3.
      const angle = (step / 10) * PI;
      const at: Triple = [cos(angle) * 1.7, sin(angle) * 2.6 - 0.3, 0];
      arch.ball([0.7, 0.7, 0.7], at, 0x6d7a5a, { rough: 0.2 }, 0);
      // Weed hangs from every other stone.
      if (step % 2) arch.box([0.24, 1.1, 0.05], [at[0], at[1] - 0.9, 0.1], 0x7f9a4a, { sway: 0.6 });
    }
    return arch;
  },
  () => {
    const cove = new Sculpture();
    for (let log = 0; log < 7; log++) {
      // From 0.6 to 1.4 of a half turn, so the logs stand in an arc at the back and leave the side
      // of +z open.
      const angle = PI * 0.6 + (log / 6) * PI * 0.8;
      const at: Triple = [sin(angle) * 1.7, 0, cos(angle) * 1.7];
      cove.rod(
        0.16,
        1.5 + (log % 3) * 0.5,
        at,
        log % 2 ? 0xcbbd9f : 0xa8977c,
        { turn: [cos(angle) * 0.5, 0, -sin(angle) * 0.5] },
        6,
        0.6,
      );
    }
    return cove;
  },
  () => {
    const basin = new Sculpture();
    for (let lip = 0; lip < 9; lip++) {
      // A full circle, each shell turned to follow it.
      const angle = (lip / 9) * PI * 2;
      basin.with(shell(0xf7e6dc), [sin(angle) * 1.4, 0.1, cos(angle) * 1.4], angle, 3.2);
    }
    return basin.ball([0.4, 0.4, 0.4], [0.3, 0, -0.2], 0xfffaf2, { glow: 0.8 }, 2);
  },
  () => {
    const pool = new Sculpture();
    for (let stone = 0; stone < 10; stone++) {
      const angle = (stone / 10) * PI * 2;
      pool.ball([0.9, 0.7, 0.8], [sin(angle) * 1.5, -0.2, cos(angle) * 1.5], 0x5f6a70, { rough: 0.3 }, 0);
    }
    return pool
      .rod(1.3, 0.1, [0, -0.02, 0], 0x6fd0d8, { glow: 0.3, grain: 0.1 }, 12)
      .with(coral(0xc987d0, 4, 0.4, 0.6));
  },
  () => {
    const bank = new Sculpture();
    // The angles run from -2.4 to 2.4 around the back, which leaves a gap in front.
    for (let tuft = 0; tuft < 5; tuft++)
      bank.with(PLANTS.reed!(), [sin(tuft * 1.2 - 2.4) * 1.5, 0, -cos(tuft * 1.2 - 2.4) * 1.2], tuft, 1.1);
    return bank;
  },
  () => {
    const ring = new Sculpture();
    for (let part = 0; part < 9; part++) {
      // Covers about 256 degrees; the gap that remains lies mostly towards +z.
      const angle = 0.5 + (part / 9) * PI * 1.6;
      ring.with(
        coral(part % 2 ? 0xf2785c : 0xf7a68a, 3, 1.1, 0.35),
        [sin(angle) * 1.6, 0, cos(angle) * 1.6],
        angle,
      );
    }
    return ring;
  },
  () => {
    const bar = new Sculpture();
    for (const x of [-1.6, 1.6])
      bar.rod(0.08, 2.6, [x, -0.3, 0], INK.darkTimber, { turn: [0, 0, x * -0.05] }, 6);
    for (let light = 0; light < 5; light++) {
      const x = -1.2 + light * 0.6;
      // The lamps hang in a sagging curve: 1.45 high in the middle and about 1.62 at the outer
      // two.
      bar.with(lamp([x, 1.75 - 0.3 * (1 - (x / 1.6) ** 2), 0], 0.9));
    }
    return bar;
  },
  () => {
    const shelf = new Sculpture().ball([3, 0.9, 1.8], [0, -0.35, -0.5], 0x8f9a98, { rough: 0.24 });
    // Heights go 0.9, 0.7, 0.5 and start again, and the shards lean apart like a fan.
    for (let shard = 0; shard < 8; shard++)
      shelf.cone(
        0.2,
        0.9 - (shard % 3) * 0.2,
        [-1.1 + shard * 0.32, 0.3, -0.5],
        [0x9fe6dd, 0xbfeec8, 0xe6fffb][shard % 3]!,
        {
          glow: 0.7,
          turn: [0.2, 0, (shard - 4) * 0.1],
        },
      );
    return shelf;
  },
  () => {
    const hollow = new Sculpture();
    for (const [x, z, size] of [
      [-1.4, -0.5, 2],
      [1.4, -0.6, 2.2],
      [0, -1.5, 2.4],
    ] as const)
      hollow.ball([size, size * 0.95, size], [x, -0.3, z], 0x77736d, { rough: 0.3, fade: 0.2 });
    // One stone lies across the others as a roof. The dark rod is only 0.05 long and tipped by a
    // quarter turn, so it stands upright as the mouth of the hollow.
    return hollow
      .ball([2.6, 0.9, 1.6], [0, 1.35, -0.9], 0x86827a, { rough: 0.25 })
      .rod(0.8, 0.05, [0, 0.65, -0.2], 0x1c2b30, { turn: [PI / 2, 0, 0] }, 10);
  },
  () => {
    const pillar = new Sculpture();
    // Pieces of length 1 every 0.92 overlap a little, while their radius shrinks from 0.95 to
    // 0.47.
    for (let part = 0; part < 5; part++)
      pillar.rod(
        0.95 - part * 0.12,
        1,
        [sin(part * 2) * 0.12, -0.3 + part * 0.92, -0.4],
        part % 2 ? 0xc9bfa8 : 0xb5aa94,
        { grain: 0.2, rough: 0.06 },
        8,
        0.92,
      );
    return pillar.ball([0.9, 0.4, 0.9], [0, 4.2, -0.4], 0x9fb056, { rough: 0.2 }, 0);
  },
  () => {
    const dune = new Sculpture().ball([4, 0.9, 2.6], [0, -0.4, -0.4], 0xf6e6c2, { rough: 0.12 });
    for (let wisp = 0; wisp < 5; wisp++)
      dune.ball(
        [1.1, 0.35, 0.6],
        [-1.5 + wisp * 0.75, 0.6 + (wisp % 2) * 0.3, -0.3],
        0xffffff,
        { sway: 1, rough: 0.2 },
        0,
      );
    return dune.with(PLANTS.reed!(), [1.4, 0.1, -0.6], 0, 0.7);
  },
  () => {
    const crest = new Sculpture();
    for (let fan = 0; fan < 5; fan++) {
      // An arc at the back again, from 0.65 to 1.35 of a half turn, with each fan turned along
      // with it.
      const angle = PI * 0.65 + (fan / 4) * PI * 0.7;
      crest.ball(
        [1.3, 1.7, 0.14],
        [sin(angle) * 1.5, -0.2, cos(angle) * 1.5],
        fan % 2 ? 0xb98be0 : 0xf08a9a,
        { turn: [0, angle, 0], glow: 0.2, rough: 0.1 },
        1,
      );
    }
    return crest;
  },
];

/**
 * Creatures beyond the third begin again with the first colour.
 */
const LANTERN_INKS = [0x7fe3e0, 0xffc46b, 0xff9fb4] as const;

/** The light of each creature: its marks and its place in the refuge have the same. */
export const lanternInk = (index: number): number => LANTERN_INKS[index % LANTERN_INKS.length]!;

/** Everything that one works at on the reef. */
export function reefStations({ stations, seed }: ObservatoryFrame, site: OpenSiteFrame): Sculpture {
  const place = new Sculpture();
  const hidesIn = (socket: number) => {
    // The place of a socket in the list is the index of its creature. With picks [4, 9, 2], socket
    // 9 hides creature 1, until a lantern with index 1 is on the site. A seed without picks hides
    // nobody.
    const index = (SHOAL_SOCKET_PICKS[seed] ?? []).indexOf(socket);
    return index >= 0 && site.lanterns.every((one) => one.index !== index) ? index : undefined;
  };
  for (const { id, x, z } of stations) {
    const at: Triple = [x, reefHeight(site, x, z), z];
    // "guide-1-2" gives creature 1 and step 2; numbers that an id lacks count as 0.
    const [kind = "", first = "0", second = "0"] = id.split("-");
    if (kind === "socket") {
      // The number picks a shape by its place in SOCKETS, so reordering that list changes what
      // stands at each socket. Numbers beyond its end wrap around: with 12 shapes, 14 gives the
      // third.
      place.with(SOCKETS[Number(first) % SOCKETS.length]!(), at);
      const isSwept = site.revealed.includes(id);
      const waiting = isSwept ? hidesIn(Number(first)) : undefined;
      // Compared with undefined because creature 0 is a valid one. The head sits half a metre in
      // front, clear of the shape behind it.
      if (waiting !== undefined) place.with(peeping(waiting), [x, at[1], z + 0.5]);
      // A small ball marks the socket itself, pale and bright once swept, dim before.
      place.ball([0.34, 0.34, 0.34], [x, at[1] + 0.1, z - 0.2], isSwept ? 0xfff2c4 : 0x4f7f8a, {
        glow: isSwept ? 1 : 0.2,
      });
    } else if (kind === "guide") place.with(currentMark(Number(first), Number(second)), at);
    else if (kind === "mooring") place.with(mooring(Number(first)), at);
    else place.with(tideStone(SHOAL_CLUE_ORDERS[seed] ?? []), at);
  }
  return place;
}

/** The head of a creature that was found early, and waits until those before it have come out. */
function peeping(creature: number): Sculpture {
  const head = new Sculpture().ball([1, 0.9, 1], [0, -0.1, 0], lanternInk(creature), { glow: 0.8 }, 1);
  // Both eyes are on the side of +z, the way the head looks.
  for (const side of [-1, 1])
    head.ball([0.13, 0.18, 0.08], [side * 0.19, 0.38, 0.43], 0x1d2b30, { grain: 0 }, 0);
  return head;
}

/** Ribbons on two poles show where a creature can be led by the wind. */
function currentMark(creature: number, step: number): Sculpture {
  const colour = lanternInk(creature);
  const mark = new Sculpture();
  for (const x of [-0.9, 0.9]) {
    // Poles grow with the step: 2.1 at step 0 and 2.34 at step 2.
    mark.rod(0.05, 2.1 + step * 0.12, [x, -0.3, 0], INK.paleTimber, {}, 5);
    for (let ribbon = 0; ribbon < 3; ribbon++)
      mark.box([0.06, 0.12, 0.9], [x, 1.2 + ribbon * 0.24, 0.45], colour, { sway: 0.9, glow: 0 });
  }
  // A quarter turn lays the ring flat, just above the ground.
  return mark.ring(0.5, 0.05, [0, 0.04, 0], colour, { turn: [PI / 2, 0, 0], glow: 0.9 }, 18);
}

/** A nest of driftwood on a post, in the colour of whoever will rest there. */
function mooring(creature: number): Sculpture {
  const colour = lanternInk(creature);
  const nest = new Sculpture().rod(0.14, 1.4, [0, -0.3, 0], INK.darkTimber, {}, 7);
  for (let twig = 0; twig < 10; twig++) {
    const angle = (twig / 10) * PI * 2;
    // Each twig starts 0.35 back along the rim and is tipped nearly flat, so that its length of
    // 0.8 lies about evenly across its place. Three heights in turn let the twigs cross.
    nest.rod(
      0.05,
      0.8,
      [sin(angle) * 0.45 - cos(angle) * 0.35, 1 + (twig % 3) * 0.08, cos(angle) * 0.45 + sin(angle) * 0.35],
      0xcbbd9f,
      { turn: [0, angle, -1.4] },
      4,
    );
  }
  return nest.ring(0.85, 0.05, [0, 0.05, 0], colour, { turn: [PI / 2, 0, 0], glow: 0.8 }, 22);
}

/** Three carved signs, from the top: whoever is called first stands highest. */
function tideStone(order: readonly number[]): Sculpture {
  const stone = new Sculpture()
    .rod(1.3, 0.4, [0, -0.3, 0], 0xb5aa94, { grain: 0.16 }, 9)
    .box([1.5, 2.9, 0.6], [0, 0, -0.2], 0x8d9490, { grain: 0.16, fade: 0.2 })
    .hip([1.5, 0.5, 0.6], [0, 2.9, -0.2], 0x9aa29d, {}, 0.4);
  order.forEach((creature, row) => {
    // Rows sit at 2.3, 1.55 and 0.8. The signs lie slightly in front of the slab, whose face is at
    // 0.1. With an empty order the stone stays blank.
    const up = 2.3 - row * 0.75;
    stone
      .ring(0.24, 0.05, [0, up, 0.13], lanternInk(creature), { glow: 1 }, 14)
      .ball([0.18, 0.18, 0.08], [0, up - 0.09, 0.12], lanternInk(creature), { glow: 1 }, 0);
  });
  return stone;
}
