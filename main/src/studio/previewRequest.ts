import type { StudioDesign } from "@brindova/content/studio/design";
import { studioTarget } from "@brindova/content/studio/targets";
import type { StudioPreviewRequest } from "../engine3d/mailbox";
import { randomUuid } from "../network/random";

export const PNG_PREFIX = "data:image/png;base64,";

/** Asks the renderer for a picture of the object. Each request has an id of its own, by which its answer is known. */
export function previewRequest(design: StudioDesign, night: boolean, angle: number): StudioPreviewRequest {
  const { targetId, primaryColor, accentColor, trimColor, strokes, textures } = design;
  const pictureIn = (slot: string) => {
    const dataUrl = textures.find(({ slotName }) => slotName === slot)?.dataUrl ?? "";
    return dataUrl.startsWith(PNG_PREFIX) ? dataUrl.slice(PNG_PREFIX.length) : "";
  };
  return {
    id: randomUuid(),
    target: targetId,
    night,
    angle,
    strokes,
    colors: [primaryColor, accentColor, trimColor],
    textures: (studioTarget(targetId)?.slotNames ?? []).map(pictureIn),
  };
}

/** Whether two designs give the same picture: a new title needs no new one. */
export function looksLike(one: StudioDesign, other: StudioDesign): boolean {
  const look = ({ targetId, primaryColor, accentColor, trimColor, strokes, textures }: StudioDesign) => [
    ...[targetId, primaryColor, accentColor, trimColor],
    ...strokes.flatMap(({ x, y, radius, color }) => [x, y, radius, color]),
    ...textures.flatMap(({ slotName, dataUrl }) => [slotName, dataUrl]),
  ];
  const [left, right] = [look(one), look(other)];
  return left.length === right.length && left.every((value, index) => value === right[index]);
}
