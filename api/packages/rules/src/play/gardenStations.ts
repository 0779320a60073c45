/*
 * Works out what a visit to a garden station leads to: tending and harvesting reeds, or giving a
 * bed or a pane towards a higher grade. The arguments are left as they are, and a new station
 * comes back for the caller to store; a refusal is a message with no station in it. Reeds move one
 * step for each right answer until the harvest clears the turn. Both kinds of gift raise their own
 * counter first and then meet in one helper, which decides whether the grade rises.
 */
import {
  CULTIVATION_GRADE_PARTS,
  type FlowerKind,
  type GardenTechnique,
  REED_BED_HARVEST,
  REED_BED_STEPS,
} from "@brindova/content/cultivation";
import { type Garden, type GardenOutcome, withoutBed } from "./garden";
import { placesToLook, putAway, takeMaterials } from "./materials";
import { nameOf, type Player, say } from "./player";

/** What grows in a bed, and what raises a bench or a greenhouse. */

export interface GardenStation {
  /** Of a bench or a greenhouse. */
  grade?: 1 | 2 | 3;
  /** Of a bed. */
  technique?: GardenTechnique;
  /** Of a flower on display. */
  flower?: FlowerKind;
  /** How far the reeds of this turn are. */
  round?: { id: string; step: number };
  /** Towards the next grade, and who gave a bed or a pane. */
  upgrade?: { beds: number; lenspanes: number; givers: readonly string[]; bedGivers: readonly string[] };
}

/**
 * Without a station in it, the outcome is only a message and there is nothing to store.
 */
export interface StationOutcome extends GardenOutcome {
  station?: GardenStation;
}

/** The step that the player saw, and the turn that it belonged to. */
interface Seen {
  step: number;
  roundId?: string;
}

const LATE = say("The reeds are further on by now. Look again.", 2800);

export function tendReeds(station: GardenStation, answer: string, seen: Seen, newId: string): StationOutcome {
  // The first answer opens a turn under newId. The check against what was seen still reads the
  // station itself, so that first player must have seen step 0 and no turn id.
  const { round = { id: newId, step: 0 } } = station;
  // After the last step this is undefined, so a bed that is fully tended answers LATE here and
  // waits for its harvest.
  const step = REED_BED_STEPS[round.step];
  if (station.technique !== "reed" || !step || !isCurrent(station, seen)) return LATE;
  if (answer !== step.answer) return say(`Not quite. ${step.clue}`, 3200);
  return {
    station: { ...station, round: { ...round, step: round.step + 1 } },
    sound: "item-pickup",
    ...say(`${step.name}: done.`, 2400),
  };
}

export function harvestReeds(player: Player, station: GardenStation, seen: Seen): StationOutcome {
  // Leaving the round out ends the turn. The next tending starts another under a new id, and a
  // view from the old turn no longer matches.
  const { round, ...rested } = station;
  if (round?.step !== REED_BED_STEPS.length || !isCurrent(station, seen)) return LATE;
  // Storing comes before the station is handed back: with no room, the reeds stay ready and can be
  // harvested later.
  const stored = putAway(player, [REED_BED_HARVEST]);
  if (!stored) return say("Make room in your Backpack or House Cabinet first.", 2800);
  const { itemId, qty } = REED_BED_HARVEST;
  return {
    changes: stored,
    station: rested,
    sound: "item-pickup",
    ...say(`Harvested ${qty}× ${nameOf(itemId)}.`, 3000),
  };
}

function isCurrent({ round }: GardenStation, { step, roundId }: Seen): boolean {
  // Step and turn must both match. If two players look at step 1 and one answers it, the station
  // is at step 2 and the other gets LATE instead of answering a step they never saw.
  return step === (round?.step ?? 0) && roundId === round?.id;
}

export interface UpgradeOutcome extends StationOutcome {
  /** Whose beds went into a grade that is now complete. */
  completedBy?: readonly string[];
}

const MOST_GIVERS = 3;

/** Gives one of one's own beds towards the next grade. */
export function giveBed(
  giverId: string,
  garden: Garden,
  station: GardenStation,
  bedId: string,
): UpgradeOutcome {
  const { planterBeds } = CULTIVATION_GRADE_PARTS;
  // Checked before anything is taken, so nobody loses a bed to a grade that has all it needs.
  if (!station.upgrade || station.upgrade.beds >= planterBeds)
    return say("No more beds are needed here.", 2600);
  if (!garden.beds.some(({ id }) => id === bedId)) return say("Prepare a Planter Bed for it first.", 2800);
  const { beds, bedGivers } = station.upgrade;
  // The count rises with each bed but a giver is listed once: two beds from one player make beds 2
  // with a single name.
  const upgrade = { ...station.upgrade, beds: beds + 1, bedGivers: [...new Set([...bedGivers, giverId])] };
  return { garden: withoutBed(garden, bedId), ...given({ ...station, upgrade }, giverId, "a Planter Bed") };
}

export function giveLenspane(giverId: string, player: Player, station: GardenStation): UpgradeOutcome {
  const { lenspanes } = CULTIVATION_GRADE_PARTS;
  if (!station.upgrade || station.upgrade.lenspanes >= lenspanes)
    return say("No more panes are needed here.", 2600);
  // A pane may come from the bag or the house storage, so both go back as changes.
  const taken = takeMaterials(player, [{ itemId: "LENSPANE", qty: 1 }]);
  if (!taken.ok) return say(`Need 1× ${nameOf("LENSPANE")} in your ${placesToLook(player)}.`, 2800);
  const { bag, houseStorage } = taken;
  const upgrade = { ...station.upgrade, lenspanes: station.upgrade.lenspanes + 1 };
  return { changes: { bag, houseStorage }, ...given({ ...station, upgrade }, giverId, "a Lenspane") };
}

/** The last part raises the grade. */
function given(station: GardenStation, giverId: string, what: string): UpgradeOutcome {
  const { upgrade, grade = 1 } = station;
  if (!upgrade) return {};
  // Keeps the first three different givers. A fourth is not added here, though their gift counts
  // and bedGivers has no such limit.
  const givers = [...new Set([...upgrade.givers, giverId])].slice(0, MOST_GIVERS);
  const { planterBeds, lenspanes } = CULTIVATION_GRADE_PARTS;
  // Both counts must be full, so either kind of gift can be the last one.
  const isComplete = upgrade.beds >= planterBeds && upgrade.lenspanes >= lenspanes;
  if (!isComplete) {
    return { station: { ...station, upgrade: { ...upgrade, givers } }, ...say(`Gave ${what}.`, 2600) };
  }
  // A station without a grade counts as grade 1, so it goes to 2, and from 2 to 3.
  const next = grade === 1 ? 2 : 3;
  const { upgrade: _, ...raised } = { ...station, grade: next } as const;
  // Grade 2 begins a fresh count from zero. Grade 3 keeps no upgrade at all, and that absence is
  // what makes both giving functions refuse further parts.
  return {
    station: next < 3 ? { ...raised, upgrade: newUpgrade() } : raised,
    completedBy: upgrade.bedGivers,
    sound: "coin-trade",
    ...say(`Gave ${what}. The greenhouse is grade ${next} now!`, 3600),
  };
}

export const newUpgrade = (): NonNullable<GardenStation["upgrade"]> => ({
  ...{ beds: 0, lenspanes: 0, givers: [], bedGivers: [] },
});
