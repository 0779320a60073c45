/*
 * Ties the city commands together and connects cities to the rest of the world. Commands change
 * cities through amend, while the hooks end old contracts, recount trades when a building is
 * finished or removed, and take out players who leave the game. For the page, each city is turned
 * into a view that looks names up afresh and keeps account ids of posters and actors back.
 */
import { randomUUID } from "node:crypto";
import type { City as CityView } from "@brindova/protocol/worldLists";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { pay } from "../../world/crowns";
import type { Names } from "../../world/names";
import { nearest } from "../../world/nearest";
import { type LivePlayer, outdoorPoint } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { Command, Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { requireWords } from "../standing/decisions";
import { archiveScroll, studyScroll } from "./academy";
import { amend, type City, cityWith, eraOf, homeCityOf, ownCity, replace, tradesOf } from "./city";
import { deliverContract, endOldContract, postContract } from "./contracts";
import { contribute } from "./landmarks";

const MOST_SHOWN = 32;
/** In place of the name of somebody who has left the game for good. */
const FORMER_CITIZEN = "Former citizen";

const found: Command<"CITY_FOUND"> = (world, player, payload) => {
  const { id, characterName } = player.account;
  const name = payload.name.trim();
  // Measured after trimming, so a single letter between spaces is refused.
  if (name.length < 2) throw new Refusal("INVALID_STATE", "A city's name has 2 to 40 characters.");
  requireWords(world, id);
  requireNoCity(world, player);
  const home = world.homeOf(id);
  const hasWorkshop = world.builtBy(id).some(({ templateId }) => templateId === "WORKSHOP");
  if (!home || !hasWorkshop)
    throw new Refusal("REQUIREMENTS", "Build a House and a Carpenter's Workshop of your own first.");
  // Capitals make no difference: driftmouth is taken once there is a Driftmouth.
  if (world.record.cities.some((city) => city.name.toLowerCase() === name.toLowerCase())) {
    throw new Refusal("INVALID_STATE", "Another city has that name.");
  }
  const city: City = {
    id: randomUUID(),
    name,
    founderId: id,
    founderName: characterName,
    ...siteCenter(home),
    citizens: [id],
    trades: tradesOf(world, [id]),
    treasuryCoins: 0,
    projects: [],
    contracts: [],
    chronicle: [],
    scrolls: [],
  };
  // The city must be in the list before amend, which only replaces a city that is there. The empty
  // change serves to write the first line of the chronicle.
  world.record.cities = [...world.record.cities, city];
  amend(world, city, {}, player, `Founded ${name}.`);
  return { message: `${name} is founded.` };
};

const join: Command<"CITY_JOIN"> = (world, player, { city_id }) => {
  const city = cityWith(world, city_id);
  requireNoCity(world, player);
  // Newcomers go to the end, which keeps the longest there first. The trades are counted again,
  // since the newcomer's workshops now belong to the city's.
  const citizens = [...city.citizens, player.account.id];
  amend(world, city, { citizens, trades: tradesOf(world, citizens) }, player, "Became a citizen.");
  return { message: `You are a citizen of ${city.name} now.` };
};

function requireNoCity(world: World, { account }: LivePlayer): void {
  const home = homeCityOf(world, account.id);
  if (home) throw new Refusal("INVALID_STATE", `You are a citizen of ${home.name} already.`);
}

const donate: Command<"CITY_TREASURY_DONATE"> = (world, player, { city_id, coins }) => {
  const city = ownCity(world, player, city_id);
  // Payment comes before the treasury is raised, so if it throws, the city gains nothing.
  pay(world, player, coins);
  const treasuryCoins = city.treasuryCoins + coins;
  amend(world, city, { treasuryCoins }, player, `Gave ${coins} Crowns to the treasury.`);
  return { message: `Gave ${coins} Crowns to ${city.name}.` };
};

/** Cities that players found, fill and build together. Nothing that was given to one can be taken out again. */
export const CITIES: Subject = {
  newWorld: () => ({ cities: [] }),
  commands: {
    CITY_FOUND: found,
    CITY_JOIN: join,
    CITY_TREASURY_DONATE: donate,
    CITY_PROJECT_CONTRIBUTE: contribute,
    CITY_CONTRACT_POST: postContract,
    CITY_CONTRACT_DELIVER: deliverContract,
    CITY_ACADEMY_ARCHIVE_SCROLL: archiveScroll,
    CITY_ACADEMY_STUDY: studyScroll,
  },
  game: (world, player) => {
    const { id } = player.account;
    const home = homeCityOf(world, id);
    // The player's own city is kept apart, so that it is shown even when many others are nearer.
    // One place of MOST_SHOWN is left free for it.
    const others = world.record.cities.filter((city) => city !== home);
    // However far away: the map shows them, and somebody may want to move there.
    const near = nearest(
      others,
      outdoorPoint(player),
      (city) => city,
      MOST_SHOWN - 1,
      Number.POSITIVE_INFINITY,
    );
    const shown = home ? [home, ...near] : near;
    // Whether the player is a citizen differs from player to player, so it is added to a copy and
    // stays out of the view that all share.
    return { cities: shown.map((city) => ({ ...viewOf(world.nameOf)(city), isCitizen: city === home })) };
  },
  everySecond(world) {
    // Ending a contract puts a new list on the record, but the loop goes on over the old one and
    // still visits each city once. Replacing by id keeps what was changed for the cities before.
    for (const city of world.record.cities) endOldContract(world, city);
  },
  finished: countTrades,
  removed: countTrades,
  // Goes through all cities, because somebody may have left traces in one where they are no
  // citizen. A city that loses its last citizen disappears.
  forget: (world, accountId) => {
    world.record.cities = world.record.cities
      .map((city) => without(world, city, accountId))
      .filter(({ citizens }) => citizens.length > 0);
  },
};

/** Workshops come and go. */
function countTrades(world: World, { ownerId }: PlacedStructure): void {
  const city = homeCityOf(world, ownerId);
  const trades = city ? tradesOf(world, city.citizens) : 0;
  // Written only when the number differs, so a second building of the same kind changes nothing.
  // This uses replace and not amend, as a building that comes or goes is no entry for the
  // chronicle.
  if (city && trades !== city.trades) replace(world, { ...city, trades });
}

const viewOf = unsaved((nameOf: Names) => unsaved((city: City) => shownTo(nameOf, city)));

/**
 * Names are looked up by id first, and the stored name is the fallback when the lookup finds none.
 * The lists are copied, so the view does not hand out the city's own arrays of projects and
 * scrolls.
 */
function shownTo(nameOf: Names, city: City): Omit<CityView, "isCitizen"> {
  const { id, name, founderId, x, y, citizens, trades, treasuryCoins, projects } = city;
  const { era, name: eraName } = eraOf(city);
  return {
    id,
    name,
    founderId,
    founderName: nameOf(founderId) ?? city.founderName,
    x,
    y,
    era,
    eraName,
    treasuryCoins,
    citizenCount: citizens.length,
    tradeDiversity: trades,
    completedProjects: projects.filter(({ complete }) => complete).map(({ projectId }) => projectId),
    projects: [...projects],
    supplyContracts: city.contracts.map(({ posterId, postedAt: _, ...contract }) => ({
      ...contract,
      postedByName: nameOf(posterId) ?? contract.postedByName,
    })),
    // The page shows no more of an entry than its time and this.
    chronicle: city.chronicle.map(({ at, actorId, summary, ...entry }) => {
      // The name is put in front only here, so the stored summary does not contain it, and an old
      // entry shows the actor's present name.
      const actorName = nameOf(actorId) ?? entry.actorName;
      return { at, actorName, summary: `${actorName}: ${summary}` };
    }),
    archivedScrolls: [...city.scrolls],
  };
}

/** What somebody gave stays with the city; their name and account do not. */
function without(world: World, city: City, accountId: string): City {
  // The trades are counted from the remaining citizens, so the departed player's workshops no
  // longer add to them. Treasury, materials and scrolls stay untouched.
  const citizens = city.citizens.filter((id) => id !== accountId);
  // A founder's id is replaced by a random one. Givers are treated the same way, because a project
  // counts its contributors: of two givers one may leave, and there are still two entries towards
  // the number it needs.
  const isFounder = city.founderId === accountId;
  return {
    ...city,
    citizens,
    trades: tradesOf(world, citizens),
    ...(isFounder && { founderId: randomUUID(), founderName: FORMER_CITIZEN }),
    projects: city.projects.map((project) => ({
      ...project,
      contributors: project.contributors.map((id) => (id === accountId ? randomUUID() : id)),
    })),
    contracts: city.contracts.map((one) =>
      one.posterId === accountId ? { ...one, posterId: "", postedByName: FORMER_CITIZEN } : one,
    ),
    chronicle: city.chronicle.map((one) =>
      one.actorId === accountId ? { ...one, actorId: "", actorName: FORMER_CITIZEN } : one,
    ),
  };
}
