/*
 * Finds the building that a player means, by pointing or by standing beside it, and describes
 * buildings for the renderer. A long press goes from the screen through the engine's pick to a
 * structure within reach, whose menu then opens; otherwise it is refused, left to others or handed
 * on as a press on the room. The render records are kept for each game state object, so a change
 * shows only when a new state object arrives. Shared projects become a plan of their fitted parts,
 * and a tapped point becomes the corner tile of a footprint.
 */
import { BUILDING_DISPLAY_NAMES } from "@brindova/content/build-menu";
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { isPathTemplate } from "@brindova/content/game/templates";
import { isLookout } from "@brindova/content/home-projects/sites";
import { structureCentre } from "@brindova/content/machines";
import { PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import { usableOf } from "@brindova/content/usables";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import type { GameState, HomeStructure } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { distanceToFootprint, withinBuildingReach, withinChartHouseReach } from "@brindova/rules/game/beside";
import { siteLabel } from "@brindova/rules/play/sites";
import type { PickResult } from "../../engine3d/picking/context";
import type { HomeProjectPlan, StructureRenderRecord } from "../../engine3d/renderState";
import { t } from "../../i18n";
import { buildingName } from "../../i18n/content-names";
import type { HouseAppearancePreview } from "../../scene/sceneModel";
import { isOutdoors } from "./place";
import type { SceneState } from "./state";
import { stopForBuildingMenu } from "./walking";

/** The building that a control is part of: its id follows the kind of the control. */
function buildingOfControl(id: string): string | undefined {
  const at = usableOf(id)?.at;
  // The building's id is the second piece: `machine:abc:saw` gives `abc`. Controls of another kind
  // name no building.
  return at === "part" || at === "board" ? id.split(":", 2)[1] : undefined;
}

/** The building under a finger, when the player can reach it. `local` is a point of the home islands. */
export function structureUnderPointer(
  game: GameState,
  pick: PickResult | undefined,
  local: Readonly<Point>,
): WorldStructure | HomeStructure | undefined {
  const { you, worldStructures = [], homes } = game;
  // On the home islands the point is made relative to the player's own home, and only their own
  // structures count. Reach is not tested on this branch, unlike in the open world.
  if (!you.openWorld) {
    const home = homes.find(({ id }) => id === you.homeId);
    const point = home && { x: local.x - home.x, y: local.y - home.y };
    return point && you.structures.find((structure) => distanceToFootprint(point, structure) === 0);
  }
  const { worldLocation } = you;
  if (!pick || !worldLocation) return undefined;
  const point = { x: pick.wx, y: pick.wy };
  const control = pick.machineId ?? pick.worldTarget ?? "";
  // An id that the pick names goes before the ground point, because a tall building or a machine
  // can be hit where the ground behind it lies outside the footprint.
  const wanted = pick.structureId ?? buildingOfControl(control);
  const isUnder = (structure: WorldStructure) => distanceToFootprint(point, structure) === 0;
  const named = worldStructures.find(({ id }) => id === wanted);
  // Paths lie flat: one means them only by pointing right at them.
  const structure =
    named && (!isPathTemplate(named.templateId) || isUnder(named)) ? named : worldStructures.find(isUnder);
  // Reach is tested last, on the one structure found. If that is too far off, no other one is
  // tried in its place.
  return structure && withinBuildingReach(worldLocation, structure) ? structure : undefined;
}

/** The player's own building that they stand beside, the nearest of them. */
export function ownBuildingBeside({ model }: Pick<SceneState, "model">): WorldStructure | undefined {
  const game = model.snapshot?.game;
  if (!game || !isOutdoors(game) || model.preview || model.viewAccountId) return undefined;
  const { you, worldStructures = [] } = game;
  const { worldLocation: own } = you;
  if (!own) return undefined;
  // `filter` makes a new array, so reversing and sorting leave the snapshot's list as it is. The
  // sort is stable: if A and B are both at distance 0 and B comes later in the list, the reversed
  // order B, A survives and B wins.
  const [nearest] = worldStructures
    .filter((structure) => structure.ownerId === you.id && withinBuildingReach(own, structure))
    // Between two that are as near, what was built last is meant.
    .reverse()
    .sort((a, b) => distanceToFootprint(own, a) - distanceToFootprint(own, b));
  return nearest;
}

export function openBuildingMenu(state: SceneState, structureId: string): void {
  stopForBuildingMenu(state);
  state.model.onBuildingHold?.(structureId);
}

/** A finger that is held on a building far off walks there. A mouse button would lead in by the door, like a click. */
function refuseFromAfar({ model, holdWalk }: SceneState, game: GameState, structureId?: string): boolean {
  const held = game.worldStructures?.find(({ id }) => id === structureId);
  // False leaves the press unhandled, so that a held finger can go on to walk. It is also the
  // answer when no building was named or it belongs to somebody else.
  if (holdWalk || held?.ownerId !== game.you.id) return false;
  model.hint?.("Walk closer to use that.");
  return true;
}

/** A long press on a building opens its menu. */
export function buildingLongPress(state: SceneState) {
  const { model, engine, camera } = state;
  // Both handlers look afresh, from the snapshot of that moment. A press that was reserved can
  // therefore still find nothing if the player has moved out of reach since.
  const look = (screen: Point) => {
    const game = model.snapshot?.game;
    if (!game || !isOutdoors(game) || model.preview || model.viewAccountId) return undefined;
    // The pick wants the point with the canvas parent's offset added, while the camera takes it
    // without.
    const box = engine.canvas.parentElement?.getBoundingClientRect() ?? { left: 0, top: 0 };
    const pick = game.you.openWorld
      ? engine.pickBuilding(screen.x + box.left, screen.y + box.top)
      : undefined;
    const local = camera.getWorldPoint(screen.x, screen.y);
    return { game, pick, local, structure: structureUnderPointer(game, pick, local) };
  };
  return {
    // Reserves only for a building within reach. `longPress` can still answer true without one,
    // for a refusal from afar or a press on a room.
    reserveLongPress: (screen: Point) => look(screen)?.structure !== undefined,
    longPress(screen: Point): boolean {
      const seen = look(screen);
      if (!seen) return false;
      if (seen.structure) {
        openBuildingMenu(state, seen.structure.id);
        return true;
      }
      if (seen.game.you.openWorld) return refuseFromAfar(state, seen.game, seen.pick?.structureId);
      return model.onWorldLongPress?.({ screen, roomPoint: seen.local }) ?? false;
    },
  };
}

/**
 * Weak keys let the records go together with their game state. Each state holds one entry, so
 * another preview replaces the former one.
 */
const shown = new WeakMap<
  GameState,
  { preview?: HouseAppearancePreview; records: readonly StructureRenderRecord[] }
>();

/** Once for each state of the game: the renderer is told of every building in every frame. */
export function structureRenderRecords(
  game: GameState,
  preview?: HouseAppearancePreview,
): readonly StructureRenderRecord[] {
  // The preview is compared by identity: an equal but newly made object builds all records again.
  // Callers have to pass the same object from frame to frame to profit from this.
  const known = shown.get(game);
  if (known && known.preview === preview) return known.records;
  const records = (game.worldStructures ?? []).map((structure) => recordOf(game, structure, preview));
  shown.set(game, { preview, records });
  return records;
}

function recordOf(
  game: GameState,
  structure: WorldStructure,
  preview?: HouseAppearancePreview,
): StructureRenderRecord {
  const { id, templateId, rotation, pavilion, complete, lookout, houseAppearance } = structure;
  // The percentage becomes one of three stages: 34 gives 1, 35 and 69 give 2, and 70 gives 3.
  const { percent } = resolveConstructionProgress(structure);
  const hasUnread = templateId === "MAILBOX" && (game.you.unreadMailCount ?? 0) > 0;
  const { machines, publicCraft, cultivation, wayboardFittings, guildPalette } = structure;
  const { upperStoreys, basementDepth, regionalFitting, contributionFamily, contributionBranch } = structure;
  const { waygateName, waygateRegion, waygateArchetype, waygateSeed, waygateDiscovered } = structure;
  // A structure counts as complete unless it says `false`, so a missing value means complete. A
  // previewed appearance replaces that of the one structure with its id. The unread mark and the
  // crop are spread in last, and add no keys at all when they do not apply.
  return {
    id,
    templateId,
    rotation,
    ...structureCentre(structure),
    complete: complete !== false,
    stage: percent >= 70 ? 3 : percent >= 35 ? 2 : 1,
    tier: pavilion?.tier ?? structure.tier ?? 1,
    machines,
    publicCraft,
    isPublic: structure.ownerId === PUBLIC_OWNER_ID || waygateName !== undefined,
    name: isForMany(structure)
      ? buildingName(t, templateId, BUILDING_DISPLAY_NAMES[templateId] ?? siteLabel(templateId))
      : "",
    cultivation,
    pavilion,
    wayboardFittings,
    guildPalette,
    upperStoreys,
    basementDepth,
    regionalFitting,
    waygateName,
    waygateRegion,
    waygateArchetype,
    waygateSeed,
    waygateDiscovered,
    lookoutPlanted: lookout?.planted,
    contribution: contributionFamily,
    contributionBranch,
    houseAppearance: preview?.id === id ? preview.appearance : houseAppearance,
    ...(hasUnread && { hasUnread }),
    ...(templateId === "FARM_PLOT" && cropOf(game, id)),
  };
}

const isForMany = ({ publicCraft, templateId }: WorldStructure): boolean =>
  publicCraft === true || templateId === "COMMUNITY_HALL" || templateId === "GUILD_CHAPTERHOUSE";

function cropOf({ farmPlots }: GameState, id: string) {
  const plot = farmPlots?.find(({ structureId }) => structureId === id);
  // Spreading undefined adds nothing, so a plot without an entry here simply has no crop fields in
  // its record.
  if (!plot) return undefined;
  const { stage: cropStage, cropId, watered, upgradeTier } = plot;
  return { cropStage, cropId: cropId ?? undefined, watered, cloche: upgradeTier === "GLASS_CLOCHE" };
}

/** The shared building project that the player stands at, as far as its parts are fitted. */
export function homeProjectPlanFor(game: GameState): HomeProjectPlan | undefined {
  const { worldLocation, homeProjects = [] } = game.you;
  if (!worldLocation || !isOutdoors(game)) return undefined;
  // The first match in the list wins, even if the player stands within reach of several projects.
  // Invitations and upgrades of a hall are passed over.
  const project = homeProjects.find(
    ({ status, invite, upgradeHallId, rights, site, templateId }) =>
      status === "open" &&
      !invite &&
      !upgradeHallId &&
      rights.includes("VIEW") &&
      withinChartHouseReach(worldLocation, site, templateId),
  );
  if (!project) return undefined;
  const { site, templateId = "CHART_HOUSE", slots } = project;
  // A part counts only when it is both ready and fitted.
  const fitted = slots.filter((slot) => slot.ready && slot.fitted).map(({ id }) => id);
  // All parts of a lookout are expansion, elsewhere only those whose id begins with `court-`. With
  // five fitted parts, two of them `court-`, the plan says 3 and lists two ids; for a lookout it
  // says 0 and lists all five.
  const isExpansion = (id: string) => isLookout(templateId) || id.startsWith("court-");
  const expansion = fitted.filter(isExpansion);
  return {
    ...structureCentre({ templateId, ...site }),
    rotation: site.rotation,
    templateId,
    fitted: fitted.length - expansion.length,
    ...(expansion.length > 0 && { fittedExpansion: expansion }),
  };
}

/** The corner of a building's tiles when its middle is put where somebody tapped. */
export function cornerAround(
  point: Readonly<Point>,
  { width, height }: { width: number; height: number },
): Point {
  // With a width of 3, a tap at 10.6 tiles gives 9.6 and so corner 9: tiles 9 to 11, with the
  // tapped one in the middle. An even width leans to the nearer side: with 2, a tap at 10.6 covers
  // 10 and 11, and one at 10.3 covers 9 and 10. Rounding down, not towards zero, keeps this right
  // for negative coordinates.
  return {
    x: Math.floor(point.x / TILE_SIZE - (width - 1) / 2),
    y: Math.floor(point.y / TILE_SIZE - (height - 1) / 2),
  };
}
