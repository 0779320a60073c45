/*
 * Keeps the filter, the found items and the opened preview of a catalogue of published designs.
 * While the catalogue is shown, a change of the filter starts a search after a short pause, and a
 * failure of that search goes to the status. The functions it hands out reject instead, so their
 * caller has to deal with the failure.
 */
import type { StudioDesign } from "@brindova/content/studio/design";
import type { StudioCatalogueItem, StudioCategory } from "@brindova/protocol/rest/studio";
import { useEffect, useState } from "react";
import { messageOf } from "../../network/messageOf";
import { randomUuid } from "../../network/random";
import { discoverStudioDesigns, searchStudioCatalogue } from "../../network/studioClient";
import type { Actions } from "../../ui/useActions";
import { loadStudioDesignTextures } from "../textures";

const TYPING_PAUSE_MS = 180;

export interface CatalogueFilter {
  text: string;
  category: StudioCategory | "";
  /** The id of one maker. */
  maker: string;
}

export type CatalogueView = ReturnType<typeof useCatalogue>;

/** What others have published, as far as it was asked for. It is fetched only while it is shown. */
export function useCatalogue(isShown: boolean, actions: Pick<Actions, "setStatus">) {
  const [filter, setFilter] = useState<CatalogueFilter>({ text: "", category: "", maker: "" });
  /** Nothing until the first answer. */
  const [items, setItems] = useState<StudioCatalogueItem[] | null>(null);
  const [preview, setPreview] = useState<{ item: StudioCatalogueItem; design: StudioDesign | null } | null>(
    null,
  );
  const { text, category, maker } = filter;

  const search = async (cancel?: AbortSignal) => {
    const found = await searchStudioCatalogue(text, category, maker, cancel);
    // A late answer to a cancelled search is dropped, or it would replace the items of a newer
    // filter.
    if (!cancel?.aborted) setItems(found.items);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: a search goes by what the filter holds
  useEffect(() => {
    if (!isShown) return;
    const cancel = new AbortController();
    // Three letters typed 100 ms apart send one search, since each new letter clears the timer
    // before its 180 ms are over.
    const timer = setTimeout(() => {
      search(cancel.signal).catch((error) => {
        if (!cancel.signal.aborted)
          actions.setStatus(messageOf(error, "The Studio could not complete that action."));
      });
    }, TYPING_PAUSE_MS);
    return () => {
      clearTimeout(timer);
      cancel.abort();
    };
  }, [isShown, text, category, maker]);

  return {
    filter,
    setFilter,
    items,
    preview,
    search,
    /** Asks for a handful by chance. */
    async discover(): Promise<string> {
      // The typed text plays no part here. An empty maker or category spreads to nothing, so the
      // request lacks that field.
      const found = await discoverStudioDesigns({
        requestId: randomUuid(),
        ...(maker && { maker }),
        ...(category && { category }),
      });
      setItems(found.items);
      return found.items.length > 0
        ? "Discovery batch loaded."
        : "There are no published designs to discover yet.";
    },
    async openPreview(item: StudioCatalogueItem): Promise<void> {
      setPreview({ item, design: null });
      try {
        const design = await loadStudioDesignTextures(item.design, item);
        // The pictures may arrive after the preview was closed or another item opened; then what
        // is shown stays as it is.
        setPreview((shown) => (shown?.item === item ? { item, design } : shown));
      } catch (error) {
        setPreview(null);
        throw error;
      }
    },
    closePreview: () => setPreview(null),
  };
}
