/*
 * Joins a voice room through a WebSocket that carries only signals, while sound goes over one
 * `RTCPeerConnection` for each other person. `connect` enters with a token, and incoming news is
 * queued through `#work` into `#hear`. The newcomer calls everyone listed in `entered`, and those
 * called answer in `#follow`. Remote tracks become `PeerVoice` objects reported through `joined`;
 * `#drop` closes a connection and reports `left`. Changing the microphone swaps tracks on existing
 * senders. `disconnect` sets `#isOver`, after which news is ignored, so an instance serves for one
 * visit.
 */
import type { RoomMessage, RoomNews } from "@brindova/protocol/rest/voice";
import { getActiveApiEndpoint } from "../../network/endpoints";
import type { OpenRoom, OwnVoice, RemoteVoice, RoomEvents, VoiceRoom } from "./room";

/** A refusal to play comes at once; a voice that is still silent may keep its element waiting. */
const REFUSAL_MS = 500;
const LOCAL_HOSTS = ["localhost", "127.0.0.1", "[::1]"];

type Signal = { description: RTCSessionDescriptionInit } | { candidate: RTCIceCandidateInit };

/** Speaks with everybody directly: one connection for each of them, found through a socket. */
export const openPeerRoom: OpenRoom = (events) => new PeerRoom(events);

class PeerRoom implements VoiceRoom {
  readonly #events: RoomEvents;
  readonly #links = new Map<string, { link: RTCPeerConnection; voice?: PeerVoice }>();
  /**
   * The same map is shown outside as `audioTrackPublications`, so `stopLocalAudio` can stop the
   * track without a call into this class.
   */
  readonly #published = new Map<string, { track: MediaStreamTrack }>();
  readonly #permissionListeners = new Set<() => void>();
  #socket: WebSocket | null = null;
  /** What the room tells is dealt with one after the other: a way to somebody counts only after their offer. */
  #work = Promise.resolve();
  #isOver = false;
  #mayPublish = false;
  #isBlocked = false;

  readonly localParticipant: OwnVoice = {
    mayPublish: () => this.#mayPublish,
    audioTrackPublications: this.#published,
    setMicrophone: (on) => this.#setMicrophone(on),
    onPermission: (changed) => {
      this.#permissionListeners.add(changed);
      return () => this.#permissionListeners.delete(changed);
    },
  };

  constructor(events: RoomEvents) {
    this.#events = events;
  }

  get canPlayAudio(): boolean {
    return !this.#isBlocked;
  }

  connect(url: string, token: string): Promise<void> {
    return new Promise((resolve, reject) => {
      let hasEntered = false;
      // Inside the promise, a refused address rejects `connect` rather than throwing at the
      // caller.
      const socket = new WebSocket(roomAddress(url));
      this.#socket = socket;
      socket.onopen = () => this.#tell({ type: "enter", token });
      socket.onclose = () => {
        // Rejecting after `entered` has no effect, since the promise is settled. Before it, a
        // close is a failed `connect` and `lost` is not told; after it, `lost` is told unless
        // `disconnect` closed the socket.
        reject(new Error("The voice room is closed."));
        if (hasEntered && !this.#isOver) this.#events.lost();
      };
      socket.onmessage = ({ data }) => {
        const news = JSON.parse(String(data)) as RoomNews;
        if (news.type === "entered") {
          hasEntered = true;
          resolve();
        }
        this.#work = this.#work
          .then(() => this.#hear(news))
          .catch(() => {
            // One who cannot be reached keeps nobody else from speaking.
          });
      };
    });
  }

  disconnect(): void {
    // Must come first: queued news then does nothing, and a microphone still being opened is
    // stopped as soon as it arrives.
    this.#isOver = true;
    this.#socket?.close();
    for (const id of [...this.#links.keys()]) this.#drop(id);
    this.#stopMicrophone();
  }

  async startAudio(): Promise<void> {
    // Links without a voice yet give undefined and count as settled. A refused `play` rejects the
    // race and leaves `#isBlocked` as it was; one still waiting after 500 ms counts as allowed.
    const playing = [...this.#links.values()].map(({ voice }) => voice?.element?.play());
    const patience = new Promise((done) => setTimeout(done, REFUSAL_MS));
    await Promise.race([Promise.all(playing), patience]);
    this.#isBlocked = false;
  }

  async #hear(news: RoomNews): Promise<void> {
    if (this.#isOver) return;
    if (news.type === "entered") await Promise.all(news.peers.map((id) => this.#call(id)));
    else if (news.type === "gone") this.#drop(news.id);
    else if (news.type === "publish") {
      // The value changes before the listeners run, because `waitForPublishPermission` reads it in
      // its callback. The listeners are copied, since it also unsubscribes there.
      this.#mayPublish = news.allowed;
      for (const changed of [...this.#permissionListeners]) changed();
    } else await this.#follow(news.from, JSON.parse(news.signal) as Signal);
  }

  /** The way for the own voice is made at once, so that the microphone can go on and off without a new offer. */
  async #call(id: string): Promise<void> {
    const link = this.#linkTo(id);
    link.addTransceiver(this.#microphone ?? "audio", { direction: "sendrecv" });
    // With no argument the browser makes the offer itself; the same call in `#follow` makes an
    // answer, since an offer is pending there.
    await link.setLocalDescription();
    this.#describe(id, link);
  }

  async #follow(id: string, signal: Signal): Promise<void> {
    // Somebody already dropped has no link, so their late candidates and answers are passed over.
    const known = this.#links.get(id)?.link;
    if ("candidate" in signal) {
      await known?.addIceCandidate(signal.candidate);
      return;
    }
    const { description } = signal;
    if (description.type === "answer") {
      await known?.setRemoteDescription(description);
      return;
    }
    const link = known ?? this.#linkTo(id);
    await link.setRemoteDescription(description);
    // Transceivers made by an offer start as receive-only. Setting the direction before the answer
    // keeps a way for the own voice, even with a null track while the microphone is off.
    for (const transceiver of link.getTransceivers()) {
      transceiver.direction = "sendrecv";
      await transceiver.sender.replaceTrack(this.#microphone);
    }
    await link.setLocalDescription();
    this.#describe(id, link);
  }

  #linkTo(id: string): RTCPeerConnection {
    const link = new RTCPeerConnection();
    const entry: { link: RTCPeerConnection; voice?: PeerVoice } = { link };
    this.#links.set(id, entry);
    link.onicecandidate = ({ candidate }) => {
      if (candidate) this.#relay(id, { candidate: candidate.toJSON() });
    };
    link.onconnectionstatechange = () => {
      // Only `failed` ends a link; `disconnected` can recover by itself.
      if (link.connectionState === "failed") this.#drop(id);
    };
    link.ontrack = ({ track }) => {
      if (entry.voice) return;
      entry.voice = new PeerVoice(track, () => {
        this.#isBlocked = true;
        this.#events.playbackChanged();
      });
      this.#events.joined(entry.voice);
    };
    return link;
  }

  #drop(id: string): void {
    const entry = this.#links.get(id);
    if (!entry) return;
    // Removed before closing, so a second `#drop` for the same id finds nothing and `left` is told
    // once.
    this.#links.delete(id);
    entry.link.close();
    if (entry.voice) this.#events.left(entry.voice);
  }

  get #microphone(): MediaStreamTrack | null {
    return [...this.#published.values()][0]?.track ?? null;
  }

  async #setMicrophone(on: boolean): Promise<MediaStreamTrack | undefined> {
    this.#stopMicrophone();
    if (on) {
      const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
      const [track] = stream.getAudioTracks();
      // It may have opened after the player left.
      if (this.#isOver) track.stop();
      else this.#published.set(track.id, { track });
    }
    const track = this.#microphone;
    // Null goes to each sender when the microphone is off: the connections stay and merely send no
    // voice.
    const senders = [...this.#links.values()].flatMap(({ link }) => link.getSenders());
    await Promise.all(senders.map((sender) => sender.replaceTrack(track)));
    return track ?? undefined;
  }

  #stopMicrophone(): void {
    for (const { track } of this.#published.values()) track.stop();
    this.#published.clear();
  }

  #describe(id: string, { localDescription }: RTCPeerConnection): void {
    if (localDescription) this.#relay(id, { description: localDescription });
  }

  #relay(to: string, signal: Signal): void {
    this.#tell({ type: "relay", to, signal: JSON.stringify(signal) });
  }

  #tell(message: RoomMessage): void {
    if (this.#socket?.readyState === WebSocket.OPEN) this.#socket.send(JSON.stringify(message));
  }
}

class PeerVoice implements RemoteVoice {
  readonly #track: MediaStreamTrack;
  readonly #refused: () => void;
  element: HTMLAudioElement | null = null;

  constructor(track: MediaStreamTrack, refused: () => void) {
    this.#track = track;
    this.#refused = refused;
  }

  attach(): HTMLAudioElement {
    const element = new Audio();
    element.srcObject = new MediaStream([this.#track]);
    element.play().catch((error: unknown) => {
      if (error instanceof DOMException && error.name === "NotAllowedError") this.#refused();
    });
    this.element = element;
    return element;
  }

  detach(): void {
    if (this.element) this.element.srcObject = null;
    this.element = null;
  }
}

/** Only encrypted, but for a server on the same machine. */
function roomAddress(url: string): string {
  const address = new URL(url, new URL(getActiveApiEndpoint(), location.href));
  // `https:` becomes `wss:` and `http:` becomes `ws:`, while an address already in `ws:` or `wss:`
  // is unchanged. A plain `ws:` address is then accepted only for the names in `LOCAL_HOSTS`.
  address.protocol = address.protocol.replace("http", "ws");
  const { protocol, hostname, href } = address;
  if (protocol === "wss:" || (protocol === "ws:" && LOCAL_HOSTS.includes(hostname))) return href;
  throw new Error("The voice room's address is not safe.");
}
