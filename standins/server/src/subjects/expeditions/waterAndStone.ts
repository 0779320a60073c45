/*
 * Turns the water channels and stone lanes of an encounter into targets a player can use, and
 * moves them on by hand in stages or by a power in one go. workTargets lists what can be used in
 * the present state; workStage and powerWork take the id of such a target and answer with a
 * changed copy of the encounter or a refusal. In an id the text before the colon names the channel
 * or lane and the text after it the step. workStage rechecks little of the state, so it must be
 * given an id that workTargets lists at that moment.
 */
import {
  STONE_LANE_LAYOUTS,
  STONE_LANES,
  STONE_STOPS,
  STONE_SUPPORT_VERSION,
  type StoneLane,
  stoneLaneOf,
  TIDE_CHANNELS,
  TIDE_CONTROL_CELLS,
  TIDE_FLOW_VERSION,
  TIDE_LIFT_BOARD_CELL,
  TIDE_LIFT_RETURN_CELL,
  TIDE_REGULATOR_CELL,
  type TideChannel,
  tideChannelOf,
} from "@brindova/content/expeditions/observatory-controls";
import type { CellPoint } from "@brindova/content/expeditions/types";
import { ok, refuse } from "@brindova/content/result";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { Encounter } from "@brindova/protocol/encounter";
import type { GameTarget } from "@brindova/protocol/gameState";
import { type Change, happened } from "./rules";

/** Beside the Observatory's terrace: water that is led in stages, and two crossings that are braced with stone. */

type Tide = NonNullable<Encounter["tideFlow"]>;
type Stone = NonNullable<Encounter["stoneSupport"]>;

/**
 * The top level of a channel, the regulator and the counter-brace alike; each of them runs 0, 1,
 * 2.
 */
const FULL = 2;

/**
 * The check with satisfies keeps the exact type, so both works are known to be present here
 * although an Encounter may lack them.
 */
export const IDLE_WORKS = {
  tideFlow: {
    version: TIDE_FLOW_VERSION,
    irrigation: 0,
    lift: 0,
    regulator: 0,
    irrigationBrace: false,
    liftBrace: false,
  },
  stoneSupport: {
    version: STONE_SUPPORT_VERSION,
    depth: 0,
    wind: { state: "unbraced" },
    root: { state: "unbraced" },
  },
} satisfies Pick<Encounter, "tideFlow" | "stoneSupport">;

export function isWork(id: string): boolean {
  return tideChannelOf(id) !== undefined || stoneLaneOf(id) !== undefined;
}

/**
 * A work that the encounter lacks adds no targets. The player matters only for the lanes, where
 * the socket is offered to the carrier alone.
 */
export function workTargets({ tideFlow, stoneSupport }: Encounter, playerId: string): GameTarget[] {
  return [
    ...(tideFlow ? TIDE_CHANNELS.flatMap((channel) => tideTargets(tideFlow, channel)) : []),
    ...(stoneSupport ? STONE_LANES.flatMap((lane) => stoneTargets(stoneSupport, lane, playerId)) : []),
    ...(stoneSupport ? counterBrace(stoneSupport) : []),
  ];
}

/**
 * A named power makes the target a POWER one and travels with it. Without one the action is TURN
 * and the power key is left out altogether.
 */
function control(id: string, label: string, cell: CellPoint, power?: string): GameTarget {
  return { id, label, ...cellCenter(cell), action: power ? "POWER" : "TURN", ...(power && { power }) };
}

function tideTargets(tide: Tide, channel: TideChannel): GameTarget[] {
  const { valve, brace, crank } = TIDE_CONTROL_CELLS[channel];
  const name = channel === "lift" ? "Lift" : "Irrigation";
  const at = (part: string, label: string, cell: CellPoint, power?: string) =>
    control(`tide-${channel}:${part}`, label, cell, power);
  // Brace and crank take turns: the crank appears once the brace is set, and cranking clears the
  // brace again. From 0 to full by hand is therefore brace, crank, brace, crank.
  const isBraced = tide[`${channel}Brace`];
  const filling = [
    at("valve-0", `${name} valve`, valve, "Route"),
    isBraced ? at("crank", `${name} crank`, crank) : at("brace", `${name} brace`, brace),
  ];
  const isFull = tide[channel] === FULL;
  if (channel === "irrigation") return isFull ? [] : filling;
  // A full lift is no longer worked but ridden, so its controls give way to one target at each
  // end.
  if (isFull) {
    const back = at("return", "Step down to the terrace", TIDE_LIFT_RETURN_CELL);
    return [at("board", "Step onto the raised landing", TIDE_LIFT_BOARD_CELL), back];
  }
  return [
    ...filling,
    ...(tide.regulator < FULL ? [at("regulator", "Lift regulator", TIDE_REGULATOR_CELL)] : []),
  ];
}

function stoneTargets(stone: Stone, lane: StoneLane, playerId: string): GameTarget[] {
  const { title, power, ...cells } = STONE_LANE_LAYOUTS[lane];
  const { state, carrier } = stone[lane];
  const at = (part: "console" | "brace" | "winch" | "pin" | "socket", label: string, needs?: string) =>
    control(`stone-${lane}:${part}`, label, cells[part], needs);
  // A latched lane falls to the default and offers nothing more.
  switch (state) {
    case "unbraced":
      return [at("console", `${title} console`, power), at("brace", `${title} brace`)];
    case "braced":
      return [at("winch", `${title} winch`)];
    case "open":
      // Until someone lifts the keystone everyone is offered it. While it is carried, the others
      // get no target on this lane.
      if (!carrier) return [at("pin", `${title} keystone`)];
      return carrier === playerId ? [at("socket", `${title} socket`)] : [];
    default:
      return [];
  }
}

/** A Stone fitting of the depth branch seats and locks the wind crossing for good. */
function counterBrace({ depth, wind }: Stone): GameTarget[] {
  // A wind crossing latched by hand leaves the counter-brace nothing to hold, so it is withdrawn
  // even at depth 0 or 1.
  if (depth === FULL || wind.state === "latched") return [];
  const [part, label] = depth === 0 ? (["seat", "Seat"] as const) : (["lock", "Lock"] as const);
  const brace = control(`stone-depth:${part}`, `${label} the counter-brace`, STONE_STOPS[depth], "Brace");
  return [{ ...brace, specialist: { family: "Stone", branch: "depth" } }];
}

/** By hand, stage by stage. */
export function workStage(encounter: Encounter, id: string, playerId: string, now: number): Change {
  // From "tide-lift:crank" this takes "crank". The last branch of each switch catches whatever
  // part is not named in it.
  const part = id.slice(id.indexOf(":") + 1);
  const lane = stoneLaneOf(id);
  if (lane) return workStone(encounter, lane, part, playerId, now);
  const channel = tideChannelOf(id);
  const { tideFlow: tide } = encounter;
  if (!channel || !tide) return refuse("Nothing happens.");
  const flow = (changes: Partial<Tide>, word: string): Change =>
    ok({ encounter: happened({ ...encounter, tideFlow: { ...tide, ...changes } }, "beat", word, now) });
  switch (part) {
    case "board":
      // Riding changes nothing in the encounter. Each end answers with the cell of the opposite
      // end.
      return ok({ encounter, to: TIDE_LIFT_RETURN_CELL });
    case "return":
      return ok({ encounter, to: TIDE_LIFT_BOARD_CELL });
    case "regulator":
      return flow({ regulator: next(tide.regulator) }, "The regulator lets more water to the lift.");
    case "brace":
      return flow({ [`${channel}Brace`]: true }, "The brace holds. Turn the crank.");
    default:
      // The regulator must be ahead of the lift. With the regulator at 1 the lift goes from 0 to
      // 1, then 1 <= 1 refuses until the regulator is at 2. Irrigation has no such limit.
      if (channel === "lift" && tide.regulator <= tide.lift)
        return refuse("Open the regulator further first.");
      return flow({ [channel]: next(tide[channel]), [`${channel}Brace`]: false }, "The water rises a stage.");
  }
}

/**
 * One stage up and never past the top: 0 gives 1, 1 gives 2, and 2 stays 2.
 */
function next(level: Tide["lift"]): Tide["lift"] {
  return level === 0 ? 1 : FULL;
}

function workStone(
  encounter: Encounter,
  lane: StoneLane,
  part: string,
  playerId: string,
  now: number,
): Change {
  // The lane's state is replaced as a whole, not merged. That is how setting the keystone in its
  // socket also clears the carrier.
  const lay = (state: Stone[StoneLane], word: string): Change =>
    ok({ encounter: happened(withLane(encounter, lane, state), "beat", word, now) });
  switch (part) {
    case "brace":
      return lay({ state: "braced" }, "The brace is seated. Turn the winch.");
    case "winch":
      return lay({ state: "open" }, "The span reaches the other side. Carry the keystone across.");
    case "pin":
      return lay({ state: "open", carrier: playerId }, "The keystone is heavy. Take it to its socket.");
    default:
      return lay({ state: "latched" }, "The crossing holds for good.");
  }
}

function withLane(encounter: Encounter, lane: StoneLane, state: Stone[StoneLane]): Encounter {
  const { stoneSupport } = encounter;
  return stoneSupport ? { ...encounter, stoneSupport: { ...stoneSupport, [lane]: state } } : encounter;
}

/** With power all stages are one. */
export function powerWork(encounter: Encounter, id: string, now: number): Change {
  // The counter-brace is not a lane of its own, so it is handled before the lanes are looked up.
  if (id.startsWith("stone-depth:")) return seatCounterBrace(encounter, now);
  const lane = stoneLaneOf(id);
  if (lane) {
    const state = encounter.stoneSupport?.[lane].state;
    // Laid by hand while the power flowed.
    if (state === "open" || state === "latched") return refuse("Nothing happens.");
    // Power spares the brace and the winch but not the keystone: the lane is open, not latched,
    // and someone must still carry the stone across.
    const open = withLane(encounter, lane, { state: "open" });
    return ok({ encounter: happened(open, "success", "The span reaches the other side.", now) });
  }
  const channel = tideChannelOf(id);
  const { tideFlow } = encounter;
  if (!channel || !tideFlow) return refuse("Nothing happens.");
  // The regulator is neither asked nor changed, so power fills the lift even with the regulator at
  // 0.
  const full = { ...tideFlow, [channel]: FULL, [`${channel}Brace`]: false };
  return ok({
    encounter: happened({ ...encounter, tideFlow: full }, "success", "The channel is full.", now),
  });
}

function seatCounterBrace(encounter: Encounter, now: number): Change {
  const { stoneSupport } = encounter;
  if (!stoneSupport || stoneSupport.depth === FULL) return refuse("Nothing happens.");
  const depth = next(stoneSupport.depth);
  const seated = { ...encounter, stoneSupport: { ...stoneSupport, depth } };
  // The first use takes depth from 0 to 1 and stops here. The second takes it to 2 and goes on to
  // latch the wind lane.
  if (depth < FULL) return ok({ encounter: happened(seated, "beat", "It is seated. Lock it now.", now) });
  // This overwrites whatever stage the wind lane was in, a carrier included, so nobody is left
  // holding its keystone.
  const locked = withLane(seated, "wind", { state: "latched" });
  return ok({ encounter: happened(locked, "success", "The crossing holds for good.", now) });
}

/** Whoever is gone carries no keystone. */
export function dropKeystone(encounter: Encounter, playerId: string): Encounter {
  // The lane goes back to open without a carrier, which makes the keystone available again. For a
  // player who carries none, the same encounter object comes back.
  const carried = STONE_LANES.filter((lane) => encounter.stoneSupport?.[lane].carrier === playerId);
  return carried.reduce((next, lane) => withLane(next, lane, { state: "open" }), encounter);
}
