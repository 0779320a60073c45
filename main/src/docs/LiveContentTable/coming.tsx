import type { ReactNode } from "react";

/** Whether the materials of the further regions are still being prepared for release. */
export const resourceUpdateComing: boolean = false;

export function ComingTag(_: { itemId: string; children: ReactNode }): ReactNode {
  return null;
}
