/*
 * Answers the commands that players send at the sea caves and in the labyrinths behind them, and
 * tells each player's page how the quest stands. A player goes in through goIn, and from then on
 * the commands for the labyrinth find the player's part in the run through memberOf. Stepping out
 * through the exit with the strongbox adds the tier of the cave to the player's record. A later
 * claim takes it from there and pays for it, so the reward outlives the run.
 */
import { randomUUID } from "node:crypto";
import { SEA_CAVE_APPROACH_RADIUS, SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { type MazeTierId, TUNNEL_MAZE_QUEST } from "@brindova/content/tunnel-maze/tables";
import type { MazeQuests } from "@brindova/protocol/encounter";
import { SWAT_REFUSALS } from "@brindova/rules/creatures/swat";
import {
  chalkMazeCell,
  distractMazeCritters,
  interactInMaze,
  swatInMaze,
} from "@brindova/rules/labyrinth/deeds";
import type { MazeMember } from "@brindova/rules/labyrinth/run";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { driveOff, type Found, openDecoy, payForStrongbox } from "@brindova/rules/play/caves";
import type { Outcome } from "@brindova/rules/play/player";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import { crewmatesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import { settingsOf } from "../../world/settings";
import { granted, settle } from "../../world/settle";
import type { Reply, Subject } from "../../world/subject";
import { target } from "../../world/targets";
import { LOADING_MS, type World } from "../../world/World";
import { areFriends } from "../friends/friendships";
import { rememberDeed } from "../stories/facts";
import { sendFinds } from "../trade/claims";
import { comeOut, goIn, mazeGround, memberOf, tickRuns, wayToMeet, wordOnReturn } from "./runs";
import { mazeTargets } from "./targets";

declare module "../../world/records" {
  interface PlayerRecord {
    /**
     * Steps that change this put a new object in its place: newRun adds fingerprints, use adds a
     * debt and claim takes one away.
     */
    caves: {
      /** Fingerprints of the latest labyrinths, the oldest first. */
      recentMazes: string[];
      /** Strongboxes that were paid for. */
      clearCount: number;
      /** Those that were brought out and not yet paid for, by the tier of their caves. */
      owed: MazeTierId[];
    };
  }
}

/**
 * The part before the colon has to match the key under `use` below, and the part after it is the
 * id that enter looks up.
 */
const MOUTHS = SEA_CAVE_ENTRANCES.map((mouth) => target(`tunnel-entrance:${mouth.id}`, mouth.name, mouth));

/** The sea caves and the labyrinths behind them, alone or with one's crew. */
export const CAVES: Subject = {
  newPlayer: () => ({ caves: { recentMazes: [], clearCount: 0, owed: [] } }),
  commands: {
    MAZE_ENTER: (world, player, { entrance_id }) => enter(world, player, entrance_id),
    MAZE_INTERACT: (world, player, { target_id }) => use(world, player, requireMember(player), target_id),
    MAZE_PLACE_CHALK: (_world, player, { symbol }) => {
      chalkMazeCell(requireMember(player), symbol);
      return {};
    },
    MAZE_DISTRACT_CRITTERS: (_world, player) => {
      if (distractMazeCritters(requireMember(player), Date.now())) return {};
      throw new Refusal("INVALID_STATE", "Your crumb bait is still recharging.");
    },
    // The run is compared too, so that a swat meant for a labyrinth that the player has left since
    // does not count in the present one.
    MAZE_SWAT_CRITTER: (world, player, { critter_id, run_id }) => {
      const member = requireMember(player);
      if (member.run.runId !== run_id) throw new Refusal("INVALID_STATE", SWAT_REFUSALS.unavailable);
      return swat(world, player, member, critter_id);
    },
    MAZE_LEAVE: (world, player) => {
      const member = requireMember(player);
      comeOut(world, player, member);
      return { message: `Climbed out of ${member.run.entrance.name}.` };
    },
    QUEST_CLAIM_REWARD: (world, player, { quest_id }) => claim(world, player, quest_id),
  },
  around: () => MOUTHS,
  // Outside a labyrinth the list is empty. Inside, it depends on what this player has seen, so two
  // members of one run can get different targets.
  afield: (_world, player) => {
    const member = memberOf(player);
    return member ? mazeTargets(member) : [];
  },
  ground: (_world, player) => mazeGround(player),
  takenAshore: (world, player) => world.tell(player, wordOnReturn(world, player), LOADING_MS),
  use: { "tunnel-entrance": enter },
  game: (_world, player) => {
    const member = memberOf(player);
    // Spreading an undefined member adds nothing, so tunnelMaze is missing altogether while the
    // player is in no labyrinth.
    return {
      quests: questsOf(player, member),
      ...(member && { tunnelMaze: mazeRunView(member, Date.now()) }),
    };
  },
  everyTick: tickRuns,
};

/**
 * memberOf also moves the member to where the player stands now, so whatever is done with the
 * result works from the current position.
 */
function requireMember(player: LivePlayer): MazeMember {
  const member = memberOf(player);
  if (!member) throw new Refusal("INVALID_STATE", "You are in no labyrinth.");
  return member;
}

/**
 * The reach has to be checked before goIn, because goIn itself puts the player beside the mouth.
 */
function enter(world: World, player: LivePlayer, entranceId: string): Reply {
  const mouth = SEA_CAVE_ENTRANCES.find(({ id }) => id === entranceId);
  requireReach(player, mouth, SEA_CAVE_APPROACH_RADIUS, "Walk beside the Sea-Cave mouth to enter.");
  if (!mouth) return {};
  goIn(world, player, mouth);
  const entered = `Entered ${mouth.name}.`;
  // This has to follow goIn, since it compares the run that the player is now in with those of the
  // others.
  const others = wayToOthers(world, player);
  if (others) return { ...others, message: `${entered} ${others.message}` };
  // Somebody who joins the crew or goes back to an earlier run may find seals pulled already, and
  // then the advice for beginners is left out.
  const isBegun = requireMember(player).run.pulledSeals.size > 0;
  return { message: isBegun ? entered : `${entered} Release 3 Seal Valves to unlock the Deep Vault!` };
}

/**
 * Tells players where the others are: the rest of their Group may be in another labyrinth, and so are people of no Group who
 * went into the same cave.
 */
function wayToOthers(world: World, player: LivePlayer): Reply | undefined {
  const run = (one: LivePlayer) => memberOf(one)?.run;
  // They have come back for their share, and bring it out first.
  if (run(player)?.strongboxClaimed) return undefined;
  // Players who are in no labyrinth drop out here, as run gives undefined for them.
  const others = [...world.players.values()].filter(
    (one) => one !== player && run(one) && !areApart(one.record, player.record),
  );
  const crewmates = crewmatesOf(world, player);
  const mates = others.filter(({ account }) => crewmates.has(account.id));
  // One crewmate in the same run is enough to say nothing, even if others of the crew are
  // elsewhere. Otherwise the first one is named, whichever cave that is.
  if (mates.some((mate) => run(mate) === run(player))) return undefined;
  if (mates.length > 0) return wayToMeet(world, player, mates[0]);
  // No crewmate is in a labyrinth at this point, so these are people from outside the crew. They
  // must have gone in by the same mouth, and those who are invisible are not given away.
  const shown = others.filter(
    (one) => run(one)?.entrance === run(player)?.entrance && settingsOf(one).presence !== "invisible",
  );
  // A friend goes before a stranger. If nobody is left, the result is undefined and enter falls
  // back on its own message.
  const followed = shown.find((one) => areFriends(world, player, one)) ?? shown[0];
  return followed && wayToMeet(world, player, followed);
}

/**
 * Only a decoy and the exit have consequences here. Other things that were used get an empty
 * reply.
 */
function use(world: World, player: LivePlayer, member: MazeMember, targetId: string): Reply {
  const used = interactInMaze(member, targetId);
  if (!used) throw new Refusal("OUT_OF_REACH", "Walk closer to use that.");
  if (used === "decoy") return takeFound(world, player, openDecoy(world.goodsOf(player)));
  if (used !== "exit") return {};
  // The flag belongs to the run and not to one member, so everybody who steps out through the exit
  // after it is set is owed a reward. MAZE_LEAVE adds no debt.
  const { strongboxClaimed, entrance } = member.run;
  comeOut(world, player, member);
  if (!strongboxClaimed) return { message: `Stepped back outside ${entrance.name}.` };
  const { caves } = player.record;
  player.record.caves = { ...caves, owed: [...caves.owed, entrance.tier] };
  rememberDeed(world, player, "labyrinthCleared");
  world.changed();
  return { message: "Escaped with the Strongbox! Click Collect Reward to claim your quest haul." };
}

function swat(world: World, player: LivePlayer, member: MazeMember, critterId: string): Reply {
  const { bag } = player.record;
  // With nothing in the main hand the weapon is undefined.
  const swatted = swatInMaze(member, critterId, randomUUID(), Date.now(), bag.equipment.mainhand?.itemId);
  if (!swatted.ok) throw new Refusal("INVALID_STATE", SWAT_REFUSALS[swatted.reason]);
  const { defeated, targetId } = swatted.impact;
  // A critter that survives pays nothing. For a beaten one the species decides the reward, and it
  // is looked up among the critters of the run.
  const beaten = defeated && member.run.critters.find(({ id }) => id === targetId);
  return beaten ? settle(world, player, driveOff(world.goodsOf(player), beaten.species)) : {};
}

/**
 * Pays for one strongbox at a time, the one brought out first. With two tiers owed and a
 * clearCount of 3, a claim pays for the first tier, leaves the second and makes the count 4. It is
 * refused while the player is in a labyrinth.
 */
function claim(world: World, player: LivePlayer, questId: string): Reply {
  const { caves } = player.record;
  const [tier, ...owed] = caves.owed;
  if (questId !== TUNNEL_MAZE_QUEST.id || !tier || memberOf(player)) {
    throw new Refusal("INVALID_STATE", "There is no reward to collect.");
  }
  const reply = takeFound(world, player, payForStrongbox(world.goodsOf(player), caves.clearCount, tier));
  // The debt is struck off only after takeFound has returned. If that throws, the strongbox is
  // still owed.
  player.record.caves = { ...caves, owed, clearCount: caves.clearCount + 1 };
  return reply;
}

/** What the pack does not hold waits until there is room. */
function takeFound(world: World, player: LivePlayer, found: Outcome<Found>): Reply {
  const { laid } = granted(found);
  const { message = "" } = settle(world, player, found);
  // If neither settling nor sending has anything to say, the empty text becomes undefined and the
  // reply carries no message.
  return { message: (message + sendFinds(world, player, laid)).trim() || undefined };
}

/**
 * Outside a labyrinth the quest is active only while a strongbox is owed. Then it reads as done
 * but for the claim: step CLAIM, vault claimed and 3 of 3 seals.
 */
function questsOf({ record }: LivePlayer, member: MazeMember | undefined): MazeQuests {
  const { clearCount, owed, recentMazes } = record.caves;
  const { id: questId, title } = TUNNEL_MAZE_QUEST;
  const claimable = owed.length > 0;
  // Without a member there is no run, so pulledSeals and layout are undefined and the fallbacks of
  // 3 below apply. A layout without seals still gives a total of 1, never 0.
  const { pulledSeals, strongboxClaimed = false, layout } = member?.run ?? {};
  const step = member ? (strongboxClaimed ? "ESCAPE" : "DELVE") : "CLAIM";
  const progress: MazeQuests["activeQuests"][number] = {
    questId,
    title,
    step,
    vaultClaimed: strongboxClaimed || !member,
    claimable,
    sealsPulled: pulledSeals?.size ?? 3,
    sealsTotal: Math.max(1, layout?.seals.length ?? 3),
  };
  return {
    activeQuests: member || claimable ? [progress] : [],
    completedQuestIds: clearCount > 0 ? [questId] : [],
    claimableRewardQuestIds: claimable ? [questId] : [],
    mazeClearCount: clearCount,
    recentFingerprintsCount: recentMazes.length,
  };
}
