/*
 * Plugs the garden into the server as one subject: new records start with a garden, CULTIVATION
 * commands go to the garden work, and greenhouses and beds show up around a player and open their
 * panel.
 */
import { type Garden, gardenProfile, newGarden } from "@brindova/rules/play/garden/record";
import { stationProgress } from "@brindova/rules/play/garden/stations";
import type { Subject } from "../../world/subject";
import { takeUp } from "./planting";
import { gardenAt, gardensAround, stationOf } from "./stations";
import { cultivate } from "./work";

declare module "../../world/records" {
  interface PlayerRecord {
    garden: Garden;
  }
}

/** Flowers and reeds: lessons, beds, hybrids, and the greenhouses where all may grow them. */
export const GARDEN: Subject = {
  newPlayer: () => ({ garden: newGarden() }),
  commands: { CULTIVATION: cultivate },
  around: gardensAround,
  use: {
    cultivation: (world, player, id) => {
      // Called for its refusal alone: a bed of somebody else throws here, before the panel opens.
      gardenAt(world, player, id);
      return { data: { open_panel: "cultivation", structure_id: id } };
    },
  },
  building: (structure) => {
    const station = stationOf(structure);
    // A finished greenhouse with nothing stored still shows progress, because stationOf makes up a
    // starting station.
    return station ? { cultivation: stationProgress(station) } : {};
  },
  you: (_world, { record }) => ({ cultivation: gardenProfile(record.garden) }),
  removed: takeUp,
};
