/*
 * Supplies the guide entries on looks, roles, levels, Group bonuses and falls, covering both what
 * players have today and what is planned. delivery_stage decides how an entry is written: a
 * Complete one describes present play and lists its work under done, while a Coming one opens its
 * summary with “Planned”, tells players what holds until then, and lists its work under open. The
 * entries lean on each other, since the roles of FEAT-0009 are the ones counted for the bonus in
 * FEAT-0011 and extended in FEAT-0070. A change to the set of roles therefore runs through all
 * three.
 */
import type { FeatureText } from "./types";

/**
 * When a Coming entry is delivered, its stage, its “Planned” summary, the advice on what to do
 * meanwhile and the move from open to done have to change together, or the guide contradicts
 * itself. Open work is numbered a hundred above its requirement, as IMP-0120 is for REQ-0020.
 * facts.test.ts compares two figures here: “carries 52 instead of” in FEAT-0009 and “Level 2 needs
 * 100” in FEAT-0010. The first phrase stops before “36 or 44”, so those two capacities, like the
 * percentages of FEAT-0011, follow a change of the rules only by hand.
 */
export const CHARACTERS: readonly FeatureText[] = [
  {
    id: "FEAT-0008",
    slug: "customizable-3d-characters-and-names",
    title: "Customizable 3D Rigged Characters, 12 Appearances & Editable Character Names",
    delivery_stage: "Complete",
    content_tables: ["CHARACTER_CUSTOMIZATION"],
    summary:
      "Twelve characters, four outfits, and a name of your own. All are free, and none is better at anything.",
    player_guide:
      "You choose when you create your account, and you can change your mind as often as you like: open Account and choose “Change character”. Turn the figure to see it from all sides, pick an outfit, and type the name that others will read above your head. Your user name, the one you sign in with, stays the same. Looks change nothing in play; what you are good at comes from your role, your level and your gear.",
    technical_contract:
      "CHARACTER_PRESETS and OUTFIT_OPTIONS list the looks. CharacterPicker shows them in 3D, and as pictures where the machine has no 3D.",
    requirements: { "REQ-0016": "Looks are free and change nothing in play" },
    done: { "IMP-0016": "Show a character from all sides before it is chosen" },
  },
  {
    id: "FEAT-0009",
    slug: "character-specializations-and-perks",
    title: "Character Specializations: Wayfinder, Shipwright & Tideseeker",
    delivery_stage: "Complete",
    content_tables: ["SPECIALIZATION_DEFINITIONS"],
    summary:
      "Three roles for three tempers: the Wayfinder is quick, the Shipwright builds for less, the Tideseeker gathers and carries more.",
    player_guide:
      "Choose your role with your account. A Wayfinder moves 20% faster. A Shipwright pays 25% less Wood and Stone for buildings and raises them 25% faster. A Tideseeker finds 1 more piece at every harvest and carries 52 instead of 36 or 44. Every role can do everything, so take the one whose bonus you would notice most often: explorers the first, builders the second, gatherers the third. Friends of other roles lend you a part of theirs while you are in one Group.",
    technical_contract:
      "SPECIALIZATION_DEFINITIONS holds the bonuses and BASE_ATTRIBUTES the starting values. effectiveBuildCost applies the Shipwright’s price, effectiveCharacterStats the rest.",
    requirements: { "REQ-0017": "A role colours play and closes nothing" },
    done: { "IMP-0017": "Show every price as this player will pay it" },
  },
  {
    id: "FEAT-0010",
    slug: "rpg-levels-vitals-and-attributes",
    title: "RPG Level 1–50 Progression, Health & Stamina Vitals, and 5 Core Attributes",
    delivery_stage: "Complete",
    content_tables: ["RPG_ATTRIBUTES_AND_XP"],
    summary:
      "Whatever you do well earns XP, up to level 50. Stamina comes back by itself, Health only indoors, with food or with a new level.",
    player_guide:
      "Gather, build, craft, farm and chase off critters: all of it gives XP. Level 2 needs 100. Each gather costs about 8 Stamina, less with more Endurance. Below 15 you are tired; at 0 work still goes on, but it costs Health. Stamina returns at 2 a second outdoors, faster on a bench or at home, and at once when you sleep in your Bed. Strength lets you carry more, Endurance tires you less, and Perception gets better prices at the Exchange. Your Backpack shows all five values.",
    technical_contract:
      "xpForLevel is the curve, vitalMaxima the size of Health and Stamina. staminaCostFor and regenerateVitals take and give back; computeAttributeBlock adds role, level and worn gear.",
    requirements: { "REQ-0018": "Tiredness slows a player down and never stops one" },
    done: { "IMP-0018": "Leave ten Health to whoever works on without Stamina" },
  },
  {
    id: "FEAT-0011",
    slug: "crew-synergy-and-trio-harmony",
    title: "Three-Pillar Specialization Harmony",
    delivery_stage: "Complete",
    content_tables: ["TEAM_SYNERGY_TIERS"],
    summary:
      "Put different roles into one Group and everybody works faster. Two roles help, three help most; more of the same change nothing.",
    player_guide:
      "Join a Group with somebody whose role differs from yours. With two roles, all members move 10% faster, gather and build 20% faster, pay 10% less for buildings and carry 6 more. With all three it is 20%, 35%, 20% and 12, and every harvest gives 1 more. You need not stand together, only be connected. Three players are enough: a Group of sixteen has the same bonus as a Group of three, so nobody has to collect members for it.",
    technical_contract:
      "resolveSpecializationHarmony counts the distinct roles of the connected members and gives one of three tiers. Its factors go into movement, work, price and carry capacity.",
    requirements: { "REQ-0019": "Company helps everybody equally, and three are company" },
    done: { "IMP-0019": "Count each role once" },
  },
  {
    id: "FEAT-0048",
    slug: "cliff-falls-and-injury-recovery",
    title: "Cliff falls and injury recovery",
    delivery_stage: "Coming",
    content_tables: [],
    summary: "Planned: a deep fall shall leave you limping for a while. Today you roll over and walk on.",
    player_guide:
      "For now, jump where you like: a high fall ends in a roll, costs no Health and leaves everything in your bag. When this feature comes, a fall from a cliff will slow you down until you have rested on a bench or in your Bed, and a friend will be able to help you up. You will not lose your things. Until then the only cost of a fall is the way back up: look for a gentle slope on the mini-map.",
    technical_contract:
      "stepLocomotion reports the height of each landing and starts the roll from landRollDropM on. waterPose already knows the pose of a recovering character; no rule sets it yet.",
    requirements: { "REQ-0020": "A fall may cost time, never belongings" },
    open: { "IMP-0120": "Let a deep fall slow the player down until a rest" },
  },
  {
    id: "FEAT-0070",
    slug: "further-specializations-and-team-synergies",
    title: "Further specializations and team synergies",
    delivery_stage: "Coming",
    content_tables: [],
    summary:
      "Planned: more roles beside Wayfinder, Shipwright and Tideseeker, and new ways in which they help one another.",
    player_guide:
      "You do not have to wait for it. The three roles of today will stay, and what you build, learn and earn with one of them stays yours. New roles will join them once they can do something that none of the three does, and a Group will gain from them as it gains from the others: by being different, not by being many. Until then, the best way to feel another role’s bonus is to join a Group that has one.",
    technical_contract:
      "SPECIALIZATION_IDS names the roles, and every rule reads its figures from SPECIALIZATION_DEFINITIONS. The three tiers of resolveSpecializationHarmony would need a fourth.",
    requirements: { "REQ-0021": "A new role takes nothing from those who chose before it came" },
    open: { "IMP-0121": "Design a fourth role" },
  },
];
