/*
 * Switches one dialog between a list of explorers and a card with the actions for one of them.
 * Only the chosen account id is kept in state; the entry itself is looked up in the current roster
 * on each render. What an action does is left to the caller, through `guide` and `visit`.
 */
import { useState } from "react";
import type { ExplorerRosterEntry } from "../../harbour/shell/roster";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { KeptList } from "../../ui/KeptList";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { ChatActionDialog } from "../chat/ChatActionDialog";
import type { ChatAction } from "../chat/records";
import { PersonPortrait } from "../PersonPortrait";
import { aboutExplorer } from "./aboutExplorer";
import "./safety.css";

interface PeopleNearbyProps {
  /** The nearest first. */
  explorers: readonly ExplorerRosterEntry[];
  /**
   * Blocks only the visit. The list, the way back and the compass guide can still be used.
   */
  busy: boolean;
  close(): void;
  /**
   * Left out by callers that have no guide to offer; the card then lacks that action.
   */
  guide?(accountId: string): void;
  visit(explorer: ExplorerRosterEntry): void;
}

/** Who is around, and the ways to them. */
export function PeopleNearby({ explorers, busy, close, guide, visit }: PeopleNearbyProps) {
  const { t } = useI18n();
  const title = t("people.nearby", {}, "People nearby");
  // An id and not an entry, because a stored entry would go stale when the roster changes, for
  // example in whether a visit is allowed.
  const [wish, choose] = useState<string | null>(null);
  // Somebody who drops out of the roster is no longer found, so the list comes back by itself. The
  // id is kept, so their card opens again if they return before another choice is made.
  const chosen = explorers.find(({ accountId }) => accountId === wish);
  // Their card comes where the rows were, also when they return after a lost connection.
  const isNew = useUntilSeen(false, chosen?.accountId);
  if (!chosen) {
    return (
      <ChatActionDialog title={title} close={close}>
        <KeptList className="people-nearby">
          {explorers.map((explorer) => (
            <li key={explorer.accountId}>
              <HudButton look="quiet" onPress={() => choose(explorer.accountId)}>
                <PersonPortrait accountId={explorer.accountId} />
                <span>
                  <b dir="auto">
                    {explorer.guildTag && `[${explorer.guildTag}] `}
                    {explorer.characterName}
                  </b>
                  <small>{aboutExplorer(t, explorer)}</small>
                </span>
              </HudButton>
            </li>
          ))}
        </KeptList>
        {explorers.length === 0 && <p>{t("people.noneNearby", {}, "No other explorers nearby.")}</p>}
      </ChatActionDialog>
    );
  }
  // Built anew on each render and possibly empty: without a guide and with `canVisit` false, the
  // card offers only the way back.
  const actions: ChatAction[] = [];
  if (guide) {
    actions.push({
      label: t("people.showGuide", {}, "Show compass guide"),
      icon: "compass",
      disabled: isNew,
      // Both actions are disabled while `isNew` holds, so that a press meant for a row does not
      // land on the action that has just taken its place.
      run: () => guide(chosen.accountId),
    });
  }
  if (chosen.canVisit) {
    actions.push({
      label: t("people.visit", {}, "Visit explorer"),
      icon: "move",
      disabled: busy || isNew,
      // Passes the entry found in this render, so the caller gets current data and not that of the
      // moment when the row was pressed.
      run: () => visit(chosen),
    });
  }
  return (
    <ChatActionDialog title={chosen.characterName} actions={actions} close={close}>
      <HudButton
        icon="back"
        look="quiet"
        aria-label={t("people.backToNearby", {}, "Back to people nearby")}
        onPress={() => choose(null)}
      >
        {title}
      </HudButton>
    </ChatActionDialog>
  );
}
