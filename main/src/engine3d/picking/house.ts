import { ROOM_LAYOUT } from "@brindova/content/cabin";
import { DOORSTEP, FIRST_APPARATUS, NAME_BEFORE_M, nextApparatus } from "@brindova/content/interiors";
import type { ActorRenderRecord, TargetRecord, WorldRenderState } from "../renderState";
import { HOUSE_FLOOR_M, toHouseMetres } from "../sceneFrame/spaces";
import { clamp } from "../sceneView";
import { type Bounds, type PickRay, rayBoxDistance } from "../windowCoords";
import { houseHead } from "./anchors";
import type { IdlePiece, PickContext, PickResult, Pointer } from "./context";
import { othersOf } from "./creatures";
import { type Name, nameAt } from "./names";
import { type PickedSpot, pickProjectedTarget, pointOnRay } from "./projection";
import { distanceToLevel } from "./rays";

/** Units of a floor: the ground floor is one room, the floors above are built of many. */
const GROUND_FLOOR = { width: 256, height: 192 };
const UPPER_FLOOR = { width: 1280, height: 960 };

export function pickInHouse(
  context: PickContext,
  { clientX, clientY, ray, reach }: Pointer,
): PickResult | undefined {
  const { state, pose, rectangle } = context;
  const distance = distanceToLevel(ray, HOUSE_FLOOR_M, reach);
  if (distance === undefined) return undefined;
  const { x, z } = pointOnRay(ray, distance);
  const floor = state.interiorFloor ? UPPER_FLOOR : GROUND_FLOOR;
  const wx = clamp((x / 10 + 0.5) * GROUND_FLOOR.width, 0, floor.width);
  const wy = clamp((z / 9 + 0.5) * GROUND_FLOOR.height, 0, floor.height);
  const { interiorTargets = [], interiorCompass, interiorFloor } = state;
  const things = interiorCompass && !interiorFloor ? [...interiorTargets, ...AT_WORK] : interiorTargets;
  const next = nextApparatus(interiorTargets);
  const thing = pickProjectedTarget(
    things,
    clientX,
    clientY,
    pose,
    rectangle,
    ({ id, x: east, y: south }) => {
      const spot = { ...toHouseMetres(east, south), y: HOUSE_FLOOR_M + 0.7 };
      if (id === "cabin-starter-board") return { ...spot, halfWidthM: PLAN_HALF_WIDTH_M };
      return { ...spot, topY: HOUSE_FLOOR_M + (id === next?.id ? ARROW_TOP_M : THING_HEIGHT_M) };
    },
  );
  const atWork = AT_WORK.find((one) => one === thing);
  if (atWork) return { wx, wy, isScenery: true, idlePiece: atWork.id };
  const meant = thing?.id ?? nameAt(namesOnFloor(interiorTargets), context, clientX, clientY);
  if (meant) return { wx, wy, interiorTarget: meant };
  const others = othersOf(context);
  const bodies = others.flatMap((actor) => bodiesOf(actor, state.actors));
  const person =
    pickProjectedTarget(bodies, clientX, clientY, pose, rectangle, ({ spot }) => spot)?.id ??
    nameAt(namesOver(others), context, clientX, clientY);
  if (person) return { wx, wy, actorId: person };
  const idle = idleFurniture(state).find((piece) => rayBoxDistance(ray, IDLE_BODIES[piece], reach) !== null);
  if (idle) return { wx, wy, isScenery: true, idlePiece: idle };
  if (isBehindWall(state, x, z)) {
    const piece = furnitureBefore(ray, reach);
    if (piece) return { wx, wy, cabinTarget: piece };
    const isWindow = WINDOWS.some((bounds) => rayBoxDistance(ray, bounds, reach) !== null);
    return { wx, wy, ...(isWindow ? { isScenery: true, idlePiece: "window" } : { isOutside: true }) };
  }
  if (next && isInRing(next, x, z) && !furnitureBefore(ray, distance))
    return { wx, wy, interiorTarget: next.id };
  const isOutside = !state.interiorFloor && z > ROOM_FRONT_M && !isOnDoorstep(x, z);
  return isOutside ? { wx, wy, isOutside: true } : { wx, wy, ...furnitureAt(state, x, z) };
}

/** Around its foot. Beside the bed and the cabinet this would mean them. */
function isInRing({ x, y }: TargetRecord, atX: number, atZ: number): boolean {
  const foot = toHouseMetres(x, y);
  return Math.hypot(atX - foot.x, atZ - foot.z) <= RING_M;
}

function furnitureBefore(ray: PickRay, reach: number): NonNullable<PickResult["cabinTarget"]> | undefined {
  return FURNITURE_BODIES.find(([, bounds]) => rayBoxDistance(ray, bounds, reach) !== null)?.[0];
}

/** Whoever points at a wall or a window of a house points past its floor. */
function isBehindWall({ interiorFloor, interiorKind = "CABIN" }: WorldRenderState, x: number, z: number) {
  const isPast = Math.abs(x) > ROOM_SIDE_M || z < -ROOM_FRONT_M;
  return !interiorFloor && interiorKind === "CABIN" && isPast && z <= ROOM_FRONT_M;
}

/** What stands on a ground floor with nothing to do at it. */
function idleFurniture({
  interiorFloor,
  interiorKind = "CABIN",
  interiorStairs = [],
}: WorldRenderState): readonly (keyof typeof IDLE_BODIES)[] {
  if (interiorFloor) return [];
  if (interiorKind === "GUILD_CHAPTERHOUSE") return ["hearth"];
  if (interiorKind !== "CABIN") return [];
  // Stairs up take the place of the side table.
  const leadsUp = interiorStairs.some((stair) => stair.x === ROOM_LAYOUT.groundStairLanding.x);
  return leadsUp ? ["hearth"] : ["hearth", "sideTable"];
}

/** The fire at the back wall, and the round table without chairs, in metres. */
const IDLE_BODIES = {
  hearth: [-0.8, HOUSE_FLOOR_M, -4.5, 1.4, HOUSE_FLOOR_M + 3.3, -3.6],
  sideTable: [-0.3, HOUSE_FLOOR_M, -1, 1, HOUSE_FLOOR_M + 0.8, 0.3],
} satisfies Partial<Record<IdlePiece, Bounds>>;

/** Two in each wall but that with the door, in metres. */
const WINDOWS: readonly Bounds[] = [
  ...[-3.2, 3.2].map(
    (x) => [x - 0.6, HOUSE_FLOOR_M + 1.2, -4.6, x + 0.6, HOUSE_FLOOR_M + 2.4, -4.4] as const,
  ),
  ...[-1.8, 1.6].map(
    (z) => [-5.1, HOUSE_FLOOR_M + 1.2, z - 0.6, -4.9, HOUSE_FLOOR_M + 2.4, z + 0.6] as const,
  ),
  ...[-1.6, 1.8].map((z) => [4.9, HOUSE_FLOOR_M + 1.2, z - 0.6, 5.1, HOUSE_FLOOR_M + 2.4, z + 0.6] as const),
];

/** From the feet to the name over the head, in metres. */
const PERSON_M = { standing: 2.1, sitting: 1.6, lying: 0.8 };
const NAME_UP_M = 1.98;
/** Whoever sits down first takes the first chair. */
const CHAIRS_X = [2.6, 3.75];

/** Where somebody may be drawn in a house: of two who sit, nobody knows here who has which chair. */
function bodiesOf(
  actor: ActorRenderRecord,
  actors: readonly ActorRenderRecord[],
): { id: string; spot: PickedSpot }[] {
  const { id, pose, resting } = actor;
  const foot = houseHead(actor, 0);
  const isLying = pose === "lie" || resting;
  const isSitting = pose === "sit" && !isLying;
  const topY = foot.y + (isLying ? PERSON_M.lying : isSitting ? PERSON_M.sitting : PERSON_M.standing);
  const sitters = actors.filter((one) => one.pose === "sit").length;
  const places = isSitting ? CHAIRS_X.slice(0, sitters) : [foot.x];
  return places.map((x) => ({ id, spot: { ...foot, x, topY } }));
}

/** Only of those who stand: whose chair is whose nobody knows here. */
function namesOver(people: readonly ActorRenderRecord[]): Name<string>[] {
  return people
    .filter(({ pose, resting }) => pose !== "sit" && pose !== "lie" && !resting)
    .map((person) => ({
      text: person.displayName ?? "",
      spot: houseHead(person, NAME_UP_M),
      withinM: Number.POSITIVE_INFINITY,
      meaning: person.id,
    }));
}

function namesOnFloor(things: readonly TargetRecord[]): Name<string>[] {
  return things.map(({ id, label = "", x, y }) => {
    const { x: east, z: south } = toHouseMetres(x, y);
    const spot = { x: east, y: HOUSE_FLOOR_M, z: south + NAME_BEFORE_M };
    return { text: label, spot, withinM: Number.POSITIVE_INFINITY, isStrong: true, meaning: id };
  });
}

/** What a newcomer has brought to work. Nothing is left to do there. */
const AT_WORK: readonly (TargetRecord & { id: IdlePiece })[] = [
  { id: "compass", ...FIRST_APPARATUS.pedestal },
  { id: "relay", ...FIRST_APPARATUS.relay },
];
/** Seen from above, the top of what one works at stands before the furniture behind it. */
const THING_HEIGHT_M = 1.2;
/** An arrow floats over what a newcomer works at next. */
const ARROW_TOP_M = 2.1;
/** Of the ring that the renderer draws around what comes next. */
const RING_M = 1;
/** Of the desk with the plan of the floors. */
const PLAN_HALF_WIDTH_M = 0.6;
/** The edge of the ground floor over which one looks in. */
const ROOM_FRONT_M = 4.5;
const ROOM_SIDE_M = 5;

/** What stands in a house before its walls. */
// biome-ignore format: a piece a line
const FURNITURE_BODIES: readonly (readonly [NonNullable<PickResult["cabinTarget"]>, Bounds])[] = [
  ["cabinet", [-4.4, HOUSE_FLOOR_M, 0.8,  -3.1, HOUSE_FLOOR_M + 2.4,  3]],
  ["bed",     [-4.3, HOUSE_FLOOR_M, -3.8, -2,   HOUSE_FLOOR_M + 1.25, -0.8]],
  ["table",   [2,    HOUSE_FLOOR_M, -3.4, 4.3,  HOUSE_FLOOR_M + 1.1,  -2]],
];

function isOnDoorstep(x: number, z: number): boolean {
  return z > DOORSTEP.from && z <= DOORSTEP.to && Math.abs(x) < DOORSTEP.halfWidth;
}

type Furniture = Pick<PickResult, "cabinTarget" | "machineId">;

/** The fixed furniture, by metres from the middle of the room. */
function furnitureAt(
  { interiorFloor = 0, interiorKind = "CABIN" }: WorldRenderState,
  x: number,
  z: number,
): Furniture {
  const isWithin = (reach: number, atX: number, atZ: number) => Math.hypot(x - atX, z - atZ) <= reach;
  if (interiorFloor === 0 && isOnDoorstep(x, z)) return { cabinTarget: "door" };
  const oneOf = (left: string, right: string): Furniture => {
    if (isWithin(2.3, -2.5, -1.6)) return { machineId: left };
    return isWithin(2.3, 2.5, -1.6) ? { machineId: right } : {};
  };
  switch (interiorKind) {
    case "WORKSHOP":
      return oneOf("MACHINE_WORKBENCH", "MACHINE_LOOM");
    case "BLACKSMITH":
      return oneOf("MACHINE_FORGE", "MACHINE_OPTICS");
    case "STUDIO_HALL":
      return isWithin(2.5, 0, -1.5) ? { machineId: "MACHINE_DRAFTING" } : {};
    case "CABIN":
      break;
    default:
      return {};
  }
  if (interiorFloor !== 0) return {};
  const isOnBed = x > -6 && x < -1.2 && z > -6 && z < -0.8;
  if (isOnBed || isWithin(2.4, -3.6, -3.5)) return { cabinTarget: "bed" };
  if (isWithin(2.4, -4.2, 2)) return { cabinTarget: "cabinet" };
  return isWithin(2.6, 3.2, -2.5) || isWithin(1.8, 3.2, -0.55) ? { cabinTarget: "table" } : {};
}
