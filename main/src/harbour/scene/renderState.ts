/*
 * Gathers one record per display frame from the scene's state, the latest snapshot and the
 * player's own view. Fields that depend only on the game state are built once per state object and
 * reused, while the camera, actors, dragon and portal ripple are worked out anew each time.
 * Portals and expeditions get the server's time, the ripple runs on the page's clock, and the
 * dragon's pose is taken at `wallMs`.
 */
import { STARTER_DRAGON, starterDragonHome } from "@brindova/content/dragons/starter-dragon";
import { STONE_APRON, STONE_ENTRY, TIDE_TERRACE } from "@brindova/content/expeditions/observatory-controls";
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { isUsable, usableOf } from "@brindova/content/usables";
import { type Point, pointDistance, TILE_SIZE } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { isClosedInMaze } from "@brindova/rules/labyrinth/things";
import type { DragonRenderRecord, WorldRenderState } from "../../engine3d/renderState";
import { toldHere } from "../../i18n/told";
import { previewFootprint } from "../../scene/buildings/placement";
import { DEFAULT_TARGET_REACH } from "../../scene/reach";
import { starterDragonAt } from "../../scene/starterDragon";
import { actorRecords, type OwnView } from "./actorRecords";
import { homeProjectPlanFor, structureRenderRecords } from "./buildings";
import { lootRecords, nodeRecords } from "./finds";
import { proposedPlace } from "./guide";
import { interiorFields } from "./interior";
import { isOutdoors, ownCrew, serverNow } from "./place";
import type { SceneState } from "./state";

/** Everything that the 3D world learns, once per display frame. */
export function buildRenderState(
  state: SceneState,
  snapshot: Snapshot,
  own: OwnView,
  wallMs: number,
): WorldRenderState {
  const { model, camera } = state;
  const { game, you_id, room_id, room_epoch } = snapshot;
  const { you, encounter } = game;
  const now = serverNow(model, game);
  const still = stillFields(game);
  const middle = cameraPoint(state, game, own.point);
  const actors = actorRecords(state, snapshot, own);
  // Order matters among these fields: `homeProjectPlan` stands after the spread of `still`, so
  // that an open preview replaces the kept plan with null. Set before the spread, it would be
  // overwritten.
  return {
    reducedMotion: model.reducedMotion,
    resourceFocusId: model.resourceFocusId ?? placeSought(model.guidedTo ?? farPlace(state, game, own.point)),
    newHouseId: state.houseShown?.id,
    selfId: you_id,
    sceneContext: [room_id, room_epoch, you.surfaceEpoch].join(":"),
    inCabin: Boolean(you.surface && !encounter),
    portalNow: now,
    portalFocus: model.selectedTarget ?? undefined,
    portalRipple: rippleOf(state, game),
    cameraWX: middle.x,
    cameraWY: middle.y,
    zoom: camera.zoom,
    actors,
    structures: structureRenderRecords(game, model.houseAppearancePreview),
    preview: previewFootprint(game, model.preview),
    walkPath: state.walkPath,
    dragon: isOutdoors(game) ? dragonRecord(state, game, own.point, wallMs) : null,
    ...still,
    observatory: encounter && {
      encounter,
      targets: game.targets,
      activities: game.activities,
      people: actors,
      now,
      reducedMotion: model.reducedMotion,
      selectedTarget: model.selectedTarget ?? undefined,
    },
    homeProjectPlan: model.preview ? null : still.homeProjectPlan,
  };
}

/**
 * Eight hex digits, a hyphen and 27 more hex digits or hyphens, 36 characters in all. It has no
 * anchors, so it is found anywhere within a longer id.
 */
const BUILDING = /[0-9a-f]{8}-[0-9a-f-]{27}/;

/** What grows there, or the building of which a part is meant. */
function placeSought(id: string | null = null): string | null {
  // An id without such a part comes back whole, and a missing one as null.
  return (id && BUILDING.exec(id)?.[0]) ?? id;
}

/** Where the game leads a newcomer, until they stand there: what is in reach may still lie behind a house. */
function farPlace(state: SceneState, game: GameState, own: Point): string | undefined {
  const place = proposedPlace(state, game, own);
  // Within reach this gives undefined, which `placeSought` turns into null, so the focus goes out
  // on arrival.
  return place && pointDistance(place, own) > DEFAULT_TARGET_REACH ? place.id : undefined;
}

/**
 * Keyed by the state object itself: a new state gets new fields, and an old one can be collected
 * together with its entry. A state that was changed in place would still get its first fields.
 */
const stills = new WeakMap<GameState, Partial<WorldRenderState> & StillLists>();

type StillLists = Pick<WorldRenderState, "nodes" | "loot">;

/** What stays the same from one state of the game to the next. */
function stillFields(game: GameState): Partial<WorldRenderState> & StillLists {
  const known = stills.get(game);
  if (known) return known;
  const { you, targets, farmCritters = [] } = game;
  // Away from the outdoors both target lists are given as empty ones, and the people, spoor and
  // predators of the world are left out.
  const fields = {
    characterLevel: you.characterStats?.level ?? 1,
    ...interiorFields(game),
    ...(isOutdoors(game) ? outdoorFields(game) : { worldTargets: [], pavilionTargets: [] }),
    tunnelMaze: game.tunnelMaze && { ...game.tunnelMaze, unopened: targets.filter(isClosedInMaze) },
    coastalEncounter: game.coastalEncounter,
    breaker: game.breaker,
    ranged: game.ranged,
    passage: you.skiff && {
      targets,
      seatIds: ownCrew(game)?.members.map(({ accountId }) => accountId) ?? [],
    },
    nodes: nodeRecords(game),
    loot: lootRecords(game),
    critters: farmCritters.map(({ id, kind, x, y }) => ({ id, kind, x, y })),
    homeProjectPlan: homeProjectPlanFor(game),
  };
  stills.set(game, fields);
  return fields;
}

function outdoorFields({ npcs, npcSpoor, worldPredators, targets }: GameState) {
  const isWorldTarget = ({ id, portal }: GameTarget) => portal || usableOf(id)?.at === "ground";
  // A target that is no known usable yields the empty string here, which is in neither case of the
  // list; it can still count as part of a home project.
  const isPavilionTarget = ({ id }: GameTarget) =>
    ["part", "board"].includes(usableOf(id)?.at ?? "") || isUsable(id, "home-project");
  // The labels are set on copies, so the targets in the game state keep their own.
  return {
    npcs,
    npcSpoor,
    worldPredators,
    worldTargets: targets
      .filter(isWorldTarget)
      .map((target) => ({ ...target, label: toldHere(target.label) })),
    pavilionTargets: targets.filter(isPavilionTarget),
  };
}

/** What the 3D camera follows: the player, or the middle of their cabin. */
export function cameraPoint(
  { scale }: Pick<SceneState, "scale">,
  { you, encounter }: GameState,
  own: Readonly<Point>,
): Point {
  // The skiff comes first: whoever is aboard is followed there, whatever surface or encounter the
  // state also names.
  if (you.skiff) return { x: you.skiff.x, y: you.skiff.y };
  // Only a surface without a `floor` holds the camera at the middle of the cabin. With one, the
  // camera goes on to follow the player.
  if (you.surface && !you.surface.floor) {
    return { x: CABIN_INTERIOR_LAYOUT.width / 2, y: CABIN_INTERIOR_LAYOUT.height / 2 };
  }
  // Wider than high and under 500 high: 800 by 400 counts, 400 by 800 does not. Elsewhere the
  // camera stays on the player.
  const isLow = scale.width > scale.height && scale.height < 500;
  if (!encounter || !isLow) return { x: own.x, y: own.y };
  // The apron goes before the tide terrace when both would apply, and counts only from the entry's
  // x onwards.
  const isOnApron = encounter.stoneSupport && own.x >= STONE_ENTRY.x * TILE_SIZE;
  const terrace = isOnApron ? STONE_APRON : encounter.tideFlow ? TIDE_TERRACE : undefined;
  if (!terrace) return { x: own.x, y: own.y };
  // The shift starts two tiles before the terrace's y and is complete 64 units later. Halfway, at
  // 32 units, the share is 0.5 and the camera looks 56 units past the player. The clamp keeps it
  // between 0 and 112, so the view slides instead of jumping at either end.
  const share = (own.y - (terrace.y - 2) * TILE_SIZE) / 64;
  return { x: own.x, y: own.y + Math.max(0, Math.min(1, share)) * 112 };
}

/** From further away nobody sees the starter dragon. */
const DRAGON_NEARBY = 3800;

function dragonRecord(
  { dragonCelebrateSeq: celebrateSeq }: SceneState,
  game: GameState,
  own: Readonly<Point>,
  wallMs: number,
): DragonRenderRecord | null {
  const pose = starterDragonAt(game, wallMs);
  const distance = pointDistance(pose, own);
  // At exactly this distance the dragon is still drawn.
  if (distance > DRAGON_NEARBY) return null;
  const perch = starterDragonHome();
  // One celebration is enough: the count never matters beyond being above zero for affinity and
  // label, but is passed on as it is.
  const isBonded = celebrateSeq > 0;
  const roams = pose.moving ? "walk" : "idle";
  // Being near wins over moving: within `reachRadius` the dragon greets even while its pose says
  // that it walks.
  return {
    id: STARTER_DRAGON.id,
    x: pose.x,
    y: pose.y,
    perchX: perch.x,
    perchY: perch.y,
    affinity: isBonded ? 1 : 0.45,
    state: distance <= STARTER_DRAGON.reachRadius ? "greet" : roams,
    celebrateSeq,
    label: isBonded ? "Tideglow · Bonded Meadow Drake" : "Tideglow · Meadow Drake",
  };
}

export const RIPPLE_MS = 780;

/** The portal that the player has just come through, or is about to. */
function rippleOf({ model, portalEntry }: SceneState, { you }: GameState): WorldRenderState["portalRipple"] {
  // Both crossings must carry times of this same clock, or their age would mean nothing.
  const now = performance.now();
  const isFresh = (crossing: { at: number } | null | undefined) => crossing && now - crossing.at < RIPPLE_MS;
  // An arrival counts only on the surface that it was noted for, so leaving that surface ends its
  // ripple early.
  const arrival = model.portalArrival?.surfaceEpoch === you.surfaceEpoch ? model.portalArrival : null;
  // A fresh arrival goes before a fresh entry. One that has run out does not block the entry.
  const crossing = isFresh(arrival) ? arrival : isFresh(portalEntry) ? portalEntry : null;
  if (!crossing) return undefined;
  // After 390 ms the progress is 0.5. It stays below 1, since a crossing of 780 ms is no longer
  // fresh, and the floor keeps the very first frame above zero.
  return { id: crossing.id, progress: Math.max(0.001, (now - crossing.at) / RIPPLE_MS) };
}
