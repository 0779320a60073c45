/*
 * Plays whole conversations against the voice routes in an empty world, with event emitters in
 * place of the pages' sockets. `enter` connects such a socket and sends its token, `ask` calls a
 * route as a player, and `pass` lets the world's time run so that the work done every second takes
 * place. The tests then compare what each socket or player was told.
 */
import { EventEmitter } from "node:events";
import type { RoomNews, VoiceStatus, VoiceTicket } from "@brindova/protocol/rest/voice";
import { expect, test, vi } from "vitest";
import type { WebSocket } from "ws";
import { ask, emptyWorld, join, pass } from "../../testing/worlds";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { joinCrew, leaveCrew } from "../crew/crews";
import { voiceRoomsOf } from "./index";

/** A page's socket to the room, with what the page was told. */
function enter(world: World, token: string) {
  const heard: RoomNews[] = [];
  // Has just enough of a WebSocket for the rooms: a state, `send`, `close` and the events of an
  // emitter.
  const socket = Object.assign(new EventEmitter(), {
    isOpen: true,
    send: (text: string) => heard.push(JSON.parse(text)),
    close() {
      // Closing twice emits one event, so a listener that closes the socket in turn can't start a
      // loop.
      if (!socket.isOpen) return;
      socket.isOpen = false;
      socket.emit("close");
    },
  });
  // Must come before the first `say`: an emitter drops a message for which nobody listens yet.
  voiceRoomsOf(world).accept(socket as unknown as WebSocket);
  const say = (message: object) => socket.emit("message", JSON.stringify(message));
  say({ type: "enter", token });
  return { socket, heard, say };
}

test("a Group speaks in its own room: a token opens it once, and only members reach each other", () => {
  const world = emptyWorld();
  const [mara, jonas, tom] = ["mara", "jonas", "tom"].map((name) => join(world, name));
  const ticketOf = (player: LivePlayer) => ask<VoiceTicket>(world, player, "POST /v1/voice/join", {});
  const status = (player: LivePlayer) => ask<VoiceStatus>(world, player, "GET /v1/voice");
  expect(() => ticketOf(mara)).toThrow("two or more");
  joinCrew(world, jonas, mara);

  const [first, second] = [mara, jonas].map(ticketOf);
  // A ticket alone is not enough: Mara has one here, but no socket has entered with it.
  expect(() => ask(world, mara, "POST /v1/voice/listen", { id: first.id })).toThrow("not in the voice room");
  const one = enter(world, first.token);
  // The second use of a token closes the newcomer's socket and leaves the first one in the room.
  expect(enter(world, first.token).socket.isOpen).toBe(false);
  const two = enter(world, second.token);
  // Only the newcomer gets the list of peers. Mara, who was there first, hears nothing of Jonas
  // entering.
  expect([one.heard, two.heard]).toEqual([
    [{ type: "entered", peers: [] }],
    [{ type: "entered", peers: [first.id] }],
  ]);
  two.say({ type: "relay", to: first.id, signal: "offer" });
  expect(one.heard.at(-1)).toEqual({ type: "relay", from: second.id, signal: "offer" });
  expect(() => ask(world, tom, "POST /v1/voice/microphone", { id: first.id, enabled: true })).toThrow();
  ask(world, mara, "POST /v1/voice/microphone", { id: first.id, enabled: true });
  expect(one.heard.at(-1)).toEqual({ type: "publish", allowed: true });

  const told = vi.spyOn(jonas, "send");
  for (const _ of ["once", "again"]) ask(world, mara, "POST /v1/voice/listen", { id: first.id });
  expect(told).toHaveBeenCalledOnce();
  // Jonas has an open socket but has asked neither to listen nor to speak, so he does not count as
  // joined.
  expect(status(jonas)).toMatchObject({ joined: false, participants: [{ name: "mara" }] });
  expect(status(tom)).toEqual({ available: false, joined: false, participants: [] });
  ask(world, jonas, "POST /v1/blocks", { account_id: mara.account.id });
  // Just over a second, so that the work done every second runs and parts the two.
  pass(world, 1100);
  expect(one.heard.at(-1)).toEqual({ type: "gone", id: second.id });
  two.say({ type: "relay", to: first.id, signal: "again" });
  // The last news is still the parting, so the relayed signal did not get through.
  expect(one.heard.at(-1)).toEqual({ type: "gone", id: second.id });
  one.socket.close();
  expect(status(mara).joined).toBe(false);
});

test("whoever is left alone learns that there is nobody to speak with any more", () => {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  const send = vi.spyOn(mara, "send");
  const news = () => send.mock.calls.filter(([{ type }]) => type === "voice_changed").length;
  joinCrew(world, jonas, mara);
  pass(world, 2100);
  // Two seconds have passed and there is one message: the news comes with a change, not with every
  // second.
  expect(news()).toBe(1);
  leaveCrew(world, jonas.record);
  pass(world, 2100);
  expect(news()).toBe(2);
});

test("whoever was away while the others left learns so on coming back", () => {
  const world = emptyWorld();
  const [mara, jonas] = ["mara", "jonas"].map((name) => join(world, name));
  joinCrew(world, jonas, mara);
  pass(world, 2100);
  world.leave(mara.account.id);
  leaveCrew(world, jonas.record);
  pass(world, 2100);
  // Coming back yields another LivePlayer, so the spy has to sit on what `enter` returns.
  const send = vi.spyOn(world.enter(mara.account), "send");
  pass(world, 2100);
  expect(send.mock.calls).toContainEqual([{ type: "voice_changed" }]);
});
