/*
 * Walks a draft's props, then its stations, then judges its texts and rewards in a separate pass,
 * handing every finding to the caller's report callback and going on instead of throwing. One
 * draft can therefore yield many issues in a single run. Props and stations share one record of
 * occupied tiles, which lives for one call of checkObjects, so they can collide with each other as
 * well as among themselves. The metadata pass shares nothing with the object pass, and neither
 * needs the other to have run.
 */
import {
  adventureMechanismById,
  containsForbiddenCode,
  footprintTileKeys,
  isRectInMap,
  isValidStage,
} from "./checks";
import type { AdventureDraft, AdventureProp, AdventureStation, Footprint, Report } from "./draft";
import { ADVENTURE_LIMITS } from "./tables";

/** Owns what belongs to every creator. */
const COMMON_OWNER = "brindova_env";

/** Judges what stands on the map. Answers whether all of it stands inside. */
export function checkObjects(draft: AdventureDraft, report: Report): boolean {
  // Maps a tile to the id of the first blocking object that took it. Props are claimed before
  // stations, so a clash between the two is reported against the station.
  const owners = new Map<string, string>();
  // The first owner keeps a contested tile, and the newcomer still takes the free ones. Only the
  // first other owner met is named, so an object gets at most one overlap issue. With A on tiles
  // (4,3) and (5,3), a 2x1 object B at (5,3) takes (6,3) and is reported once as overlapping A.
  const claim = (id: string, object: Footprint) => {
    let other: string | undefined;
    for (const tile of footprintTileKeys(object.x, object.y, object.width, object.height)) {
      const owner = owners.get(tile);
      if (owner === undefined) owners.set(tile, id);
      else other ??= owner;
    }
    if (other !== undefined) {
      report("OVERLAPPING_FOOTPRINT", `Blocking object ${id} overlaps ${other}.`, id);
    }
  };
  const isInside = ({ x, y, width, height }: Footprint) => isRectInMap(draft, x, y, width, height);

  const propIds = new Set<string>();
  for (const prop of draft.props) {
    const { propId } = prop;
    if (propIds.has(propId)) report("DUPLICATE_PROP_ID", `Duplicate prop ID ${propId}.`, propId);
    propIds.add(propId);
    if (!isInside(prop)) report("PROP_OUT_OF_BOUNDS", `Prop ${propId} lies outside map bounds.`, propId);
    checkProp(prop, draft.creatorId, report);
    // A prop outside the map has its own issue already and takes no tiles, so it causes no overlap
    // reports. A prop that clears at a later stage still claims its tiles here.
    if (prop.blocksMovement && isInside(prop)) claim(propId, prop);
  }

  const stationIds = new Set<string>();
  for (const station of draft.stations) {
    const { stationId } = station;
    if (stationIds.has(stationId)) {
      report("DUPLICATE_STATION_ID", `Duplicate station ID ${stationId}.`, stationId);
    }
    stationIds.add(stationId);
    checkStation(station, draft.creatorId, report);
    if (!isInside(station)) {
      report("STATION_OUT_OF_BOUNDS", `Station ${stationId} lies outside map bounds.`, stationId);
    } else if (station.blocksMovement) {
      claim(stationId, station);
    }
  }
  // Only the bounds count for the answer: duplicates, overlaps and licence issues leave it true,
  // and so do empty lists.
  return draft.props.every(isInside) && draft.stations.every(isInside);
}

function checkProp(prop: AdventureProp, creatorId: string, report: Report): void {
  const { propId, clearsAtStage, assetKind, assetOwnerId } = prop;
  // The clearance stage is optional, so only one that was given is judged.
  if (clearsAtStage !== undefined && !isValidStage(clearsAtStage)) {
    const { minStage, maxStages } = ADVENTURE_LIMITS;
    const message = `Prop ${propId} clearance stage must be in ${minStage}..${maxStages}.`;
    report("STAGE_OUT_OF_RANGE", message, propId);
  }
  if (assetKind === "third_party_cosmetic") {
    const message = `Prop ${propId} embeds a third-party cosmetic; buying a cosmetic does not grant redistribution rights.`;
    report("UNLICENSED_ASSET", message, propId);
  }
  // The owner matters for this kind alone; a third-party cosmetic is refused above whoever owns
  // it.
  if (assetKind === "creator_approved" && assetOwnerId !== creatorId) {
    const message = `Prop ${propId} references another creator's asset (${assetOwnerId}).`;
    report("UNLICENSED_ASSET", message, propId);
  }
}

function checkStation(station: AdventureStation, creatorId: string, report: Report): void {
  const { stationId, assetOwnerId } = station;
  // A failed mechanism check ends only itself, so recovery, solo play and ownership are still
  // judged for the same station.
  checkMechanism(station, report);
  if (!station.hasSafeRecovery) {
    const message = `Station ${stationId} must enable a safe recovery/reset path.`;
    report("MISSING_SAFE_RECOVERY", message, stationId);
  }
  if (!station.soloSubstituteEnabled) {
    const message = `Station ${stationId} must provide an active solo substitute.`;
    report("MISSING_SOLO_SUBSTITUTE", message, stationId);
  }
  if (assetOwnerId !== creatorId && assetOwnerId !== COMMON_OWNER) {
    const message = `Station ${stationId} uses an unlicensed asset owner (${assetOwnerId}).`;
    report("UNLICENSED_ASSET", message, stationId);
  }
}

/**
 * Stops early when the mechanism is unknown, since there is nothing to compare with, or not
 * approved; socket, timing and size are compared only for an approved one. Those three are
 * independent, so one station can collect all three issues.
 */
function checkMechanism(station: AdventureStation, report: Report): void {
  const { stationId, moduleId, socketId, timingPreset, width, height } = station;
  const mechanism = adventureMechanismById(moduleId);
  if (!mechanism) {
    report("UNKNOWN_MODULE", `Station ${stationId} uses unknown module "${moduleId}".`, stationId);
    return;
  }
  if (mechanism.allowlistStatus !== "approved_v1") {
    const message = `Module "${moduleId}" is not yet qualified on the Stage H allowlist (pending IMP-0131).`;
    report("UNQUALIFIED_MODULE", message, stationId);
    return;
  }
  const { label, permittedSockets, timingPresets, footprintW, footprintH } = mechanism;
  if (!permittedSockets.includes(socketId)) {
    const message = `Station ${stationId} socket "${socketId}" is not permitted for ${label}.`;
    report("INVALID_SOCKET", message, stationId);
  }
  if (!timingPresets.includes(timingPreset)) {
    report("INVALID_TIMING_PRESET", `Station ${stationId} has invalid timing preset.`, stationId);
  }
  // Both sides must match exactly and a station cannot be turned: where the mechanism is 2 wide
  // and 1 high, a station of 1 by 2 is refused.
  if (width !== footprintW || height !== footprintH) {
    const message = `Station ${stationId} must use the ${label} footprint.`;
    report("INVALID_STATION_FOOTPRINT", message, stationId);
  }
}

/** Judges the texts and the rewards. */
export function checkMetadata(draft: AdventureDraft, report: Report): void {
  // Labels of nodes are not gathered here, because checkNodeContent in progression.ts judges them
  // one by one. A link without a branch label adds undefined to the list.
  const { rewards, props, stations, links } = draft;
  const texts = [
    ...[draft.title, draft.summary, draft.accessibilityNotes],
    ...[rewards.cosmeticTrophyTitle, rewards.journalEntryTitle],
    ...[...props, ...stations].map(({ label }) => label),
    ...links.map(({ branchLabel }) => branchLabel),
  ];
  // Stops at the first hit and names no entity, so several bad texts still give one issue.
  if (texts.some(containsForbiddenCode)) {
    const message = "External URLs, scripts, and formulas are forbidden in adventure metadata.";
    report("FORBIDDEN_EXTERNAL_OR_SCRIPT", message);
  }
  // Trimming makes an id of nothing but spaces count as missing.
  if (!rewards.cosmeticTrophyId.trim() || !rewards.journalEntryId.trim()) {
    const message = "Adventure must declare a permitted cosmetic trophy and journal entry.";
    report("REWARD_IDENTITY_REQUIRED", message);
  }
  // The defaults let an absent field pass like one that grants nothing, such as an empty list or
  // 0.
  const { materialsGranted = [], chartStampsGranted = 0, crownsGranted = 0, superiorToolId } = rewards;
  if (materialsGranted.length > 0 || chartStampsGranted > 0 || crownsGranted > 0 || superiorToolId) {
    const message =
      "Authored adventures may award permitted cosmetic trophies and journal entries only — never materials, Stamps, Crowns, or superior tools.";
    report("FORBIDDEN_ECONOMY_REWARD", message);
  }
}
