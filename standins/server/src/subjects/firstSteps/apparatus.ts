import type { GameTarget } from "@brindova/protocol/gameState";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import type { Use } from "../subject";
import { FINDS } from "./finds";

/** On the free floor, where the table does not take the taps. */
const FLOOR = { x: 184, y: 132 };

const APPARATUS = {
  "tutorial-relay": { label: "Coastal relay", action: "RELAY", ...FLOOR },
  "tutorial-compass": { label: "Wayfinder Compass", action: "RECOVER", ...FLOOR },
  "install-compass": { label: "Compass pedestal", action: "INSTALL", ...FLOOR },
} as const;

type ApparatusId = keyof typeof APPARATUS;

/** What waits on the ground floor of the player's own house once a lantern shines beside it. */
export function apparatusOf(world: World, { account, record }: LivePlayer): GameTarget[] {
  const { tutorial, assembly, surface } = record;
  if (surface?.homeId !== record.homeId || surface.floor !== 0) return [];
  const hasLantern = world.builtBy(account.id).some(({ templateId }) => templateId === "LANTERN");
  if (!assembly || !hasLantern || tutorial.salvage.length < FINDS || tutorial.complete) return [];
  const id: ApparatusId = !tutorial.relay
    ? "tutorial-relay"
    : tutorial.compass
      ? "install-compass"
      : "tutorial-compass";
  return [{ id, ...APPARATUS[id] }];
}

export const useApparatus: Use = (world, player, _, targetId) => {
  const { record } = player;
  const isHere = apparatusOf(world, player).some(({ id }) => id === targetId);
  if (!isHere) throw new Refusal("OUT_OF_REACH", "Walk closer to use that.");
  const { tutorial } = record;
  const compass = tutorial.relay;
  const complete = tutorial.compass;
  record.tutorial = { ...tutorial, relay: true, compass, complete };
  record.stateVersion++;
  world.changed();
  if (complete)
    return { message: "The Compass is installed. Your coastal skiff lies at the shore near your House." };
  return { message: compass ? "You recovered the Wayfinder Compass." : "The relay hums: it is attuned." };
};
