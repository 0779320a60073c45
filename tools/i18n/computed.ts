/*
 * Spells out the keys that the page puts together at run time, which a search through its source
 * can find only up to their first computed part. Each beginning leads to a list, where a name
 * serves as its own English, or to a record from name to English. `called.ts` joins beginning and
 * name and keeps the keys that have no English elsewhere, while the tests demand an entry for
 * every computed beginning. Beginnings are looked up whole, so `guild.` does not cover
 * `guild.role.`. Names taken from content tables follow those tables; lists written out here must
 * be extended by hand.
 */
import { BUILD_CATEGORIES } from "@brindova/content/build-menu";
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { floorLabel } from "@brindova/content/cabin";
import {
  BODY_WEIGHT_OPTIONS,
  FACIAL_HAIR_OPTIONS,
  HAIR_COLOR_OPTIONS,
  HAIR_STYLE_OPTIONS,
  OUTFIT_OPTIONS,
  SKIN_TONE_OPTIONS,
} from "@brindova/content/characters";
import { HALL_EVENT_KINDS, HALL_SIGNALS } from "@brindova/content/community-hall";
import { CRAFT_ACCOMPLISHMENTS } from "@brindova/content/crafting/expertise";
import { PAINT_FINISHES } from "@brindova/content/crafting/joinery";
import { WAYMARK_KIND_LABELS } from "@brindova/content/game/hearts-charts";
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
import { HEART_FAMILIES, HEART_FAMILY_POWERS } from "@brindova/content/heart-works";
import { PROJECT_SLOT_SIGNALS } from "@brindova/content/home-projects/vocabulary";
import { HOUSE_FINISH_SWATCHES, HOUSE_STYLE_LABELS } from "@brindova/content/house-styles";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { INTERIOR_MACHINES } from "@brindova/content/machines";
import { QUESTS_BY_ID } from "@brindova/content/quests/definitions";
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { FITTING_MATERIAL_SOURCES } from "@brindova/content/regional/fittings";
import { SCROLL_FAMILY_STYLES } from "@brindova/content/scrolls/catalog";
import { CHAT_REACTIONS, REPORT_REASONS, TEXT_SCREENING_FAILURES } from "@brindova/protocol/constants";
import { NUMBERED_STORIES } from "../../main/src/i18n/content-names";
import { PROJECT_ACTIVITY_LABELS, PROJECT_SLOT_LABELS } from "../../main/src/projects/homeProjects";
import { FACING_NAMES } from "../../main/src/projects/labels";
import { KEYBINDING_LABELS } from "../../main/src/scene/keybindings/keybindings";
import { GUILD_STATION_ACTION_TABS } from "../../main/src/social/guilds/station/actionTabs";
import { MAIL_KIND_LABELS } from "../../main/src/social/mail/names";
import { APPEAL_STATE_LABELS, MODERATION_ACTION_LABELS } from "../../main/src/social/moderation";
import { TOLD } from "./told";

/**
 * The property names are part of the keys: an option `short` under `hairStyle` becomes
 * `look.hairStyle.short`, with the option's label as its English. Renaming a property therefore
 * changes the keys of all its options. Because the part stands in front, two parts may use the
 * same option id without one overwriting the other in the flat record that `COMPUTED` makes of
 * them. This constant must stay above `COMPUTED`, which reads it while the module loads.
 */
const LOOKS = {
  weight: BODY_WEIGHT_OPTIONS,
  skinTone: SKIN_TONE_OPTIONS,
  hairStyle: HAIR_STYLE_OPTIONS,
  hairColor: HAIR_COLOR_OPTIONS,
  outfit: OUTFIT_OPTIONS,
  facialHair: FACIAL_HAIR_OPTIONS,
};

/** Why goods wait for a player, as the server writes it down. */
const CLAIM_REASONS = [
  "fitting_removed",
  "floors_removed",
  "found_on_the_way",
  "friend_referral",
  "gift",
  "listing_withdrawn",
  "no_room_in_pack",
  "parcel_returned",
  "project_supplies",
  "work_order_delivery",
  "work_order_refund",
];

/** What can follow the beginning of a key that the code puts together; by its English, where a table has it. */
export const COMPUTED: Readonly<Record<string, readonly string[] | Readonly<Record<string, string>>>> = {
  "building.": mapped(BUILDING_TEMPLATES, (_, id) => BUILDING_HIERARCHY[id].name),
  "chart.label.": WAYMARK_KIND_LABELS,
  "claims.reason.": Object.fromEntries(CLAIM_REASONS.map((reason) => [reason, reason.replaceAll("_", " ")])),
  "compass.": ["E", "SE", "S", "SW", "W", "NW", "N", "NE", "Here"],
  "destination.": Object.fromEntries(
    ["HARBOUR", "OCEAN", "OBSERVATORY", "LANTERN_SHOAL", "HANGING_GARDEN"].map((id) => [
      id,
      id.toLowerCase().replaceAll("_", " "),
    ]),
  ),
  "exterior.": { ...HOUSE_STYLE_LABELS, ...mapped(HOUSE_FINISH_SWATCHES, ({ label }) => label) },
  "farm.stage.": ["empty", "seedling", "growing", "ripening", "ready"],
  "fitting.": Object.fromEntries(
    Object.values(FITTING_MATERIAL_SOURCES).map((survey) => [
      survey.materialLabelKey.replace("fitting.", ""),
      survey.materialLabelFallback,
    ]),
  ),
  "floors.name.": Object.fromEntries(
    [-2, -1, 0, 1, 2].map((floor) => [floor, floorLabel(floor).toLowerCase()]),
  ),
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
  "hall.event.": HALL_EVENT_KINDS,
  "hall.signal.": HALL_SIGNALS,
  "harvest.delivery.": ["bag", "cabinet", "ground"],
  "harvest.gem.": GEM_IDS,
  "heart.": HEART_FAMILIES,
  "mail.kind.": MAIL_KIND_LABELS,
  "mail.status.": ["pending", "accepted", "claimed", "declined", "expired", "returned"],
  "hud.buildCat.": Object.fromEntries(BUILD_CATEGORIES.map(({ id, label }) => [id, label])),
  "inv.cat.": ["all", "tool", "material", "gear", "consumable", "scroll"],
  "item.": mapped(ITEM_CATALOG, ({ name }) => name),
  "joinery.finish.": mapped(PAINT_FINISHES, ({ label }) => label),
  "joinery.goal.": CRAFT_ACCOMPLISHMENTS,
  "keys.": {
    ...mapped(KEYBINDING_LABELS, ({ label }) => label),
    ...Object.fromEntries(Object.entries(KEYBINDING_LABELS).map(([id, { hint }]) => [`${id}Hint`, hint])),
  },
  "look.": Object.fromEntries(
    Object.entries(LOOKS).flatMap(([part, options]) =>
      options.map(({ id, label }) => [`${part}.${id}`, label]),
    ),
  ),
  "machine.": Object.keys(INTERIOR_MACHINES),
  "pack.attribute.": { str: "STR", end: "END", agi: "AGI", crf: "CRF", per: "PER" },
  "pack.kind.": ["tool", "gear", "consumable", "material", "scroll"],
  "pack.rarity.": ["common", "uncommon", "rare"],
  "pack.reason.": {
    ...Object.fromEntries(
      ["gathering", "building", "crafting", "farm", "market", "city"].map((work) => [work, work]),
    ),
    order: "work order post",
    claimed: "pending claim collect",
    dropped: "drop item",
    pickedUp: "pickup item",
    used: "inventory use",
    story: "quest claim reward",
    cave: "maze interact",
  },
  "power.": HEART_FAMILY_POWERS,
  "project.direction.": FACING_NAMES,
  "project.right.": mapped(PROJECT_ACTIVITY_LABELS, ({ label }) => label),
  "project.signal.": PROJECT_SLOT_SIGNALS,
  "project.slot.": PROJECT_SLOT_LABELS,
  "quest.title.": {
    ...Object.fromEntries(NUMBERED_STORIES.map((id, number) => [number, titleOf(id)])),
    ...Object.fromEntries(
      [...QUESTS_BY_ID.keys()].filter((id) => !NUMBERED_STORIES.includes(id)).map((id) => [id, titleOf(id)]),
    ),
  },
  "region.": Object.keys(REGION_PROGRESSION),
  "scrolls.family.": mapped(SCROLL_FAMILY_STYLES, ({ label }) => label),
  "scrolls.kind.": mapped(SCROLL_FAMILY_STYLES, ({ label }) => `${label} Scroll`),
  "social.reaction.": CHAT_REACTIONS,
  "social.report.": ["invitation", "message", "profile", "signal"],
  "social.reportReason.": REPORT_REASONS,
  "social.screening.": TEXT_SCREENING_FAILURES,
  "standing.action.": MODERATION_ACTION_LABELS,
  "standing.appeal.": APPEAL_STATE_LABELS,
  "told.": TOLD,
};

/**
 * Serves both halves of `quest.title.`: stories in `NUMBERED_STORIES` go by their position, all
 * other quests by their id. The third story is thus `quest.title.2`, and putting one in front of
 * it would move it to `quest.title.3`, so the order of that list is part of the keys.
 */
function titleOf(id: string): string {
  // An id without a quest stands for its own title, so the value is a string in either case.
  return QUESTS_BY_ID.get(id)?.title ?? id;
}

/**
 * Keeps the ids of a table and puts the English in place of each entry. The same table can serve
 * twice: a scroll family labelled `Ember` gives `Ember` under `scrolls.family.` and `Ember Scroll`
 * under `scrolls.kind.`. The id is handed over as well, for English that stands in another table:
 * `building.` ignores the template and looks the name up in `BUILDING_HIERARCHY`, where a missing
 * id would throw and keep this module from loading.
 */
function mapped<Id extends string, Entry>(
  table: Readonly<Record<Id, Entry>>,
  english: (entry: Entry, id: Id) => string,
): Record<string, string> {
  // `Object.entries` gives its keys back as plain strings; the cast restores the id type that
  // `english` expects.
  const entries = Object.entries(table) as [Id, Entry][];
  return Object.fromEntries(entries.map(([id, entry]) => [id, english(entry, id)]));
}
