import { useI18n } from "../../i18n";

/** Where a design is found again once it is published. */
export function WhereShown() {
  const { t } = useI18n();
  return (
    <small>{t("studio.shownInCatalogue", {}, "Published, it is shown in the Worldwide catalogue.")}</small>
  );
}
