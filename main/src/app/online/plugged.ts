/*
 * Joins the online game to screens from other folders without loading them up front. The registry
 * maps a component name to a React `lazy` wrapper, so a screen's code is fetched when it is first
 * rendered, and a Suspense boundary has to stand above it. The imports from other areas are type
 * imports that vanish in the build, so naming a screen's props here pulls in none of its code.
 */
import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import type { PlayerEntity } from "@brindova/protocol/messages";
import { type ComponentType, lazy } from "react";
import type { OverviewMap } from "../../harbour/overlays/atlas/records";
import type { GameplayHudProps } from "../../harbour/shell/hudProps";
import type { ReportTarget } from "../../harbour/shell/reports";
import type { SessionLink } from "../../harbour/shell/shell";
import type { MailPrefill } from "../../harbour/shell/store";
import type { MazeMapProps } from "../../maps/labyrinth-map";
import type { MiniMapProps } from "../../maps/minimap";
import type { WorldMapProps } from "../../maps/worldmap";
import type { QuestSystemProps } from "../../quests/online/QuestSystem";
import type { GuideReport, SceneModel } from "../../scene/sceneModel";
import type { AccountProfileProps } from "../../social/profile/props";
import type { Credentials } from "./account/bodies";

/**
 * The screens that other areas lend to the online game, by the name of the component. What is not here has no button
 * either. Load each on demand, so that the account screens stay light: `GameplayHUD: lazy(() => import("…"))`.
 */
export interface PluggedScreens {
  /**
   * Null matches `restricted` of the account gate, which holds credentials after a sign-in refused
   * with the next action `account_status`.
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
 * `lazy` needs a module with a `default` export. AccountProfileModal and GameplayHUD are passed on
 * as they come, while a named export such as MiniMap is first wrapped as `{ default: … }`. Each
 * key is optional, so a reader has to check for undefined before rendering.
 */
export const PLUGGED: PluggedScreens = {
  AccountProfileModal: lazy(() => import("../../social/profile/AccountProfileModal")),
  DestinationGuide: lazy(async () => ({
    default: (await import("../../harbour/overlays/DestinationGuide")).DestinationGuide,
  })),
  GameplayHUD: lazy(() => import("../../hud/GameplayHUD")),
  MazeMapModal: lazy(async () => ({
    default: (await import("../../maps/labyrinth-map")).MazeMapModal,
  })),
  MiniMap: lazy(async () => ({ default: (await import("../../maps/minimap")).MiniMap })),
  QuestSystem: lazy(async () => ({
    default: (await import("../../quests/online/QuestSystem")).QuestSystem,
  })),
  WorldMapModal: lazy(async () => ({ default: (await import("../../maps/worldmap")).WorldMapModal })),
};

export interface BuildingContextProps {
  game: GameState;
  actor: PlayerEntity | undefined;
  pending: boolean;
  heldId: string | null;
  styledHouseId: string | null;
  model: SceneModel;
  link: SessionLink | null;
  /**
   * Null lets go, just as `heldId` is null while nothing is held; `styleHouse` and `styledHouseId`
   * pair up the same way.
   */
  hold(id: string | null): void;
  styleHouse(id: string | null): void;
  moveWayboard(structure: { id: string; x: number; y: number; rotation: 0 | 90 | 180 | 270 }): void;
  onQueued(): void;
  notify(text: string): void;
}

export interface MailboxProps {
  mailboxId: string;
  game: GameState;
  actor: PlayerEntity | undefined;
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
   * `unknown` makes the screen narrow the value before it reads anything from it.
   */
  survey: unknown;
  pending: boolean;
  /**
   * `Kind` ties both arguments together: a payload that CommandPayloads does not list for that
   * command fails to compile.
   */
  send<Kind extends CommandKind>(kind: Kind, payload: CommandPayloads[Kind]): boolean;
  onClose(): void;
}
