import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { HEART_FAMILIES } from "@brindova/content/heart-works";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { INTERIOR_MACHINES } from "@brindova/content/machines";
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { questTitleKey } from "./content-names";
import { knowThings } from "./told";

/** Apart from the other names, as it brings the whole catalogues along. */
export function initThingNames(): void {
  const items = Object.entries(ITEM_CATALOG).map(([id, { name }]) => [name, `item.${id}`]);
  const machines = Object.entries(INTERIOR_MACHINES).map(([id, { name }]) => [name, `machine.${id}`]);
  const buildings = Object.entries(BUILDING_HIERARCHY).flatMap(([id, { name }]) => [
    [name, `building.${id}`],
    // A building site is called by its plain id.
    [id.replace("_", " "), `building.${id}`],
  ]);
  const hearts = HEART_FAMILIES.map((family) => [family, `heart.${family}`]);
  const stories = QUEST_DEFINITIONS.map(({ id, title }) => [title, questTitleKey(id)]);
  knowThings({
    ...Object.fromEntries([...stories, ...hearts, ...items, ...machines, ...buildings]),
    House: "building.CABIN",
    Wood: "hud.wood",
    Stone: "hud.stone",
    Glass: "hud.glass",
  });
}
