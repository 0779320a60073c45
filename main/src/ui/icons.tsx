/*
 * Keeps SVG shapes by name; `satisfies` leaves the exact names in the type.
 */
import type { ReactNode } from "react";

export const GAME_ICONS = {
  close: <path d="M6 6l12 12M18 6L6 18" />,
} satisfies Record<string, ReactNode>;
