import { air } from "../light/air";
import { paint } from "../light/paint";
import { Instances, type Placed, ShapeStore } from "../shapes/Instances";
import { Sculpture } from "../shapes/Sculpture";

export interface Watcher {
  x: number;
  y: number;
  z: number;
  /** Metres in which it notices somebody. */
  aggroM?: number;
  /** For how long it has been about to bite. */
  windupMs?: number;
}

const EMBERS = 28;
/** The border of a hunter's ground shows before one crosses it. */
const SEEN_FROM = 1.7;
/** By then even the slowest has bitten. */
const FULL_WINDUP_MS = 600;
const BITE_REACH_M = 1.5;

/** Signs on the ground: how far a hunter sees, and where something is about to bite. */
export function dangerSigns() {
  const skin = paint();
  const shapes = new ShapeStore((shape) => SHAPES[shape]?.());
  const copies = new Instances(skin, shapes.get);
  return {
    group: copies.group,
    animate(
      watchers: readonly Watcher[],
      player: { x: number; z: number },
      heightAt: (x: number, z: number) => number,
    ): void {
      const placed: Placed[] = [];
      for (const { x, y, z, aggroM = 0, windupMs } of watchers) {
        if (windupMs !== undefined) {
          const part = Math.min(1, windupMs / FULL_WINDUP_MS);
          placed.push({ shape: "bite", x, y: y + 0.05, z, scale: BITE_REACH_M * (0.4 + 0.6 * part) });
        }
        const away = Math.hypot(player.x - x, player.z - z);
        if (away < aggroM * SEEN_FROM) placed.push(...border(x, z, aggroM, away < aggroM, heightAt));
      }
      copies.place(placed);
    },
    dispose(): void {
      copies.dispose();
      shapes.dispose();
      skin.dispose();
    },
  };
}

function border(
  x: number,
  z: number,
  radius: number,
  isInside: boolean,
  heightAt: (x: number, z: number) => number,
): Placed[] {
  const turn = air.seconds.value * 0.04;
  return Array.from({ length: EMBERS }, (_, index) => {
    const angle = (index / EMBERS) * Math.PI * 2 + turn;
    const [emberX, emberZ] = [x + Math.sin(angle) * radius, z + Math.cos(angle) * radius];
    const y = Math.max(0, heightAt(emberX, emberZ)) + 0.08;
    return { shape: "ember", x: emberX, y, z: emberZ, tint: isInside ? 0xff5a3c : 0xffc46b };
  });
}

const SHAPES: Readonly<Record<string, () => Sculpture>> = {
  ember: () => new Sculpture().ball([0.2, 0.12, 0.2], [0, 0, 0], 0xffffff, { glow: 1, grain: 0 }, 0),
  bite: () =>
    new Sculpture()
      .ring(1, 0.06, [0, 0, 0], 0xff5a3c, { turn: [Math.PI / 2, 0, 0], glow: 1, grain: 0 }, 24)
      .ring(0.66, 0.04, [0, 0, 0], 0xffa05c, { turn: [Math.PI / 2, 0, 0], glow: 1, grain: 0 }, 20),
};
