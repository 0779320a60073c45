/*
 * Decides whether a harvest source may stand on a given piece of terrain, and gives words for the
 * answer. Each row in `HABITATS` lists refusals, and `habitat` turns them into a `check` that
 * reports the first one that applies, or a welcome when none does. Each list begins with the
 * general test for gatherable ground, so the later refusals deal only with what is special to the
 * source. Regions are recorded beside the check but play no part in it.
 */
import { table } from "../table";
import type { RegionId } from "../world-geography/regions";
import type { BiomeId } from "../world-terrain/biomes";
import type { TerrainSample } from "../world-terrain/sampler";

/** Where a source may occur. */
export interface ResourceHabitat {
  /**
   * Also the key in `RESOURCE_HABITATS`, so it must be unique: with two rows for one id, the later
   * would replace the earlier.
   */
  sourceId: string;
  /**
   * `check` sees only a terrain sample and does not compare regions. A passing check means that
   * the ground suits the source, not that the place lies in this region.
   */
  primaryRegion: RegionId;
  /** It may also occur elsewhere. */
  allowFallbackRegions?: true;
  habitatTag: string;
  /**
   * Depends on the sample alone and keeps nothing between calls, so the same ground gives the same
   * answer.
   */
  check: (ground: TerrainSample) => HabitatCheck;
}

/**
 * `reason` is filled in for both outcomes, so test `ok` and not the presence of a reason. The two
 * driftline rows even use the same words for yes and no.
 */
export interface HabitatCheck {
  ok: boolean;
  reason: string;
}

/** What keeps a source away, and the words for it. The first that applies counts. */
type Refusal = readonly [applies: (ground: TerrainSample) => boolean, reason: string];

/**
 * Biomes refused whatever the sample's other values say. `SAND_BEACH` is not among them; the
 * sources that do not belong on sand refuse it in their own rows.
 */
const BARREN: ReadonlySet<BiomeId> = new Set([
  "DEEP_OCEAN",
  "SHALLOW_REEF",
  "RIVER_WATER",
  "LAVA_FISSURE",
  "MOUNTAIN_PEAK",
  "VOLCANIC_PEAK",
]);

/** Dry, walkable and not too steep: the least that every source needs. */
export function isGatherableGround({ walkable, coastDist, biome, slopeGrade }: TerrainSample): boolean {
  // Both limits are inclusive: a `coastDist` of 8 and a `slopeGrade` of 0.52 still pass. Sources
  // that must stand further from the surf ask for 12 or 16 in their own rows, so lowering the 8
  // here would not move those.
  return walkable && coastDist >= 8 && !BARREN.has(biome) && slopeGrade <= 0.52;
}

/**
 * The negated form, because a refusal is a test for what keeps a source away. Rows that join it
 * with a stricter coast distance write the negation out instead, so that both share one reason.
 */
function isPoorGround(ground: TerrainSample): boolean {
  return !isGatherableGround(ground);
}

function isOn({ biome }: TerrainSample, ...biomes: BiomeId[]): boolean {
  return biomes.includes(biome);
}

function isDampGround(g: TerrainSample): boolean {
  // Either factor is enough by itself, at any height and any distance from the coast.
  const isWet = g.marshFactor >= 0.15 || g.riverFactor >= 0.12;
  // Without marsh or river, the ground must lie below 22 and also be near the coast or in one of
  // the two biomes. At height 10 and `coastDist` 500, `COASTAL_MEADOW` counts as damp and
  // `SAND_BEACH` does not; at height 22 neither does.
  return isWet || (g.heightM < 22 && (g.coastDist <= 420 || isOn(g, "REED_MARSH", "COASTAL_MEADOW")));
}

function isPaleGround(g: TerrainSample): boolean {
  // Sand or rock at 0.2 is enough far inland, which is how `vudadorov` can occur away from the
  // shore.
  const isBare = g.sandFactor >= 0.2 || g.rockFactor >= 0.2;
  // Any one of the three will do. The forest and lava limits are not tested here; the row that
  // uses this function refuses on those first.
  return g.coastDist <= 320 || isBare || isOn(g, "SAND_BEACH", "COASTAL_MEADOW", "ROCKY_FOOTHILLS");
}

/**
 * The refusals are kept by the returned check and run in the order given, so put the most general
 * first. An empty list would accept all ground, water included, since the test for gatherable
 * ground is not built in.
 */
function habitat(
  sourceId: string,
  primaryRegion: RegionId,
  habitatTag: string,
  welcome: string,
  refusals: readonly Refusal[],
): ResourceHabitat {
  const check = (ground: TerrainSample): HabitatCheck => {
    // `find` stops at the first match, so the order of a row decides which reason is given, though
    // not whether the ground is refused. For `vudadorov`, a `coastDist` of 5 with `forest` at 0.8
    // reports "requires dry walkable land" and never reaches the canopy rule.
    const refusal = refusals.find(([applies]) => applies(ground));
    // On otherwise gatherable ground, `silk-kelp` at a `coastDist` of 180 gets the welcome text,
    // and at 181 the strandline refusal.
    return refusal ? { ok: false, reason: refusal[1] } : { ok: true, reason: welcome };
  };
  // `allowFallbackRegions` is left off, so a source is tied to its primary region unless it is
  // declared through `common`.
  return { sourceId, primaryRegion, habitatTag, check };
}

/** The basic resources occur in every region that has no kind of its own. */
function common(...row: Parameters<typeof habitat>): ResourceHabitat {
  // Four rows use this: `vurozore`, `shorestone`, `coastal-fiber` and `vudadorov`. The parameters
  // are taken from `habitat`, so a change to its signature reaches these rows as well.
  return { ...habitat(...row), allowFallbackRegions: true };
}

// biome-ignore format: a refusal a line
const HABITATS: readonly ResourceHabitat[] = [
  common("vurozore", "coastal-meadow", "coastal-or-inland-woodland", "coastal driftwood shore or walkable inland woodland/meadow", [
    [isPoorGround, "requires dry walkable land below steep peak slope"],
    [(g) => g.lavaFactor >= 0.2, "excluded from active volcanic lava ground"],
    [(g) => isOn(g, "SAND_BEACH") && g.coastDist > 90 && g.forest < 0.15, "excluded from barren inland sand flats without woodland cover"],
  ]),
  common("shorestone", "coastal-meadow", "exposed-shore-or-foothill-rock", "exposed coastal shingle, meadow outcrop, or rocky foothill", [
    [isPoorGround, "requires dry walkable land below steep peak slope"],
    [(g) => g.lavaFactor >= 0.25, "excluded from active volcanic lava ground"],
    [(g) => g.marshFactor >= 0.72 && g.rockFactor < 0.15, "excluded from deep soft bog without exposed stone"],
  ]),
  common("coastal-fiber", "coastal-meadow", "damp-meadow-or-coastal-reeds", "damp coastal ground or meadow/marsh hollow", [
    [(g) => !isGatherableGround(g) || g.coastDist < 12, "requires walkable ground inland of surf"],
    [(g) => g.lavaFactor >= 0.1 || isOn(g, "BASALT_PLAIN"), "excluded from dry volcanic basalt or lava fissures"],
    [(g) => !isDampGround(g), "Coastal Reeds require damp coastal ground, meadow hollows, or marsh/river margins"],
  ]),
  common("vudadorov", "coastal-meadow", "shore-seaglass-or-pale-mineral-bed", "shoreline sea-glass bed or exposed pale inland mineral bed", [
    [isPoorGround, "requires dry walkable land"],
    [(g) => g.forest >= 0.72, "excluded from dense heavy-canopy forest floor"],
    [(g) => g.lavaFactor >= 0.15, "excluded from volcanic lava ground"],
    [(g) => !isPaleGround(g), "requires shoreline wash or exposed pale mineral bed"],
  ]),
  habitat("driftline-reedfiber", "coastal-meadow", "craft-quarter-reed-bank", "the tended dry bank at the Craft Quarter", [
    [isPoorGround, "the tended dry bank at the Craft Quarter"],
  ]),
  habitat("driftline-seaclay", "coastal-meadow", "craft-quarter-clay-seam", "the exposed clay seam at the Craft Quarter", [
    [isPoorGround, "the exposed clay seam at the Craft Quarter"],
  ]),
  habitat("marsh-timber", "reed-marsh", "marsh-woodland", "water-weathered Sedge Basin marsh woodland", [
    [(g) => !isGatherableGround(g) || g.coastDist < 12, "requires walkable marshland inland of surf"],
    [(g) => isOn(g, "SAND_BEACH") && g.marshFactor < 0.1 && g.forest < 0.15, "excluded from bare open sand beach"],
    [(g) => g.heightM >= 35, "excluded from high alpine elevations"],
  ]),
  habitat("bog-iron", "reed-marsh", "marsh-bank-mineral", "exposed Sedge Basin marsh bank or bog mineral deposit", [
    [isPoorGround, "requires walkable marsh bank"],
    [(g) => g.heightM >= 30 && g.marshFactor < 0.2, "excluded from dry high ridges above marsh banks"],
  ]),
  habitat("amber-resin", "reed-marsh", "marsh-resin-deposit", "Sedge Basin resin-bearing marsh woodland", [
    [(g) => !isGatherableGround(g) || g.coastDist < 12, "requires walkable marsh deposit"],
    [(g) => isOn(g, "SAND_BEACH") && g.marshFactor < 0.1, "excluded from bare marine sand beach"],
  ]),
  habitat("reedfiber", "reed-marsh", "sedge-marsh-bank", "Sedge Basin damp marsh bank", [
    [(g) => !isGatherableGround(g) || g.coastDist < 12 || g.coastDist > 1900, "requires dry ground along Sedge Basin banks and marsh meadows"],
  ]),
  habitat("seaclay", "reed-marsh", "sedge-tidal-clay-flat", "Sedge Basin exposed clay bank", [
    [(g) => !isGatherableGround(g) || g.coastDist < 12 || g.coastDist > 1900, "requires exposed Sedge Basin banks and dry marsh flats"],
  ]),
  habitat("granite-slab", "wind-cliffs", "wind-cut-granite-shelf", "exposed Highwind Reach granite shelf or rocky headland", [
    [isPoorGround, "requires walkable highland ground"],
    [(g) => isOn(g, "SAND_BEACH", "REED_MARSH"), "excluded from soft sand beaches and reed marshes"],
  ]),
  habitat("cliff-cedar", "wind-cliffs", "highland-cedar-woodland", "wind-shaped Highwind Reach highland woodland", [
    [(g) => !isGatherableGround(g) || g.coastDist < 16, "requires walkable upland ground"],
    [(g) => isOn(g, "SAND_BEACH"), "excluded from low tidal sand beach"],
  ]),
  habitat("gale-plume", "wind-cliffs", "dry-wind-cut-headland", "dry wind-cut Highwind Reach headland grass", [
    [(g) => !isGatherableGround(g) || g.coastDist < 12, "requires dry walkable headland"],
    [(g) => g.marshFactor >= 0.35 || g.riverFactor >= 0.25 || isOn(g, "REED_MARSH"), "excluded from wet marsh and river channels"],
  ]),
  habitat("basalt-core", "dark-basalt", "fractured-volcanic-basalt", "fractured Cinder Shore basalt plain or outcrop", [
    [isPoorGround, "requires walkable cooled volcanic rock"],
    [(g) => isOn(g, "REED_MARSH"), "excluded from soft wetland marsh"],
  ]),
  habitat("obsidian-glass", "dark-basalt", "volcanic-glass-deposit", "cooled volcanic obsidian deposit on Cinder Shore", [
    [isPoorGround, "requires walkable cooled volcanic deposit"],
    [(g) => g.forest >= 0.65 || isOn(g, "DENSE_FOREST", "REED_MARSH"), "excluded from dense forest canopy and wetland marsh"],
  ]),
  habitat("ember-timber", "dark-basalt", "basalt-hardwood-grove", "fire-weathered Cinder Shore basalt woodland", [
    [(g) => !isGatherableGround(g) || g.coastDist < 16, "requires walkable inland basalt soil"],
    [(g) => g.lavaFactor >= 0.3, "excluded from active lava margin"],
    [(g) => isOn(g, "SAND_BEACH"), "excluded from bare tidal sand beach"],
  ]),
  habitat("prism-glass", "luminous-reef", "exposed-reef-glass-deposit", "exposed Luminous Reef prismatic glass deposit", [
    [isPoorGround, "requires walkable exposed reef ground"],
    [(g) => g.heightM >= 45, "excluded from high inland alpine elevations"],
  ]),
  habitat("sun-coral", "luminous-reef", "dry-reef-coral-shelf", "dry Luminous Reef coral limestone shelf", [
    [isPoorGround, "requires walkable dry reef shelf"],
    [(g) => g.heightM >= 35 || g.forest >= 0.72, "excluded from high inland ridges and deep inland forest"],
  ]),
  habitat("silk-kelp", "luminous-reef", "marine-reef-strandline", "Luminous Reef marine strandline", [
    [isPoorGround, "requires walkable marine strandline"],
    [(g) => g.coastDist > 180, "Silk Kelp is strictly prohibited inland and occurs only on marine strandlines (coastDist <= 180)"],
  ]),
  habitat("starlight-quartz", "pale-shoals", "pale-shoal-crystal-deposit", "Pale Shoals crystalline shoal deposit", [
    [isPoorGround, "requires walkable pale shoal ground"],
    [(g) => g.marshFactor >= 0.55, "excluded from heavy marsh bog"],
  ]),
  habitat("aether-glass", "pale-shoals", "pale-shoal-wakeglass", "exposed Pale Shoals Wakeglass formation", [
    [isPoorGround, "requires walkable pale shoal formation"],
    [(g) => g.forest >= 0.7 || isOn(g, "DENSE_FOREST"), "excluded from dense forest interior"],
  ]),
];

/**
 * Keyed by source id for direct lookup. The value type includes `undefined`, which makes callers
 * deal with an id that has no habitat rule before they call `check`.
 */
export const RESOURCE_HABITATS: Readonly<Record<string, ResourceHabitat | undefined>> = table(
  Object.fromEntries(HABITATS.map((rule) => [rule.sourceId, rule])),
);
