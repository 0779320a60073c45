import type { PowerActivity } from "@brindova/protocol/families/interaction";
import type { GameTarget } from "@brindova/protocol/gameState";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

/** Whoever gives power that is not enough alone calls the others of the crew. */

type Crew = readonly LivePlayer[];

/** For which power a notice calls. */
const powerIn = new WeakMap<object, string>();

/** They have a minute to add what is missing. */
export function callMates(
  world: World,
  player: LivePlayer,
  crew: Crew,
  { label }: GameTarget,
  { id, missing }: PowerActivity,
): void {
  for (const mate of crew) {
    if (mate === player) continue;
    world.tell(mate, `${player.account.characterName} waits for ${missing.join(" and ")}: ${label}.`, 8000);
    if (mate.notice) powerIn.set(mate.notice, id);
  }
}

/** Once nobody waits there any more, a call would hide what was brought about. */
export function endCalls(crew: Crew, activities: readonly PowerActivity[]): void {
  const waiting = activities.filter(({ status }) => status === "waiting").map(({ id }) => id);
  for (const mate of crew) {
    const called = mate.notice && powerIn.get(mate.notice);
    if (called && !waiting.includes(called)) mate.notice = null;
  }
}
