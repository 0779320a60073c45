/*
 * Keeps a board and a chat for each finished Community Hall. A player opens the board by using the
 * hall while standing beside it, and then works it through the routes, where one POST carries
 * every board action and the action field picks the handler. The handlers change the player's
 * record or the lists of events and lines in the world record. When a hall is removed or an
 * account is forgotten, those same places are cleaned up here, so that nothing keeps pointing to a
 * hall or player that is gone.
 */
import { communityHallWorkPoint } from "@brindova/content/home-projects/sites";
import { ChatSendIntentSchema, HallBoardBody, HallQuery } from "@brindova/protocol/rest/social";
import { type Call, withBody, withQuery } from "../../api/routes";
import type { PlacedStructure } from "../../world/records";
import type { Subject } from "../../world/subject";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import { hallAuthor, hallChatFor, signalInHall, writeInHall } from "./chat";
import {
  answerEvent,
  boardFor,
  cancelEvent,
  checkIn,
  claimReminder,
  createEvent,
  setReminder,
  withdraw,
} from "./events";
import {
  enrol,
  hallWith,
  move,
  neighboursOf,
  passOn,
  requireAtHall,
  requireNeighbour,
  setText,
  tellNeighbours,
} from "./neighbours";

const BOARD = "/v1/hall/board";
const CHAT = "/v1/hall/chat";

const hallOf = ({ request: { query } }: Call) => query.get("hall");

const boards = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ communityHall, complete }) => communityHall && complete)
    .map((hall) => {
      // A hall without a label of its own still gets a readable name.
      const name = hall.communityHall?.label ?? "Community Hall board";
      return target(`community-hall-board:${hall.id}`, name, communityHallWorkPoint(hall));
    }),
);

/** Community Halls: their neighbours, what these plan, and what they say to each other. */
export const HALLS: Subject = {
  newWorld: () => ({ hallEvents: [], hallLines: [] }),
  around: ({ structures }) => boards(structures),
  use: {
    "community-hall-board": (world, player, id) => {
      // Looking the hall up comes first, so a hall that is gone or unfinished answers NOT_FOUND,
      // not OUT_OF_REACH.
      requireAtHall(player, hallWith(world, id));
      return { data: { open_panel: "community_hall_board", structure_id: id } };
    },
  },
  routes: {
    [`GET ${BOARD}`]: withQuery(HallQuery, ({ world, player }, { hall }) => boardFor(world, player, hall)),
    [`GET ${CHAT}`]: ({ world, player }) => hallChatFor(world, player),
    [`POST ${CHAT}`]: withBody(ChatSendIntentSchema, (call, intent) => {
      // The hall comes from the address of the request, since the body holds only the chat intent.
      writeInHall(call.world, call.player, intent, hallOf(call) ?? "");
      return {};
    }),
    [`POST ${BOARD}`]: withBody(HallBoardBody, ({ world, player }, wish) => {
      switch (wish.action) {
        case "enrol":
          enrol(world, player, wish.hall_id);
          break;
        case "leave":
          // Leaving needs this order. Membership is checked against the hall named in the wish,
          // and the others are told only after the move. By then the leaver is no longer among the
          // neighbours, so they get the access message from the move but not the hall message.
          requireNeighbour(player, wish.hall_id);
          withdraw(world, player.account.id);
          move(world, player, undefined);
          tellNeighbours(world, wish.hall_id);
          break;
        case "text":
          setText(world, player, wish.hall_id, wish.enabled);
          break;
        case "signal":
          signalInHall(world, player, wish);
          break;
        case "create":
          createEvent(world, player, wish);
          break;
        case "rsvp":
          answerEvent(world, player, wish, wish.enabled);
          break;
        case "remind":
          setReminder(world, player, wish, wish.enabled);
          break;
        case "join":
          checkIn(world, player, wish);
          break;
        case "cancel":
          cancelEvent(world, player, wish);
          break;
        // The one action with an answer of its own; the others fall through to the empty object
        // below.
        case "claim_reminder":
          return claimReminder(world, player, wish);
      }
      return {};
    }),
  },
  authorOf: (world, { account }, messageId) => hallAuthor(world, account.id, messageId),
  removed: (world, { id, communityHall }) => {
    if (!communityHall) return;
    // The list of neighbours is built before the loop, so clearing memberships while going through
    // it skips nobody. Members who are not connected lose their membership too, just without a
    // message.
    for (const record of neighboursOf(world, id)) {
      record.neighbourhood = undefined;
      world.players.get(record.accountId)?.send({ type: "hall_access_changed" });
    }
    const { hallEvents, hallLines } = world.record;
    world.record.hallEvents = hallEvents.filter(({ hallId }) => hallId !== id);
    world.record.hallLines = hallLines.filter(({ hallId }) => hallId !== id);
  },
  forget: (world, accountId) => {
    // Halls and lookouts are handed over, not deleted. What the account itself wrote goes from
    // every hall, whoever owns it.
    passOn(world, accountId);
    withdraw(world, accountId);
    world.record.hallLines = world.record.hallLines.filter(({ from }) => from !== accountId);
  },
};
