/*
 * Lets players gather along fixed circuits whose stops each pay once in a run. Using a stop starts
 * timed work on the player, and only when that time is up does claim pay out and store the run in
 * circuitRuns. Targets and shown runs are both derived from the same record through runOn, which
 * treats a run that is over as if there were none. Old runs therefore need no clearing away: the
 * next claim on that circuit replaces them.
 */
import { randomUUID } from "node:crypto";
import type { GatheringCircuit, GatheringStop } from "@brindova/content/gathering-circuits/data";
import { parseCircuitNodeId } from "@brindova/content/gathering-circuits/nodes";
import {
  PLACED_GATHERING_CIRCUITS,
  PLACED_GATHERING_CIRCUITS_BY_ID,
} from "@brindova/content/gathering-circuits/placed";
import { USUAL_REACH } from "@brindova/content/usables";
import type { GameTarget, CircuitRun as ShownRun } from "@brindova/protocol/gameState";
import { type CircuitRun, claimStop, isOver } from "@brindova/rules/play/circuits";
import { learnPattern } from "@brindova/rules/play/garden/record";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { Use } from "../../world/subject";
import { target } from "../../world/targets";
import type { World } from "../../world/World";
import { countFind } from "../firstSteps/finds";

declare module "../../world/records" {
  interface PlayerRecord {
    circuitRuns: CircuitRun[];
  }
}

/**
 * The open targets are the same for everybody, so they are made once at loading. Claimed ones are
 * copies with a state added.
 */
const STOPS = PLACED_GATHERING_CIRCUITS.flatMap((circuit) =>
  circuit.nodes.map((stop) => ({
    circuit,
    stop,
    open: target(`circuit:${circuit.id}:${stop.index}`, stop.label, stop),
  })),
);

/** The run that the player is on, if it is not over. */
function runOn({ record }: LivePlayer, circuit: GatheringCircuit): CircuitRun | undefined {
  const run = record.circuitRuns.find(({ circuitId }) => circuitId === circuit.id);
  return run && !isOver(run, circuit, Date.now()) ? run : undefined;
}

export function circuitStops(player: LivePlayer): GameTarget[] {
  return STOPS.map(({ circuit, stop, open }) => {
    // No run, or one that is over, counts as nothing claimed, which opens all stops again.
    const { claimed = [] } = runOn(player, circuit) ?? {};
    if (!claimed.includes(stop.index)) return open;
    // With two of four stops taken, both of them read "Claimed · 2/4 stops".
    return { ...open, state: `Claimed · ${claimed.length}/${circuit.nodes.length} stops` };
  });
}

export function shownRuns(player: LivePlayer): ShownRun[] {
  return player.record.circuitRuns.flatMap(({ circuitId }): ShownRun[] => {
    // A stored run whose circuit is no longer placed is left out.
    const circuit = PLACED_GATHERING_CIRCUITS_BY_ID.get(circuitId);
    const run = circuit && runOn(player, circuit);
    if (!run) return [];
    const { name, itemId, yieldPerNode, anchor, atlasRouteHint, downstreamUses } = circuit;
    return [
      {
        circuitId,
        name,
        itemId: itemId as ShownRun["itemId"],
        runId: run.id,
        claimedNodes: [...run.claimed],
        totalNodes: 4,
        yieldPerNode: yieldPerNode as 1 | 3,
        anchor: { x: anchor.x, y: anchor.y },
        atlasRouteHint,
        downstreamUses: [...downstreamUses],
      },
    ];
  });
}

export const visitStop: Use = (world, player, _, targetId) => {
  const { circuit, node } = parseCircuitNodeId(targetId) ?? {};
  // An id that names no stop leaves circuit and node undefined, so this check has to stand before
  // anything reads them.
  requireReach(player, node, USUAL_REACH, "Walk closer to use that.");
  // Asked before the work begins, so nobody waits for a stop that will pay nothing.
  if (runOn(player, circuit!)?.claimed.includes(node.index)) {
    throw new Refusal("INVALID_STATE", `You have taken what ${node.label} gives in this run.`);
  }
  const startedAt = Date.now();
  const endsAt = startedAt + circuit!.durationMs;
  player.work = {
    targetId,
    power: "SALVAGE",
    startedAt,
    endsAt,
    place: node,
    reach: USUAL_REACH,
    // Answers false until the time is up, then claims and answers true. Nothing is paid or marked
    // before that, so work broken off early leaves the stop open.
    advance: () => {
      if (Date.now() < endsAt) return false;
      claim(world, player, circuit!, node);
      return true;
    },
  };
  player.record.stateVersion++;
  return { message: `${node.actionLabel}...` };
};

function claim(world: World, player: LivePlayer, circuit: GatheringCircuit, stop: GatheringStop): void {
  const { record } = player;
  // Looked up again, since a run that was on when the work began may have ended during it. In that
  // case this stop opens a new run.
  const run = runOn(player, circuit) ?? { id: randomUUID(), circuitId: circuit.id, claimed: [] };
  const claimed = claimStop(world.goodsOf(player), circuit, stop, run, Date.now());
  const message = claimed.ok ? world.apply(player, claimed) : claimed.error;
  if (message) world.tell(player, message);
  // A failed claim tells its error and stores no run, so the stop can be tried again.
  if (!claimed.ok) return;
  // Keeps one run for each circuit: the old one, over or not, gives way to the updated one.
  const others = record.circuitRuns.filter(({ circuitId }) => circuitId !== circuit.id);
  record.circuitRuns = [...others, claimed.run];
  countFind(player, circuit.itemId);
  // Anyone who knows the quarry has seen Sunfoil grow there.
  if (claimed.isComplete && circuit.id === "shorestone-quarry") {
    record.garden = learnPattern(record.garden, "sunfoil");
  }
}
