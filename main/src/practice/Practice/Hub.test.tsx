/*
 * Renders the hub to static markup on two tabs and checks which texts and buttons each one offers.
 */
import { computeCharacterStatsView, createStarterStats } from "@brindova/content/stats/record";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import Hub from "./Hub";
import { initialSnapshot } from "./initial-snapshot";

test("beside one's own Studio one makes named pieces, and can turn to scrolls", () => {
  const snapshot = initialSnapshot();
  snapshot.bag.slots[0] = { itemId: "VUROZORE", qty: 3 };
  snapshot.bag.slots[1] = { itemId: "SHORESTONE", qty: 2 };
  const stats = { ...createStarterStats("Shipwright"), level: 10 };
  // The view is computed again because the level and the bag were changed after the snapshot was
  // made.
  snapshot.characterStats = computeCharacterStatsView(stats, "Shipwright", snapshot.bag);
  const hub = { snapshot, characterId: "", queue() {}, close() {} };
  const textAt = (tab: "studio" | "craft") => renderToStaticMarkup(<Hub {...hub} tab={tab} />);
  const studio = textAt("studio");
  expect(studio).toContain("Copy a scroll");
  // The lookahead rejects a tag with "disabled" anywhere in it, so the button must be pressable,
  // not merely present.
  expect(studio).toMatch(/<button(?![^>]*disabled)[^>]*>Craft Configured Piece \(\+34 XP\)/);
  expect(studio, "no other player is there").not.toContain("Player Market");
  expect(textAt("craft")).not.toContain("Custom craft name");
});
