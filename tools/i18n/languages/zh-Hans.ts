import type { Language } from "./language";

// biome-ignore format: a term a line
export const zhHans: Language = {
  manner: [
    "Mainland words and simplified characters. Address: 你, never 您; requests may open with 请. Buttons are verb and object; states say 已…, progress texts 正在….",
    "Full-width marks (。，、：；？！（）), ASCII digits. One space between Chinese and a Latin word or a number, but none around numbers in the guild texts.",
    "ASCII brackets only around the key in maze.swat, maze.chalk and maze.distract. The key of a swat is always {{key}}. “&” becomes 与 or 和.",
    "Counts take a measure word; plural entries hold “other” alone.",
  ],
  quotes: ["“", "”"],
  letters: "\\u4E00-\\u9FFF",
  latinWords: ["Android", "APK", "Alpha", "Pixel", "Lv", "Shift", "C", "Q", "D", "I", "Radiroziz", "Evez"],
  signs: "。，、：；？！（）",
  without: ".,:;?!&'’",
  ends: { ".": "。", "?": "？", "!": "！", ":": "：" },
  hasUnread: true,
  sameAsEnglish: [],
  terms: [
    ["Crowns", "皇冠币", "guild.crowns guild.unitPrice guild.donate25 vitals.crowns craft.priceRange"],
    ["Backpack, Pack, Inventory", "背包", "inv.backpack hud.inventory storage.yourPack harvest.delivery.bag"],
    ["House Cabinet", "家中储物柜", "hud.storage", "Cabinet alone is “储物柜”"],
    ["Scroll", "卷轴", "scrolls.tab inv.cat.scroll craft.learnedScroll", "the chart scrolls begin “海图：”"],
    ["Learned Folio", "已学卷册", "scrolls.learnedFolio guild.folioHelp"],
    ["Guild", "公会", "hud.guild", "Guildmaster is “会长”"],
    ["Charter", "章程", "guild.charterId guild.cosign guild.compass"],
    ["Depot", "物资仓库", "guild.station.depot guild.physical"],
    ["Waygate", "传送门", "world.attuneWaygate portal.title building.WAYGATE_PORTAL"],
    ["Workshop", "工坊", "building.WORKSHOP", "a crafting station is “制作台”, a workbench “工作台”"],
    ["Stamina", "体力", "craft.needStamina craft.checkingStamina"],
    ["castaway", "漂流者", "hud.playersNearby char.help"],
    ["explorer", "探险者", "guild.accountId guild.transferHelp guild.rules"],
    ["XP", "经验", "res.colXp"],
    ["Group", "队伍", "hud.group hud.groupInvite", "“远征队” in the guild texts"],
    ["Chapterhouse", "会馆", "guild.moveHouse guild.upgradeHouse", "the building is “公会分会堂”"],
    ["Trust", "基金", "guild.trust guild.trustHelp"],
    ["Endeavor", "协作任务", "guild.endeavors guild.leaveHelp"],
  ],
};
