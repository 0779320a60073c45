/*
 * Renders the guide's tables on shores, regions and ways to travel. The first two share one list,
 * built at load, in which each region carries its own coves; the shore table counts and names
 * them, and the region table shows what can be gathered. Travel takes its rows from text written
 * here, not from the content package. Nothing holds state.
 */
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { CardTable, levelFrom, Tag } from "../../ui/ContentTables";
import { ComingTag } from "./coming";
import { nameOfItem } from "./names";

/**
 * Coves are matched to a region by its regionId and keep the order of the entry list. A region
 * without a match gets an empty list and reads "0 coves"; an entry with an unknown region appears
 * in no row.
 */
const REGIONS = Object.values(REGION_PROGRESSION).map((region) => ({
  ...region,
  coves: SHORE_ENTRY_POINTS.filter((entry) => entry.region === region.regionId),
}));

/**
 * Only the first three coves are named, in list order, and a region with fewer shows what it has.
 * Coastal Meadow gives "20 coves" and "Radiroziz Evez · Meadow Landing · Clover Shore". The "100"
 * in the title is fixed text, not a sum of the rows.
 */
export const Shores = () => (
  <CardTable
    title="100 Coastal Shoreline Coves"
    subtitle="New explorers begin along Radiroziz Evez in Coastal Meadow"
    rows={REGIONS}
    columns={[
      ["Region", ({ title }) => <strong>{title}</strong>],
      ["Level Required", ({ minLevel }) => <Tag>Level {minLevel}+</Tag>],
      ["Main Vavivid", ({ coveName }) => coveName],
      ["Coves", ({ coves }) => `${coves.length} coves`],
      [
        "Notable Landings",
        ({ coves }) =>
          coves
            .slice(0, 3)
            .map(({ name }) => name)
            .join(" · "),
      ],
    ]}
  />
);

/**
 * A region's resources share one cell, a line each, so their ids must be unique within the region
 * to serve as React keys. A line reads "Vurozore Timber (Lv 1): +3 Vurozore · +20 XP", where the
 * item's name is looked up from its id.
 */
export const Regions = () => (
  <CardTable
    title="Six Regions & What You Can Gather"
    subtitle="Higher-level regions yield richer timber, stone, fiber, and sea-glass"
    rows={REGIONS}
    columns={[
      ["Region", ({ title }) => <strong>{title}</strong>],
      ["Unlock Level", ({ minLevel }) => <Tag>{levelFrom(minLevel)}</Tag>],
      ["Main Cove", ({ coveName }) => coveName],
      [
        "Resources Found Here",
        ({ resources }) =>
          resources.map(({ id, name, harvestLevel, itemId, yieldQty, xpReward }) => (
            <div key={id} className="content-line">
              <strong>{name}</strong> (Lv {harvestLevel}): +{yieldQty} {nameOfItem(itemId)} · +{xpReward} XP
              <ComingTag itemId={itemId}>Updated yield Coming</ComingTag>
            </div>
          )),
      ],
      ["About This Region", ({ summary }) => summary],
    ]}
  />
);

/**
 * All fields are finished display text, numbers included, and go into the cells as they are.
 */
interface TravelMethod {
  name: string;
  unlock: string;
  pace: string;
  bestFor: string;
  details: string;
}

/**
 * Figures such as "Lv 8+", "15% faster" and "34" portals are typed by hand, so a change to the
 * game's rules has to be repeated here.
 */
const TRAVEL_METHODS: readonly TravelMethod[] = [
  {
    name: "Coastal Skiff",
    unlock: "Wayfinder Compass in your House",
    pace: "Exploratory coastal sailing",
    bestFor: "Expeditions, solo or with your Group",
    details:
      "Sail from the shore near your House to three isles, and home again. Other coasts are reached on foot.",
  },
  {
    name: "Boathouse & Coastal Launch",
    unlock: "Lv 8+ (Boathouse)",
    pace: "15% faster",
    bestFor: "The same isles, sooner",
    details: "Frame a Coastal Launch at the Hull Slip. It counts while the captain wears it in the off hand.",
  },
  {
    name: "Pre-Existing World Gateways",
    unlock: "Discovery (Hidden until found)",
    pace: "Instant gateway-to-gateway travel",
    bestFor: "Shared by all players",
    details:
      "34 uniquely sculpted, already-functioning portals across all 6 regions & islands. Discover a gateway on foot to travel between it and any other discovered gateway.",
  },
];

export const Travel = () => (
  <CardTable
    title="Small Boats, Boathouses & World Gateways"
    subtitle="Explore by sea in skiffs and launches, and discover pre-existing World Gateways across the islands for instant travel"
    rows={TRAVEL_METHODS}
    columns={[
      ["Travel Method", ({ name }) => <strong>{name}</strong>],
      ["Unlock Requirement", ({ unlock }) => <Tag>{unlock}</Tag>],
      ["Travel Pace", ({ pace }) => pace],
      ["Best For", ({ bestFor }) => bestFor],
      ["Details", ({ details }) => details],
    ]}
  />
);
