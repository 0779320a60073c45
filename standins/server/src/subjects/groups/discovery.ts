/*
 * Shows a player who else is looking for company, and changes the player's own signal.
 * discoveryFor goes through the live players, and leadOf adds to each signal the meeting point,
 * the crew, the shared contributions and perhaps a gate. changeSignal stores or withdraws a
 * signal, or switches the sharing of contributions with the crew's signals. Both sides work on the
 * same signals and sharing choices, so a change shows in the next discovery.
 */
import { randomUUID } from "node:crypto";
import { isDeepStrictEqual } from "node:util";
import { PUBLIC_MAIL_POSTS } from "@brindova/content/game/home-island";
import { findWaygate } from "@brindova/content/waygates/placed";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import type { CompanionDiscovery, CompanionLead } from "@brindova/protocol/rest/groups";
import type { CompanionSignalChange } from "@brindova/protocol/rest/social";
import { planeDistance } from "@brindova/rules/game/tiles";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import { crewmatesOf } from "../../world/crew";
import { type LivePlayer, outdoorPoint } from "../../world/players";
import { settingsOf } from "../../world/settings";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { capacityOf, groupOf, isApartFrom, liveApart } from "../crew/crews";
import { type Signal, signalOf, signalsIn } from "../crew/signals";
import { worksOf } from "../hearts/works";

/** Others learn where one agreed to meet, and never where one is. */

/** From here on a known gate is the better way, in world units. */
const LONG_WALK = 8192;

/** Those who let the signals of their crew name what they have fitted, and of which crew: the next is not meant. */
const sharersIn = unsaved((_: World) => new Map<string, string>());

function shares(world: World, accountId: string): boolean {
  // The choice holds for the crew it was made in. Whoever chose it in one crew and moves to
  // another no longer shares, without anything being deleted.
  return sharersIn(world).get(accountId) === world.record.players[accountId]?.crewId;
}

/**
 * The id in follow is that of a signal. If its lead is not in the list, followed is left out of
 * the answer.
 */
export function discoveryFor(world: World, player: LivePlayer, follow?: string): CompanionDiscovery {
  const { id } = player.account;
  const own = signalOf(world, id);
  const leads = [...world.players.values()].flatMap((other) => {
    const signal = signalOf(world, other.account.id);
    const canMeet = !areApart(other.record, player.record) && !liveApart(other.record, player.record);
    // An empty array makes flatMap drop the player. Listed is who has a signal, is somebody else,
    // is not kept apart from the viewer and is visible.
    return signal && other !== player && canMeet && isSeen(other) ? leadOf(world, player, other, signal) : [];
  });
  const followed = leads.find((lead) => lead.id === follow);
  const isSharing = shares(world, id);
  return {
    ...(own && { own: { id: own.id, signal: own.signal } }),
    leads,
    meetings: PUBLIC_MAIL_POSTS.map((post) => ({ id: post.id, name: post.name })),
    canSignal: isSeen(player),
    canShareGroup: crewmatesOf(world, player).size > 1 && contributionsOf(world, player).length > 0,
    sharingGroup: isSharing,
    ...(followed && { followed }),
  };
}

/**
 * A change of the signal names in expected the id the page last saw, or null for none, so that two
 * open pages do not overwrite each other.
 */
export function changeSignal(world: World, player: LivePlayer, change: CompanionSignalChange): void {
  const { id: accountId } = player.account;
  // Sharing is a plain switch, where sending it twice does no harm, so it needs no expected id.
  if ("shareGroup" in change) {
    if (change.shareGroup) sharersIn(world).set(accountId, player.record.crewId);
    else sharersIn(world).delete(accountId);
    return;
  }
  const { expected, signal } = change;
  const own = signalOf(world, accountId);
  if ((own?.id ?? null) !== expected) {
    // An answer that got lost on its way makes the page send the same signal again, or withdraw it twice.
    if (isDeepStrictEqual(own?.signal ?? null, signal)) return;
    throw new Refusal("STALE_VERSION", "Your signal has changed meanwhile. Look at it again.", 409);
  }
  // Comes before the check for visibility, so a player who has gone invisible can still withdraw.
  if (!signal) {
    signalsIn(world).delete(accountId);
    return;
  }
  if (!isSeen(player)) throw new Refusal("FORBIDDEN", "Nobody sees you at the moment.", 403);
  if (!PUBLIC_MAIL_POSTS.some(({ id }) => id === signal.meeting)) {
    throw new Refusal("INVALID_STATE", "Choose a public meeting point.", 409);
  }
  // Anyone who follows a signal keeps its trail while it is edited.
  const id = expected ?? randomUUID();
  // Every edit restarts the time: 30 minutes sent at 12:00 last until 12:30, and edited at 12:10
  // until 12:40.
  signalsIn(world).set(accountId, { id, signal, until: Date.now() + signal.minutes * 60_000 });
}

function isSeen(player: LivePlayer): boolean {
  return !["invisible", "dnd"].includes(settingsOf(player).presence);
}

function leadOf(
  world: World,
  viewer: LivePlayer,
  other: LivePlayer,
  { id, signal }: Signal,
): CompanionLead | [] {
  const post = PUBLIC_MAIL_POSTS.find((one) => one.id === signal.meeting);
  // A signal whose meeting point is not among the posts gives no lead, as the empty array vanishes
  // in flatMap.
  if (!post) return [];
  const { activity, pace, minutes, wants } = signal;
  const { name, x, y } = post;
  const gateway = gatewayTo(viewer, post);
  return {
    id,
    name: other.account.characterName,
    activity,
    pace,
    minutes,
    meeting: { name, region: regionAt(x, y), x, y },
    contributions: sharedBy(world, other, signal.sharesContribution),
    ...(wants && { wants }),
    ...groupOfLead(world, viewer, other),
    ...(gateway && { gateway }),
  };
}

/**
 * Tells the viewer how they stand to the other's crew: a member, waiting for an answer, or
 * neither. A crew without group settings counts as open by invitation only, with no requests.
 */
function groupOfLead(world: World, { account, record }: LivePlayer, other: LivePlayer) {
  const crew = groupOf(world, other);
  if (!crew || isApartFrom(world, crew, record)) return {};
  const { id, members, group } = crew;
  const requested = group?.requests.some(({ accountId }) => accountId === account.id) ?? false;
  const member = members.some(({ accountId }) => accountId === account.id);
  const mode = group?.joinMode ?? "invite";
  return { group: { id, size: members.length, capacity: capacityOf(crew), mode, requested, member } };
}

/**
 * For the sender the signal itself decides about sharing, for crewmates their own choice does.
 * Mates who are not in the world drop out, and what several have fitted is named once.
 */
function sharedBy(world: World, player: LivePlayer, sharesOwn: boolean): string[] {
  const sharers = [...crewmatesOf(world, player)].filter((id) => {
    return id === player.account.id ? sharesOwn : shares(world, id);
  });
  const mates = sharers.flatMap((id) => world.players.get(id) ?? []);
  return [...new Set(mates.flatMap((mate) => contributionsOf(world, mate)))];
}

function contributionsOf(world: World, player: LivePlayer): string[] {
  return [...new Set(worksOf(world, player).map(({ family }) => family))];
}

/** The known gate nearest to a place, if one knows another to start from and it saves most of the way. */
function gatewayTo(player: LivePlayer, place: Point): string | undefined {
  const walk = planeDistance(outdoorPoint(player), place);
  // Ids without a placed gate fall out here, so they do not count towards the two that a journey
  // needs.
  const gates = player.record.waygates.flatMap((id) => findWaygate(id) ?? []);
  if (walk < LONG_WALK || gates.length < 2) return undefined;
  const [nearest] = gates.toSorted((a, b) => planeDistance(a, place) - planeDistance(b, place));
  // For a walk of 10000 units, a gate 4000 from the place is named and one at 6000 is not. Below
  // 8192 units no gate is offered at all.
  return planeDistance(nearest, place) < walk / 2 ? nearest.name : undefined;
}
