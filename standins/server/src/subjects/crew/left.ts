import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { crewOf } from "./crews";
import { invite } from "./invitations";
import { type Proposal, proposalOf, VALID_MS } from "./proposals";

/** Whoever let the others wait for too long: they go without them, and take them back as soon as they want to follow. */

const NEWS_MS = 20_000;
/** Whoever is removed sooner has kept nobody waiting. */
const PATIENCE_MS = 30_000;

/** The leaders who went without somebody who has not heard of it yet, by the accounts of those. */
const leadersIn = unsaved((_: World) => new Map<string, LivePlayer>());

/** The plan for which the others still wait for one of a crew. Refuses when they have just said yes. */
export function planWithout(world: World, { account, record }: LivePlayer): Proposal | undefined {
  const plan = proposalOf(world, record.crewId);
  if (!plan) return undefined;
  const isReady = (id: string) => world.players.has(id) && plan.ready.includes(id);
  if (crewOf(world, record).members.every(({ accountId }) => isReady(accountId))) {
    throw new Refusal("INVALID_STATE", `${account.characterName} is ready now.`);
  }
  const hasWaited = plan.expiresAt - Date.now() < VALID_MS - PATIENCE_MS || !world.players.has(account.id);
  return hasWaited && !isReady(account.id) ? plan : undefined;
}

export function goWithout(world: World, leader: LivePlayer, late: LivePlayer): void {
  leadersIn(world).set(late.account.id, leader);
  if (world.players.has(late.account.id)) tellLeft(world, late);
}

/** Also for whoever comes back only later. */
export function tellLeft(world: World, late: LivePlayer): void {
  const leader = leadersIn(world).get(late.account.id);
  if (!leader) return;
  leadersIn(world).delete(late.account.id);
  const way = isInvited(world, leader, late) ? " Accept the invitation if you want to follow." : "";
  const { characterName } = leader.account;
  world.tell(late, `${characterName} waited for you, and then went on without you.${way}`, NEWS_MS);
}

function isInvited(world: World, { account }: LivePlayer, late: LivePlayer): boolean {
  const leader = world.players.get(account.id);
  if (!leader) return false;
  try {
    invite(world, leader, { account_id: late.account.id });
    return true;
  } catch (failure) {
    // The Group may be full, or led by somebody else.
    if (failure instanceof Refusal) return false;
    throw failure;
  }
}
