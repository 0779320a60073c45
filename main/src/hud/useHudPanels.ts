import { useEffect, useState } from "react";
import type { GameplayHudProps } from "../harbour/shell/hudProps";
import type { SignalContext } from "../social/chat/signalChoice";
import { useWheelDialog } from "../ui/useWheelDialog";

/** One panel at a time covers the world. */
export type HudPanel = "materials" | "build" | "around" | "chat";

/** What the bag's screen shows, and at which building. */
export interface Station {
  tab: string;
  structureId: string | null;
  machineId: string | null;
  plotId: string | null;
}

export const NO_STATION: Station = { tab: "inventory", structureId: null, machineId: null, plotId: null };

export interface HudPanels {
  panel: HudPanel | null;
  station: Station;
  /** The ring of signals, over the chat or on its own. */
  wheel: ReturnType<typeof useWheelDialog<SignalContext>>;
  toggle(panel: HudPanel): void;
  openBag(): void;
  close(): void;
}

/** Opens panels by button and by what the server answers, and closes them when the player is elsewhere. */
export function useHudPanels({
  hubTabRequest,
  travelled,
  nearbyRequest,
  onPanel,
  onChatOpenChange,
}: GameplayHudProps): HudPanels {
  const [panel, setPanel] = useState<HudPanel | null>(null);
  const [station, setStation] = useState(NO_STATION);
  useEffect(() => {
    if (!hubTabRequest || hubTabRequest.tick <= 0) return;
    const { tab, structureId = null, machineId = null, plotId = null } = hubTabRequest;
    setStation({ tab, structureId, machineId, plotId });
    setPanel("materials");
  }, [hubTabRequest]);
  useEffect(() => {
    if (travelled > 0) setPanel(null);
  }, [travelled]);
  useEffect(() => {
    if (nearbyRequest > 0) setPanel("around");
  }, [nearbyRequest]);
  const wheel = useWheelDialog<SignalContext>();
  const isOpen = panel !== null || wheel.context !== null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: told once for each change, whoever listens
  useEffect(() => {
    onPanel(isOpen);
    return () => onPanel(false);
  }, [isOpen]);
  const isChatting = panel === "chat";
  // biome-ignore lint/correctness/useExhaustiveDependencies: told once for each change, whoever listens
  useEffect(() => onChatOpenChange(isChatting), [isChatting]);
  return {
    panel,
    station,
    wheel,
    toggle: (next) => setPanel(panel === next ? null : next),
    openBag() {
      setStation(NO_STATION);
      setPanel("materials");
    },
    close: () => setPanel(null),
  };
}
