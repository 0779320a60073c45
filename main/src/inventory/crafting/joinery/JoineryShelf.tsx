/*
 * Lets a joiner learn frame techniques, configure frames and make toolkits, with a quote asked for
 * before anything is made. JoineryShelf hands the same props to Techniques, Plans, the journal and
 * the folio, which all act through send. Plans holds the player's choices and the current quote:
 * one press sends CRAFT_QUOTE, the next CRAFT_ITEM with the quote's id. A changed choice drops the
 * quote, so that first step has to be repeated. FrameChoices, Preview and Ingredients show what
 * Plans computes and keep no choices of their own.
 */
import {
  applyFrameVariant,
  FINE_JOINERY_KIT_RECIPE_ID,
  type FrameConfiguration,
  PAINT_FINISHES,
  type PaintFinish,
} from "@brindova/content/crafting/joinery";
import { MAX_CRAFT_BATCH } from "@brindova/content/recipes/lookup";
import type { Recipe } from "@brindova/content/recipes/types";
import { useState } from "react";
import { useI18n } from "../../../i18n";
import { useItemNames } from "../../../i18n/item-names";
import { told } from "../../../i18n/told";
import { PickField, usePick } from "../../../ui/choices";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import { ItemArt } from "../../../ui/ItemArt";
import { useUntilSeen } from "../../../ui/useUntilSeen";
import { CraftBatchField } from "../CraftBatchField";
import { type CraftQuote, CraftQuoteReview } from "../CraftQuoteReview";
import { type CraftShelf, isOpenQuote } from "../station";
import { FrameFolio } from "./FrameFolio";
import { FrameArt, JoineryJournal } from "./JoineryJournal";
import {
  CRAFT_FRAME_RECIPE,
  finishName,
  frameWish,
  hasLearned,
  type JoineryProgress,
  joineryPlans,
  straightFrameOptions,
} from "./plans";

const PAINTS = Object.keys(PAINT_FINISHES) as PaintFinish[];

export type JoineryShelfProps = CraftShelf<JoineryProgress>;

/** Frames of every shape and colour, and the toolkit that a joiner makes for good. */
export function JoineryShelf(props: JoineryShelfProps) {
  const { t } = useI18n();
  return (
    <Disclosure summary={t("joinery.fittingsTools", {}, "Frame techniques and toolkits")}>
      <div className="craft-shelf">
        <Techniques {...props} />
        <Plans {...props} />
        <JoineryJournal {...props} />
        <FrameFolio {...props} />
      </div>
    </Disclosure>
  );
}

function Techniques({ view, pending, send }: JoineryShelfProps) {
  const { t } = useI18n();
  // Bowing needs rank 1, while painting has no rank condition here. Below rank 1 hasLearned denies
  // bowed in any case, so without the rank test the button would show too early.
  const canBow = view.rank >= 1 && !hasLearned(view, "bowed");
  const canPaint = !hasLearned(view, "painted");
  if (!canBow && !canPaint) return null;
  return (
    <div className="craft-top">
      {canBow && (
        <HudButton pending={pending} onPress={() => send("JOINERY_LEARN", { lesson: "bowed" })}>
          {t("joinery.learnBowed", {}, "Learn Bowed Frame")}
        </HudButton>
      )}
      {canPaint && (
        <HudButton pending={pending} onPress={() => send("JOINERY_LEARN", { lesson: "painted" })}>
          {t("joinery.learnPainted", {}, "Learn Painted Finish")}
        </HudButton>
      )}
    </div>
  );
}

function Plans({ view, parts, send, onFindResource, ...props }: JoineryShelfProps) {
  const { t, locale } = useI18n();
  const pending = useUntilSeen(props.pending);
  const [shape, setShape] = useState<FrameConfiguration["shape"]>("straight");
  const [finish, setFinish] = useState<PaintFinish>();
  const [batch, setBatch] = useState(1);
  const [quote, setQuote] = useState<CraftQuote | null>(null);
  const plans = joineryPlans(view);
  // The plain frame comes first in joineryPlans, and the same recipe is the fallback when nothing
  // is picked.
  const [plan = CRAFT_FRAME_RECIPE, pickPlan] = usePick(plans);
  // Only straight frames are offered for the fine kit; other variants are left out.
  const frames = parts.filter(({ item, variant }) => item === "FRAME" && variant === "straight");
  const [frame, pickFrame] = usePick(frames);

  /** What was priced before no longer is what the player wants. */
  const changing =
    <Value,>(change: (value: Value) => void) =>
    (value: Value) => {
      change(value);
      // Without this the next press could send CRAFT_ITEM with a quote id that was given for other
      // choices.
      setQuote(null);
    };
  const isFrame = plan.id === CRAFT_FRAME_RECIPE.id;
  const isFineKit = plan.id === FINE_JOINERY_KIT_RECIPE_ID;
  // The stored choices pass through frameWish first, so a shape or finish not yet learned falls
  // back to straight and natural in the preview, the recipe and the request alike.
  const configuration = frameWish(view, shape, finish);
  const recipe = isFrame ? applyFrameVariant(plan, configuration) : plan;
  // Shared by the quote and the craft request, so that both describe the same thing. Spreading
  // false adds no fields: a kit carries neither configuration nor batch, and fitted_frame_id goes
  // along only with the fine kit.
  const wish = {
    recipe_id: plan.id,
    ...(isFrame && { configuration, batch_qty: batch }),
    ...(isFineKit && frame && { fitted_frame_id: frame.id }),
  };
  // The review below compares only the recipe id, so a quote for this plan that isOpenQuote turns
  // down stays visible while the button goes back to asking for a new one.
  const isPriced = isOpenQuote(quote, plan.id);
  // A reply without a quote leaves the state as it was.
  const review = () =>
    send("CRAFT_QUOTE", wish, (data) => data.quote !== undefined && setQuote(data.quote as CraftQuote));
  const craft = () => {
    send("CRAFT_ITEM", { ...wish, quote_id: quote?.id });
    // Cleared without waiting for the reply, so the next press asks for a price again instead of
    // sending the same quote twice.
    setQuote(null);
  };
  return (
    <>
      {plans.length > 1 && (
        <PickField
          label={t("joinery.plan", {}, "Joinery plan")}
          options={plans.map(({ id, name }) => ({ id, label: told(locale, name) }))}
          picked={plan.id}
          pick={changing(pickPlan)}
          disabled={pending}
        />
      )}
      {isFrame && (
        <FrameChoices
          view={view}
          pending={pending}
          configuration={configuration}
          chooseShape={changing(setShape)}
          chooseFinish={changing(setFinish)}
        />
      )}
      {isFineKit && frames.length > 1 && (
        <PickField
          label={t("joinery.chooseFrame", {}, "Fitted Frame")}
          options={straightFrameOptions(t, frames, view.configuredFrames)}
          picked={frame?.id}
          pick={changing(pickFrame)}
        />
      )}
      <Preview recipe={recipe} configuration={isFrame ? configuration : undefined} />
      {isFrame && (
        <CraftBatchField
          batch={batch}
          limit={MAX_CRAFT_BATCH}
          disabled={pending}
          onBatch={changing(setBatch)}
        />
      )}
      {quote?.recipeId === plan.id ? (
        <CraftQuoteReview quote={quote} onFindResource={onFindResource} />
      ) : (
        <Ingredients recipe={recipe} batch={isFrame ? batch : 1} />
      )}
      <HudButton
        look="primary"
        pending={pending}
        disabled={isFineKit && !frame}
        onPress={isPriced ? craft : review}
      >
        {isPriced
          ? t("joinery.craftSelected", { recipe: told(locale, recipe.name) }, "Craft {{recipe}}")
          : t("craft.reviewCost", {}, "Review materials")}
      </HudButton>
    </>
  );
}

interface FrameChoicesProps extends Pick<JoineryShelfProps, "view" | "pending"> {
  configuration: FrameConfiguration;
  chooseShape(shape: FrameConfiguration["shape"]): void;
  chooseFinish(finish: PaintFinish | undefined): void;
}

/**
 * Techniques not yet learned stay visible but disabled. The picker deals in strings, so the
 * natural finish has an empty id that is turned back into undefined for chooseFinish.
 */
function FrameChoices({ view, pending, configuration, chooseShape, chooseFinish }: FrameChoicesProps) {
  const { t } = useI18n();
  const canBow = hasLearned(view, "bowed");
  const canPaint = hasLearned(view, "painted");
  return (
    <div className="craft-top">
      <PickField
        label={t("joinery.profile", {}, "Shape")}
        options={[
          { id: "straight", label: t("joinery.straight", {}, "Straight") },
          { id: "bowed", label: t("joinery.bowed", {}, "Bowed"), disabled: !canBow },
        ]}
        picked={configuration.shape}
        pick={(id) => chooseShape(id as FrameConfiguration["shape"])}
        disabled={pending}
      />
      <PickField
        label={t("joinery.finish", {}, "Finish")}
        options={[
          { id: "", label: finishName(t) },
          ...PAINTS.map((id) => ({ id, label: finishName(t, id), disabled: !canPaint })),
        ]}
        picked={configuration.finish ?? ""}
        pick={(id) => chooseFinish((id || undefined) as PaintFinish | undefined)}
        disabled={pending}
      />
    </div>
  );
}

function Preview({ recipe, configuration }: { recipe: Recipe; configuration?: FrameConfiguration }) {
  const { t, locale } = useI18n();
  // Shown only for a frame; a kit has no configuration and gets its recipe summary instead.
  const socket =
    configuration?.shape === "bowed"
      ? t("joinery.curvedSocket", {}, "Curved canopy socket")
      : t("joinery.straightSocket", {}, "Straight span socket");
  return (
    <p className="craft-output">
      {configuration ? (
        <FrameArt frame={configuration} size={48} />
      ) : (
        <ItemArt itemId="BUILD_MALLET" size={38} />
      )}
      <span>
        <b>{told(locale, recipe.name)}</b>
        <small>{configuration ? socket : told(locale, recipe.summary)}</small>
      </span>
    </p>
  );
}

/**
 * Stands in until a quote for the plan takes its place. Amounts grow with the batch: 3 of an item
 * at a batch of 4 reads ×12, while kits pass a batch of 1. The item id is the list key, so the
 * inputs must not name an item twice.
 */
function Ingredients({ recipe, batch }: { recipe: Recipe; batch: number }) {
  const nameOf = useItemNames();
  return (
    <ul className="craft-quote">
      {recipe.inputs.map(({ itemId, qty }) => (
        <li key={itemId}>
          {nameOf(itemId)} ×{qty * batch}
        </li>
      ))}
    </ul>
  );
}
