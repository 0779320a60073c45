/*
 * Payloads of the commands for labyrinths, creatures, throws and stories, and the views that show
 * the coastal encounter, the breaker and throws in flight. The commands are spread into
 * `COMMAND_PAYLOADS`, where their keys become command kinds. Critters and strikes come from the
 * encounter schemas, so a labyrinth and the coast describe them alike.
 */
import {
  BREAKER_CONTROL_POINTS,
  BREAKER_MAX_COUNT,
  BREAKER_PHASES,
  BREAKER_VENTS,
} from "@brindova/content/game/breaker";
import { THROW_ABILITY_IDS } from "@brindova/content/throw-abilities";
import { CHALK_SYMBOLS } from "../constants";
import { MazeCritterSchema, Strikes } from "../encounter";
import { always, closed, flag, list, number, type Of, oneOf, optional, orNull, text, whole } from "../schema";
import { LongRevision, PointInWorld, TargetId, Time, Uuid } from "../values";

/** Labyrinths, creatures, throws and stories. */

const Throw = oneOf(THROW_ABILITY_IDS);
/**
 * The nested form of a position, for `from`, `to` and `center`. `RANGED_RELEASE` spreads the same
 * fields flat into its payload instead.
 */
const Point = closed(PointInWorld);

/**
 * A key must be unique across all families, since a later spread silently replaces an earlier one.
 * Optional ids are not tied to the action: "choose" without a `choice_id` passes, as does a throw
 * with both a round and a coastal visit, so the handler has to judge the combination. Commands
 * that take nothing still need an empty object as payload.
 */
export const ADVENTURE_COMMANDS = {
  MAZE_ENTER: closed({ entrance_id: TargetId }),
  /** "nearest" stands for the nearest critter. */
  MAZE_SWAT_CRITTER: closed({ critter_id: TargetId, run_id: Uuid }),
  COASTAL_SWAT: closed({ critter_id: TargetId, visit_id: Uuid }),
  BREAKER_USE: closed({ control: oneOf(BREAKER_CONTROL_POINTS), round_id: Uuid }),
  RANGED_RELEASE: closed({
    action: Throw,
    ...PointInWorld,
    round_id: optional(Uuid),
    coastal_visit_id: optional(Uuid),
  }),
  PREDATOR_REPEL: closed({ predator_id: TargetId }),
  FORAGE_WORLD_PROP: closed({ prop_id: TargetId, prop_kind: TargetId, prop_name: optional(text(0, 64)) }),
  MAZE_INTERACT: closed({ target_id: TargetId }),
  MAZE_PLACE_CHALK: closed({ symbol: oneOf(CHALK_SYMBOLS) }),
  MAZE_DISTRACT_CRITTERS: closed({}),
  MAZE_LEAVE: closed({}),
  QUEST_CLAIM_REWARD: closed({ quest_id: TargetId }),
  QUEST_ACCEPT: closed({ quest_id: TargetId }),
  QUEST_OBSERVE_SHORE: closed({}),
  DRAGON_INTERACT: closed({}),
  NPC_INTERACT: closed({
    npc_id: TargetId,
    action: optional(oneOf(["greet", "observe", "offer", "signal", "calm", "speak"])),
    item_id: optional(TargetId),
  }),
  QUEST_UPDATE: closed({
    quest_id: TargetId,
    expected_revision: LongRevision,
    action: oneOf(["set_aside", "resume", "conclude", "choose"]),
    objective_id: optional(TargetId),
    choice_id: optional(TargetId),
  }),
};

/** A visit to the nibbler by the coast. */
export const CoastalEncounterSchema = closed({
  creature: orNull(MazeCritterSchema),
  visitId: optional(Uuid),
  cooldownUntil: Time,
  strikes: optional(Strikes),
});

/**
 * Shared by the three measures of a coming attack. Both kinds of attack must fill all three, and
 * nothing here requires `inner` to be below `outer`.
 */
const Reach = number(0, 190);

/**
 * Made for one player: `joined`, `yourBrace` and `yourLure` differ between viewers, so one copy
 * cannot be sent to everybody. `needed` starts at 1 while `strikes` may be 0.
 */
export const BreakerSchema = closed({
  id: always("driftline-breaker"),
  phase: oneOf(BREAKER_PHASES),
  beat: whole(0, 2),
  roundId: Uuid,
  /** Players who have gathered. */
  count: whole(0, BREAKER_MAX_COUNT),
  joined: flag(),
  /** Whether somebody holds that brace. */
  west: flag(),
  east: flag(),
  yourBrace: optional(oneOf(["west", "east"])),
  yourLure: flag(),
  /** The end of the phase. */
  dueAt: Time,
  win: flag(),
  beast: Point,
  /** The attack that is coming. */
  tell: optional(
    closed({
      kind: oneOf(["charge", "undertow"]),
      from: Point,
      to: Point,
      width: Reach,
      inner: Reach,
      outer: Reach,
      until: Time,
    }),
  ),
  vent: optional(oneOf(BREAKER_VENTS)),
  strikes: whole(0, 4),
  needed: whole(1, 4),
});

/**
 * Both lists are capped, at 24 flights and 16 patches, so older entries must be dropped before a
 * longer list is sent.
 */
export const RangedSchema = closed({
  cooldownUntil: Time,
  flights: list(closed({ id: Uuid, action: Throw, from: Point, to: Point, at: Time, impact: flag() }), 0, 24),
  /** Patches of salt frost. */
  rime: list(closed({ id: Uuid, at: Time, until: Time, center: Point }), 0, 16),
});

export type CoastalEncounter = Of<typeof CoastalEncounterSchema>;
export type BreakerView = Of<typeof BreakerSchema>;
export type Ranged = Of<typeof RangedSchema>;
