import { CHARACTER_PRESETS, DEFAULT_CHARACTER_ID } from "@brindova/content/characters";
import { isImageReady, loadImage } from "./images";
import { paintSailorFrame } from "./island";

const FRAME_PX = 128;
const portraits = new Map<string, HTMLImageElement>();

export interface AvatarCrop {
  source: CanvasImageSource;
  sx: number;
  sy: number;
  sw: number;
  sh: number;
}

/** How a player looks on the chart; a sailor until the picture has arrived. */
export function playerAvatarSource(characterId: string | undefined, invalidate: () => void): AvatarCrop {
  const portrait = portraitOf(characterId, invalidate);
  if (portrait) return { source: portrait, sx: 0, sy: 0, sw: FRAME_PX, sh: FRAME_PX };
  const sailor = paintSailorFrame("south", 0);
  return { source: sailor, sx: 0, sy: 0, sw: sailor.width, sh: sailor.height };
}

/** The id comes from other players: only the game's own characters have a picture. */
function portraitOf(id: string | undefined, invalidate: () => void): HTMLImageElement | undefined {
  if (!id || id === DEFAULT_CHARACTER_ID || !CHARACTER_PRESETS.some((preset) => preset.id === id))
    return undefined;
  const known = portraits.get(id);
  if (known) return isImageReady(known) ? known : undefined;
  const image = loadImage(`/characters/${id}-v1.png`, invalidate);
  image.addEventListener("error", () => portraits.delete(id), { once: true });
  portraits.set(id, image);
  return undefined;
}
