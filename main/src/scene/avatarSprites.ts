/*
 * Loads a sprite sheet for each character preset except the default one, and sets the texture that
 * fits an avatar's character, facing and frame. The texture keys built here when loading and when
 * drawing must stay the same.
 */
import { CHARACTER_PRESETS, DEFAULT_CHARACTER_ID } from "@brindova/content/characters";
import type { Facing } from "../engine3d/renderState";
import { assetUrl } from "../page/assets";
import type { Scene } from "./runtime";

/** Avatars of the 2D scene: sheets of 6 frames a row, and painted textures for the default character. */

export const AVATAR_SIZE = 44;
/** Rows of a sheet. */
export const AVATAR_FACING_ROW: Readonly<Record<Facing, number>> = { south: 0, east: 1, north: 2, west: 3 };

const SHEET_FRAME_PX = 128;
const SHEET_COLUMNS = 6;

export function loadCharacterSheets(scene: Pick<Scene, "load">): void {
  scene.load.setCORS("anonymous");
  for (const { id } of CHARACTER_PRESETS) {
    // The default character is drawn from textures with avatar- keys, so it needs no sheet.
    if (id === DEFAULT_CHARACTER_ID) continue;
    const frames = { frameWidth: SHEET_FRAME_PX, frameHeight: SHEET_FRAME_PX };
    scene.load.spritesheet(`character-${id}`, assetUrl(`/characters/${id}-v1.png`), frames);
  }
}

export interface AvatarSprite {
  setTexture(key: string, frame?: number): unknown;
  setDisplaySize(width: number, height: number): unknown;
}

export function setAvatarTexture(
  sprite: AvatarSprite,
  characterId: string | undefined,
  affinity: string,
  facing: Facing,
  frame: number,
): void {
  if (!characterId || characterId === DEFAULT_CHARACTER_ID) {
    sprite.setTexture(`avatar-${affinity}-${facing}-${frame}`);
  } else {
    // Frames are numbered row by row: facing east, frame 2 is 1 * 6 + 2 = 8.
    sprite.setTexture(`character-${characterId}`, AVATAR_FACING_ROW[facing] * SHEET_COLUMNS + frame);
  }
  sprite.setDisplaySize(AVATAR_SIZE, AVATAR_SIZE);
}
