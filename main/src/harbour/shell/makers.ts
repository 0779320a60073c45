import type { WorldMakers } from "./worldSession";

/** Nothing to see and nobody to talk to yet. */
export const WORLD_MAKERS: WorldMakers = {
  mountScene: () => () => {},
  openLink: () => ({ busy: false, sail: () => false, command: () => false, close: () => {} }),
};
