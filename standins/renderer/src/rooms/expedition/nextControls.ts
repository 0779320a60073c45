import type { FrameBay, ObservatoryFrame } from "../../records";

type Works = Pick<ObservatoryFrame, "bays" | "finale" | "closed">;
type Lever = ObservatoryFrame["finale"];

/** Where a crew goes on. Which star comes next, the diagram alone tells. */
export function nextControls({ bays, finale, closed }: Works): string[] {
  if (closed) return [];
  const atBays = bays.flatMap((bay, index) => nextAtBay(bay, bays).map((kind) => `${kind}-${index}`));
  const isDomeReady = bays.every(({ fitted }) => fitted);
  const atDome = finale.operated ? ["instrument"] : nextOnLever(finale).map((kind) => `${kind}-final`);
  return ["observatory-door", ...atBays, ...(isDomeReady ? atDome : [])];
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
