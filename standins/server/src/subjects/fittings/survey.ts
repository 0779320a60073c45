/*
 * Works out which finished homesteads and markets of other players a player can see from
 * telescopes of their own. The towers are found first, then the sights of the whole world, and the
 * highest tiers decide how far these are narrowed by region. Without a tower the list is empty.
 */
import { regionAt } from "@brindova/content/world-geography/coast";
import { REGIONS, type RegionId } from "@brindova/content/world-geography/regions";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { siteCenter } from "@brindova/rules/play/sites";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/** From a lookout tower one sees the homesteads and markets of its region; from a higher one those of two, and of all. */

const SIGHTS = ["CABIN", "MARKET_STORE"];
const WORLDWIDE_TIER = 3;

/**
 * A structure without a tier counts as tier 1. The region is that of the site's middle, not of its
 * corner.
 */
const sightOf = unsaved((structure: PlacedStructure): WorldLandmark => {
  const { id, templateId, ownerId, ownerName, tier = 1 } = structure;
  const { x, y } = siteCenter(structure);
  const kind = templateId as "CABIN" | "MARKET_STORE";
  return {
    ...{ id, templateId: kind, ownerId, ownerName, tier: tier as WorldLandmark["tier"] },
    ...{ x, y, regionId: regionAt(x, y) },
  };
});

const sights = unsaved((structures: readonly PlacedStructure[]) =>
  structures.filter(({ templateId, complete }) => complete && SIGHTS.includes(templateId)).map(sightOf),
);

export function surveyedFrom(world: World, { account }: LivePlayer): WorldLandmark[] {
  const towers = world.builtBy(account.id).filter(({ templateId }) => templateId === "TELESCOPE");
  if (towers.length === 0) return [];
  const others = sights(world.structures).filter(({ ownerId }) => ownerId !== account.id);
  // One tower of tier 3 is enough for the whole world, so regions needn't be compared.
  if (towers.some(({ tier = 1 }) => tier >= WORLDWIDE_TIER)) return others;
  // Several towers add up: two of tier 1 in different regions show both, and a region seen twice
  // counts once.
  const seen = new Set(towers.flatMap(regionsOf));
  return others.filter(({ regionId }) => seen.has(regionId));
}

/**
 * Tier 1 sees its own region, tier 2 also the nearest other one, measured between the name anchors
 * and not from the tower. With neighbours 300 and 500 away, the one at 300 is taken; on a tie the
 * earlier in `REGIONS` wins.
 */
const regionsOf = unsaved((tower: PlacedStructure): string[] => {
  const place = siteCenter(tower);
  const own = regionAt(place.x, place.y);
  if ((tower.tier ?? 1) < 2) return [own];
  const [x, y] = anchorOf(own);
  const away = (id: RegionId) => Math.hypot(anchorOf(id)[0] - x, anchorOf(id)[1] - y);
  const [next] = REGIONS.map(({ id }) => id)
    .filter((id) => id !== own)
    .sort((a, b) => away(a) - away(b));
  return [own, next];
});

/** Where its name stands on the chart. */
function anchorOf(id: RegionId): readonly [x: number, y: number] {
  return REGIONS.find((region) => region.id === id)!.mapLabelAnchor;
}
