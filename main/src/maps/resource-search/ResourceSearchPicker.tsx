/*
 * Shows one select of everything that can be searched for, and below it a hint about the current
 * choice. The component keeps no choice of its own: the focus comes in as a prop, a change goes
 * out through onFindResource, and the parent has to pass the new focus back. The hint comes from
 * the state handed in or, without one, is worked out here from the focus and the player's position
 * and level.
 */
import { PLACED_GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/placed";
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { RESOURCE_SEARCH_CATALOG } from "@brindova/content/resource-catalog/search-catalog";
import { RESOURCE_SOURCES } from "@brindova/content/resource-catalog/sources";
import { useId } from "react";
import { amountOf, useI18n } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { type ResourceFocusTarget, resolveResourceFocus } from "./resolve";

interface ResourceSearchPickerProps {
  /**
   * The value of an option, such as "source:" and an id, or null when nothing is looked for.
   */
  focusId: string | null;
  /**
   * Takes the place of the target worked out here. Null counts as not given, just like undefined.
   */
  state?: ResourceFocusTarget | null;
  characterLevel?: number;
  playerX?: number;
  playerY?: number;
  hasCircuits?: boolean;
  /**
   * Gets null both for the empty option and for the button that stops the search.
   */
  onFindResource(focusId: string | null): void;
}

/**
 * Matches only at the start and takes the space after the sentence with it, so the rest of the
 * hint begins cleanly. A hint without it stays whole.
 */
const NOTHING_NEAR = /^No harvestable source is confirmed nearby\. /;

/** Everything that can be looked for in the world. */
export function ResourceSearchPicker(props: ResourceSearchPickerProps) {
  // The defaults stand in for undefined only: without a position the search is resolved from (0,
  // 0), at level 1.
  const { focusId, characterLevel = 1, playerX = 0, playerY = 0, hasCircuits = true, onFindResource } = props;
  const { t, locale } = useI18n();
  const id = useId();
  const target =
    props.state ??
    resolveResourceFocus(focusId, [], { x: playerX, y: playerY, level: characterLevel, hasCircuits });
  // The prefixes "circuit:", "source:" and "item:" keep ids from different lists apart within one
  // select. Raw materials that are available are left out of the last group; raw ones that aren't
  // stay in it, marked as coming. An entry without an itemId is named by its own id. Without
  // circuits their whole group is gone, and resolving the focus is told so too.
  return (
    <div className="resource-picker">
      <div className="field">
        <label htmlFor={id}>{t("res.findResource", {}, "Find a resource")}</label>
        <select
          id={id}
          value={focusId ?? ""}
          onChange={(event) => onFindResource(event.target.value || null)}
        >
          <option value="">{t("res.chooseMaterial", {}, "Choose a material or source")}</option>
          {hasCircuits && (
            <optgroup label={t("res.gatheringRoutes", {}, "Gathering routes (4-node circuits)")}>
              {PLACED_GATHERING_CIRCUITS.map(({ id: circuitId, name, totalYield, itemId }) => (
                <option key={circuitId} value={`circuit:${circuitId}`}>
                  {told(locale, name)} · {amountOf(locale, totalYield, nameOfItem(t, itemId))}
                </option>
              ))}
            </optgroup>
          )}
          {Object.values(REGION_PROGRESSION).map(({ regionId, title }) => (
            <optgroup key={regionId} label={regionName(t, regionId, title)}>
              {RESOURCE_SOURCES.filter((source) => source.regionId === regionId).map((source) => (
                <option key={source.id} value={`source:${source.id}`}>
                  {told(locale, source.name)} ·{" "}
                  {t("vitals.levelShort", { level: source.minLevel }, "Lv {{level}}")}
                </option>
              ))}
            </optgroup>
          ))}
          <optgroup label={t("res.gemsPlants", {}, "Gemstones, plants & prepared materials")}>
            {RESOURCE_SEARCH_CATALOG.filter(({ kind, available }) => kind !== "raw" || !available).map(
              (entry) => (
                <option key={entry.id} value={`item:${entry.itemId ?? entry.id}`}>
                  {told(locale, entry.name)}
                  {!entry.available && ` · ${t("common.coming", {}, "Coming")}`}
                </option>
              ),
            )}
          </optgroup>
        </select>
      </div>
      {focusId && (
        <HudButton onPress={() => onFindResource(null)}>{t("res.stopFinding", {}, "Stop finding")}</HudButton>
      )}
      {target && <StatusLine>{told(locale, target.hint.replace(NOTHING_NEAR, ""))}</StatusLine>}
    </div>
  );
}
