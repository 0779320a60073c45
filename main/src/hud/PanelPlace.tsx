import { type ReactNode, Suspense, useEffect, useRef } from "react";
import { useShellServices } from "../harbour/shell/shell";
import { useShell } from "../harbour/shell/store";
import { useActor, useGame, useNotice } from "../harbour/shell/world";
import { useI18n } from "../i18n";
import { HudDialog } from "../ui/Dialog";
import { OnDemand } from "../ui/OnDemand";
import { NewsLine } from "../ui/StatusLine";
import { AnswerPerson } from "./AnswerPerson";
import type { Panel, PanelProps } from "./panel";
import { ReportSignal, SignalPicture } from "./ReportSignal";

/** The open panel, until it is closed or the player has gone where it is of no use. */
export function PanelPlace({ panel, ...props }: PanelProps & { panel: Panel }) {
  const { t } = useI18n();
  const { station, close } = props;
  const game = useGame();
  const actor = useActor();
  useReadNotices();
  const isOver = panel.isOver?.(game, actor, station) ?? false;
  useEffect(() => {
    if (isOver) close();
  });
  if (isOver) return null;
  const screen = (
    <Suspense>
      <panel.Screen {...props} />
    </Suspense>
  );
  return (
    <OnDemand close={close}>
      {panel.title ? (
        <HudDialog title={panel.title(t, game)} close={close}>
          <PanelNotice>
            <AnswerPerson />
          </PanelNotice>
          {screen}
        </HudDialog>
      ) : (
        <>
          {panel.withNotices && <PanelNotice />}
          {screen}
        </>
      )}
    </OnDemand>
  );
}

const READ_MS = 2500;

/** What stood in a panel long enough to be read doesn't come again when it closes. */
function useReadNotices(): void {
  const { notices } = useShellServices();
  const notice = useNotice();
  const shown = useRef({ notice: "", at: 0 });
  useEffect(() => {
    shown.current = { notice, at: performance.now() };
  }, [notice]);
  useEffect(
    () => () => {
      // What came as the panel closed was never in it.
      const { notice, at } = shown.current;
      if (performance.now() - at >= READ_MS) notices.forget(notice);
    },
    [notices],
  );
}

/** A panel lies over the notices, so it shows them too: above itself, where no button moves when they come and go. */
function PanelNotice({ children }: { children?: ReactNode }) {
  const news = useNotice();
  // Without the button for an answer it waits until the panel closes.
  const question = useShell(({ asked }) => (children ? asked?.text : undefined));
  const notice = news || question || "";
  return (
    <div className={notice ? "hud-toast panel-notice unasked" : "visually-hidden"}>
      <SignalPicture />
      <NewsLine>{notice}</NewsLine>
      <ReportSignal />
      {!news && children}
    </div>
  );
}
