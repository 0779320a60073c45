/*
 * Builds the shapes that stand at an expedition's controls. A station's id is split at its dashes:
 * the first word picks the shape, and the second often names the bay whose state decides what is
 * lit, pressed or thrown. Switches and star boards draw their symbols with the same function, so
 * what is read on a board looks like what is pressed. The controls of the works take two flags
 * instead of a frame. Nothing is remembered here, so a change of state shows when the shape is
 * built again.
 */
import { idleApparatus } from "@brindova/content/expeditions/hall-guide";
import { STAR_SYMBOLS } from "@brindova/content/expeditions/observatory";
import { INK } from "../../buildings/parts";
import type { FrameBay, ObservatoryFrame } from "../../records";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { INLAY } from "./hall";

type Station = ObservatoryFrame["stations"][number];

const { PI, sin, cos } = Math;

export const WORKING = 0x8ff0d8;

/** Shell, Wave and Star, as the switches and the star boards show them. */
const SYMBOL_COLOURS: Readonly<Record<string, number>> = { Shell: 0xf2a48c, Wave: 0x6fc9d6, Star: 0xffdf7a };

/**
 * A name that is neither Shell nor Wave gets the five rays, and an unknown one gets them in the
 * inlay colour.
 */
function starSymbol(symbol: string): Sculpture {
  const colour = SYMBOL_COLOURS[symbol] ?? INLAY;
  const sign = new Sculpture();
  if (symbol === "Shell") {
    // Five ribs from one low row, tilted from 0.6 to -0.6 radians so that they open like a fan.
    for (let rib = -2; rib <= 2; rib++)
      sign.box([0.07, 0.34, 0.05], [rib * 0.07, -0.14, 0], colour, { turn: [0, 0, rib * -0.3], glow: 1 });
  } else if (symbol === "Wave") {
    // Four strokes make a zigzag. A falling stroke starts high and is turned past the horizontal
    // to point down; each covers about 0.15 sideways, a little more than the step of 0.13, so the
    // ends meet.
    for (let part = 0; part < 4; part++) {
      const rises = part % 2 === 0;
      const at: Triple = [-0.26 + part * 0.13, rises ? -0.07 : 0.07, 0];
      sign.box([0.055, 0.21, 0.05], at, colour, { turn: [0, 0, rises ? -0.8 : 0.8 - PI], glow: 1 });
    }
  } else {
    for (let ray = 0; ray < 5; ray++)
      sign.with(
        new Sculpture().cone(0.08, 0.26, [0, 0, 0], colour, { glow: 1 }, 4).rolled((ray / 5) * PI * 2),
      );
  }
  return sign;
}

/** The switch of the star that was pressed last. Before the first there is none of that name. */
export function pressedLast({ sequence, order }: FrameBay, bayIndex: number): string {
  // The order counts the stars pressed so far, so order 2 reads sequence[1]. The last number in
  // the name is the symbol's place in STAR_SYMBOLS, not its place in the sequence.
  return `switch-${bayIndex}-${STAR_SYMBOLS.findIndex((symbol) => symbol === sequence[order - 1])}`;
}

/** It shines until their order is complete. */
export const isShining = (id: string, { bays }: ObservatoryFrame): boolean =>
  bays.some((bay, index) => !bay.ordered && pressedLast(bay, index) === id);

/** How far a pressed star sinks into its pillar, as a share of its size. */
const PRESSED_DEPTH = 0.04;

/** What stands at a control; its own size is 1 and the frame says how large it is drawn. */
export function stationShape({ id }: Station, frame: ObservatoryFrame): Sculpture | null {
  // "switch-1-2" gives the kind switch, bay 1 and part 2. In "relay-Glow" the second word is no
  // number, so no bay is found and the control counts as not down.
  const [kind = "", bayName = "", part = ""] = id.split("-");
  const bay = bayName === "final" ? frame.finale : frame.bays[Number(bayName)];
  // Down while it is held, and for good once the bay is operated.
  const isDown = bay ? bay.operated || bay.holdAt > 0 : false;
  const lean = isDown ? -0.58 : 0;
  switch (kind) {
    case "switch": {
      const symbol = STAR_SYMBOLS[Number(part)] ?? "";
      // Until the order is complete just the last star pressed is lit; from then on all the
      // switches of that bay are.
      const isPressed = isShining(id, frame) || frame.bays[Number(bayName)]?.ordered === true;
      // The coloured cap sinks from 0.05 to 0.01 when it is pressed.
      const up = 0.05 - (isPressed ? PRESSED_DEPTH : 0);
      return new Sculpture()
        .rod(0.16, 0.06, [0, 0, 0], isPressed ? WORKING : INK.iron, { glow: isPressed ? 1 : 0 }, 10)
        .rod(0.12, 0.07, [0, up, 0], SYMBOL_COLOURS[symbol] ?? INLAY, { glow: 0.7 }, 10)
        .with(starSymbol(symbol), [0, 0.3, -0.05], 0, isPressed ? 0.65 : 0.5);
    }
    case "lever":
    case "ratchet":
      // The knob is set by the same lean as the rod, or it would float beside it: upright it is at
      // height 0.38, thrown at about 0.32 and 0.19 towards -z.
      return new Sculpture()
        .box([0.3, 0.1, 0.4], [0, 0, 0], INK.iron)
        .rod(0.035, kind === "lever" ? 0.36 : 0.27, [0, 0.08, 0], INK.gold, { turn: [lean, 0, 0] }, 6)
        .ball([0.11, 0.11, 0.11], [0, 0.04 + 0.34 * cos(lean), 0.34 * sin(lean)], INK.coral, { glow: 0.4 });
    case "coupling":
    case "socket":
      return new Sculpture()
        .box([0.9, 0.4, 0.7], [0, 0, 0], INK.copper)
        .rod(0.3, 0.16, [0, 0.4, 0], isDown ? WORKING : INK.iron, { glow: isDown ? 0.9 : 0 }, 10);
    case "brace":
      return new Sculpture()
        .box([0.25, 1.1, 0.25], [-0.3, 0, 0], INK.timber, { turn: [0, 0, -0.3] })
        .box([0.25, 1.1, 0.25], [0.3, 0, 0], INK.timber, { turn: [0, 0, 0.3] });
    case "relay":
      // Attuned means that the guide doesn't list this id among the idle apparatus.
      return apparatus(APPARATUS_COLOURS[bayName] ?? INK.gold, !idleApparatus(frame).includes(id));
    case "repair":
      return new Sculpture()
        .box([0.9, 0.6, 0.6], [0, 0, 0], frame.repairCompleted.includes(id) ? INK.copper : INK.darkTimber)
        .ring(0.25, 0.06, [0, 0.75, 0], INK.gold, {}, 12);
    case "clue":
      return starBoard(frame.bays[Number(bayName)]);
    case "bypass":
    case "release":
      return new Sculpture()
        .rod(0.12, 0.7, [0, 0, 0], INK.iron, {}, 8)
        .ring(0.28, 0.05, [0, 0.55, 0.5], kind === "bypass" ? INK.teal : INK.coral, {}, 14)
        .rod(0.04, 0.5, [0, 0.55, 0], INK.iron, { turn: [PI / 2, 0, 0] }, 6);
    case "observatory":
      // One comes in through the way out, and looks north: a gate would stand before oneself and the apparatus.
      if (bayName === "exit") return threshold();
      // The posts' inner faces are at 0.9 to either side, so the shining pane of 1.8 fills the gap
      // exactly.
      return new Sculpture()
        .box([0.4, 3, 0.4], [-1.1, 0, 0], INK.stone)
        .box([0.4, 3, 0.4], [1.1, 0, 0], INK.stone)
        .box([2.8, 0.45, 0.5], [0, 3, 0], INK.gold)
        .box([1.8, 3, 0.06], [0, 0, 0], 0x8fd8e0, { glow: 0.6 });
    default:
      // The instrument gets no shape from here. Other ids without a case get a plain stand, so
      // that they can still be seen.
      return id === "instrument"
        ? null
        : new Sculpture()
            .rod(0.35, 0.6, [0, 0, 0], INK.copper, {}, 9, 0.7)
            .ball([0.3, 0.3, 0.3], [0, 0.6, 0], INK.gold, { glow: 0.5 });
  }
}

function threshold(): Sculpture {
  // The shining slab is 0.01 higher than the gold one, which keeps their tops apart and leaves a
  // gold border of 0.15 all round.
  const way = new Sculpture()
    .box([2.6, 0.05, 1.5], [0, 0, 0], INK.gold)
    .box([2.3, 0.06, 1.2], [0, 0, 0], 0x8fd8e0, { glow: 0.6 });
  for (const x of [-1.5, 1.5])
    way.box([0.36, 0.8, 0.36], [x, 0, 0], INK.stone).box([0.44, 0.12, 0.44], [x, 0.8, 0], INK.gold);
  return way;
}

const APPARATUS_COLOURS: Readonly<Record<string, number>> = {
  Grove: 0x8fd67a,
  Gale: 0xa9dcf2,
  Glow: 0xffcf6e,
};

/** A crystal in a ring. Attuned, it shines and rises. */
function apparatus(colour: number, isAttuned: boolean): Sculpture {
  const up = isAttuned ? 0.34 : 0.18;
  const glow = isAttuned ? 1 : 0.25;
  // Two cones share one base, the lower one turned over, which makes a crystal with a long upper
  // and a short lower point.
  return new Sculpture()
    .cone(0.15, 0.32, [0, up, 0], colour, { glow }, 6)
    .cone(0.15, 0.14, [0, up, 0], colour, { turn: [PI, 0, 0], glow }, 6)
    .ring(0.24, 0.025, [0, up + 0.04, 0], isAttuned ? WORKING : INK.gold, { turn: [1.2, 0, 0], glow }, 16);
}

/** Large enough to be read on a phone. */
const BOARD_SIZE = 1.25;
/** Between two symbols on a star board. */
const SYMBOL_GAP = 0.8;

/** The order in which a bay's switches are pressed, once somebody has read it; what is pressed already lies on light. */
function starBoard(bay: FrameBay | undefined): Sculpture {
  // A missing bay counts as an unread one: no symbols and nothing pressed.
  const { sequence = [], order = 0 } = bay ?? {};
  // Three symbols need 2.7; an empty board keeps the least width of 2.
  const width = Math.max(2, sequence.length * SYMBOL_GAP + 0.3);
  const board = new Sculpture()
    .box([width + 0.24, 1.5, 0.12], [0, 0.6, 0], INK.darkTimber)
    .box([width, 1.26, 0.14], [0, 0.72, 0], 0x24406b);
  for (const x of [-0.5, 0.5]) board.box([0.14, 0.8, 0.1], [x * width, 0, -0.02], INK.darkTimber);
  // Three dim specks stand in while there is no sequence to show.
  if (sequence.length === 0)
    for (const [x, up] of [
      [-0.5, 1.2],
      [0.05, 1.5],
      [0.5, 1],
    ] as const)
      board.ball([0.16, 0.16, 0.06], [x, up, 0.08], 0x9fb4d0, { glow: 0.6 }, 0);
  sequence.forEach((symbol, index) => {
    // Centres the row on the board: three symbols are at -0.8, 0 and 0.8.
    const x = (index - (sequence.length - 1) / 2) * SYMBOL_GAP;
    board.with(starSymbol(symbol), [x, 1.35, 0.14], 0, 1.5);
    // With order 1 the first symbol alone lies on light; the symbol itself is drawn before this
    // return, so those still to come show too.
    if (index >= order) return;
    board
      .box([SYMBOL_GAP - 0.08, 1.1, 0.03], [x, 0.8, 0.07], 0x2f9c86, { glow: 0.7 })
      .box([SYMBOL_GAP - 0.08, 0.1, 0.06], [x, 0.76, 0.09], WORKING, { glow: 1 });
  });
  // Scaled as a whole at the end, so the measures above stay in the board's own units.
  return new Sculpture().with(board, [0, 0, 0], 0, BOARD_SIZE);
}

/** A valve, a brace, a crank, a gauge or a step of the works by the water, and of the two crossings. */
export function worksControl(part: string, isSet: boolean, isWorked: boolean): Sculpture {
  // Being worked outshines being set, whichever way the other flag stands.
  const light = isWorked ? WORKING : isSet ? INK.gold : INK.teal;
  const glow = isWorked ? 1 : isSet ? 0.5 : 0;
  const thing = new Sculpture();
  switch (part) {
    case "brace":
      for (const side of [-1, 1])
        thing.box([0.2, 1.3, 0.2], [side * (isSet ? 0.42 : 0.2), 0, 0], INK.timber, {
          turn: [0, 0, side * (isSet ? 0.45 : 0.1)],
        });
      return thing.box([0.9, 0.16, 0.24], [0, 0.95, 0], light, { glow });
    case "crank":
    case "winch":
      return thing
        .box([0.7, 0.8, 0.5], [0, 0, 0], INK.darkTimber)
        .rod(0.24, 0.9, [0.45, 0.72, 0], 0xcfa676, { turn: [0, 0, PI / 2], grain: 0.2 }, 9)
        .ring(0.34, 0.05, [0.52, 0.74, 0], light, { turn: [0, PI / 2, 0], glow }, 14);
    case "regulator":
      // This one shows its state by the needle alone, which swings from 0.8 to -0.8 when it is
      // set.
      return thing
        .rod(0.3, 0.9, [0, 0, 0], INK.copper, {}, 9, 0.7)
        .rod(0.42, 0.1, [0, 1.12, -0.05], INK.sail, { turn: [PI / 2, 0, 0] }, 14)
        .box([0.06, 0.32, 0.04], [0, 1.12, 0.08], INK.coral, { turn: [0, 0, isSet ? -0.8 : 0.8] });
    case "board":
    case "return":
      // The same cone points up for boarding and is turned over for the return.
      return thing
        .rod(0.75, 0.08, [0, 0, 0], INK.gold, { glow: 0.3 }, 16)
        .cone(
          0.28,
          0.4,
          [0, 0.5, 0],
          light,
          { turn: part === "board" ? [0, 0, 0] : [PI, 0, 0], glow: 0.7 },
          4,
        );
    case "console":
      return thing
        .box([0.9, 0.85, 0.5], [0, 0, 0], INK.stone, { grain: 0.14 })
        .box([0.8, 0.08, 0.5], [0, 0.9, 0.04], light, { turn: [0.4, 0, 0], glow });
    case "pin":
    case "socket":
      // A set pin stands 0.25 out of the stone instead of 0.75, as if pushed home.
      return thing
        .rod(0.34, 0.4, [0, 0, 0], INK.stone, { grain: 0.14 }, 8)
        .rod(0.12, isSet ? 0.25 : 0.75, [0, 0.35, 0], light, { glow }, 8);
    default:
      return thing
        .rod(0.14, 0.8, [0, 0, 0], INK.iron, {}, 8)
        .ring(0.36, 0.07, [0, 1.05, 0], light, { turn: [0.5, isSet ? 0.8 : 0, 0], glow }, 14);
  }
}
