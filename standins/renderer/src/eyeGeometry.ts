import { machinesOfBuilding } from "@brindova/content/machines";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { footOf } from "./buildings/floors";
import { LIFTED_M } from "./buildings/Roofs";
import { heightOf, sizeOf } from "./buildings/templates";
import { NOTICE_BOARD_M } from "./buildings/works";
import type { FrameNode, FramePavilion, FrameStructure, Spot } from "./records";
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
  /** Ids of buildings whose roofs are lifted off the player's view: nothing of them is left above a person's head. */
  lifted: ReadonlySet<string>;
  blockers: readonly Solid[];
  cutter: Spot | null;
}

const INSIDE_M = 0.6;
const CROWN_FOOT_M = 2.2;

type HeightAt = (x: number, z: number) => number;

/** Boxes around all that can be looked at, in window metres. `floorAt` is the ground, or the floor that lies on it. */
export function eyeVolumes(things: VisibleThings, heightAt: HeightAt, floorAt: HeightAt): EyeVolume[] {
  const { nodes, loot, structures, lifted, blockers, cutter } = things;
  return [
    ...nodes.flatMap((node) => nodeVolumes(node, floorAt(node.x, node.z))),
    ...loot.map(
      ({ id, x, z }): EyeVolume => ({ kind: "loot", id, bounds: column(x, floorAt(x, z), z, 0.4, 0.5) }),
    ),
    ...structures.flatMap((structure) => {
      const foot = footOf(structure, heightAt);
      const volumes = structureVolumes(structure, foot);
      return lifted.has(structure.id) ? cutAt(volumes, foot + LIFTED_M) : volumes;
    }),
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

function cutAt(volumes: readonly EyeVolume[], top: number): EyeVolume[] {
  return volumes.flatMap((volume) => {
    const [minX, minY, minZ, maxX, maxY, maxZ] = volume.bounds;
    if (minY >= top) return [];
    return { ...volume, bounds: [minX, minY, minZ, maxX, round(Math.min(maxY, top)), maxZ] as const };
  });
}

function nodeVolumes({ id, x, z, resource, sourceName, stage }: FrameNode, ground: number): EyeVolume[] {
  const isTree = nodeLook(resource, sourceName).form === "tree" && stage !== "stump" && stage !== "depleted";
  const foot: EyeVolume = { kind: "node", id, bounds: column(x, ground, z, 0.7, isTree ? 3.6 : 1.3) };
  if (!isTree) return [foot];
  const crown = column(x, ground + CROWN_FOOT_M, z, 1.2, 2);
  return [foot, { kind: "node", id, bounds: crown, fadeNearEye: INSIDE_M }];
}

/** Open workplaces are seen through: only their roofs and back walls are the building itself. */
const ROOF_FOOT_M = 3;
const BACK_WALL_M = 0.5;
/** The glassworks' kiln is larger than its place in the plan. */
const LARGE_MACHINES: Readonly<Record<string, readonly [x: number, z: number, radius: number]>> = {
  MACHINE_KILN: [-1.3, -0.7, 2.1],
};
const MACHINE_RADIUS_M = 1.1;

function structureVolumes(structure: FrameStructure, ground: number): EyeVolume[] {
  const { id, templateId, x, z, rotation, complete } = structure;
  const [width, depth] = sizeOf(templateId);
  const height = heightOf(structure);
  const isTurned = rotation % 180 !== 0;
  const turn = (-rotation * Math.PI) / 180;
  /** A box around a point of the building, before it is turned. */
  const box = (offX: number, offZ: number, wide: number, deep: number, low: number, high: number): Bounds => {
    const atX = x + offX * Math.cos(turn) + offZ * Math.sin(turn);
    const atZ = z - offX * Math.sin(turn) + offZ * Math.cos(turn);
    const [halfX, halfZ] = isTurned ? [deep / 2, wide / 2] : [wide / 2, deep / 2];
    const bounds = [atX - halfX, ground + low, atZ - halfZ, atX + halfX, ground + high, atZ + halfZ];
    return bounds.map(round) as unknown as Bounds;
  };
  const whole = (low: number, high: number): EyeVolume => ({
    kind: "structure",
    id,
    fadeNearEye: INSIDE_M,
    bounds: box(0, 0, width, depth, low, high),
  });
  const part = (
    kind: EyeVolume["kind"],
    partId: string,
    [offX, offZ]: readonly [number, number],
    radius: number,
    high: number,
  ): EyeVolume => {
    return { kind, id: partId, bounds: box(offX, offZ, radius * 2, radius * 2, -0.2, high) };
  };
  if (!complete) return [whole(-0.3, 1.2)];
  const machines = machinesOfBuilding(templateId);
  if (machines.length > 0) {
    const back: EyeVolume = {
      kind: "structure",
      id,
      bounds: box(0, (BACK_WALL_M - depth) / 2, width, BACK_WALL_M, -0.3, ROOF_FOOT_M),
    };
    return [
      whole(ROOF_FOOT_M, height),
      back,
      part("upgrade", `building-upgrade:${id}`, [0, NOTICE_BOARD_M], 0.55, 1.8),
      ...machines.map(({ id: machine, localX, localY }) => {
        const [offX, offZ, radius] = LARGE_MACHINES[machine] ?? [
          localX / UNITS_PER_METRE,
          localY / UNITS_PER_METRE,
          MACHINE_RADIUS_M,
        ];
        const place = structure.machines?.includes(machine) ? "machine" : "machine-site";
        return part("machine", `${place}:${id}:${machine}`, [offX, offZ], radius, 2);
      }),
    ];
  }
  if (templateId === "PAVILION") {
    const controls = pavilionControls(id, structure.pavilion);
    return [
      whole(ROOF_FOOT_M, height),
      ...controls.map(({ id: control, at, radius }) =>
        part("pavilion", control, [at.x / UNITS_PER_METRE, at.y / UNITS_PER_METRE], radius, 2.1),
      ),
    ];
  }
  if (templateId === "LOOKOUT_WALK" || templateId === "HOME_LOOKOUT") {
    return [whole(-0.3, 2.3), part("lookout", `lookout:${id}`, [1.6, 0.3], 1, 3.2)];
  }
  return [whole(-0.3, height)];
}

/** The board, and what a running round asks one to ring or to turn. */
function pavilionControls(id: string, pavilion: FramePavilion | undefined) {
  if (!pavilion) return [];
  const { layout, round, control } = pavilion;
  const things = control === "b" ? layout.bells : layout.mirrors;
  const board = { id: `pav:${id}:board`, at: layout.board, radius: 0.6 };
  if (!round) return [board];
  return [
    ...things.map((at, index) => ({ id: `pav:${id}:${round}:${control}${index + 1}`, at, radius: 0.5 })),
    board,
  ];
}

function column(x: number, y: number, z: number, radius: number, height: number): Bounds {
  return [x - radius, y - 0.2, z - radius, x + radius, y + height, z + radius].map(
    round,
  ) as unknown as Bounds;
}

const round = (value: number) => Math.round(value * 100) / 100;
