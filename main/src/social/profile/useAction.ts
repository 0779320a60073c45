import { useState } from "react";
import { useI18n } from "../../i18n";
import { useFocusBack } from "../../ui/useFocusBack";

/** One call to the server at a time, and what went wrong with the last one. */
export function useAction() {
  const { t } = useI18n();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState("");
  const holdFocus = useFocusBack(busy);

  const run = async (action: () => Promise<void>) => {
    holdFocus();
    setBusy(true);
    setError("");
    try {
      await action();
    } catch (failure) {
      setError(
        (failure instanceof Error && failure.message) || t("settings.tryAgain", {}, "Please try again."),
      );
    } finally {
      setBusy(false);
    }
  };
  return { busy, error, run, forgetError: () => setError("") };
}
