/** Trees, rocks and buildings open where they would hide the player's own character from the camera. */

interface Spot {
  x: number;
  y: number;
  z: number;
}

/** In metres, and in shares of the way from the eye to the character. */
export const SIGHT_LINE = Object.freeze({
  /** Half the opening's width at the character. It is as wide on the screen wherever it is, but for the very near. */
  halfWidthM: 1.6,
  nearest: 0.35,
  /** What lies this far below the chest is the ground, which hides nobody. */
  belowM: 0.6,
  end: 0.97,
  /** Up to this share of its width all is open. From there on less and less. */
  clear: 0.72,
});

/** Whether something at a point is not drawn, since it would hide the chest of the character from the eye. */
export function givesWay(
  eye: Readonly<Spot>,
  chest: Readonly<Spot>,
  point: Readonly<Spot>,
  halfWidthM: number = SIGHT_LINE.halfWidthM,
): boolean {
  const { nearest, belowM, end, clear } = SIGHT_LINE;
  if (point.y <= chest.y - belowM) return false;
  const way = { x: chest.x - eye.x, y: chest.y - eye.y, z: chest.z - eye.z };
  const off = { x: point.x - eye.x, y: point.y - eye.y, z: point.z - eye.z };
  const along = (off.x * way.x + off.y * way.y + off.z * way.z) / (way.x ** 2 + way.y ** 2 + way.z ** 2);
  if (!(along < end)) return false;
  const on = Math.max(0, along);
  const aside = Math.hypot(off.x - way.x * on, off.y - way.y * on, off.z - way.z * on);
  return aside < clear * halfWidthM * Math.max(nearest, along);
}
