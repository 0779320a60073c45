import { portraitOf } from "@brindova/content/characters";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { PlayerEntity } from "@brindova/protocol/messages";
import type { OnlineExplorer } from "@brindova/protocol/worldLists";
import { planeDistance } from "@brindova/rules/game/tiles";
import { isInBed } from "./bed";
import { areApart } from "./blocks";
import { crewmatesOf } from "./crew";
import { guildOf } from "./guild";
import { nearest, SIGHT } from "./nearest";
import { areTogether, type LivePlayer, outdoorPoint } from "./players";
import { settingsOf, welcomesVisits } from "./settings";
import { unsaved } from "./unsaved";
import type { Moment, World } from "./World";

/** What players are told of each other. */

const MOST_ENTITIES = 32;
const MOST_EXPLORERS = 64;

interface Person {
  player: LivePlayer;
  entity: PlayerEntity;
  explorer: OnlineExplorer;
}

const everybody = unsaved(({ world }: Moment) =>
  [...world.players.values()].map((player) => ({
    player,
    entity: entityOf(world, player),
    explorer: explorerOf(world, player),
  })),
);

const placeOf = ({ player }: Person) => player.record.position;

/** The player, and the others who are to be seen: in a house, those on the same floor. */
export function entitiesFor(world: World, player: LivePlayer): PlayerEntity[] {
  const { moment } = world;
  const floor = player.record.surface?.floor;
  const others = everybody(moment).filter(
    ({ player: other }) =>
      other !== player && areTogether(other, player) && other.record.surface?.floor === floor,
  );
  const near = nearest(others, player.record.position, placeOf, MOST_ENTITIES - 1);
  return [entityOf(world, player), ...near.map(({ entity }) => entity)];
}

/**
 * The others who play on the land: those in sight, the player's own crew, and whoever lets others know where they are.
 * Of too many the crew and those nearby. Nobody with whom a block stands between, and nobody who is at sea, on an
 * expedition or in a labyrinth: they would be looked for where they left.
 */
export function explorersFor(world: World, player: LivePlayer): OnlineExplorer[] {
  const crewmates = crewmatesOf(world, player);
  const others = everybody(world.moment).filter(({ player: other, explorer }) => {
    const isKnown = explorer.canVisit || crewmates.has(explorer.accountId) || isInSight(player, other);
    return isKnown && !other.record.room && other !== player && !areApart(other.record, player.record);
  });
  if (others.length <= MOST_EXPLORERS) return others.map(({ explorer }) => explorer);
  const mates = others.filter(({ explorer }) => crewmates.has(explorer.accountId));
  const near = nearest(others, outdoorPoint(player), ({ explorer }) => explorer, MOST_EXPLORERS, Infinity);
  return [...new Set([...mates, ...near])].slice(0, MOST_EXPLORERS).map(({ explorer }) => explorer);
}

/** Also who is in a house nearby, unless they want to be unseen. */
function isInSight(player: LivePlayer, other: LivePlayer): boolean {
  if (planeDistance(outdoorPoint(player), outdoorPoint(other)) > SIGHT) return false;
  if (areTogether(player, other)) return true;
  return player.room === other.room && settingsOf(other).presence !== "invisible";
}

// Plain literals: with spreads these would be slow to make, to check and to write, and there are many of them.

function entityOf(world: World, player: LivePlayer): PlayerEntity {
  const { account, record, loco } = player;
  const entity: PlayerEntity = {
    id: account.id,
    username: account.username,
    island_id: record.homeId,
    slot: 0,
    affinity: account.affinity,
    character_id: account.characterId as PlayerEntity["character_id"],
    character_name: account.characterName,
    x: record.position.x,
    y: record.position.y,
    in_interior: record.surface !== undefined,
    z: loco.zM,
    vz: loco.vzMps,
    gait: loco.gait,
    stance: loco.stance,
    pose: poseOf(player),
    emote: loco.emote,
  };
  if (account.appearance) entity.appearance = account.appearance as PlayerEntity["appearance"];
  const guild = guildOf(world, record);
  if (guild) entity.guild_tag = guild.tag;
  return entity;
}

/** Jumps and strokes are seen by where somebody is, and under the open sky also what they work at. */
function poseOf(player: LivePlayer): PlayerEntity["pose"] {
  const { work, record, loco } = player;
  if (isInBed(player)) return "lie";
  if (work && record.room !== undefined) return "operate";
  return loco.emote === "sit" ? "sit" : "idle";
}

function explorerOf(world: World, player: LivePlayer): OnlineExplorer {
  const { account, record } = player;
  const { x, y } = outdoorPoint(player);
  const explorer: OnlineExplorer = {
    accountId: account.id,
    username: account.username,
    characterName: account.characterName,
    characterId: portraitOf(account.characterId, account.appearance) as OnlineExplorer["characterId"],
    specialization: account.specialization,
    level: record.charStats.level,
    regionId: regionAt(x, y),
    x,
    y,
    inInterior: record.surface !== undefined,
    inWing: false,
    canVisit: welcomesVisits(player),
  };
  const guild = guildOf(world, record);
  if (guild) {
    explorer.guildId = guild.id;
    explorer.guildTag = guild.tag;
  }
  return explorer;
}
