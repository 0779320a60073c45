/*
 * Makes the line of text that answers a tap on a creature, and lists the kinds of props that can
 * be foraged. Each greeting is a function of the creature's name, so its translation is looked up
 * when it is called and not when the module loads. A kind is looked for in a map, and one that is
 * not there gets a general line that depends on whether the creature is bonded. Predators go round
 * the map and have a pair of lines of their own.
 */
import { t } from "../i18n";

/** How the renderer's own creatures answer to a tap. */
type Greeting = (name: string) => string;

/**
 * Shared by the dragonfly and the lantern moth under one translation key, so new words here change
 * both.
 */
const DARTS: Greeting = (name) =>
  `✨ ${t("creature.darts", { name }, "{{name}} darts in a shimmering loop around you!")}`;
const HOPS: Greeting = (name) =>
  `✨ ${t("creature.hops", { name }, "{{name}} sparkles brightly and hops happily!")}`;
const LEAPS: Greeting = (name) =>
  `✦ ${t("creature.leaps", { name }, "{{name}} leaps joyfully from the waves in greeting!")}`;

// biome-ignore format: a kind a line
const BY_KIND: ReadonlyMap<string, Greeting> = new Map<string, Greeting>([
  ["coral_fan",    (name) => `✦ ${t("creature.shimmers", { name }, "{{name}} shimmers brightly beneath the shallow tide!")}`],
  ["butterfly",    (name) => `🦋 ${t("creature.spirals", { name }, "{{name}} bursts with iridescent wing-dust and spirals joyfully around you!")}`],
  ["sky_jelly",    (name) => `✦ ${t("creature.drifts", { name }, "{{name}} pulses radiantly and drifts serenely alongside you!")}`],
  ["dragonfly",    DARTS],
  ["lantern_moth", DARTS],
  ["sky_bird",     (name) => `✦ ${t("creature.wheels", { name }, "{{name}} wheels overhead with a jubilant call!")}`],
  ["moss_snail",   HOPS],
  ["jewel_frog",   HOPS],
  ["glow_beetle",  HOPS],
  ["dolphin",      LEAPS],
  ["manta_ray",    LEAPS],
  ["bee",          (name) => `✨ ${t("creature.dances", { name }, "{{name}} dances happily around you in a golden spiral!")}`],
]);

const PREDATOR: Greeting = (name) =>
  `⚔ ${t("creature.pushed", { name }, "You push back {{name}}'s resolve! Keep repelling or outrun it!")}`;
const BEATEN_PREDATOR: Greeting = (name) =>
  `⚔ ${t("creature.yields", { name }, "{{name}} yields in submission and retreats peacefully into the wilds.")}`;
const FRIEND: Greeting = (name) =>
  `♥ ${t("creature.nuzzles", { name }, "{{name}} nuzzles happily beside you!")}`;
const STRANGER: Greeting = (name) =>
  `♥ ${t("creature.delighted", { name }, "{{name}} is delighted and bounds along beside you!")}`;

export function wildlifeGreeting(kind: string, name: string, isBonded: boolean): string {
  const usual = isBonded ? FRIEND : STRANGER;
  const predator = isBonded ? BEATEN_PREDATOR : PREDATOR;
  // The map is not asked about a predator, so an entry for "predator" there would have no effect.
  // For a listed kind the bond makes no difference: a bee dances either way. An unlisted kind such
  // as "fox" gives FRIEND when bonded and STRANGER when not.
  const greet = kind === "predator" ? predator : (BY_KIND.get(kind) ?? usual);
  return greet(name);
}

/** Finds that can be foraged, by the renderer's names. */
export const FORAGE_PROP_KINDS: ReadonlySet<string> = new Set([
  "monster_tree",
  "woodland_tree",
  "luminous_mushroom",
  "exotic_flower",
  "woodland_fern",
  "mossy_landmark",
  "shore_shell",
  "crystal_spire",
  "ley_stone",
  "spirit_cairn",
]);
