import type { WorldPredator } from "@brindova/protocol/encounter";
import { nearest } from "../../world/nearest";
import { isOutside, type LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import type { Subject } from "../subject";
import { PREDATORS as ALL } from "./packs";

/** How one of them feels, if not as ever. Nobody needs that after a new start. */
interface Mood {
  resolve: number;
  pushedAt: number;
  retreatedUntil: number;
}

const MOST = 24;
const RETREATS_MS = 90_000;
/** Who is left alone for so long is as bold as before. */
const RECOVERS_MS = 40_000;
/** Tapping faster pushes no harder. */
const PUSH_MS = 500;
/** The hunt leads away from the den, and differently for everybody. */
const HUNTING_GROUND = 1.7;
const ARM_M = 8;

const moodsIn = unsaved((_world: World) => new Map<string, Mood>());
const pushes = unsaved((_player: LivePlayer) => ({ at: 0 }));

/** Animals of the wilds that hunt whoever comes near. They hurt nobody: one pushes them back, or yields. */
export const PREDATORS: Subject = {
  commands: {
    PREDATOR_REPEL(world, player, { predator_id }) {
      const predator = ALL.find(({ id }) => id === predator_id);
      const reach = ((predator?.aggroM ?? 0) * HUNTING_GROUND + ARM_M) * 16;
      requireReach(player, predator, reach, "It is too far away to push it back.");
      const now = Date.now();
      const { resolve, retreatedUntil } = moodOf(world, predator.id, predator.maxResolve);
      const last = pushes(player);
      if (now < retreatedUntil || now - last.at < PUSH_MS) return undefined;
      last.at = now;
      const left = resolve - 1;
      moodsIn(world).set(predator.id, {
        ...{ resolve: left, pushedAt: now, retreatedUntil: left > 0 ? 0 : now + RETREATS_MS },
      });
      return undefined;
    },
  },
  game: (world, player) =>
    isOutside(player)
      ? {
          worldPredators: nearest(ALL, player.record.position, (one) => one, MOST).map((one) =>
            shown(world, one),
          ),
        }
      : {},
};

function shown(world: World, predator: (typeof ALL)[number]): WorldPredator {
  const { resolve, retreatedUntil } = moodOf(world, predator.id, predator.maxResolve);
  return { ...predator, resolve, retreatedUntilMs: retreatedUntil };
}

function moodOf(world: World, id: string, maxResolve: number): Mood {
  const mood = moodsIn(world).get(id);
  const now = Date.now();
  const isOver =
    !mood || (now >= mood.retreatedUntil && (mood.resolve <= 0 || now - mood.pushedAt > RECOVERS_MS));
  return isOver ? { resolve: maxResolve, pushedAt: 0, retreatedUntil: 0 } : mood;
}
