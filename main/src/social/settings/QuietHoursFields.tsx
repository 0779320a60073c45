import { useId } from "react";
import type { QuietHours } from "../quietHours";
import "./settings.css";

interface QuietHoursFieldsProps {
  hours: QuietHours;
  /** What stands beside the two fields. */
  labels: { start: string; end: string };
  save(hours: QuietHours): void;
}

/** Both ends of the quiet hours. Each is kept as soon as it is set. */
export function QuietHoursFields({ hours, labels, save }: QuietHoursFieldsProps) {
  const id = useId();
  return (
    <div className="quiet-hours">
      {(["start", "end"] as const).map((part) => (
        <div key={part} className="field">
          <label htmlFor={id + part}>{labels[part]}</label>
          <input
            id={id + part}
            type="time"
            value={hours[part]}
            onChange={(event) => save({ ...hours, [part]: event.target.value })}
          />
        </div>
      ))}
    </div>
  );
}
