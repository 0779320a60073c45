import type { FrameConfiguration, PaintFinish } from "@brindova/content/crafting/joinery";
import { WAYBOARD_SOCKET_SHAPES, type WayboardSocket } from "@brindova/content/crafting/wayboard";
import type { GameState } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";

/** The Frames that a Wayboard wears, and those that fit it. */

export interface FolioFrame extends FrameConfiguration {
  id: string;
}

/** From the folio, and for the sign plain straight Frames too. Each once. */
export function framesFor({ you }: Pick<GameState, "you">, socket: WayboardSocket): FolioFrame[] {
  const shape = WAYBOARD_SOCKET_SHAPES[socket];
  const folio: FolioFrame[] = (you.joinery?.configuredFrames ?? []).filter((frame) => frame.shape === shape);
  if (socket !== "sign") return folio;
  const plain = (you.pavilionComponents ?? []).filter(
    ({ id, item, variant }) =>
      item === "FRAME" && variant === "straight" && !folio.some((frame) => frame.id === id),
  );
  return [...folio, ...plain.map(({ id }) => ({ id, shape: "straight" as const }))];
}

/** What is fitted in a socket. The sign is never open. */
export function fittedIn(
  { canopy, signFinish }: NonNullable<WorldStructure["wayboardFittings"]>,
  socket: WayboardSocket,
): { finish?: PaintFinish } | undefined {
  return socket === "sign" ? { finish: signFinish } : canopy;
}
