/*
 * Draws the house's grounds as a grid of buttons with a legend, and turns a tap on a cell into the
 * id of a room place. The states of the cells come from groundCells and the place under a tap from
 * roomPlaceAt, both by the same index. Without pick it is only a picture.
 */
import { type Translate, useI18n } from "../../i18n";
import { type CellState, type FloorPlan, groundCells, roomPlaceAt, type VerticalSurvey } from "./board";

interface GroundsProps {
  plan: FloorPlan;
  survey: VerticalSurvey | null;
  chosen?: { x: number; y: number };
  /** By the id of a place for a room. */
  pick?(id: string): void;
}

/** For eyes and pointers: the fields beside it say and do the same in words. */
export function Grounds({ plan, survey, chosen, pick }: GroundsProps) {
  const { t } = useI18n();
  // Also false when the survey has no place to offer. Then all cells are disabled, and "Free"
  // leaves the legend.
  const canPick = pick !== undefined && plan.legalRooms.length > 0;
  return (
    <>
      {canPick && <p>{t("floors.pick", {}, "Tap the plan where the new room should be.")}</p>}
      <div className="floor-grounds" aria-hidden="true">
        {groundCells(plan, chosen, survey).map((state, index) => {
          // Undefined disables the cell. A cell drawn as taken can still be tapped if a legal
          // place covers it.
          const place = canPick ? roomPlaceAt(plan, index) : undefined;
          return (
            <button
              key={index}
              type="button"
              tabIndex={-1}
              data-state={state}
              disabled={!place}
              onClick={() => place && pick?.(slotId(place))}
            />
          );
        })}
      </div>
      <ul className="floor-legend" aria-hidden="true">
        {LEGEND.filter(([state]) => state !== "free" || canPick).map(([state, name]) => (
          <li key={state} data-state={state}>
            {name(t)}
          </li>
        ))}
      </ul>
    </>
  );
}

const LEGEND: readonly (readonly [CellState, (t: Translate) => string])[] = [
  ["free", (t) => t("floors.legendFree", {}, "Free")],
  ["selected", (t) => t("floors.legendChosen", {}, "Chosen")],
  ["built", (t) => t("floors.legendBuilt", {}, "Room")],
  ["protected", (t) => t("floors.legendProtected", {}, "Taken")],
];

/**
 * The plan and the field of room slots must agree on this id: a place at x 3, y 4 is "3:4" in
 * both.
 */
export const slotId = ({ x, y }: { x: number; y: number }) => `${x}:${y}`;
