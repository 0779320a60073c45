import type { Invitation, InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { translate } from "../../i18n";
import { fetchFriendsDirectory } from "../../network/social";
import { isInvitationPollingPaused, onInvitationCount } from "./invitationBadge";
import { createInvitationReader } from "./invitationReader";
import { meetingSteps, nextStep, stateOfInvitation } from "./invitationSteps";

vi.mock("../../network/social");

const t = translate.bind(null, "en");
const NOW = Date.parse("2030-05-01T12:00:00Z");
const invitation = (change: Partial<Invitation>): Invitation => ({
  id: "1",
  direction: "outgoing",
  state: "open",
  expiresAt: "2030-05-02T12:00:00Z",
  ...change,
});

test.each([
  ["outgoing", "open", "Waiting for your friend to open the link", []],
  ["outgoing", "claimed", "Invitation saved", []],
  ["outgoing", "requested", "Would like to meet up", ["Approve meeting"]],
  ["outgoing", "approved", "Meeting approved", []],
  ["incoming", "claimed", "Invitation saved", ["Ask to meet"]],
  ["incoming", "requested", "Waiting for your friend’s approval", ["Ask again"]],
  ["incoming", "approved", "Meeting approved", ["Ask again", "Meet friend"]],
  ["incoming", "met", "Met", ["Ask again"]],
] as const)("an %s invitation that is %s reads %j", (direction, state, text, steps) => {
  const invite = invitation({ direction, state });
  expect(stateOfInvitation(t, invite, NOW)).toBe(text);
  expect(meetingSteps(t, invite).map(({ label }) => label)).toEqual(steps);
});

const next = (friends: string[], ...invitations: Partial<Invitation>[]) =>
  nextStep(
    invitations.map((change, index) => invitation({ id: `${index}`, ...change })),
    NOW,
    new Set(friends),
  );

test("the next step is the one that the other waits for, and at the end to stay friends", () => {
  const met = { state: "met", accountId: "jonas" } as const;
  const saved = { direction: "incoming", state: "claimed" } as const;
  expect(next([], met, saved, { direction: "incoming", state: "approved" })).toEqual({
    id: "2",
    action: "join",
  });
  expect(next([], met, saved, { state: "requested", expiresAt: "soon" })).toEqual({
    id: "1",
    action: "request",
  });
  expect(next([], met, { state: "open" })).toEqual({ id: "0", action: "stay" });
  expect(next(["jonas"], met)).toBeNull();
});

test.each([["2030-05-01T12:00:00Z"], ["soon"]])("an invitation until %j has expired", (expiresAt) => {
  expect(stateOfInvitation(t, invitation({ expiresAt, state: "met" }), NOW)).toBe("Invitation expired");
});

const directory = (...states: Invitation["state"][]): InvitationsDirectory => ({
  friends: [],
  invitations: states.map((state) => invitation({ state })),
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("window", new EventTarget());
  vi.stubGlobal("document", { visibilityState: "visible" });
  vi.mocked(fetchFriendsDirectory).mockReset().mockResolvedValue(directory("requested"));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function openReader() {
  const listener = { sharing: false, onRead: vi.fn(), onHide: vi.fn(), onLoadError: vi.fn() };
  const reader = createInvitationReader(() => listener);
  return { reader, listener, stop: reader.start() };
}

test("an answer from before a change never hides what the player has just made", async () => {
  let answer = (_: InvitationsDirectory) => {};
  vi.mocked(fetchFriendsDirectory).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const { reader, listener, stop } = openReader();
  reader.invalidate();
  answer(directory());
  await vi.advanceTimersByTimeAsync(0);
  expect(listener.onRead).not.toHaveBeenCalled();

  const count = vi.fn();
  const forget = onInvitationCount(count);
  const detail = { hidden_account_id: "jonas" };
  window.dispatchEvent(new CustomEvent("brindova:social-refresh", { detail }));
  expect(listener.onHide).toHaveBeenCalledWith("jonas");
  await vi.advanceTimersByTimeAsync(0);
  expect(listener.onRead).toHaveBeenCalledExactlyOnceWith(directory("requested"));
  expect(count).toHaveBeenCalledWith(1);
  forget();
  stop();
});

test("the list is read every ten seconds, every two while a link is out, and never while the page is hidden", async () => {
  const { listener, stop } = openReader();
  const reads = async (seconds: number) => {
    vi.mocked(fetchFriendsDirectory).mockClear();
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    return vi.mocked(fetchFriendsDirectory).mock.calls.length;
  };
  expect(isInvitationPollingPaused()).toBe(true);
  expect(await reads(20)).toBe(2);
  listener.sharing = true;
  expect(await reads(20)).toBe(10);
  vi.stubGlobal("document", { visibilityState: "hidden" });
  expect(await reads(20)).toBe(0);
  stop();
  expect(isInvitationPollingPaused()).toBe(false);
});

test("only the first failure is told", async () => {
  vi.mocked(fetchFriendsDirectory).mockRejectedValue(new Error("offline"));
  const { listener, stop } = openReader();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(listener.onLoadError).toHaveBeenCalledOnce();
  stop();
});
