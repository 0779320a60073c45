/*
 * Plays generated labyrinths by the leads alone, to see whether they bring a player to the goal. A
 * member and its run are changed in place, and each round takes a fresh view, so a lead rests on
 * what the last move or deed left behind. The first test walks in timed steps; the others set the
 * member down on points.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { interactInMaze } from "@brindova/rules/labyrinth/deeds";
import { generateTunnelMaze } from "@brindova/rules/labyrinth/generate";
import { mazeCellCentre, toMazeCell } from "@brindova/rules/labyrinth/grid";
import { createMazeRun, joinMazeRun, moveMazeMember, stepMazeMember } from "@brindova/rules/labyrinth/run";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { expect, test } from "vitest";
import { leadToSomebody, mazeLead } from "./mazeLead";
import { chartOf, planTunnelWalk, wayThroughTunnels } from "./tunnels";

const STEP_MS = 50;
/**
 * At 50 ms a step this allows 300 seconds of walking, so leads that go in circles fail the test
 * instead of hanging it.
 */
const MOST_STEPS = 6000;
const EIGHTH = Math.PI / 4;

// In the last one a cracked seam bars the only way on.
test.each([1, 2, 3, 4, 5, 96])(
  "whoever follows the arrow with eight keys brings the strongbox out of labyrinth %d",
  (seed) => {
    const layout = generateTunnelMaze(seed);
    const member = joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout), "player", 0);
    const { run } = member;
    for (let step = 0; step < MOST_STEPS; step++) {
      const lead = mazeLead(mazeRunView(member, 0), member.position);
      if (!lead) break;
      if (lead.isInReach) {
        // Any deed but leaving with the strongbox only uses up a round, and the next lead follows
        // from what it changed.
        if (interactInMaze(member) === "exit" && run.strongboxClaimed) return;
        continue;
      }
      const goal = lead.route.at(-1) ?? member.position;
      const tile = layout.cells[toMazeCell(goal.y) * layout.width + toMazeCell(goal.x)];
      expect(tile, lead.label).not.toBe(MAZE_TILE.SOLID_WALL);
      // Snaps to the nearest of eight headings: a way of (2, 1) is 0.59 of an eighth and becomes
      // 45 degrees, while (3, 1) is 0.41 and becomes 0.
      const heading = Math.round(Math.atan2(lead.way.y, lead.way.x) / EIGHTH) * EIGHTH;
      const wish = { x: Math.cos(heading), y: Math.sin(heading) };
      stepMazeMember(member, wayThroughTunnels(layout, member.position, wish), STEP_MS, 160);
    }
    // Reached when no lead is left or the steps run out. It cannot hold, so that the failure names
    // the place.
    expect(`stuck at ${member.position.x}, ${member.position.y}`).toBe("out");
  },
);

test("one is led to a friend in the labyrinth, also where no way to them is known yet", () => {
  const layout = generateTunnelMaze(1);
  const member = joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout), "player", 0);
  const friend = {
    id: "peer:mira",
    label: "Mira",
    ...mazeCellCentre(layout.seals[0].gx, layout.seals[0].gy),
  };
  for (let cells = 0; cells < 200; cells++) {
    const lead = leadToSomebody(mazeRunView(member, 0), member.position, friend);
    if (lead.isInReach) return;
    // A lead that is not in reach has at least one point in its route.
    moveMazeMember(member, lead.route[0]);
  }
  expect(`still at ${member.position.x}, ${member.position.y}`).toBe("there");
});

test("one is led to a closed coffer that one sees, and no longer once the vault is open", () => {
  const layout = generateTunnelMaze(1);
  const member = joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout), "player", 0);
  const coffer = {
    id: "maze-decoy",
    label: "Wreckage Coffer",
    ...mazeCellCentre(layout.decoy.gx, layout.decoy.gy),
  };
  // Standing on the coffer makes it a lead of 0 steps, which sorts before seals that are still to
  // be walked to.
  moveMazeMember(member, coffer);
  const labelOf = () => mazeLead(mazeRunView(member, 0), member.position, [coffer])?.label;
  expect(labelOf()).toBe("Wreckage Coffer");
  member.run.vaultUnlocked = true;
  expect(labelOf()).not.toBe("Wreckage Coffer");
});
