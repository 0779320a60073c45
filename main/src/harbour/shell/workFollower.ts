import type { Snapshot } from "@brindova/protocol/messages";
import type { SceneModel } from "../../scene/sceneModel";
import { targetOf } from "../scene/place";
import { inReachOf } from "../scene/targetUse";

/** Whoever was away for longer has something else in mind. */
const LONGEST_PAUSE_MS = 60_000;

/**
 * With a broken line the server ends the work. Whoever has not left their building site goes on there at the next snapshot. At
 * a tree they press again themselves: there the press would end what had begun without them.
 */
export function workFollower(model: SceneModel): (before: Snapshot | null, now: Snapshot) => void {
  let { connection } = model;
  return (before, now) => {
    const [old, current] = [before, now].map((snapshot) => snapshot?.game.you.interaction?.targetId);
    if (connection === model.connection) {
      // It has begun, or has come to its end.
      if (old !== current) model.atWork = current;
      return;
    }
    connection = model.connection;
    const target = current ? undefined : targetOf(now.game, model.atWork);
    const isPause = before && now.game.now - before.game.now < LONGEST_PAUSE_MS;
    if (target?.action === "CONSTRUCT" && isPause && inReachOf(now, target)) {
      model.interact?.("INTERACT_START", { target_id: target.id });
    } else model.atWork = current;
  };
}
