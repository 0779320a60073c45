import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { crewmatesOf } from "../crew/crews";
import { endProposal, markReady, proposalOf, propose } from "../crew/proposals";

/** Who of a crew is at sea, and how the others hear of it. */

const CALL_MS = 12_000;

/** Crewmates who are under way too. */
export function aboardWith(world: World, player: LivePlayer): LivePlayer[] {
  return matesOf(world, player).filter(({ record }) => record.skiff);
}

/** Tells the crew who has come aboard. The first one asks the others along. */
export function callCrew(world: World, player: LivePlayer): void {
  const { characterName } = player.account;
  const aboard = aboardWith(world, player);
  for (const mate of aboard) world.tell(mate, `${characterName} has come aboard.`);
  if (aboard.length > 0) {
    if (isCalled(world, player)) markReady(world, player);
    endCall(world, player);
    return;
  }
  const ashore = matesOf(world, player);
  if (ashore.length === 0) return;
  propose(world, player, { destination: "OCEAN", intent: "NAVIGATE_CURRENT_WATERS" });
  for (const mate of ashore) {
    world.tell(mate, `${characterName} is setting sail. Choose I’m Ready to come aboard.`, CALL_MS);
  }
}

/** Once all are aboard, or nobody is any more, nothing is left to agree on. */
export function endCall(world: World, player: LivePlayer): void {
  const aboard = aboardWith(world, player).length;
  const isOver = player.record.skiff ? aboard === matesOf(world, player).length : aboard === 0;
  if (isOver && isCalled(world, player)) endProposal(world, player.record.crewId);
}

function matesOf(world: World, player: LivePlayer): LivePlayer[] {
  return [...crewmatesOf(world, player)].flatMap((accountId) => {
    const mate = world.players.get(accountId);
    return mate && mate !== player ? [mate] : [];
  });
}

/** Whether the crew is asked to come to sea. No place is the aim of that yet, other than of a journey by gateway. */
function isCalled(world: World, { record }: LivePlayer): boolean {
  const proposal = proposalOf(world, record.crewId);
  return proposal?.intent === "NAVIGATE_CURRENT_WATERS" && !proposal.waygateTarget;
}
