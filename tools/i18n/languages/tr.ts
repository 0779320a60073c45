import type { Language } from "./language";

// biome-ignore format: a term a line
export const tr: Language = {
  manner: [
    "Address: sen; buttons are the bare verb stem (“Kaydet”). Capitals follow the English label: title case stays title case.",
    "Never join an ending to a placeholder. An ending on a name, a key or a digit follows ’. İ and I are two letters, in capitals too.",
    "“&” becomes “ve”. Level before a number: “Sv” in vitals.levelShort, “Sv.” elsewhere; 3D is “3B”. The key of a swat is always {{key}}.",
    "Plural forms: one and other hold the same text; the noun stays singular after a number.",
    "site.heroEyebrow stays “Open-world homesteading · build anywhere on dry land”.",
  ],
  quotes: ["“", "”"],
  apostrophe: "’",
  letters: "çğıöşüâÇĞİÖŞÜÂ",
  without: "&",
  hasUnread: true,
  sameAsEnglish: [],
  terms: [
    ["Crowns", "Taç", "vitals.crowns guild.crowns craft.priceRange guild.donate25"],
    ["Backpack", "Sırt Çantası", "inv.backpack fitting.craftHint"],
    ["Pack", "Çanta", "storage.yourPack storage.inPack"],
    ["House Cabinet", "Ev Dolabı", "hud.storage", "Cabinet alone is “Dolap”"],
    ["Scroll", "Parşömen", "inv.cat.scroll scrolls.tab craft.learnedScroll", "the chart scrolls begin “Harita:”"],
    ["Learned Folio", "Bilgi Kitabı", "scrolls.learnedFolio"],
    ["Guild", "Lonca", "hud.guild guild.charter"],
    ["Charter", "Tüzük", "guild.charterId guild.editCharter", "inflected “Tüzüğü”; then keep the stem: “Tüzük ve armayı düzenle”"],
    ["Depot", "Depo", "guild.physical guild.station.depot"],
    ["Waygate", "Geçit", "", "inflected “Geçidi”; the building is “Yol Geçidi”"],
    ["Workshop", "Atölye", "building.WORKSHOP inv.workshopAccess guild.foundingHelp"],
    ["Stamina", "Dayanıklılık", "craft.needStamina craft.checkingStamina"],
    ["castaway", "kazazede", "hud.playersNearby char.help"],
    ["explorer", "kaşif", "guild.accountId guild.transferHelp guild.rules guild.rallyHelp"],
    ["XP", "DP", "res.colXp"],
    ["Craft", "Üret", "craft.craftAction hud.crafting"],
    ["Group", "Grup", "hud.group guild.wing"],
    ["Workbench", "Tezgâh", "machine.MACHINE_WORKBENCH", "“Tezgah” in guide.trySimpler"],
    ["Chapterhouse", "Lonca Konağı", "building.GUILD_CHAPTERHOUSE", "the guild texts say “lonca binası”"],
  ],
};
