/*
 * Joins expeditions to the world: it answers the commands, tells each page what its player sees,
 * and moves every expedition on with time. Each one is stored under its room, and `rulesOf` finds
 * the rules of its kind, so nothing here depends on which place is being played. The tick settles
 * levers and pays out the activities whose time is up, while once a second the hands of absent
 * players are emptied. Changes go back through `keep` or `advance` as new objects.
 */
import { HEART_ABILITIES } from "@brindova/content/game/hearts-charts";
import { forDevelopers } from "@brindova/content/result";
import { Refusal } from "../../refusal";
import type { Subject } from "../../world/subject";
import type { World } from "../../world/World";
import { advance, crewOf, type Expedition, expeditionOf, keep, leaveExpedition, rulesOf } from "./expedition";
import { effectFor, noteMaker } from "./mishaps";
import { tellMissedNews } from "./news";
import { homeSourcesOf, withdraw } from "./power";
import { restOf, STATION_USES, work } from "./stations";

/**
 * These fields are merged into the shared record types. `newWorld` and `newPlayer` below give them
 * their first values, so a field added here needs one there.
 */
declare module "../../world/records" {
  interface WorldRecord {
    /** Under way, by their rooms. */
    expeditions: Record<string, Expedition>;
  }
  interface PlayerRecord {
    /** What finished expeditions have put up at the player's home. */
    monuments: ("observatoryLens" | "lanternNest" | "skyflower")[];
  }
}

/** As many as the page is told of. */
const MOST_SOURCES = 35;

/** Places that a crew sets out for, works through together and comes home from. */
export const EXPEDITIONS: Subject = {
  newWorld: () => ({ expeditions: {} }),
  newPlayer: () => ({ monuments: [] }),
  commands: {
    OBSERVATORY_CONTROL: (world, player, { target_id, operation, revision }) =>
      work(world, player, target_id, operation, revision),
    EXPEDITION_LEAVE: (world, player) => {
      const expedition = expeditionOf(world, player);
      if (!expedition) throw new Refusal("INVALID_STATE", forDevelopers("You are on no expedition."));
      leaveExpedition(world, player);
      // Once all is done everybody goes, and the others still read what it has earned them.
      const mates = expedition.encounter.closed ? [] : crewOf(world, expedition);
      for (const mate of mates) {
        world.tell(mate, `${player.account.characterName} has gone ashore.`, 8000);
      }
      return { message: "You are back ashore." };
    },
  },
  afield: (world, player) => {
    const expedition = expeditionOf(world, player);
    return expedition ? rulesOf(expedition).targets(expedition.encounter, player.account.id) : [];
  },
  use: STATION_USES,
  ground: (world, player) => {
    const expedition = expeditionOf(world, player);
    return expedition && { encounter: expedition.encounter };
  },
  /** Whoever leaves the Group may stay. What they carry is there for the others. */
  parted: (world, { accountId, room = "" }) => {
    const expedition = world.record.expeditions[room];
    if (!expedition) return;
    keep(world, { ...expedition, encounter: rulesOf(expedition).drop(expedition.encounter, accountId) });
  },
  // Takes back the power that the player was lending. What they hold or carry in the encounter is
  // left alone.
  letGo: (world, player) => {
    const expedition = expeditionOf(world, player);
    if (!expedition) return;
    keep(world, {
      ...expedition,
      activities: withdraw(expedition.activities, player.account.id, Date.now()),
    });
  },
  everyTick: (world) => {
    // `Object.values` makes its list before the loop starts, so `pass` may replace an entry
    // meanwhile.
    for (const expedition of Object.values(world.record.expeditions)) pass(world, expedition);
  },
  everySecond: (world) => {
    for (const expedition of Object.values(world.record.expeditions)) dropOfAbsent(world, expedition);
    tellMissedNews(world);
  },
  game: (world, player) => {
    const expedition = expeditionOf(world, player);
    if (!expedition) return {};
    const { encounter, activities, relays } = expedition;
    // The list of sources is cut at 35, so its order decides who is left out: relays, one's own
    // hearts, then the crew's. With 3 relays and 40 hearts, the last 8 hearts are not told.
    const crew = crewOf(world, expedition);
    const reason = "IN_ENCOUNTER" as const;
    // One's own come before those of a large crew.
    const hearts = [player, ...crew.filter((mate) => mate !== player)].flatMap((one) =>
      homeSourcesOf(world, one),
    );
    // The effect is worded for this player in a copy. The stored encounter keeps the full one for
    // the others.
    return {
      encounter: { ...encounter, effect: effectFor(encounter, player) },
      activities: [...activities],
      powerSources: [...relays, ...hearts].slice(0, MOST_SOURCES),
      navigation: { permitted: false, area: encounter.kind ?? "OBSERVATORY", operatorId: null, reason },
    };
  },
  you: (_world, { account, record: { monuments } }) => {
    return {
      cooldownUntil: restOf(account).until,
      observatoryLens: monuments.includes("observatoryLens"),
      lanternNest: monuments.includes("lanternNest"),
      skyflower: monuments.includes("skyflower"),
    };
  },
  forget: (world, accountId) => {
    const player = world.playerWith(accountId);
    if (player?.record.room) leaveExpedition(world, player);
  },
};

/** Anyone who has lost the connection keeps nobody waiting. */
function dropOfAbsent(world: World, expedition: Expedition): void {
  const { encounter } = expedition;
  const { drop } = rulesOf(expedition);
  // Absent are those whose record still names this room but who are not among the live players.
  // Each `drop` works on the result of the one before, so several can go in one round.
  const left = Object.values(world.record.players)
    .filter(({ room, accountId }) => room === encounter.id && !world.players.has(accountId))
    .reduce((next, { accountId }) => drop(next, accountId), encounter);
  // Stored only if some `drop` handed back a new object. Rules should therefore return the
  // encounter itself when there is nothing to let go.
  if (left !== encounter) keep(world, { ...expedition, encounter: left });
}

/** What has become of the levers, and of the power that flows. */
function pass(world: World, expedition: Expedition): void {
  const now = Date.now();
  const rules = rulesOf(expedition);
  let encounter = rules.pass(expedition.encounter, now);
  // Noted before any power is paid out, since an effect is credited by comparing the states just
  // before and just after it. What time did has no maker.
  noteMaker(expedition.encounter, encounter);
  const over = expedition.activities.filter(({ expiresAt }) => expiresAt <= now);
  if (encounter === expedition.encounter && over.length === 0) return;
  for (const { status, targetId, power, sources } of over) {
    // An activity that was still waiting when its time ran out does nothing and costs nobody a
    // rest. It is removed below all the same.
    if (status === "waiting") continue;
    // Each activity meets the encounter as the one before left it, so the second of two for the
    // same garden bed is refused. The first source counts as the maker.
    const change = rules.powered(encounter, targetId, now, sources[0].controllerId);
    if (change.ok) {
      noteMaker(encounter, change.encounter, world.playerWith(sources[0].controllerId), targetId);
      encounter = change.encounter;
    }
    // The rest is due even if the rules refused the result, and for every giver, not just the
    // first.
    for (const { controllerId } of sources) {
      // Also that of somebody who has just lost the connection.
      const giver = world.playerWith(controllerId);
      if (giver) restOf(giver.account).until = now + HEART_ABILITIES[power].cooldownMs;
    }
  }
  const activities = expedition.activities.filter((activity) => !over.includes(activity));
  advance(world, expedition, { encounter, activities });
}
