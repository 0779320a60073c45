import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { planeDistance } from "@brindova/rules/game/tiles";
import { commitmentOf } from "../../scene/contribution";
import { crewmatesOf } from "../../scene/whereabouts";
import { targetOf } from "../scene/place";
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

/** In world units: so near to a thing stands whoever works at it. */
const AT_WORK = 48;
/** By so much an answer of the server can differ from the time that it told before. */
const A_TICK_MS = 150;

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
  const by = doerOf(snapshot, game, target);
  return by || used !== target.id ? { target, by, at: game.now } : null;
}

/** The friend who gave all its power, who carries it now or did before, or who has just worked there. */
function doerOf(
  { game: before, entities }: Snapshot,
  game: GameState,
  target: GameTarget,
): string | undefined {
  const { you } = game;
  const own = before.you.interaction;
  if (own?.targetId === target.id && own.endsAt <= game.now + A_TICK_MS) return undefined;
  const givers = before.activities
    .filter(({ targetId, status }) => targetId === target.id && status === "channeling")
    .flatMap(({ sources }) => sources.map(({ controllerId }) => controllerId));
  const workers = entities
    .filter(
      ({ id, pose, ...at }) => id !== you.id && pose === "operate" && planeDistance(at, target) <= AT_WORK,
    )
    .map(({ id }) => id);
  const carrier = carrierOf(before.encounter, game.encounter, target.id);
  const doers = new Set(givers.length > 0 ? givers : carrier ? [carrier] : workers);
  const doer = doers.size === 1 ? crewmatesOf(game).find(({ accountId }) => doers.has(accountId)) : undefined;
  return doer && (doer.characterName || doer.username);
}

/** Whoever has taken the thing up, or has put there what they carried. */
function carrierOf(before: GameState["encounter"], now: GameState["encounter"], id: string) {
  const taken = [
    ...(now?.vessels ?? []).map(({ index, carrier }) => ({ id: `seed-${index}`, carrier })),
    ...(now?.bays ?? []).map(({ carrier }, bay) => ({ id: `coupling-${bay}`, carrier })),
  ];
  const planted = now?.vessels?.find(({ bedId }) => id === `plant-${bedId}`)?.index;
  const carried = before?.vessels?.find(({ index }) => index === planted);
  return (taken.find((one) => one.id === id) ?? carried)?.carrier;
}
