/*
 * Works out what a home has, from the structures that the account owns and from shared workshops
 * whose service reaches its house. The results are derived anew from the world on each call and
 * change nothing, and they feed both the player's own view and the checks before a building is
 * staked. Finished buildings open the way to others, while the used allowance also counts
 * unfinished ones.
 */
import { COMMISSIONED_DEPENDENCY_IDS } from "@brindova/content/buildings/hierarchy-data";
import { HOUSE_LAYOUT_LIMIT } from "@brindova/content/game/home-island";
import { type BuildingTemplateId, isHomeDecoration } from "@brindova/content/game/templates";
import { HOME_INFRASTRUCTURE_LIMIT, homeInfrastructureUnits } from "@brindova/content/guilds";
import { hasMachines } from "@brindova/content/machines";
import type { Player } from "@brindova/protocol/gameState";
import { structureDoor } from "@brindova/rules/game/collision";
import { servesHome } from "@brindova/rules/game/placement";
import { machinesIn } from "../../world/buildings";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { unitsOfStarter, worksOf } from "../hearts/works";

type HomeInfrastructure = NonNullable<Player["homeInfrastructure"]>;

/** What a player's home has, and how much of its allowance that takes. Sites count as soon as they are staked. */
export function infrastructureOf(world: World, player: LivePlayer): HomeInfrastructure {
  const { account, record } = player;
  const owned = world.ownedBy(account.id);
  const built = owned.filter(({ complete }) => complete);
  // Sets drop duplicates: two finished cabins make one entry here, though both still count towards
  // `used`.
  const installedBuildings = [...new Set(built.map(({ templateId }) => templateId as BuildingTemplateId))];
  const installedMachines = [...new Set(built.flatMap(machinesIn))];
  const shared = sharedWith(world, account.id);
  // Four sources count as having stood: own buildings, their machines, what was commissioned
  // earlier, and shared stations with their machines. Something taken down therefore still
  // satisfies a requirement through `record.commissioned`.
  const stood = new Set<string>([
    ...installedBuildings,
    ...installedMachines,
    ...record.commissioned,
    ...shared.flatMap((station) => [station.templateId, ...machinesIn(station)]),
  ]);
  const heart = unitsOfStarter(worksOf(world, player));
  // The sum starts from the units of the starter works and not from zero. `commissioned` keeps the
  // order of the fixed list and leaves out ids that aren't in it. Cutting the buildings to 32
  // happens after `stood` was filled, so it can't hide a commissioned one.
  return {
    used: owned.reduce((sum, { templateId, tier }) => sum + homeInfrastructureUnits(templateId, tier), heart),
    limit: HOME_INFRASTRUCTURE_LIMIT,
    commissioned: COMMISSIONED_DEPENDENCY_IDS.filter((id) => stood.has(id)),
    installedBuildings: installedBuildings.slice(0, 32),
    installedMachines,
  };
}

const stationsOf = unsaved((structures: readonly PlacedStructure[]) =>
  structures.filter(({ templateId, complete }) => complete && hasMachines(templateId)),
);

/** Nobody can build a second workshop beside one that serves their house, so that one opens the way to other buildings. */
function sharedWith(world: World, accountId: string): PlacedStructure[] {
  const house = world.homeOf(accountId);
  // Without a house there is no door to measure from, so no station is shared.
  if (!house) return [];
  const home = structureDoor(house).door;
  return stationsOf(world.structures).filter((station) => servesHome(station, home));
}

export function decorationsOf(world: World, { account }: LivePlayer): NonNullable<Player["homeDecorations"]> {
  const own = world.ownedBy(account.id);
  // Furnishings inside count against the same limit as decorations outside: 3 decorations and a
  // house with 2 and 4 furnishings on its floors make 9.
  const furnishings = own.reduce((sum, { floors }) => sum + (floors?.furnishings.length ?? 0), 0);
  return {
    used: own.filter(({ templateId }) => isHomeDecoration(templateId)).length + furnishings,
    limit: HOUSE_LAYOUT_LIMIT,
  };
}
