import type { ChartDemonstration } from "@brindova/content/chart-demonstrations";
import { ok, refuse } from "@brindova/content/result";
import { hasLearnedScroll } from "@brindova/content/scrolls/knowledge";
import { lacking, takeMaterials } from "./materials";
import { type Earned, reachMilestone } from "./milestones";
import { type Outcome, type Player, say, withXp } from "./player";
import { craftXp } from "./skills";

/**
 * A lesson at a machine, which earns a chart as reaching its milestone would. Anyone who has the chart may try again, for
 * nothing and to no gain. `built` are the templates of what the player has finished.
 */
export function performDemonstration(
  player: Player,
  route: ChartDemonstration,
  optionId: string,
  built: readonly string[],
): Outcome<Earned> {
  const { minLevel, requiredStructureTemplates, requiredStructureSummary, validOptionId } = route;
  const { level } = player.charStats;
  if (level < minLevel) return refuse(`Requires Lv ${minLevel} (you are Lv ${level}).`, 2800);
  if (!requiredStructureTemplates.some((template) => built.includes(template))) {
    return refuse(`Requirement: ${requiredStructureSummary}.`, 3600);
  }
  if (optionId !== validOptionId) {
    const wrong = route.lessonOptions.find(({ id }) => id === optionId);
    return refuse(`That won’t hold. ${wrong?.summary ?? ""}`.trim(), 3600);
  }
  const { knowledge } = player;
  if (
    hasLearnedScroll(knowledge, route.scrollId) ||
    knowledge.milestoneScrollIds.includes(route.milestoneKey)
  ) {
    return ok(say("Well done. You have this chart already.", 3000));
  }
  const taken = takeMaterials(player, route.inputs);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  const earned = reachMilestone({ ...player, bag, houseStorage }, route.milestoneKey);
  const { stats } = withXp(player, bag, craftXp(player, route.xpReward));
  return ok({ ...earned, changes: { bag, houseStorage, ...earned?.changes, charStats: stats } });
}
