import type { Point } from "@brindova/content/world-geography/units";
import type { Flotilla, GameState } from "@brindova/protocol/gameState";
import type { PlayerEntity } from "@brindova/protocol/messages";
import { useCallback, useMemo } from "react";
import { ownCrew, ownEntity, playerOnMap } from "../scene/place";
import { type GatedSend, gatedSend } from "./commands";
import { type ExplorerRosterEntry, explorerRoster, isCrewActive } from "./roster";
import { useShellServices } from "./shell";
import { useShell } from "./store";

/** What screens over the shared world ask for most. They are there only while there is a world. */

/** The world as the server told it last. */
export function useGame(): GameState {
  const game = useShell(({ snapshot }) => snapshot?.game);
  if (!game) throw new Error("There is no world yet.");
  return game;
}

/** The player's own character, where it stands. */
export function useActor(): PlayerEntity | null {
  return useShell(({ snapshot }) => (snapshot && ownEntity(snapshot)) ?? null);
}

/** The same on a map of the world, also while positions count from elsewhere. */
export function usePlaceOnMap(): Readonly<Point> | null {
  const { model } = useShellServices();
  const actor = useActor();
  return actor && playerOnMap(model, actor);
}

/** A fact of the player's Group; nothing for somebody who is alone. */
export function useGroup<Value>(pick: (group: Flotilla) => Value): Value | undefined {
  return useShell(({ snapshot }) => {
    const crew = snapshot ? ownCrew(snapshot.game) : undefined;
    return isCrewActive(crew) ? pick(crew) : undefined;
  });
}

/** What the player was told last, by an answer or by the world. Whatever lies over the toasts shows it too. */
export function useNotice(): string {
  return useShell(({ notice, heard, snapshot }) => {
    const word = snapshot?.game.notice ?? "";
    return word === heard ? notice || word : word || notice;
  });
}

/** A command of this player is on its way: buttons that would send another one wait. */
export function usePending(): boolean {
  return useShell(({ pending }) => pending);
}

/** Sends a command, unless one is on its way. */
export function useSend(): GatedSend {
  const shell = useShellServices();
  return useCallback((kind, payload, succeeded) => gatedSend(shell, kind, payload, succeeded), [shell]);
}

/** The other players, the nearest first. */
export function useExplorers(): ExplorerRosterEntry[] {
  const { friends } = useShellServices().social;
  const snapshot = useShell((state) => state.snapshot);
  return useMemo(() => (snapshot ? explorerRoster(snapshot, friends) : []), [snapshot, friends]);
}
