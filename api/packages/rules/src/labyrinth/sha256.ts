/** The SHA-256 digest of some bytes, as lower-case hexadecimal digits. It runs where there is no crypto module. */
export function sha256(bytes: Uint8Array): string {
  // Room for the bytes, the mark 0x80 and eight bytes of length, rounded to whole blocks of 64: 55
  // bytes give (127 >> 6) << 6 = 64, while 56 give 128.
  const padded = new Uint8Array(((bytes.length + 72) >> 6) << 6);
  padded.set(bytes);
  padded[bytes.length] = 0x80;
  const view = new DataView(padded.buffer);
  // The length counts bits in 64 bits, high half first. Bytes divided by 2 ** 29 are bits divided
  // by 2 ** 32; the shift below keeps the low half.
  view.setUint32(padded.length - 8, Math.floor(bytes.length / 2 ** 29));
  view.setUint32(padded.length - 4, (bytes.length << 3) >>> 0);

  // A copy, because compress adds to it in place and the next digest needs the initial values
  // unchanged.
  const hash = INITIAL_HASH.slice();
  const words = new Uint32Array(64);
  for (let block = 0; block < padded.length; block += 64) {
    for (let index = 0; index < 16; index++) words[index] = view.getUint32(block + index * 4);
    for (let index = 16; index < 64; index++) {
      const [early, late] = [words[index - 15], words[index - 2]];
      const sigma0 = turn(early, 7) ^ turn(early, 18) ^ (early >>> 3);
      const sigma1 = turn(late, 17) ^ turn(late, 19) ^ (late >>> 10);
      // The sum may pass 32 bits; storing it in a Uint32Array keeps it modulo 2 ** 32, as the
      // algorithm requires.
      words[index] = words[index - 16] + sigma0 + words[index - 7] + sigma1;
    }
    compress(hash, words);
  }
  return [...hash].map((word) => word.toString(16).padStart(8, "0")).join("");
}

function compress(hash: Uint32Array, words: Uint32Array): void {
  let [a, b, c, d, e, f, g, h] = hash;
  for (let index = 0; index < 64; index++) {
    const sum1 = turn(e, 6) ^ turn(e, 11) ^ turn(e, 25);
    const choice = (e & f) ^ (~e & g);
    const first = (h + sum1 + choice + ROUND_CONSTANTS[index] + words[index]) | 0;
    const sum0 = turn(a, 2) ^ turn(a, 13) ^ turn(a, 22);
    const majority = (a & b) ^ (a & c) ^ (b & c);
    [h, g, f, e, d, c, b, a] = [g, f, e, (d + first) | 0, c, b, a, (first + sum0 + majority) | 0];
  }
  for (const [index, word] of [a, b, c, d, e, f, g, h].entries()) hash[index] += word;
}

function turn(word: number, by: number): number {
  return (word >>> by) | (word << (32 - by));
}

/** The first 32 bits of the fractional parts of the roots of the first primes. */
function rootBits(count: number, root: (prime: number) => number): Uint32Array {
  const primes: number[] = [];
  for (let candidate = 2; primes.length < count; candidate++) {
    if (primes.every((prime) => candidate % prime !== 0)) primes.push(candidate);
  }
  // The typed array cuts off what is left behind the point: the root of 2 is 1.41421356…, and its
  // fraction times 2 ** 32 becomes 0x6a09e667.
  return Uint32Array.from(primes, (prime) => (root(prime) % 1) * 2 ** 32);
}

const INITIAL_HASH = rootBits(8, Math.sqrt);
const ROUND_CONSTANTS = rootBits(64, Math.cbrt);
