/*
 * Checks the whole path from a seed to a finished labyrinth: the hash under the fingerprints, the
 * generator with its own verdict, and a walk through the result. The layouts come from fixed
 * seeds, so a failure repeats on the next run.
 */
import { MAZE_TIER_IDS, MAZE_TIERS } from "@brindova/content/tunnel-maze/tables";
import { describe, expect, test } from "vitest";
import { generateMazeLayout, generateTunnelMaze, validateMazeLayout } from "./generate";
import { planMazeRoute } from "./route";
import { sha256 } from "./sha256";

test("digests are those of the standard", () => {
  const digest = (text: string) => sha256(new TextEncoder().encode(text));
  expect(digest("")).toBe("e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
  // With the padding byte and the eight length bytes, 119 characters fill exactly two blocks of
  // 64, the longest message that still fits them.
  expect(digest("a".repeat(119))).toBe("31eba51c313a5c08226adf18d4a359cfdfd8d2e816b13f4af952f7ea6584dcfb");
});

describe("the labyrinth generator", () => {
  test.each(MAZE_TIER_IDS)("lays out good labyrinths of %s", (tierId) => {
    const { width, height, critterCount } = MAZE_TIERS[tierId];
    for (let seed = 0; seed < 12; seed++) {
      const layout = generateTunnelMaze(seed * 7919, tierId);
      expect(validateMazeLayout(layout)).toEqual({ ok: true });
      expect([layout.width, layout.height]).toEqual([width, height]);
      expect([1, 3, 5]).toContain(layout.entrance.gx);
      expect(layout.critters.filter(({ spawnWave }) => spawnWave === "initial")).toHaveLength(critterCount);
    }
  });

  test("gives the same labyrinth for the same seed, and another one for a known layout", () => {
    const layout = generateTunnelMaze(42);
    const again = generateTunnelMaze(42, "TIER_1", "cove-east-bluff");
    // The entrance's id takes no part in the draws, so it is the one field that may differ.
    expect({ ...again, entranceId: layout.entranceId }).toEqual(layout);
    const fresh = generateTunnelMaze(42, "TIER_1", layout.entranceId, new Set([layout.fingerprint]));
    expect(fresh.fingerprint).not.toBe(layout.fingerprint);
    const [first, second] = [0, 1].map(
      (attempt) => generateMazeLayout(-1, attempt, MAZE_TIERS.TIER_1, "x").seed,
    );
    // The sum wraps to 32 bits: -1 becomes 0xffffffff, and one stride less one is 0x9e3779b0.
    expect([first, second]).toEqual([0xffffffff, 0x9e3779b0]);
  });

  test("its seals and vault can be walked to by known cells only", () => {
    const { width, height, cells, spawn, vault } = generateTunnelMaze(7);
    const [from, to] = [spawn, vault].map(({ gx, gy }) => ({ x: gx * 32 + 16, y: gy * 32 + 16 }));
    // A level other than unexplored makes a cell known.
    const known = { width, height, cells, fog: new Uint8Array(cells.length).fill(2) };
    const route = planMazeRoute(known, from, to);
    expect(route.at(-1)).toEqual(to);
    expect(route.length).toBeGreaterThan(20);
    // With the fog untouched the goal itself is unknown, so the search does not start.
    expect(planMazeRoute({ ...known, fog: new Uint8Array(cells.length) }, from, to)).toEqual([]);
  });
});
