/*
 * Turns the practice snapshot into quest facts and into the step a story shows next. Guidance
 * passes a row of early returns: first the modes that need no position, then a labyrinth or a
 * house around the player, and only then a route on foot to a target. Steps without a route share
 * one shape with no point, while routes go through `stepOnFoot` with a goal, the player's position
 * and a fallback text.
 */
import type { QuestFacts, QuestGuidance } from "@brindova/content/quests/types";
import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { isTideLinePoint } from "@brindova/rules/game/reach";
import type { QuestStepGuidance } from "../../maps/questStep";
import { placeOfCave, shoreToView, stepLabel, stepOnFoot, stepToShore } from "../../quests/journal/steps";
import type { PracticeSnapshot } from "../types";

export const IN_LABYRINTH =
  "Explore the revealed passages, discover the seals, recover the strongbox and leave safely. Your guide keeps hidden passages hidden.";

const approach = (label: string) => `Follow the local dry-land approach to ${label}.`;

/** What the sample knows of a player's deeds. Machines, voyages and other dragons belong to the connected world. */
export function localQuestFacts(snapshot: PracticeSnapshot, observed: boolean): QuestFacts {
  // An absent `mazeClearCount` counts as 0, so the labyrinth is then not cleared.
  const { homeBuilt, mazeClearCount = 0, dragonStage } = snapshot;
  return {
    "shoreline.observed": observed,
    "maker.house_built": homeBuilt || firstComplete(snapshot, "CABIN") !== undefined,
    "maker.workshop_built": firstComplete(snapshot, "WORKSHOP") !== undefined,
    "maker.machine_ready": false,
    "maker.useful_work": false,
    "labyrinth.cleared": mazeClearCount > 0,
    "observatory.prepared": false,
    "observatory.launched": false,
    "observatory.entered": false,
    "observatory.completed": false,
    "dragon.tideglow_met": dragonStage === "met" || dragonStage === "befriended",
    "dragon.tideglow_befriended": dragonStage === "befriended",
  };
}

/**
 * In a house or a labyrinth the answer is false, whatever the coordinates say.
 */
export function isAtTideLine({ cabin, tunnelMaze, position }: PracticeSnapshot): boolean {
  return !cabin && !tunnelMaze && isTideLinePoint(position);
}

/** The next step of a story as the small map tells it, on this coast. */
export function resolveLocalQuestGuidance(
  guidance: QuestGuidance,
  snapshot: PracticeSnapshot,
  cave: SeaCaveEntrance | null,
): QuestStepGuidance {
  const label = stepLabel(guidance);
  const stay = (mode: string, hint: string): QuestStepGuidance => ({
    label,
    hint,
    mode,
    point: null,
    near: false,
  });
  // These modes answer before the labyrinth and house checks, so their own text shows wherever the
  // player is.
  if (guidance.mode === "decision" || guidance.mode === "clue") return stay(guidance.mode, guidance.text);
  if (guidance.mode === "territory") return stay("clue", guidance.clueText);
  if (guidance.mode === "travel") {
    return stay(
      "unavailable",
      "The Observatory voyage begins in connected play, after you prepare your House and Compass. Sign in to continue that journey.",
    );
  }
  // Stands before every route, so that from inside a labyrinth no target yields a point on the
  // map.
  if (snapshot.tunnelMaze) return stay("clue", IN_LABYRINTH);
  if (snapshot.cabin) return stay("unavailable", "Step outside before following this route.");

  const { position } = snapshot;
  const walk = (goal: Readonly<Point> | null | undefined, name: string, fallback: string) =>
    stepOnFoot(goal, position, name, { approach, fallback });
  // A search leads to the shoreline; the modes left by now otherwise carry a `target`.
  const target = guidance.mode === "search" ? "shoreline_observation" : guidance.target;
  switch (target) {
    case "shoreline_observation":
      // Already at the goal: the step points at the player's own position, and no route is sought.
      if (isAtTideLine(snapshot)) {
        return {
          label: "Read the tide line",
          hint: "You are beside the tide line. Open your Journal to record this view.",
          mode: "walk",
          point: { x: position.x, y: position.y },
          near: true,
        };
      }
      return stepToShore(
        walk(
          shoreToView(position, snapshot.structures),
          "Shoreline view",
          "Find a walkable tide line and observe it on foot. The guide does not point across interrupted terrain.",
        ),
      );
    case "starter_dragon":
      return walk(
        snapshot.dragonPosition,
        label,
        "Head inland southwest of Radiroziz Evez into the Coastal Meadow to find Tideglow.",
      );
    case "cave_entrance": {
      // Without a cave the walk gets no goal and a general name, and `caveId` below stays
      // undefined.
      const way = walk(
        cave,
        cave?.name ?? "Public sea-cave",
        "Plan your journey to a public cave mouth first. Its exterior route is shown only when there is a local dry-land approach.",
      );
      return { ...way, place: placeOfCave(cave), caveId: cave?.id };
    }
    case "own_machine":
      return stay(
        "unavailable",
        "The maker journey continues at the public outdoor crafting pavilions in connected play. Sign in to craft and contribute.",
      );
    default: {
      // `homeBuilt` is not asked here, unlike in the facts: a route needs a structure that stands
      // somewhere.
      const house = firstComplete(snapshot, target === "own_house" ? "CABIN" : "WORKSHOP");
      // Structures are placed by tile, so half a tile is added to aim at the middle: tile 3 gives
      // 3.5 * TILE_SIZE. Without a match `centre` is undefined.
      const centre = house && { x: (house.x + 0.5) * TILE_SIZE, y: (house.y + 0.5) * TILE_SIZE };
      return walk(centre, label, "Prepare your own completed workspace through ordinary building.");
    }
  }
}

/**
 * Takes the first match in list order, not the nearest; unfinished structures do not count.
 */
function firstComplete({ structures }: PracticeSnapshot, templateId: "CABIN" | "WORKSHOP") {
  return structures.find((structure) => structure.templateId === templateId && structure.complete);
}
