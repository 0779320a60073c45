import { COMMISSIONED_DEPENDENCY_IDS } from "@brindova/content/buildings/hierarchy-data";
import { HOUSE_LAYOUT_LIMIT } from "@brindova/content/game/home-island";
import { type BuildingTemplateId, isHomeDecoration } from "@brindova/content/game/templates";
import { HOME_INFRASTRUCTURE_LIMIT, homeInfrastructureUnits } from "@brindova/content/guilds";
import type { Player } from "@brindova/protocol/gameState";
import { machinesIn } from "../../world/buildings";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { unitsOfStarter, worksOf } from "../hearts/works";

type HomeInfrastructure = NonNullable<Player["homeInfrastructure"]>;

/** What a player's home has, and how much of its allowance that takes. Sites count as soon as they are staked. */
export function infrastructureOf(world: World, player: LivePlayer): HomeInfrastructure {
  const { account, record } = player;
  const owned = world.ownedBy(account.id);
  const built = owned.filter(({ complete }) => complete);
  const installedBuildings = [...new Set(built.map(({ templateId }) => templateId as BuildingTemplateId))];
  const installedMachines = [...new Set(built.flatMap(machinesIn))];
  const stood = new Set<string>([...installedBuildings, ...installedMachines, ...record.commissioned]);
  const heart = unitsOfStarter(worksOf(world, player));
  return {
    used: owned.reduce((sum, { templateId, tier }) => sum + homeInfrastructureUnits(templateId, tier), heart),
    limit: HOME_INFRASTRUCTURE_LIMIT,
    commissioned: COMMISSIONED_DEPENDENCY_IDS.filter((id) => stood.has(id)),
    installedBuildings: installedBuildings.slice(0, 32),
    installedMachines,
  };
}

export function decorationsOf(world: World, { account }: LivePlayer): NonNullable<Player["homeDecorations"]> {
  const own = world.ownedBy(account.id);
  const furnishings = own.reduce((sum, { floors }) => sum + (floors?.furnishings.length ?? 0), 0);
  return {
    used: own.filter(({ templateId }) => isHomeDecoration(templateId)).length + furnishings,
    limit: HOUSE_LAYOUT_LIMIT,
  };
}
