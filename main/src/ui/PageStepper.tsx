/*
 * Renders two buttons around a page count and keeps no state: a press hands the neighbouring page
 * to `onPage`, and the caller must pass it back as `page`. Pages count from 0 but are shown from
 * 1, so page 0 of 3 reads "1 of 3" with the back button disabled.
 */
import { useI18n } from "../i18n";
import { HudButton } from "./HudButton";

interface PageStepperProps {
  label: string;
  /** Counted from 0. */
  page: number;
  pages: number;
  onPage(page: number): void;
}

/** Back and forth through the pages of a list; a single page needs none. */
export function PageStepper({ label, page, pages, onPage }: PageStepperProps) {
  const { t } = useI18n();
  // Covers an empty list with 0 pages too.
  if (pages < 2) return null;
  return (
    <nav aria-label={label} className="page-stepper">
      <HudButton
        icon="back"
        look="quiet"
        aria-label={t("common.previous", {}, "Previous")}
        disabled={page === 0}
        onPress={() => onPage(page - 1)}
      />
      <span aria-live="polite">{t("common.pageOf", { page: page + 1, pages }, "{{page}} of {{pages}}")}</span>
      <HudButton
        icon="next"
        look="quiet"
        aria-label={t("common.next", {}, "Next")}
        disabled={page + 1 >= pages}
        onPress={() => onPage(page + 1)}
      />
    </nav>
  );
}
