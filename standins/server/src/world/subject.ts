import type { UsableKind } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { GameState, GameTarget, Player } from "@brindova/protocol/gameState";
import type { ResultData } from "@brindova/protocol/messages";
import type { WorldLandmark, WorldStructure } from "@brindova/protocol/worldLists";
import type { Crew, MovementScene } from "@brindova/rules/locomotion/context-step";
import type { Account } from "../accounts/records";
import type { Answer } from "../api/routes";
import type { Names } from "./names";
import type { LivePlayer } from "./players";
import type { PlacedStructure, PlayerRecord, WorldRecord } from "./records";
import type { World } from "./World";

/** One subject of the game, such as farming or talk. Of all this it offers what it has. */
export interface Subject {
  /** Its part of the saved world, as it is at first. What older saves lack is taken from here. */
  newWorld?(): Partial<WorldRecord>;
  /** The same for each player's record. */
  newPlayer?(account: Account): Partial<PlayerRecord>;
  /** A saved world is opened: what an older server put otherwise is put here as it is now. */
  opened?(world: World): void;

  commands?: Commands;
  /** By method and path: `GET /v1/mail/:id`. */
  routes?: Readonly<Record<string, Answer>>;

  /** What a player can use outdoors. What is too far away, the world leaves out. */
  around?(world: World, player: LivePlayer): readonly GameTarget[];
  /** What a player can use in the house. */
  indoors?(world: World, player: LivePlayer): readonly GameTarget[];
  /** What a player can use at sea and in the places of expeditions. */
  afield?(world: World, player: LivePlayer): readonly GameTarget[];
  /** What using a target does, by the beginning of its id: `construct` for "construct:1f0e". */
  use?: Readonly<Partial<Record<UsableKind, Use>>>;

  /** What the player walks on who is neither on land nor in a house. */
  ground?(world: World, player: LivePlayer): Partial<Ground> | undefined;
  /** The player lets go of everything that they are doing. */
  letGo?(world: World, player: LivePlayer): void;

  /** What shows on the player's world map, however far away. */
  landmarks?(world: World, player: LivePlayer): readonly WorldLandmark[];

  /** Something thrown comes down. Answers whether it hit something. */
  struck?(world: World, thrower: LivePlayer, blow: Blow): boolean;

  /** Its fields of what a player is told with every snapshot: of the world, and of themselves. */
  game?(world: World, player: LivePlayer): Partial<GameState>;
  you?(world: World, player: LivePlayer): Partial<Player>;

  /**
   * Its fields of what everybody is told of a building. Asked again only when `world.rebuild` changed it, or somebody has
   * another name.
   */
  building?(structure: PlacedStructure, nameOf: Names): Partial<WorldStructure>;

  /** A building was finished. */
  finished?(world: World, structure: PlacedStructure): void;
  /** A building or a site was taken down. */
  removed?(world: World, structure: PlacedStructure): void;

  /** Somebody has left a crew, in which the others stay. */
  parted?(world: World, leaver: PlayerRecord, others: readonly PlayerRecord[]): void;

  /** Who wrote the message or sent the invitation with this id, if the player ever saw it. A report of it asks for that. */
  authorOf?(world: World, reader: LivePlayer, id: string): string | undefined;

  /** Somebody comes back on land: the place that they left the game in is gone, such as a labyrinth. */
  takenAshore?(world: World, player: LivePlayer): void;
  /** A player's page has opened, and hears what it is sent. Also after its line was cut. */
  arrived?(world: World, player: LivePlayer): void;
  everySecond?(world: World): void;
  /** For what moves: ten times a second. */
  everyTick?(world: World, ms: number): void;
  /** Somebody enters the world for the first time. */
  welcome?(world: World, player: LivePlayer): void;
  /** An account is deleted: nothing of it stays. */
  forget?(world: World, accountId: string): void;
}

export type Commands = { [Kind in CommandKind]?: Command<Kind> };

export type Command<Kind extends CommandKind> = (
  world: World,
  player: LivePlayer,
  payload: CommandPayloads[Kind],
) => Reply | undefined;

/** Takes what follows the first colon of the target's id, the whole id, and the powers that are given to it. */
export type Use = (
  world: World,
  player: LivePlayer,
  id: string,
  targetId: string,
  given: CommandPayloads["INTERACT_START"],
) => Reply | undefined;

export interface Blow {
  point: Readonly<Point>;
  damage: number;
}

/** As the rules of movement read it. */
export interface Ground {
  skiff: Readonly<Point>;
  encounter: MovementScene["encounter"];
  tunnelMaze: MovementScene["tunnelMaze"];
  /** The home islands of a crew, and where their corner lies in the room. */
  islands: { origin: Readonly<Point>; crew: Crew; homes: MovementScene["homes"] };
}

/** What a player reads when something is done, and what the page is told beside. */
export interface Reply {
  message?: string;
  data?: ResultData;
}
