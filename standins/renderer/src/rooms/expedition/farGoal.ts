import { awaitedBay } from "@brindova/content/expeditions/hall-guide";
import type { ObservatoryFrame } from "../../records";
import { CELL_M } from "../../scene";

/** How near somebody is busy with a bay. */
const AT_WORK_M = 9;
/** How near one sees what is marked, even on a phone. */
const IN_SIGHT_M = 7;

interface Spot {
  x: number;
  z: number;
}

/** The next control for somebody at `feet`, if they are at no work and can't see it from there. */
export function farGoal(
  { room, stations, bays }: ObservatoryFrame,
  next: readonly string[],
  feet: Spot,
): Spot | undefined {
  const away = ({ x, z }: Spot) => Math.hypot(x - feet.x, z - feet.z);
  const hasWork = (bay: (typeof bays)[number]) => !bay.operated && !(bay.ordered && awaitedBay(bay, bays));
  if (bays.some((bay) => hasWork(bay) && away(bay) < AT_WORK_M)) return undefined;
  const isInHall = feet.x >= room.x && feet.z <= room.z + room.height * CELL_M;
  const [goal] = stations
    .filter(({ id }) => next.includes(id) && (id === "observatory-door") !== isInHall)
    .sort((one, other) => away(one) - away(other));
  return goal && away(goal) > IN_SIGHT_M ? goal : undefined;
}
