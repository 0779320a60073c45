/*
 * Checks that figures quoted in the player guide agree with the game's content. Small helpers
 * first turn costs, durations and chances into the units the prose uses; a table of rows then
 * joins them into the exact words expected under a feature id, and one test body looks for those
 * words in that feature. When a row fails, either the content has changed or the sentence has been
 * reworded, and the two must be brought together again. A last test runs the item search itself
 * instead of reading the guide.
 */
import { UPGRADE_LADDERS } from "@brindova/content/buildings/ladders";
import { CITY_ERAS } from "@brindova/content/cities";
import { COMMUNITY_HALL_REFINED_COST } from "@brindova/content/community-hall";
import { EXPERTISE_RATES } from "@brindova/content/crafting/practice";
import { recipeLevelRequirements } from "@brindova/content/crafting-access";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { CROP_CATALOG } from "@brindova/content/farming/crops";
import { PLOT_UPGRADE_SPECS } from "@brindova/content/farming/soil";
import { houseRestDurationMsForTier, scarecrowRadiusForTier } from "@brindova/content/farming/tiers";
import { BREAKER_MUSTER_COUNT } from "@brindova/content/game/breaker";
import { CHART_ROUTE_MAX_STOPS } from "@brindova/content/game/hearts-charts";
import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { GEMS, RARE_FIND_SCALE, rareFindChancePpm } from "@brindova/content/gems";
import { GUILD_ENDEAVOR_TEMPLATES, GUILD_RANKS, REFERRAL_REWARD } from "@brindova/content/guilds";
import { LOOKOUT_PARTS } from "@brindova/content/home-projects/sites";
import { searchItems } from "@brindova/content/item-search";
import { INTERIOR_MACHINES } from "@brindova/content/machines";
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { craftRecipe } from "@brindova/content/recipes/lookup";
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { SCROLL_CATALOG } from "@brindova/content/scrolls/catalog";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { xpForLevel } from "@brindova/content/stats/record";
import { NPC_MARKET_ITEM_IDS } from "@brindova/content/stats/trader";
import { MAKER_TITLES } from "@brindova/content/stewardship";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { TUNNEL_MAZE_QUEST, TUNNEL_MAZE_TIER_REWARDS } from "@brindova/content/tunnel-maze/tables";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { NEARBY_CHAT_RANGE } from "@brindova/protocol/constants";
import { expect, test } from "vitest";
import { FEATURE_SNAPSHOT } from ".";

/**
 * The guide's House is CABIN in the content. A template keeps its stone price in stoneCost,
 * outside the cost record, so both are taken here; the upgrade tiers below hold Shorestone inside
 * cost instead.
 */
const { cost, stoneCost } = BUILDING_TEMPLATES.CABIN;
/**
 * Index 1 is the second rung of the ladder, the Lodge that a House becomes. If CABIN had no
 * ladder, the optional chain would leave lodge undefined and the row would expect “undefined
 * Wood”, which fails as one ordinary test. A ladder with a single rung would instead throw here
 * and stop the whole file from loading.
 */
const lodge = UPGRADE_LADDERS.CABIN?.[1].cost;
/**
 * The whole tier is kept, not its cost alone, because Seasoned Planks are counted in refinedCost,
 * a record of its own beside the plain materials.
 */
const workshopHall = UPGRADE_LADDERS.WORKSHOP?.[1];
/**
 * The exclamation mark only quiets the type checker. Were this recipe id renamed, the next line
 * would throw while the file loads, and none of the tests below would run. The recipe serves two
 * rows: its level requirement and its ingredients.
 */
const pouchRecipe = craftRecipe("craft-driftwood-pouch")!;
/**
 * Ingredients are read by position: the rows print entry 0 as Wood and entry 1 as Stone.
 * Reordering the recipe's inputs would swap the two numbers in the expected sentence although the
 * price is the same.
 */
const pouch = pouchRecipe.inputs;
/**
 * Turns the rest time of a House tier from milliseconds into minutes. A tier of 90,000 ms would
 * print as 1.5, so the guide has to write whatever fraction comes out. Tiers count from 1 here: 1
 * is the plain House, 2 the Lodge, 3 the Coastal Manor.
 */
const minutes = (tier: number) => houseRestDurationMsForTier(tier) / 60_000;
/**
 * Turns a chance into “once in so many harvests” by dividing the full scale by the chance at that
 * level: a chance of one thousandth of the scale gives 1000. The rows compare the result with ===
 * before they print a word, so a quotient that is not exactly 1000 or 200 fails.
 */
const oneIn = (level: number) => RARE_FIND_SCALE / rareFindChancePpm(level);
/**
 * Builds the “Wood, Stone” part of a price for templates whose texts all word it alike. Only these
 * two materials are covered; a Glass price on the same template goes unnoticed. Several rows put
 * the building's name and an opening bracket in front, which ties the price to the right building
 * and makes the match start at the first digit, and leave the bracket open so that the sentence
 * may go on.
 */
const wood = (id: "MARKET_STORE" | "FARM_SILO" | "WORKSHOP" | "MAILBOX" | "GUILD_CHAPTERHOUSE") =>
  `${BUILDING_TEMPLATES[id].cost.Vurozore} Wood, ${BUILDING_TEMPLATES[id].stoneCost} Stone`;

/** What the guide promises, as the game's content has it. */
test.each([
  [
    "FEAT-0001",
    `From level ${recipeLevelRequirements(pouchRecipe).operatorLevel} on you can make a Castaway`,
  ],
  ["FEAT-0001", `take ${pouch[0].qty} Wood and ${pouch[1].qty} Stone to the Weaver’s Loom`],
  ["FEAT-0001", `gather ${cost.Vurozore} Wood and ${stoneCost} Stone`],
  [
    "FEAT-0037",
    `pays ${TUNNEL_MAZE_QUEST.firstClearReward.coins} Crowns, ${TUNNEL_MAZE_QUEST.firstClearReward.xp} XP`,
  ],
  ["FEAT-0040", `${QUEST_DEFINITIONS.length === 14 && "Fourteen"} stories`],
  ["FEAT-0004", `Reed-marsh opens at level ${REGION_PROGRESSION["reed-marsh"].minLevel}`],
  ["FEAT-0004", `the Pale Shoals at ${REGION_PROGRESSION["pale-shoals"].minLevel}`],
  ["FEAT-0007", `${WORLD_WAYGATES.length} old gates`],
  ["FEAT-0053", `up to ${CHART_ROUTE_MAX_STOPS === 6 && "six"} stops`],
  ["FEAT-0009", `carries ${SPECIALIZATION_DEFINITIONS.Tideseeker.carryCapacity} instead of`],
  ["FEAT-0010", `Level 2 needs ${xpForLevel(1)}`],
  ["FEAT-0014", `${lodge?.Vurozore} Wood, ${lodge?.Shorestone} Stone and ${lodge?.Vudadorov} Glass`],
  ["FEAT-0014", `${workshopHall?.refinedCost?.SEASONED_PLANK} Seasoned Planks`],
  [
    "FEAT-0060",
    `${LOOKOUT_PARTS.FRAME} Frames, ${LOOKOUT_PARTS.FOOTING} Footings and ${LOOKOUT_PARTS.LENS_ASSEMBLY} Lens`,
  ],
  ["FEAT-0016", `next ${minutes(1)} minutes`],
  ["FEAT-0016", `A Lodge makes it ${minutes(2)} minutes and a Coastal Manor ${minutes(3)}`],
  ["FEAT-0019", `Loom takes ${INTERIOR_MACHINES.MACHINE_LOOM.cost.Vurozore} Wood`],
  ["FEAT-0066", `saves ${EXPERTISE_RATES[2]}% and an Artisan ${EXPERTISE_RATES[3]}%`],
  [
    "FEAT-0021",
    `ripens in ${CROP_CATALOG.SEA_OAT.growDurationMs / 1000} seconds and gives ${CROP_CATALOG.SEA_OAT.baseYield}`,
  ],
  [
    "FEAT-0022",
    `${PLOT_UPGRADE_SPECS.GLASS_CLOCHE.cost.Vudadorov} Glass, level ${PLOT_UPGRADE_SPECS.GLASS_CLOCHE.minLevel}`,
  ],
  ["FEAT-0023", `Storage Silo (${wood("FARM_SILO")}`],
  ["FEAT-0024", `within ${scarecrowRadiusForTier(1)} tiles`],
  ["FEAT-0033", `${SCROLL_CATALOG.length === 16 && "Sixteen"} scrolls`],
  [
    "FEAT-0042",
    `once in ${oneIn(1) === 1000 && "a thousand"} harvests, at level 45 and above once in ${oneIn(45) === 200 && "two hundred"}`,
  ],
  ["FEAT-0042", `${GEMS.EMERALD.share} are emeralds, ${GEMS.SAPPHIRE.share} sapphires`],
  ["FEAT-0027", `Market Store (${wood("MARKET_STORE")}`],
  ["FEAT-0028", `At ${MAKER_TITLES[3].credit} you are a ${MAKER_TITLES[3].title}`],
  ["FEAT-0029", `a Hamlet needs ${CITY_ERAS[1].minCitizens} citizens`],
  [
    "FEAT-0054",
    `(${COMMUNITY_HALL_REFINED_COST.FRAME} Frames, ${COMMUNITY_HALL_REFINED_COST.FOOTING} Footings`,
  ],
  ["FEAT-0031", `within ${NEARBY_CHAT_RANGE / 32} tiles`],
  [
    "FEAT-0031",
    `receive ${REFERRAL_REWARD.inviter.Vurozore} Wood and ${REFERRAL_REWARD.inviter.Vudadorov} Glass`,
  ],
  ["FEAT-0034", `${GUILD_RANKS[0].memberCap} places, and can grow to ${GUILD_RANKS[4].memberCap}`],
  ["FEAT-0035", `Drive: ${GUILD_ENDEAVOR_TEMPLATES[0].targetUnits} pieces`],
  ["FEAT-0036", wood("GUILD_CHAPTERHOUSE")],
  ["FEAT-0051", `(${wood("MAILBOX")}`],
  [
    "FEAT-0038",
    `up to ${TUNNEL_MAZE_TIER_REWARDS.TIER_3.coins} Crowns and ${TUNNEL_MAZE_TIER_REWARDS.TIER_3.xp} XP`,
  ],
  ["FEAT-0049", `bites for ${NIBBLER_HOLLOW.biteDamage} Health`],
  ["FEAT-0050", `${STARTER_ISLAND_DRAGONS.length === 10 && "Ten"} dragons`],
  [
    "FEAT-0050",
    `${STARTER_DRAGON.offeringCost.Vurozore} Vurozore and ${STARTER_DRAGON.offeringCost.Vudadorov} Sea-Glass`,
  ],
  ["FEAT-0057", `starts when ${BREAKER_MUSTER_COUNT === 4 && "four"} have rung`],
])("%s says: %s", (id, words) => {
  // Rows find their feature by id, so the order of the registry does not matter and one id may
  // have several rows. An id that no longer exists gives undefined, and the optional chaining
  // below turns that into a failed comparison instead of a crash.
  const feature = FEATURE_SNAPSHOT.features.find((candidate) => candidate.id === id);
  // Summary and guide are searched as one text, so a fact may move from one to the other; title
  // and technical_contract are not looked at. The match is literal, including capitals, commas and
  // the curly apostrophe in “Weaver’s Loom”. For numbers spelled out in the guide, a row yields
  // the word only while the content agrees: with 14 quests it expects “Fourteen stories”, with 15
  // it expects “false stories”, which the guide does not contain, so the row fails.
  expect(`${feature?.summary} ${feature?.player_guide}`).toContain(words);
});

// The query is typed out here and not taken from the guide, so if the market's text comes to
// praise another search, this phrase has to be changed by hand.
test("the search by purpose that the market's text praises finds a pack", () => {
  // The market's own item ids are passed along with the query, so the pack has to be found with
  // that list and not merely exist somewhere in the content. Its place among the results is left
  // open, as toContain asks only whether it is there.
  expect(searchItems("carry more", NPC_MARKET_ITEM_IDS)).toContain("SEAFARER_PACK");
});
