/*
 * Plays effects by name through a pool of reused audio elements, and synthesises bell notes with
 * Web Audio. Both ways of playing a recording check the mute and the time since the last play
 * before they take a voice from the pool, so a refused call creates nothing. They share the pool
 * and the times by name; calls from afar also keep a gap between one another, whatever their
 * names.
 */
import type { SoundName } from "@brindova/content/sounds";
import { assetUrl } from "../../page/assets";
import { createAudio } from "./page-audio";
import { readMuteEffects, spatialVolume } from "./volume";

const REPEAT_GAP_MS = 180;
const FAINTEST = 0.02;
const QUIET_VOLUMES: ReadonlyMap<string, number> = new Map([["item-drop", 0.55]]);
const VOLUME = 0.65;

/** The three bells of the pavilion, in hertz. */
const NOTES = [392, 494, 587];
/** A bell's partials: its multiple of the note, and how loud it gets. */
const PARTIALS = [
  { ratio: 1, peak: 0.11 },
  { ratio: 2.39, peak: 0.038 },
  { ratio: 3.82, peak: 0.024 },
];

/**
 * The performance clock comes first because changes to the system time do not move it, and the
 * gaps depend on differences.
 */
const now = () => globalThis.performance?.now() ?? Date.now();

/** Short recorded effects, calls from afar and the pavilion's bells. One voice for each name. */
export class SoundEffects {
  #pool = new Map<string, HTMLAudioElement>();
  #errored = new Set<string>();
  #lastPlayed = new Map<string, number>();
  /**
   * Minus infinity lets the first call pass whatever finite gap is asked for.
   */
  #lastSpatialPlay = Number.NEGATIVE_INFINITY;
  #chimes: AudioContext | null = null;

  play(name: SoundName, muted = false): void {
    if (muted || readMuteEffects() || typeof Audio === "undefined") return;
    const time = now();
    if (time - this.#lastPlayedAt(name) < REPEAT_GAP_MS) return;
    this.#lastPlayed.set(name, time);
    const audio = this.#voice(name, (fresh) => {
      fresh.preload = "auto";
      fresh.volume = QUIET_VOLUMES.get(name) ?? VOLUME;
    });
    start(audio);
  }

  /** Distance and range in world units. Tells whether the sound counts as played. */
  playSpatial(
    name: string,
    distance: number,
    range: number,
    nameGapMs = 12_000,
    muted = false,
    globalGapMs = 6_000,
  ): boolean {
    if (muted || readMuteEffects() || this.#errored.has(name)) return false;
    const volume = spatialVolume(distance, range);
    if (volume <= FAINTEST) return false;
    const time = now();
    // With the default gaps, if "a" sounds at 0 ms, then at 7000 ms "b" may sound, as 6000 have
    // passed, but "a" may not before 12000.
    if (time - this.#lastSpatialPlay < globalGapMs || time - this.#lastPlayedAt(name) < nameGapMs)
      return false;
    this.#lastPlayed.set(name, time);
    this.#lastSpatialPlay = time;
    const audio = this.#voice(name, (fresh) => {
      fresh.preload = "none";
      fresh.addEventListener("error", () => this.#errored.add(name), { once: true });
    });
    // The voice is reused from other distances, so its volume is set at each call and not in the
    // preparation.
    if (audio) audio.volume = volume;
    return start(audio);
  }

  playPavilionNote(note: number, muted = false): void {
    // Notes count from 1: note 1 gives 392 Hz, while 0 or 4 finds no frequency and stays silent.
    const frequency = NOTES[note - 1];
    if (!frequency || muted || readMuteEffects() || typeof AudioContext === "undefined") return;
    this.#chimes ??= new AudioContext();
    this.#chimes.resume().catch(() => {});
    for (const { ratio, peak } of PARTIALS)
      ring(this.#chimes, frequency * ratio, peak, 0.78 / Math.sqrt(ratio));
  }

  /**
   * Emptying the pool and dropping the context lets a later call make new ones. Names that failed
   * to load stay barred from playSpatial.
   */
  dispose(): void {
    this.#chimes?.close().catch(() => {});
    this.#chimes = null;
    for (const audio of this.#pool.values()) release(audio);
    this.#pool.clear();
    this.#lastPlayed.clear();
  }

  #lastPlayedAt(name: string): number {
    return this.#lastPlayed.get(name) ?? Number.NEGATIVE_INFINITY;
  }

  #voice(name: string, prepare: (fresh: HTMLAudioElement) => void): HTMLAudioElement | null {
    const known = this.#pool.get(name);
    if (known) return known;
    const fresh = createAudio(assetUrl(`/game/sfx/${name}.mp3`));
    if (!fresh) return null;
    prepare(fresh);
    this.#pool.set(name, fresh);
    return fresh;
  }
}

/** Starts a voice from its beginning. A browser may refuse until the player has touched something. */
function start(audio: HTMLAudioElement | null): boolean {
  if (!audio) return true;
  try {
    // A reused voice may be halfway through or at its end, so it is rewound once its metadata is
    // there.
    if (audio.readyState >= HTMLMediaElement.HAVE_METADATA) audio.currentTime = 0;
    // A refusal arrives after the return and is swallowed: true means that playing was asked for,
    // not that it was heard.
    audio.play()?.catch(() => {});
    return true;
  } catch {
    return false;
  }
}

/** Lets the browser give the file back. */
function release(audio: HTMLAudioElement): void {
  try {
    audio.pause();
    audio.removeAttribute("src");
    audio.load();
  } catch {
    // It is gone either way.
  }
}

/**
 * Higher partials die away sooner: ratios 1, 2.39 and 3.82 fade in about 0.78, 0.50 and 0.40
 * seconds.
 */
function ring(context: AudioContext, frequency: number, peak: number, fadeS: number): void {
  const start = context.currentTime;
  const tone = context.createOscillator();
  const gain = context.createGain();
  tone.frequency.value = frequency;
  // An exponential ramp can neither start from zero nor reach it, hence 0.001 at both ends.
  gain.gain.setValueAtTime(0.001, start);
  gain.gain.linearRampToValueAtTime(peak, start + 0.014);
  gain.gain.exponentialRampToValueAtTime(0.001, start + fadeS);
  tone.connect(gain).connect(context.destination);
  tone.addEventListener("ended", () => {
    tone.disconnect();
    gain.disconnect();
  });
  tone.start(start);
  // Just after the longest fade of 0.78 seconds; the end then disconnects both nodes.
  tone.stop(start + 0.8);
}
