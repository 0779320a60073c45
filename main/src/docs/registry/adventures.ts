/*
 * Supplies the guide's texts on expeditions, encounters, pavilion games and player-made content as
 * plain data, with nothing computed. Once registered as features, the entries are filtered by
 * stage and searched by their wording, and the tables they name are drawn with them. Their slugs
 * and ids also serve as addresses, so each must stay unique and unlike any chapter id, which
 * placeOfAddress tries first. No entry states its chapter. Numbers in the prose, such as the
 * Breaker's four explorers, are typed by hand and do not follow the game's values.
 */
import type { FeatureText } from "./types";

/**
 * Stage and work agree: "Complete" entries have only done work, "Coming" only open work, "Partial"
 * both. Open items carry the requirement's number plus 100, as REQ-0061 and IMP-0161. An empty
 * content_tables draws no table and gives the table search nothing to match. FEAT-0032 names two
 * ids, but STUDIO_PERMITTED_TARGETS is an alias of OBSERVATORY_WORKLOADS, so tablesOf returns one
 * table. Stages also feed guideSearch.test.ts: FEAT-0044 and FEAT-0069 are two of its five
 * "Coming" features, and making FEAT-0050 "Coming" would break its search for "DRAGON", which
 * expects none.
 */
export const ADVENTURES: readonly FeatureText[] = [
  {
    id: "FEAT-0032",
    slug: "expeditions-observatory-and-creator-studio",
    title:
      "Cooperative Expeditions (Drowned Observatory, Lantern Shoal, Hanging Garden) & Creator Studio Ecosystem",
    delivery_stage: "Partial",
    content_tables: ["OBSERVATORY_WORKLOADS", "STUDIO_PERMITTED_TARGETS"],
    summary:
      "The Creator Studio is open, and a skiff sails to three expeditions: the Drowned Observatory, the Lantern Shoal and the Hanging Garden.",
    player_guide:
      "To design, go to the Drafting Table of an Artisan Studio and choose the appearance studio; one stands open to everybody in the Driftline Craft Quarter, behind the landing beach. Pick an object, colour it, paint on it or add PNG pictures of up to 1024 by 1024 pixels, and look at it by day and by night. Send it in for review; once approved you can publish it for everybody. To prepare for the Observatory, finish your House, mount its heart and install the Wayfinder Compass: then a coastal skiff lies at the shore near your House, and takes you there alone or with up to 15 others. In a Group whoever boards first calls the rest: choose I’m Ready, and you are aboard. Tap the sea to steer, and the anchorage to go ashore; there a Group chooses I’m Ready again, and the leader presses Travel together. Inside, read the diagrams, follow the brass pipes, and bring each coupling to its feed.",
    technical_contract:
      "STUDIO_PERMITTED_TARGETS lists what can be designed and STUDIO_LIMITS how large; validateStudioPng checks every picture. OBSERVATORY_WORKLOADS holds twelve settings of the Observatory for groups of any size.",
    requirements: { "REQ-0061": "An expedition can be won alone, and is better in company" },
    done: { "IMP-0061": "Refuse pictures that are something else in disguise" },
    open: { "IMP-0161": "Let a House’s second channel help on expeditions" },
  },
  {
    id: "FEAT-0038",
    slug: "tunnel-critters-chalk-cartography-and-deep-warrens",
    title: "Hungry Tunnel Critters, Swat/Distract Counterplay, Chalk Cartography & Regional Warrens",
    delivery_stage: "Complete",
    content_tables: ["TUNNEL_CRITTER_ECOLOGY"],
    summary:
      "What lives in the sea-caves is hungry rather than wicked. A swat at the right moment, or a handful of crumbs, settles it.",
    player_guide:
      "A critter stops and crouches before it lunges. Swat it then with V, or step back. Two hits are enough for a Tunnel Nibbler, one for a Cave Mite; a hatchet, chisel, mallet, axe or pick in your hand counts double. Q scatters crumbs: while they last, you are not worth a look. Press C at a junction to leave a chalk mark, which also shows on your cave map. Deeper caves in Reed-marsh and beyond are larger, have more of everything, and pay up to 68 Crowns and 175 XP.",
    technical_contract:
      "TUNNEL_CRITTER_ECOLOGY holds each species, tickMazeCritter what it does next, resolveSwat whether a swat lands. SWAT_TOOLS lists the tools that hit harder, MAZE_CHALK_LIMIT the chalk marks.",
    requirements: { "REQ-0062": "Every cave can be cleared without a fight" },
    done: { "IMP-0062": "Warn before every bite" },
  },
  {
    id: "FEAT-0044",
    slug: "penny-creator-economy",
    title: "Penny Creator Economy and Lifetime Making",
    delivery_stage: "Coming",
    content_tables: [],
    summary:
      "Planned: makers of designs shall be able to ask a small price for them. Today every published design is free.",
    player_guide:
      "Nothing is for sale yet, and you need no payment details anywhere in the game. You can already publish designs, be named as their maker and see them worn. When prices come, they will concern looks only: nothing that makes a player stronger, quicker or richer will ever cost money. The terms for makers and buyers will be published before the first sale. Until then, keep your own copies of what you draw; “Export design” in the Studio saves it as a file.",
    technical_contract:
      "Every entry of STUDIO_PERMITTED_TARGETS is cosmetic. Publishing, crediting and withdrawing designs exist; prices and payouts have neither a command nor a screen.",
    requirements: { "REQ-0063": "Money never buys an advantage in play" },
    open: { "IMP-0163": "Publish the terms for makers and buyers" },
  },
  {
    id: "FEAT-0049",
    slug: "optional-coastal-combat",
    title: "Optional Coastal Combat Encounters",
    delivery_stage: "Partial",
    content_tables: [],
    summary:
      "If you like a scuffle, there is one at Nibbler Hollow, close to the first shore. If not, walk around it.",
    player_guide:
      "The Hollow lies a short walk south of the first beach, just east of the Craft Quarter. One Tunnel Nibbler guards it: it bites for 10 Health and gives up after three hits. Watch it crouch, then swat with V. There is no death: if your Health runs out you wake beside the Hollow with all your things. For a fight from afar, ready a bow, knives, stones or the Rime Pearl in your Backpack and aim with G: a Vurozore Bow takes 3 Vurozore and 2 Coastal Fiber at the Timber Workbench. There is no PvP; players cannot hurt one another. More encounters are planned.",
    technical_contract:
      "NIBBLER_HOLLOW places the den and tickCoastalEncounter plays its creature. THROW_ABILITIES holds the ranged actions and isThrowAbilityUnlocked who has them.",
    requirements: { "REQ-0064": "No way worth going leads through a fight" },
    done: { "IMP-0064": "Play the creature of the Hollow by the rules of the caves" },
    open: { "IMP-0164": "Add encounters in further regions" },
  },
  {
    id: "FEAT-0050",
    slug: "starter-island-roaming-dragons",
    title: "Free-Roaming Starter-Island Dragons & World NPCs",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Ten dragons roam the first island. They are not there to be slain: each wants to be approached in its own way.",
    player_guide:
      "Begin with Tideglow, who circles the meadow inland of Radiroziz Evez. Stand still on open ground until it lands, walk up and greet it; an offering of 2 Vurozore and 1 Sea-Glass makes you friends and gives 45 XP. The others leave signs: scraped shale, wet drag-marks, frosted needles. Follow them, and read in the Quest Journal how that dragon likes to be met. Some come only to those who walk slowly, others to those who stand their ground. A dragon that you startle flies off and comes back later.",
    technical_contract:
      "STARTER_ISLAND_DRAGONS holds territory, manners and signs of each dragon; STARTER_DRAGON what Tideglow asks for and gives. The server moves them all.",
    requirements: { "REQ-0065": "The great creatures can be met without harm" },
    done: { "IMP-0065": "Give each dragon a territory and manners of its own" },
  },
  {
    id: "FEAT-0056",
    slug: "tide-sluices",
    title: "Tide Sluices at the Observatory landing",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Beside the Observatory’s arrival terrace, water can be led into two channels. One waters the garden, the other lifts a landing.",
    player_guide:
      "By hand you fill a channel in two stages: each time seat its brace and turn its crank. For the lift, open the regulator first. With a Tide fitting at your House, or somebody in your Group who has one, it fills at once: choose a valve and supply the power Route. The fitting takes 1 Footing and 1 Lens Assembly, mounted under “Contribution fittings”. At its highest mark the landing stands 2.8 metres up and can be walked on. With the breadth branch of the fitting, a second member may work another valve for you at the same time.",
    technical_contract:
      "TIDE_CONTROL_CELLS places valve, brace and crank of each of the TIDE_CHANNELS. tideValveChannel tells which channel a valve belongs to, tideLiftHeightAt how high the landing stands.",
    requirements: { "REQ-0066": "What a home contributes has a use elsewhere" },
    done: { "IMP-0066": "Treat both valves of a channel as one" },
  },
  {
    id: "FEAT-0057",
    slug: "driftline-breaker",
    title: "The Driftline Breaker",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "A great beast in a clearing inland of the first shore, for four to sixteen explorers. It is driven off, not killed, and comes back.",
    player_guide:
      "Find the clearing south of Radiroziz Evez and ring the muster bell; the round starts when four have rung. Brace the west and the east sluice, then call the Breaker from the marked post. It shows its attack on the ground: step out of the lane it will charge through, or out of the ring of the undertow. Afterwards one of its vents glows for about ten seconds. Run up and strike. Three such turns drive it off. Fewer than four of you? Ring anyway; others nearby can see who is waiting.",
    technical_contract:
      "BREAKER_MUSTER_COUNT starts a round and BREAKER_ATTACK_PATTERNS holds its three turns. isInBreakerArena keeps buildings out of the clearing; BREAKER_USE carries what a player does.",
    requirements: { "REQ-0067": "Strangers can win together without a word" },
    done: { "IMP-0067": "Keep the clearing free of buildings" },
  },
  {
    id: "FEAT-0058",
    slug: "stone-supports",
    title: "Stone crossings at the Observatory",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Two broken crossings beside the Observatory’s landing can be braced with stone, by hand or with two powers.",
    player_guide:
      "The stone works lie east of the arrival terrace. Set a brace and turn its winch: the bridge opens. With power the console does both at once: the Wind crossing takes Stone and Gale, the Rooted span Stone and Grove, from the fittings of your House or of others in your Group. A Stone Brace is mounted from 2 Footings and 1 Frame. Then carry the stone across to its socket, which keeps the crossing open for good. One walks slowly with a stone in one’s arms, and that is as it should be.",
    technical_contract:
      "STONE_LANE_LAYOUTS places the controls of both crossings. isStoneLaneOpen says when a bridge bears, stoneWalkableRects where one can walk, isCarryingStone who walks slowly.",
    requirements: { "REQ-0068": "Different homes make a better group" },
    done: { "IMP-0068": "Open a crossing only while it is braced" },
  },
  {
    id: "FEAT-0063",
    slug: "activity-pavilion-bells-and-mirrors",
    title: "Pavilion games: bells and mirrors",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "A small open pavilion with games that take a few minutes: ring bells in order, or lead light over mirrors to lamps.",
    player_guide:
      "Build a Pavilion from 3 Frames and 2 Footings; it takes one of your home’s six units. At its board start the Bell Sequence: four cues, and some call for two bells at once. Tick “Invite nearby players to join” and up to 16 can ring along. The mirror upgrade (2 Frames, 1 Footing, 1 Lens Assembly) adds three light puzzles, from “Aim the west mirror at the west lamp” to one with two lamps. If a round times out, start a fresh one; nothing is lost.",
    technical_contract:
      "PAVILION_BELL_CUES and PAVILION_MIRROR_VARIANTS hold the games; traceMirrorLight follows the light from lens to lamp. PAVILION_START opens a round and PAVILION_MEMBER joins or leaves it.",
    requirements: { "REQ-0069": "There is something to play while waiting for friends" },
    done: { "IMP-0069": "Follow the light over every mirror" },
  },
  {
    id: "FEAT-0069",
    slug: "authored-adventures-by-players",
    title: "Adventures written by players",
    delivery_stage: "Coming",
    content_tables: [],
    summary:
      "Planned: puzzle maps built from approved mechanisms, checked by the game and by people before anybody plays them.",
    player_guide:
      "You cannot build or play them yet. What exists is the examination they will have to pass: every branch must lead to the finish, every station must be reachable on foot, and somebody must have played it alone and in each group size it promises. Rewards will be looks only. If you have an idea, sketch it on paper as a few rooms with a choice between them; that is the form it will take. Until then the Creator Studio is the place to make things for others.",
    technical_contract:
      "validateAdventure names every fault of a draft, adventureReviewGate what its review still lacks, and buildAdventurePackage seals what has passed. No screen offers them yet.",
    requirements: { "REQ-0070": "Nobody gets stuck in somebody else’s puzzle" },
    open: { "IMP-0170": "Build the editor and the place where adventures are played" },
  },
];
