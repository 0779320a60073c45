import { type MouseEvent, type ReactNode, useEffect } from "react";
import { useI18n } from "../../i18n";
import { Dialog } from "../../ui/Dialog";
import { HudButton } from "../../ui/HudButton";
import type { PracticeSnapshot } from "../types";

/** Where the ways out of the sample lead. */
export type WayOut = "#harbour" | "#register" | "#title";

/** What is built, gathered and befriended here ends with the page. Nearly all of it teaches something. */
export function wouldLose({
  structures,
  characterStats: { level, xp },
}: Pick<PracticeSnapshot, "structures" | "characterStats">): boolean {
  return structures.length > 0 || level > 1 || xp > 0;
}

/** The browser's Back leaves too, and on a phone it is easily touched. */
export function useAskOnBack(asks: boolean, ask: (to: WayOut) => void): void {
  useEffect(() => {
    if (!asks) return;
    const stay = () => {
      // Before anybody hears that the address has changed, which would end the sample.
      history.pushState(null, "", "#sample");
      ask("#title");
    };
    window.addEventListener("popstate", stay);
    return () => window.removeEventListener("popstate", stay);
  }, [asks, ask]);
}

interface WayOutLinkProps {
  to: WayOut;
  className?: string;
  "aria-label"?: string;
  /** Takes the place of going there at once. */
  ask?(to: WayOut): void;
  children: ReactNode;
}

export function WayOutLink({ to, ask, children, ...look }: WayOutLinkProps) {
  const follow = (event: MouseEvent) => {
    // Another tab leaves this one as it is.
    if (!ask || event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    ask(to);
  };
  return (
    <a href={to} onClick={follow} {...look}>
      {children}
    </a>
  );
}

export function LeaveQuestion({ to, close }: { to: WayOut; close(): void }) {
  const { t } = useI18n();
  const names: Record<WayOut, string> = {
    "#harbour": t("title.signIn", {}, "Sign in"),
    "#register": t("title.createAccount", {}, "Create account"),
    "#title": t("practice.toTitle", {}, "Title screen"),
  };
  return (
    <Dialog
      title={t("practice.leaveAsk", {}, "Leave the sample?")}
      onClose={close}
      actions={
        <>
          <HudButton look="danger" onPress={() => location.assign(to)}>
            {names[to]}
          </HudButton>
          <HudButton onPress={close}>{t("practice.stay", {}, "Stay here")}</HudButton>
        </>
      }
    >
      <p>
        {t(
          "practice.leaveWhy",
          {},
          "What you built and gathered in the sample ends with it. In the online world your home is saved.",
        )}
      </p>
    </Dialog>
  );
}
