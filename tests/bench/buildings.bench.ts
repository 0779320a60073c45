import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { checkBuildingRequirements } from "@brindova/content/buildings/requirements";
import { INTERIOR_MACHINES } from "@brindova/content/machines";
import type { Benchmark } from "./measure";

/** What a server tells about a home, as the building list receives it with each snapshot. */
const RECORD = JSON.stringify({
  level: 12,
  installedBuildings: Object.keys(BUILDING_HIERARCHY).slice(0, 32),
  installedMachines: Object.keys(INTERIOR_MACHINES),
  commissioned: ["WORKSHOP", "FENCE_WOOD", "FARM_PLOT", "MACHINE_WORKBENCH"],
});
const ROUNDS = 2000;

function parse() {
  return JSON.parse(RECORD) as Record<"installedBuildings" | "installedMachines" | "commissioned", string[]>;
}

function timeMs(work: () => unknown): number {
  const start = performance.now();
  for (let round = 0; round < ROUNDS; round++) work();
  return performance.now() - start;
}

export default {
  title: "Buildings: what one more building needs, next to reading the record that it is checked against",
  run() {
    const home = parse();
    const [buildings, machines, commissioned] = [
      new Set(home.installedBuildings),
      new Set(home.installedMachines),
      new Set(home.commissioned),
    ];
    const check = () => checkBuildingRequirements("FOUNDRY", 12, buildings, machines, commissioned);
    const reading: number[] = [];
    const checking: number[] = [];
    // In turns, so that a busy moment of the machine meets both. The best time is the one that nothing held up.
    for (let run = 0; run < 40; run++) {
      reading.push(timeMs(parse));
      checking.push(timeMs(check));
    }
    const value = Math.min(...checking) / Math.min(...reading);
    return [{ label: "a requirement checked / JSON.parse", value, unit: "×", atMost: 0.7 }];
  },
} satisfies Benchmark;
