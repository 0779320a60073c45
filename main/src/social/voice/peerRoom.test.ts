/*
 * Drives a room through a fake socket: closing before `entered` must reject `connect` without
 * `lost`, while closing after it must report `lost` once.
 */
import { afterEach, expect, test, vi } from "vitest";
import { openPeerRoom } from "./peerRoom";

let socket: FakeSocket;

class FakeSocket {
  onmessage?: (message: { data: string }) => void;
  onclose?: () => void;

  /**
   * Hands the newest instance to `socket`, so the test can fire the handlers that `connect`
   * assigns to it at once.
   */
  constructor() {
    socket = this;
  }
}

afterEach(() => vi.unstubAllGlobals());

test.each([
  ["refused", [], 0],
  ["entered", ['{"type":"entered","peers":[]}'], 1],
])("a room that closes is lost only to those who had entered: %s", async (outcome, news, lost) => {
  vi.stubGlobal("location", { href: "http://localhost/play/" });
  vi.stubGlobal("WebSocket", FakeSocket);
  const events = { lost: vi.fn(), playbackChanged() {}, joined() {}, left() {} };
  const entering = openPeerRoom(events)
    .connect("ws://localhost/v1/voice/room", "token")
    .then(
      () => "entered",
      () => "refused",
    );
  for (const data of news) socket.onmessage?.({ data });
  socket.onclose?.();
  expect(await entering).toBe(outcome);
  expect(events.lost).toHaveBeenCalledTimes(lost);
});
