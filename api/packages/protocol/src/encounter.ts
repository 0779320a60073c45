/*
 * Schemas for the state of expeditions, tunnel labyrinths and the creatures of the open world,
 * with the TypeScript types at the end derived from them, so a changed field changes the check and
 * the type together. Field groups such as `fixture`, `cell` and `Place` are spread into larger
 * shapes, and small schemas such as `Bay` are nested in lists. The schemas bound each field by
 * itself; relations between fields, such as `hp` against `maxHp`, are not expressed and have to
 * hold before a value is sent. `MazeCritterSchema` and `Strikes` also serve the coastal encounter
 * in the adventure family.
 */
import { PREDATOR_MODELS } from "@brindova/content/predators";
import { RepairSchema, StoneSupportSchema, TideFlowSchema } from "./families/interaction";
import {
  closed,
  distinct,
  flag,
  list,
  matching,
  number,
  type Of,
  oneOf,
  optional,
  orNull,
  row,
  text,
  whole,
} from "./schema";
import { AffinitySchema, Digest, Passage, Place, TargetId, Time, Uuid } from "./values";

/** Expeditions, tunnel labyrinths, and the creatures of the open world. */

/** Worked by one player at a time. */
const fixture = {
  operated: flag(),
  revision: whole(0),
  operator: orNull(Uuid),
  leaseUntil: Time,
  holdAt: Time,
  latchUntil: Time,
  bypassAt: Time,
};

/**
 * Spreads `fixture`, so every bay carries its own operator, lease and revision, independent of the
 * other bays and of the finale. `order` goes up to 5 while an encounter has at most four bays, so
 * it cannot serve as a position in `bays`.
 */
const Bay = closed({
  ...fixture,
  braces: row(flag(), flag()),
  revealed: flag(),
  order: whole(0, 5),
  ordered: flag(),
  carrier: orNull(Uuid),
  fitted: flag(),
});

/**
 * An encounter must carry an effect, so a quiet one is sent with the kind "none" instead of being
 * left out. `bay` and `creature` run from -1 to 4, wider than the lists they sit beside: four bays
 * end at position 3 and three creatures at position 2. Check the number before indexing with it.
 */
const EncounterEffectSchema = closed({
  /** Rises with each effect. */
  serial: whole(0),
  at: Time,
  bay: whole(-1, 4),
  creature: optional(whole(-1, 4)),
  kind: oneOf([
    "none",
    "failure",
    "beat",
    "success",
    "miss",
    "checkpoint",
    "rescued",
    "crossing",
    "reveal",
    "planted",
    "fall_recover",
  ]),
  reason: text(0, 160),
});

/**
 * `index` covers 0 to 2 because `creatures`, when present, has exactly three entries. It borrows
 * only the operator and lease from the idea of a fixture and has no revision of its own.
 */
const ShoalCreature = closed({
  index: whole(0, 2),
  socketId: TargetId,
  state: oneOf(["hidden", "spotted", "guiding", "rescued"]),
  checkpoint: whole(0, 4),
  operator: orNull(Uuid),
  leaseUntil: Time,
});

/**
 * `index` goes to 3 to suit the largest list of four vessels. `carrier`, `planted` and `bedId` are
 * separate fields, so whoever changes one must keep the other two in step.
 */
const Vessel = closed({
  index: whole(0, 3),
  carrier: orNull(Uuid),
  planted: flag(),
  bedId: orNull(TargetId),
});

/**
 * One shape serves several kinds of expedition: what only some of them have is optional, while
 * `bays` is required and may be empty. An optional list still keeps its lower bound, so
 * `creatures` is either absent or three long, and an empty list fails. `contentVersion` is a
 * choice of two values, not a range: 2 and 3 are refused.
 */
export const EncounterSchema = closed({
  kind: optional(Passage),
  id: Uuid,
  /** The variant of its layout. */
  seed: whole(0, 2),
  stage: whole(0, 3),
  contentVersion: oneOf([1, 4]),
  fixtureDigest: Digest,
  /** How many came. */
  band: oneOf(["solo", "small", "medium", "large"]),
  bays: list(Bay, 0, 4),
  finale: closed(fixture),
  effect: EncounterEffectSchema,
  /** Those that are lit. */
  relays: distinct(AffinitySchema, 0, 3),
  closed: flag(),
  spottedSockets: optional(list(TargetId, 0, 12)),
  creatures: optional(list(ShoalCreature, 3, 3)),
  crossings: optional(list(closed({ id: TargetId, grown: flag() }), 3, 6)),
  revealedBeds: optional(list(TargetId, 0, 8)),
  vessels: optional(list(Vessel, 2, 4)),
  bloomAnchored: optional(flag()),
  repair: optional(RepairSchema),
  tideFlow: optional(TideFlowSchema),
  stoneSupport: optional(StoneSupportSchema),
});

/**
 * Bounded by the largest labyrinth, not by the one at hand: in a labyrinth 15 cells wide, a `gx`
 * of 20 still passes.
 */
const cell = { gx: whole(0, 35), gy: whole(0, 35) };

/**
 * `maxHp` starts at 1, so a share of health never divides by zero, while `hp` may be 0. The two
 * are bounded separately: 12 of 10 would pass.
 */
export const MazeCritterSchema = closed({
  id: TargetId,
  species: oneOf(["TUNNEL_NIBBLER", "CAVE_MITE", "ROOT_MOLE", "PACK_SQUEAKER"]),
  ...Place,
  hp: whole(0, 20),
  maxHp: whole(1, 20),
  state: oneOf(["patrol", "alert", "windup", "lunge", "flee"]),
  windupUntil: optional(Time),
});

/**
 * Carries `hp` and `maxHp` itself, so a strike can be read without finding its target among the
 * critters. Damage starts at 1, which leaves no way to report a blow that did nothing as a strike.
 */
const StrikeSchema = closed({
  id: Uuid,
  actorId: Uuid,
  targetId: TargetId,
  ...Place,
  at: Time,
  damage: whole(1, 20),
  hp: whole(0, 20),
  maxHp: whole(1, 20),
  interrupted: flag(),
  defeated: flag(),
});

/** The latest. */
export const Strikes = list(StrikeSchema, 0, 12);

/** One way through a tunnel labyrinth. */
export const TunnelMazeSchema = closed({
  runId: Uuid,
  entranceId: TargetId,
  entranceName: text(1, 64),
  tier: oneOf(["TIER_1", "TIER_2", "TIER_3"]),
  /** In cells. */
  width: whole(15, 35),
  height: whole(15, 35),
  /** Of the player, counted from the labyrinth's corner. */
  ...Place,
  entranceCell: closed(cell),
  seals: list(closed({ sealId: oneOf(["SUN", "TIDE", "GALE"]), ...cell, pulled: flag() }), 0, 6),
  vault: closed({ ...cell, unlocked: flag(), claimed: flag() }),
  sluicesOpened: list(TargetId, 0, 8),
  seamOpened: flag(),
  escapeTriggered: flag(),
  /** The revision of `cellMask`. */
  fogRev: whole(0),
  /** What has been explored, as `encodeCellMask` writes it. */
  cellMask: text(0, 2048),
  chalkMarks: list(closed({ ...cell, symbol: text(1, 4), ownerId: Uuid }), 0, 64),
  critters: list(MazeCritterSchema, 0, 32),
  distractCooldownUntil: Time,
  swatCooldownUntil: Time,
  invulnUntil: Time,
  partyCount: whole(1, 16),
  strikes: optional(Strikes),
  notice: optional(text(0, 160)),
});

const QuestKey = text(1, 64);

/**
 * `sealsTotal` starts at 1, so progress such as 2 of 6 can be divided without a check for zero.
 * The limit of 6 is the same as that of `seals` in the labyrinth, and the two should be raised
 * together. The lists of quest ids are capped, so a longer history must be cut before it is sent.
 */
export const MazeQuestsSchema = closed({
  activeQuests: list(
    closed({
      questId: QuestKey,
      title: text(1, 80),
      step: oneOf(["DELVE", "ESCAPE", "CLAIM", "DONE"]),
      sealsPulled: whole(0, 6),
      sealsTotal: whole(1, 6),
      vaultClaimed: flag(),
      claimable: flag(),
    }),
    0,
    16,
  ),
  completedQuestIds: list(QuestKey, 0, 32),
  claimableRewardQuestIds: list(QuestKey, 0, 16),
  mazeClearCount: whole(0),
  recentFingerprintsCount: whole(0, 64),
});

/**
 * Anchored at both ends, so the whole id must consist of 1 to 54 ASCII letters, digits,
 * underscores, colons or hyphens. "reed:otter-2" passes; an empty id or one with a space or a dot
 * does not.
 */
const CreatureId = matching(/^[A-Za-z0-9_:-]{1,54}$/);
/**
 * In radians, from minus half a turn to half a turn. The bound lies just above pi, about 3.1416,
 * so a half turn rounded to 3.142 still fits. An angle counted from 0 to a full turn must be
 * wrapped first: 4.71 becomes about -1.57.
 */
const Heading = number(-3.15, 3.15);

/** A dragon, a person or a beast with a name and a character. */
export const WorldNpcSchema = closed({
  id: CreatureId,
  slug: CreatureId,
  kind: oneOf(["dragon", "human", "beast"]),
  name: text(1, 48),
  epithet: text(1, 64),
  ...Place,
  perchX: Place.x,
  perchY: Place.y,
  altitudeM: number(-32, 512),
  yawRad: Heading,
  state: oneOf([
    "roam_ground",
    "roam_flight",
    "perch_survey",
    "stalk_concealed",
    "bask_rest",
    "alert_inspect",
    "intimidate_circle",
    "warn_strike",
    "reposition",
    "interact_engaged",
    "celebrate_depart",
  ]),
  bondStage: whole(0, 16),
  maxBondStage: whole(1, 16),
  celebrateSeq: whole(0, 1_000_000),
  approachMet: flag(),
  label: optional(text(1, 96)),
});

/** A trace that a creature has left. */
export const NpcSpoorSchema = closed({
  id: TargetId,
  npcId: CreatureId,
  kind: oneOf([
    "salt_perch_stones",
    "scorched_roost_talons",
    "wet_bank_drag",
    "canopy_trunk_gouges",
    "crushed_scree_furrows",
    "headland_wind_feathers",
    "smoldering_char_ring",
    "rime_dusted_needles",
    "timberline_claw_scrapes",
    "weathered_boundary_stone",
  ]),
  label: text(1, 96),
  ...Place,
  headingRad: Heading,
  createdAt: Time,
  expiresAt: Time,
});

/**
 * `model` must be one of the models listed in the content, while `species` is free text, so a new
 * species needs no change here but a new model must be added to that list.
 */
export const WorldPredatorSchema = closed({
  id: TargetId,
  species: text(1, 40),
  tier: oneOf(["young", "adult", "alpha", "colossal"]),
  name: text(1, 80),
  model: oneOf(PREDATOR_MODELS),
  ...Place,
  scale: number(0.2, 4),
  resolve: whole(0, 50),
  maxResolve: whole(1, 50),
  speedMps: number(1, 12),
  aggroM: number(4, 60),
  retreatedUntilMs: Time,
});

export type Encounter = Of<typeof EncounterSchema>;
/**
 * `Bay` itself is not exported; this type is how other modules name its shape. The same holds for
 * the effect and the strike below.
 */
export type EncounterBay = Of<typeof Bay>;
export type EncounterEffect = Of<typeof EncounterEffectSchema>;
export type TunnelMazeView = Of<typeof TunnelMazeSchema>;
export type MazeCritter = Of<typeof MazeCritterSchema>;
export type Strike = Of<typeof StrikeSchema>;
export type MazeQuests = Of<typeof MazeQuestsSchema>;
export type WorldNpc = Of<typeof WorldNpcSchema>;
export type NpcSpoor = Of<typeof NpcSpoorSchema>;
export type WorldPredator = Of<typeof WorldPredatorSchema>;
