import { join } from "node:path";
import { BUILD_CATEGORIES } from "@brindova/content/build-menu";
import { HALL_EVENT_KINDS, HALL_SIGNALS } from "@brindova/content/community-hall";
import { CRAFT_ACCOMPLISHMENTS } from "@brindova/content/crafting/expertise";
import { PAINT_FINISHES } from "@brindova/content/crafting/joinery";
import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { GEM_IDS } from "@brindova/content/gems";
import {
  GUILD_CREST_COLOURS,
  GUILD_CREST_SHAPES,
  GUILD_ENDEAVOR_TEMPLATES,
  GUILD_HEARTH_BOONS,
  GUILD_PROFESSIONS,
  GUILD_ROLES,
  GUILD_STATIONS,
  RALLY_ACTIVITIES,
} from "@brindova/content/guilds";
import { PROJECT_SLOT_IDS } from "@brindova/content/home-projects/slots";
import { PROJECT_RIGHTS, PROJECT_SLOT_SIGNALS } from "@brindova/content/home-projects/vocabulary";
import { HOUSE_FINISH_SWATCHES, HOUSE_STYLE_LABELS } from "@brindova/content/house-styles";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { INTERIOR_MACHINES } from "@brindova/content/machines";
import { QUESTS_BY_ID } from "@brindova/content/quests/definitions";
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { CHAT_REACTIONS, REPORT_REASONS, TEXT_SCREENING_FAILURES } from "@brindova/protocol/constants";
import { expect, test } from "vitest";
import { NUMBERED_STORIES } from "../../main/src/i18n/content-names";
import { ENGLISH_DICTIONARY } from "../../main/src/i18n/english";
import { inlineLocaleStrings, projectStrings } from "../../main/src/i18n/inline";
import ENGLISH_INLINE_TEXTS from "../../main/src/i18n/inline/rows/en";
import { GUILD_STATION_ACTION_TABS } from "../../main/src/social/guilds/station/actionTabs";
import { callsIn, callsUnder } from "./calls";

const english: Readonly<Record<string, unknown>> = {
  ...ENGLISH_DICTIONARY,
  ...projectStrings(ENGLISH_INLINE_TEXTS),
  ...inlineLocaleStrings("en", ENGLISH_INLINE_TEXTS),
};
const calls = callsUnder(join(import.meta.dirname, "../../main/src"));
const literal = calls.filter(({ isComputed }) => !isComputed);

/** What can follow the beginning of a key that the code puts together. */
const COMPUTED: Readonly<Record<string, readonly string[]>> = {
  "building.": Object.keys(BUILDING_TEMPLATES),
  "chart.label.": ["*"],
  "exterior.": [...Object.keys(HOUSE_STYLE_LABELS), ...Object.keys(HOUSE_FINISH_SWATCHES)],
  "godot.": ["observatoryAnchorage", "skyOpen", "tideglowNameplate"],
  "guild.": [...new Set([...Object.values(GUILD_STATION_ACTION_TABS), "audit"])],
  "guild.activity.": RALLY_ACTIVITIES,
  "guild.boon.": GUILD_HEARTH_BOONS.map(({ id }) => id),
  "guild.color.": GUILD_CREST_COLOURS,
  "guild.crest.": GUILD_CREST_SHAPES,
  "guild.endeavor.": GUILD_ENDEAVOR_TEMPLATES.map(({ id }) => id),
  "guild.order.": ["open", "claimed"],
  "guild.policy.": ["open", "apply", "invite"],
  "guild.profession.": GUILD_PROFESSIONS,
  "guild.role.": GUILD_ROLES,
  "guild.station.": GUILD_STATIONS,
  "hall.event.": Object.keys(HALL_EVENT_KINDS),
  "hall.signal.": Object.keys(HALL_SIGNALS),
  "harvest.delivery.": ["bag", "cabinet", "ground"],
  "harvest.gem.": GEM_IDS,
  "hud.buildCat.": BUILD_CATEGORIES.map(({ id }) => id),
  "inv.cat.": ["all", "tool", "material", "gear", "consumable", "scroll"],
  "item.": Object.keys(ITEM_CATALOG),
  "joinery.finish.": Object.keys(PAINT_FINISHES),
  "joinery.goal.": Object.keys(CRAFT_ACCOMPLISHMENTS),
  "machine.": Object.keys(INTERIOR_MACHINES),
  "project.direction.": ["0", "90", "180", "270"],
  "project.right.": PROJECT_RIGHTS,
  "project.signal.": PROJECT_SLOT_SIGNALS,
  "project.slot.": PROJECT_SLOT_IDS,
  "quest.title.": [
    ...NUMBERED_STORIES.keys(),
    ...[...QUESTS_BY_ID.keys()].filter((id) => !NUMBERED_STORIES.includes(id)),
  ].map(String),
  "region.": Object.keys(REGION_PROGRESSION),
  "social.reaction.": CHAT_REACTIONS,
  "social.report.": ["invitation", "message", "profile", "signal"],
  "social.reportReason.": REPORT_REASONS,
  "social.screening.": TEXT_SCREENING_FAILURES,
};

test("a text that no dictionary holds has its English at the call", () => {
  const bare = literal.filter(({ key, hasDefault }) => !hasDefault && !Object.hasOwn(english, key));
  expect(bare).toEqual([]);
});

test("a dictionary's text takes the same values as the English at the call", () => {
  const placeholders = (text: unknown) => (JSON.stringify(text).match(/\{\{[^}]*\}\}/g) ?? []).sort().join();
  const differing = literal.filter(
    (call) =>
      call.english !== undefined &&
      typeof english[call.key] === "string" &&
      placeholders(english[call.key]) !== placeholders(call.english),
  );
  expect(differing).toEqual([]);
});

test("it is known what can follow the beginning of a computed key", () => {
  const beginnings = new Set(calls.filter(({ isComputed }) => isComputed).map(({ key }) => key));
  expect([...beginnings].filter((key) => !COMPUTED[key])).toEqual([]);
});

/** A misspelt key would turn up in this file. When a new text belongs there: `npx vitest run tools/i18n -u`. */
test("the texts that are English in every language are those on the list", async () => {
  const called = literal.map(({ key, english }) => [key, english ?? "…"] as const);
  const computed = Object.entries(COMPUTED).flatMap(([beginning, ids]) =>
    ids.map((id) => [beginning + id, "…"] as const),
  );
  const untranslated = new Map([...computed, ...called].filter(([key]) => !Object.hasOwn(english, key)));
  const lines = [...untranslated].map(([key, text]) => `${key}: ${text}\n`).sort();
  await expect(lines.join("")).toMatchFileSnapshot("english-everywhere.txt");
});

test("calls are found wherever they hide", () => {
  const source =
    'const a = <p title={open ? t("a.b", {}, "B") : t("c." + d)}>{translate(locale, "e.f")}</p>;';
  expect(callsIn("Screen.tsx", source).map(({ key, english }) => [key, english])).toEqual([
    ["a.b", "B"],
    ["c.", undefined],
    ["e.f", undefined],
  ]);
});
