import {
  AT_HAND_M,
  awaitedBay,
  idleApparatus,
  isMachine,
  nameSpot,
  nextControls,
  partName,
} from "@brindova/content/expeditions/hall-guide";
import type { Vector3 } from "three";
import type { Labels } from "../../marks/Labels";
import type { FrameBay, ObservatoryFrame } from "../../records";
import { FLOOR_M } from "../../scene";

/** What hangs over the hall's machines: which bay it is, how it stands, and what each part is called. */

const PART_OF_BAY = /^(clue|switch|brace|lever|ratchet|bypass|release|coupling|socket)-(\d|final)/;
const AT_THE_BAY_M = 10;
/** A machine that stands alone and is next shows its name from afar. */
const ACROSS_THE_HALL_M = 40;

export function nameHall(
  labels: Labels,
  frame: ObservatoryFrame,
  eye: Vector3,
  feet: { x: number; z: number },
): void {
  const { bays, finale, stations, targets } = frame;
  const floor = FLOOR_M.observatory;
  const next = nextControls(frame);
  const isDomeReady = bays.every(({ fitted }) => fitted);
  const usable = new Map(targets.map((target) => [target.id, target]));
  const others = targets.filter(({ id }) => !PART_OF_BAY.test(id) && !isAlone(id));
  for (const station of [...stations.filter((one) => PART_OF_BAY.test(one.id)), ...others]) {
    const { id, label, x, z } = station;
    const [, kind = "", place] = PART_OF_BAY.exec(id) ?? [];
    const bay = bays[Number(place)];
    const spot = nameSpot(station, next.includes(id), finale.operated);
    if (kind === "clue") {
      if (bay) labels.hang(bayText(bay, bays, label), x, floor + spot.y, z, eye, true);
      continue;
    }
    const lever = place === "final" ? (isDomeReady ? finale : undefined) : bay;
    const isMeant = next.includes(id) || usable.get(id)?.selected === true;
    // The words of a machine stand in what its bay says of itself, so one must see which part is meant.
    const isNamed = isMeant || (isMachine(id) && lever?.operated === false);
    const reach = isNamed ? AT_THE_BAY_M : usable.has(id) ? AT_HAND_M : 0;
    if (Math.hypot(x - feet.x, z - feet.z) >= reach) continue;
    const name = partName(label, bay?.name);
    labels.hang(name, spot.x, floor + spot.y, spot.z, eye, isMeant);
  }
  nameAlone(labels, frame, eye, feet, next);
}

const isAlone = (id: string) => id === "instrument" || id.startsWith("relay-");

/** The star instrument and the apparatus that wake it stand far apart. */
function nameAlone(
  labels: Labels,
  frame: ObservatoryFrame,
  eye: Vector3,
  feet: { x: number; z: number },
  next: readonly string[],
): void {
  const { finale, stations, closed } = frame;
  const floor = FLOOR_M.observatory;
  const idle = idleApparatus(frame);
  for (const station of stations.filter((one) => isAlone(one.id))) {
    const { id, label, x, z } = station;
    const isNext = next.includes(id);
    if (closed || Math.hypot(x - feet.x, z - feet.z) >= (isNext ? ACROSS_THE_HALL_M : AT_THE_BAY_M)) continue;
    const { y } = nameSpot(station, isNext, finale.operated);
    if (id === "instrument") {
      const isRising = !finale.operated && finale.holdAt > 0;
      const text = isRising ? statusText(label, finale) : label;
      labels.hang(text, x, floor + y, z, eye, isNext || isRising);
      continue;
    }
    const name = idle.includes(id) ? label : label.replace("Attune ", "");
    labels.hang(name.replace(/ (?=apparatus$)/, "\n"), x, floor + y, z, eye, isNext);
  }
}

function bayText(bay: FrameBay, bays: readonly FrameBay[], boardLabel: string): string {
  const { name, holdAt, bypassAt, revealed } = bay;
  if (holdAt > 0 || bypassAt > 0) return statusText(name, bay);
  if (!revealed) return `${name}\n${partName(boardLabel, name)}`;
  const awaited = awaitedBay(bay, bays);
  return awaited ? `${awaited.name} →\n${name}` : name;
}

/** With the name of whoever has its lever in their hand: a friend is told to do something else than they are. */
function statusText(name: string, { holder, status }: Pick<FrameBay, "holder" | "status">): string {
  return `${holder ? `${name} · ${holder}` : name}\n${status.text}`;
}
