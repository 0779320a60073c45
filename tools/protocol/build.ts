import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { GENERATED_CHECKS } from "./checks";

/** Writes the checks of messages next to the schemas that they follow from. */
const folder = join(import.meta.dirname, "../../api/packages/protocol/src");

for (const [file, write] of Object.entries(GENERATED_CHECKS)) writeFileSync(join(folder, file), write());
