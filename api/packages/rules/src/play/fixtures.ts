import { createDefaultSilo } from "@brindova/content/farming/silo";
import type { Result } from "@brindova/content/result";
import { createStarterStats } from "@brindova/content/stats/record";
import { createCabinet } from "../inventory/cabinet";
import { bagOf } from "../inventory/fixtures";
import type { Player } from "./player";
import { type Maker, newStewardship } from "./trade/maker";

/** For tests: a newcomer with an empty bag, but for what the test is about. */
export const player = (more: Partial<Player> = {}): Player => ({
  bag: bagOf({}),
  houseStorage: createCabinet(),
  farmSilo: createDefaultSilo(),
  charStats: createStarterStats("Wayfinder"),
  knowledge: { learnedScrollIds: [], milestoneScrollIds: [] },
  specialization: "Wayfinder",
  inside: false,
  hasHome: false,
  ...more,
});

/** What an action has done. Fails where it was refused. */
export function did<Change extends object>(result: Result<Change>): Change {
  if (!result.ok) throw new Error(`Refused: ${result.error}`);
  return result;
}

/** Why an action was refused: nothing where it was done. */
export function whyNot(result: Result): string | undefined {
  return result.ok ? undefined : result.error;
}

/** At a level, and with no stamina lost. */
export const atLevel = (level: number) => ({ charStats: { ...createStarterStats("Wayfinder"), level } });

export const knowing = (...learnedScrollIds: Player["knowledge"]["learnedScrollIds"]) => ({
  knowledge: { learnedScrollIds, milestoneScrollIds: [] },
});

export const maker = (more: Partial<Maker> = {}): Maker => ({
  ...player(),
  ...atLevel(10),
  id: "me",
  name: "Mara",
  stewardship: newStewardship(),
  gemSettings: [],
  configuredCrafts: [],
  pendingClaims: [],
  ...more,
});
