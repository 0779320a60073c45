/*
 * Gathers whatever the list exports, sorted by export name, not by line.
 */
import type { Subject } from "../world/subject";
import * as subjects from "./list";

export const SUBJECTS: readonly Subject[] = Object.values(subjects);
