import { useI18n } from "../../i18n";
import { messageOf } from "../../network/messageOf";
import { type Action, useActions } from "../../ui/useActions";
import { useFocusBack } from "../../ui/useFocusBack";

/** One change of the account at a time. The focus comes back to what was pressed. */
export function useAction() {
  const { t } = useI18n();
  const { isBusy, status, setStatus, run } = useActions((failure) =>
    messageOf(failure, t("settings.tryAgain", {}, "Please try again.")),
  );
  const holdFocus = useFocusBack(isBusy);
  return {
    busy: isBusy,
    error: status,
    forgetError: () => setStatus(""),
    run: (action: Action) => {
      holdFocus();
      return run(action);
    },
  };
}
