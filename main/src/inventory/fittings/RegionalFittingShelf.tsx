import type { Inventory } from "@brindova/content/items/types";
import { getMachine } from "@brindova/content/machines";
import { recipeForOutput } from "@brindova/content/recipes/lookup";
import { REGIONAL_FITTINGS, type RegionalFittingId } from "@brindova/content/regional/fittings";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import type { ReactNode } from "react";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { PickField, usePick } from "../../ui/choices";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import "../crafting/crafting.css";
import "./fittings.css";
import { carriedFittings, describedFitting, fittingsFor, surveyOf } from "./candidates";

export interface RegionalFittingShelfProps {
  /** The structure that the player opened. */
  target: Pick<WorldStructure, "id" | "templateId" | "regionalFitting">;
  bag: Inventory;
  level: number;
  pending?: boolean;
  cropGrowing?: boolean;
  /** The plot has a glass cloche. */
  cloche?: boolean;
  onFit(itemId: RegionalFittingId): void;
  onUnfit(): void;
  onSurvey(sourceId: string): void;
}

/** What one of the small things around a house wears, or could wear. */
export function RegionalFittingShelf(props: RegionalFittingShelfProps) {
  const { target, bag, level, cropGrowing, cloche } = props;
  const { templateId, regionalFitting } = target;
  if (fittingsFor(templateId).length === 0) return null;
  if (regionalFitting) return <Fitted {...props} fittingId={regionalFitting} />;
  const isPlot = templateId === "FARM_PLOT";
  const carried = carriedFittings(templateId, bag, level);
  if (isPlot && (cloche || cropGrowing || carried.length === 0)) return null;
  return <Unfitted {...props} carried={carried} isPlot={isPlot} />;
}

type FittedProps = RegionalFittingShelfProps & { fittingId: RegionalFittingId };

function Fitted({ fittingId, pending, cropGrowing, onUnfit, onSurvey }: FittedProps) {
  const { t, locale } = useI18n();
  const { effect } = REGIONAL_FITTINGS[fittingId];
  const name = nameOfItem(t, fittingId);
  const survey = surveyOf(t, fittingId);
  const [source, pick] = usePick(survey?.sources ?? []);
  return (
    <section className="fitting">
      <p className="craft-output">
        <ItemArt itemId={fittingId} />
        <span>
          <b>{name}</b>
          <small>{told(locale, effect)}</small>
        </span>
      </p>
      {survey && source && (
        <div className="item-actions">
          <PickField
            label={t(survey.labelKey, {}, survey.label)}
            options={survey.sources}
            picked={source.id}
            pick={pick}
          />
          <HudButton look="primary" pending={pending} onPress={() => onSurvey(source.id)}>
            {t("fitting.survey", {}, "Survey")}
          </HudButton>
        </div>
      )}
      {cropGrowing ? (
        <p>{t("fitting.harvestFirst", {}, "Harvest before lifting the cover.")}</p>
      ) : (
        <Disclosure summary={t("fitting.recover", {}, "Recover fitting")}>
          <HudButton pending={pending} onPress={onUnfit}>
            {t("fitting.lift", { name }, "Lift {{name}}")}
          </HudButton>
        </Disclosure>
      )}
    </section>
  );
}

interface UnfittedProps extends RegionalFittingShelfProps {
  carried: readonly RegionalFittingId[];
  isPlot: boolean;
}

function Unfitted({ target, level, pending, onFit, carried, isPlot }: UnfittedProps) {
  const { t, locale } = useI18n();
  const [chosen, pick] = usePick(carried.map((id) => ({ id })));
  const fittingId = chosen?.id ?? describedFitting(target.templateId, level);
  const { effect, minLevel } = REGIONAL_FITTINGS[fittingId];
  const name = nameOfItem(t, fittingId);
  const frame = (content: ReactNode) =>
    isPlot ? (
      <Disclosure summary={t("fitting.fitCover", {}, "Fit a cover")}>{content}</Disclosure>
    ) : (
      <section className="fitting">{content}</section>
    );
  if (!chosen) return frame(<CraftHint fittingId={fittingId} name={name} level={minLevel} />);
  return frame(
    <>
      {carried.length > 1 && (
        <PickField
          label={isPlot ? t("fitting.cover", {}, "Cover") : t("fitting.fittingLabel", {}, "Fitting")}
          options={carried.map((id) => ({ id, label: nameOfItem(t, id) }))}
          picked={chosen.id}
          pick={pick}
        />
      )}
      <p>{told(locale, effect)}</p>
      <HudButton look="primary" pending={pending} onPress={() => onFit(chosen.id)}>
        {t("fitting.fitItem", { name }, "Fit {{name}}")}
      </HudButton>
    </>,
  );
}

interface CraftHintProps {
  fittingId: RegionalFittingId;
  name: string;
  level: number;
}

function CraftHint({ fittingId, name, level }: CraftHintProps) {
  const { t, locale } = useI18n();
  const recipe = recipeForOutput(fittingId);
  const station = getMachine(recipe?.requiredMachine ?? "")?.name ?? "Timber Workbench";
  return (
    <p>
      {station === "Timber Workbench"
        ? t(
            "fitting.craftHint",
            { name, level },
            "Craft a {{name}} at a Timber Workbench (Lv {{level}}) and bring it here in your Backpack.",
          )
        : t(
            "fitting.craftHintStation",
            { name, station: told(locale, station), level },
            "Craft a {{name}} at a {{station}} (Lv {{level}}) and bring it here in your Backpack.",
          )}
    </p>
  );
}
