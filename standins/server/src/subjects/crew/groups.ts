/*
 * Answers the commands by which players create, tune, join, lead, ping and disband a Group. The
 * settings of a Group hang on its crew as an optional `group` record: settledOf fills in defaults
 * while there is none, and changeGroup merges a change into it and stores the result through
 * changeCrew. The handlers check first whether the player may act, and throw a Refusal if not,
 * before they write. Both ways of joining an offered Group start in openingFor, and whoever gets
 * in goes through joinCrew first and is announced after that.
 */
import { randomUUID } from "node:crypto";
import type { CommandPayloads } from "@brindova/protocol/commands";
import { Refusal } from "../../refusal";
import { type Crew, crewmatesOf, crewOf, type GroupRecord, matesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import { settingsOf } from "../../world/settings";
import type { Command, Commands } from "../../world/subject";
import type { World } from "../../world/World";
import { wasNoticed } from "../safety/noticed";
import { isRestricted, requireWords } from "../standing/decisions";
import { chatBudgetOf } from "../talk/budget";
import {
  askersOf,
  capacityOf,
  changeCrew,
  endCrew,
  forgetRequests,
  groupOf,
  isApartFrom,
  joinCrew,
  MOST_REQUESTS,
  tellCrew,
} from "./crews";
import { joinedWord, leads, welcome } from "./invitations";
import { isLeadTo } from "./signals";

/** Crews that are open to others: their settings, who wants to join, and where they go. */

/** Of a crew that came together by invitation alone. */
const UNSETTLED = { active: false, title: "", joinMode: "invite", listed: false, maxSize: 16 } as const;

/**
 * The kind of a ping also travels beside its text, in the `ping` field. The leader's RALLY is the
 * one case that does not take its text from here.
 */
const PINGS = { OMW: "On my way", HELP: "Need help", READY: "Ready", RALLY: "Rally" } as const;

/**
 * Shared by create and update. A field that is left out keeps what the crew has, apart from the
 * size in create.
 */
type Settings = CommandPayloads["GROUP_UPDATE"];

const create: Command<"GROUP_CREATE"> = (world, player, settings) => {
  // A waypoint set while alone may have left a `group` record already, so the check asks groupOf
  // and not whether that record exists.
  requireAlone(world, player);
  // The spread comes second, so a size that the player chose wins. Without one a new Group holds 8
  // and not the 16 from UNSETTLED.
  settle(world, player, { max_size: 8, ...settings });
  // Comes last, so a creation that is refused for its title leaves the player's requests to other
  // Groups as they were.
  forgetRequests(world, player.account.id);
  return { message: "Your Group is ready." };
};

const update: Command<"GROUP_UPDATE"> = (world, player, settings) => {
  requireLeader(world, player);
  const { members } = crewOf(world, player.record);
  // A Group of 5 can be set to 5 but not to 4: nobody is pushed out by a smaller size.
  if (settings.max_size !== undefined && settings.max_size < members.length) {
    throw new Refusal("INVALID_STATE", "Your Group has more members than that.");
  }
  settle(world, player, settings);
  return { message: "Group settings saved." };
};

function settle(world: World, player: LivePlayer, { title, join_mode, listed, max_size }: Settings): void {
  const group = settledOf(crewOf(world, player.record));
  // Only a missing title keeps the old one. A title of nothing but spaces trims to an empty one,
  // which is not nullish and so clears it.
  const words = title?.trim() ?? group.title;
  // Asked only for a new title that has words in it. Somebody who may not write can still change
  // the other settings, even if the page sends the old title along.
  if (words && words !== group.title) requireWords(world, player.account.id);
  // This is the one change here that sets `active`. Requests and waypoints also create the record,
  // but leave it inactive.
  changeGroup(world, player, {
    active: true,
    title: words,
    joinMode: join_mode ?? group.joinMode,
    listed: listed ?? group.listed,
    maxSize: max_size ?? group.maxSize,
  });
}

const joinOpen: Command<"GROUP_JOIN_OPEN"> = (world, player, { group_id, companion_lead }) => {
  const { crew, captain } = openingFor(world, player, group_id, companion_lead);
  // A crew without a `group` record has no joinMode and is refused here too, in line with the
  // "invite" of UNSETTLED.
  if (crew.group?.joinMode !== "open") {
    throw new Refusal("FORBIDDEN", "That Group is by invitation. Ask to join.");
  }
  // Must come before the two calls below: they word the news by the crew's trades, and the
  // newcomer's counts only once they belong to it.
  joinCrew(world, player, captain);
  welcome(world, player);
  return { message: joinedWord(world, player, captain) };
};

const requestJoin: Command<"GROUP_REQUEST_JOIN"> = (world, player, { group_id, companion_lead }) => {
  const { crew, captain } = openingFor(world, player, group_id, companion_lead);
  const { requests } = settledOf(crew);
  const { id: accountId, characterName } = player.account;
  // Asking twice is answered like the first time, but adds no second entry and does not tell the
  // captain again. So an account stands in the list once at most.
  if (requests.some((request) => request.accountId === accountId)) return { message: "Request sent." };
  // Counts those whom askersOf returns, not the length of the stored list.
  if (askersOf(world, crew, requests).length >= MOST_REQUESTS) {
    throw new Refusal("INVALID_STATE", "Many wait for that Group already. Try again later.");
  }
  // Written through the captain, because changeGroup finds the crew by the record it is given, and
  // the asker is not in this crew.
  changeGroup(world, captain, { requests: [...requests, { accountId, requestedAt: Date.now() }] });
  // Their request waits in the Group's panel.
  if (settingsOf(captain).presence !== "dnd")
    world.tell(captain, `${characterName} wants to join your Group.`);
  return { message: "Request sent." };
};

const respond: Command<"GROUP_RESPOND_REQUEST"> = (world, player, { account_id, accept }) => {
  requireLeader(world, player);
  const crew = crewOf(world, player.record);
  const { requests } = settledOf(crew);
  const asker = world.playerWith(account_id);
  // The leader sends the account id, so it has to be one that really asked. Otherwise a yes could
  // pull in somebody who never wanted to join.
  const isAsking = requests.some(({ accountId }) => accountId === account_id);
  if (!asker || !isAsking || isApartFrom(world, crew, asker.record)) {
    throw new Refusal("NOT_FOUND", "That request is over.");
  }
  if (!accept) {
    // The list is replaced as a whole, without this one entry. The asker is not told of a no.
    changeGroup(world, player, { requests: requests.filter(({ accountId }) => accountId !== account_id) });
    return {};
  }
  joinCrew(world, asker, player);
  welcome(world, asker);
  // The asker did not send this command, so its reply would not reach them. They get by world.tell
  // what joinOpen returns as its message.
  world.tell(asker, joinedWord(world, asker, player));
  return {};
};

const transfer: Command<"GROUP_TRANSFER_LEADER"> = (world, player, { account_id }) => {
  requireLeader(world, player);
  // Looks among the players who are in the world now, so the lead cannot go to a member who is
  // away.
  const heir = world.players.get(account_id);
  if (!heir || heir === player || !crewmatesOf(world, player).has(account_id)) {
    throw new Refusal("INVALID_STATE", "Choose a member who is online.");
  }
  // Only the captain changes. Members, settings and waiting requests stay with the crew, and the
  // new leader answers those.
  changeCrew(world, player.record, { ...crewOf(world, player.record), captainId: account_id });
  world.tell(heir, "You lead the Group now.");
  return { message: `${heir.account.characterName} leads the Group now.` };
};

const disband: Command<"GROUP_DISBAND"> = (world, player) => {
  requireLeader(world, player);
  // Collected before endCrew, since they are found through the crew that it ends.
  const mates = matesOf(world, player);
  endCrew(world, player.record);
  for (const mate of mates) world.tell(mate, "Your Group was disbanded.");
  return { message: "Your Group was disbanded." };
};

/** Also for somebody alone: whoever joins later sees it. */
const setWaypoint: Command<"GROUP_WAYPOINT_SET"> = (world, player, place) => {
  // Asks leads alone and not requireLeader, which would refuse somebody who is in no Group.
  if (!leads(world, player)) throw new Refusal("FORBIDDEN", "Only the Group leader can set the waypoint.");
  const { id: setBy } = player.account;
  // The map names each place by itself: whoever may not write to others marks it without a name.
  const label = isRestricted(world, setBy) ? undefined : place.label;
  changeGroup(world, player, { waypoint: { ...place, label, setBy, setAt: Date.now() } });
  return {};
};

const clearWaypoint: Command<"GROUP_WAYPOINT_CLEAR"> = (world, player) => {
  if (!leads(world, player)) throw new Refusal("FORBIDDEN", "Only the Group leader can clear the waypoint.");
  // The spread in changeGroup copies the undefined over the old waypoint. Leaving the key out
  // would keep it.
  changeGroup(world, player, { waypoint: undefined });
  return {};
};

const ping: Command<"GROUP_PING"> = (world, player, { ping: kind }) => {
  if (!groupOf(world, player)) throw new Refusal("INVALID_STATE", "You are in no Group.");
  // Taken after the check above, so a ping from outside a Group uses up nothing of the budget.
  if (!chatBudgetOf(player.account).take()) {
    throw new Refusal("RATE_LIMITED", "Wait a moment before sending again.");
  }
  const { id: account_id, username, characterName: character_name } = player.account;
  // From the leader RALLY reads "Rally here", from another member just "Rally".
  const text = kind === "RALLY" && leads(world, player) ? "Rally here" : PINGS[kind];
  const line = { type: "chat", channel: "group", event_id: randomUUID(), text, ping: kind } as const;
  const author = { account_id, username, character_name, at: Date.now() };
  // tellCrew returns those it reached, and each is noted under the same event id, so that the line
  // can be matched to who got it.
  for (const listener of tellCrew(world, player, { ...line, ...author })) {
    wasNoticed(world, line.event_id, account_id, listener);
  }
  return {};
};

export const GROUP_COMMANDS: Commands = {
  GROUP_CREATE: create,
  GROUP_UPDATE: update,
  GROUP_JOIN_OPEN: joinOpen,
  GROUP_REQUEST_JOIN: requestJoin,
  GROUP_RESPOND_REQUEST: respond,
  GROUP_TRANSFER_LEADER: transfer,
  GROUP_DISBAND: disband,
  GROUP_WAYPOINT_SET: setWaypoint,
  GROUP_WAYPOINT_CLEAR: clearWaypoint,
  GROUP_PING: ping,
};

/** The crew that somebody found in the list of open ones, or by the signal of a member. */
function openingFor(world: World, player: LivePlayer, groupId: string, leadId?: string) {
  requireAlone(world, player);
  // The id comes from the page. A plain lookup of a name such as "constructor" would find what
  // objects inherit, and not a crew.
  const crew = Object.hasOwn(world.record.crews, groupId) ? world.record.crews[groupId] : undefined;
  const captain = crew && world.playerWith(crew.captainId);
  // An unlisted crew can still be found through a member's signal. `leadId` is the id of that
  // signal, and it has to be standing now; any member may have given it, not only the captain.
  const isOffered = crew?.group?.listed || (leadId !== undefined && isLeadTo(world, leadId, groupId));
  // The same answer for all these cases, so the player does not learn which one it was.
  if (!crew || !captain || !isOffered || isApartFrom(world, crew, player.record)) {
    throw new Refusal("NOT_FOUND", "That Group is not open any more.");
  }
  if (crew.members.length >= capacityOf(crew)) throw new Refusal("INVALID_STATE", "That Group is full.");
  return { crew, captain };
}

/**
 * Merges one level deep: a list such as `requests` is replaced and not added to, so callers pass
 * the whole new one.
 */
function changeGroup(world: World, { record }: LivePlayer, change: Partial<GroupRecord>): void {
  const crew = crewOf(world, record);
  changeCrew(world, record, { ...crew, group: { ...settledOf(crew), ...change } });
}

/**
 * Stores nothing by itself. While a crew has no record, each call makes a fresh one with the
 * current time, and it stays only when changeGroup writes it.
 */
function settledOf({ group }: Crew): GroupRecord {
  return group ?? { ...UNSETTLED, createdAt: Date.now(), requests: [] };
}

function requireAlone(world: World, player: LivePlayer): void {
  if (groupOf(world, player)) throw new Refusal("INVALID_STATE", "Leave your Group first.");
}

/**
 * The order matters for the answer: somebody alone leads their own crew and would pass the second
 * check.
 */
function requireLeader(world: World, player: LivePlayer): void {
  if (!groupOf(world, player)) throw new Refusal("INVALID_STATE", "You are in no Group.");
  if (!leads(world, player)) throw new Refusal("FORBIDDEN", "Only the Group leader can do that.");
}
