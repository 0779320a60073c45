/*
 * Translates building records into the form the renderer draws, including the running round of a
 * pavilion and the fittings of a wayboard. `structureFrame` is the entry for a whole building and
 * calls `pavilionFrame` and `wayboardFrame` only where the record has such a part. Positions
 * become local to the window's origin. Nothing is kept between calls, so a frame depends only on
 * its arguments and the content tables.
 */
import { PAINT_FINISHES } from "@brindova/content/crafting/joinery";
import {
  mirrorAimTarget,
  PAVILION_BELL_CUES,
  PAVILION_BELL_OFFSETS,
  PAVILION_BOARD_OFFSET,
  PAVILION_COMPONENT_SLOTS,
  PAVILION_LAMP_OFFSETS,
  PAVILION_LENS_OFFSET,
  PAVILION_MIRROR_OFFSETS,
  PAVILION_MIRROR_VARIANTS,
  traceMirrorLight,
} from "@brindova/content/pavilion";
import type { FramePavilion, FrameStructure, FrameWayboard, PavilionLayout } from "../frameTypes";
import type { PavilionState, StructureRenderRecord } from "../renderState";
import { roundCm, toLocalXZ, type WindowOrigin } from "../windowCoords";

/**
 * One shared object, used for standing pavilions and for the preview alike, so both show the parts
 * in the same places.
 */
export const PAVILION_LAYOUT: PavilionLayout = {
  board: PAVILION_BOARD_OFFSET,
  bells: PAVILION_BELL_OFFSETS,
  mirrors: PAVILION_MIRROR_OFFSETS,
  lens: PAVILION_LENS_OFFSET,
  lamps: PAVILION_LAMP_OFFSETS,
};

/** What the renderer needs to show where a Pavilion would stand. */
export const PAVILION_SUPPORTS = { layout: PAVILION_LAYOUT, supports: PAVILION_COMPONENT_SLOTS };

export function structureFrame(
  structure: StructureRenderRecord,
  origin: WindowOrigin,
  groundHeightM: number,
  reducedMotion: boolean,
): FrameStructure {
  const { pavilion, wayboardFittings } = structure;
  // Two kinds of fallback are mixed here on purpose of meaning: `||` turns false, 0 and empty text
  // into undefined, so a `basementDepth` of 0 counts as none, whereas `??` replaces only null and
  // undefined, so a `tier` of 0 would stay 0.
  return {
    id: structure.id,
    templateId: structure.templateId,
    ...toLocalXZ(structure, origin),
    y: roundCm(groundHeightM),
    rotation: structure.rotation,
    complete: structure.complete,
    stage: structure.stage,
    tier: structure.tier ?? 1,
    publicCraft: structure.publicCraft || undefined,
    machines: structure.machines,
    guildPalette: structure.guildPalette ?? "blue",
    houseAppearance: structure.houseAppearance,
    upperStoreys: structure.upperStoreys || undefined,
    basementDepth: structure.basementDepth || undefined,
    contribution: structure.contribution ?? "",
    contributionBranch: structure.contributionBranch ?? "base",
    cropStage: structure.cropStage,
    cropId: structure.cropId,
    watered: structure.watered || undefined,
    cloche: structure.cloche || undefined,
    regionalFitting: structure.regionalFitting || undefined,
    name: structure.name || undefined,
    waygateName: structure.waygateName || undefined,
    waygateRegion: structure.waygateRegion || undefined,
    waygateArchetype: structure.waygateArchetype,
    waygateSeed: structure.waygateSeed,
    waygateDiscovered: structure.waygateDiscovered,
    hasUnread: structure.hasUnread || undefined,
    cultivation: structure.cultivation,
    lookoutPlanted: structure.lookoutPlanted,
    pavilion: pavilion && pavilionFrame(pavilion, reducedMotion),
    wayboardFittings: wayboardFittings && wayboardFrame(wayboardFittings),
  };
}

export function pavilionFrame({ tier, round }: PavilionState, reducedMotion: boolean): FramePavilion {
  const isActive = round?.phase === "active";
  // Bells matter only while the round is active; cues and rung bells vanish as soon as it ends.
  const bells = isActive && round.activity === "bells" ? round : undefined;
  // Mirrors stay through every phase except "expired", so the finished light path can still be
  // seen once the round is complete.
  const mirrors = round?.activity === "mirrors" && round.phase !== "expired" ? round : undefined;
  const angles = mirrors?.angles ?? [];
  // Without a mirror round the variant is undefined, no entry matches and the list is empty.
  const receivers = PAVILION_MIRROR_VARIANTS.find(({ id }) => id === mirrors?.variant)?.receivers ?? [];
  // The round's id is passed on only to somebody who has joined; others get empty text but still
  // see cues and light. A bell step without cues gives an empty list. `lamps` holds the receivers
  // reached so far: step 2 gives the first two. Without mirrors `slice` has no end, which is
  // harmless because `receivers` is then empty.
  return {
    layout: PAVILION_LAYOUT,
    tier,
    reducedMotion,
    round: isActive && round.joined ? round.id : "",
    control: round?.activity === "bells" ? "b" : "m",
    cues: (bells && PAVILION_BELL_CUES[bells.step]) ?? [],
    rung: bells?.bells ?? [],
    aims: angles.map((angle, mirror) => mirrorAimTarget(mirror, angle).point ?? null),
    light: mirrors ? traceMirrorLight(angles).path : [],
    lamps: receivers.slice(0, mirrors?.step),
    complete: round?.phase === "complete",
  };
}

type WayboardFittings = NonNullable<StructureRenderRecord["wayboardFittings"]>;

export function wayboardFrame({ signFinish, canopy }: WayboardFittings): FrameWayboard {
  // A canopy without a finish becomes an empty object, not a missing key, so the renderer can tell
  // a plain canopy from none.
  return {
    ...(signFinish && { signColour: finishColour(signFinish) }),
    ...(canopy && { canopy: canopy.finish ? { colour: finishColour(canopy.finish) } : {} }),
  };
}

function finishColour(finish: string): string | undefined {
  // The cast admits names that the table lacks; these give undefined instead of an error.
  return (PAINT_FINISHES as Readonly<Record<string, { color: string } | undefined>>)[finish]?.color;
}
