import {
  CULTIVATION_GRADE_PARTS,
  type FlowerKind,
  type GardenTechnique,
  REED_BED_HARVEST,
  REED_BED_STEPS,
} from "@brindova/content/cultivation";
import { ok, refuse } from "@brindova/content/result";
import { lacking, putAway, takeMaterials } from "../materials";
import { type Done, nameOf, type Outcome, type Player, say } from "../player";
import { withoutBed } from "./beds";
import type { Garden, GardenOutcome, PlanterBed } from "./record";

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
  upgrade?: {
    beds: number;
    lenspanes: number;
    givers: readonly string[];
    bedGivers: readonly string[];
    /** Older servers kept here what was given. */
    keptBeds?: readonly PlanterBed[];
  };
}

export interface Worked {
  station: GardenStation;
}

/** What everybody is shown of it. */
export function stationProgress({ upgrade, ...station }: GardenStation) {
  if (!upgrade) return station;
  const { beds, lenspanes, givers } = upgrade;
  return { ...station, upgrade: { beds, lenspanes, contributors: givers.length } };
}

/** The step that the player saw, and the turn that it belonged to. */
interface Seen {
  step: number;
  roundId?: string;
}

const LATE = refuse("The reeds are further on by now. Look again.", 2800);

export function tendReeds(
  station: GardenStation,
  answer: string,
  seen: Seen,
  newId: string,
): Outcome<Worked> {
  const { round = { id: newId, step: 0 } } = station;
  const step = REED_BED_STEPS[round.step];
  if (station.technique !== "reed" || !step || !isCurrent(station, seen)) return LATE;
  if (answer !== step.answer) return refuse(`Not quite. ${step.clue}`, 3200);
  return ok({
    station: { ...station, round: { ...round, step: round.step + 1 } },
    sound: "item-pickup",
    ...say(`${step.name}: done.`, 2400),
  });
}

export function harvestReeds(player: Player, station: GardenStation, seen: Seen): Outcome<Worked> {
  const { round, ...rested } = station;
  if (round?.step !== REED_BED_STEPS.length || !isCurrent(station, seen)) return LATE;
  const stored = putAway(player, [REED_BED_HARVEST]);
  if (!stored) return refuse("Make room in your Backpack or House Cabinet first.", 2800);
  const { itemId, qty } = REED_BED_HARVEST;
  return ok({
    changes: stored,
    station: rested,
    sound: "item-pickup",
    ...say(`Harvested ${qty}× ${nameOf(itemId)}.`, 3000),
  });
}

function isCurrent({ round }: GardenStation, { step, roundId }: Seen): boolean {
  return step === (round?.step ?? 0) && roundId === round?.id;
}

type Upgrade = NonNullable<GardenStation["upgrade"]>;

export interface Given extends Worked {
  /** Whose beds went into a grade that is now complete. */
  completedBy?: readonly string[];
}

const MOST_GIVERS = 3;
const NOT_NEEDED = refuse("No more of that is needed here.", 2600);

/** Gives one of one's own beds towards the next grade. */
export function giveBed(
  giverId: string,
  garden: Garden,
  station: GardenStation,
  bedId: string,
): GardenOutcome<Given> {
  const { upgrade } = station;
  if (!upgrade || upgrade.beds >= CULTIVATION_GRADE_PARTS.planterBeds) return NOT_NEEDED;
  if (!garden.beds.some(({ id }) => id === bedId)) return refuse("Prepare a Planter Bed for it first.", 2800);
  const bedGivers = [...new Set([...upgrade.bedGivers, giverId])];
  const more = { ...upgrade, beds: upgrade.beds + 1, bedGivers };
  return ok({ garden: withoutBed(garden, bedId), ...given(station, more, giverId, "Gave a Planter Bed.") });
}

export function giveLenspane(giverId: string, player: Player, station: GardenStation): Outcome<Given> {
  const { upgrade } = station;
  if (!upgrade || upgrade.lenspanes >= CULTIVATION_GRADE_PARTS.lenspanes) return NOT_NEEDED;
  const taken = takeMaterials(player, [{ itemId: "LENSPANE", qty: 1 }]);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  const more = { ...upgrade, lenspanes: upgrade.lenspanes + 1 };
  return ok({ changes: { bag, houseStorage }, ...given(station, more, giverId, "Gave a Lenspane.") });
}

/** The last part raises the grade. */
function given(station: GardenStation, upgrade: Upgrade, giverId: string, thanks: string): Done & Given {
  const { planterBeds, lenspanes } = CULTIVATION_GRADE_PARTS;
  if (upgrade.beds < planterBeds || upgrade.lenspanes < lenspanes) {
    const givers = [...new Set([...upgrade.givers, giverId])].slice(0, MOST_GIVERS);
    return { station: { ...station, upgrade: { ...upgrade, givers } }, ...say(thanks, 2600) };
  }
  const grade = (station.grade ?? 1) === 1 ? 2 : 3;
  const { upgrade: _, ...raised } = station;
  return {
    station: { ...raised, grade, ...(grade < 3 && { upgrade: newUpgrade() }) },
    completedBy: upgrade.bedGivers,
    sound: "coin-trade",
    ...say(`${thanks} The greenhouse is grade ${grade} now!`, 3600),
  };
}

export const newUpgrade = (): Upgrade => ({ beds: 0, lenspanes: 0, givers: [], bedGivers: [] });
