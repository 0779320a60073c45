import type { StudioTexture } from "@brindova/content/studio/design";
import { STUDIO_LIMITS } from "@brindova/content/studio/limits";
import { type AcceptedPng, validateStudioPng } from "@brindova/content/studio/png-gate";

const UNREADABLE = "Could not decode PNG image.";

type Import = { ok: true; texture: StudioTexture } | { ok: false; error: string };

/**
 * Takes a picture from the device into a design. It is drawn anew where the page can draw, so that nothing of the
 * file itself remains, and passes the gate before and after.
 */
export async function importStudioPng(file: Blob, slotName: string): Promise<Import> {
  const first = validateStudioPng(new Uint8Array(await file.arrayBuffer()));
  if (!first.ok) return { ok: false, error: first.error };
  let picture: AcceptedPng = first;
  if (typeof document !== "undefined") {
    const redrawn = await redraw(first);
    if (typeof redrawn === "string") return { ok: false, error: redrawn };
    if (redrawn) {
      const second = validateStudioPng(redrawn);
      if (!second.ok) return { ok: false, error: second.error };
      picture = second;
    }
  }
  const { width, height, bytes, sha256Hex, sanitizedBytes } = picture;
  const dataUrl = `data:image/png;base64,${base64Of(sanitizedBytes)}`;
  const id = `tex-${slugOf(slotName)}-${sha256Hex.slice(0, 8)}`;
  return { ok: true, texture: { id, slotName, width, height, bytes, sha256Hex, dataUrl } };
}

/** The bytes of the picture as the page draws it, nothing when it can't encode, or the sentence of a refusal. */
async function redraw({ sanitizedBytes, width, height }: AcceptedPng): Promise<Uint8Array | null | string> {
  try {
    const image = await decodeStudioPng(new Blob([sanitizedBytes], { type: "image/png" }));
    if (image.width !== width || image.height !== height) {
      return "Decoded PNG dimensions did not match IHDR header.";
    }
    const { maxWidth, maxHeight } = STUDIO_LIMITS;
    if (image.width > maxWidth || image.height > maxHeight) return "Decoded PNG exceeds 1024x1024 maximum.";
    const sheet = document.createElement("canvas");
    sheet.width = width;
    sheet.height = height;
    const pen = sheet.getContext("2d");
    if (!pen) return "Canvas 2D context unavailable for PNG re-encoding.";
    pen.clearRect(0, 0, width, height);
    pen.drawImage(image, 0, 0);
    image.close();
    const encoded = await new Promise<Blob | null>((done) => sheet.toBlob(done, "image/png"));
    return encoded && new Uint8Array(await encoded.arrayBuffer());
  } catch {
    return UNREADABLE;
  }
}

/** Fails where the page can't read the picture. An image element would take it all the same, and show nothing. */
export async function decodeStudioPng(png: Blob): Promise<ImageBitmap> {
  try {
    return await createImageBitmap(png);
  } catch {
    throw new Error(UNREADABLE);
  }
}

function slugOf(slotName: string): string {
  return (
    slotName
      .toLowerCase()
      .match(/[a-z0-9]+/g)
      ?.join("-") ?? "slot"
  );
}

/** How many letters at once are no burden for a call. */
const PIECE = 0x8000;

function base64Of(bytes: Uint8Array): string {
  let text = "";
  for (let at = 0; at < bytes.length; at += PIECE) {
    text += String.fromCharCode(...bytes.subarray(at, at + PIECE));
  }
  return btoa(text);
}
