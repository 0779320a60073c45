import { HEART_FITTINGS } from "@brindova/content/game/home-island";
import type { GameTarget } from "@brindova/protocol/gameState";
import { structureDoor } from "@brindova/rules/game/collision";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../players";
import type { World } from "../World";
import type { Reply } from "./handler";
import { requireReach } from "./reach";

/** The way of a newcomer: a heart on the house, three finds, a lantern, and the compass. */

const DOOR_REACH = 160;
const FINDS = 3;

type HeartId = keyof typeof HEART_FITTINGS;

export function isHeart(templateId: string): templateId is HeartId {
  return Object.hasOwn(HEART_FITTINGS, templateId);
}

export function fitHeart(world: World, player: LivePlayer, templateId: HeartId): Reply {
  const { account, record } = player;
  const house = world.homeOf(account.id);
  requireReach(
    player,
    house && structureDoor(house).door,
    DOOR_REACH,
    "Stand beside the doorway of your House.",
  );
  if (record.assembly) throw new Refusal("INVALID_STATE", "Your House has its heart already.");
  const { family } = HEART_FITTINGS[templateId];
  record.assembly = {
    // By the id of its house one sees that it was mounted there.
    ...{ id: house!.id, templateId, version: 1, revision: 1, family, branch: "base", starter: true },
    paid: { Vurozore: 0, Vudadorov: 0 },
  };
  record.stateVersion++;
  world.changed();
  return { message: `${family} heart fitted.` };
}

/** Wood that is gathered with a heart at home counts, three times. */
export function countFind({ record }: LivePlayer, itemId: string): void {
  const { tutorial, assembly } = record;
  const { salvage } = tutorial;
  if (!assembly || tutorial.complete || itemId !== "VUROZORE" || salvage.length >= FINDS) return;
  record.tutorial = { ...tutorial, salvage: [...salvage, salvage.length] };
}

/** On the free floor, where the table does not take the taps. */
const FLOOR = { x: 184, y: 132 };

const APPARATUS = {
  "tutorial-relay": { label: "Coastal relay", action: "RELAY", ...FLOOR },
  "tutorial-compass": { label: "Wayfinder Compass", action: "RECOVER", ...FLOOR },
  "install-compass": { label: "Compass pedestal", action: "INSTALL", ...FLOOR },
} as const;

type ApparatusId = keyof typeof APPARATUS;

/** What waits in the player's house once a lantern shines beside it. */
export function apparatusOf(world: World, { account, record }: LivePlayer): GameTarget[] {
  const { tutorial, assembly } = record;
  const hasLantern = world.builtBy(account.id).some(({ templateId }) => templateId === "LANTERN");
  if (!assembly || !hasLantern || tutorial.salvage.length < FINDS || tutorial.complete) return [];
  const id: ApparatusId = !tutorial.relay
    ? "tutorial-relay"
    : tutorial.compass
      ? "install-compass"
      : "tutorial-compass";
  return [{ id, ...APPARATUS[id] }];
}

export function useApparatus(world: World, player: LivePlayer, id: string): Reply | undefined {
  if (!apparatusOf(world, player).some((target) => target.id === id)) return undefined;
  const { record } = player;
  const { tutorial } = record;
  const relay = true;
  const compass = tutorial.relay;
  const complete = tutorial.compass;
  record.tutorial = { ...tutorial, relay, compass, complete };
  record.stateVersion++;
  world.changed();
  if (complete) return { message: "The Compass is installed. The sea lies open." };
  return { message: compass ? "You recovered the Wayfinder Compass." : "The relay hums: it is attuned." };
}
