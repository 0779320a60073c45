import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { ComponentType } from "react";
import type { Translate } from "../i18n";
import type { SignalContext } from "../social/chat/signalChoice";

/** What a panel of the gameplay screens is, and what it is given. */

/** Where a panel was opened, and at which building. */
export interface Station {
  tab: string;
  structureId: string | null;
  machineId: string | null;
  plotId: string | null;
}

/** All that a panel's screen cannot read itself, with `useGame`, `useSend` and `useShell`. */
export interface PanelProps {
  station: Station;
  close(): void;
  /** Lets the player choose a signal about something. */
  openSignals?(context: SignalContext): void;
  /** Opens what the player and a friend write to each other. */
  writeTo?(friendId: string): void;
}

export interface Panel {
  /** Loaded when the panel is opened first. */
  Screen: ComponentType<PanelProps>;
  /** Frames the screen with this title. Without one the screen brings its own frame. */
  title?(t: Translate, game: GameState): string;
  /** Shows the notices beside a screen with its own frame, which else tells them itself. */
  withNotices?: boolean;
  /** Small, in the corner, while the player goes on. */
  inCorner?: boolean;
  /** What else than its own name opens it. */
  tabs?: readonly string[];
  /** Closes it by itself, where the player cannot use it any more. */
  isOver?(game: GameState, actor: Point | null, station: Station): boolean;
}
