/*
 * Lets players survey the public posts and hands their requests at a Chart House on to the code
 * for plans and trails. The charts of everybody lie together in the world's record, while each
 * player's record holds the posts surveyed, the trail being followed and those finished. What a
 * player sees is put together from both on each view, so a chart's availability follows what that
 * player has surveyed by then.
 */
import { PUBLIC_MAIL_POSTS } from "@brindova/content/game/home-island";
import type { ChartHouseView, ChartPlan } from "@brindova/protocol/families/voyage";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { Command, Subject } from "../../world/subject";
import { target } from "../../world/targets";
import type { World } from "../../world/World";
import { isPlain, partsAtHand } from "../parts/parts";
import { deletePlan, isKnown, knownTo, plansOf, type StoredPlan, savePlan, sharePlan } from "./plans";
import { arrive, follow, type Trail } from "./trails";

declare module "../../world/records" {
  interface WorldRecord {
    charts: StoredPlan[];
  }
  interface PlayerRecord {
    /** The public posts that the player has surveyed. */
    surveyed: string[];
    /** The trail that the player follows. */
    trail?: Trail;
    /**
     * The ids of charts without their revisions, so a chart that is changed later still counts as
     * completed.
     */
    finishedTrails: string[];
  }
}

const POST_REACH = 208;

/** Charts through places that one has found, written at a Chart House, and trails to follow. */
export const CHARTS: Subject = {
  newWorld: () => ({ charts: [] }),
  newPlayer: () => ({ surveyed: [], finishedTrails: [] }),
  commands: { CHART_HOUSE: (world, player, request) => obey(world, player, request) },
  // What is on the player's charts needs no name over it any more.
  around: (_, { record }) =>
    POSTS.filter((_post, index) => !record.surveyed.includes(PUBLIC_MAIL_POSTS[index].id)),
  use: {
    "chart-post": (world, player, id) => {
      const post = PUBLIC_MAIL_POSTS.find((one) => one.id === id);
      requireReach(player, post, POST_REACH, "Walk up to the survey post.");
      const { record } = player;
      // Answering here keeps an id from being listed twice.
      if (record.surveyed.includes(id)) return { message: `${post.name} is on your charts.` };
      record.surveyed = [...record.surveyed, id];
      world.changed();
      return {
        message: `${post.name} can now be put on your charts. You draw them at a Chart House, which you find in Build.`,
      };
    },
  },
  you: (world, player) => ({ chartHouse: chartsFor(world, player) }),
  // The charts that the account wrote disappear for those they were shared with as well.
  forget: ({ record }, accountId) => {
    record.charts = record.charts.filter(({ authorId }) => authorId !== accountId);
  },
};

/**
 * Has to keep the order of PUBLIC_MAIL_POSTS, because `around` matches the two lists by index.
 */
const POSTS = PUBLIC_MAIL_POSTS.map((post) => target(`chart-post:${post.id}`, `Survey ${post.name}`, post));

const obey: Command<"CHART_HOUSE"> = (world, player, request) => {
  switch (request.action) {
    case "save":
      return savePlan(world, player, request);
    case "share":
      return sharePlan(world, player, request);
    case "delete":
      return deletePlan(world, player, request);
    case "follow":
      return follow(world, player, request);
    case "arrive":
      return arrive(world, player, request);
    case "stop":
      // Needs no check: without a trail nothing changes.
      player.record.trail = undefined;
      world.changed();
      return {};
  }
};

/**
 * The trail is sent as active only if a chart that the player can see has both its id and its
 * revision. The record itself keeps an outdated trail, as reading changes nothing.
 */
function chartsFor(world: World, player: LivePlayer): ChartHouseView {
  const { trail, practices } = player.record;
  const plans = plansOf(world, player);
  // Once a chart has changed, nobody knows which of its stops is next.
  const isCurrent = plans.some(({ id, revision }) => id === trail?.id && revision === trail.revision);
  const stock = { FRAME: 0, FOOTING: 0, LENS_ASSEMBLY: 0 };
  // Two plain lens assemblies and a plain frame give FRAME 1, FOOTING 0 and LENS_ASSEMBLY 2. Parts
  // that are not plain are left out.
  for (const part of partsAtHand(world, player)) if (isPlain(part)) stock[part.item]++;
  return {
    known: knownTo(player),
    plans: plans.map((plan) => planFor(world, player, plan)),
    ...(isCurrent && { active: trail }),
    stock,
    lightcraft: practices.lightcraft.accomplishments.includes("second-purpose"),
  };
}

/**
 * The same chart looks different to each player: only its author is told who the recipients are,
 * and it is available once the viewer knows every stop. A chart without stops is available to
 * everybody who sees it. If the author cannot be found, the name is empty.
 */
function planFor(world: World, { account, record }: LivePlayer, plan: StoredPlan): ChartPlan {
  const { id, kind, revision, authorId, stops, recipients } = plan;
  const owned = authorId === account.id;
  return {
    id,
    kind,
    revision,
    owned,
    stops,
    available: stops.every((stop) => isKnown(record, stop.id)),
    author: world.playerWith(authorId)?.account.characterName ?? "",
    ...(owned && { recipients }),
    completed: record.finishedTrails.includes(id),
  };
}
