import type { HallBoardAction } from "@brindova/protocol/rest/social";
import { createContext, useContext } from "react";
import { request } from "../network/transport";
import type { IconName } from "../ui/icons";

/** The Community Halls' board and chat. A hall's id in `?hall=` asks for that hall alone. */

export const HALL_BOARD_PATH = "/v1/hall/board";
export const HALL_CHAT_PATH = "/v1/hall/chat";

export const HALL_EVENT_ICONS: Readonly<Record<string, IconName>> = {
  "meet-neighbours": "crew",
  "coastal-build": "build",
  "coastal-walk": "compass",
  "gather-together": "farm",
};

/** The hall that the player belongs to. */
export const HALL_MEMBERSHIP_CONTEXT = createContext<string | null>(null);

export function useHallMembership(): string | null {
  return useContext(HALL_MEMBERSHIP_CONTEXT);
}

export function postHallBoard<Answer>(action: HallBoardAction): Promise<Answer> {
  return request(HALL_BOARD_PATH, "POST", action);
}
