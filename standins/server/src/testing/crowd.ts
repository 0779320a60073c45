/*
 * Fills an empty world with players in a block and with finished buildings in rows. The buildings
 * go round the players as owners and round VILLAGE as kinds, so a kind listed three times out of
 * ten makes up about three tenths of the village. At least one player is needed, since the rows
 * are laid out from the position of the first.
 */
import { randomUUID } from "node:crypto";
import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { newSite } from "@brindova/rules/play/sites";
import type { LivePlayer } from "../world/players";
import type { PlacedStructure } from "../world/records";
import type { World } from "../world/World";
import { emptyWorld, join } from "./worlds";

/** What people build, and how often. */
const VILLAGE: readonly BuildingTemplateId[] = [
  ...(["FENCE_WOOD", "FENCE_WOOD", "FENCE_WOOD", "STONE_PATH", "STONE_PATH", "LANTERN"] as const),
  ...(["FARM_PLOT", "FARM_PLOT", "CABIN", "MAILBOX"] as const),
];
const ROW = 20;
const SPACING_TILES = 4;

/** Many players who stand together in a village of theirs. */
export function crowdedWorld(players: number, buildings: number): World {
  const world = emptyWorld();
  const crowd = Array.from({ length: players }, (_, index) => {
    const player = join(world, `player${index}`);
    const { position } = player.record;
    player.record.position = { x: position.x + 40 * (index % 8), y: position.y + 40 * Math.floor(index / 8) };
    return player;
  });
  const place = crowd[0].record.position;
  const village = Array.from({ length: buildings }, (_, index) => {
    // With index 25 this is 4 * (5 - 10), so 20 tiles towards lower x, and the next line gives 4 *
    // 1 - 20, so 16 tiles towards lower y.
    const x = Math.floor(place.x / TILE_SIZE) + SPACING_TILES * ((index % ROW) - ROW / 2);
    const y = Math.floor(place.y / TILE_SIZE) + SPACING_TILES * Math.floor(index / ROW) - ROW;
    return finished(crowd[index % players], VILLAGE[index % VILLAGE.length], { x, y });
  });
  world.add(...village);
  return world;
}

function finished(
  { account }: LivePlayer,
  templateId: BuildingTemplateId,
  place: { x: number; y: number },
): PlacedStructure {
  const site = newSite({ id: randomUUID(), templateId, ...place, rotation: 0 }, account.specialization);
  const { buildTimeMs } = BUILDING_TEMPLATES[templateId];
  const owner = { ownerId: account.id };
  // The work done is set to the full build time, so that it agrees with complete.
  return { ...site, ...owner, workMs: buildTimeMs, complete: true };
}
