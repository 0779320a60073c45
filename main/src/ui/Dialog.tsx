import { type ReactNode, useId, useRef } from "react";
import { useI18n } from "../i18n";
import { type FocusTrapOptions, useModalFocusTrap } from "./focus-trap";
import { HudButton } from "./HudButton";
import { StatusLine } from "./StatusLine";
import "./panels.css";

export interface DialogProps extends FocusTrapOptions {
  title: string;
  onClose(): void;
  children: ReactNode;
  /** On a phone every shape is a sheet from below. */
  shape?: "centre" | "side" | "full";
  /** False leaves the world behind usable: no backdrop and no claim to be modal. */
  modal?: boolean;
  /** The name of the close button, else "Close" and the title. */
  closeLabel?: string;
  /** A line under the title for what just happened. */
  notice?: string;
  /** Buttons beside the close button. */
  headButtons?: ReactNode;
  /** Main buttons that stay in view while the content scrolls. */
  actions?: ReactNode;
  className?: string;
}

export function Dialog({
  title,
  onClose,
  children,
  shape = "centre",
  modal = true,
  closeLabel,
  notice,
  headButtons,
  actions,
  className = "",
  ...focus
}: DialogProps) {
  const { t } = useI18n();
  const panel = useRef<HTMLElement>(null);
  const titleId = useId();
  useModalFocusTrap(panel, true, onClose, focus);

  const dialog = (
    <section
      ref={panel}
      role="dialog"
      aria-modal={modal || undefined}
      aria-labelledby={titleId}
      className={`dialog dialog--${shape} ${className}`.trimEnd()}
    >
      <header className="dialog-head">
        <h2 id={titleId}>{title}</h2>
        {headButtons}
        <HudButton
          icon="close"
          look="quiet"
          className="dialog-close"
          aria-label={closeLabel ?? t("common.closeNamed", { title }, "Close {{title}}")}
          onPress={onClose}
        >
          <span>{t("common.close", {}, "Close")}</span>
        </HudButton>
      </header>
      {notice !== undefined && <StatusLine>{notice}</StatusLine>}
      <div className="dialog-body">{children}</div>
      {actions && <footer className="dialog-actions">{actions}</footer>}
    </section>
  );
  return modal ? <div className="harbour-modal-backdrop">{dialog}</div> : dialog;
}

/** The plain frame of the panels that the dock opens. */
export function HudDialog({ title, close, children }: { title: string; close(): void; children: ReactNode }) {
  return (
    <Dialog title={title} onClose={close}>
      {children}
    </Dialog>
  );
}
