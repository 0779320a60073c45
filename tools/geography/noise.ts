/** Gradient noise, about -1 to 1, the same on every run. */
export function gradientNoise(x: number, y: number, seed: number): number {
  const x0 = Math.floor(x);
  const y0 = Math.floor(y);
  const fx = x - x0;
  const fy = y - y0;
  const corner = (dx: number, dy: number) => {
    // The hash is an unsigned 32-bit number, so the quotient stays below 1 and the angle below a
    // full turn.
    const angle = (latticeHash(x0 + dx, y0 + dy, seed) / 2 ** 32) * Math.PI * 2;
    return Math.cos(angle) * (fx - dx) + Math.sin(angle) * (fy - dy);
  };
  // The curve is flat at 0 and 1, so neighbouring cells join without a crease; 0.5 stays 0.5.
  const ease = (t: number) => t * t * t * (t * (t * 6 - 15) + 10);
  const top = corner(0, 0) + ease(fx) * (corner(1, 0) - corner(0, 0));
  const bottom = corner(0, 1) + ease(fx) * (corner(1, 1) - corner(0, 1));
  return (top + ease(fy) * (bottom - top)) * 1.7;
}

function latticeHash(x: number, y: number, seed: number): number {
  let hash = Math.imul(x, 0x27d4eb2d) ^ Math.imul(y, 0x165667b1) ^ Math.imul(seed, 0x9e3779b1);
  hash = Math.imul(hash ^ (hash >>> 15), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  // The shift by zero makes the signed result unsigned; a negative hash would break the range of
  // the angle.
  return (hash ^ (hash >>> 16)) >>> 0;
}
