/*
 * Plays twelve rounds of made-up commands with two players, to show that no payload of a valid
 * shape breaks the server. Each round gathers the texts both players can see, builds one payload
 * per command kind from them, sends it, and then lets a second pass.
 */
import { mulberry32 } from "@brindova/content/random";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { isPayloadOf } from "@brindova/protocol/commandCheck";
import { COMMAND_PAYLOADS, type CommandKind } from "@brindova/protocol/commands";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { anything } from "../testing/anything";
import { act, emptyWorld, join, pass, seen } from "../testing/worlds";
import { HEAD_START } from "./headStart";
import { SUBJECTS } from "./index";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Every text in the game, however deep. */
function wordsIn(value: unknown): string[] {
  if (typeof value === "string") return [value];
  return typeof value === "object" && value ? Object.values(value).flatMap(wordsIn) : [];
}

test("whatever a page asks for is done or refused, and the game can still be shown", () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const mara = join(world, "mara");
  const kai = join(world, "kai");
  // A fixed seed gives the same sequence of draws on each run.
  const chance = mulberry32(7);
  const answers = { ok: 0, error: 0 };
  for (let round = 0; round < 12; round++) {
    // Gathered anew each round, so that ids which came into being in an earlier round can be named
    // in a later one.
    const words = [...new Set([mara, kai].flatMap((player) => wordsIn(seen(world, player))))];
    for (const kind of Object.keys(COMMAND_PAYLOADS) as CommandKind[]) {
      const player = chance() < 0.5 ? mara : kai;
      const payload = anything(COMMAND_PAYLOADS[kind], words, chance);
      if (!isPayloadOf(kind, payload)) continue;
      const { structure_id = "" } = payload as { structure_id?: string };
      const named = world.structure(structure_id);
      // Whoever is outdoors is put next to the building they name, or most such commands could end
      // at the distance and never reach the rules behind it.
      if (named && !player.record.surface) {
        player.record.position = { x: (named.x + 1) * TILE_SIZE, y: (named.y + 1) * TILE_SIZE };
      }
      const { status, code } = act(world, player, kind, payload);
      expect(code, `${kind} ${JSON.stringify(payload)}`).not.toBe("SERVER_BUSY");
      answers[status]++;
    }
    pass(world, 1000);
  }
  expect(log.mock.calls).toEqual([]);
  // Without this the test would also pass if every command were refused.
  expect(answers.ok).toBeGreaterThan(100);
  log.mockRestore();
});
