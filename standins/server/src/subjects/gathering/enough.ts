import type { Inventory } from "@brindova/content/items/types";
import { legacyResourceCounts } from "@brindova/rules/inventory/counts";
import { missingMaterials, newSite } from "@brindova/rules/play/sites";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

const MATERIALS = { Vurozore: "Wood", Shorestone: "Stone" } as const;

/**
 * What a newcomer reads whose pack has just come to hold all the wood or stone that their first House takes. Whoever
 * gathers on has a reason, and hears no more of it.
 */
export function enoughForHouse(world: World, player: LivePlayer, before: Inventory): string | undefined {
  const { account, record } = player;
  if (world.homeOf(account.id)) return undefined;
  const own = world.ownedBy(account.id).find(({ templateId }) => templateId === "CABIN");
  const site =
    own ?? newSite({ id: "", templateId: "CABIN", x: 0, y: 0, rotation: 0 }, account.specialization);
  const needed = missingMaterials(site);
  const [had, has] = [legacyResourceCounts(before), legacyResourceCounts(record.bag)];
  const full = (["Vurozore", "Shorestone"] as const).find(
    (material) => had[material] < needed[material] && has[material] >= needed[material],
  );
  return full && `That is enough ${MATERIALS[full]} for your House.`;
}
