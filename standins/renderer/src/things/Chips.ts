import { air, secondsSince } from "../light/air";
import { paint } from "../light/paint";
import type { FrameActor, FrameNode, Spot } from "../records";
import { Instances, moved, type Placed, ShapeStore } from "../shapes/Instances";
import { type Taker, takerOf } from "./labour";
import { nodeChip, nodeLook } from "./nodes";

const FLIGHT_S = 0.95;
const PIECES = 9;
/** Each leaves a little after the one before it. */
const DELAY_S = 0.03;
const SHAKE_S = 0.3;
/** Whoever has taken a load is most likely at the next one. */
const GOES_ON_S = 1.7;

/** What came off one node at one moment. */
interface Burst extends Pick<Spot, "x" | "z"> {
  nodeId: string;
  /** Seconds of the air's clock. */
  at: number;
  colours: readonly number[];
  /** Whoever took it. */
  taker: Taker | null;
}

/** Pieces that fly off a tree or a rock into the hands of whoever takes from it. */
export class Chips {
  readonly #paint = paint();
  readonly #shapes = new ShapeStore(nodeChip);
  readonly #pieces = new Instances(this.#paint, this.#shapes.get);
  #left: ReadonlyMap<string, number> = new Map();
  #bursts: readonly Burst[] = [];
  #isShaking = false;

  get group() {
    return this.#pieces.group;
  }

  update(nodes: readonly FrameNode[], actors: readonly FrameActor[]): void {
    const struck = nodes.filter((node) => leftIn(node) < (this.#left.get(node.id) ?? 0));
    this.#left = new Map(nodes.map((node) => [node.id, leftIn(node)]));
    if (struck.length === 0) return;
    this.#bursts = [...this.#bursts, ...struck.map((node) => burstFrom(node, actors))];
  }

  shift(dx: number, dz: number): void {
    this.#bursts = moved(this.#bursts, dx, dz).map((burst) => ({
      ...burst,
      taker: burst.taker && { ...burst.taker, x: burst.taker.x + dx, z: burst.taker.z + dz },
    }));
  }

  /** Answers whether a node shakes, or has just come to rest. */
  animate(heightAt: (x: number, z: number) => number): boolean {
    if (this.#bursts.length === 0) return false;
    const wasShaking = this.#isShaking;
    this.#isShaking = this.#bursts.some((burst) => ageOf(burst) < SHAKE_S);
    this.#bursts = this.#bursts.filter((burst) => ageOf(burst) < GOES_ON_S);
    this.#pieces.place(this.#bursts.flatMap((burst) => piecesOf(burst, heightAt)));
    return wasShaking || this.#isShaking;
  }

  /** How a node shrinks under the blow, as a share of its size. */
  shakeOf(nodeId: string): number {
    const burst = this.#bursts.findLast((one) => one.nodeId === nodeId);
    const part = burst ? ageOf(burst) / SHAKE_S : 1;
    return part < 1 ? 1 - 0.07 * Math.sin(part * Math.PI) : 1;
  }

  /** The node from which somebody is seen taking load after load. */
  takenBy(actorId: string): string | undefined {
    return this.#bursts.findLast(({ taker }) => taker?.id === actorId)?.nodeId;
  }

  dispose(): void {
    this.#pieces.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }
}

const leftIn = ({ remaining, maxHarvests }: FrameNode): number => remaining ?? maxHarvests ?? 0;

const ageOf = ({ at }: Burst): number => secondsSince(at);

function burstFrom(node: FrameNode, actors: readonly FrameActor[]): Burst {
  const { id, x, z, resource, sourceName } = node;
  const { form, main, second } = nodeLook(resource, sourceName);
  const colours = form === "tree" ? [second, 0xe7c896, main] : [main, second];
  return { nodeId: id, x, z, at: air.seconds.value, colours, taker: takerOf(node, actors) };
}

function piecesOf(burst: Burst, heightAt: (x: number, z: number) => number): Placed[] {
  const { x, z, colours, taker } = burst;
  const foot = heightAt(x, z);
  const hands = taker ?? { x, z };
  const chest = heightAt(hands.x, hands.z) + 1.1;
  return Array.from({ length: PIECES }, (_, piece) => {
    const part = Math.max(0, Math.min(1, (ageOf(burst) - piece * DELAY_S) / FLIGHT_S));
    // First up and out, then over to the hands.
    const way = part * part;
    const out = 0.5 + 1.1 * Math.sin(part * Math.PI);
    const from = { x: x + Math.sin(piece * 2.4) * out, z: z + Math.cos(piece * 2.4) * out };
    return {
      shape: "chip",
      x: from.x + (hands.x - from.x) * way,
      y: foot + 1 + (chest - foot - 1) * way + (1.3 + (piece % 3) * 0.4) * Math.sin(part * Math.PI),
      z: from.z + (hands.z - from.z) * way,
      turn: piece + part * 9,
      scale: part === 0 || part === 1 ? 0 : 0.34 - 0.16 * way,
      tint: colours[piece % colours.length],
    };
  });
}
