/*
 * Builds the table from English names to translation keys that told uses to recognise things
 * inside English sentences. One function turns the content catalogues into pairs of name and key,
 * adds names written out by hand, and hands it all to knowThings in a single call. It should run
 * before texts are told: told remembers its answers by dictionary, so a text asked for earlier can
 * keep its old answer until that language gets a new dictionary or the memory is emptied.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { CREATOR_FINISHES } from "@brindova/content/configured-crafts";
import { CROP_CATALOG } from "@brindova/content/farming/crops";
import { GUILD_ENDEAVOR_TEMPLATES, GUILD_HEARTH_BOONS, GUILD_ROLES } from "@brindova/content/guilds";
import { HEART_FAMILIES } from "@brindova/content/heart-works";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { INTERIOR_MACHINES } from "@brindova/content/machines";
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { RESOURCE_SEARCH_CATALOG } from "@brindova/content/resource-catalog/search-catalog";
import { resourceSourceById } from "@brindova/content/resource-catalog/sources";
import { BEARING_WORDS } from "@brindova/content/world-geography/bearings";
import { questTitleKey } from "./content-names";
import { knowThings } from "./told";

/**
 * An id without a known source counts as not of the first shore, so its name stays in the table.
 */
const isOfFirstShore = (id: string) => resourceSourceById(id)?.regionId === "coastal-meadow";

/** Apart from the other names, as it brings the whole catalogues along. */
export function initThingNames(): void {
  const items = Object.entries(ITEM_CATALOG).map(([id, { name }]) => [name, `item.${id}`]);
  // A recipe can name what it makes in another way.
  const recipes = CRAFT_RECIPES.map(({ name, outputItemId }) => [name, `item.${outputItemId}`]);
  // Here the id is what gets recognised, and the name only serves to form the key of a told
  // sentence.
  const finishes = Object.values(CREATOR_FINISHES).map(({ id, name }) => [id, `told.${name}`]);
  const machines = Object.entries(INTERIOR_MACHINES).map(([id, { name }]) => [name, `machine.${id}`]);
  // Two pairs for each building, hence flatMap. Capitals in an id do no harm, as knowThings and
  // the lookup both use small letters: an id CABIN is found as "cabin".
  const buildings = Object.entries(BUILDING_HIERARCHY).flatMap(([id, { name }]) => [
    [name, `building.${id}`],
    // A building site is called by its plain id.
    [id.replace("_", " "), `building.${id}`],
  ]);
  // Those of the first shore are told by names of their own.
  const sources = RESOURCE_SEARCH_CATALOG.filter(({ itemId, id }) => itemId && !isOfFirstShore(id));
  // The filter above has dropped sources without an itemId, which would otherwise point to
  // "item.undefined".
  const searched = sources.map(({ name, itemId }) => [name, `item.${itemId}`]);
  const hearts = HEART_FAMILIES.map((family) => [family, `heart.${family}`]);
  const stories = QUEST_DEFINITIONS.map(({ id, title }) => [title, questTitleKey(id)]);
  // A crop has no key of its own here: its name leads to the item that it yields.
  const crops = Object.values(CROP_CATALOG).map(({ name, harvestItemId }) => [name, `item.${harvestItemId}`]);
  const regions = Object.entries(REGION_PROGRESSION).map(([id, { title }]) => [title, `region.${id}`]);
  const guilds = [
    ...GUILD_ENDEAVOR_TEMPLATES.map(({ id, title }) => [title, `guild.endeavor.${id}`]),
    ...GUILD_HEARTH_BOONS.map(({ id, title }) => [title, `guild.boon.${id}`]),
    ...GUILD_ROLES.map((role) => [role, `guild.role.${role}`]),
  ];
  const bearings = Object.entries(BEARING_WORDS).map(([letters, word]) => [word, `compass.${letters}`]);
  const places = [...stories, ...regions, ...guilds, ...bearings];
  // Order decides between equal names: a later list replaces an earlier one, so an item's own name
  // wins over a recipe's, and the names written out below win over every list.
  knowThings({
    ...Object.fromEntries([
      ...recipes,
      ...finishes,
      ...searched,
      ...places,
      ...hearts,
      ...crops,
      ...items,
      ...machines,
      ...buildings,
    ]),
    "the Wind-cut Cliffs": "region.wind-cliffs",
    "Cinder Shore": "region.dark-basalt",
    "Nibbler Hollow": "combat.hollow",
    "Charter Desk": "guild.station.desk",
    "Supply Depot": "guild.station.depot",
    "Banquet Table": "guild.station.banquet",
    "Guild Scroll Folio": "guild.station.folio",
    House: "building.CABIN",
    Wood: "hud.wood",
    Stone: "hud.stone",
    Glass: "hud.glass",
    Vudadorov: "item.VUDADOROV",
    "Cinder Volcanic Peppers": "item.CROP_VOLCANIC_PEPPER",
    "Luminous Reef Melons": "item.CROP_LUMINOUS_MELON",
    "Chart House project": "project.title",
    "Community Hall project": "project.communityHallTitle",
    "Home Lookout project": "project.homeLookout",
    "Lookout Walk project": "project.lookoutWalk",
    "On my way": "social.pingOmw",
    "Need help": "social.pingHelp",
    Ready: "social.pingReady",
    Rally: "social.pingRally",
    "Rally here": "social.rallyHere",
  });
}
