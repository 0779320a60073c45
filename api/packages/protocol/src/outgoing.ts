import type { InputMessage, Snapshot } from "./messages";

/** Writes what a page sends beside commands. */

const NEARBY_CHAT_MAX_UNITS = 240;

/** How a step is taken; what is left out stays as it is. */
export interface InputManner {
  gait?: InputMessage["gait"];
  stance?: InputMessage["stance"];
  /** Counts the jumps; 0 before the first. */
  jump?: number;
  emote?: InputMessage["emote"];
}

/** One step in a direction whose parts lie between -1 and 1. */
export function inputMessage(
  { room_id, room_epoch, game }: Snapshot,
  seq: number,
  dx: number,
  dy: number,
  { gait, stance, jump, emote }: InputManner = {},
  dismantledId?: string | null,
): InputMessage {
  return {
    v: 1,
    type: "input",
    room_id,
    room_epoch,
    surface_epoch: game.you.surfaceEpoch,
    seq,
    dx: hundredths(dx),
    dy: hundredths(dy),
    ...(gait && { gait }),
    ...(stance && { stance }),
    ...(jump && { jump_seq: jump }),
    ...(emote && { emote }),
    ...(dismantledId && { dismantle_structure_id: dismantledId }),
  };
}

function hundredths(part: number): number {
  if (!Number.isFinite(part)) return 0;
  return Math.max(-100, Math.min(100, Math.round(part * 100))) + 0;
}

/** What a typed line becomes before it is sent. Nothing is left of one that only held spaces. */
export function cleanChatText(typed: string): string {
  return (
    typed
      // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is taken out
      .replace(/[\u0000-\u001f\u007f]/g, " ")
      .replace(/\s+/g, " ")
      .trim()
      .slice(0, NEARBY_CHAT_MAX_UNITS)
      // The cut may have gone through an emoji.
      .replace(/[\ud800-\udbff]$/, "")
  );
}
