/*
 * Runs `VoiceVisit` against a mocked transport and a fake room, and reads back the last state it
 * reported. Fake timers drive the polling and waiting, and bare `EventTarget` objects take the
 * place of `window` and `document`. `openVoice` starts following and lets the first status arrive,
 * since `join` does nothing without one; the tests then join, speak, leave or lose the room.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { request, sendOnce } from "../../network/transport";
import { openPeerRoom } from "./peerRoom";
import type { RoomEvents, VoiceRoom } from "./room";
import { SILENT, VoiceVisit } from "./VoiceVisit";

vi.mock("../../network/transport");
vi.mock("./peerRoom");

/**
 * `available` lets `join` proceed; `joined` keeps the status check after entering from ending the
 * visit.
 */
const STATUS = { available: true, joined: true, participants: [] };
/**
 * Holds the latest cleanup from `follow`, so `afterEach` can end a visit even when its test fails.
 */
let stop = () => {};

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("window", new EventTarget());
  vi.stubGlobal("document", Object.assign(new EventTarget(), { visibilityState: "visible" }));
  vi.mocked(request).mockReset().mockResolvedValue(STATUS);
  vi.mocked(sendOnce).mockReset().mockResolvedValue({ id: "visit", url: "/room", token: "t" });
});
afterEach(() => {
  stop();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function openVoice({ mayPublish = true } = {}) {
  const track = Object.assign(new EventTarget(), { readyState: "live", stop: vi.fn() });
  const room = {
    connect: vi.fn(async () => {}),
    disconnect: vi.fn(),
    canPlayAudio: true,
    startAudio: async () => {},
    localParticipant: {
      mayPublish: () => mayPublish,
      // Never calls back, so the permission depends wholly on the first look at `mayPublish`.
      onPermission: () => () => {},
      setMicrophone: async () => track,
      audioTrackPublications: new Map([["1", { track }]]),
    },
  };
  let events: RoomEvents | undefined;
  vi.mocked(openPeerRoom).mockImplementation((given) => {
    events = given;
    return room as unknown as VoiceRoom;
  });
  let state = SILENT;
  const visit = new VoiceVisit((next) => {
    state = next;
  });
  stop = visit.follow();
  await vi.advanceTimersByTimeAsync(0);
  return { visit, room, track, lose: () => events?.lost(), state: () => state };
}

/**
 * Counts how often a place was given back to the server.
 */
const released = () => vi.mocked(request).mock.calls.filter(([path]) => path === "/v1/voice/leave").length;

test("one joins as a listener, speaks on request, and a hidden page ends both", async () => {
  const { visit, room, track, state } = await openVoice();
  await visit.join();
  expect(state()).toMatchObject({ state: "listening", busy: false });
  await visit.microphone(true);
  expect(state().state).toBe("live");
  Object.assign(document, { visibilityState: "hidden" });
  document.dispatchEvent(new Event("visibilitychange"));
  expect(state().state).toBe("interrupted");
  expect(track.stop).toHaveBeenCalled();
  expect(room.disconnect).toHaveBeenCalled();
  expect(released()).toBe(1);
});

test("an answer that comes after Cancel opens no room, and gives its place back", async () => {
  const { visit, room, state } = await openVoice();
  let answer = (_: unknown) => {};
  vi.mocked(sendOnce).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const joining = visit.join();
  // `join` must be waiting for its ticket before `leave` is called, or there would be no late
  // answer to give back.
  await vi.advanceTimersByTimeAsync(0);
  visit.leave();
  answer({ id: "late", url: "/room", token: "t" });
  await joining;
  expect(state()).toMatchObject({ state: "off", busy: false });
  expect(room.connect).not.toHaveBeenCalled();
  expect(released()).toBe(1);
});

test("without the permission to speak one goes on listening, and a lost room ends that", async () => {
  const { visit, lose, state } = await openVoice({ mayPublish: false });
  await visit.join();
  const speaking = visit.microphone(true);
  // The wait for permission ends after 2500 ms, so 2600 is enough to reject it and fall back to
  // listening.
  await vi.advanceTimersByTimeAsync(2600);
  await speaking;
  expect(state()).toMatchObject({ state: "listening", micDenied: true, busy: false });
  lose();
  expect(state()).toMatchObject({ state: "interrupted", micDenied: true });
  // Joining again is possible because tearing down kept the status; this time the ticket request
  // is refused.
  vi.mocked(sendOnce).mockRejectedValueOnce(new Error("refused"));
  await visit.join();
  expect(state()).toMatchObject({ state: "unavailable", busy: false });
});
