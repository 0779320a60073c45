/*
 * Builds the mesh of a thing lying on the ground from its kind and key. Every heap starts from the
 * same glowing disc, and the parts are added to that one sculpture, which is handed on and
 * returned. A resource takes its form and colours from the place it is gathered at; other items
 * are matched by words in their key.
 */
import { Sculpture } from "../shapes/Sculpture";
import { nodeLook } from "./nodes";

const WOOD = 0xa9794a;
const STONE = 0x9aa3a8;
const CANVAS = 0xcfb488;
const ROPE = 0x8a6a43;
const LEATHER = 0x9c6b43;
const PAPER = 0xf2e6c4;

/** What lies there, by the item's id. The first that fits counts. */
const FORMS: readonly (readonly [RegExp, (heap: Sculpture) => Sculpture])[] = [
  [/LANTERN/, lantern],
  [/SATCHEL|POUCH|PACK|BAG/, satchel],
  [/SCROLL/, scroll],
  [/HATCHET|AXE|CHISEL|MALLET|HAMMER|PICK|SCYTHE|KNIFE|HOE/, tool],
];

/** A few pieces of a resource on the ground, or an item that one can make out from above. */
export function lootShape(kind: string, key: string): Sculpture {
  const heap = new Sculpture().rod(0.42, 0.02, [0, 0.015, 0], 0xffe6a8, { glow: 0.3 }, 14);
  if (kind !== "resource") {
    // The patterns tell capitals from small letters, so a key in small letters ends as a bundle.
    const form = FORMS.find(([ids]) => ids.test(key))?.[1] ?? bundle;
    return form(heap);
  }
  // The key stands in for both the resource and the source name, so it can match either table
  // there. An unknown one comes back as a reed and ends in the loop of lumps below.
  const { form, main, second } = nodeLook(key, key);
  if (form === "tree") {
    for (let log = 0; log < 3; log++) {
      // Two logs lie side by side at z -0.1 and 0.1, the third rests on them at 0.25. Turned on
      // its side, a log runs from x 0.31 to -0.31, so the pile is centred.
      heap.rod(
        0.09,
        0.62,
        [0.31, 0.1 + (log === 2 ? 0.15 : 0), log === 2 ? 0 : log * 0.2 - 0.1],
        second,
        { turn: [0, 0, Math.PI / 2] },
        7,
      );
    }
    return heap;
  }
  for (let piece = 0; piece < 4; piece++) {
    const angle = piece * 2.4;
    // Three pieces lie around the middle and the fourth is raised onto them.
    const at = [Math.sin(angle) * 0.16, piece === 3 ? 0.18 : 0.03, Math.cos(angle) * 0.16] as const;
    if (form === "glass")
      heap.cone(0.1, 0.3, at, piece % 2 ? main : second, { glow: 0.5, turn: [0.3, angle, 0.2] }, 5);
    else heap.ball([0.28, 0.22, 0.26], at, piece % 2 ? main : second, { rough: 0.26 }, 0);
  }
  return heap;
}

/** On its side, the head up. */
function tool(heap: Sculpture): Sculpture {
  return heap
    .rod(0.05, 0.8, [0.36, 0.16, -0.13], WOOD, { turn: [0, 0.35, Math.PI / 2] }, 6)
    .box([0.2, 0.2, 0.38], [-0.33, 0.06, 0.12], STONE, { turn: [0, 0.35, 0] })
    .box([0.12, 0.14, 0.14], [-0.19, 0.09, 0.07], ROPE, { turn: [0, 0.35, 0] });
}

function satchel(heap: Sculpture): Sculpture {
  return heap
    .ball([0.62, 0.46, 0.44], [0, 0.02, 0], CANVAS, { rough: 0.08 }, 1)
    .box([0.46, 0.08, 0.42], [0, 0.34, 0.02], LEATHER, { turn: [0.15, 0, 0] })
    .box([0.07, 0.16, 0.04], [0, 0.2, 0.22], ROPE)
    .ring(0.24, 0.03, [0, 0.42, -0.06], ROPE, {}, 10);
}

function lantern(heap: Sculpture): Sculpture {
  return heap
    .rod(0.19, 0.07, [0, 0.02, 0], LEATHER, {}, 8)
    .rod(0.14, 0.3, [0, 0.09, 0], 0xffd98a, { glow: 0.8 }, 6)
    .cone(0.2, 0.16, [0, 0.39, 0], LEATHER, {}, 6)
    .ring(0.08, 0.018, [0, 0.58, 0], ROPE, {}, 8);
}

function scroll(heap: Sculpture): Sculpture {
  // The red band is a little thicker than the roll, or it would vanish inside it.
  return heap
    .rod(0.09, 0.6, [0.3, 0.12, 0], PAPER, { turn: [0, 0.4, Math.PI / 2] }, 8)
    .rod(0.1, 0.08, [0.04, 0.12, -0.01], 0xb5483a, { turn: [0, 0.4, Math.PI / 2] }, 8);
}

/** Anything else, wrapped in canvas. */
function bundle(heap: Sculpture): Sculpture {
  // The cone is turned over, so its point sinks into the canvas and its wide end opens above the
  // rope like gathered cloth.
  return heap
    .ball([0.56, 0.44, 0.5], [0, 0.02, 0], CANVAS, { rough: 0.14 }, 1)
    .cone(0.13, 0.16, [0, 0.42, 0], CANVAS, { turn: [Math.PI, 0, 0] }, 6)
    .rod(0.08, 0.05, [0, 0.42, 0], ROPE, {}, 7);
}
