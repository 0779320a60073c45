/*
 * Taps on a small made-up shore through resolveWorldTap and checks what is sent to the server,
 * what is said, and which goal and walk path remain in the state. tapOn builds a world of its own,
 * taps in it once and hands back the means to tap again. What happens on arrival is tested by
 * moving the player by hand, in a new snapshot or a new position, and calling arriveAtTargets or
 * arriveOutdoors. wordsOn collects the guide's words instead, under a clock that the test moves
 * on.
 */
import { BREAKER_STATIONS } from "@brindova/content/game/breaker";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { GameState } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { planeDistance } from "@brindova/rules/game/tiles";
import { generateTunnelMaze } from "@brindova/rules/labyrinth/generate";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { createMazeRun, joinMazeRun } from "@brindova/rules/labyrinth/run";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { seawardFrom } from "@brindova/rules/shoreline";
import { expect, onTestFinished, test, vi } from "vitest";
import type { PickResult } from "../../../engine3d/picking/context";
import { doorstepOf } from "../../../scene/buildings/doorways";
import { TABLE_SEAT } from "../../../scene/interactionSpots";
import { SHORE, shoreSnapshot } from "../../../scene/testing/shore";
import { arriveAtTargets, arriveOutdoors } from "../arrivals";
import { forgetLeftSpot } from "../seat";
import { isWithinArms } from "../targetUse";
import { goalOf, playAlone, targetAt } from "../testing/world";
import { resolveWorldTap } from ".";

/**
 * The tapped place unless a pick brings its own wx and wy, which are spread over it.
 */
const here = { wx: SHORE.x + 10, wy: SHORE.y };
/**
 * Spread into `you` to put the player on the floor of a house, where the cabin's furniture can be
 * tapped.
 */
const inHouse = { surface: { kind: "cabin", homeId: "home", floor: 0, x: 60, y: 100 } } as never;

/**
 * The first tap has already happened when this returns, so `sent` and `said` include it. A hook on
 * the model or a blocked engine that a test sets afterwards counts from the next tap() on.
 */
function tapOn(
  pick: Partial<PickResult>,
  changes: Parameters<typeof shoreSnapshot>[0] = {},
  isDouble?: boolean,
) {
  const world = playAlone(shoreSnapshot(changes));
  const screen = { x: 640, y: 360 };
  // Repeats the same pick at the same spot of the screen. Left undefined, isDouble leaves it to
  // the code to notice two quick taps, as for a finger; a mouse passes false or true.
  const tap = (clicked = isDouble) =>
    resolveWorldTap(world.state, {
      screen,
      pick: { ...here, ...pick },
      snapshot: world.snapshot,
      isDouble: clicked,
    });
  // The tap runs while this object is being built; its result tells whether it counted as a tap on
  // the bare ground.
  return { ...world, tap, isGround: tap() };
}

/**
 * Near enough to be used at once, so a test that expects nothing to be sent shows that the pick
 * held it back, and not the distance.
 */
const door = targetAt(20, { id: "world-cabin:1", action: "ENTER" });
/**
 * Has no name worth testing beyond being passed on; tests that need a walk copy it with an x
 * further off.
 */
const npc = { id: "npc", x: SHORE.x + 50, y: SHORE.y } as NonNullable<GameState["npcs"]>[number];
const hare = { id: "critter:1", x: SHORE.x + 50, y: SHORE.y } as NonNullable<
  GameState["farmCritters"]
>[number];

test("a tap on the sea from a skiff sails there", () => {
  // The point is sent exactly as picked, not rounded to a tile.
  const { sent } = tapOn({}, { you: { skiff: { ...SHORE } as never } });
  expect(sent).toEqual([["AUTOPILOT_SET", { target_x: here.wx, target_y: here.wy }]]);
});

test("a tap on the sea from land tells what leads to a boat, and one on the beach nothing", () => {
  const seaward = seawardFrom(SHORE);
  // Goes the given distance from the shore straight out to sea: 600 units lie in the water, 0 is
  // the beach itself.
  const tapAt = (away: number, changes?: object) => {
    const place = { wx: SHORE.x + away * seaward.x, wy: SHORE.y + away * seaward.y };
    const { said, isGround } = tapOn(place, changes);
    return [said, isGround];
  };
  // The default player has no House yet, so the first open step is named along with the number
  // that remain.
  const next =
    "5 things to do, then your own boat · Next: gather Wood and Stone for your House, and build it.";
  expect(tapAt(600)).toEqual([[next], true]);
  expect(tapAt(0)).toEqual([[], true]);
  // With the House built and the tutorial complete no step is left, and the words turn to the
  // skiff. Just their beginning is held, so the rest may change freely.
  const tutorial = { salvage: [], relay: true, compass: true, complete: true } as never;
  expect(tapAt(600, { you: { homeBuilt: true, tutorial } })).toEqual([
    [expect.stringMatching(/^Your skiff lies at the shore/)],
    true,
  ]);
});

test("the grass before a doorstep is no way in, and nobody boards a boat from beside it", () => {
  const skiff = targetAt(20, { id: "coastal-skiff", action: "BOARD_SKIFF" });
  const game = { targets: [door, skiff] };
  // The structure is in the pick and its door within reach, yet isBeside makes it a tap on the
  // ground.
  const onGrass = tapOn({ structureId: "1", isBeside: true }, { game });
  expect([onGrass.sent, onGrass.isGround]).toEqual([[], true]);
  // Without any pick, two usable targets close by must not be used merely because the player
  // stands near them.
  expect(tapOn({}, { game }).sent).toEqual([]);
});

test("behind a door lies another building, and before it a tree that only stands there", () => {
  const plot = targetAt(10, { id: "farm-plot:2", action: "FARM" });
  // The door belongs to building 1 and lies 37 units off; the plot belongs to building 2. The pick
  // of 2 must start the plot and leave the door alone.
  const game = { targets: [{ ...door, x: SHORE.x, y: SHORE.y + 37 }, plot] };
  expect(tapOn({ structureId: "2" }, { game }).sent).toEqual([["INTERACT_START", { target_id: plot.id }]]);
  // Scenery shields what is behind it: the same plot, still within reach, is not started.
  expect(tapOn({ isScenery: true }, { game: { targets: [plot] } }).sent).toEqual([]);
});

/**
 * Stands on the player's own tile; x and y count tiles of 32 units. Later tests spread it and
 * change the template, so houses and workshops share its id "2" and its owner.
 */
const fence = {
  id: "2",
  templateId: "FENCE_WOOD",
  x: Math.floor(SHORE.x / 32),
  y: Math.floor(SHORE.y / 32),
  rotation: 0,
  ownerId: "mira",
  ownerName: "Mira",
} as WorldStructure;

test.each([
  ["somebody else's", {}, "Wood Fence · it belongs to Mira."],
  [
    "one's own",
    { ownerId: "me" },
    "Wood Fence · Two of these fences keep hungry critters off the Farm Plots beside them. Hold it to change it or take it down.",
  ],
])("a tap on a fence, which is of no use, says why: %s", (_, changes, word) => {
  // The player's id is set to "me" so that the second row, with ownerId "me", becomes their own
  // fence.
  const { said, sent, isGround } = tapOn(
    { structureId: "2" },
    { game: { worldStructures: [{ ...fence, ...changes }] }, you: { id: "me" } },
  );
  // It is no tap on the ground although nothing is sent, so that a second quick tap does not start
  // a run.
  expect([said, sent, isGround]).toEqual([[word], [], false]);
});

test("a tap on the heart of a house tells its power, and leads nobody inside", () => {
  const house = { ...fence, id: "1", templateId: "CABIN", contributionFamily: "Grove" } as WorldStructure;
  // The door of the same house is within reach, which shows that isHeart is asked before any
  // target.
  const { said, sent } = tapOn(
    { structureId: "1", isHeart: true },
    { game: { worldStructures: [house], targets: [door] } },
  );
  expect([said, sent]).toEqual([["Grove heart · Anchor"], []]);
});

test("a finger between the rails of a fence means the fence, and beside it the ground", () => {
  const tapAt = (eastOfIt: number) => {
    // Counts from the middle of the fence's tile. 0 lies between the rails; 40 is 24 units past
    // the tile's edge, which is 16 from the middle.
    const middle = { wx: fence.x * 32 + 16 + eastOfIt, wy: fence.y * 32 + 16 };
    const { said } = tapOn(
      { structureId: "2", isBeside: true, ...middle },
      { game: { worldStructures: [fence] } },
    );
    return said;
  };
  // Both taps carry isBeside, so it is the point alone that tells the fence from the ground.
  expect([tapAt(0), tapAt(40)]).toEqual([["Wood Fence · it belongs to Mira."], []]);
});

test("with a full bag nobody walks to a tree, and hears at once what helps", () => {
  // 300 units away, so that a player who may gather has to walk there first.
  const tree = { id: "tree", x: SHORE.x + 300, y: SHORE.y, itemId: "VUROZORE" };
  const tapWith = (itemId: string) => {
    // Fills 24 slots with one piece each. Filled with scrolls no slot is left for the tree's item;
    // filled with that very item, its stacks still take more.
    const slots = Array.from({ length: 24 }, () => ({ itemId, qty: 1 }));
    const bag = { slots, equipment: { mainhand: null, offhand: null, pack: null }, selectedHotbar: 0 };
    const you = { bag, carryCapacity: 500 } as never;
    const { said, state } = tapOn({ nodeId: tree.id }, { game: { salvageNodes: [tree] as never }, you });
    // The pair tells how many sentences were said and whether a walk has begun: 1 and false for
    // the full bag, 0 and true where a stack has room.
    return [said.length, state.walkPath.length > 0];
  };
  expect(tapWith("SCROLL_SKILL_SEA_LEGS")).toEqual([1, false]);
  expect(tapWith("VUROZORE"), "a stack has room").toEqual([0, true]);
});

test("whoever taps somebody's House far off hears whose it is, and on the way to its door what keeps them out", () => {
  // 30 tiles are 960 units, too far for the door to be among the targets yet; the owner is told
  // from the structure itself.
  const house = { ...fence, templateId: "CABIN", x: fence.x + 30 } as WorldStructure;
  const { state, snapshot, said, sent } = tapOn({ structureId: "2" }, { game: { worldStructures: [house] } });
  expect(said).toEqual(["House · it belongs to Mira."]);
  const { x, y } = doorstepOf(house);
  const end = state.walkPath.at(-1)!;
  // The path has to end within one tile of the doorstep, and not at the middle of the house.
  expect(Math.hypot(end.x - x, end.y - y)).toBeLessThan(32);

  // The door comes into the targets as it does when one gets near. Its state holds the reason why
  // it cannot be used.
  const closed = { ...targetAt(960, { id: "world-cabin:2", action: "ENTER" }), state: "Mira is away." };
  snapshot.game.targets.push(closed);
  arriveAtTargets(state, snapshot);
  // Arriving tells that reason, drops the goal and sends no start for a door that stays shut.
  expect([said.at(-1), goalOf(state), sent]).toEqual([closed.state, null, []]);
});

test("at a workshop that was tapped from afar one goes on to its Workbench, also past a Loom", () => {
  const workshop = { ...fence, templateId: "WORKSHOP", x: fence.x + 30 } as WorldStructure;
  const { state, snapshot, said } = tapOn({ structureId: "2" }, { game: { worldStructures: [workshop] } });
  // The Loom lies at 960 units and the Workbench at 1000, so the nearer machine is the one that
  // must be passed by.
  const [loom, bench] = ["LOOM", "WORKBENCH"].map((machine, index) =>
    targetAt(960 + 40 * index, { id: `machine:2:MACHINE_${machine}`, action: "CRAFT" }),
  );
  // The Loom is also first in the list, which rules out that the Workbench wins by its order.
  snapshot.game.targets.push(loom!, bench!);
  arriveAtTargets(state, snapshot);
  // The goal has moved from the building to the bench, silently, and the walk goes on.
  expect([said, goalOf(state)]).toEqual([[], bench!.id]);
  expect(state.walkPath.length).toBeGreaterThan(0);
});

test("whoever gathers and taps the very edge of a House walks to its door, and does not only stop", () => {
  // Eight tiles off, so the door cannot be reached without walking.
  const house = { ...fence, templateId: "CABIN", x: fence.x + 8 } as WorldStructure;
  const game = { worldStructures: [house], targets: [{ ...door, id: "world-cabin:2" }] };
  const you = { interaction: { targetId: "tree", power: "SALVAGE" } as never };
  // isEdge outweighs isBeside here: the tap is meant for the house. Without it the same tap would
  // count as the ground.
  const { state, sent, isGround } = tapOn({ structureId: "2", isBeside: true, isEdge: true }, { game, you });
  // Nothing is sent, not even an end to the gathering; the walk itself is what is asked for.
  expect([sent, isGround, state.walkPath.length > 0]).toEqual([[], false, true]);
});

test("a double click on the ground runs on towards it", () => {
  // The tap lies due east, along x, so the expected yaw is -π/2.
  const { state, model, tap } = tapOn({ wx: SHORE.x + 200 });
  // Set before the second tap because the yaw is read right after it, with no frame in between to
  // turn the camera slowly.
  model.reducedMotion = true;
  tap(true);
  expect([state.autoRunActive, state.autoRunWorldDir]).toEqual([true, null]);
  expect(state.engine.followCamera.yaw).toBeCloseTo(-Math.PI / 2);
});

test("a tap on somebody far off walks up to them first, and tells who it is and where", () => {
  // 320 units are 10 tiles of 32, the number that the guide has to show; straight along x its
  // arrow has the angle 0.
  const far = { ...npc, x: SHORE.x + 320 };
  const { state, model, sent, tap } = tapOn(
    { npcId: "npc", wx: far.x, wy: far.y },
    { game: { npcs: [far] } },
  );
  // The first tap came before this hook, so the tap is repeated to catch one guide.
  const guides: unknown[] = [];
  model.onGuide = (guide) => guides.push(guide);
  tap();
  expect(sent).toEqual([]);
  expect(guides).toMatchObject([{ label: npc.name, angle: 0, tiles: 10, near: false }]);
  // The goal keeps the person's id and not a place, since they may move on before the player
  // arrives. The path must hold exactly one point.
  expect(state).toMatchObject({ goal: { pendingNpcInteractId: "npc" }, walkPath: [expect.anything()] });
});

test("whoever taps something else on the way to somebody greets nobody, and at a thing at hand they stop", () => {
  const far = { ...npc, x: SHORE.x + 320 };
  const tree = targetAt(20, { id: "tree", action: "SALVAGE" });
  const tapOnTheWay = (pick: object) => {
    // This first tap sets the far person as the goal; the second tap below has to clear it.
    const { state, snapshot, sent } = tapOn({ npcId: "npc" }, { game: { npcs: [far], targets: [tree] } });
    const screen = { x: 100, y: 100 };
    resolveWorldTap(state, {
      screen,
      snapshot,
      pick: { wx: SHORE.x - 200, wy: SHORE.y, ...pick } as PickResult,
      isDouble: undefined,
    });
    // Goal, whether a walk is under way, and what was sent: the ground keeps one walking, the tree
    // at hand ends the walk and is started at once.
    return [goalOf(state), state.walkPath.length > 0, sent];
  };
  expect(tapOnTheWay({})).toEqual([null, true, []]);
  expect(tapOnTheWay({ nodeId: tree.id })).toEqual([
    null,
    false,
    [["INTERACT_START", { target_id: tree.id }]],
  ]);
});

test("a hare in the crops far off is chased away from nearby", () => {
  const farmCritters = [{ ...hare, x: SHORE.x + 400 }];
  const { state, snapshot, sent } = tapOn({ critterId: hare.id }, { game: { farmCritters } });
  // Puts the player at x without walking there. The tap has left the hare as the goal.
  const arrive = (x: number) => arriveOutdoors(state, snapshot.game, { x, y: SHORE.y }, 0);
  // Still 300 units away from the hare, which is too far to chase it.
  arrive(SHORE.x + 100);
  expect(sent).toEqual([]);
  // At 300 the hare is 100 units off and is chased. The step to 310 must not send it again, so the
  // goal has to be gone by then.
  for (const x of [300, 310]) arrive(SHORE.x + x);
  expect(sent).toEqual([["FARM_SHOO_CRITTER", { critter_id: hare.id }]]);
});

test("whoever has gone on is followed, and greeted when met", () => {
  const far = { ...npc, x: SHORE.x + 300 };
  const { state, snapshot, sent } = tapOn({ npcId: "npc" }, { game: { npcs: [far] } });
  const arrive = (x: number) => {
    // An empty path stands for a walk that has reached its end.
    state.walkPath = [];
    // The person is now at 500, while the tap had seen them at 300.
    const game = { ...snapshot.game, npcs: [{ ...far, x: SHORE.x + 500 }] };
    arriveOutdoors(state, game, { x, y: SHORE.y }, 0);
  };
  // 300 units remain, so a new path is laid to where they are now and the goal stays.
  arrive(SHORE.x + 200);
  expect(sent).toEqual([]);
  expect(state).toMatchObject({ goal: { pendingNpcInteractId: "npc" }, walkPath: [expect.anything()] });
  // 100 units remain, which is close enough to greet them.
  arrive(SHORE.x + 400);
  expect(sent).toEqual([["NPC_INTERACT", { npc_id: "npc" }]]);
});

test("a boat is reached also when a house stands on its landing, and from the water", () => {
  const [x, y] = [SHORE.x + 400, SHORE.y].map((at) => Math.floor(at / 32));
  const house = { id: "1", templateId: "CABIN", x, y, rotation: 0, complete: true } as WorldStructure;
  // The middle of a house of three by three tiles, so the landing itself cannot be stepped on.
  const landing = { x: (x + 1.5) * 32, y: (y + 1.5) * 32 };
  const skiff = { id: "coastal-skiff", label: "Coastal skiff", action: "BOARD_SKIFF", ...landing };
  const game = { targets: [skiff], worldStructures: [house] };
  const seaward = seawardFrom(SHORE);
  // 160 units out to sea, so that the way is also looked for from the water.
  const afloat = { x: SHORE.x + seaward.x * 160, y: SHORE.y + seaward.y * 160 };
  for (const at of [SHORE, afloat]) {
    const { state, said } = tapOn({ worldTarget: skiff.id }, { game, at });
    expect(said).toEqual([]);
    const end = state.walkPath.at(-1)!;
    // 192 units are six tiles: the path may end beside the house as long as it comes that near to
    // the boat.
    expect(Math.hypot(end.x - landing.x, end.y - landing.y)).toBeLessThan(192);
  }
});

test("one walks to the floor of an open workshop by a tap", () => {
  // No building belongs to this floor, so there is no machine to go for; it still is not bare
  // ground.
  const { state, isGround } = tapOn({ isFloor: true, wx: SHORE.x + 200 });
  expect([isGround, state.walkPath.length > 0]).toEqual([false, true]);
});

test("from outside, the floor of a workshop means its machine", () => {
  // The tile that holds the point 200 units east of the shore; the tap at 210 falls inside the
  // workshop standing there.
  const [x, y] = [SHORE.x + 200, SHORE.y].map((at) => Math.floor(at / 32));
  const workshop = { ...fence, id: "3", templateId: "WORKSHOP", x, y } as WorldStructure;
  // At 264 units the bench lies 54 from the tapped point. The goal must come from the building
  // under the floor, not from a machine right at the point.
  const bench = targetAt(264, { id: "machine:3:MACHINE_WORKBENCH", action: "CRAFT" });
  const game = { worldStructures: [workshop], targets: [bench] };
  const { state } = tapOn({ isFloor: true, wx: SHORE.x + 210 }, { game });
  expect(goalOf(state)).toBe(bench.id);
});

// The hall's counterpart to the test above: with no target inside, the walk goes on without a goal
// and without words.
test("the floor of a hall where there is nothing to use is only walked on", () => {
  const [x, y] = [SHORE.x + 200, SHORE.y].map((at) => Math.floor(at / 32));
  const hall = { ...fence, id: "3", templateId: "COMMUNITY_HALL", x, y } as WorldStructure;
  const { state, said } = tapOn({ isFloor: true, wx: SHORE.x + 210 }, { game: { worldStructures: [hall] } });
  expect([goalOf(state), said, state.walkPath.length > 0]).toEqual([null, [], true]);
});

test("whoever taps a hare behind a fence without a gate chases it off from outside", () => {
  const far = { ...hare, x: SHORE.x + 400 };
  const { state, said, tap } = tapOn({ critterId: hare.id }, { game: { farmCritters: [far] } });
  // A closed ring around the hare, blocked from 68 to 92 units away from it. It is set after
  // tapOn's own tap, hence the second tap.
  state.engine.isBlockedByWorldObject = (x, y) => Math.abs(Math.hypot(x - far.x, y - far.y) - 80) < 12;
  tap();
  expect([goalOf(state), said]).toEqual([hare.id, []]);
  // The path comes up to the ring: its end is less than 144 units from the hare, and the goal is
  // kept.
  expect(far.x - state.walkPath.at(-1)!.x).toBeLessThan(144);
});

// For a finger isDouble stays undefined and the quick repeat decides. For a mouse a repeat with
// false does nothing; the click marked true starts the run.
test("two quick taps of a finger on the ground run on; of a mouse, the second click does", () => {
  const touch = tapOn({});
  expect(touch).toMatchObject({ isGround: true, state: { autoRunActive: false } });
  touch.tap();
  expect(touch.state).toMatchObject({ autoRunActive: true, autoSprintActive: false });
  const mouse = tapOn({}, {}, false);
  mouse.tap(false);
  expect(mouse.state.autoRunActive).toBe(false);
  mouse.tap(true);
  expect(mouse.state.autoRunActive).toBe(true);
});

test("two quick taps on a site build there, and never run away from it", () => {
  // 150 units away, within reach, so building starts from the first tap.
  const site = targetAt(150, { id: "construct:1", action: "CONSTRUCT" });
  const { state, sent, tap } = tapOn({ structureId: "1" }, { game: { targets: [site] } });
  tap();
  expect(sent[0]).toEqual(["INTERACT_START", { target_id: site.id }]);
  // The second quick tap must not count as a double tap on the ground, which would carry the
  // player away from the site.
  expect(state.autoRunActive).toBe(false);
});

test("whoever taps a tree within reach gathers once they stand at it, or from there if no way leads on", () => {
  // Within reach but not at hand: the player first goes closer.
  const tree = targetAt(150, { id: "tree", action: "SALVAGE" });
  const start = ["INTERACT_START", { target_id: tree.id }];
  const { state, tap, sent } = tapOn({ nodeId: tree.id }, { game: { targets: [tree] } });
  expect([goalOf(state), sent]).toEqual([tree.id, []]);
  // From now on no step is possible, so no path is found, and the second tap starts the gathering
  // from where they stand.
  state.engine.isBlockedByWorldObject = () => true;
  tap();
  expect([goalOf(state), sent]).toEqual([null, [start]]);
});

test("whoever taps a rock too far off to be used yet walks up to it and gathers there", () => {
  const place = { x: SHORE.x + 900, y: SHORE.y };
  const rock = { id: "rock", ...place, resource: "Shorestone", amount: 3 } as const;
  // The rock is known as a node alone and is no target yet, so nothing can be started and the walk
  // keeps its id.
  const { state, model, sent } = tapOn({ nodeId: rock.id }, { game: { salvageNodes: [rock] as never } });
  // A straight path of one point replaces the one that was found, so the test does not depend on
  // the terrain between.
  state.walkPath = [place];
  expect(arriveAtTargets(state, model.snapshot!)).toBe(false);
  const target = { ...targetAt(0, { id: rock.id, action: "SALVAGE" }), ...place };
  // Puts the player that many units west of the rock, in a new snapshot where the rock has become
  // a target.
  const cameWithin = (units: number) => {
    model.snapshot = shoreSnapshot({ at: { x: place.x - units, y: place.y }, game: { targets: [target] } });
    return arriveAtTargets(state, model.snapshot);
  };
  // 100 units are not close enough to begin and 25 are. The false must come first, or the start
  // would already have been sent.
  expect([cameWithin(100), cameWithin(25)]).toEqual([false, true]);
  expect(sent).toEqual([["INTERACT_START", { target_id: rock.id }]]);
});

// With openWorld false the loot at 300 units is not taken from afar: the goal waits and nothing is
// sent yet.
test("what lies ashore of the home islands is taken on arrival", () => {
  const wood = targetAt(300, { id: "shore:wood", action: "SALVAGE" });
  const { state, sent } = tapOn(
    { lootId: wood.id },
    { you: { openWorld: false }, game: { targets: [wood] } },
  );
  expect([goalOf(state), sent]).toEqual([wood.id, []]);
});

test.each([900, 300])(
  "whoever taps a cave from %d units away goes in on arrival, unless they have tapped beside it or its back",
  (away) => {
    // A real entrance of the game, because the path and the side on which its mouth opens depend
    // on where it lies.
    const [cave] = SEA_CAVE_ENTRANCES;
    const mouth = {
      ...targetAt(0, { id: `tunnel-entrance:${cave.id}`, action: "ENTER_MAZE" }),
      x: cave.x,
      y: cave.y,
    };
    // A positive dy puts the player in front of the mouth, a negative one behind it.
    const tapFrom = (dy: number, part: { isBeside?: true } = {}) =>
      tapOn(
        { seaCaveId: cave.id, ...part },
        { at: { x: cave.x, y: cave.y + dy }, game: { targets: [mouth] } },
      );
    const { state, said } = tapFrom(away);
    expect([goalOf(state), said]).toEqual([mouth.id, []]);
    // Beside the cave, or from its back, the tap is too vague to send anyone in.
    for (const outside of [tapFrom(away, { isBeside: true }), tapFrom(-away)]) {
      expect(outside.said).toEqual([`${cave.name} · tap its mouth once you are there to go in.`]);
      // The walk towards it begins all the same, just without a goal that would enter on arrival.
      expect(outside.state).toMatchObject({
        goal: null,
        walkPath: expect.arrayContaining([expect.anything()]),
      });
    }
  },
);

test("whoever fells a tree goes on after a tap on the ground, where nobody walks by it", () => {
  const you = { interaction: { targetId: "tree", power: "SALVAGE" } as never };
  // The tapped spot is 10 units away; such a tap must not break off the gathering.
  expect(tapOn({}, { you }).sent).toEqual([]);
});

test("a tap on a stump says when it grows again", () => {
  // Lies at the player's feet, so the words come from harvestable and not from the distance. It
  // gives no time for its return, and the words say "shortly".
  const stump = {
    id: "stump",
    ...SHORE,
    resource: "Vurozore",
    amount: 3,
    harvestable: false,
    stage: "stump",
  };
  const { said, state } = tapOn({ nodeId: stump.id }, { game: { salvageNodes: [stump] as never } });
  expect(said).toEqual(["Tree stump regrowing — sapling sprouts in shortly."]);
  // Without this the player would stand there waiting to gather from a stump.
  expect(goalOf(state)).toBeNull();
});

test("two quick taps on a door go through it once", () => {
  const { sent, tap } = tapOn({ structureId: "1" }, { game: { targets: [door] } });
  // The second tap comes while the first is still unanswered, so the start must not be sent again.
  tap();
  expect(sent).toEqual([["INTERACT_START", { target_id: door.id }]]);
});

test("whoever taps a site further off walks to its edge", () => {
  const house = { id: "1", templateId: "CABIN", version: 1, rotation: 0 } as const;
  // Six tiles east and one tile up, which puts the middle of the three rows level with the player.
  const [x, y] = [Math.floor(SHORE.x / 32) + 6, Math.floor(SHORE.y / 32) - 1];
  const middle = { x: (x + 1.5) * 32, y: (y + 1.5) * 32 };
  const site = { ...targetAt(0, { id: "construct:1", action: "CONSTRUCT" }), ...middle };
  const game = { targets: [site], worldStructures: [{ ...house, x, y }] as never };
  const { state, said } = tapOn({ structureId: "1" }, { game });
  expect(said).toEqual([]);
  // The goal is the site, whose position is the blocked middle of the house; the path is a single
  // point.
  expect(state).toMatchObject({ goal: { pendingActivateId: site.id }, walkPath: [expect.anything()] });
});

test("whoever clicks twice on a gate far off walks to it, and runs nowhere", () => {
  const [x, y] = [Math.floor(SHORE.x / 32) + 30, Math.floor(SHORE.y / 32) - 1];
  const gate = { id: "1", templateId: "WAYGATE_PORTAL", waygateName: "Shore Gate", version: 1, rotation: 0 };
  // There is no target for the gate, just the structure, so its goal has to be made from the
  // structure's id as "waygate:1".
  const game = { worldStructures: [{ ...gate, x, y }] as never };
  const { state, tap, isGround } = tapOn({ structureId: "1" }, { game }, false);
  // Passes on what the first click returned, as false here: a click that was not on the ground
  // makes no double click of the next.
  tap(isGround);
  expect(state).toMatchObject({ goal: { pendingActivateId: "waygate:1" }, autoRunActive: false });
  expect(state.walkPath.length).toBeGreaterThan(0);
});

test("whoever taps something far off that asks for a heart's power walks up to it", () => {
  // Marked with powers and 600 units off. A thing of this kind opens a panel when near, and that
  // must not keep the player from walking there.
  const mooring = targetAt(600, { id: "project", action: "POWER", powers: ["Farbeam"] });
  const { state } = tapOn({ worldTarget: mooring.id }, { game: { targets: [mooring] } });
  expect(state.walkPath).not.toEqual([]);
});

test("on an expedition a tap on the floor walks there, one on a control far off goes up to it", () => {
  // Holds just the fields these taps read; the cast takes the place of the rest.
  const encounter = { kind: "OBSERVATORY", seed: 0, band: "solo", stage: 0, bays: [], effect: {} } as never;
  const [at, to] = [cellCenter({ x: 24, y: 40 }), cellCenter({ x: 28, y: 40 })];
  const lever = { ...targetAt(0, { id: "lever-0", action: "HOLD" }), ...to };
  const floor = { wx: to.x, wy: to.y };
  // The lever stands 20 units beside the tapped floor, close enough to be caught by mistake.
  const beside = { ...lever, x: to.x + 20 };
  const walk = tapOn(floor, { game: { encounter, targets: [beside] }, at });
  // The walk ends exactly at the tapped point, with no goal, although the lever is so near.
  expect(walk.state.walkPath.at(-1)).toEqual(to);
  expect(goalOf(walk.state)).toBeNull();
  // Now the player stands at the lever and the pick names it, so no step is needed.
  const use = tapOn(
    { ...floor, observatoryTarget: "lever-0" },
    { game: { encounter, targets: [lever] }, at: to },
  );
  expect(use.state.walkPath).toEqual([]);
  // Needs a power and is tapped from four cells away; it has to be walked up to like any control.
  const socket = { ...lever, id: "socket-0", action: "FARBEAM_SOCKET", powers: ["Farbeam" as const] };
  const far = tapOn(
    { ...floor, observatoryTarget: "socket-0" },
    { game: { encounter, targets: [socket] }, at },
  );
  expect(far.state.walkPath).not.toEqual([]);
  // The part is in the pick without being a target, so the answer comes from whyIdle and nothing
  // is sent.
  const idle = tapOn(
    { ...floor, observatoryPart: "relay-Glow" },
    { game: { encounter, targets: [lever] }, at: to },
  );
  expect([idle.sent, idle.said]).toEqual([[], ["This apparatus is attuned."]]);
});

test("in a cave one leaves by its exit only, and walks up to a lever to pull it", () => {
  const layout = generateTunnelMaze(1);
  // A member of a real run provides a position inside the maze and a view of the maze that fits
  // it.
  const member = joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout), "player", 0);
  const at = { ...member.position };
  const { gx, gy } = layout.entrance;
  const exit = { ...targetAt(0, { id: "maze-exit", action: "MAZE_INTERACT" }), ...mazeCellCentre(gx, gy) };
  const game = { tunnelMaze: mazeRunView(member, 0) as never, targets: [exit] };
  // Halfway between the player and the exit: near it, yet on the floor.
  const [wx, wy] = [(exit.x + at.x) / 2, (exit.y + at.y) / 2];
  expect(tapOn({ wx, wy }, { game, at }).sent).toEqual([]);
  const asked = tapOn({ wx, wy, mazeTarget: "maze-exit" }, { game, at });
  // Even a tap on the exit itself first asks whether to leave without the strongbox; it does not
  // leave at once.
  expect([asked.sent, asked.said]).toEqual([[], [expect.stringMatching(/^Leave without the strongbox/)]]);
  const lever = targetAt(64, { id: "maze-seal:SUN", action: "MAZE_INTERACT" });
  // 64 units are out of arm's length for a lever, so it has to be walked up to.
  expect(isWithinArms(shoreSnapshot(), SHORE, lever)).toBe(false);
});

test("on an isle one works from beside a thing, neither from several steps away nor in its middle", () => {
  const encounter = { kind: "HANGING_GARDEN", seed: 0, band: "solo", crossings: [], effect: {} } as never;
  // Three cells across and two up, so the player comes to the relief at a slant.
  const [at, there] = [cellCenter({ x: 8, y: 48 }), cellCenter({ x: 11, y: 46 })];
  const relief = { ...targetAt(0, { id: "garden-clue-stone", action: "OBSERVE" }), ...there };
  const { state, model, sent } = tapOn(
    { observatoryTarget: relief.id },
    { game: { encounter, targets: [relief] }, at },
  );
  expect([goalOf(state), sent]).toEqual([relief.id, []]);
  const end = state.walkPath.at(-1)!;
  // The path stops 32 units short of the middle. It is rounded because a slanted way need not give
  // a whole number.
  expect(Math.round(planeDistance(end, there))).toBe(32);
  // Puts the player at the end of that very path, which proves that the walk stops where the
  // relief can be used.
  model.snapshot = shoreSnapshot({ game: { encounter, targets: [relief] }, at: end });
  expect(arriveAtTargets(state, model.snapshot)).toBe(true);
  expect(sent).toEqual([["INTERACT_START", { target_id: relief.id }]]);
});

test("before the Observatory a tap on its dome leads in, and one on the ground there", () => {
  const encounter = { kind: "OBSERVATORY", seed: 0, band: "solo", bays: [], effect: {} } as never;
  // The entrance is in row 46 and the player in row 50, both in column 8.
  const entrance = {
    ...targetAt(0, { id: "observatory-door", action: "DOOR" }),
    ...cellCenter({ x: 8, y: 46 }),
  };
  const goesTo = (wy: number) => {
    const game = { encounter, targets: [entrance] };
    // With tiles of 32 units, 272 is the middle of column 8 (8 * 32 + 16), so the tap is in line
    // with the entrance.
    const { state, said } = tapOn({ wx: 272, wy }, { game, at: cellCenter({ x: 8, y: 50 }) });
    return [goalOf(state), said];
  };
  // 900 lies beyond the entrance, on the dome, and leads to the door. 1580 is in row 49, between
  // player and door, and is plain ground.
  expect([goesTo(900), goesTo(1580)]).toEqual([
    ["observatory-door", []],
    [null, []],
  ]);
});

test("from wherever one comes to a star diagram, one reads it close to its middle, where a phone shows all switches", () => {
  const encounter = { kind: "OBSERVATORY", seed: 0, band: "solo", bays: [], effect: {} } as never;
  const board = { ...targetAt(0, { id: "clue-0", action: "OBSERVE" }), ...cellCenter({ x: 22, y: 24 }) };
  // Two cells to the right of the board, so the way ends on its right side, 18 units from the
  // middle.
  const at = cellCenter({ x: 24, y: 24 });
  const { state, sent } = tapOn(
    { observatoryTarget: board.id },
    { game: { encounter, targets: [board] }, at },
  );
  expect([state.walkPath.at(-1)?.x, sent]).toEqual([board.x + 18, []]);
});

test("a tap on what takes a power opens its panel and begins nothing, also from right beside it", () => {
  const encounter = { kind: "LANTERN_SHOAL", seed: 0, band: "solo", bays: [], effect: {} } as never;
  const socket = targetAt(30, { id: "socket-0", action: "FARBEAM_SOCKET", powers: ["Farbeam"] });
  const game = { encounter, targets: [socket] };
  // The socket is 30 units away and could be started at once; selectedTarget shows that the panel
  // is chosen instead.
  const { model, sent } = tapOn({ observatoryTarget: socket.id }, { game, you: { openWorld: false } });
  expect([model.selectedTarget, sent]).toEqual([socket.id, []]);
});

test("one searches a place of the reef from close by, and works a machine of the Observatory from where one reaches it", () => {
  const worksFromAfar = (kind: "LANTERN_SHOAL" | "OBSERVATORY") => {
    // The same id and the same 70 units on both sites, so the kind of encounter alone makes the
    // difference.
    const socket = targetAt(70, { id: "socket-0" });
    return isWithinArms(shoreSnapshot({ game: { encounter: { kind } as never } }), SHORE, socket);
  };
  expect([worksFromAfar("LANTERN_SHOAL"), worksFromAfar("OBSERVATORY")]).toEqual([false, true]);
});

/**
 * A lever that is being held, with its bypass still shut. The rows below overwrite holdAt where
 * needed.
 */
const LEVER = { operated: false, revision: 0, operator: null, holdAt: 1, latchUntil: 0, bypassAt: 0 };

test.each([
  ["a switch is pressed", { id: "switch-0-1", action: "PRESS" }, "OBSERVATORY_CONTROL"],
  ["the bypass opens", { id: "bypass-0", action: "BYPASS" }, "OBSERVATORY_CONTROL"],
  ["a lever is held", { id: "lever-0", action: "HOLD" }, "OBSERVATORY_CONTROL"],
  ["an apparatus is attuned", { id: "relay-Glow", action: "RELAY" }, "INTERACT_START"],
  ["what takes a power is chosen for its panel", { id: "bloom", powers: ["Anchor" as const] }, undefined],
])("on an expedition one click from afar is enough: %s on arrival", (_, thing, command) => {
  // lever-0 must not be held yet, or there would be nothing to hold; the bypass needs a held lever
  // before it can open.
  const bay = { ...LEVER, holdAt: thing.id === "lever-0" ? 0 : 1 };
  const encounter = { kind: "OBSERVATORY", seed: 0, band: "solo", bays: [bay], effect: {} } as never;
  const [at, there] = [cellCenter({ x: 24, y: 40 }), cellCenter({ x: 34, y: 40 })];
  const game = { encounter, targets: [{ ...targetAt(0, thing), ...there }] };
  const you = { openWorld: false };
  const { state, model, sent } = tapOn({ observatoryTarget: thing.id }, { game, you, at });
  // After the one tap from ten cells away the goal is kept and nothing has been sent.
  expect([goalOf(state), sent]).toEqual([thing.id, []]);
  state.walkPath = [];
  // The same game with the player moved to the thing, as at the end of the walk.
  model.snapshot = shoreSnapshot({ game, you, at: there });
  expect(arriveAtTargets(state, model.snapshot)).toBe(true);
  // Fields other than target_id are left open. A row without a command expects that nothing is
  // sent, just that the panel is chosen.
  expect(sent).toEqual(command ? [[command, expect.objectContaining({ target_id: thing.id })]] : []);
  expect(model.selectedTarget).toBe(thing.id);
});

test("whoever taps a creature out of reach goes up to it first, and swats what is at hand", () => {
  const tapAway = (distance: number) => {
    const { state, sent } = tapOn(
      { hostileId: "nibbler", wx: SHORE.x + distance },
      { game: { coastalEncounter: { visitId: "visit" } as never } },
    );
    return [state.walkPath.length > 0, sent.map(([kind]) => kind)];
  };
  // At 200 units one walks and swats nothing; at 40 one swats and takes no step.
  expect(tapAway(200)).toEqual([true, []]);
  expect(tapAway(40)).toEqual([false, ["COASTAL_SWAT"]]);
});

test("a tap on a switch that waits for its star diagram reads that, and one on a machine says so", () => {
  // The empty bay counts as not revealed, so its diagram is what has to be read first.
  const encounter = { kind: "OBSERVATORY", seed: 0, band: "solo", stage: 0, bays: [{}], effect: {} } as never;
  const [at, there] = [cellCenter({ x: 24, y: 40 }), cellCenter({ x: 28, y: 40 })];
  const clue = { ...targetAt(0, { id: "clue-0", action: "OBSERVE" }), ...there };
  const tapPart = (observatoryPart: string) => {
    const pick = { wx: there.x, wy: there.y, observatoryPart };
    const { state, said } = tapOn(pick, { game: { encounter, targets: [clue] }, at });
    return [goalOf(state), said];
  };
  // A switch leads on to the clue and is silent; a machine stays put and gets the sentence of
  // whyIdle.
  expect(tapPart("switch-0-1")).toEqual(["clue-0", []]);
  expect(tapPart("release-0")).toEqual([null, ["Read the star diagram first."]]);
});

test.each([
  ["east", Math.PI / 2, 0],
  ["south", 0, Math.PI / 2],
])("the arrow of tracks that lead %s points there", (_, headingRad, angle) => {
  // The tracks lie right at the player, so the arrow can only take its direction from their
  // heading. In both rows the angle is π/2 minus headingRad.
  const mark = { id: "s", label: "Tracks", ...SHORE, headingRad, createdAt: 0 };
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { npcSpoor: [mark as never] } }));
  const told: unknown[] = [];
  Object.assign(state.model, { onGuide: (guide: unknown) => told.push(guide) });
  const pick = { ...here, spoorId: "s" };
  resolveWorldTap(state, { screen: { x: 0, y: 0 }, pick, snapshot, isDouble: false });
  expect(told).toMatchObject([{ angle, isWord: true }]);
});

test("at the dining table one sits down and gets up again", () => {
  const at = { x: 200, y: 120 };
  // Taps as a mouse does, with isDouble false, so that the second tap is a new one and not a
  // double click.
  const { state, said, tap } = tapOn({ cabinTarget: "table" }, { you: inHouse, at }, false);
  expect(state.objectPose?.id).toBe("cabin:table");
  // Notes the hints that are taken back, to see when the words about the seat disappear.
  const forgotten: string[] = [];
  state.model.forgetHint = (text) => forgotten.push(text);
  // Still seated, so the hint must stay.
  forgetLeftSpot(state);
  expect(forgotten).toEqual([]);
  tap();
  expect(state.objectPose).toBeNull();
  expect(said.at(-1)).toBe("You stand up from the dining table.");
  // Called twice on purpose: after getting up the hint is taken back once, and the second call
  // finds nothing more to do.
  forgetLeftSpot(state);
  forgetLeftSpot(state);
  expect(forgotten).toEqual([TABLE_SEAT.status]);
});

test.each([
  ["me", 1, []],
  ["mira", 0, ["This cabinet belongs to Mira."]],
])("a cabinet opens for its owner alone: %s", (ownerId, times, words) => {
  const house = { ...fence, id: "1", templateId: "CABIN", ownerId } as WorldStructure;
  // structureId ties the room to the house above, whose ownerId decides whether the cabinet opens.
  const surface = { kind: "cabin", homeId: "home", floor: 0, x: 66, y: 136, structureId: "1" } as const;
  const { model, said, tap } = tapOn(
    { cabinTarget: "cabinet" },
    { you: { id: "me", surface }, game: { worldStructures: [house] }, at: { x: 66, y: 136 } },
    false,
  );
  // tapOn's own tap came before this hook, so an owner's two taps count as 1.
  let opened = 0;
  model.onOpenCabinet = () => opened++;
  tap();
  // For a stranger both taps were refused, yet the sentence appears a single time.
  expect([opened, said]).toEqual([times, words]);
});

test("the floor of a room is no table", () => {
  // The tap names no furniture, so it must not seat anyone, however near the table may be.
  const { state } = tapOn({ wx: 136, wy: 88 }, { you: inHouse, at: { x: 128, y: 120 } }, false);
  expect(state.objectPose).toBeNull();
});

test("a building that is being placed goes with its middle where the tap was, but for a tap on a hare", () => {
  const { state, snapshot, sent } = playAlone(shoreSnapshot({ game: { farmCritters: [hare] } }));
  const places: number[][] = [];
  // Stands in for building mode: a preview to place, and a record of where it would go.
  Object.assign(state.model, {
    preview: { templateId: "CABIN", x: 0, y: 0, rotation: 0 },
    placeAt: (...place: number[]) => places.push(place),
  });
  const tapAt = (wx: number, wy: number, critterId?: string) =>
    resolveWorldTap(state, {
      screen: { x: 0, y: 0 },
      pick: { wx, wy, critterId },
      snapshot,
      isDouble: false,
    });
  // A creature goes before the building in hand: it is chased off and nothing is placed.
  tapAt(hare.x, hare.y, hare.id);
  expect(sent).toEqual([["FARM_SHOO_CRITTER", { critter_id: hare.id }]]);
  // The middle of tile 10, 20. A CABIN is three tiles wide, so its corner goes one tile up and
  // left, to 9, 19.
  tapAt(10 * 32 + 16, 20 * 32 + 16);
  // Its left column would lie outside the world.
  tapAt(8, 20 * 32);
  expect(places).toEqual([[9, 19]]);
});

/**
 * A round in its idle state that nobody has joined; a test changes single fields of it.
 */
const breaker: NonNullable<GameState["breaker"]> = {
  id: "driftline-breaker",
  roundId: "round",
  phase: "gathering",
  beat: 0,
  count: 0,
  joined: false,
  west: false,
  east: false,
  yourLure: false,
  dueAt: 0,
  win: false,
  beast: BREAKER_STATIONS.den,
  strikes: 0,
  needed: 2,
};

test("a tap on the great beast or on an idle post of its round leads to the bell, and rings it there", () => {
  // Both picks must have the same outcome, though one is the beast and the other a post.
  for (const pick of [{ isBreaker: true } as const, { breakerControl: "south" } as const]) {
    const { x, y } = BREAKER_STATIONS.south;
    const { state, snapshot, sent, said } = tapOn(pick, { game: { breaker }, at: { x, y } });
    expect(said).toEqual(["The Driftline Breaker · ring the muster bell to join."]);
    // Standing at the south post sends nothing: the goal is the bell, wherever the tap was.
    arriveOutdoors(state, snapshot.game, { x, y }, 0);
    expect(sent).toEqual([]);
    // The control sent is the bell's, even when the south post was tapped, along with the id of
    // the round it is meant for.
    arriveOutdoors(state, snapshot.game, BREAKER_STATIONS.bell, 0);
    expect(sent).toEqual([["BREAKER_USE", { control: "bell", round_id: "round" }]]);
  }
  // With joined set there is no bell left to ring, so the tap tells what the round waits for.
  const mustered = tapOn({ isBreaker: true }, { game: { breaker: { ...breaker, joined: true, count: 1 } } });
  expect(mustered.said).toEqual(["You have mustered. It begins once 4 explorers have rung the bell."]);
});

/** What somebody reads who taps there, and again after some time each, in seconds. */
function wordsOn(
  pick: Partial<PickResult>,
  changes: Parameters<typeof shoreSnapshot>[0],
  waits: readonly number[] = [],
) {
  // Fakes performance alone and leaves the other timers real; the next line restores the clock
  // when the test ends, also if it fails.
  vi.useFakeTimers({ now: 0, toFake: ["performance"] });
  onTestFinished(() => void vi.useRealTimers());
  const { state, snapshot } = playAlone(shoreSnapshot(changes));
  const words: (string | undefined)[] = [];
  state.model.onGuide = (guide) => words.push(guide?.label);
  // Each wait counts from the tap before it: [5, 200] taps at 0, 5 and 205 seconds. The first
  // entry stands for the tap without a wait.
  for (const seconds of [0, ...waits]) {
    vi.advanceTimersByTime(seconds * 1000);
    const tap = { screen: { x: 640, y: 360 }, pick: { ...here, ...pick }, snapshot, isDouble: false };
    resolveWorldTap(state, tap);
  }
  return words;
}

/**
 * idleAt is the id of the house in houseOf, which is how the owner of a barrel is found.
 */
const barrel = { isScenery: true as const, idlePiece: "barrel" as const, idleAt: "house" };
/**
 * The player is always "me", so the argument alone decides whether the house is theirs.
 */
const houseOf = (ownerId: string) => ({
  game: { worldStructures: [{ id: "house", ownerId } as never] },
  you: { id: "me" },
});
const HOW_TO_WALK = "Walk with W A S D or the arrow keys.";

test.each([
  ["the grass reads how one walks", {}, {}, [HOW_TO_WALK]],
  ["a tree reads what it is", { isScenery: true as const }, {}, [expect.stringMatching(/^Only scenery/)]],
  [
    "the barrel of their House reads where their goods are",
    barrel,
    houseOf("me"),
    [expect.stringMatching(/^Only an old barrel/)],
  ],
  ["a friend's barrel does not", barrel, houseOf("friend"), [expect.stringMatching(/^Only scenery/)]],
  ["the grass from bed only gets up", {}, { you: { resting: true as never } }, []],
  ["the floor of a room reads nothing of land", {}, { you: inHouse }, []],
])("whoever taps %s", (_, pick, changes, words) => {
  // An empty list means that the guide was not called at all for this tap.
  expect(wordsOn(pick, changes)).toEqual(words);
});

test("how one walks is told once, and again only after a long rest", () => {
  // Taps at 0, 5 and 65 seconds give one hint; with a pause of 200 seconds before the last tap it
  // is given again.
  expect(wordsOn({}, {}, [5, 60])).toHaveLength(1);
  expect(wordsOn({}, {}, [5, 200])).toHaveLength(2);
});
