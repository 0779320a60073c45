/*
 * Pins down the Group helpers and the trail to a meeting point with small hand-made states. The
 * fixtures are cast because they hold only the fields the functions read, so a function that
 * starts reading another field gets undefined here. Several cases sit exactly on a limit, where a
 * changed comparison would show at once.
 */
import type { Flotilla, GameState } from "@brindova/protocol/gameState";
import type { CompanionLead, OpenGroupEntry } from "@brindova/protocol/rest/groups";
import { expect, test } from "vitest";
import { t } from "../../i18n";
import {
  groupTitle,
  invitationCard,
  matchingGroups,
  mergedGroups,
  needsInvitation,
  waitingInvites,
  wayTo,
} from "./groups";
import { matchingLeads, meetingPointGuidance } from "./trails/leads";

const entry = { groupId: "1", title: "Reef", joinMode: "open", leaderName: "Mara", leaderUsername: "mm" };
const reef = entry as OpenGroupEntry;
/**
 * Shares its leader with reef, so the search for Mara below finds both and only the join mode
 * tells them apart.
 */
const cave = { ...reef, groupId: "2", title: "Cave", joinMode: "invite" } as OpenGroupEntry;

// y grows southwards, so -384 is 12 tiles north. 10 units round to 0 tiles and are raised to 1.
// The third x lies just past half the world's width, so the shorter way runs west.
test.each([
  [{ x: 10, y: 0 }, "1t E"],
  [{ x: 0, y: -384 }, "12t N"],
  [{ x: 3_342_337, y: 0 }, "104448t W"],
  [{}, ""],
])("the way to %o reads %s", (to, way) => {
  expect(wayTo(t, { x: 0, y: 0 }, to)).toBe(way);
});

test("an answer that changes nothing keeps the list, and one that does keeps the other entries", () => {
  const shown = [reef, cave];
  // toBe compares identity: equal copies must give back the very same array, not just an equal
  // one.
  expect(mergedGroups(shown, [{ ...reef }, { ...cave }])).toBe(shown);
  const next = mergedGroups(shown, [{ ...reef }, { ...cave, memberCount: 3 }]);
  expect(next[0]).toBe(reef);
  expect(next[1].memberCount).toBe(3);
  expect(matchingGroups(shown, " MARA ", true)).toEqual([reef]);
});

test("a Group takes nobody back without an invitation unless it is free to join and listed", () => {
  // The one combination that needs no invitation; each case below changes a single field of it.
  const group = {
    active: true,
    title: "",
    joinMode: "open",
    listed: true,
    maxSize: 8,
    createdAt: 0,
  } as const;
  expect(needsInvitation(group)).toBe(false);
  expect(needsInvitation({ ...group, listed: false })).toBe(true);
  expect(needsInvitation({ ...group, joinMode: "invite" })).toBe(true);
  expect(needsInvitation(undefined)).toBe(true);
});

test("an invitation names what is known of its sender, and ends with its time", () => {
  const invite = { id: "i", to: "me", from: "a", flotillaId: "f", expiresAt: 1400, status: "pending" };
  // Ends exactly at now, which already counts as over. The other has 400 ms left, which round up
  // to 1 second.
  const over = { ...invite, expiresAt: 1000 };
  const game = {
    now: 1000,
    you: { id: "me" },
    flotillas: [],
    invites: [invite, over],
  } as unknown as GameState;
  expect(waitingInvites(game)).toEqual([invite]);
  expect(invitationCard(t, game, invite)).toEqual({
    heading: "Group invitation",
    seconds: 1,
    from: "An explorer",
  });
  const host = {
    id: "f",
    captainId: "a",
    members: [{ accountId: "a", username: "mm", characterName: "Mara" }],
  };
  // With the host known, its members' names replace "An explorer". The host has no title of its
  // own, so the heading comes from the invitation.
  const known = { ...game, flotillas: [host as Flotilla] };
  expect(invitationCard(t, known, { ...invite, groupTitle: "Reef" })).toMatchObject({
    heading: "Reef",
    from: "Mara",
  });
  // Without a title, the captain's character name is used.
  expect(groupTitle(t, host as Flotilla)).toBe("Mara’s Group");
});

const lead: CompanionLead = {
  id: "l",
  name: "Mara",
  activity: "build",
  pace: "standard",
  minutes: 30,
  contributions: ["Grove"],
  meeting: { name: "Shore", region: "coastal-meadow", x: 0, y: 0 },
};
const outside = { you: { openWorld: true } } as GameState;
/**
 * Full, with 4 of 4. Membership in the last case must win over that.
 */
const group = { id: "g", size: 4, capacity: 4, mode: "open", requested: false, member: false };

test.each([
  ["near", lead, 96, { near: true, mode: "walk", hint: "You reached the public meeting point." }],
  ["not yet near", lead, 96.5, { near: false, hint: "Walk to the public meeting point." }],
  ["by a gate", { ...lead, gateway: "Reef Gate" }, 999, { point: null, mode: "decision" }],
  ["a full group", { ...lead, group }, 0, { hint: expect.stringContaining("Group full.") }],
  [
    "one's own",
    { ...lead, group: { ...group, member: true } },
    0,
    { hint: expect.stringContaining("reached") },
  ],
])("the trail leads to the meeting point: %s", (_, followed, x, guidance) => {
  // Only the listed fields are compared. 96 units still count as near and 96.5 do not.
  expect(meetingPointGuidance(followed, outside, { x, y: 0 })).toMatchObject(guidance);
});

test("no trail is shown where one can't walk, and leads are found by what their cards don't show", () => {
  // openWorld is set here too, so it is the surface that takes the trail away.
  const inside = { you: { openWorld: true, surface: {} } } as GameState;
  expect(meetingPointGuidance(lead, inside, { x: 0, y: 0 })).toBeNull();
  // The words are not the lead's raw values: "steady" finds the pace "standard", and "build
  // together" the activity "build". Spaces and capitals don't matter.
  expect(
    [" STEADY", "build together", "grove", "quiet"].map((word) => matchingLeads([lead], word).length),
  ).toEqual([1, 1, 1, 0]);
});
