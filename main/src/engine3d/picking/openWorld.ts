import type { TargetRecord, WorldRenderState } from "../renderState";
import { COASTAL_SKIFF } from "../sceneFrame/build";
import { rayBoxDistance, toLocalXZ } from "../windowCoords";
import { at, type PickContext, type PickResult, spotAbove, type WorldPoint, worldPointOf } from "./context";
import { pickActorFromRay, pickDenCreature, pickWildlife } from "./creatures";
import { heightUnder, pickInFront, resolveGeometryTarget } from "./eyeLevel";
import { pickHomePortal } from "./landmarks";
import { pickProjectedTarget, pointOnRay } from "./projection";
import { groundHit, planeDistance } from "./rays";
import type { Pointer } from "./rooms";

/** Whom somebody meets who is friendly from the start. */
const STARTER_DRAGON_NPC = "tideglow-driftline";

/** What lies under a pointer outdoors, seen from above: first what stands out, then what lies near the ground point. */
export function pickOutdoors(
  context: PickContext,
  pointer: Pointer,
  managing: boolean,
): PickResult | undefined {
  const { clientX, clientY, ray, reach } = pointer;
  const groundDistance = groundHit(ray, reach, (x, z) => heightUnder(context, x, z));
  const portal = managing ? undefined : pickHomePortal(context, ray, groundDistance, clientX, clientY);
  if (portal) return { ...at(portal), worldTarget: portal.id };
  const standing = resolveGeometryTarget(context, ray, reach, groundDistance, managing);
  if (standing) return standing;

  const distance = groundDistance ?? planeDistance(ray, context.groundY, reach);
  // A mast and the name above it stand against the sky.
  if (distance === undefined) return pickMarkedTarget(context, pointer);
  const ground = worldPointOf(context, pointOnRay(ray, distance));
  return (
    pickCreature(context, pointer, distance, ground) ??
    pickWildlife(context, clientX, clientY) ??
    pickMarkedTarget(context, pointer) ??
    pickPlayer(context, pointer, groundDistance, ground) ??
    pickThing(context, pointer, distance, ground, managing)
  );
}

/** Those that the page knows: the den's, roaming ones with their tracks, and the dragon of the start. */
function pickCreature(
  context: PickContext,
  pointer: Pointer,
  distance: number,
  ground: WorldPoint,
): PickResult | undefined {
  const { state } = context;
  const den = pickDenCreature(context, pointer.clientX, pointer.clientY);
  if (den) return { ...at(den.creature), hostileId: den.creature.id };
  const { npcs = [], npcSpoor = [], dragon } = state;

  const npc =
    projected(context, pointer, npcs, ({ altitudeM }) => Math.max(0, altitudeM) + 1.85) ??
    firstWithin(npcs, ground, 64) ??
    npcs.find((each) => meetsDragon(context, pointer, distance, each, each.altitudeM));
  if (npc) {
    const dragonId = npc.id === STARTER_DRAGON_NPC ? npc.id : undefined;
    return { ...at(npc), npcId: npc.id, dragonId };
  }
  const spoor = projected(context, pointer, npcSpoor, () => 0.4) ?? firstWithin(npcSpoor, ground, 40);
  if (spoor) return { ...at(spoor), spoorId: spoor.id };
  const dragons = dragon ? [dragon] : [];
  const starter =
    projected(context, pointer, dragons, () => 1.85) ??
    firstWithin(dragons, ground, 56) ??
    dragons.find((each) => meetsDragon(context, pointer, distance, each));
  return starter && { ...at(starter), dragonId: starter.id };
}

/** In metres, from the tail to the head and from the feet to the name above it. */
const DRAGON_HALF_LENGTH = 2.2;
const DRAGON_HEIGHT = 3.8;

/** Seen at a slant, the ground behind a dragon's back lies far from its feet. */
function meetsDragon(
  context: PickContext,
  { ray }: Pointer,
  distance: number,
  dragon: WorldPoint,
  altitudeM = 0,
): boolean {
  const { x, y, z } = spotAbove(context, dragon, Math.max(0, altitudeM));
  const half = DRAGON_HALF_LENGTH;
  const bounds = [x - half, y, z - half, x + half, y + DRAGON_HEIGHT, z + half] as const;
  return rayBoxDistance(ray, bounds, distance) !== null;
}

function pickMarkedTarget(context: PickContext, pointer: Pointer): PickResult | undefined {
  const { state, skiffBerth, pose, rectangle, origin } = context;
  const { worldTargets = [], pavilionTargets = [] } = state;
  const targets: TargetRecord[] = [...worldTargets.filter(({ portal }) => !portal), ...pavilionTargets];
  const target = pickProjectedTarget(targets, pointer.clientX, pointer.clientY, pose, rectangle, (item) =>
    item.id === COASTAL_SKIFF && skiffBerth
      ? { ...toLocalXZ(skiffBerth, origin), ...skiffName(skiffBerth.waterline) }
      : spotAbove(context, item, 0.7),
  );
  return target && { ...at(target), worldTarget: target.id };
}

/** The name over the mast, in metres: at the edge of the screen it moves in. The boat itself is among what stands out. */
function skiffName(waterline: number) {
  return { y: waterline + 3.8, topY: waterline + 4.7, halfWidthM: 3.5 };
}

/** Somebody's body may hide the ground behind it by so much, in metres. */
const BODY_DEPTH = 2;

function pickPlayer(
  context: PickContext,
  { ray, reach }: Pointer,
  groundDistance: number | undefined,
  ground: WorldPoint,
): PickResult | undefined {
  const furthest = groundDistance === undefined ? reach : groundDistance + BODY_DEPTH;
  const actor = pickActorFromRay(context, ray, furthest, ground);
  return actor && { ...at(ground), actorId: actor.id };
}

/** Buildings, resources, finds and farm animals, or bare ground. */
function pickThing(
  context: PickContext,
  pointer: Pointer,
  distance: number,
  ground: WorldPoint,
  managing: boolean,
): PickResult {
  // Whoever taps a trunk or a crown means the tree, and not what grows on the ground behind it.
  const front = pickInFront(context, pointer.ray, ground, distance);
  if (front) return throughReeds(context, pointer, front) ?? front;
  const near = nearestThing(context.state, ground, managing);
  if (near?.structureId) return { ...at(ground), ...near };
  const node = projected(context, pointer, context.state.nodes, () => 0.5);
  if (node) return { ...at(ground), nodeId: node.id };
  const loot = projected(context, pointer, context.state.loot, () => 0.2);
  if (loot) return { ...at(ground), lootId: loot.id };
  return { ...at(ground), ...near };
}

/** Reeds hide nothing: of what stands behind them and themselves, a tap means what it is nearer to. */
function throughReeds(context: PickContext, pointer: Pointer, front: PickResult): PickResult | undefined {
  const { nodes } = context.state;
  if (nodes.find(({ id }) => id === front.nodeId)?.resource !== "CoastalFiber") return undefined;
  const node = projected(context, pointer, nodes, () => 0.5);
  return node && { ...at(node), nodeId: node.id };
}

type NearThing = Pick<PickResult, "structureId" | "nodeId" | "lootId" | "critterId">;

/** Whoever uses a building may miss it by a little. Whoever manages it holds it: on the grass beside it one walks. */
function nearestThing(state: WorldRenderState, ground: WorldPoint, managing: boolean): NearThing | undefined {
  const { nodes, loot, critters = [] } = state;
  const structures = managing ? [] : state.structures;
  let best = Number.POSITIVE_INFINITY;
  let found: NearThing | undefined;
  const consider = (item: WorldPoint, reach: number, thing: NearThing) => {
    const distance = Math.hypot(item.x - ground.x, item.y - ground.y);
    if (distance > reach || distance >= best) return;
    best = distance;
    found = thing;
  };
  for (const structure of structures) {
    const { id, templateId, publicCraft, complete } = structure;
    // One works at the machines of a public workshop, not at the building.
    if (publicCraft && complete && templateId !== "MAILBOX") continue;
    consider(structure, structureReach(templateId), { structureId: id });
  }
  for (const node of nodes) consider(node, 34, { nodeId: node.id });
  for (const item of loot) consider(item, 28, { lootId: item.id });
  for (const critter of critters) consider(critter, 30, { critterId: critter.id });
  return found;
}

/** World units around a building's middle. */
function structureReach(templateId: string): number {
  switch (templateId) {
    case "CABIN":
    case "WORKSHOP":
    case "SAWMILL":
    case "BLACKSMITH":
    case "STUDIO_HALL":
    case "FOUNDRY":
    case "BOATHOUSE":
      return 96;
    case "FARM_PLOT":
    case "FARM_BARN":
    case "FARM_SILO":
    case "MARKET_STORE":
    case "WAYGATE_PORTAL":
      return 76;
    default:
      return 56;
  }
}

function projected<Item extends WorldPoint>(
  context: PickContext,
  { clientX, clientY }: Pointer,
  items: readonly Item[],
  heightOf: (item: Item) => number,
): Item | undefined {
  return pickProjectedTarget(items, clientX, clientY, context.pose, context.rectangle, (item) =>
    spotAbove(context, item, heightOf(item)),
  );
}

function firstWithin<Item extends WorldPoint>(
  items: readonly Item[],
  { x, y }: WorldPoint,
  reach: number,
): Item | undefined {
  return items.find((item) => Math.hypot(item.x - x, item.y - y) <= reach);
}
