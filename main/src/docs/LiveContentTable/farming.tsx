/*
 * Draws the farming tables: crops, soil upgrades, barn recipes and what each house tier gives. The
 * columns turn raw values into readable text, such as milliseconds into seconds or minutes and
 * multipliers into percent. Capacities, the scarecrow's reach and resting time are asked from the
 * game's tier functions for each entry in TIERS, so they follow the game's rules without being
 * copied here.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { CROP_CATALOG } from "@brindova/content/farming/crops";
import { PLOT_UPGRADE_SPECS, type PlotUpgradeSpec } from "@brindova/content/farming/soil";
import {
  barnCapacityForTier,
  houseRestDurationMsForTier,
  scarecrowRadiusForTier,
  siloCapacityForTier,
} from "@brindova/content/farming/tiers";
import { CardTable, ChipGrid, levelFrom } from "../../ui/ContentTables";
import { ingredientList, nameOfItem, woodStoneGlass } from "./names";

/**
 * Tiers count from 1, while the upgrades of a building are read from 0.
 */
const TIERS = [1, 2, 3];

/**
 * A grow time of 90000 ms reads "90s". The 6 in the title is fixed text and does not follow the
 * catalog.
 */
export const Crops = () => (
  <CardTable
    title="All 6 Farm Crops"
    subtitle="Plant on Tilled Farm Plots · Neighbours can admire your garden, only you can harvest"
    rows={CROP_CATALOG}
    columns={[
      ["Crop", ({ name }) => <strong>{name}</strong>],
      ["Level", ({ minLevel }) => levelFrom(minLevel)],
      ["Region", ({ regionLabel }) => regionLabel],
      ["Grow Time", ({ growDurationMs }) => `${Math.round(growDurationMs / 1000)}s`],
      ["Base Harvest", ({ baseYield }) => `${baseYield}×`],
      ["XP", ({ xpReward }) => `+${xpReward} XP`],
      ["Notes", ({ summary }) => summary],
    ]}
  />
);

/**
 * A speed multiplier of 1.25 shows as "125%", the full speed and not the gain.
 */
export const Soils = () => (
  <CardTable
    title="Farm Plot Soil & Cloche Upgrades"
    subtitle="Upgrade any Tilled Farm Plot in place"
    rows={PLOT_UPGRADE_SPECS}
    columns={[
      ["Soil Tier", ({ name }) => <strong>{name}</strong>],
      ["Level", ({ minLevel }) => levelFrom(minLevel)],
      ["Growth Speed", ({ speedMultiplier }) => `${Math.round(speedMultiplier * 100)}%`],
      ["Extra Yield", ({ bonusYield }) => `+${bonusYield}`],
      ["Watering", ({ autoWatered }) => (autoWatered ? "Always watered" : "Water manually")],
      [
        "Critter Safety",
        ({ critterProof }) => (critterProof ? "100% Critter-Proof" : "Use Fence or Scarecrow"),
      ],
      ["Upgrade Cost", ({ cost }) => upgradeCost(cost)],
    ]}
  />
);

function upgradeCost(cost: PlotUpgradeSpec["cost"]): string {
  // True when no amount is above zero, and for a cost with no entries as well, since every holds
  // for an empty list. Such a soil reads "Base plot".
  const isFree = Object.values(cost).every((amount) => amount <= 0);
  return isFree ? "Base plot" : woodStoneGlass(cost);
}

/**
 * A recipe cannot show a lower level than the barn it is made in: level 1 in a level 5 barn shows
 * 5. The tier functions are passed straight to map, which also hands them the index, so they must
 * heed only their first argument.
 */
export const Barn = () => (
  <CardTable
    title="Farm Barn Recipes & Silo / Scarecrow Scaling"
    subtitle={[
      `Silo Capacity: ${TIERS.map(siloCapacityForTier).join(" / ")}`,
      `Barn Capacity: +${TIERS.map(barnCapacityForTier).join(" / +")}`,
      `Scarecrow Ward: ${TIERS.map(scarecrowRadiusForTier).join(" / ")} tiles`,
    ].join(" · ")}
    rows={BARN_RECIPES}
    columns={[
      ["Barn Recipe", ({ name }) => <strong>{name}</strong>],
      ["Level", ({ minLevel }) => levelFrom(Math.max(minLevel, BUILDING_HIERARCHY.FARM_BARN.minLevel))],
      ["Ingredients", ({ inputs }) => ingredientList(inputs)],
      [
        "Output",
        ({ outputQty, outputItemId }) => (
          <>
            <strong>{outputQty}</strong>× {nameOfItem(outputItemId)}
          </>
        ),
      ],
      ["XP", ({ xpReward }) => `+${xpReward} XP`],
      ["Description", ({ summary }) => summary],
    ]}
  />
);

/**
 * Slots grow evenly with the tier: tier 2 shows 2 × 36 = 72. The number is set here and not read
 * from the game's content.
 */
const CABINET_SLOTS_PER_TIER = 36;
const MINUTE_MS = 60_000;

export const HouseTiers = () => (
  <ChipGrid
    title="House Tiers: Cabinet Storage & Well Rested Duration"
    subtitle="Inside your House you also recover +2 Health/sec and +4 Stamina/sec automatically"
    chips={TIERS.map((tier) => {
      // Rounded to whole minutes, so 600000 ms gives "10m". The tier's name on the next lines is
      // read at tier - 1, tier 1 at index 0.
      const rested = Math.round(houseRestDurationMsForTier(tier) / MINUTE_MS);
      return [
        `Tier ${tier} · ${BUILDING_HIERARCHY.CABIN.upgrades[tier - 1].name}`,
        `${tier * CABINET_SLOTS_PER_TIER} Cabinet Slots · ${rested}m Well Rested`,
      ];
    })}
  />
);
