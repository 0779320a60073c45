import type { GameState } from "@brindova/protocol/gameState";
import { useEffect, useState } from "react";

const WORKING_MS = 250;
const WAITING_MS = 1000;

/** The server's time, going on between two snapshots while anything counts down. */
export function useHudClock(game: GameState): number {
  const { now } = game;
  const [time, setTime] = useState(now);
  const pace = paceOf(game);
  useEffect(() => {
    setTime(now);
    if (pace === 0) return;
    const since = performance.now();
    const timer = setInterval(() => setTime(now + performance.now() - since), pace);
    return () => clearInterval(timer);
  }, [now, pace]);
  return time;
}

function paceOf({ you, activities, encounter, invites, now }: GameState): number {
  if (you.interaction || activities.some(({ status }) => status === "channeling")) return WORKING_MS;
  const ends = [you.cooldownUntil, you.bag?.vigorUntil, you.characterStats?.wellRestedUntil];
  const isRunning =
    encounter !== undefined ||
    invites.some(({ to }) => to === you.id) ||
    activities.some(({ status }) => status === "waiting") ||
    ends.some((end) => end !== undefined && end > now);
  return isRunning ? WAITING_MS : 0;
}
