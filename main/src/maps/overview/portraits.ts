import { CHARACTER_PRESETS } from "@brindova/content/characters";
import { CHARACTER_FRAME, CHARACTER_FRAMES, characterSheetPath } from "../pictures/characterSheets";
import { isImageReady, loadImage } from "../pictures/images";
import type { Chart, ChartSprite } from "./chart";

/** The sheets of the game's own characters, each fetched when somebody comes along who looks like that. */

const SHEET = "character-";
const ROWS = ["south", "east", "north", "west"];
const sheets = new Map<string, HTMLImageElement>();

export interface AvatarCrop {
  source: CanvasImageSource;
  sx: number;
  sy: number;
  sw: number;
  sh: number;
}

/** How a player looks on the chart; a sailor until the picture has arrived. */
export function playerAvatarSource(
  { picture }: Pick<Chart, "picture">,
  sprite: Pick<ChartSprite, "picture" | "frame">,
  invalidate: () => void,
): AvatarCrop {
  const { frame = 0 } = sprite;
  const [row, column] = [Math.floor(frame / CHARACTER_FRAMES), frame % CHARACTER_FRAMES];
  const isDrawn = sprite.picture.startsWith(SHEET);
  const sheet = isDrawn && sheetOf(sprite.picture.slice(SHEET.length), invalidate);
  if (sheet) {
    const side = CHARACTER_FRAME;
    return { source: sheet, sx: column * side, sy: row * side, sw: side, sh: side };
  }
  const key = isDrawn ? `avatar-Grove-${ROWS[row]}-${column}` : sprite.picture;
  const sailor = picture(key) as HTMLCanvasElement;
  return { source: sailor, sx: 0, sy: 0, sw: sailor.width, sh: sailor.height };
}

/** The id comes from other players: only the game's own characters have a sheet. */
function sheetOf(id: string, invalidate: () => void): HTMLImageElement | undefined {
  if (!CHARACTER_PRESETS.some((preset) => preset.id === id)) return undefined;
  const known = sheets.get(id);
  if (known) return isImageReady(known) ? known : undefined;
  const image = loadImage(characterSheetPath(id), invalidate);
  image.addEventListener("error", () => sheets.delete(id), { once: true });
  sheets.set(id, image);
  return undefined;
}
