/** What speaking needs of a voice client. A media server's client can take the place of the page's own. */

export interface VoiceRoom {
  /** Hears everybody who speaks. Never connects again by itself. */
  connect(url: string, token: string): Promise<void>;
  disconnect(): void;
  readonly canPlayAudio: boolean;
  /** Fails while the page may not play sound yet. */
  startAudio(): Promise<void>;
  readonly localParticipant: OwnVoice;
}

export interface OwnVoice {
  mayPublish(): boolean;
  /** Calls back when the permission changes. Gives what ends it. */
  onPermission(changed: () => void): () => void;
  /** Gives what is heard by the others, once it is on. */
  setMicrophone(on: boolean): Promise<MediaStreamTrack | undefined>;
  readonly audioTrackPublications: ReadonlyMap<string, { track?: MediaStreamTrack }>;
}

/** Somebody else's. */
export interface RemoteVoice {
  attach(): HTMLAudioElement;
  detach(): void;
}

export interface RoomEvents {
  /** Disconnected, or about to be. */
  lost(): void;
  playbackChanged(): void;
  joined(voice: RemoteVoice): void;
  left(voice: RemoteVoice): void;
}

export type OpenRoom = (events: RoomEvents) => VoiceRoom;

const PERMISSION_MS = 2500;

/** The permission can come before the answer that grants it: listen first, then look, then wait. */
export function waitForPublishPermission(voice: OwnVoice): Promise<void> {
  return new Promise((resolve, reject) => {
    const end = () => {
      clearTimeout(timer);
      unsubscribe();
    };
    const look = () => {
      if (!voice.mayPublish()) return;
      end();
      resolve();
    };
    const timer = setTimeout(() => {
      end();
      reject(new Error("Microphone permission did not arrive."));
    }, PERMISSION_MS);
    const unsubscribe = voice.onPermission(look);
    look();
  });
}
