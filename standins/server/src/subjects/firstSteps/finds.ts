import { FINDS } from "@brindova/content/first-steps";
import type { LivePlayer } from "../../world/players";

/** The first three loads of wood count, also those that went into the House. */
export function countFind({ record }: LivePlayer, itemId: string): void {
  const { tutorial } = record;
  const { salvage } = tutorial;
  if (tutorial.complete || itemId !== "VUROZORE" || salvage.length >= FINDS) return;
  record.tutorial = { ...tutorial, salvage: [...salvage, salvage.length] };
}
