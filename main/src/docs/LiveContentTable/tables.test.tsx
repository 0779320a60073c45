/*
 * Checks the guide's tables by rendering them to static HTML, reducing that to plain text and
 * looking for known cells or rows in it. The expected strings carry real content figures, so a
 * change to the content can fail a case here although the components are unchanged. A last test
 * compares the table ids with their canonical form.
 */
import type { ComponentType } from "react";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { BuildingTree } from "../BuildingTree";
import { canonicalTableId } from "../categories";
import { TABLE_IDS } from ".";
import { ChartHouseFittings, Machines, Recipes } from "./crafting";
import { Barn, HouseTiers, Soils } from "./farming";
import { Items, Scrolls } from "./items";
import { Labyrinths, TunnelCritters } from "./labyrinth";
import { GuildRanks, Levels, SocialRules } from "./people";
import { StudioTargets } from "./studio";
import { Regions, Shores } from "./world";

/** What stands in a table, its cells apart by bars. */
function textOf(Table: ComponentType): string {
  // The order matters: closing tags of cells and similar elements become bars first, then the
  // remaining tags are dropped, which would otherwise run neighbouring cells together. A span that
  // closes inside a cell leaves two bars, and the last step merges them. Tags such as "strong"
  // leave no bar. Entities are not decoded, so an ampersand has to be expected in its escaped
  // form.
  return renderToStaticMarkup(<Table />)
    .replaceAll(/<\/(td|th|dt|dd|span|p|div|button|legend)>/g, "|")
    .replaceAll(/<[^>]+>/g, "")
    .replaceAll(/\|+/g, "|");
}

// biome-ignore format: a cell or a row a line
test.each<[ComponentType, string]>([
  [GuildRanks, "|4|Grand Guildhouse|100|12000|30|3|60|"],
  [Levels, "|Level 50|32,587 XP to next|"],
  [SocialRules, "|Nearby Chat Range|50 tiles|"],
  [SocialRules, "|Inviter Bonus|+24 Wood · +4 Glass|"],
  [Shores, "|Coastal Meadow|Level 1+|Radiroziz Evez|20 coves|Radiroziz Evez · Meadow Landing · Clover Shore|"],
  [Regions, "Vurozore Timber (Lv 1): +3 Vurozore · +20 XP|"],
  [ChartHouseFittings, "|Discovery lenses|1 Frame + 2 Lens Assembly|2|"],
  [Machines, "|Timber Workbench|Carpenter’s Workshop|Lv 3+|6 Wood, 4 Stone|"],
  [Machines, "|8 Wood, 2 Stone, 1 Glass|"],
  [Recipes, "|Custom Coastal Hatchet Custom Blueprint|Artisan Drafting Table|Lv 1|3× Vurozore, 2× Shorestone|1× Signed · +34 XP|"],
  [Recipes, "|Castaway Canvas Pouch|Weaver’s Loom|Lv 3|3× Vurozore, 1× Shorestone|"],
  [Soils, "|Standard Tilled Soil|Lv 1+|100%|+0|Water manually|Use Fence or Scarecrow|Base plot|"],
  [Barn, "Silo Capacity: 250 / 600 / 1200 · Barn Capacity: +150 / +350 / +700 · Scarecrow Ward: 7.5 / 9.5 / 14.5 tiles|"],
  [Barn, "|Mill Coastal Flour Sack|Lv 6+|"],
  [HouseTiers, "|Tier 3 · Coastal Manor|108 Cabinet Slots · 10m Well Rested|"],
  [Items, "|Wt 1 · Stack 100|"],
  [Scrolls, "|120 / 60 Crowns|"],
  [StudioTargets, "12 Observatory setups (1–16 players) · Studio max image: 1024×1024px|"],
  [StudioTargets, "|House Facade|cabin facade|Timber Walls, Roof Shingles, Trim, Window Glow|"],
  [Labyrinths, "|Coastal Warren (Lv 1+) · 21×21|≥ 10 loops · ≥ 14 dead ends|Lv 1+|9 initial + 4 escape|+22 Crowns · +65 XP · 6 Wood / 6 Stone / 2 Glass|"],
  [TunnelCritters, "|Cave Mite|Coastal Warren (Lv 1+)|1 hit|5 HP|90 px/s|3 / 6 tiles|350 ms|+8 XP|"],
  [BuildingTree, "|House · Level 1+ · You can walk inside|"],
  [BuildingTree, "|Lv 3|House (installed) + Carpenter’s Workshop (commissioned)|120 Wood, 80 Stone, 12 Glass|"],
  [BuildingTree, "Lv 2 · Outfitted Joiner’s Pavilion (Lv 5 · 120W, 90S, 12G, 20 Seasoned Plank): "],
  [BuildingTree, "Tier 2 · Discovery lenses (Lv 1 · 0W, 0S, 1 Frame, 2 Lens Assembly): "],
  [BuildingTree, "|2 Frame, 2 Footing, 1 Lens Assembly|"],
  [BuildingTree, "Market Store · 1 unit at Tier I, 2 at Tiers II–III|"],
  [BuildingTree, "|None|2 Frame, 1 Footing, 2 Lenspane|"],
  [BuildingTree, "|House (installed)|Free|"],
  [BuildingTree, "|4 Wood, 2 Stone|See “Farm Plot Soil &amp; Cloche Upgrades”.|"],
])("%o says %s", (Table, text) => {
  // A fragment may stand anywhere in the text. A bar at its start or end pins it to the edge of a
  // cell; without one it may begin or stop in the middle. Items and Scrolls are seen in their
  // first state, with all rows shown.
  expect(textOf(Table)).toContain(text);
});

test("every table has the id that the guide asks for", () => {
  // Each id has to map to itself: an id that canonicalTableId turns into another would make the
  // lists differ.
  expect(TABLE_IDS.map(canonicalTableId)).toEqual(TABLE_IDS);
});
