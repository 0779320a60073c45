/*
 * Ties crafting into the world: it maps commands to their handlers, offers finished machines as
 * things to use, and adds a player's progress to what they see. Quotes and crafts are handled
 * elsewhere, lessons and Frames in practices, and copying scrolls here. Commands and use both name
 * a structure and a machine.
 */
import { isLookout } from "@brindova/content/home-projects/sites";
import type { ScrollId } from "@brindova/content/items/ids";
import { INTERIOR_MACHINES, machineWorldPosition } from "@brindova/content/machines";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { newPractices, type Practices } from "@brindova/rules/play/practice/practices";
import { scribeScroll } from "@brindova/rules/play/scrolls";
import { scribingStaminaCosts } from "@brindova/rules/play/skills";
import { madeOf } from "@brindova/rules/play/trade/goods";
import { Refusal } from "../../refusal";
import { machinesIn } from "../../world/buildings";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { settle } from "../../world/settle";
import type { Reply, Subject } from "../../world/subject";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { requireMachine } from "./machine";
import { creditMakers, learn, progressOf, recoverFrame, showDesign } from "./practices";
import { craft, quote } from "./quotes";

declare module "../../world/records" {
  interface PlayerRecord {
    practices: Practices;
    /** How many Frames were taken apart. Making as many again teaches nothing. */
    framesTakenApart: number;
  }
}

/** Making things at a machine: first the exact price, then the piece. */
export const CRAFTING: Subject = {
  // Gives a new player the two fields that the declaration above adds to the record.
  newPlayer: () => ({ practices: newPractices(), framesTakenApart: 0 }),
  commands: {
    CRAFT_QUOTE: quote,
    CRAFT_ITEM: craft,
    JOINERY_LEARN: learn,
    JOINERY_RECOVER: recoverFrame,
    CRAFT_DESIGN: showDesign,
    SCROLL_SCRIBE: (world, player, { structure_id, scroll_id }) => {
      const { tier } = requireMachine(world, player, structure_id, "MACHINE_DRAFTING");
      return copyScroll(world, player, scroll_id, tier);
    },
  },
  // Unfinished structures offer no machines, which agrees with requireMachine, since it refuses
  // them too.
  around: ({ structures }) => benches(structures),
  use: {
    machine: (world, player, id) => {
      // A target "machine:abc:MACHINE_WORKBENCH" arrives here as "abc:MACHINE_WORKBENCH". A
      // structure id must therefore hold no colon. Without a machine part the name is empty.
      const [structureId, machineId = ""] = id.split(":");
      requireMachine(world, player, structureId, machineId);
      const open_panel = machineId === "MACHINE_DRAFTING" ? "studio" : "craft";
      return { data: { open_panel, structure_id: structureId, machine_id: machineId } };
    },
  },
  you: (world, player) => ({
    ...progressOf(player),
    scribingStaminaCosts: scribingStaminaCosts(world.goodsOf(player), Date.now()),
  }),
  // A finished building credits the makers of the parts in it, and one without parts credits
  // nobody.
  finished: (world, { templateId, parts = [] }) => {
    if (templateId === "WAYBOARD") creditMakers(world, "wayboard", parts);
    if (templateId === "GREENHOUSE") creditMakers(world, "greenhouse", parts);
    if (templateId === "CHART_HOUSE") creditMakers(world, "chartHouse", parts);
    if (isLookout(templateId)) creditMakers(world, "lookout", parts);
  },
};

/** It takes a good breath. */
function copyScroll(world: World, player: LivePlayer, scrollId: ScrollId, studioTier?: number): Reply {
  const maker = makerOf(world, player);
  const { stamina } = maker.charStats;
  // A scroll without a listed cost takes no stamina. With a cost of 20, somebody who has exactly
  // 20 may still copy and is left with 0.
  const cost = scribingStaminaCosts(maker, Date.now())[scrollId] ?? 0;
  if (stamina < cost) throw new Refusal("INVALID_STATE", `Copying this takes ${cost} stamina. Rest first.`);
  // The stamina is taken from a copy, so maker stays as it was and madeOf can be given both the
  // state before and the result.
  const tired = { ...maker, charStats: { ...maker.charStats, stamina: stamina - cost } };
  const { materials: inputs } = SCROLLS_BY_ID[scrollId].scribeCost;
  const copied = scribeScroll(tired, scrollId, studioTier);
  return settle(world, player, madeOf(maker, copied, { inputs, outputItemId: scrollId }));
}

/** Crafting pavilions serve everybody, so all see the same. */
const benches = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ complete }) => complete)
    .flatMap((structure) =>
      machinesIn(structure).map((id) => {
        const machine = INTERIOR_MACHINES[id];
        const place = machineWorldPosition(structure, machine);
        // The id has to keep this form, because the machine handler above splits it again.
        return target(`machine:${structure.id}:${id}`, machine.name, place);
      }),
    ),
);
