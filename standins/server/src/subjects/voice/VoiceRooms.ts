/*
 * Brings the members of a Group together for voice and passes their signals between them, while
 * the sound itself does not come through here. A visit starts with join, which hands out a token.
 * The page then opens a socket and sends that token first, and only afterwards can it listen or
 * switch its microphone. Two visits may signal each other only while each stands in the other's
 * met set. However a visit ends, it goes through one method that parts it from the rest and closes
 * its socket.
 */
import { randomBytes, randomUUID } from "node:crypto";
import { fits } from "@brindova/protocol/faults";
import {
  RoomEntrySchema,
  type RoomNews,
  RoomRelaySchema,
  type VoiceStatus,
  type VoiceTicket,
} from "@brindova/protocol/rest/voice";
import type { WebSocket } from "ws";
import type { Session } from "../../accounts/records";
import { Refusal } from "../../refusal";
import { hearFirst, parsed, sendTo } from "../../sockets";
import { areApart } from "../../world/blocks";
import { crewmatesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { wasNoticed } from "../safety/noticed";
import { requireWords } from "../standing/decisions";
import { requireCalm } from "../talk/budget";

export const ROOM_PATH = "/v1/voice/room";

const TOKEN_VALID_MS = 60_000;

/** Somebody's visit to the room of their Group, from the ticket to the lost socket. */
interface Visit {
  readonly id: string;
  readonly accountId: string;
  /** The sign-in that began it ends it too. */
  readonly session: Session;
  readonly name: string;
  readonly crewId: string;
  readonly begun: number;
  /** Until it is used. */
  token: string | null;
  /**
   * Null until the token has been accepted. Until then tell sends nothing to this visit.
   */
  socket: WebSocket | null;
  isListening: boolean;
  /** The visits with which this one speaks. */
  met: Set<string>;
}

/** Voices go directly from page to page. Here the pages only find each other. */
export class VoiceRooms {
  readonly #world: World;
  /**
   * By visit id, not by account.
   */
  readonly #visits = new Map<string, Visit>();
  /** Whose page knows that there is somebody to speak with. */
  readonly #able = new Set<string>();

  constructor(world: World) {
    this.#world = world;
  }

  /**
   * Counts only visits that are listening. The player's own visit is among the participants too,
   * since nobody is apart from themselves.
   */
  statusFor(player: LivePlayer): VoiceStatus {
    const { id } = player.account;
    const present = [...this.#visits.values()].filter(
      ({ crewId, isListening }) => isListening && crewId === player.record.crewId,
    );
    const others = present.filter(({ accountId }) => !this.#areApart(accountId, id));
    for (const visit of others) wasNoticed(this.#world, visit.id, visit.accountId, id);
    return {
      available: crewmatesOf(this.#world, player).size > 1,
      joined: present.some(({ accountId }) => accountId === id),
      participants: others.map((visit) => ({ id: visit.id, account: visit.accountId, name: visit.name })),
    };
  }

  /** One visit for each player: the last window that joined has it. */
  join(player: LivePlayer, session: Session): VoiceTicket {
    const { id: accountId, characterName: name } = player.account;
    if (!this.statusFor(player).available) {
      throw new Refusal("INVALID_STATE", "Voice needs a Group of two or more.", 409);
    }
    requireCalm(player.account);
    // The old visit ends only after the checks above have passed, so a refused join leaves it
    // running.
    for (const visit of this.#visits.values()) if (visit.accountId === accountId) this.#end(visit);
    const id = randomUUID();
    const token = randomBytes(32).toString("hex");
    const { crewId } = player.record;
    this.#visits.set(id, {
      id,
      accountId,
      session,
      name,
      crewId,
      token,
      begun: Date.now(),
      socket: null,
      isListening: false,
      met: new Set(),
    });
    return { id, token, url: ROOM_PATH };
  }

  listen(player: LivePlayer, id: string): void {
    const visit = this.#visitOf(player, id);
    if (visit.isListening) return;
    visit.isListening = true;
    // From now on statusFor shows this visit, so the Group is told to ask again.
    this.#announce(player.record.crewId, player.account.id);
  }

  allowMicrophone(player: LivePlayer, id: string, allowed: boolean): void {
    // Only switching on needs this check; switching off goes through without it.
    if (allowed) requireWords(this.#world, player.account.id);
    tell(this.#visitOf(player, id), { type: "publish", allowed });
  }

  /** Leaving twice does no harm. */
  leave({ account }: LivePlayer, id: string): void {
    const visit = this.#visits.get(id);
    if (visit?.accountId === account.id) this.#end(visit);
  }

  endWith(session: Session): void {
    for (const visit of this.#visits.values()) if (visit.session === session) this.#end(visit);
  }

  /** The token comes first, so that it never stands in an address. */
  accept(socket: WebSocket): void {
    hearFirst(socket, (message) => {
      const visit = this.#admit(message);
      if (!visit) {
        socket.close(4001, "Token expired or already used.");
        return;
      }
      // Set before the peers are told, because tell needs the socket.
      visit.socket = socket;
      socket.on("message", (next) => this.#relay(visit, parsed(next)));
      socket.on("close", () => this.#end(visit));
      const others = [...this.#visits.values()].filter(
        (other) => other.socket && this.#mayMeet(visit, other),
      );
      // Both sides are entered, as relaying checks the sender's set. Only the newcomer gets the
      // list of peers; the others are sent nothing here.
      for (const other of others) {
        visit.met.add(other.id);
        other.met.add(visit.id);
      }
      tell(visit, { type: "entered", peers: others.map(({ id }) => id) });
    });
  }

  /** Ends the visits of those who left the Group or never came, and parts those who have blocked each other. */
  tidy(): void {
    this.#tellWhoMaySpeak();
    for (const visit of this.#visits.values()) {
      const hasLeft = this.#world.record.players[visit.accountId]?.crewId !== visit.crewId;
      // An admitted visit has a null token and so is never late. An unused one is kept at exactly
      // 60,000 ms and ended beyond that.
      const isLate = visit.token !== null && Date.now() - visit.begun > TOKEN_VALID_MS;
      if (hasLeft || isLate) this.#end(visit);
      // Catches pairs that were allowed to meet on entering but no longer are. Both visits go on,
      // without each other.
      for (const id of visit.met) {
        const other = this.#visits.get(id);
        if (other && !this.#mayMeet(visit, other)) part(visit, other);
      }
    }
  }

  /** Whoever was away hears it on coming back. */
  #tellWhoMaySpeak(): void {
    for (const player of this.#world.players.values()) {
      const { id } = player.account;
      const isAble = crewmatesOf(this.#world, player).size > 1;
      // The set holds what each page was last told, so news goes out only when the answer changes.
      if (isAble === this.#able.has(id)) continue;
      if (isAble) this.#able.add(id);
      else this.#able.delete(id);
      player.send({ type: "voice_changed" });
    }
  }

  #admit(message: unknown): Visit | undefined {
    if (!fits(RoomEntrySchema, message)) return undefined;
    const visit = [...this.#visits.values()].find(({ token }) => token === message.token);
    // Age is checked here as well, since an expired visit stays in the map until tidy next runs.
    if (!visit || Date.now() - visit.begun > TOKEN_VALID_MS) return undefined;
    // Cleared on first use, so a second socket with the same token finds no visit.
    visit.token = null;
    return visit;
  }

  #relay(from: Visit, message: unknown): void {
    // A page can reach only those it has met, and parting two visits therefore stops their signals
    // at once.
    if (!fits(RoomRelaySchema, message) || !from.met.has(message.to)) return;
    const to = this.#visits.get(message.to);
    if (to) tell(to, { type: "relay", from: from.id, signal: message.signal });
  }

  #end(visit: Visit): void {
    // Closing the socket below fires its close handler, which calls this again. Deleting first
    // makes that second call return here.
    if (!this.#visits.delete(visit.id)) return;
    for (const id of visit.met) {
      const other = this.#visits.get(id);
      if (other) part(visit, other);
    }
    visit.socket?.close();
    // A visit that never listened was not shown to anybody, so its end is no news. The crew is the
    // one it began in, even if the player has since left.
    if (visit.isListening) this.#announce(visit.crewId, visit.accountId);
  }

  #visitOf({ account }: LivePlayer, id: string): Visit {
    const visit = this.#visits.get(id);
    // Somebody else's visit, an unknown id and a visit still without a socket all give the same
    // refusal.
    if (visit?.accountId === account.id && visit.socket) return visit;
    throw new Refusal("INVALID_STATE", "You are not in the voice room.", 409);
  }

  #mayMeet(one: Visit, other: Visit): boolean {
    return one !== other && one.crewId === other.crewId && !this.#areApart(one.accountId, other.accountId);
  }

  #areApart(one: string, other: string): boolean {
    const { [one]: first, [other]: second } = this.#world.record.players;
    // A player missing from the record counts as apart from everyone.
    return !first || !second || (one !== other && areApart(first, second));
  }

  #announce(crewId: string, accountId: string): void {
    const members = this.#world.record.crews[crewId]?.members ?? [];
    // The account is added by itself because somebody who has left is no longer a member. The set
    // keeps a member from being told twice.
    for (const id of new Set([accountId, ...members.map((member) => member.accountId)])) {
      this.#world.players.get(id)?.send({ type: "voice_changed" });
    }
  }
}

/**
 * Changes both sets together, so that meeting stays mutual, and tells each page that the other is
 * gone.
 */
function part(one: Visit, other: Visit): void {
  one.met.delete(other.id);
  other.met.delete(one.id);
  tell(one, { type: "gone", id: other.id });
  tell(other, { type: "gone", id: one.id });
}

function tell({ socket }: Visit, news: RoomNews): void {
  if (socket) sendTo(socket, news);
}
