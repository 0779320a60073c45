/*
 * Payloads for crafting, learning, gem setting and creators' appearances, and the views of the
 * pieces and skills that result. Fields shared by several shapes are kept as plain objects and
 * spread, either into two commands or into a buyer's view and the full record. Commands write
 * their fields in snake case and views in camel case, so a piece's look is spelled out once for
 * each side.
 */
import { MODULE_KINDS } from "@brindova/content/cabin";
import { CHART_DEMONSTRATION_IDS } from "@brindova/content/chart-demonstrations";
import { MAX_CONFIGURED_CRAFTS } from "@brindova/content/configured-crafts";
import { CRAFT_ACCOMPLISHMENTS } from "@brindova/content/crafting/expertise";
import { CONFIGURED_FRAME_LIMIT } from "@brindova/content/crafting/joinery";
import { WAYBOARD_DESIGNS, WAYBOARD_SOCKET_SHAPES } from "@brindova/content/crafting/wayboard";
import {
  GEM_CUT_IDS,
  GEM_FINISH_IDS,
  GEM_MOTIF_IDS,
  GEM_SETTABLE_ITEM_IDS,
  MAX_GEM_SETTINGS,
} from "@brindova/content/gem-settings";
import { GEM_IDS } from "@brindova/content/gems";
import { MAX_CRAFT_BATCH } from "@brindova/content/recipes/lookup";
import { SCROLL_MILESTONES } from "@brindova/content/scrolls/types";
import { STUDIO_PERMITTED_TARGETS } from "@brindova/content/studio/targets";
import {
  always,
  closed,
  distinct,
  either,
  flag,
  idsOf,
  list,
  type Of,
  oneOf,
  optional,
  orNull,
  text,
  whole,
} from "../schema";
import {
  CarriedSlotRef,
  ItemIdSchema,
  MachineIdSchema,
  PaintFinish,
  ScrollIdSchema,
  SupplyModeSchema,
  TargetId,
  Time,
  Uuid,
} from "../values";
import { CreatorFinish, UnitPrice } from "./goods";

/** What stations make, what makers learn, and the pieces that keep a maker's choices. */

const JoineryLesson = oneOf(["bowed", "painted"]);
const FrameShape = oneOf(["straight", "bowed"]);
const GemSettableItem = oneOf(GEM_SETTABLE_ITEM_IDS);
const GemFinish = oneOf(GEM_FINISH_IDS);
const GemCut = oneOf(GEM_CUT_IDS);
const GemMotif = oneOf(GEM_MOTIF_IDS);
/**
 * Null stands for a setting without a gem.
 */
const GemOrNone = orNull(oneOf(GEM_IDS));

const station = { structure_id: Uuid, machine_id: MachineIdSchema };

/**
 * Asking for a quote and crafting take the same fields, and crafting only adds the optional
 * `quote_id`. A field added here reaches both, so a quote can describe every choice that the craft
 * will make.
 */
const craftRequest = {
  ...station,
  recipe_id: TargetId,
  batch_qty: optional(whole(1, MAX_CRAFT_BATCH)),
  configuration: optional(closed({ shape: FrameShape, finish: optional(PaintFinish) })),
  /** Parts that a toolkit is made from. */
  fitted_frame_id: optional(Uuid),
  fitted_part_id: optional(Uuid),
};

/**
 * Setting and refitting both send the whole look; to change the cut alone, the finish and motif
 * must be repeated.
 */
const gemLook = { finish: GemFinish, cut: GemCut, motif: GemMotif };

/**
 * "layout" is accepted as a lesson here but is no `JoineryLesson`, so it cannot appear among the
 * lessons in `Joinery`. Its `layout` field is optional even then, and the shape does not ask for
 * it. Where `product_id` may be null it is still required: leaving it out is an error, not a
 * request to remove the appearance.
 */
export const CRAFT_COMMANDS = {
  JOINERY_LEARN: closed({
    structure_id: Uuid,
    lesson: either([JoineryLesson, always("layout")]),
    layout: optional(oneOf(idsOf(WAYBOARD_DESIGNS))),
  }),
  CRAFT_DESIGN: closed({
    structure_id: Uuid,
    practice: oneOf(["masonry", "lightcraft"]),
    part: oneOf(MODULE_KINDS),
  }),
  /** Without a frame, the socket is emptied. */
  WAYBOARD_REFIT: closed({
    structure_id: Uuid,
    frame_id: optional(Uuid),
    socket: optional(oneOf(idsOf(WAYBOARD_SOCKET_SHAPES))),
  }),
  JOINERY_RECOVER: closed({ structure_id: Uuid, frame_id: Uuid }),
  GEM_SET: closed({ structure_id: Uuid, base_item_id: GemSettableItem, ...gemLook }),
  GEM_REFIT: closed({ structure_id: Uuid, setting_id: Uuid, ...gemLook }),
  GEM_UNSET: closed({ structure_id: Uuid, setting_id: Uuid }),
  GEM_EQUIP: closed({ setting_id: Uuid, equipped: flag() }),
  CRAFT_QUOTE: closed(craftRequest),
  CRAFT_ITEM: closed({ ...craftRequest, quote_id: optional(Uuid) }),
  CREATOR_CRAFT: closed({
    ...station,
    blueprint_id: TargetId,
    custom_name: text(1, 48),
    finish_id: CreatorFinish,
    list_on_market: optional(flag()),
    list_price: optional(UnitPrice),
    licensed_product_id: optional(Uuid),
    use_bound: optional(flag()),
  }),
  CONFIGURED_CRAFT_EQUIP: closed({ craft_id: Uuid, equipped: flag() }),
  /** Null takes the appearance off. */
  CONFIGURED_CRAFT_APPEARANCE: closed({ craft_id: Uuid, product_id: orNull(Uuid) }),
  STRUCTURE_APPEARANCE_ATTACH: closed({ structure_id: Uuid, product_id: orNull(Uuid) }),
  CHART_DEMONSTRATION_COMPLETE: closed({
    ...station,
    route_id: oneOf(CHART_DEMONSTRATION_IDS),
    lesson_option: TargetId,
  }),
  SCROLL_LEARN: closed({ slot: CarriedSlotRef }),
  SCROLL_SCRIBE: closed({ ...station, scroll_id: ScrollIdSchema }),
};

/**
 * `lastLearnedAt` can be missing, null or a text, so a reader must handle all three. It is text,
 * unlike the `Time` fields elsewhere.
 */
export const KnowledgeSchema = closed({
  learnedScrollIds: list(ScrollIdSchema, 0, 32),
  milestoneScrollIds: list(oneOf(SCROLL_MILESTONES), 0, 16),
  lastLearnedAt: optional(orNull(text(0, 64))),
});

/**
 * Four separate values, where 0 is the lowest. A toolkit's `cap` takes only the upper two.
 */
export const Rank = oneOf([0, 1, 2, 3]);

/** Kept for good, with the rank that it allows. */
export const Toolkit = closed({ id: Uuid, cap: oneOf([2, 3]) });

/**
 * Read once and used twice: as the permitted values and as the longest list. As the entries must
 * differ, that length is just enough for somebody who has them all.
 */
const accomplishments = idsOf(CRAFT_ACCOMPLISHMENTS);

/**
 * Wrapped once for each technical workshop and spread flat into `Joinery`, so all three crafts
 * report rank and accomplishments under the same names.
 */
const expertise = {
  accomplishments: distinct(oneOf(accomplishments), 0, accomplishments.length),
  rank: Rank,
  toolkit: optional(Toolkit),
};

export const TechnicalWorkshops = closed({ masonry: closed(expertise), lightcraft: closed(expertise) });

/**
 * Two lessons exist and may not repeat, hence the limit of 2; a third lesson needs a higher one.
 */
export const Joinery = closed({
  ...expertise,
  lessons: optional(distinct(JoineryLesson, 0, 2)),
  configuredFrames: optional(
    list(closed({ id: Uuid, shape: FrameShape, finish: optional(PaintFinish) }), 0, CONFIGURED_FRAME_LIMIT),
  ),
});

/**
 * Whatever is added here becomes visible to buyers, because both the buyer's view and the full
 * record spread it. What only the owner should see belongs in `GemSettingSchema`. `gemId` and
 * `gemQty` are not tied together, so an empty setting needs both null and 0.
 */
const gemView = {
  id: Uuid,
  baseItemId: GemSettableItem,
  finish: GemFinish,
  gemId: GemOrNone,
  gemQty: oneOf([0, 1]),
  cut: GemCut,
  motif: GemMotif,
};

/** What a buyer sees of a gem setting. */
export const GemSettingView = closed(gemView);

/**
 * The base and the gem each have their own bound flag beside the one for the whole piece.
 * `listingId` is optional whatever the status, so the schema does not ensure that a listed setting
 * names its listing.
 */
export const GemSettingSchema = closed({
  ...gemView,
  ownerId: Uuid,
  /** Bound goods stay with who bought them. */
  baseBuyerBound: flag(),
  gemBuyerBound: flag(),
  buyerBound: flag(),
  status: oneOf(["mounted", "listed"]),
  equipped: flag(),
  listingId: optional(Uuid),
  stationId: Uuid,
  updatedAt: Time,
});

export const GemSettings = list(GemSettingSchema, 0, MAX_GEM_SETTINGS);

/**
 * Spread into the buyer's view and the full record, like `gemView`. Buyers get the name of the
 * preparing maker, while the maker's id is only in the full record.
 */
const craftView = {
  id: Uuid,
  blueprintId: text(1, 64),
  recipeRevision: whole(1),
  baseItemId: ItemIdSchema,
  customName: text(1, 48),
  finishId: CreatorFinish,
  preparingMakerName: optional(text(1, 32)),
};

/** What a buyer sees of a configured craft. */
export const ConfiguredCraftView = closed(craftView);

const StudioTarget = oneOf(STUDIO_PERMITTED_TARGETS.map(({ id }) => id));
const LicensorName = text(1, 40);

/**
 * `licensorId` may be missing or null at the top level, but inside `licensedAppearance` it must be
 * present, though it may be null. `sourceMode` is either "personal" or one of the supply modes.
 * The ids for a listing, a work order and an installed structure are optional and not tied to
 * `status`.
 */
export const ConfiguredCraftSchema = closed({
  ...craftView,
  preparingMakerId: orNull(Uuid),
  installerId: optional(orNull(Uuid)),
  beneficiaryId: Uuid,
  /** The creator of its appearance. */
  licensorId: optional(orNull(Uuid)),
  licensorName: optional(LicensorName),
  licensedAppearance: optional(
    closed({
      productId: Uuid,
      version: whole(1),
      licensorId: orNull(Uuid),
      licensorName: LicensorName,
      targetId: StudioTarget,
      title: text(1, 64),
    }),
  ),
  buyerBound: flag(),
  sourceMode: either([always("personal"), SupplyModeSchema]),
  status: oneOf(["owned", "listed", "installed"]),
  equipped: flag(),
  listingId: optional(Uuid),
  workOrderId: optional(Uuid),
  installedStructureId: optional(Uuid),
  stationId: Uuid,
  immediateInputs: list(closed({ itemId: ItemIdSchema, qty: whole(1, 500), buyerBound: flag() }), 0, 16),
  updatedAt: Time,
});

/**
 * The cap comes from the content, so the limit on what a player keeps and the longest list on the
 * wire change together.
 */
export const ConfiguredCrafts = list(ConfiguredCraftSchema, 0, MAX_CONFIGURED_CRAFTS);

/** A creator's appearance that the player may put on crafts. */
export const CreatorEntitlementSchema = closed({
  id: Uuid,
  productId: Uuid,
  licensorId: orNull(Uuid),
  licensorName: LicensorName,
  targetId: StudioTarget,
  title: text(1, 64),
  accountWide: always(true),
  grantedAt: Time,
  updatedAt: Time,
});

export type GemSetting = Of<typeof GemSettingSchema>;
export type ConfiguredCraft = Of<typeof ConfiguredCraftSchema>;
export type CreatorEntitlement = Of<typeof CreatorEntitlementSchema>;
