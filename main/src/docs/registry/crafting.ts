/*
 * Supplies the guide entries on pavilions, machines, recipes and the crafts built upon them. The
 * first three follow a maker's path: a pavilion holds machines, a machine offers recipes, and a
 * recipe takes its material only after a quote has been shown and confirmed. Frames, gem settings
 * and expertise then add variants, ornament and savings on top, and the career entry describes a
 * plan. Stages are mixed here: FEAT-0066 is Partial and lists work under both done and open, while
 * FEAT-0043 is Coming and has open work alone.
 */
import type { FeatureText } from "./types";

/**
 * FEAT-0066 has to keep its two halves apart: the saving on named basic recipes exists, and
 * savings on further recipes are announced as still to come, which is what IMP-0137 tracks. Its
 * phrase “saves 5% and an Artisan 10%” is compared with EXPERTISE_RATES by facts.test.ts. By the
 * text the least of rank, toolkit and station decides, so an Artisan with 10% at a second-level
 * station that allows 5% saves 5%, and at a first-level station nothing. For the Weaver’s Loom of
 * FEAT-0019 the test compares the 8 Wood, not the 2 Stone and 1 Glass.
 */
export const CRAFTING: readonly FeatureText[] = [
  {
    id: "FEAT-0018",
    slug: "enterable-3d-crafting-buildings",
    title: "Public Open-Air Crafting Pavilions",
    delivery_stage: "Complete",
    content_tables: ["ENTERABLE_CRAFTING_BUILDINGS"],
    summary:
      "Workshop, Sawmill, Blacksmith, Kiln, Boathouse and Studio stand open to everybody. You need not own one to use it.",
    player_guide:
      "Walk into any pavilion; there are no doors and no queues. Six of them stand together in the Driftline Craft Quarter near the first shore. If none is near, build one on free ground: a Carpenter’s Workshop takes 22 Wood and 14 Stone from level 3, a Sawmill 26 and 18 from level 5. A pavilion counts towards what you may build next and takes none of your home’s six units, but it belongs to the public: others will craft in it, and may help you raise its level.",
    technical_contract:
      "BUILDING_HIERARCHY names the six pavilions and hasMachines tells them from other buildings. publicCraft marks those that anybody may use; homeInfrastructureUnits counts them as none.",
    requirements: { "REQ-0031": "Nobody is kept from a craft for want of a building" },
    done: { "IMP-0031": "Open every pavilion to every player" },
  },
  {
    id: "FEAT-0019",
    slug: "physical-interior-crafting-machines",
    title: "Outdoor Crafting Machines and Shared Equipment",
    delivery_stage: "Complete",
    content_tables: ["INTERIOR_MACHINES"],
    summary:
      "Nine machines make everything there is to make. Each stands in its own pavilion, and a missing one can be paid for together.",
    player_guide:
      "Look in the table for the machine you need and the pavilion it stands in: planks come from the Timber Saw of a Sawmill, packs from the Weaver’s Loom of a Workshop, lenses from the Glass Kiln. The public ones have all their machines; in a pavilion that you build, the bays are empty at first. Click a bay and give what it lacks, alone or with others. A Weaver’s Loom takes 8 Wood, 2 Stone and 1 Glass. Once built, a machine stays for everybody.",
    technical_contract:
      "INTERIOR_MACHINES holds each machine’s pavilion, level and price; machinesOfBuilding lists the bays of one. MACHINE_CONTRIBUTE pays towards a bay.",
    requirements: { "REQ-0032": "A machine bought by several serves all" },
    done: { "IMP-0032": "Name for each machine where it stands and what it makes" },
  },
  {
    id: "FEAT-0020",
    slug: "machine-bound-crafting-recipes",
    title: "Machine-Bound Crafting Recipe Encyclopedia (Zero Crafting from Thin Air)",
    delivery_stage: "Complete",
    content_tables: ["CRAFT_RECIPES", "CREATOR_BLUEPRINTS", "REGIONAL_FITTINGS"],
    summary:
      "Every recipe with its machine, level, ingredients and result. You craft beside the machine, from what you carry and what lies at home.",
    player_guide:
      "Stand beside the right machine and click it. Choose a recipe and a number, up to 20 at a time, and press “Review materials”: you see what will be taken and from where before anything happens. Then confirm. Your Cabinet counts as well, so you need not carry everything. If something is missing, “Find” shows where to get it. Good first recipes at the Timber Workbench, from level 3 on: a Stone Chisel (1 Vurozore, 3 Shorestone) and Hardtack & Berries (1 Vurozore, 1 Coastal Fiber).",
    technical_contract:
      "CRAFT_RECIPES is the one list for page and server. CRAFT_QUOTE names the exact materials for a while and CRAFT_ITEM takes them; MAX_CRAFT_BATCH bounds the number.",
    requirements: { "REQ-0033": "Nothing is taken that was not shown before" },
    done: { "IMP-0033": "Quote the materials before a craft takes them" },
  },
  {
    id: "FEAT-0043",
    slug: "lifetime-crafting-career",
    title: "Lifetime crafting career and personal masterworks",
    delivery_stage: "Coming",
    content_tables: [],
    summary:
      "Planned: a maker’s whole life in one book, with a masterwork at the end of each craft. Today your craft history and Maker Credit are kept.",
    player_guide:
      "What you make now will count later. Open your Backpack and choose “Craft history” to see the parts you prepared and the works you fitted; there you also decide whether your name stands on them. Maker Credit grows with every order you fill and already gives you a title. When the career comes, it will begin with what that book holds. Until then, collect ranks in joinery, masonry, lightcraft and cultivation: each has a journal with goals of its own.",
    technical_contract:
      "CraftCredit records who designed, prepared and fitted a part. CRAFT_EXPERTISE_RANKS ends at Artisan; a career beyond it has no content yet.",
    requirements: { "REQ-0034": "A maker’s work is remembered under the maker’s name" },
    open: { "IMP-0134": "Write the masterworks of each craft" },
  },
  {
    id: "FEAT-0064",
    slug: "joinery-frames-and-the-wayboard",
    title: "Joinery: frames, finishes and the Wayboard",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Make Frames straight or bowed, plain or in six colours, and put them to use: in a sign before your House, in rooms, in common works.",
    player_guide:
      "At a Timber Workbench open “Frame techniques and toolkits”. A Frame takes 2 Timber and 1 Reedbinding; each one is a piece of its own. Learn the painted finish at once, and the bowed shape at your first joinery rank. A Wayboard shows visitors which door to use: build it within ten tiles of your House from 1 straight Frame and 1 Shorestone. Hold it to change the sign or to add a bowed canopy. A Frame that you take out comes back to your folio, and from there back to its materials if you wish.",
    technical_contract:
      "applyFrameVariant turns the Frame’s recipe into its variants; PAINT_FINISHES lists the colours. WAYBOARD_SOCKET_SHAPES says which shape fits where, WAYBOARD_REFIT swaps a Frame, JOINERY_RECOVER takes one apart.",
    requirements: { "REQ-0035": "A fitted part can always be taken out again" },
    done: { "IMP-0035": "Make bowed and painted Frames from the one recipe" },
  },
  {
    id: "FEAT-0065",
    slug: "lapidary-gem-settings",
    title: "Lapidary: gem settings for lanterns and spyglasses",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Set an emerald, sapphire, ruby or diamond into a lantern or spyglass, or sea-glass for nothing. It shines; it makes nothing stronger.",
    player_guide:
      "Go to an Optics & Brass Bench at level 5 or above with a lantern or spyglass and, if you have one, a gem. Open “Lapidary & Gem Settings”, try finish, cut and motif as long as you like, and set it when it pleases you. The Sea-Glass finish needs no gem. “Unset & Recover” gives you the gem back whole. A setting that was not bought from somebody else can be sold at a Market Store. Gems are rare finds of any harvest; the Resource chart has the odds.",
    technical_contract:
      "GEM_SETTABLE_ITEM_IDS lists what can be set and GEM_SETTING_MIN_LEVEL from when. GEM_SET, GEM_REFIT and GEM_UNSET change a setting; gemSettingPriceBand prices it.",
    requirements: { "REQ-0036": "A gem is never used up" },
    done: { "IMP-0036": "Give the gem back whole when its setting is removed" },
  },
  {
    id: "FEAT-0066",
    slug: "craft-expertise-and-discipline-toolkits",
    title: "Craft expertise and discipline toolkits",
    delivery_stage: "Partial",
    content_tables: [],
    summary:
      "Joinery, masonry and lightcraft have ranks from Learner to Artisan. Higher ranks save material, so far on a handful of basic recipes.",
    player_guide:
      "Work at a Timber Workbench or an Optics & Brass Bench and open the journal of its craft: each goal counts once. At Practised you make a toolkit, which stays yours for good; at Skilled you refit it. With it a Skilled maker saves 5% and an Artisan 10% of the material for Timber, Reedbinding, Brick and Lenspane; gardeners save on flowers. A station of the first level saves nothing, one of the second at most 5%: in the Craft Quarter, help to raise its buildings first. The saving shows in the review before you confirm, and pays off in batches, since amounts are whole. Savings for further recipes are still to come.",
    technical_contract:
      "CRAFT_EXPERTISE_RANKS names the ranks and EXPERTISE_RATES what each saves. resolveCraftExpertise takes the least of rank, toolkit and station; RECIPE_PRACTICES says which recipes belong to which craft.",
    requirements: { "REQ-0037": "Practice saves material and locks nothing" },
    done: { "IMP-0037": "Show the saving before the material is taken" },
    open: { "IMP-0137": "Let expertise save material on more recipes" },
  },
];
