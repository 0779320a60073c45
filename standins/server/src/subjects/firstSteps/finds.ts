import type { LivePlayer } from "../../world/players";

export const FINDS = 3;

/** Wood that is gathered with a heart at home counts, three times. */
export function countFind({ record }: LivePlayer, itemId: string): void {
  const { tutorial, assembly } = record;
  const { salvage } = tutorial;
  if (!assembly || tutorial.complete || itemId !== "VUROZORE" || salvage.length >= FINDS) return;
  record.tutorial = { ...tutorial, salvage: [...salvage, salvage.length] };
}
