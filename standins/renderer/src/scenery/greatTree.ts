/*
 * Builds the tall climbable tree as one Sculpture. greatTree lays the trunk and its ridges, then
 * hands the same tree to addRoots, addRamp, addDeck and addCrown, which add to it and return
 * nothing. Most positions go through at, from a bearing in degrees, a distance from the trunk's
 * axis and a height. What can be walked on takes its measures from the imported climbing rules, so
 * a change there moves the shape too.
 */
import {
  aroundTrunk,
  climbAt,
  DECK,
  RAMP,
  ROOT,
  TRUNK_RADIUS,
  WAY_UP,
} from "@brindova/content/scenery/great-trees";
import { darker } from "../buildings/parts";
import { Sculpture, type Triple } from "../shapes/Sculpture";

const BARK = 0x76553f;
const PLANK = 0xb98f61;
const LEAF = 0x69a562;
const LIGHT_LEAF = 0x86bf70;
const LAMP = 0xffd98a;
const MOSS = 0x8a9a58;
const ROPE = 0xd8c79a;
const RAD = Math.PI / 180;

const at = (bearing: number, away: number, up: number): Triple => {
  const { x, z } = aroundTrunk(bearing, away);
  return [x, up, z];
};

/** A tree as high as a church, with its way up: what one walks on lies where the rules of climbing have it. */
export function greatTree(): Sculpture {
  const tree = new Sculpture();
  tree.rod(TRUNK_RADIUS, DECK.heightM + 1.2, [0, -1.6, 0], BARK, { grain: 0.2, fade: 0.18 }, 13, 0.82);
  // Nine ridges 40 degrees apart, shifted by 0, 6 or 12 degrees: they stand at 0, 46, 92, 120, 166
  // and so on, with uneven gaps.
  for (let ridge = 0; ridge < 9; ridge++) {
    const bearing = ridge * 40 + (ridge % 3) * 6;
    const turn: Triple = [-0.038, bearing * RAD, 0];
    tree.rod(
      1 + (ridge % 3) * 0.2,
      DECK.heightM,
      at(bearing, 4.6, -0.8),
      darker(BARK, 0.94),
      { turn, grain: 0.2 },
      5,
      0.7,
    );
  }
  addRoots(tree);
  addRamp(tree);
  addDeck(tree);
  addCrown(tree);
  return tree;
}

function addRoots(tree: Sculpture): void {
  const { halfWidth, begins, length, topM } = ROOT;
  const end = begins + length;
  const [left, right] = [-halfWidth, halfWidth];
  const inside = RAMP.inner - 0.8;
  const root = (size: Triple, place: Triple, bearing: number) =>
    tree.ball(size, place, BARK, { turn: [0, bearing * RAD, 0], rough: 0.16, grain: 0.16, fade: 0.2 });
  const buttress = (bearing: number, bulk: number) =>
    tree.rod(bulk, 8.4, at(bearing, 4.3, 3.4), BARK, { turn: [2.05, bearing * RAD, 0], grain: 0.2 }, 7, 0.5);
  // The corners run counterclockwise as seen from above, so the sheet faces up; the other way
  // round it would show only from below.
  const across = (from: number, high: number, to: number, low: number) =>
    tree.sheet(
      [
        [left, high, from],
        [left, low, to],
        [right, low, to],
        [right, high, from],
      ],
      MOSS,
    );
  // Level from just inside the ramp to where the root begins, then sloping down to the ground at
  // its end.
  across(inside, topM, begins, topM);
  across(begins, topM, end, 0);
  for (const side of [left, right]) {
    for (let along = begins - 2; along < end; along += 3) {
      const high = 2.3 - ((along - begins) / length) * 1.1;
      root([2, high, 4.6], [side + Math.sign(side) * 1.3, -0.75, along], 0);
    }
  }
  // Starting at 24 and ending by 340 leaves a gap round bearing 0, where the walkable root runs
  // out along z.
  for (let bearing = 24; bearing < 340; bearing += 15.8) {
    root([4.7, 1.7 + ((bearing * 7) % 5) * 0.14, 2], at(bearing, 11.4, -0.6), bearing);
  }
  for (const bearing of BUTTRESSES) buttress(bearing, 1.3);
  // Nobody passes under the landing to the root.
  const closed = (WAY_UP.wall + WAY_UP.root) / 2;
  buttress(closed, 1.5);
  root([2.2, 2.2, 5.6], at(closed, 8.4, -0.5), closed);
}

/** They carry the trunk. */
const BUTTRESSES = [38, 84, 131, 178, 224, 268, 302] as const;

function addRamp(tree: Sculpture): void {
  const wide = RAMP.outer - RAMP.inner + 0.8;
  const middle = (RAMP.outer + RAMP.inner) / 2;
  const step = 5;
  for (let bearing = WAY_UP.ramp + step / 2; bearing < WAY_UP.landing; bearing += step) {
    const on = aroundTrunk(bearing, middle);
    // The height comes from the climbing rules at the plank's middle; where they give none, the
    // plank lies at 0.
    const up = climbAt(on.x, on.z)?.elevM ?? 0;
    const turn: Triple = [0, bearing * RAD, 0];
    // Grows by one with each plank: colours alternate, and posts, props and lamps come at most
    // every 10, 30 and 55 degrees.
    const number = Math.round(bearing / step);
    // Lowered by its own thickness, so that its upper face is at the height one walks on.
    tree.box([0.98, 0.22, wide], at(bearing, middle, up - 0.22), number % 2 ? PLANK : darker(PLANK, 0.93), {
      turn,
      grain: 0.12,
    });
    if (up > 1.8 && number % 2 === 0) {
      tree.box([0.12, 1.05, 0.12], at(bearing, RAMP.outer + 0.25, up), darker(PLANK, 0.7), { turn });
      tree.box([2, 0.09, 0.09], at(bearing + step, RAMP.outer + 0.25, up + 1.34), ROPE, {
        turn: [0, (bearing + step) * RAD, 0.4],
      });
    }
    // Tilted by 1.05 radians, a prop of 4.6 rises about 2.3 from its foot at up - 3.4 and ends
    // about 1.1 under the walking height.
    if (up > 2.4 && number % 6 === 0) {
      tree.rod(
        0.22,
        4.6,
        at(bearing, RAMP.inner - 0.9, up - 3.4),
        BARK,
        { turn: [1.05, bearing * RAD, 0] },
        5,
      );
    }
    if (number % 11 === 0)
      tree.ball([0.42, 0.5, 0.42], at(bearing, RAMP.outer + 0.25, up + 1.1), LAMP, { glow: 1 });
  }
}

function addDeck(tree: Sculpture): void {
  const floor = DECK.heightM - 0.35;
  tree.rod(DECK.radius, 0.35, [0, floor, 0], PLANK, { grain: 0.16 }, 18);
  const turn: Triple = [0, WAY_UP.landingMiddle * RAD, 0];
  const long = RAMP.outer - 4;
  // Reaches from 4 out to the ramp's outer edge. Being 0.34 thick on the same floor, its top lies
  // 0.01 below the round deck's, so the two do not flicker where they overlap.
  tree.box(
    [DECK.landingHalfWidth * 2, 0.34, long],
    at(WAY_UP.landingMiddle, 4 + long / 2, floor),
    darker(PLANK, 0.95),
    { turn, grain: 0.12 },
  );
  for (let bearing = 0; bearing < 360; bearing += 18) {
    // Degrees between post and landing, the short way round: for 342 and a middle of 10, 872 % 360
    // - 180 is -28, so 28, and the post is left out to keep the way open.
    const aside = Math.abs(((bearing - WAY_UP.landingMiddle + 540) % 360) - 180);
    if (aside < 30) continue;
    const facing: Triple = [0, bearing * RAD, 0];
    tree.box([0.14, 1.1, 0.14], at(bearing, DECK.radius - 0.1, DECK.heightM), darker(PLANK, 0.7), {
      turn: facing,
    });
    tree.box([2, 0.1, 0.1], at(bearing, DECK.radius - 0.1, DECK.heightM + 0.98), ROPE, { turn: facing });
    if (bearing % 72 === 0)
      tree.ball([0.5, 0.6, 0.5], at(bearing, DECK.radius - 0.1, DECK.heightM + 1.2), LAMP, { glow: 1 });
  }
  // Something to sit down by.
  tree.rod(0.75, 0.55, [0, DECK.heightM, 0], BARK, { grain: 0.2 }, 9, 0.94);
}

/** High over the deck and open to the sides: one climbs up to look around. */
function addCrown(tree: Sculpture): void {
  const leaves = { sway: 0.35, fade: 0.26, rough: 0.16, grain: 0.12 };
  for (let bough = 0; bough < 7; bough++) {
    // None of them leans over the landing.
    const bearing = bough * (360 / 7) + 28.5;
    tree.rod(
      0.62,
      11.5,
      at(bearing, 3.8, DECK.heightM - 3.6),
      BARK,
      { turn: [0.72, bearing * RAD, 0], grain: 0.16 },
      6,
      0.5,
    );
    const high = DECK.heightM + 4.6 + (bough % 2) * 1.6;
    tree.ball([11, 5.6, 11], at(bearing, 11.2, high), bough % 2 ? LEAF : darker(LEAF, 1.08), leaves);
    // The lowest of these begin 3.4 above the deck, 4.6 less 1.2, which keeps the view open below
    // them.
    tree.ball([6.4, 3.4, 6.4], at(bearing + 24, 14.4, high - 1.2), darker(LEAF, 0.94), leaves);
  }
  tree.ball([19, 7.4, 19], [0, DECK.heightM + 8.2, 0], LIGHT_LEAF, leaves);
  tree.ball([11, 4.8, 11], [1.5, DECK.heightM + 12.6, -1], darker(LIGHT_LEAF, 1.08), leaves);
}
