import type { Subject } from "../../world/subject";
import { homesteadsFor } from "./homesteads";

/** What the page asks about the land, which this world leaves as it is made, and whose houses stand on it. */
export const MAP: Subject = {
  routes: {
    "GET /v1/world/terrain-patches": () => ({ unchanged: true }),
    "GET /v1/world/tuning": () => ({}),
  },
  landmarks: homesteadsFor,
};
