import type { GameState } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";

type Built = Pick<GameState, "you" | "worldStructures">;

/** What the player has placed in the open world, finished or not. */
export function ownStructures({ you, worldStructures = [] }: Built): WorldStructure[] {
  return worldStructures.filter(({ ownerId }) => ownerId === you.id);
}

export function ownSites(game: Built): WorldStructure[] {
  return ownStructures(game).filter(({ complete }) => complete === false);
}

export function builtStructures(game: Built): WorldStructure[] {
  return ownStructures(game).filter(({ complete }) => complete !== false);
}
