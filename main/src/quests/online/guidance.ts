/*
 * Turns the current step of a story into a label, a hint, a mode and, where one can be given, a
 * point for the small map. The checks run from general to particular: steps that are only words, a
 * world that is not open, voyages, and last the target of the step. Two closures made for the
 * call, `say` for plain words and `walk` for goals on foot, carry the label and the player's
 * position, and are handed on to `voyage`. Nothing is kept between calls, so the answer depends on
 * the arguments and the content tables alone.
 */
import {
  hasMachines,
  machineWorldPosition,
  type PlacedTemplate,
  primaryMachineOf,
} from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import type { QuestGuidance } from "@brindova/content/quests/types";
import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { isTideLinePoint } from "@brindova/rules/game/reach";
import { planeDistance } from "@brindova/rules/game/tiles";
import { siteCenter } from "@brindova/rules/play/sites";
import { NO_WAY_ASHORE } from "@brindova/rules/play/wayToBoat";
import type { QuestStepGuidance } from "../../maps/questStep";
import { builtStructures } from "../../scene/buildings/own";
import { starterDragonAt } from "../../scene/starterDragon";
import { isInOpenWorld, isOutdoors } from "../../scene/whereabouts";
import { placeOfCave, shoreToView, stepLabel, stepOnFoot, stepToShore } from "../journal/steps";

const approach = (label: string) => `Follow the local land approach to ${label}.`;
/**
 * Up to and including this distance the anchorage counts as near. With the anchorage 120 east and
 * 160 south of the player the distance is 200, so it is not near yet.
 */
const NEAR_ANCHORAGE = 192;

/**
 * The next step of a story as the small map tells it. It points only where one can walk in a straight line, or sail;
 * everywhere else it gives words.
 */
export function resolveQuestStepGuidance(
  guidance: QuestGuidance,
  player: Readonly<Point>,
  game: GameState,
  cave: SeaCaveEntrance | null,
): QuestStepGuidance {
  const label = stepLabel(guidance);
  // An answer in words alone: without a point the map has no goal to show, and `near` stays false.
  const say = (mode: string, hint: string): QuestStepGuidance => ({
    label,
    hint,
    mode,
    point: null,
    near: false,
  });
  // Indoors `walk` withholds every goal, so no bearing is drawn from a position inside a building
  // to a place outdoors.
  const isAway = !isOutdoors(game);
  const walk = (goal: Readonly<Point> | null | undefined, name: string, fallback: string) =>
    stepOnFoot(isAway ? null : goal, player, name, { approach, fallback });

  // These steps are answered before the open world is looked at, so a decision or clue is still
  // told to a player who has no way ashore.
  if (guidance.mode === "decision" || guidance.mode === "clue") return say(guidance.mode, guidance.text);
  if (guidance.mode === "territory") return say("clue", guidance.clueText);
  // Only an explicit false stops here; a game state that leaves the field undefined goes on to the
  // targets.
  if (game.you.openWorld === false) return say("unavailable", NO_WAY_ASHORE);
  if (guidance.mode === "travel") return voyage(player, game, say, walk);

  // A search step names no target of its own and is handled as a look at the shoreline.
  const target = guidance.mode === "search" ? "shoreline_observation" : guidance.target;
  switch (target) {
    case "shoreline_observation":
      // A player who already stands on the tide line gets their own position as the point, so no
      // other stretch of shore is sought.
      if (!isAway && isTideLinePoint(player)) {
        return {
          label: "Read the tide line",
          hint: "You are beside the tide line. Open the Journal to record your observation.",
          mode: "walk",
          point: { x: player.x, y: player.y },
          near: true,
        };
      }
      return stepToShore(
        walk(
          shoreToView(player, game.worldStructures),
          "Shoreline view",
          "Find a walkable tide line nearby and observe it on foot. No bearing is shown across interrupted terrain.",
        ),
      );
    case "starter_dragon":
      return walk(
        starterDragonAt(game, game.now),
        label,
        "Head inland southwest of Radiroziz Evez into the Coastal Meadow to find Tideglow.",
      );
    case "cave_entrance": {
      // Inside the labyrinth this comes before the entrance is considered, so no bearing to the
      // mouth of the cave is given there.
      if (game.tunnelMaze) {
        return say(
          "clue",
          "Explore the revealed passages, discover three seals, recover the strongbox and leave safely. Hidden passages stay hidden.",
        );
      }
      // `cave` may be null: the goal is then missing too, and a general name stands in for that of
      // the cave.
      const way = walk(
        cave,
        cave?.name ?? "Public sea-cave",
        "The public sea-cave is marked in your Journal’s route notes. Plan travel to its region first; approach its actual mouth on foot.",
      );
      // The place and the cave's id are added only in the open world; elsewhere the step is
      // returned just as `walk` made it.
      return isInOpenWorld(game) ? { ...way, place: placeOfCave(cave), caveId: cave?.id } : way;
    }
    case "own_house":
      return walk(ownHome(game), label, "Build or find your own completed House through ordinary play.");
    // A target without a case of its own ends here, so a newly added one leads to a crafting place
    // until it gets its own case.
    default:
      return walk(
        craftingPlace(game, player),
        label,
        "Walk up to any public outdoor crafting pavilion (such as Driftline Craft Quarter) and stand beside its machine to craft.",
      );
  }
}

type Say = (mode: string, hint: string) => QuestStepGuidance;
type Walk = (goal: Readonly<Point> | null | undefined, name: string, fallback: string) => QuestStepGuidance;

/**
 * The stages of a voyage, the furthest first: in an encounter, aboard the skiff, a launch to walk
 * to, and last the preparations. The order matters, since a player in an encounter is told about
 * its clues even if a skiff or a launch is present as well.
 */
function voyage(player: Readonly<Point>, game: GameState, say: Say, walk: Walk): QuestStepGuidance {
  const { you, encounter } = game;
  if (encounter) return say("clue", "Use the Observatory’s disclosed apparatus and room clues.");
  if (you.skiff) {
    const { x, y } = you.skiff.anchorage;
    return {
      label: "Observatory anchorage",
      hint: "Steer through this local passage to the marked anchorage. Each traveler chooses their own Ready and transfer.",
      mode: "sea",
      point: { x, y },
      near: Math.hypot(x - player.x, y - player.y) <= NEAR_ANCHORAGE,
    };
  }
  // The launch alone decides here; the preparations are not looked at once there is one to walk
  // to.
  const launch = launchOf(game);
  if (launch) {
    const way = walk(
      launch,
      "Captain’s skiff",
      "Reach the captain’s launch on foot. The map can help plan the approach; the Journal never boards or readies anyone.",
    );
    return isInOpenWorld(game) ? { ...way, place: { x: launch.x, y: launch.y } } : way;
  }
  // All three are needed for the first hint. They change only the words, as the mode is
  // "unavailable" either way.
  const isPrepared = you.homeBuilt && you.tutorial.complete && you.assembly;
  return say(
    "unavailable",
    isPrepared
      ? "Find the current captain’s launch. Its confirmed location will supply a guide when available; use the map to plan your approach."
      : "Prepare your completed House, mounted contribution and earned installed Compass through ordinary play. Your existing preparation counts.",
  );
}

/** Where the player's boat lies, once they have one. */
export const launchOf = ({ targets }: GameState): GameTarget | undefined =>
  targets.find(({ id, action }) => id === "coastal-skiff" || action === "BOARD_SKIFF");

/**
 * The first built structure marked as home, or undefined if there is none; `walk` accepts a
 * missing goal.
 */
function ownHome(game: GameState): Point | undefined {
  const home = builtStructures(game).find(({ isHome }) => isHome);
  return home && siteCenter(home);
}

/** The nearest workshop, or else the nearest place with machines. Where none is in sight, it is in the Craft Quarter. */
function craftingPlace({ worldStructures = [] }: GameState, player: Readonly<Point>): Point | undefined {
  const distance = (place: PlacedTemplate) => planeDistance(siteCenter(place), player);
  // A structure without the `complete` flag counts as finished; only an explicit false leaves it
  // out.
  const inSight = worldStructures.filter(
    ({ templateId, complete }) => complete !== false && hasMachines(templateId),
  );
  // The spread makes a copy, because `sort` works in place and would otherwise reorder the game
  // state's filtered list or, worse, the shared Craft Quarter table.
  const places = [...(inSight.length > 0 ? inSight : CRAFT_QUARTER_BUILDINGS)].sort(
    (a, b) => distance(a) - distance(b),
  );
  // With the nearest first, `find` yields the nearest workshop. It wins over any other kind of
  // place: a workshop 300 away is chosen before another machine place 100 away.
  const place = places.find(({ templateId }) => templateId === "WORKSHOP") ?? places[0];
  if (!place) return undefined;
  // The way leads to the machine itself, and to the middle of the site only if the template has no
  // primary machine.
  const machine = primaryMachineOf(place.templateId);
  return machine ? machineWorldPosition(place, machine) : siteCenter(place);
}
