/*
 * Checks where portals may stand and whom they let through. The first tests call `gateNear`
 * directly with structures, scenery or a dragon placed to spoil particular directions, and look at
 * which arch it picks. The later ones summon portals by command, walk players to the approach and
 * step through, so they also cover the way from a shown target to the arrival point. Distances are
 * in world units, 16 to the metre and 32 to the tile.
 */
import { solidsAround } from "@brindova/content/scenery/around";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { DRIFTLINE_ANCHOR } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { isClearOfScenery } from "@brindova/rules/locomotion/scenery-guards";
import { expect, test } from "vitest";
import { act, ask, emptyWorld, join, seen } from "../../testing/worlds";
import { HEAD_START } from "../headStart";
import { SUBJECTS } from "../index";
import { portalsSeenBy } from "./index";
import { gateNear } from "./Portals";

test("a portal that is opened at the door of a house stands beside it, where the house hides nobody", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const { door, outward } = structureDoor(world.homeOf(mara.account.id)!);
  const gate = gateNear({ structures: world.structures }, door)!;
  // How far the arch lies in front of the door, as a share of its 88 units of distance: 1 is
  // straight ahead and 0 is right beside it. With `outward` of length 1, below 0.6 means more than
  // about 53 degrees to the side.
  const ahead = ((gate.arch.x - door.x) * outward.x + (gate.arch.y - door.y) * outward.y) / 88;
  expect(ahead).toBeLessThan(0.6);
  const other = gateNear({ structures: world.structures }, door, { otherArch: gate.arch })!;
  // Candidates lie 22.5 degrees apart on one circle. Three steps are only about 98 units, under
  // the 100 that `gateNear` asks for, so the second arch is at least a quarter turn away.
  expect(planeDistance(gate.arch, other.arch)).toBeGreaterThan(90);
});

test("a portal stands beside a field, not in it", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const tile = (at: number) => Math.floor(at / 32);
  const { x, y } = mara.record.position;
  const [bed] = world.ownedBy(mara.account.id);
  // Nine by nine plots with the player's tile in the middle, copied from something Mara owns. An
  // arch is 2.75 tiles away, so every direction ends on a plot, and a gate must still be found.
  const field = Array.from({ length: 81 }, (_, index) => ({
    ...bed,
    id: `bed-${index}`,
    templateId: "FARM_PLOT" as const,
    x: tile(x) - 4 + (index % 9),
    y: tile(y) - 4 + Math.floor(index / 9),
  }));
  expect(gateNear({ structures: field }, mara.record.position), "amid a large one").toBeDefined();
  // In all directions but one.
  const beds = field.filter((one) => one.y < tile(y) + 2);
  const { arch } = gateNear({ structures: beds }, mara.record.position)!;
  expect(beds.filter((one) => one.x === tile(arch.x) && one.y === tile(arch.y))).toEqual([]);
});

test("a portal stands in no rock", () => {
  const { x, y } = DRIFTLINE_ANCHOR;
  const rocks = solidsAround(x, y).filter(({ circles: [{ r }] }) => r > 0.8);
  expect(rocks).not.toHaveLength(0);
  for (const { circles } of rocks) {
    // Starts 88 units above the rock, so that the first direction tried, straight down, would put
    // the arch on its centre. Finding no gate at all is accepted too.
    const from = { x: circles[0].x * 16, y: circles[0].z * 16 - 88 };
    const gate = gateNear({ structures: [] }, from);
    expect(!gate || isClearOfScenery([], gate.arch, 2)).toBe(true);
  }
});

test("a portal does not hide the dragon beside whoever opens it", () => {
  const { x, y } = DRIFTLINE_ANCHOR;
  const unaware = gateNear({ structures: [] }, DRIFTLINE_ANCHOR)!;
  // Halfway to the arch chosen without dragons, so only 44 units from it. With the dragon known,
  // that place loses its worth and one on the far side, up to 132 units from the dragon, wins.
  const dragon = { x: (x + unaware.arch.x) / 2, y: (y + unaware.arch.y) / 2 };
  const gate = gateNear({ structures: [] }, DRIFTLINE_ANCHOR, { dragons: [dragon] })!;
  expect(planeDistance(gate.arch, dragon)).toBeGreaterThan(100);
});

test("without a House a portal leads back to the shore where everybody begins, from far away", () => {
  const world = emptyWorld();
  const tom = join(world, "tom");
  const summon = () => act(world, tom, "HOME_PORTAL_SUMMON", { access: "private" });
  expect(summon().message).toBe("Build your House first.");
  const far = WORLD_WAYGATES.find(({ name }) => name === "Cinder Shore Gate")!;
  tom.record.position = { x: far.arrivalX, y: far.arrivalY };
  expect(summon().status).toBe("ok");
  const { id, portal } = seen(world, tom).targets.find((target) => target.portal?.side === "field")!;
  tom.record.position = { ...portal!.approach };
  expect(act(world, tom, "INTERACT_START", { target_id: id }).status).toBe("ok");
  expect(planeDistance(tom.record.position, DRIFTLINE_ANCHOR)).toBeLessThan(1000);
});

test("a public portal is open to everybody, but not to whom a block keeps apart from its owner", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const [mara, jonas] = [join(world, "mara"), join(world, "jonas")];
  act(world, mara, "HOME_PORTAL_SUMMON", { access: "public" });
  const isShown = () => seen(world, jonas).targets.some(({ portal }) => portal);
  expect(isShown()).toBe(true);
  const { id, portal } = seen(world, jonas).targets.find((target) => target.portal?.side === "field")!;
  jonas.record.position = { ...portal!.approach };
  expect(act(world, jonas, "INTERACT_START", { target_id: id }).status).toBe("ok");
  const { door } = structureDoor(world.homeOf(mara.account.id)!);
  expect(planeDistance(jonas.record.position, door), "he is at her house").toBeLessThan(100);
  ask(world, mara, "POST /v1/blocks", { account_id: jonas.account.id });
  expect(isShown()).toBe(false);

  const tom = join(world, "tom");
  // One portal gives two targets, its arch in the field and its arch at the house.
  expect(portalsSeenBy(world, tom)).toHaveLength(2);
  world.forget(mara.account.id);
  expect(portalsSeenBy(world, tom), "its owner's account is gone").toEqual([]);
});
