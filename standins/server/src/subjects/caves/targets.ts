import { TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import type { GameTarget } from "@brindova/protocol/gameState";
import type { MazeMember } from "@brindova/rules/labyrinth/run";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { mazeThings } from "@brindova/rules/labyrinth/things";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { target } from "../../world/targets";

/** What somebody in a labyrinth can use or drive off, as far as they have seen it. */
export function mazeTargets(member: MazeMember): GameTarget[] {
  const { critters } = mazeRunView(member, Date.now());
  return [
    ...critters.map((critter) =>
      target(MAZE_TARGETS.critter(critter.id), TUNNEL_CRITTER_ECOLOGY[critter.species].name, critter),
    ),
    ...mazeThings(member).map((thing) => target(thing.id, thing.label, thing)),
  ];
}
