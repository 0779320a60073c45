import { type KeyboardEvent, type ReactNode, useId } from "react";
import { useI18n } from "../i18n";
import { HudButton } from "./HudButton";
import "./panels.css";

interface ShelfProps {
  title: string;
  /** Without it the shelf has no close button and leaves Escape alone. */
  onClose?(): void;
  closeLabel?: string;
  /** Main buttons that stay in view while the content scrolls. */
  actions?: ReactNode;
  className?: string;
  children: ReactNode;
}

/** A panel at the edge while the world runs on: the focus is free, and Escape inside it closes it alone. */
export function Shelf({ title, onClose, closeLabel, actions, className = "", children }: ShelfProps) {
  const { t } = useI18n();
  const titleId = useId();
  const closeOnEscape = (event: KeyboardEvent) => {
    if (event.key !== "Escape" || event.nativeEvent.isComposing || !onClose) return;
    event.preventDefault();
    event.stopPropagation();
    onClose();
  };
  return (
    <section aria-labelledby={titleId} className={`shelf ${className}`.trimEnd()} onKeyDown={closeOnEscape}>
      <header className="dialog-head">
        <h2 id={titleId}>{title}</h2>
        {onClose && (
          <HudButton
            icon="close"
            look="quiet"
            className="dialog-close"
            aria-label={closeLabel ?? t("common.closeNamed", { title }, "Close {{title}}")}
            onPress={onClose}
          />
        )}
      </header>
      <div className="dialog-body">{children}</div>
      {actions && <footer className="dialog-actions">{actions}</footer>}
    </section>
  );
}
