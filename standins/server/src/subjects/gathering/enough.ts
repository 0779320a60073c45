import { FINDS } from "@brindova/content/first-steps";
import type { Inventory } from "@brindova/content/items/types";
import { legacyResourceCounts } from "@brindova/rules/inventory/counts";
import { resourceName } from "@brindova/rules/play/ground";
import { missingMaterials, newSite } from "@brindova/rules/play/sites";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { harmonyOf } from "../crew/crews";

/** What newcomers build one after the other, as the tip names it to them. */
const PLANS = { CABIN: "House", LANTERN: "Lantern", FARM_PLOT: "Farm Plot", WORKSHOP: "Workshop" } as const;
type Plan = keyof typeof PLANS;

/**
 * What a newcomer reads whose pack has just come to hold all the wood or stone that their next building takes. Whoever
 * gathers on has a reason, and hears no more of it.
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
function nextPlan(world: World, { account, record }: LivePlayer): Plan | undefined {
  if (!world.homeOf(account.id)) return "CABIN";
  const { salvage, complete } = record.tutorial;
  const built = new Set<string>(world.builtBy(account.id).map(({ templateId }) => templateId));
  if (!complete && !built.has("LANTERN")) return salvage.length < FINDS ? undefined : "LANTERN";
  return (["FARM_PLOT", "WORKSHOP"] as const).find((plan) => !built.has(plan));
}
