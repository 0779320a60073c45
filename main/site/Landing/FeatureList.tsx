import type { ReactNode } from "react";
import { SiteStatusBadge } from "../SiteIcon";
import type { GateName, Gates } from "./gates";

export interface FeatureEntry {
  /** Where links from elsewhere lead. */
  id?: string;
  /** Whether it can be played: always, or as soon as a release brings it. */
  complete: boolean | GateName;
  /** Shown only while this gate is open, or closed. */
  onlyWhile?: { gate: GateName; open: boolean };
  text(gates: Gates): ReactNode;
}

export const isComplete = ({ complete }: Pick<FeatureEntry, "complete">, gates: Gates): boolean =>
  typeof complete === "boolean" ? complete : gates[complete];

export function FeatureList({ entries, gates }: { entries: readonly FeatureEntry[]; gates: Gates }) {
  return (
    <ul className="site-features">
      {entries
        .filter(({ onlyWhile }) => !onlyWhile || gates[onlyWhile.gate] === onlyWhile.open)
        .map((entry, index) => (
          <li key={entry.id ?? index} id={entry.id}>
            <SiteStatusBadge complete={isComplete(entry, gates)} />
            <p>{entry.text(gates)}</p>
          </li>
        ))}
    </ul>
  );
}

/** A chapter or an entry of the guide. */
export function GuideLink({ to, children }: { to: string; children: ReactNode }) {
  return <a href={`/docs/#${to}`}>{children}</a>;
}

export const PENDING = "Public release pending.";
