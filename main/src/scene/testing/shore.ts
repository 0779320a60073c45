import { randomSpawnPoint } from "@brindova/content/shorelines";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { plainSnapshot } from "@brindova/protocol/testing/snapshots";

/** Dry land by the sea, always the same. */
export const SHORE: Readonly<Point> = (() => {
  const { x, y } = randomSpawnPoint(() => 0.3);
  return { x, y };
})();

type Changes = { you?: Partial<GameState["you"]>; game?: Partial<GameState>; at?: Point };

/** The player alone on the shore of the open world, with a few changes. */
export function shoreSnapshot({ you, game, at = SHORE }: Changes = {}): Snapshot {
  const snapshot = plainSnapshot();
  Object.assign(snapshot.entities[0], { x: at.x, y: at.y });
  Object.assign(snapshot.game.you, { openWorld: true, worldLocation: { x: at.x, y: at.y } }, you);
  Object.assign(snapshot.game, game);
  return snapshot;
}
