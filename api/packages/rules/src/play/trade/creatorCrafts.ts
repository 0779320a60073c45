/*
 * Makes named, finished pieces from a blueprint and changes the appearance they wear. `makePiece`
 * runs its checks, uses up the inputs, then has `newPiece` build the record and adds the
 * experience. `dressPiece` later swaps or removes an appearance on a stored piece. Both go through
 * `fits` to check an appearance and `dress` to write it, so the appearance and its licensor fields
 * stay in step. Nothing is stored here: the new state is returned as changes.
 */
import {
  type CreatorFinishId,
  configuredCraftDisplayName,
  MAX_CONFIGURED_CRAFTS,
  studioTargetsForItem,
} from "@brindova/content/configured-crafts";
import type { CreatorBlueprint } from "@brindova/content/crafting/blueprints";
import type { ItemId } from "@brindova/content/items/ids";
import { ok, refuse } from "@brindova/content/result";
import { placesToLook } from "../materials";
import { nameOf, say, UNAVAILABLE, withXp } from "../player";
import { craftXp } from "../skills";
import {
  type Appearance,
  type ConfiguredCraft,
  type Maker,
  type MakerChanges,
  type MakerOutcome,
  notOwn,
  useUp,
} from "./maker";

/** Pieces that keep the name, the finish and the maker that they were made with. */

export interface PieceWish {
  blueprint: CreatorBlueprint;
  /**
   * As typed; `makePiece` tidies it before checking or storing it.
   */
  customName: string;
  finishId: CreatorFinishId;
  /** Of the maker's own; only for what is not sold at once. */
  appearance?: Appearance;
  /**
   * When true, an appearance is refused, and so are inputs that are bound to the maker.
   */
  forSale: boolean;
}

export interface Workplace {
  /** Of the piece that is made. */
  id: string;
  /** The structure that houses the machine. */
  stationId: string;
  /**
   * Raises the experience through `craftXp`; it has no part in whether the piece can be made.
   */
  stationTier?: number;
  /** In milliseconds since the epoch. */
  now: number;
}

/** Counts the revisions of all blueprints together. */
export const BLUEPRINT_REVISION = 1;

/** Blanks at the ends go, and those inside become single. */
export const tidyName = (typed: string): string => typed.replace(/\s+/g, " ").trim();

export function makePiece(maker: Maker, wish: PieceWish, place: Workplace): MakerOutcome {
  const { blueprint, finishId, appearance, forSale } = wish;
  const { minLevel, baseItemId, xpReward, inputs } = blueprint;
  // Tidying comes before the length check, so a name of blanks alone becomes empty and is refused,
  // and "  Sea   Lamp " counts as the 8 characters of "Sea Lamp".
  const customName = tidyName(wish.customName);
  if (customName.length < 1 || customName.length > 48)
    return refuse("Enter a valid name (1–48 chars).", 2800);
  if (maker.charStats.level < minLevel)
    return refuse(`Requires Lv ${minLevel} to craft ${customName}.`, 3000);
  if (maker.configuredCrafts.length >= MAX_CONFIGURED_CRAFTS) {
    return refuse(`You have ${MAX_CONFIGURED_CRAFTS} crafted pieces. Sell one first.`, 3200);
  }
  if (appearance && (forSale || !fits(appearance, baseItemId))) {
    return refuse("That appearance can't be put on this piece.", 2800);
  }
  // Runs after the cheaper checks and gives back the bag, cabinet and stewardship as they are
  // without the inputs. `bound` holds the ids of inputs that drew on bound units.
  const used = useUp(maker, inputs);
  if (!used.ok) {
    const { itemId, qty } = used.missing;
    return refuse(
      `Need ${qty}× ${nameOf(itemId)} in your ${placesToLook(maker)} to craft ${customName}.`,
      3000,
    );
  }
  const { bag, houseStorage, stewardship, bound } = used;
  // Bound materials may go into a piece to keep, which then becomes bound itself, but not into one
  // for sale. The used-up state is simply not returned, so the refusal costs nothing.
  if (forSale && bound.size > 0) return notOwn(bound);
  // One bound input binds the whole piece, while `immediateInputs` still records which of them it
  // was.
  const piece = newPiece(wish, place, {
    customName,
    finishId,
    preparingMakerId: maker.id,
    preparingMakerName: maker.name,
    beneficiaryId: maker.id,
    buyerBound: bound.size > 0,
    sourceMode: "personal",
    immediateInputs: inputs.map(({ itemId, qty }) => ({
      itemId: itemId as ItemId,
      qty,
      buyerBound: bound.has(itemId),
    })),
  });
  // Computed once so that the amount added and the amount shown agree. A reward of 20 with a
  // pavilion bonus of 0.1 and the other multipliers at 1 gives 22.
  const xp = craftXp(maker, xpReward, place.stationTier);
  const changes: MakerChanges = {
    bag,
    houseStorage,
    stewardship,
    charStats: withXp(maker, bag, xp).stats,
    configuredCrafts: [...maker.configuredCrafts, piece],
  };
  return ok({
    changes,
    sound: "coin-trade",
    ...say(`Crafted ${configuredCraftDisplayName(piece)}! (+${xp} XP)`, 3600),
  });
}

/**
 * What a caller has to supply about who made the piece and from what. The omitted fields are those
 * that `newPiece` fills in itself.
 */
type Provenance = Omit<
  ConfiguredCraft,
  "id" | "blueprintId" | "recipeRevision" | "baseItemId" | "stationId" | "updatedAt" | "status" | "equipped"
>;

export function newPiece(
  { blueprint, appearance }: Pick<PieceWish, "blueprint" | "appearance">,
  { id, stationId, now }: Workplace,
  provenance: Provenance,
): ConfiguredCraft {
  // The appearance is spread last, so its licensor fields win over any in the provenance; without
  // an appearance, `dress` adds nothing.
  return {
    id,
    blueprintId: blueprint.id,
    recipeRevision: BLUEPRINT_REVISION,
    baseItemId: blueprint.baseItemId as ItemId,
    stationId,
    updatedAt: now,
    status: "owned",
    equipped: false,
    ...provenance,
    ...dress(appearance),
  };
}

/** Puts one of the maker's appearances on a piece, or takes it off. */
export function dressPiece(
  maker: Maker,
  craftId: string,
  appearance: Appearance | null,
  now: number,
): MakerOutcome {
  const craft = maker.configuredCrafts.find(({ id }) => id === craftId);
  if (!craft) return UNAVAILABLE;
  if (craft.status === "listed") return refuse("Take it off the market first.", 2600);
  if (appearance && !fits(appearance, craft.baseItemId)) {
    return refuse("That appearance can't be put on this piece.", 2800);
  }
  // The old appearance and licensor fields are dropped first. `dress(null)` returns an empty
  // object, so without this step taking an appearance off would leave the old one in place.
  const { licensedAppearance, licensorId, licensorName, ...plain } = craft;
  const dressed = { ...plain, ...dress(appearance), updatedAt: now };
  // Compares by identity, which works because `craft` was found in this same array.
  const configuredCrafts = maker.configuredCrafts.map((other) => (other === craft ? dressed : other));
  const name = configuredCraftDisplayName(craft);
  return ok({
    changes: { configuredCrafts },
    ...say(appearance ? `${name} now wears ${appearance.title}.` : `${name} shows its own finish.`, 3000),
  });
}

/**
 * Copies the licensor to the top level of the piece as well; code that removes an appearance must
 * remove all three fields.
 */
function dress(appearance: Appearance | null | undefined) {
  if (!appearance) return {};
  const { licensorId, licensorName } = appearance;
  return { licensedAppearance: appearance, licensorId, licensorName };
}

function fits({ targetId }: Appearance, baseItemId: string): boolean {
  return studioTargetsForItem(baseItemId).some((target) => target === targetId);
}
