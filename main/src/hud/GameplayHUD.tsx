/*
 * Lays out everything that lies over the shared world and decides which parts may show together.
 * The open panel, from useHudPanels, is the main switch: with none open, the tip, fight bar and
 * corner shelf may appear; a panel other than the chat is drawn by PanelPlace, in the corner or
 * over the rest; the chat has its own place. Covered areas, a placement preview and the opening
 * sky hide further parts.
 */
import { CardPlace, Place, useIsSmall } from "../harbour/frame/Place";
import { useCovered } from "../harbour/shell/availability";
import { useShell } from "../harbour/shell/store";
import { useGame } from "../harbour/shell/world";
import { useI18n } from "../i18n";
import { useChalk } from "../quests/combat/useChalk";
import { accountOf } from "../scene/personId";
import { GroupChatSync } from "../social/chat/group/GroupChatSync";
import { VoicePlace } from "../social/voice/VoicePlace";
import { useReturningFocus } from "../ui/useReturningFocus";
import { Corner } from "./Corner";
import { HallButton } from "./context/HallButton";
import { GroupBanner } from "./crew/GroupBanner";
import { Dock } from "./Dock";
import { FightBar } from "./fight/FightBar";
import { isInside, isSkyOpening } from "./hudState";
import { SaidNews } from "./news/SaidNews";
import { Toasts } from "./news/Toasts";
import { PanelPlace } from "./PanelPlace";
import type { Panel } from "./panel";
import { HUD_PANELS } from "./panels";
import { ChatPlace } from "./people/ChatPlace";
import { useEnough } from "./tips/enough";
import { Milestone, useReached } from "./tips/Milestone";
import { TipPopover } from "./tips/TipPopover";
import { useSavedRecap } from "./tips/useSavedRecap";
import { useWelcome } from "./tips/useWelcome";
import { useHudClock } from "./useHudClock";
import { useHudKeys } from "./useHudKeys";
import { useHudPanels } from "./useHudPanels";
import { useLevelNews } from "./useLevelNews";
import "./hud.css";
import "./tips/tip.css";

/** What a player has at hand in the shared world: the dock, its panels, and what the world tells. */
export default function GameplayHUD() {
  const { t } = useI18n();
  const game = useGame();
  const isPlacing = useShell(({ preview }) => preview !== null);
  const hasTip = useShell(({ open }) => open.tip);
  const hidesDock = useCovered("dock");
  const hidesCrew = useCovered("crew");
  const hidesTip = useCovered("tip");
  const hidesCorner = useCovered("corner");
  // The returned function sits on the section's click capture, so it runs before the handlers of
  // the buttons inside.
  const returning = useReturningFocus(hidesCorner, ".game-context button");
  const isSmall = useIsSmall();
  // Equality alone isn't enough: with nothing selected and no guide set, both could be equally
  // empty. The selection has to be a person with an account.
  const isLed = useShell(
    ({ selected, guidedTo }) => accountOf(selected) !== undefined && selected === guidedTo,
  );
  const isGazing = isSkyOpening(game, useHudClock(game));
  const panels = useHudPanels();
  // One chalk serves both the keys and the FightBar. It is held here because the bar is unmounted
  // whenever a panel or a placement preview is open.
  const chalk = useChalk();
  const recap = useSavedRecap(game);
  useHudKeys(panels, chalk);
  useWelcome(game);
  useEnough();
  useLevelNews();
  const reached = useReached();
  const { panel, station, close } = panels;
  const isFree = panel === null;
  const isChatting = panel === "chat";
  // The chat has no row, since ChatPlace draws it. For "chat", row and screen are null and isFree
  // is false, so the banner of the Group shows while tip, fight bar and corner shelf don't.
  const row: Panel | null = panel && !isChatting ? HUD_PANELS[panel] : null;
  // Built once and placed once below, by row.inCorner. The key remounts it when another panel
  // opens, which also runs the clean-up in PanelPlace that forgets notices already read.
  const screen = row && (
    <PanelPlace
      key={panel}
      panel={row}
      openSignals={panels.wheel.open}
      writeTo={panels.writeTo}
      station={station}
      close={close}
    />
  );
  return (
    <VoicePlace>
      <GroupChatSync />
      <section
        className="game-hud"
        onClickCapture={returning}
        aria-label={
          isInside(game.you)
            ? t("hud.cabinControls", {}, "Cabin controls")
            : t("hud.worldAndAdventure", {}, "World and adventure controls")
        }
        data-panel={panel ?? undefined}
      >
        <SaidNews reached={reached} />
        <Place name="news">
          <Toasts shown={isFree || row?.inCorner === true} isUnseen={isGazing} />
        </Place>
        {(isChatting || (isFree && !hidesCrew && !isGazing)) && <GroupBanner />}
        <CardPlace name="tip" isKept={isSmall && isFree && reached?.reward !== undefined}>
          {reached && isFree && !isGazing && <Milestone reached={reached} />}
          {isFree && hasTip && !hidesTip && !isGazing && <TipPopover recap={recap} />}
        </CardPlace>
        <Place name="dock">
          <Dock panels={panels} hidden={hidesDock} />
        </Place>
        <Place name="fight">
          {isFree && !isPlacing && <FightBar chalk={chalk} />}
          {isFree && <HallButton />}
        </Place>
        <CardPlace name="corner" isLed={isLed}>
          {isFree && !hidesCorner && <Corner openSignals={panels.wheel.open} />}
          {row?.inCorner && screen}
        </CardPlace>
        <ChatPlace panels={panels} />
        {!row?.inCorner && screen}
      </section>
    </VoicePlace>
  );
}
