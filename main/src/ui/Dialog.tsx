import { type ReactNode, type Ref, type RefObject, useId, useLayoutEffect, useRef, useState } from "react";
import { useI18n } from "../i18n";
import { type FocusTrapOptions, useModalFocusTrap } from "./focus-trap";
import { GameIcon } from "./GameIcon";
import { HudButton } from "./HudButton";
import type { IconName } from "./icons";
import { AnswerPlace, ErrorLine, NewsLine } from "./StatusLine";
import { scrollAlong } from "./scrollAlong";
import "./panels.css";

export interface DialogProps extends FocusTrapOptions {
  title: string;
  /** Stands before the title. */
  icon?: IconName;
  onClose(): void;
  children: ReactNode;
  /** "side" leaves the building in sight at which one works. On a phone every shape is a sheet from below. */
  shape?: "centre" | "side" | "full";
  /** False leaves the world behind usable: no backdrop and no claim to be modal. */
  modal?: boolean;
  /** A press beside it closes it too. */
  closesOutside?: boolean;
  /** What it is called for those who hear it, where the title says more or less. */
  label?: string;
  /** The name of the close button, else "Close" and the title. */
  closeLabel?: string;
  /** What just happened, told over the edge. */
  notice?: string;
  /** A line under the title for what went wrong. */
  error?: string;
  /** Something is on its way, and nobody leaves before it is done. */
  busy?: boolean;
  /** Of a dialog with several pages. */
  pages?: DialogPages;
  /** Buttons beside the close button. */
  headButtons?: ReactNode;
  /** Main buttons that stay in view while the content scrolls. */
  actions?: ReactNode;
  className?: string;
}

interface DialogPages {
  /** The name of the whole; the title names the page. */
  name: string;
  /** Takes the focus when the page changes, so that the new page is read out. */
  title: Ref<HTMLHeadingElement>;
  /** Leads to the page above; the first page has none. */
  back?(): void;
}

export function Dialog({
  title,
  icon,
  onClose,
  children,
  shape = "centre",
  modal = true,
  closesOutside = false,
  label,
  closeLabel,
  notice,
  error,
  busy = false,
  pages,
  headButtons,
  actions,
  className = "",
  ...focus
}: DialogProps) {
  const { t } = useI18n();
  const panel = useRef<HTMLElement>(null);
  const titleId = useId();
  const [answers, setAnswers] = useState<HTMLElement | null>(null);
  const body = useRef<HTMLDivElement>(null);
  useStillContent(answers, body);
  useModalFocusTrap(panel, true, busy ? undefined : onClose, focus);

  const dialog = (
    <section
      ref={panel}
      role="dialog"
      aria-modal={modal || undefined}
      aria-label={label ?? pages?.name}
      aria-labelledby={label || pages ? undefined : titleId}
      className={`dialog dialog--${shape} ${className}`.trimEnd()}
    >
      <header className="dialog-head">
        {pages?.back && (
          <HudButton
            icon="back"
            look="quiet"
            className="dialog-back"
            aria-label={t("common.back", {}, "Back")}
            disabled={busy}
            onPress={pages.back}
          />
        )}
        {icon && <GameIcon name={icon} />}
        <h2 id={titleId} ref={pages?.title} tabIndex={pages && -1}>
          {title}
        </h2>
        {headButtons}
        <HudButton
          icon="close"
          look="quiet"
          className="dialog-close"
          aria-label={closeLabel ?? t("common.closeNamed", { title }, "Close {{title}}")}
          disabled={busy}
          onPress={onClose}
        >
          <span>{t("common.close", {}, "Close")}</span>
        </HudButton>
      </header>
      <div ref={setAnswers} className="dialog-answers">
        <ErrorLine>{error}</ErrorLine>
      </div>
      {notice !== undefined && <NewsLine className="status-line panel-notice">{notice}</NewsLine>}
      <div ref={body} className="dialog-body">
        <AnswerPlace value={answers}>{children}</AnswerPlace>
      </div>
      {actions && <footer className="dialog-actions">{actions}</footer>}
    </section>
  );
  if (!modal) return dialog;
  return (
    <div
      className="harbour-modal-backdrop"
      onPointerDown={({ target, currentTarget }) => {
        if (closesOutside && !busy && target === currentTarget) onClose();
      }}
    >
      {dialog}
    </div>
  );
}

/** No button moves away from under a finger because an answer comes or goes above it: the content scrolls along. */
function useStillContent(answers: HTMLElement | null, body: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    if (!answers) return;
    let height = answers.offsetHeight;
    const observer = new ResizeObserver(() => {
      const change = answers.offsetHeight - height;
      height += change;
      if (body.current) scrollAlong(body.current, change);
    });
    observer.observe(answers);
    return () => observer.disconnect();
  }, [answers, body]);
}

/** The plain frame of the panels that the dock opens. */
export function HudDialog({ title, close, children }: { title: string; close(): void; children: ReactNode }) {
  return (
    <Dialog title={title} shape="side" onClose={close}>
      {children}
    </Dialog>
  );
}
