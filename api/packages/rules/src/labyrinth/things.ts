import { MAZE_SEALS } from "@brindova/content/tunnel-maze/tables";
import { isUsable, type UsableId } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import { mazeCellCentre } from "./grid";
import { isKnownToMember, type MazeMember } from "./run";
import type { MazeCell } from "./sight";
import { MAZE_TARGETS } from "./targets";

interface MazeThing extends Point {
  id: UsableId;
  label: string;
}

/** What somebody in a labyrinth can use, as far as they have seen it. Creatures are no things. */
export function mazeThings(member: MazeMember): MazeThing[] {
  const { run } = member;
  const { seals, vault, entrance, sluices, decoy, returnSeam } = run.layout;
  const { pulledSeals, sluicesOpened, strongboxClaimed, decoyOpened, seamOpened } = run;
  const at = (id: UsableId, label: string, cell: MazeCell, isThere = true): MazeThing[] =>
    isThere && isKnownToMember(member, cell) ? [{ id, label, ...mazeCellCentre(cell.gx, cell.gy) }] : [];
  return [
    ...seals.flatMap((seal) =>
      at(MAZE_TARGETS.seal(seal.sealId), MAZE_SEALS[seal.sealId].label, seal, !pulledSeals.has(seal.sealId)),
    ),
    ...at(MAZE_TARGETS.vault, "Deep Vault", vault, !strongboxClaimed),
    ...at(MAZE_TARGETS.exit, "Exit Stairs", entrance),
    ...sluices.flatMap((sluice) =>
      at(MAZE_TARGETS.sluice(sluice.id), "Sluice Wheel", sluice, !sluicesOpened.has(sluice.id)),
    ),
    ...at(MAZE_TARGETS.decoy, "Wreckage Coffer", decoy, !decoyOpened),
    ...at(MAZE_TARGETS.seam, "Cracked Seam", returnSeam, !seamOpened && returnSeam !== entrance),
  ];
}

/** Whether it is a coffer, a sluice or a seam. They are listed only until somebody opens them. */
export const isClosedInMaze = ({ id }: { id: string }): boolean =>
  isUsable(id, "maze-decoy") || isUsable(id, "maze-sluice") || isUsable(id, "maze-seam");
