/*
 * Maps calls about nearby talk to the chat service. Fixed paths stand in a table, while paths that
 * carry an id are matched by pattern in a function that returns a handler or undefined. Handlers
 * that act or view first need a player who is in the world.
 */
import { ConsentBody } from "@brindova/protocol/rest/conversation";
import { ChatSendIntentSchema, MessageActionBody } from "@brindova/protocol/rest/social";
import { Refusal } from "../refusal";
import type { LivePlayer } from "../world/players";
import { type ApiRequest, read } from "./http";
import type { Route, Services } from "./routes";

/** Talk between players who are near each other. There are no conversations between two. */

const PATH = "/v1/social/conversation";
const RECEIPT = /^\/v1\/social\/conversation\/receipts\/([0-9a-f-]{36})$/;
const MESSAGE = /^\/v1\/social\/conversation\/messages\/([0-9a-f-]{36})$/;

export const CONVERSATION_ROUTES: readonly [string, Route][] = [
  [`GET ${PATH}`, (request, services) => services.chat.viewFor(speaker(request, services))],
  [
    `POST ${PATH}`,
    (request, services) => {
      // The player is checked before the body is read, so an absent one gets the 409 whatever was
      // sent.
      const player = speaker(request, services);
      services.chat.say(player, read(ChatSendIntentSchema, request));
      return {};
    },
  ],
  [
    `POST ${PATH}/consent`,
    (request, services) => {
      const player = speaker(request, services);
      services.chat.agree(player, read(ConsentBody, request).enabled);
      return {};
    },
  ],
];

/** The calls that name one message. */
export function conversationRoute(method: string, path: string): Route | undefined {
  const intentId = method === "GET" && RECEIPT.exec(path)?.[1];
  if (intentId) {
    // Asks by account id alone, so a receipt can be fetched even when the player is not in the
    // world.
    return ({ account }, { chat }) => ({
      receipt: chat.wasSaid(account.id, intentId) ? { intent_id: intentId } : null,
    });
  }
  const messageId = method === "POST" && MESSAGE.exec(path)?.[1];
  if (!messageId) return undefined;
  return (request, services) => {
    services.chat.change(speaker(request, services), messageId, read(MessageActionBody, request));
    return {};
  };
}

function speaker({ account, query }: ApiRequest, { world }: Services): LivePlayer {
  const player = world.players.get(account.id);
  // A missing channel counts as nearby, but `peer` refuses the call even when empty:
  // `?channel=nearby` passes, `?peer=` does not.
  const isNearby = !query.has("peer") && (query.get("channel") ?? "nearby") === "nearby";
  if (!player || !isNearby) throw new Refusal("INVALID_STATE", "This conversation is unavailable.", 409);
  return player;
}
