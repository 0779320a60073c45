/*
 * Builds the stations out of plain shapes and ready-made crates and barrels, one function for each
 * name in a record. Every call returns a new Sculpture. Heights are written out by hand, so a part
 * that moves takes nothing along with it.
 */
import { barrel, crate, INK } from "../buildings/parts";
import { Sculpture } from "../shapes/Sculpture";

/**
 * The order counts: `folio` picks its colours by index.
 */
const INKS = [INK.sail, INK.coral, INK.teal, INK.gold] as const;

/** The stations of a Chapterhouse, by the last part of their ids. All take about as much ground, and look south. */
export const GUILD_STATIONS: Readonly<Record<string, () => Sculpture>> = {
  desk: () =>
    new Sculpture()
      .box([1.5, 0.9, 0.75], [0, 0, 0], INK.timber)
      .box([1.65, 0.08, 0.9], [0, 0.9, 0], INK.paleTimber)
      .box([0.7, 0.04, 0.5], [-0.25, 0.98, 0], INK.sail, { turn: [0, 0.2, 0] })
      .rod(0.08, 0.18, [0.5, 0.98, -0.1], INK.iron)
      .box([1.2, 1.0, 0.06], [0, 1.2, -0.38], INK.teal)
      .box([0.4, 0.4, 0.08], [0, 1.5, -0.36], INK.gold, { turn: [0, 0, 0.785] }),
  // The upper crate stands at 0.1 + 0.75 = 0.85 on the left one, and the barrel at 0.1 + 0.7 = 0.8
  // on the right one.
  depot: () =>
    new Sculpture()
      .box([1.7, 0.1, 0.95], [0, 0, 0], INK.darkTimber)
      .with(crate([-0.45, 0.1, -0.05], 0.75))
      .with(crate([0.4, 0.1, -0.1], 0.7, INK.gold))
      .with(crate([-0.1, 0.85, -0.1], 0.6, INK.teal))
      .with(barrel([0.55, 0.8, -0.1])),
  banquet: () => {
    const table = new Sculpture()
      .box([1.75, 0.08, 0.95], [0, 0.74, 0], INK.paleTimber)
      .box([0.7, 0.02, 0.97], [0, 0.82, 0], INK.coral);
    // Plates and cups move in to x = 0.5625, which keeps the plates clear of the cloth that ends
    // at 0.35.
    for (const x of [-0.75, 0.75]) {
      for (const z of [-0.36, 0.36]) table.box([0.1, 0.74, 0.1], [x, 0, z], INK.timber);
      table
        .rod(0.17, 0.02, [x * 0.75, 0.83, 0.2], 0xfaf6ec, {}, 12)
        .rod(0.06, 0.13, [x * 0.75, 0.83, -0.2], INK.teal, {}, 8);
    }
    table.rod(0.2, 0.1, [0, 0.84, 0], INK.timber, {}, 9, 1.25);
    for (const [x, z] of [
      [-0.08, 0],
      [0.08, 0.03],
      [0, -0.09],
    ] as const)
      table.ball([0.16, 0.16, 0.16], [x, 0.92, z], 0xe5683f, {}, 0);
    return table;
  },
  folio: () => {
    const shelf = new Sculpture().box([1.7, 1.9, 0.08], [0, 0, -0.4], INK.darkTimber);
    for (const x of [-0.85, 0.85]) shelf.box([0.08, 1.9, 0.6], [x, 0, -0.14], INK.darkTimber);
    // The scrolls stand on the lower three boards, five to a row. Roll 7 lies at x = 0 and y =
    // 0.77, the top of the second board, in colour 22 % 4 = 2. A row further up adds 16 to that
    // sum, so a column keeps one colour.
    for (const up of [0.1, 0.7, 1.3, 1.86]) shelf.box([1.7, 0.07, 0.6], [0, up, -0.14], INK.timber);
    // Rolled scrolls, their ends to the front.
    for (let roll = 0; roll < 15; roll++)
      shelf.box(
        [0.17, 0.17, 0.5],
        [-0.62 + (roll % 5) * 0.31, 0.17 + Math.floor(roll / 5) * 0.6, -0.1],
        INKS[(roll * 3 + Math.floor(roll / 5)) % INKS.length]!,
      );
    return shelf;
  },
};
