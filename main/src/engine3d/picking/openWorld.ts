import { NIBBLER_HOLLOW, NIBBLER_STAKES } from "@brindova/content/tunnel-maze/nibbler-hollow";
import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import type { TargetRecord } from "../renderState";
import { COASTAL_SKIFF } from "../sceneFrame/build";
import { EYE_RAY_START, rayBoxDistance, toLocalXZ } from "../windowCoords";
import { findBeside, isAtEdge, seenBeside } from "./around";
import {
  at,
  meaningOfNpc,
  type PickContext,
  type PickResult,
  type Pointer,
  spotAbove,
  worldPointOf,
} from "./context";
import {
  BODY,
  pickActorFromRay,
  pickAnimal,
  pickDenCreature,
  pickWildlife,
  playerBeside,
  WILDLIFE_TOUCH_PX,
} from "./creatures";
import { type DrawnDragon, nearestDragon } from "./dragons";
import { heightUnder } from "./eyeLevel";
import { pickHomePortal } from "./landmarks";
import { pickName } from "./names";
import { pickProjectedTarget, pointOnRay, TOUCH_PX } from "./projection";
import { distanceToLevel, groundHit } from "./rays";
import { builtAt, firstSeen, lightAt, meaningOf, metresPerPixel, type Seen } from "./seen";

/** A pointer, and what is drawn there. */
interface Look extends Pointer {
  seen: Seen | undefined;
  /** What is sought, where its light shows. */
  light: Seen | undefined;
  /** How far one sees, in metres: up to that thing, to the ground or into the sky. */
  sight: number;
  /** The same, but down to where the ground may be drawn. */
  depth: number;
  /** Only where the pointer meets bare ground: there, what lies near it counts too. */
  ground: Point | undefined;
}

/** The first thing that one sees under a pointer outdoors. On bare ground, what lies near. */
export function pickOutdoors(context: PickContext, pointer: Pointer): PickResult | undefined {
  const look = lookAt(context, pointer);
  // A plan goes where one points, not to the middle of what is there.
  if (context.state.preview) {
    const { cameraWX, cameraWY } = context.state;
    return look.ground ? at(look.ground) : { wx: cameraWX, wy: cameraWY, isOutside: true };
  }
  const found = pickSeen(context, look);
  // One tap on the boat puts to sea: a bush on the shore before it is no part of it.
  const isBoat = found?.worldTarget === COASTAL_SKIFF && !pickName(context, pointer.clientX, pointer.clientY);
  return isBoat && isOnPlant(context, look, 0) ? { wx: found.wx, wy: found.wy, isScenery: true } : found;
}

function pickSeen(context: PickContext, look: Look): PickResult | undefined {
  const { clientX, clientY, ray, seen, light, sight, ground } = look;
  const portal = pickHomePortal(context, ray, sight, clientX, clientY);
  if (portal) return { ...at(portal), worldTarget: portal.id };
  const found =
    pickName(context, clientX, clientY) ??
    pickSign(context, look) ??
    pickCreature(context, look) ??
    (isUsed(look) ? undefined : pickMarkedTarget(context, look)) ??
    pickPlayer(context, look) ??
    pickBeast(context, look);
  if (found) return found;
  if (isOnDenSign(context, look)) return { ...at(NIBBLER_HOLLOW.safe), isDenSign: true };
  if (light) return meaningOf(context, ray, light);
  if (seen) {
    const meant = findBeside(context, look, seen) ?? seen;
    const found = throughReeds(context, look, meant) ?? meaningOf(context, ray, meant);
    return !found.isHeart && isHouse(context, found.structureId) && isAtEdge(context, look, meant)
      ? { ...found, isBeside: true, isEdge: true }
      : found;
  }
  return ground && pickNear(context, look, ground);
}

/** The board on its post, and the flags around the den, which are easy to miss. In metres. */
const DEN_SIGN = { halfWidth: 0.6, halfDepth: 0.15, height: 1.6 };
const DEN_STAKE = { halfWidth: 0.4, halfDepth: 0.4, height: 1.2 };

function isOnDenSign(context: PickContext, { ray, sight, light }: Look): boolean {
  if (!context.state.coastalEncounter || light) return false;
  const isOn = (place: Readonly<Point>, { halfWidth, halfDepth, height }: typeof DEN_SIGN) => {
    const { x, y, z } = spotAbove(context, place);
    const bounds = [x - halfWidth, y, z - halfDepth, x + halfWidth, y + height, z + halfDepth] as const;
    return rayBoxDistance(ray, bounds, sight) !== null;
  };
  return isOn(NIBBLER_HOLLOW.safe, DEN_SIGN) || NIBBLER_STAKES.some((stake) => isOn(stake, DEN_STAKE));
}

/** One goes in there, and should have meant it. */
const isHouse = ({ state }: PickContext, structureId: string | undefined): boolean =>
  state.structures.some(({ id, templateId }) => id === structureId && templateId === "CABIN");

/** By shores and on steps the ground is drawn so much lower than the page knows it. */
const GROUND_SLACK_M = 1.6;

function lookAt(context: PickContext, pointer: Pointer): Look {
  const { ray, reach } = pointer;
  const groundUnder = (x: number, z: number) => heightUnder(context, x, z);
  const groundDistance = groundHit(ray, reach, groundUnder);
  const below = groundHit(ray, reach, (x, z) => groundUnder(x, z) - GROUND_SLACK_M);
  const seen = firstSeen(context, ray, below ?? reach);
  const light = lightAt(context, ray, reach);
  const bare = (seen ?? light) ? undefined : (groundDistance ?? distanceToLevel(ray, context.groundY, reach));
  return {
    ...pointer,
    seen,
    light,
    sight: seen?.distance ?? groundDistance ?? reach,
    depth: seen?.distance ?? below ?? reach,
    ground: bare === undefined ? undefined : worldPointOf(context, pointOnRay(ray, bare)),
  };
}

/** Whoever points at a thing that can be used means it, and no place that is only marked near it. */
const isUsed = ({ seen, light }: Look): boolean =>
  light !== undefined || (seen !== undefined && seen.volume.kind !== "blocker");

/** Whoever points at a thing means no animal that only stands near it. */
const isThing = ({ seen, light }: Look): boolean => (seen ?? light) !== undefined;

/** Up to here somebody hides what is behind them, in metres: the ground behind a body lies far from its middle. */
const bodyReach = ({ sight, seen }: Look): number => sight + (seen ? 0 : 2);
/** Beside an animal, when there is a thing behind it. */
const EXACT_PX = 16;
const ANIMAL_MISS_PX = 12;

/** The great beast with its legs, in metres. */
const BEAST = { half: 4.5, height: 5.5 };

function pickBeast(context: PickContext, { ray, sight, light }: Look): PickResult | undefined {
  const { breaker } = context.state;
  if (!breaker || light) return undefined;
  const { x, y, z } = spotAbove(context, breaker.beast);
  const { half, height } = BEAST;
  const bounds = [x - half, y, z - half, x + half, y + height, z + half] as const;
  const distance = rayBoxDistance(ray, bounds, sight);
  // From within it one looks through.
  const isMet = distance !== null && distance > EYE_RAY_START;
  return isMet ? { ...at(breaker.beast), isBreaker: true } : undefined;
}

/** Those of the den, roaming ones with their tracks, the dragon of the start and the renderer's own. */
function pickCreature(context: PickContext, look: Look): PickResult | undefined {
  const { clientX, clientY } = look;
  const { npcs = [], npcSpoor = [], critters = [], dragon } = context.state;
  const { lateNpcs = [] } = context;
  const den = pickDenCreature(context, clientX, clientY);
  if (den && den.depth < bodyReach(look)) return { ...at(den.creature), hostileId: den.creature.id };

  const npc =
    pickDragon(context, look, npcs) ??
    lateNpcs.find((late) => pickDragon(context, look, [late]) !== undefined);
  if (npc) return meaningOfNpc(npc);
  // Where it roams as one of the others, that one is drawn.
  const isDrawn = dragon && !npcs.some(({ id }) => id === dragon.id);
  const starter = pickDragon(context, look, isDrawn ? [dragon] : []);
  if (starter) return { ...at(starter), dragonId: starter.id };
  const spoor = pickSpoor(context, look, npcSpoor);
  if (spoor) return { ...at(spoor), spoorId: spoor.id };
  const overBed = isBed(context, look) ? BED_M : 1;
  const missPx = context.byFinger && !isThing(look) ? TOUCH_PX : ANIMAL_MISS_PX;
  const raider = pickAnimal(context, critters, clientX, clientY, bodyReach(look) + overBed, missPx);
  if (raider) return { ...at(raider), critterId: raider.id };
  const touchPx = isThing(look) ? EXACT_PX : WILDLIFE_TOUCH_PX;
  return pickWildlife(context, clientX, clientY, touchPx, bodyReach(look));
}

/** Half the length of a track, in world units. */
const TRACK = 24;

function pickSpoor<Track extends Point>(
  context: PickContext,
  look: Look,
  tracks: readonly Track[],
): Track | undefined {
  const { ground } = look;
  if (!ground || tracks.length === 0) return undefined;
  const track = firstWithin(tracks, ground, TRACK) ?? projected(context, look, tracks, 0);
  return track && !isOnFind(context, look) ? track : undefined;
}

/** One sees over a bed to the animal behind it, so many metres further on. */
const BED_M = 6;

const isBed = ({ state }: PickContext, { seen }: Look): boolean =>
  state.structures.some(({ id, templateId }) => id === seen?.volume.id && templateId === "FARM_PLOT");

/** Beside a dragon as it is drawn: before a thing, and over bare ground. */
const DRAGON_MISS_PX = { thing: { byMouse: 3, byFinger: 8 }, ground: { byMouse: 12, byFinger: TOUCH_PX } };

/** One that is met. A find under the pointer goes before its tail, and one beside the pointer before the ground around both. */
function pickDragon<Dragon extends DrawnDragon>(
  context: PickContext,
  look: Look,
  dragons: readonly Dragon[],
): Dragon | undefined {
  if (dragons.length === 0) return undefined;
  const miss = isThing(look) ? DRAGON_MISS_PX.thing : DRAGON_MISS_PX.ground;
  const missPx = context.byFinger ? miss.byFinger : miss.byMouse;
  const met = nearestDragon(context, look.ray, dragons, { sight: look.sight, missPx });
  if (!met || met.isFirm) return met?.dragon;
  const { byMouse, byFinger } = DRAGON_MISS_PX.thing;
  const isAtIt = met.besidePx <= (context.byFinger ? byFinger : byMouse);
  return meetsFind(look) || (!isAtIt && isBesideFind(context, look)) ? undefined : met.dragon;
}

const isOnFind = (context: PickContext, look: Look): boolean =>
  meetsFind(look) || isBesideFind(context, look);

function meetsFind({ seen, light }: Look): boolean {
  const kind = (light ?? seen)?.volume.kind;
  return kind === "node" || kind === "loot";
}

/** Whether a find shows next to the pointer, or the ring around it under the pointer. */
function isBesideFind(context: PickContext, look: Look): boolean {
  const { seen, ground, sight } = look;
  if (seen) return findBeside(context, look, seen) !== undefined;
  if (!ground) return false;
  const beside = seenBeside(context, look, sight)?.volume.kind;
  return (
    beside === "node" || beside === "loot" || firstWithin(context.state.nodes, ground, RING) !== undefined
  );
}

/** A small sign hangs over a place where something can be done, in metres. */
const SIGN = { lowM: 1.55, topM: 2.05 };
const SIGN_MISS_PX = { byMouse: 6, byFinger: 12 };

/** Whoever points at a sign means it, whatever stands behind it. */
function pickSign(context: PickContext, look: Look): PickResult | undefined {
  const { state, pose, rectangle, byFinger } = context;
  const signs = (state.worldTargets ?? []).filter(({ id, portal }) => !portal && id !== COASTAL_SKIFF);
  const spotOf = (target: TargetRecord) => {
    const spot = spotAbove(context, target, SIGN.lowM);
    return { ...spot, topY: spot.y + SIGN.topM - SIGN.lowM };
  };
  const isShown = (target: TargetRecord) => {
    const { x, y, z } = spotOf(target);
    return Math.hypot(x - pose.px, y - pose.py, z - pose.pz) < look.sight;
  };
  const missPx = byFinger ? SIGN_MISS_PX.byFinger : SIGN_MISS_PX.byMouse;
  const sign = pickProjectedTarget(
    signs.filter(isShown),
    look.clientX,
    look.clientY,
    pose,
    rectangle,
    spotOf,
    missPx,
  );
  return sign && { ...at(sign), worldTarget: sign.id };
}

/** Things without a shape of their own: posts, and what is only planned. */
function pickMarkedTarget(context: PickContext, look: Look): PickResult | undefined {
  const { state, skiffBerth, pose, rectangle, origin } = context;
  const { worldTargets = [], pavilionTargets = [], structures } = state;
  const isPartOf = ({ id }: TargetRecord) => structures.some((structure) => id.includes(structure.id));
  const targets: TargetRecord[] = [
    ...worldTargets.filter(({ portal }) => !portal),
    ...pavilionTargets.filter((target) => !isPartOf(target)),
  ];
  const spotOf = (item: TargetRecord) => {
    if (item.id === COASTAL_SKIFF && skiffBerth)
      return { ...toLocalXZ(skiffBerth, origin), y: skiffBerth.waterline + 1.5 };
    const spot = spotAbove(context, item, 0.7);
    return { ...spot, topY: spot.y + SIGN.topM - 0.7 };
  };
  const target = pickProjectedTarget(targets, look.clientX, look.clientY, pose, rectangle, spotOf);
  return target && { ...at(target), worldTarget: target.id };
}

/** Beside somebody as they are drawn: before a thing, and over bare ground. */
const BODY_MISS_PX = { thing: { byMouse: 3, byFinger: 8 }, ground: { byMouse: 8, byFinger: 16 } };

function pickPlayer(context: PickContext, look: Look): PickResult | undefined {
  const miss = isThing(look) ? BODY_MISS_PX.thing : BODY_MISS_PX.ground;
  const missPx = context.byFinger ? miss.byFinger : miss.byMouse;
  const actor = pickActorFromRay(context, look.ray, bodyReach(look), { ...BODY, missPx });
  return actor && { ...at(look.ground ?? actor), actorId: actor.id };
}

/** From the ground under the pointer, in world units. */
const NEAR_GROUND = 64;

/** A golden ring lies around a find, so many world units from its middle: it means the find. */
const RING = 20;

/** Finds, farm animals, players and buildings around a point of the ground, or that ground. */
function pickNear(context: PickContext, look: Look, ground: Point): PickResult {
  const { state } = context;
  const place = at(ground);
  const built = builtAt(context, ground);
  if (built) return built;
  // What lies far behind that ground may be hidden. From afar, a finger on a thing meets ground far behind it.
  const { px, pz } = context.pose;
  const isBefore = (item: Point) => {
    const { x, z } = spotAbove(context, item);
    return context.byFinger === true && Math.hypot(x - px, z - pz) < look.sight;
  };
  const isThere = (item: Point) => planeDistance(item, ground) <= NEAR_GROUND || isBefore(item);
  const node =
    projected(context, look, state.nodes.filter(isThere), 0.5) ?? firstWithin(state.nodes, ground, RING);
  if (node) return { ...place, nodeId: node.id };
  const loot = projected(context, look, state.loot.filter(isThere), 0.2);
  if (loot) return { ...place, lootId: loot.id };
  if (!context.geometry) return { ...place, ...somethingAround(context, look, ground) };
  const beside = seenBeside(context, look, look.sight);
  if (beside) return { ...meaningOf(context, look.ray, beside), ...place, isBeside: true };
  return isOnPlant(context, look, PLANT_MISS_PX) ? { ...place, isScenery: true } : place;
}

/** How far beside a plant or a shell one still means it, in pixels. Further off a finger, too, means the grass around it. */
const PLANT_MISS_PX = 3;

function isOnPlant(context: PickContext, { ray, depth }: Look, missPx: number): boolean {
  const { plants, pose } = context;
  if (plants?.originSeq !== pose.originSeq) return false;
  const missPerM = missPx * metresPerPixel(context);
  return plants.bounds.some(([minX, minY, minZ, maxX, maxY, maxZ]) => {
    const missM = missPerM * Math.hypot(minX - pose.px, minY - pose.py, minZ - pose.pz);
    const around = [minX - missM, minY, minZ - missM, maxX + missM, maxY + missM, maxZ + missM] as const;
    return rayBoxDistance(ray, around, depth) !== null;
  });
}

/** As long as the renderer has not told what it draws, one only knows what is near. */
function somethingAround(context: PickContext, look: Look, ground: Point): Partial<PickResult> | undefined {
  const find = findAround(context, ground);
  if (find) return find;
  const player = pickActorFromRay(context, look.ray, bodyReach(look)) ?? playerBeside(context, ground);
  return player && { actorId: player.id };
}

/** The nearest of what lies, grows and grazes, within so many world units. */
function findAround({ state }: PickContext, ground: Point): Partial<PickResult> | undefined {
  const { nodes, loot, critters = [] } = state;
  const around = [
    ...nodes.map((node) => ({ away: planeDistance(ground, node), reach: 34, find: { nodeId: node.id } })),
    ...loot.map((item) => ({ away: planeDistance(ground, item), reach: 28, find: { lootId: item.id } })),
    ...critters.map((animal) => ({
      away: planeDistance(ground, animal),
      reach: 30,
      find: { critterId: animal.id },
    })),
  ];
  const [nearest] = around.filter(({ away, reach }) => away <= reach).sort((a, b) => a.away - b.away);
  return nearest?.find;
}

/** Reeds hide nothing: of what stands behind them and themselves, a tap means what it is nearer to. */
function throughReeds(context: PickContext, look: Look, { volume }: Seen): PickResult | undefined {
  const { nodes } = context.state;
  const isReeds = nodes.find(({ id }) => id === volume.id)?.resource === "CoastalFiber";
  const node = isReeds && projected(context, look, nodes, 0.5);
  return node ? { ...at(node), nodeId: node.id } : undefined;
}

function projected<Item extends Point>(
  context: PickContext,
  { clientX, clientY }: Pointer,
  items: readonly Item[],
  aboveM: number | ((item: Item) => number),
): Item | undefined {
  const heightOf = typeof aboveM === "number" ? () => aboveM : aboveM;
  return pickProjectedTarget(items, clientX, clientY, context.pose, context.rectangle, (item) =>
    spotAbove(context, item, heightOf(item)),
  );
}

function firstWithin<Item extends Point>(
  items: readonly Item[],
  point: Point,
  reach: number,
): Item | undefined {
  return items.find((item) => planeDistance(item, point) <= reach);
}
