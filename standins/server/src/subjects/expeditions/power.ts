/*
 * Gathers what players contribute to one power at one target until all the affinities in
 * HEART_ABILITIES are covered. Sources are built from a player's works, from works lent to them or
 * from a relay. commit adds them to an activity, completeWith fills the gaps from relays, and
 * withdraw takes one player's share out again. Activities are passed in and a new list is
 * returned, so the caller has to store the result. An activity that still misses an affinity is
 * "waiting"; once nothing is missing it is "channeling", with times to match.
 */
import { randomUUID } from "node:crypto";
import { HEART_ABILITIES, type HeartAbilityName } from "@brindova/content/game/hearts-charts";
import { HEART_WORK_TEMPLATE } from "@brindova/content/heart-works";
import { ok, type Result, refuse } from "@brindova/content/result";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { PowerActivity, PowerSource } from "@brindova/protocol/families/interaction";
import type { GameTarget } from "@brindova/protocol/gameState";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { permissionsOf } from "../hearts/channels";
import { type HomeWork, worksOf } from "../hearts/works";
import { isRepair } from "./repairs";
import { isWork } from "./waterAndStone";

/** Powers of the hearts at home, brought together at one mechanism. */

/** Whoever gives first waits so long for the others. */
const JOIN_MS = 45_000;
const CHANNEL_MS = 1500;

type HomeSource = Extract<PowerSource, { kind: "home" }>;
export type RelaySource = Extract<PowerSource, { kind: "relay" }>;

/** What a player can give: the works of their house, and a second channel that somebody lends them. */
export function homeSourcesOf(world: World, player: LivePlayer): HomeSource[] {
  const { id } = player.account;
  const own = worksOf(world, player).map((work) => ({ ...sourceOf(player, work, id), channel: 0 }) as const);
  // A permission counts only if this player is its operator, its owner is found in world.players
  // and the owner's works still include the structure. Otherwise the empty array drops it without
  // an error.
  const lent = permissionsOf(world, player).flatMap((permission) => {
    const owner = permission.operatorId === id ? world.players.get(permission.ownerId) : undefined;
    const work = owner && worksOf(world, owner).find((one) => one.id === permission.structureId);
    if (!work) return [];
    const second = { branch: "breadth", channel: 1, permissionId: permission.id } as const;
    // The spread of second comes last, so branch "breadth" and channel 1 replace what sourceOf
    // took from the work. Account and home stay the owner's, while controllerId is the borrower's,
    // which is how withdraw finds it.
    return [{ ...sourceOf(owner, work, id), ...second }];
  });
  return [...own, ...lent];
}

function sourceOf({ account, record }: LivePlayer, work: HomeWork, controllerId: string) {
  const { id: structureId, family: affinity, revision, branch, starter } = work;
  const templateId = (starter && record.assembly?.templateId) || HEART_WORK_TEMPLATE;
  return {
    kind: "home",
    contentVersion: 1,
    templateId,
    affinity,
    branch,
    accountId: account.id,
    homeId: record.homeId,
    structureId,
    revision,
    controllerId,
  } as const;
}

export function relaySource(
  scopeId: string,
  affinity: RelaySource["affinity"],
  controllerId: string,
): RelaySource {
  return {
    kind: "relay",
    scopeKind: "encounter",
    scopeId,
    relayId: `relay-${affinity}`,
    affinity,
    channel: 0,
    controllerId,
  };
}

/**
 * What commit needs for one contribution. The caller must already have narrowed own and relays to
 * what this player may use at this target, since commit does not look at permissions.
 */
interface Wish {
  scopeId: string;
  given: CommandPayloads["INTERACT_START"] & { power: HeartAbilityName };
  own: readonly HomeSource[];
  /** Only a work of this family and branch helps. */
  specialist?: GameTarget["specialist"];
  /** Those of the attuned apparatus. */
  relays: readonly RelaySource[];
}

type Activities = readonly PowerActivity[];

/**
 * Joins the waiting activity for the same target and power, or begins one. Say a power asks for
 * Grove and Tide: the first player gives Grove, which leaves missing as ["Tide"] and waits 45
 * seconds; a second gives Tide, nothing is missing, and it channels.
 */
export function commit(activities: Activities, wish: Wish, now: number): Result<{ activities: Activities }> {
  const { scopeId, own, relays, specialist } = wish;
  const { target_id: targetId, power, source, use_relay } = wish.given;
  const isHere = (one: PowerActivity) => one.targetId === targetId && one.power === power;
  const begun = activities.find(isHere);
  if (begun?.status === "channeling") return refuse("The power is flowing already.");
  const { affinities } = HEART_ABILITIES[power];
  // A copy, because the pushes below would otherwise change the activity that is still stored.
  // lacks reads this array afresh at each call, so its answer changes once a source has been
  // pushed.
  const sources: PowerSource[] = [...(begun?.sources ?? [])];
  const lacks = (affinity: string) =>
    affinities.some((one) => one === affinity) && !sources.some((one) => one.affinity === affinity);
  if (source) {
    const given = own.find(
      ({ structureId, channel }) => structureId === source.structure_id && channel === source.channel,
    );
    if (!given) return refuse("That heart is not yours to use.");
    if (!lacks(given.affinity)) return refuse("This mechanism does not ask for your heart's power.");
    // Stops only a work of the right family with the wrong branch: where Grove:depth is asked for,
    // Grove:breadth is refused. A lent second channel counts as breadth here, whatever the branch
    // of the work.
    if (specialist?.family === given.affinity && specialist.branch !== given.branch) {
      return refuse(`This work needs the ${specialist.branch} branch.`);
    }
    sources.push(given);
  }
  // Has to follow the player's own source, so that a relay of the same affinity is left out.
  if (use_relay) sources.push(...relays.filter(({ affinity }) => lacks(affinity)));
  // True when neither a source nor a fitting relay was added, so no activity is ever stored with
  // empty sources.
  if (sources.length === (begun?.sources.length ?? 0)) return refuse("Choose what you contribute.");
  const missing = affinities.filter(lacks);
  // Joining keeps the id but not the times: a contribution that still leaves something missing
  // starts the 45 seconds again.
  const activity: PowerActivity = {
    id: begun?.id ?? randomUUID(),
    targetId,
    power,
    scopeId,
    sources,
    missing,
    ...(missing.length > 0 ? waiting(now) : channeling(power, now)),
  };
  return ok({ activities: [...activities.filter((one) => !isHere(one)), activity] });
}

function waiting(now: number) {
  return { status: "waiting", startedAt: now, endsAt: now, expiresAt: now + JOIN_MS } as const;
}

function channeling(power: HeartAbilityName, now: number) {
  const endsAt = now + (HEART_ABILITIES[power].requiredChannelMs ?? CHANNEL_MS);
  return { status: "channeling", startedAt: now, endsAt, expiresAt: endsAt } as const;
}

/** Attuned apparatus give what nobody of the crew does, where that completes a power of the hall's own machines. */
export function completeWith(
  relays: readonly RelaySource[],
  activities: Activities,
  now: number,
): Activities {
  return activities.map((activity) => {
    const { status, targetId, power, missing, sources } = activity;
    const helping = relays.filter(({ affinity }) => missing.includes(affinity));
    const isForHeartsAlone = isWork(targetId) || isRepair(targetId);
    // All or nothing: with two affinities missing and one relay to help, the activity stays as it
    // was.
    if (status !== "waiting" || isForHeartsAlone || helping.length < missing.length) return activity;
    // They work for whoever waits there, and rest once that player leaves.
    const [{ controllerId }] = sources;
    // The first source always exists, since commit and withdraw keep no activity without one. Its
    // controllerId replaces that of whoever attuned the relay, so withdraw removes both together.
    const lent = helping.map((relay) => ({ ...relay, controllerId }));
    return { ...activity, sources: [...sources, ...lent], missing: [], ...channeling(power, now) };
  });
}

/** Takes back what somebody gives anywhere. What then lacks a family waits for it again. */
export function withdraw(activities: Activities, playerId: string, now: number): Activities {
  return activities.flatMap((activity) => {
    const sources = activity.sources.filter(({ controllerId }) => controllerId !== playerId);
    if (sources.length === activity.sources.length) return [activity];
    if (sources.length === 0) return [];
    const { affinities } = HEART_ABILITIES[activity.power];
    const missing = affinities.filter((affinity) => !sources.some((source) => source.affinity === affinity));
    // A flow under way is broken off as well: it goes back to waiting, and channels for its full
    // time once it is complete again.
    return [{ ...activity, sources, missing, ...waiting(now) }];
  });
}
