import { getMachine, machinesOfBuilding, machineWorldPosition } from "@brindova/content/machines";
import { isFreeFor, ownStationAt } from "../../world/stations";
import { target } from "../../world/targets";
import type { Subject } from "../subject";
import { craft, quote } from "./quotes";

/** Making things at a machine: first the exact price, then the piece. */
export const CRAFTING: Subject = {
  commands: { CRAFT_QUOTE: quote, CRAFT_ITEM: craft },
  around: ({ structures }, { account }) =>
    structures
      .filter((structure) => structure.complete && isFreeFor(structure, account.id))
      .flatMap((structure) =>
        machinesOfBuilding(structure.templateId).map((machine) => {
          const place = machineWorldPosition(structure, machine);
          return target(`machine:${structure.id}:${machine.id}`, machine.name, place, "CRAFT");
        }),
      ),
  use: {
    machine: (world, player, id) => {
      const [structureId, machineId = ""] = id.split(":");
      const machine = getMachine(machineId);
      ownStationAt(world, player, structureId, machine ? [machine.building] : [], (station) =>
        machineWorldPosition(station, machine!),
      );
      return { data: { open_panel: "craft", structure_id: structureId, machine_id: machineId } };
    },
  },
};
