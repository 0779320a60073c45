import { INTERIOR_MACHINES, machineWorldPosition } from "@brindova/content/machines";
import { scribeScroll } from "@brindova/rules/play/scrolls";
import { machinesIn } from "../../world/buildings";
import type { PlacedStructure } from "../../world/records";
import { settle } from "../../world/settle";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import type { Subject } from "../subject";
import { requireMachine } from "./machine";
import { craft, quote } from "./quotes";

/** Making things at a machine: first the exact price, then the piece. */
export const CRAFTING: Subject = {
  commands: {
    CRAFT_QUOTE: quote,
    CRAFT_ITEM: craft,
    SCROLL_SCRIBE: (world, player, { structure_id, scroll_id }) => {
      requireMachine(world, player, structure_id, "MACHINE_DRAFTING");
      return settle(world, player, scribeScroll(world.goodsOf(player), scroll_id));
    },
  },
  around: ({ structures }) => benches(structures),
  use: {
    machine: (world, player, id) => {
      const [structureId, machineId = ""] = id.split(":");
      requireMachine(world, player, structureId, machineId);
      const open_panel = machineId === "MACHINE_DRAFTING" ? "studio" : "craft";
      return { data: { open_panel, structure_id: structureId, machine_id: machineId } };
    },
  },
};

/** Crafting pavilions serve everybody, so all see the same. */
const benches = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ complete }) => complete)
    .flatMap((structure) =>
      machinesIn(structure).map((id) => {
        const machine = INTERIOR_MACHINES[id];
        const place = machineWorldPosition(structure, machine);
        return target(`machine:${structure.id}:${id}`, machine.name, place, "CRAFT");
      }),
    ),
);
