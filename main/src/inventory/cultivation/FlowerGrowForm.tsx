/*
 * Lets a gardener choose flower, layout and batch, then shows the quote and grows with it. The
 * component has two faces: the form while there is no quote, and the review once one is held. Both
 * share the same state, so going back to edit finds the former choices. A quote that no longer
 * stands turns the grow button into one that asks again.
 */
import {
  type BaseFlower,
  CULTIVATION_FLOWERS,
  FLOWER_LAYOUT_LABELS,
  type FlowerLayout,
} from "@brindova/content/cultivation";
import { MAX_CRAFT_BATCH } from "@brindova/content/recipes/lookup";
import { useState } from "react";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { CraftBatchField } from "../crafting/CraftBatchField";
import { type CraftQuote, CraftQuoteReview } from "../crafting/CraftQuoteReview";
import { isStanding } from "../crafting/QuotedWork";
import type { CultivationProps } from "./station";

/** First the flower and its place, then the price as the server names it. */
export function FlowerGrowForm({ profile, pending, onAction, onFindResource }: CultivationProps) {
  const [flower, setFlower] = useState<BaseFlower>("sea-aster");
  const [layout, setLayout] = useState<FlowerLayout | "">("");
  const [batch, setBatch] = useState(1);
  const [quote, setQuote] = useState<CraftQuote | null>(null);
  const { t, locale } = useI18n();
  // These belong to the picked flower, not to the picked layout: the clue names the flower's own
  // layout, whatever is chosen in the field.
  const { color, layout: ownLayout } = CULTIVATION_FLOWERS[flower];
  const name = told(locale, CULTIVATION_FLOWERS[flower].name);
  // Review and grow both send this object. For a sea-aster with no layout yet, choice would end in
  // a bare colon; the review button is disabled until a layout is chosen, so that isn't sent.
  const wish = { choice: `${flower}:${layout}`, batch_qty: batch };
  // An answer without a quote is stored as null, which leaves the form open.
  const review = () =>
    onAction({ action: "review-grow", ...wish }, (data) =>
      setQuote((data.quote as CraftQuote | undefined) ?? null),
    );

  // While a quote is held the fields are not rendered, so flower, layout and batch can't drift
  // from what was priced. Changing them goes through the edit button, which drops the quote first.
  // This return must stay below the hooks.
  if (quote) {
    // A quote without an id can be read but not grown from, so the button then asks for a new one.
    const isValid = Boolean(quote.id) && isStanding(quote);
    // The quote is cleared in the callback, not on the press, so the review stays on screen until
    // the answer comes.
    const grow = () => onAction({ action: "grow", ...wish, quote_id: quote.id }, () => setQuote(null));
    return (
      <>
        <p>
          <b>
            {name} ×{batch}
          </b>
        </p>
        <CraftQuoteReview quote={quote} onFindResource={onFindResource} />
        <div className="item-actions">
          <HudButton pending={pending} onPress={() => setQuote(null)}>
            {t("craft.editBatch", {}, "Edit batch")}
          </HudButton>
          <HudButton look="primary" pending={pending} onPress={isValid ? grow : review}>
            {isValid
              ? t("garden.grow", { name: batch > 1 ? `${batch}× ${name}` : name }, "Grow {{name}}")
              : t("craft.refreshQuote", {}, "Refresh quote")}
          </HudButton>
        </div>
      </>
    );
  }
  // Unknown flowers can still be picked, which lets the player see their clue, but the review
  // button stays disabled and a hint tells how to learn the pattern.
  const isKnown = (id: BaseFlower) => profile.patterns.includes(id);
  return (
    <>
      <PickField
        label={t("garden.pattern", {}, "Flower pattern")}
        options={(Object.keys(CULTIVATION_FLOWERS) as BaseFlower[]).map((id) => {
          const label = told(locale, CULTIVATION_FLOWERS[id].name);
          if (isKnown(id)) return { id, label };
          return { id, label: t("garden.patternNeeded", { name: label }, "{{name}} · Pattern needed") };
        })}
        picked={flower}
        pick={(id) => {
          setFlower(id as BaseFlower);
          // A layout chosen for the former flower is not carried over, so it has to be chosen
          // again before a review.
          setLayout("");
        }}
      />
      <PickField
        label={t("garden.layout", {}, "Growing layout")}
        options={[
          { id: "", label: t("garden.chooseLayout", {}, "Choose layout") },
          ...Object.entries(FLOWER_LAYOUT_LABELS).map(([id, label]) => ({ id, label: told(locale, label) })),
        ]}
        picked={layout}
        pick={(id) => setLayout(id as FlowerLayout | "")}
      />
      <p className="flower-clue" style={{ borderColor: color }}>
        {t(
          "garden.clue",
          { layout: told(locale, FLOWER_LAYOUT_LABELS[ownLayout]) },
          "Layout clue · {{layout}}",
        )}
      </p>
      <CraftBatchField batch={batch} limit={MAX_CRAFT_BATCH} disabled={pending} onBatch={setBatch} />
      <HudButton
        look="primary"
        aria-label={t("garden.reviewFlower", {}, "Review flower materials")}
        pending={pending}
        disabled={layout === "" || !isKnown(flower)}
        onPress={review}
      >
        {t("craft.reviewCost", {}, "Review materials")}
      </HudButton>
      {!isKnown(flower) && (
        <small>
          {t(
            "garden.learnPattern",
            {},
            "Learn the pattern at the public Cultivation bench or through its discovery route.",
          )}
        </small>
      )}
    </>
  );
}
