/*
 * Checks the line about an explorer with everything known, and with level and region missing,
 * where no empty part or doubled separator may remain.
 */
import { expect, test } from "vitest";
import { t } from "../../i18n";
import { aboutExplorer } from "./aboutExplorer";

const mira = { username: "mira", regionTitle: "", direction: "S", distanceTiles: 12 } as const;

test.each<[Partial<Parameters<typeof aboutExplorer>[1]>, string]>([
  [
    { level: 7, regionTitle: "Driftline Cove", direction: "NE" },
    "@mira · Lv 7 · Driftline Cove · NE 12 tiles",
  ],
  [{ regionTitle: "" }, "@mira · S 12 tiles"],
])("an explorer is described by what is known: %o", (known, line) => {
  expect(aboutExplorer(t, { ...mira, ...known })).toBe(line);
});
