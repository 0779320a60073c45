import type { Subject } from "../subject";
import { seenFromTowers } from "./towers";

/** What the page asks about the land, which this world leaves as it is made, and what its lookouts see of it. */
export const MAP: Subject = {
  routes: {
    "GET /v1/world/terrain-patches": () => ({ unchanged: true }),
    "GET /v1/world/tuning": () => ({}),
  },
  landmarks: seenFromTowers,
};
