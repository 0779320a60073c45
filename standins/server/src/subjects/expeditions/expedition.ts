import { CLEAR_SKY_MS } from "@brindova/content/expeditions/hall-guide";
import { ANCHORAGES } from "@brindova/content/expeditions/passage";
import type { CellPoint, GroupBand } from "@brindova/content/expeditions/types";
import { cellAt, cellCenter } from "@brindova/content/world-geography/tiles";
import type { Point } from "@brindova/content/world-geography/units";
import type { Encounter } from "@brindova/protocol/encounter";
import type { PowerActivity } from "@brindova/protocol/families/interaction";
import { clearOfAdventureSite } from "@brindova/rules/game/adventure-sites";
import { learnPattern } from "@brindova/rules/play/garden/record";
import { reachMilestone } from "@brindova/rules/play/milestones";
import { withXp } from "@brindova/rules/play/player";
import type { Account } from "../../accounts/records";
import { comeHome } from "../../world/aside";
import { freePlace, type LivePlayer, takeAfield } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { helpEndeavor } from "../guilds/endeavors";
import { worksOf } from "../hearts/works";
import { rememberDeed } from "../stories/facts";
import { sendFinds } from "../trade/claims";
import { endCalls } from "./calls";
import { HANGING_GARDEN } from "./garden";
import { tellNews } from "./news";
import { OBSERVATORY } from "./observatory";
import { type RelaySource, withdraw } from "./power";
import type { ExpeditionRules } from "./rules";
import { LANTERN_SHOAL } from "./shoal";

/** One crew's visit to the place of an expedition. It lasts until the last of them has left. */
export interface Expedition {
  encounter: Encounter;
  activities: readonly PowerActivity[];
  relays: readonly RelaySource[];
}

const RULES = { OBSERVATORY, LANTERN_SHOAL, HANGING_GARDEN } satisfies Record<string, ExpeditionRules>;
export type ExpeditionKind = keyof typeof RULES;

export function rulesOf({ encounter }: Expedition): ExpeditionRules {
  return RULES[encounter.kind as ExpeditionKind];
}

/** The place in which the player is. */
export function expeditionOf(world: World, { record }: LivePlayer): Expedition | undefined {
  return record.room === undefined ? undefined : world.record.expeditions[record.room];
}

export function beginExpedition(world: World, crew: readonly LivePlayer[], kind: ExpeditionKind): void {
  const seed = Math.floor(Math.random() * 3);
  const works = crew.flatMap((player) =>
    worksOf(world, player).map(({ family, branch }) => `${family}:${branch}`),
  );
  const encounter = RULES[kind].begin(seed, bandOf(crew.length), works);
  const expedition = { encounter, activities: [], relays: [] };
  keep(world, expedition);
  for (const player of crew) joinExpedition(world, player, expedition);
}

/** The last place whose reward somebody has: they may come back there. */
const rewardedIn = unsaved((_: Account) => ({ id: "" }));

/** Only those who were there at the end have its reward. */
const ALL_DONE = "All was done here before you came. Sail out again for a reward of your own.";

/** Whoever comes later than the rest of the crew comes to one of them, and not to where all began. */
export function joinExpedition(
  world: World,
  player: LivePlayer,
  expedition: Expedition,
  mate?: LivePlayer,
): void {
  const { encounter } = expedition;
  const { arrival, welcome } = rulesOf(expedition);
  const place = mate ? cellAt(mate.record.position) : arrival;
  takeAfield(player, encounter.id, freeSpot(world, expedition, place));
  player.record.stateVersion++;
  world.changed();
  if (!encounter.closed) world.tell(player, welcome, 9000);
  // Longer than it can wait behind the answer to a visit.
  else if (rewardedIn(player.account).id !== encounter.id) world.tell(player, ALL_DONE, 14_000);
  if (encounter.kind === "OBSERVATORY") rememberDeed(world, player, "observatoryEntered");
}

const CELLS_AROUND = [0, 1, -1, 2, -2];
/** Between two who stand beside each other. */
const SHOULDERS = 24;

/** Beside whoever of the crew is there already, from the middle outwards. Where nothing is clear, the cell itself has to do. */
export function freeSpot(world: World, expedition: Expedition, { x, y }: CellPoint): Point {
  const spots = CELLS_AROUND.flatMap((down) =>
    CELLS_AROUND.map((aside) => cellCenter({ x: x + aside, y: y + down })),
  );
  const clear = spots.filter((spot) => clearOfAdventureSite(spot, expedition.encounter));
  return freePlace(clear.length > 0 ? clear : [cellCenter({ x, y })], crewOf(world, expedition), SHOULDERS);
}

function bandOf(count: number): GroupBand {
  if (count === 1) return "solo";
  if (count <= 4) return "small";
  return count <= 8 ? "medium" : "large";
}

export function keep(world: World, expedition: Expedition): void {
  world.record.expeditions = { ...world.record.expeditions, [expedition.encounter.id]: expedition };
  endCalls(crewOf(world, expedition), expedition.activities);
  world.changed();
}

/** Takes over what has been done. The last thing of all is rewarded. */
export function advance(world: World, expedition: Expedition, changes: Partial<Expedition>): void {
  const next = { ...expedition, ...changes };
  keep(world, { ...next, activities: stillWanted(next) });
  if (next.encounter.closed && !expedition.encounter.closed) reward(world, next);
}

/** Nobody waits for help with what is done already: whoever does can give their power nowhere else. */
function stillWanted(expedition: Expedition): PowerActivity[] {
  const open = rulesOf(expedition).targets(expedition.encounter, "");
  return expedition.activities.filter(
    ({ status, targetId }) => status !== "waiting" || open.some(({ id }) => id === targetId),
  );
}

/** For everybody who was there to the end, also without a line at that moment: more than a whole tree gives to whoever fells it. */
export const REWARD = { xp: 500, coins: 100 };

function reward(world: World, expedition: Expedition): void {
  const { encounter } = expedition;
  const { monument, triumph, milestone } = rulesOf(expedition);
  const party = partyOf(world, expedition);
  // First, as what a guild hears of it would take the place of their own news.
  if (monument === "observatoryLens") {
    for (const player of party) helpEndeavor(world, player, 1, "observatory");
  }
  for (const player of party) {
    const { record, account } = player;
    rewardedIn(account).id = encounter.id;
    if (!record.monuments.includes(monument)) record.monuments = [...record.monuments, monument];
    record.stateVersion++;
    if (monument === "observatoryLens") {
      // In the open dome one sees how much light Coral Bells bear.
      record.garden = learnPattern(record.garden, "coral-bell");
      rememberDeed(world, player, "observatoryCompleted");
    }
    const earned = milestone && reachMilestone(world.goodsOf(player), milestone);
    const scroll = world.apply(player, earned);
    if (earned?.laid) sendFinds(world, player, [earned.laid]);
    const { stats } = withXp(world.goodsOf(player), record.bag, REWARD.xp);
    record.charStats = { ...stats, coins: stats.coins + REWARD.coins };
    const paid = `(+${REWARD.xp} XP, +${REWARD.coins} Crowns)`;
    const news = [triumph, paid, scroll].filter(Boolean).join(" ");
    // It is read once everybody has looked at the open sky.
    const shownMs = (encounter.kind === "OBSERVATORY" ? CLEAR_SKY_MS : 0) + 9000;
    tellNews(world, player, { subject: ANCHORAGES[encounter.kind as ExpeditionKind].name, news, shownMs });
  }
}

/** Everybody who has not gone ashore, here or away. */
function partyOf(world: World, { encounter }: Expedition): LivePlayer[] {
  const records = Object.values(world.record.players).filter(({ room }) => room === encounter.id);
  return records.flatMap(({ accountId }) => world.playerWith(accountId) ?? []);
}

/** Those of them who play now. */
export function crewOf(world: World, { encounter }: Expedition): LivePlayer[] {
  return [...world.players.values()].filter(({ record }) => record.room === encounter.id);
}

export function leaveExpedition(world: World, player: LivePlayer): void {
  const { record, account } = player;
  const expedition = expeditionOf(world, player);
  comeHome(world, player);
  record.stateVersion++;
  world.changed();
  if (!expedition) return;
  const { id } = expedition.encounter;
  if (Object.values(world.record.players).some(({ room }) => room === id)) {
    const encounter = rulesOf(expedition).drop(expedition.encounter, account.id);
    const activities = withdraw(expedition.activities, account.id, Date.now());
    keep(world, { ...expedition, encounter, activities });
    return;
  }
  const { [id]: _, ...others } = world.record.expeditions;
  world.record.expeditions = others;
}
