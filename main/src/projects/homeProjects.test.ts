/*
 * Checks when findStationProjectJobs finds work for a station and when it answers null.
 */
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import { busySnapshot } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { findStationProjectJobs } from "./homeProjects";

test("a station offers the jobs that were taken on for it", () => {
  const [project] = busySnapshot().game.you.homeProjects ?? [];
  const job = { id: "j", mode: "customer", state: "claimed", mine: true, claimId: "c" } as const;
  const slot = { id: "frame", ready: false, fitted: false, supplied: [], own: [], parts: [], job } as const;
  // The two slots differ only in ready, so a single job in the result shows that the finished slot
  // is passed over.
  const projects = [{ ...project, slots: [slot, { ...slot, ready: true }] }] as unknown as HomeProject[];
  expect(findStationProjectJobs(projects, "s", "MACHINE_WORKBENCH")?.jobs).toHaveLength(1);
  expect(findStationProjectJobs(projects, "s", "MACHINE_KILN")).toBeNull();
  // Without a structure there is no station to work at, even if the machine fits.
  expect(findStationProjectJobs(projects, null, "MACHINE_WORKBENCH")).toBeNull();
});
