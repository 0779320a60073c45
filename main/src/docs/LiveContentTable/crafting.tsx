/*
 * Holds the crafting tables of the guide: Chart House components, interior machines, regional
 * fittings and everything that can be crafted. Rows come from the game's content, and ids in them
 * are turned into names through BUILDING_HIERARCHY, getMachine and the helpers in names. The
 * crafting list joins two sources, recipes and blueprints, into one row shape. That list and the
 * Chart House rows are built once when the module loads, not at each render.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { DISCOVERY_LENS_COMPONENTS } from "@brindova/content/game/hearts-charts";
import { homeInfrastructureUnits } from "@brindova/content/guilds";
import { getMachine, INTERIOR_MACHINES } from "@brindova/content/machines";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import { REGIONAL_FITTINGS } from "@brindova/content/regional/fittings";
import type { ReactNode } from "react";
import { CardTable, levelFrom, Tag } from "../../ui/ContentTables";
import { ComingTag } from "./coming";
import { ingredientList, joinComponents, woodStoneGlass } from "./names";

/**
 * Components and units are worked out by the game's own functions, for stage 1 and stage 2. The
 * last column is headed as a total, so the two figures are not meant to be added up.
 */
const CHART_HOUSE_FITTINGS = [
  ["Chart House", joinComponents(), homeInfrastructureUnits("CHART_HOUSE", 1)],
  ["Discovery lenses", joinComponents(DISCOVERY_LENS_COMPONENTS), homeInfrastructureUnits("CHART_HOUSE", 2)],
] as const;

/**
 * Written as a plain table, with a caption and row headings. The fitting's name is the key of its
 * row, so it must stay unique.
 */
export const ChartHouseFittings = () => (
  <div className="content-card content-card--plain" lang="en" dir="ltr">
    <table className="content-table">
      <caption>Chart House fitted components</caption>
      <thead>
        <tr>
          <th scope="col">Fitting</th>
          <th scope="col">Components</th>
          <th scope="col">Total home units</th>
        </tr>
      </thead>
      <tbody>
        {CHART_HOUSE_FITTINGS.map(([fitting, components, units]) => (
          <tr key={fitting}>
            <th scope="row">{fitting}</th>
            <td>{components}</td>
            <td>{units}</td>
          </tr>
        ))}
      </tbody>
    </table>
  </div>
);

/**
 * The building is an id, and its entry must exist in BUILDING_HIERARCHY: reading the name of a
 * missing one would throw and take the table down.
 */
export const Machines = () => (
  <CardTable
    title="Interior Crafting Machines"
    subtitle="Step inside your Workshop, Blacksmith, or Studio and click a floor bay to build"
    rows={INTERIOR_MACHINES}
    columns={[
      ["Machine", ({ name }) => <strong>{name}</strong>],
      ["Built Inside", ({ building }) => BUILDING_HIERARCHY[building].name],
      ["Level", ({ minLevel }) => levelFrom(minLevel)],
      ["Materials Needed", ({ cost }) => woodStoneGlass(cost)],
      ["What It Crafts", ({ purpose }) => purpose],
    ]}
  />
);

export const Fittings = () => (
  <CardTable
    title="Regional Structure Fittings"
    subtitle="Carry the fitting in your Backpack. Click your own structure to fit or recover it."
    rows={REGIONAL_FITTINGS}
    columns={[
      ["Fitting", ({ name }) => <strong>{name}</strong>],
      ["Structure", ({ target }) => BUILDING_HIERARCHY[target].name],
      ["Socket", ({ socket }) => socket],
      ["Level", ({ minLevel }) => `Lv ${minLevel}`],
      ["Effect", ({ effect }) => effect],
    ]}
  />
);

/**
 * The common shape that lets recipes and blueprints share one set of columns. Apart from the
 * level, the fields are ready to show.
 */
interface CraftRow {
  /**
   * A node and not a string, because a tag can follow the name.
   */
  item: ReactNode;
  machine: string;
  minLevel: number;
  ingredients: string;
  gain: string;
  summary: string;
}

/**
 * Recipes come first, then blueprints. A recipe's level is the higher of its own and its
 * machine's: a level 2 recipe on a level 4 machine shows 4. If getMachine finds nothing, the raw
 * machine id is shown and 1 stands in for the machine's level, which leaves the recipe's own level
 * of 1 or more as it is. Blueprints name a fixed machine, use their level unchanged and yield one
 * signed item.
 */
const CRAFTS: readonly CraftRow[] = [
  ...CRAFT_RECIPES.map((recipe) => ({
    item: (
      <>
        <strong>{recipe.name}</strong>
        <ComingTag itemId={recipe.outputItemId}>Coming</ComingTag>
      </>
    ),
    machine: getMachine(recipe.requiredMachine)?.name ?? recipe.requiredMachine,
    // Nobody works a machine before its own level.
    minLevel: Math.max(recipe.minLevel, getMachine(recipe.requiredMachine)?.minLevel ?? 1),
    ingredients: ingredientList(recipe.inputs),
    gain: `${recipe.outputQty}× · +${recipe.xpReward} XP`,
    summary: recipe.summary,
  })),
  ...CREATOR_BLUEPRINTS.map((blueprint) => ({
    item: (
      <>
        <strong>{blueprint.title}</strong> <Tag>Custom Blueprint</Tag>
      </>
    ),
    machine: "Artisan Drafting Table",
    minLevel: blueprint.minLevel,
    ingredients: ingredientList(blueprint.inputs),
    gain: `1× Signed · +${blueprint.xpReward} XP`,
    summary: blueprint.summary,
  })),
];

export const Recipes = () => (
  <CardTable
    title="Crafting Recipes & Custom Blueprints"
    subtitle="Stand beside the matching machine to craft"
    rows={CRAFTS}
    columns={[
      ["Item Crafted", ({ item }) => item],
      ["Machine Needed", ({ machine }) => machine],
      ["Level", ({ minLevel }) => `Lv ${minLevel}`],
      ["Ingredients", ({ ingredients }) => ingredients],
      ["Yield & XP", ({ gain }) => gain],
      ["What It Does", ({ summary }) => summary],
    ]}
  />
);
