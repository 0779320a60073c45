/*
 * Engines round sines, powers and angles differently in their last digits, and the ground must be the same in
 * every page, worker and server. These use nothing but the operations that all engines round alike. They are
 * as exact as the built-in ones to within a few units of the last digit, and quicker.
 */

const QUARTER_TURNS_PER_RADIAN = 2 / Math.PI;
/** Half of π in two parts. The first has so few digits that a million quarter turns of it are still exact. */
const HALF_PI_HIGH = 1.5707963267341256;
const HALF_PI_LOW = 6.077100506506192e-11;

/** The sine of an angle in radians, for up to a million quarter turns. */
export function sin(angle: number): number {
  return sineAfter(0, angle);
}

export function cos(angle: number): number {
  return sineAfter(1, angle);
}

function sineAfter(quarterTurns: number, angle: number): number {
  const turns = Math.floor(angle * QUARTER_TURNS_PER_RADIAN + 0.5);
  const rest = angle - turns * HALF_PI_HIGH - turns * HALF_PI_LOW;
  const quadrant = (turns + quarterTurns) & 3;
  const value = (quadrant & 1) === 0 ? smallSine(rest) : smallCosine(rest);
  return quadrant < 2 ? value : 0 - value;
}

/** The series of the sine, which an eighth of a turn needs up to the 17th power. */
function smallSine(x: number): number {
  const z = x * x;
  const high = z * (1 / 6227020800 - z * (1 / 1307674368000 - z / 355687428096000));
  const tail = 1 / 6 - z * (1 / 120 - z * (1 / 5040 - z * (1 / 362880 - z * (1 / 39916800 - high))));
  return x - x * z * tail;
}

function smallCosine(x: number): number {
  const z = x * x;
  const high = z * (1 / 479001600 - z * (1 / 87178291200 - z / 20922789888000));
  return 1 - z * (0.5 - z * (1 / 24 - z * (1 / 720 - z * (1 / 40320 - z * (1 / 3628800 - high)))));
}

const LN2_HIGH = 0.6931471803691238;
const LN2_LOW = 1.9082149292705877e-10;
/** 2 to the power of 0, -1, -2 … down to the smallest number. */
const HALVINGS = Float64Array.from({ length: 1076 }, () => 1);
for (let i = 1; i < HALVINGS.length; i++) HALVINGS[i] = HALVINGS[i - 1] / 2;

/** The series of the power of e and of the logarithm, from their last terms to their first. */
const POWER_SERIES = Float64Array.from({ length: 14 }, () => 1);
for (let i = 12; i >= 0; i--) POWER_SERIES[i] = POWER_SERIES[i + 1] / (13 - i);
const LOG_SERIES = Float64Array.from({ length: 11 }, (_, i) => 2 / (21 - 2 * i));

/** e to the power of a number below 700. */
export function exp(exponent: number): number {
  const halvings = Math.floor(0.5 - exponent / Math.LN2);
  if (halvings >= HALVINGS.length) return 0;
  const rest = exponent + halvings * LN2_HIGH + halvings * LN2_LOW;
  let sum = 0;
  for (let i = 0; i < POWER_SERIES.length; i++) sum = sum * rest + POWER_SERIES[i];
  return halvings >= 0 ? sum * HALVINGS[halvings] : sum / HALVINGS[-halvings];
}

/** A number from 0 on to a positive power. */
export function power(base: number, exponent: number): number {
  if (base <= 0) return 0;
  let scaled = base;
  let halvings = 0;
  for (; scaled < Math.SQRT1_2; halvings++) scaled *= 2;
  for (; scaled > Math.SQRT2; halvings--) scaled /= 2;
  const s = (scaled - 1) / (scaled + 1);
  const z = s * s;
  let sum = 0;
  for (let i = 0; i < LOG_SERIES.length; i++) sum = sum * z + LOG_SERIES[i];
  return exp(exponent * (s * sum - halvings * Math.LN2));
}

/** The angle of a direction, from -π to π. */
export function angleOf(dy: number, dx: number): number {
  const length = Math.sqrt(dx * dx + dy * dy);
  if (length === 0) return 0;
  // A rough angle first. What it misses is so small that three terms of the arc sine make it exact.
  const [steep, flat] = [Math.max(Math.abs(dx), Math.abs(dy)), Math.min(Math.abs(dx), Math.abs(dy))];
  const ratio = flat / steep;
  let angle = ratio * (0.995354 - ratio * ratio * (0.288679 - 0.079331 * ratio * ratio));
  if (Math.abs(dy) > Math.abs(dx)) angle = Math.PI / 2 - angle;
  if (dx < 0) angle = Math.PI - angle;
  if (dy < 0) angle = 0 - angle;
  const missed = (dy * cos(angle) - dx * sin(angle)) / length;
  const z = missed * missed;
  return angle + missed * (1 + z * (1 / 6 + z * (3 / 40)));
}
