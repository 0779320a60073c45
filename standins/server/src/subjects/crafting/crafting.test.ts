/*
 * Plays through crafting at a Workshop with real commands: lessons, ranks, savings, taking Frames
 * apart and the life of a quote. Each test starts a fresh world with one player at the Workbench,
 * and the helpers send the same bench with every quote and craft. Steps inside a test build on
 * each other, since goods, lessons and Frames carry over, so they cannot be reordered freely.
 */
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { act, emptyWorld, join, stand } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import { snapshotFor } from "../../world/view";
import type { World } from "../../world/World";
import { HEAD_START } from "../headStart";
import { SUBJECTS } from "../index";

// Only Date is faked. The clock stands still between commands, so nothing that depends on the time
// of day shifts, while real timers go on working.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

const WORKSHOP = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "WORKSHOP")!;
const BENCH = { structure_id: WORKSHOP.id, machine_id: "MACHINE_WORKBENCH" } as const;

function atTheWorkbench() {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  goToBench(mara);
  return { world, mara };
}

function goToBench({ record }: LivePlayer) {
  // A tile is 32 units wide, and the player is put one and a half tiles in from the corner: a
  // Workshop at x 10 gives 368. The position is written directly, without walking.
  record.position = { x: (WORKSHOP.x + 1.5) * 32, y: (WORKSHOP.y + 1.5) * 32 };
}

type Request = Omit<CommandPayloads["CRAFT_QUOTE"], "structure_id" | "machine_id">;

interface Quoted {
  id: string;
  lines: { itemId: string; needed: number; base: number }[];
}

function quote(world: World, player: LivePlayer, request: Request): Quoted {
  const { data, message } = act(world, player, "CRAFT_QUOTE", { ...BENCH, ...request });
  // A refused quote carries no data, so its message becomes the error and a failing test shows the
  // reason.
  if (!data) throw new Error(message);
  return data.quote as Quoted;
}

/**
 * Asks for a new quote each time and crafts with the very same request, because a quote is good
 * for one craft of exactly what it named.
 */
function make(world: World, player: LivePlayer, request: Request) {
  const { id: quote_id } = quote(world, player, request);
  return act(world, player, "CRAFT_ITEM", { ...BENCH, ...request, quote_id });
}

function you(world: World, player: LivePlayer) {
  // The trip through JSON gives what a client would read, without undefined fields, and each look
  // at the player also checks the whole snapshot.
  const snapshot = JSON.parse(JSON.stringify(snapshotFor(world, player))) as ReturnType<typeof snapshotFor>;
  expect(isSnapshot(snapshot)).toBe(true);
  return snapshot.game.you;
}

test("a joiner learns, becomes skilled, and then saves timber at a better Workshop", () => {
  const { world, mara } = atTheWorkbench();
  const learn = (lesson: "bowed" | "painted") =>
    act(world, mara, "JOINERY_LEARN", { structure_id: WORKSHOP.id, lesson });
  const painted = { recipe_id: "craft-frame", configuration: { shape: "straight", finish: "moss" } } as const;
  expect(act(world, mara, "CRAFT_QUOTE", { ...BENCH, ...painted }).message).toBe(
    "Learn the painted finish first.",
  );
  // The bowed lesson is refused at this point. The same call succeeds further down, at rank 1,
  // after a painted Frame was made and went into a Wayboard.
  expect([learn("painted").status, learn("bowed").status]).toEqual(["ok", "error"]);
  expect(make(world, mara, { recipe_id: "mill-timber", batch_qty: 10 }).status).toBe("ok");
  expect(make(world, mara, painted).message).toContain("Painted Frame");
  expect(you(world, mara).joinery?.configuredFrames).toMatchObject([{ shape: "straight", finish: "moss" }]);

  fitWayboard(world, mara);
  // Fitting the Wayboard moved the player away, and the next lesson needs them back at the bench.
  goToBench(mara);
  expect(you(world, mara).joinery).toMatchObject({ rank: 1, lessons: ["painted"] });
  expect(learn("bowed").status).toBe("ok");
  expect(make(world, mara, { recipe_id: "make-joinery-kit" }).status).toBe("ok");
  const bowed = { recipe_id: "craft-frame", configuration: { shape: "bowed", finish: "ochre" } } as const;
  expect(make(world, mara, bowed).status).toBe("ok");
  const { joinery } = you(world, mara);
  expect(joinery).toMatchObject({ rank: 2, toolkit: { cap: 2 } });

  const timber = { recipe_id: "mill-timber", batch_qty: 20 };
  expect(quote(world, mara, timber).lines).toMatchObject([{ base: 40, needed: 40 }]);
  world.rebuild(world.structure(WORKSHOP.id)!, { tier: 2 });
  // The same 20 pieces still have a base of 40, but at tier 2 only 38 are needed, which saves 2.
  expect(quote(world, mara, timber).lines).toMatchObject([{ base: 40, needed: 38 }]);

  const frame = joinery?.configuredFrames?.find(({ shape }) => shape === "bowed");
  const recover = { structure_id: WORKSHOP.id, frame_id: frame!.id };
  // FRAME is the only bound count left here, so the bound TIMBER and REEDBINDING found afterwards
  // can only come from the Frame taken apart.
  mara.record.stewardship = { ...mara.record.stewardship, boundCounts: { FRAME: 9999 } };
  expect(act(world, mara, "JOINERY_RECOVER", recover).status).toBe("ok");
  const { boundCounts } = mara.record.stewardship;
  expect(boundCounts, "what a bought one was made of").toMatchObject({ TIMBER: 2, REEDBINDING: 2 });
  expect(act(world, mara, "JOINERY_RECOVER", recover).code).toBe("NOT_FOUND");
});

test("a Frame that was taken apart teaches nothing when it is made again", () => {
  const { world, mara } = atTheWorkbench();
  mara.record.charStats = { ...mara.record.charStats, level: 1, xp: 0 };
  act(world, mara, "JOINERY_LEARN", { structure_id: WORKSHOP.id, lesson: "painted" });
  const painted = { recipe_id: "craft-frame", configuration: { shape: "straight", finish: "moss" } } as const;
  const makings = ["TIMBER", "REEDBINDING", "SEACLAY"] as const;
  // The first three slots get 10 of each material and the others are emptied, so the Frames are
  // made from a known stock.
  const slots = mara.record.bag.slots.map((_, index) =>
    makings[index] ? { itemId: makings[index], qty: 10 } : null,
  );
  mara.record.bag = { ...mara.record.bag, slots };
  const paint = (batch_qty: number) => make(world, mara, { ...painted, batch_qty }).message;
  expect(paint(1)).toContain("(+24 XP)");
  // Each round takes the one Frame apart and makes it again. The level and XP are read in between
  // and must not move.
  for (let round = 0; round < 3; round++) {
    const [{ id: frame_id }] = you(world, mara).joinery?.configuredFrames ?? [];
    expect(act(world, mara, "JOINERY_RECOVER", { structure_id: WORKSHOP.id, frame_id }).status).toBe("ok");
    const { level, xp } = mara.record.charStats;
    expect(paint(1)).toContain("(+0 XP)");
    expect(mara.record.charStats).toMatchObject({ level, xp });
  }
  const [{ id: frame_id }] = you(world, mara).joinery?.configuredFrames ?? [];
  act(world, mara, "JOINERY_RECOVER", { structure_id: WORKSHOP.id, frame_id });
  // One of these two makes up for the Frame just taken apart and the other is new, so 24 XP are
  // earned and not 48.
  expect(paint(2)).toContain("(+24 XP)");
});

/** With the painted Frame, at the nearest place that takes it. */
function fitWayboard(world: World, player: LivePlayer) {
  const house = world.homeOf(player.account.id)!;
  const { id: wayboard_frame_id } = player.record.parts.find(({ finish }) => finish)!;
  // Tries cells along a diagonal, 3 to 8 tiles from the house, standing in the cell above each
  // one. If none is accepted the loop ends quietly, and the test fails later where it expects rank
  // 1.
  for (let away = 3; away < 9; away++) {
    const cell = { cell_x: house.x + away, cell_y: house.y + away, rotation: 0 } as const;
    player.record.position = { x: (cell.cell_x + 0.5) * 32, y: (cell.cell_y - 0.5) * 32 };
    const island_id = player.record.homeId;
    const place = { island_id, template_id: "WAYBOARD", world: true, ...cell } as const;
    if (act(world, player, "BUILD_PLACE", { ...place, wayboard_frame_id }).status === "ok") break;
  }
  stand(world, player, 500);
}

test("a price holds for exactly what it was named for", () => {
  const { world, mara } = atTheWorkbench();
  const { id: quote_id } = quote(world, mara, { recipe_id: "craft-frame", batch_qty: 2 });
  const craft = (request: Request) => act(world, mara, "CRAFT_ITEM", { ...BENCH, ...request, quote_id }).code;
  // A craft that does not match its quote is refused without spending it, so the third try still
  // works. The fourth is the same request again and fails because the quote was used.
  expect(craft({ recipe_id: "craft-frame", batch_qty: 3 })).toBe("QUOTE_EXPIRED");
  expect(craft({ recipe_id: "craft-footing", batch_qty: 2 })).toBe("QUOTE_EXPIRED");
  expect(craft({ recipe_id: "craft-frame", batch_qty: 2 })).toBeUndefined();
  expect(craft({ recipe_id: "craft-frame", batch_qty: 2 })).toBe("QUOTE_EXPIRED");
});
