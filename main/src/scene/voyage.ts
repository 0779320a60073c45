import { MONUMENTS } from "@brindova/content/buildings/monuments";
import type { GameState } from "@brindova/protocol/gameState";
import { wayToBoat } from "@brindova/rules/play/wayToBoat";
import { standingOf } from "./buildings/standing";

/** Whether the player has finished a voyage, to any of the isles: then they know how it is done. */
export const hasVoyaged = ({ you }: Pick<GameState, "you">): boolean =>
  Object.values(MONUMENTS).some((monument) => you[monument]);

export const wayToOwnBoat = (game: GameState): string =>
  wayToBoat(game.you, standingOf(game).buildings.has("LANTERN"));
