/**
 * A 32-bit number for a cell and a purpose: the one source of everything that is scattered over the world, the same on
 * every machine.
 */
export function hashCell(x: number, y: number, salt = 0): number {
  let hash = (Math.imul(x, 374_761_393) + Math.imul(y, 668_265_263) + Math.imul(salt, 2_147_483_647)) >>> 0;
  hash = Math.imul(hash ^ (hash >>> 13), 1_274_126_177) >>> 0;
  return (hash ^ (hash >>> 16)) >>> 0;
}
