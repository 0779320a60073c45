/*
 * Fills a world past what a snapshot's lists hold and checks which entries stay.
 */
import { expect, test } from "vitest";
import { joinCrew } from "../subjects/crew/crews";
import { HEAD_START, raise } from "../subjects/headStart";
import { SUBJECTS } from "../subjects/index";
import { emptyWorld, join, seen } from "../testing/worlds";
import type { Subject } from "./subject";

// Somebody else's cabins give way when the map is full, while every other kind of mark is kept.
test("however many houses a tower shows, one's own boat stays on the map", () => {
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const [mara, kai] = ["mara", "kai"].map((name) => join(world, name));
  raise(world, mara, "TELESCOPE");
  const house = raise(world, kai, "CABIN")!;
  // The copies differ from Kai's house only in their ids, and 300 of them alone exceed the 256
  // marks.
  world.add(...Array.from({ length: 300 }, () => ({ ...house, id: crypto.randomUUID() })));
  const marks = seen(world, mara).worldLandmarks!;
  expect(marks).toHaveLength(256);
  expect(marks.map(({ templateId }) => templateId)).toContain("PERSONAL_WAYMARK");
});

test("however much there is to use in a village, the ways to one's own boat and to a building site are told", () => {
  const site = { id: "home-project:site", label: "", action: "", navigation: "walk" } as const;
  const sites: Subject = {
    // The site is worked out anew from wherever the player stands, 850 units away, so it follows
    // Mara when she is moved below.
    around: (_, { record: { position } }) => [{ ...site, x: position.x, y: position.y - 850 }],
  };
  const world = emptyWorld([...SUBJECTS, HEAD_START, sites]);
  const mara = join(world, "mara");
  const mailbox = raise(world, mara, "MAILBOX")!;
  // With 120 more mailboxes the 96 places run out, and only what is marked to be walked to is sure
  // of one.
  world.add(...Array.from({ length: 120 }, () => ({ ...mailbox, id: crypto.randomUUID() })));
  mara.record.position = { x: mara.record.position.x, y: mara.record.position.y + 800 };
  const { targets } = seen(world, mara);
  expect(targets).toHaveLength(96);
  expect(targets.map(({ id }) => id)).toEqual(expect.arrayContaining(["coastal-skiff", site.id]));
});

test("in a crowd one is told of one's own crew, whoever came first", () => {
  const world = emptyWorld();
  // Mara joins first and her mate last of 70, so the order of joining alone would leave the mate
  // out of 64.
  const [mara, ...others] = Array.from({ length: 70 }, (_, index) => join(world, `sailor_${index}`));
  const mate = others.at(-1)!;
  joinCrew(world, mate, mara);
  mate.record.position = { x: 0, y: 0 };
  const told = seen(world, mara).onlineExplorers!.map(({ accountId }) => accountId);
  expect(told).toHaveLength(64);
  expect(told).toContain(mate.account.id);
});
