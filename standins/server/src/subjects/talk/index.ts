/*
 * Answers the REST calls for talk and picks the store that each one concerns. A `peer` in the
 * query leads to the letters between two friends; without it, the shared conversation path falls
 * through to the nearby chat, which `speaker` opens only to a player present in the world. Group
 * lines have paths of their own, except that changes to group and hall messages come through the
 * shared path and are told apart by `channel`. Letters and group lines live in the world record,
 * so the subject also supplies their empty fields and clears them when an account is forgotten.
 */
import { ConsentBody, ReadBody } from "@brindova/protocol/rest/conversation";
import { GroupConsentBody } from "@brindova/protocol/rest/groups";
import { ChatSendIntentSchema, MessageActionBody } from "@brindova/protocol/rest/social";
import { type Call, withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { changeHallLine } from "../halls/chat";
import { agreeToGroupChat, changeGroupLine, groupAuthor, groupViewFor, writeToGroup } from "./groupTalk";
import { agreeWith, changeLetter, letterAuthor, markRead, viewWith, writeTo } from "./letters";
import { hasWritten } from "./lines";
import { NearbyChat } from "./NearbyChat";

const PATH = "/v1/social/conversation";
const GROUP_PATH = "/v1/groups/chat";

/**
 * One chat per world, kept out of the record. The routes rely on getting the same chat back at
 * each call, since `say` and `viewFor` reach it separately.
 */
export const chatOf = unsaved((world: World) => new NearbyChat(world));

/** Talk between players who are near each other or in one Group, and letters between friends: those calls name the `peer`. */
export const TALK: Subject = {
  newWorld: () => ({ letters: [], groupLines: [] }),
  newPlayer: () => ({ writesWith: [], groupChat: false }),
  routes: {
    [`GET ${PATH}`]: (call) => {
      const peer = peerOf(call);
      return peer ? viewWith(call.world, call.player, peer) : chatOf(call.world).viewFor(speaker(call));
    },
    [`POST ${PATH}`]: withBody(ChatSendIntentSchema, (call, intent) => {
      const peer = peerOf(call);
      // A letter repeated with the same intent returns quietly from `writeTo`, so the repeat gets
      // the same empty answer as the first.
      if (peer) writeTo(call.world, call.player, peer, intent);
      else chatOf(call.world).say(speaker(call), intent);
      return {};
    }),
    [`POST ${PATH}/consent`]: withBody(ConsentBody, (call, { enabled }) => {
      const peer = peerOf(call);
      if (peer) agreeWith(call.world, call.player, peer, enabled);
      else chatOf(call.world).agree(speaker(call), enabled);
      return {};
    }),
    [`POST ${PATH}/read`]: withBody(ReadBody, ({ world, player }, { peer, ids }) => {
      markRead(world, player, peer, ids);
      return {};
    }),
    [`GET ${PATH}/receipts/:id`]: ({ world, account, ids: { id } }) => {
      const { letters, hallLines } = world.record;
      // The intent id is looked up only among lines of the calling account. Group lines are not
      // searched here: they have their own receipts route below.
      const isKnown =
        chatOf(world).wasSaid(account.id, id) || hasWritten([...letters, ...hallLines], account.id, id);
      return { receipt: isKnown ? { intent_id: id } : null };
    },
    [`POST ${PATH}/messages/:id`]: withBody(MessageActionBody, (call, change) => {
      const peer = peerOf(call);
      const channel = call.request.query.get("channel");
      // `peer` wins over `channel`. A channel other than "group", "hall" or "nearby" ends in
      // `speaker`, which refuses it.
      if (peer) changeLetter(call.world, call.player, peer, call.ids.id, change);
      else if (channel === "group") changeGroupLine(call.world, call.player, call.ids.id, change);
      else if (channel === "hall") changeHallLine(call.world, call.player, call.ids.id, change);
      else chatOf(call.world).change(speaker(call), call.ids.id, change);
      return {};
    }),
    [`GET ${GROUP_PATH}`]: ({ world, player, request: { query } }) => {
      const after = query.get("after");
      // Without `after` the view gets undefined, which differs from 0. Text that is no number
      // becomes NaN and then 0, while "12" becomes 12.
      return groupViewFor(world, player, after === null ? undefined : Number(after) || 0);
    },
    [`POST ${GROUP_PATH}`]: withBody(ChatSendIntentSchema, ({ world, player }, intent) => {
      writeToGroup(world, player, intent);
      return {};
    }),
    [`POST ${GROUP_PATH}/consent`]: withBody(GroupConsentBody, ({ world, player }, { accepted }) => {
      agreeToGroupChat(world, player, accepted);
      return {};
    }),
    [`GET ${GROUP_PATH}/receipts/:id`]: ({ world, account, ids: { id } }) => ({
      receipt: hasWritten(world.record.groupLines, account.id, id) ? { intent_id: id } : null,
    }),
  },
  authorOf: (world, player, messageId) => {
    const { id } = player.account;
    return (
      chatOf(world).authorOf(id, messageId) ??
      letterAuthor(world, id, messageId) ??
      groupAuthor(world, id, messageId)
    );
  },
  everySecond: (world) => chatOf(world).watchAudiences(),
  forget: ({ record }, accountId) => {
    // Letters go in both directions, so the friend who stays loses the shared conversation too.
    record.letters = record.letters.filter(({ from, to }) => from !== accountId && to !== accountId);
    record.groupLines = record.groupLines.filter(({ from }) => from !== accountId);
    for (const player of Object.values(record.players)) {
      player.writesWith = player.writesWith.filter((id) => id !== accountId);
    }
  },
};

const peerOf = ({ request: { query } }: Call) => query.get("peer");

function speaker({ account, request: { query }, world }: Call): LivePlayer {
  const player = world.players.get(account.id);
  const isNearby = (query.get("channel") ?? "nearby") === "nearby";
  // A missing channel counts as nearby, so this refuses players who are not in the world and calls
  // that name another channel without a peer.
  if (!player || !isNearby) throw new Refusal("INVALID_STATE", "This conversation is unavailable.", 409);
  return player;
}
