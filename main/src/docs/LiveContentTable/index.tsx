/*
 * Turns a table id into the component that draws it and loads that component's module only when
 * the table is shown. The id is first brought to its canonical form; basic tables are drawn
 * directly, and the others are looked up in a map of loading functions. TableOnDemand runs the
 * function in an effect and shows a waiting line until the component comes, or a message if
 * loading fails.
 */
import { type ComponentType, useEffect, useState } from "react";
import { canonicalTableId } from "../categories";
import { GuideBasicsTables, isBasicGuideTable } from "../GuideBasicsTables";

/**
 * Wrapped in a function so that nothing loads along with this module. Tables of one group share
 * the module, since importing it again gives the same one.
 */
const people = () => import("./people");
const world = () => import("./world");
const crafting = () => import("./crafting");
const farming = () => import("./farming");
const items = () => import("./items");
const labyrinth = () => import("./labyrinth");

/** Each group comes with the content that it shows, and only when it is shown. */
const TABLES: ReadonlyMap<string, () => Promise<ComponentType>> = new Map([
  ["GUILD_RANKS", async () => (await people()).GuildRanks],
  ["GUILD_HEARTH_BOONS", async () => (await people()).GuildBoons],
  ["GUILD_ENDEAVOR_TEMPLATES", async () => (await people()).GuildEndeavors],
  ["SPECIALIZATION_DEFINITIONS", async () => (await people()).Roles],
  ["RPG_ATTRIBUTES_AND_XP", async () => (await people()).Levels],
  ["SOCIAL_AND_REFERRAL_RULES", async () => (await people()).SocialRules],
  ["CHARACTER_CUSTOMIZATION", async () => (await people()).Characters],
  ["BOAT_SPECS", async () => (await world()).Travel],
  ["SHORE_ENTRY_POINTS", async () => (await world()).Shores],
  ["REGION_PROGRESSION", async () => (await world()).Regions],
  ["CHART_HOUSE_COSTS", async () => (await crafting()).ChartHouseFittings],
  ["INTERIOR_MACHINES", async () => (await crafting()).Machines],
  ["REGIONAL_FITTINGS", async () => (await crafting()).Fittings],
  ["CRAFT_RECIPES", async () => (await crafting()).Recipes],
  ["CROP_CATALOG", async () => (await farming()).Crops],
  ["PLOT_UPGRADE_SPECS", async () => (await farming()).Soils],
  ["BARN_RECIPES", async () => (await farming()).Barn],
  ["HOUSE_REST_TIERS", async () => (await farming()).HouseTiers],
  ["ITEM_CATALOG", async () => (await items()).Items],
  ["SCROLL_CATALOG", async () => (await items()).Scrolls],
  ["MAKER_CREDIT_TITLES", async () => (await items()).MakerTitles],
  ["CITY_ERAS", async () => (await import("./cities")).Cities],
  ["OBSERVATORY_WORKLOADS", async () => (await import("./studio")).StudioTargets],
  ["QUEST_DEFINITIONS", async () => (await import("./stories")).Stories],
  ["TUNNEL_MAZE_CATALOG", async () => (await labyrinth()).Labyrinths],
  ["TUNNEL_CRITTER_ECOLOGY", async () => (await labyrinth()).TunnelCritters],
  ["RESOURCE_CHART", async () => (await import("./resources")).Resources],
  ["BUILDING_HIERARCHY", async () => (await import("../BuildingTree")).BuildingTree],
]);

/**
 * Lists only the tables loaded on demand; the basic ones are not among them.
 */
export const TABLE_IDS: readonly string[] = [...TABLES.keys()];

/** A table of the guide by any of its ids, drawn from the game's own content. */
export function LiveContentTable({ tableKey }: { tableKey: string }) {
  const id = canonicalTableId(tableKey);
  // An id with no canonical form draws nothing, as does one missing from the map.
  if (!id) return null;
  if (isBasicGuideTable(id)) return <GuideBasicsTables tableKey={id} />;
  const load = TABLES.get(id);
  // The key makes a change of table start afresh. Without it the old table, or its failure
  // message, would stay while the new one loads.
  return load ? <TableOnDemand key={id} load={load} /> : null;
}

/**
 * The load function must keep its identity between renders, as those in the map do. A new one each
 * time would run the effect again at every render.
 */
function TableOnDemand({ load }: { load(): Promise<ComponentType> }) {
  const [Table, setTable] = useState<ComponentType | null>(null);
  const [failed, setFailed] = useState(false);
  useEffect(() => {
    let wanted = true;
    // The loaded component is wrapped in an arrow because React would call a bare function as an
    // updater. A result that comes after unmounting is dropped.
    load().then(
      (loaded) => wanted && setTable(() => loaded),
      () => wanted && setFailed(true),
    );
    return () => {
      wanted = false;
    };
  }, [load]);
  if (Table) return <Table />;
  return (
    <p className="content-wait">
      {failed ? "Reference tables could not load." : "Loading reference tables…"}
    </p>
  );
}
