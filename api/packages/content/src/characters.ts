/*
 * Holds the presets and the options from which a look is put together, and works out from them a
 * valid appearance, a portrait and a model file. The option lists give both the types and CHOICES,
 * against which normalizeAppearance checks each part of a value, filling gaps from a copy of the
 * preset. portraitOf repairs a look in this way first, then asks presetOf for an exact match, and
 * only then weighs the presets by unlikeness. characterModelFile does no checks, so its input
 * should already be normalized.
 */
import { deepFreeze, table } from "./table";

// biome-ignore format: a preset a line
export const CHARACTER_PRESETS = deepFreeze([
  { id: "sailor",     name: "Original sailor", detail: "The original seaside explorer",                    age: "Younger adult",   gender: "Man" },
  { id: "mechanic",   name: "Mara",            detail: "Curly puff buns · ochre overalls",                 age: "Younger adult",   gender: "Woman" },
  { id: "gardener",   name: "Rowan",           detail: "Copper braid · green and plum",                    age: "Younger adult",   gender: "Woman" },
  { id: "potter",     name: "Jun",             detail: "Silver-streaked bob · blue apron",                 age: "Middle-aged",     gender: "Woman" },
  { id: "naturalist", name: "Inez",            detail: "Silver bun · turquoise and gold",                  age: "Older adult",     gender: "Woman" },
  { id: "baker",      name: "Bea",             detail: "White curls · lavender cardigan",                  age: "Older adult",     gender: "Woman" },
  { id: "surveyor",   name: "Kai",             detail: "Short curls · indigo vest",                        age: "Younger adult",   gender: "Man" },
  { id: "boatwright", name: "Finn",            detail: "Rust beanie · cream knit",                         age: "Younger adult",   gender: "Man" },
  { id: "builder",    name: "Rafi",            detail: "Salt-and-pepper beard · work apron",               age: "Middle-aged",     gender: "Man" },
  { id: "mapmaker",   name: "Ellis",           detail: "Silver hair · plum waistcoat",                     age: "Older adult",     gender: "Man" },
  { id: "fisherman",  name: "Otto",            detail: "White beard · golden overalls",                    age: "Older adult",     gender: "Man" },
  { id: "beava",      name: "Beava",           detail: "Red knit hat · buffalo plaid · broad beaver tail", age: "Original mascot", gender: "Beaver" },
] as const);

/**
 * The ids come from the list above, and the satisfies clause on the appearances makes a preset
 * without a matching row a compile error.
 */
export type CharacterId = (typeof CHARACTER_PRESETS)[number]["id"];

export const DEFAULT_CHARACTER_ID: CharacterId = "sailor";

export const SEX_OPTIONS = deepFreeze(["female", "male"] as const);

/**
 * The order counts: unlikeness measures distance by position, so fair to tan is 3 steps and adds
 * 6.
 */
export const SKIN_TONE_OPTIONS = deepFreeze([
  { id: "fair", label: "Fair", hex: "#f5d0b5" },
  { id: "light", label: "Light", hex: "#e8b992" },
  { id: "medium", label: "Medium", hex: "#d49b6a" },
  { id: "tan", label: "Tan", hex: "#b67848" },
  { id: "brown", label: "Brown", hex: "#865230" },
  { id: "deep", label: "Deep", hex: "#54321e" },
] as const);

export const HAIR_STYLE_OPTIONS = deepFreeze([
  { id: "bald", label: "Bald" },
  { id: "buzzed", label: "Buzzed" },
  { id: "short", label: "Short" },
  { id: "buns", label: "Buns" },
  { id: "long", label: "Long" },
] as const);

/**
 * The order counts here too; a colour put in the middle moves its neighbours apart and can change
 * portraits. Black to silver is 7 steps and adds 28, before the 12 for white hair.
 */
export const HAIR_COLOR_OPTIONS = deepFreeze([
  { id: "black", label: "Black", hex: "#1d1c21" },
  { id: "dark_brown", label: "Dark Brown", hex: "#3d281c" },
  { id: "chestnut", label: "Chestnut", hex: "#6c3e26" },
  { id: "auburn", label: "Auburn", hex: "#8d3b24" },
  { id: "copper", label: "Copper", hex: "#b8542a" },
  { id: "blonde", label: "Blonde", hex: "#d9b25f" },
  { id: "platinum", label: "Platinum", hex: "#e8dcc0" },
  { id: "silver", label: "Silver", hex: "#b6bec4" },
] as const);

/** How wide and how high the model gets. */
export const BODY_WEIGHT_OPTIONS = deepFreeze([
  { id: "slender", label: "Slender", scaleXZ: 0.88, scaleY: 1.01 },
  { id: "average", label: "Average", scaleXZ: 1, scaleY: 1 },
  { id: "broad", label: "Broad", scaleXZ: 1.18, scaleY: 0.99 },
] as const);

/**
 * The id, not the label, becomes the start of the model's file name: peasant is shown as Castaway
 * but leads to a Peasant file.
 */
export const OUTFIT_OPTIONS = deepFreeze([
  { id: "peasant", label: "Castaway" },
  { id: "ranger", label: "Explorer" },
  { id: "noble", label: "Voyager" },
  { id: "wizard", label: "Scholar" },
] as const);

export const FACIAL_HAIR_OPTIONS = deepFreeze([
  { id: "none", label: "Clean" },
  { id: "beard", label: "Beard" },
] as const);

type IdOf<Options extends readonly { id: string }[]> = Options[number]["id"];

/**
 * A new part needs an entry in CHOICES, in DEFAULT_APPEARANCE and in each preset, which the
 * compiler demands, and a term in unlikeness, which it does not.
 */
export interface CharacterAppearance {
  sex: (typeof SEX_OPTIONS)[number];
  skinTone: IdOf<typeof SKIN_TONE_OPTIONS>;
  hairStyle: IdOf<typeof HAIR_STYLE_OPTIONS>;
  hairColor: IdOf<typeof HAIR_COLOR_OPTIONS>;
  weight: IdOf<typeof BODY_WEIGHT_OPTIONS>;
  outfit: IdOf<typeof OUTFIT_OPTIONS>;
  facialHair: IdOf<typeof FACIAL_HAIR_OPTIONS>;
}

/** The ids that each part of an appearance may hold. */
const CHOICES: { readonly [Part in keyof CharacterAppearance]: readonly CharacterAppearance[Part][] } = {
  sex: SEX_OPTIONS,
  skinTone: SKIN_TONE_OPTIONS.map(({ id }) => id),
  hairStyle: HAIR_STYLE_OPTIONS.map(({ id }) => id),
  hairColor: HAIR_COLOR_OPTIONS.map(({ id }) => id),
  weight: BODY_WEIGHT_OPTIONS.map(({ id }) => id),
  outfit: OUTFIT_OPTIONS.map(({ id }) => id),
  facialHair: FACIAL_HAIR_OPTIONS.map(({ id }) => id),
};

// biome-ignore format: a preset a line
export const CHARACTER_PRESET_APPEARANCES = table({
  sailor:     { sex: "male",   skinTone: "light",  hairStyle: "short",  hairColor: "chestnut",   weight: "average", outfit: "peasant", facialHair: "none" },
  mechanic:   { sex: "female", skinTone: "brown",  hairStyle: "buns",   hairColor: "black",      weight: "average", outfit: "peasant", facialHair: "none" },
  gardener:   { sex: "female", skinTone: "fair",   hairStyle: "long",   hairColor: "copper",     weight: "slender", outfit: "ranger",  facialHair: "none" },
  potter:     { sex: "female", skinTone: "light",  hairStyle: "buns",   hairColor: "dark_brown", weight: "average", outfit: "peasant", facialHair: "none" },
  naturalist: { sex: "female", skinTone: "tan",    hairStyle: "buns",   hairColor: "silver",     weight: "average", outfit: "wizard",  facialHair: "none" },
  baker:      { sex: "female", skinTone: "fair",   hairStyle: "long",   hairColor: "platinum",   weight: "broad",   outfit: "noble",   facialHair: "none" },
  surveyor:   { sex: "male",   skinTone: "medium", hairStyle: "short",  hairColor: "black",      weight: "slender", outfit: "ranger",  facialHair: "none" },
  boatwright: { sex: "male",   skinTone: "fair",   hairStyle: "buzzed", hairColor: "auburn",     weight: "average", outfit: "peasant", facialHair: "none" },
  builder:    { sex: "male",   skinTone: "tan",    hairStyle: "short",  hairColor: "dark_brown", weight: "broad",   outfit: "peasant", facialHair: "beard" },
  mapmaker:   { sex: "male",   skinTone: "light",  hairStyle: "short",  hairColor: "silver",     weight: "slender", outfit: "noble",   facialHair: "none" },
  fisherman:  { sex: "male",   skinTone: "medium", hairStyle: "buzzed", hairColor: "platinum",   weight: "broad",   outfit: "ranger",  facialHair: "beard" },
  beava:      { sex: "male",   skinTone: "brown",  hairStyle: "buzzed", hairColor: "auburn",     weight: "broad",   outfit: "ranger",  facialHair: "beard" },
} satisfies Record<CharacterId, CharacterAppearance>);

/**
 * Equal to the sailor's row, so that an unknown preset id looks like the default character. Change
 * both together.
 */
export const DEFAULT_APPEARANCE: Readonly<CharacterAppearance> = deepFreeze({
  sex: "male",
  skinTone: "light",
  hairStyle: "short",
  hairColor: "chestnut",
  weight: "average",
  outfit: "peasant",
  facialHair: "none",
});

/** A copy of a preset's appearance, which the caller may change. */
export function presetAppearance(presetId: string = DEFAULT_CHARACTER_ID): CharacterAppearance {
  const presets: Readonly<Record<string, CharacterAppearance | undefined>> = CHARACTER_PRESET_APPEARANCES;
  return { ...(presets[presetId] ?? DEFAULT_APPEARANCE) };
}

/**
 * presetOf and portraitOf go through this list from the start, so its order decides between
 * equals.
 */
const PRESETS = Object.entries(CHARACTER_PRESET_APPEARANCES) as [CharacterId, CharacterAppearance][];

/** The preset whose look somebody has kept in every part. */
export function presetOf(look: CharacterAppearance): CharacterId | undefined {
  // Compares just the parts that the look has; an object without any would match the first preset,
  // so pass a complete look.
  const parts = Object.keys(look) as (keyof CharacterAppearance)[];
  return PRESETS.find(([, preset]) => parts.every((part) => preset[part] === look[part]))?.[0];
}

const LONG_COATS: ReadonlySet<CharacterAppearance["outfit"]> = new Set(["noble", "wizard"]);
const WHITE_HAIR: ReadonlySet<CharacterAppearance["hairColor"]> = new Set(["platinum", "silver"]);

/** Whoever changed a preset is best known by sex, hair and a long coat, less by other clothes and build. */
function unlikeness(look: CharacterAppearance, preset: CharacterAppearance): number {
  // Both lists go from dark to light, or back.
  const stepsApart = (part: "hairColor" | "skinTone") =>
    Math.abs(CHOICES[part].indexOf(look[part] as never) - CHOICES[part].indexOf(preset[part] as never));
  const differs = (part: keyof CharacterAppearance) => Number(look[part] !== preset[part]);
  // The terms after sex reach 72 at most (28 + 10 + 4 + 12 + 12 + 4 + 1 + 1), so a preset of the
  // other sex never beats one of the same sex. Going from ranger to noble costs 4 + 12 = 16, from
  // noble to wizard only 4.
  return (
    100 * differs("sex") +
    4 * stepsApart("hairColor") +
    2 * stepsApart("skinTone") +
    4 * differs("outfit") +
    12 * Number(LONG_COATS.has(look.outfit) !== LONG_COATS.has(preset.outfit)) +
    12 * Number(WHITE_HAIR.has(look.hairColor) !== WHITE_HAIR.has(preset.hairColor)) +
    4 * differs("facialHair") +
    differs("hairStyle") +
    differs("weight")
  );
}

/** The preset whose portrait comes nearest to somebody's look. The mascot's stands for nobody else. */
export function portraitOf(characterId: string | undefined, appearance: unknown): string {
  // Without an appearance the id is returned as it is, with no look-up among the presets; a
  // missing or empty id becomes the sailor.
  if (!appearance) return characterId || DEFAULT_CHARACTER_ID;
  // Parts that are not valid come from the character's own preset, which pulls a damaged look
  // towards that character.
  const look = normalizeAppearance(appearance, characterId);
  const kept = presetOf(look);
  if (kept) return kept;
  // The beaver can still be found by the exact match above. Left in here, it would win for a
  // sailor with copper hair, a beard and ranger clothes, with 4 + 6 + 1 + 1 = 12 against the
  // boatwright's 4 + 2 + 4 + 4 + 1 = 15.
  const people = PRESETS.filter(([id]) => id !== "beava");
  // The strict comparison keeps the earlier preset when two are equally near.
  return people.reduce((best, next) =>
    unlikeness(look, next[1]) < unlikeness(look, best[1]) ? next : best,
  )[0];
}

export function isListedOption<Option extends string>(
  list: readonly Option[],
  value: unknown,
): value is Option {
  return typeof value === "string" && (list as readonly string[]).includes(value);
}

/** Repairs an appearance from storage or from the network: what is not an option comes from the preset. */
export function normalizeAppearance(
  value: unknown,
  presetId: string = DEFAULT_CHARACTER_ID,
): CharacterAppearance {
  const appearance = presetAppearance(presetId);
  // typeof null is "object", hence the second test. An array gets through, but has none of the
  // parts and so ends as the plain preset.
  if (typeof value !== "object" || value === null) return appearance;
  const given = value as Record<string, unknown>;
  const take = <Part extends keyof CharacterAppearance>(part: Part) => {
    const option = given[part];
    if (isListedOption(CHOICES[part], option)) appearance[part] = option;
  };
  // Goes by the known parts, not by the keys given, so foreign keys are never copied.
  for (const part of Object.keys(CHOICES) as (keyof CharacterAppearance)[]) take(part);
  return appearance;
}

/** The file of the 3D model that comes nearest to an appearance. */
export function characterModelFile({ sex, hairStyle, outfit }: CharacterAppearance): string {
  const dress = outfit[0].toUpperCase() + outfit.slice(1);
  // Only long hair has a female model of its own; bald, buzzed and short fall back to Buns. For
  // men only buzzed has one, and long becomes SimpleParted. Colours, build and beard do not affect
  // the file.
  if (sex === "female") return `${dress}_Female_${hairStyle === "long" ? "Long" : "Buns"}.glb`;
  return `${dress}_Male_${hairStyle === "buzzed" ? "Buzzed" : "SimpleParted"}.glb`;
}
