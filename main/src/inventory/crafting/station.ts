import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { Player } from "@brindova/protocol/gameState";
import type { ResultData } from "@brindova/protocol/messages";
import type { CraftQuote } from "./CraftQuoteReview";
import { isStanding } from "./QuotedWork";

/** What the shelves of a station are given: each shows one craft, and asks for things at the machine where it stands. */

/** Adds the station and its machine to what is asked. */
export type StationSend = <Kind extends CommandKind>(
  kind: Kind,
  payload: Omit<CommandPayloads[Kind], "structure_id" | "machine_id">,
  succeeded?: (data: ResultData) => void,
) => void;

export type Components = NonNullable<Player["pavilionComponents"]>;

export interface CraftShelf<View> {
  view: View;
  /** The fitted parts that the player holds. */
  parts: Components;
  pending: boolean;
  send: StationSend;
  /** Looks for what is missing. */
  onFindResource?(focusId: string): void;
}

export function isOpenQuote(quote: CraftQuote | null, recipeId: string): boolean {
  return quote?.recipeId === recipeId && isStanding(quote);
}
