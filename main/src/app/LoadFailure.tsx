import { Component, type ReactNode } from "react";
import { useI18n } from "../i18n";
import { HudButton } from "../ui/HudButton";

/** Catches a screen whose code could not be fetched, which is what a player meets first after a new release. */
export class LoadFailure extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override render() {
    return this.state.failed ? <ReloadOffer /> : this.props.children;
  }
}

function ReloadOffer() {
  const { t } = useI18n();
  return (
    <div className="opening" role="alert">
      <p>{t("app.openFailed", {}, "Brindova could not be opened. Check your connection and try again.")}</p>
      <HudButton look="primary" onPress={() => location.reload()}>
        {t("common.retry", {}, "Retry")}
      </HudButton>
    </div>
  );
}
