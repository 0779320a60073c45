import type { Language } from "./language";

// biome-ignore format: a term a line
export const id: Language = {
  manner: [
    "Address: kamu and -mu, never Anda. Buttons are verbs without a pronoun.",
    "Capitals follow the English text: title case for names and most labels, sentence case for sentences.",
    "Loanwords of games are natural: level, Lv, XP, stamina, slot, guild. “&” may stay in labels.",
    "No apostrophes.",
  ],
  quotes: ["“", "”"],
  letters: "",
  without: "'’",
  hasUnread: false,
  sameAsEnglish: ["compass.S", "told.Tideglow", "told.(+{{xp}} XP)", "hud.guild", "res.colLevel", "site.menu", "guild.profession.studio", "vitals.levelShort", "build.unitCount", "social.online", "group.offline", "hud.onlineCount"],
  sameInline: ["social.reportReason.SPAM"],
  terms: [
    ["Crowns", "Mahkota", "vitals.crowns guild.crowns"],
    ["castaway", "orang terdampar", ""],
    ["homestead", "Lahan Tani", "farm.homestead"],
    ["House Cabinet", "Lemari Rumah", "hud.storage"],
    ["Backpack, Pack", "Ransel", "inv.backpack storage.yourPack"],
    ["guild", "guild", "guild.chat guild.name guild.leave"],
    ["chapterhouse", "Balai", "guild.moveHouse"],
    ["wing (the guild's group)", "Grup", "guild.wing"],
    ["charter", "Piagam", "guild.charterId"],
    ["Home Portal", "Portal Rumah", "portal.title"],
    ["skiff", "sekoci", "godot.observatoryAnchorage"],
    ["strongbox", "Peti Harta", "maze.strongboxSecured"],
    ["seal", "Segel", "maze.seals guild.seal"],
    ["chalk", "Kapur", "maze.chalkLabel"],
    ["scroll", "Gulungan", "scrolls.tab craft.learnedScroll"],
    ["folio", "Folio", "guild.station.folio"],
    ["silo", "Silo", "farm.silo"],
    ["barn", "Lumbung", "building.FARM_BARN"],
    ["patronage", "Patronase", "guild.patronage"],
    ["rally", "Ajakan", "guild.rallyTitle"],
  ],
};
