/*
 * Builds a work order from a wish: who supplies the inputs, a recipe or a blueprint, and the
 * batches or the name and finish. On each render pieceOf turns the wish into the item, its units,
 * its inputs and a price band, so none of these are kept in state and they can't fall out of step
 * with it. Only the wish and the typed reward are state. A change that can move the band has to
 * look at the reward too, which is what choose and setBatches do.
 */
import { CREATOR_FINISH_IDS, CREATOR_FINISHES } from "@brindova/content/configured-crafts";
import { CREATOR_BLUEPRINTS } from "@brindova/content/crafting/blueprints";
import { CRAFT_RECIPES, MAX_CRAFT_BATCH } from "@brindova/content/recipes/lookup";
import { configuredCraftPriceBand, type SupplyMode } from "@brindova/content/stewardship";
import { useId, useState } from "react";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { NumberDraft } from "../../ui/NumberDraft";
import { recipeName } from "../crafting/recipeWords";
import { boughtAmong, hasEnough } from "../crafting/workplace";
import { type MarketActions, useGoods } from "../goods";
import { LONGEST_NAME, plainName } from "../pieces/wish";

interface WorkOrderFormProps {
  coins: number;
  pending?: boolean;
  onPost: NonNullable<MarketActions["onPostWorkOrder"]>;
}

/**
 * The recipe and the blueprint are both kept, and kind says which of them counts. Switching the
 * kind and back brings the earlier choice and the batches back.
 */
interface Wish {
  mode: SupplyMode;
  kind: "recipe" | "blueprint";
  recipeId: string;
  blueprintId: string;
  customName: string;
  finishId: string;
  batches: number;
}

/**
 * Caps the reward whatever the band says. It is applied before the reward is compared with the
 * band or sent.
 */
const HIGHEST_REWARD = 50_000;

export function WorkOrderForm({ coins, pending, onPost }: WorkOrderFormProps) {
  const nameOf = useItemNames();
  const i18n = useI18n();
  const { t } = i18n;
  const [wish, setWish] = useState(firstWish);
  // Takes the price from a wish built the same way as the one above, so the form opens with a
  // reward that belongs to its first choice.
  const [typed, setReward] = useState(() => pieceOf(firstWish()).band.recommendedPrice);
  const { itemId, units, band, inputs } = pieceOf(wish);
  // A typed 0 counts as no entry and gives the recommended price. Other values are held between 1
  // and the cap: -5 becomes 1, and 60,000 becomes 50,000. The band is not enforced here but on the
  // button, so a reward outside it can be seen but not posted.
  const reward = Math.min(HIGHEST_REWARD, Math.max(1, typed || band.recommendedPrice));
  const isBlueprint = wish.kind === "blueprint";
  const isBuyerSupplied = wish.mode === "buyer_supplied";
  const goods = useGoods();
  const stock = { ...goods, boundCounts: goods.market?.stewardship?.boundCounts };
  // The quantities already cover all batches, as pieceOf has multiplied them: an input of 3 with 4
  // batches asks for 12.
  const needed = inputs.map((input) => ({ itemId: input.itemId, needed: input.qty }));
  // Both checks on the player's own stock matter only when the buyer hands over the inputs. For a
  // maker-supplied order they are skipped, or a player without the materials could not ask for the
  // work.
  const bought = isBuyerSupplied ? boughtAmong(stock, needed) : undefined;
  const isShort = isBuyerSupplied && !hasEnough(stock, needed);

  /** Another piece has another price. */
  const choose = (changes: Partial<Wish>) => {
    const next = { ...wish, ...changes };
    setWish(next);
    setReward(pieceOf(next).band.recommendedPrice);
  };
  /** Another number of them only when the old reward is no longer fair. */
  const setBatches = (batches: number) => {
    const next = { ...wish, batches };
    const { minPrice, maxPrice, recommendedPrice } = pieceOf(next).band;
    setWish(next);
    // A reward of 60 stays when the new band is 50–100. When the band moves to 80–160 it is too
    // low and gives way to the new recommended price.
    if (reward < minPrice || reward > maxPrice) setReward(recommendedPrice);
  };
  const post = () => {
    const { mode: sourceMode, blueprintId, finishId, recipeId } = wish;
    // The name is trimmed here and not while typing, so spaces between words can be entered. A
    // name of spaces alone falls back to the plain name of the item.
    const customName = wish.customName.trim() || plainName(itemId);
    // A blueprint is ordered once, with its name and finish. A recipe is ordered in batches, so
    // the units are divided by the output again: 3 batches of 4 make 12 units, and 12 / 4 sends 3.
    // This is the count after pieceOf has limited it, the one the band and inputs were worked out
    // for.
    if (isBlueprint) onPost(blueprintId, 1, reward, { sourceMode, blueprintId, customName, finishId });
    else onPost(recipeId, units / outputOf(recipeId), reward, { sourceMode });
  };
  const modes = [
    { id: "maker_supplied", label: t("orders.byMaker", {}, "Maker-supplied inputs") },
    { id: "buyer_supplied", label: t("orders.fromYou", {}, "Buyer-supplied inputs (escrow yours)") },
  ];
  const kinds = [
    { id: "recipe", label: t("orders.standard", {}, "Standard Recipe") },
    { id: "blueprint", label: t("orders.named", {}, "Configured Piece (Named)") },
  ];
  return (
    <div className="market-form">
      <PickField
        label={t("orders.supply", {}, "Supply Mode")}
        spoken={t("orders.spokenSupply", {}, "Work Order Supply Mode")}
        options={modes}
        picked={wish.mode}
        pick={(id) => choose({ mode: id as SupplyMode })}
      />
      <PickField
        label={t("orders.type", {}, "Order Type")}
        spoken={t("orders.spokenType", {}, "Work Order Type")}
        options={kinds}
        picked={wish.kind}
        pick={(id) => choose({ kind: id as Wish["kind"] })}
      />
      {isBlueprint ? (
        <BlueprintFields wish={wish} choose={choose} rename={(changes) => setWish({ ...wish, ...changes })} />
      ) : (
        <>
          <PickField
            label={t("orders.item", {}, "Crafted Item Requested")}
            options={CRAFT_RECIPES.map((recipe) => ({ id: recipe.id, label: recipeName(i18n, recipe) }))}
            picked={wish.recipeId}
            pick={(recipeId) => choose({ recipeId })}
          />
          <NumberDraft
            label={t("orders.batches", { max: MAX_CRAFT_BATCH }, "Batches (1–{{max}})")}
            value={wish.batches}
            min={1}
            max={MAX_CRAFT_BATCH}
            fallback={1}
            onValue={setBatches}
          />
        </>
      )}
      <NumberDraft
        label={
          isBuyerSupplied
            ? t("orders.feeIn", {}, "Labour Fee (Crowns)")
            : t("orders.rewardIn", {}, "Total Reward (Crowns)")
        }
        value={reward}
        min={band.minPrice}
        max={band.maxPrice}
        fallback={band.recommendedPrice}
        onValue={setReward}
      />
      <p className="price">
        {t(
          "orders.terms",
          {
            things: inputs.map((input) => `${input.qty}× ${nameOf(input.itemId)}`).join(", "),
            prices: `${band.minPrice}–${band.maxPrice}`,
          },
          "Pinned inputs: {{things}} · Fair band: {{prices}} Crowns.",
        )}{" "}
        {isBuyerSupplied
          ? t("orders.held", {}, "Your exact inputs and fee are escrowed until fulfilled or cancelled.")
          : t("orders.bound", {}, "Maker supplies unbound inputs; delivered Craft-Bound to you.")}
      </p>
      <HudButton
        look="primary"
        pending={pending}
        disabled={
          isShort || Boolean(bought) || coins < reward || reward < band.minPrice || reward > band.maxPrice
        }
        onPress={post}
      >
        {t("orders.post", { price: reward }, "Post Work Order ({{price}} Crowns)")}
      </HudButton>
      {isShort && <small className="loss">{t("craft.needMaterials", {}, "Need materials")}</small>}
      {bought && <small className="loss">{told(i18n.locale, bought)}</small>}
    </div>
  );
}

interface BlueprintFieldsProps {
  wish: Wish;
  choose(changes: Partial<Wish>): void;
  /**
   * For changes that leave the price alone. The name and the finish are not read by pieceOf, so
   * the reward the player typed can stay.
   */
  rename(changes: Partial<Wish>): void;
}

/**
 * Another blueprint goes through choose, as it brings another band. It also replaces the custom
 * name with the plain name of the new item, so a name typed for the former blueprint is gone.
 */
function BlueprintFields({ wish, choose, rename }: BlueprintFieldsProps) {
  const nameOf = useItemNames();
  const { t, locale } = useI18n();
  const nameId = useId();
  return (
    <>
      <PickField
        label={t("orders.pattern", {}, "Configured Blueprint")}
        options={CREATOR_BLUEPRINTS.map(({ id, title, baseItemId }) => ({
          id,
          label: `${told(locale, title)} (${nameOf(baseItemId)})`,
        }))}
        picked={wish.blueprintId}
        pick={(blueprintId) =>
          choose({ blueprintId, customName: plainName(blueprintOf(blueprintId).baseItemId) })
        }
      />
      <div className="field">
        <label htmlFor={nameId}>{t("orders.name", {}, "Custom Name")}</label>
        <input
          id={nameId}
          aria-label={t("orders.spokenName", {}, "Commission Custom Name")}
          maxLength={LONGEST_NAME}
          value={wish.customName}
          onChange={(event) => rename({ customName: event.target.value })}
        />
      </div>
      <PickField
        label={t("orders.finish", {}, "Finish")}
        spoken={t("orders.spokenFinish", {}, "Commission Finish")}
        options={CREATOR_FINISH_IDS.map((id) => ({ id, label: told(locale, CREATOR_FINISHES[id].name) }))}
        picked={wish.finishId}
        pick={(finishId) => rename({ finishId })}
      />
    </>
  );
}

/**
 * Needs at least one blueprint and one recipe in the content: with either list empty, reading the
 * first entry would throw.
 */
function firstWish(): Wish {
  const [{ id: blueprintId, baseItemId }] = CREATOR_BLUEPRINTS;
  return {
    mode: "maker_supplied",
    kind: "recipe",
    recipeId: CRAFT_RECIPES[0].id,
    blueprintId,
    batches: 1,
    customName: plainName(baseItemId),
    finishId: "natural",
  };
}

/** What is ordered, how many of it, and what is fair for it. */
function pieceOf({ kind, mode, recipeId, blueprintId, batches }: Wish) {
  const isBlueprint = kind === "blueprint";
  // Recipe batches are held between 1 and the maximum before anything is worked out from them. A
  // blueprint counts as one, whatever number the wish still holds from the recipe side.
  const times = isBlueprint ? 1 : Math.min(MAX_CRAFT_BATCH, Math.max(1, batches));
  const { inputs } = isBlueprint ? blueprintOf(blueprintId) : recipeOf(recipeId);
  const itemId = isBlueprint ? blueprintOf(blueprintId).baseItemId : recipeOf(recipeId).outputItemId;
  // Two batches of a recipe that puts out 5 are 10 units, while an input of 3 becomes 6 below. The
  // band is asked for with the units, not the batches.
  const units = isBlueprint ? 1 : times * outputOf(recipeId);
  return {
    itemId,
    units,
    band: configuredCraftPriceBand(itemId, units, mode),
    inputs: inputs.map((input) => ({ itemId: input.itemId, qty: input.qty * times })),
  };
}

/**
 * An unknown id gives the first entry, here and for blueprints, so callers can read the result
 * without a check.
 */
const recipeOf = (id: string) => CRAFT_RECIPES.find((recipe) => recipe.id === id) ?? CRAFT_RECIPES[0];
const blueprintOf = (id: string) => CREATOR_BLUEPRINTS.find((one) => one.id === id) ?? CREATOR_BLUEPRINTS[0];
const outputOf = (recipeId: string) => recipeOf(recipeId).outputQty;
