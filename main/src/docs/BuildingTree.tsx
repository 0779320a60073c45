/*
 * Draws a guide to the buildings from content tables: buttons to pick one, a panel with what it
 * needs and what needs it, and a table of them all. The picked building is the only state. The
 * buttons at the top and those under Unlocks Next both set it, so a reader can move through the
 * tree from either place. The table does not depend on the pick; its columns turn one definition
 * at a time into text or elements.
 */
import { BUILDING_HIERARCHY, type BuildingDefinition } from "@brindova/content/buildings/hierarchy-data";
import type { BuildingUpgrade } from "@brindova/content/buildings/ladders";
import { dependencyName } from "@brindova/content/buildings/requirements";
import { GREENHOUSE_COMPONENTS } from "@brindova/content/cultivation";
import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import { homeInfrastructureUnits } from "@brindova/content/guilds";
import { isLookout, LOOKOUT_PARTS } from "@brindova/content/home-projects/sites";
import { useState } from "react";
import { type Column, ContentTable, levelFrom, Sideways, TableCard, Tag } from "../ui/ContentTables";
import { HudButton } from "../ui/HudButton";
import { countedItems, joinComponents } from "./LiveContentTable/names";

/**
 * These are the very objects of the hierarchy, which lets the picker find the pressed button with
 * `===`.
 */
const BUILDINGS = Object.values(BUILDING_HIERARCHY);

/** What each building takes, and what it opens up. */
export function BuildingTree() {
  const [selected, select] = useState<BuildingDefinition>(BUILDING_HIERARCHY.CABIN);
  return (
    <TableCard
      title="Interactive Building Tree & Tier I–III Upgrades"
      subtitle="Pick any building below to see what it requires and what it unlocks"
    >
      <fieldset className="content-filters building-picker" aria-label="Buildings">
        {BUILDINGS.map((building) => (
          <HudButton
            key={building.templateId}
            pressed={building === selected}
            onPress={() => select(building)}
          >
            <strong>{building.name}</strong> <small>{levelFrom(building.minLevel)}</small>
          </HudButton>
        ))}
      </fieldset>
      <Branch building={selected} select={select} />
      <Sideways label="All buildings">
        <ContentTable rows={BUILDINGS} columns={COLUMNS} />
      </Sideways>
    </TableCard>
  );
}

interface BranchProps {
  building: BuildingDefinition;
  select(building: BuildingDefinition): void;
}

function Branch({ building, select }: BranchProps) {
  const { name, minLevel, enterable, dependencies, purpose, templateId } = building;
  // Definitions name only what they need, so the way up is found by searching them all: if B
  // depends on A, B is listed under A. Buildings that need A only through B are left out.
  const unlocked = BUILDINGS.filter((other) => other.dependencies.some(({ id }) => id === templateId));
  return (
    <div className="building-branch">
      <fieldset>
        <legend>Build First</legend>
        <div className="tags">
          {dependencies.length === 0 && <Tag bright>Starter Building (No prerequisites)</Tag>}
          {dependencies.map(({ id, timing }) => (
            <Tag key={id}>
              {dependencyName(id)} · {timing === "live" ? "Keep installed" : "Commission once"}
            </Tag>
          ))}
        </div>
      </fieldset>
      <fieldset>
        <legend>Selected Building</legend>
        <p>
          <strong>{name}</strong> · Level {minLevel}+ ·{" "}
          {enterable ? "You can walk inside" : "Outdoor station"}
        </p>
      </fieldset>
      <fieldset>
        <legend>Unlocks Next</legend>
        <div className="tags">
          {unlocked.length === 0 && <Tag>Top building in this branch</Tag>}
          {unlocked.map((next) => (
            <HudButton key={next.templateId} onPress={() => select(next)}>
              {next.name} (Lv {next.minLevel})
            </HudButton>
          ))}
        </div>
      </fieldset>
      <p className="building-purpose">{purpose}</p>
    </div>
  );
}

/**
 * Each entry pairs a heading with the function that makes the cell from a building. Functions that
 * need no element return plain text.
 */
const COLUMNS: readonly Column<BuildingDefinition>[] = [
  ["Building", (building) => <BuildingName building={building} />],
  ["Level", ({ minLevel }) => `Lv ${minLevel}`],
  ["Requires First", requirements],
  ["Starting Cost", startingCost],
  ["Upgrades", (building) => <Upgrades building={building} />],
];

/** What nobody upgrades by its ladder. */
const UPGRADED_ELSEWHERE: Readonly<Partial<Record<BuildingTemplateId, string>>> = {
  FARM_PLOT: "See “Farm Plot Soil & Cloche Upgrades”.",
  WAYGATE_PORTAL: "None: every gate that you find reaches all others that you know.",
};

function Upgrades({ building }: { building: BuildingDefinition }) {
  // A fixed text replaces the whole ladder, even where the building has upgrades. Otherwise each
  // upgrade gets a line; in a ladder of five the entry for tier 2 begins with "Lv 2", in one of
  // another length with "Tier 2".
  const elsewhere = UPGRADED_ELSEWHERE[building.templateId];
  if (elsewhere) return elsewhere;
  return building.upgrades.map((upgrade) => (
    <div key={upgrade.tier} className="content-line">
      <strong>
        {isPavilion(building) ? "Lv" : "Tier"} {upgrade.tier} · {upgrade.name}
      </strong>{" "}
      ({upgradeTerms(upgrade)}): {upgrade.benefit}
    </div>
  ));
}

/** The public workshops are the ones with a ladder of five rungs. */
const isPavilion = ({ upgrades }: BuildingDefinition) => upgrades.length === 5;

function BuildingName({ building }: { building: BuildingDefinition }) {
  const { name, enterable, templateId } = building;
  // Only used in the note on units, which appears when the building counts for more than zero of
  // them.
  const upgraded = templateId === "CHART_HOUSE" ? "Tier II" : "Tiers II–III";
  return (
    <>
      <strong>{name}</strong>
      {enterable && <Tag bright>Enterable</Tag>}
      {isPavilion(building) && <Tag bright>Public Pavilion</Tag>}
      {homeInfrastructureUnits(templateId) > 0 && <small> · 1 unit at Tier I, 2 at {upgraded}</small>}
    </>
  );
}

/**
 * A `live` dependency has to stay in place, for others it is enough to have been commissioned
 * once. One of each reads "A (installed) + B (commissioned)".
 */
export function requirements({ dependencies }: BuildingDefinition): string {
  if (dependencies.length === 0) return "None";
  return dependencies
    .map(({ id, timing }) => `${dependencyName(id)} (${timing === "live" ? "installed" : "commissioned"})`)
    .join(" + ");
}

/** For what takes no basic materials, or few. */
const FITTED_FROM: Readonly<Partial<Record<BuildingTemplateId, string>>> = {
  CHART_HOUSE: joinComponents(),
  COMMUNITY_HALL: "4 Frame, 3 Footing, 2 Reedbinding",
  GREENHOUSE: countedItems(GREENHOUSE_COMPONENTS).join(", "),
  PAVILION: "3 Frame, 2 Footing",
  WAYBOARD: "1 Frame, 1 Stone",
  HEART_WORK: "The parts of its family",
  GARDEN_BED: "1 Planter Bed, 2 Reedfiber",
  CULTIVATED_FLOWER: "1 flower of your own",
  WAYGATE_PORTAL: "Found, not built",
};

/**
 * A text in `FITTED_FROM` decides alone, and the template's costs are then not shown. Otherwise
 * the parts of a lookout come first and the basic materials follow.
 */
function startingCost({ templateId }: BuildingDefinition): string {
  const fitted = FITTED_FROM[templateId];
  if (fitted) return fitted;
  const { cost, stoneCost } = BUILDING_TEMPLATES[templateId];
  // The order here is the order in the cell. Amounts of zero are dropped below: 4, 0 and 2 become
  // "4 Wood, 2 Glass".
  const basics = [
    [cost.Vurozore, "Wood"],
    [stoneCost, "Stone"],
    [cost.Vudadorov, "Glass"],
  ] as const;
  const parts = [
    ...(isLookout(templateId) ? countedItems(LOOKOUT_PARTS) : []),
    ...basics.filter(([amount]) => amount > 0).map(([amount, name]) => `${amount} ${name}`),
  ];
  // With no parts the joined text is empty, which counts as false and so gives "Free".
  return parts.join(", ") || "Free";
}

/** What an upgrade takes: "Lv 5 · 120W, 90S, 12G, 20 Seasoned Plank". The first tier costs nothing more. */
function upgradeTerms({ tier, minLevel, cost, refinedCost = {} }: BuildingUpgrade): string {
  // Returns before any cost is read, so a first tier shows its level alone, such as "Lv 1".
  if (tier <= 1) return `Lv ${minLevel}`;
  const { Vurozore, Shorestone, Vudadorov } = cost;
  // Glass is named only when some is needed, while wood and stone are named even at zero: 40, 0
  // and 0 at level 3 give "Lv 3 · 40W, 0S".
  const glass = Vudadorov > 0 ? [`${Vudadorov}G`] : [];
  // Counts of zero are taken out before the names are made, so that unused materials do not appear
  // in the list.
  const refined = countedItems(
    Object.fromEntries(Object.entries(refinedCost).filter(([, count]) => count > 0)),
  );
  return `Lv ${minLevel} · ${[`${Vurozore}W`, `${Shorestone}S`, ...glass, ...refined].join(", ")}`;
}
