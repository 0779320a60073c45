/*
 * Lets the player put one of the offered designs on an object or take the present one off. The
 * component itself remembers only the picked product id; what is worn and what is allowed come
 * from `result`. A save brings new credits, which go up through `onSaved` so that the owner can
 * pass them down again.
 */
import type { CraftCreditsResult } from "@brindova/protocol/rest/credits";
import { useState } from "react";
import { useI18n } from "../i18n";
import * as craftCreditsClient from "../network/craftCreditsClient";
import { messageOf } from "../network/messageOf";
import { PickField } from "../ui/choices";
import { HudButton } from "../ui/HudButton";
import { StatusLine } from "../ui/StatusLine";
import { useActions } from "../ui/useActions";

interface CreatorMarkPickerProps {
  objectId: string;
  result: CraftCreditsResult;
  onSaved(result: CraftCreditsResult): void;
}

/** Puts an approved design on a work, or takes it off. */
export function CreatorMarkPicker({ objectId, result, onSaved }: CreatorMarkPickerProps) {
  const { t } = useI18n();
  const [chosen, choose] = useState("");
  const { isBusy, status, run } = useActions((failure) =>
    messageOf(failure, t("project.markApplyFailed", {}, "Could not set the creator design.")),
  );
  const { mark, markChoices = [], canRemoveMark } = result;
  // With nothing to put on and nothing to take off no controls are drawn. Hooks have to stay above
  // this return.
  if (markChoices.length === 0 && !canRemoveMark) return null;
  // Searched on each render, so a product that is no longer offered stops counting as picked.
  const choice = markChoices.find(({ productId }) => productId === chosen);
  // Product and version must both match: if version 1 is worn and version 2 is offered, the design
  // can still be applied.
  const isWorn = mark?.productId === choice?.productId && mark?.version === choice?.version;
  // `null` takes the design off. `onSaved` is reached only when the save succeeds.
  const change = (next: { productId: string; version: number } | null) =>
    run(async () => onSaved(await craftCreditsClient.saveCraftMark(objectId, next)));
  return (
    <div className="credit-actions">
      {markChoices.length > 0 && (
        <>
          <PickField
            label={t("project.creatorDesign", {}, "Creator design")}
            options={[
              { id: "", label: t("project.chooseCreatorDesign", {}, "Choose an approved design") },
              ...markChoices.map(({ productId, title }) => ({ id: productId, label: title })),
            ]}
            picked={choice?.productId}
            pick={choose}
          />
          <HudButton
            pending={isBusy}
            disabled={!choice || isWorn}
            onPress={() => choice && change({ productId: choice.productId, version: choice.version })}
          >
            {t("project.applyMark", {}, "Apply design")}
          </HudButton>
        </>
      )}
      {canRemoveMark && (
        <HudButton pending={isBusy} onPress={() => change(null)}>
          {t("project.removeMark", {}, "Remove design")}
        </HudButton>
      )}
      {status && <StatusLine tone="bad">{status}</StatusLine>}
    </div>
  );
}
