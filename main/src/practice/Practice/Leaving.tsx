import { type MouseEvent, type ReactNode, useEffect, useState } from "react";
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

/** Back, Reload and a closed tab leave too, and on a phone they are easily touched. Answers how one leaves unasked. */
export function useAskBeforeLeaving(asks: boolean, ask: (to: WayOut) => void): (to: WayOut) => void {
  const [chosen, leave] = useState<WayOut | null>(null);
  useEffect(() => {
    if (chosen) location.assign(chosen);
    if (chosen || !asks) return;
    const stay = () => {
      // A friend's invitation leads there.
      const to = location.hash === "#harbour" ? "#harbour" : "#title";
      // Before anybody hears that the address has changed, which would end the sample.
      history.pushState(null, "", "#sample");
      ask(to);
    };
    // Before another page only the browser itself can ask. Back leads there when it is pressed twice.
    const hold = (event: Event) => event.preventDefault();
    window.addEventListener("popstate", stay);
    window.addEventListener("beforeunload", hold);
    return () => {
      window.removeEventListener("popstate", stay);
      window.removeEventListener("beforeunload", hold);
    };
  }, [asks, ask, chosen]);
  return leave;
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

interface LeaveQuestionProps {
  to: WayOut;
  leave(to: WayOut): void;
  close(): void;
}

export function LeaveQuestion({ to, leave, close }: LeaveQuestionProps) {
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
      className="unasked"
      actions={
        <>
          <HudButton look="danger" onPress={() => leave(to)}>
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
