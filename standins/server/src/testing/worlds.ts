import { randomUUID } from "node:crypto";
import { DEFAULT_CHARACTER_ID } from "@brindova/content/characters";
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import { firstFault } from "@brindova/protocol/faults";
import type { GameState } from "@brindova/protocol/gameState";
import { type CommandResult, type Snapshot, SnapshotSchema } from "@brindova/protocol/messages";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { vi } from "vitest";
import type { Account } from "../accounts/records";
import { routeFor, type Services } from "../api/routes";
import { Store } from "../store";
import { SUBJECTS } from "../subjects/index";
import { execute } from "../world/execute";
import { movePlayer } from "../world/movement";
import type { LivePlayer } from "../world/players";
import type { Subject } from "../world/subject";
import { snapshotFor } from "../world/view";
import { TICK_MS, World } from "../world/World";

/** Worlds for tests, without sockets and files. */

const stores = new WeakMap<World, Store>();

export function emptyWorld(subjects: readonly Subject[] = SUBJECTS): World {
  const store = new Store();
  const world = new World(store, subjects);
  stores.set(world, store);
  return world;
}

/** The same world after a new start of the server, with what was saved. */
export function restarted(world: World): World {
  const store = new Store();
  Object.assign(store.state, JSON.parse(JSON.stringify(stores.get(world)?.state)));
  const next = new World(store, SUBJECTS);
  stores.set(next, store);
  return next;
}

/** Brings somebody new into the world. Everybody starts at the same place. */
export function join(world: World, name: string): LivePlayer {
  const account: Account = {
    id: randomUUID(),
    username: name,
    characterName: name,
    characterId: DEFAULT_CHARACTER_ID,
    password: { salt: "", hash: "" },
    createdAt: Date.now(),
    affinity: "Grove",
    specialization: "Wayfinder",
  };
  stores.get(world)?.state.accounts.push(account);
  const chance = vi.spyOn(Math, "random").mockReturnValue(0.5);
  const player = world.enter(account);
  chance.mockRestore();
  return player;
}

/** Somebody deletes their account. */
export function erase(world: World, { account }: LivePlayer): void {
  world.forget(account.id);
  const { state } = stores.get(world) ?? {};
  if (state) state.accounts = state.accounts.filter(({ id }) => id !== account.id);
}

/** Sends a command as the page does, and gives the answer. */
export function act<Kind extends CommandKind>(
  world: World,
  player: LivePlayer,
  kind: Kind,
  payload: CommandPayloads[Kind],
): CommandResult {
  const room = { room_id: randomUUID(), room_epoch: world.epoch };
  const command = { ...room, request_id: randomUUID(), expected_version: 0, kind, payload };
  return execute(world, player, { v: 1, type: "command", ...command });
}

/** The game as the page is told it. Fails where the page would not take the snapshot. */
export function seen(world: World, player: LivePlayer): GameState {
  const snapshot = JSON.parse(JSON.stringify(snapshotFor(world, player))) as Snapshot;
  if (!isSnapshot(snapshot)) {
    throw new Error(
      firstFault(SnapshotSchema, snapshot) ?? "Something is new in the schemas: npm run generate.",
    );
  }
  return snapshot.game;
}

/** Calls the server as the page does: `ask(world, player, "GET /v1/mail")`. */
export function ask<Answer = unknown>(
  world: World,
  { account }: LivePlayer,
  call: string,
  body?: unknown,
): Answer {
  const [method, address] = call.split(" ");
  const { pathname: path, searchParams: query } = new URL(address, "http://localhost");
  const route = routeFor(world, method, path);
  if (!route) throw new Error(`Nothing answers ${call}.`);
  const session = { id: "", accountId: account.id, keys: [] };
  const ofPage = { account, session, cookie: () => undefined, setCookie: () => {} };
  const request = { method, path, query, body, from: "127.0.0.1", ...ofPage };
  return route(request, { world } as Services) as Answer;
}

/** Lets time pass at once, also on the clock that rules read. */
export function pass(world: World, ms: number): void {
  for (let passed = 0; passed < ms; passed += TICK_MS) {
    vi.setSystemTime(Date.now() + TICK_MS);
    world.advance(TICK_MS);
  }
}

/** Lets time pass for somebody who stands there, and may hold on to a building to take it down. */
export function stand(world: World, player: LivePlayer, ms: number, held?: string): void {
  const still = { v: 1, type: "input", dx: 0, dy: 0, room_id: player.room, room_epoch: world.epoch } as const;
  for (let passed = 0; passed < ms; passed += TICK_MS) {
    const seq = player.acknowledgedInput + 1;
    movePlayer(world, player, { ...still, seq, ...(held && { dismantle_structure_id: held }) });
    pass(world, TICK_MS);
  }
}
