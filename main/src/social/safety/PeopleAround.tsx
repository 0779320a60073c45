import type { ExplorerRosterEntry } from "../../harbour/shell/roster";
import { useShellServices } from "../../harbour/shell/shell";
import { guideTo } from "../../harbour/shell/view";
import { useExplorers } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { visitExplorer } from "../../network/social";
import { PeopleNearby } from "./PeopleNearby";

interface PeopleAroundProps {
  /** On the way to somebody. The chat keeps it, since this list closes at once. */
  busy: boolean;
  setBusy(busy: boolean): void;
  close(): void;
  /** Whoever sets out does not go on chatting. */
  leaveChat(): void;
  say(notice: string): void;
}

/** The people nearby, from the chat. */
export function PeopleAround({ busy, setBusy, close, leaveChat, say }: PeopleAroundProps) {
  const { t } = useI18n();
  const shell = useShellServices();
  const explorers = useExplorers();
  const visit = async ({ accountId }: ExplorerRosterEntry) => {
    setBusy(true);
    try {
      const { message } = await visitExplorer(accountId);
      leaveChat();
      if (message) shell.notices.notify(message);
    } catch {
      say(t("social.contactActionError", {}, "Could not update this contact. Try again."));
    } finally {
      setBusy(false);
    }
  };
  return (
    <PeopleNearby
      {...{ explorers, busy, close }}
      guide={(accountId) => {
        guideTo(shell, `peer:${accountId}`);
        leaveChat();
      }}
      visit={(explorer) => void visit(explorer)}
    />
  );
}
