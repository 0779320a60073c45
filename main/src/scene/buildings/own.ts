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

/** The House that the player has begun, among whatever else is still to be built. */
export function houseSite(game: Built): WorldStructure | undefined {
  return ownSites(game).find(({ templateId }) => templateId === "CABIN");
}

export function builtStructures(game: Built): WorldStructure[] {
  return ownStructures(game).filter(({ complete }) => complete !== false);
}
