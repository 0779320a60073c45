import { BUILDING_NAME } from "@brindova/content/name-size";
import { clears } from "@brindova/content/scenery/clearing";
import { REGIONS } from "@brindova/content/world-geography/regions";
import { Box3, type PerspectiveCamera, Ray, Vector3 } from "three";
import type { Caster } from "../ground/GroundShade";
import { paint } from "../light/paint";
import type { Labels } from "../marks/Labels";
import type { FramePavilion, FrameStructure, Spot } from "../records";
import { type Drawn, drawn, Instances, moved, ShapeStore } from "../shapes/Instances";
import { type Bulk, bulkOf } from "../Thinning";
import { wildKind } from "./farm";
import { type Deck, deckOf, footOf, hasRoof, isCave, onDecks, staysWhole } from "./floors";
import { houseLook } from "./homes";
import { Roofs, type Standing } from "./Roofs";
import { buildingShape, buildingSite, heightOf, sizeOf } from "./templates";

const TURN = Math.PI / 180;
const ROOF_EDGE_M = 0.7;
const GATE_NAME_REACH_M = 30;
/** How much of the foot of a gateway, a lookout or a cave's rock stays whole where the rest becomes a veil before the eye. */
const KEEP_M = 0.3;

const SIGHT = new Ray();
const BUILDING = new Box3();
const HIT = new Vector3();

/** How far the lamps and windows of a building light the ground, in metres. */
const LAMPS: Record<string, number> = {
  LANTERN: 6.5,
  OBSERVATORY_LENS: 5,
  LANTERN_NEST: 5,
  CABIN: 7,
  COMMUNITY_HALL: 9,
  GUILD_CHAPTERHOUSE: 10,
  CHART_HOUSE: 6.5,
  MARKET_STORE: 6,
  WORKSHOP: 7,
  BLACKSMITH: 7.5,
  FOUNDRY: 7.5,
  BOATHOUSE: 7,
  STUDIO_HALL: 8,
  GREENHOUSE: 6,
  SKYFLOWER: 3,
  HEART_WORK: 5,
  WAYGATE_PORTAL: 6,
};

/** All that has been built. Buildings that look the same are drawn together. */
export class Structures {
  readonly #examples = new Map<string, FrameStructure>();
  readonly #shapes = new ShapeStore((key) => {
    const structure = this.#examples.get(key);
    if (!structure) return null;
    return structure.complete ? buildingShape(structure) : buildingSite(structure);
  });
  readonly #paint = paint({ givesWay: true, byLamps: true });
  readonly #instances = new Instances(this.#paint, this.#shapes.get);
  readonly #wholePaint = paint({ byLamps: true, inShade: false });
  readonly #wholeInstances = new Instances(this.#wholePaint, this.#shapes.get);
  readonly #roofs = new Roofs(this.#shapes.get);
  #structures: readonly FrameStructure[] = [];
  #decks: readonly Deck[] = [];
  #standing: readonly Standing[] = [];
  /** What has no roof to be lifted, and could be in the way of the eye. */
  bulks: readonly Bulk[] = [];

  constructor() {
    this.group.add(this.#roofs.group, this.#wholeInstances.group);
  }

  get group() {
    return this.#instances.group;
  }

  /** Those whose roofs are lifted off the player's head, by their ids; another set whenever it changes. */
  get lifted(): ReadonlySet<string> {
    return this.#roofs.lifted;
  }

  get all(): readonly FrameStructure[] {
    return this.#structures;
  }

  /** Every building with its mesh, where it stands. */
  drawn(): (Drawn & { structure: FrameStructure })[] {
    return drawn(
      this.#standing.map((standing, index) => ({ ...standing, structure: this.#structures[index]! })),
      this.#shapes,
    );
  }

  update(structures: readonly FrameStructure[], heightAt: (x: number, z: number) => number): void {
    this.#structures = structures;
    this.#standing = structures.map((structure) => {
      const { id, x, z, rotation } = structure;
      const shape = lookKey(structure);
      this.#examples.set(shape, structure);
      const [width, depth] = sizeOf(structure.templateId);
      const [halfX, halfZ] = rotation % 180 === 0 ? [width / 2, depth / 2] : [depth / 2, width / 2];
      const heightM = hasRoof(structure) || isCave(structure) ? heightOf(structure) : 0;
      return {
        id,
        shape,
        x,
        y: footOf(structure, heightAt),
        z,
        turn: -rotation * TURN,
        halfX,
        halfZ,
        heightM,
      };
    });
    this.#decks = structures.flatMap((structure, index) => deckOf(structure, this.#standing[index]!.y) ?? []);
    this.#roofs.update(this.#standing.filter((_, index) => hasRoof(structures[index]!)));
    this.bulks = this.drawn().flatMap((building) =>
      hasRoof(building.structure) || staysWhole(building.structure) ? [] : bulkOf(building, KEEP_M, true),
    );
    this.#place();
  }

  /** No roof may hide the person, or all that is around them. */
  clearSight(camera: PerspectiveCamera | null, person: Spot, seconds: number): void {
    if (this.#roofs.follow(camera, person, seconds)) this.#place();
  }

  find(id: string | undefined): Standing | undefined {
    return this.#standing.find((building) => building.id === id);
  }

  #place(): void {
    const isWhole = (_: Standing, index: number) => staysWhole(this.#structures[index]!);
    this.#instances.place(
      this.#standing.filter(
        (building, index) => !isWhole(building, index) && !this.#roofs.draws(building.id),
      ),
    );
    this.#wholeInstances.place(this.#standing.filter(isWhole));
  }

  /** Gates and what is there for everybody tell their names to whoever comes near. */
  nameAll(labels: Labels, eye: Vector3, heightAt: (x: number, z: number) => number): void {
    for (const { name = "", waygateName = "", waygateRegion, x, z } of this.#structures) {
      const awayM = Math.hypot(x - eye.x, z - eye.z);
      if (awayM <= BUILDING_NAME.withinM)
        labels.hangPlace(name, x, heightAt(x, z) + BUILDING_NAME.upM, z, eye);
      if (!waygateName || awayM > GATE_NAME_REACH_M) continue;
      const region = REGIONS.find(({ id }) => id === waygateRegion)?.name;
      const text = region ? `${waygateName}\n${region}` : waygateName;
      labels.hang(text, x, heightAt(x, z) + 4.1, z, eye, true);
    }
  }

  /** Whether a building stands on the line from the eye to a spot. */
  isBetween(eye: Vector3, spot: Spot): boolean {
    return isBetween(this.#standing, eye, spot);
  }

  /** All positions have changed, and the ground may have too. */
  shift(dx: number, dz: number, heightAt: (x: number, z: number) => number): void {
    this.update(moved(this.#structures, dx, dz), heightAt);
  }

  /** Whether somebody has built on a spot, or too near for what needs room around it. */
  covers = (x: number, z: number, roomM = 0): boolean =>
    this.#structures.some((structure) => clears(structure, x, z, roomM));

  /** The height of the ground, or of the planks that lie on it. */
  floorAt = (x: number, z: number, ground: number): number => onDecks(this.#decks, x, z, ground);

  /** The height of the roof over a spot, or of the ground in the open. */
  topAt(x: number, z: number, heightAt: (x: number, z: number) => number): number {
    const over = this.#structures.filter((structure) => clears(structure, x, z, ROOF_EDGE_M));
    return Math.max(
      heightAt(x, z),
      ...over.map((building) => footOf(building, heightAt) + heightOf(building)),
    );
  }

  casters(): Caster[] {
    return this.#structures.flatMap((structure) => {
      const { templateId, x, z, complete, tier } = structure;
      const [width, depth] = sizeOf(templateId);
      const height = heightOf(structure);
      const isFlat = height < 0.5 || templateId === "SEA_CAVE";
      if (isFlat) return [];
      const radius = (width + depth) / 4.6;
      const lampM = complete ? (LAMPS[templateId] ?? 0) * (0.8 + 0.2 * tier) : 0;
      return [{ x, z, radius, lampM, ...(height > 2 && { yard: 0.7 }) }];
    });
  }

  dispose(): void {
    this.#instances.dispose();
    this.#wholeInstances.dispose();
    this.#roofs.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
    this.#wholePaint.dispose();
  }
}

function isBetween(buildings: readonly Standing[], eye: Vector3, spot: Spot): boolean {
  SIGHT.origin.copy(eye);
  SIGHT.direction.copy(spot).sub(eye);
  const distance = SIGHT.direction.length();
  SIGHT.direction.normalize();
  return buildings.some(({ x, y, z, halfX, halfZ, heightM }) => {
    if (heightM === 0) return false;
    BUILDING.min.set(x - halfX, y, z - halfZ);
    BUILDING.max.set(x + halfX, y + heightM, z + halfZ);
    const hit = SIGHT.intersectBox(BUILDING, HIT);
    return hit !== null && hit.distanceTo(eye) < distance;
  });
}

/** What one sees of a round: the same for everybody who looks, whoever plays it. */
const roundKey = ({ cues, rung, aims, light, lamps, complete }: FramePavilion): string =>
  JSON.stringify([cues, rung, aims, light, lamps, complete]);

/** Everything that changes the shape, and nothing else: two structures with the same text share one mesh. */
export function lookKey(structure: FrameStructure): string {
  const { templateId, complete, stage } = structure;
  if (!complete) return `${templateId} site ${stage}`;
  const { pavilion, cultivation } = structure;
  const house = templateId === "CABIN" && houseLook(structure);
  const details = [
    house && `${house.style}/${house.finish}`,
    house && structure.contribution && `heart ${structure.contribution}`,
    structure.tier > 1 && `tier ${structure.tier}`,
    structure.upperStoreys && `up ${structure.upperStoreys}`,
    structure.basementDepth && `down ${structure.basementDepth}`,
    structure.regionalFitting,
    structure.publicCraft && "public",
    structure.machines?.join("+"),
    structure.cropId && `${structure.cropId}/${structure.cropStage}`,
    structure.watered && "wet",
    structure.cloche && "cloche",
    structure.hasUnread && "unread",
    structure.lookoutPlanted && `planted ${structure.lookoutPlanted}`,
    cultivation !== undefined && JSON.stringify(cultivation),
    templateId === "GUILD_CHAPTERHOUSE" && structure.guildPalette,
    templateId === "WAYGATE_PORTAL" && gateKey(structure),
    templateId === "HEART_WORK" && `${structure.contribution}/${structure.contributionBranch}`,
    templateId === "CULTIVATED_FLOWER" && !cultivation && wildKind(structure.id),
    structure.wayboardFittings && JSON.stringify(structure.wayboardFittings),
    pavilion && `fitted ${roundKey(pavilion)}`,
  ];
  return [templateId, ...details.filter(Boolean)].join(" ");
}

const gateKey = ({ waygateArchetype, waygateDiscovered, waygateRegion, waygateSeed }: FrameStructure) =>
  [waygateArchetype, waygateDiscovered, waygateRegion, waygateSeed].join("/");
