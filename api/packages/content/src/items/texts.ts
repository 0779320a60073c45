/*
 * Holds the prose shown for items, apart from the gear tables that hold their prices, weights and
 * bonuses. The record is keyed by `CoreItemId`, so adding an id to one of the lists behind that
 * type stops compilation until a text is written here, and a misspelt key is refused. Scrolls and
 * regional goods are not part of that type and have no row. Numbers inside the sentences are typed
 * by hand, such as the 25% of the fertilizer or the 15% of the launch, so they must be changed
 * together with the rule they describe.
 */
import type { CoreItemId } from "./ids";

/**
 * Only `flavor` is required, since the other fields depend on the item. A Stone Hatchet has no
 * `use`, because its stat lines already say +35% chop speed, from a multiplier of 1.35. `madeAt`
 * repeats a name and a level kept elsewhere: for items with a crafting recipe a test demands
 * exactly the station's name, a middle dot and the level, as in "Timber Saw · Lv 5", so renaming a
 * machine means editing these rows too. `valueNote` is joined to the price, giving "Value: 3
 * Crowns · Used in coastal construction" for Vurozore, so it is written without a full stop.
 */
export interface ItemText {
  /** What it is for, where its numbers don't say it. */
  use?: string;
  /**
   * Must not be empty. The type would accept an empty string, but the catalogue test demands a
   * summary and a flavor for every item. It carries no rule of the game, so rewording it changes
   * nothing but what is read, whereas a change to `use` also changes what the market's search
   * finds.
   */
  flavor: string;
  /** The station or plot that makes it, and from which level. */
  madeAt?: string;
  /** Follows its value. */
  valueNote?: string;
}

/** The words of every item that has words of its own. The market's search reads `use`. */
// biome-ignore format: a text a line
export const ITEM_TEXTS: Record<CoreItemId, ItemText> = {
  STONE_HATCHET: { flavor: "Shorestone on a Vurozore haft, bound with whatever was at hand." },
  IRON_AXE: { flavor: "The salt has tried for years to spoil this edge." },
  HARVEST_SCYTHE: { use: "Brings in 1 more of every crop.", flavor: "Sharpen it at breakfast, and the field is done by noon." },
  STONE_CHISEL: { flavor: "Its head is blunt from work. Its point is not." },
  SEASTEEL_PICK: { flavor: "Heavy to carry home, light in the swing." },
  BUILD_MALLET: { flavor: "Most houses on this coast began with one." },
  OAK_MALLET: { flavor: "It does not force a joint. It persuades it." },
  FARMING_HOE: { use: "Turns the soil for planting.", flavor: "The handle is worn where two hands have always held it." },
  WATERING_CAN: { use: "Waters planted crops, so that they grow faster.", flavor: "It drips a little on the left, and the daisies there are tall." },

  DRIFTWOOD_POUCH: { flavor: "Cut from a sail that had seen enough weather." },
  ROPE_SATCHEL: { flavor: "Woven so tight that the sand stays outside." },
  SEAFARER_PACK: { flavor: "It has been round the headland more often than most captains." },
  WAYFARER_TRUNK_PACK: { flavor: "A pocket for everything you need, and one for what you find." },

  CAMP_LANTERN: { use: "In hand, it gets you better prices when you sell at the Exchange.", flavor: "The wind may have your hat, but not this flame." },
  WAYFARER_LANTERN: { use: "In hand, it gets you better prices when you sell at the Exchange.", flavor: "Oilskin above, warm glass below, and a path in front." },
  SPYGLASS: { use: "In hand, it gets you better prices when you sell at the Exchange.", flavor: "Somebody scratched a tiny ship into the brass. It is always on course." },
  PRISM_SPYGLASS: { use: "In hand, it gets you better prices when you sell at the Exchange.", flavor: "The far shore has colours that it shows to nobody else." },
  COASTAL_LAUNCH: { use: "Sails 15% faster when its captain has it in the Off-Hand slot.", flavor: "Two can carry it down the beach. One can sail it home." },

  VUROZORE_BOW: { use: "Looses Coast Arrows from the Main Hand slot, farther than any other throw.", flavor: "It creaks once when drawn, and then minds its business." },
  COAST_ARROW: { use: "Flies from a Vurozore Bow.", flavor: "Fletched with gull feathers, because gulls leave plenty." },
  THROWING_KNIFE: { use: "A quick throw at middle range.", flavor: "It balanced on a fingertip before it left the bench." },

  WILD_MUSHROOM: { flavor: "Found under a fern, and gone before the basket was full." },
  MOONCAP_MUSHROOM: { flavor: "It glows in the basket, and for a while in whoever eats it." },
  STARSPORE_MUSHROOM: { flavor: "Cooks argue about the sauce. It needs none." },
  SEASALT_RATION: { flavor: "Hard enough to outlast the voyage, sweet enough to look forward to." },
  CROP_SEA_OAT: { flavor: "It smells of warm straw and, faintly, of low tide." },
  CROP_MARSH_BERRY: { flavor: "Purple fingers are the price of picking them." },
  CROP_CLIFF_ROOT: { flavor: "It grows where the wind leaves nothing else standing." },
  CROP_VOLCANIC_PEPPER: { flavor: "The first bite is a dare. The second is dinner." },
  CROP_LUMINOUS_MELON: { flavor: "Slice it after dark, and leave the candle in the drawer." },
  CROP_STARBLOOM: { flavor: "On clear nights the field seems to look back up." },
  FARMER_FEAST: { flavor: "One loaf for the table, and one for whoever knocks." },
  HARBOR_CHOWDER: { flavor: "Thick enough to stand a spoon in, and somebody always checks." },
  CINDER_TONIC: { flavor: "It warms the hands first, and then the ears." },
  STARBLOOM_TART: { flavor: "People stay to wash up for the sake of the last slice." },

  VUROZORE: { use: "The coast’s everyday wood. Houses, tools and hulls begin with it.", flavor: "Pale and springy, with a smell of resin and salt.", valueNote: "Used in coastal construction" },
  SHORESTONE: { use: "The coast’s everyday stone. Walls, tool heads and bricks begin with it.", flavor: "The waves rounded one side and are still busy with the other.", valueNote: "Used in coastal construction" },
  VUDADOROV: { use: "Frosted glass from the shore, for lenses and lamps.", flavor: "A bottle’s second life, a hundred winters later.", valueNote: "Used in lenses and lamps" },
  COASTAL_FIBER: { use: "Tough grass for cord, cloth and compost.", flavor: "Dry it for a day, twist it for an evening.", valueNote: "Used in cord and compost" },
  TIMBER: { use: "A planed beam for Frames and lens housings.", flavor: "Flat on four sides, with one knot left in for character.", madeAt: "Timber Workbench · Lv 3" },
  BRICK: { use: "A cured block for Footings.", flavor: "It still shows the thumb of whoever pressed it.", madeAt: "Timber Workbench · Lv 3" },
  LENSPANE: { use: "A clear pane for Lens Assemblies and fine optics.", flavor: "Hold it up, and the horizon comes out straight.", madeAt: "Optics & Brass Bench · Lv 5" },
  SEASONED_PLANK: { use: "A straight board for handles, packs and hulls.", flavor: "Straight this winter, and straight the next.", madeAt: "Timber Saw · Lv 5" },
  TURNED_HANDLE: { use: "A smooth grip for mallets and launches.", flavor: "It fits the hand before it fits the tool.", madeAt: "Woodturning Lathe · Lv 6" },
  KILN_BRICK: { use: "A hard brick for the bed of a hot kiln.", flavor: "It has been through the fire once and did not mind.", madeAt: "Glass Kiln · Lv 9" },
  TEMPERED_SEA_GLASS: { use: "A glass blank that takes the heat without a crack.", flavor: "Tap it: when it rings, it is ready.", madeAt: "Glass Kiln · Lv 9" },
  REFRACTING_LENS: { use: "A ground lens for a Brass Spyglass.", flavor: "It bends the light and keeps the view.", madeAt: "Glass Kiln · Lv 9" },
  FRAME: { use: "A fitted component for upper rooms and stairs.", flavor: "Every joint has a number, and every number fits.", madeAt: "Timber Workbench · Lv 3" },
  FOOTING: { use: "A fitted component for what stands on it.", flavor: "Nobody admires it, and everything leans on it.", madeAt: "Timber Workbench · Lv 3" },
  LENS_ASSEMBLY: { use: "A fitted component that brings daylight into a basement.", flavor: "Two panes, one beam, and no more stumbling on the last step.", madeAt: "Optics & Brass Bench · Lv 5" },
  SEED_SEA_OAT: { use: "Grows Sea-Oat Grain on a farm plot.", flavor: "Light enough to lose in a pocket, so count them.", madeAt: "Farm Plot · Lv 1" },
  SEED_MARSH_BERRY: { use: "Grows Sweet Marsh Berries on a farm plot.", flavor: "They like wet feet and a little company.", madeAt: "Farm Plot · Lv 3" },
  SEED_CLIFF_ROOT: { use: "Grows Highland Cliff Root on a farm plot.", flavor: "Plant it sideways. It knows the way down.", madeAt: "Farm Plot · Lv 6" },
  SEED_VOLCANIC_PEPPER: { use: "Grows Cinder Volcanic Peppers on a farm plot.", flavor: "Wash your hands before you rub your eyes.", madeAt: "Farm Plot · Lv 10" },
  SEED_LUMINOUS_MELON: { use: "Grows Luminous Reef Melons on a farm plot.", flavor: "Kept in a jar, they make a passable night-light.", madeAt: "Farm Plot · Lv 15" },
  SEED_STARBLOOM: { use: "Grows Starbloom Golden Wheat on a farm plot.", flavor: "Handed on by the pinch, never by the sack.", madeAt: "Farm Plot · Lv 20" },
  FERTILIZER: { use: "Makes a planted crop grow 25% faster and yield 1 more.", flavor: "The smell leaves by Tuesday. The harvest stays." },
  FARM_FLOUR: { use: "Ground grain for the barn’s loaves, chowder and tarts.", flavor: "Milled twice, and dusted over everyone in the barn.", madeAt: "Farm Barn · Lv 6" },
};
