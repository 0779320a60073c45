import type { Language } from "./language";

// biome-ignore format: a term a line
export const mr: Language = {
  manner: [
    "Address: तुम्ही with its polite imperative, on buttons too; never the intimate singular.",
    "Sentences end with a full stop, never with a danda. ASCII digits, except a Devanagari one in auth.emailCode and portal.fiveMinutes.",
    "Loanwords of games in Devanagari, with the candra vowels (ऑनलाइन, चॅट). “&” becomes आणि or व.",
  ],
  quotes: ["“", "”"],
  letters: "\\u0900-\\u0963\\u0966-\\u097F\\u200D",
  ownDigits: ["auth.emailCode", "portal.fiveMinutes"],
  latinWords: ["Radiroziz", "Evez", "Pixel", "Android", "APK", "Shift", "NumLock", "II", "Expedition", "Cutter", "mr", "pt", "BR", "Send", "as", "Free", "Gift", "PNG", "WebGL", "Chrome", "Firefox", "Edge", "Safari"],
  without: "&'’",
  hasUnread: false,
  sameAsEnglish: [],
  terms: [
    ["Crowns", "क्राउन्स", "vitals.crowns guild.crowns"],
    ["castaway", "किनाऱ्याला लागलेला प्रवासी", ""],
    ["homestead", "शेतघर", "farm.homestead"],
    ["House Cabinet", "घरातील कपाट", "hud.storage"],
    ["Backpack, Pack", "बॅकपॅक", "inv.backpack"],
    ["guild", "गिल्ड", "hud.guild"],
    ["chapterhouse", "गिल्ड भवन", "guild.moveHouse"],
    ["wing (the guild's group)", "मोहीम पथक", "guild.wing"],
    ["charter", "सनद", "guild.charterId"],
    ["Home Portal", "होम पोर्टल", "portal.title"],
    ["skiff", "होडी", "godot.observatoryAnchorage"],
    ["strongbox", "तिजोरी", "maze.strongboxSecured"],
    ["seal", "मुद्रा", "maze.seals guild.seal"],
    ["chalk", "खडू", "maze.chalkLabel"],
    ["scroll", "स्क्रोल", "craft.learnedScroll"],
    ["folio", "पोथी", "guild.station.folio"],
    ["silo", "सायलो", "farm.silo"],
    ["barn", "कोठार", "building.FARM_BARN"],
    ["patronage", "आश्रय", "guild.patronage"],
    ["rally", "मेळावा", "guild.rallyTitle"],
  ],
};
