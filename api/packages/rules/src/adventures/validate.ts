/*
 * Runs the checks of a draft in a fixed order and gathers their issues in one list instead of
 * stopping at the first. The checks write to that list through a shared report function, and the
 * result is made from it once the last of them is done. The sizes act as a gate: with an unsound
 * map or an overlong list, the checks of objects, progression and walks are left out and the
 * result names no branches.
 */
import { deepFreeze } from "@brindova/content/table";
import { isValidStage, rosterSizesForCapacity } from "./checks";
import type { AdventureDraft, AdventureIssue, AdventureValidation, Report } from "./draft";
import { checkMetadata, checkObjects } from "./objects";
import { type BranchExamples, checkProgression } from "./progression";
import { ADVENTURE_LIMITS } from "./tables";
import { checkWalks } from "./walk";

/**
 * The message about the map size spells this out as 4x4, so the two have to change together.
 */
const SMALLEST_MAP = 4;

/** Says whether an adventure may go to review, and everything that stands in its way. */
export function validateAdventure(draft: AdventureDraft): AdventureValidation {
  const errors: AdventureIssue[] = [];
  const report: Report = (code, message, entityId) => {
    // Without an entity the field is absent, not undefined: spreading `false` adds nothing.
    errors.push({ code, severity: "error", message, ...(entityId !== undefined && { entityId }) });
  };
  // Must not be called before `maxStageUsed` has its value further down, or reading it would
  // throw. It also freezes the list of errors, so nothing can be reported afterwards.
  const result = (branches: BranchExamples, previewStationIds: string[]): AdventureValidation =>
    deepFreeze({
      valid: errors.length === 0,
      errors,
      warnings: [],
      ...branches,
      maxStageUsed,
      previewStationIds,
      requiredRosterSizes: rosterSizesForCapacity(draft.declaredCapacity),
    });

  if (!draft.title.trim()) report("TITLE_REQUIRED", "Adventure title is required.");
  const isSizeSound = checkSizes(draft, report);
  // Comes before the early return, so that a draft of unsound size is told about its stages too.
  const maxStageUsed = checkStages(draft, report);
  if (!isSizeSound) return result({ selectableBranches: [], branchExamplesTruncated: false }, []);

  const { declaredCapacity } = draft;
  const { minDeclaredCapacity, maxDeclaredCapacity, minPreviewModules, maxPreviewModules } = ADVENTURE_LIMITS;
  // A wrong capacity is reported but does not end the validation.
  if (!isWholeWithin(declaredCapacity, minDeclaredCapacity, maxDeclaredCapacity)) {
    const message = `Declared capacity ${declaredCapacity} must be an integer between ${minDeclaredCapacity} and ${maxDeclaredCapacity}.`;
    report("CAPACITY_LIMIT", message);
  }
  checkMetadata(draft, report);
  // Kept for the walks, which are not made when an object lies outside the map.
  const areObjectsInside = checkObjects(draft, report);
  const preview = draft.stations
    .filter(({ inFreePreview }) => inFreePreview)
    .map((station) => station.stationId);
  if (!isWholeWithin(preview.length, minPreviewModules, maxPreviewModules)) {
    const message = `Free playable preview must include ${minPreviewModules}..${maxPreviewModules} representative modules (found ${preview.length}).`;
    report("PREVIEW_MODULE_COUNT", message);
  }
  const branches = checkProgression(draft, report);
  checkWalks(draft, areObjectsInside, maxStageUsed, report);
  return result(branches, preview);
}

/** Answers whether map and lists are small enough to be looked at. */
function checkSizes(draft: AdventureDraft, report: Report): boolean {
  const { mapWidth, mapHeight, processedContentBytes } = draft;
  const { maxMapWidth, maxMapHeight, maxProcessedContentBytes } = ADVENTURE_LIMITS;
  let isSound = true;
  if (
    !isWholeWithin(mapWidth, SMALLEST_MAP, maxMapWidth) ||
    !isWholeWithin(mapHeight, SMALLEST_MAP, maxMapHeight)
  ) {
    const message = `Map size ${mapWidth}x${mapHeight} exceeds allowed 4x4..${maxMapWidth}x${maxMapHeight} tiles.`;
    report("MAP_SIZE_LIMIT", message);
    isSound = false;
  }
  const counts = [
    ["Prop", draft.props.length, ADVENTURE_LIMITS.maxProps],
    ["Station", draft.stations.length, ADVENTURE_LIMITS.maxStations],
    ["Node", draft.nodes.length, ADVENTURE_LIMITS.maxNodes],
    ["Link", draft.links.length, ADVENTURE_LIMITS.maxLinks],
  ] as const;
  for (const [name, count, limit] of counts) {
    // The limit itself is allowed: 300 props pass, 301 give PROP_LIMIT.
    if (count <= limit) continue;
    report(`${name.toUpperCase()}_LIMIT`, `${name} count ${count} exceeds limit of ${limit}.`);
    isSound = false;
  }
  // Leaves the answer as it is. Too many bytes make the draft invalid, but map and lists can still
  // be checked.
  if (!isWholeWithin(processedContentBytes, 0, maxProcessedContentBytes)) {
    const message = `Processed content size (${processedContentBytes} bytes) exceeds 20 MiB (${maxProcessedContentBytes} bytes).`;
    report("CONTENT_SIZE_LIMIT", message);
  }
  return isSound;
}

/** Answers the highest stage in use. */
function checkStages({ stations, nodes }: AdventureDraft, report: Report): number {
  const { minStage, maxStages, maxStations, maxNodes } = ADVENTURE_LIMITS;
  // Lists that are too long get here as well, so each is cut to its limit: of 1000 nodes, the
  // first 32 are looked at.
  const staged = [
    ...stations
      .slice(0, maxStations)
      .map(({ stationId, stage }) => ({ name: "Station", id: stationId, stage })),
    ...nodes.slice(0, maxNodes).map(({ nodeId, stage }) => ({ name: "Node", id: nodeId, stage })),
  ];
  // With nothing staged, or only invalid stages, the answer stays at the lowest stage, and the
  // walks still cover that one.
  let highest = minStage;
  for (const { name, id, stage } of staged) {
    if (isValidStage(stage)) highest = Math.max(highest, stage);
    else report("STAGE_OUT_OF_RANGE", `${name} ${id} stage must be in ${minStage}..${maxStages}.`, id);
  }
  return highest;
}

/**
 * Both ends belong to the range. NaN, infinity and fractions such as 4.5 fail the first test.
 */
function isWholeWithin(value: number, least: number, most: number): boolean {
  return Number.isSafeInteger(value) && value >= least && value <= most;
}
