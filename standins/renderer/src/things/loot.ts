import { Sculpture } from "../shapes/Sculpture";
import { nodeLook } from "./nodes";

/** A few pieces of a resource on the ground, or a wrapped parcel for any other item. */
export function lootShape(kind: string, key: string): Sculpture {
  const heap = new Sculpture().rod(0.42, 0.02, [0, 0.015, 0], 0xffe6a8, { glow: 0.3 }, 14);
  if (kind !== "resource") {
    return heap
      .box([0.42, 0.3, 0.42], [0, 0.03, 0], 0xd9b383, { turn: [0, 0.4, 0] })
      .box([0.44, 0.31, 0.08], [0, 0.03, 0], 0xe4694f, { turn: [0, 0.4, 0] })
      .box([0.08, 0.31, 0.44], [0, 0.03, 0], 0xe4694f, { turn: [0, 0.4, 0] })
      .ball([0.16, 0.1, 0.16], [0, 0.33, 0], 0xe4694f, {}, 0);
  }
  const { form, main, second } = nodeLook(key, key);
  if (form === "tree") {
    for (let log = 0; log < 3; log++) {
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
    const at = [Math.sin(angle) * 0.16, piece === 3 ? 0.18 : 0.03, Math.cos(angle) * 0.16] as const;
    if (form === "glass")
      heap.cone(0.1, 0.3, at, piece % 2 ? main : second, { glow: 0.5, turn: [0.3, angle, 0.2] }, 5);
    else heap.ball([0.28, 0.22, 0.26], at, piece % 2 ? main : second, { rough: 0.26 }, 0);
  }
  return heap;
}
