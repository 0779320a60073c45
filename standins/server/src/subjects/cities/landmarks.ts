/*
 * Lets a citizen give wood, stone and glass to a city project and decides how much of it is taken.
 * A gift is first cut down by acceptedGifts to what is still needed, then to what the giver has at
 * hand, and only then leaves their goods and is added to the project. Refusals for a finished
 * project, a young city or a useless gift come before anything is taken. The three materials are
 * matched by position throughout, so their order must stay the same everywhere.
 */
import { CIVIC_PROJECTS, type CivicProject } from "@brindova/content/cities";
import { LEGACY_RESOURCE_ITEM_IDS } from "@brindova/content/items/resources";
import { planInputs } from "@brindova/rules/play/craft";
import { lacking } from "@brindova/rules/play/materials";
import { useUp } from "@brindova/rules/play/trade/maker";
import { Refusal } from "../../refusal";
import { makerOf } from "../../world/makers";
import { granted } from "../../world/settle";
import type { Command } from "../../world/subject";
import { amend, type City, cityWith, eraOf, ownCity } from "./city";

/** Wood, stone and glass for the landmarks that citizens build together. */

type Project = City["projects"][number];
type Gifts = readonly [wood: number, stone: number, glass: number];

/**
 * The giver is counted among the contributors before the gift is measured, so they no longer take
 * up one of the places kept for missing givers. The Set keeps somebody who gives twice from
 * counting twice.
 */
export const contribute: Command<"CITY_PROJECT_CONTRIBUTE"> = (world, player, payload) => {
  const city = ownCity(world, player, payload.city_id);
  const { project_id: projectId, wood = 0, stone = 0, glass = 0 } = payload;
  const plan: CivicProject = CIVIC_PROJECTS[projectId];
  const project = city.projects.find((one) => one.projectId === projectId) ?? newProject(projectId);
  if (project.complete) throw new Refusal("INVALID_STATE", `The ${plan.name} stands already.`);
  if (eraOf(city).era < plan.eraRequired) {
    throw new Refusal("REQUIREMENTS", `This city is too young for the ${plan.name}.`);
  }
  const { id } = player.account;
  const contributors = [...new Set([...project.contributors, id])];
  const accepted = acceptedGifts(plan, { ...project, contributors }, [wood, stone, glass]);
  if (accepted.every((qty) => qty === 0)) {
    throw new Refusal("INVALID_STATE", whyNothing(plan, project, [wood, stone, glass]));
  }
  const { Vurozore, Shorestone, Vudadorov } = LEGACY_RESOURCE_ITEM_IDS;
  const wanted = [Vurozore, Shorestone, Vudadorov].map((itemId, index) => ({ itemId, qty: accepted[index] }));
  const maker = makerOf(world, player);
  // Whoever has less of one of them gives that.
  const goods = planInputs(maker, wanted, 1).map(({ itemId, backpack, cabinet }) => {
    return { itemId, qty: backpack + cabinet };
  });
  // With nothing at hand, the whole wanted list is tried instead. It holds at least one amount
  // above zero here, so the giver hears what is lacking and an empty gift does not pass.
  const used = useUp(maker, goods.some(({ qty }) => qty > 0) ? goods : wanted);
  if (!used.ok) throw granted(lacking(maker, used.missing));
  const { bag, houseStorage, stewardship } = used;
  world.apply(player, { changes: { bag, houseStorage, stewardship } });
  const next = {
    ...project,
    contributors,
    paidWood: project.paidWood + goods[0].qty,
    paidStone: project.paidStone + goods[1].qty,
    paidGlass: project.paidGlass + goods[2].qty,
  };
  const others = city.projects.filter((one) => one.projectId !== projectId);
  amend(world, city, { projects: [...others, next] }, player, `Gave materials to the ${plan.name}.`);
  // Nothing above sets complete, so the city is read again after the change to learn whether this
  // gift finished the landmark.
  const stands = cityWith(world, city.id).projects.some((one) => one.projectId === projectId && one.complete);
  return {
    message: stands ? `The ${plan.name} is complete!` : `Thank you for your part in the ${plan.name}.`,
  };
};

const needsOf = (
  { requiredMaterials: { Vurozore, Shorestone, Vudadorov } }: Pick<CivicProject, "requiredMaterials">,
  { paidWood, paidStone, paidGlass }: Pick<Project, "paidWood" | "paidStone" | "paidGlass">,
) => [Vurozore - paidWood, Shorestone - paidStone, Vudadorov - paidGlass];

/** What is offered may be there already. Once all materials are, only the treasury can fall short. */
function whyNothing(plan: CivicProject, project: Project, offered: Gifts): string {
  const needs = needsOf(plan, project);
  if (needs.every((need) => need <= 0)) return `The treasury needs ${plan.treasuryCost} Crowns for that.`;
  if (offered.every((qty) => qty === 0)) return "Give something.";
  // Something needed was offered and still nothing was accepted, so only the share kept for
  // missing givers can have held it back.
  if (needs.some((need, index) => need > 0 && offered[index] > 0))
    return "The rest is for other citizens to give.";
  // Needs of 30, 0 and 5 become "Gather 30 Wood and 5 Glass to continue."
  const missing = needs.flatMap((need, index) =>
    need > 0 ? `${need} ${["Wood", "Stone", "Glass"][index]}` : [],
  );
  return `Gather ${missing.join(" and ")} to continue.`;
}

const newProject = (projectId: Project["projectId"]): Project => ({
  projectId,
  paidWood: 0,
  paidStone: 0,
  paidGlass: 0,
  contributors: [],
  complete: false,
});

/**
 * No more than is needed, and something stays for each giver who is still missing: a landmark that one purse has filled
 * could never find the others whom it needs.
 */
export function acceptedGifts(
  { requiredMaterials, minContributors }: Pick<CivicProject, "requiredMaterials" | "minContributors">,
  { contributors, ...paid }: Omit<Project, "projectId" | "complete">,
  offered: Gifts,
): number[] {
  const needs = needsOf({ requiredMaterials }, paid);
  const missingGivers = Math.max(0, minContributors - contributors.length);
  // One unit is kept back for each missing giver. Needs of 10, 5 and 5 with two givers missing
  // leave room for 18, so an offer of everything is accepted as 10, 5 and 3.
  let room = needs.reduce((sum, need) => sum + need, 0) - missingGivers;
  return needs.map((need, index) => {
    // The outer zero matters when a need is overpaid or the room is already negative.
    const gift = Math.max(0, Math.min(need, offered[index], room));
    room -= gift;
    return gift;
  });
}
