/**
 * Plays short rows of synthesized notes through Web Audio to tell how something went. The tables
 * hold each note's delay and length, and `play` picks one table and schedules all its notes at
 * once against the context's clock. `unlock` has to come first and the context has to be running,
 * or `play` does nothing. The set of active oscillators lets a new row, `stop` or `close` silence
 * the former one.
 */
interface Tone {
  /** In hertz; a tone that ends elsewhere glides there. */
  from: number;
  /**
   * Without it the pitch stays at `from`.
   */
  to?: number;
  delayS: number;
  lengthS: number;
  gain?: number;
  wave?: OscillatorType;
}

const FANFARE = [294, 370, 440, 587, 740, 880];

const FAILURE: readonly Tone[] = [
  { from: 105, to: 35, delayS: 0, lengthS: 1.1, gain: 0.06, wave: "triangle" },
  ...Array.from({ length: 6 }, (_, index): Tone => {
    // Starts at 240, 221, 202, 183, 164 and 145, each gliding down to 90.
    const from = 240 - 19 * index;
    return { from, to: 90, delayS: 0.09 * index, lengthS: 0.12, gain: 0.025, wave: "triangle" };
  }),
];
const SUCCESS: readonly Tone[] = [
  ...FANFARE.map((from, index): Tone => ({ from, delayS: 0.27 * index, lengthS: 1.6, gain: 0.028 })),
  { from: 147, delayS: 0, lengthS: 3.4 },
];
const CHIME: readonly Tone[] = [
  { from: 294, delayS: 0, lengthS: 0.5 },
  { from: 440, delayS: 0.12, lengthS: 0.7 },
];

const FAILING_KINDS: ReadonlySet<string> = new Set(["failure", "miss", "fall_recover"]);

/** Tells by a few notes how something went. A browser lets it sound only after the player has touched something. */
export class OutcomeTones {
  #context: AudioContext | null = null;
  readonly #active = new Set<OscillatorNode>();

  unlock(): void {
    try {
      // Kept for later calls; after `close` a new one is made.
      this.#context ??= new AudioContext();
      // iPhones call it "interrupted" after a call.
      if (this.#context.state !== "running") this.#context.resume().catch(() => {});
    } catch {
      // Then the world stays silent.
    }
  }

  /** Cuts off what still sounds. */
  play(kind: string): void {
    const context = this.#context;
    if (context?.state !== "running") return;
    this.stop();
    // A kind that is neither failing nor "success" gets the chime.
    const tones = FAILING_KINDS.has(kind) ? FAILURE : kind === "success" ? SUCCESS : CHIME;
    for (const tone of tones) this.#sound(context, tone);
  }

  stop(): void {
    for (const oscillator of this.#active) {
      try {
        oscillator.stop();
      } catch {
        // It has ended by itself.
      }
    }
    this.#active.clear();
  }

  close(): void {
    this.stop();
    this.#context?.close().catch(() => {});
    this.#context = null;
  }

  #sound(
    context: AudioContext,
    { from, to = from, delayS, lengthS, gain = 0.035, wave = "sine" }: Tone,
  ): void {
    const start = context.currentTime + delayS;
    const end = start + lengthS;
    const oscillator = context.createOscillator();
    const volume = context.createGain();
    oscillator.type = wave;
    oscillator.frequency.setValueAtTime(from, start);
    // An exponential ramp can't reach 0, so the target is kept at 20 or more.
    oscillator.frequency.exponentialRampToValueAtTime(Math.max(20, to), end);
    volume.gain.setValueAtTime(0, start);
    // Rises within 25 ms, since a sudden start would click. This ramp is linear because an
    // exponential one can't leave 0, and for the same reason the fade ends at 0.0001.
    volume.gain.linearRampToValueAtTime(gain, start + 0.025);
    volume.gain.exponentialRampToValueAtTime(0.0001, end);
    oscillator.connect(volume).connect(context.destination);
    oscillator.addEventListener("ended", () => {
      this.#active.delete(oscillator);
      oscillator.disconnect();
      volume.disconnect();
    });
    // Notes still waiting for their start are in the set too, so `stop` also cancels those.
    this.#active.add(oscillator);
    oscillator.start(start);
    oscillator.stop(end + 0.05);
  }
}
