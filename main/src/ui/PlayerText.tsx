import type { ReactNode } from "react";

/** A name or a label that a player wrote: its direction must not turn the sentence around it. */
export function PlayerText({ children }: { children: ReactNode }) {
  return <bdi>{children}</bdi>;
}
