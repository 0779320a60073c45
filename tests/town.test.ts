/*
 * Checks that a crowd of 301 identical structures does not push the town's own buildings out of
 * what is drawn.
 */
import { structuresInSight } from "@brindova/main/engine3d/sceneFrame/FrameLists";
import { structureRenderRecords } from "@brindova/main/harbour/scene/buildings";
import { raise } from "@brindova/server/subjects/headStart";
import { emptyWorld, join, seen } from "@brindova/server/testing/worlds";
import { expect, test } from "vitest";

test("however much others have built at the cove, the town and its World Gateway are in the picture", () => {
  const world = emptyWorld();
  const player = join(world, "mara");
  const lantern = raise(world, player, "LANTERN")!;
  // Each copy keeps the lantern's other fields, its place included, so only the ids tell the 301
  // apart.
  world.add(...Array.from({ length: 300 }, () => ({ ...lantern, id: crypto.randomUUID() })));
  const { x: cameraWX, y: cameraWY } = player.record.position;
  const structures = structureRenderRecords(seen(world, player));
  const view = { structures, cameraWX, cameraWY, zoom: 1, inCabin: false, actors: [], nodes: [], loot: [] };
  const shown = structuresInSight(view).map(({ templateId }) => templateId);
  // Far fewer than the 301 lanterns are kept, so the checks below show which templates survive the
  // cut.
  expect(shown).toHaveLength(88);
  expect(shown).toEqual(expect.arrayContaining(["WAYGATE_PORTAL", "COMMUNITY_HALL", "MARKET_STORE"]));
  expect(shown).toContain("LANTERN");
});
