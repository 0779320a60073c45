/*
 * Checks by numbers alone, with nothing drawn, where arrows and speech bubbles are placed and how
 * long a chat bubble lasts. The arrow tests set targets around the middle of one screen and send
 * them through placeGroupArrows; some pass the result on to partArrows, which gives way in the
 * order it receives. The expected values follow from the margins, steps and weights in the placing
 * code, so they must be worked out anew when one of those changes.
 */
import { expect, test } from "vitest";
import { addChatBubble, chatBubbleFade, nextBubbleRefreshMs } from "../shell/chatBubbles";
import { boxAround, type GroupArrowTarget, partArrows, placeGroupArrows } from "./groupArrows";
import { placeSpeechBubble } from "./placeSpeechBubble";

/**
 * Wider than 640, so the roomy margins hold: arrows lie between 92 and 1188 across and between 76
 * and 652 down.
 */
const SCREEN = { width: 1280, height: 800 };

/** In front of the camera and beyond the edge, under an angle from the middle. */
function at(degrees: number, change: Partial<GroupArrowTarget> = {}): GroupArrowTarget {
  const angle = (degrees * Math.PI) / 180;
  // From the middle at 640, 400. 2000 pixels lead past every corner, and y grows downwards, so 90
  // degrees is below.
  const x = 640 + Math.cos(angle) * 2000;
  const y = 400 + Math.sin(angle) * 2000;
  const id = `at ${degrees}`;
  return {
    id,
    label: id,
    distanceTiles: 9,
    kind: "member",
    x,
    y,
    depth: 5,
    rx: 0,
    ux: 0,
    inView: false,
    ...change,
  };
}

test("an arrow gives way to the whole rock of a cave, and close by to as much as it can", () => {
  const arrows = placeGroupArrows([at(0)], SCREEN);
  const { x, y } = arrows[0];
  const shiftBeside = (rx: number) => {
    const cards = boxAround({ x, y, depth: 20, rx, ux: 0 }, 4.5, SCREEN);
    return Math.abs(partArrows(arrows, { ...SCREEN, cards })[0].y - y);
  };
  // The arrow is at 1188, 400, which is 548 from the middle. At rx 60 the rock reaches 548 / 60 *
  // 4.5 = 41 pixels, raised to 60, and two steps of 54 clear it. At 25 it reaches 99 and takes
  // three. At 5 it would reach 493 but is held to 135, which with half an arrow's height, 27, is
  // just the 162 of three steps; a larger limit would leave the arrow where it was.
  expect([60, 25, 5].map(shiftBeside)).toEqual([108, 162, 162]);
});

test("members close together share an arrow, named after the nearer", () => {
  expect(placeGroupArrows([at(0), at(10, { distanceTiles: 4 })], SCREEN)).toMatchObject([
    { label: "at 10 +1", distanceTiles: 4, count: 2, memberIds: ["at 10", "at 0"] },
  ]);
  // 20 degrees are 0.35 radians, more than the 0.28 within which members share; the 10 degrees
  // above are 0.17.
  expect(placeGroupArrows([at(0), at(20)], SCREEN)).toHaveLength(2);
  expect(placeGroupArrows([at(0), at(5, { kind: "leader" })], SCREEN).map(({ kind }) => kind)).toEqual([
    "leader",
    "member",
  ]);
});

test("whoever is behind lies below, on their own side", () => {
  // With a depth below 0 the place on the screen, far to the right here, is ignored and rx
  // decides. The angle comes from -4 across and 4 * 0.45 + 0.1 = 1.9 down, about 25 degrees below
  // the level.
  const behind = at(0, { depth: -3, rx: -4, ux: 0 });
  const [{ angleRad, x }] = placeGroupArrows([behind], SCREEN);
  expect(Math.sin(angleRad)).toBeGreaterThan(Math.sin((24 * Math.PI) / 180));
  expect(x).toBeLessThan(640);
});

test("arrows keep clear of the map's corner on either hand, and of the map", () => {
  // The ray meets the upper edge at about 121, 76, inside the corner of 132 by 148, and is pushed
  // sideways to x 140.
  const towardsCorner = at(180 + 32);
  const [right] = placeGroupArrows([towardsCorner], SCREEN);
  expect(right.x >= 132 || right.y >= 148).toBe(true);
  const [left] = placeGroupArrows([at(-32)], { ...SCREEN, leftHand: true });
  expect(left.x <= 1280 - 132 || left.y >= 148).toBe(true);
  const mapFrame = { left: 60, right: 160, top: 300, bottom: 500 };
  // The arrow would be at 92, 400, so it goes 20 below the map. With the map's end at 700 that
  // would be 720, past the rim at 652, and the arrow is dropped.
  expect(placeGroupArrows([at(180)], { ...SCREEN, mapFrame })[0].y).toBe(520);
  expect(placeGroupArrows([at(180)], { ...SCREEN, mapFrame: { ...mapFrame, bottom: 700 } })).toEqual([]);
  expect(placeGroupArrows([at(0)], { width: 800, height: 100 })).toEqual([]);
});

test("the name of a member makes way for the meeting place that lies the same way", () => {
  // The two members are 18 degrees apart, just too far to share. The one at 2 degrees starts at y
  // 419, finds no room a step up, and goes a step down to 473.
  const arrows = placeGroupArrows([at(0, { kind: "waypoint" }), at(2), at(20)], SCREEN);
  const [meeting, ...members] = partArrows(arrows, SCREEN).map(({ y }) => y);
  expect(meeting).toBe(arrows[0].y);
  for (const y of members) expect(Math.abs(y - meeting)).toBeGreaterThanOrEqual(54);
  expect(Math.abs(members[0] - members[1])).toBeGreaterThanOrEqual(54);
});

test("an arrow goes up from under a card", () => {
  const [below] = placeGroupArrows([at(90)], SCREEN);
  const card = { left: 0, right: 1280, top: below.y - 20, bottom: 800 };
  const [moved] = partArrows([below], { ...SCREEN, cards: [card] });
  expect(moved).toMatchObject({ x: below.x, y: below.y - 54 });
});

const BUBBLE = { bubbleWidth: 200, bubbleHeight: 40, fadeDriftPx: 0, reducedMotion: false };
const PHONE = { viewportWidth: 390, viewportHeight: 844 };

test("a bubble at the edge is pushed in, and its tail stays with the speaker", () => {
  const place = {
    ...BUBBLE,
    anchorX: 5,
    anchorY: 30,
    fadeDriftPx: 3,
    viewportWidth: 800,
    viewportHeight: 600,
  };
  // Half the width is 100, so x is held at 12 + 100 and y at 58, less 3 of drift. The tail would
  // need -107 but stops 16 short of the bubble's end.
  expect(placeSpeechBubble(place)).toEqual({ x: 112, y: 55, tailOffsetPx: -84 });
});

const WHOLE_PHONE = { left: 0, right: 390, top: 0, bottom: 844 };
const FIGURE = { left: 170, right: 220, top: 340, bottom: 420 };

// Sideways counts 1.5 and down 2 for each pixel. Above both boxes costs 112 against 132 below the
// figure; beside the map costs 1.5 * 118 = 177 against 212 below it.
test.each([
  ["above one's own figure", { anchorX: 230, anchorY: 400 }, [FIGURE], { x: 230, y: 334 }],
  [
    "above what was said there last",
    { anchorX: 230, anchorY: 400 },
    [FIGURE, { left: 100, right: 300, top: 294, bottom: 334 }],
    { x: 230, y: 288 },
  ],
  [
    "out from under the map",
    { anchorX: 40, anchorY: 150 },
    [{ left: 12, right: 124, top: 62, bottom: 210 }],
    { x: 230, y: 150 },
  ],
  [
    "below the cards at the upper edge",
    { anchorX: 200, anchorY: 90 },
    [{ left: 12, right: 378, top: 12, bottom: 110 }],
    { x: 200, y: 156 },
  ],
  ["nowhere else where nothing is free", { anchorX: 200, anchorY: 90 }, [WHOLE_PHONE], { x: 200, y: 90 }],
])("a bubble goes %s", (_, anchor, taken, at) => {
  expect(placeSpeechBubble({ ...BUBBLE, ...PHONE, ...anchor, taken })).toMatchObject(at);
});

test("one bubble for each speaker, gone when its time is up", () => {
  const line = { event_id: "1", account_id: "a", text: "x".repeat(40) };
  const first = addChatBubble([], line, 0);
  expect(first).toMatchObject([{ fadeStartAt: 5500, expiresAt: 6150 }]);
  // The end itself already counts as expired.
  expect(chatBubbleFade(first[0], 6150).expired).toBe(true);
  expect(nextBubbleRefreshMs(first, 6000)).toBe(170);
  expect(addChatBubble(first, { ...line, text: "\u0007 \n" }, 10)).toEqual(first);
  expect(addChatBubble(first, { ...line, event_id: "2", text: "y" }, 10)).toHaveLength(1);
});
