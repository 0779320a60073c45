import type { StudioTexture } from "@brindova/content/studio/design";
import type { StudioCatalogueItem } from "@brindova/protocol/rest/studio";
import { readFileAsDataUrl, STUDIO_API_BASE, studioTextureRecord } from "../network/studioClient";
import { requestStudioPng } from "../network/transport";

const UUID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;

/** A published edition that a design belongs to. Without its assets, sizes and fingerprints stay unknown. */
type Edition = Pick<StudioCatalogueItem, "productId" | "version"> &
  Partial<Pick<StudioCatalogueItem, "assets">>;

interface Stored {
  textures: readonly { assetId: string; slotName: string }[];
}

/** Fetches the pictures of a stored design: a published one's from its edition, else the player's own. */
export async function loadStudioDesignTextures<Design extends Stored>(
  design: Design,
  product?: Edition,
  signal?: AbortSignal,
): Promise<Omit<Design, "textures"> & { textures: StudioTexture[] }> {
  const folder = product ? `/products/${product.productId}/versions/${product.version}/assets/` : "/assets/";
  const textures = design.textures.map(async ({ assetId, slotName }) => {
    // Others made these designs: their ids must not lead to another address.
    if (!UUID.test(assetId) || (product && !UUID.test(product.productId))) {
      throw new Error("This design is unavailable.");
    }
    const png = new Blob([await requestStudioPng(STUDIO_API_BASE + folder + assetId, signal)], {
      type: "image/png",
    });
    const known = product?.assets?.find(({ id }) => id === assetId);
    const asset = known ?? { id: assetId, bytes: png.size, width: 0, height: 0, sha256: "" };
    return studioTextureRecord(slotName, asset, await readFileAsDataUrl(png));
  });
  return { ...design, textures: await Promise.all(textures) };
}

export function bytesOfDataUrl(dataUrl: string): Uint8Array<ArrayBuffer> {
  const text = atob(dataUrl.slice(dataUrl.indexOf(",") + 1));
  return Uint8Array.from(text, (letter) => letter.charCodeAt(0));
}
