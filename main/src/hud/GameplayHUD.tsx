import { isHudCovered } from "../harbour/shell/availability";
import { useShell } from "../harbour/shell/store";
import { useGame } from "../harbour/shell/world";
import { useI18n } from "../i18n";
import { GroupChatSync } from "../social/chat/group/GroupChatSync";
import { VoicePlace } from "../social/voice/VoicePlace";
import { Corner } from "./Corner";
import { GroupBanner } from "./crew/GroupBanner";
import { Dock } from "./Dock";
import { FightBar } from "./fight/FightBar";
import { useChalk } from "./fight/useChalk";
import { isInside } from "./hudState";
import { PanelPlace } from "./PanelPlace";
import { HUD_PANELS } from "./panels";
import { ChatPlace } from "./people/ChatPlace";
import { Toasts } from "./Toasts";
import { TipPopover } from "./tips/TipPopover";
import { useSavedRecap } from "./tips/useSavedRecap";
import { useWelcome } from "./tips/useWelcome";
import { useHudKeys } from "./useHudKeys";
import { useHudPanels } from "./useHudPanels";
import { useLevelNews } from "./useLevelNews";
import "./hud.css";
import "./news.css";
import "./tips/tip.css";

/** What a player has at hand in the shared world: the dock, its panels, and what the world tells. */
export default function GameplayHUD() {
  const { t } = useI18n();
  const game = useGame();
  const isPlacing = useShell(({ preview }) => preview !== null);
  const hasTip = useShell(({ open }) => open.tip);
  const isCovered = useShell(isHudCovered);
  const panels = useHudPanels();
  const chalk = useChalk();
  const recap = useSavedRecap(game);
  useHudKeys(panels, chalk);
  useWelcome(game);
  useLevelNews();
  const { panel, station, close } = panels;
  const isFree = panel === null;
  return (
    <VoicePlace>
      <GroupChatSync />
      <section
        className="game-hud"
        aria-label={
          isInside(game.you)
            ? t("hud.cabinControls", {}, "Cabin controls")
            : t("hud.worldAndAdventure", {}, "World and adventure controls")
        }
        data-panel={panel ?? undefined}
      >
        <div className="hud-messages">
          <Toasts shown={isFree} />
          {isFree && !isCovered && <GroupBanner setAsked={panels.setAsked} />}
        </div>
        {/* It makes room for maps and is there again afterwards. */}
        {isFree && hasTip && !isCovered && !isPlacing && <TipPopover recap={recap} />}
        <Dock panels={panels} hidden={isCovered} />
        {isFree && !isPlacing && <FightBar chalk={chalk} />}
        {isFree && <Corner openSignals={panels.wheel.open} />}
        <ChatPlace panels={panels} />
        {panel && panel !== "chat" && (
          <PanelPlace
            key={panel}
            panel={HUD_PANELS[panel]}
            openSignals={panels.wheel.open}
            writeTo={panels.writeTo}
            station={station}
            close={close}
          />
        )}
      </section>
    </VoicePlace>
  );
}
