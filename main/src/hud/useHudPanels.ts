import { useEffect, useMemo } from "react";
import type { PanelRequest } from "../harbour/shell/results";
import { useShellServices } from "../harbour/shell/shell";
import { useShell } from "../harbour/shell/store";
import { closePanel, hasMovedOn, openPanel } from "../harbour/shell/view";
import { readInvitationToken } from "../network/invitation";
import { listen } from "../page/events";
import type { SignalContext } from "../social/chat/signalChoice";
import { chosenStation } from "../social/guilds/station/reach";
import { useWheelDialog } from "../ui/useWheelDialog";
import type { Station } from "./panel";
import { GUILD_STATION_TAB, type HudPanel, panelFor } from "./panels";

export const NO_STATION: Station = { tab: "inventory", structureId: null, machineId: null, plotId: null };

export interface HudPanels {
  /** One at a time covers the world. */
  panel: HudPanel | null;
  station: Station;
  /** The ring of signals, over the chat or on its own. */
  wheel: ReturnType<typeof useWheelDialog<SignalContext>>;
  toggle(panel: HudPanel): void;
  openBag(): void;
  /** The friend to whom the player writes in the chat. */
  friendId: string | null;
  /** What the chat shows first, if somebody has asked for it. */
  talk: PanelRequest["talk"];
  writeTo(friendId: string): void;
  /** Closes the panel that is open now, and none that is opened later. */
  close(): void;
}

/** The open panel of the shell's state, with what else opens it. */
export function useHudPanels(): HudPanels {
  const shell = useShellServices();
  const { store } = shell;
  const request = useShell((state) => state.hubTabRequest);
  const panel = (request && panelFor(request.tab)) ?? null;
  const station = useMemo((): Station => {
    const { tab, structureId = null, machineId = null, plotId = null } = request ?? NO_STATION;
    return { tab, structureId, machineId, plotId };
  }, [request]);
  useEffect(() => {
    const onStation = (detail: Record<string, unknown>) => {
      const chosen = chosenStation(detail);
      if (!chosen || hasMovedOn(store.get())) return;
      const { station: name, structure_id: structureId } = chosen;
      openPanel({ store }, { tab: GUILD_STATION_TAB + name, structureId });
    };
    // Whoever comes by a friend's invitation finds it at once.
    const onInvitation = () => {
      if (readInvitationToken()) openPanel({ store }, { tab: "friends" });
    };
    onInvitation();
    const stop = listen("guild-station", onStation);
    window.addEventListener("invitationchange", onInvitation);
    return () => {
      stop();
      window.removeEventListener("invitationchange", onInvitation);
    };
  }, [store]);
  const wheel = useWheelDialog<SignalContext>();
  const isChoosing = wheel.context !== null;
  useEffect(() => {
    store.setOpen({ signals: isChoosing });
  }, [store, isChoosing]);
  // An answer may come when something else is open by then, with what was typed into it.
  const close = () => {
    if (store.get().hubTabRequest === request) closePanel(shell);
  };
  return {
    panel,
    station,
    wheel,
    toggle(next) {
      if (panel === next) close();
      else openPanel(shell, { tab: next });
    },
    friendId: request?.friendId ?? null,
    talk: request?.talk,
    writeTo: (friendId) => openPanel(shell, { tab: "chat", friendId }),
    openBag: () => openPanel(shell, NO_STATION),
    close,
  };
}
