/*
 * Compares each generated file on disk with what its writer returns now, so a changed schema fails
 * here until the files are written again.
 */
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { GENERATED_CHECKS } from "./checks";

const folder = join(import.meta.dirname, "../../api/packages/protocol/src");

test.each(Object.entries(GENERATED_CHECKS))("%s follows from the schemas", (file, write) => {
  const isCurrent = readFileSync(join(folder, file), "utf8") === write();
  expect(isCurrent, "Items, commands or schemas have changed: npm run generate").toBe(true);
});
