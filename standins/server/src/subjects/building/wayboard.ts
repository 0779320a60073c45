/*
 * Reads and changes the Frames in a Wayboard's sockets. No socket is stored with a part: it
 * follows from the Frame's variant, so showing and refitting go through the same match. A refit
 * checks the request first, then swaps the Frames in the player's record, and only then rebuilds
 * the board, so a refusal on the way leaves the board as it was.
 */
import { WAYBOARD_SOCKET_SHAPES } from "@brindova/content/crafting/wayboard";
import { forDevelopers } from "@brindova/content/result";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { creditMakers } from "../crafting/practices";
import { type FittedPart, partsOf, withoutParts, withParts } from "../parts/parts";
import { rememberDeed } from "../stories/facts";
import { ownStructureBeside } from "./own";

/** A sign always, and a canopy if its owner fitted one. */
export function wayboardFittingsOf({
  templateId,
  parts = [],
}: PlacedStructure): WorldStructure["wayboardFittings"] {
  if (templateId !== "WAYBOARD") return undefined;
  const sign = inSocket(parts, "sign");
  const canopy = inSocket(parts, "canopy");
  return {
    ...(sign?.finish && { signFinish: sign.finish }),
    ...(canopy && { canopy: canopy.finish ? { finish: canopy.finish } : {} }),
  };
}

/** Fits a Frame into a socket, and gives back the one that was there. Without a Frame the canopy comes off. */
export const refitWayboard: Command<"WAYBOARD_REFIT"> = (world, player, request) => {
  const { structure_id, frame_id, socket = "sign" } = request;
  const board = ownStructureBeside(world, player, structure_id);
  if (board.templateId !== "WAYBOARD")
    throw new Refusal("INVALID_STATE", forDevelopers("That is no Wayboard."));
  const { parts = [] } = board;
  const before = inSocket(parts, socket);
  const frame = partsOf(player).find(({ id }) => id === frame_id);
  // With a frame_id, the player must hold that Frame and its shape must match the socket. Without
  // one, only an occupied socket other than the sign may be emptied, so taking off a canopy that
  // is not there is refused too.
  if (frame_id ? !fits(frame, socket) : socket === "sign" || !before) {
    throw new Refusal("INVALID_STATE", `Choose a ${WAYBOARD_SOCKET_SHAPES[socket]} Frame.`);
  }
  exchange(world, player, frame, before);
  // The old Frame was found in this same array, so comparing by identity drops just that one part.
  const others = parts.filter((part) => part !== before);
  world.rebuild(board, { parts: frame ? [...others, frame] : others });
  if (frame) {
    creditMakers(world, "wayboard", [frame]);
    rememberDeed(world, player, "usefulWork");
  }
  player.record.stateVersion++;
  return { message: frame ? "Frame fitted." : "The removed Frame returns to your Folio." };
};

/** The new Frame makes room for the old one. Where that is not enough, all stays as it was. */
function exchange(world: World, player: LivePlayer, frame?: FittedPart, before?: FittedPart): void {
  const { record } = player;
  // Taken before the first change, because the results of withoutParts and withParts are written
  // straight onto the record.
  const { bag, houseStorage, parts, stewardship, boundFitted } = record;
  if (frame) Object.assign(record, withoutParts(world, player, [frame.id]));
  try {
    if (before) Object.assign(record, withParts(world, player, [before]));
  } catch (refusal) {
    Object.assign(record, { bag, houseStorage, parts, stewardship, boundFitted });
    throw refusal;
  }
}

type Socket = keyof typeof WAYBOARD_SOCKET_SHAPES;

function inSocket(parts: readonly FittedPart[], socket: Socket): FittedPart | undefined {
  return parts.find((part) => fits(part, socket));
}

/**
 * A frame_id the player does not hold arrives here as undefined and fits nothing.
 */
function fits(part: FittedPart | undefined, socket: Socket): boolean {
  return part?.item === "FRAME" && part.variant === WAYBOARD_SOCKET_SHAPES[socket];
}
