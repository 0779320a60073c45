/*
 * Supplies the guide entries about placing, unlocking, upgrading and jointly raising buildings, as
 * plain data without any logic. An entry shows one feature from several sides: summary and
 * player_guide speak to players, technical_contract names the functions and tables that carry the
 * rule, and requirements and done pair a promise with the work that met it. Prices, levels and
 * limits in the prose are typed out by hand, not read from the game's content. facts.test.ts looks
 * features up by id and compares some of these figures with the content, so an id and the wording
 * around a checked number belong together.
 */
import type { FeatureText } from "./types";

/**
 * The Lodge price must stay worded as “28 Wood, 24 Stone and 2 Glass”, because facts.test.ts
 * builds that phrase from UPGRADE_LADDERS and wants it to the comma under FEAT-0014. Of the
 * Workshop's second level it compares the 20 Seasoned Planks, not the 120 Wood, 90 Stone and 12
 * Glass, so those are carried over by hand when the ladder changes. The House price of 24 Wood and
 * 16 Stone is quoted here in FEAT-0012 but compared under FEAT-0001; a new price touches both
 * texts. Keys pair up by number within an entry, as REQ-0022 does with IMP-0022.
 */
export const BUILDING: readonly FeatureText[] = [
  {
    id: "FEAT-0012",
    slug: "open-land-building-and-staged-construction",
    title: "Open-Land Building Placement, 3-Stage Construction & Relocation",
    delivery_stage: "Complete",
    content_tables: ["BASE_PROPS_COSTS"],
    summary:
      "Build on any dry, free ground. Place the plan first and bring the material as you find it; the building rises in three stages.",
    player_guide:
      "Open Build, choose a plan and tap the ground where it should stand; “Rotate” turns it. If the spot does not do, a line says why: too steep, too wet, too close to a path or a cave. Confirm, then deliver Wood, Stone and Glass in as many trips as you like. A House takes 24 Wood and 16 Stone, a Farm Plot 4 and 2. To move a building, hold a finger, the mouse or the E key on it and dismantle it: you get back what its plan took, though not what upgrades cost, and the plan can go elsewhere. A Wayboard can simply be moved.",
    technical_contract:
      "BUILDING_TEMPLATES gives size, price and work time. openLandPlacementError answers with the sentence that refuses a spot, the same in page and server. resolveConstructionProgress lets work go as far as the material that has been paid.",
    requirements: { "REQ-0022": "A refused spot always says what is wrong with it" },
    done: { "IMP-0022": "Judge a spot by one rule in page and server" },
  },
  {
    id: "FEAT-0013",
    slug: "seven-pillar-building-hierarchy",
    title: "7-Pillar Building Dependency Hierarchy (Y Requires X)",
    delivery_stage: "Complete",
    content_tables: ["BUILDING_HIERARCHY"],
    summary:
      "Some buildings need others first: a Farm Plot needs a House, a Sawmill a Workshop with its Workbench. The tree below shows every way.",
    player_guide:
      "Start with the House: nearly everything grows from it. From there, a Farm Plot (level 2) leads to Silo and Barn, and a Carpenter’s Workshop (level 3) to Sawmill and Blacksmith (level 5), Boathouse (8) and Kiln (9). In Build, each plan shows what it still needs, with a tick beside what you have. Pick a building in the tree below to see what it needs and, under “Unlocks Next”, what it opens. Some needs count for good once you have built the thing; others must still stand.",
    technical_contract:
      "BUILDING_HIERARCHY holds the level and the needs of each building. checkBuildingRequirements names all that is missing in one sentence; a need is live, or commissioned once and for all.",
    requirements: { "REQ-0023": "What a building needs is shown before anything is gathered for it" },
    done: { "IMP-0023": "Name everything that is missing at once" },
  },
  {
    id: "FEAT-0014",
    slug: "tier-1-to-3-structural-upgrades",
    title: "Structural Upgrades and Public Pavilion Levels",
    delivery_stage: "Complete",
    content_tables: ["BUILDING_UPGRADES_MATRIX"],
    summary:
      "Your own buildings grow through three tiers. Public pavilions grow through five levels, and everybody can chip in.",
    player_guide:
      "Stand beside a finished building of yours, hold it, and choose “Upgrade”: the button says what the next tier brings. A House becomes a Stone-Foundation Lodge at level 5 for 28 Wood, 24 Stone and 2 Glass. Public pavilions belong to all: give any material they lack at their board, one piece or all you carry. Each piece earns XP and Maker Credit, and the Hall of Makers lists who gave most. A Workshop’s second level wants 120 Wood, 90 Stone, 12 Glass and 20 Seasoned Planks, so bring friends.",
    technical_contract:
      "UPGRADE_LADDERS holds every tier with level, price and benefit; nextUpgrade finds the one after. BUILD_UPGRADE raises one’s own building, BUILDING_UPGRADE_CONTRIBUTE pays towards a public one.",
    requirements: { "REQ-0024": "A public work can be helped along with a single plank" },
    done: { "IMP-0024": "Hold every building’s tiers in one table" },
  },
  {
    id: "FEAT-0055",
    slug: "cooperative-home-projects-and-component-jobs",
    title: "Cooperative building projects and component jobs",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Large works are built part by part, by several people: one brings clay, one makes the frame, one fits it.",
    player_guide:
      "Choose a Chart House, Community Hall or Home Lookout in Build and press “Open project”. Its panel shows each part that is missing. Bring material, fit a part you have made, or post a job so that somebody else makes it at a public bench. Invite up to 15 helpers and tick what each may do: see, suggest, supply or work. Unused material goes back to whoever gave it. When all parts are fitted, finish the project and the building stands. Helpers find their jobs in Chat under Projects.",
    technical_contract:
      "HOME_PROJECT carries every step with the revision it was made for. PROJECT_SLOTS names the parts, resolveProjectSlot their recipes, and expandProjectMaterials what still has to be gathered.",
    requirements: { "REQ-0025": "Helping with a building needs no permission over anything else" },
    done: { "IMP-0025": "Work out what a project still needs, down to the clay" },
  },
  {
    id: "FEAT-0060",
    slug: "lookout-walk-and-home-lookout",
    title: "Lookout Walk and Home Lookout",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "A raised walk with a light that can be seen from afar: one for your own grounds, or one beside the Community Hall for everybody.",
    player_guide:
      "Both take 2 Frames, 2 Footings and 1 Lens Assembly. For a Home Lookout choose it in Build and keep both its ends free within your House’s grounds. A Lookout Walk is planned at the board of an expanded Community Hall by a member of its neighbourhood, and stays open to all. You may fit one Planter Bed into a Lookout; on a public Walk that is a gift for good, so the button asks twice. Neither takes up any of your home’s six units.",
    technical_contract:
      "LOOKOUT_PARTS is the price of both. lookoutNeighbourSites gives the four places beside a Hall, openLandPlacementError the first that is free, and LOOKOUT_PLANTER fits the bed.",
    requirements: { "REQ-0026": "A neighbourhood can leave something that lasts" },
    done: { "IMP-0026": "Find a free place beside the Hall without anybody measuring" },
  },
];
