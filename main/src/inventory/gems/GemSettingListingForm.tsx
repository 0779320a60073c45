import { gemSettingPriceBand } from "@brindova/content/stewardship";
import type { GemSetting } from "@brindova/protocol/families/craft";
import { useI18n } from "../../i18n";
import { PieceListingForm } from "../market/PieceListingForm";
import { gemSettingName } from "./gemNames";

interface GemSettingListingFormProps {
  gemSettings: readonly GemSetting[];
  pending?: boolean;
  onListGemSetting(settingId: string, unitPrice: number): void;
}

export function GemSettingListingForm({
  gemSettings,
  pending,
  onListGemSetting,
}: GemSettingListingFormProps) {
  const { t, locale } = useI18n();
  const pieces = gemSettings
    .filter(({ status, equipped, buyerBound }) => status === "mounted" && !equipped && !buyerBound)
    .map((setting) => ({
      id: setting.id,
      label: gemSettingName({ t, locale }, setting),
      band: gemSettingPriceBand(setting.baseItemId, setting.gemId),
    }));
  return (
    <PieceListingForm
      title={t("gems.list", {}, "List Lapidary Setting")}
      pieces={pieces}
      pending={pending}
      onList={onListGemSetting}
    />
  );
}
