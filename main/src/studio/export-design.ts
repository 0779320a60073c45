import type { StudioDesign } from "@brindova/content/studio/design";

const FILE_NAME = "brindova-studio-design.json";
/** Time enough for the browser to take the file. */
const KEPT_MS = 1000;

/** Offers the design as a file, with its pictures in it. */
export function exportStudioDesign(design: StudioDesign): void {
  const textures = design.textures.map(({ slotName, dataUrl }) => ({ slotName, dataUrl }));
  const text = JSON.stringify({ version: 1, design: { ...design, textures } });
  const link = document.createElement("a");
  link.href = URL.createObjectURL(new Blob([text], { type: "application/json" }));
  link.download = FILE_NAME;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), KEPT_MS);
}
