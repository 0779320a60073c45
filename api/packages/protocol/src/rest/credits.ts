/*
 * Sets the shapes for choosing a creator's mark, showing or hiding names, paging through past work
 * and listing credits. The same product id and version pair runs through the mark that is sent,
 * the mark shown and the choices offered.
 */
import { FittedComponentSchema, ProjectBlueprintSchema } from "../families/homeProject";
import {
  always,
  closed,
  flag,
  list,
  matching,
  type Of,
  oneOf,
  optional,
  orNull,
  text,
  whole,
} from "../schema";
import { PaintFinish, Uuid } from "../values";
import { StudioDesignSchema } from "./studio";

/** Who made what, and the creator's mark on it. */

const CreditRole = oneOf(["designer", "maker", "installer", "licensor"]);

const product = { productId: Uuid, version: whole(1, 999_999_999) };

/**
 * The mark may be null, but the field itself is not optional.
 */
export const MarkBody = closed({ mark: orNull(closed(product)) });

/** Whether the player's name is shown on finished work. */
export const CreditPrivacyBody = closed({ showCredits: flag() });

const CraftHistoryEntry = closed({
  key: Uuid,
  occurredAt: whole(0),
  blueprint: ProjectBlueprintSchema,
  kind: oneOf(["prepared", "installed"]),
  itemId: optional(FittedComponentSchema),
  finish: optional(PaintFinish),
  roles: list(CreditRole, 1, 4),
});

/**
 * The cursor is up to 16 digits, a colon and 36 lowercase hex digits or hyphens, enough for a
 * UUID.
 */
export const CraftHistoryPageSchema = closed({
  showCredits: flag(),
  /** Asks for the next older page. */
  before: optional(matching(/^[0-9]{1,16}:[0-9a-f-]{36}$/)),
  work: list(CraftHistoryEntry, 0, 24),
});

const CraftCreditSchema = closed({
  kind: CreditRole,
  name: text(1, 32),
  itemId: optional(FittedComponentSchema),
});

/**
 * canRemoveMark is either true or left out; false does not fit.
 */
export const CraftCreditsResultSchema = closed({
  credits: list(CraftCreditSchema, 0, 384),
  mark: optional(closed({ ...product, design: StudioDesignSchema })),
  markChoices: optional(list(closed({ ...product, title: text(1, 80) }), 0, 50)),
  canRemoveMark: optional(always(true)),
});

export type CraftCredit = Of<typeof CraftCreditSchema>;
export type CraftHistoryPage = Of<typeof CraftHistoryPageSchema>;
export type CraftCreditsResult = Of<typeof CraftCreditsResultSchema>;
