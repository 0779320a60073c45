import { createLink } from "../../network/worldLink";
import { mountWorldScene } from "../scene/mount";
import type { WorldMakers } from "./worldSession";

/** The world and the session of the real game. */
export const WORLD_MAKERS: WorldMakers = { mountScene: mountWorldScene, openLink: createLink };
