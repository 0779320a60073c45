import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { Outcome } from "@brindova/rules/play/player";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../players";
import type { World } from "../World";

/** What a player reads when their command is done, and what the page is told beside. */
export interface Reply {
  message?: string;
  data?: Record<string, unknown>;
}

export type Handler<Kind extends CommandKind> = (
  world: World,
  player: LivePlayer,
  payload: CommandPayloads[Kind],
) => Reply | undefined;

export type Handlers = { [Kind in CommandKind]?: Handler<Kind> };

/** A rule's outcome as an answer. One that changed nothing is a refusal in the rule's own words. */
export function settle(world: World, player: LivePlayer, outcome: Outcome | undefined): Reply {
  if (!outcome) throw new Refusal("INVALID_STATE", "That can't be done here.");
  const message = world.apply(player, outcome);
  if (!outcome.changes && message) throw new Refusal("INVALID_STATE", message);
  return { message };
}
