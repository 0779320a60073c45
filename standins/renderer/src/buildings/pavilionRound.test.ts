/*
 * Checks which parts of a Pavilion's state enter its look key: what one sees must change it, whose
 * round it is must not.
 */
import { PAVILION_BELL_OFFSETS, PAVILION_MIRROR_OFFSETS } from "@brindova/content/pavilion";
import { expect, test } from "vitest";
import type { FramePavilion, FrameStructure } from "../records";
import { lookKey } from "./Structures";

/**
 * The lists that the cases fill are empty here, so a case differs from the resting state in one
 * thing only.
 */
const quiet: FramePavilion = {
  layout: {
    board: { x: 0, y: 0 },
    bells: PAVILION_BELL_OFFSETS,
    mirrors: PAVILION_MIRROR_OFFSETS,
    lens: { x: 0, y: 0 },
    lamps: [],
  },
  tier: 2,
  reducedMotion: false,
  round: "",
  control: "b",
  cues: [],
  rung: [],
  aims: [],
  light: [],
  lamps: [],
  complete: false,
};

/**
 * The merge is shallow: a field that is passed replaces the whole list, and `layout` stays the
 * same.
 */
const look = (pavilion: Partial<FramePavilion>) =>
  lookKey({ templateId: "PAVILION", complete: true, pavilion: { ...quiet, ...pavilion } } as FrameStructure);

test.each([
  ["a bell is called", { cues: [2, 3] }],
  ["a bell was rung", { rung: [2] }],
  ["a mirror is turned", { aims: [{ x: 1, y: 2 }] }],
  ["a lamp is lit", { lamps: [1] }],
  ["the round is complete", { complete: true }],
])("a Pavilion is drawn anew when %s", (_, round) => {
  expect(look(round)).not.toBe(look({}));
});

test("whose round it is changes nothing that one sees", () => {
  expect(look({ round: "r", reducedMotion: true })).toBe(look({}));
});
