/*
 * Turns the goods of the screen into one CraftWork object and hands it to the drafting table or to
 * Bench. Bench holds the filter, the picked recipe, the batch and the quote, and passes them down
 * to RecipeBody and its CommitButton. With quotes, the button asks for a price, the answer lands
 * in Bench's state, and QuotedCraft then replaces the bench until the quote is edited or
 * committed. Without quotes the same button crafts directly.
 */
import { getMachine } from "@brindova/content/machines";
import { craftBatchLimit } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import { useState } from "react";
import { type I18nContext, useI18n } from "../../i18n";
import { machineName } from "../../i18n/content-names";
import { told } from "../../i18n/told";
import { requestResourceFocus } from "../../maps/resource-search/focus";
import { PickField, usePick } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { LapidaryShelf } from "../gems/LapidaryShelf";
import { type CraftGroup, levelOf, useGoods } from "../goods";
import { PavilionSummary } from "../upgrades/PavilionSummary";
import { CraftBatchField } from "./CraftBatchField";
import { CraftMaterialsLine } from "./CraftMaterialsLine";
import type { CraftQuote } from "./CraftQuoteReview";
import { CraftRequirements } from "./CraftRequirements";
import { ChartRouteShelf } from "./charts/ChartRouteShelf";
import { DraftingTable } from "./drafting/DraftingTable";
import { JoineryShelf } from "./joinery/JoineryShelf";
import { QuotedWork } from "./QuotedWork";
import { craftVerb, recipeName, recipeSummary } from "./recipeWords";
import { ordersHere, StationOrders } from "./StationOrders";
import { PracticeToolkitShelf } from "./toolkit/PracticeToolkitShelf";
import {
  blockerOf,
  hasEnough,
  isCraftable,
  largestBatch,
  neededInputs,
  operatorLevelOf,
  stationRecipes,
  type Workplace,
} from "./workplace";
import "./crafting.css";

/**
 * Everything that the shelves, orders and recipes of a station share. activeMachine is left out of
 * CraftGroup because Workplace declares it.
 */
export interface CraftWork extends Workplace, Omit<CraftGroup, "activeMachine"> {
  youId?: string;
  pending?: boolean;
  stamina?: number;
  /** At the Drafting table. */
  studioActivity?: "patterns" | "scrolls";
  onFindResource?(focusId: string): void;
}

interface CraftingTabProps extends Pick<CraftWork, "studioActivity"> {
  craft: CraftGroup;
}

/** Making things at a machine. */
export function CraftingTab({ craft, studioActivity }: CraftingTabProps) {
  const goods = useGoods();
  const { bag, houseStorage, hasBuiltHouse, knowledge, onlineMode, youId } = goods;
  // One makes things with the button by which one asked for their price.
  const pending = useUntilSeen(goods.pending);
  // The craft group is spread first, so the fields named after it win. Components below get their
  // stock, levels and pending state from this object.
  const work: CraftWork = {
    ...craft,
    bag,
    houseStorage,
    hasBuiltHouse,
    knowledge,
    onlineMode,
    youId,
    pending,
    characterLevel: levelOf(goods),
    stamina: goods.characterStats?.stamina,
    stationTier: goods.pavilion?.structure.tier,
    studioActivity,
    // The focus is requested before the screen closes, and closing it leaves the player free to go
    // looking.
    onFindResource(focusId) {
      requestResourceFocus(focusId);
      goods.onClose();
    },
  };
  return work.activeMachine === "MACHINE_DRAFTING" ? <DraftingTable {...work} /> : <Bench {...work} />;
}

/** Making things by recipes. Online the server first names the exact price; offline it is made at once. */
function Bench(props: CraftWork) {
  // activeMachine may be missing; then there are no quotes, and the recipes are crafted directly.
  const { activeMachine, onCraftQuote, onCompleteChartRoute, pending } = props;
  const i18n = useI18n();
  const { t } = i18n;
  const [craftableOnly, setCraftableOnly] = useState(false);
  // What the player asked for, not yet bounded by the recipe; batch below is the value to use.
  const [asked, setBatch] = useState(1);
  const [quote, setQuote] = useState<CraftQuote | null>(null);
  const [detailsOpen, setDetailsOpen] = useState(false);
  const offered = stationRecipes(props);
  // Matched against all offered recipes and not the filtered list, so "Craftable only" hides no
  // orders.
  const orders = ordersHere(props, offered);
  // With a single recipe the checkbox is not drawn, so a filter that is still ticked must not
  // count: it could hide the recipe with no way to bring it back.
  const isFiltered = craftableOnly && offered.length > 1;
  const listed = isFiltered ? offered.filter((recipe) => isCraftable(props, recipe)) : offered;
  // The pick is made from the filtered list, so recipe is missing when nothing in it is craftable.
  // The code below must allow for that.
  const [recipe, pick] = usePick(listed);
  const hasQuotes = Boolean(activeMachine && onCraftQuote);
  // Asked for 10 with a limit of 5 gives 5. The wish itself stays in the state, and only the
  // bounded number reaches the recipe, the quote and the craft.
  const batch = recipe ? Math.min(asked, craftBatchLimit(recipe)) : 1;

  // Each change of batch drops the quote, since a price holds for one batch size only.
  const change = (next: number) => {
    setBatch(next);
    setQuote(null);
  };
  // A quote counts only for the recipe and batch now chosen. An answer that arrives after the
  // player has moved on to another recipe is therefore not shown as the price of that one.
  if (hasQuotes && recipe && quote?.recipeId === recipe.id && quote.batch === batch) {
    return <QuotedCraft recipe={recipe} quote={quote} pending={pending} setQuote={setQuote} {...props} />;
  }
  // Only drawn when there is something to choose between; with quotes the recipe's name stands in
  // its place.
  const chooser = recipe && offered.length > 1 && (
    <PickField
      label={t("craft.recipe", {}, "Recipe")}
      options={listed.map((one) => ({ id: one.id, label: recipeLabel(i18n, one) }))}
      picked={recipe.id}
      pick={(id) => {
        pick(id);
        // Another recipe starts again at one, and the quote for the former recipe goes with it.
        change(1);
      }}
    />
  );
  // Without quotes, details and work are shown together. With quotes, the tools button swaps them:
  // closed shows the batch and the commit button, open shows the requirements, materials and
  // orders.
  const showsDetails = !hasQuotes || detailsOpen;
  const showsWork = !hasQuotes || !detailsOpen;
  const machine = getMachine(activeMachine ?? "");
  return (
    <div className="crafting">
      {hasQuotes && (
        <div className="craft-top">
          {recipe && <ItemArt itemId={recipe.outputItemId} size={28} />}
          {chooser || <b>{recipe ? recipeName(i18n, recipe) : t("craft.recipes", {}, "Recipes")}</b>}
          <HudButton
            icon="tools"
            badge={detailsOpen ? 0 : orders.length}
            expanded={detailsOpen}
            title={t("craft.stationDetails", {}, "Station details")}
            aria-label={t("craft.stationDetails", {}, "Station details")}
            onPress={() => setDetailsOpen(!detailsOpen)}
          />
        </div>
      )}
      {showsDetails && <PavilionSummary />}
      {showsDetails && (
        <div className="craft-top">
          {!hasQuotes && (
            <b>
              {activeMachine
                ? machineName(t, activeMachine, machine?.name ?? activeMachine)
                : t("craft.recipes", {}, "Recipes")}
            </b>
          )}
          {offered.length > 1 && (
            <label className="craft-filter">
              <input
                type="checkbox"
                checked={craftableOnly}
                onChange={(event) => setCraftableOnly(event.target.checked)}
              />
              {t("craft.craftableOnly", {}, "Craftable only")}
            </label>
          )}
        </div>
      )}
      {!hasQuotes && chooser}
      {recipe ? (
        <RecipeBody
          {...props}
          recipe={recipe}
          batch={batch}
          showsDetails={showsDetails}
          showsWork={showsWork}
          hasQuotes={hasQuotes}
          change={change}
          setQuote={setQuote}
        />
      ) : (
        <p>
          {t(
            "craft.noMatchingRecipes",
            {},
            "No recipes match. Uncheck “Craftable only” to see the station’s recipes.",
          )}
        </p>
      )}
      {showsDetails && props.joinery && (
        <JoineryShelf {...props.joinery} onFindResource={props.onFindResource} />
      )}
      {showsDetails && props.technical && (
        <PracticeToolkitShelf {...props.technical} onFindResource={props.onFindResource} />
      )}
      {props.lapidary && <LapidaryShelf {...props} {...props.lapidary} />}
      {activeMachine && onCompleteChartRoute && (
        <ChartRouteShelf
          {...props}
          activeMachine={activeMachine}
          onCompleteChartRoute={onCompleteChartRoute}
        />
      )}
      {showsDetails && <StationOrders {...props} open={orders} />}
    </div>
  );
}

/**
 * What Bench has settled for one recipe. The batch is already within the recipe's limit, and both
 * it and the quote are changed only through the callbacks.
 */
interface RecipeBodyProps extends CraftWork {
  recipe: Recipe;
  batch: number;
  showsDetails: boolean;
  showsWork: boolean;
  hasQuotes: boolean;
  change(batch: number): void;
  setQuote(quote: CraftQuote): void;
}

function RecipeBody(props: RecipeBodyProps) {
  const { recipe, batch, showsDetails, showsWork, hasQuotes, change, pending } = props;
  const i18n = useI18n();
  const { t } = i18n;
  const limit = craftBatchLimit(recipe);
  // The limit belongs to the recipe, while this also depends on the workplace. The Max button
  // appears only above 1 and looks primary once it is the chosen batch.
  const most = largestBatch(props, recipe);
  // The materials line and the commit button work from this one list, so what is shown as short is
  // also what holds the button back.
  const inputs = neededInputs(props, recipe, batch);
  const made = recipe.outputQty * batch;
  return (
    <>
      {!hasQuotes && (
        <p className="craft-output">
          <ItemArt itemId={recipe.outputItemId} size={32} />
          <b>
            {recipeName(i18n, recipe)}
            {made > 1 && ` ×${made}`}
          </b>
        </p>
      )}
      {showsDetails && <p>{recipeSummary(i18n, recipe)}</p>}
      {showsDetails && <CraftRequirements recipe={recipe} />}
      {showsWork && limit > 1 && (
        // biome-ignore lint/a11y/useSemanticElements: a set of fields would be drawn with a frame
        <div role="group" aria-label={t("craft.batchSize", {}, "Batch size")} className="craft-top">
          <CraftBatchField batch={batch} limit={limit} disabled={pending} onBatch={change} />
          {most > 1 && (
            <HudButton
              look={batch === most ? "primary" : "plain"}
              pending={pending}
              onPress={() => change(most)}
            >
              {t("craft.batchMax", { qty: most }, "Max ({{qty}})")}
            </HudButton>
          )}
        </div>
      )}
      {showsDetails && <CraftMaterialsLine {...props} inputs={inputs} />}
      {showsWork && <CommitButton {...props} isSupplied={hasEnough(props, inputs)} />}
    </>
  );
}

function CommitButton(props: RecipeBodyProps & { isSupplied: boolean }) {
  const { recipe, batch, hasQuotes, isSupplied, pending, onCraft, onCraftQuote, setQuote } = props;
  const i18n = useI18n();
  const { t, locale } = i18n;
  // A blocker disables the button in both modes, and its words take precedence over every other
  // label.
  const blocker = blockerOf(props, recipe);
  const act = craftVerb(i18n, recipe);
  const made = recipe.outputQty * batch;
  // Names the total output and not the number of batches: 2 per craft at batch 3 reads ×6. A
  // single batch shows no number. Undefined when supplies are short, so that the label falls
  // through to "Need materials".
  const direct = isSupplied ? `${act}${batch > 1 ? ` ×${made}` : ""}` : undefined;
  // Asking for a price is allowed even with ingredients missing, because the quote is what lists
  // them. Only direct crafting demands a full supply.
  const offer = hasQuotes ? t("craft.reviewCost", {}, "Review materials") : direct;
  return (
    <HudButton
      look="primary"
      pending={pending}
      disabled={Boolean(blocker) || (!hasQuotes && !isSupplied)}
      onPress={() => (hasQuotes ? onCraftQuote?.(recipe, batch, setQuote) : onCraft(recipe, batch))}
    >
      {(blocker && told(locale, blocker)) ?? offer ?? t("craft.needMaterials", {}, "Need materials")}
    </HudButton>
  );
}

interface QuotedCraftProps
  extends Pick<CraftWork, "onCraft" | "onCraftQuote" | "onFindResource" | "pending"> {
  recipe: Recipe;
  quote: CraftQuote;
  /**
   * Null takes the player back to the recipe and batch.
   */
  setQuote(quote: CraftQuote | null): void;
}

function QuotedCraft(props: QuotedCraftProps) {
  const { recipe, quote, pending, setQuote, onCraft, onCraftQuote, onFindResource } = props;
  const i18n = useI18n();
  // Taken from the quote and not from the bench, so that the label, the refresh and the craft all
  // speak of the same priced batch.
  const { batch, outputQuantity } = quote;
  const act = craftVerb(i18n, recipe);
  return (
    <QuotedWork
      quote={quote}
      pending={pending}
      action={`${act}${batch > 1 ? ` ×${outputQuantity}` : ""}`}
      onFindResource={onFindResource}
      onEdit={() => setQuote(null)}
      onRefresh={() => onCraftQuote?.(recipe, batch, setQuote)}
      onCommit={() => {
        // Clearing the quote returns to the bench at once, without waiting for the craft. The
        // quote's id goes along with the order, which ties the craft to the price that was shown.
        setQuote(null);
        onCraft(recipe, batch, quote.id);
      }}
    >
      <ItemArt itemId={recipe.outputItemId} size={28} />
      <b>
        {recipeName(i18n, recipe)}
        {outputQuantity > 1 && ` ×${outputQuantity}`}
      </b>
    </QuotedWork>
  );
}

/**
 * The level here is the one needed to operate the recipe, so options in the list can be compared
 * without opening their details.
 */
function recipeLabel(i18n: I18nContext, recipe: Recipe): string {
  const level = operatorLevelOf(recipe);
  return `${recipeName(i18n, recipe)} · ${i18n.t("vitals.levelShort", { level }, "Lv {{level}}")}`;
}
