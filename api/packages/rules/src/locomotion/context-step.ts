/*
 * Moves one player by one input: the input becomes a direction and a speed, and then the movement
 * rule of the player's place is applied to the position. stepPlayer runs stepLocomotion first,
 * whatever the place, and then takes the first place that matches: skiff, house floor, labyrinth,
 * encounter, open world, else the home islands. Only on the home islands can the crew move as
 * well, by autopilot. The scene is read and not changed; the one thing kept between calls is the
 * last decoded labyrinth.
 */
import { isCarryingStone, type StoneSupportLanes } from "@brindova/content/expeditions/observatory-controls";
import { learnedMoveSpeed, type ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { type SpecializationId, specializationForAffinity } from "@brindova/content/specializations";
import { decodeCellMask } from "@brindova/content/tunnel-maze/codec";
import type { Point } from "@brindova/content/world-geography/units";
import { type AdventureSite, clearOfAdventureSite } from "../game/adventure-sites";
import {
  activeCrossingRects,
  crewFormationBounds,
  type HomeSurface,
  homeFormationBounds,
  stepOnHomeFormation,
} from "../game/formation";
import { dockWalkableStrips } from "../game/landing";
import { ROUTE_BOUND, routeAroundObstacles } from "../game/routing";
import type { WorldStructure } from "../game/structures";
import { type Rect, slideStep } from "../game/tiles";
import type { VerticalHomeLayout } from "../house/rooms";
import { stepHouseFloor } from "../house/walking";
import { stepMazeMovement } from "../labyrinth/grid";
import type { MazeChart } from "../labyrinth/route";
import { effectiveCharacterStats } from "../specializations";
import { stepOutdoors, type WorldObjectGuards } from "./outdoors";
import type { Emote, Gait, LocomotionState, Stance } from "./state";
import { type LocomotionStepResult, stepLocomotion } from "./step";
import { tailwindAt } from "./tailwind";
import { DEFAULT_LOCOMOTION_SPEEDS } from "./tuning";

/**
 * Moves a player by one input, wherever they are. The page predicts with this step and the game server decides with it:
 * the same inputs lead to the same place.
 */

export interface PredictedPlayer {
  /** In the units of the place that the player is in; on the home islands from the crew's origin. */
  avatar: Point;
  crew: Point;
  loco: LocomotionState;
}

/** How the player wants to move, as it travels with every input. */
export interface InputMeta {
  gait?: Gait;
  stance?: Stance;
  /**
   * A counter, not a flag: the state remembers the last number it took as lastJumpSeq, so the same
   * number sent again starts no other jump.
   */
  jumpSeq?: number;
  emote?: Emote;
}

export interface CrewMember {
  accountId: string;
  specialization?: SpecializationId;
  affinity?: string;
  connected?: boolean;
}

export interface Crew {
  id: string;
  roomId: string;
  /**
   * Read here only for other crews, as obstacles; the player's own crew sails on from
   * PredictedPlayer.crew.
   */
  x: number;
  y: number;
  members: readonly CrewMember[];
  shoreDock?: { landingId: string } | null;
}

/** What the step reads of a game's state. */
export interface MovementScene {
  now: number;
  you: {
    id: string;
    affinity?: string;
    specialization?: SpecializationId;
    flotillaId: string;
    openWorld?: boolean;
    resting?: boolean;
    surface?: { floor: number; buildingTemplate?: string } | null;
    skiff?: Point | null;
    interaction?: object | null;
    characterStats?: { stamina: number };
    knowledge?: Pick<ScrollKnowledge, "learnedScrollIds">;
    tutorial?: { complete: boolean };
    tutorialCrossing?: { expiresAt: number } | null;
  };
  flotillas: readonly Crew[];
  homes: readonly { id: string; ownerId: string; slot: number; structures: readonly WorldStructure[] }[];
  navigation?: {
    permitted: boolean;
    autopilot?: { status: string; targetX: number; targetY: number };
  };
  worldStructures?: readonly WorldStructure[];
  teamSynergy?: object | null;
  verticalHome?: VerticalHomeLayout | null;
  tunnelMaze?: {
    width: number;
    height: number;
    cellMask: string;
    seamOpened: boolean;
    sluicesOpened: readonly string[];
    vault: { unlocked: boolean };
  } | null;
  encounter?: (AdventureSite & EncounterLoads) | null;
}

interface EncounterLoads {
  bays: readonly { carrier: string | null }[];
  stoneSupport?: StoneSupportLanes | null;
}

export interface StepSituation {
  /** On the clock that the caller simulates with. */
  nowMs: number;
  /**
   * Goes before the scene's characterStats; with neither of them, 100 is used.
   */
  stamina?: number;
  guards?: WorldObjectGuards;
}

export interface PlayerStep {
  player: PredictedPlayer;
  locomotion: LocomotionStepResult;
}

const HOME_TOP_SPEED = 280;

export function stepPlayer(
  player: PredictedPlayer,
  direction: Readonly<Point>,
  ms: number,
  game: MovementScene,
  meta: InputMeta,
  { nowMs, stamina, guards = {} }: StepSituation,
): PlayerStep {
  const { you, encounter, tunnelMaze } = game;
  const { avatar, crew } = player;
  // The flag openWorld alone is not enough: in a house, a labyrinth, an encounter or a skiff the
  // tailwind and the open-world rules of stepLocomotion would be applied to the coordinates of
  // another place.
  const isOutdoors = Boolean(you.openWorld && !you.surface && !encounter && !tunnelMaze && !you.skiff);
  // A jog is as fast as a labyrinth lets anybody go: nobody pays for more there.
  const gait = tunnelMaze && meta.gait === "sprint" ? "jog" : meta.gait;
  // Runs even where the position is then fixed, as in a skiff, so that the locomotion state goes
  // on. The adjusted gait has to come after the spread of meta, or the sprint would be back.
  const locomotion = stepLocomotion(
    player.loco,
    { direction, ...meta, gait },
    {
      ms,
      nowMs,
      moveMultiplier: moveMultiplier(game) * (isOutdoors ? tailwindAt(avatar, game.worldStructures) : 1),
      operating: Boolean(you.interaction),
      carrying: isCarrying(game),
      stamina: stamina ?? you.characterStats?.stamina ?? 100,
      openWorld: isOutdoors,
      worldX: avatar.x,
      worldY: avatar.y,
      resting: you.resting,
    },
  );
  const { state: loco, moveDir, speedWu } = locomotion;
  const at = (point: Point): PlayerStep => ({ player: { avatar: point, crew, loco }, locomotion });

  if (you.skiff) return at({ x: you.skiff.x, y: you.skiff.y });
  // A labyrinth wins over a surface that is set at the same time.
  if (you.surface && !tunnelMaze) {
    const { floor, buildingTemplate } = you.surface;
    return at(stepHouseFloor(avatar, moveDir, ms, floor, game.verticalHome, buildingTemplate, speedWu));
  }
  // What has been opened is passed with every step, apart from the chart: mazeOf keeps its chart
  // while mask and size stay the same, and would not notice a newly opened seam.
  if (tunnelMaze) {
    const { seamOpened, sluicesOpened, vault } = tunnelMaze;
    const state = { openedSeam: seamOpened, openedSluices: sluicesOpened, vaultUnlocked: vault.unlocked };
    return at(stepMazeMovement(mazeOf(tunnelMaze), avatar, moveDir, ms, speedWu, state));
  }
  if (encounter) {
    const isFree = (point: Point) => clearOfAdventureSite(point, encounter);
    return at(slideStep(avatar, moveDir, (speedWu * ms) / 1000, isFree));
  }
  if (you.openWorld) return at(stepOutdoors(avatar, locomotion, ms, game.worldStructures, guards));
  return { player: stepAtHome(player, locomotion, ms, game), locomotion };
}

function moveMultiplier({ you, flotillas, teamSynergy }: MovementScene): number {
  const own = you.specialization ?? specializationForAffinity(you.affinity);
  const crew = flotillas.find(({ id }) => id === you.flotillaId);
  // The player counts too if their own entry is connected; a member without the flag counts as not
  // connected. With nobody left, the stats are worked out without a team, just as without synergy.
  const team = (crew?.members ?? [])
    .filter(({ connected }) => connected)
    .map(({ specialization, affinity }) => specialization ?? specializationForAffinity(affinity));
  const stats = effectiveCharacterStats(own, teamSynergy && team.length > 0 ? team : undefined);
  return stats.moveMultiplier * learnedMoveSpeed(you.knowledge?.learnedScrollIds);
}

function isCarrying({ you, encounter }: MovementScene): boolean {
  if (!encounter) return false;
  return (
    encounter.bays.some(({ carrier }) => carrier === you.id) ||
    isCarryingStone(encounter.stoneSupport, you.id)
  );
}

/**
 * Holds one labyrinth for all callers, who get the same object each time and must not change it.
 */
let lastMaze: { cellMask: string; maze: MazeChart } | undefined;

/** Steps come many at a time for one view of a labyrinth: it is decoded once. */
export function mazeOf({ width, height, cellMask }: NonNullable<MovementScene["tunnelMaze"]>): MazeChart {
  // The size belongs to the key, since one mask of 24 cells could be read as 4 by 6 or as 6 by 4.
  // Before the first call the mask comparison is already true, so lastMaze.maze is not reached
  // while undefined.
  if (lastMaze?.cellMask !== cellMask || lastMaze.maze.width !== width || lastMaze.maze.height !== height) {
    const { tiles, fog } = decodeCellMask(cellMask, width * height);
    lastMaze = { cellMask, maze: { width, height, cells: tiles, fog } };
  }
  return lastMaze.maze;
}

/** The home islands, and the crew that sails them by autopilot. */
function stepAtHome(
  { avatar, crew }: PredictedPlayer,
  { state: loco, moveDir, speedWu }: LocomotionStepResult,
  ms: number,
  game: MovementScene,
): PredictedPlayer {
  const { you, flotillas, navigation } = game;
  const own = flotillas.find(({ id }) => id === you.flotillaId);
  // Without a crew there is no ground to walk on: the position stays, yet the new locomotion state
  // is kept.
  if (!own) return { avatar, crew, loco };
  const { surfaces, extraRects } = homeGround(game, own);
  const stepped = stepOnHomeFormation(avatar, moveDir, ms, surfaces, speedWu, extraRects, HOME_TOP_SPEED);
  const autopilot = navigation?.autopilot;
  const isSailing = navigation?.permitted && autopilot?.status === "sailing" && !own.shoreDock;
  // The avatar is measured from the crew's origin, so it rides along without being moved here.
  return { avatar: stepped, crew: isSailing ? sailOn(crew, ms, own, game, autopilot) : crew, loco };
}

/** Where a crew can walk on its home islands, from the crew's origin on. */
export function homeGround(
  { you, homes, now }: Pick<MovementScene, "you" | "homes" | "now">,
  { members, shoreDock }: Pick<Crew, "members" | "shoreDock">,
): { surfaces: HomeSurface[]; extraRects: Rect[] } {
  // Members without a home are skipped: four members with three homes give three surfaces, and the
  // dock strips are placed by that three.
  const surfaces = members.flatMap(({ accountId }) => {
    const home = homes.find(({ ownerId }) => ownerId === accountId);
    return home ? [{ id: home.id, slot: home.slot, structures: home.structures }] : [];
  });
  const crossing = you.tutorial?.complete ? [] : activeCrossingRects(you.tutorialCrossing, now);
  // Not everybody in a crew has an island: the bridge begins where the last one ends.
  const extraRects = [...crossing, ...dockWalkableStrips(shoreDock?.landingId, surfaces.length)];
  return { surfaces, extraRects };
}

function sailOn(
  from: Point,
  ms: number,
  own: Crew,
  { flotillas, homes }: Pick<MovementScene, "flotillas" | "homes">,
  { targetX, targetY }: { targetX: number; targetY: number },
): Point {
  const size = crewFormationBounds(own.members, homes);
  // Only crews in the same room are in the way; the own one is left out because it would block
  // itself.
  const obstacles = flotillas
    .filter(({ id, roomId }) => roomId === own.roomId && id !== own.id)
    .map(({ x, y, members }) => ({ ...homeFormationBounds(members.length), x, y }));
  // The route is planned anew with each step, and only its next point is used, which need not be
  // the target.
  const { next } = routeAroundObstacles(from, { x: targetX, y: targetY }, size, obstacles);
  const distance = Math.hypot(next.x - from.x, next.y - from.y);
  // As good as there. This also keeps the division by distance below from dividing by zero.
  if (distance <= 0.01) return from;
  // A late step counts for 100 ms at most, and nobody sails past the next point. At 360 units a
  // second, 50 ms give 18: from (0, 0) towards (30, 40), which is 50 away, the crew gets to (10.8,
  // 14.4).
  const advance = Math.min(distance, (Math.min(ms, 100) / 1000) * DEFAULT_LOCOMOTION_SPEEDS.flotilla);
  const along = (start: number, goal: number, extent: number) => {
    const moved = start + ((goal - start) / distance) * advance;
    // The position is the low corner of the formation, so the upper limit leaves room for its
    // width or height.
    return Math.min(ROUTE_BOUND - extent, Math.max(-ROUTE_BOUND, moved));
  };
  return { x: along(from.x, next.x, size.width), y: along(from.y, next.y, size.height) };
}
