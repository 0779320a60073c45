import { Component, type ReactNode, Suspense } from "react";
import { useI18n } from "../i18n";
import { HudDialog } from "./Dialog";
import { FreshStart } from "./FreshStart";
import { HudButton } from "./HudButton";

interface OnDemandProps {
  /** Also takes away the word on what could not be shown. What nobody has opened stays away without a word. */
  close?(): void;
  children: ReactNode;
}

/**
 * Around a screen whose code is fetched when the player opens it. Without a connection, or after a new release, it does
 * not come: the world behind plays on all the same.
 */
export class OnDemand extends Component<OnDemandProps, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override render() {
    const { close, children } = this.props;
    if (!this.state.failed) {
      return (
        <FreshStart>
          <Suspense>{children}</Suspense>
        </FreshStart>
      );
    }
    const retry = () => this.setState({ failed: false });
    return close ? <SecondTry retry={retry} close={close} /> : null;
  }
}

/** Some browsers never ask again for code that did not come, and after a new release only the new page has it. */
function SecondTry({ retry, close }: { retry(): void; close(): void }) {
  const { t } = useI18n();
  return (
    <HudDialog title={t("app.screenFailed", {}, "This could not be opened")} close={close}>
      <p>{t("app.screenFailedHelp", {}, "Check your connection and reload Brindova.")}</p>
      <HudButton look="primary" onPress={() => location.reload()}>
        {t("app.reload", {}, "Reload")}
      </HudButton>
      <HudButton onPress={retry}>{t("common.retry", {}, "Retry")}</HudButton>
    </HudDialog>
  );
}
