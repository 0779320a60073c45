import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { useEffect, useRef } from "react";
import type { GameplayHudProps } from "../harbour/shell/hudProps";
import { useI18n } from "../i18n";
import { HudButton } from "../ui/HudButton";
import { isInside, specializationOf, type You } from "./hudState";
import type { HudPanels } from "./useHudPanels";

export function carriedBy(you: You): { used: number; capacity: number } {
  const { carryCapacity } = SPECIALIZATION_DEFINITIONS[specializationOf(you)];
  return { used: you.carryUsed ?? 0, capacity: you.carryCapacity ?? carryCapacity };
}

/** The player's own buttons, hidden while a panel is open. */
export function Dock(props: GameplayHudProps & { panels: HudPanels; hidden: boolean }) {
  const { game, panels, hidden, unreadChat, socialQuiet } = props;
  const { t } = useI18n();
  const { used, capacity } = carriedBy(game.you);
  const load = ` (I) · ${used}/${capacity}`;
  const chat = t("hud.chatShort", {}, "Chat");
  const unread = socialQuiet ? 0 : unreadChat;
  return (
    <nav hidden={hidden} {...useReturningFocus(hidden)} className="hud-dock" aria-label="World actions">
      <HudButton
        icon="build"
        disabled={isInside(game.you)}
        expanded={panels.panel === "build"}
        onPress={() => panels.toggle("build")}
      >
        {t("hud.build", {}, "Build")}
      </HudButton>
      <HudButton
        icon="chat"
        badge={unread > 9 ? "9+" : unread}
        aria-label={unread > 0 ? `${chat} (${unread})` : chat}
        title={chat}
        aria-haspopup="dialog"
        onPress={() => panels.toggle("chat")}
      />
      <HudButton
        icon="bag"
        badge={used}
        aria-label={t("hud.openInventory", {}, "Open inventory") + load}
        title={t("hud.inventory", {}, "Inventory") + load}
        aria-haspopup="dialog"
        onPress={panels.openBag}
      />
    </nav>
  );
}

/** Whoever opened a panel by keyboard finds the button again. A click leaves the keys to the world. */
function useReturningFocus(hidden: boolean) {
  const opener = useRef<HTMLElement | null>(null);
  useEffect(() => {
    if (hidden) return;
    opener.current?.focus();
    opener.current = null;
  }, [hidden]);
  return {
    onClickCapture() {
      opener.current = document.querySelector<HTMLElement>(".hud-dock :focus-visible");
    },
  };
}
