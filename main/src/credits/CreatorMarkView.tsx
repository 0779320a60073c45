import type { StudioDesign } from "@brindova/content/studio/design";
import type { CraftCreditsResult } from "@brindova/protocol/rest/credits";
import { useEffect, useState } from "react";
import { useI18n } from "../i18n";
import { StudioObjectPreview } from "../studio/StudioObjectPreview";
import { loadStudioDesignTextures } from "../studio/textures";
import { StatusLine } from "../ui/StatusLine";

type CreatorMark = NonNullable<CraftCreditsResult["mark"]>;

/** The design that a work wears, as its creator drew it. */
export function CreatorMarkView({ mark }: { mark: CreatorMark }) {
  const { t } = useI18n();
  const design = useLoadedDesign(mark);
  return (
    <div className="creator-mark">
      <b>{mark.design.title || t("project.creatorDesign", {}, "Creator design")}</b>
      {design && design !== "failed" && <StudioObjectPreview design={design} night={false} angle={-20} />}
      {!design && <StatusLine>{t("project.markLoading", {}, "Opening creator design…")}</StatusLine>}
      {design === "failed" && (
        <StatusLine>{t("project.markUnavailable", {}, "Creator design unavailable")}</StatusLine>
      )}
    </div>
  );
}

/** A poll brings the same mark as a new record: only another product or version is loaded again. */
function useLoadedDesign({ productId, version, design }: CreatorMark): StudioDesign | "failed" | undefined {
  const [loaded, setLoaded] = useState<StudioDesign | "failed">();
  // biome-ignore lint/correctness/useExhaustiveDependencies: an edition of a product never changes
  useEffect(() => {
    const leaving = new AbortController();
    const settle = (next: StudioDesign | "failed") => {
      if (!leaving.signal.aborted) setLoaded(next);
    };
    loadStudioDesignTextures(design, { productId, version }, leaving.signal).then(settle, () =>
      settle("failed"),
    );
    return () => leaving.abort();
  }, [productId, version]);
  return loaded;
}
