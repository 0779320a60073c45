/*
 * Derives from the English tables the types that each language's texts must satisfy, so that gaps
 * are found when compiling and not on the screen. The imports are types only; the one value here
 * is the list of unread keys, which also decides what may be left out.
 */
import type { ENGLISH_CONTENT_NAMES } from "./english/content-names";
import type { ENGLISH_SHELL_TEXTS } from "./english/own";
import type { ENGLISH_SCREEN_TEXTS } from "./english/screen-texts";
import type { GuildKey } from "./guild/keys";
import type { DictionaryEntry } from "./store";

/** Keys that no screen asks for any more. A language may leave them out; English then fills the gap. */
// biome-ignore format: a key a line
export const UNREAD_KEYS = [
  "studio.mapEditor",
  "studio.reviewPublish",
  "studio.globalAdventures",
  "crop.SEA_OAT",
  "crop.MARSH_BERRY",
  "crop.CLIFF_ROOT",
  "crop.VOLCANIC_PEPPER",
  "crop.LUMINOUS_MELON",
  "crop.STARBLOOM_WHEAT",
  "craft.craftAndList",
  "craft.craftToPack",
  "craft.gatherMaterials",
  "craft.listOnMarket",
  "craft.pattern",
  "craft.priceRange",
  "craft.standardEquipNote",
  "social.live",
  "social.nearbyDesc",
  "social.nearbyEmpty",
  "social.offline",
  "social.quietShore",
  "inv.allowVisitors",
  "inv.workshopAccess",
  "map.regionsHeading",
  "map.subtitle",
  "hud.itemsCount",
  "hud.playersNearby",
  "hud.chat",
  "hud.buildCat.travel",
  "site.downloadAndroid",
  "site.heroEyebrow",
  "site.heroTitle1",
  "site.heroTitle2",
  "site.discoverWorld",
  "settings.yourCorner",
  "settings.savedSummary",
  "settings.recoveryHeading",
  "settings.noRecoveryEmail",
  "settings.muteSignals",
  "maze.vaultLocked",
  "maze.exitCave",
  "title.continue",
  "title.characterSelect",
  "title.siteLink",
  "common.save",
  "scrolls.academyLibrary",
  "world.claimPlot",
  "world.abandonPlot",
  "world.launchSkiff",
  "world.attuneWaygate",
] as const;

/**
 * `as const` above keeps each key as a literal; without it this would be plain string, and every
 * key would become optional.
 */
type UnreadKey = (typeof UNREAD_KEYS)[number];
/**
 * Splits a table in two: keys outside the list are required, listed ones optional. "common.save",
 * where a table has it, may be missing, but if present it must still have the right form.
 */
type TextsLike<English> = {
  readonly [Key in Exclude<keyof English, UnreadKey>]: TextLike<English[Key]>;
} & { readonly [Key in Extract<keyof English, UnreadKey>]?: TextLike<English[Key]> };
/**
 * Only the kind of entry is carried over, not the wording: "Save" asks for any string, and an
 * entry that is not a string for a DictionaryEntry.
 */
type TextLike<English> = English extends string ? string : DictionaryEntry;

/** What a language's file holds: a missing or misspelt key does not compile. */
export type ContentNameTexts = TextsLike<typeof ENGLISH_CONTENT_NAMES>;
export type PanelTexts = TextsLike<typeof ENGLISH_SCREEN_TEXTS>;
export type ShellTexts = TextsLike<typeof ENGLISH_SHELL_TEXTS>;
/**
 * Has no optional part: each guild key needs a plain string.
 */
export type GuildTexts = Readonly<Record<GuildKey, string>>;
