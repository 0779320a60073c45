import type { Inventory } from "@brindova/content/items/types";
import {
  FITTING_MATERIAL_SOURCES,
  REGIONAL_FITTINGS,
  type RegionalFittingId,
  type SurveyedMaterials,
} from "@brindova/content/regional/fittings";
import { REGIONAL_FITTING_IDS } from "@brindova/content/regional/ids";
import { resourceSourceById } from "@brindova/content/resource-catalog/sources";
import type { Translate } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";

/** What fits a structure, in the order of the table. */
export function fittingsFor(templateId: string): RegionalFittingId[] {
  return REGIONAL_FITTING_IDS.filter((id) => REGIONAL_FITTINGS[id].target === templateId);
}

/** What the player has brought along and can already fit. */
export function carriedFittings(templateId: string, bag: Inventory, level: number): RegionalFittingId[] {
  return fittingsFor(templateId).filter(
    (id) => REGIONAL_FITTINGS[id].minLevel <= level && bag.slots.some((stack) => stack?.itemId === id),
  );
}

/** What to tell somebody of who has brought nothing: the last that their level reaches. */
export function describedFitting(templateId: string, level: number): RegionalFittingId {
  const fitting = fittingsFor(templateId);
  return fitting.findLast((id) => REGIONAL_FITTINGS[id].minLevel <= level) ?? fitting[0];
}

/** The materials that a survey optic finds; nothing for other fittings. */
export function surveyOf(t: Translate, fittingId: RegionalFittingId) {
  const surveys: Readonly<Partial<Record<string, SurveyedMaterials>>> = FITTING_MATERIAL_SOURCES;
  const survey = surveys[fittingId];
  if (!survey) return undefined;
  const sources = survey.sources.map((id) => {
    const itemId = resourceSourceById(id)?.itemId ?? id;
    return { id, label: nameOfItem(t, itemId) };
  });
  return { sources, labelKey: survey.materialLabelKey, label: survey.materialLabelFallback };
}
