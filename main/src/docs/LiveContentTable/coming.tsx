import { REGIONAL_ITEM_IDS } from "@brindova/content/regional/ids";
import type { ReactNode } from "react";
import { Tag } from "../../ui/ContentTables";
import { FEATURE_SNAPSHOT } from "../registry";

const chart = FEATURE_SNAPSHOT.features.find(({ slug }) => slug === "resource-chart-rare-harvests");

/** Whether the materials of the further regions are still being prepared for release. */
export const resourceUpdateComing = chart?.delivery_stage !== "Complete";

/** Marks such a material while it is. */
export function ComingTag({ itemId, children }: { itemId: string; children: ReactNode }) {
  const isComing = resourceUpdateComing && REGIONAL_ITEM_IDS.some((id) => id === itemId);
  return isComing && <Tag>{children}</Tag>;
}
