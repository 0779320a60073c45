/*
 * Sets a gem into a base item, changes the look of a setting, and takes it apart again. Setting
 * uses up both items and keeps a record of them in `gemSettings`; the record remembers separately
 * whether the base and the gem were bound. `refitGem` and `unsetGem` rely on those two flags when
 * `returned` puts parts back among the maker's goods. A listed setting can be neither refitted nor
 * taken apart.
 */
import {
  GEM_FINISHES,
  GEM_SETTING_MIN_LEVEL,
  type GemSettableItemId,
  gemSettingDisplayName,
  MAX_GEM_SETTINGS,
} from "@brindova/content/gem-settings";
import type { ItemId } from "@brindova/content/items/ids";
import { ok, refuse } from "@brindova/content/result";
import { lacking, type Material, putAway } from "../materials";
import { nameOf, say, UNAVAILABLE } from "../player";
import { type GemLook, type GemSetting, type Maker, type MakerOutcome, useUp, withBound } from "./maker";
import { wearPiece } from "./pieces";

/** Setting gems into lanterns and spyglasses. Both come back whole when a setting is taken apart. */

export interface Lapidary {
  /** Of the setting that is made. */
  id: string;
  /** The structure that houses the bench. */
  stationId: string;
  /** In milliseconds since the epoch. */
  now: number;
}

export function setGem(
  maker: Maker,
  baseItemId: GemSettableItemId,
  look: GemLook,
  { id, stationId, now }: Lapidary,
): MakerOutcome {
  if (maker.charStats.level < GEM_SETTING_MIN_LEVEL) return TOO_LOW;
  if (maker.gemSettings.length >= MAX_GEM_SETTINGS) {
    return refuse(`You have ${MAX_GEM_SETTINGS} gem settings. Take one apart first.`, 3200);
  }
  // A finish may have no gem, in which case `gemId` is null and only the base item is used up.
  const { gemId, gemQty } = GEM_FINISHES[look.finish];
  const used = useUp(maker, [{ itemId: baseItemId, qty: 1 }, ...one(gemId)]);
  if (!used.ok) return lacking(maker, used.missing);
  const { bag, houseStorage, stewardship, bound } = used;
  const baseBuyerBound = bound.has(baseItemId);
  // The null check comes first because a finish without a gem has no id to look up.
  const gemBuyerBound = gemId !== null && bound.has(gemId);
  // The two flags are kept apart so that each part can come back with its own; `buyerBound` is
  // their sum, true if either is. A free spyglass with a bound ruby is bound as a whole, yet
  // yields a free spyglass later.
  const setting: GemSetting = {
    id,
    ownerId: maker.id,
    baseItemId,
    baseBuyerBound,
    ...look,
    gemId,
    gemQty,
    gemBuyerBound,
    buyerBound: baseBuyerBound || gemBuyerBound,
    status: "mounted",
    equipped: false,
    stationId,
    updatedAt: now,
  };
  return ok({
    changes: { bag, houseStorage, stewardship, gemSettings: [...maker.gemSettings, setting] },
    sound: "coin-trade",
    ...say(`Set ${gemSettingDisplayName(setting)}.`, 3200),
  });
}

/** A new look. Another gem takes the old one's place, which goes back to its owner. */
export function refitGem(maker: Maker, settingId: string, look: GemLook, now: number): MakerOutcome {
  const setting = maker.gemSettings.find(({ id }) => id === settingId);
  if (!setting) return UNAVAILABLE;
  if (setting.status === "listed") return LISTED;
  if (maker.charStats.level < GEM_SETTING_MIN_LEVEL) return TOO_LOW;
  const { gemId, gemQty } = GEM_FINISHES[look.finish];
  // A change of cut or motif alone keeps the gem. `useUp` then gets an empty list, and the gem's
  // old bound flag is carried over.
  const replaces = gemId !== setting.gemId;
  const used = useUp(maker, replaces ? one(gemId) : []);
  if (!used.ok) return lacking(maker, used.missing);
  const gemBuyerBound = replaces ? gemId !== null && used.bound.has(gemId) : setting.gemBuyerBound;
  // The new gem is taken out before the old one is put back, so a slot it empties can hold the old
  // one. `returned` gets the setting as it was, because the flags needed are those of the old gem.
  const back = replaces ? returned({ ...maker, ...used }, setting, one(setting.gemId)) : used;
  if (!back) return NO_ROOM;
  const { bag, houseStorage, stewardship } = back;
  // Spreading the old setting first keeps its id, base, station and worn state; only the look, the
  // gem and the time change.
  const refitted = {
    ...setting,
    ...look,
    gemId,
    gemQty,
    gemBuyerBound,
    buyerBound: setting.baseBuyerBound || gemBuyerBound,
    updatedAt: now,
  };
  const gemSettings = maker.gemSettings.map((other) => (other === setting ? refitted : other));
  return ok({
    changes: { bag, houseStorage, stewardship, gemSettings },
    sound: "coin-trade",
    ...say(`Refitted ${gemSettingDisplayName(refitted)}.`, 3200),
  });
}

export function unsetGem(maker: Maker, settingId: string): MakerOutcome {
  const setting = maker.gemSettings.find(({ id }) => id === settingId);
  if (!setting) return UNAVAILABLE;
  if (setting.status === "listed") return LISTED;
  // A worn setting is taken off first, and a refusal there ends the whole call. Its changes are
  // laid over the maker before the parts are put away.
  const off = setting.equipped ? wearPiece(maker, settingId, false) : undefined;
  if (off && !off.ok) return off;
  const plain = [{ itemId: setting.baseItemId, qty: 1 }, ...one(setting.gemId)];
  const back = returned({ ...maker, ...off?.changes }, setting, plain);
  if (!back) return NO_ROOM;
  const { bag, houseStorage, stewardship } = back;
  // Filters the list in `back`, not the one in `maker`, so that changes from taking the setting
  // off are kept.
  const gemSettings = back.gemSettings.filter(({ id }) => id !== settingId);
  const what = plain.map(({ itemId }) => nameOf(itemId)).join(" and ");
  return ok({
    changes: { bag, houseStorage, stewardship, gemSettings },
    sound: "item-pickup",
    ...say(`Recovered ${what}.`, 3000),
  });
}

/**
 * Declared below the functions that use them, which works because they are read only when those
 * functions run.
 */
const TOO_LOW = refuse(`Requires Lv ${GEM_SETTING_MIN_LEVEL} to set gems.`, 2800);
const LISTED = refuse("Take it off the market first.", 2600);
const NO_ROOM = refuse("Make room in your Backpack or House Cabinet first.", 2800);

/**
 * Null becomes an empty list, so callers can spread or pass the result without asking whether
 * there is a gem.
 */
const one = (itemId: ItemId | null): Material[] => (itemId ? [{ itemId, qty: 1 }] : []);

/** What was bound when it went into the setting is bound again. */
function returned(maker: Maker, setting: GemSetting, goods: readonly Material[]): Maker | undefined {
  // If the goods find no room, nothing is returned at all, and the caller refuses with the setting
  // left intact.
  const stored = putAway(maker, goods);
  if (!stored) return undefined;
  let { stewardship } = maker;
  for (const { itemId } of goods) {
    // An id other than the gem's is taken to be the base item. Each entry is a single piece, so
    // one unit is bound again.
    const isBound = itemId === setting.gemId ? setting.gemBuyerBound : setting.baseBuyerBound;
    if (isBound) stewardship = withBound(stewardship, itemId, 1);
  }
  return { ...maker, ...stored, stewardship };
}
