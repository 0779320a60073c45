import type { GameState } from "@brindova/protocol/gameState";
import { useEffect, useState } from "react";
import { ownOrFirstCrew } from "../harbour/scene/place";

const WORKING_MS = 250;
const WAITING_MS = 1000;

/** The server's time, going on between two snapshots while anything counts down. */
export function useHudClock(game: GameState): number {
  const { now } = game;
  /** What has passed since a snapshot. A newer one starts from 0 by itself, without another drawing. */
  const [passed, setPassed] = useState({ since: now, ms: 0 });
  const pace = paceOf(game);
  useEffect(() => {
    if (pace === 0) return;
    const start = performance.now();
    const timer = setInterval(() => setPassed({ since: now, ms: performance.now() - start }), pace);
    return () => clearInterval(timer);
  }, [now, pace]);
  return passed.since === now ? now + passed.ms : now;
}

function paceOf(game: GameState): number {
  const { you, activities, encounter, invites, now } = game;
  if (you.interaction || activities.some(({ status }) => status === "channeling")) return WORKING_MS;
  const ends = [you.cooldownUntil, you.bag?.vigorUntil, you.characterStats?.wellRestedUntil];
  const isRunning =
    encounter !== undefined ||
    invites.some(({ to, expiresAt }) => to === you.id && expiresAt > now) ||
    (ownOrFirstCrew(game)?.proposal?.expiresAt ?? 0) > now ||
    activities.some(({ status }) => status === "waiting") ||
    ends.some((end) => end !== undefined && end > now);
  return isRunning ? WAITING_MS : 0;
}
