/*
 * Brings a crew from the sea into an expedition or back home by way of a proposal. One player
 * proposes a destination, the others say that they are ready, and the transfer reads the proposal
 * again, moves the ready crew and ends it. Saying ready can also put somebody ashore into the boat
 * of those already sailing. A player whose crewmates are all away skips the agreement and crosses
 * alone.
 */
import { ANCHORAGE_REACH, ANCHORAGES } from "@brindova/content/expeditions/passage";
import { planeDistance } from "@brindova/rules/game/tiles";
import { Refusal } from "../../refusal";
import { crewmatesOf, matesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { wayToExpedition } from "../crew/invitations";
import { endProposal, markReady, proposalOf, propose, readyCrew, requireProposal } from "../crew/proposals";
import { beginExpedition } from "../expeditions/expedition";
import { reasonToStay } from "../friends/ways";
import { aboardWith } from "./company";
import { disembark, goAboard } from "./skiff";

/** What a crew agrees on at sea: who comes along, and the way from the anchorage into the place itself. */

type Destination = keyof typeof ANCHORAGES;

export const proposeDestination: Command<"DESTINATION_PROPOSE"> = (world, player, { destination }) => {
  // Also proves that the destination is a key of ANCHORAGES, on which the cast below relies.
  if (destination !== "HARBOUR") requireAnchorage(player, destination);
  else if (!player.record.skiff) throw new Refusal("INVALID_STATE", "You are at home already.");
  if (destination !== "HARBOUR" && areMatesAway(world, player)) {
    // An older proposal of the crew would otherwise outlive the departure.
    endProposal(world, player.record.crewId);
    cross(world, [player], destination as Destination);
    return {};
  }
  propose(world, player, { destination, intent: "TRANSFER" });
  if (destination === "HARBOUR") return {};
  // Whoever has left an expedition and sails back would wait in vain for those who stayed there.
  const way = matesOf(world, player)
    .map(({ record }) => wayToExpedition(world, record))
    .find(Boolean);
  return way ? { message: `Not everybody in your Group is ready.${way}` } : {};
};

/** Who is away can't be asked, and may never come back. */
function areMatesAway(world: World, player: LivePlayer): boolean {
  return crewmatesOf(world, player).size > 1 && matesOf(world, player).length === 0;
}

/** Whoever is ready for a voyage on which others have set out joins them at once, from anywhere. */
export const sayReady: Command<"DESTINATION_READY"> = (world, player, { proposal_id }) => {
  const { destination } = requireProposal(world, player, proposal_id);
  const { skiff } = player.record;
  // The harbour is left out: nobody needs to board a boat that is about to go home.
  const isLeftBehind = !skiff && destination !== "HARBOUR" && aboardWith(world, player).length > 0;
  const reason = isLeftBehind && reasonToStay(world, player);
  if (reason) throw new Refusal("INVALID_STATE", reason);
  const reply = isLeftBehind ? goAboard(world, player) : {};
  // Comes last, so that somebody who is refused a place aboard is not counted as ready.
  markReady(world, player);
  return reply;
};

export const transfer: Command<"ROOM_TRANSFER"> = (world, player) => {
  const { crewId } = player.record;
  const proposal = proposalOf(world, crewId);
  if (proposal?.intent !== "TRANSFER") throw new Refusal("INVALID_STATE", "Choose a destination first.");
  // Gathered before anybody moves, because `disembark` takes back each mate's readiness and may
  // itself end the proposal.
  const crew = readyCrew(world, player, proposal);
  const { destination } = proposal;
  if (destination === "HARBOUR") {
    for (const mate of crew) if (mate.record.skiff) disembark(world, mate);
  } else {
    // Everybody is checked before anybody crosses: one mate out of reach keeps the whole crew at
    // sea.
    for (const mate of crew) requireAnchorage(mate, destination);
    cross(world, crew, destination as Destination);
  }
  endProposal(world, crewId);
  return {};
};

function cross(world: World, crew: readonly LivePlayer[], destination: Destination): void {
  // An expedition and a boat exclude each other. A skiff left on the record would keep its owner
  // in the boatload.
  for (const { record } of crew) record.skiff = undefined;
  beginExpedition(world, crew, destination);
}

function requireAnchorage({ record }: LivePlayer, destination: string): void {
  // The destination may be any string, and a plain lookup would also find inherited names such as
  // "constructor".
  const anchorage = Object.hasOwn(ANCHORAGES, destination)
    ? ANCHORAGES[destination as Destination]
    : undefined;
  if (!anchorage) throw new Refusal("UNAVAILABLE", "No course leads there.");
  if (!record.skiff || planeDistance(record.skiff, anchorage) > ANCHORAGE_REACH) {
    throw new Refusal("OUT_OF_REACH", `Sail up to ${anchorage.name} first, with everybody aboard.`);
  }
}
