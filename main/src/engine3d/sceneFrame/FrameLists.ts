import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { type Point, pointDistance, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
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

const NOTHING: readonly never[] = [];
/** Of too many things others are chosen each time the camera has gone so far, in world units. */
const STRIDE = 128;
const strided = (position: number) => Math.round(position / STRIDE) * STRIDE;

/** What was seen last. Every display frame asks, and mostly nothing has changed. */
let last = {
  structures: NOTHING as WorldRenderState["structures"],
  x: 0,
  y: 0,
  caves: 0,
  shown: NOTHING as readonly StructureRenderRecord[],
};

/** The town, the gateways and the mouths of sea-caves around the camera, and the nearest of all other buildings. */
export function structuresInSight(state: WorldRenderState): readonly StructureRenderRecord[] {
  const { structures, inCabin, tunnelMaze, observatory, cameraWX, cameraWY } = state;
  if (tunnelMaze || observatory) return NOTHING;
  if (inCabin) return structures.slice(0, MOST_STRUCTURES);
  const [x, y] = [strided(cameraWX), strided(cameraWY)];
  const caves = cavesSeenFrom({ x: cameraWX, y: cameraWY });
  if (last.structures !== structures || last.x !== x || last.y !== y || last.caves !== caves) {
    const mouths = SEA_CAVE_STRUCTURES.filter((_, index) => caves & (1 << index));
    const shown = [...nearest(structures, { x, y }, MOST_STRUCTURES - mouths.length), ...mouths];
    last = { structures, x, y, caves, shown };
  }
  return last.shown;
}

/** A bit for each cave. */
function cavesSeenFrom(camera: Readonly<Point>): number {
  let seen = 0;
  for (let index = 0; index < SEA_CAVE_STRUCTURES.length; index++) {
    if (pointDistance(SEA_CAVE_STRUCTURES[index], camera) <= SEA_CAVE_SIGHT) seen |= 1 << index;
  }
  return seen;
}

/** Public ones before all others. They keep their order: what is told changes only with the things that are in it. */
function nearest<Thing extends Readonly<Point> & { isPublic?: boolean }>(
  things: readonly Thing[],
  place: Readonly<Point>,
  most: number,
): readonly Thing[] {
  if (things.length <= most) return things;
  const distances = things.map(
    (thing) => pointDistance(thing, place) - (thing.isPublic ? WORLD_DIMENSIONS.width : 0),
  );
  const farthest = Float64Array.from(distances).sort()[most - 1];
  return things.filter((_, index) => distances[index] <= farthest).slice(0, most);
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
    { nodes, loot, critters = [], tunnelMaze, observatory, cameraWX, cameraWY }: WorldRenderState,
    structures: readonly StructureRenderRecord[],
    place: string,
  ): void {
    if (place !== this.#place) for (const watch of this.#all) watch.renew();
    this.#place = place;
    const isElsewhere = Boolean(tunnelMaze || observatory);
    const camera = { x: strided(cameraWX), y: strided(cameraWY) };
    this.#nodes.look(isElsewhere ? NOTHING : nearest(nodes, camera, MOST_NODES), MOST_NODES);
    this.#loot.look(isElsewhere ? NOTHING : nearest(loot, camera, MOST_LOOT), MOST_LOOT);
    this.#critters.look(isElsewhere ? NOTHING : nearest(critters, camera, MOST_CRITTERS), MOST_CRITTERS);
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
