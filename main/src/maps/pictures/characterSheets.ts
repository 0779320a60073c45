import { CHARACTER_PRESETS, DEFAULT_CHARACTER_ID } from "@brindova/content/characters";
import { assetUrl } from "../../page/assets";
import type { Scene } from "../../scene/runtime";
import type { SailorDirection } from "./order";

/** Players as the painted chart shows them: the sailor is painted, and the others have a sheet each. */

/** In world units. */
export const AVATAR_SIZE = 44;
/** In pixels: a sheet has a row for each direction and six frames in it. */
export const CHARACTER_FRAME = 128;
export const CHARACTER_FRAMES = 6;
export const AVATAR_FACING_ROW: Readonly<Record<SailorDirection, number>> = {
  south: 0,
  east: 1,
  north: 2,
  west: 3,
};

export const characterSheetPath = (id: string) => `/characters/${id}-v1.png`;

export function loadCharacterSheets({ load }: Pick<Scene, "load">): void {
  load.setCORS("anonymous");
  const frames = { frameWidth: CHARACTER_FRAME, frameHeight: CHARACTER_FRAME };
  for (const { id } of CHARACTER_PRESETS) {
    if (id === DEFAULT_CHARACTER_ID) continue;
    load.spritesheet(`character-${id}`, assetUrl(characterSheetPath(id)), frames);
  }
}

export interface AvatarSprite {
  picture: string;
  frame?: number;
  width: number;
  height: number;
}

export function setAvatarTexture(
  sprite: AvatarSprite,
  characterId: string | undefined,
  affinity: string,
  facing: SailorDirection,
  frame: number,
): void {
  if (!characterId || characterId === DEFAULT_CHARACTER_ID) {
    sprite.picture = `avatar-${affinity}-${facing}-${frame}`;
    sprite.frame = undefined;
  } else {
    sprite.picture = `character-${characterId}`;
    sprite.frame = AVATAR_FACING_ROW[facing] * CHARACTER_FRAMES + frame;
  }
  sprite.width = AVATAR_SIZE;
  sprite.height = AVATAR_SIZE;
}
