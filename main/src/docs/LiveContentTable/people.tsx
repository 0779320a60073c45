/*
 * Renders the guide's tables and chip grids about players: guilds, roles, levels, characters and
 * social rules. The components are stateless; they take rows from the content package and hand
 * them to a shared table or grid with functions that format each cell. Figures held in
 * milliseconds or world units are divided here into hours, minutes and tiles. Headings and leads
 * are fixed text, so numbers quoted in them do not follow the content.
 */
import { CHARACTER_PRESETS, OUTFIT_OPTIONS } from "@brindova/content/characters";
import {
  GUILD_ENDEAVOR_TEMPLATES,
  GUILD_HEARTH_BOONS,
  GUILD_RANKS,
  REFERRAL_REWARD,
} from "@brindova/content/guilds";
import { BASE_ATTRIBUTES, SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { xpForLevel } from "@brindova/content/stats/record";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import { NEARBY_CHAT_RANGE } from "@brindova/protocol/constants";
import { CardTable, ChipGrid, PlainTable, Tag } from "../../ui/ContentTables";

/**
 * Divisors for durations stored in milliseconds: 86,400,000 / 3,600,000 reads "24 hours". Nothing
 * is rounded, so a duration that is no whole multiple would print a fraction.
 */
const HOUR_MS = 3_600_000;
const MINUTE_MS = 60_000;

export const GuildRanks = () => (
  <PlainTable
    lead="Browser Guilds: capacity expands social options; personal Harmony never scales with headcount."
    rows={GUILD_RANKS}
    columns={[
      ["Rank", ({ rank }) => rank],
      ["Charter", ({ title }) => title],
      ["Members", ({ memberCap }) => memberCap],
      ["Renown", ({ renown }) => renown],
      ["Contributors", ({ contributors }) => contributors],
      ["Boons", ({ boonSlots }) => boonSlots],
      ["Depot bins", ({ depotBins }) => depotBins],
    ]}
  />
);

/**
 * "Four" and "24 hours" in the lead are typed by hand, while the rows and the Duration column come
 * from the content; adding a boon or changing a duration means editing the lead as well.
 */
export const GuildBoons = () => (
  <PlainTable
    lead="Four cooperative Hearth Boons, activated beside the Chapterhouse Charter Desk in browser play. Each lasts 24 hours and cannot stack with itself."
    rows={GUILD_HEARTH_BOONS}
    columns={[
      ["Boon", ({ title }) => title],
      ["Endeavor Seals", ({ seals }) => seals],
      ["Duration", ({ durationMs }) => `${durationMs / HOUR_MS} hours`],
    ]}
  />
);

export const GuildEndeavors = () => (
  <PlainTable
    lead="Browser Guilds can pursue two non-expiring Endeavors at once, with a strict 25% contribution cap per member."
    rows={GUILD_ENDEAVOR_TEMPLATES}
    columns={[
      ["Endeavor", ({ title }) => title],
      ["Target", ({ targetUnits }) => targetUnits],
      ["Renown", ({ renown }) => renown],
      ["Seals", ({ seals }) => seals],
    ]}
  />
);

/**
 * The role's id is the key into BASE_ATTRIBUTES, so each definition needs its attributes there.
 * The harmony percentages under the table are fixed text.
 */
export const Roles = () => (
  <CardTable
    title="Character Roles & Group / Guild Harmony"
    subtitle="Grouping different roles boosts everyone in your Group"
    rows={SPECIALIZATION_DEFINITIONS}
    columns={[
      ["Role", ({ title }) => <strong>{title}</strong>],
      ["Solo Bonus", ({ perkLabel }) => <Tag bright>{perkLabel}</Tag>],
      ["Carry Weight", ({ carryCapacity }) => carryCapacity],
      ["Starting Stats (STR / END / AGI / CRF / PER)", ({ id }) => startingStats(id)],
      ["Best For", ({ perkSummary }) => perkSummary],
    ]}
  >
    <div className="content-strip">
      <p>
        <strong>2 Different Roles in a Group (Paired Harmony):</strong> +10% Move Speed · +20% Gather & Build
        Speed · 10% cheaper builds · +6 Carry Weight.
      </p>
      <p>
        <strong>All 3 Roles in a Group (Full Trio Harmony):</strong> +20% Move Speed · +35% Gather & Build
        Speed · 20% cheaper builds · +1 Extra Gather Yield · +12 Carry Weight.
      </p>
    </div>
  </CardTable>
);

/**
 * The order has to match the column heading, STR / END / AGI / CRF / PER, since the cell shows
 * bare numbers.
 */
function startingStats(role: keyof typeof BASE_ATTRIBUTES): string {
  const { str, end, agi, crf, per } = BASE_ATTRIBUTES[role];
  return [str, end, agi, crf, per].join(" / ");
}

/**
 * A sample of levels, to keep the grid short; a level added here gets its chip with no other
 * change.
 */
const SHOWN_LEVELS = [1, 2, 3, 5, 8, 10, 12, 16, 20, 25, 34, 42, 50];

/**
 * The locale is fixed to "en" so that the thousands separator does not vary with the reader's
 * machine: level 50 reads "32,587 XP to next" everywhere, which the table test relies on.
 */
export const Levels = () => (
  <ChipGrid
    title="Leveling Up (Levels 1–50)"
    subtitle="Earn XP by gathering, farming, crafting, building, and shooing critters"
    chips={SHOWN_LEVELS.map((level) => [
      `Level ${level}`,
      `${xpForLevel(level).toLocaleString("en")} XP to next`,
    ])}
  />
);

/**
 * One chip per preset, then a single chip that holds the outfit count and all outfit labels. The
 * "12" in the title is not counted from the presets.
 */
export const Characters = () => (
  <ChipGrid
    title="12 Free Playable Characters & Outfits"
    subtitle="Change your look or character name anytime in Account → Change character"
    chips={[
      ...CHARACTER_PRESETS.map(({ name }) => ["Preset", name] as const),
      [`${OUTFIT_OPTIONS.length} Outfits`, OUTFIT_OPTIONS.map(({ label }) => label).join(" · ")],
    ]}
  />
);

/**
 * The chat range is stored in world units and divided by the tile size, which gives 50 tiles. The
 * group size is typed in by hand.
 */
export const SocialRules = () => (
  <ChipGrid
    title="Chat, Guilds & Friend Referral Rewards"
    subtitle="Adult community (18+) · Mutual consent · Your home always stays yours"
    chips={[
      ["Nearby Chat Range", `${NEARBY_CHAT_RANGE / TILE_SIZE} tiles`],
      ["Max Group Size", "16 Explorers"],
      ["Referral Active Play", `${REFERRAL_REWARD.activeMs / MINUTE_MS} minutes`],
      ["Newcomer Bonus", bonus(REFERRAL_REWARD.newcomer)],
      ["Inviter Bonus", bonus(REFERRAL_REWARD.inviter)],
    ]}
  />
);

/**
 * Defined below its caller, which works because SocialRules runs only at render, after the module
 * has loaded. The inviter's reward reads "+24 Wood · +4 Glass".
 */
const bonus = ({ Vurozore, Vudadorov }: { Vurozore: number; Vudadorov: number }) =>
  `+${Vurozore} Wood · +${Vudadorov} Glass`;
