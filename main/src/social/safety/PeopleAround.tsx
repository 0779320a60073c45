/*
 * Connects the list of people nearby to the shell and the network. It passes the current explorers
 * down and turns a chosen account id into a compass guide or a visit, both of which end by leaving
 * the chat.
 */
import { useShellServices } from "../../harbour/shell/shell";
import { guideTo } from "../../harbour/shell/view";
import { useExplorers } from "../../harbour/shell/world";
import { visitExplorer } from "../../network/social";
import { personId } from "../../scene/personId";
import type { Contacts } from "../../ui/useActions";
import { PeopleNearby } from "./PeopleNearby";

interface PeopleAroundProps extends Contacts {
  close(): void;
  /** Whoever sets out does not go on chatting. */
  leaveChat(): void;
}

/** The people nearby, from the chat. */
export function PeopleAround({ isBusy, run, close, leaveChat }: PeopleAroundProps) {
  const shell = useShellServices();
  const explorers = useExplorers();
  const visit = async (accountId: string) => {
    // The chat is left only after the visit has been accepted. A rejection skips the rest and
    // reaches `run` with the chat still open.
    const { message } = await visitExplorer(accountId);
    leaveChat();
    if (message) shell.notices.notify(message);
    // Any message has already gone out as a notice, which outlasts the chat, so no text is handed
    // to `run`.
    return "";
  };
  return (
    <PeopleNearby
      explorers={explorers}
      close={close}
      busy={isBusy}
      guide={(accountId) => {
        // Setting the guide is not awaited and does not go through `run`, so it also works while
        // another action is busy.
        guideTo(shell, personId(accountId));
        leaveChat();
      }}
      visit={({ accountId }) => run(() => visit(accountId))}
    />
  );
}
