import type { Language } from "./language";

// biome-ignore format: a term a line
export const vi: Language = {
  manner: [
    "Address: bạn; labels in the player's own voice say Tôi. Buttons are bare verbs; instructions open with Hãy, finished states with Đã, progress texts with Đang.",
    "Sentence case for most labels. No hyphens: syllables are separate words. Older tone marks in open syllables (hủy, xóa, khóa). Save in NFC.",
    "“&” may stay in labels, not in the guild texts. Level is “Cấp” before the number. The key of a swat is always {{key}}.",
    "Plural entries hold “other” alone. site.heroEyebrow stays “Open-world homesteading · build anywhere on dry land”.",
  ],
  quotes: ["“", "”"],
  letters: "\\u00C0-\\u00D6\\u00D8-\\u00F6\\u00F8-\\u00FD\\u0102\\u0103\\u0110\\u0111\\u0128\\u0129\\u0168\\u0169\\u01A0\\u01A1\\u01AF\\u01B0\\u1EA0-\\u1EF9",
  latinKeys: ["site.heroEyebrow"],
  without: "-'’",
  hasUnread: true,
  sameAsEnglish: ["pack.experienceSoFar", "told.Tideglow", "told.(+{{xp}} XP)", "site.menu"],
  terms: [
    ["Crowns", "Vương miện", "vitals.crowns craft.priceRange", "“Crown” in the guild texts, also after a number"],
    ["Backpack", "Ba lô", "inv.backpack fitting.craftHint harvest.delivery.bag"],
    ["Pack", "Túi", "storage.yourPack storage.inPack craft.craftToPack", "Inventory is “Túi đồ”"],
    ["House Cabinet", "Tủ nhà", "hud.storage", "Cabinet alone is “Tủ”"],
    ["Scroll", "Cuộn bí kíp", "inv.cat.scroll craft.learnedScroll", "“Cuộn giấy” in scrolls.tab and before the names of scrolls; the chart scrolls begin “Hải đồ:”"],
    ["Learned Folio", "Sổ tay đã học", "scrolls.learnedFolio", "Folio alone is “tập sách”"],
    ["Guild", "Bang hội", "hud.guild guild.charter", "Guildmaster is “Bang chủ”"],
    ["Charter", "Điều lệ", "guild.charterId guild.cosign guild.compass"],
    ["Depot", "Kho vật tư", "guild.station.depot"],
    ["Waygate", "cổng dịch chuyển", "world.attuneWaygate guild.endeavor.waygate", "the building is “Cổng dịch chuyển Waygate”"],
    ["Workshop", "Xưởng thủ công", "building.WORKSHOP", "“xưởng” elsewhere; a crafting station is “Trạm”"],
    ["Stamina", "Thể lực", "craft.needStamina craft.checkingStamina"],
    ["castaway", "người trôi dạt", "hud.playersNearby"],
    ["explorer", "nhà thám hiểm", "guild.accountId guild.transferHelp guild.rules"],
    ["Lv", "Cấp", "vitals.levelShort craft.recipeLv"],
    ["Market", "Chợ", "hud.market market.playerMarket"],
    ["Group", "Nhóm", "hud.group social.groupChat", "the guild's is “Đội thám hiểm”"],
    ["Chapterhouse", "hội quán", "guild.moveHouse guild.upgradeHouse"],
    ["Trust", "quỹ chung", "guild.trust guild.trustHelp"],
  ],
};
