import type { FrameActor, FrameNode, Spot } from "../records";

/** Who takes from what, as far as a frame tells it. */

/** Nobody gathers from further away. */
const REACH_M = 14;
/** Anyone who works faces the work: a thing so far off their line is not meant. */
const ASIDE_M = 0.3;

type Worker = Pick<FrameActor, "x" | "z" | "yaw" | "interacting">;

/** Whoever builds faces a site, and has no such thing before them. */
export function facedNode<Node extends Pick<FrameNode, "x" | "z" | "harvestable">>(
  { x, z, yaw, interacting }: Worker,
  nodes: readonly Node[],
): Node | null {
  if (!interacting) return null;
  const [east, south] = [Math.sin((yaw * Math.PI) / 180), Math.cos((yaw * Math.PI) / 180)];
  let faced: Node | null = null;
  let least = ASIDE_M;
  for (const node of nodes) {
    const [dx, dz] = [node.x - x, node.z - z];
    const ahead = dx * east + dz * south;
    const aside = Math.abs(dx * south - dz * east);
    if (!node.harvestable || ahead < 0 || ahead > REACH_M || aside >= least) continue;
    faced = node;
    least = aside;
  }
  return faced;
}

export type Taker = Pick<Spot, "x" | "z"> & { id: string };

/** Whoever is at work counts before whoever only stands nearer. */
export function takerOf(
  { x, z }: Pick<Spot, "x" | "z">,
  actors: readonly Pick<FrameActor, "id" | "x" | "z" | "interacting">[],
): Taker | null {
  const away = (actor: (typeof actors)[number]) => Math.hypot(actor.x - x, actor.z - z);
  const near = actors.filter((actor) => away(actor) <= REACH_M);
  const atWork = near.filter(({ interacting }) => interacting);
  const [nearest] = (atWork.length > 0 ? atWork : near).toSorted((a, b) => away(a) - away(b));
  return nearest ? { id: nearest.id, x: nearest.x, z: nearest.z } : null;
}
