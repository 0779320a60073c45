/*
 * Tests small pieces of the social code: quiet hours, reading stored settings, the invitation
 * count and voice playback in a browser. A map stands in for local storage and is emptied after
 * each test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { invitationBadgeCount } from "./friends/invitationBadge";
import { isWithinQuietHours, NO_QUIET_HOURS, readQuietHours } from "./quietHours";
import { readSocialPresentation } from "./socialPresentation";
import { beginVoicePlayback, onVoiceInterrupted } from "./voiceShell";

const stored = new Map<string, string>();
beforeEach(() => vi.stubGlobal("localStorage", { getItem: (key: string) => stored.get(key) ?? null }));
afterEach(() => {
  stored.clear();
  vi.unstubAllGlobals();
});

// The start may be later than the end, and the range then runs over midnight. The end itself is no
// longer quiet, equal ends give no quiet time, and 24:00 is not accepted as a time.
test.each([
  ["22:00", "07:00", "23:30", true],
  ["22:00", "07:00", "06:59", true],
  ["22:00", "07:00", "07:00", false],
  ["08:00", "09:00", "08:30", true],
  ["08:00", "08:00", "08:00", false],
  ["24:00", "07:00", "01:00", false],
])("quiet from %s to %s: at %s %s", (start, end, time, quiet) => {
  expect(isWithinQuietHours({ start, end }, new Date(`2026-01-05T${time}:00`))).toBe(quiet);
});

// Bad parts are replaced one by one: 7:00 lacks its leading zero and is emptied, while the start
// survives.
test("what the device stores is read with care", () => {
  stored.set("hours", '{"start":"22:00","end":"7:00"}');
  stored.set("broken", "{");
  stored.set("look", '{"large":"true","announcements":{"group":"loud","nearby":"off"}}');
  expect(readQuietHours("hours")).toEqual({ start: "22:00", end: "" });
  expect(readQuietHours("broken")).toEqual(NO_QUIET_HOURS);
  expect(readSocialPresentation("look")).toMatchObject({
    large: false,
    announcements: { group: "count", nearby: "off" },
  });
});

// Two incoming invitations and one incoming friend request make 3.
test("only what waits for the player counts as an invitation", () => {
  const invitations = [
    { direction: "outgoing", state: "requested" },
    { direction: "incoming", state: "requested" },
    { direction: "incoming", state: "approved" },
  ] as const;
  const friends = [
    { incoming: true, state: "pending" },
    { incoming: false, state: "pending" },
  ];
  expect(invitationBadgeCount({ invitations, friends })).toBe(3);
});

test("in a browser voice needs nobody's leave", async () => {
  expect(await beginVoicePlayback()).toBe(true);
  onVoiceInterrupted(() => {})();
});
