/*
 * Payloads for pavilion rounds and for cities with their treasury, contracts, projects and
 * academy, and the view of a pavilion with its current round. The puzzle and its mirror variant
 * use the same schemas in the command that starts a round and in the round that is shown, so the
 * two cannot drift apart.
 */
import { CIVIC_PROJECTS } from "@brindova/content/cities";
import {
  PAVILION_MIRROR_VARIANTS,
  PAVILION_PARTICIPANT_LIMIT,
  PAVILION_PUZZLES,
} from "@brindova/content/pavilion";
import { closed, distinct, flag, idsOf, list, type Of, oneOf, optional, row, text, whole } from "../schema";
import { ItemIdSchema, ScrollIdSchema, Uuid } from "../values";
import { fittedPart } from "./interaction";

/** Pavilions and cities. */

const Puzzle = oneOf(PAVILION_PUZZLES);
/**
 * Only the ids of the variants travel; the rest of each entry stays in the content.
 */
const MirrorVariant = oneOf(PAVILION_MIRROR_VARIANTS.map(({ id }) => id));
export const CivicProjectIdSchema = oneOf(idsOf(CIVIC_PROJECTS));
export const CityName = text(2, 40);

const Supply = whole(1, 500);
/**
 * Each material may be left out or be 0, so a contribution of nothing at all also fits the shape.
 * `Supply`, by contrast, starts at 1.
 */
const Gift = optional(whole(0, 500));
/**
 * One schema for both academy commands: a field added here changes archiving and studying alike.
 */
const cityScroll = closed({ city_id: Uuid, scroll_id: ScrollIdSchema });

export const CIVIC_COMMANDS = {
  PAVILION_UPGRADE: closed({ structure_id: Uuid, components: distinct(Uuid, 4, 4) }),
  PAVILION_START: closed({
    structure_id: Uuid,
    activity: Puzzle,
    variant: optional(MirrorVariant),
    cooperative: flag(),
  }),
  PAVILION_MEMBER: closed({ structure_id: Uuid, round_id: Uuid, action: oneOf(["join", "leave", "cancel"]) }),
  CITY_FOUND: closed({ name: CityName }),
  CITY_JOIN: closed({ city_id: Uuid }),
  CITY_TREASURY_DONATE: closed({ city_id: Uuid, coins: whole(1, 50_000) }),
  CITY_CONTRACT_POST: closed({
    city_id: Uuid,
    item_id: ItemIdSchema,
    qty: Supply,
    unit_reward: whole(1, 10_000),
  }),
  CITY_CONTRACT_DELIVER: closed({ city_id: Uuid, contract_id: Uuid, qty: Supply }),
  CITY_PROJECT_CONTRIBUTE: closed({
    city_id: Uuid,
    project_id: CivicProjectIdSchema,
    wood: Gift,
    stone: Gift,
    glass: Gift,
  }),
  CITY_ACADEMY_ARCHIVE_SCROLL: cityScroll,
  CITY_ACADEMY_STUDY: cityScroll,
};

/**
 * `bells` holds at most two different numbers from 1 to 3: [1, 3] fits, [2, 2] and [1, 2, 3] do
 * not. The mirrors have unequal ranges, as the third has only two positions: [2, 0, 1] fits, [0,
 * 0, 2] does not.
 */
const Round = closed({
  id: Uuid,
  activity: Puzzle,
  variant: optional(MirrorVariant),
  phase: oneOf(["active", "complete", "expired"]),
  step: whole(0, 4),
  deadline: whole(0),
  cooperative: flag(),
  joined: flag(),
  canJoin: flag(),
  participants: whole(0, PAVILION_PARTICIPANT_LIMIT),
  /** Rung so far. */
  bells: distinct(whole(1, 3), 0, 2),
  /** How the three mirrors stand. */
  angles: row(whole(0, 2), whole(0, 2), whole(0, 1)),
});

/**
 * `round` is absent when there is none to show; it is never null.
 */
export const PavilionSchema = closed({ tier: oneOf([1, 2]), round: optional(Round) });

export const PavilionComponents = list(closed(fittedPart), 0, 192);

export type Pavilion = Of<typeof PavilionSchema>;
export type PavilionRound = Of<typeof Round>;
