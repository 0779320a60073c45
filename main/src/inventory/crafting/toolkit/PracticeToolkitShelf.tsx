/*
 * Shows one practice's toolkit shelf inside a fold-out whose title carries the practice and the
 * player's rank. Rank and the toolkit already owned decide whether a toolkit can be made or
 * upgraded, and the goals appear below in either case. Making takes two presses of one button: the
 * first asks for a quote, and the second crafts with that quote's id while it still stands. The
 * journal matches goal ids against the player's accomplishments and offers the part check while
 * that goal is unearned. Requests leave through the send function handed down in the props.
 */
import type { ModuleKind } from "@brindova/content/cabin";
import { CRAFT_EXPERTISE_RANKS } from "@brindova/content/crafting/expertise";
import {
  SPECIALIST_PRACTICES,
  type SpecialistPractice,
  toolkitRecipe,
} from "@brindova/content/crafting/practice";
import type { Player } from "@brindova/protocol/gameState";
import { useState } from "react";
import { amountOf, useI18n } from "../../../i18n";
import { useItemNames } from "../../../i18n/item-names";
import { told } from "../../../i18n/told";
import { PickField, usePick } from "../../../ui/choices";
import { Disclosure } from "../../../ui/Disclosure";
import { HudButton } from "../../../ui/HudButton";
import { ItemArt } from "../../../ui/ItemArt";
import { BuildingPartArt } from "../../../ui/ItemArt/BuildingPartArt";
import { useUntilSeen } from "../../../ui/useUntilSeen";
import { type CraftQuote, CraftQuoteReview } from "../CraftQuoteReview";
import { type CraftShelf, isOpenQuote } from "../station";
import { practiceGoals } from "./goals";

export type PracticeProgress = NonNullable<Player["technicalWorkshops"]>[SpecialistPractice];

/**
 * The inherited view is the progress in this one practice, and practice says which one. Both must
 * belong together, because titles, recipes and goals are looked up by practice while rank and
 * accomplishments come from view.
 */
export interface PracticeToolkitShelfProps extends CraftShelf<PracticeProgress> {
  practice: SpecialistPractice;
}

/** Masonry or lightcraft: its toolkit, and what a maker has reached in it. */
export function PracticeToolkitShelf(props: PracticeToolkitShelfProps) {
  const { practice, view } = props;
  const { locale } = useI18n();
  const { rank, toolkit } = view;
  // Only a toolkit with cap 2 can be upgraded. No toolkit at all gives false here, which leads to
  // the first recipe instead.
  const isUpgrade = toolkit?.cap === 2;
  // Without a toolkit, rank 1 is enough to make one. With cap 2, rank 1 shows nothing and rank 2
  // shows the upgrade. A toolkit with another cap leaves nothing to do, so Kit is not rendered.
  const canAct = isUpgrade ? rank >= 2 : !toolkit && rank >= 1;
  return (
    <Disclosure
      summary={`${told(locale, SPECIALIST_PRACTICES[practice].title)} · ${told(locale, CRAFT_EXPERTISE_RANKS[rank])}`}
    >
      <div className="craft-shelf">
        {canAct && <Kit {...props} isUpgrade={isUpgrade} />}
        <Journal {...props} />
      </div>
    </Disclosure>
  );
}

function Kit(props: PracticeToolkitShelfProps & { isUpgrade: boolean }) {
  const { practice, parts, send, onFindResource, isUpgrade } = props;
  const { t, locale } = useI18n();
  const pending = useUntilSeen(props.pending);
  const nameOf = useItemNames();
  const { part: partId } = SPECIALIST_PRACTICES[practice];
  const recipe = toolkitRecipe(practice, isUpgrade);
  // The upgrade uses up one particular part, so the choice is narrowed to held parts of this
  // practice's kind. With none held, part is undefined and the upgrade button stays disabled.
  const fitted = parts.filter(({ item }) => item === partId);
  const [part, pickPart] = usePick(fitted);
  const [quote, setQuote] = useState<CraftQuote | null>(null);
  // A quote for another recipe id counts as none, which matters when isUpgrade changes the recipe
  // under a kept quote. One that no longer stands is still displayed, but the button goes back to
  // asking for a new one.
  const isPriced = isOpenQuote(quote, recipe.id);
  // Quote and craft send this same object, so both name the same recipe and part. For a first
  // toolkit the spread adds nothing and only recipe_id goes out.
  const wish = { recipe_id: recipe.id, ...(isUpgrade && part && { fitted_part_id: part.id }) };
  const review = () =>
    send("CRAFT_QUOTE", wish, (data) => setQuote((data.quote as CraftQuote | undefined) ?? null));
  // The quote is dropped in the success callback, not on the press, so it stays in view until
  // then.
  const make = () => send("CRAFT_ITEM", { ...wish, quote_id: quote?.id }, () => setQuote(null));
  return (
    <>
      <p className="craft-output">
        <ItemArt itemId="BUILD_MALLET" size={32} />
        <b>{told(locale, recipe.name)}</b>
      </p>
      {isUpgrade && (
        <PickField
          label={t("toolkit.part", {}, "Fitted part")}
          options={fitted.map(({ id }, index) => ({ id, label: `${nameOf(partId)} ${index + 1}` }))}
          picked={part?.id}
          pick={(id) => {
            pickPart(id);
            // The quote was asked for with the former part's id, so another part needs a new one.
            setQuote(null);
          }}
        />
      )}
      {quote?.recipeId === recipe.id ? (
        <CraftQuoteReview quote={quote} onFindResource={onFindResource} />
      ) : (
        <p>{recipe.inputs.map(({ itemId, qty }) => amountOf(locale, qty, nameOf(itemId))).join(" + ")}</p>
      )}
      <HudButton
        look="primary"
        pending={pending}
        disabled={isUpgrade && !part}
        onPress={isPriced ? make : review}
      >
        {isPriced
          ? isUpgrade
            ? t("toolkit.upgrade", {}, "Upgrade toolkit")
            : t("toolkit.make", {}, "Make toolkit")
          : t("toolkit.review", {}, "Review toolkit materials")}
      </HudButton>
    </>
  );
}

function Journal(props: PracticeToolkitShelfProps) {
  const { practice, view } = props;
  const i18n = useI18n();
  const { t } = i18n;
  // Widened to plain strings so that includes accepts the goal ids, which practiceGoals returns as
  // strings.
  const earned: readonly string[] = view.accomplishments;
  return (
    <Disclosure summary={t("toolkit.journal", { count: earned.length }, "Journal · {{count}}/10")}>
      <div className="craft-shelf">
        <ul className="craft-goals">
          {practiceGoals(i18n, practice).map(([id, text]) => (
            <li key={id}>
              {text}
              {earned.includes(id) && <b className="gain">{t("joinery.earned", {}, "Earned")}</b>}
            </li>
          ))}
        </ul>
        {view.rank >= 1 && !earned.includes("design-demonstration") && <FitCheck {...props} />}
      </div>
    </Disclosure>
  );
}

function FitCheck({ practice, pending, send }: PracticeToolkitShelfProps) {
  const nameOf = useItemNames();
  const { t, locale } = useI18n();
  const { prompt, choices } = SPECIALIST_PRACTICES[practice].layout;
  // The pick starts at FRAME for either practice and lives only here; it is sent together with the
  // practice when the button is pressed.
  const [part, choose] = useState<ModuleKind>("FRAME");
  return (
    <>
      <p>{told(locale, prompt)}</p>
      <div className="craft-top">
        <svg viewBox="0 0 48 48" width={42} height={42} aria-hidden="true">
          <BuildingPartArt itemId={part} />
        </svg>
        <PickField
          label={t("toolkit.choosePart", {}, "Part")}
          options={choices.map((id) => ({ id, label: nameOf(id) }))}
          picked={part}
          pick={(id) => choose(id as ModuleKind)}
        />
        <HudButton pending={pending} onPress={() => send("CRAFT_DESIGN", { practice, part })}>
          {t("toolkit.check", {}, "Check fit")}
        </HudButton>
      </div>
    </>
  );
}
