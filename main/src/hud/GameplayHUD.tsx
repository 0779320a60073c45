import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import { lazy, Suspense, useEffect } from "react";
import type { GameplayHudProps } from "../harbour/shell/hudProps";
import { useI18n } from "../i18n";
import { HudDialog } from "../ui/Dialog";
import { HudButton } from "../ui/HudButton";
import { BuildPanel } from "./build/BuildPanel";
import { PlacementShelf } from "./build/PlacementShelf";
import { Dock } from "./Dock";
import { FightBar } from "./fight/FightBar";
import { useChalk } from "./fight/useChalk";
import { isInside } from "./hudState";
import { CabinControls } from "./people/CabinControls";
import { ChatPlace } from "./people/ChatPlace";
import { ExplorerCard } from "./people/ExplorerCard";
import { NearbyList } from "./people/NearbyList";
import { hasLeftStation } from "./stationReach";
import { Toasts } from "./Toasts";
import { TipPopover } from "./tips/TipPopover";
import { useSavedRecap } from "./tips/useSavedRecap";
import { useHudClock } from "./useHudClock";
import { useHudKeys } from "./useHudKeys";
import { useHudPanels } from "./useHudPanels";
import "./hud.css";

const GoodsPanel = lazy(() => import("./GoodsPanel"));

/** Sends a command, unless one is on its way. */
export type GatedSend = <Kind extends CommandKind>(
  kind: Kind,
  payload: CommandPayloads[Kind],
  succeeded?: (data: Record<string, unknown>) => void,
) => void;

/** What a player has at hand in the shared world: the dock, its panels, and what the world tells. */
export default function GameplayHUD(props: GameplayHudProps) {
  const { game, pending, preview } = props;
  const { t } = useI18n();
  const now = useHudClock(game);
  const panels = useHudPanels(props);
  const send: GatedSend = (kind, payload, succeeded) => {
    if (!pending || kind === "INTERACT_STOP") props.send(kind, payload, succeeded);
  };
  const chalk = useChalk();
  const recap = useSavedRecap(game);
  useHudKeys(props, panels, chalk, send);
  const { panel, close } = panels;
  const inside = isInside(game.you);
  const isLeftBehind =
    panel === "materials" ? hasLeftStation(game, props.actor, panels.station) : panel === "build" && inside;
  useEffect(() => {
    if (isLeftBehind) close();
  });
  const isFree = panel === null;
  return (
    <section
      className="game-hud"
      aria-label={inside ? "Cabin controls" : "World and adventure controls"}
      data-panel={panel ?? undefined}
    >
      <Toasts {...props} shown={isFree} />
      {isFree && props.tipOpen && !preview && <TipPopover {...{ game, recap }} close={props.onCloseTip} />}
      <Dock {...props} panels={panels} hidden={!isFree || props.externalModalOpen} />
      {isFree && !preview && <FightBar {...props} {...{ now, chalk, send }} />}
      {isFree && !inside && preview && <PlacementShelf {...props} preview={preview} send={send} />}
      {isFree && !inside && !preview && <ExplorerCard {...props} openSignals={panels.wheel.open} />}
      {panel === "materials" && (
        <Suspense>
          <GoodsPanel {...props} {...{ now, panels, send }} />
        </Suspense>
      )}
      <ChatPlace {...props} panels={panels} />
      {panel === "build" && !inside && (
        <HudDialog title={t("hud.build", {}, "Build")} close={close}>
          <PanelNotice {...props} />
          <BuildPanel {...props} {...{ send, close }} />
        </HudDialog>
      )}
      {panel === "around" && (
        <HudDialog title={inside ? t("hud.cabinControls", {}, "Cabin controls") : "Nearby"} close={close}>
          <PanelNotice {...props} />
          {inside ? <CabinControls {...props} send={send} /> : <NearbyList {...props} {...{ send, close }} />}
        </HudDialog>
      )}
    </section>
  );
}

/** A panel lies over the notices, so it shows them too. */
function PanelNotice({ notice, onReportNotice }: GameplayHudProps) {
  if (!notice) return null;
  return (
    <div className="hud-toast">
      <p role="status">{notice}</p>
      {onReportNotice && <HudButton onPress={onReportNotice}>Report signal</HudButton>}
    </div>
  );
}
