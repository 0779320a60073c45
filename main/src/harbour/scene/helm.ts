import { ANCHORAGES } from "@brindova/content/expeditions/passage";
import type { GameState } from "@brindova/protocol/gameState";
import { crewmatesOf } from "../../scene/whereabouts";
import { nameOf } from "./nameOf";

/** Who steers the boat in which the player sits, and to which isle. */
export interface Helm {
  name: string;
  isle?: string;
}

/** Nothing for whoever steers themselves, or is not at sea. */
export function helmOfOthers(game: GameState): Helm | undefined {
  const { you, navigation } = game;
  if (!you.skiff || navigation.permitted) return undefined;
  const { operatorId, autopilot } = navigation;
  const helmsman = crewmatesOf(game).find(({ accountId }) => accountId === operatorId);
  if (!helmsman) return undefined;
  const isle = Object.values(ANCHORAGES).find(
    ({ x, y }) => autopilot?.status === "sailing" && autopilot.targetX === x && autopilot.targetY === y,
  );
  return { name: nameOf(helmsman), isle: isle?.name };
}

/** What a passenger hears who tries to steer. */
export function wordOfHelm({ name, isle }: Helm): string {
  return isle
    ? `${name} steers to ${isle}. You come along.`
    : `${name} steers, and you come along. Say in the chat where you want to go.`;
}
