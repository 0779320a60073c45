import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { commitmentOf } from "../../scene/contribution";
import { ownCrew, targetOf } from "../scene/place";
import type { ShellState } from "./store";

/** A thing that the player had chosen, and that somebody else was done with first. */
export interface Finished {
  target: GameTarget;
  /** Nobody, where the world does not tell who it was. */
  by?: string;
  /** By the server's clock. */
  at: number;
}

/** Long enough to read a card and press its button. */
const READING_MS = 5000;

/** What the next state of the world makes of the player's choice. Only on expeditions several work at the same things. */
export function finishedAfter(
  { snapshot, selected, used, finished }: Pick<ShellState, "snapshot" | "selected" | "used" | "finished">,
  game: GameState,
): Finished | null {
  const before = snapshot?.game;
  if (!before || !game.encounter || before.encounter?.id !== game.encounter.id) return null;
  // The great moment at the end is for looking at.
  if (game.encounter.closed) return null;
  const target = targetOf(before, selected);
  if (!target) return finished && !selected && game.now - finished.at < READING_MS ? finished : null;
  // Whoever gives power elsewhere keeps the card that lets go of it.
  if (targetOf(game, selected) || commitmentOf(game.activities, game.you.id)) return null;
  const by = doerOf(before, game, target.id);
  return by || used !== target.id ? { target, by, at: game.now } : null;
}

/** Whoever gave all its power, or whom the world names with what has just happened: "Mara · The order holds." */
function doerOf(before: GameState, game: GameState, id: string): string | undefined {
  const mates = ownCrew(game)?.members.filter(({ accountId }) => accountId !== game.you.id) ?? [];
  const givers = before.activities
    .filter(({ targetId, status }) => targetId === id && status === "channeling")
    .flatMap(({ sources }) => sources.map(({ controllerId }) => controllerId));
  const { effect } = game.encounter ?? {};
  const news = effect && effect.serial !== before.encounter?.effect.serial ? effect.reason : "";
  const doer = mates.find(({ accountId, characterName, username }) =>
    givers.length > 0
      ? givers.every((giver) => giver === accountId)
      : news.startsWith(`${characterName || username} · `),
  );
  return doer && (doer.characterName || doer.username);
}
