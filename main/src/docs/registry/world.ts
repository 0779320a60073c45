/*
 * Holds the written half of the "world-atlas-travel" chapter as plain data, with no logic of its
 * own. CHAPTER_TEXTS files the list under that category, and recordOf turns an entry into a full
 * record by adding what the evidence holds under the entry's id. Owner, proofs, source paths and
 * review dates are therefore not written here. The delivery stage decides the record's status:
 * "Partial" still gives "active", because only "Coming" gives "planned". In FEAT-0061, IMP-0015
 * stands under done and becomes a "verified" work item, while IMP-0115 under open becomes a
 * "proposed" one.
 */
import type { FeatureText } from "./types";

/**
 * Entries stand in rising order of id, with gaps where numbers belong to other chapters: FEAT-0007
 * is followed by FEAT-0039. An id also finds the evidence, so changing one loses its proofs unless
 * the evidence changes too. A slug must be unique among all features, and the registry test bounds
 * each text, for example 65 to 319 characters for a summary. An empty content_tables means that no
 * table is named. Levels, costs and counts inside the sentences are typed by hand, such as level 8
 * for Reed-marsh, and do not follow when the game's content changes.
 */
export const WORLD: readonly FeatureText[] = [
  {
    id: "FEAT-0004",
    slug: "world-geography-six-regions",
    title: "6-Region Continuous World Geography & Level-Gated Resource Progression (Lv 1–42+)",
    delivery_stage: "Complete",
    content_tables: ["REGION_PROGRESSION"],
    summary:
      "One continuous world with six regions, from the mild Coastal Meadow to the Pale Shoals. Each yields better materials and asks for a higher level.",
    player_guide:
      "Begin in Coastal Meadow, where everything can be gathered from level 1. Reed-marsh opens at level 8, the Wind-cut Cliffs at 16, Dark Basalt at 25, the Luminous Reef at 34 and the Pale Shoals at 42. The table below lists what grows in each and what one harvest gives. Every harvest also gives XP, and more of it further out. If a resource refuses you, it names the level it wants: come back with it, or trade for the material at a Market Store.",
    technical_contract:
      "REGION_PROGRESSION ranks the regions and their harvests; canAccessRegion compares a level with a region. sampleTerrain computes the ground at any point from the same content for page, workers and server.",
    requirements: { "REQ-0006": "The world has no seams and no loading screens between regions" },
    done: { "IMP-0006": "Compute the ground at any point alike on every machine" },
  },
  {
    id: "FEAT-0005",
    slug: "minimap-world-map-settlement-discovery",
    title: "Live Top-Left Mini-Map, Dedicated World Map & Active Settlement Discovery",
    delivery_stage: "Complete",
    content_tables: ["WORLD_REGIONS_SUMMARY"],
    summary:
      "A small map shows the ground around you; a large one shows the whole world with its houses, gates, caves, cities and people.",
    player_guide:
      "The mini-map always has north at the top and your arrow in the middle. Click it, or press M, for the World Map. Click a region to go closer, then any marker to read what it is; from there you can be guided to an explorer or a gathering circuit. The search on the map finds materials, and the tile look-up finds a place that somebody told you as two numbers. If you lead a Group, you can set one waypoint that all members see.",
    technical_contract:
      "MiniMap paints 104 by 104 points of ground in a worker; WorldMapModal draws the world tier and the region tier with their pins. GROUP_WAYPOINT_SET puts the group’s mark on everybody’s map.",
    requirements: { "REQ-0007": "Players always know where they are and what lies near" },
    done: { "IMP-0007": "Paint the maps beside the game, so that it never stutters" },
  },
  {
    id: "FEAT-0006",
    slug: "skiff-sailing-and-shore-landing",
    title: "Small Boat (Skiff) Sailing, Autopilot Navigation & Shore Landing",
    delivery_stage: "Complete",
    content_tables: ["BOAT_SPECS"],
    summary:
      "Once the Compass stands in your House, a skiff of your own waits at the shore. It costs nothing, carries you to three isles and home again, and sails by itself when you tell it where.",
    player_guide:
      "Build a House, mount a free heart on it under Build and put up a Harbor Lantern; then attune the relay inside and take the Compass to its pedestal. From then on your skiff lies at the shore near your House: walk up to it and board. Tap an isle or the sea, and the skiff sails there; Stop ends the course. Your House stays where it is. To other coasts one goes on foot. For a faster boat, build a Coastal Launch at the Hull Slip of a Boathouse (level 8): 2 Seasoned Planks, 2 Turned Handles and 3 Coastal Fiber. Worn in the off hand, it sails 15% faster. In a Group whoever boards first calls the rest: choose I’m Ready to come aboard. At an isle’s anchorage all choose it again, and the leader presses Travel together.",
    technical_contract:
      "createSailingFlow leads a lone captain through the same agreement that a crew makes: DESTINATION_PROPOSE, DESTINATION_READY, ROOM_TRANSFER. AUTOPILOT_SET sails towards a point and AUTOPILOT_STOP ends it. findShoreLanding looks for dry ground to step onto.",
    requirements: { "REQ-0008": "Three isles can be reached by boat, alone or in company" },
    done: { "IMP-0008": "Sail alone by the same rules as in company" },
  },
  {
    id: "FEAT-0007",
    slug: "waygate-teleportation-portals",
    title: "Discoverable World Gateways",
    delivery_stage: "Complete",
    content_tables: ["WAYGATE_TIERS"],
    summary:
      "34 old gates stand in all six regions. Find one on foot, attune it, and from then on it is one step away from every other gate you know.",
    player_guide:
      "The first gate stands near Radiroziz Evez. Stand beside it and attune it; that takes a moment and happens once. Do the same wherever you find another. After that it is your fast travel: use any gate you know, choose another from its list, and you are there at once. Gates you have not found are not on the list, so the first journey is always made on foot, and the way is long. Together with the Home Portal they make the way back from a long trip short.",
    technical_contract:
      "WORLD_WAYGATES places the gates on walkable ground when the content loads, alike for everybody. WAYGATE_TRAVEL takes the id of the other gate; the server checks that both have been discovered.",
    requirements: { "REQ-0009": "A long way has to be gone only once" },
    done: { "IMP-0009": "Stand every gate on ground that one can walk to" },
  },
  {
    id: "FEAT-0039",
    slug: "resource-identities-and-field-notes",
    title: "Distinct resource identities and discreet Field Notes finding",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Ask the game where a material grows, and the mini-map marks an area to look in. It points to the place, not to the very stone.",
    player_guide:
      "Open your Backpack’s field notes, the search on the World Map, or press “Find” beside anything you lack, and choose a material. The mini-map then shows a direction and, when you are closer, an area. For things that are made, the hint says which machine makes them and where the ingredients come from. Five gathering circuits can be chosen as well: four stops each, for Shorestone, Reedfiber, Seaclay, Vurozore and Vudadorov. Choose something else, or nothing, to end the search.",
    technical_contract:
      "RESOURCE_SOURCES gives each resource its identity and its hint. resolveResourceFocus works out from player, level and nodes in sight where to look; GATHERING_CIRCUITS holds the five routes.",
    requirements: { "REQ-0010": "Nobody needs another website to find a material" },
    done: { "IMP-0010": "Trace a made thing back to the ground its parts come from" },
  },
  {
    id: "FEAT-0045",
    slug: "personal-home-portal",
    title: "Home Portal",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Open a portal to your House wherever you stand. It stays for five minutes, works both ways and costs nothing.",
    player_guide:
      "Press the portal button in the top bar and choose “Open private” for yourself alone, or “Open public” to let people nearby use both ends. Walk through it to get home, put your harvest into the Cabinet, sleep, and walk back to where you were. The button shows how much of the five minutes is left; dismiss the portal there when you no longer need it. The other end stands at your House. As long as you have none and are far away, it stands on the shore where everybody begins.",
    technical_contract:
      "HOME_PORTAL_SUMMON opens it with its access, private or public, and HOME_PORTAL_DISMISS closes it. HomePortalTool shows the time that is left by the server’s clock.",
    requirements: { "REQ-0011": "Going home never ends an outing" },
    done: { "IMP-0011": "Show what is left of a portal by the server’s clock" },
  },
  {
    id: "FEAT-0046",
    slug: "mountain-passes-valleys-resource-habitats",
    title: "Mountain passes, river valleys and habitat-specific gathering",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Resources grow where they belong: reeds on wet banks, cedar on high ground, glass along the tide line. The shape of the land tells you where to look.",
    player_guide:
      "Read the ground before you walk far. Timber stands in forests, boulders on slopes, reeds and clay along marsh banks, sea-glass on beaches. Steep rock cannot be climbed, so follow valleys and passes; the mini-map’s shading shows them. If you search for a material and find nothing, you are probably at the wrong height or too far from water: the field note for it says which ground it likes. What you harvest grows again after a while, so a good place stays a good place.",
    technical_contract:
      "checkHabitat compares the ground at a point with what a source asks for: distance to the coast, height, slope, water and cover. Nodes that fail it are never offered. isGentleWalkableLine keeps the guidance off cliffs.",
    requirements: { "REQ-0012": "Where a thing grows can be guessed from the land" },
    done: { "IMP-0012": "Offer only nodes that stand on their own kind of ground" },
  },
  {
    id: "FEAT-0047",
    slug: "swimming-and-river-currents",
    title: "Swimming and river currents",
    delivery_stage: "Complete",
    content_tables: [],
    summary:
      "Walk into the water and you wade, then swim. Rivers carry you along, lakes do not, and the tide moves the edge of the beach.",
    player_guide:
      "There is nothing to press: in shallow water you wade, in deep water you swim, and when you stop you tread water. Rapids push hard, so cross a river at a ford, or swim straight over and let it carry you down a little. Behind rocks and bends lie eddies where the water stands almost still. You cannot aim a bow or open a farm while swimming. Your skiff takes you to the isles far out, with dry feet.",
    technical_contract:
      "sampleWater gives depth, surface and current at any point from RIVER_REACHES, LAKES, WATERFALLS and the tide. stepLocomotion chooses between wading, swimming and treading by that depth, in page and server alike.",
    requirements: { "REQ-0013": "Water is a way, not a wall" },
    done: { "IMP-0013": "Let page and server agree on every current" },
  },
  {
    id: "FEAT-0053",
    slug: "chart-house-private-routes-and-trails",
    title: "Chart House: private routes and trails",
    delivery_stage: "Complete",
    content_tables: ["CHART_HOUSE_COSTS", "CHART_HOUSE_PRICE", "CHART_HOUSE_UPGRADE_PRICE"],
    summary:
      "A Chart House lets you string places you know into a route of up to six stops, keep it to yourself, or share it with your Group.",
    player_guide:
      "Build a Chart House from 1 Frame, 1 Footing and 1 Lens Assembly; it takes one of your home’s six units. At its desk choose “New route”, add places you have discovered and give each a label: landmark, lookout, meeting place or rest stop. Tick the members of your Group who may see it; each must have discovered all its stops. Discovery lenses (1 Frame, 2 Lens Assemblies, one more unit) add trails of up to three stops, which you follow on the World Map and check in at.",
    technical_contract:
      "CHART_HOUSE saves, shares, deletes and follows a chart; CHART_ROUTE_MAX_STOPS and CHART_TRAIL_MAX_STOPS bound it. CHART_HOUSE_COMPONENTS and DISCOVERY_LENS_COMPONENTS are its price.",
    requirements: { "REQ-0014": "What a player has found can be passed on to friends, and to nobody else" },
    done: { "IMP-0014": "Price the Chart House and its lenses in fitted parts" },
  },
  {
    id: "FEAT-0061",
    slug: "compact-travel-between-shores",
    title: "Compact travel: shorter ways between the shores",
    delivery_stage: "Partial",
    content_tables: [],
    summary:
      "The same six regions, drawn together to about a tenth of their old width. Walks and crossings take less time; nothing was left out.",
    player_guide:
      "There is nothing to switch on. If you know the older world, expect the next shore much sooner, and trust the scale on the World Map rather than your memory. Coves, caves, gates and Houses keep their places relative to one another. In the browser you play the closer world already. An older Android app shows the wide one until you update it from the download page.",
    technical_contract:
      "WORLD_DIMENSIONS is the present world and LEGACY_WORLD_DIMENSIONS the old one; LEGACY_TO_WORLD_SCALE lies between them. Authored places are kept in the old measure and moved when the content loads.",
    requirements: { "REQ-0015": "The next shore is an outing away, not an evening" },
    done: { "IMP-0015": "Move every authored place into the closer world" },
    open: { "IMP-0115": "Bring the closer world to the public release" },
  },
];
