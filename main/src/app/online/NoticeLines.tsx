/*
 * Shows the latest notice and the latest news of materials, and draws nothing where
 * `PLUGGED.GameplayHUD` is set. Both status paragraphs stay on the page while empty, because
 * screen readers announce changes inside a live region that is already there.
 */
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { HudButton } from "../../ui/HudButton";
import { PLUGGED } from "./plugged";

/** What just happened, while no gameplay screens say it. */
export function NoticeLines() {
  const { notices } = useShellServices();
  const notice = useShell((state) => state.notice);
  const materials = useShell((state) => state.materialNotice);
  if (PLUGGED.GameplayHUD) return null;
  return (
    <div className="notice-lines" data-empty={(!notice && !materials) || undefined}>
      <p role="status" className="notice-materials">
        {materials}
      </p>
      <p role="status" dir="auto">
        {notice}
      </p>
      {notice && (
        <HudButton icon="close" look="quiet" aria-label="Dismiss notice" onPress={notices.dismiss} />
      )}
    </div>
  );
}
