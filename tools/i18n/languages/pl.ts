import type { Language } from "./language";

// biome-ignore format: a term a line
export const pl: Language = {
  manner: [
    "Address: ty; buttons are imperatives of ty, perfective for a single act (“Zapisz”). Masculine for the player, the friend and the roles. Progress texts are verbal nouns (“Ładowanie…”).",
    "Sentence case. Game terms in lower case inside sentences, except the few that name a place of the interface in a hint. A comma before every subordinate clause.",
    "Level before a number is “poz.”, “Poz.” in vitals.levelShort. The key of a swat is always {{key}}.",
    "Plural forms: one 1; few 2–4, 22–24; many 0, 5–21; other for a missing count (genitive singular).",
    "site.heroEyebrow stays “Open-world homesteading · build anywhere on dry land”.",
  ],
  quotes: ["„", "”"],
  letters: "ąćęłńóśźżĄĆĘŁŃÓŚŹŻ",
  without: "'’",
  hasUnread: true,
  sameAsEnglish: ["hud.onlineCount", "site.menu", "social.offline", "social.online", "guild.region", "guild.mentor", "keys.sprint"],
  sameInline: ["social.reportReason.SPAM"],
  terms: [
    ["Crowns", "Korony", "vitals.crowns guild.crowns guild.unitPrice", "“Koron” after the range in craft.priceRange"],
    ["Backpack, Pack", "Plecak", "inv.backpack storage.yourPack"],
    ["House Cabinet", "Szafa domowa", "hud.storage", "declined in the storage hints"],
    ["Scroll", "Zwój", "item.SCROLL_RECIPE_CARPENTER_MALLET craft.learnedScroll", "plural “Zwoje”"],
    ["Learned Folio", "Foliał wiedzy", "scrolls.learnedFolio"],
    ["Guild", "Gildia", "hud.guild guild.charter"],
    ["Charter", "statut", "guild.cosign guild.editCharter guild.upgradeCharter", "guild.compass is “Kompas statutów”"],
    ["Depot", "Magazyn zaopatrzenia", "guild.station.depot"],
    ["Waygate", "Brama szlakowa", "building.WAYGATE_PORTAL", "elsewhere “brama” alone"],
    ["Workshop", "Warsztat", "building.WORKSHOP"],
    ["Stamina", "wytrzymałości", "craft.needStamina craft.checkingStamina", "vitals.vigor is “Wigor”"],
    ["castaway", "rozbitek", "hud.playersNearby"],
    ["explorer", "odkrywc", "guild.accountId guild.transferHelp", "“odkrywców” in guild.rules and guild.rallyHelp"],
    ["XP", "PD", "res.colXp"],
    ["Inventory", "Ekwipunek", "hud.inventory hud.openInventory"],
    ["Chapterhouse", "Dom gildii", "building.GUILD_CHAPTERHOUSE", "the guild texts say “siedziba”"],
    ["Trust", "Fundusz", "guild.trustHelp guild.trust", "Trust Crowns are “Korony funduszu”"],
    ["Group (the guild's)", "Oddział wyprawy", "guild.wing guild.wingCities", "or “oddział” alone"],
  ],
};
