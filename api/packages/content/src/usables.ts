import { CRAFT_BUILDING_REACH, MACHINE_REACH } from "./crafting-reach";
import { STONE_CONTROL_REACH, TIDE_CONTROL_REACH } from "./expeditions/observatory-controls";
import { CHART_HOUSE_REACH } from "./game/hearts-charts";
import { COMMUNITY_HALL_REACH, LOOKOUT_REACH, PROJECT_SITE_REACH } from "./home-projects/sites";
import { table } from "./table";

/**
 * Everything in the world that a player can use. `USABLES` has a row for each kind of thing, `ACTIONS` one for each way
 * of using things. Page and server read them; what the button of an action says stands in `hud/context/actionLabel.ts`.
 */

/** The reach of things that have none of their own, in world units. The server allows this, the page less. */
export const USUAL_REACH = 200;

interface Reach {
  /** From how far it is used, in world units. */
  reach?: number;
  /** A range that the server names for a single thing takes precedence over `reach`. */
  named?: true;
  /** How much less the page allows than the server, which sees the player where they were a moment ago. */
  margin?: number;
}

interface Action extends Reach {
  /**
   * What a tap does, once one has walked up to the thing: uses it, goes through it, or opens its panel. E finds the first
   * two.
   */
  tap: "use" | "door" | "panel";
  /** A shelf in the corner says more about it, as long as it is chosen. */
  shelf?: true;
  /** It takes no strength: a player whose heart rests after giving power may do it too. */
  free?: true;
  /** One of the Observatory's own mechanisms is worked with it. */
  puzzle?: true;
}

// biome-ignore format: an action a line
const ACTION_ROWS = {
  // Doors and ways
  ENTER:            { tap: "door",  free: true, reach: 64 },
  EXIT:             { tap: "door",  free: true },
  DOOR:             { tap: "use",   free: true },
  USE_STAIR:        { tap: "use",   reach: 64 },
  ENTER_MAZE:       { tap: "use",   reach: 160 },
  PORTAL:           { tap: "use" },
  WAYGATE:          { tap: "use",   shelf: true },
  BOARD_SKIFF:      { tap: "use" },
  RETURN:           { tap: "use" },
  ROUTE:            { tap: "panel", free: true },
  CHART:            { tap: "panel" },
  // At home
  PRIVACY:          { tap: "panel", free: true },
  USE_PROP:         { tap: "use",   reach: 84 },
  VERTICAL_BOARD:   { tap: "use",   reach: 84 },
  RELAY:            { tap: "use" },
  RECOVER:          { tap: "use",   reach: 48 },
  INSTALL:          { tap: "use" },
  DISMANTLE:        { tap: "use" },
  // At buildings and machines
  CONSTRUCT:        { tap: "use" },
  CONTRIBUTE:       { tap: "use" },
  CRAFT:            { tap: "use" },
  MARKET:           { tap: "use" },
  MAIL:             { tap: "use",   shelf: true },
  USE_MACHINE:      { tap: "use" },
  GUILD_STATION:    { tap: "use" },
  PAVILION:         { tap: "use" },
  SURVEY_POST:      { tap: "use" },
  // On the land
  SALVAGE:          { tap: "use" },
  PICKUP:           { tap: "use" },
  CULTIVATION:      { tap: "use",   reach: 112, named: true },
  FARM:             { tap: "use" },
  FARM_HARVEST:     { tap: "use" },
  SHOO_CRITTER:     { tap: "use" },
  SHORE_DOCK:       { tap: "use",   reach: 288, named: true },
  SHORE_UNDOCK:     { tap: "use" },
  SHORE_GATHER:     { tap: "use" },
  SHORE_SURVEY:     { tap: "use" },
  SURVEY:           { tap: "use" },
  // In caves
  MAZE_INTERACT:    { tap: "use",   free: true, reach: 72 },
  MAZE_SWAT:        { tap: "use",   free: true, reach: 72 },
  // On expeditions
  OBSERVE:          { tap: "use" },
  PRESS:            { tap: "use",   puzzle: true },
  HOLD:             { tap: "use",   puzzle: true },
  RATCHET:          { tap: "use",   puzzle: true },
  BYPASS:           { tap: "use",   puzzle: true },
  RELEASE:          { tap: "use",   puzzle: true },
  CARRY:            { tap: "use",   reach: 48 },
  FIT:              { tap: "use",   reach: 48 },
  TURN:             { tap: "use" },
  POWER:            { tap: "use" },
  FARBEAM_SOCKET:   { tap: "use" },
  GUST_GUIDE:       { tap: "use" },
  ANCHOR_MOOR:      { tap: "use" },
  SKYVINE_CROSSING: { tap: "use" },
  SEED_PICKUP:      { tap: "use" },
  BED_REVEAL:       { tap: "use" },
  BED_PLANT:        { tap: "use" },
  BLOOM_ANCHOR:     { tap: "use" },
} satisfies Record<string, Action>;

export type ActionName = keyof typeof ACTION_ROWS;
const ACTIONS: Readonly<Record<ActionName, Action>> = table(ACTION_ROWS);

interface Usable extends Reach {
  /** What using it does, unless the server says otherwise of a single thing. */
  action: ActionName;
  /**
   * What one taps to use it: the building whose id follows, a part of that building, or both; what stands on the open
   * ground, in a room or in the halls of expeditions; or what is found and walked through by its own means.
   */
  at: "building" | "board" | "part" | "ground" | "room" | "hall" | "itself";
  /** F chooses it. */
  chosen?: true;
  /** Each press counts, however soon it follows the last one. */
  again?: true;
  /** Where the reach of its action does not count. */
  otherwise?: number;
  /** From how far one goes in, where it is a door. */
  doorReach?: number;
}

// biome-ignore format: a thing a line
const USABLE_ROWS = {
  // Buildings
  "construct":            { action: "CONSTRUCT",     at: "building" },
  "world-cabin":          { action: "ENTER",         at: "building" },
  "guild-house":          { action: "ENTER",         at: "itself",   reach: 160, doorReach: 160 },
  "craft-building":       { action: "ENTER",         at: "itself",   doorReach: CRAFT_BUILDING_REACH },
  "farm-plot":            { action: "FARM",          at: "building", reach: 152 },
  "critter":              { action: "SHOO_CRITTER",  at: "itself",   reach: USUAL_REACH, margin: 24 },
  "farm-building":        { action: "FARM",          at: "building" },
  "market-store":         { action: "MARKET",        at: "building" },
  "mailbox":              { action: "MAIL",          at: "building", reach: 160, named: true, margin: 8 },
  "world-prop":           { action: "USE_PROP",      at: "building", named: true },
  "waygate":              { action: "WAYGATE",       at: "building" },
  "island-structure":     { action: "DISMANTLE",     at: "itself" },
  // What one works at
  "machine":              { action: "CRAFT",         at: "part",     reach: MACHINE_REACH, margin: 8 },
  "machine-site":         { action: "CONTRIBUTE",    at: "part",     reach: MACHINE_REACH, margin: 8 },
  "building-upgrade":     { action: "CONTRIBUTE",    at: "part",     reach: MACHINE_REACH, margin: 8 },
  "public-barn":          { action: "FARM",          at: "board",    reach: MACHINE_REACH, margin: 8 },
  "cultivation":          { action: "CULTIVATION",   at: "board",    chosen: true },
  "pav":                  { action: "PAVILION",      at: "board",    chosen: true, again: true, reach: 52, named: true, margin: 6 },
  // Their panels close by themselves where the player is further away.
  "chart-desk":           { action: "USE_MACHINE",   at: "board",    chosen: true, reach: CHART_HOUSE_REACH },
  "community-hall-board": { action: "USE_MACHINE",   at: "board",    reach: COMMUNITY_HALL_REACH },
  "lookout":              { action: "USE_MACHINE",   at: "board",    chosen: true, reach: LOOKOUT_REACH },
  "guild-courtyard":      { action: "GUILD_STATION", at: "itself",   reach: 160 },
  // On the open ground
  "home-project":         { action: "USE_MACHINE",   at: "ground",   chosen: true, reach: PROJECT_SITE_REACH, named: true },
  "chart-post":           { action: "SURVEY_POST",   at: "ground",   chosen: true },
  "coastal-skiff":        { action: "BOARD_SKIFF",   at: "ground",   doorReach: CRAFT_BUILDING_REACH },
  "mount-starter":        { action: "USE_PROP",      at: "ground",   reach: 152 },
  "home-portal":          { action: "PORTAL",        at: "itself" },
  "tunnel-entrance":      { action: "ENTER_MAZE",    at: "itself" },
  "coastal-salvage":      { action: "SALVAGE",       at: "itself" },
  "circuit":              { action: "SALVAGE",       at: "itself" },
  "pickup":               { action: "PICKUP",        at: "itself" },
  "shore":                { action: "SALVAGE",       at: "itself" },
  "anchorage":            { action: "ROUTE",         at: "itself" },
  "skiff-home":           { action: "RETURN",        at: "itself" },
  // In houses
  "cabin-exit":           { action: "EXIT",          at: "itself",   reach: 64 },
  "cabin-bed":            { action: "USE_PROP",      at: "itself",   otherwise: 120 },
  "cabin-cupboard":       { action: "USE_PROP",      at: "itself",   otherwise: 120 },
  "cabin-visits":         { action: "PRIVACY",       at: "itself" },
  "cabin-starter-board":  { action: "USE_PROP",      at: "room" },
  "tutorial-relay":       { action: "RELAY",         at: "room" },
  "tutorial-crossing":    { action: "RELAY",         at: "room" },
  "tutorial-compass":     { action: "RECOVER",       at: "room" },
  "install-compass":      { action: "INSTALL",       at: "room" },
  "vertical-stair":       { action: "USE_STAIR",     at: "room" },
  "vertical-furnish":     { action: "USE_PROP",      at: "room" },
  "guild-station":        { action: "GUILD_STATION", at: "room",     reach: 128 },
  // In caves
  "maze-vault":           { action: "MAZE_INTERACT", at: "itself" },
  "maze-exit":            { action: "MAZE_INTERACT", at: "itself" },
  "maze-decoy":           { action: "MAZE_INTERACT", at: "itself" },
  "maze-seam":            { action: "MAZE_INTERACT", at: "itself" },
  "maze-seal":            { action: "MAZE_INTERACT", at: "itself" },
  "maze-sluice":          { action: "MAZE_INTERACT", at: "itself" },
  "maze-critter":         { action: "MAZE_SWAT",     at: "itself" },
  // On expeditions, whose other stations are known by their actions
  "observatory-door":     { action: "DOOR",          at: "hall",     reach: 64 },
  "observatory-exit":     { action: "EXIT",          at: "hall",     reach: 64 },
  "tide-irrigation":      { action: "TURN",          at: "hall",     reach: TIDE_CONTROL_REACH, named: true },
  "tide-lift":            { action: "TURN",          at: "hall",     reach: TIDE_CONTROL_REACH, named: true },
  "stone-depth":          { action: "TURN",          at: "hall",     reach: STONE_CONTROL_REACH, named: true },
  "stone-wind":           { action: "TURN",          at: "hall",     reach: STONE_CONTROL_REACH, named: true },
  "stone-root":           { action: "TURN",          at: "hall",     reach: STONE_CONTROL_REACH, named: true },
} satisfies Record<string, Usable>;

export type UsableKind = keyof typeof USABLE_ROWS;
const USABLES: Readonly<Record<UsableKind, Usable>> = table(USABLE_ROWS);

/** The kind alone where there is one of it, else with what tells it from others: "mailbox:1f0e". */
export type UsableId = UsableKind | `${UsableKind}:${string}`;

/** The row of a thing. Ids of other kinds have none. */
export function usableOf(id: string): Usable | undefined {
  const end = id.indexOf(":");
  return USABLES[(end < 0 ? id : id.slice(0, end)) as UsableKind];
}

/** The board beside mirrors and bells opens only once for all presses. */
export function countsEachPress(id: string): boolean {
  return usableOf(id)?.again === true && !id.endsWith(":board");
}

export function isUsable(id: string, kind: UsableKind): boolean {
  return id.startsWith(kind) && (id.length === kind.length || id[kind.length] === ":");
}

export function actionOf(name: string | undefined): Action | undefined {
  return ACTIONS[name as ActionName];
}

/** Whether one goes in or out there. In the halls of expeditions the doorway is a station like the others. */
export function isHouseDoor({ id, action }: { id: string; action: string }): boolean {
  return actionOf(action)?.tap === "door" && usableOf(id)?.at !== "hall";
}
