/*
 * Maps a building's template to the way a player engages with it and to the words shown while they
 * do. It is data alone: nothing here opens a panel or seats anybody, so whoever reads a row has to
 * act on its kind. The record is partial, so a lookup can give undefined and must be checked
 * before its kind or status is read.
 */
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { table } from "@brindova/content/table";

/**
 * Both fields are required, so a row cannot offer something to do without words for it. The kind
 * sets BENCH and POND, where the player sits, apart from the other rows. Their status also tells
 * how to stand up again, by a move or a tap, and no other field carries that hint, so a further
 * row of this kind needs it in its own words. A status is the whole wording and not a key to it,
 * and it may instruct as well as describe: CABIN sends the player to the south doorway.
 */
export interface PropInteraction {
  /** Whoever sits is seated on it. */
  kind: "use" | "sit";
  /** Shown meanwhile. */
  status: string;
}

/** What one can do with the buildings of a homestead. Those without a row offer nothing. */
// biome-ignore format: a building a line
export const PROP_INTERACTIONS = table<Partial<Record<BuildingTemplateId, PropInteraction>>>({
  GUILD_CHAPTERHOUSE: { kind: "use", status: "Guild Chapterhouse" },
  CABIN:              { kind: "use", status: "Walk to the south doorway to step inside your coastal House" },
  SAWMILL:            { kind: "use", status: "Cut planks and turn handles inside the Sawmill" },
  BOATHOUSE:          { kind: "use", status: "Frame a boat at the Hull Slip" },
  FOUNDRY:            { kind: "use", status: "Temper sea-glass at the Glass Kiln" },
  WORKSHOP:           { kind: "use", status: "Working at the Carpenter’s Workshop bench" },
  BLACKSMITH:         { kind: "use", status: "Forging tools & metalware at the Blacksmith & Forge" },
  STUDIO_HALL:        { kind: "use", status: "Designing bespoke coastal items at the Artisan Studio" },
  MARKET_STORE:       { kind: "use", status: "Opening the Coastal Market Store" },
  MAILBOX:            { kind: "use", status: "Opening the Coastal Post Mailbox" },
  FARM_PLOT:          { kind: "use", status: "Tending the homestead farm plot" },
  FARM_SILO:          { kind: "use", status: "Checking the homestead Storage Silo granary" },
  FARM_BARN:          { kind: "use", status: "Working at the Farm Barn mill & seed thresher" },
  SCARECROW:          { kind: "use", status: "Inspecting the Scarecrow ward keeping hungry critters away" },
  FENCE_WOOD:         { kind: "use", status: "Checking the split-rail wood farm fence" },
  FENCE_STONE:        { kind: "use", status: "Checking the dry-stone farm wall" },
  BENCH:              { kind: "sit", status: "Sitting on the Vurozore bench · move or tap to stand up" },
  LANTERN:            { kind: "use", status: "Tending the warm harbour lantern" },
  FLOWERBOX:          { kind: "use", status: "Tending the seaside blossoms" },
  PENNANT:            { kind: "use", status: "Checking the wind pennant" },
  POND:               { kind: "sit", status: "Resting beside the quiet tide pond · move or tap to stand up" },
  TELESCOPE:          { kind: "use", status: "Looking out across the horizon through the coastal telescope" },
  OBSERVATORY_LENS:   { kind: "use", status: "Inspecting the Wakeglass Observatory Lens" },
  LANTERN_NEST:       { kind: "use", status: "Inspecting the Lantern Shoal Nest trophy" },
  SKYFLOWER:          { kind: "use", status: "Inspecting the Hanging Garden Skyflower trophy" },
  WAYGATE_PORTAL:     { kind: "use", status: "Inspecting the carved Waygate portal · channel distinct hearts cooperatively to attune" },
});
