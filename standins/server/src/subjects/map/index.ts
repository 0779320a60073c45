import type { Subject } from "../subject";

/** What the page asks about the land and the sea. This world leaves them as they are made. */
export const MAP: Subject = {
  routes: {
    "GET /v1/world/terrain-patches": () => ({ unchanged: true }),
    "GET /v1/world/tuning": () => ({}),
    "GET /v1/atlas/origin": ({ player }) => ({ roomId: player.room, x: 0, y: 0 }),
    "POST /v1/atlas/viewport": ({ request }) => ({
      ...{ level: levelOf(request.body), complete: true, cells: [], islands: [], players: [] },
    }),
    "POST /v1/atlas/islands": () => [],
  },
};

function levelOf(body: unknown): number {
  const { level } = (body ?? {}) as { level?: unknown };
  return typeof level === "number" ? level : 0;
}
