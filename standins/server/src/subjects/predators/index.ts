import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { WorldPredator } from "@brindova/protocol/encounter";
import { Budget } from "../../budget";
import { nearest } from "../../world/nearest";
import { isOutside, type LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { Moment, World } from "../../world/World";
import { type Predator, WILD_PREDATORS } from "./packs";

/** How bold one is after somebody pushed it back. Nobody needs that after a new start. */
interface Mood {
  resolve: number;
  pushedAt: number;
}

const MOST = 24;
const RETREATS_MS = 90_000;
/** Anyone who is left alone for so long is as bold as before. */
const RECOVERS_MS = 40_000;
/** The hunt leads away from the den, and differently for everybody. */
const HUNTING_GROUND = 1.7;
const ARM_M = 8;

const moodsIn = unsaved((_world: World) => new Map<string, Mood>());
/** Tapping faster pushes no harder. */
const pushesLeft = unsaved((_player: LivePlayer) => new Budget(1, 2));
const shownNow = unsaved(({ world }: Moment) => WILD_PREDATORS.map((predator) => shown(world, predator)));

/** Animals of the wilds that hunt whoever comes near. They hurt nobody: one pushes them back, or yields. */
export const PREDATORS: Subject = {
  commands: {
    PREDATOR_REPEL(world, player, { predator_id }) {
      const predator = WILD_PREDATORS.find(({ id }) => id === predator_id);
      const reach = ((predator?.aggroM ?? 0) * HUNTING_GROUND + ARM_M) * UNITS_PER_METRE;
      requireReach(player, predator, reach, "It is too far away to push it back.");
      const { resolve } = moodOf(world, predator);
      if (resolve > 0 && pushesLeft(player).take()) {
        moodsIn(world).set(predator.id, { resolve: resolve - 1, pushedAt: Date.now() });
      }
      return undefined;
    },
  },
  game: (world, player) => {
    if (!isOutside(player)) return {};
    return { worldPredators: nearest(shownNow(world.moment), player.record.position, (one) => one, MOST) };
  },
};

function shown(world: World, predator: Predator): WorldPredator {
  const { resolve, pushedAt } = moodOf(world, predator);
  return { ...predator, resolve, retreatedUntilMs: resolve > 0 ? 0 : pushedAt + RETREATS_MS };
}

function moodOf(world: World, { id, maxResolve }: Predator): Mood {
  const mood = moodsIn(world).get(id);
  const isOver = !mood || Date.now() - mood.pushedAt >= (mood.resolve > 0 ? RECOVERS_MS : RETREATS_MS);
  return isOver ? { resolve: maxResolve, pushedAt: 0 } : mood;
}
