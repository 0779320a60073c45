/*
 * Supplies the guide's texts about a player's House, from walking in and resting to storage and
 * rebuilding, as four literal records without functions or changing state. Their order in the
 * array is for the reader of the source: index.ts compares ids as strings, which agrees with
 * numeric order because the digits are padded to four places, so FEAT-0017 comes before FEAT-0052.
 * A new record needs an id of its own in that same width, since the sort looks at nothing else.
 * Within a record the REQ and IMP keys share one number, running here from 0027 to 0030 although
 * the feature ids jump.
 */
import type { FeatureText } from "./types";

/**
 * Check these sums when a figure changes. At 2 Health and 4 Stamina a second, 25 seconds indoors
 * give back 50 and 100. The rests of 3, 6 and 10 minutes appear in title and player_guide of
 * FEAT-0016, while the function named beside them deals in milliseconds, so 3 minutes is 180,000.
 * A quarter off turns a Stamina cost of 20 into 15. Each Cabinet tier adds 36 slots: 36, 72, 108.
 * A first upper room with its stairs comes to 2 Frames, 1 Footing and 3 Reedbinding, because the
 * text prices the two separately.
 */
export const HOUSE: readonly FeatureText[] = [
  {
    id: "FEAT-0015",
    slug: "safe-house-sanctuary-interior",
    title: "Enterable 3D Safe House Sanctuary & Visitor Privacy",
    delivery_stage: "Complete",
    content_tables: ["SANCTUARY_RATES"],
    summary:
      "Indoors nothing can hurt you, and Health and Stamina return by themselves. You decide who may come in.",
    player_guide:
      "Click the door, or press E beside it, to enter your finished House; leave by the doorway in the south. Inside you regain 2 Health and 4 Stamina every second, even while you sort your things. The Guild panel has the setting for visitors: nobody, friends, your guild, or everybody; they can come while you are online. You can also pause visits from inside, and resume them when you feel like company. Whatever you choose, your Cabinet, your Bed and your things stay yours.",
    technical_contract:
      "SANCTUARY_HP_REGEN_PER_SEC and SANCTUARY_STAMINA_REGEN_PER_SEC are what a second indoors gives back; regenerateVitals applies them. The server keeps who may come in.",
    requirements: { "REQ-0027": "Home is safe, and its owner holds the key" },
    done: { "IMP-0027": "Give Health and Stamina back indoors" },
  },
  {
    id: "FEAT-0016",
    slug: "bed-sleep-and-well-rested-buff",
    title: "House Bed Sleep Recovery & Tiered Well Rested Buff (3m / 6m / 10m)",
    delivery_stage: "Complete",
    content_tables: ["HOUSE_REST_TIERS"],
    summary:
      "One press on your Bed fills Health and Stamina. Afterwards you are well rested: work costs a quarter less Stamina.",
    player_guide:
      "Go into your House, stand beside the Bed and click it. You wake at once with full Health and full Stamina; it costs nothing and can be done as often as you like. For the next 3 minutes you are well rested: gathering, building and copying scrolls cost 25% less Stamina, and outdoors you recover a little faster. A Lodge makes it 6 minutes and a Coastal Manor 10. A good habit: sleep, then do the heavy work such as quarrying or building.",
    technical_contract:
      "sleepToFull fills both values and starts the rest, houseRestDurationMsForTier says how long it lasts, and staminaCostFor takes the quarter off while it does.",
    requirements: { "REQ-0028": "A tired player is one press from full strength" },
    done: { "IMP-0028": "Let better houses give longer rests" },
  },
  {
    id: "FEAT-0017",
    slug: "house-cabinet-storage",
    title: "House Cabinet Storage (36 / 72 / 108 Slots) & Quick-Stack Transfer",
    delivery_stage: "Complete",
    content_tables: ["CABINET_STORAGE_TIERS"],
    summary:
      "The Cabinet keeps 36 stacks, and weight does not matter to it. Two buttons empty your Backpack into it.",
    player_guide:
      "Stand beside the Cabinet in your House and click it. Drag stacks across, or select one and move it with a press. “Store Materials” puts every material away; “Quick Stack” moves only what already has a place there. What lies in the Cabinet counts when you craft, sell or upgrade a building, so you need not carry it back. To a building site, and for better soil, you bring the material yourself. A Lodge has 72 slots, a Coastal Manor 108. For seeds and crops a Storage Silo is the better place.",
    technical_contract:
      "moveBetweenBagAndCabinet checks weight and pack size on the way back. depositAllMaterials and depositMatchingItems are the two buttons; neither ever refuses, what does not fit stays in the bag.",
    requirements: { "REQ-0029": "Coming home loaded takes one press to put right" },
    done: { "IMP-0029": "Put away what has a place, and leave the rest" },
  },
  {
    id: "FEAT-0052",
    slug: "house-exterior-and-vertical-rooms",
    title: "House exterior, rooms, floors and contribution fittings",
    delivery_stage: "Complete",
    content_tables: ["HOUSE_STYLES", "VERTICAL_MODULE_COSTS"],
    summary:
      "Restyle your House for free, add two storeys above and two cellars below, and choose what your home contributes to common works.",
    player_guide:
      "Hold your House and choose “Style House”: three architectures and three trims, free, shown on the House before you apply them. Indoors, the floor board builds rooms and stairs; a first upper room takes 1 Frame, 1 Footing and 1 Reedbinding, its stairs 1 Frame and 2 Reedbinding. Under “Contribution fittings” you mount up to two works out of Grove, Gale, Glow, Tide and Stone. They supply a power where groups work together, such as the Observatory. You see what a change costs and returns before you agree to it.",
    technical_contract:
      "HOUSE_STYLES and HOUSE_FINISHES are the exteriors, defaultHouseAppearance what a House wears before anybody chose. floorModuleCost prices rooms and roomFurnishingPlacementError judges what is put into them. HEART_WORKS holds the five fittings, HOME_REFIT previews and applies a change.",
    requirements: { "REQ-0030": "A home can grow without moving and change without loss" },
    done: { "IMP-0030": "Say what a change costs and returns before it is made" },
  },
];
