import { type KeyboardEvent, type ReactNode, useEffect, useId, useRef } from "react";
import { useI18n } from "../i18n";
import { HudButton } from "./HudButton";
import { SaidLine } from "./SaidLine";
import "./panels.css";

interface ShelfProps {
  title: string;
  /** What the shelf is for, where its title names the thing that it shows. */
  label?: string;
  /** Without it the shelf has no close button and leaves Escape alone. */
  onClose?(): void;
  closeLabel?: string;
  /** Main buttons that stay in view while the content scrolls. */
  actions?: ReactNode;
  /** Small, beside what it is about, and on a phone too. The scene keeps the player clear of it. */
  corner?: boolean;
  /** For one that takes the place of the button which opened it. */
  takesFocus?: boolean;
  /** For one that a key opens while the player walks: those who do not see it hear its name, and have the keys still. */
  isSaid?: boolean;
  /** Says that somebody else has done what it was for. It stays as large, and takes the presses that were meant for it. */
  done?: string;
  className?: string;
  children: ReactNode;
}

/** A panel at the edge while the world runs on: the focus is free, and Escape inside it closes it alone. */
export function Shelf(props: ShelfProps) {
  const {
    title,
    label,
    onClose,
    closeLabel,
    actions,
    corner,
    takesFocus,
    isSaid,
    done,
    className,
    children,
  } = props;
  const { t } = useI18n();
  const titleId = useId();
  const head = useRef<HTMLElement>(null);
  useEffect(() => {
    if (takesFocus) head.current?.querySelector("button")?.focus();
  }, [takesFocus]);
  const closeOnEscape = (event: KeyboardEvent) => {
    if (event.key !== "Escape" || event.nativeEvent.isComposing || !onClose) return;
    event.preventDefault();
    event.stopPropagation();
    onClose();
  };
  return (
    <section
      aria-label={label}
      aria-labelledby={label ? undefined : titleId}
      className={["shelf", corner && "game-context", done && "is-done", className].filter(Boolean).join(" ")}
      onKeyDown={closeOnEscape}
    >
      {isSaid && <SaidLine about={title}>{label ?? title}</SaidLine>}
      <header ref={head} className="dialog-head">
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
      <div className="dialog-body">
        {done && (
          <p role="status" className="shelf-done">
            {done}
          </p>
        )}
        {children}
      </div>
      {actions && <footer className="dialog-actions">{actions}</footer>}
    </section>
  );
}
