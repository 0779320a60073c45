import { createHash, randomUUID } from "node:crypto";
import type { CellPoint, ExpeditionStation, GroupBand } from "@brindova/content/expeditions/types";
import type { HeartAbilityName } from "@brindova/content/game/hearts-charts";
import type { Result } from "@brindova/content/result";
import type { ScrollMilestone } from "@brindova/content/scrolls/types";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Encounter, EncounterEffect } from "@brindova/protocol/encounter";
import type { GameTarget } from "@brindova/protocol/gameState";
import { IDLE_LEVER } from "./levers";

/** What every expedition is to the server: a state that each action replaces by the next. */

/** Some things take the player to another cell as well. */
export type Change = Result<{ encounter: Encounter; to?: CellPoint }>;

export interface ExpeditionRules {
  /** What its end puts up at the players' homes, and the words for that. */
  monument: "observatoryLens" | "lanternNest" | "skyflower";
  /** What one has to begin with, told on arrival. */
  welcome: string;
  triumph: string;
  /** Whoever is there at the end for the first time gets its scroll. */
  milestone?: ScrollMilestone;
  /** The cell on which one steps ashore. */
  arrival: CellPoint;
  /** `works` are those of the crew's homes: "Grove:breadth". */
  begin(seed: number, band: GroupBand, works: readonly string[]): Encounter;
  /** What can be worked at now. */
  targets(encounter: Encounter, playerId: string): GameTarget[];
  /** By hand. With the revision that the player saw, where that matters. */
  work(
    encounter: Encounter,
    targetId: string,
    playerId: string,
    now: number,
    operation: "PRESS" | "START" | "STOP",
    revision?: number,
  ): Change;
  /** All the power that the target asked for has flowed, or the player's hands have done it. */
  powered(encounter: Encounter, targetId: string, now: number, playerId: string): Change;
  /** What time alone does. The same state if that is nothing. */
  pass(encounter: Encounter, now: number): Encounter;
  /** Somebody has gone. The same state if they held nothing. */
  drop(encounter: Encounter, playerId: string): Encounter;
}

interface Layout {
  seed: number;
  band: GroupBand;
}

const NOTHING_YET: EncounterEffect = { serial: 0, at: 0, bay: -1, kind: "none", reason: "" };

export function newEncounter(kind: Encounter["kind"], layout: Layout): Encounter {
  const { seed, band } = layout;
  return {
    kind,
    id: randomUUID(),
    seed,
    band,
    stage: 0,
    contentVersion: 1,
    fixtureDigest: createHash("sha256").update(JSON.stringify(layout)).digest("hex"),
    bays: [],
    finale: IDLE_LEVER,
    effect: NOTHING_YET,
    relays: [],
    closed: false,
  };
}

export function happened(
  encounter: Encounter,
  kind: EncounterEffect["kind"],
  reason: string,
  at: number,
  bay = -1,
  creature = -1,
): Encounter {
  const { serial } = encounter.effect;
  return { ...encounter, effect: { serial: serial + 1, at, bay, creature, kind, reason } };
}

/** What is done there. */
const PURPOSES: Readonly<Record<string, string>> = {
  FARBEAM_SOCKET: "A lantern creature may hide here: search the place.",
  GUST_GUIDE: "Lead the creature on to these ribbons.",
  ANCHOR_MOOR: "Here the creature is safe: let it settle.",
  SKYVINE_CROSSING: "A vine that grows here is a bridge to the other side.",
  BED_REVEAL: "Look whether one of the two seeds belongs here.",
  BLOOM_ANCHOR: "Both seeds have taken root: let the garden bloom.",
};

/** In the open expeditions power is one way among others: with time, hands do it too. */
export function stationTarget({ id, label, cell, action, power }: ExpeditionStation): GameTarget {
  const state = [PURPOSES[action], "By hand it takes twice as long."].filter(Boolean).join(" ");
  const powers = power ? { powers: [power as HeartAbilityName], state } : {};
  return { id, label, ...cellCenter(cell), action, ...powers };
}
