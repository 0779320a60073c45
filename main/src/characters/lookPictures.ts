import type { CharacterPreviewChannel } from "../engine3d/mailbox";
import { paintPicture } from "./PreviewChannel";

/** Pictures of people as they look in the world. The game's renderer takes one after the other; each is kept. */

const SIZE_PX = 112;
const TRY_EVERY_MS = 120;
/** In the first ones the figure still comes to rest. */
const SKIPPED = 4;

const taken = new Map<string, string>();
const wanted = new Set<string>();
const listeners = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;

export function onPictureTaken(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Of a `CharacterAppearance` as text: the address of its picture, as soon as there is one. */
export function pictureOf(look: string): string | undefined {
  return taken.get(look);
}

export function askForPicture(look: string): void {
  if (taken.has(look)) return;
  wanted.add(look);
  timer ??= setInterval(takeNext, TRY_EVERY_MS);
}

function takeNext(): void {
  const [look] = wanted;
  if (!look) {
    clearInterval(timer);
    timer = undefined;
    return;
  }
  const mailbox = window.__brindovaGodot;
  // Whoever changes their own look comes first.
  if (!mailbox || mailbox.characterPreview) return;
  let seen = 0;
  const channel: CharacterPreviewChannel = {
    appearance: look,
    facing: 0,
    walking: false,
    width: SIZE_PX,
    height: SIZE_PX,
    present(base64Rgba, width, height) {
      if (mailbox.characterPreview !== channel || ++seen <= SKIPPED) return;
      delete mailbox.characterPreview;
      const canvas = document.createElement("canvas");
      paintPicture(canvas, base64Rgba, width, height);
      taken.set(look, canvas.toDataURL());
      wanted.delete(look);
      for (const listener of listeners) listener();
    },
  };
  mailbox.characterPreview = channel;
}
