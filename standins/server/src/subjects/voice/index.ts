/*
 * Gives the voice routes and the once-a-second tidying the VoiceRooms of the world at hand. A page
 * posts to join for a ticket, enters the room over a socket with the ticket's token, and from then
 * on names itself by the ticket's id when it listens, allows its microphone or leaves.
 */
import { VoiceMicrophoneBody, VoiceVisitBody } from "@brindova/protocol/rest/voice";
import { withBody } from "../../api/routes";
import type { Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { VoiceRooms } from "./VoiceRooms";

export const voiceRoomsOf = unsaved((world: World) => new VoiceRooms(world));

/** Members of a Group speak with each other. */
export const VOICE: Subject = {
  routes: {
    "GET /v1/voice": ({ world, player }) => voiceRoomsOf(world).statusFor(player),
    "POST /v1/voice/join": ({ world, player, request }) => voiceRoomsOf(world).join(player, request.session),
    "POST /v1/voice/listen": withBody(VoiceVisitBody, ({ world, player }, { id }) => {
      // Throws for an id whose socket has not entered the room, so the empty reply means that the
      // wish was accepted.
      voiceRoomsOf(world).listen(player, id);
      return {};
    }),
    "POST /v1/voice/microphone": withBody(VoiceMicrophoneBody, ({ world, player }, { id, enabled }) => {
      voiceRoomsOf(world).allowMicrophone(player, id, enabled);
      return {};
    }),
    "POST /v1/voice/leave": withBody(VoiceVisitBody, ({ world, player }, { id }) => {
      voiceRoomsOf(world).leave(player, id);
      return {};
    }),
  },
  everySecond: (world) => voiceRoomsOf(world).tidy(),
};
