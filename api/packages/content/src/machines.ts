/*
 * Defines the crafting machines with the pavilions that house them, and works out where each
 * stands in the world. Lookups by building filter the one table, so the order of its rows is the
 * order of their results. A position is found in two steps: the centre of the building's turned
 * footprint, then the machine's offset turned by the same rotation and added to it. Both steps
 * expect a rotation of 0, 90, 180 or 270 degrees.
 */
import { BUILDING_TEMPLATES, type BuildingTemplateId, isBuildingTemplateId } from "./game/templates";
import { table } from "./table";
import { type Point, TILE_SIZE } from "./world-geography/units";

/** A crafting machine and the public pavilion that houses it. */
export interface MachineDefinition {
  /**
   * Must equal the row's key. The type allows any string here, so the compiler does not catch a
   * mismatch.
   */
  id: string;
  name: string;
  building: BuildingTemplateId;
  /**
   * A recipe may ask for more; the higher of the two levels counts.
   */
  minLevel: number;
  /** Its bay in the floor plan of the building. */
  x: number;
  /**
   * Belongs to the floor plan only. `machineWorldPosition` uses `localX` and `localY` instead, so
   * a machine that moves needs both pairs changed.
   */
  y: number;
  /** From the centre of the building at rotation 0, in world units. */
  localX: number;
  /**
   * Negative is north, as y grows to the south.
   */
  localY: number;
  /**
   * One machine per building has this set. With two, `primaryMachineOf` would return the earlier
   * row.
   */
  primary: boolean;
  cost: { Vurozore: number; Shorestone: number; Vudadorov: number };
  purpose: string;
}

/**
 * Infers the keys as literal names while checking each row, so that `MachineId` is a union of real
 * ids. A plain `Record<string, MachineDefinition>` would widen it to string.
 */
const machines = <Ids extends string>(rows: Record<Ids, MachineDefinition>) => table(rows);

// biome-ignore format: a machine a line
export const INTERIOR_MACHINES = machines({
  MACHINE_WORKBENCH: { id: "MACHINE_WORKBENCH", name: "Timber Workbench", building: "WORKSHOP", minLevel: 3, x: 64, y: 62, localX: -32, localY: -16, primary: true, cost: { Vurozore: 6, Shorestone: 4, Vudadorov: 0 }, purpose: "Craft stone tools, framing mallets, farming hoes, rations, and kelp fertilizer." },
  MACHINE_LOOM: { id: "MACHINE_LOOM", name: "Weaver’s Loom", building: "WORKSHOP", minLevel: 3, x: 192, y: 62, localX: 32, localY: -16, primary: false, cost: { Vurozore: 8, Shorestone: 2, Vudadorov: 1 }, purpose: "Weave expedition satchels and assemble harbor camp lanterns." },
  MACHINE_FORGE: { id: "MACHINE_FORGE", name: "Stone Smelter & Anvil", building: "BLACKSMITH", minLevel: 5, x: 64, y: 62, localX: -32, localY: -16, primary: true, cost: { Vurozore: 6, Shorestone: 14, Vudadorov: 0 }, purpose: "Forge Bog-Iron Axes, Copper Watering Cans, and Sea-Steel Harvest Scythes." },
  MACHINE_OPTICS: { id: "MACHINE_OPTICS", name: "Optics & Brass Bench", building: "BLACKSMITH", minLevel: 5, x: 192, y: 62, localX: 32, localY: -16, primary: false, cost: { Vurozore: 6, Shorestone: 8, Vudadorov: 4 }, purpose: "Grind and calibrate Brass Harbor Spyglasses and precision sea-glass optics." },
  MACHINE_SAW: { id: "MACHINE_SAW", name: "Timber Saw", building: "SAWMILL", minLevel: 5, x: 64, y: 62, localX: -32, localY: -16, primary: true, cost: { Vurozore: 10, Shorestone: 6, Vudadorov: 0 }, purpose: "Cut salt-seasoned Vurozore into planks for tool heads and pack frames." },
  MACHINE_LATHE: { id: "MACHINE_LATHE", name: "Woodturning Lathe", building: "SAWMILL", minLevel: 6, x: 192, y: 62, localX: 32, localY: -16, primary: false, cost: { Vurozore: 12, Shorestone: 8, Vudadorov: 0 }, purpose: "Turn seasoned planks into handles for Workshop tools." },
  MACHINE_KILN: { id: "MACHINE_KILN", name: "Glass Kiln", building: "FOUNDRY", minLevel: 9, x: 72, y: 62, localX: 0, localY: -16, primary: true, cost: { Vurozore: 8, Shorestone: 18, Vudadorov: 2 }, purpose: "Fire a kiln stone bed, temper sea-glass and shape refracting lenses." },
  MACHINE_HULL: { id: "MACHINE_HULL", name: "Hull Slip", building: "BOATHOUSE", minLevel: 8, x: 76, y: 62, localX: 0, localY: -16, primary: true, cost: { Vurozore: 16, Shorestone: 6, Vudadorov: 0 }, purpose: "Frame a Coastal Launch from Seasoned Planks and Turned Handles." },
  MACHINE_DRAFTING: { id: "MACHINE_DRAFTING", name: "Artisan Drafting Table", building: "STUDIO_HALL", minLevel: 7, x: 128, y: 64, localX: 0, localY: -16, primary: true, cost: { Vurozore: 10, Shorestone: 4, Vudadorov: 2 }, purpose: "Design bespoke Creator Blueprints and open the Visual Studio & Catalogue." },
});

export type MachineId = keyof typeof INTERIOR_MACHINES;

/**
 * `Object.keys` is typed as plain strings, hence the cast. It keeps the order of the rows, which
 * `machinesOfBuilding` passes on.
 */
export const MACHINE_IDS = Object.keys(INTERIOR_MACHINES) as MachineId[];

export function getMachine(id: string): MachineDefinition | undefined {
  // The wider type lets an arbitrary string be looked up. An unknown id gives undefined, and so
  // does an inherited name such as `toString`, so callers must handle that case.
  return (INTERIOR_MACHINES as Readonly<Record<string, MachineDefinition>>)[id];
}

/**
 * Gives an empty array for a building without machines and for an unknown template, so callers
 * need no check beforehand.
 */
export function machinesOfBuilding(templateId: string): MachineDefinition[] {
  return MACHINE_IDS.map((id) => INTERIOR_MACHINES[id]).filter(({ building }) => building === templateId);
}

export function primaryMachineOf(templateId: string): MachineDefinition | undefined {
  return machinesOfBuilding(templateId).find(({ primary }) => primary);
}

/** Whether a target is the first machine of its building, which tips and stories are about. */
export function isPrimaryMachine({ id }: { id: string }): boolean {
  // Takes what follows the last colon, so a prefixed target id works. Without a colon
  // `lastIndexOf` gives -1 and the slice starts at 0, keeping the whole id. An unknown machine
  // compares undefined with true and gives false.
  return getMachine(id.slice(id.lastIndexOf(":") + 1))?.primary === true;
}

/** Whether a building is one of the public crafting pavilions. */
export function hasMachines(templateId: string): boolean {
  return machinesOfBuilding(templateId).length > 0;
}

/** Where a placed building stands: its north-west tile and how it is turned. */
export interface PlacedTemplate {
  /**
   * A plain string, not a `BuildingTemplateId`, because `structureCentre` accepts unknown
   * templates as well.
   */
  templateId: string;
  x: number;
  y: number;
  rotation: number;
}

/** Turns an offset with a building; a quarter turn brings north to the east. */
export function rotateOffset(dx: number, dy: number, rotation: number): { dx: number; dy: number } {
  // The point north of the centre, (0, -16), becomes (16, 0), which is east. Writing `0 - dy`
  // instead of `-dy` keeps a zero offset from turning into -0, which strict comparisons tell apart
  // from 0. A rotation that none of these lines matches leaves the offset unturned.
  if (rotation === 90) return { dx: 0 - dy, dy: dx };
  if (rotation === 180) return { dx: 0 - dx, dy: 0 - dy };
  if (rotation === 270) return { dx: dy, dy: 0 - dx };
  return { dx, dy };
}

/** The centre of a building's footprint, in world units. */
export function structureCentre({ templateId, x, y, rotation }: PlacedTemplate): Point {
  // A template that is not known counts as a single tile, so the result is still a usable point:
  // at tile (0, 0) it is (16, 16).
  const { width, height } = isBuildingTemplateId(templateId)
    ? BUILDING_TEMPLATES[templateId].footprint
    : { width: 1, height: 1 };
  // A quarter turn swaps the sides while x and y remain the north-west tile. Without the swap, the
  // centre of a building that is not square would be off at 90 and 270.
  const [east, south] = rotation % 180 === 0 ? [width, height] : [height, width];
  return { x: x * TILE_SIZE + (east * TILE_SIZE) / 2, y: y * TILE_SIZE + (south * TILE_SIZE) / 2 };
}

/**
 * For the loom of a Workshop at tile (10, 20) turned by 90, the centre (384, 704) plus the turned
 * offset (16, 32) gives (400, 736). The function does not check that the machine belongs to that
 * building, so the caller must pass a matching pair.
 */
export function machineWorldPosition(structure: PlacedTemplate, machine: MachineDefinition): Point {
  const centre = structureCentre(structure);
  const { dx, dy } = rotateOffset(machine.localX, machine.localY, structure.rotation);
  return { x: centre.x + dx, y: centre.y + dy };
}
