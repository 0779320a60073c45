/*
 * Holds the farming chapter of the player guide as plain data: five records, each pairing prose
 * for players with a short note on the code behind the feature. Nothing is computed here, and the
 * import is type-only, so the module depends on nothing at run time. A record carries no category
 * of its own; index.ts hands a category and a text together to recordOf and sorts what comes back.
 * The figures in the prose are typed by hand, not read from tables such as CROP_CATALOG, so a
 * change of balance in the game has to be repeated in the wording here.
 */
import type { FeatureText } from "./types";

/**
 * Figures recur between fields, so change them together: the Silo sizes 250, 600 and 1,200 stand
 * in both title and player_guide of FEAT-0023, and the 25 seconds of Sea-Oat become “half a
 * minute” in the summary of FEAT-0021. Records also lean on one another. A harvest of 3 sheaves
 * can be split into one threshed for 2 seeds and two milled into 1 flour; with the Kelp-Loam bonus
 * it is 3 + 2 = 5. Twenty milling runs at once use 40 sheaves. FEAT-0062 names no content table
 * and says so with an empty array instead of leaving the field out.
 */
export const FARMING: readonly FeatureText[] = [
  {
    id: "FEAT-0021",
    slug: "agricultural-tilled-plots-and-tiered-crops",
    title: "Tilled Farm Plots & 6 Level-Tiered Agricultural Crops (Lv 1–20+)",
    delivery_stage: "Complete",
    content_tables: ["CROP_CATALOG"],
    summary: "Plant, water, wait half a minute, harvest. Six crops feed you, fill your Barn and sell well.",
    player_guide:
      "Build a Farm Plot near your House for 4 Wood and 2 Stone (level 2). Stand beside it, click it and plant Sea-Oat: it ripens in 25 seconds and gives 3 sheaves and a seed for the next round. Water it and add fertilizer, and it ripens sooner. Better crops open at levels 3, 6, 10, 15 and 20. Seeds come from the Coastal Exchange or from your Barn. Neighbours can look at your garden; only you can harvest it. Click a ripe plot to harvest it.",
    technical_contract:
      "CROP_CATALOG holds time, yield and level of each crop. cropGrowDurationMs shortens the time by soil, water and fertilizer; FARM_PLANT, FARM_WATER, FARM_FERTILIZE and FARM_HARVEST are the work.",
    requirements: { "REQ-0038": "A garden rewards a short visit" },
    done: { "IMP-0038": "Reckon growing time by one formula in page and server" },
  },
  {
    id: "FEAT-0022",
    slug: "soil-bed-and-cloche-plot-upgrades",
    title: "4-Tier Soil Bed & Sea-Glass Greenhouse Cloche Plot Upgrades",
    delivery_stage: "Complete",
    content_tables: ["PLOT_UPGRADE_SPECS"],
    summary:
      "Better soil grows faster, waters itself and yields more. The glass cloche also keeps every critter out.",
    player_guide:
      "Click a Farm Plot of yours and choose the soil upgrade; the plot stays where it is. An Irrigated Stone Trough (3 Wood, 4 Stone, level 2) ends all watering, so begin with that. The Kelp-Loam Rich Bed adds 2 to every harvest. The Sea-Glass Cloche (4 Wood, 6 Stone, 3 Glass, level 8) adds 3, grows 65% faster and needs neither fence nor scarecrow. Instead of a cloche a plot can carry a regional cover, such as the Marsh Rain Canopy; it cannot have both.",
    technical_contract:
      "PLOT_UPGRADE_SPECS holds the four soils; FARM_UPGRADE_PLOT moves a plot up by one. REGIONAL_FITTINGS has the covers that a plot without a cloche can take.",
    requirements: { "REQ-0039": "An upgraded plot asks for less work, not more" },
    done: { "IMP-0039": "Let better soil water itself" },
  },
  {
    id: "FEAT-0023",
    slug: "storage-silos-and-farm-barn-bakery",
    title: "Agricultural Storage Silos (250 / 600 / 1,200 Capacity) & Farm Barn Mill / Bakery",
    delivery_stage: "Complete",
    content_tables: ["BARN_RECIPES", "SILO_AND_BARN_TIERS"],
    summary:
      "A Silo keeps what the farm yields without weighing you down. A Barn turns it into flour, seeds, fertilizer and good food.",
    player_guide:
      "A Storage Silo (14 Wood, 12 Stone, level 4) holds 250 seeds, crops and farm goods; later tiers hold 600 and 1,200. Switch on auto-store and harvests go straight into it. At a Farm Barn (level 6) thresh one crop into two seeds, mill two Sea-Oat sheaves into a sack of flour, and cook. Golden Farmer’s Feast, from flour and Marsh Berries, restores 85 Health and 95 Stamina. The Barn takes from Backpack, Silo and Cabinet alike. No Barn yet? The public mill in the Craft Quarter does the same work.",
    technical_contract:
      "FARM_ITEM_IDS lists what a Silo takes and farmSiloCapacity how much. BARN_RECIPES holds the Barn’s work, which BARN_PROCESS runs up to twenty times at once.",
    requirements: { "REQ-0040": "A harvest never fails for want of room in the bag" },
    done: { "IMP-0040": "Send harvests straight into the Silo" },
  },
  {
    id: "FEAT-0024",
    slug: "hungry-critters-fences-scarecrows-zero-offline-loss",
    title: "Hungry Critters, Wood/Stone Fences, Tiered Scarecrows & Zero Offline Crop Loss",
    delivery_stage: "Complete",
    content_tables: ["CRITTER_DEFENSE_MATRIX"],
    summary:
      "Hares, piglets and gulls like your garden too. Two Wood Fences, a Stone Fence or a scarecrow keep them off, and nothing is eaten while you are away.",
    player_guide:
      "When a critter comes near a growing crop, a warning names it; walk up and shoo it away for 14 XP or more. What it has nibbled is missing from the harvest, but a crop is never lost altogether. To have peace, put two Wood Fences (2 Wood each) beside your plots, or a Scarecrow (3 Wood, 1 Stone), which guards everything within 7.5 tiles and more when upgraded. A Harbor Lantern keeps them off within 5 tiles of its light. A plot under a Sea-Glass Cloche needs nothing. Sign out whenever you like: critters only come while you are there to chase them.",
    technical_contract:
      "FARM_CRITTERS holds what each critter eats. plotProtection finds the fences, scarecrows and lanterns that guard a plot, scarecrowRadiusForTier and lanternWardForTier their reach; FARM_SHOO_CRITTER chases one off.",
    requirements: { "REQ-0041": "Nobody loses a crop by living a life" },
    done: { "IMP-0041": "Tell for every plot what guards it" },
  },
  {
    id: "FEAT-0062",
    slug: "flower-cultivation-and-reed-beds",
    title: "Flower cultivation, hybrids and reed beds",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Grow three coastal flowers, breed three more from them, and tend reeds for fibre. A slow craft with its own ranks.",
    player_guide:
      "Learn the first lessons at the public Cultivation bench, in the Greenhouse of the Craft Quarter; each is one question, and the clue holds the answer. Prepare a Planter Bed from 2 Timber, 1 Brick and 1 Seaclay, then place it through Build as a Garden Bed with 2 Reedfiber. Sea Aster likes a loose drift, Sunfoil a sunny edge, Coral Bell shelter; Sunfoil you learn on the Shorestone gathering circuit. After the hybrid lesson, pair two different blossoms: Sea Aster and Sunfoil give a Sun Aster. A Reed Bed takes four steps of care and gives 6 Reedfiber. Flowers can be placed around your House.",
    technical_contract:
      "CULTIVATION_LESSONS, CULTIVATION_FLOWERS and CULTIVATION_HYBRIDS hold what there is to learn, grow and breed; REED_BED_STEPS the care of a Reed Bed. The server judges every CULTIVATION command by them.",
    requirements: { "REQ-0042": "A garden can be for looking at" },
    done: { "IMP-0042": "Write the lessons so that each clue holds its answer" },
  },
];
