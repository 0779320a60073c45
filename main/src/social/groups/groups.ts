/*
 * Turns game state and fetched entries into what the Group views show: titles, directions,
 * invitation cards, whereabouts and filtered lists. The functions change none of their arguments
 * and take the time and the places from them. Missing data leads to a fallback text or an empty
 * one rather than an error. mergedGroups matters for drawing as well, as it hands back old objects
 * wherever the new ones show the same.
 */
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { type Point, TILE_SIZE, WORLD_DIMENSIONS, wrapDelta } from "@brindova/content/world-geography/units";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { CrewMember, Flotilla, FlotillaInvite, GameState } from "@brindova/protocol/gameState";
import type { OpenGroupEntry } from "@brindova/protocol/rest/groups";
import { nameOf } from "../../harbour/scene/nameOf";
import type { ExplorerRosterEntry } from "../../harbour/shell/roster";
import type { Translate } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { compassDirection, tilesTowards } from "../../maps/compass";

/** What the Group drawer works out before it shows it. */

export const GROUP_SIZES = [2, 4, 6, 8, 12, 16] as const;
/**
 * Must stay equal to the last of GROUP_SIZES.
 */
export const LARGEST_GROUP = 16;

/** As the forms hold them. */
export type GroupWishes = Required<CommandPayloads["GROUP_UPDATE"]>;

export function wishesOf(group: Flotilla["group"]): GroupWishes {
  // Defaults fill in only what is undefined, so an empty title or a false listed is kept. Without
  // a group the wishes are the closed ones: by invitation and not listed.
  const { title = "", joinMode = "invite", maxSize = 8, listed = false } = group ?? {};
  return { title, join_mode: joinMode, max_size: maxSize, listed };
}

export function groupTitle(t: Translate, { group, members, captainId }: Flotilla): string {
  // An empty title counts as none. The leader's name is next, and if that is missing or empty too,
  // the translated word for a Group takes its place.
  if (group?.title) return group.title;
  const leader = members.find(({ accountId }) => accountId === captainId);
  return t("group.of", { name: leader?.characterName || t("hud.group", {}, "Group") }, "{{name}}’s Group");
}

/** "12t NE"; nothing while one of the two places is unknown. */
export function wayTo(t: Translate, from: Point | null, to: Partial<Point> | undefined): string {
  // Compared with undefined because 0 is a valid coordinate.
  if (!from || to?.x === undefined || to.y === undefined) return "";
  // Only x wraps, so east and west take the shorter way round the world.
  const dx = wrapDelta(to.x, from.x, WORLD_DIMENSIONS.width);
  const dy = to.y - from.y;
  return tilesTowards(t, Math.max(1, Math.round(Math.hypot(dx, dy) / TILE_SIZE)), compassDirection(dx, dy));
}

export function coveOf(regionId: string): string {
  // Looks at own keys only, so an id such as "constructor" is returned as it is instead of
  // reaching an inherited property.
  return Object.hasOwn(REGION_PROGRESSION, regionId)
    ? toldHere(REGION_PROGRESSION[regionId as keyof typeof REGION_PROGRESSION].coveName)
    : regionId;
}

/** Whether nobody can find the Group and join it by themselves. */
export function needsInvitation(group: Flotilla["group"]): boolean {
  // A missing group already fails the first comparison, which is why group.listed needs no check
  // of its own.
  return group?.joinMode !== "open" || !group.listed;
}

export function waitingInvites({ invites, you, now }: GameState): FlotillaInvite[] {
  // An invitation that expires exactly at now is out.
  return invites.filter(({ to, expiresAt }) => to === you.id && expiresAt > now);
}

export function invitationCard(t: Translate, { flotillas, now }: GameState, invite: FlotillaInvite) {
  // Found only if the inviting Group is among the known ones; otherwise the invitation's own title
  // and sender's name are used. Seconds are rounded up, so 400 ms read as 1, and never fall below
  // 0.
  const host = flotillas.find(({ id }) => id === invite.flotillaId);
  return {
    heading: host?.group?.title || invite.groupTitle || t("hud.groupInvite", {}, "Group invitation"),
    seconds: Math.max(0, Math.ceil((invite.expiresAt - now) / 1000)),
    from: host
      ? host.members.map(nameOf).join(", ")
      : invite.fromName || t("group.anExplorer", {}, "An explorer"),
  };
}

/** Who is near and could come along. */
export function candidates(explorers: readonly ExplorerRosterEntry[], members: readonly CrewMember[]) {
  // A set, so that the members are not searched again for each explorer.
  const own = new Set(members.map(({ accountId }) => accountId));
  return explorers.filter(({ accountId, inWing }) => !inWing && !own.has(accountId));
}

/** Where a member is, as the roster tells it. */
export function whereabouts(
  t: Translate,
  { connected }: CrewMember,
  seen: ExplorerRosterEntry | undefined,
): string {
  // The order matters: an offline member may still have a roster entry, and inside a building no
  // distance is given.
  if (!connected) return t("group.offline", {}, "Offline");
  if (!seen) return t("social.online", {}, "Online");
  if (seen.inInterior) return t("group.inside", {}, "Inside building");
  return `${seen.regionTitle} ${tilesTowards(t, seen.distanceTiles, seen.direction)}`.trim();
}

export function matchingGroups(groups: readonly OpenGroupEntry[], search: string, freeOnly: boolean) {
  // An empty search is contained in every text and so keeps all entries. The fields are joined by
  // spaces, so "reef mara" can match across title and leader.
  const wanted = search.trim().toLowerCase();
  return groups.filter(({ title, leaderName, leaderUsername, joinMode }) => {
    if (freeOnly && joinMode !== "open") return false;
    return `${title} ${leaderName} ${leaderUsername}`.toLowerCase().includes(wanted);
  });
}

/**
 * A change in a field that is not listed here goes unnoticed, and the old entry with its old value
 * stays. Any field a row starts to show has to be added.
 */
const SHOWN_FIELDS = [
  ...(["title", "joinMode", "memberCount", "maxSize", "leaderName", "leaderUsername"] as const),
  ...(["regionId", "x", "y", "requested"] as const),
];

/** Keeps the entries that did not change, and the whole list when none did: nothing is drawn again for them. */
export function mergedGroups(shown: readonly OpenGroupEntry[], next: readonly OpenGroupEntry[]) {
  // Entries are compared place by place. When a new Group comes in at the front, those behind it
  // shift and all count as changed.
  const merged = next.map((entry, index) => {
    const old = shown[index];
    const isSame = old?.groupId === entry.groupId && SHOWN_FIELDS.every((name) => old[name] === entry[name]);
    return isSame ? old : entry;
  });
  // The length is needed too: if [A, B] shrinks to [A], every remaining entry is still the same.
  const isUnchanged =
    merged.length === shown.length && merged.every((entry, index) => entry === shown[index]);
  return isUnchanged ? shown : merged;
}
