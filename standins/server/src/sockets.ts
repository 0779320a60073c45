import type { RawData, WebSocket } from "ws";

/** How the server speaks with pages, and listens to whoever calls itself one. */

const PATIENCE_MS = 10_000;
/** Whoever lets this much lie unread has gone, or means harm. */
const MOST_UNREAD_BYTES = 4 * 1024 * 1024;

export function sendTo(socket: WebSocket, message: object): void {
  if (socket.bufferedAmount > MOST_UNREAD_BYTES) socket.terminate();
  else socket.send(JSON.stringify(message));
}

/** The first message says who is there. Whoever keeps it to themselves is sent away. */
export function hearFirst(socket: WebSocket, hear: (message: unknown) => void): void {
  // Whoever sends what is no message is cut off by the socket itself: here it only must not go unheard.
  socket.on("error", () => socket.terminate());
  const patience = setTimeout(() => socket.close(4001, "Authentication timed out."), PATIENCE_MS);
  socket.once("close", () => clearTimeout(patience));
  socket.once("message", (data) => {
    clearTimeout(patience);
    hear(parsed(data));
  });
}

/** Nothing, where it is no JSON. */
export function parsed(data: RawData): unknown {
  try {
    return JSON.parse(String(data));
  } catch {
    return null;
  }
}
