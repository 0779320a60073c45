/*
 * Adapts `useActions` to the profile by turning failures into readable text and offering its
 * status as the error to show.
 */
import { useI18n } from "../../i18n";
import { messageOf } from "../../network/messageOf";
import { useActions } from "../../ui/useActions";

/** One change of the account at a time. */
export function useAction() {
  const { t } = useI18n();
  const { isBusy, status, setStatus, run } = useActions((failure) =>
    messageOf(failure, t("settings.tryAgain", {}, "Please try again.")),
  );
  return {
    busy: isBusy,
    error: status,
    // The modal calls this on each change of page, so an old failure does not stay in view.
    forgetError: () => setStatus(""),
    run,
  };
}
