import { FINDS } from "@brindova/content/first-steps";
import { FIRST_APPARATUS } from "@brindova/content/interiors";
import type { GameTarget } from "@brindova/protocol/gameState";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { Use } from "../../world/subject";
import { target } from "../../world/targets";
import type { World } from "../../world/World";

const { relay, compass, pedestal } = FIRST_APPARATUS;

interface Apparatus {
  target: GameTarget;
  /** What has been done there already. */
  step: "relay" | "compass" | "complete";
  /** Says what it has brought, and what comes next. */
  done: string;
  /** To whoever comes too early, or once more. */
  notNow: string;
}

const RELAY: Apparatus = {
  target: target("tutorial-relay", "Coastal relay", relay),
  step: "relay",
  done: "The relay hums in the light of your Lantern and wakes the Wayfinder Compass. Take it from its stand.",
  notNow: "The relay hums already. Now see to the Compass.",
};

/** In the order in which they are used. */
const APPARATUS: readonly Apparatus[] = [
  RELAY,
  {
    target: target("tutorial-compass", "Wayfinder Compass", compass),
    step: "compass",
    done: "You hold the Wayfinder Compass, and its needle stirs. Set it on the pedestal to fix its course.",
    notNow: "The needle sleeps. Attune the Coastal relay first: it wakes the Compass.",
  },
  {
    target: target("install-compass", "Compass pedestal", pedestal),
    step: "complete",
    // The page celebrates this step, and shows the way on.
    done: "The needle settles, and points out to sea.",
    notNow: "The pedestal waits for the Wayfinder Compass.",
  },
];

export function apparatusTargets(world: World, player: LivePlayer): GameTarget[] {
  return apparatusOf(world, player).map((apparatus) => apparatus.target);
}

/**
 * What waits on the ground floor of the player's own house, or on their home island, once a lantern shines beside it:
 * first the one that is to be used now. The relay hums on, while the Compass is carried over.
 */
function apparatusOf(world: World, { account, record }: LivePlayer): Apparatus[] {
  const { tutorial, assembly, surface, island } = record;
  if (!island && (surface?.homeId !== record.homeId || surface.floor !== 0)) return [];
  const built: readonly { templateId: string }[] = island?.structures ?? world.builtBy(account.id);
  const hasLantern = built.some(({ templateId }) => templateId === "LANTERN");
  if (!assembly || !hasLantern || tutorial.salvage.length < FINDS || tutorial.complete) return [];
  const waiting = APPARATUS.filter(({ step }) => !tutorial[step]);
  return tutorial.relay ? [...waiting, RELAY] : waiting;
}

export const useApparatus: Use = (world, player, _, targetId) => {
  const { record } = player;
  const waiting = apparatusOf(world, player);
  const meant = waiting.find((apparatus) => apparatus.target.id === targetId);
  if (!meant) throw new Refusal("OUT_OF_REACH", "Walk closer to use that.");
  if (meant !== waiting[0]) throw new Refusal("INVALID_STATE", meant.notNow);
  record.tutorial = { ...record.tutorial, [meant.step]: true };
  record.stateVersion++;
  world.changed();
  return { message: record.island && meant.step === "complete" ? DONE_ON_ISLAND : meant.done };
};

/** There the page has no house to celebrate in. */
const DONE_ON_ISLAND = "The Compass holds its course. You can ask others to join your islands now.";
