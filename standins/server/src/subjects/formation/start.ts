import type { Subject } from "../subject";
import { settle } from "./plots";

/** A choice of whoever starts the server: new players live on the home islands, and not in the open world. */
export const ISLAND_START: Subject = { welcome: settle };
