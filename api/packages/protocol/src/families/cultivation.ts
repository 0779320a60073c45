/*
 * Declares the shapes of the farming and garden-bed commands, and of the cultivation state kept in
 * a player's profile and in a structure. Commands name their fields in snake_case and the state in
 * camelCase, yet both are built from the same small schemas, so `expected_step` has the range of
 * the step in `round`. Permitted lessons, actions and flowers come from the content package, so an
 * id added there is accepted here without an edit. Only shape and range are checked: a well-formed
 * id may still point at nothing.
 */
import {
  CULTIVATION_ACCOMPLISHMENTS,
  CULTIVATION_ACTIONS,
  CULTIVATION_FLOWERS,
  CULTIVATION_HYBRIDS,
  CULTIVATION_LESSONS,
  CULTIVATION_PLACED_LIMIT,
} from "@brindova/content/cultivation";
import { BARN_MAX_BATCH } from "@brindova/content/farming/barn-recipes";
import { closed, distinct, flag, idsOf, list, mapOf, type Of, oneOf, optional, row, whole } from "../schema";
import { CropIdSchema, TargetId, Uuid } from "../values";
import { Rank, Toolkit } from "./craft";

/** Crops on farm plots, flowers and reed in garden beds. */

const Step = whole(0, 4);

/**
 * One shape serves every value of `CULTIVATION_ACTIONS`, which is why all fields but
 * `structure_id` and `action` are optional: the schema does not say which of them a given action
 * needs.
 */
export const CULTIVATION_COMMANDS = {
  FARM_PLANT: closed({ plot_id: Uuid, crop_id: CropIdSchema }),
  FARM_WATER: closed({ plot_id: Uuid }),
  FARM_FERTILIZE: closed({ plot_id: Uuid }),
  FARM_UPGRADE_PLOT: closed({ plot_id: Uuid }),
  FARM_HARVEST: closed({ plot_id: Uuid, to_silo: optional(flag()) }),
  FARM_SHOO_CRITTER: closed({ critter_id: TargetId }),
  BARN_PROCESS: closed({
    recipe_id: TargetId,
    structure_id: optional(Uuid),
    batch_qty: optional(whole(1, BARN_MAX_BATCH)),
  }),
  CULTIVATION: closed({
    structure_id: Uuid,
    action: oneOf(CULTIVATION_ACTIONS),
    choice: optional(TargetId),
    item_id: optional(Uuid),
    /** The second parent of a hybrid. */
    parent_id: optional(Uuid),
    /** The step that the player saw. */
    expected_step: optional(Step),
    batch_qty: optional(whole(1, 20)),
    quote_id: optional(Uuid),
  }),
  LOOKOUT_PLANTER: closed({ structure_id: Uuid, bed_id: Uuid }),
};

const Technique = oneOf(["flowers", "reed"]);
/**
 * Base flowers and hybrids together, for flowers that exist. `patterns` in the profile is built
 * from the base flowers alone, so an id found only among the hybrids fits here but not there.
 */
const FlowerKindSchema = oneOf([...idsOf(CULTIVATION_FLOWERS), ...idsOf(CULTIVATION_HYBRIDS)]);

/** Materials by their names. */
export const MaterialLedger = mapOf(/^[\s\S]{1,48}$/, whole(0, 100_000));

/**
 * Some limits follow the content and some are plain numbers. `lessons` grows with its source list,
 * but `patterns` stops at 3 and the expertise's accomplishments at 5, so a player who holds more
 * after an addition to the content would no longer fit until the number is raised.
 */
export const CultivationProfileSchema = closed({
  lessons: list(oneOf(CULTIVATION_LESSONS), 0, CULTIVATION_LESSONS.length),
  /** The base flowers that the player knows. */
  patterns: list(oneOf(idsOf(CULTIVATION_FLOWERS)), 0, 3),
  accomplishments: mapOf(/^[\s\S]{0,32}$/, Uuid),
  beds: list(closed({ id: Uuid, technique: Technique, inputs: MaterialLedger }), 0, 256),
  flowers: list(closed({ id: Uuid, kind: FlowerKindSchema, parents: optional(row(Uuid, Uuid)) }), 0, 256),
  placedCount: whole(0, CULTIVATION_PLACED_LIMIT),
  expertise: optional(
    closed({
      rank: Rank,
      accomplishments: distinct(oneOf(idsOf(CULTIVATION_ACCOMPLISHMENTS)), 0, 5),
      toolkit: optional(Toolkit),
    }),
  ),
});

/** What grows in a structure. */
export const StructureCultivation = closed({
  grade: optional(oneOf([1, 2, 3])),
  technique: optional(Technique),
  flower: optional(FlowerKindSchema),
  round: optional(closed({ id: Uuid, step: Step })),
  upgrade: optional(closed({ beds: whole(0, 2), lenspanes: whole(0, 1), contributors: whole(0, 3) })),
});

export type CultivationProfile = Of<typeof CultivationProfileSchema>;
