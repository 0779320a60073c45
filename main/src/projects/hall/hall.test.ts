/*
 * Checks the two pure helpers behind the hall's board: the start time that creationOf works out,
 * and how boardProjects sorts a player's projects.
 */
import type { HomeProject } from "@brindova/protocol/families/homeProject";
import { expect, test } from "vitest";
import { boardProjects } from "./boardProjects";
import { creationOf } from "./creation";

test("an event starts by the server's clock, however late the form is sent", () => {
  const wish = { hallId: "hall", eventId: "event", kind: "coastal-walk", minutes: 15 } as const;
  // The 2500.7 ms since the request are floored to 2500, and 15 minutes make 900,000 ms, so the
  // event starts at 1,902,500.
  expect(creationOf(wish, { now: 1_000_000 }, 2500.7).starts_at).toBe(1_000_000 + 2500 + 900_000);
});

test("a board offers the jobs that hang on it first, and never a hall's own projects to be posted", () => {
  const project = (id: string, more: object) =>
    ({
      id,
      status: "open",
      owner: true,
      rights: ["VIEW"],
      slots: [{ id: "frame", ready: false, job: { id: `${id}-job` } }],
      ...more,
    }) as HomeProject;
  const { jobs, toPost, posted, expansion, here } = boardProjects(
    [
      project("mine", {}),
      project("invited", { invite: "grant" }),
      project("expansion", { hallId: "hall", upgradeHallId: "hall" }),
      project("elsewhere", { hallId: "other", upgradeHallId: "other" }),
      project("posted", { hallId: "hall" }),
      project("lookout", { hallId: "hall", owner: false, invite: "grant" }),
    ],
    "hall",
  );
  // "invited" and "lookout" carry an invite and so offer no jobs yet; "elsewhere" drops out
  // because it expands another hall.
  expect(jobs.map(({ id, pinned }) => [id, pinned])).toEqual([
    ["expansion-job", true],
    ["posted-job", true],
    ["mine-job", false],
  ]);
  expect([toPost?.id, posted?.id, expansion?.id]).toEqual(["mine", "posted", "expansion"]);
  // An invite keeps a project out of the jobs, but not out of what the hall is seen to have.
  expect(here.map(({ id }) => id)).toContain("lookout");
});
