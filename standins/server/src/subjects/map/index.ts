import type { Subject } from "../subject";

/** What the page asks about the land. This world leaves them as they are made. */
export const MAP: Subject = {
  routes: {
    "GET /v1/world/terrain-patches": () => ({ unchanged: true }),
    "GET /v1/world/tuning": () => ({}),
  },
};
