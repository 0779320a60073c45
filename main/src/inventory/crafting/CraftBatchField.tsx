/*
 * Lets the player type a batch size and clamps it to 1 through the limit before passing it on:
 * with a limit of 10, 0 becomes 1 and 25 becomes 10.
 */
import { useI18n } from "../../i18n";
import { NumberDraft } from "../../ui/NumberDraft";

interface CraftBatchFieldProps {
  batch: number;
  limit: number;
  disabled?: boolean;
  onBatch(batch: number): void;
}

export function CraftBatchField({ batch, limit, disabled, onBatch }: CraftBatchFieldProps) {
  const { t } = useI18n();
  return (
    <NumberDraft
      label={t("craft.batch", {}, "Batch")}
      value={batch}
      min={1}
      max={limit}
      disabled={disabled}
      onValue={(typed) => onBatch(Math.min(limit, Math.max(1, typed)))}
    />
  );
}
