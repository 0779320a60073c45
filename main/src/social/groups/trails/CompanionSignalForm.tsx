/*
 * Offers one picker for each of activity, pace, session length, contribution sought and meeting
 * point. It holds no state: a pick builds a new signal out of the given one and hands the whole to
 * `onChange`, and the owner passes it down again. Fields without a picker here, such as
 * `sharesContribution`, come through unchanged by the spread.
 */
import { VOYAGE_ACTIVITIES, VOYAGE_MINUTES, VOYAGE_PACES, VOYAGE_WANTS } from "@brindova/content/voyages";
import type { CompanionDiscovery } from "@brindova/protocol/rest/groups";
import type { CompanionSignal } from "@brindova/protocol/rest/social";
import { useI18n } from "../../../i18n";
import { abilityName } from "../../../i18n/ability-name";
import { told } from "../../../i18n/told";
import { PickField } from "../../../ui/choices";

interface CompanionSignalFormProps {
  signal: CompanionSignal;
  meetings: CompanionDiscovery["meetings"];
  onChange(signal: CompanionSignal): void;
}

export function CompanionSignalForm({ signal, meetings, onChange }: CompanionSignalFormProps) {
  const { t, locale } = useI18n();
  // The keys of the table become the ids of the options. That is why a picked id can be cast back
  // to the signal's own type further down: no other ids are offered.
  const labelled = (labels: Readonly<Record<string, string>>) =>
    Object.entries(labels).map(([id, label]) => ({ id, label: told(locale, label) }));
  // The picker works with text ids, so minutes go out as text and come back as a number: 30 is
  // offered as "30" and stored as 30 again.
  const lengths = VOYAGE_MINUTES.map((minutes) => ({
    id: String(minutes),
    label: t("trail.minutes", { minutes }, "{{minutes}} min"),
  }));
  const wants = VOYAGE_WANTS.map((id) => ({ id, label: abilityName(t, id) }));
  // "Any" matches no entry of `VOYAGE_WANTS`, so `find` gives undefined and the signal goes on
  // without a `wants` field at all, not with an empty one. It is taken out first, since a spread
  // of the old signal would keep the former wish.
  const pickWants = (id: string) => {
    const { wants: _, ...others } = signal;
    const wants = VOYAGE_WANTS.find((want) => want === id);
    onChange(wants ? { ...others, wants } : others);
  };
  return (
    <>
      <PickField
        label={t("guild.activity", {}, "Activity")}
        options={labelled(VOYAGE_ACTIVITIES)}
        picked={signal.activity}
        pick={(id) => onChange({ ...signal, activity: id as CompanionSignal["activity"] })}
      />
      <PickField
        label={t("trail.pace", {}, "Pace")}
        options={labelled(VOYAGE_PACES)}
        picked={signal.pace}
        pick={(id) => onChange({ ...signal, pace: id as CompanionSignal["pace"] })}
      />
      <PickField
        label={t("trail.length", {}, "Session length")}
        options={lengths}
        picked={String(signal.minutes)}
        pick={(id) => onChange({ ...signal, minutes: Number(id) as CompanionSignal["minutes"] })}
      />
      <PickField
        label={t("trail.wants", {}, "Contribution sought")}
        options={[{ id: "", label: t("trail.any", {}, "Any") }, ...wants]}
        picked={signal.wants}
        pick={pickWants}
      />
      <PickField
        label={t("trail.meeting", {}, "Public meeting point")}
        options={[
          { id: "", label: t("trail.choosePlace", {}, "Choose a place") },
          ...meetings.map(({ id, name }) => ({ id, label: name })),
        ]}
        picked={signal.meeting}
        pick={(meeting) => onChange({ ...signal, meeting })}
      />
    </>
  );
}
