/*
 * Takes the player through joining, listening, speaking and leaving one voice room, and reports
 * each change as a fresh `VoiceState`. `follow` must run first: it polls the server, and `join`
 * goes ahead only once a status says the room is available. A join fetches a ticket, opens a room,
 * connects and asks to listen; only then can `microphone` act. Leaving, failure and interruption
 * all pass through `#tearDown`, which clears `#connection` and raises `#generation`. Steps waiting
 * on an answer compare those two afterwards, so a late answer cannot revive an ended visit.
 */
import type { VoiceStatus, VoiceTicket } from "@brindova/protocol/rest/voice";
import { request, sendOnce } from "../../network/transport";
import { listen } from "../../page/events";
import { everyWhileSeen } from "../../page/everyWhileSeen";
import {
  beginVoicePlayback,
  cancelVoiceMicrophone,
  isAndroidShell,
  onVoiceInterrupted,
  prepareVoiceMicrophone,
  stopLocalAudio,
  stopNativeVoice,
} from "../voiceShell";
import { type OpenRoom, type RemoteVoice, type VoiceRoom, waitForPublishPermission } from "./room";

export interface VoiceState {
  /** As the server told it last. */
  status: VoiceStatus | null;
  state: "off" | "connecting" | "listening" | "live" | "interrupted" | "unavailable";
  /** Joining, or changing the microphone. */
  busy: boolean;
  /** The microphone could not be switched on. */
  micDenied: boolean;
  /** The player hears nobody for now. */
  deafened: boolean;
  /** The page may play sound only after the player did something. */
  playbackBlocked: boolean;
}

export const SILENT: VoiceState = {
  status: null,
  state: "off",
  busy: false,
  micDenied: false,
  deafened: false,
  playbackBlocked: false,
};

interface VoiceConnection {
  readonly id: string;
  readonly room: VoiceRoom;
  readonly heard: Map<RemoteVoice, HTMLAudioElement>;
  isListening: boolean;
  /** The device's own question hides the page. */
  isPromptingForMic: boolean;
}

const ASK_EVERY_MS = 5000;

/** The player's voice in their group: at most one room, and never a microphone that they did not switch on. */
export class VoiceVisit {
  readonly #changed: (state: VoiceState) => void;
  #state = SILENT;
  /** Rises with each join and each end: a step of an older one stops. */
  #generation = 0;
  #isJoining = false;
  #connection: VoiceConnection | null = null;
  #polls = 0;

  constructor(changed: (state: VoiceState) => void) {
    this.#changed = changed;
  }

  /** Knows whether the group's room is open, until the answered function is called. */
  follow(): () => void {
    const run = new AbortController();
    const { signal } = run;
    const poll = () => void this.#poll(signal);
    const interrupt = () => {
      if (this.#connection || this.#isJoining) this.#tearDown("interrupted");
    };
    const onVisibility = () => {
      if (document.visibilityState === "hidden" && !this.#connection?.isPromptingForMic) interrupt();
    };
    listen("voice_changed", poll, signal);
    window.addEventListener("pagehide", interrupt, { signal });
    document.addEventListener("visibilitychange", onVisibility, { signal });
    const unsubscribe = onVoiceInterrupted(interrupt);
    // Timed questions are sent only while the last status is missing or says unavailable; after
    // that, `voice_changed` is what triggers a poll.
    const ask = () => {
      if (!this.#state.status?.available) poll();
    };
    everyWhileSeen(ASK_EVERY_MS, ask, signal);
    poll();
    return () => {
      // Aborting comes first, so an answer still on its way to `#poll` cannot put a status back
      // after it is cleared to null.
      run.abort();
      unsubscribe();
      this.#tearDown("off");
      this.#set({ status: null });
    };
  }

  readonly join = async (): Promise<void> => {
    const { busy, status } = this.#state;
    if (busy || !status?.available || this.#connection || this.#isJoining) return;
    // `leave` during a wait raises `#generation`. A join numbered 1 then finds 2, stops, and no
    // longer touches `busy` or `state`.
    const generation = ++this.#generation;
    const isCurrent = () => generation === this.#generation;
    this.#isJoining = true;
    this.#set({ busy: true, micDenied: false, state: "connecting" });
    let id: string | undefined;
    try {
      if (!(await beginVoicePlayback())) throw new Error("Audio focus unavailable");
      const { openPeerRoom } = await import("./peerRoom");
      if (!isCurrent()) return;
      const ticket = await sendOnce<VoiceTicket>("/v1/voice/join", {});
      // Kept outside the `try`, because the place must be given back even when the player left
      // before the ticket came; the throw below leads to `release`.
      id = ticket.id;
      if (!isCurrent()) throw new Error("Voice join interrupted");
      await this.#enter(openPeerRoom, ticket);
    } catch {
      if (isCurrent()) this.#tearDown("unavailable");
      if (id) release(id);
    } finally {
      // After a failure `#tearDown` has already raised the generation and cleared `busy`, so this
      // runs only for a join that succeeded.
      if (isCurrent()) {
        this.#isJoining = false;
        this.#set({ busy: false });
      }
    }
  };

  readonly microphone = async (on: boolean): Promise<void> => {
    const connection = this.#connection;
    if (!connection?.isListening || this.#state.busy) return;
    const { id, room } = connection;
    const isCurrent = () => connection === this.#connection;
    this.#set({ busy: true, micDenied: false });
    try {
      // Switching off stops the device's track before the server is told, so a slow or failed
      // request cannot keep it recording. Switching on asks the server first, since `#speak` waits
      // for the permission to publish.
      if (!on) {
        stopLocalAudio(room);
        await room.localParticipant.setMicrophone(false);
      }
      await sendOnce("/v1/voice/microphone", { id, enabled: on });
      if (on && isCurrent()) await this.#speak(connection);
      if (isCurrent()) this.#set({ state: on ? "live" : "listening" });
      else stopLocalAudio(room);
    } catch {
      stopLocalAudio(room);
      if (isCurrent()) {
        request("/v1/voice/microphone", "POST", { id, enabled: false }, false).catch(() => {});
        // `micDenied` takes `on`, so a failed attempt to switch off does not count as a denied
        // microphone.
        this.#set({ micDenied: on, state: "listening" });
      }
    } finally {
      if (isCurrent()) {
        cancelVoiceMicrophone();
        this.#set({ busy: false });
      }
    }
  };

  readonly deafen = (): void => {
    const deafened = !this.#state.deafened;
    // Voices already heard are changed here; those who join later take the flag from `#state` in
    // `joined`.
    for (const element of this.#connection?.heard.values() ?? []) element.muted = deafened;
    this.#set({ deafened });
  };

  readonly play = async (): Promise<void> => {
    const connection = this.#connection;
    if (connection) await this.#startAudio(connection);
  };

  readonly leave = (): void => this.#tearDown("off");

  async #enter(openRoom: OpenRoom, { id, url, token }: VoiceTicket): Promise<void> {
    const connection = this.#open(openRoom, id);
    const { room } = connection;
    const isCurrent = () => connection === this.#connection;
    await room.connect(url, token);
    if (isCurrent()) await sendOnce("/v1/voice/listen", { id });
    // The visit may have ended during either wait. `#tearDown` has then released the place, so
    // only the room is closed here.
    if (!isCurrent()) {
      room.disconnect();
      return;
    }
    connection.isListening = true;
    this.#set({ state: "listening" });
    // A failed status request gives null, which keeps the visit going; only an explicit `joined:
    // false` ends it.
    const status = await request<VoiceStatus>("/v1/voice").catch(() => null);
    if (!isCurrent()) return;
    if (status) this.#set({ status });
    if (status?.joined === false) this.#tearDown("interrupted");
    else await this.#startAudio(connection);
  }

  #open(openRoom: OpenRoom, id: string): VoiceConnection {
    // `connection` is declared after `openRoom` is called, so an opener that fired an event before
    // returning would hit an uninitialised `const`.
    const isCurrent = () => connection === this.#connection;
    const room = openRoom({
      lost: () => {
        if (isCurrent()) this.#tearDown("interrupted");
      },
      playbackChanged: () => {
        if (isCurrent()) this.#set({ playbackBlocked: !room.canPlayAudio });
      },
      joined: (voice) => {
        if (!isCurrent() || connection.heard.has(voice)) return;
        const element = voice.attach();
        element.hidden = true;
        element.muted = this.#state.deafened;
        connection.heard.set(voice, element);
        document.body.append(element);
      },
      left: (voice) => {
        if (isCurrent()) silence(connection, voice);
      },
    });
    const connection: VoiceConnection = {
      id,
      room,
      heard: new Map(),
      isListening: false,
      isPromptingForMic: false,
    };
    this.#connection = connection;
    return connection;
  }

  /** Whoever has left meanwhile is not heard: the caller stops what was opened. */
  async #speak(connection: VoiceConnection): Promise<void> {
    const isCurrent = () => connection === this.#connection;
    const { localParticipant } = connection.room;
    await waitForPublishPermission(localParticipant);
    if (!isCurrent()) return;
    // The flag keeps `onVisibility` from treating the hidden page as leaving, and `finally` clears
    // it even if asking fails.
    connection.isPromptingForMic = isAndroidShell();
    const isGranted = await prepareVoiceMicrophone().finally(() => {
      connection.isPromptingForMic = false;
    });
    if (!isGranted) throw new Error("Microphone access unavailable");
    if (!isCurrent()) return;
    const track = await localParticipant.setMicrophone(true);
    if (track?.readyState !== "live") throw new Error("Microphone track is unavailable");
    const onEnded = () => {
      if (isCurrent()) this.#tearDown("interrupted");
    };
    // Calling `stop()` on a track fires no `ended` event, so switching off does not interrupt the
    // visit; a device that goes away does.
    track.addEventListener("ended", onEnded, { once: true });
  }

  async #startAudio(connection: VoiceConnection): Promise<void> {
    const playbackBlocked = await connection.room.startAudio().then(
      () => false,
      () => true,
    );
    if (connection === this.#connection) this.#set({ playbackBlocked });
  }

  /** Only the answer to the latest question counts, and only while nothing has changed since. */
  async #poll(run: AbortSignal): Promise<void> {
    const asked = ++this.#polls;
    const connection = this.#connection;
    const wasListening = connection?.isListening;
    const status = await request<VoiceStatus>("/v1/voice").catch(() => null);
    // With questions 3 and 4 both open, the answer to 3 is dropped because `#polls` is 4. This
    // check also drops an answer asked for before a join finished, which would overwrite the newer
    // status.
    const isSame = connection === this.#connection && connection?.isListening === wasListening;
    if (!status || run.aborted || asked !== this.#polls || !isSame) return;
    this.#set({ status });
    if (wasListening && !status.joined) this.#tearDown("interrupted");
  }

  #tearDown(state: VoiceState["state"]): void {
    // The generation and `#connection` change before anything is closed, so events that the room
    // fires while closing are ignored. That is why the voices are silenced here directly.
    this.#generation++;
    this.#isJoining = false;
    const connection = this.#connection;
    this.#connection = null;
    stopNativeVoice();
    if (connection) {
      stopLocalAudio(connection.room);
      for (const voice of [...connection.heard.keys()]) silence(connection, voice);
      connection.room.disconnect();
      release(connection.id);
    }
    // `status` and `micDenied` stay, so a new `join` need not wait for another poll and a refusal
    // remains readable.
    this.#set({ state, busy: false, deafened: false, playbackBlocked: false });
  }

  #set(change: Partial<VoiceState>): void {
    this.#state = { ...this.#state, ...change };
    this.#changed(this.#state);
  }
}

function silence({ heard }: VoiceConnection, voice: RemoteVoice): void {
  voice.detach();
  heard.get(voice)?.remove();
  heard.delete(voice);
}

function release(id: string): void {
  request("/v1/voice/leave", "POST", { id }, false).catch(() => {});
}
