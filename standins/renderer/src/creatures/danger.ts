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

/** Dashes lie this far apart. */
const DASH_M = 1.7;
/** More borders at once would only confuse. */
const MOST_BORDERS = 2;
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
      for (const { x, y, z, windupMs } of watchers) {
        if (windupMs !== undefined) {
          const part = Math.min(1, windupMs / FULL_WINDUP_MS);
          placed.push({ shape: "bite", x, y: y + 0.05, z, scale: BITE_REACH_M * (0.4 + 0.6 * part) });
        }
      }
      const near = watchers
        .map(({ x, z, aggroM = 0 }) => ({ x, z, aggroM, away: Math.hypot(player.x - x, player.z - z) }))
        .filter(({ away, aggroM }) => away < aggroM * SEEN_FROM)
        .sort((one, other) => one.away - other.away);
      for (const { x, z, aggroM, away } of near.slice(0, MOST_BORDERS))
        placed.push(...border(x, z, aggroM, away < aggroM, heightAt));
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
  const count = Math.round((radius * Math.PI * 2) / DASH_M);
  return Array.from({ length: count }, (_, index) => {
    const angle = (index / count) * Math.PI * 2 + turn;
    const [dashX, dashZ] = [x + Math.sin(angle) * radius, z + Math.cos(angle) * radius];
    const y = Math.max(0, heightAt(dashX, dashZ)) + 0.06;
    return { shape: "dash", x: dashX, y, z: dashZ, turn: angle, tint: isInside ? 0xff5a3c : 0xffc46b };
  });
}

const SHAPES: Readonly<Record<string, () => Sculpture>> = {
  dash: () => new Sculpture().box([1, 0.05, 0.13], [0, 0, 0], 0xffffff, { glow: 1, grain: 0 }),
  bite: () =>
    new Sculpture()
      .ring(1, 0.06, [0, 0, 0], 0xff5a3c, { turn: [Math.PI / 2, 0, 0], glow: 1, grain: 0 }, 24)
      .ring(0.66, 0.04, [0, 0, 0], 0xffa05c, { turn: [Math.PI / 2, 0, 0], glow: 1, grain: 0 }, 20),
};
