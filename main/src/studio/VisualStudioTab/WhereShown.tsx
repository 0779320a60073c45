/*
 * Picks the sentence by target id: "LANTERN" gets the one that also mentions the Artisan Drafting
 * Table, any other id the one about the catalogue alone.
 */
import { useI18n } from "../../i18n";

/** Where a design is found again once it is published. */
export function WhereShown({ targetId }: { targetId: string }) {
  const { t } = useI18n();
  const text =
    targetId === "LANTERN"
      ? t(
          "studio.namesLanterns",
          {},
          "Published, it is shown in the Worldwide catalogue. A lantern that you craft at the Artisan Drafting Table can bear its name.",
        )
      : t("studio.shownInCatalogue", {}, "Published, it is shown in the Worldwide catalogue.");
  return <small>{text}</small>;
}
