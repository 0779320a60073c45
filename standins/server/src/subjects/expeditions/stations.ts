/*
 * Carries out what a player does at a station. useStation chooses by what was given and by the
 * target: giving power, walking through a door, attuning a relay, working by hand or a plain
 * press. Each use begins with reached, which accepts only a target that the rules offer this
 * player now and that is near enough. Attuning and hand work take time through spend and change
 * the expedition only at its end. New encounters from the rules go to advance, while changed
 * activities and relays go to keep.
 */
import { HANGING_GARDEN_FIXTURES } from "@brindova/content/expeditions/hanging-garden";
import { LANTERN_SHOAL_FIXTURES } from "@brindova/content/expeditions/lantern-shoal";
import {
  AFFINITY_PEDESTALS,
  OBSERVATORY_ROOM,
  OBSERVATORY_WORKLOADS,
} from "@brindova/content/expeditions/observatory";
import {
  REPAIR_STATIONS,
  STONE_LANES,
  TIDE_CHANNELS,
} from "@brindova/content/expeditions/observatory-controls";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { GameTarget } from "@brindova/protocol/gameState";
import type { Account } from "../../accounts/records";
import { Refusal } from "../../refusal";
import { type LivePlayer, relocate } from "../../world/players";
import { requireNear } from "../../world/reach";
import { granted } from "../../world/settle";
import type { Reply, Use } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { opensTo, permissionsOf } from "../hearts/channels";
import { callMates } from "./calls";
import { advance, crewOf, type Expedition, expeditionOf, freeSpot, keep, rulesOf } from "./expedition";
import { effectFor, isDoneWith, noteMaker } from "./mishaps";
import { attuned, controlOf } from "./observatory";
import { commit, completeWith, homeSourcesOf, relaySource } from "./power";

/** What a player does at the stations of an expedition. */

const REACH = 208;
const ATTUNE_MS = 2000;
/** Twice as long as with power. */
const BY_HAND_MS = 3000;

/** Until when somebody's heart rests after it gave power, also if their page is opened anew meanwhile. */
export const restOf = unsaved((_: Account) => ({ until: 0 }));

/** Every station of every layout is used in the same way. */
export const STATION_USES: Readonly<Record<string, Use>> = usesOfStations();

/**
 * Runs while the module loads, when STATION_USES is set. It can name useStation because function
 * declarations are hoisted; a const further down would not be ready yet. An id that occurs in
 * several layouts becomes one key, which does no harm as the use is the same. The pedestal ids
 * must match those that light compares.
 */
function usesOfStations(): Record<string, Use> {
  const layouts = [...OBSERVATORY_WORKLOADS, ...LANTERN_SHOAL_FIXTURES, ...HANGING_GARDEN_FIXTURES];
  const ids = layouts.flatMap(({ stations }) => stations.map(({ id }) => id));
  const pedestals = Object.keys(AFFINITY_PEDESTALS).map((affinity) => `relay-${affinity}`);
  const works = [
    ...TIDE_CHANNELS.map((one) => `tide-${one}`),
    ...[...STONE_LANES, "depth"].map((one) => `stone-${one}`),
    ...REPAIR_STATIONS.map(({ id }) => id),
  ];
  return Object.fromEntries([...ids, ...pedestals, ...works].map((id) => [id, useStation]));
}

function useStation(...[world, player, , targetId, given]: Parameters<Use>): Reply {
  const { expedition, target } = reached(world, player, targetId);
  // Comes first, because a target with powers can be worked either way: with a power it goes to
  // give, without one to workByHand. The spread repeats power so that its type is no longer
  // optional.
  if (given.power) return give(world, player, target, { ...given, power: given.power });
  if (target.action === "DOOR" || target.action === "EXIT") {
    const { entrance, arrival } = OBSERVATORY_ROOM;
    relocate(player, freeSpot(world, expedition, target.action === "DOOR" ? entrance : arrival));
    return {};
  }
  if (target.action === "RELAY") return attune(world, player, target);
  if (target.powers) return workByHand(world, player, target);
  // A single power, unlike the list in powers, leaves no way by hand.
  if (target.power) throw new Refusal("INVALID_STATE", `It needs ${target.power}.`);
  return work(world, player, targetId, "PRESS");
}

function reached(world: World, player: LivePlayer, targetId: string) {
  const expedition = expeditionOf(world, player);
  const targets = expedition && rulesOf(expedition).targets(expedition.encounter, player.account.id);
  const target = targets?.find(({ id }) => id === targetId);
  if (!expedition || !target) throw new Refusal("INVALID_STATE", whyGone(expedition, player, targetId));
  requireNear(player, target, REACH, "Walk closer to use that.");
  return { expedition, target };
}

const JUST_NOW_MS = 2000;

/** Whoever was a moment too late hears that a lever has slipped, or what a friend has just done there. */
function whyGone(expedition: Expedition | undefined, player: LivePlayer, targetId: string): string {
  const effect = expedition && effectFor(expedition.encounter, player);
  const isLate = effect && Date.now() - effect.at < JUST_NOW_MS;
  const isThisLever = isLate && effect.kind === "failure" && controlOf(targetId).index === effect.bay;
  // Late means within two seconds of the last effect. A failure counts if it struck the bay of
  // this lever, anything else only if isDoneWith says so for this station. An older effect or an
  // empty reason gives the general answer.
  const isThis = isThisLever || (isLate && isDoneWith(expedition.encounter, targetId));
  return (isThis && effect.reason) || "Nothing more to do here just now.";
}

export function work(
  world: World,
  player: LivePlayer,
  targetId: string,
  operation: "PRESS" | "START" | "STOP",
  revision?: number,
): Reply {
  const { expedition, target } = reached(world, player, targetId);
  const { work: rule } = rulesOf(expedition);
  const { id } = player.account;
  const { encounter, to } = granted(
    rule(expedition.encounter, targetId, id, Date.now(), operation, revision),
  );
  noteMaker(expedition.encounter, encounter, player, targetId);
  if (to) relocate(player, cellCenter(to));
  advance(world, expedition, { encounter });
  // Whoever reads a stone can do so to the end, whatever a friend does meanwhile. In the halls the next word is more urgent.
  const isRead = target.action === "OBSERVE" && encounter.kind !== "OBSERVATORY";
  return isRead ? { message: encounter.effect.reason } : {};
}

function give(
  world: World,
  player: LivePlayer,
  target: GameTarget,
  given: Parameters<typeof commit>[1]["given"],
): Reply {
  const { expedition } = reached(world, player, target.id);
  const now = Date.now();
  if (target.power !== given.power && !target.powers?.includes(given.power))
    throw new Refusal("INVALID_STATE", "That power does nothing here.");
  if (restOf(player.account).until > now)
    throw new Refusal("INVALID_STATE", "Your heart's power is still resting.");
  const { id } = player.account;
  // One contribution at a time for each player, over all activities. Relays lent to a waiting
  // activity carry a player's controllerId too, so they count as that player's.
  if (expedition.activities.some(({ sources }) => sources.some(({ controllerId }) => controllerId === id))) {
    throw new Refusal("INVALID_STATE", "You are giving power already. Release it first.");
  }
  // The stored relays name whoever attuned them. Here they take the giver's id, so that they are
  // withdrawn together with the giver.
  const relays = expedition.relays.map((relay) => ({ ...relay, controllerId: id }));
  const lent = permissionsOf(world, player).filter((permission) => opensTo(permission, target.id));
  // The player's own works pass by channel 0. A lent second channel passes only if its permission
  // opens this very target.
  const own = homeSourcesOf(world, player).filter(
    (source) => source.channel === 0 || lent.some((permission) => permission.id === source.permissionId),
  );
  const { specialist } = target;
  const wish = { scopeId: expedition.encounter.id, given, own, relays, specialist };
  const { activities } = granted(commit(expedition.activities, wish, now));
  // Relays may help even if the player did not ask for them: if commit leaves the power waiting
  // and the attuned relays cover all that is missing, it flows at once. Friends are then not
  // called, since the status is no longer "waiting".
  const underWay = completeWith(expedition.relays, activities, now);
  keep(world, { ...expedition, activities: underWay });
  const begun = underWay.find((activity) => activity.targetId === target.id);
  if (begun?.status === "waiting") callMates(world, player, crewOf(world, expedition), target, begun);
  return {};
}

function attune(world: World, player: LivePlayer, target: GameTarget): Reply {
  return spend(world, player, target, ATTUNE_MS, "Attuning", (expedition) =>
    light(world, player, expedition, target.id),
  );
}

function workByHand(world: World, player: LivePlayer, target: GameTarget): Reply {
  return spend(world, player, target, BY_HAND_MS, "By hand", (expedition) => {
    const change = rulesOf(expedition).powered(
      expedition.encounter,
      target.id,
      Date.now(),
      player.account.id,
    );
    // The reply went out when the work began, so a refusal at this point ends the work without a
    // word.
    if (!change.ok) return;
    noteMaker(expedition.encounter, change.encounter, player, target.id);
    advance(world, expedition, { encounter: change.encounter });
  });
}

const BROKEN_OFF = {
  Attuning: "The attuning stopped. Use the apparatus again, and stand still until it hums.",
  "By hand": "The work stopped. Begin again, and stand still until it is done.",
};

/** Takes the player's time, as long as they stay and no friend is done with it first. */
function spend(
  world: World,
  player: LivePlayer,
  { id: targetId, x, y }: GameTarget,
  forMs: number,
  power: keyof typeof BROKEN_OFF,
  done: (expedition: Expedition) => void,
): Reply {
  // Using the same station again is allowed and replaces the work, so its time starts from the
  // beginning.
  if (player.work && player.work.targetId !== targetId) {
    throw new Refusal("INVALID_STATE", "Wait for the current action to finish.");
  }
  const now = Date.now();
  let left = forMs;
  player.work = {
    targetId,
    power,
    startedAt: now,
    endsAt: now + forMs,
    place: { x, y },
    reach: REACH,
    brokenOff: BROKEN_OFF[power],
    // Gives false while time is left, and true once done has run or the station is gone. With 3000
    // ms and steps of 1000, left falls to 2000, 1000 and 0, and done runs at the third step.
    advance: (ms) => {
      left -= ms;
      // Looked up at each step, because an expedition is replaced rather than changed; the one
      // from the start would be out of date by the end.
      const expedition = expeditionOf(world, player);
      const targets = expedition && rulesOf(expedition).targets(expedition.encounter, player.account.id);
      // Stands before the check of the time, so that done never runs on a station which a friend
      // finished meanwhile.
      if (!expedition || !targets?.some(({ id }) => id === targetId)) return true;
      if (left > 0) return false;
      done(expedition);
      return true;
    },
  };
  return {};
}

function light(world: World, { account }: LivePlayer, expedition: Expedition, targetId: string): void {
  const { encounter, activities } = expedition;
  const now = Date.now();
  const affinity = (["Grove", "Gale", "Glow"] as const).find((one) => targetId === `relay-${one}`);
  // An id outside these three, or an affinity that is lit already, changes nothing.
  if (!affinity || encounter.relays.includes(affinity)) return;
  const relays = [...expedition.relays, relaySource(encounter.id, affinity, account.id)];
  // encounter.relays holds the lit affinities and expedition.relays the sources; both grow in this
  // one step and so stay in agreement. completeWith gets the longer list, so a power that waits
  // only for Glow begins to flow as soon as relay-Glow is lit, unless its target is left to hearts
  // alone.
  keep(world, {
    encounter: attuned(encounter, affinity, now),
    relays,
    activities: completeWith(relays, activities, now),
  });
}
