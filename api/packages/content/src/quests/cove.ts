/*
 * Defines four linked stories of one region as plain data and gathers them in one list. `story`
 * takes two objects for each: the first holds ids, objectives, credit and guidance, the second the
 * prose around them. Within a story, `dependsOn` names the ids of objectives that come before.
 * Credit comes from recorded facts or from a choice that the player makes. The first story ends in
 * a choice whose options lead to the other three by quest id, so ids, objectives and wording have
 * to change together.
 */
import { deepFreeze } from "../table";
import { QUEST_FACT_KEYS as FACTS } from "./facts";
import { type QuestChoice, type QuestDefinition, story } from "./types";

/** The stories of the starting cove. */

const REGION = "driftline-cove";

/**
 * The last objective of "light-to-steer-by" takes this list as its credit. Three options carry a
 * `leadQuestId` that has to equal the `id` of a story further down: "maker" leads to
 * "useful-joint", "cave" to "lost-strongbox" and "sky" to "closed-sky". The option's own id is a
 * different thing from the quest's, so renaming a story means changing the lead here and leaving
 * the option's id alone. "keep-note" has no lead, which makes it the answer for somebody who wants
 * to stop there: code that reads these options must cope with an absent lead.
 */
export const BEARING_CHOICES: readonly QuestChoice[] = [
  {
    id: "keep-note",
    label: "Keep a record of this shore",
    description: "Write down what the tide line looked like today, and leave it at that.",
    conclusion: "You kept the first page of your own record of this coast.",
  },
  {
    id: "maker",
    label: "Make something that belongs here",
    description:
      "The light was kept by somebody who built things. A maker’s field note tells how they worked.",
    conclusion: "You decided that the answer to an old light is a new piece of work.",
    leadQuestId: "useful-joint",
  },
  {
    id: "cave",
    label: "Look for the missing record",
    description:
      "The note breaks off. A sea-cave account speaks of a strongbox that holds what was written next.",
    conclusion: "You set your bearing on the caves and the record that was carried into them.",
    leadQuestId: "lost-strongbox",
  },
  {
    id: "sky",
    label: "Understand the old instrument",
    description: "The signal was aimed at something. An instrument survey names the place that answered it.",
    conclusion: "You turned from the shore to the instrument that once watched the sky above it.",
    leadQuestId: "closed-sky",
  },
];

/**
 * Two steps, first a fact and then a choice. The observation is credited with scope "ever", which
 * fits the promise in `savedProgressText` that one made before reading the note is kept. The
 * choice depends on "observe-shore" for a reason that shows in its text: it already tells what was
 * seen, level sand and no light, so without the dependency it would give away the first step. Who
 * put out the light stays open here on purpose of the plot; the conclusions of "lost-strongbox"
 * and "closed-sky" answer it, so the three texts must keep agreeing.
 */
const lightToSteerBy = story(
  {
    id: "light-to-steer-by",
    title: "A light to steer by",
    family: "coastal_story",
    regionId: REGION,
    sourceLabel: "A weathered field note",
    objectives: [
      {
        id: "observe-shore",
        title: "Read the shore for yourself",
        description:
          "The note’s landing should lie at the tide line near your arrival. Stand there, and see whether a light still shines above it.",
        dependsOn: [],
        credit: { kind: "fact", scope: "ever", condition: { fact: FACTS.shorelineObserved } },
        guidance: { mode: "exact", target: "shoreline_observation", label: "Shoreline view" },
      },
      {
        id: "choose-bearing",
        title: "Decide what the observation means to you",
        description:
          "You saw the landing of the note: level sand, calm water, and no light above them. It offers four ways on. Which would you follow?",
        dependsOn: ["observe-shore"],
        credit: { kind: "choice", choices: BEARING_CHOICES },
        guidance: { mode: "decision", text: "Choose a personal conclusion in your Quest Journal." },
      },
    ],
  },
  {
    summary: "Compare an old note about a light above a quiet landing with the shore you stand on.",
    story:
      "The note has been wet more than once. It describes a signal above a quiet landing, steady enough to steer by, and then the ink runs out. The landing could be this one. The surest way to find out is to read the shore yourself.",
    why: "It takes one look at the sea, and it shows where the other stories of this coast begin.",
    offerText: "Make one observation of your own at the tide line, then choose what you would follow.",
    readinessText:
      "You need neither a House nor equipment. Everything is within a walk of the shore where you arrived.",
    savedProgressText: "Your observation is kept, also one that you made before you read the note.",
    rewardText:
      "A permanent field note of your own. Everything that the coast gives stays open to you without this story.",
    conclusionText:
      "The light is gone, and this note does not say who put it out. The page is yours to go on with.",
  },
);

/**
 * The first step looks at the "current" state, and so could be unmet for somebody whose house or
 * machine is no longer there. That is why `usefulWork` stands beside the three building facts in
 * `any`: work once put to use is enough alone. With a House and a workshop but no ready machine,
 * `all` fails, and the step waits for the machine or for `usefulWork`. The second step asks for
 * the same fact with scope "ever", so a player who has it meets both conditions. Level 3, 2 Timber
 * and 1 Reedbinding are written into the prose and do not follow a change of the recipe.
 */
const usefulJoint = story(
  {
    id: "useful-joint",
    title: "The useful joint",
    family: "maker_story",
    regionId: REGION,
    sourceLabel: "A maker’s field note",
    objectives: [
      {
        id: "prepare-workspace",
        title: "Find a real place to make",
        description: "Complete your House, and find a finished public crafting pavilion with its machine.",
        dependsOn: [],
        credit: {
          kind: "fact",
          scope: "current",
          condition: {
            any: [
              { fact: FACTS.usefulWork },
              {
                all: [
                  { fact: FACTS.houseBuilt },
                  { fact: FACTS.workshopBuilt },
                  { fact: FACTS.machineReady },
                ],
              },
            ],
          },
        },
        guidance: { mode: "exact", target: "own_machine", label: "Public crafting pavilion" },
      },
      {
        id: "put-work-to-use",
        title: "Put a fitting to useful work",
        description:
          "Install a fitting in a project of your own, or deliver one to an order that you accepted. The shortest way, from level 3 on: fit a Frame at the Timber Workbench of the Craft Quarter, then choose the Wayboard in Build.",
        dependsOn: ["prepare-workspace"],
        credit: { kind: "fact", scope: "ever", condition: { fact: FACTS.usefulWork } },
        guidance: {
          mode: "clue",
          text: "Choose a fitting and its place: a Frame from the Timber Workbench, say, for a Wayboard by your House.",
          hints: [
            "Craft beside the outdoor pavilion machine that matches the fitting. A Frame takes 2 Timber and 1 Reedbinding, which the same workbench makes.",
            "Install or deliver it at the project or to the customer. Owning a component, or opening a shelf, is no result.",
            "The Journal never spends or delivers materials for you.",
          ],
        },
      },
    ],
  },
  {
    summary: "Make a fitting and put it where it holds something up.",
    story:
      "“A joint on a shelf is a piece of wood,” the maker writes. “It becomes a joint when somebody leans on it.” The rest of the page is a list of things that were made, and beside each of them the name of the place where it still stands.",
    why: "It leads through the whole of a maker’s work once: a place, a machine, a fitting and its use.",
    offerText:
      "Prepare a place to work, and put one fitting to use in your own project or for somebody’s order.",
    readinessText:
      "You need a completed House and any finished public crafting pavilion: walk up to its machine. Work that you have already done counts, and nothing needs to be built again.",
    savedProgressText: "Work that was put to use stays credited, whatever happens to the fitting later.",
    rewardText:
      "The ordinary craft progress, your name as its maker, and what an order pays. There is no second payment and no recipe that others cannot have.",
    conclusionText: "Something stands a little better because you made a part of it.",
  },
);

/**
 * One objective covers the whole run. Seals, vault and escape appear in its description but have
 * no credit of their own, so this story shows no progress between entering the cave and clearing
 * it. `labyrinthCleared` counts with scope "ever", which is what lets a labyrinth cleared before
 * the story count, as `readinessText` says. The guidance goes to "cave_entrance" and no further,
 * in line with the offer's words that the Journal leads as far as the cave's mouth. A target
 * deeper inside would contradict them.
 */
const lostStrongbox = story(
  {
    id: "lost-strongbox",
    title: "The lost strongbox",
    family: "expedition",
    regionId: REGION,
    sourceLabel: "A sea-cave account",
    objectives: [
      {
        id: "recover-account",
        title: "Recover the account and leave safely",
        description:
          "Find the three seals, open the vault, take the strongbox and get out by the way the cave leaves you.",
        dependsOn: [],
        credit: { kind: "fact", scope: "ever", condition: { fact: FACTS.labyrinthCleared } },
        guidance: { mode: "exact", target: "cave_entrance", label: "Public sea-cave" },
      },
    ],
  },
  {
    summary: "Somebody hid a record behind three seals in a sea-cave. Bring it out.",
    story:
      "The account is short: three seals, one vault, and a crew that left faster than it came. What they could not carry is still down there, and so is whatever hurried them along.",
    why: "The caves are the first place on this coast where the way back matters as much as the way in.",
    offerText:
      "Enter a public sea-cave on foot, open its vault, and escape with the strongbox. The Journal leads you as far as the cave’s mouth.",
    readinessText:
      "Walk up to any sea-cave mouth. The run can be played alone, and a labyrinth that you cleared before counts.",
    savedProgressText:
      "A cleared labyrinth is remembered for good. A run that you leave early can be tried again.",
    rewardText:
      "The labyrinth’s own first-clear and later rewards, which you collect with its reward control. The story adds no second bundle.",
    conclusionText:
      "The box held the rest of the light-keeper’s log. Its last line reads: “The Observatory has asked for a dark sky. I put the light out tonight.”",
  },
);

/**
 * Three steps in a chain: arrive, complete, interpret. The first accepts either entering or
 * completing the Observatory, so that a recorded completion is enough even where no entry was
 * recorded. Somebody with `observatoryCompleted` alone meets the conditions of the first two steps
 * and has just the interpretation left. That last step is a choice, which no earlier fact can
 * stand in for. Its two options carry no `leadQuestId`, unlike those of "light-to-steer-by", so
 * the trail of leads ends with this story.
 */
const closedSky = story(
  {
    id: "closed-sky",
    title: "The closed sky",
    family: "expedition",
    regionId: REGION,
    sourceLabel: "An instrument survey note",
    objectives: [
      {
        id: "reach-instrument",
        title: "Reach the Observatory",
        description: "Prepare the voyage, make the passage by skiff, and enter when you are ready.",
        dependsOn: [],
        credit: {
          kind: "fact",
          scope: "ever",
          condition: { any: [{ fact: FACTS.observatoryEntered }, { fact: FACTS.observatoryCompleted }] },
        },
        guidance: { mode: "travel", target: "observatory_route", label: "Observatory voyage" },
      },
      {
        id: "read-instrument",
        title: "Discover what the instrument records",
        description: "Bring the Observatory’s mechanism back to work and see what it shows.",
        dependsOn: ["reach-instrument"],
        credit: { kind: "fact", scope: "ever", condition: { fact: FACTS.observatoryCompleted } },
        guidance: {
          mode: "clue",
          text: "Look closely at the mechanism in the Observatory and at the symbols that it shows.",
          hints: [
            "Use the clue that can be read in the room and the controls of the present stage. Who comes alone finds substitutes for the missing hands.",
            "The Observatory has hints of its own, if you want them.",
            "The Journal never reveals a hidden order, and never agrees for another player.",
          ],
        },
      },
      {
        id: "interpret-reading",
        title: "Leave your interpretation",
        description: "The instrument gives a measurement. What it was for is yours to say.",
        dependsOn: ["read-instrument"],
        credit: {
          kind: "choice",
          choices: [
            {
              id: "measure",
              label: "Preserve the measurement",
              description: "Copy the figures as they stand, for whoever looks up next.",
              conclusion: "You kept the measurement exactly as the instrument gave it.",
            },
            {
              id: "people",
              label: "Remember the work that made it possible",
              description: "Write down the hands that turned the wheels, then and now.",
              conclusion: "You wrote the names first and the figures below them.",
            },
          ],
        },
        guidance: { mode: "decision", text: "Keep your personal interpretation in the Quest Journal." },
      },
    ],
  },
  {
    summary: "Sail to an instrument that stopped watching the sky, and learn what it saw last.",
    story:
      "The survey lists every part of the Observatory as sound and the whole of it as silent. Somebody closed the sky on purpose. The note gives a heading, the state of the passage, and a warning not to go before one is ready.",
    why: "It joins all that a home is good for into one voyage.",
    offerText: "Prepare your home and your Compass, make the passage, and read what the instrument recorded.",
    readinessText:
      "Complete your House, fit its contribution, earn and install the Compass, and find the captain’s skiff. Earlier preparations and completions count. Each traveller chooses Ready and agrees to the passage personally: accepting this story boards nobody.",
    savedProgressText:
      "Reaching the Observatory, completing it and your interpretation are saved one by one.",
    rewardText:
      "The Observatory’s own rewards, once, from the adventure itself. The story pays nothing on top.",
    conclusionText:
      "The last reading is of a star too faint to be seen beside a lit coast. For one night somebody put out the light above the landing. Then the star was measured, and the sky was closed to keep the figure safe. The next entry is yours.",
  },
);

/**
 * The stories themselves are private constants, so a new one reaches other modules by being added
 * here. The list should hold each story that a `leadQuestId` in `BEARING_CHOICES` names: without
 * `closedSky`, for example, the option "sky" would lead to a quest that is not among these. The
 * order is that of the declarations, with the story that leads to the others first. Importers all
 * receive the same objects, not copies, which is why the list is frozen in depth: a change made by
 * one of them would show up for the rest.
 */
export const COVE_QUESTS: readonly QuestDefinition[] = deepFreeze([
  lightToSteerBy,
  usefulJoint,
  lostStrongbox,
  closedSky,
]);
