/*
 * Supplies the guide's texts on a newcomer's first steps, controls, panels, sea-caves and quests
 * as plain data. The search reads id, slug, title, summary, player guide, technical contract and
 * table ids as one lower-cased text, so even a function name such as onboardingStage finds its
 * feature. Renaming something in the game therefore calls for a change in the wording here, which
 * no type checks. The tables named here are not among those whose contents matchesGuideTables
 * reads, so a word found only in such a table does not lead to these features.
 */
import type { FeatureText } from "./types";

/**
 * guideSearch.test.ts expects five features in the opening chapter, and finds FEAT-0001 by
 * "feat-0001 castaway", which needs the slug to begin with that word. Table ids must be known to
 * TABLE_ALIASES: tablesOf drops an unknown one without an error. FEAT-0002 speaks of "the table
 * below", so its text depends on PROXIMITY_SHELVES staying in its list. Costs are written out by
 * hand, including derived ones: the Shipwright's 18 Wood and 12 Stone are three quarters of 24 and
 * 16, and all four need changing together. As elsewhere, "Partial" entries list both done and open
 * work.
 */
export const ARRIVAL: readonly FeatureText[] = [
  {
    id: "FEAT-0001",
    slug: "castaway-shoreline-arrival",
    title: "Castaway shoreline arrival and earned introduction",
    delivery_stage: "Partial",
    content_tables: ["ONBOARDING_STEPS", "SHORE_ENTRY_POINTS"],
    summary:
      "You wash ashore at Radiroziz Evez with empty hands. No lesson locks the coast: you learn by gathering, building and looking around.",
    player_guide:
      "Take your time; nothing here runs away, and you can play solo as long as you like. The server saves all you do with your account. To look around without one, choose “Try the sample” on the title screen. Walk up to driftwood or loose stone and press E, or tap it, to pick it up with bare hands. From level 3 on you can make a Castaway Canvas Pouch, with 6 more slots and 12 more carry weight: take 3 Wood and 1 Stone to the Weaver’s Loom in the Craft Quarter, south of the beach. For a House gather 24 Wood and 16 Stone (as a Shipwright, 18 and 12), open Build, choose House and put it on dry land. Deliver what you carry as you find it; the House rises in three stages. The Tip button always names the next step, and “More hint” says it in more words.",
    technical_contract:
      "SHORE_ENTRY_POINTS lists the hundred landings. onboardingStage reads the step a player has reached from the game state alone, so that it survives every reconnection; progressTip words the next one and tutorialHints the three hints behind it. Nothing is refused for want of a step.",
    requirements: { "REQ-0001": "Newcomers can play before they have read anything" },
    done: { "IMP-0001": "Word the next step from the state of the game" },
    open: { "IMP-0101": "Prove the whole way from the first shore to the Observatory on a public release" },
  },
  {
    id: "FEAT-0002",
    slug: "physical-proximity-single-purpose-shelves",
    title: "Clean Personal HUD Dock & Physical Proximity Single-Purpose Shelves",
    delivery_stage: "Complete",
    content_tables: ["PROXIMITY_SHELVES"],
    summary:
      "The dock holds what is yours everywhere: your bag, your plans, your people. Everything else opens at the thing itself.",
    player_guide:
      "Press I, or the Bag button, for your Backpack wherever you are. For the rest, go there: stand beside a Farm Plot, Silo, Barn, Market Store, Cabinet, Bed or crafting machine and click it, tap it or press E. Each opens one panel that does one thing. If a thing does not answer, you are too far away: take a step closer. Escape closes the panel and gives you the world back. The table below names every station and what it is good for.",
    technical_contract:
      "A use of something in the world is a command; the panel to open comes back with its result, and panelForResult turns it into a request to the HUD. withinBuildingReach tells who stands beside a building.",
    requirements: { "REQ-0002": "Each panel serves one purpose and opens where that purpose lies" },
    done: { "IMP-0002": "Open a station’s panel only for who stands beside it" },
  },
  {
    id: "FEAT-0003",
    slug: "controls-camera-accessibility-i18n",
    title: "3D World Controls, Camera Pan/Zoom, Sea-Glass Medallion HUD & 22-Locale i18n",
    delivery_stage: "Complete",
    content_tables: ["CONTROLS_REFERENCE", "SUPPORTED_LOCALES"],
    summary:
      "Keyboard, mouse or fingers: each can do everything that matters. The keys can be changed, and the game speaks 22 languages.",
    player_guide:
      "Walk with WASD, the arrow keys, or by holding a finger on the ground. Shift sprints, Space jumps, E uses what is beside you. Drag to look around, use the wheel or pinch to zoom, and press 0 when you have lost your own back. To change a key, open Account and choose the key settings; there you also find reduced motion, a layout for the left hand, music and sounds. The language picker changes every label at once. This guide stays in English.",
    technical_contract:
      "KEY_ACTIONS names what a key can do and loadKeybindings what the player has chosen for it. SUPPORTED_LOCALES lists the languages; translate falls back to English for a text that a language lacks, and localeDirection turns the page for Arabic and Urdu.",
    requirements: { "REQ-0003": "Every action can be reached by key, by mouse and by touch" },
    done: { "IMP-0003": "Keep the player’s own keys on the device" },
  },
  {
    id: "FEAT-0037",
    slug: "driftline-labyrinth-first-quest-and-fog-minimap",
    title: "The Driftline Labyrinth: First-Quest Procedural Tunnel Maze & Fog-of-War MiniMap",
    delivery_stage: "Complete",
    content_tables: ["TUNNEL_MAZE_CATALOG"],
    summary:
      "Behind each sea-cave mouth lies a maze that is dug anew for every visit: three seals, one vault, a strongbox, and the way back out.",
    player_guide:
      "Walk up to the Driftline Sea-Cave, just inland of the first shore, and go in. Find the Sun, Tide and Gale valves and release all three; that opens the Deep Vault. Take the strongbox and return to the stairs where you came in: more critters are awake by then. Your map shows only what you have seen, so mark junctions with chalk (C). Swat what bites with V, or throw crumbs with Q and walk past. If your Health runs out you are carried outside with everything you had. The first clear pays 45 Crowns, 120 XP, a Storm Lantern and a chart.",
    technical_contract:
      "generateMazeLayout digs a maze from a seed and validateMazeLayout refuses one without loops, dead ends or a fair way out. MAZE_TIERS gives each depth its size, SEA_CAVE_ENTRANCES the twelve mouths, TUNNEL_MAZE_TIER_REWARDS what a clear pays. Only explored cells reach the player.",
    requirements: { "REQ-0004": "No two visits to a sea-cave are alike, and every maze can be won" },
    done: { "IMP-0004": "Refuse mazes that cannot be solved before anybody enters them" },
  },
  {
    id: "FEAT-0040",
    slug: "optional-quests-and-standalone-quest-journal",
    title: "Optional quests and standalone Quest Journal",
    delivery_stage: "Partial",
    content_tables: ["QUEST_DEFINITIONS"],
    summary:
      "Fourteen stories, ten of them about dragons, wait in a book beside the mini-map. You may follow one, several or none; nothing else in the game depends on it.",
    player_guide:
      "Press J, or the book beside the mini-map, to open the Quest Journal. Under Leads you can read what each story is about before you accept it. Accept it quietly, or let the mini-map show the way to its next step. Set a story aside whenever you like and take it up again later; nothing is lost and nothing times out. When you are stuck, “Ask for a hint” gives a clue for the step you are at. What you did before accepting a story counts. Further chapters are still being written.",
    technical_contract:
      "QUEST_DEFINITIONS holds the stories with their steps. A step is done when its fact is known, whatever order the player took; questGuidance says where the next step leads. QUEST_ACCEPT takes a story up; QUEST_UPDATE follows it, sets it aside or resumes it.",
    requirements: { "REQ-0005": "Stories are offered, never imposed" },
    done: { "IMP-0005": "Count what a player did before accepting a story" },
    open: { "IMP-0105": "Write the further chapters of the coast’s stories" },
  },
];
