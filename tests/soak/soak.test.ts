import { expect, test, vi } from "vitest";
import { soak } from "./soak";

const COMMANDS = Number(process.env.SOAK_COMMANDS ?? 600);
/** A run that failed can be had again by its seed. */
const SEED = Number(process.env.SOAK_SEED ?? 20);

test("over a line full of faults every command has one outcome, and is done once when that says so", async () => {
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  const report = await soak(COMMANDS, SEED);
  if (process.env.SOAK_COMMANDS) console.log(report);
  expect(report).toMatchObject({ seed: SEED, faults: [] });
  expect(complaints.mock.calls).toEqual([]);
  complaints.mockRestore();
  // The line was bad, and most commands came through all the same.
  expect(report.connections).toBeGreaterThan(1);
  expect(report.outcomes.ok).toBeGreaterThan(0.7 * COMMANDS);
}, 3_600_000);
