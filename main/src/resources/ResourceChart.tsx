/*
 * Shows where each material comes from, what it is good for and how likely a gem is.
 * `ResourceChart` holds the chosen region and passes it to the table of sources, while the gem
 * calculator keeps a level of its own, so the two do not affect each other. Chances travel as
 * parts per million from the content rules and become text only in the two formatters at the end.
 * `recipesWith` searches the recipe lists afresh for each cell.
 */
import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { CROP_CATALOG } from "@brindova/content/farming/crops";
import { GEMS, RARE_FIND_SCALE, rareFindChancePpm } from "@brindova/content/gems";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { RESOURCE_SOURCES, type ResourceSource } from "@brindova/content/resource-catalog/sources";
import { useId, useState } from "react";
import { useI18n } from "../i18n";
import { regionName } from "../i18n/content-names";
import { nameOfItem } from "../i18n/item-names";
import { ContentTable, Sideways } from "../ui/ContentTables";
import { Disclosure } from "../ui/Disclosure";
import { ItemArt } from "../ui/ItemArt";

const REGIONS = Object.values(REGION_PROGRESSION);

/** The level of a source from which on gems get no likelier. */
const HIGHEST_SOURCE_LEVEL = 45;

/** Every source of materials, and the gems that it may hold. The explanations are in English everywhere. */
export function ResourceChart({ coming = false }: { coming?: boolean }) {
  const { t } = useI18n();
  // Prefixes the ids of the form fields, so labels stay tied to their own fields when the chart is
  // on a page twice.
  const id = useId();
  // Either "all" or the id of a region. "all" is a value of this select alone, and `Sources` has
  // to know it too.
  const [region, setRegion] = useState("all");
  const title = t("res.chartTitle", {}, "Resources & rare discoveries");
  return (
    <section className="content-card resource-chart" aria-label={title}>
      <div className="content-card-head">
        <strong>{title}</strong>
        <span>
          {t("res.chartSubtitle", {}, "Every source has its own material. A gem is an extra reward.")}
        </span>
      </div>
      {coming && (
        <p>
          <strong>{t("common.coming", {}, "Coming")}:</strong> this chart describes the resource update being
          prepared for release. The selected public game has not yet received these new materials or gem
          drops.
        </p>
      )}
      <div className="field">
        <label htmlFor={`${id}-region`}>{t("guild.region", {}, "Region")}</label>
        <select id={`${id}-region`} value={region} onChange={(event) => setRegion(event.target.value)}>
          <option value="all">{t("res.allRegions", {}, "All six regions")}</option>
          {REGIONS.map(({ regionId, title }) => (
            <option key={regionId} value={regionId}>
              {regionName(t, regionId, title)}
            </option>
          ))}
        </select>
      </div>
      <Sources region={region} />
      <div className="resource-notes" lang="en" dir="ltr">
        <p>
          Stacked materials weigh the listed weight per 10 units, rounded up for each occupied slot. Yield and
          XP are before your existing skill and equipment bonuses. Each successful harvest rolls once,
          regardless of quantity. An interrupted action, full bag with no normal yield, pickup, purchase or
          refund never rolls.
        </p>
        <Disclosure summary="Farm harvests use the same rule">
          <ContentTable
            rows={CROP_CATALOG}
            columns={[
              ["Crop", ({ name }) => name],
              ["Source level", ({ minLevel }) => minLevel],
              ["Any gem", ({ minLevel }) => formatChancePercent(rareFindChancePpm(minLevel))],
            ]}
          />
          <p>
            One roll per ripe plot, including harvests delivered into a built Storage Silo. Crop quantity and
            plot upgrades do not add rolls.
          </p>
        </Disclosure>
        <GemChances id={`${id}-level`} />
      </div>
    </section>
  );
}

/**
 * The gem column goes by the level of the source, not by that of the player's character.
 */
function Sources({ region }: { region: string }) {
  const { t } = useI18n();
  return (
    <Sideways label="Node materials, yields and gem chances">
      <ContentTable
        rows={RESOURCE_SOURCES.filter(({ regionId }) => region === "all" || regionId === region)}
        columns={[
          [t("res.colSource", {}, "Source / material"), (source) => <SourceName source={source} />],
          [t("res.colLevel", {}, "Level"), ({ minLevel }) => minLevel],
          [t("res.colYield", {}, "Base yield"), ({ yieldQty }) => yieldQty],
          [t("res.colXp", {}, "Base XP"), ({ xpReward }) => xpReward],
          [
            t("res.colAnyGem", {}, "Any gem"),
            ({ minLevel }) => formatChancePercent(rareFindChancePpm(minLevel)),
          ],
          [t("res.colWeight", {}, "Weight / stack"), ({ itemId }) => <WeightAndStack itemId={itemId} />],
          [t("res.colUses", {}, "Crafted uses"), ({ itemId }) => <RecipeUsesCell itemId={itemId} />],
        ]}
      />
    </Sideways>
  );
}

/**
 * The source's own name is shown as the content has it; the names of the item and the region go
 * through the translation.
 */
function SourceName({ source: { itemId, name, regionId } }: { source: ResourceSource }) {
  const { t } = useI18n();
  return (
    <div className="resource-source">
      <ItemArt itemId={itemId} size={32} />
      <div>
        <strong>{name}</strong>
        <small>{nameOfItem(t, itemId)}</small>
        <small>{regionName(t, regionId, REGION_PROGRESSION[regionId].title)}</small>
      </div>
    </div>
  );
}

function WeightAndStack({ itemId }: { itemId: string }) {
  // The cast checks nothing: an id that the catalogue lacks would make this destructuring throw.
  const { weight, maxStack } = ITEM_CATALOG[itemId as ItemId];
  return (
    <span className="one-line">
      {weight} per 10
      <br />
      {maxStack} per stack
    </span>
  );
}

/**
 * Materials whose folded list of recipes is headed by "Construction". The list does not affect
 * which recipes are found.
 */
const BUILDING_MATERIALS: readonly string[] = ["VUROZORE", "SHORESTONE", "VUDADOROV"];

/** What can be made of a material. */
export function RecipeUsesCell({ itemId }: { itemId: string }) {
  const names = recipesWith(itemId);
  // Up to three names stand in the cell itself, and a material without recipes leaves it empty.
  // From four on they fold away. A building material with three or fewer gets no "Construction"
  // note, as this returns first.
  if (names.length <= 3) return names.join(", ");
  const construction = BUILDING_MATERIALS.includes(itemId) ? "Construction · " : "";
  return (
    <Disclosure summary={`${construction}${names.length} recipes`}>
      <ul>
        {names.map((name) => (
          <li key={name}>{name}</li>
        ))}
      </ul>
    </Disclosure>
  );
}

/** The names of all recipes that take a material, each once. */
export function recipesWith(itemId: string): string[] {
  // The order of the two lists is kept, which puts the barn's recipes last. One matching input is
  // enough, whatever else a recipe takes.
  const recipes = [...CRAFT_RECIPES, ...BARN_RECIPES].filter(({ inputs }) =>
    inputs.some((input) => input.itemId === itemId),
  );
  // Recipes of the same name merge into one entry at the place of the first. `RecipeUsesCell`
  // relies on this, since it uses the names as React keys.
  return [...new Set(recipes.map(({ name }) => name))];
}

/**
 * Lets the reader try out source levels. `id` comes from the parent and ties the label to the
 * slider.
 */
function GemChances({ id }: { id: string }) {
  const [level, setLevel] = useState(1);
  // The chance of any gem at all; each gem's `share` is a percentage of it. At level 45 it is
  // 5,000 parts per million, so a share of 60 makes 3,000: 0.3%, or 1 in 333.
  const anyGem = rareFindChancePpm(level);
  return (
    <div className="gem-chances">
      <h4>Four increasingly rare gemstones</h4>
      <label htmlFor={id}>
        Source level <strong>{level}</strong>
      </label>
      <input
        id={id}
        type="range"
        min={1}
        max={HIGHEST_SOURCE_LEVEL}
        step={1}
        value={level}
        onChange={(event) => setLevel(Number(event.target.value))}
      />
      <p>
        At source level {level}: <strong>{formatChancePercent(anyGem)}</strong> chance of any gem, averaging
        one per {harvestsPerFind(anyGem)} successful harvests. These are averages, never guarantees.
      </p>
      <ContentTable
        rows={GEMS}
        columns={[
          ["Tier", ({ tier }) => tier],
          [
            "Gem",
            ({ id, name }) => (
              <div className="resource-source">
                <ItemArt itemId={id} size={32} />
                <strong>{name}</strong>
              </div>
            ),
          ],
          ["Chance per harvest", ({ share }) => formatChancePercent((anyGem * share) / 100)],
          ["Average harvests", ({ share }) => `1 in ${harvestsPerFind((anyGem * share) / 100)}`],
        ]}
      />
      <p>
        The chance rises from 0.1% at source level 1 to 0.5% at level 45, then stops rising. Your character
        level does not change a source’s odds. Each gem can be traded or set into a decorative lantern at a
        Weaver’s Loom; gems are never required for core progression.
      </p>
      <p>
        A discovered gem goes into your Backpack, then your built House Cabinet if needed. If both are full,
        it is saved on the ground beside you, reserved for you.
      </p>
    </div>
  );
}

/** Of a chance in parts per million. */
export function harvestsPerFind(ppm: number): string {
  // Rounded to whole harvests, with English digit grouping in every language: 120 parts per
  // million give 8,333.33, shown as "8,333". The chance must be above zero, or the division gives
  // infinity.
  return Math.round(RARE_FIND_SCALE / ppm).toLocaleString("en");
}

/** Of a chance in parts per million: 1000 is "0.1%". */
export function formatChancePercent(ppm: number): string {
  // Ten thousand parts per million are one percent. Six fixed decimals keep small chances out of
  // exponent notation, and the pattern then cuts the zeros at the end, with the point if nothing
  // is left behind it: 1091 becomes "0.109100" and then "0.1091%". Because there is always a
  // point, zeros of the whole number survive: 100,000 gives "10%", not "1%".
  return `${(ppm / 10_000).toFixed(6).replace(/\.?0+$/, "")}%`;
}
