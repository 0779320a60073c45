import type { WebSocket } from "ws";

/** Whoever lets this much lie unread has gone, or means harm. */
const MOST_UNREAD_BYTES = 4 * 1024 * 1024;

export function sendTo(socket: WebSocket, message: object): void {
  if (socket.bufferedAmount > MOST_UNREAD_BYTES) socket.terminate();
  else socket.send(JSON.stringify(message));
}
