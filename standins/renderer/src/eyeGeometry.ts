import { heightOf, sizeOf } from "./buildings/templates";
import type { FrameNode, FrameStructure, Spot } from "./records";
import { nodeLook } from "./things/nodes";

type Bounds = readonly [minX: number, minY: number, minZ: number, maxX: number, maxY: number, maxZ: number];

export interface EyeVolume {
  kind: "blocker" | "node" | "loot" | "structure" | "machine" | "upgrade" | "pavilion" | "lookout";
  id: string;
  bounds: Bounds;
  /** Somebody who stands inside looks through it. */
  fadeNearEye?: number;
}

export interface Solid extends Spot {
  radius: number;
  height: number;
}

export interface VisibleThings {
  nodes: readonly FrameNode[];
  loot: readonly (Spot & { id: string })[];
  structures: readonly FrameStructure[];
  blockers: readonly Solid[];
  cutter: Spot | null;
}

const INSIDE_M = 0.6;
const CROWN_FOOT_M = 2.2;

/** Boxes around all that can be looked at, in window metres. */
export function eyeVolumes(things: VisibleThings, heightAt: (x: number, z: number) => number): EyeVolume[] {
  const { nodes, loot, structures, blockers, cutter } = things;
  return [
    ...nodes.flatMap((node) => nodeVolumes(node, heightAt(node.x, node.z))),
    ...loot.map(
      ({ id, x, z }): EyeVolume => ({ kind: "loot", id, bounds: column(x, heightAt(x, z), z, 0.4, 0.5) }),
    ),
    ...structures.flatMap((structure) => structureVolumes(structure, heightAt(structure.x, structure.z))),
    ...blockers.map(
      ({ x, y, z, radius, height }, index): EyeVolume => ({
        kind: "blocker",
        id: `rock:${index}`,
        bounds: column(x, y, z, radius, height),
        fadeNearEye: INSIDE_M,
      }),
    ),
    ...(cutter
      ? [
          {
            kind: "structure",
            id: "coastal-skiff",
            bounds: column(cutter.x, cutter.y, cutter.z, 2.6, 4),
          } as const,
        ]
      : []),
  ];
}

function nodeVolumes({ id, x, z, resource, sourceName, stage }: FrameNode, ground: number): EyeVolume[] {
  const isTree = nodeLook(resource, sourceName).form === "tree" && stage !== "stump" && stage !== "depleted";
  const foot: EyeVolume = { kind: "node", id, bounds: column(x, ground, z, 0.7, isTree ? 3.6 : 1.3) };
  if (!isTree) return [foot];
  const crown = column(x, ground + CROWN_FOOT_M, z, 1.2, 2);
  return [foot, { kind: "node", id, bounds: crown, fadeNearEye: INSIDE_M }];
}

function structureVolumes(structure: FrameStructure, ground: number): EyeVolume[] {
  const { id, templateId, x, z, rotation, complete, machines = [] } = structure;
  const [width, depth] = sizeOf(templateId);
  const height = heightOf(structure);
  const [halfX, halfZ] = rotation % 180 === 0 ? [width / 2, depth / 2] : [depth / 2, width / 2];
  const low = ground - 0.3;
  const box = (from: number, to: number): Bounds =>
    [x - halfX, from, z - halfZ, x + halfX, to, z + halfZ].map(round) as unknown as Bounds;
  const whole: EyeVolume = {
    kind: "structure",
    id,
    bounds: box(low, ground + (complete ? height : 1.2)),
    fadeNearEye: INSIDE_M,
  };
  if (!complete) return [whole];
  const part = (
    kind: EyeVolume["kind"],
    partId: string,
    offX: number,
    offZ: number,
    radius: number,
    high: number,
  ): EyeVolume => {
    const turn = (-rotation * Math.PI) / 180;
    const atX = x + offX * Math.cos(turn) + offZ * Math.sin(turn);
    const atZ = z - offX * Math.sin(turn) + offZ * Math.cos(turn);
    return { kind, id: partId, bounds: column(atX, ground, atZ, radius, high) };
  };
  if (templateId === "WORKSHOP") {
    // Open on all sides: only its roof hides what stands below.
    const bays = ["MACHINE_WORKBENCH", "MACHINE_LOOM"].map((machine, bay) =>
      part("machine", `machine:${id}:${machine}`, bay === 0 ? -1.7 : 1.7, -0.4, 1.1, 2),
    );
    return [{ ...whole, bounds: box(ground + 3, ground + height) }, ...bays];
  }
  if (templateId === "PAVILION") {
    const board = structure.pavilion?.layout.board;
    const volumes: EyeVolume[] = [{ ...whole, bounds: box(ground + 3, ground + height) }];
    if (board) volumes.push(part("pavilion", `pav:${id}:board`, board.x / 16, board.y / 16, 0.6, 2));
    return volumes;
  }
  if (templateId === "LOOKOUT_WALK" || templateId === "HOME_LOOKOUT") {
    return [{ ...whole, bounds: box(low, ground + 2.3) }, part("lookout", `lookout:${id}`, 1.6, 0.3, 1, 3.2)];
  }
  const mainMachine = machines[0];
  return mainMachine
    ? [whole, part("machine", `machine:${id}:${mainMachine}`, 0, depth / 2, 0.9, 1.8)]
    : [whole];
}

function column(x: number, y: number, z: number, radius: number, height: number): Bounds {
  return [x - radius, y - 0.2, z - radius, x + radius, y + height, z + radius].map(
    round,
  ) as unknown as Bounds;
}

const round = (value: number) => Math.round(value * 100) / 100;
