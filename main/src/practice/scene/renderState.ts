/*
 * Turns the practice state into the plain records that the 3D engine draws. One builder collects
 * the scene-wide values and passes player, nodes, structures, loot and placement preview through
 * small mapping functions. Two clocks run side by side: `now` is frame time, for the dragon and
 * the player's interaction, while `wallMs` is wall time, for growth, regrowth, the coast and the
 * labyrinth. The build is not a pure read, since it also ticks the dragon, and the preview keeps
 * its last verdict in a module variable.
 */
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { plotGrowthState } from "@brindova/content/farming/plots";
import { defaultHouseAppearance } from "@brindova/content/house-styles";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { isClosedInMaze, mazeThings } from "@brindova/rules/labyrinth/things";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { resourceNodeState } from "@brindova/rules/play/regrowth";
import { siteCenter } from "@brindova/rules/play/sites";
import type {
  ActorRenderRecord,
  LootRenderRecord,
  NodeRenderRecord,
  PlacementRenderRecord,
  StructureRenderRecord,
  WorldRenderState,
} from "../../engine3d/renderState";
import type { GroundItem, PlacementPreview, PracticeStructure } from "../types";
import { dragonsInSight, tickDragon } from "./dragon";
import { cameraPoint } from "./framing";
import { coastalView } from "./hazards";
import type { PlayerStep } from "./movement";
import { isOutdoors, PLAYER_ID, type PracticeState, playerPoint } from "./state";

/** Everything that the 3D world learns about the sample, once per display frame. */
export function buildRenderState(
  state: PracticeState,
  zoom: number,
  step: PlayerStep,
  now: number,
  wallMs: number,
): WorldRenderState {
  const { control, inside, mazeState } = state;
  const isOutside = isOutdoors(state);
  const camera = cameraPoint(state);
  // The fields are evaluated from top to bottom. The dragon is therefore ticked before
  // `dragonsInSight` and the player's record read the state, whereas the camera point was already
  // taken above. Building twice in one frame would tick the dragon twice.
  return {
    reducedMotion: control.reducedMotion,
    characterLevel: state.charStats.level,
    resourceFocusId: control.resourceFocusId ?? null,
    inCabin: inside,
    cameraWX: camera.x,
    cameraWY: camera.y,
    zoom,
    coastalEncounter: coastalView(state, wallMs),
    tunnelMaze: mazeState && {
      ...mazeRunView(mazeState, wallMs),
      unopened: mazeThings(mazeState).filter(isClosedInMaze),
    },
    dragon: isOutside ? tickDragon(state, now) : null,
    npcs: isOutside ? dragonsInSight(state) : undefined,
    actors: [playerRecord(state, step, now)],
    nodes: nodeRecords(state, wallMs),
    structures: state.structures.map((structure) => structureRecord(state, structure, wallMs)),
    critters: [...state.farmCritters.values()].map(({ id, kind, x, y }) => ({ id, kind, x, y })),
    loot: state.groundItems.map(lootRecord),
    preview: control.preview && previewRecord(state.structures, control.preview),
  };
}

/**
 * Sitting replaces the pose of the step, while lying leaves it alone and is passed on as
 * `resting`. `interacting` is true during gathering, building or a timed gesture: `lieDown` at
 * 1000 sets the end to 1800, so the gesture counts at 1799 and no longer at 1800.
 */
function playerRecord(state: PracticeState, { pose, moved }: PlayerStep, now: number): ActorRenderRecord {
  const { control, loco, inside, activeGather, activeBuildId, interactionUntil } = state;
  const position = playerPoint(state);
  return {
    id: PLAYER_ID,
    isSelf: true,
    characterId: control.characterId || "sailor",
    appearance: control.appearance,
    x: position.x,
    y: position.y,
    zM: loco.zM,
    vzMps: loco.vzMps,
    gait: loco.gait,
    stance: loco.stance,
    emote: loco.emote,
    pose: state.objectPose?.kind === "sit" ? "sit" : pose,
    affinity: "Grove",
    facing: state.facing,
    yaw: state.yaw,
    moving: moved,
    interacting: now < interactionUntil || activeGather !== null || activeBuildId !== null,
    inCabin: inside,
    resting: state.objectPose?.kind === "lie",
  };
}

function nodeRecords(
  { salvageNodes, resourceNodeRecords }: PracticeState,
  wallMs: number,
): NodeRenderRecord[] {
  return salvageNodes.map((node, index) => {
    const { id, x, y, resource, sourceId } = node;
    const state = resourceNodeState(node, resourceNodeRecords.get(id), wallMs);
    const { stage, harvestable, remaining, maxHarvests } = state;
    // The variant follows from the place in the list, so index 4 gets variant 1. Reordering
    // `salvageNodes` would change how nodes look.
    return { id, x, y, resource, sourceId, variant: index % 3, stage, harvestable, remaining, maxHarvests };
  });
}

function lootRecord(item: GroundItem): LootRenderRecord {
  const { id, x, y, kind } = item;
  return { id, x, y, kind, key: item.kind === "resource" ? item.resource : item.itemId };
}

function structureRecord(
  { farmPlots }: PracticeState,
  structure: PracticeStructure,
  wallMs: number,
): StructureRenderRecord {
  const { id, templateId, rotation, complete } = structure;
  const { percent } = resolveConstructionProgress(structure);
  // Building progress in three steps: 34 percent gives 1, 35 gives 2, 69 still gives 2, and 70
  // gives 3.
  const stage = percent >= 70 ? 3 : percent >= 35 ? 2 : 1;
  const record: StructureRenderRecord = {
    id,
    templateId,
    ...siteCenter(structure),
    rotation,
    complete,
    stage,
    tier: 1,
    ...(templateId === "CABIN" && { houseAppearance: defaultHouseAppearance(id) }),
  };
  const plot = templateId === "FARM_PLOT" ? farmPlots.get(id) : undefined;
  if (!plot) return record;
  // The growth stage gets a name of its own because `stage` already holds the building step. The
  // two flags come after the spread and so override whatever the plot carries.
  const {
    stage: cropStage,
    cropId,
    watered,
    upgradeTier,
  } = plotGrowthState({ ...plot, fenced: false, scarecrowProtected: false }, wallMs);
  const cloche = upgradeTier === "GLASS_CLOCHE";
  return { ...record, cropStage, cropId: cropId ?? undefined, watered, cloche };
}

/** Whether the place is free takes many looks at the ground: it is found once for each place. */
let judged: { structures: readonly PracticeStructure[]; key: string; valid: boolean } | undefined;

function previewRecord(
  structures: readonly PracticeStructure[],
  preview: PlacementPreview,
): PlacementRenderRecord {
  const { templateId, x, y, rotation } = preview;
  const key = [templateId, x, y, rotation].join();
  // The list is compared by identity, so a new verdict needs a new list or another key, such as
  // "CABIN,3,4,0" turning into "CABIN,4,4,0". Changing a structure in place keeps the old verdict.
  if (judged?.key !== key || judged.structures !== structures) {
    const candidate = { id: "preview", templateId, version: 1, x, y, rotation };
    judged = { structures, key, valid: !openLandPlacementError(structures, candidate) };
  }
  return { templateId, ...siteCenter(preview), rotation, valid: judged.valid };
}
