import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import type { GameplayHudProps } from "../harbour/shell/hudProps";
import { useI18n } from "../i18n";
import { HudButton } from "../ui/HudButton";
import { isInside, specializationOf, type You } from "./hudState";
import type { HudPanels } from "./useHudPanels";

export function carriedBy(you: You): { used: number; capacity: number } {
  const { carryCapacity } = SPECIALIZATION_DEFINITIONS[specializationOf(you)];
  return { used: you.carryUsed ?? 0, capacity: you.carryCapacity ?? carryCapacity };
}

/** The player's own buttons. */
export function Dock({ game, panels, unreadChat, socialQuiet }: GameplayHudProps & { panels: HudPanels }) {
  const { t } = useI18n();
  const { used, capacity } = carriedBy(game.you);
  const load = ` (I) · ${used}/${capacity}`;
  const chat = t("hud.chatShort", {}, "Chat");
  const unread = socialQuiet ? 0 : unreadChat;
  return (
    <nav className="hud-dock" aria-label="World actions">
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
