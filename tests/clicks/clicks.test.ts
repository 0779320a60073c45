import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { nameLinePerM } from "@brindova/content/name-size";
import { givesWay } from "@brindova/content/scenery/sight-line";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { pickName } from "@brindova/main/engine3d/picking/names";
import { projectPoint, rayThrough } from "@brindova/main/engine3d/picking/projection";
import { groundHit } from "@brindova/main/engine3d/picking/rays";
import { HOUSE_BARREL_M } from "@brindova/renderer/buildings/homes";
import { LIFTED_M } from "@brindova/renderer/buildings/Roofs";
import { hasOpenFloor } from "@brindova/renderer/eyeGeometry";
import type { FrameStructure } from "@brindova/renderer/records";
import { bodyAt, drawnThings, meetingWith } from "@brindova/renderer/testing/drawn";
import { walkableNear } from "@brindova/rules/game/collision";
import type { Vector3 } from "three";
import { expect, test, vi } from "vitest";
import { DESK, PHONE, type View, villageOf } from "./village";

/** Buildings differ a little by their ids: here they are the same in every run, and so is what is measured. */
vi.mock("node:crypto", async (original) => {
  let last = 0;
  const randomUUID = () => `00000000-0000-4000-8000-${String(++last).padStart(12, "0")}`;
  return { ...(await original<typeof import("node:crypto")>()), randomUUID };
});

/**
 * What the renderer draws at many points of the picture, against what a click there means. It walks through a homestead
 * and a village whose buildings stand as close as they can.
 */

/** The way to what a click means takes most of its time, and is tested by itself. */
vi.mock("@brindova/main/scene/tapWalk", () => ({
  planFarWalkPath: (_from: unknown, goal: unknown) => ({ path: [goal] }),
}));

const HOMESTEAD: readonly BuildingTemplateId[] = [
  ...(["CABIN", "WORKSHOP", "BLACKSMITH", "SAWMILL", "FARM_SILO", "FARM_BARN"] as const),
  ...(["FARM_PLOT", "GREENHOUSE", "MARKET_STORE", "MAILBOX", "GUILD_CHAPTERHOUSE", "LANTERN"] as const),
];
const VILLAGE: readonly BuildingTemplateId[] = [
  ...(["CABIN", "WORKSHOP", "CABIN", "FOUNDRY", "BOATHOUSE", "STUDIO_HALL"] as const),
  ...(["COMMUNITY_HALL", "CABIN", "CHART_HOUSE", "BLACKSMITH", "SAWMILL", "MARKET_STORE"] as const),
];
const POSES = 60;
const POINTS = 40;
/** Around the middle of the village, in world units. */
const STROLL = 350;
/** Around a building, in world units. */
const BESIDE = 160;
const DRY_M = 0.5;
/** Further away things are too small to click. */
const FARTHEST_M = 70;
const SMALL_PLANTS = /flower|fern|reed|lilypad|shrub|berry_bush|log/;

interface Seen {
  kind: "building" | "find" | "scenery" | "person";
  id: string;
  distance: number;
  /** Of an open workplace: one walks in over it. */
  isFloor?: boolean;
}

const FLOOR_M = 0.5;

/**
 * Parts of a building at which nothing is to be done: the barrel beside the door of a House, the benches of a hall, and its
 * posts for whoever is inside.
 */
function isIdlePart(
  { templateId, rotation, ...building }: FrameStructure,
  { x, z }: Vector3,
  riseM: number,
  isInside: boolean,
) {
  const turn = (rotation * Math.PI) / 180;
  const [east, south] = [x - building.x, z - building.z];
  const aside = east * Math.cos(turn) + south * Math.sin(turn);
  const ahead = south * Math.cos(turn) - east * Math.sin(turn);
  if (templateId === "COMMUNITY_HALL") {
    const isBoard = Math.abs(aside) < BOARD_HALF_M && ahead > 2.5;
    return isInside ? !isBoard : riseM < 1.5 && Math.max(Math.abs(aside), Math.abs(ahead)) < 2.5;
  }
  return (
    templateId === "CABIN" && Math.hypot(aside - HOUSE_BARREL_M.x, ahead - HOUSE_BARREL_M.z) < BARREL_RADIUS_M
  );
}

const BARREL_RADIUS_M = 0.36;
const BOARD_HALF_M = 0.6;

const BOAT = "coastal-skiff";

/** Everything that is drawn at a point, the nearest first. Small plants hide hardly anything, and can be overlooked. */
function eyesOf(
  { screen, drawn, people, feet, eye, outdoors, cutter, context }: View,
  overlooked = SMALL_PLANTS,
) {
  const things = [
    ...drawn.structures.map((thing) => ({ kind: "building" as const, ...thing })),
    ...drawn.nodes.map((thing) => ({ ...thing, kind: "find" as const })),
    ...drawn.features
      .filter(({ kind }) => !overlooked.test(kind))
      .map((thing) => ({ ...thing, kind: "scenery" as const })),
  ];
  const look = drawnThings(outdoors, eye.camera, things);
  const chest = { ...feet, y: feet.y + 1 };
  return (x: number, y: number): Seen[] => {
    const seen: Seen[] = look((x / screen.width) * 2 - 1, 1 - (y / screen.height) * 2)
      .filter(({ point }) => !givesWay(eye.camera.position, chest, point))
      .filter(({ point }) => point.y > outdoors.heightAt(point.x, point.z))
      .filter(({ thing, riseM }) => riseM < LIFTED_M || !outdoors.lifted.has(thing.id))
      .filter(({ thing, point }) => point.y < outdoors.topOf(thing))
      .map(({ thing, point, distance, riseM }) => {
        const { id } = thing;
        const kind =
          "templateId" in thing && isIdlePart(thing, point, riseM, outdoors.lifted.has(id))
            ? "scenery"
            : thing.kind;
        const isFloor = "templateId" in thing && hasOpenFloor(thing) && riseM < FLOOR_M;
        return { kind, id, distance, isFloor };
      });
    const boat = cutter && meetingWith(cutter);
    const ray = rayThrough(x, y, context.pose, screen)!;
    const isBoat = cutter && boat && boat.point.y > 0 && boat.point.y < outdoors.topOf(cutter);
    if (isBoat && groundHit(ray, boat.distance, outdoors.heightAt) === undefined)
      seen.push({ kind: "building", id: BOAT, distance: boat.distance });
    for (const person of people) {
      const distance = bodyAt({ x: person.x, y: outdoors.footingAt(person.x, person.z), z: person.z });
      if (distance !== undefined) seen.push({ kind: "person", id: person.id, distance });
    }
    return seen.sort((a, b) => a.distance - b.distance);
  };
}

/** Nothing else may be used, and what nothing can be done with may only be named. */
function isMeant(
  { kind, id, isFloor }: Seen,
  { used, named, isScenery }: ReturnType<View["clickAt"]>,
): boolean {
  // From outside, the floor leads in, and so do the benches on it.
  if (isFloor && (used === undefined || used.includes(id))) return true;
  if (kind === "scenery") return isScenery === true && used === undefined;
  return used === undefined ? named === id : used.includes(id) || named === id;
}

function diceFrom(seed: number): () => number {
  let last = seed;
  return () => {
    last = (last * 16807) % 2147483647;
    return last / 2147483647;
  };
}

test("a click means what is drawn there", () => {
  const chance = diceFrom(5);
  const all = { clicks: 0, right: 0 };
  const overlapping = { clicks: 0, right: 0 };
  for (const buildings of [HOMESTEAD, VILLAGE]) {
    const { middle, lookFrom } = villageOf(buildings, 3);
    for (let pose = 0; pose < POSES; ) {
      const near = (at: number) => at + (2 * chance() - 1) * STROLL;
      const view = lookFrom({ x: near(middle.x), y: near(middle.y) }, chance() * 2 * Math.PI);
      if (view.feet.y < DRY_M) continue;
      pose++;
      const seenAt = eyesOf(view);
      for (let tries = 0, clicks = 0; tries < 10 * POINTS && clicks < POINTS; tries++) {
        const at = { x: chance() * DESK.width, y: chance() * DESK.height };
        const seen = seenAt(at.x, at.y);
        const [first] = seen;
        // Names are drawn over everything.
        if (!first || first.distance > FARTHEST_M || pickName(view.context, at.x, at.y)) continue;
        clicks++;
        const behind = seen.find(({ kind, id }) => kind === "building" && id !== first.id);
        const counts = first.kind === "building" && behind ? [all, overlapping] : [all];
        const isRight = isMeant(first, view.clickAt(at));
        for (const count of counts) {
          count.clicks++;
          if (isRight) count.right++;
        }
      }
    }
  }
  expect(all.clicks).toBeGreaterThan(1500);
  // Measured are 97.7 % and 98.5 %, and up to half a percent less at other points. Half of the others lie within two pixels of an edge.
  expect(all.right / all.clicks).toBeGreaterThan(0.97);
  expect(overlapping.right / overlapping.clicks).toBeGreaterThan(0.974);
}, 600_000);

/** Before some of the World Gateways one sees every kind of land. */
const PLACES = WORLD_WAYGATES.filter((_, index) => index % 3 === 0).slice(0, 10);
const SIDES = 4;
/** How far apart one looks for things in the picture, and how often one must see them to click them. */
const GRID_PX = 16;
const LEAST_SEEN = 4;

/** Each thing that one sees there, where most of it shows. */
function thingsIn({ screen }: View, seenAt: ReturnType<typeof eyesOf>): { x: number; y: number }[] {
  const shown = new Map<string, { x: number; y: number }[]>();
  for (let y = GRID_PX; y < screen.height; y += GRID_PX) {
    for (let x = GRID_PX; x < screen.width; x += GRID_PX) {
      const [first] = seenAt(x, y);
      if (!first || first.distance > FARTHEST_M) continue;
      shown.set(first.id, [...(shown.get(first.id) ?? []), { x, y }]);
    }
  }
  return [...shown.values()].flatMap((points) => {
    const middle = (side: "x" | "y") => points.reduce((sum, at) => sum + at[side], 0) / points.length;
    const [x, y] = [middle("x"), middle("y")];
    const away = (at: { x: number; y: number }) => Math.hypot(at.x - x, at.y - y);
    return points.length < LEAST_SEEN ? [] : points.toSorted((a, b) => away(a) - away(b)).slice(0, 1);
  });
}

test.each([
  ["click", DESK],
  ["tap", PHONE],
])(
  "all over the world a %s on a thing means it, and is answered",
  (_, screen) => {
    const { lookFrom } = villageOf([], 0, screen);
    const clicks = { all: 0, right: 0, silent: 0 };
    for (const { arrivalX, arrivalY } of PLACES) {
      for (let side = 0; side < SIDES; side++) {
        const view = lookFrom({ x: arrivalX, y: arrivalY }, (side * 2 * Math.PI) / SIDES);
        const seenAt = eyesOf(view);
        for (const at of thingsIn(view, seenAt)) {
          // Names are drawn over everything.
          if (pickName(view.context, at.x, at.y)) continue;
          const answer = view.clickAt(at);
          clicks.all++;
          if (isMeant(seenAt(at.x, at.y)[0]!, answer)) clicks.right++;
          if (answer.used === undefined && !answer.isTold) clicks.silent++;
        }
      }
    }
    expect(clicks.all).toBeGreaterThan(200);
    expect(clicks.silent).toBe(0);
    // Measured are 98.1 %, both times.
    expect(clicks.right / clicks.all).toBeGreaterThan(0.97);
  },
  600_000,
);

/** The letters begin so high above the feet, and so far away they are still drawn. */
const LETTERS_UP_M = 1.98;
const NAMED_WITHIN_M = 30;
/** Lower shores are drawn higher or lower than the page knows them, in metres. */
const INLAND_M = 1.2;

test("a click on a friend's name means the friend, also where a building hides them", () => {
  const chance = diceFrom(11);
  const { middle, structures, friends, lookFrom } = villageOf(VILLAGE, 3);
  const all = { clicks: 0, right: 0 };
  const hidden = { clicks: 0, right: 0 };
  for (let pose = 0; pose < POSES; ) {
    const near = (at: number) => at + (2 * chance() - 1) * STROLL;
    const openPlace = (): { x: number; y: number } => {
      const place = { x: near(middle.x), y: near(middle.y) };
      return walkableNear(structures, place)(place) ? place : openPlace();
    };
    for (const { account, record } of friends) {
      account.characterName = "Mirelle";
      record.position = openPlace();
    }
    const place = openPlace();
    const view = lookFrom(place, Math.atan2(place.x - middle.x, place.y - middle.y));
    if (view.feet.y < DRY_M) continue;
    pose++;
    const seenAt = eyesOf(view);
    for (const { id, x, z } of view.people) {
      if (view.outdoors.heightAt(x, z) < INLAND_M) continue;
      const { position } = view.eye.camera;
      const foot = { x, y: view.outdoors.footingAt(x, z) + LETTERS_UP_M, z };
      const awayM = position.distanceTo(foot as Vector3);
      const halfLineM = (nameLinePerM(DESK.height) * awayM) / 2;
      const at = projectPoint({ ...foot, y: foot.y + halfLineM }, view.context.pose, DESK.width, DESK.height);
      if (!at || awayM > NAMED_WITHIN_M || Math.abs(at.x - DESK.width / 2) > DESK.width / 2) continue;
      const [first] = seenAt(at.x, at.y);
      const isHidden = first?.kind === "building" && first.distance < awayM;
      const isRight = view.clickAt(at).used === `peer:${id}`;
      for (const count of isHidden ? [all, hidden] : [all]) {
        count.clicks++;
        if (isRight) count.right++;
      }
    }
  }
  expect(hidden.clicks).toBeGreaterThan(10);
  // Measured are 94 % and 93 %: some names move up to make room for others, and some hang over a step.
  expect(all.right / all.clicks).toBeGreaterThan(0.9);
  expect(hidden.right / hidden.clicks).toBeGreaterThan(0.9);
}, 600_000);

/** Around the pointer, in pixels, as far as a finger misses. */
const RINGS_PX = [0, 4, 8, 12, 16, 20, 25];
const DIRECTIONS = 12;

/** Whether a thing shows at the pointer, or is the nearest to it. Nobody tells one ring from the next. */
function isNearest(seenAt: ReturnType<typeof eyesOf>, at: { x: number; y: number }, id: string): boolean {
  let ringsLeft = 2;
  for (const px of RINGS_PX) {
    const shown = Array.from({ length: px === 0 ? 1 : DIRECTIONS }, (_, direction) => {
      const angle = (direction * 2 * Math.PI) / DIRECTIONS;
      return seenAt(at.x + px * Math.cos(angle), at.y + px * Math.sin(angle))[0]?.id;
    });
    if (shown.includes(id)) return true;
    if (shown.some(Boolean)) ringsLeft--;
    if (ringsLeft === 0) return false;
  }
  return false;
}

test.each([
  // Measured are 0.9 % and 0.6 %: the boxes of a sloping roof stick out of it by a few centimetres.
  ["mouse", DESK, 0.011],
  ["finger", PHONE, 0.008],
])(
  "beside one's buildings a %s opens nothing but what it points at",
  (_, screen, most) => {
    const chance = diceFrom(7);
    const { doorsteps, lookFrom } = villageOf(HOMESTEAD, 4, screen);
    const opened = { all: 0, unmeant: 0 };
    for (let pose = 0; pose < POSES; ) {
      const doorstep = doorsteps[pose % doorsteps.length]!;
      const near = (at: number) => at + (2 * chance() - 1) * BESIDE;
      const view = lookFrom({ x: near(doorstep.x), y: near(doorstep.y) }, chance() * 2 * Math.PI);
      if (view.feet.y < DRY_M) continue;
      pose++;
      const seenAt = eyesOf(view);
      for (let click = 0; click < 2 * POINTS; click++) {
        const at = { x: chance() * screen.width, y: chance() * screen.height };
        const { used } = view.clickAt(at);
        const building = view.drawn.structures.find(({ id }) => used?.includes(id.replace("sea-cave:", "")));
        if (!building || pickName(view.context, at.x, at.y)) continue;
        opened.all++;
        if (!isNearest(seenAt, at, building.id)) opened.unmeant++;
      }
    }
    expect(opened.all).toBeGreaterThan(500);
    expect(opened.unmeant / opened.all).toBeLessThan(most);
  },
  600_000,
);

/** From the start, in world units: a bare beach, bushes along the water, and woods down to it. */
const SHORES = [
  { east: 0, south: 0 },
  { east: -5908, south: -1046 },
  { east: 2738, south: 3572 },
  { east: -12480, south: 5147 },
];
const NO_PLANT = /^$/;

test("whoever taps the boat does not hear of the plants beside it", () => {
  const chance = diceFrom(9);
  const taps = { all: 0, onPlants: 0 };
  for (const shore of SHORES) {
    const { doorsteps, lookFrom } = villageOf(["CABIN"], 0, PHONE, shore);
    const berth = lookFrom(doorsteps[0]!, 0).context.skiffBerth!;
    for (let pose = 0; pose < POSES; pose++) {
      const [east, south] = [(2 * chance() - 1) * STROLL, (2 * chance() - 1) * STROLL];
      const view = lookFrom({ x: berth.x + east, y: berth.y + south }, Math.atan2(east, south));
      if (view.feet.y < DRY_M) continue;
      const seenAt = eyesOf(view, NO_PLANT);
      const middle = projectPoint(view.cutter!, view.context.pose, PHONE.width, PHONE.height);
      if (!middle) continue;
      for (let tap = 0; tap < POINTS; tap++) {
        const at = { x: middle.x + (2 * chance() - 1) * 150, y: middle.y + (2 * chance() - 1) * 60 };
        if (seenAt(at.x, at.y)[0]?.id !== BOAT) continue;
        taps.all++;
        if (view.clickAt(at).isScenery) taps.onPlants++;
      }
    }
  }
  expect(taps.all).toBeGreaterThan(500);
  expect(taps.onPlants / taps.all).toBeLessThan(0.025);
}, 600_000);
