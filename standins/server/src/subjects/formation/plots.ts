/*
 * Finds open water for a player's island, moves the player into its room, and keeps what is built
 * there in step with the bag. New islands and later claims share one search, which looks for a
 * point clear of claimed plots and of the coast. A claim only rewrites the island: the tick sees
 * that the room differs and calls enterRoom. Building checks everything before it touches the
 * record, and taking down refunds from the price stored on the structure. Claims, releases,
 * building and taking down end in changed, which raises the versions.
 */
import { randomUUID } from "node:crypto";
import { BUILDING_TEMPLATES, isBuildingTemplateId } from "@brindova/content/game/templates";
import { forDevelopers } from "@brindova/content/result";
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { type Point, searchSquareRings, wrapWorldPoint } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { HomeStructure } from "@brindova/protocol/gameState";
import { withinBuildingReach } from "@brindova/rules/game/beside";
import { homeDecorationPlacementError } from "@brindova/rules/game/home-placement";
import { landingGround } from "@brindova/rules/game/landing";
import { planeDistance } from "@brindova/rules/game/tiles";
import { legacyResourceCounts, setLegacyResourceCounts } from "@brindova/rules/inventory/counts";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { type LivePlayer, relocate } from "../../world/players";
import type { Command, Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { fitBound } from "../building/boundMaterials";
import { sendFittedHome } from "../trade/claims";
import { doorstepOf, homesOf, type Islander, isIslander } from "./island";

/** A place of the sea for one's island, and what one builds on it. */

/** From the middle of an island or of a cove to land, and from one island to the next: room for a whole formation. */
const OFFSHORE = 420;
/**
 * Exactly this distance is allowed: on the search grid, the tenth step of 160 straight away from a
 * claimed plot is 1600 off and passes.
 */
const APART = 1600;
const SEARCH_STEP = 160;
const SEARCH_REACH = 8000;

/** A newcomer's island lies off the first cove that has room. */
export function settle(world: World, player: LivePlayer): void {
  // Coves are tried in list order. Where none has room the player is left without an island, and
  // so stays outside the formation.
  for (const cove of SHORE_ENTRY_POINTS) {
    const plot = freeWater(world, cove);
    if (!plot) continue;
    const island = {
      plot,
      isClaimed: true,
      isNew: true,
      room: randomUUID(),
      structures: [],
      revision: 1,
      sea: { x: 0, y: 0 },
    };
    // The island must be on the record before enterRoom, since doorstepOf reads its sea and its
    // slot from there.
    player.record.island = island;
    enterRoom(world, player as LivePlayer & { record: Islander }, island.room);
    return;
  }
}

/**
 * Also called from the tick when the leader's room changes, so it must bear repeating. The room is
 * written to both the record and the live player.
 */
export function enterRoom(world: World, player: LivePlayer & { record: Islander }, room: string): void {
  // Kept from the first entry only. On later calls the position is already one of a room, and
  // would overwrite the place on the open land.
  player.record.outside ??= player.record.position;
  // The tick enters again for as long as a skiff is set, which would put the player back on the
  // doorstep each time.
  player.record.skiff = undefined;
  player.record.room = room;
  player.room = room;
  relocate(player, doorstepOf(world, player.record));
  world.changed();
}

/**
 * Gives undefined when no point within reach will do. Released plots do not count, so another may
 * settle on one while its former holder still lies there.
 */
function freeWater(world: World, near: Readonly<Point>): Point | undefined {
  const plots = Object.values(world.record.players).filter(isIslander);
  return searchSquareRings({ x: near.x, y: near.y }, SEARCH_STEP, SEARCH_REACH, (point) => {
    if (plots.some(({ island }) => island.isClaimed && planeDistance(island.plot, point) < APART))
      return false;
    // A room has its coves at fixed offsets from the plot, so the water must be open at each of
    // them too, and not just under the island near (160, 160).
    return [{ x: 160, y: 160 }, ...COVES].every((place) => isSea(point.x + place.x, point.y + place.y));
  });
}

/** The middles of all clearings at which an island can be moored, from its plot. */
const COVES = HARBOUR_SHORE_LANDINGS.map((landing) => {
  // A ground at (-600, 200) that is 400 wide and 300 high gives (-400, 350), which freeWater adds
  // to the plot it tries.
  const { x, y, width, height } = landingGround(landing);
  return { x: x + width / 2, y: y + height / 2 };
});

/**
 * Distance to the coast is negative at sea: -500 passes, -420 does not. Wrapping comes first
 * because a plot near the edge of the world can have coves beyond it.
 */
function isSea(worldX: number, worldY: number): boolean {
  const { x, y } = wrapWorldPoint(worldX, worldY);
  return sampleTerrain(x, y).coastDist < -OFFSHORE;
}

export function islanderOf(player: LivePlayer): Islander {
  if (isIslander(player.record)) return player.record;
  throw new Refusal("UNAVAILABLE", forDevelopers("Plots are claimed from the home islands only."));
}

/**
 * The target is where the search begins, so the plot may lie some way from it. Structures are kept
 * and come along to the new place.
 */
export const claimPlot: Command<"PLOT_CLAIM"> = (world, player, { target_x, target_y }) => {
  const { island } = islanderOf(player);
  if (island.isClaimed) throw new Refusal("INVALID_STATE", "Release your plot before you claim another.");
  const plot = freeWater(world, { x: target_x, y: target_y });
  if (!plot) throw new Refusal("INVALID_PLACEMENT", "There is no free water for an island.");
  // Sea, course and mooring all count from the plot, so they start afresh with it. The new room id
  // is what makes the tick carry over whoever follows this leader.
  Object.assign(island, { plot, isClaimed: true, room: randomUUID(), sea: { x: 0, y: 0 } });
  island.course = undefined;
  island.shoreDock = undefined;
  changed(world, player);
  return { message: "Plot claimed. Your island lies there now." };
};

/**
 * Only the flag falls: plot, room and sea stay, so the player remains standing where they were but
 * can't build until the next claim.
 */
export const abandonPlot: Command<"PLOT_ABANDON"> = (world, player) => {
  const { island } = islanderOf(player);
  if (!island.isClaimed) throw new Refusal("INVALID_STATE", "You have no plot to release.");
  if (island.structures.length > 0) throw new Refusal("INVALID_STATE", "Clear the plot first.");
  island.isClaimed = false;
  changed(world, player);
  return { message: "Plot released." };
};

/** On one's own island things stand at once, for all that they cost. */
export function buildAtHome(
  world: World,
  player: LivePlayer & { record: Islander },
  { template_id, cell_x: x, cell_y: y, rotation }: CommandPayloads["BUILD_PLACE"],
): Reply {
  const { island, bag, assembly } = player.record;
  if (!isBuildingTemplateId(template_id)) throw new Refusal("UNAVAILABLE", "That can't be built.");
  if (!island.isClaimed) throw new Refusal("INVALID_STATE", "Claim a plot before you build.");
  if (!assembly) throw new Refusal("INVALID_STATE", "Fit your free heart first.");
  // The price is copied onto the structure, so that a refund gives what was paid even if the
  // template's cost changes later.
  const { Vurozore, Vudadorov } = BUILDING_TEMPLATES[template_id].cost;
  const structure: HomeStructure = {
    id: randomUUID(),
    templateId: template_id,
    version: 1,
    x,
    y,
    rotation,
    paid: { Vurozore, Vudadorov },
  };
  const refusal = homeDecorationPlacementError(island.structures, structure);
  if (refusal) throw new Refusal("INVALID_PLACEMENT", refusal);
  const has = legacyResourceCounts(bag);
  // Having exactly the price is enough and leaves zero: with 10 and a cost of 4, 6 remain.
  if (has.Vurozore < Vurozore || has.Vudadorov < Vudadorov) {
    throw new Refusal("REQUIREMENTS", "Gather the materials first.");
  }
  const left = setLegacyResourceCounts(bag, {
    ...has,
    Vurozore: has.Vurozore - Vurozore,
    Vudadorov: has.Vudadorov - Vudadorov,
  });
  // This needs the record with its old bag beside a copy with the lighter one. Were the bag
  // assigned first, both would show the same goods.
  const bound = fitBound(player.record, { ...player.record, bag: left }, materialsIn(structure));
  Object.assign(player.record, { bag: left, ...bound });
  island.structures = [...island.structures, structure];
  changed(world, player);
  return { message: "Built on your island.", data: { structure_id: structure.id } };
}

/** Something that stands on the player's island, for whoever is beside it. The place is one of the room. */
export function siteAtHome(world: World, player: LivePlayer & { record: Islander }, id: string) {
  const { island, position, accountId } = player.record;
  const structure = island.structures.find((one) => one.id === id);
  // The home gives the island's corner in the room, from the leader's sea and the slot. Taking it
  // off the position yields island coordinates, in which structures are placed; adding it again
  // leads back to the room.
  const home = homesOf(world, player).find(({ ownerId }) => ownerId === accountId);
  if (!structure || !home) throw new Refusal("NOT_FOUND", "That is gone.", 404);
  if (!withinBuildingReach({ x: position.x - home.x, y: position.y - home.y }, structure)) {
    throw new Refusal("OUT_OF_REACH", "Stand beside the building to work.");
  }
  const { x, y } = siteCenter(structure);
  return { templateId: structure.templateId, place: { x: home.x + x, y: home.y + y } };
}

/** Gives back what was paid. */
export function takeDown(world: World, player: LivePlayer, id: string): Reply {
  const { island } = islanderOf(player);
  const structure = island.structures.find((one) => one.id === id);
  if (!structure) throw new Refusal("NOT_FOUND", "That is gone.", 404);
  const from = { sourceKey: "home-island", reason: "fitting_removed" };
  // Goods go out before the structure is removed: should sending throw, it still stands and can be
  // taken down again.
  const news = sendFittedHome(world, player, { goods: materialsIn(structure) }, from);
  island.structures = island.structures.filter((one) => one !== structure);
  changed(world, player);
  return { message: `Taken down.${news}` };
}

/**
 * Serves both building and taking down, so both name the same goods. Materials that cost nothing
 * are left out: 5 and 0 give a single entry.
 */
function materialsIn({ paid }: HomeStructure) {
  return [
    { itemId: "VUROZORE", qty: paid.Vurozore } as const,
    { itemId: "VUDADOROV", qty: paid.Vudadorov } as const,
  ].filter(({ qty }) => qty > 0);
}

export const removeStructure: Command<"BUILD_REMOVE"> = (world, player, { structure_id }) =>
  takeDown(world, player, structure_id);

/**
 * The island's revision and the player's state version rise together; world.changed alone would
 * raise neither.
 */
function changed(world: World, { record }: LivePlayer): void {
  if (record.island) record.island.revision++;
  record.stateVersion++;
  world.changed();
}
