import { facts } from "./facts";

/** Sea Vigor without a time or a speed of its own is that of a plain meal. */
// biome-ignore format: a meal a line
export const FOOD = facts({
  WILD_MUSHROOM:        { name: "Wild Mushroom",           rarity: "common",   buyPrice: 10,  sellPrice: 5,   hpRestore: 18,  staminaRestore: 28 },
  MOONCAP_MUSHROOM:     { name: "Mooncap Glow-Shroom",     rarity: "uncommon", buyPrice: 45,  sellPrice: 22,  hpRestore: 45,  staminaRestore: 70,  buffMs: 90000, buffSpeedMultiplier: 1.25 },
  STARSPORE_MUSHROOM:   { name: "Starspore Elixir-Cap",    rarity: "rare",     buyPrice: 120, sellPrice: 60,  hpRestore: 100, staminaRestore: 100, buffMs: 120000, buffSpeedMultiplier: 1.35 },
  SEASALT_RATION:       { name: "Hardtack & Berries",      rarity: "common",   buyPrice: 15,  sellPrice: 6,   hpRestore: 35,  staminaRestore: 45,  buffMs: 45000, buffSpeedMultiplier: 1.12 },
  CROP_SEA_OAT:         { name: "Sea-Oat Grain Sheaf",     rarity: "common",   buyPrice: 12,  sellPrice: 6,   hpRestore: 20,  staminaRestore: 30,  buffMs: 30000, buffSpeedMultiplier: 1.1 },
  CROP_MARSH_BERRY:     { name: "Sweet Marsh Berries",     rarity: "common",   buyPrice: 22,  sellPrice: 11,  hpRestore: 40,  staminaRestore: 50,  buffMs: 45000, buffSpeedMultiplier: 1.12 },
  CROP_CLIFF_ROOT:      { name: "Highland Cliff Root",     rarity: "uncommon", buyPrice: 36,  sellPrice: 18,  hpRestore: 55,  staminaRestore: 65,  buffMs: 60000, buffSpeedMultiplier: 1.12 },
  CROP_VOLCANIC_PEPPER: { name: "Cinder Volcanic Pepper",  rarity: "uncommon", buyPrice: 54,  sellPrice: 27,  hpRestore: 65,  staminaRestore: 85,  buffMs: 75000, buffSpeedMultiplier: 1.15 },
  CROP_LUMINOUS_MELON:  { name: "Luminous Reef Melon",     rarity: "rare",     buyPrice: 82,  sellPrice: 42,  hpRestore: 90,  staminaRestore: 100, buffMs: 90000, buffSpeedMultiplier: 1.16 },
  CROP_STARBLOOM:       { name: "Starbloom Golden Wheat",  rarity: "rare",     buyPrice: 120, sellPrice: 64,  hpRestore: 120, staminaRestore: 120, buffMs: 120000, buffSpeedMultiplier: 1.2 },
  FARMER_FEAST:         { name: "Golden Farmer’s Feast",   rarity: "rare",     buyPrice: 55,  sellPrice: 28,  hpRestore: 85,  staminaRestore: 95,  buffMs: 90000, buffSpeedMultiplier: 1.15 },
  HARBOR_CHOWDER:       { name: "Harbor Root Chowder",     rarity: "common",   buyPrice: 85,  sellPrice: 42,  hpRestore: 28,  staminaRestore: 48,  buffMs: 60000, buffSpeedMultiplier: 1.15 },
  CINDER_TONIC:         { name: "Volcanic Cinder Tonic",   rarity: "uncommon", buyPrice: 130, sellPrice: 65,  hpRestore: 12,  staminaRestore: 65,  buffMs: 75000, buffSpeedMultiplier: 1.22 },
  STARBLOOM_TART:       { name: "Twilight Starbloom Tart", rarity: "rare",     buyPrice: 220, sellPrice: 110, hpRestore: 50,  staminaRestore: 80,  buffMs: 90000, buffSpeedMultiplier: 1.25 },
});

// biome-ignore format: a material a line
export const MATERIALS = facts({
  VUROZORE:             { name: "Vurozore",                rarity: "common",   buyPrice: 7,  sellPrice: 3,  weight: 1 },
  SHORESTONE:           { name: "Shorestone",              rarity: "common",   buyPrice: 9,  sellPrice: 4,  weight: 1 },
  VUDADOROV:            { name: "Sea-Glass",               rarity: "uncommon", buyPrice: 22, sellPrice: 10, weight: 1 },
  COASTAL_FIBER:        { name: "Coastal Fiber",           rarity: "common",   buyPrice: 6,  sellPrice: 2,  weight: 0 },
  TIMBER:               { name: "Timber",                  rarity: "common",   buyPrice: 14, sellPrice: 5,  weight: 1 },
  BRICK:                { name: "Brick",                   rarity: "common",   buyPrice: 18, sellPrice: 8,  weight: 1 },
  LENSPANE:             { name: "Lenspane",                rarity: "uncommon", buyPrice: 36, sellPrice: 16, weight: 1 },
  SEASONED_PLANK:       { name: "Seasoned Plank",          rarity: "common",   buyPrice: 12, sellPrice: 4,  weight: 1 },
  TURNED_HANDLE:        { name: "Turned Handle",           rarity: "common",   buyPrice: 7,  sellPrice: 2,  weight: 1 },
  KILN_BRICK:           { name: "Kiln Brick",              rarity: "common",   buyPrice: 10, sellPrice: 3,  weight: 1 },
  TEMPERED_SEA_GLASS:   { name: "Tempered Sea-Glass",      rarity: "uncommon", buyPrice: 24, sellPrice: 7,  weight: 1 },
  REFRACTING_LENS:      { name: "Refracting Lens",         rarity: "uncommon", buyPrice: 28, sellPrice: 8,  weight: 1 },
  FRAME:                { name: "Frame",                   rarity: "uncommon", buyPrice: 48, sellPrice: 20, weight: 2, maxStack: 1 },
  FOOTING:              { name: "Footing",                 rarity: "uncommon", buyPrice: 54, sellPrice: 24, weight: 3, maxStack: 1 },
  LENS_ASSEMBLY:        { name: "Lens Assembly",           rarity: "uncommon", buyPrice: 96, sellPrice: 42, weight: 2, maxStack: 1 },
  SEED_SEA_OAT:         { name: "Sea-Oat Seed Packet",     rarity: "common",   buyPrice: 6,  sellPrice: 2,  weight: 0 },
  SEED_MARSH_BERRY:     { name: "Marsh Berry Seed Packet", rarity: "common",   buyPrice: 12, sellPrice: 5,  weight: 0 },
  SEED_CLIFF_ROOT:      { name: "Cliff Root Seed Cutting", rarity: "uncommon", buyPrice: 20, sellPrice: 8,  weight: 0 },
  SEED_VOLCANIC_PEPPER: { name: "Volcanic Pepper Seeds",   rarity: "uncommon", buyPrice: 32, sellPrice: 13, weight: 0 },
  SEED_LUMINOUS_MELON:  { name: "Luminous Melon Seeds",    rarity: "rare",     buyPrice: 48, sellPrice: 20, weight: 0 },
  SEED_STARBLOOM:       { name: "Starbloom Wheat Seeds",   rarity: "rare",     buyPrice: 70, sellPrice: 30, weight: 0 },
  FERTILIZER:           { name: "Rich Kelp Fertilizer",    rarity: "common",   buyPrice: 14, sellPrice: 5,  weight: 0 },
  FARM_FLOUR:           { name: "Coastal Flour Sack",      rarity: "common",   buyPrice: 24, sellPrice: 14, weight: 0 },
});
