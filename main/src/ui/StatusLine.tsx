import { createContext, type ReactNode, useContext, useRef } from "react";
import { createPortal } from "react-dom";
import { useI18n } from "../i18n";
import { told } from "../i18n/told";
import { inTouchWords } from "../page/isByTouch";
import { HudButton } from "./HudButton";
import { SaidLine } from "./SaidLine";
import "./controls.css";

interface StatusLineProps {
  tone?: "plain" | "good" | "warning" | "bad";
  className?: string;
  children?: ReactNode;
}

/** News for eyes and ears. It stays mounted while its text changes, or a screen reader would miss the first. */
export function StatusLine({ tone = "plain", className = "", children }: StatusLineProps) {
  const { locale } = useI18n();
  return (
    <p role="status" className={`status-line status-line--${tone} ${className}`.trimEnd()}>
      {typeof children === "string" ? told(locale, children) : children}
    </p>
  );
}

/** The newest notice, and how many there have been: whoever buys the same twice hears it twice. */
export const NewestNotice = createContext({ words: "", count: 0 });

interface NewsLineProps {
  className?: string;
  /** Another screen lies over it, and tells the same. */
  isCovered?: boolean;
  children?: string;
}

/** The news of the world. What stood there before the line came, or while it was covered, is not told again. */
export function NewsLine({ className, isCovered = false, children = "" }: NewsLineProps) {
  const { locale } = useI18n();
  const { words, count } = useContext(NewestNotice);
  // Words that stay when the notice ends, such as a question, are no news again.
  const counted = useRef(count);
  if (words === children) counted.current = count;
  const news = `${counted.current} ${children}`;
  const known = useRef<string | null>(news);
  if (isCovered) known.current = news;
  else if (known.current !== news) known.current = null;
  return (
    <p role="status" aria-live={children && known.current ? "off" : "polite"} className={className}>
      {/* The line itself runs as the page does, which decides where it stands. */}
      {children && !isCovered && (
        <span key={news} dir="auto">
          {inTouchWords(told(locale, children))}
        </span>
      )}
    </p>
  );
}

/** Where a dialog shows what came of a press: `null` until it stands. Undefined outside of dialogs. */
export const AnswerPlace = createContext<HTMLElement | null | undefined>(undefined);

interface AnswerLineProps {
  /** It went wrong, and is said at once. */
  isError?: boolean;
  closeLabel?: string;
  /** Without it the line goes away by itself. */
  onClose?(): void;
  children: ReactNode;
}

/** What came of a press. In a dialog it stands under the title, in view wherever the content is scrolled to. */
export function AnswerLine({ isError = false, closeLabel, onClose, children }: AnswerLineProps) {
  const { t } = useI18n();
  const place = useContext(AnswerPlace);
  const line = isError ? <ErrorLine>{children}</ErrorLine> : <StatusLine>{children}</StatusLine>;
  const answer = (
    <div className="answer">
      {line}
      {children && onClose && (
        <HudButton
          icon="close"
          look="quiet"
          aria-label={closeLabel ?? t("common.close", {}, "Close")}
          onPress={onClose}
        />
      )}
    </div>
  );
  if (place === null) return null;
  return place ? createPortal(answer, place) : answer;
}

/** What went wrong, said at once. */
export function ErrorLine({ children }: { children: ReactNode }) {
  const { locale } = useI18n();
  return children ? (
    <p role="alert" className="status-line status-line--bad">
      {typeof children === "string" ? told(locale, children) : children}
    </p>
  ) : null;
}

/** Words with seconds that run down. A screen reader tells them once: one that told each second would say nothing else. */
export function CountedLine({ children }: { children: string }) {
  return (
    <>
      <p>{children}</p>
      <SaidLine about={children.replaceAll(/[\d.,]+/g, "")}>{children}</SaidLine>
    </>
  );
}
