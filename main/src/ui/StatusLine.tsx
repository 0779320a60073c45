import type { ReactNode } from "react";
import "./controls.css";

interface StatusLineProps {
  tone?: "plain" | "good" | "warning" | "bad";
  className?: string;
  children?: ReactNode;
}

/** News for eyes and ears. It stays mounted while its text changes, or a screen reader would miss the first. */
export function StatusLine({ tone = "plain", className = "", children }: StatusLineProps) {
  return (
    <p role="status" className={`status-line status-line--${tone} ${className}`.trimEnd()}>
      {children}
    </p>
  );
}

/** What went wrong, said at once. */
export function ErrorLine({ children }: { children: ReactNode }) {
  return children ? (
    <p role="alert" className="status-line status-line--bad">
      {children}
    </p>
  ) : null;
}
