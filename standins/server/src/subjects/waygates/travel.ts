import { findWaygate, type Waygate, WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { pointDistance } from "@brindova/content/world-geography/units";
import { Refusal } from "../../refusal";
import { arriveAt } from "../../world/aside";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { Command, Use } from "../../world/subject";
import type { World } from "../../world/World";
import { companionsOf } from "../crew/crews";
import { endProposal, proposalOf, propose, readyCrew } from "../crew/proposals";
import { isLinkedTo } from "../guilds/waygates";

const REACH = 208;

export const discover: Use = (world, player, id) => {
  const { record } = player;
  const gate = findWaygate(id);
  requireReach(player, gate, REACH, "Walk up to the gateway.");
  if (record.waygates.includes(id)) return { message: `${gate.name} knows you.` };
  record.waygates = [...record.waygates, id];
  record.stateVersion++;
  world.changed();
  return { message: `${gate.name} is attuned to you.` };
};

/** At once for somebody alone, or whose mates are all away. In a crew it is a proposal first, and the way for all when they are ready. */
export const travel: Command<"WAYGATE_TRAVEL"> = (
  world,
  player,
  { target_waygate_id, target_x, target_y },
) => {
  const { record } = player;
  const gate =
    findWaygate(target_waygate_id ?? "") ??
    WORLD_WAYGATES.find(({ x, y }) => x === target_x && y === target_y);
  // A guild's link carries its members alone, and also where they have never been.
  if (gate && isLinkedTo(world, player, gate.id)) return arrive(world, [player], gate);
  if (!gate || !record.waygates.includes(gate.id)) {
    throw new Refusal("FORBIDDEN", "You have not discovered that gateway.");
  }
  requireGate(player);
  // Who is away can't be asked, and may never come back.
  const asked = companionsOf(world, record).filter(({ accountId }) => world.players.has(accountId));
  if (asked.length === 1) {
    // The others may have left since they were asked.
    endProposal(world, record.crewId);
    return arrive(world, [player], gate);
  }
  const proposal = proposalOf(world, record.crewId);
  if (proposal?.waygateTarget?.waygateId !== gate.id) {
    const { id: waygateId, x, y } = gate;
    const wish = { destination: "HARBOUR", intent: "NAVIGATE_CURRENT_WATERS" } as const;
    propose(world, player, { ...wish, waygateTarget: { x, y, waygateId } });
    return { message: "Your Group is asked to come along." };
  }
  const crew = readyCrew(world, player, proposal);
  for (const mate of crew) requireGate(mate);
  endProposal(world, record.crewId);
  return arrive(world, crew, gate);
};

function requireGate(player: LivePlayer): void {
  const { position, waygates } = player.record;
  const here = WORLD_WAYGATES.find((gate) => pointDistance(gate, position) <= REACH);
  const known = here && waygates.includes(here.id) ? here : undefined;
  requireReach(
    player,
    known,
    REACH,
    "Everybody who travels must stand at a gateway that they have discovered.",
  );
}

function arrive(world: World, travellers: readonly LivePlayer[], { name, arrivalX, arrivalY }: Waygate) {
  for (const traveller of travellers) {
    arriveAt(world, traveller, { x: arrivalX, y: arrivalY });
    traveller.record.stateVersion++;
  }
  world.changed();
  return { message: `You step out at ${name}.` };
}
