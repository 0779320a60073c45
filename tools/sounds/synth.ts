/** Sounds made of numbers: every function gives samples from -1 to 1 at 44.1 kHz. */

const RATE = 44_100;
export type Samples = Float32Array;

/** The same noise on every run. */
export function noiseSource(seed: number): () => number {
  let state = seed >>> 0;
  return () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return state / 2 ** 31 - 1;
  };
}

export function render(seconds: number, sampleAt: (t: number, index: number) => number): Samples {
  return Float32Array.from({ length: Math.round(seconds * RATE) }, (_, index) =>
    sampleAt(index / RATE, index),
  );
}

/** A struck thing: each mode rings at its own pitch and dies at its own pace. */
export function strike(
  seconds: number,
  modes: readonly [hz: number, gain: number, decayS: number][],
): Samples {
  return render(seconds, (t) =>
    modes.reduce(
      (sum, [hz, gain, decay]) => sum + gain * Math.sin(2 * Math.PI * hz * t) * Math.exp(-t / decay),
      0,
    ),
  );
}

/** Noise around a pitch that may glide, within an envelope. */
export function breath(
  seconds: number,
  seed: number,
  pitchHz: (t: number) => number,
  width: number,
  loudness: (t: number) => number,
): Samples {
  const noise = noiseSource(seed);
  let low = 0;
  let band = 0;
  return render(seconds, (t) => {
    const tuning = 2 * Math.sin((Math.PI * Math.min(pitchHz(t), RATE / 7)) / RATE);
    low += tuning * band;
    band += tuning * (noise() - low - width * band);
    return band * loudness(t);
  });
}

export function mix(...layers: readonly [samples: Samples, gain?: number, atS?: number][]): Samples {
  const ends = layers.map(([samples, , atS = 0]) => samples.length + Math.round(atS * RATE));
  const sum = new Float32Array(Math.max(...ends));
  for (const [samples, gain = 1, atS = 0] of layers) {
    const offset = Math.round(atS * RATE);
    for (let index = 0; index < samples.length; index++) sum[offset + index] += samples[index] * gain;
  }
  return sum;
}

/** Rises quickly, falls slowly; in seconds. */
export function swell(t: number, attackS: number, decayS: number): number {
  return Math.min(1, t / attackS) * Math.exp(-Math.max(0, t - attackS) / decayS);
}

/** Brings the loudest moment to `peak` and lets the end fade. */
export function finish(samples: Samples, peak = 0.85): Samples {
  const loudest = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 1e-9);
  const fade = Math.min(samples.length, Math.round(0.02 * RATE));
  return samples.map((sample, index) => {
    const end = Math.min(1, (samples.length - index) / fade);
    return (sample / loudest) * peak * end;
  });
}

/** Makes the end run into the beginning: the last seconds are laid under the first. */
export function loop(samples: Samples, overlapS: number): Samples {
  const overlap = Math.round(overlapS * RATE);
  const length = samples.length - overlap;
  return samples.slice(0, length).map((sample, index) => {
    if (index >= overlap) return sample;
    const share = index / overlap;
    return sample * Math.sqrt(share) + samples[length + index] * Math.sqrt(1 - share);
  });
}

/** A WAV file of one channel with 16 bits. */
export function wav(samples: Samples): Buffer {
  const header = Buffer.alloc(44);
  const bytes = samples.length * 2;
  header.write("RIFF", 0);
  header.writeUInt32LE(36 + bytes, 4);
  header.write("WAVEfmt ", 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(RATE, 24);
  header.writeUInt32LE(RATE * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write("data", 36);
  header.writeUInt32LE(bytes, 40);
  const data = Buffer.alloc(bytes);
  samples.forEach((sample, index) => {
    data.writeInt16LE(Math.round(Math.max(-1, Math.min(1, sample)) * 32_767), index * 2);
  });
  return Buffer.concat([header, data]);
}
