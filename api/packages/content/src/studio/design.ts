import { deepFreeze } from "../table";
import { STUDIO_LIMITS } from "./limits";

/** The look that a creator gives an object, and the steps back and forth while it is edited. */

/** In the order in which the editor shows and sends them. */
export const STUDIO_STYLE_TAGS = deepFreeze([
  "coastal",
  "garden",
  "glass",
  "metal",
  "painted",
  "textile",
  "woodland",
] as const);

export type StudioStyleTag = (typeof STUDIO_STYLE_TAGS)[number];

/** A dab of paint on the preview, which has the size of `STUDIO_CANVAS`. */
export interface StudioStroke {
  x: number;
  y: number;
  radius: number;
  color: string;
}

/** A picture in one of the object's material slots. */
export interface StudioTexture {
  id: string;
  /** Only once the studio service stores the picture. */
  assetId?: string;
  slotName: string;
  width: number;
  height: number;
  bytes: number;
  /** `textureContentDigest` of a picture from this device, the service's own value for a stored one. */
  sha256Hex: string;
  /** The PNG; empty in the device's record when the service stores it. */
  dataUrl: string;
}

export interface StudioDesign {
  title: string;
  description?: string;
  tags?: StudioStyleTag[];
  targetId: string;
  primaryColor: string;
  accentColor: string;
  trimColor: string;
  strokes: StudioStroke[];
  textures: StudioTexture[];
}

/** No two designs of a history share a list or a stroke. */
export interface DesignHistory {
  present: StudioDesign;
  /** Oldest first. */
  past: readonly StudioDesign[];
  /** The next to redo first. */
  future: readonly StudioDesign[];
}

/** A design for others needs a name, a description and a style to be found by. */
export function isPresentable({ title, description = "", tags = [] }: DesignLabel): boolean {
  return title.trim().length >= 3 && description.trim() !== "" && tags.length > 0;
}

type DesignLabel = Pick<StudioDesign, "title" | "description"> & { tags?: readonly StudioStyleTag[] };

const STEPS = STUDIO_LIMITS.maxUndoOperations;

export function copyStudioDesign(design: StudioDesign): StudioDesign {
  const { title, description, tags, targetId, primaryColor, accentColor, trimColor } = design;
  return {
    title,
    ...(description !== undefined && { description }),
    ...(tags && { tags: [...tags] }),
    targetId,
    primaryColor,
    accentColor,
    trimColor,
    strokes: design.strokes.map((stroke) => ({ ...stroke })),
    textures: design.textures.map((texture) => ({ ...texture })),
  };
}

export function newDesignHistory(design: StudioDesign): DesignHistory {
  return { present: copyStudioDesign(design), past: [], future: [] };
}

/** Raises an error for the creator when the design would hold too many textures. */
export function applyDesignEdit(
  { present, past }: DesignHistory,
  edit: (design: StudioDesign) => StudioDesign,
): DesignHistory {
  const edited = copyStudioDesign(edit(copyStudioDesign(present)));
  const most = STUDIO_LIMITS.maxTexturesPerDesign;
  if (edited.textures.length > most) {
    throw new Error(`A Studio design may include at most ${most} textures.`);
  }
  return { present: edited, past: [...past, copyStudioDesign(present)].slice(-STEPS), future: [] };
}

export function undoDesignEdit(history: DesignHistory): DesignHistory {
  const { present, past, future } = history;
  const previous = past.at(-1);
  if (!previous) return history;
  return {
    present: copyStudioDesign(previous),
    past: past.slice(0, -1),
    future: [copyStudioDesign(present), ...future].slice(0, STEPS),
  };
}

export function redoDesignEdit(history: DesignHistory): DesignHistory {
  const { present, past, future } = history;
  const next = future[0];
  if (!next) return history;
  return {
    present: copyStudioDesign(next),
    past: [...past, copyStudioDesign(present)].slice(-STEPS),
    future: future.slice(1),
  };
}
