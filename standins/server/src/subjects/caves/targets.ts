import { MAZE_SEALS, TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import type { UsableId } from "@brindova/content/usables";
import type { GameTarget } from "@brindova/protocol/gameState";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { isKnownInMaze, type MazeMember } from "@brindova/rules/labyrinth/run";
import type { MazeCell } from "@brindova/rules/labyrinth/sight";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { target } from "../../world/targets";

/** What somebody in a labyrinth can use, as far as they have seen it. */
export function mazeTargets(member: MazeMember): GameTarget[] {
  const { run } = member;
  const { seals, vault, entrance, sluices, decoy, returnSeam } = run.layout;
  const { pulledSeals, sluicesOpened, strongboxClaimed, decoyOpened, seamOpened } = run;
  const at = (id: UsableId, label: string, cell: MazeCell, isThere = true): GameTarget[] =>
    isThere && isKnownInMaze(run, cell) ? [target(id, label, mazeCellCentre(cell.gx, cell.gy))] : [];
  return [
    ...mazeRunView(member, Date.now()).critters.map(({ id, species, x, y }) =>
      target(MAZE_TARGETS.critter(id), TUNNEL_CRITTER_ECOLOGY[species].name, { x, y }),
    ),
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
