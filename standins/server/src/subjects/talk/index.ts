import { ConsentBody } from "@brindova/protocol/rest/conversation";
import { ChatSendIntentSchema, MessageActionBody } from "@brindova/protocol/rest/social";
import { type Call, withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import type { Subject } from "../subject";
import { NearbyChat } from "./NearbyChat";

const PATH = "/v1/social/conversation";

const chatOf = unsaved((world: World) => new NearbyChat(world));

/** Talk between players who are near each other. There are no conversations between two. */
export const TALK: Subject = {
  routes: {
    [`GET ${PATH}`]: (call) => chatOf(call.world).viewFor(speaker(call)),
    [`POST ${PATH}`]: withBody(ChatSendIntentSchema, (call, intent) => {
      chatOf(call.world).say(speaker(call), intent);
      return {};
    }),
    [`POST ${PATH}/consent`]: withBody(ConsentBody, (call, { enabled }) => {
      chatOf(call.world).agree(speaker(call), enabled);
      return {};
    }),
    [`GET ${PATH}/receipts/:id`]: ({ world, account, ids: { id } }) => ({
      receipt: chatOf(world).wasSaid(account.id, id) ? { intent_id: id } : null,
    }),
    [`POST ${PATH}/messages/:id`]: withBody(MessageActionBody, (call, change) => {
      chatOf(call.world).change(speaker(call), call.ids.id, change);
      return {};
    }),
  },
  everySecond: (world) => chatOf(world).watchAudiences(),
};

function speaker({ account, request: { query }, world }: Call): LivePlayer {
  const player = world.players.get(account.id);
  const isNearby = !query.has("peer") && (query.get("channel") ?? "nearby") === "nearby";
  if (!player || !isNearby) throw new Refusal("INVALID_STATE", "This conversation is unavailable.", 409);
  return player;
}
