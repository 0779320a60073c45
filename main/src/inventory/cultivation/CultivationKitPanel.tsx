import { CULTIVATION_KIT_INPUTS } from "@brindova/content/cultivation";
import { PickField, usePick } from "../../ui/choices";
import { Disclosure } from "../../ui/Disclosure";
import { HudButton } from "../../ui/HudButton";
import { MissingGoods } from "./MissingGoods";
import type { CultivationProps } from "./station";

/** The gardener's toolkit, as long as there is a next one to make. */
export function CultivationKitPanel(props: CultivationProps) {
  const { profile, pending, onAction } = props;
  const { expertise, beds } = profile;
  const [bed, pick] = usePick(beds);
  const { rank = 0, toolkit } = expertise ?? {};
  if (rank === 0 || toolkit?.cap === 3) return null;
  if (!toolkit) {
    return (
      <Disclosure summary="Cultivation Kit">
        <p>1 Timber + 1 Brick + 1 Reedbinding</p>
        <MissingGoods {...props} inputs={CULTIVATION_KIT_INPUTS} />
        <HudButton pending={pending} onPress={() => onAction({ action: "toolkit" })}>
          Make Cultivation Kit
        </HudButton>
      </Disclosure>
    );
  }
  if (rank < 2) return null;
  return (
    <Disclosure summary="Fine Cultivation Kit">
      <PickField
        label="Prepared bed"
        options={beds.map(({ id, technique }, index) => ({
          id,
          label: `${technique === "reed" ? "Reed" : "Flower"} Planter Bed ${index + 1}`,
        }))}
        picked={bed?.id}
        pick={pick}
      />
      <HudButton
        pending={pending}
        disabled={!bed}
        onPress={() => onAction({ action: "fine-toolkit", item_id: bed?.id })}
      >
        Use bed to upgrade kit
      </HudButton>
    </Disclosure>
  );
}
