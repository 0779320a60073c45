/*
 * Finds the finished houses and markets of others in the regions that a player's towers look over.
 * Each tower yields a list of region ids, these are merged into one set, and the landmarks of the
 * world are filtered by it. The landmark list and each tower's regions are remembered by the
 * object they came from, so a change must arrive as a new array or a new structure to be noticed.
 */
import { regionsSeenForTier } from "@brindova/content/buildings/benefits";
import { regionAt } from "@brindova/content/world-geography/coast";
import { REGIONS } from "@brindova/content/world-geography/regions";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { siteCenter } from "@brindova/rules/play/sites";
import { markOf } from "../../world/landmarks";
import type { Names } from "../../world/names";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/** From a lookout tower one sees the homesteads and markets of the regions around it. */

const sights = unsaved((nameOf: Names) =>
  unsaved((structures: readonly PlacedStructure[]) =>
    structures.flatMap((structure): WorldLandmark[] => {
      const { templateId, complete } = structure;
      const isSight = complete && (templateId === "CABIN" || templateId === "MARKET_STORE");
      return isSight ? [{ ...markOf(nameOf, structure), templateId }] : [];
    }),
  ),
);

export function seenFromTowers(world: World, { account }: LivePlayer): WorldLandmark[] {
  const towers = world.builtBy(account.id).filter(({ templateId }) => templateId === "TELESCOPE");
  if (towers.length === 0) return [];
  const seen = new Set(towers.flatMap(regionsAround));
  // Own buildings are left out because `homesteadsFor` lists those itself, finished or not.
  return sights(world.nameOf)(world.structures).filter(
    ({ ownerId, regionId }) => ownerId !== account.id && seen.has(regionId),
  );
}

/** The tower's own region and the nearest others, by where their names stand on the map. */
const regionsAround = unsaved((tower: PlacedStructure): string[] => {
  const place = siteCenter(tower);
  const regionId = regionAt(place.x, place.y);
  const [x, y] = REGIONS.find(({ id }) => id === regionId)!.mapLabelAnchor;
  // The tower's own region is at distance 0 and so comes first; a reach of 3 would add the two
  // whose labels are nearest.
  return REGIONS.map(({ id, mapLabelAnchor }) => ({
    id,
    away: Math.hypot(mapLabelAnchor[0] - x, mapLabelAnchor[1] - y),
  }))
    .sort((a, b) => a.away - b.away)
    .slice(0, regionsSeenForTier(tower.tier))
    .map(({ id }) => id);
});
