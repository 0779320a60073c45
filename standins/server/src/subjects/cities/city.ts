/*
 * Describes a city as the server keeps it, and how it is looked up and changed. A command finds
 * its city with cityWith or ownCity, works out the fields that differ and hands them to amend.
 * That writes the chronicle, completes any project that has become payable, and lets replace put
 * the new object into the world record.
 */
import { CIVIC_PROJECTS, evaluateCityEra } from "@brindova/content/cities";
import type { ScrollId } from "@brindova/content/items/ids";
import { hasMachines } from "@brindova/content/machines";
import type { City as CityView } from "@brindova/protocol/worldLists";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

type Project = Readonly<CityView["projects"][number]>;

/**
 * The two added fields serve the server: posterId keeps people from delivering to themselves, and
 * postedAt decides when the contract ends. Neither is sent to the page.
 */
export interface Contract extends Readonly<CityView["supplyContracts"][number]> {
  posterId: string;
  postedAt: number;
}

export interface City {
  id: string;
  name: string;
  founderId: string;
  founderName: string;
  x: number;
  y: number;
  /** Their accounts, the longest there first. */
  citizens: readonly string[];
  /** The kinds of workshop that the citizens have built. */
  trades: number;
  treasuryCoins: number;
  projects: readonly Project[];
  contracts: readonly Contract[];
  /**
   * The actor's id is kept beside the name, so that the page can show a current name and a
   * departed player's entries can be found.
   */
  chronicle: readonly (Readonly<CityView["chronicle"][number]> & { actorId: string })[];
  scrolls: readonly ScrollId[];
}

/**
 * Adds the list of cities to the shared record type by declaration merging.
 */
declare module "../../world/records" {
  interface WorldRecord {
    cities: readonly City[];
  }
}

const REMEMBERED = 64;

/**
 * Founding and joining both refuse somebody who has a city, so the first match is the only one.
 */
export function homeCityOf({ record }: World, accountId: string): City | undefined {
  return record.cities.find(({ citizens }) => citizens.includes(accountId));
}

export function cityWith({ record }: World, cityId: string): City {
  const city = record.cities.find(({ id }) => id === cityId);
  if (!city) throw new Refusal("NOT_FOUND", "That city is gone.", 404);
  return city;
}

/** The city, for one of its citizens. */
export function ownCity(world: World, { account }: LivePlayer, cityId: string): City {
  const city = cityWith(world, cityId);
  if (!city.citizens.includes(account.id)) {
    throw new Refusal("FORBIDDEN", "Only citizens of this city can do that.", 403);
  }
  return city;
}

/**
 * Worked out on each call and not stored, so it can't lag behind the citizens, projects and trades
 * it depends on.
 */
export function eraOf({ citizens, projects, trades }: City) {
  return evaluateCityEra(citizens.length, projects.filter(({ complete }) => complete).length, trades);
}

/**
 * Counts kinds and not buildings: two citizens with a WORKSHOP each make one trade.
 */
export function tradesOf(world: World, citizens: readonly string[]): number {
  const workshops = citizens
    .flatMap((id) => world.builtBy(id))
    .filter(({ templateId }) => hasMachines(templateId));
  return new Set(workshops.map(({ templateId }) => templateId)).size;
}

/** Nobody changes a city in place. What somebody did for it stands in its chronicle. */
export function amend(
  world: World,
  city: City,
  changes: Partial<City>,
  { account }: { account: Pick<LivePlayer["account"], "id" | "characterName"> },
  summary: string,
): void {
  const entry = (text: string) => ({
    at: Date.now(),
    actorId: account.id,
    actorName: account.characterName,
    summary: text,
  });
  const next = { ...city, ...changes };
  const { treasuryCoins, projects, finished } = withFinishedProjects(next);
  const news = [entry(summary), ...finished.map((name) => entry(`Completed the ${name}.`))];
  // News goes to the end, so cutting from the front drops the oldest entries.
  const chronicle = [...next.chronicle, ...news].slice(-REMEMBERED);
  replace(world, { ...next, treasuryCoins, projects, chronicle });
}

/**
 * Matched by id, because the new city is a copy. A city that is not in the list yet is not added.
 */
export function replace(world: World, city: City): void {
  world.record.cities = world.record.cities.map((other) => (other.id === city.id ? city : other));
  world.changed();
}

/** A landmark stands when its materials and enough givers are there, and the treasury can pay for it. */
function withFinishedProjects(city: City) {
  // The balance runs down from project to project. With 200 Crowns and two supplied projects at
  // 150 each, the first in the list is completed and the second waits with 50 left.
  let { treasuryCoins } = city;
  const finished: string[] = [];
  const projects = city.projects.map((project) => {
    const { name, requiredMaterials, minContributors, treasuryCost } = CIVIC_PROJECTS[project.projectId];
    const { Vurozore, Shorestone, Vudadorov } = requiredMaterials;
    const isSupplied =
      project.paidWood >= Vurozore && project.paidStone >= Shorestone && project.paidGlass >= Vudadorov;
    const isCarried = project.contributors.length >= minContributors && treasuryCoins >= treasuryCost;
    // A completed project is passed over, so it is paid for once.
    if (project.complete || !isSupplied || !isCarried) return project;
    treasuryCoins -= treasuryCost;
    finished.push(name);
    return { ...project, complete: true };
  });
  return { treasuryCoins, projects, finished };
}
