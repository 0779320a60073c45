import { VOYAGE_ACTIVITIES, VOYAGE_MINUTES, VOYAGE_PACES, VOYAGE_WANTS } from "@brindova/content/voyages";
import type { CompanionDiscovery } from "@brindova/protocol/rest/groups";
import type { CompanionSignal } from "@brindova/protocol/rest/social";
import { PickField } from "../../../ui/choices";

interface CompanionSignalFormProps {
  signal: CompanionSignal;
  meetings: CompanionDiscovery["meetings"];
  onChange(signal: CompanionSignal): void;
}

const labelled = (labels: Readonly<Record<string, string>>) =>
  Object.entries(labels).map(([id, label]) => ({ id, label }));

const ACTIVITIES = labelled(VOYAGE_ACTIVITIES);
const PACES = labelled(VOYAGE_PACES);
const LENGTHS = VOYAGE_MINUTES.map((minutes) => ({ id: String(minutes), label: `${minutes} min` }));
const WANTS = [{ id: "", label: "Any" }, ...VOYAGE_WANTS.map((id) => ({ id, label: id }))];

export function CompanionSignalForm({ signal, meetings, onChange }: CompanionSignalFormProps) {
  const pickWants = (id: string) => {
    const { wants: _, ...others } = signal;
    const wants = VOYAGE_WANTS.find((want) => want === id);
    onChange(wants ? { ...others, wants } : others);
  };
  return (
    <>
      <PickField
        label="Activity"
        options={ACTIVITIES}
        picked={signal.activity}
        pick={(id) => onChange({ ...signal, activity: id as CompanionSignal["activity"] })}
      />
      <PickField
        label="Pace"
        options={PACES}
        picked={signal.pace}
        pick={(id) => onChange({ ...signal, pace: id as CompanionSignal["pace"] })}
      />
      <PickField
        label="Session length"
        options={LENGTHS}
        picked={String(signal.minutes)}
        pick={(id) => onChange({ ...signal, minutes: Number(id) as CompanionSignal["minutes"] })}
      />
      <PickField label="Contribution sought" options={WANTS} picked={signal.wants} pick={pickWants} />
      <PickField
        label="Public meeting point"
        options={[
          { id: "", label: "Choose a place" },
          ...meetings.map(({ id, name }) => ({ id, label: name })),
        ]}
        picked={signal.meeting}
        pick={(meeting) => onChange({ ...signal, meeting })}
      />
    </>
  );
}
