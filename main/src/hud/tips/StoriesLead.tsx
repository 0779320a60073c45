import type { QuestJournalReply } from "@brindova/protocol/rest/quests";
import { useEffect, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";
import { openJournal } from "../../harbour/shell/view";
import { useI18n } from "../../i18n";
import { request } from "../../network/transport";
import { HudButton } from "../../ui/HudButton";

/** Beside what is still to build there are stories to follow: leads there once, whoever has none yet. */
export function StoriesLead() {
  const { t } = useI18n();
  const shell = useShellServices();
  const hasSeenJournal = useShell((state) => state.hasSeenJournal);
  const hasNoStory = useHasNoStory(!hasSeenJournal);
  if (hasSeenJournal || !hasNoStory) return null;
  return (
    <>
      <p>
        {t("hud.storiesWait", {}, "There are stories to follow, too. Your Quest Journal has their leads.")}
      </p>
      <HudButton look="primary" onPress={() => openJournal(shell)}>
        {t("quest.readLeads", {}, "Read your known leads")}
      </HudButton>
    </>
  );
}

/** Nobody is sent to the Journal before the server has told that they need it. */
function useHasNoStory(isAsked: boolean): boolean {
  const [hasNone, setHasNone] = useState(false);
  useEffect(() => {
    if (!isAsked) return;
    const left = new AbortController();
    request<QuestJournalReply>("/v1/quests", "GET", undefined, true, left.signal).then(
      ({ records }) => !left.signal.aborted && setHasNone(records.length === 0),
      () => {},
    );
    return () => left.abort();
  }, [isAsked]);
  return hasNone;
}
