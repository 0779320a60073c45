/** The texts of the guide's tables that no content holds. */
export const ONBOARDING_STEPS = [
  {
    step: "1. Wash Ashore",
    goal: "Arrive empty-handed along Radiroziz Evez (one of 100 coastal coves).",
    reward: "Open coastal meadow, forest & shoreline to explore freely.",
  },
  {
    step: "2. Shore Quest",
    goal: "Chop trees for Wood and chip boulders for Stone (3 Wood and 1 Stone).",
    reward:
      "Castaway Canvas Pouch (+6 extra Backpack slots), made at a public Weaver’s Loom from level 3 on.",
  },
  {
    step: "3. Build Your House",
    goal: "Open Build, place a House on dry land, and complete its 3 build stages.",
    reward: "Safe House Sanctuary with Bed rest (+100% HP/STR) and 36-slot Cabinet.",
  },
  {
    step: "4. Start Farming or Crafting",
    goal: "Stake Tilled Farm Plots or build a Carpenter’s Workshop and step inside to build a Workbench.",
    reward: "Unlock crops, tools, packs, and Tier I–III building upgrades.",
  },
  {
    step: "5. Trade & Team Up",
    goal: "Build an outdoor Market Store, add friends, or start/join a 2–16 player Group.",
    reward: "Paired Harmony / Trio Harmony bonuses, shared waypoints, and cooperative play.",
  },
] as const;

export const CONTROLS_REFERENCE = [
  {
    action: "Walk / Run / Sprint",
    desktop: "WASD or Arrow keys to run · Hold Shift to sprint (uses Stamina) · / toggles walk",
    touch: "Hold on screen to run · Swipe in any direction to sprint + auto-run · Tap to stop",
  },
  {
    action: "Jump & Ledge Vault",
    desktop: "Press Space (works while running or standing; clears fences & low ledges)",
    touch: "While holding to run, tap with a second finger to jump while running",
  },
  {
    action: "Auto-Run / Cruise",
    desktop: "Double-click ground, NumLock, or R for auto-run · Click or S to stop",
    touch: "Double-tap ground for auto-run · Swipe in a direction for sprint auto-run · Tap to stop",
  },
  { action: "Crouch / Sneak", desktop: "X toggles Crouch / Sneak", touch: "Keyboard / Settings" },
  {
    action: "Emotes",
    desktop: "Z Dance · Y Cheer/Nod · B Fold Arms · /sit in chat",
    touch: "Type /sit, /dance, /yes, or /foldarms in chat",
  },
  {
    action: "Swat Critter (Caves / Shore)",
    desktop: "Press V (or click the critter) to swat — customizable in Settings",
    touch: "Tap Swat medallion or tap the critter directly",
  },
  {
    action: "Interact / Gather / Open Station",
    desktop: "Click nearby object, doorway, or press E",
    touch: "Tap nearby tree, rock, door, or station",
  },
  {
    action: "Personal Backpack & Stats",
    desktop: "Press I, or click Bag button",
    touch: "Tap Bag button on the dock",
  },
  { action: "Hotbar Slots 1–6", desktop: "Press number keys 1–6", touch: "Tap hotbar slot inside Backpack" },
  { action: "Drop Selected Item", desktop: "Press Q (outdoors)", touch: "Drop button inside Backpack" },
  { action: "Place a building or path", desktop: "Click Build on the dock", touch: "Tap Build on the dock" },
  {
    action: "Manage a placed building",
    desktop: "Stand beside it and hold the left mouse button on it",
    touch: "Stand beside it and press and hold on it",
  },
  {
    action: "Outdoor camera & Free Look",
    desktop: "Drag with either mouse button to look around · Hold [ or ] to turn · Press 0 to recenter",
    touch: "Slide two fingers together to look around · Move again to resume follow",
  },
  {
    action: "Zoom & World Map",
    desktop: "Mouse wheel to zoom · Click Mini-Map or press M for World Map",
    touch: "Pinch to zoom · Tap Mini-Map",
  },
  { action: "Close Active Panel", desktop: "Press Escape or click Close", touch: "Tap Close button" },
] as const;

/** What one opens by walking up to it. */
export const PROXIMITY_SHELVES = [
  {
    station: "Bag Button (or press I)",
    location: "Anywhere",
    range: "Always available",
    purpose: "Open your personal Backpack, 1–6 Hotbar, Equipped Gear, and Character Stats.",
  },
  {
    station: "Tilled Farm Plot",
    location: "Outdoors",
    range: "Stand beside it",
    purpose: "Plant seeds, water, fertilize, upgrade soil beds, and harvest that plot.",
  },
  {
    station: "Storage Silo",
    location: "Outdoors",
    range: "Stand beside it",
    purpose: "Store and withdraw seeds, crops, flour, and fertilizer (250 / 600 / 1,200 capacity).",
  },
  {
    station: "Farm Barn",
    location: "Outdoors",
    range: "Stand beside it",
    purpose: "Mill Coastal Flour, compost Kelp Fertilizer, thresh seeds, and bake Harvest Feasts.",
  },
  {
    station: "House Cabinet",
    location: "Inside your House",
    range: "Stand beside it",
    purpose: "Transfer and organize items in 36 / 72 / 108 storage slots, or upgrade your House.",
  },
  {
    station: "House Bed",
    location: "Inside your House",
    range: "Stand beside it",
    purpose: "Sleep to restore 100% Health & Stamina and gain Well Rested (3m / 6m / 10m).",
  },
  {
    station: "Empty Machine Bay",
    location: "Inside Workshop / Blacksmith / Studio",
    range: "Stand beside it",
    purpose: "Build the physical crafting machine (Workbench, Loom, Forge, Optics, Drafting Table).",
  },
  {
    station: "Built Crafting Machine",
    location: "Inside Workshop / Blacksmith",
    range: "Stand beside it",
    purpose: "Craft recipes and fulfill player Work Orders for that specific machine.",
  },
  {
    station: "Artisan Drafting Table",
    location: "Inside Artisan Studio",
    range: "Stand beside it",
    purpose: "Craft custom signed gear and open the Visual Studio & Catalogue.",
  },
  {
    station: "Market Store",
    location: "Outdoors",
    range: "Stand beside it",
    purpose: "Trade with the Coastal Exchange, list or buy player goods, and post Work Orders.",
  },
  {
    station: "Group Button, then Cities",
    location: "Anywhere",
    range: "Always available",
    purpose: "View city era progress, donate to the Public Trust Treasury, and deliver Civic Contracts.",
  },
] as const;
