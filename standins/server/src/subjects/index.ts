import * as subjects from "./list";
import type { Subject } from "./subject";

export const SUBJECTS: readonly Subject[] = Object.values(subjects);
