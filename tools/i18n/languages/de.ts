import type { Language } from "./language";

// biome-ignore format: a term a line
export const de: Language = {
  manner: [
    "Address: du, in lower case inside a sentence; never Sie. The player and a friend together: ihr.",
    "Buttons and menu entries end in an infinitive after its object (“Konto löschen”); hints, prompts and slogans use the imperative of du; progress texts are passive (“Wird geladen …” without the space: “Wird geladen…”).",
    "Sentence case, nouns in capitals. Names of several English words become compounds, with hyphens only where one would stumble.",
    "Level before a number is “St.”, the experience column “EP”. Generic masculine; creators by a plural without gender.",
    "“&” may stay in short labels (“Annehmen & folgen”); in sentences write “und”.",
  ],
  quotes: ["„", "“"],
  letters: "äöüßÄÖÜ",
  hasUnread: false,
  sameAsEnglish: ["hud.onlineCount", "site.feedback", "hud.chatShort", "social.online", "guild.region", "guild.mentor", "joinery.finish.indigo", "auth.emailExample", "chart.routeOf"],
  sameInline: ["social.reportReason.SPAM"],
  terms: [
    ["Crowns", "Kronen", "vitals.crowns guild.crowns"],
    ["castaway", "Schiffbrüchige", "char.help"],
    ["homestead", "Gehöft", "farm.homestead"],
    ["House Cabinet", "Hausschrank", "hud.storage harvest.delivery.cabinet"],
    ["Backpack, Pack", "Rucksack", "inv.backpack storage.yourPack"],
    ["guild", "Gilde", "hud.guild guild.charter"],
    ["chapterhouse", "Gildenhaus", "guild.moveHouse guild.upgradeHouse"],
    ["wing (the guild's group)", "Expeditionstrupp", "guild.joinWing guild.wing", "guild.rallies says Expeditionsbrett"],
    ["charter", "Charta", "guild.charterId guild.cosign"],
    ["Home Portal", "Heimportal", "portal.title"],
    ["skiff", "Skiff", "godot.observatoryAnchorage"],
    ["strongbox", "Schatztruhe", "maze.strongboxSecured maze.vaultClaimed"],
    ["seal", "Siegel", "maze.seals guild.seal"],
    ["chalk", "Kreide", "maze.chalkLabel maze.chalk"],
    ["scroll", "Schriftrolle", "scrolls.tab inv.cat.scroll craft.learnedScroll"],
    ["folio", "Foliant", "guild.station.folio scrolls.learnedFolio"],
    ["silo", "Silo", "farm.silo building.FARM_SILO"],
    ["barn", "Scheune", "farm.barn building.FARM_BARN"],
    ["patronage", "Patronat", "guild.patronage"],
    ["rally", "Aufruf", "guild.postRally guild.closeRally guild.rallyTitle", "the signal social.pingRally is “Alle hierher”"],
  ],
};
