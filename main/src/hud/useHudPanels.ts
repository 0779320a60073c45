import { useEffect, useState } from "react";
import { useShellServices } from "../harbour/shell/shell";
import { type ShellState, useShell } from "../harbour/shell/store";
import { readInvitationToken } from "../network/invitation";
import type { SignalContext } from "../social/chat/signalChoice";
import { chosenStation } from "../social/guilds/station/reach";
import { useWheelDialog } from "../ui/useWheelDialog";
import type { Station } from "./panel";
import { GUILD_STATION_TAB, type HudPanel, panelFor } from "./panels";

/** Whose letter or wish to write waits, unless something newer was said around the player. */
export function whoWrote({
  friends,
  unreadChat,
  unreadGroupChat,
}: Pick<ShellState, "friends" | "unreadChat" | "unreadGroupChat">): string | null {
  if (unreadChat + unreadGroupChat > 0) return null;
  return (
    friends.find(({ state, unreadCount = 0 }) => state === "accepted" && unreadCount > 0)?.accountId ?? null
  );
}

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
  writeTo(friendId: string): void;
  close(): void;
  /** Whether a question lies over the world, to which the player has to say yes or no. */
  setAsked(isAsked: boolean): void;
}

/** A journey with others must not take away what one writes to them. */
const staysOnTravel = (panel: HudPanel | null) => (panel === "chat" || panel === "guide" ? panel : null);

/** Opens panels by button and by what the server answers, and closes them after a journey. */
export function useHudPanels(): HudPanels {
  const { store } = useShellServices();
  const request = useShell((state) => state.hubTabRequest);
  const travelled = useShell((state) => state.travelled);
  // Whoever comes by a friend's invitation finds it at once.
  const [panel, setPanel] = useState<HudPanel | null>(() => (readInvitationToken() ? "friends" : null));
  const [station, setStation] = useState(NO_STATION);
  useEffect(() => {
    const wanted = request && panelFor(request.tab);
    if (!wanted) return;
    const { tab, structureId = null, machineId = null, plotId = null } = request;
    setStation({ tab, structureId, machineId, plotId });
    setPanel(wanted);
  }, [request]);
  useEffect(() => {
    const onStation = ({ detail }: CustomEventInit<Record<string, unknown>>) => {
      const chosen = chosenStation(detail);
      if (!chosen) return;
      setStation({
        ...NO_STATION,
        tab: GUILD_STATION_TAB + chosen.station,
        structureId: chosen.structure_id,
      });
      setPanel("guild_station");
    };
    window.addEventListener("brindova:guild-station", onStation);
    return () => window.removeEventListener("brindova:guild-station", onStation);
  }, []);
  useEffect(() => {
    const onInvitation = () => {
      if (readInvitationToken()) setPanel("friends");
    };
    window.addEventListener("invitationchange", onInvitation);
    return () => window.removeEventListener("invitationchange", onInvitation);
  }, []);
  useEffect(() => {
    if (travelled > 0) setPanel(staysOnTravel);
  }, [travelled]);
  const [friendId, setFriend] = useState<string | null>(null);
  const wheel = useWheelDialog<SignalContext>();
  const [isAsked, setAsked] = useState(false);
  // One plays at a pavilion while its board is open.
  const isOpen = (panel !== null && panel !== "pavilion") || wheel.context !== null || isAsked;
  useEffect(() => {
    store.setOpen({ hudPanel: isOpen });
    return () => store.setOpen({ hudPanel: false });
  }, [store, isOpen]);
  const isChatting = panel === "chat";
  useEffect(() => {
    store.setOpen({ chat: isChatting });
    if (isChatting) store.set({ unreadChat: 0 });
  }, [store, isChatting]);
  return {
    panel,
    station,
    wheel,
    toggle(next) {
      setFriend(next === "chat" ? whoWrote(store.get()) : null);
      setPanel(panel === next ? null : next);
    },
    friendId,
    writeTo(friend) {
      setFriend(friend);
      setPanel("chat");
    },
    openBag() {
      setStation(NO_STATION);
      setPanel("materials");
    },
    close: () => setPanel(null),
    setAsked,
  };
}
