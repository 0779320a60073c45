/*
 * Loops one audio element for as long as the music is switched on and the page is visible.
 * Switching on, a page that comes back into sight and a user gesture all lead to #tryToPlay, which
 * makes the element at first need and asks the browser to play it. When the browser refuses, a
 * single gesture listener waits for the next chance. Once disposed, the player cannot be switched
 * on again.
 */
import { assetUrl } from "../../page/assets";
import { createAudio, onUserGesture, onVisibilityChange } from "./page-audio";

export const BACKGROUND_MUSIC_KEY = "brindova.backgroundMusic";
export const BACKGROUND_MUSIC_VOLUME = 0.35;

export interface BackgroundMusicOptions {
  src?: string;
  volume?: number;
  createAudio?: (source: string) => HTMLAudioElement | null;
  isHidden?: () => boolean;
  onVisibilityChange?: (callback: () => void) => () => void;
  onUserGesture?: (callback: () => void) => () => void;
}

/** The sea, over and over, while the page is in sight. */
export class BackgroundMusic {
  #options: Required<BackgroundMusicOptions>;
  #audio: HTMLAudioElement | null = null;
  #enabled = false;
  #disposed = false;
  #stopWatching: (() => void) | null = null;
  #stopWaiting: (() => void) | null = null;

  constructor(options: BackgroundMusicOptions = {}) {
    this.#options = {
      src: assetUrl("/game/ambient-sea-v1.mp3"),
      volume: BACKGROUND_MUSIC_VOLUME,
      createAudio,
      isHidden: () => document.hidden,
      onVisibilityChange,
      onUserGesture,
      ...options,
    };
  }

  setEnabled(on: boolean): void {
    if (this.#disposed) return;
    this.#enabled = on;
    if (!on) {
      this.#stopWaitingForGesture();
      this.#audio?.pause();
      return;
    }
    // Watching begins with the first switching on and goes on while the music is off, so ??= keeps
    // a second listener from being added. Only dispose ends it.
    this.#stopWatching ??= this.#options.onVisibilityChange(() => this.#followVisibility());
    this.#tryToPlay();
  }

  dispose(): void {
    if (this.#disposed) return;
    this.#disposed = true;
    this.#enabled = false;
    this.#stopWatching?.();
    this.#stopWaitingForGesture();
    this.#audio?.pause();
    this.#audio = null;
  }

  get #wanted(): boolean {
    return this.#enabled && !this.#disposed && !this.#options.isHidden();
  }

  #followVisibility(): void {
    if (this.#options.isHidden()) this.#audio?.pause();
    else this.#tryToPlay();
  }

  async #tryToPlay(): Promise<void> {
    if (!this.#wanted) return;
    const audio = this.#element();
    if (!audio) return;
    if (!audio.paused) return this.#stopWaitingForGesture();
    try {
      await audio.play();
    } catch {
      // Switched off while the browser thought about it.
      if (!this.#enabled) return;
      // Several refusals share one listener. The callback clears the field before it tries again,
      // so that another refusal can wait anew.
      this.#stopWaiting ??= this.#options.onUserGesture(() => {
        this.#stopWaitingForGesture();
        this.#tryToPlay();
      });
      return;
    }
    // The answer to play() comes later: by then the music may be off or disposed, or the page
    // hidden, so the wish is checked again.
    if (this.#wanted) this.#stopWaitingForGesture();
    else audio.pause();
  }

  #element(): HTMLAudioElement | null {
    if (this.#audio) return this.#audio;
    try {
      this.#audio = this.#options.createAudio(this.#options.src);
    } catch {
      // With #audio still null, the next attempt tries to create the element again.
      return null;
    }
    if (this.#audio)
      Object.assign(this.#audio, { loop: true, preload: "auto", volume: this.#options.volume });
    return this.#audio;
  }

  #stopWaitingForGesture(): void {
    this.#stopWaiting?.();
    this.#stopWaiting = null;
  }
}
