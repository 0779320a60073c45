/*
 * Plays the hall in which bays are brought on line one by one, then the dome, then the star
 * instrument. In a bay, the diagram frees the switches, their order frees the lever, and the
 * lever's pressure, bypass and brake free a coupling that is carried to its socket. `isOpen` holds
 * these conditions, both for the list that a player sees and for the check when they act. Lever
 * timing comes from the lever functions; here their results are written into the encounter with a
 * higher `revision`. Work, repairs and the keystone are handed on to their own modules.
 */
import { waitsFor } from "@brindova/content/expeditions/hall-guide";
import {
  AFFINITY_PEDESTALS,
  OBSERVATORY_ROOM,
  type ObservatoryLayout,
  observatoryFixture,
  STAR_SYMBOLS,
} from "@brindova/content/expeditions/observatory";
import type { GroupBand } from "@brindova/content/expeditions/types";
import { ok, refuse } from "@brindova/content/result";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Encounter, EncounterBay } from "@brindova/protocol/encounter";
import type { GameTarget } from "@brindova/protocol/gameState";
import {
  hold,
  IDLE_LEVER,
  type Lever,
  type LeverStep,
  latch,
  letGo,
  openBypass,
  releaseBrake,
  settled,
  slack,
} from "./levers";
import { isRepair, repair, repairsFor, repairTargets } from "./repairs";
import { type Change, type ExpeditionRules, happened, newEncounter } from "./rules";
import { dropKeystone, IDLE_WORKS, isWork, powerWork, workStage, workTargets } from "./waterAndStone";

/** Bay after bay is brought on line; then the dome opens, and three families wake the star instrument. */

const IDLE_BAY: EncounterBay = {
  ...IDLE_LEVER,
  braces: [false, false],
  revealed: false,
  order: 0,
  ordered: false,
  carrier: null,
  fitted: false,
};
/** The dome's place among the bays of an effect. */
const DOME = 4;
/**
 * Counted from the table, but several messages here spell out "three". A change to the table needs
 * those changed as well.
 */
const APPARATUS = Object.keys(AFFINITY_PEDESTALS).length;

type Relays = Encounter["relays"];

export const OBSERVATORY: ExpeditionRules = {
  monument: "observatoryLens",
  welcome: "Go in by the door. In each bay a star diagram names the order of the switches beside it.",
  triumph: "The sky is open. The Observatory Lens is yours: put it up at home, from Build.",
  milestone: "OBSERVATORY_FIRST_COMPLETE",
  arrival: OBSERVATORY_ROOM.arrival,
  begin: newObservatory,
  targets,
  work,
  powered,
  pass,
  drop,
};

function newObservatory(seed: number, band: GroupBand, works: readonly string[]): Encounter {
  const layout = observatoryFixture(seed, band);
  // All bays start as the very same object. That works because a bay is replaced and not written
  // into; changing one in place would change them all.
  const bays = layout.bayNames.map(() => IDLE_BAY);
  return {
    ...newEncounter("OBSERVATORY", layout),
    contentVersion: 4,
    bays,
    ...IDLE_WORKS,
    ...repairsFor(works),
  };
}

function targets(encounter: Encounter, playerId: string): GameTarget[] {
  const layout = observatoryFixture(encounter.seed, encounter.band);
  const stations = layout.stations.flatMap(({ id, label, action, cell, power }) => {
    const control = controlOf(id);
    if (!isOpen(encounter, control, playerId)) return [];
    const state = wordOn(encounter, layout, control);
    return [{ id, label, action, ...cellCenter(cell), ...(power && { power }), ...(state && { state }) }];
  });
  // The pedestals are not among the layout's stations, so they are added here. Each goes from the
  // list once its affinity is lit.
  const pedestals = Object.entries(AFFINITY_PEDESTALS).flatMap(([affinity, cell]) => {
    if (encounter.closed || encounter.relays.some((lit) => lit === affinity)) return [];
    const label = `Attune ${affinity} apparatus`;
    return [{ id: `relay-${affinity}`, label, action: "RELAY", ...cellCenter(cell) }];
  });
  return [...stations, ...pedestals, ...workTargets(encounter, playerId), ...repairTargets(encounter)];
}

interface Control {
  kind: string;
  /** Of the bay, or `DOME`. */
  index: number;
  /**
   * For a switch this is the number of its star, for a brace 0 or 1. It is NaN where the id has no
   * third piece.
   */
  part: number;
}

/**
 * Ids are read as kind, bay and part: "switch-2-5" gives index 2 and part 5, "lever-final" gives
 * the dome's index 4. An id of one word gets NaN for both numbers, so `isOpen` must deal with such
 * kinds before it looks up a bay.
 */
export function controlOf(id: string): Control {
  const [kind, bay, part] = id.split("-");
  return { kind, index: bay === "final" ? DOME : Number(bay), part: Number(part) };
}

/** Whether something can be done there now. What waits for another control, or is done, is left out. */
function isOpen(encounter: Encounter, { kind, index, part }: Control, playerId: string): boolean {
  const { bays, finale, closed } = encounter;
  if (kind === "observatory") return true;
  if (closed) return false;
  if (kind === "instrument") return finale.operated;
  const lever = index === DOME ? finale : bays[index];
  // Offered while the pressure is still building. `openBypass` then refuses until the lever is
  // charged, and nothing is lost by asking.
  if (kind === "bypass") return lever.holdAt > 0 && !lever.bypassAt;
  // Offered as soon as the bypass is open, also before the mechanism is stable. Releasing it then
  // is a mishap that costs the pressure.
  if (kind === "release") return lever.bypassAt > 0;
  // Of the dome's controls, lever and ratchet get this far. They wait until every bay's coupling
  // is fitted.
  if (index === DOME) return !finale.operated && bays.every(({ fitted }) => fitted);
  const { operated, fitted, revealed, order, ordered, braces, carrier } = bays[index];
  switch (kind) {
    case "clue":
      return !fitted;
    case "switch":
      return revealed && !ordered;
    case "brace":
      return !operated && !braces[part] && order > 0;
    case "coupling":
      return operated && !fitted && !carrier;
    case "socket":
      return carrier === playerId;
    default:
      // Lever and ratchet are listed even while something keeps them from moving, so that `wordOn`
      // can tell the player what it is.
      return !operated;
  }
}

/** What a lever or a diagram has to say. For a lever it is what still keeps it from moving. */
function wordOn(
  { bays, relays }: Encounter,
  layout: ObservatoryLayout,
  { kind, index }: Control,
): string | undefined {
  if (kind === "clue") return "Its stars name the order of the switches.";
  if (kind === "brace") return "Gives more time at the brake.";
  if (kind === "instrument") {
    return areAllAttuned(relays)
      ? "The three apparatus lend it their power: anybody can wake it now, with a heart or without."
      : "Attune the three apparatus by the doorway. With them anybody can wake it, with a heart or without.";
  }
  if (index === DOME || (kind !== "lever" && kind !== "ratchet")) return undefined;
  // What the bay waits for is told before its missing star order. No word at all means that the
  // lever is free to move, and `work` relies on this.
  const wait = waitsFor(layout, bays, index);
  return wait ?? (bays[index].ordered ? undefined : "Press the stars in their order first.");
}

type Operation = "PRESS" | "START" | "STOP";

function work(
  encounter: Encounter,
  id: string,
  playerId: string,
  now: number,
  operation: Operation,
  revision?: number,
): Change {
  if (isWork(id)) return workStage(encounter, id, playerId, now);
  const layout = observatoryFixture(encounter.seed, encounter.band);
  const control = controlOf(id);
  const { kind, index } = control;
  // Checked again although the page lists only open controls: a friend may have changed things
  // since that list was sent.
  if (!isOpen(encounter, control, playerId)) return refuse("Nothing more to do here just now.");
  const lever = index === DOME ? encounter.finale : encounter.bays[index];
  // Two may press stars at one diagram. At a lever, a moment too late would undo what a friend does there.
  if (kind !== "switch" && revision !== undefined && revision !== lever?.revision) {
    return refuse("Somebody else was at it too. Look again.");
  }
  // The words on other controls are mere hints and must not block them, so just these two kinds
  // are asked.
  const obstacle = kind === "lever" || kind === "ratchet" ? wordOn(encounter, layout, control) : undefined;
  if (obstacle) return refuse(obstacle);
  const turned = turn(kind, lever, bracesAt(encounter, index), playerId, now, operation);
  // A refusal from the lever is an object too and goes to `afterTurn`, which passes it on.
  // Undefined means that the control is no lever step.
  return turned
    ? afterTurn(encounter, index, turned, now)
    : workBay(encounter, layout, control, playerId, now);
}

/** How many are set. The dome has none. */
function bracesAt({ bays }: Encounter, index: number): number {
  return bays[index]?.braces.filter(Boolean).length ?? 0;
}

function turn(
  kind: string,
  lever: Lever,
  braces: number,
  playerId: string,
  now: number,
  operation: Operation,
): LeverStep | undefined {
  switch (kind) {
    case "lever":
      // Any operation but STOP takes hold, so PRESS and START do the same here.
      return operation === "STOP" ? letGo(lever, playerId, now) : hold(lever, playerId, now);
    case "ratchet":
      return latch(lever, playerId, now);
    case "bypass":
      return openBypass(lever, now);
    case "release":
      return releaseBrake(lever, braces, now);
    default:
      return undefined;
  }
}

function afterTurn(encounter: Encounter, index: number, step: LeverStep, now: number): Change {
  if (!step.ok) return step;
  const { lever, slipped } = step;
  const next = withLever(encounter, index, lever);
  // A slip counts as a success of the command, because the lever has lost its pressure and that
  // must be stored. A refusal would leave the encounter as it was.
  if (slipped) return ok({ encounter: happened(next, "failure", slipped, now, index) });
  if (!lever.operated) return ok({ encounter: happened(next, "beat", "", now, index) });
  const word =
    index === DOME
      ? `The dome is lifting. ${wayToWake(next.relays)}`
      : "The bay is on line. Carry its coupling to the feed.";
  return ok({ encounter: happened(next, "success", word, now, index) });
}

/** One of the apparatus by the doorway is ready to lend its family's power to whoever needs it. */
export function attuned(encounter: Encounter, affinity: Relays[number], now: number): Encounter {
  // Expects an affinity that is not lit yet. `areAllAttuned` goes by the length of the list, so a
  // repeated one would be counted twice.
  const relays = [...encounter.relays, affinity];
  const count = `The ${affinity} apparatus is attuned: ${relays.length} of ${APPARATUS}.`;
  // The dome and the apparatus can be finished in either order. Whichever comes last tells the
  // crew to wake the instrument.
  const word = encounter.finale.operated && areAllAttuned(relays) ? `${count} ${wayToWake(relays)}` : count;
  return happened({ ...encounter, relays }, "success", word, now);
}

const areAllAttuned = (relays: Relays): boolean => relays.length === APPARATUS;

function wayToWake(relays: Relays): string {
  return areAllAttuned(relays)
    ? "Wake the star instrument."
    : "Attune the three apparatus by the doorway, then wake the star instrument.";
}

function withLever(encounter: Encounter, index: number, lever: Lever): Encounter {
  // Index 4 stands for the dome everywhere, so no bay may have that place in the list.
  if (index === DOME) return { ...encounter, finale: { ...lever, revision: encounter.finale.revision + 1 } };
  return withBay(encounter, index, lever);
}

function withBay(encounter: Encounter, index: number, changes: Partial<EncounterBay>): Encounter {
  // The new `revision` comes last and so wins over the one that a lever brings along: 6 becomes 7.
  // Fields that are not in `changes` stay, which is why pressed stars and braces outlast a slip.
  const bays = encounter.bays.map((bay, at) =>
    at === index ? { ...bay, ...changes, revision: bay.revision + 1 } : bay,
  );
  return { ...encounter, bays };
}

function workBay(
  encounter: Encounter,
  layout: ObservatoryLayout,
  { kind, index, part }: Control,
  playerId: string,
  now: number,
): Change {
  const bay = encounter.bays[index];
  switch (kind) {
    case "clue": {
      const next = withBay(encounter, index, { revealed: true });
      return ok({ encounter: happened(next, "reveal", "The star diagram is readable now.", now, index) });
    }
    case "switch":
      return ok({ encounter: press(encounter, layout, index, part, now) });
    case "coupling": {
      // Looks through all bays, as one player may carry one coupling at a time. `drop` counts on
      // that and frees a single bay.
      if (encounter.bays.some(({ carrier }) => carrier === playerId)) {
        return refuse("You carry a coupling already.");
      }
      const next = withBay(encounter, index, { carrier: playerId });
      const word = "The coupling is on its way to its feed.";
      return ok({ encounter: happened(next, "beat", word, now, index) });
    }
    case "socket": {
      if (bay.carrier !== playerId) return refuse("Bring this bay's coupling.");
      const next = withBay(encounter, index, { carrier: null, fitted: true });
      // Asked of `next`, so the coupling just fitted counts. The last one sets stage 2, at which
      // the dome's lever opens; any before it sets 1.
      const stage = next.bays.every(({ fitted }) => fitted) ? 2 : 1;
      const word = `${layout.bayNames[index]} feeds the star instrument.`;
      return ok({ encounter: happened({ ...next, stage }, "success", word, now, index) });
    }
    default:
      return refuse("Nothing happens.");
  }
}

/** Nobody undoes what a friend has pressed: a star out of its turn only stays dark. The board tells the order. */
function press(
  encounter: Encounter,
  layout: ObservatoryLayout,
  index: number,
  symbol: number,
  now: number,
): Encounter {
  const sequence = layout.sequences[index];
  const { order } = encounter.bays[index];
  const star = STAR_SYMBOLS[symbol];
  // `order` is the number of stars lit and so the place of the next one. With the sequence 3, 1, 4
  // and one star lit, 1 is right, 3 shines already and 4 is a miss. Two friends who press the same
  // star together thus cause no mishap.
  if (sequence[order] !== symbol) {
    return sequence[order - 1] === symbol
      ? happened(encounter, "beat", `${star} shines already. The board shows the order.`, now, index)
      : happened(encounter, "miss", `It is not ${star}'s turn yet. The board shows the order.`, now, index);
  }
  const pressed = order + 1;
  const ordered = pressed === sequence.length;
  const next = withBay(encounter, index, { order: pressed, ordered });
  if (ordered) {
    // Asked of the bays after this press, so that the words fit the state the player will see.
    const wayOn = waitsFor(layout, next.bays, index) ?? "Set the ratchet, or hold the lever.";
    return happened(next, "success", `The order holds. ${wayOn}`, now, index);
  }
  const word = `${star} shines: ${pressed} of ${sequence.length}.`;
  return happened(next, "beat", word, now, index);
}

/** A stabiliser or the star instrument has got its power. */
function powered(encounter: Encounter, id: string, now: number): Change {
  if (isWork(id)) return powerWork(encounter, id, now);
  if (isRepair(id)) return repair(encounter, id, now);
  if (id === "instrument") {
    const open = { ...encounter, stage: 3, closed: true };
    return ok({ encounter: happened(open, "success", "The sky is open.", now, DOME) });
  }
  const { kind, index, part } = controlOf(id);
  const bay = encounter.bays[index];
  // A brace on the dome is refused here as well, because the list of bays has no entry for it.
  if (kind !== "brace" || !bay) return refuse("Nothing happens.");
  const [left, right] = bay.braces;
  // The other side is copied as it stands. A brace that was set meanwhile is simply set again,
  // with no gain in time.
  const braces: [boolean, boolean] = part === 0 ? [true, right] : [left, true];
  const next = withBay(encounter, index, { braces });
  return ok({ encounter: happened(next, "beat", "The stabiliser holds.", now, index) });
}

function pass(encounter: Encounter, now: number): Encounter {
  const levers: [number, Lever][] = [...encounter.bays.entries(), [DOME, encounter.finale]];
  // If no lever slips, the encounter comes back as the same object, and the tick takes that as
  // nothing to store.
  return levers.reduce((next, [index, lever]) => {
    const { lever: after, slipped } = settled(lever, bracesAt(encounter, index), now);
    return slipped ? happened(withLever(next, index, after), "failure", slipped, now, index) : next;
  }, encounter);
}

/** Somebody is gone: the lever in their hand goes back, and what they carried lies in its cradle. */
function drop(encounter: Encounter, playerId: string): Encounter {
  // A lever on its ratchet stays under pressure when its operator goes, so the others can carry on
  // with it.
  const holds = ({ operator, latchUntil }: Lever) => operator === playerId && !latchUntil;
  const levers: [number, Lever][] = [...encounter.bays.entries(), [DOME, encounter.finale]];
  const freed = levers.reduce(
    (next, [index, lever]) => (holds(lever) ? withLever(next, index, slack(lever)) : next),
    encounter,
  );
  const carried = encounter.bays.findIndex(({ carrier }) => carrier === playerId);
  // Builds on `freed` and not on `encounter`, or the levers just let go would be back in the hand.
  // A `carried` of -1 means that there is no coupling to return.
  return dropKeystone(carried < 0 ? freed : withBay(freed, carried, { carrier: null }), playerId);
}
