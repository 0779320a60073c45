/*
 * Draws one row for each hybrid in the catalogue, with its two parents and a button that asks for
 * the breeding. The parents are looked up among the player's own flowers, and that lookup decides
 * both which names are marked as in stock and whether the button can be pressed. Nothing is
 * changed here: the request leaves through onAction.
 */
import {
  type BaseFlower,
  CULTIVATION_FLOWERS,
  CULTIVATION_HYBRIDS,
  type HybridFlower,
} from "@brindova/content/cultivation";
import { useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import type { CultivationProps } from "./station";

/** Two blossoms of different kinds become one of a new kind. */
export function HybridBreeding({ profile, pending, onAction }: CultivationProps) {
  const { t, locale } = useI18n();
  if (!profile.lessons.includes("hybrids")) {
    return <p>{t("garden.hybridsFirst", {}, "Complete the hybrid lesson to preview parent pairs.")}</p>;
  }
  return (
    <>
      {(Object.keys(CULTIVATION_HYBRIDS) as HybridFlower[]).map((id) => {
        const { color, parents } = CULTIVATION_HYBRIDS[id];
        const name = told(locale, CULTIVATION_HYBRIDS[id].name);
        // The order of parents is kept, so one belongs to parents[0] and other to parents[1]. With
        // three flowers of a kind the earliest in the list is offered; a kind the player lacks
        // gives undefined, which disables the button.
        const [one, other] = parents.map((kind) => profile.flowers.find((flower) => flower.kind === kind));
        const nameOf = (kind: BaseFlower, flower?: object) => (
          <span className={flower && "in-stock"}>{told(locale, CULTIVATION_FLOWERS[kind].name)}</span>
        );
        return (
          <div key={id} className="hybrid">
            <p className="flower-clue" style={{ borderColor: color }}>
              <b>{name}</b>
              <small>
                {nameOf(parents[0], one)} + {nameOf(parents[1], other)}
              </small>
            </p>
            <HudButton
              pending={pending}
              disabled={!one || !other}
              onPress={() =>
                onAction({ action: "breed", choice: id, item_id: one?.id, parent_id: other?.id })
              }
            >
              {t("garden.breed", { name }, "Breed {{name}}")}
            </HudButton>
          </div>
        );
      })}
      {profile.flowers.length > 0 && (
        <small>{t("garden.showFlowers", {}, "Set your flowers out through Build.")}</small>
      )}
    </>
  );
}
