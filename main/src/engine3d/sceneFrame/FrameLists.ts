import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { pointDistance } from "@brindova/content/world-geography/units";
import { structureFrame } from "../frameRecords/structures";
import type { SceneFrame } from "../frameTypes";
import type { StructureRenderRecord, WorldRenderState } from "../renderState";
import type { WindowOrigin } from "../windowCoords";
import { isSameCritter, isSameLoot, isSameNode, isSameStructure, ListWatch } from "./changes";
import { onGroundOf } from "./creatures";
import {
  frameCritters,
  frameLoot,
  frameNodes,
  MOST_CRITTERS,
  MOST_LOOT,
  MOST_NODES,
  MOST_STRUCTURES,
} from "./lists";

/** From so far away a sea-cave is seen, in world units. */
const SEA_CAVE_SIGHT = 2600;

const SEA_CAVE_STRUCTURES: readonly StructureRenderRecord[] = SEA_CAVE_ENTRANCES.map(({ id, x, y }) => ({
  id: `sea-cave:${id}`,
  templateId: "SEA_CAVE",
  x,
  y,
  rotation: 0,
  complete: true,
  stage: 3,
  tier: 1,
}));

/** The buildings around the camera, and the mouths of sea-caves among them. */
export function structuresInSight(state: WorldRenderState): readonly StructureRenderRecord[] {
  const { structures, inCabin, tunnelMaze, observatory, cameraWX, cameraWY } = state;
  if (tunnelMaze || observatory) return [];
  if (inCabin) return structures.slice(0, MOST_STRUCTURES);
  const camera = { x: cameraWX, y: cameraWY };
  const caves = SEA_CAVE_STRUCTURES.filter((cave) => pointDistance(cave, camera) <= SEA_CAVE_SIGHT);
  return [...structures, ...caves].slice(0, MOST_STRUCTURES);
}

interface FramePlace {
  origin: WindowOrigin;
  heightAt: (wx: number, wy: number) => number;
  reducedMotion: boolean;
}

/** The long lists of a frame, which are told only where they changed. */
export class FrameLists {
  readonly #nodes = new ListWatch(isSameNode);
  readonly #structures = new ListWatch(isSameStructure);
  readonly #loot = new ListWatch(isSameLoot);
  readonly #critters = new ListWatch(isSameCritter);
  readonly #all = [this.#nodes, this.#structures, this.#loot, this.#critters];
  #place = "";
  #structuresRevision = 0;

  /** Looks at every list once per display frame. Another place, by its name, makes all of them new. */
  look(
    { nodes, loot, critters = [], tunnelMaze, observatory }: WorldRenderState,
    structures: readonly StructureRenderRecord[],
    place: string,
  ): void {
    if (place !== this.#place) for (const watch of this.#all) watch.renew();
    this.#place = place;
    const isElsewhere = Boolean(tunnelMaze || observatory);
    this.#nodes.look(isElsewhere ? [] : nodes, MOST_NODES);
    this.#loot.look(isElsewhere ? [] : loot, MOST_LOOT);
    this.#critters.look(isElsewhere ? [] : critters, MOST_CRITTERS);
    this.#structures.look(structures, MOST_STRUCTURES);
  }

  /** Changes with everything that one can aim at. */
  get aimKey(): string {
    return `${this.#nodes.revision}:${this.#structures.revision}:${this.#loot.revision}`;
  }

  forget(): void {
    for (const watch of this.#all) watch.forget();
  }

  forgetStructures(): void {
    this.#structures.forget();
  }

  /** Adds what is new, what is not acknowledged, and with `all` everything that one can aim at. */
  attach(frame: SceneFrame, place: FramePlace, structuresAck: number, all: boolean): void {
    const { origin, heightAt, reducedMotion } = place;
    const onGround = onGroundOf(origin, heightAt);
    if (this.#nodes.takeNews() || all) frame.nodes = frameNodes(this.#nodes.items, onGround);
    if (this.#structures.takeNews()) this.#structuresRevision++;
    if (structuresAck !== this.#structuresRevision || all) {
      frame.structuresRevision = this.#structuresRevision;
      frame.structures = this.#structures.items.map((structure) =>
        structureFrame(structure, origin, heightAt(structure.x, structure.y), reducedMotion),
      );
    }
    if (this.#loot.takeNews() || all) frame.loot = frameLoot(this.#loot.items, onGround);
    if (this.#critters.takeNews()) frame.critters = frameCritters(this.#critters.items, onGround);
  }
}
