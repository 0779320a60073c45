import { expect, test } from "vitest";
import { t } from "../../i18n";
import { aboutExplorer } from "./aboutExplorer";

test.each([
  [
    { level: 7, regionTitle: "Driftline Cove", direction: "NE" },
    "@mira · Lv 7 · Driftline Cove · NE 12 tiles",
  ],
  [{ level: undefined, regionTitle: "", direction: "" }, "@mira · 12 tiles"],
])("an explorer is described by what is known: %o", (known, line) => {
  expect(aboutExplorer(t, { username: "mira", distanceTiles: 12, ...known })).toBe(line);
});
