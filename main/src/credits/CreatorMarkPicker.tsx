import type { CraftCreditsResult } from "@brindova/protocol/rest/credits";
import { useState } from "react";
import { useI18n } from "../i18n";
import * as craftCreditsClient from "../network/craftCreditsClient";
import { messageOf } from "../studio/messageOf";
import { PickField } from "../ui/choices";
import { HudButton } from "../ui/HudButton";
import { StatusLine } from "../ui/StatusLine";

interface CreatorMarkPickerProps {
  objectId: string;
  result: CraftCreditsResult;
  onSaved(result: CraftCreditsResult): void;
}

/** Puts an approved design on a work, or takes it off. */
export function CreatorMarkPicker({ objectId, result, onSaved }: CreatorMarkPickerProps) {
  const { t } = useI18n();
  const [chosen, choose] = useState("");
  const [busy, setBusy] = useState(false);
  const [status, setStatus] = useState("");
  const { mark, markChoices = [], canRemoveMark } = result;
  if (markChoices.length === 0 && !canRemoveMark) return null;
  const choice = markChoices.find(({ productId }) => productId === chosen);
  const isWorn = mark?.productId === choice?.productId && mark?.version === choice?.version;
  const change = async (next: { productId: string; version: number } | null) => {
    setBusy(true);
    setStatus("");
    try {
      onSaved(await craftCreditsClient.saveCraftMark(objectId, next));
    } catch (error) {
      const otherwise = t("project.markApplyFailed", {}, "Could not set the creator design.");
      setStatus(messageOf(error, otherwise));
    }
    setBusy(false);
  };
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
            pending={busy}
            disabled={!choice || isWorn}
            onPress={() => choice && void change({ productId: choice.productId, version: choice.version })}
          >
            {t("project.applyMark", {}, "Apply design")}
          </HudButton>
        </>
      )}
      {canRemoveMark && (
        <HudButton pending={busy} onPress={() => void change(null)}>
          {t("project.removeMark", {}, "Remove design")}
        </HudButton>
      )}
      {status && <StatusLine tone="bad">{status}</StatusLine>}
    </div>
  );
}
