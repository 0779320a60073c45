/*
 * Keeps invitations in the world's record and moves them through their states, from open to met. A
 * link starts as open and becomes claimed by its guest, while friends start at claimed without a
 * link. After that a table decides who may take which step from which state. Reading goes through
 * standing, which leaves out what has expired, and what a player sees or may act on also passes
 * shownTo, which hides it from strangers and across a block. Changes are marked for saving, and
 * the claims and steps also tell both clients to look again.
 */
import { randomUUID } from "node:crypto";
import { forDevelopers } from "@brindova/content/result";
import { INVITATION_LIFETIME_MS } from "@brindova/protocol/constants";
import type { FriendEvent } from "@brindova/protocol/messages";
import type { Invitation, InvitationAction } from "@brindova/protocol/rest/friends";
import type { Account } from "../../accounts/records";
import { digestOf } from "../../accounts/tokens";
import { Budget } from "../../budget";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import { areTogether, type LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { areFriends, tellOf } from "../friends/friendships";
import { hereNow, travelTo } from "../friends/visits";
import { obstacleBetween } from "../friends/ways";

/** How two players arrange to meet: the guest asks, the host agrees, and the guest comes to the host. */

interface KeptInvitation {
  id: string;
  /** Of the token in the private link. Friends meet without one. */
  digest?: string;
  hostId: string;
  /** Once somebody has saved it. */
  guestId?: string;
  state: Invitation["state"];
  /**
   * In milliseconds; it becomes an ISO string only when it is shown or returned.
   */
  expiresAt: number;
}

/**
 * Adds the field to the shared record for the type checker only. The subject's newWorld has to
 * supply the empty list.
 */
declare module "../../world/records" {
  interface WorldRecord {
    invitations: KeptInvitation[];
  }
}

const MOST_FOR_HOST = 20;

interface Step {
  by: "host" | "guest";
  from: readonly Invitation["state"][];
  /** Missing where the invitation is then gone. */
  to?: Invitation["state"];
}

/**
 * Repeating a request or an approval is allowed and leaves the state as it was. A request after
 * approved or met goes back to requested, so the host has to agree anew.
 */
const STEPS: Readonly<Record<InvitationAction, Step>> = {
  request: { by: "guest", from: ["claimed", "requested", "approved", "met"], to: "requested" },
  approve: { by: "host", from: ["requested", "approved"], to: "approved" },
  join: { by: "guest", from: ["approved"], to: "met" },
  revoke: { by: "host", from: ["open", "claimed", "requested", "approved", "met"] },
  decline: { by: "guest", from: ["claimed", "requested", "approved", "met"] },
};

/** What the other one is told of a step, so that they can take the next one. */
const NEWS: Partial<Record<InvitationAction, FriendEvent["kind"]>> = {
  request: "meeting",
  approve: "approved",
  join: "met",
};
const NEWS_MS = 12_000;

/**
 * Counted per account, across all of a guest's invitations, and forgotten when the server stops.
 */
const remindersLeft = unsaved((_: Account) => new Budget(2, 1 / 60));

/** Those that are still valid, the newest first. */
export function invitationsOf(world: World, player: LivePlayer): Invitation[] {
  // New invitations are appended, so reversing puts the newest first. An empty list in flatMap
  // drops those that are not shown.
  return standing(world)
    .flatMap((invitation) => shownTo(world, player, invitation) ?? [])
    .reverse();
}

/** The same token again is the same invitation: its answer may have got lost on the way. */
export function invite(
  world: World,
  player: LivePlayer,
  token: string,
): Pick<Invitation, "id" | "expiresAt"> {
  const hostId = player.account.id;
  const digest = digestOf(token);
  const kept = standing(world);
  const known = kept.find((invitation) => invitation.digest === digest);
  // A digest must lead to one host, or a claim could not tell whose guest somebody becomes.
  if (known && known.hostId !== hostId)
    throw new Refusal("INVALID_STATE", forDevelopers("Create another invitation."), 409);
  // What has expired, or is hidden by a block, takes up none of the places.
  const own = kept.filter((invitation) => shownTo(world, player, invitation)?.direction === "outgoing");
  // A known token passes even at the limit: with 20 invitations a new one is refused, but
  // repeating the twentieth still gets its answer.
  if (!known && own.length >= MOST_FOR_HOST) {
    throw new Refusal("FULL", "Revoke one of your invitations first.", 409);
  }
  // A repetition returns the first expiry and does not prolong it.
  const { id, expiresAt } = known ?? add(world, { digest, hostId, state: "open" });
  return { id, expiresAt: new Date(expiresAt).toISOString() };
}

/** Whoever holds the link may know who sent it. */
export function preview(world: World, token: string): { available: boolean; from?: string } {
  const invitation = withToken(world, token);
  // Also covers a token that is unknown or expired, where there is no invitation at all.
  if (invitation?.state !== "open") return { available: false };
  return { available: true, from: world.playerWith(invitation.hostId)?.account.characterName };
}

/** Saves an invitation to the player's account, and answers with whoever sent it. */
export function claim(world: World, player: LivePlayer, token: string): LivePlayer {
  const guestId = player.account.id;
  const invitation = withToken(world, token);
  const host = invitation && world.playerWith(invitation.hostId);
  // The guest who already holds it may claim again, in whatever state it is. For others, the host
  // included, it is gone once claimed.
  const isFree = invitation?.state === "open" || invitation?.guestId === guestId;
  // Unknown, expired, taken and blocked get the same answer, so it does not reveal which of them
  // it was.
  if (!host || !isFree || areApart(player.record, host.record)) {
    throw new Refusal("NOT_FOUND", "This invitation has expired or is no longer available.", 404);
  }
  if (host.account.id === guestId) {
    throw new Refusal("INVALID_STATE", "This is your own invitation. Send it to a friend.", 409);
  }
  if (invitation.state === "open") {
    // The guest must be entered before tellBoth, which takes the ids of both from the invitation.
    Object.assign(invitation, { guestId, state: "claimed" });
    tellBoth(world, invitation);
    world.tell(host, `${player.account.characterName} has accepted your invitation.`, NEWS_MS);
  }
  return host;
}

/** Lets a player ask a friend for a meeting, as if the friend had sent an invitation. */
export function meet(world: World, player: LivePlayer, friendId: string): { id: string } {
  const friend = world.playerWith(friendId);
  if (!friend || !areFriends(world, player, friend)) {
    throw new Refusal("FORBIDDEN", "You can ask only friends to meet.", 403);
  }
  const guestId = player.account.id;
  // Looks only for the friend as host. An invitation that the player once sent to this friend runs
  // the other way and does not count.
  const known = standing(world).find((one) => one.hostId === friendId && one.guestId === guestId);
  if (!known) return { id: add(world, { hostId: friendId, guestId, state: "claimed" }).id };
  // The state stays as it is, perhaps already approved; only the time starts again.
  known.expiresAt = Date.now() + INVITATION_LIFETIME_MS;
  world.changed();
  return { id: known.id };
}

/**
 * Takes one step of the table. Wrong side, wrong state, expired, hidden and unknown all end in the
 * same refusal, since the client's remedy is the same: load the directory again.
 */
export function change(world: World, player: LivePlayer, id: string, action: InvitationAction): void {
  const { by, from, to } = STEPS[action];
  const invitation = standing(world).find((one) => one.id === id);
  const direction = invitation && shownTo(world, player, invitation)?.direction;
  // Without an invitation, or where it is hidden, the direction is undefined and matches neither
  // side.
  const isTheirs = direction === (by === "host" ? "outgoing" : "incoming");
  if (!invitation || !isTheirs || !from.includes(invitation.state)) {
    throw new Refusal("INVALID_STATE", "That invitation has changed. Look again.", 409);
  }
  // Kept from before the change, because news is judged by comparing the old state with the new
  // one. A second approval is therefore no news.
  const known = invitation.state;
  // The journey comes before the change of state: if it is refused, the invitation remains
  // approved and the guest can try later.
  if (action === "join") {
    const { message } = travelTo(world, player, hereNow(world, player, invitation.hostId));
    // The host may be behind a closed door.
    if (message) world.tell(player, message, NEWS_MS);
  }
  // This writes to the object in the record itself, since standing filters the list but does not
  // copy its entries.
  if (to) invitation.state = to;
  else world.record.invitations = world.record.invitations.filter((one) => one !== invitation);
  tellBoth(world, invitation);
  // Whoever asks again hopes to be heard, but not all the time.
  const isNews = to !== known || (action === "request" && remindersLeft(player.account).take());
  // An open invitation that is revoked has no guest, and somebody who is not playing is not found
  // here either; both go without news.
  const other = world.players.get((by === "host" ? invitation.guestId : invitation.hostId) ?? "");
  if (isNews && other) tellOther(world, player, other, action);
}

function tellOther(world: World, player: LivePlayer, other: LivePlayer, action: InvitationAction): void {
  const { characterName } = player.account;
  // The way is checked from the guest to the host, who is the one approving.
  const obstacle = action === "approve" && obstacleBetween(world, other, player);
  if (obstacle) {
    // Nobody is offered a way that does not lead there.
    world.tell(other, `Meeting approved. ${obstacle}`, NEWS_MS);
    world.tell(player, `${other.account.characterName} cannot come just yet, and was told why.`, NEWS_MS);
  } else if (action === "join" && !areTogether(player, other)) {
    world.tell(other, `${characterName} is waiting for you outside.`, NEWS_MS);
  } else {
    // Revoking and declining have no entry, so the other's client just reloads its list.
    const kind = NEWS[action];
    if (kind) tellOf(player, other, kind);
  }
}

function add(world: World, invitation: Omit<KeptInvitation, "id" | "expiresAt">): KeptInvitation {
  const added = { ...invitation, id: randomUUID(), expiresAt: Date.now() + INVITATION_LIFETIME_MS };
  // The list is rebuilt from those still standing, so expired entries leave the record here.
  world.record.invitations = [...standing(world), added];
  world.changed();
  return added;
}

function standing({ record }: World): KeptInvitation[] {
  const now = Date.now();
  // At the very millisecond of expiry an invitation is already over. The result is a new array
  // with the same objects.
  return record.invitations.filter(({ expiresAt }) => expiresAt > now);
}

/**
 * Compares digests, as the token itself is not kept. Invitations between friends have none and
 * cannot be found this way.
 */
function withToken(world: World, token: string): KeptInvitation | undefined {
  const digest = digestOf(token);
  return standing(world).find((invitation) => invitation.digest === digest);
}

/** Nothing for strangers, nor where a block stands between the two. */
function shownTo(world: World, player: LivePlayer, invitation: KeptInvitation): Invitation | undefined {
  const { id, hostId, guestId, state, expiresAt } = invitation;
  const isHost = hostId === player.account.id;
  if (!isHost && guestId !== player.account.id) return undefined;
  const otherId = isHost ? guestId : hostId;
  // Missing while the invitation is open, or when the other account cannot be found. It is then
  // shown without a name.
  const other = otherId ? world.playerWith(otherId) : undefined;
  if (other && areApart(player.record, other.record)) return undefined;
  // The obstacle is worked out at each look, and only for the guest of an approved invitation, who
  // is the one about to travel.
  return {
    id,
    state,
    direction: isHost ? "outgoing" : "incoming",
    expiresAt: new Date(expiresAt).toISOString(),
    ...(other && { accountId: other.account.id, username: other.account.username }),
    ...(other && !isHost && state === "approved" && { obstacle: obstacleTo(world, player, other) }),
  };
}

function obstacleTo(world: World, guest: LivePlayer, host: LivePlayer): string | undefined {
  const { id, characterName } = host.account;
  // Asked first, because without the host in the game there is nobody to travel to.
  if (!world.players.has(id)) return `${characterName} is not playing just now.`;
  return obstacleBetween(world, guest, host);
}

/**
 * Call it after the change: the push carries no data, and the clients fetch the new state. Whoever
 * is not playing is skipped.
 */
function tellBoth(world: World, { hostId, guestId }: KeptInvitation): void {
  world.changed();
  for (const id of [hostId, guestId]) world.players.get(id ?? "")?.send({ type: "invitation_changed" });
}
