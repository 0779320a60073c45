/*
 * Describes the screens that the online game can take from other areas, with the props some of
 * them expect, and fills in those that are plugged in. All imports at the top are for types, apart
 * from `lazy`, so this module itself pulls in no screen's code. A screen's module is loaded when
 * React first renders it.
 */
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import type { BootstrapResponse, PlayerEntity } from "@brindova/protocol/messages";
import { type ComponentType, lazy } from "react";
import type { QuestSystemProps } from "../../quests/online/QuestSystem";
import type { MazeMapProps } from "../../rendering/labyrinth-map";
import type { MiniMapProps } from "../../rendering/minimap";
import type { WorldMapProps } from "../../rendering/worldmap";
import type { Credentials } from "../account/bodies";
import type { OverviewMap } from "../overlays/atlas/records";
import type { GuideReport, SceneModel } from "../scene/sceneModel";
import type { ReportTarget } from "../shared/reports";
import type { DevicePreferences } from "./devicePreferences";
import type { GameplayHudProps } from "./hudProps";
import type { SessionLink } from "./shell";
import type { MailPrefill } from "./store";

/**
 * The screens that other areas lend to the online game, by the name of the component. What is not here has no button
 * either. Load each on demand, so that the account screens stay light: `GameplayHUD: lazy(() => import("…"))`.
 */
export interface PluggedScreens {
  /**
   * Each entry is optional, so whoever uses one has to check that it is there before rendering it.
   */
  AccountStatusPage?: ComponentType<{ credentials: Credentials | null }>;
  AccountProfileModal?: ComponentType<AccountProfileProps>;
  BuildingContext?: ComponentType<BuildingContextProps>;
  DestinationGuide?: ComponentType<{ guide: GuideReport; show(): void; clear(): void }>;
  GameplayHUD?: ComponentType<GameplayHudProps>;
  MailboxModal?: ComponentType<MailboxProps>;
  MazeMapModal?: ComponentType<MazeMapProps>;
  MiniMap?: ComponentType<MiniMapProps>;
  QuestSystem?: ComponentType<QuestSystemProps>;
  ReportDialog?: ComponentType<{ target: ReportTarget; close(): void }>;
  StarterFloorBoard?: ComponentType<FloorBoardProps>;
  WorldMapModal?: ComponentType<WorldMapProps>;
  /** Paints the ground of the world from high above. */
  createOverviewMap?: (invalidate: () => void) => OverviewMap;
}

/**
 * `lazy` needs a module whose component is the default export. Modules with a default export are
 * passed on as they are; for a named export the loader builds an object with `default` itself. A
 * new entry has to follow whichever form its module exports.
 */
export const PLUGGED: PluggedScreens = {
  AccountProfileModal: lazy(() => import("../../social/profile/AccountProfileModal")),
  DestinationGuide: lazy(async () => ({
    default: (await import("../overlays/DestinationGuide")).DestinationGuide,
  })),
  GameplayHUD: lazy(() => import("../../hud/GameplayHUD")),
  MazeMapModal: lazy(async () => ({
    default: (await import("../../rendering/labyrinth-map")).MazeMapModal,
  })),
  MiniMap: lazy(async () => ({ default: (await import("../../rendering/minimap")).MiniMap })),
  QuestSystem: lazy(async () => ({
    default: (await import("../../quests/online/QuestSystem")).QuestSystem,
  })),
  WorldMapModal: lazy(async () => ({ default: (await import("../../rendering/worldmap")).WorldMapModal })),
};

/**
 * Taken from the protocol's type, so that a change to the account there shows up here when types
 * are checked.
 */
type Account = BootstrapResponse["account"];

export interface AccountProfileProps {
  account: Account;
  liveCharacter: PlayerEntity | undefined;
  device: DevicePreferences;
  setDevice(name: keyof DevicePreferences, on: boolean): void;
  onBindingsChange(): void;
  /**
   * Carries only the fields that changed, not necessarily a whole account.
   */
  onChange(change: Partial<Account>): void;
  /** Signs out; with a password, deletes the account, and fails when the server refuses. */
  onEndSession(password?: string): Promise<void>;
  onClose(): void;
}

export interface BuildingContextProps {
  game: GameState;
  actor: PlayerEntity | undefined;
  pending: boolean;
  heldId: string | null;
  styledHouseId: string | null;
  model: SceneModel;
  link: SessionLink | null;
  hold(id: string | null): void;
  styleHouse(id: string | null): void;
  /**
   * The rotation is in degrees and takes quarter turns only.
   */
  moveWayboard(structure: { id: string; x: number; y: number; rotation: 0 | 90 | 180 | 270 }): void;
  onQueued(): void;
  notify(text: string): void;
}

export interface MailboxProps {
  mailboxId: string;
  game: GameState;
  actor: PlayerEntity | undefined;
  /**
   * Null when no letter was begun beforehand; the mailbox must open without one too.
   */
  prefill: MailPrefill | null;
  onNotify(text: string): void;
  onClose(): void;
}

export interface FloorBoardProps {
  open: boolean;
  floor: number;
  layout: GameState["verticalHome"];
  decorations: GameState["you"]["homeDecorations"];
  /**
   * Nothing is promised about its shape: the board has to narrow it before reading anything from
   * it.
   */
  survey: unknown;
  pending: boolean;
  /**
   * The kind fixes the type of the payload, so a payload that belongs to another command does not
   * compile.
   */
  send<Kind extends CommandKind>(kind: Kind, payload: CommandPayloads[Kind]): boolean;
  onClose(): void;
}
