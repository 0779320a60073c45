import type { InvitationsDirectory } from "@brindova/protocol/rest/friends";
import { fetchFriendsDirectory } from "../../network/social";
import { listen, type PageEvents } from "../../page/events";
import { everyWhileSeen } from "../../page/everyWhileSeen";
import { pauseInvitationPolling, publishInvitationCount } from "./invitationBadge";

const TICK_MS = 2000;
const READ_EVERY_MS = 10_000;

export interface InvitationListener {
  /** The player shows somebody a new link, and waits for it to be opened. */
  sharing: boolean;
  onRead(directory: InvitationsDirectory): void;
  /** The player has blocked somebody. */
  onHide(accountId: string): void;
  onLoadError(): void;
}

/** Keeps an open list of invitations fresh. Meanwhile the badge on the dock takes its count from here. */
export function createInvitationReader(listener: () => InvitationListener) {
  /** Rises with each read and change: only the latest answer counts. */
  let generation = 0;
  let reading: number | null = null;
  let isOpen = false;
  let readAt = 0;

  const refresh = async (force = false): Promise<void> => {
    if (!force && reading !== null) return;
    const own = ++generation;
    reading = own;
    readAt = performance.now();
    try {
      const directory = await fetchFriendsDirectory();
      if (!isOpen || own !== generation) return;
      listener().onRead(directory);
      publishInvitationCount(directory);
    } finally {
      if (reading === own) reading = null;
    }
  };
  const refreshQuietly = (force: boolean) => void refresh(force).catch(() => {});

  return {
    refresh,
    refreshQuietly,
    /** An answer that is on its way no longer tells how things are. */
    invalidate() {
      generation++;
    },
    /** Gives what ends it. */
    start(): () => void {
      isOpen = true;
      pauseInvitationPolling(true);
      refresh().catch(() => isOpen && listener().onLoadError());
      const onChange = (detail: PageEvents["social-refresh"]) => {
        const id = detail?.hidden_account_id;
        if (id) listener().onHide(id);
        refreshQuietly(true);
      };
      const page = new AbortController();
      const look = () => {
        if (listener().sharing || performance.now() - readAt >= READ_EVERY_MS) refreshQuietly(false);
      };
      everyWhileSeen(TICK_MS, look, page.signal);
      listen("invitation_changed", onChange, page.signal);
      listen("social-refresh", onChange, page.signal);
      return () => {
        isOpen = false;
        generation++;
        reading = null;
        pauseInvitationPolling(false);
        page.abort();
      };
    },
  };
}
