/*
 * Builds the game's sounds as sample arrays from decaying sines and seeded noise. Small recipes
 * for struck, clicking and rustling things feed a table of effects, where mix layers them by gain
 * and start time in seconds. The table holds functions, so importing it renders nothing. Sums may
 * pass 1, because the build script scales each result with finish; within a sound, only the ratio
 * of the gains matters. Fixed seeds repeat the same noise on each run.
 */
import type { SoundName } from "@brindova/content/sounds";
import { breath, mix, noiseSource, render, type Samples, strike, swell } from "./synth";

/**
 * Higher modes die sooner, so the hit starts bright and its low tone lingers.
 */
const thud = (hz: number, seconds = 0.25) =>
  strike(seconds, [
    [hz, 1, 0.06],
    [hz * 1.7, 0.5, 0.035],
    [hz * 2.9, 0.25, 0.02],
  ]);
/**
 * breath caps pitch at 6300 Hz, so a higher hz changes nothing.
 */
const click = (seed: number, hz: number, decayS = 0.012) =>
  breath(
    0.12,
    seed,
    () => hz,
    0.6,
    (t) => swell(t, 0.001, decayS),
  );
/**
 * The ratios sit slightly off whole numbers, which keeps the partials from fusing into one plain
 * tone.
 */
const bell = (hz: number, seconds = 0.9) =>
  strike(seconds, [
    [hz, 1, 0.32],
    [hz * 2.01, 0.45, 0.2],
    [hz * 3.02, 0.2, 0.12],
    [hz * 4.97, 0.1, 0.06],
  ]);
/**
 * The pitch sways by 30% about six times a second (38 radians).
 */
const rustle = (seed: number, seconds: number, hz: number) =>
  breath(
    seconds,
    seed,
    (t) => hz * (1 + 0.3 * Math.sin(t * 38)),
    0.9,
    (t) => swell(t, 0.03, seconds / 3),
  );

/** The short effects, by the name under which the game plays them. */
export const EFFECTS: Record<SoundName, () => Samples> = {
  "item-pickup": () =>
    mix([rustle(3, 0.2, 2400), 0.35], [bell(880, 0.4), 0.4, 0.03], [bell(1318, 0.4), 0.3, 0.09]),
  "item-drop": () => mix([thud(150), 1], [rustle(5, 0.22, 1500), 0.3], [thud(210, 0.15), 0.4, 0.09]),
  "coin-trade": () => mix([bell(2093, 0.4), 0.5], [bell(2637, 0.5), 0.5, 0.07], [click(7, 5200), 0.4, 0.07]),
  "cabinet-open": () =>
    mix(
      [
        breath(
          0.4,
          9,
          (t) => 380 + 340 * t,
          0.08,
          (t) => 0.4 * Math.sin((Math.PI * t) / 0.4),
        ),
        0.5,
      ],
      [thud(180), 0.9, 0.34],
    ),
  "bed-rest": () =>
    mix([rustle(11, 0.6, 900), 0.6], [bell(392, 1.1), 0.3, 0.2], [bell(523, 1.1), 0.25, 0.45]),
  "build-hammer": () =>
    mix([thud(230, 0.2), 1], [click(13, 3000), 0.8], [thud(205, 0.2), 0.7, 0.2], [click(14, 2700), 0.5, 0.2]),
  "wood-chop": () =>
    mix([thud(165, 0.25), 1], [click(17, 1600, 0.03), 1], [rustle(18, 0.25, 2600), 0.2, 0.05]),
  "stone-chip": () =>
    mix(
      [bell(1750, 0.14), 0.6],
      [click(19, 4200, 0.02), 1],
      [click(20, 3300), 0.4, 0.09],
      [click(21, 3800), 0.25, 0.14],
    ),
  "glass-pick": () => mix([bell(2489, 0.6), 0.6], [bell(3322, 0.5), 0.35, 0.05], [click(23, 6200), 0.25]),
  "vault-unlock": () =>
    mix(
      [thud(90, 0.5), 1],
      [click(25, 1800, 0.03), 0.8, 0.12],
      [thud(70, 0.6), 0.9, 0.3],
      [bell(523, 1.2), 0.3, 0.5],
      [bell(784, 1.2), 0.3, 0.65],
    ),
  "seal-pull": () =>
    mix(
      [
        breath(
          0.6,
          27,
          (t) => 160 + 190 * t,
          0.12,
          (t) => Math.sin((Math.PI * t) / 0.6),
        ),
        0.8,
      ],
      [thud(110, 0.4), 1, 0.55],
    ),
  "chalk-scratch": () =>
    mix(
      [
        breath(
          0.16,
          29,
          () => 3600,
          0.5,
          (t) => swell(t, 0.02, 0.06),
        ),
        0.7,
      ],
      [
        breath(
          0.2,
          30,
          () => 3000,
          0.5,
          (t) => swell(t, 0.02, 0.08),
        ),
        0.7,
        0.17,
      ],
    ),
  "critter-swat": () =>
    mix(
      [
        breath(
          0.16,
          31,
          (t) => 700 + 5200 * t,
          0.5,
          (t) => swell(t, 0.07, 0.03),
        ),
        0.6,
      ],
      [thud(190, 0.18), 1, 0.1],
    ),
  "critter-skitter": () =>
    mix(
      ...Array.from({ length: 7 }, (_, step): [Samples, number, number] => [
        click(40 + step, 2300 + 260 * (step % 3)),
        0.8,
        step * 0.055,
      ]),
    ),
};

/** A dragon's call: a throat that glides, with breath around it. Every dragon has its own size and temper. */
export function dragonCall(index: number): Samples {
  // The index is the slug's place on the command line, so reordering the slugs changes their
  // voices. Sizes run from 0.75 to 1.39, giving base pitches from 200 down to about 108 Hz.
  const size = 0.75 + (index % 5) * 0.16;
  const base = 150 / size;
  const seconds = 1.1 + (index % 3) * 0.35;
  const turns = 1 + (index % 4);
  const noise = noiseSource(900 + index);
  let phase = 0;
  const voice = render(seconds, (t) => {
    const along = t / seconds;
    const glide = 1 + 0.55 * Math.sin(Math.PI * along) + 0.06 * Math.sin(2 * Math.PI * turns * 2 * along);
    // Pitch changes with each sample, so phase is summed step by step; this relies on render
    // calling in order. The divisor must equal the sample rate in synth.
    phase += (2 * Math.PI * base * glide * (1 + 0.006 * noise())) / 44_100;
    const throat =
      Math.sin(phase) + 0.55 * Math.sin(2 * phase) + 0.3 * Math.sin(3 * phase) + 0.16 * Math.sin(5 * phase);
    // A power below 1 fills out the envelope: a tenth of the way in, 0.31 becomes 0.44. The sine
    // must not go negative here, or the result is NaN.
    return throat * Math.sin(Math.PI * along) ** 0.7;
  });
  const air = breath(
    seconds,
    700 + index,
    (t) => base * 7 + 300 * t,
    0.4,
    (t) => Math.sin((Math.PI * t) / seconds),
  );
  return mix([voice, 0.7], [air, 0.5]);
}

/** Waves that come and go at their own pace over a low, steady sea. */
export function sea(seconds: number): Samples {
  // Pitch and loudness share one crest: at 620 Hz the pitch moves between 496 and 806.
  const wave = (seed: number, periodS: number, hz: number) =>
    breath(
      seconds,
      seed,
      (t) => hz * (0.8 + 0.5 * crest(t, periodS)),
      1.1,
      (t) => 0.12 + 0.9 * crest(t, periodS) ** 2,
    );
  const rumble = breath(
    seconds,
    61,
    () => 130,
    0.9,
    () => 0.8,
  );
  // The unequal periods keep the waves from swelling in step, while the rumble fills the lulls.
  return mix([wave(62, 9.3, 620), 1], [wave(63, 13.1, 950), 0.6], [wave(64, 7.1, 1700), 0.22], [rumble, 0.9]);
}

/**
 * Runs from 0 at the start to 1 at half a period, so a 9.3 s wave first peaks at 4.65 s.
 */
const crest = (t: number, periodS: number) => 0.5 - 0.5 * Math.cos((2 * Math.PI * t) / periodS);
