import type { Inventory } from "@brindova/content/items/types";
import { legacyResourceCounts } from "@brindova/rules/inventory/counts";
import { resourceName } from "@brindova/rules/play/ground";
import { missingMaterials, newSite } from "@brindova/rules/play/sites";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { harmonyOf } from "../crew/crews";
import { FINDS } from "../firstSteps/finds";

const PLANS = { CABIN: "House", LANTERN: "Lantern" } as const;

/**
 * What a newcomer reads whose pack has just come to hold all the wood or stone that their first House takes, or then their
 * Lantern. Whoever gathers on has a reason, and hears no more of it.
 */
export function enoughForPlan(world: World, player: LivePlayer, before: Inventory): string | undefined {
  const { account, record } = player;
  const templateId = nextPlan(world, player);
  if (!templateId) return undefined;
  const own = world.ownedBy(account.id).find((structure) => structure.templateId === templateId);
  const plan = { id: "", templateId, x: 0, y: 0, rotation: 0 } as const;
  const site = own ?? newSite(plan, account.specialization, harmonyOf(world, record)?.buildDiscount);
  const needed = missingMaterials(site);
  const [had, has] = [legacyResourceCounts(before), legacyResourceCounts(record.bag)];
  const full = (["Vurozore", "Shorestone"] as const).find(
    (material) => had[material] < needed[material] && has[material] >= needed[material],
  );
  return full && `That is enough ${resourceName(full)} for your ${PLANS[templateId]}.`;
}

/** Until all finds are made every piece of wood counts, and no Lantern is asked for. */
function nextPlan(world: World, { account, record }: LivePlayer): keyof typeof PLANS | undefined {
  if (!world.homeOf(account.id)) return "CABIN";
  const { salvage, complete } = record.tutorial;
  const hasLantern = world.builtBy(account.id).some(({ templateId }) => templateId === "LANTERN");
  return complete || salvage.length < FINDS || hasLantern ? undefined : "LANTERN";
}
