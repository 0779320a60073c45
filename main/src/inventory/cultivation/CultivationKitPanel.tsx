/*
 * Offers the next step of the gardener's toolkit, or nothing when there is none to take. Without a
 * toolkit it lists the materials for the first kit; with one it lets the player pick a prepared
 * bed to use up for the fine kit. Rank and the toolkit's cap decide which of these appears.
 */
import { CULTIVATION_KIT_INPUTS } from "@brindova/content/cultivation";
import { useI18n } from "../../i18n";
import { PickField, usePick } from "../../ui/choices";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { Inputs, MissingGoods } from "./MissingGoods";
import type { CultivationProps } from "./station";

/** The gardener's toolkit, as long as there is a next one to make. */
export function CultivationKitPanel(props: CultivationProps) {
  const { profile, pending, onAction } = props;
  const { t } = useI18n();
  const { expertise, beds } = profile;
  // Called before the early returns, since React needs the same hooks in the same order on each
  // render.
  const [bed, pick] = usePick(beds);
  const { rank = 0, toolkit } = expertise ?? {};
  // Rank 0, which is also the value without expertise, can't make a kit yet, and cap 3 has nothing
  // further to make.
  if (rank === 0 || toolkit?.cap === 3) return null;
  if (!toolkit) {
    return (
      <Disclosure summary={t("garden.kit", {}, "Cultivation Kit")}>
        <Inputs of={CULTIVATION_KIT_INPUTS} />
        <MissingGoods {...props} inputs={CULTIVATION_KIT_INPUTS} />
        <HudButton pending={pending} onPress={() => onAction({ action: "toolkit" })}>
          {t("garden.makeKit", {}, "Make Cultivation Kit")}
        </HudButton>
      </Disclosure>
    );
  }
  // The first kit needs rank 1 and the fine one rank 2, so at rank 1 the panel disappears once the
  // first kit is made.
  if (rank < 2) return null;
  return (
    <Disclosure summary={t("garden.fineKit", {}, "Fine Cultivation Kit")}>
      <PickField
        label={t("garden.preparedBed", {}, "Prepared bed")}
        options={beds.map(({ id, technique }, index) => ({
          id,
          label:
            technique === "reed"
              ? t("garden.reedBedNumber", { number: index + 1 }, "Reed Planter Bed {{number}}")
              : t("garden.flowerBedNumber", { number: index + 1 }, "Flower Planter Bed {{number}}"),
        }))}
        picked={bed?.id}
        pick={pick}
      />
      <HudButton
        pending={pending}
        disabled={!bed}
        onPress={() => onAction({ action: "fine-toolkit", item_id: bed?.id })}
      >
        {t("garden.useBed", {}, "Use bed to upgrade kit")}
      </HudButton>
    </Disclosure>
  );
}
