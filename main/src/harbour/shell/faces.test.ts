/*
 * Checks the order in which a portrait is looked up: in sight, then as a friend, then as last
 * seen, then the default.
 */
import { presetAppearance } from "@brindova/content/characters";
import type { Snapshot } from "@brindova/protocol/messages";
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import { expect, test } from "vitest";
import { shoreSnapshot } from "../../scene/testing/shore";
import { faceOf, facesAfter } from "./faces";

const MIRA = "mira";
const alone = shoreSnapshot();
/** She began as a sailor, and looks like a gardener now. */
const entity = {
  ...alone.entities[0],
  id: MIRA,
  character_id: "sailor",
  appearance: presetAppearance("gardener"),
};
/**
 * The same shore with her added, so that going from here to alone is her leaving.
 */
const together = { ...alone, entities: [...alone.entities, entity] } as Snapshot;
const friend = { accountId: MIRA, characterId: "gardener" } as FriendEntry;

// The second row takes its faces from facesAfter, which joins both functions: what it keeps on her
// leaving must be what faceOf reads. In the third the friend's gardener has to win over the
// remembered sailor.
test.each([
  ["in sight", together, [], {}, "gardener"],
  ["out of sight again", alone, [], facesAfter({}, together, alone), "gardener"],
  ["a friend elsewhere", alone, [friend], { [MIRA]: "sailor" }, "gardener"],
  ["never seen", alone, [], {}, "sailor"],
])("somebody has the same portrait everywhere: %s", (_, snapshot, friends, faces, face) => {
  expect(faceOf({ snapshot, friends, faces }, MIRA)).toBe(face);
});
