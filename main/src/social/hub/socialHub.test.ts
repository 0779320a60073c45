/*
 * Drives the social hub with a stubbed window and mocked requests, and looks at its friends, its
 * settings, the shell store and the scene model. Most of the tests are about order: answers are
 * held back or given older revisions, to show that a late one doesn't undo what is already known.
 * Each test opens its own hub, and the shared `stop` ends it afterwards.
 */
import type { InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createShellStore, freshShellState } from "../../harbour/shell/store";
import { fetchFriendsDirectory } from "../../network/social";
import { request } from "../../network/transport";
import { createSceneModel } from "../../scene/sceneModel";
import { createSocialHub } from "./socialHub";

// Vitest moves these calls above the imports, so the hub already gets the mocked modules.
vi.mock("../../network/social");
vi.mock("../../network/transport");

const account = { id: "me", username: "mira", character_id: "sailor", character_name: "Mira" } as const;
const preferences = { presence: "friends", muteText: false, muteSignals: false, revision: 1 };
const wave = (account_id: string) =>
  ({ type: "signal", event_id: "1", signal: "HELLO", account_id, username: account_id }) as const;
const directory = (...ids: string[]) =>
  ({
    invitations: [],
    friends: ids.map((accountId) => ({ accountId, state: "accepted" })),
  }) as unknown as InvitationsDirectory;
/**
 * Sends the page event that tells of a hidden account, the same way for each test that needs it.
 */
const hide = (hidden_account_id: string) =>
  window.dispatchEvent(new CustomEvent("brindova:social-refresh", { detail: { hidden_account_id } }));

let stop = () => {};

beforeEach(() => {
  // A bare `EventTarget` is enough for dispatching and hearing the page's events, so no browser
  // environment is needed.
  vi.stubGlobal("window", Object.assign(new EventTarget(), { innerWidth: 1280, innerHeight: 800 }));
  vi.stubGlobal("document", { documentElement: { lang: "en" }, visibilityState: "visible" });
  // The reset also drops answers queued with `Once` that a test didn't use up; they would
  // otherwise leak into the next one.
  vi.mocked(request).mockReset().mockResolvedValue(preferences);
  vi.mocked(fetchFriendsDirectory).mockReset().mockResolvedValue(directory("jonas", "edda"));
});
afterEach(() => {
  // Runs before the globals are restored, so that the hub still finds the stubbed window while it
  // stops.
  stop();
  vi.unstubAllGlobals();
});

function openHub() {
  const store = createShellStore(freshShellState());
  const model = createSceneModel(false);
  const hub = createSocialHub({ account, model, store });
  stop = hub.start();
  return { hub, store, model };
}

test("whoever is blocked is gone at once, and an answer from before does not bring them back", async () => {
  let answer = (_: InvitationsDirectory) => {};
  // The promise runs its function at once, so `answer` already holds `resolve` when the hub
  // starts. The first reading then hangs until the test calls it.
  vi.mocked(fetchFriendsDirectory).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const { hub, store, model } = openHub();
  expect(hub.receiveSignal(wave("jonas"))).toContain("jonas");
  const bubble = { eventId: "1", name: "", text: "Ahoy", createdAt: 0, fadeStartAt: 0, expiresAt: 1 };
  // Puts jonas into each place that has to forget him, with edda beside him in the bubbles to show
  // that others stay.
  store.set({
    bubbles: ["jonas", "edda"].map((accountId) => ({ ...bubble, accountId })),
    selected: "peer:jonas",
    guidedTo: "peer:jonas",
    unreadChat: 2,
    notice: "jonas · Hello",
    reportable: {
      notice: "jonas · Hello",
      icon: "wave",
      target: { id: "jonas", ref: "1", kind: "signal" },
    },
  });

  hide("jonas");
  expect(store.get()).toMatchObject({ bubbles: [{ accountId: "edda" }], selected: null, unreadChat: 0 });
  expect(store.get()).toMatchObject({ notice: "", guidedTo: null });
  expect(model.signalGestures?.size).toBe(0);
  expect(hub.receiveSignal(wave("jonas"))).toBeUndefined();
  // This late answer still names jonas, and so does the default answer to later readings. That
  // edda alone remains shows that neither brings him back.
  answer(directory("jonas"));
  await vi.waitFor(() => expect([...hub.friends]).toEqual(["edda"]));

  // Hiding the same account a second time must not cause another reading.
  const asked = vi.mocked(fetchFriendsDirectory).mock.calls.length;
  hide("jonas");
  expect(fetchFriendsDirectory).toHaveBeenCalledTimes(asked);
});

test("whoever was accepted while the list was being read is a friend at once", async () => {
  let answer = (_: InvitationsDirectory) => {};
  vi.mocked(fetchFriendsDirectory).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const { hub } = openHub();
  // A second reading overtakes the one that hangs. The empty list that then answers the first must
  // not replace the two friends.
  await hub.refreshFriends(true);
  answer(directory());
  // Gives the late answer a turn to be handled; without it the check could pass before anything
  // had happened.
  await Promise.resolve();
  expect([...hub.friends]).toEqual(["jonas", "edda"]);
});

test("do not disturb silences the signals of others, and an older answer changes nothing", async () => {
  // The first answer has revision 2 and the default one revision 1, so the refresh below brings
  // something older, which must not lift "dnd".
  vi.mocked(request).mockResolvedValueOnce({ ...preferences, presence: "dnd", revision: 2 });
  const { hub } = openHub();
  await vi.waitFor(() => expect(hub.preferences.presence).toBe("dnd"));
  window.dispatchEvent(new CustomEvent("brindova:social-refresh"));
  await vi.waitFor(() => expect(request).toHaveBeenCalledTimes(2));
  await Promise.resolve();
  expect(hub.receiveSignal(wave("jonas"))).toBeUndefined();
  // The account's own id is "me", and its own signal still comes through.
  expect(hub.receiveSignal(wave("me"))).toBeDefined();
});

test("the newest social settings hold, and none that come after the sign-out", async () => {
  const { hub, store } = openHub();
  await vi.waitFor(() => expect(store.get().socialSettings).toMatchObject({ revision: 1 }));
  vi.mocked(request).mockResolvedValueOnce({ ...preferences, presence: "dnd", revision: 3 });
  await hub.changeSettings({ presence: "dnd" });
  // Revision 2 arrives after 3 has been stored, so the refresh changes nothing.
  vi.mocked(request).mockResolvedValueOnce({ ...preferences, revision: 2 });
  await hub.refreshSettings();
  expect(store.get().socialSettings).toMatchObject({ presence: "dnd", revision: 3 });

  vi.mocked(request).mockResolvedValueOnce({ ...preferences, revision: 4 });
  // The change starts before the stop and is answered after it. Revision 4 would win by its
  // number, so it's the stop that keeps 3 in place. `afterEach` calls `stop` once more, so a
  // second call has to do no harm.
  const late = hub.changeSettings({ presence: "friends" });
  stop();
  await late;
  expect(hub.preferences).toMatchObject({ presence: "dnd", revision: 3 });
});
