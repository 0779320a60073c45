/*
 * Lets the player pick a barn recipe and a batch size, and sends both off through
 * farm.onBarnProcess. Barn holds the two choices as state and decides whether there is a barn to
 * use; BarnWork derives the rest from them on each render: how many batches the goods allow, what
 * stands in the way, and the texts. The asked batch is kept as it was pressed and only clamped
 * where it is used, so the display follows the goods as they change.
 */
import { stationStatusText } from "@brindova/content/crafting-access";
import {
  BARN_MAX_BATCH,
  BARN_RECIPES,
  type BarnRecipe,
  FARM_BARN_STATION,
} from "@brindova/content/farming/barn-recipes";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemId } from "@brindova/content/items/ids";
import { hasLearnedScroll } from "@brindova/content/scrolls/knowledge";
import { barnOutput } from "@brindova/rules/play/farm";
import { useState } from "react";
import { DEFAULT_LOCALE, type I18nContext, useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { CraftRequirements } from "../crafting/CraftRequirements";
import { operatorLevelOf } from "../crafting/workplace";
import { type Goods, levelOf, useGoods } from "../goods";
import { countBuilt, type FarmGoods, type FarmTabProps } from "./farmGoods";

/** On the button, in English; a recipe without a word of its own uses its name. */
const VERBS: ReadonlyMap<string, string> = new Map([
  ["barn-reed-compost", "Mix compost"],
  ["barn-mill-flour", "Mill flour"],
  ["barn-compost-fertilizer", "Mix fertilizer"],
  ["barn-thresh-sea-oat-seeds", "Thresh seeds"],
  ["barn-thresh-berry-seeds", "Extract seeds"],
  ["barn-thresh-root-seeds", "Split cuttings"],
  ["barn-thresh-pepper-seeds", "Dry seeds"],
  ["barn-thresh-melon-seeds", "Clean seeds"],
  ["barn-thresh-starbloom-seeds", "Winnow grain"],
  ["barn-farmer-feast", "Bake loaves"],
  ["barn-bulk-kelp-fertilizer", "Mix fertilizer"],
  ["barn-harbor-chowder", "Simmer chowder"],
  ["barn-cinder-tonic", "Distill tonic"],
  ["barn-starbloom-tart", "Bake tart"],
  ["barn-volcanic-compost", "Blend compost"],
  ["barn-hearth-provisions", "Bake provisions"],
]);

/**
 * Sizes above 1 are disabled when the goods do not reach that far. A largest possible batch that
 * is not in this list, such as 7, gets a button of its own.
 */
const BATCHES = [1, 5, 10, 20];

/** The mill and the bakery. */
export function Barn(props: FarmTabProps & { goods: FarmGoods }) {
  const { farm } = props;
  const { onlineMode } = useGoods();
  const { t, locale } = useI18n();
  const [recipe, pick] = usePick(BARN_RECIPES);
  const [asked, setBatch] = useState(1);
  // A public barn counts as much as one the player has built. This only says that a barn exists;
  // whether the player is at it is decided in barnBlocker.
  const hasBarn = farm.publicBarn || countBuilt(farm.farmBuildings, "FARM_BARN") > 0;
  if (!recipe) return null;
  return (
    <section aria-label={t("barn.recipes", {}, "Barn recipes")} className="barn">
      {!hasBarn && (
        <p>
          {onlineMode
            ? t("barn.where", {}, "Use your Farm Barn or the Craft Quarter Mill & Bakery.")
            : t("farm.buildBarn", {}, "Build a Farm Barn Outdoors")}
        </p>
      )}
      <PickField
        label={t("barn.recipe", {}, "Barn recipe")}
        options={BARN_RECIPES.map((one) => {
          const level = t("vitals.levelShort", { level: operatorLevelOf(one) }, "Lv {{level}}");
          return { id: one.id, label: `${told(locale, one.name)} · ${level}` };
        })}
        picked={recipe.id}
        pick={(id) => {
          // The batch starts over with the recipe, since a size that was asked for one set of
          // ingredients says nothing about the next.
          pick(id);
          setBatch(1);
        }}
      />
      <BarnWork {...props} recipe={recipe} asked={asked} setBatch={setBatch} hasBarn={hasBarn} />
    </section>
  );
}

interface BarnWorkProps extends FarmTabProps {
  goods: FarmGoods;
  recipe: BarnRecipe;
  /**
   * The size last pressed, which may be more than the goods allow by now; BarnWork clamps it.
   */
  asked: number;
  setBatch(batch: number): void;
  hasBarn: boolean;
}

/** Of all that the farmer has, wherever it lies. */
const held = ({ inPack, inSilo, atHome }: FarmGoods, itemId: string) =>
  inPack(itemId) + inSilo(itemId) + atHome(itemId);

/**
 * The scarcest ingredient sets the limit. With 9 held of an input that takes 2, and 7 of one that
 * takes 3, the quotients round down to 4 and 2, so 2 batches are possible. BARN_MAX_BATCH caps the
 * result, and would be the result for a recipe without inputs.
 */
function mostBatches(goods: FarmGoods, { inputs }: BarnRecipe): number {
  return Math.min(BARN_MAX_BATCH, ...inputs.map(({ itemId, qty }) => Math.floor(held(goods, itemId) / qty)));
}

function BarnWork(props: BarnWorkProps) {
  const nameOf = useItemNames();
  const { farm, goods, recipe, asked, setBatch, hasBarn } = props;
  const player = useGoods();
  const i18n = useI18n();
  const { t, locale } = i18n;
  const { pending, knowledge } = player;
  const most = mostBatches(goods, recipe);
  // Asked 10 with goods for 4 gives 4. With goods for none it gives 1, not 0, so that the needs,
  // XP and output of a single batch can still be shown; most < batch is then true and keeps the
  // main button disabled.
  const batch = Math.max(1, Math.min(BARN_MAX_BATCH, most > 0 ? Math.min(asked, most) : 1));
  const { requiredScrollId: scrollId } = recipe;
  // A recipe that names no scroll counts as learned.
  const isLearned = !scrollId || hasLearnedScroll(knowledge, scrollId);
  const scroll = scrollId && nameOf(scrollId);
  const blocker = barnBlocker(props, player);
  const xp = recipe.xpReward * batch;
  const bound = player.craft?.boundCounts ?? {};
  // True when the unbound share of some input cannot cover the batch by itself. With 10 held, 7 of
  // them bound, and 4 needed, only 3 are unbound, so at least one bound item has to go in. This
  // drives the note that the result stays bound.
  const usesBought = recipe.inputs.some(({ itemId, qty }) => {
    return held(goods, itemId) - (bound[itemId] ?? 0) < qty * batch;
  });
  const verb = verbOf(i18n, recipe);
  // The size and XP are added to the verb only from the second batch on: at 15 XP a recipe, three
  // batches read "×3 (+45 XP)".
  const offer =
    most >= batch
      ? `${verb}${batch > 1 ? ` ×${batch} (+${xp} XP)` : ""}`
      : t("barn.missing", {}, "Missing Ingredients");
  // The first obstacle wins: no barn, then an unread scroll, then whatever the station check
  // reports. Only when none of these applies does the button name the work itself or the missing
  // ingredients.
  const label = !hasBarn
    ? t("barn.visit", {}, "Visit Mill & Bakery")
    : !isLearned
      ? t("barn.studyFirst", {}, "Study Formula Scroll First")
      : ((blocker && told(locale, blocker)) ?? offer);
  // The count already includes what lies at home. With 2 in the pack, 3 in the silo and 5 at home
  // the line says "have 10 · 5 Home", so the two numbers must not be added up.
  const things = recipe.inputs.map(({ itemId, qty }) => {
    const home = goods.atHome(itemId);
    const count = held(goods, itemId);
    const has =
      home > 0
        ? t("barn.haveHome", { count, home }, "have {{count}} · {{home}} Home")
        : t("barn.have", { count }, "have {{count}}");
    return `${qty * batch}× ${nameOf(itemId)} (${has})`;
  });
  // The size buttons compare against the clamped batch, so the one that is lit is the size that
  // will really be sent, even if a larger one was pressed earlier.
  return (
    <div className="barn-work">
      <p className="craft-output">
        <ItemArt itemId={recipe.outputItemId} size={64} />
        <span>
          <b>
            {told(locale, recipe.name)} (×{barnOutput(recipe, batch, farm.barnTier)})
          </b>
          <small>
            {" "}
            {t("barn.output", { xp, name: nameOf(recipe.outputItemId) }, "+{{xp}} XP · Output: {{name}}")}
          </small>
        </span>
      </p>
      <CraftRequirements recipe={recipe} />
      {scroll && (
        <p>
          {isLearned
            ? t("barn.learned", { name: scroll }, "Formula Learned ({{name}}) ✓")
            : t("barn.needsScroll", { name: scroll }, "Requires Scroll: {{name}}")}
        </p>
      )}
      <p>
        {locale === DEFAULT_LOCALE
          ? recipe.summary
          : told(locale, ITEM_CATALOG[recipe.outputItemId as ItemId].summary)}
      </p>
      {/* biome-ignore lint/a11y/useSemanticElements: a set of fields would be drawn with a frame */}
      <div role="group" aria-label={t("barn.batchSize", {}, "Barn batch size")} className="item-actions">
        <span>{t("craft.batch", {}, "Batch")}</span>
        {BATCHES.map((size) => (
          <HudButton
            key={size}
            pressed={batch === size}
            disabled={size > 1 && (pending || most < size)}
            onPress={() => setBatch(size)}
          >
            ×{size}
          </HudButton>
        ))}
        {most > 1 && !BATCHES.includes(most) && (
          <HudButton pressed={batch === most} disabled={pending} onPress={() => setBatch(most)}>
            {t("craft.batchMax", { qty: most }, "Max ({{qty}})")}
          </HudButton>
        )}
      </div>
      <p>{t("barn.needs", { things: things.join(" + ") }, "Requires: {{things}}")}</p>
      <HudButton
        look="primary"
        pending={pending}
        disabled={Boolean(blocker) || most < batch}
        onPress={() => farm.onBarnProcess(recipe.id, batch)}
      >
        {label}
      </HudButton>
      {usesBought && most >= batch && (
        <small className="loss">{t("craft.quoteBound", {}, "The result stays bound to you.")}</small>
      )}
    </div>
  );
}

/** Other languages have one word for all of it. */
function verbOf({ t, locale }: I18nContext, { id, name }: BarnRecipe): string {
  // The verbs are keyed by recipe id and exist in English only, so a new recipe works without an
  // entry and shows its name.
  return locale === DEFAULT_LOCALE ? (VERBS.get(id) ?? name) : t("craft.craftAction", {}, "Craft");
}

/** The farm as a whole is no place to work at, but where nobody is online the own barn is always at hand. */
function barnBlocker(
  { recipe, hasBarn, lockedView }: Pick<BarnWorkProps, "recipe" | "hasBarn" | "lockedView">,
  player: Goods,
) {
  const { onlineMode, knowledge } = player;
  const isAtBarn = hasBarn && (lockedView === "barn" || !onlineMode);
  // At the barn the check is given the barn as the station, elsewhere null. A result that is empty
  // or null leaves the main button to the ingredient count alone; any other text disables it and
  // becomes its label.
  return stationStatusText(recipe, levelOf(player), knowledge, isAtBarn ? FARM_BARN_STATION : null);
}
