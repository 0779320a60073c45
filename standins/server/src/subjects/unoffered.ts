import type { Subject } from "./subject";

/** What a signed-in page asks for at once, and of which this world has none. */
export const UNOFFERED: Subject = {
  routes: {
    "GET /v1/hall/board": () => ({ halls: [], events: [] }),
  },
};
