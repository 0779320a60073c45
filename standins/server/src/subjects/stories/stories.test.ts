/*
 * Plays the stories and the dragons in them from the player's side. Tests put a player somewhere
 * by writing the position in the record, act through commands, and read the outcome from the
 * journal route or from what the player sees. The clock is faked, and pass lets the world go on by
 * a number of milliseconds, so walks, flights and waiting times take no real time. Positions are
 * in world units, of which TILE_SIZE make one tile.
 */
import { dragonRoamPosition, dragonTerritoryAnchor, isWaterAt } from "@brindova/content/dragon-roaming";
import { dragonById, STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { STARTER_DRAGON, starterDragonHome } from "@brindova/content/dragons/starter-dragon";
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { DRAGON_TERRITORY_QUESTS } from "@brindova/content/quests/dragon-stories";
import { DRIFTLINE_ANCHOR, pointDistance, TILE_SIZE } from "@brindova/content/world-geography/units";
import { structureCollisionBox } from "@brindova/rules/game/collision";
import { addItemIgnoringWeight } from "@brindova/rules/inventory/add";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, ask, emptyWorld, join, pass, seen } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import { gameFor } from "../../world/view";
import type { World } from "../../world/World";
import { restingPlaceOf } from "../dragons/rest";
import { nodesAround } from "../gathering/nodes";
import { raise } from "../headStart";
import { rememberDeed } from "./facts";

// Where a dragon roams depends on the time, so each test has to begin at the same moment to find
// it in the same place.
beforeEach(() => vi.useFakeTimers({ now: 1_800_000_000_000 }));
afterEach(() => vi.useRealTimers());

/**
 * Reading has an effect: the route recomputes and stores the progress. The revision it gives
 * therefore fits the next update. A story that was not accepted gives undefined.
 */
const statusOf = (world: World, player: LivePlayer, questId: string) =>
  ask<{ records: { questId: string; status: string; revision: number }[] }>(
    world,
    player,
    "GET /v1/quests",
  ).records.find((record) => record.questId === questId);

const visit = (world: World, player: LivePlayer, npc_id: string) =>
  act(world, player, "NPC_INTERACT", { npc_id }).message;

test("each dragon can be met and won over, which leaves only the player's own words to its story", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  // The first in the roster is left out: it wants an offering and has tests of its own below.
  for (const { id, questId } of STARTER_ISLAND_DRAGONS.slice(1)) {
    act(world, player, "QUEST_ACCEPT", { quest_id: questId });
    // Copied, so that the player does not share one object with whoever else holds the anchor.
    player.record.position = { ...dragonTerritoryAnchor(dragonById(id)!) };
    expect(visit(world, player, id)).toContain("You have met");
    expect(visit(world, player, id)).toContain("Stay a moment longer");
    pass(world, 9000);
    // Running is set by hand right before the visit. The wait since the first visit is long enough
    // by now, so the steps are what spoils it; six seconds later they no longer count.
    player.lastSprintAt = Date.now();
    expect(visit(world, player, id)).toContain("shies from your running steps");
    pass(world, 6000);
    expect(visit(world, player, id)).toContain("lets you stay");

    const story = QUEST_DEFINITIONS.find((definition) => definition.id === questId)!;
    const { id: objective_id, credit } = story.objectives[2];
    // Besides failing early when the story changes, this tells the type checker that credit has
    // choices.
    if (credit.kind !== "choice") throw new Error("The last step is a choice.");
    // The revision is read again for each action, because the choice may have raised it. Spreading
    // false adds nothing, so a conclusion carries neither step nor choice.
    const update = (action: "choose" | "conclude") =>
      act(world, player, "QUEST_UPDATE", {
        quest_id: questId,
        action,
        expected_revision: statusOf(world, player, questId)!.revision,
        ...(action === "choose" && { objective_id, choice_id: credit.choices[0].id }),
      });
    // The entries are evaluated from left to right, so the choice is made before the story is
    // concluded.
    expect([update("choose").status, update("conclude").status]).toEqual(["ok", "ok"]);
    expect(statusOf(world, player, questId)?.status).toBe("completed");
  }
});

test.each(DRAGON_TERRITORY_QUESTS)(
  "who goes where $title tells sees its dragon",
  ({ objectives: [track] }) => {
    const world = emptyWorld();
    const player = join(world, "mara");
    if (track.guidance.mode !== "territory") throw new Error("It begins with a search.");
    const { clueText, npcId } = track.guidance;
    // Takes the number that follows a direction in the clue and turns tiles into units. A
    // direction the clue does not name counts as 0, so "east 12" moves x by 12 tiles while west
    // takes nothing off. South adds to y.
    const tiles = (way: string) => Number(new RegExp(`${way} (\\d+)`).exec(clueText)?.[1] ?? 0) * TILE_SIZE;
    player.record.position = {
      x: DRIFTLINE_ANCHOR.x + tiles("east") - tiles("west"),
      y: DRIFTLINE_ANCHOR.y + tiles("south") - tiles("north"),
    };
    const dragon = seen(world, player).npcs!.find(({ id }) => id === npcId)!;
    expect(pointDistance(dragon, player.record.position)).toBeLessThan(20 * TILE_SIZE);
  },
);

test("what a player does while they decide does not make their decision stale", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const quest_id = "lost-strongbox";
  act(world, player, "QUEST_ACCEPT", { quest_id });
  const expected_revision = statusOf(world, player, quest_id)!.revision;
  // The journal must not be read between this and the conclusion: that would store new progress
  // and might raise the revision. The deed still counts, because the update works out the facts
  // itself.
  rememberDeed(world, player, "labyrinthCleared");
  const conclude = { quest_id, action: "conclude", expected_revision } as const;
  expect(act(world, player, "QUEST_UPDATE", conclude).status).toBe("ok");
});

test("the first dragon takes its offering from the pack, and both facts reach its story", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const { x, y } = dragonRoamPosition(Date.now());
  // The faked time has not moved since, so this is where the dragon is now.
  player.record.position = { x, y };
  const greet = () => act(world, player, "DRAGON_INTERACT", {}).message;
  // The first greeting names the offering, and the second counts what the pack holds of it.
  expect([greet(), greet()]).toEqual([
    expect.stringContaining("2 Vurozore & 1 Vudadorov"),
    expect.stringMatching(/tilts its head.* You carry 0\/2 Vurozore and 0\/1 Sea-Glass\.$/),
  ]);
  // One more than the offering needs: of 3 the dragon takes 2, and the 1 left over is checked
  // below.
  const wood = addItemIgnoringWeight(player.record.bag, "VUROZORE", 3).inventory;
  player.record.bag = addItemIgnoringWeight(wood, "VUDADOROV", 1).inventory;
  expect(greet()).toContain(`+${STARTER_DRAGON.rewardXp} XP`);
  // Higher than 2 metres counts as flying. The dragon is up 4 seconds after the gift and down
  // again after 9.
  const airborne = () => seen(world, player).npcs!.find(({ id }) => id === STARTER_DRAGON.id)!.altitudeM > 2;
  pass(world, 4000);
  expect(airborne()).toBe(true);
  pass(world, 5000);
  expect(airborne()).toBe(false);
  expect(player.record.bag.slots.filter((stack) => stack?.itemId === "VUROZORE")).toMatchObject([{ qty: 1 }]);
  act(world, player, "QUEST_ACCEPT", { quest_id: "tideglow-of-driftline" });
  const { facts } = ask<{ facts: object }>(world, player, "GET /v1/quests");
  expect(facts).toMatchObject({ "dragon.tideglow_met": true, "dragon.tideglow_befriended": true });
});

test("the first dragon waits for whoever looks for it, and goes nowhere while it has company", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const rover = () => seen(world, player).npcs!.find(({ id }) => id === STARTER_DRAGON.id)!;
  // Lets the time pass and measures the straight line between the places before and after. A walk
  // that ends where it began would give 0.
  const wayIn = (ms: number) => {
    const { x, y } = rover();
    pass(world, ms);
    return Math.hypot(rover().x - x, rover().y - y);
  };
  const { x, y } = starterDragonHome();
  player.record.position = { x: x + 2600, y };
  pass(world, 1000);
  expect(wayIn(10_000)).toBeGreaterThan(0);
  act(world, player, "QUEST_ACCEPT", { quest_id: "tideglow-of-driftline" });
  // Time to come to rest after the story is accepted. From then on a whole minute must not move
  // it.
  pass(world, 120_000);
  expect(wayIn(60_000)).toBe(0);
  act(world, player, "QUEST_UPDATE", {
    quest_id: "tideglow-of-driftline",
    action: "set_aside",
    expected_revision: 1,
  });
  pass(world, 10_000);
  // Puts the player 170 units beside the dragon, then gives the way it went in the next second.
  const keepUp = () => {
    player.record.position = { x: rover().x + 170, y: rover().y };
    return wayIn(1000);
  };
  // The body is empty because the condition does the work: it follows the dragon until a full
  // second passes without a step.
  while (keepUp() > 0);
  // With no node around, Math.min of nothing is Infinity, which passes as well.
  const nearest = Math.min(...nodesAround(world, rover(), 1).map((node) => pointDistance(node, rover())));
  expect(nearest, "it can be told apart from what grows there").toBeGreaterThan(90);
  expect(wayIn(60_000)).toBe(0);
  visit(world, player, STARTER_DRAGON.id);
  // The dragon goes 90 units towards the guest, who stands 170 away, and so stops 80 short. In the
  // next 7 seconds it moves 90 once more. Rounding takes off what the floating-point sums leave
  // over.
  expect([wayIn(3000), wayIn(7000)].map(Math.round)).toEqual([90, 90]);
});

test.each(["brinecrest-bluff", "siltcoil-tarn"])(
  "the spoor of %s leads to it, and both are on land",
  (id) => {
    const world = emptyWorld();
    const player = join(world, "mara");
    player.record.position = { ...dragonTerritoryAnchor(dragonById(id)!) };
    const game = gameFor(world, player);
    const dragon = game.npcs!.find((npc) => npc.id === id)!;
    expect(isWaterAt(dragon.x, dragon.y)).toBe(false);
    const marks = (game.npcSpoor ?? []).filter(({ npcId }) => npcId === id);
    expect(marks.length).toBeGreaterThan(2);
    for (const { x, y, headingRad } of marks) {
      expect(isWaterAt(x, y)).toBe(false);
      // Each mark must point at the dragon: whoever walks the remaining distance along its heading
      // has to end within 1 unit of it. Sine goes with x and cosine with y, so a heading of 0
      // points along growing y, and a quarter turn along growing x.
      const left = Math.hypot(dragon.x - x, dragon.y - y);
      expect(
        Math.hypot(x + Math.sin(headingRad) * left - dragon.x, y + Math.cos(headingRad) * left - dragon.y),
      ).toBeLessThan(1);
    }
  },
);

test("a dragon leaves its perch where it is, in the open, when it comes to a guest", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const id = "brinecrest-bluff";
  const dragon = () => seen(world, player).npcs!.find((npc) => npc.id === id)!;
  player.record.position = { ...dragonTerritoryAnchor(dragonById(id)!) };
  const { x, y, perchX, perchY } = dragon();
  expect({ x, y }).toEqual({ x: perchX, y: perchY });
  // Nothing to gather grows within 90 units, so the resting dragon is not hidden among it.
  expect(nodesAround(world, { x, y }, 1).filter((node) => pointDistance(node, { x, y }) < 90)).toEqual([]);
  player.record.position = { x: x + 170, y };
  visit(world, player, id);
  pass(world, 3000);
  // The perch stays where it was while the dragon stands 90 units nearer to the guest, at x + 90
  // of the 170.
  expect(dragon()).toMatchObject({ x: x + 90, perchX, perchY });
});

test("a dragon of the air comes down to whoever greets it, and rises again", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const id = "windvane-headland";
  const height = () => seen(world, player).npcs!.find((npc) => npc.id === id)!.altitudeM;
  player.record.position = { ...dragonTerritoryAnchor(dragonById(id)!) };
  visit(world, player, id);
  pass(world, 3000);
  expect(height()).toBeLessThan(2);
  pass(world, 6000);
  // Nine seconds after the greeting it is back at exactly its height.
  expect(height()).toBe(6);
});

test("dragons stand beside the houses that are built where they rest or walk", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const built = raise(world, player, "CABIN")!;
  for (const id of ["shaleback-scree", STARTER_DRAGON.id]) {
    const dragon = () => seen(world, player).npcs!.find((npc) => npc.id === id)!;
    player.record.position = { ...dragonTerritoryAnchor(dragonById(id)!) };
    for (const _ of ["one house", "one more", "a village"]) {
      pass(world, 1000);
      // One tile before the dragon's own on both axes, so that the house is set down around it: a
      // dragon on tile 10 gets a house from tile 9. Its place is read again each round, since the
      // last house may have moved it.
      const [x, y] = [dragon().x, dragon().y].map((at) => Math.floor(at / TILE_SIZE) - 1);
      // The copy needs its own id to count as another house. The later fields replace those of the
      // cabin.
      world.add({ ...built, id: crypto.randomUUID(), x, y });
    }
    pass(world, 1000);
    const nearest = Math.min(
      ...world.structures.flatMap((house) => {
        const walls = structureCollisionBox(house);
        if (!walls) return [];
        const { x, y } = dragon();
        // The distance to the walls along the axis where it is largest, and negative inside them.
        // With walls from 0 to 100 on both axes and a dragon at x 130, y 50, the four values are
        // -130, 30, -50 and -50, which gives 30.
        return Math.max(walls.minX - x, x - walls.maxX, walls.minY - y, y - walls.maxY);
      }),
    );
    expect(nearest).toBeGreaterThan(20);
  }
});

test("no dragon walks through a house to its guest", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const id = "shaleback-scree";
  const { x, y } = restingPlaceOf(dragonById(id)!);
  const built = raise(world, player, "CABIN")!;
  // The house begins three tiles from the resting place on the side where the guest stands, and
  // one tile higher up, so it bars the straight way.
  const house = {
    ...built,
    id: crypto.randomUUID(),
    x: Math.floor(x / TILE_SIZE) + 3,
    y: Math.floor(y / TILE_SIZE) - 1,
  };
  world.add(house);
  player.record.position = { x: x + 230, y };
  const dragon = () => seen(world, player).npcs!.find((npc) => npc.id === id)!;
  const place = { x: dragon().x, y: dragon().y };
  expect(act(world, player, "NPC_INTERACT", { npc_id: id }).status).toBe("ok");
  pass(world, 3000);
  // The greeting is accepted and the dragon attends to the guest, but it stays where it was.
  expect(dragon()).toMatchObject({ ...place, state: "interact_engaged" });
});

test("nobody leads a dragon away, however often they greet it", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const id = "shaleback-scree";
  const { x, y } = restingPlaceOf(dragonById(id)!);
  for (let steps = 0; steps < 30; steps++) {
    // The guest moves 100 units further each round, up to 2900. The answers are not checked; what
    // counts is that the dragon ends at its resting place.
    player.record.position = { x: x + steps * 100, y };
    act(world, player, "NPC_INTERACT", { npc_id: id });
    pass(world, 2000);
  }
  expect(seen(world, player).npcs!.find((npc) => npc.id === id)).toMatchObject({ x, y });
});

test("a hint answers the question, and what was done elsewhere credits a story at once", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const hint = (questId: string, query: string) =>
    ask<{ objectiveId: string; hint: string }>(world, player, "POST /v1/quests/hint", { questId, query })
      .hint;
  // No story has been accepted yet: a hint needs just the definition and the facts.
  expect(hint("high-water-bearing", "Where can I find it?")).toContain("Search Driftline Bluff Ridge");
  // Without the filler words "what" and "and", the question leaves "signs" and "tracks" to choose
  // a hint by.
  expect(hint("high-water-bearing", "What signs and tracks?")).toContain("Inspect cast-off cliff talons");
  // No words at all: each hint shares 0 with the question, so the first one stays.
  expect(hint("tideglow-of-driftline", "?")).toContain("Walk inland");
  expect(hint("closed-sky", "Where is the skiff?")).toMatch(/^5 things to do, then your own boat/);
  rememberDeed(world, player, "observatoryEntered");
  act(world, player, "QUEST_ACCEPT", { quest_id: "closed-sky" });
  // The player has been inside but is in no room now, so the way there starts with the boat again,
  // whatever the question says.
  expect(hint("closed-sky", "How do I get back there?")).toMatch(/^5 things to do, then your own boat/);
  raise(world, player, "CABIN");
  act(world, player, "QUEST_ACCEPT", { quest_id: "useful-joint" });
  expect(hint("useful-joint", "What do I need to bring?")).toContain("2 Timber and 1 Reedbinding");
  rememberDeed(world, player, "labyrinthCleared");
  act(world, player, "QUEST_ACCEPT", { quest_id: "lost-strongbox" });
  // The deed is older than the story. It is remembered as a fact, so the story can be concluded as
  // soon as it is accepted.
  expect(statusOf(world, player, "lost-strongbox")?.status).toBe("ready_to_conclude");
});
