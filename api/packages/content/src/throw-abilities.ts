import { hasLearnedScroll, type Knowledge } from "./scrolls/knowledge";
import { table } from "./table";

export interface ThrowAbility {
  name: string;
  summary: string;
  kind: "spell" | "missile";
  /** In world units. */
  range: number;
  /** Until the next use. */
  recoveryMs: number;
  flightMs: number;
  /** How high it flies. */
  lift: number;
  damage: number;
  unlock?: { level: number; scroll?: string };
  /** What it leaves on the ground; the radius is in world units. */
  field?: { effect: "chill"; radius: number; lifetimeMs: number };
  /** The item that must be readied. */
  weapon?: string;
  /** The item that a use takes. */
  ammo?: string;
}

export const THROW_ABILITIES = table({
  "rime-pearl": {
    name: "Rime Pearl",
    summary: "Skim a sea-glass pearl along the ground to leave a patch of salt frost.",
    kind: "spell",
    range: 384,
    recoveryMs: 7500,
    flightMs: 400,
    lift: 0.65,
    damage: 0,
    unlock: { level: 1 },
    field: { effect: "chill", radius: 80, lifetimeMs: 4200 },
  },
  bow: {
    name: "Vurozore Bow",
    summary: "Draw and loose a coast arrow. The longest reach.",
    kind: "missile",
    range: 544,
    recoveryMs: 1550,
    flightMs: 235,
    lift: 0.18,
    damage: 2,
    weapon: "VUROZORE_BOW",
    ammo: "COAST_ARROW",
  },
  knife: {
    name: "Throwing Knife",
    summary: "A quick, mid-range throw for a short opening.",
    kind: "missile",
    range: 320,
    recoveryMs: 950,
    flightMs: 220,
    lift: 0.32,
    damage: 1,
    ammo: "THROWING_KNIFE",
  },
  stone: {
    name: "Throw Shorestone",
    summary: "Lob a piece of Shorestone from your pack.",
    kind: "missile",
    range: 224,
    recoveryMs: 1150,
    flightMs: 335,
    lift: 1.25,
    damage: 1,
    ammo: "SHORESTONE",
  },
} satisfies Record<string, ThrowAbility>);

export type ThrowAbilityId = keyof typeof THROW_ABILITIES;

export const THROW_ABILITY_IDS = Object.freeze(Object.keys(THROW_ABILITIES) as ThrowAbilityId[]);

export function throwAbility(id: string): ThrowAbility | undefined {
  return (THROW_ABILITIES as Readonly<Record<string, ThrowAbility | undefined>>)[id];
}

/** Whether a player of this level may use it at all; what it takes in hand and bag is not asked here. */
export function isThrowAbilityUnlocked(id: ThrowAbilityId, level: number, knowledge: Knowledge): boolean {
  const unlock = throwAbility(id)?.unlock;
  if (!unlock) return true;
  return level >= unlock.level && (!unlock.scroll || hasLearnedScroll(knowledge, unlock.scroll));
}
