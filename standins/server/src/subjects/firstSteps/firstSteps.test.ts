/*
 * Follows one player through the first steps, from counted wood to the Compass on its pedestal.
 * The order matters: the apparatus shows only once the wood, the heart and the Lantern are there,
 * and each check builds on what the record holds by then.
 */
import { expect, test } from "vitest";
import { act, emptyWorld, join, seen } from "../../testing/worlds";
import { raise } from "../headStart";
import { countFind } from "./finds";

test("wood for the House counts as found, and the relay is there as soon as a heart and a Lantern are", () => {
  const world = emptyWorld();
  const player = join(world, "ada");
  // Five loads, of which three count. The stone after them adds nothing.
  for (let load = 0; load < 5; load++) countFind(player, "VUROZORE");
  countFind(player, "SHORESTONE");
  expect(seen(world, player).you.tutorial.salvage).toEqual([0, 1, 2]);

  const house = raise(world, player, "CABIN")!;
  // A heart is fitted from beside the doorway, so the player is put there first.
  player.record.position = { x: (house.x + 1.5) * 32, y: (house.y + 4) * 32 };
  const { homeId: island_id } = player.record;
  const heart = { island_id, template_id: "GLOW_HEART", cell_x: 6, cell_y: 1, rotation: 0 } as const;
  expect(act(world, player, "BUILD_PLACE", heart).message).toBe("Glow heart fitted.");
  const ofHouse = seen(world, player).worldStructures?.find(({ id }) => id === house.id);
  expect(ofHouse?.contributionFamily).toBe("Glow");

  const lantern = raise(world, player, "LANTERN")!;
  // Puts the player on the ground floor of the given home, and leaves them there.
  const isRelayIn = (homeId: string) => {
    player.record.position = { x: 160, y: 200 };
    player.record.surface = { kind: "cabin", homeId, floor: 0, x: 0, y: 0, structureId: house.id };
    return seen(world, player).targets.some(({ id }) => id === "tutorial-relay");
  };
  expect(isRelayIn(island_id)).toBe(true);
  expect(isRelayIn(join(world, "ben").record.homeId)).toBe(false);
  // Without the Lantern the relay is gone again, though nothing else has changed.
  world.remove([lantern]);
  expect(isRelayIn(island_id)).toBe(false);

  world.add(lantern);
  isRelayIn(island_id);
  const use = (target_id: string) => act(world, player, "INTERACT_START", { target_id }).message;
  const first = () => seen(world, player).targets.find(({ id }) => /^(tutorial|install)-/.test(id))?.id;
  // Out of turn, the Compass only answers with a hint and no step is marked as done.
  expect(use("tutorial-compass")).toContain("Attune the Coastal relay first");
  for (const id of ["tutorial-relay", "tutorial-compass", "install-compass"]) {
    // The step that is due comes first, even though the finished relay stays in the list.
    expect(first()).toBe(id);
    use(id);
  }
  expect(seen(world, player).you.tutorial.complete).toBe(true);
});
