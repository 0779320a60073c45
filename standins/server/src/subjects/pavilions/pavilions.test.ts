/*
 * Plays whole pavilion rounds through the same commands a client sends, and checks the round that
 * comes back in a player's view. `atPavilion` sets up a world in which the first name raises the
 * pavilion and everybody stands by its board; `use` then walks a player onto a control and works
 * it. One test has two players share a bells round, the other fits the optics and turns mirrors.
 * Steps build on each other, since each expectation depends on the rounds and turns before it.
 */
import { PAVILION_BELL_CUES, PAVILION_OPTICS_SLOTS } from "@brindova/content/pavilion";
import { expect, test } from "vitest";
import { act, emptyWorld, join, seen } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { raise } from "../headStart";
import { partsOf } from "../parts/parts";

function atPavilion(...names: string[]) {
  const world = emptyWorld();
  const players = names.map((name) => join(world, name));
  const { id } = raise(world, players[0], "PAVILION")!;
  const board = seen(world, players[0]).targets.find((one) => one.id === `pav:${id}:board`)!;
  for (const { record } of players) record.position = { x: board.x, y: board.y - 20 };
  return { world, players, id };
}

const roundOf = (world: World, player: LivePlayer, id: string) =>
  seen(world, player).worldStructures?.find((one) => one.id === id)?.pavilion?.round;

/** Uses a bell or a mirror that is offered to the player. */
function use(world: World, player: LivePlayer, control: string) {
  // Targets are matched by the end of their id, such as `:b1` or `:m2`. A control that is not
  // offered sends `pav:none` from 0, 0.
  const target = seen(world, player).targets.find(({ id }) => id.endsWith(`:${control}`));
  player.record.position = { x: target?.x ?? 0, y: target?.y ?? 0 };
  return act(world, player, "INTERACT_START", { target_id: target?.id ?? "pav:none" });
}

test("two ring the bells as they are called, and a wrong one undoes the pair", () => {
  const { world, players, id } = atPavilion("mara", "jonas");
  const [mara, jonas] = players;
  const start = { structure_id: id, activity: "bells", cooperative: true } as const;
  expect(act(world, jonas, "PAVILION_START", start).code).toBe("FORBIDDEN");
  expect(act(world, mara, "PAVILION_START", start).status).toBe("ok");
  const round = roundOf(world, jonas, id);
  expect(round).toMatchObject({ joined: false, canJoin: true, participants: 1 });
  act(world, jonas, "PAVILION_MEMBER", { structure_id: id, round_id: round?.id ?? "", action: "join" });
  expect(use(world, jonas, "b1").data).toEqual({ pavilion_note: 1 });
  use(world, mara, "b2");
  use(world, jonas, "b1");
  expect(roundOf(world, mara, id)).toMatchObject({ step: 1, bells: [] });
  // Built from the round's id beforehand, because this same bell is rung again after the round has
  // ended.
  const last = `pav:${id}:${round?.id}:b${PAVILION_BELL_CUES.at(-1)?.at(-1)}`;
  // Mara rings both parts of the remaining cues alone: a round counts which bells were rung, not
  // who rang them.
  for (const cue of PAVILION_BELL_CUES.slice(1)) for (const bell of cue) use(world, mara, `b${bell}`);
  // Whoever rings on hears no refusal over the good news.
  expect(act(world, mara, "INTERACT_START", { target_id: last }).status).toBe("ok");
  expect(roundOf(world, jonas, id)).toMatchObject({ phase: "complete", step: 4, joined: true });
});

test("mirrors are fitted from parts, and lead the light to one lamp after the other", () => {
  const { world, players, id } = atPavilion("mara");
  const [mara] = players;
  const start = { structure_id: id, activity: "mirrors", variant: "two-lamps", cooperative: false } as const;
  expect(act(world, mara, "PAVILION_START", start).message).toBe("Fit the Mirror Upgrade first.");
  const carried = ["FOOTING", "FRAME", "FRAME", "LENS_ASSEMBLY"] as const;
  for (const [slot, itemId] of carried.entries()) mara.record.bag.slots[slot] = { itemId, qty: 1 };
  const spare = [...partsOf(mara)];
  const components = PAVILION_OPTICS_SLOTS.map(({ item }) => {
    // Each part found is taken out of `spare`, so two slots that ask for the same item, like the
    // two frames carried, get parts with different ids.
    return spare.splice(
      spare.findIndex((part) => part.item === item),
      1,
    )[0].id;
  });
  expect(act(world, mara, "PAVILION_UPGRADE", { structure_id: id, components }).message).toBe(
    "The mirrors are fitted.",
  );
  expect(act(world, mara, "PAVILION_START", start).status).toBe("ok");
  // Two turns of the first mirror and one of the second give [2, 1, 0], which lights the first
  // lamp. The next two turns give [2, 2, 1] and light the second.
  for (const mirror of ["m1", "m1", "m2"]) use(world, mara, mirror);
  expect(roundOf(world, mara, id)).toMatchObject({ phase: "active", step: 1, angles: [2, 1, 0] });
  for (const mirror of ["m2", "m3"]) use(world, mara, mirror);
  expect(roundOf(world, mara, id)).toMatchObject({ phase: "complete", step: 2 });
});
