/*
 * Lets the author tick members of the group and share a chart with them. The ticks begin with the
 * plan's recipients and then live here alone, so new props don't change them; SavedChart puts the
 * revision into the key to start afresh after each change. On a press, the ticked ids that are
 * still in the group go to the share callback as one full list.
 */
import type { ChartPlan } from "@brindova/protocol/families/voyage";
import type { CrewMember } from "@brindova/protocol/gameState";
import { useState } from "react";
import { usePending } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";

interface ChartShareListProps {
  plan: ChartPlan;
  /** Without the player. */
  members: readonly CrewMember[];
  share(recipients: string[]): void;
}

/** Who of the group may read a chart. */
export function ChartShareList({ plan, members, share }: ChartShareListProps) {
  const { t } = useI18n();
  const pending = usePending();
  const [ticked, setTicked] = useState<readonly string[]>(plan.recipients ?? []);
  // With "a" and "b" ticked but only "b" and "c" in the group, just "b" is sent. A recipient who
  // has left stays ticked unseen, and if nobody else is ticked the button is disabled.
  const chosen = members.filter(({ accountId }) => ticked.includes(accountId));
  const toggle = (id: string) =>
    setTicked(ticked.includes(id) ? ticked.filter((one) => one !== id) : [...ticked, id]);
  return (
    <>
      {members.length > 0 ? (
        <fieldset>
          <legend>{t("chart.groupMembers", {}, "Group members")}</legend>
          {members.map(({ accountId, characterName, username }) => (
            <label key={accountId} className="chart-reader">
              <input
                type="checkbox"
                checked={ticked.includes(accountId)}
                onChange={() => toggle(accountId)}
              />
              {characterName || username}
            </label>
          ))}
        </fieldset>
      ) : (
        <p>{t("chart.joinGroup", {}, "Join a Group to share this chart.")}</p>
      )}
      <p>{t("chart.recipientsHelp", {}, "Each recipient must have discovered all the stops.")}</p>
      <HudButton
        pending={pending}
        disabled={chosen.length === 0}
        onPress={() => share(chosen.map(({ accountId }) => accountId))}
      >
        {t("chart.share", {}, "Share chart")}
      </HudButton>
    </>
  );
}
