import type { FrameBay, ObservatoryFrame } from "../../records";
import { CELL_M } from "../../scene";

type Works = Pick<ObservatoryFrame, "bays" | "finale" | "closed" | "targets">;
type Lever = ObservatoryFrame["finale"];

/** Where a crew goes on. Which star comes next, the diagram alone tells. */
export function nextControls({ bays, finale, closed, targets }: Works): string[] {
  if (closed) return [];
  const atBays = bays.flatMap((bay, index) => nextAtBay(bay, bays).map((kind) => `${kind}-${index}`));
  const isDomeReady = bays.every(({ fitted }) => fitted);
  const atDome = finale.operated
    ? nextAtInstrument({ targets })
    : nextOnLever(finale).map((kind) => `${kind}-final`);
  return ["observatory-door", ...atBays, ...(isDomeReady ? atDome : [])];
}

/** Those that lend no power yet: nobody has attuned them. */
export function idleApparatus({ targets }: Pick<Works, "targets">): string[] {
  return targets.map(({ id }) => id).filter((id) => id.startsWith("relay-"));
}

/** With the apparatus anybody can wake it, whatever heart they have or lack. */
function nextAtInstrument(works: Pick<Works, "targets">): string[] {
  const idle = idleApparatus(works);
  return idle.length > 0 ? idle : ["instrument"];
}

/** So near one sees what is marked, and is busy with it. */
const AT_WORK_M = 9;

interface Spot {
  x: number;
  z: number;
}

/** To which of the next controls somebody at `feet` goes on, if they are at no work and can't see it from there. */
export function farGoal(
  { room, stations, bays }: ObservatoryFrame,
  next: readonly string[],
  feet: Spot,
): Spot | undefined {
  const away = ({ x, z }: Spot) => Math.hypot(x - feet.x, z - feet.z);
  if (bays.some((bay) => !bay.operated && !awaitedBay(bay, bays) && away(bay) < AT_WORK_M)) return undefined;
  const isInHall = feet.x >= room.x && feet.z <= room.z + room.height * CELL_M;
  const [goal] = stations
    .filter(({ id }) => next.includes(id) && (id === "observatory-door") !== isInHall)
    .sort((one, other) => away(one) - away(other));
  return goal && away(goal) > AT_WORK_M ? goal : undefined;
}

/** The bay that must run before this one can. */
export function awaitedBay({ dependencies }: FrameBay, bays: readonly FrameBay[]): FrameBay | undefined {
  return dependencies.map((before) => bays[before]).find((before) => before && !before.fitted);
}

function nextAtBay(bay: FrameBay, bays: readonly FrameBay[]): string[] {
  if (bay.fitted) return [];
  if (bay.operated) return [bay.carrier ? "socket" : "coupling"];
  if (!bay.revealed) return ["clue"];
  return bay.ordered && !awaitedBay(bay, bays) ? nextOnLever(bay) : [];
}

function nextOnLever({ holdAt, bypassAt, status }: Lever): string[] {
  if (bypassAt > 0) return status.stable ? ["release"] : [];
  if (holdAt > 0) return status.progress >= 1 ? ["bypass"] : [];
  return ["lever", "ratchet"];
}
