import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import type { LegacyResourceCounts } from "@brindova/content/items/types";
import { type PlacedTemplate, structureCentre } from "@brindova/content/machines";
import type { SpecializationId } from "@brindova/content/specializations";
import { type Point, pointDistance, TILE_SIZE } from "@brindova/content/world-geography/units";
import { isWalkable, structureCollisionBox } from "../game/collision";
import { turnedFootprint, type WorldStructure } from "../game/structures";
import type { Rect } from "../game/tiles";
import { grantGatheredMaterials, legacyResourceCounts, setLegacyResourceCounts } from "../inventory/counts";
import { effectiveBuildCost } from "../specializations";
import { carryCapacityOf, type Done, type Player, say } from "./player";

/** A building as it is paid for and worked on. */
export interface BuildingSite extends WorldStructure {
  paid: { Vurozore: number; Vudadorov: number };
  paidStone: number;
  required: LegacyResourceCounts;
  workMs: number;
  buildTimeMs: number;
  complete: boolean;
}

type Placement = Pick<WorldStructure, "id" | "x" | "y"> & {
  templateId: BuildingTemplateId;
  rotation: 0 | 90 | 180 | 270;
};

const RESOURCES = ["Vurozore", "Shorestone", "Vudadorov"] as const;

/** `discount` is the share that working together takes off the price. */
export function newSite<Place extends Placement>(
  place: Place,
  specialization: SpecializationId,
  discount = 0,
): Place & BuildingSite {
  return {
    ...place,
    version: 1,
    paid: { Vurozore: 0, Vudadorov: 0 },
    paidStone: 0,
    required: effectiveBuildCost(place.templateId, specialization, discount),
    workMs: 0,
    buildTimeMs: BUILDING_TEMPLATES[place.templateId].buildTimeMs,
    complete: false,
  };
}

/** What a site still lacks. */
export function missingMaterials(site: BuildingSite): LegacyResourceCounts {
  const { paidWood, paidStone, paidGlass, reqWood, reqStone, reqGlass } = resolveConstructionProgress(site);
  return {
    Vurozore: Math.max(0, reqWood - paidWood),
    Shorestone: Math.max(0, reqStone - paidStone),
    Vudadorov: Math.max(0, reqGlass - paidGlass),
  };
}

export interface Deposit extends Done {
  /** How many units were paid in. */
  paid: number;
  /** What the site's record becomes. */
  site: Pick<BuildingSite, "paid" | "paidStone">;
}

/** Pays what the player carries into a site, as far as it is needed. */
export function payIntoSite(player: Player, site: BuildingSite): Deposit {
  const carried = legacyResourceCounts(player.bag);
  const missing = missingMaterials(site);
  const [wood, stone, glass] = RESOURCES.map((resource) => Math.min(carried[resource], missing[resource]));
  const paidIn = {
    paid: { Vurozore: site.paid.Vurozore + wood, Vudadorov: site.paid.Vudadorov + glass },
    paidStone: site.paidStone + stone,
  };
  const paid = wood + stone + glass;
  if (paid === 0) return { paid, site: paidIn };
  const bag = setLegacyResourceCounts(player.bag, {
    Vurozore: carried.Vurozore - wood,
    Shorestone: carried.Shorestone - stone,
    Vudadorov: carried.Vudadorov - glass,
  });
  return { paid, site: paidIn, changes: { bag } };
}

export interface SiteWork extends Deposit {
  /** Whether there is work that is paid for. */
  starts: boolean;
}

/** Pays and goes to work. The texts speak of wood and stone, and of glass where some is needed. */
export function startWork(player: Player, site: BuildingSite): SiteWork {
  const deposit = payIntoSite(player, site);
  const progress = resolveConstructionProgress({ ...site, ...deposit.site });
  const { percent, fundedPercent, paidWood, reqWood, paidStone, reqStone, paidGlass, reqGlass } = progress;
  const label = siteLabel(site.templateId);
  const glass = reqGlass > 0 ? `, ${paidGlass}/${reqGlass} Glass` : "";
  const materials = `${paidWood}/${reqWood} Wood, ${paidStone}/${reqStone} Stone${glass}`;
  if (progress.remainingFundedWorkMs <= 0) {
    const text = `${label} at ${percent}% (${materials}) — gather more Wood & Stone to continue.`;
    return { ...deposit, starts: false, ...say(text, 3800) };
  }
  const text =
    deposit.paid > 0
      ? `Added carried materials (${materials}) · building ${label}...`
      : `Building ${label} (${percent}% -> ${fundedPercent}%)...`;
  return { ...deposit, starts: true, sound: "build-hammer", ...say(text, 3500) };
}

/** For whoever stakes from afar. */
export function stakedFromAfar(templateId: string): string {
  return `${siteLabel(templateId)} staked. Walk there and tap it to build.`;
}

/** Also for others whose gifts were in it. */
export const REFUNDED = "Dismantled site and refunded invested materials.";

/** What a dismantled building gives back: into the pack what fits, and the rest for the ground. */
export function refundSite(player: Player, site: BuildingSite): Done & { toGround: LegacyResourceCounts } {
  const invested = {
    Vurozore: site.paid.Vurozore,
    Shorestone: site.paidStone,
    Vudadorov: site.paid.Vudadorov,
  };
  const { toPack, toGround } = grantGatheredMaterials(player.bag, invested, carryCapacityOf(player));
  const carried = legacyResourceCounts(player.bag);
  const counts = Object.fromEntries(
    RESOURCES.map((resource) => [resource, carried[resource] + toPack[resource]]),
  );
  const dropped = RESOURCES.reduce((sum, resource) => sum + toGround[resource], 0);
  const text =
    dropped > 0
      ? `Dismantled site · packed what fit and dropped ${dropped} overflow materials on the ground.`
      : REFUNDED;
  return { changes: { bag: setLegacyResourceCounts(player.bag, counts) }, toGround, ...say(text, 3000) };
}

/** "House" for a house, and "Farm plot" for a FARM_PLOT. */
export function siteLabel(templateId: string): string {
  if (templateId === "CABIN") return "House";
  return templateId.charAt(0) + templateId.slice(1).toLowerCase().replace("_", " ");
}

/** The middle of the ground that a building covers, in world units. */
export const siteCenter: (site: PlacedTemplate) => Point = structureCentre;

/** How far from a building one stands clear of its drawn walls, in world units. */
const ELBOW_ROOM = 16;

/** Where somebody steps when a site is placed on them. Nothing when they can stay, or when no place is better. */
export function stepOffSite(
  position: Readonly<Point>,
  site: WorldStructure,
  structures: readonly WorldStructure[],
): Point | undefined {
  const { width, height } = turnedFootprint(site);
  const corner = { x: site.x * TILE_SIZE, y: site.y * TILE_SIZE };
  const [w, h] = [width * TILE_SIZE, height * TILE_SIZE];
  if (isWalkable(position, structures)) {
    const isSolid = structureCollisionBox(site) !== undefined;
    const clear = isSolid ? clearOfWalls({ ...corner, width: w, height: h }, position) : undefined;
    return clear && isWalkable(clear, structures) ? clear : undefined;
  }
  const besides = [ELBOW_ROOM, 0].flatMap((away) => [
    { x: corner.x + w / 2, y: corner.y + h + away },
    { x: corner.x + w / 2, y: corner.y - away },
    { x: corner.x - away, y: corner.y + h / 2 },
    { x: corner.x + w + away, y: corner.y + h / 2 },
  ]);
  const around = [48, 64, 88, 112, 144].flatMap((radius) =>
    Array.from({ length: 12 }, (_, index) => {
      const angle = (index * Math.PI) / 6;
      return {
        x: Math.round(position.x + Math.cos(angle) * radius),
        y: Math.round(position.y + Math.sin(angle) * radius),
      };
    }),
  );
  return [...besides, ...around].find((point) => isWalkable(point, structures));
}

/** Straight away from the walls, for whoever leans on them. One can walk up to a little way inside the footprint. */
function clearOfWalls({ x, y, width, height }: Rect, position: Readonly<Point>): Point | undefined {
  const within = (from: number, length: number, value: number) =>
    Math.max(from + ELBOW_ROOM, Math.min(from + length - ELBOW_ROOM, value));
  const inner = { x: within(x, width, position.x), y: within(y, height, position.y) };
  const distance = pointDistance(inner, position);
  if (distance === 0 || distance >= 2 * ELBOW_ROOM) return undefined;
  const share = (2 * ELBOW_ROOM) / distance;
  return { x: inner.x + (position.x - inner.x) * share, y: inner.y + (position.y - inner.y) * share };
}
