import type { Flotilla, GameState } from "@brindova/protocol/gameState";

/** Where the player is and with whom, for every room of the page. `harbour/scene/place.ts` says in what units. */

type Whereabouts = Pick<GameState, "you" | "tunnelMaze" | "encounter">;

/** On foot under the open sky. The home islands count too. */
export function isOutdoors({ you, tunnelMaze, encounter }: Whereabouts): boolean {
  return !you.surface && !you.skiff && !tunnelMaze && !encounter;
}

/** Outdoors in the open world: there, the player's place is one on the map. */
export function isInOpenWorld(game: Whereabouts): boolean {
  return game.you.openWorld === true && isOutdoors(game);
}

export function ownCrew({ flotillas, you }: Pick<GameState, "flotillas" | "you">): Flotilla | undefined {
  return flotillas.find(({ id }) => id === you.flotillaId);
}

/** The others in it. */
export function crewmatesOf(game: Pick<GameState, "flotillas" | "you">): Flotilla["members"] {
  return ownCrew(game)?.members.filter(({ accountId }) => accountId !== game.you.id) ?? [];
}
