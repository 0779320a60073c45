import { LEGACY_RESOURCE_ITEM_IDS } from "../items/resources";
import type { ResourceName } from "../items/types";
import { type HarvestSource, REGION_PROGRESSION } from "../region-progression";
import { deepFreeze } from "../table";
import { regionAt } from "../world-geography/coast";
import type { RegionId } from "../world-geography/regions";

/** Something that can be gathered in the world. */
export interface ResourceSource extends HarvestSource {
  regionId: RegionId;
  /** The character level that gathering takes. */
  minLevel: number;
  /** The key of its picture. */
  assetKey: string;
  /** Tells players where to look. */
  searchHint: string;
}

// biome-ignore format: a source a line
export const RESOURCE_SEARCH_HINTS: Readonly<Record<string, string>> = deepFreeze({
  "vurozore": "Look for coastal trees and woodland clearings, along the shore or inland.",
  "shorestone": "Look for broad weathered outcrops on exposed ground and rocky foothills.",
  "coastal-fiber": "Look for tall seed-headed reeds around damp meadow hollows.",
  "vudadorov": "Look for low beds of frosted sea-glass along the shore; pale mineral beds also occur inland.",
  "marsh-timber": "Look for dark, water-weathered trees in the marsh woodlands.",
  "bog-iron": "Look for rusty mineral nodules and exposed stone on marsh banks.",
  "amber-resin": "Look for rounded honey-coloured resin nodules in marsh deposits.",
  "reedfiber": "Look for ribbon-like reeds on dry ground along the banks and damp meadows of Sedge Basin.",
  "seaclay": "Look for pale clay mounds on the exposed banks and dry marsh flats of Sedge Basin.",
  "driftline-reedfiber": "Follow the west path beside the public Timber Workbench in the Driftline Craft Quarter.",
  "driftline-seaclay": "Follow the west path through the Driftline Craft Quarter to the low clay mounds.",
  "granite-slab": "Look for broad layered granite shelves in the wind-cut headlands.",
  "cliff-cedar": "Look for wind-shaped cedars in the highland woodlands.",
  "gale-plume": "Look for pale plumed grasses on the dry wind-cut headlands.",
  "basalt-core": "Look for dark, densely fractured volcanic stone.",
  "obsidian-glass": "Look for curved black glass blades among the basalt deposits.",
  "ember-timber": "Look for fire-weathered hardwood in the basalt woodlands.",
  "prism-glass": "Look for fan-shaped prismatic glass in exposed reef deposits.",
  "sun-coral": "Look for porous, branching coral stone on dry reef shelves.",
  "silk-kelp": "Look for broad ribbon-like fronds along the reef strandline.",
  "starlight-quartz": "Look for pale angular crystal clusters in the shoal deposits.",
  "aether-glass": "Look for layered, translucent Wakeglass formations on the pale shoals.",
});

/** The beds of the Craft Quarter look like those of the marsh. */
const SHARED_ASSET_KEYS: ReadonlyMap<string, string> = new Map([
  ["driftline-reedfiber", "reedfiber"],
  ["driftline-seaclay", "seaclay"],
]);

export const RESOURCE_SOURCES: readonly ResourceSource[] = deepFreeze(
  Object.values(REGION_PROGRESSION).flatMap(({ regionId, resources }) =>
    resources.map((resource) => ({
      ...resource,
      regionId,
      minLevel: resource.harvestLevel,
      assetKey: SHARED_ASSET_KEYS.get(resource.id) ?? resource.id,
      searchHint: RESOURCE_SEARCH_HINTS[resource.id],
    })),
  ),
);

const SOURCES_BY_ID: ReadonlyMap<string, ResourceSource> = new Map(
  RESOURCE_SOURCES.map((source) => [source.id, source]),
);

export function resourceSourceById(id: string): ResourceSource | undefined {
  return SOURCES_BY_ID.get(id);
}

/** A node in the world names its source, or only a family of resources. */
export interface SourcedNode {
  resource: string;
  sourceId?: string;
  x: number;
  y: number;
}

export function resolveResourceSource({ resource, sourceId, x, y }: SourcedNode): ResourceSource {
  if (!sourceId) return resolveLegacyResourceSource(resource, regionAt(x, y));
  const source = resourceSourceById(sourceId);
  if (!source) throw new Error(`Unknown resource source identity: ${sourceId}`);
  return source;
}

/** These have places of their own in the marsh and never stand in for their family. */
const NEVER_STAND_IN: readonly string[] = ["reedfiber", "seaclay"];

/** What a basic resource is in a region: the region's own kind of it, or that of the starting region. */
export function resolveLegacyResourceSource(name: string, regionId: string): ResourceSource {
  const itemId = LEGACY_RESOURCE_ITEM_IDS[name as ResourceName] ?? name;
  const starter = RESOURCE_SOURCES.find(
    (source) => source.regionId === "coastal-meadow" && source.itemId === itemId,
  );
  const family = starter?.family ?? name;
  const regional = RESOURCE_SOURCES.find(
    (source) =>
      source.regionId === regionId && source.family === family && !NEVER_STAND_IN.includes(source.id),
  );
  const source = regional ?? starter ?? resourceSourceById(name);
  if (!source) throw new Error(`Unknown resource source: ${name}`);
  return source;
}
