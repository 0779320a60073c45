import { BufferAttribute, BufferGeometry } from "three";
import type { FrameLake } from "../records";
import type { GroundWindow } from "./GroundWindow";

const SIDES = 56;
/** Mountains have snow from here on. */
const SNOWY_M = 92;
/** A rim that stands higher over the ground than this needs a bank. Lower ones let a river out. */
const HANGS_M = 3;

/** Rock that holds a lake where the ground falls away beside it, made like the ground itself; nothing for most. */
export function lakeBank(
  { x, z, radiusM, surfaceM }: FrameLake,
  ground: GroundWindow,
): BufferGeometry | null {
  const position: number[] = [];
  const normal: number[] = [];
  const cover: number[] = [];
  const index: number[] = [];
  let wasHigh = false;
  for (let side = 0; side <= SIDES; side++) {
    const angle = (side / SIDES) * Math.PI * 2;
    const [east, south] = [Math.sin(angle), Math.cos(angle)];
    const rimM = radiusM * 1.06 + 0.4;
    const beside = ground.heightAt(x + east * (rimM + 3), z + south * (rimM + 3));
    const isHigh = surfaceM - beside > HANGS_M;
    // Elsewhere it stays under the ground, and so rises out of it at both ends.
    const crestM = isHigh ? surfaceM + 0.5 + 0.3 * Math.sin(side * 1.7) : beside - 1;
    const rows = [
      [rimM - 4, Math.min(crestM, surfaceM) - 1.5, 0],
      [rimM, crestM, 1],
      [rimM + 1.2, crestM - 0.8, 0.3],
      [rimM + 3.2 + 0.5 * Math.sin(side * 2.3), Math.min(beside, crestM) - 1, 0],
    ] as const;
    const first = position.length / 3;
    for (const [out, up, snow] of rows) {
      position.push(x + east * out, up, z + south * out);
      const level = snow > 0 ? 0.8 : 0.3;
      const away = Math.sqrt(1 - level * level);
      normal.push(east * away, level, south * away);
      cover.push(0, 1, surfaceM > SNOWY_M ? snow : 0, 0);
    }
    if (side > 0 && (isHigh || wasHigh)) {
      for (let row = first; row < first + rows.length - 1; row++) {
        const before = row - rows.length;
        index.push(before, before + 1, row + 1, before, row + 1, row);
      }
    }
    wasHigh = isHigh;
  }
  if (index.length === 0) return null;
  const bank = new BufferGeometry();
  bank.setAttribute("position", new BufferAttribute(new Float32Array(position), 3));
  bank.setAttribute("normal", new BufferAttribute(new Float32Array(normal), 3));
  bank.setAttribute("color", new BufferAttribute(new Float32Array((position.length / 3) * 4), 4));
  bank.setAttribute("cover", new BufferAttribute(new Float32Array(cover), 4));
  bank.setIndex(index);
  return bank;
}
