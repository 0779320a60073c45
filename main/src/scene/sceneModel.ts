import type { BuildingTemplateId } from "@brindova/content/game/templates";
import type { HouseAppearance } from "@brindova/content/house-styles";
import type { Point } from "@brindova/content/world-geography/units";
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import type { Emote, Gait, Pose, Stance, SwimMode } from "@brindova/rules/locomotion/state";
import type { ProjectedWorldPoint } from "../engine3d/picking/anchors";
import type { SceneView, Size } from "../engine3d/sceneView";
import type { GazeWish } from "./gaze";
import type { TextureManager } from "./runtime/textures";

/**
 * What the page, the world session and the world's scene share. Everybody writes the fields they own and reads the
 * others' when they need them; nobody is told of a change. Times are milliseconds of the page's own clock, places are
 * world units. Objects are replaced, never changed in place, but for `locomotion` and the stamina in the snapshot, which
 * the scene keeps current. Functions are called only when they are there.
 */
export interface SceneModel extends GazeWish {
  /** The newest one that the session accepted; none on a new socket. */
  snapshot: Snapshot | null;
  /** When it came. */
  receivedAt: number;
  /** Added to the keys. It is only ever set to none, which stops the player. */
  direction: Readonly<Point>;
  /** The session is not live. */
  paused: boolean;
  /** Something lies over the world. */
  suspended: boolean;
  /** Closes the panel beside which the world is visible. Absent where anything else lies over it. */
  leavePanel?: () => void;
  reducedMotion: boolean;
  /** Whose home is being looked at. */
  viewAccountId: string | null;
  /** Counts the sockets. */
  connection: number;
  /** Sends one step of movement and answers with its number, or 0 when nothing was sent. */
  sendInput(dx: number, dy: number, meta?: InputMeta): number;
  /** Of the last input. */
  sequence: number;
  /** What the player has begun, and has neither stopped nor walked away from since, whatever the server knows of that. */
  atWork?: string;

  /** Uses one thing as the use key does, or walks up to it. */
  pressNamed?: (targetId: string) => void;
  /** Answers whether the command was taken. */
  interact?: SendCommand;
  travel?: (destination: NonNullable<GameTarget["destination"]>) => void;
  /** Shows a line to the player. */
  hint?: (text: string) => void;
  /** Takes that line away, if it is still shown. */
  forgetHint?: (text: string) => void;
  onOpenCabinet?: () => void;
  onSleepBed?: () => void;
  onBuildingHold?: (structureId: string) => void;
  /** Answers whether it acted. */
  onWorldLongPress?: (press: { screen: Point; roomPoint: Point }) => boolean;
  onWorldTap?: (screen: Point) => void;
  onView?: (view: ViewReport) => void;
  onWorldView?: (view: WorldViewReport) => void;
  onGuide?: (guide: GuideReport | null) => void;
  /** The mouse points at something that can be used, or at nothing of the kind. */
  onUsable?: (name: string | undefined) => void;

  /** A target's id, or a player's (`personId`). */
  selectedTarget?: string | null;
  /** Where the player asked to be led, also after they have selected something else. */
  guidedTo?: string | null;
  /** The player follows a story. */
  isLedByStory?: boolean;
  /** Where the game wanted to lead the player, who cleared it. */
  declinedPlaces?: ReadonlySet<string>;
  selectTarget?: (id: string | null) => void;
  /** The building that is being placed. */
  preview?: PlacementPreview | null;
  /** Moves it to a tile. */
  placeAt?: (x: number, y: number) => void;
  muteEffects?: boolean;

  zoom?: number;
  /** The player chose the zoom. */
  manualZoom?: boolean;
  /** The whole room is to be seen. */
  overview?: boolean;
  cameraMode?: "follow" | "free";
  freeView?: SceneView;
  /** Asks once for the view that one starts with. */
  resetView?: boolean;
  /** Where a room lies in the world. */
  origin?: ({ roomId: string } & Point) | null;
  /** A portal to look at as soon as it stands. */
  portalReveal?: string;
  autopilotPreview?: { targetX: number; targetY: number } | null;
  /** What a panel covers of the world's width, in pixels. */
  contextBounds?: { left: number; right: number };
  houseAppearancePreview?: HouseAppearancePreview;
  /** A resource node to point out. */
  resourceFocusId?: string;
  /** Counts the changes of the key bindings. */
  keybindingsVersion?: number;

  portalArrival?: { id: string; surfaceEpoch: number; at: number };
  /** What the player holds on to take down. */
  dismantleHeld?: string;
  /** By account. */
  signalGestures?: Map<string, { emote: Emote; until: number }>;
  /** What the player's hands are busy with: they stoop to a bed, and stand at a bench. */
  handiwork?: { at: "bed" | "bench"; until: number };
  locomotion?: LocomotionControls;
  /** Where words over people's heads belong, or what is so many metres above their feet. */
  projectActorHeads?: (accountIds: Iterable<string>, heightM?: number) => Map<string, HeadPoint>;
  /** How somebody is shown in this moment, for whoever draws them elsewhere. */
  actorStep?: (accountId: string) => ActorStep | undefined;
  /** The painted pictures that the scene knows. */
  textures?: TextureManager;
  projectWorldPoints?: (points: readonly (Point & { id: string })[]) => Map<string, ProjectedWorldPoint>;
}

export type SendCommand = <Kind extends CommandKind>(kind: Kind, payload: CommandPayloads[Kind]) => boolean;

/** How the player moves during a step. */
export interface InputMeta {
  gait: Gait;
  stance: Stance;
  /** Counts the jumps. */
  jumpSeq: number;
  emote: Emote;
}

/** In tiles of the world, or in cells of the player's own island. */
export interface PlacementPreview extends Point {
  templateId: BuildingTemplateId;
  rotation: 0 | 90 | 180 | 270;
  /** The structure that is being moved. */
  movingStructureId?: string;
}

export interface HouseAppearancePreview {
  id: string;
  appearance: HouseAppearance;
}

export interface ActorStep {
  point: Readonly<Point>;
  facing: "north" | "south" | "east" | "west";
  /** Of a walk, or of hands at work. */
  frame: number;
}

/** In pixels. */
export interface HeadPoint extends Point {
  visible: boolean;
}

export interface ViewReport {
  zoom: number;
  overview: boolean;
  interior: boolean;
}

export interface WorldViewReport {
  mode: "follow" | "free" | "overview";
  view: SceneView;
  zoom: number;
  interior: boolean;
  size: Size;
  /** Radians; absent while the camera follows nobody. */
  cameraYaw?: number;
  playerHeading: number;
}

/** Where something lies, seen from the player. */
export interface GuideReport {
  id: string;
  label: string;
  /** Radians on the screen. Words about what is right there have none. */
  angle?: number;
  tiles: number;
  travel: "Walk" | "Autopilot";
  near: boolean;
  /** The use key does something with it from here. */
  isByKey?: boolean;
  /** From the player, in world units. */
  way?: Readonly<Point>;
  /** Said just now, for a few seconds: it is read also while a story shows its own way. */
  isWord?: true;
}

/** For buttons that do what keys do, and what the last step made of it. */
export interface LocomotionControls {
  triggerJump(): void;
  toggleSprint(): void;
  toggleAutoRun(): void;
  toggleWalk(): void;
  toggleCrouch(): void;
  /** Starts the emote, or ends it when it is the one playing. */
  setEmote(emote: Emote): void;
  sprintActive: boolean;
  autoRunActive: boolean;
  walkActive: boolean;
  crouchActive: boolean;
  grounded: boolean;
  pose: Pose;
  emote: Emote;
  swimMode: SwimMode;
  zM: number;
}

export function createSceneModel(reducedMotion: boolean): SceneModel {
  return {
    snapshot: null,
    receivedAt: 0,
    direction: { x: 0, y: 0 },
    paused: true,
    suspended: false,
    reducedMotion,
    viewAccountId: null,
    connection: 0,
    sendInput: () => 0,
    sequence: 0,
  };
}
