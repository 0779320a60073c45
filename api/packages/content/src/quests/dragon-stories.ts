/*
 * Builds the quests of the starting island's dragons while the module loads. One quest is written
 * out in full; the others come from a table of wording, where each entry is joined by its slug to
 * a roster record that supplies the name, the quest id and the territory. territoryStory passes
 * the pair to territorySteps, which makes a chain of three steps: meet the dragon, reach stage 2
 * with it, then choose a reflection. The fact keys that credit the steps come from the facts
 * module. An unknown slug throws during loading, so table and roster must change together.
 */
import { type NpcTerritory, STARTER_ISLAND_DRAGONS, type WorldNpcDefinition } from "../dragons/roster";
import { deepFreeze } from "../table";
import { TILE_SIZE } from "../world-geography/units";
import { npcFactKeys, STARTER_DRAGON_FACTS } from "./facts";
import { type QuestChoice, type QuestDefinition, type QuestObjective, story } from "./types";

/** A story for each dragon of the starting island. */

const greetTideglow = {
  mode: "exact",
  target: "starter_dragon",
  label: "Tideglow · Inland Meadow",
} as const;

/**
 * Stands outside the territory template: its two fact steps test the tideglow facts without a
 * threshold, where a territory quest reads keys made from an npc id. The amounts 2 and 1 are only
 * wording here; the credit of that step looks at the befriended fact alone, so editing the
 * sentence does not change what earns it. The steps chain through dependsOn, from meet-tideglow to
 * share-coastal-warmth to record-dragon-bond, so a renamed id must be renamed in the step that
 * refers to it.
 */
export const TIDEGLOW_QUEST: QuestDefinition = deepFreeze(
  story(
    {
      id: "tideglow-of-driftline",
      title: "Tideglow of the Inland Meadow",
      family: "coastal_story",
      regionId: "driftline-cove",
      sourceLabel: "Tideglow · Meadow Drake",
      objectives: [
        {
          id: "meet-tideglow",
          title: "Greet Tideglow in the inland meadow",
          description: "Walk inland to the sunlit clearing and click the drake to greet it.",
          dependsOn: [],
          credit: { kind: "fact", scope: "ever", condition: { fact: STARTER_DRAGON_FACTS.dragonMet } },
          guidance: greetTideglow,
        },
        {
          id: "share-coastal-warmth",
          title: "Share Vurozore and Sea-Glass warmth with Tideglow",
          description: "Gather 2 Vurozore and 1 Sea-Glass, and share them while you stand beside it.",
          dependsOn: ["meet-tideglow"],
          credit: {
            kind: "fact",
            scope: "ever",
            condition: { fact: STARTER_DRAGON_FACTS.dragonBefriended },
          },
          guidance: greetTideglow,
        },
        {
          id: "record-dragon-bond",
          title: "Record what Tideglow means to your valley",
          description: "A friendship deserves a line in the Journal. Choose which one.",
          dependsOn: ["share-coastal-warmth"],
          credit: {
            kind: "choice",
            choices: [
              {
                id: "landmark",
                label: "Mark Tideglow’s meadow clearing as a friendly landmark",
                description: "Draw the clearing in your Journal, with a small drake beside it.",
                conclusion: "You drew the clearing, and the drake came out larger than the trees.",
              },
              {
                id: "naturalist",
                label: "Sketch its wings and playful flight",
                description: "Try to catch the moment in which it turns over the meadow.",
                conclusion: "You filled a page with wings, none of which held still.",
              },
              {
                id: "companion",
                label: "Promise to visit with crafted treats",
                description: "Warm things taste best when somebody made them.",
                conclusion: "You gave your word, and Tideglow seemed to understand it.",
              },
            ],
          },
          guidance: { mode: "decision", text: "Choose a personal reflection in your Quest Journal." },
        },
      ],
    },
    {
      summary: "A friendly drake roams a sunlit clearing inland of Radiroziz Evez.",
      story:
        "Behind the first trees the land opens into a clearing that keeps the sun longer than the shore does. A drake with wings like salt-glass lives there. It has never minded visitors, and it is fond of warm driftwood and bright glass.",
      why: "It is the first friend that the coast has to offer.",
      offerText: "Walk inland, greet Tideglow, and bring it a little of the shore’s warmth.",
      readinessText: "You can go on foot as soon as you arrive, at level 1, without a House or equipment.",
      savedProgressText:
        "The meeting, the offering and your reflection are saved. The friendship is remembered for good.",
      rewardText:
        "The ordinary experience of gathering and discovery, Tideglow’s lasting greeting, and a flight over the meadow in your honour.",
      conclusionText: "From now on somebody looks up when you cross the meadow.",
    },
  ),
);

/**
 * Position carries the meaning. All four parts are plain strings, so the compiler accepts two
 * swapped ones and the player would read the wrong text. In the first brinecrest row survey-cairn
 * is the id, the words about marking the roost are the label, the small cairn is the description,
 * and the ninety feet above the tide belong to the conclusion.
 */
type Choice = readonly [id: string, label: string, description: string, conclusion: string];

/**
 * Holds what is written by hand for one territory quest. Name, epithet, region and quest id come
 * from the roster, and the sentences common to all these quests are in territoryStory, so a
 * further entry needs a roster dragon with the same slug but no further code.
 */
interface TerritoryStory {
  /**
   * Joins the entry to its dragon by exact, case-sensitive comparison. It does not become the
   * quest id, but the step ids are formed from it, as in track-siltcoil and approach-siltcoil, so
   * changing it changes those ids too.
   */
  slug: string;
  title: string;
  /**
   * The direction sentence from whereabouts is appended to description and put before clue, with
   * one space between, so both texts have to consist of complete sentences. The hints are typed as
   * a pair, which makes an entry with one or three of them a type error.
   */
  track: { title: string; description: string; clue: string; hints: readonly [string, string] };
  /**
   * Only clue gets the direction sentence here; description is used as written. The descriptions
   * mention stage 2 in words, while the threshold itself is the atLeast value in territorySteps,
   * so the two need changing together.
   */
  approach: { title: string; description: string; clue: string };
  /**
   * Unlike the ids of the first two steps, this id is given in full, since its ending varies:
   * record-brinecrest-bearing, record-siltcoil-tarn. It also keys the reflection hint, where a
   * duplicate would replace the earlier entry, so it must be unique among the stories. The tuple
   * type demands exactly three choices.
   */
  record: { id: string; title: string; description: string; choices: readonly [Choice, Choice, Choice] };
  /**
   * Handed on unchanged, as are the story and why texts below. No name or direction is added to
   * them, so each has to make sense by itself.
   */
  summary: string;
  story: string;
  why: string;
  /** What helps, after the words that hold for all. */
  helps?: string;
  /**
   * Becomes conclusionText and stays the same whichever reflection the player picks. The words
   * that depend on the pick are the fourth string of each Choice.
   */
  conclusion: string;
}

// biome-ignore format: a choice a line
const TERRITORY_STORIES: readonly TerritoryStory[] = [
  {
    slug: "brinecrest",
    title: "The High-Water Bearing",
    track: {
      title: "Track Brinecrest onto Driftline Bluff Ridge",
      description: "Follow the scraped shale up to the ridge until you meet the wyvern that left it.",
      clue: "Climb to Driftline Bluff Ridge by the valley route and look for cast-off talons and scraped shale. Brinecrest only minds those who stand as high as it does.",
      hints: [
        "Waving from the lowland is no use: it looks past everybody below the ridge.",
        "Tap the scrapes to read how old they are and which way it went.",
      ],
    },
    approach: {
      title: "Hold equal ground with Brinecrest on the ridge",
      description: "Meet it at ridge height until it accepts you there (stage 2).",
      clue: "Interact with Brinecrest once it has settled on the ridge.",
    },
    record: {
      id: "record-brinecrest-bearing",
      title: "Record your high-water bearing",
      description: "From up here the whole coast is one line. Decide what you write beside it.",
      choices: [
        ["survey-cairn", "Mark the high bluff roost on your personal chart", "Set a small cairn on the page where the roost is.", "You marked the roost, some ninety feet above the tide."],
        ["ridge-wind", "Note how the wyvern reads coastal updrafts", "It never beats its wings before the wind has said yes.", "The wind rose on the seaward side, shortly before noon."],
        ["respect-distance", "Leave the summit undisturbed", "Some heights are better for being somebody’s.", "You left the summit to the one who lives there."],
      ],
    },
    summary: "Follow talon scrapes up Driftline Bluff Ridge and meet Brinecrest at its own height.",
    story:
      "Sailors take their bearing from the bluff because something on top of it moves against the clouds. Brinecrest has no time for the lowland. Those who climb the ridge and stand level with it find a different animal.",
    why: "The climb shows you the valley route, and the best view of the starting coast.",
    conclusion: "You have a bearing that no tide reaches.",
  },
  {
    slug: "siltcoil",
    title: "Currents of the Tarn",
    track: {
      title: "Track Siltcoil along the bluff tarn and rapids",
      description: "Follow the drag-marks along the water until the river-wyrm shows itself.",
      clue: "Search the banks of the Bluff Tarn, its falls and the upper rapids for wet drag-marks and shed scales. Siltcoil comes to those who wait on the gravel without moving.",
      hints: [
        "Running steps send it diving downstream.",
        "Each drag-mark tells its age and its direction. Take the freshest.",
      ],
    },
    approach: {
      title: "Earn Siltcoil’s calm beside the current",
      description: "Stay still on the bank while it basks, until it no longer minds you (stage 2).",
      clue: "Interact with Siltcoil once it has settled by the bank.",
    },
    record: {
      id: "record-siltcoil-tarn",
      title: "Record what you learned from the tarn",
      description: "The water has been explaining itself all day. Write down what you kept of it.",
      choices: [
        ["tarn-chart", "Chart the gravel bars and safe fords", "The places where one can cross with dry pockets.", "You charted the fords, and where not to trust them."],
        ["river-current", "Note how Siltcoil uses the eddies", "It goes upstream by way of the water that flows back.", "Below each gravel bar the water ran upstream for three yards."],
        ["leave-quiet", "Keep the tarn’s quiet bank unadvertised", "A quiet bank stays one only while few know of it.", "You left the quiet bank out of your chart."],
      ],
    },
    summary: "Read wet silt along the bluff tarn, and wait for the river-wyrm that made the marks.",
    story:
      "Below the falls the gravel is combed as if by a rope as thick as a boat. Siltcoil basks there between two dives. It hears a running step through the whole river, and a standing one not at all.",
    why: "Whoever finds it has learned the fords of the upper river on the way.",
    conclusion: "The current went on, and you went on with it.",
  },
  {
    slug: "bramblehide",
    title: "What Watches the Timber",
    track: {
      title: "Track Bramblehide into the southern old-growth",
      description: "Follow the gouges in the bark to the one who climbs there.",
      clue: "Go to the last stands of old-growth in the southern meadows. Bark gouges and snapped boughs mark its way. Walk slowly, quietly and without a bright light.",
      hints: [
        "Sprinting or a bright lantern makes it vanish into the shadows.",
        "Look closely at a gouge: it tells how long ago it was made, and where the trail leads.",
      ],
    },
    approach: {
      title: "Walk unhurried beneath Bramblehide’s watch",
      description: "Let it follow you through the canopy until it comes down (stage 2).",
      clue: "Interact with Bramblehide once it has settled on a low bough.",
    },
    record: {
      id: "record-bramblehide-timber",
      title: "Record your canopy observation",
      description: "You were watched for longer than you watched. Decide what you write about it.",
      choices: [
        ["canopy-trails", "Note the quiet game trails under the oldest trunks", "They go round every dry twig.", "The trails ran from stand to stand, a foot wide and swept clean."],
        ["camouflage-study", "Sketch how lichen and bark tones hide its frill", "The drawing is of a tree. Almost.", "You drew a tree that looks back."],
        ["unlit-passage", "Walk out quietly without marking the grove", "Leave as you came: slowly and in the dark.", "You left the grove without a mark or a light."],
      ],
    },
    summary: "Follow bark gouges between the last old trees of the south, and walk slowly enough for Bramblehide to look at you.",
    story:
      "Only a few stands of the southern old-growth are left in the meadows. The foresters count the trees twice, because sometimes there is one too many. Bramblehide hangs in the canopy like a dead bough and studies all who pass. It likes those best who are in no hurry.",
    why: "The last old trees are worth a slow walk, and this is a reason to take one.",
    conclusion: "You came out of the trees more quietly than you went in.",
  },
  {
    slug: "shaleback",
    title: "Weight of the Scree",
    track: {
      title: "Track Shaleback across the valley pass and scree",
      description: "Follow the furrows of crushed stone to the drake that ploughed them.",
      clue: "Look for crushed-stone furrows and tremor dust around the valley pass and the upland scree. Shaleback feels every step, so walk slowly and steadily.",
      hints: [
        "Running provokes a warning stomp, and loose stones with it.",
        "A furrow tells its age and the way it was ploughed, if you stop to read it.",
      ],
    },
    approach: {
      title: "Steady your stride beside Shaleback",
      description: "Walk at its pace until it stops minding your steps (stage 2).",
      clue: "Interact with Shaleback once it has come to rest on the rock.",
    },
    record: {
      id: "record-shaleback-scree",
      title: "Record your passage through the scree",
      description: "Your feet know more about this slope than your eyes do. Write it down while they remember.",
      choices: [
        ["stable-ledges", "Mark the solid bedrock ledges above the loose scree", "The places that did not move when it stomped.", "You marked the ledges that hold."],
        ["tremor-rhythm", "Note how Shaleback reads vibration through stone", "Put a hand on the rock, and you can feel it listening.", "It lifted its head for a running step at two hundred paces."],
        ["share-the-pass", "Yield the broad scree shelf without claiming it", "The shelf is wide enough for two who walk slowly.", "You went round by the narrow side and left it the broad one."],
      ],
    },
    summary: "Cross the valley pass at a steady walk and meet the drake that crushes its stones.",
    story:
      "On the pass the scree lies in furrows, as on a field. Shaleback has no wings and never wanted any: it goes through the hill rather than over it. It knows each traveller by the way they set down their feet.",
    why: "It teaches the pace at which the uplands are safe.",
    conclusion: "The slope held, and so did you.",
  },
  {
    slug: "windvane",
    title: "Line of the Westerlies",
    track: {
      title: "Track Windvane along the northwest headlands",
      description: "Find the place on the headland that the glider passes again and again.",
      clue: "Walk the Northwest Coastal Headlands and look for wind-scoured arcs in the sand and shed wing-barbs. Windvane rides the shore wind: be where it will pass.",
      hints: [
        "Chasing it is hopeless. It comes back along the same wind.",
        "Read the age of each arc, and walk the way the newest one leads.",
      ],
    },
    approach: {
      title: "Answer Windvane’s headland pass",
      description: "Signal it down from the headland until it answers (stage 2).",
      clue: "Interact with Windvane once it has come down to the headland.",
    },
    record: {
      id: "record-windvane-westerlies",
      title: "Record your reading of the westerlies",
      description: "You have looked into the wind all day. Say what you saw.",
      choices: [
        ["wind-corridor", "Chart the strongest westerly thermal along the bluff", "A line in the air, drawn by somebody who lives on it.", "You charted a road that nobody can walk."],
        ["signal-flash", "Note how glint and stillness catch a glider’s eye", "It saw the flash, but it came for the hand that did not shake.", "It turned at the second flash and came down at the fourth."],
        ["watch-the-sky", "Keep the headland wild and unmarked", "Let others look up by themselves.", "You left the headland to the wind."],
      ],
    },
    summary: "Follow shed wing-barbs along the Northwest Coastal Headlands, and wait in the open where Windvane will pass.",
    story:
      "It has no legs, so the story goes that it has never once stood still. Windvane circles the northwest headlands on a wind that it knows by heart. A glint of glass from the right rock, and it remembers that there is a ground.",
    why: "The headlands are the windiest and widest place of the starting island.",
    helps: "A Spyglass or a Storm Lantern helps to signal, and so does standing still.",
    conclusion: "For a moment the wind had an address.",
  },
  {
    slug: "cinderwake",
    title: "Ash on the Driftline",
    track: {
      title: "Track Cinderwake along the southeast shore",
      description: "Follow the ash rings across the headland to the wyrm that lights them.",
      clue: "Search the sun-baked headland behind the southeast shore for smoldering ash rings and blackened driftwood. Come from upwind, with Shorestone or water from the coast.",
      hints: [
        "It vents a warning heat before it perches. From downwind that is all you will get.",
        "Every ring tells how old it is and which way Cinderwake went on.",
      ],
    },
    approach: {
      title: "Steady Cinderwake’s temper on the headland",
      description: "Stay upwind and calm until its heat dies down (stage 2).",
      clue: "Interact with Cinderwake once it has cooled and perched.",
    },
    record: {
      id: "record-cinderwake-ash",
      title: "Record your account of the drift-pyre",
      description: "Your boots are grey and your eyebrows are mostly there. Write the account.",
      choices: [
        ["char-bearings", "Mark the dry headland shelves where driftwood collects", "Where there is driftwood, there will be a fire.", "You marked the shelves, with a small flame beside each."],
        ["ember-temper", "Note how upwind stillness cools its warning flare", "Anger wants an audience downwind.", "The flare lasted as long as one breath, and the second was smaller."],
        ["leave-embers", "Leave the charred shore undisturbed", "Something green always comes first through the ash.", "You walked round the embers and let them be."],
      ],
    },
    summary: "Follow smoldering ash rings over the headland behind the southeast shore, and come to Cinderwake from upwind.",
    story:
      "Every few days a ring of driftwood burns on the southeast headland, a good walk from any tide, and nobody has ever seen it lit. Cinderwake likes its bed warm. Its temper is short and loud, and all of it goes downwind: stand on the other side, and wait.",
    why: "The southeast headland is dry and bright, and somebody has already carried the driftwood up.",
    helps: "Shorestone or a calm approach from upwind helps.",
    conclusion: "The ring went out by itself, as it always does.",
  },
  {
    slug: "rimevane",
    title: "The Pine-Line Crossing",
    track: {
      title: "Track Rimevane across the southwest pine highlands",
      description: "Follow the straight line of frost to the dragon that walks it.",
      clue: "Go up to the Southwest Pine Highlands, where the pines stand far apart in the grass, and look for frost-dusted needles. Do not rush at it: come in from the side, with a warm lantern.",
      hints: [
        "Rushed head-on, it breaks off to a distant ridge.",
        "The needles tell how long ago they froze, and which way the line goes on.",
      ],
    },
    approach: {
      title: "Hold the pine-line crossing with Rimevane",
      description: "Wait beside its line with a steady light until it stops for you (stage 2).",
      clue: "Interact with Rimevane once it stands still at the crossing.",
    },
    record: {
      id: "record-rimevane-crossing",
      title: "Record your highland crossing",
      description: "The ink is cold, so the note will be short. Choose what it says.",
      choices: [
        ["frost-transect", "Chart the straight frost-line across the pine ridges", "The only straight line in the highlands.", "You charted the line, ridge after ridge, without a bend."],
        ["lantern-warmth", "Note how steady lantern warmth calms highland drakes", "It looked at the light longer than at you.", "It stopped nine paces from the lantern and stayed until the oil was low."],
        ["quiet-ridge", "Leave the highland snowline unmarked", "Snow keeps no chart either.", "You left the snowline as you found it."],
      ],
    },
    summary: "Follow frost-dusted needles across the Southwest Pine Highlands, and come to Rimevane from the side, with a warm light.",
    story:
      "In the southwest the needles turn white along a line that no wind could draw. Rimevane walks it, out and back, as if it measured something. It gives way to those who rush, and stops for those who carry a little warmth.",
    why: "The highlands are the farthest corner of the starting island, and the line leads right across them.",
    helps: "A Storm Lantern or an approach from the side helps.",
    conclusion: "The frost had a gap where the two of you stood.",
  },
  {
    slug: "ironjaw",
    title: "The Broken Horn’s Boundary",
    track: {
      title: "Track Ironjaw along the far southeast timberline",
      description: "Follow the claw-scrapes along the trees until their owner comes to see you.",
      clue: "Walk the Far Southeast Timberline and look for deep claw-scrapes and scattered bone. Ironjaw will circle you. Do not run.",
      hints: [
        "Fleeing draws it after you.",
        "A scrape tells how fresh it is and which way its owner went.",
      ],
    },
    approach: {
      title: "Hold your ground inside Ironjaw’s boundary",
      description: "Stand still while the circles tighten, until it stops in front of you (stage 2).",
      clue: "Interact with Ironjaw once it has stopped circling.",
    },
    record: {
      id: "record-ironjaw-boundary",
      title: "Record your crossing of the broken horn’s boundary",
      description: "Your knees have their own account of this. The Journal wants yours.",
      choices: [
        ["boundary-marks", "Chart the clawed boundary trees along the timberline", "So that the next one knows where the line is.", "You charted the boundary, tree by tree."],
        ["apex-resolve", "Note how stillness breaks an intimidation circle", "A circle needs somebody who turns round.", "There were four circles, and the last was six paces wide."],
        ["respect-territory", "Nod once and leave the boundary as it stands", "It nodded too. You would swear to it.", "You nodded, and walked out without looking back."],
      ],
    },
    summary: "Follow claw-scrapes along the Far Southeast Timberline, and stand your ground when Ironjaw circles you.",
    story:
      "The trees at the edge of the southeast are scraped to the height of a mast. One horn is broken, and nobody knows who broke it. Ironjaw takes the measure of every stranger in ever smaller circles, and it has respect for very few things. Standing still is one.",
    why: "The timberline is the wildest edge of the island, and now there is a way to visit it.",
    conclusion: "There is a boundary, and you have been on both sides of it.",
  },
  {
    slug: "gloomveil",
    title: "The Pale Witness",
    track: {
      title: "Track Gloomveil into the deep western interior",
      description: "Follow the rubbed boundary stones to the oldest dragon of the island.",
      clue: "Go far into the western interior and look for rubbed boundary stones and pale scale dust. Let Gloomveil see you: come openly and from the front.",
      hints: [
        "Approached from behind, it dissolves into the trees.",
        "The rubs on a stone tell their age, and where the trail leads from it.",
      ],
    },
    approach: {
      title: "Stand openly before the Pale Interior Elder",
      description: "Face it without hiding until it lets you stay (stage 2).",
      clue: "Interact with Gloomveil once it has turned to face you.",
    },
    record: {
      id: "record-gloomveil-witness",
      title: "Record your witness of the deep interior",
      description: "It has seen the island when there was no name for it. Decide what you add.",
      choices: [
        ["elder-stones", "Chart the weathered boundary stones across the western interior", "They are older than any border that one could draw between them.", "You charted the stones, and left the space between them white."],
        ["open-sight", "Note how an elder dragon answers open, unhidden approach", "It had been waiting for somebody to come from the front.", "It watched the whole way, and blinked twice."],
        ["silent-witness", "Leave the western interior unrecorded", "Some things are kept by being told to nobody.", "You wrote the date, and nothing else."],
      ],
    },
    summary: "Follow rubbed boundary stones into the deep western interior, and come to Gloomveil openly, from the front.",
    story:
      "In the middle of the west stand stones that mark a boundary nobody remembers. They are polished on one side, at the height of a dragon’s shoulder. Gloomveil has leaned on them for longer than there have been harbours. It is gone before anybody can creep up on it, and waits for those who come straight across the grass.",
    why: "It is a long walk inland, and the quietest place of the starting island lies at its end.",
    conclusion: "Somebody very old knows your face now.",
  },
];

/**
 * Runs at import, so the table above must already be initialised, while territoryStory and its
 * helpers can stand below because function declarations are hoisted. Rewriting one of them as a
 * const arrow function in its present place would make this statement throw a ReferenceError. The
 * quests keep the order of the table, and QUEST_DEFINITIONS spreads them in that order, so moving
 * an entry moves its quest in that list as well.
 */
export const DRAGON_TERRITORY_QUESTS: readonly QuestDefinition[] = deepFreeze(
  TERRITORY_STORIES.map(territoryStory),
);

/**
 * Merges one table entry with its roster dragon: id, region and source label come from the dragon,
 * the title and the story's own prose from the entry. For siltcoil the title is Currents of the
 * Tarn, while the id is whatever questId the roster gives. The objectives come from
 * territorySteps, and combining the two halves is left to story.
 */
function territoryStory(entry: TerritoryStory): QuestDefinition {
  // Resolved before anything is built, since the rest needs the record. A slug without a dragon
  // throws here, and because the caller runs at module load, the import fails instead of the list
  // coming out one quest short.
  const dragon = dragonBySlug(entry.slug);
  // questId is taken as the roster has it, not derived from the slug. QUESTS_BY_ID is therefore
  // keyed by the roster's value, and a lookup has to use that one.
  const { name, questId } = dragon;
  // The first argument holds the structure, the second the prose. In readinessText a missing helps
  // is replaced by the sentence about equipment: shaleback has none and reads "You can go on foot
  // at level 1. You need no equipment.", while cinderwake ends with its advice on Shorestone. An
  // empty string would not trigger the fallback, so an entry without advice must leave helps out
  // altogether.
  return story(
    {
      id: questId,
      title: entry.title,
      family: "coastal_story",
      regionId: dragon.territory.regionId,
      sourceLabel: `${name} · ${dragon.epithet}`,
      objectives: territorySteps(dragon, entry),
    },
    {
      summary: entry.summary,
      story: entry.story,
      why: entry.why,
      offerText: `Find ${name} in its territory, approach it in the way it asks for, and record what you learned.`,
      readinessText: `You can go on foot at level 1. ${entry.helps ?? "You need no equipment."}`,
      savedProgressText: `Your encounters with ${name} and your reflection are saved for good.`,
      rewardText: `Ordinary exploration progress and ${name}’s lasting recognition. Nothing else is locked behind this story.`,
      conclusionText: entry.conclusion,
    },
  );
}

/**
 * Makes the chain through dependsOn: track-ironjaw depends on nothing, approach-ironjaw on
 * track-ironjaw, and record-ironjaw-boundary on approach-ironjaw. The first two ids are also the
 * keys under which dragonHints files its candidates, so a prefix changed here has to change there
 * as well. Facts credit the first two steps, and the player's choice credits the last.
 */
function territorySteps(dragon: WorldNpcDefinition, entry: TerritoryStory): QuestObjective[] {
  // id and slug have different jobs: id goes into the fact keys and the npcId of the guidance,
  // slug into the step ids. Building the keys from slug would give other strings wherever the two
  // differ.
  const { id, slug, territory } = dragon;
  // For an id of abc the keys are npc.abc.met and npc.abc.stage. The facts module builds
  // DRAGON_NPC_FACT_KEYS through the same function, so the conditions of these steps and the
  // exported keys cannot drift apart in spelling.
  const { met, stage } = npcFactKeys(id);
  // Each part feeds the step of the same name. Only track brings hints, so the guidance of the
  // approach step has no hints property, and record brings no clue, since its step is settled in
  // the journal and its guidance is a fixed sentence.
  const { track, approach, record } = entry;
  // Computed once because three texts carry it: the track description, the track clue and the
  // approach clue. The player therefore reads identical figures in all of them.
  const where = whereabouts(territory);
  // Common to the track and approach steps, which spread it and add their own clueText. Without
  // the const assertion mode would widen to string and lose the literal that tells this kind of
  // guidance from exact and decision. The last step does without it, as a reflection is not tied
  // to a place.
  const ground = { mode: "territory", npcId: id, areaLabel: territory.areaLabel } as const;
  // The approach step asks for a stage of at least 2, so 1 is too low while 2 or 3 is enough; the
  // met fact alone credits just the track step. Each dependsOn repeats the id template of the step
  // before it, and the two have to stay identical, or a step would refer to an id that is not in
  // the list.
  return [
    {
      id: `track-${slug}`,
      title: track.title,
      description: `${track.description} ${where}`,
      dependsOn: [],
      credit: { kind: "fact", scope: "ever", condition: { fact: met } },
      guidance: { ...ground, clueText: `${where} ${track.clue}`, hints: track.hints },
    },
    {
      id: `approach-${slug}`,
      title: approach.title,
      description: approach.description,
      dependsOn: [`track-${slug}`],
      credit: { kind: "fact", scope: "ever", condition: { fact: stage, atLeast: 2 } },
      guidance: { ...ground, clueText: `${where} ${approach.clue}` },
    },
    {
      id: record.id,
      title: record.title,
      description: record.description,
      dependsOn: [`approach-${slug}`],
      credit: { kind: "choice", choices: record.choices.map(choice) },
      guidance: { mode: "decision", text: "Choose your personal reflection in the Quest Journal." },
    },
  ];
}

/** The island is hundreds of times as wide as the part where its dragons live, and has other tarns, falls and headlands. */
function whereabouts({ anchorOffset: { dx, dy } }: NpcTerritory): string {
  // Gives a distance in tiles, rounded to the nearest ten. A span of 437 tiles becomes 43.7, then
  // 44, then 440; one of 45 becomes 4.5, which rounds up and gives 50. Under 5 tiles the result is
  // 0. The sign is dropped before rounding, as the compass word carries it and Math.round treats
  // negative halves differently, taking -4.5 to -4.
  const tiles = (span: number) => Math.round(Math.abs(span) / TILE_SIZE / 10) * 10;
  // The signs choose the words: a negative dy is north, a negative dx is west. Zero fails both
  // tests and falls to south and east, so a dy of 0 reads "south 0". Despite its name, down holds
  // north as well as south.
  const [down, across] = [dy < 0 ? "north" : "south", dx < 0 ? "west" : "east"];
  // With dy at minus 312 tiles and dx at 128 tiles this ends in "north 310, east 130." The figures
  // are worded as distances from the named place, so anchorOffset has to be relative to it. The
  // closing full stop matters, since a clue follows after a single space.
  return `From Radiroziz Evez, in tiles: ${down} ${tiles(dy)}, ${across} ${tiles(dx)}.`;
}

/**
 * Unpacks a row by position into the named fields of a QuestChoice. It is passed straight to map,
 * whose extra index and array arguments are ignored because the function takes a single parameter.
 */
function choice([id, label, description, conclusion]: Choice): QuestChoice {
  // The shorthand makes the variable names the property names, so the order in the parameter
  // pattern decides which string lands where. For the open-sight row, conclusion becomes "It
  // watched the whole way, and blinked twice."
  return { id, label, description, conclusion };
}

/**
 * Narrows a lookup that may be undefined to a definite record, so territoryStory can read its
 * fields without checks. It searches the whole roster, including the first dragon, which the facts
 * module slices off its roaming list.
 */
function dragonBySlug(slug: string): WorldNpcDefinition {
  // A linear search for each table entry, run only while the module loads. If two dragons had the
  // same slug, the first would win.
  const dragon = STARTER_ISLAND_DRAGONS.find((candidate) => candidate.slug === slug);
  // The slug in the message leads to the table entry concerned. Returning undefined instead would
  // make the destructuring in territoryStory fail without telling which entry was at fault.
  if (!dragon) throw new Error(`No dragon is called ${slug}.`);
  return dragon;
}
