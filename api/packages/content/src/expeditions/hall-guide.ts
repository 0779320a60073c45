import type { ObservatoryLayout } from "./observatory";

/** Where a crew goes on in the Observatory, and where the names of its machines hang. Its picture, taps and tips agree. */

/** How long no names hang in the sky that a crew has opened. */
export const CLEAR_SKY_MS = 6000;
/** How near somebody must be to see the name of a thing that they can use, in metres. */
export const AT_HAND_M = 3.2;

interface Lever {
  operated: boolean;
  holdAt: number;
  bypassAt: number;
  status: { progress: number; stable: boolean };
}

export interface Bay extends Lever {
  revealed: boolean;
  ordered: boolean;
  fitted: boolean;
  carrier: string | null;
  /** Places of the bays that must run before. */
  dependencies: readonly number[];
}

export interface HallWorks {
  band: string;
  closed: boolean;
  bays: readonly Bay[];
  finale: Lever;
  /** What can be used now. */
  targets: readonly { id: string }[];
}

/** Only the diagram tells which star comes next. */
export function nextControls({ bays, finale, closed, targets, band }: HallWorks): string[] {
  if (closed) return [];
  const atBays = bays.flatMap((bay, index) => nextAtBay(bay, bays, band).map((kind) => `${kind}-${index}`));
  const isDomeReady = bays.every(({ fitted }) => fitted);
  const atDome = finale.operated
    ? nextAtInstrument({ targets })
    : nextOnLever(finale, band).map((kind) => `${kind}-final`);
  return ["observatory-door", ...atBays, ...(isDomeReady ? atDome : [])];
}

/** Those that lend no power yet: nobody has attuned them. */
export function idleApparatus({ targets }: Pick<HallWorks, "targets">): string[] {
  return targets.map(({ id }) => id).filter((id) => id.startsWith("relay-"));
}

/** With the apparatus anybody can wake it, whatever heart they have. */
function nextAtInstrument(works: Pick<HallWorks, "targets">): string[] {
  const idle = idleApparatus(works);
  return idle.length > 0 ? idle : ["instrument"];
}

/** The bay that must run before this one can. */
export function awaitedBay<One extends Bay>(
  { dependencies }: Pick<Bay, "dependencies">,
  bays: readonly One[],
): One | undefined {
  return dependencies.map((before) => bays[before]).find((before) => before && !before.fitted);
}

/** What must happen at another bay before the lever of this one moves. */
export function waitsFor(
  { bayNames, bayDependencies }: Pick<ObservatoryLayout, "bayNames" | "bayDependencies">,
  bays: readonly Pick<Bay, "operated" | "fitted">[],
  index: number,
): string | undefined {
  const before = bayDependencies[index].find((other) => bays[other]?.fitted === false);
  if (before === undefined) return undefined;
  const name = bayNames[before];
  return bays[before].operated
    ? `Carry the ${name} coupling to its central feed first.`
    : `${name} must run first.`;
}

function nextAtBay(bay: Bay, bays: readonly Bay[], band: string): string[] {
  if (bay.fitted) return [];
  if (bay.operated) return [bay.carrier ? "socket" : "coupling"];
  if (!bay.revealed) return ["clue"];
  return bay.ordered && !awaitedBay(bay, bays) ? nextOnLever(bay, band) : [];
}

/**
 * Whoever is alone needs both hands for the bypass, and lets the ratchet hold the pressure. The brake is shown before its
 * moment comes: then somebody is there in time.
 */
function nextOnLever({ holdAt, bypassAt, status }: Lever, band: string): string[] {
  if (bypassAt > 0) return ["release"];
  if (holdAt > 0) return status.progress >= 1 ? ["bypass"] : [];
  return band === "solo" ? ["ratchet"] : ["lever", "ratchet"];
}

/** Without the bay's name, which hangs over its board already. */
export function partName(label: string, bayName = ""): string {
  const name =
    bayName && label.startsWith(bayName) ? label.slice(bayName.length).replace(/^[ ·:：]+/, "") : label;
  return name.charAt(0).toUpperCase() + name.slice(1);
}

interface Part {
  id: string;
  /** Metres, from the middle of the hall and above its floor. */
  x: number;
  z: number;
  pickY: number;
}

/** What works a bay or the dome. */
export const isMachine = (id: string) => /^(?:lever|ratchet|bypass|release)-/.test(id);
/** Above, the name would hide the star diagram behind a switch, and the bypass behind the brake. */
const AT_ITS_FOOT = /^(?:switch|release)-/;

/** The lower edge of a part's name: close to it, with room for the arrow over what is next. */
export function nameSpot({ id, x, z, pickY }: Part, isNext: boolean, isDomeUp: boolean) {
  if (id.startsWith("clue-")) return { x, y: 3.4, z };
  if (id === "instrument") return { x, y: isDomeUp ? 8.2 : 5.8, z };
  if (AT_ITS_FOOT.test(id)) return { x, y: 0, z: z + 0.6 };
  return { x, y: pickY + (isNext || !isMachine(id) ? 0.85 : 0.25), z };
}
