/*
 * Shows a labelled bar whose filled part and progressbar values are kept between 0 and `max`,
 * while the text shows the numbers as given.
 */
import "./controls.css";

interface MeterProps {
  label: string;
  value: number;
  max: number;
  /** What is shown and read out, else "value/max". */
  text?: string;
  tone?: "plain" | "good" | "warning" | "bad";
}

export function Meter({ label, value, max, text = `${value}/${max}`, tone = "plain" }: MeterProps) {
  // A `max` of 0 gives an empty bar instead of a division by zero. 30 of 20 fills 100%, yet still
  // reads "30/20".
  const share = max > 0 ? Math.min(1, Math.max(0, value / max)) : 0;
  return (
    <div className={`meter meter--${tone}`}>
      <span className="meter-label">{label}</span>
      <span className="meter-text" aria-hidden="true">
        {text}
      </span>
      <div
        role="progressbar"
        aria-label={label}
        aria-valuemin={0}
        aria-valuemax={max}
        aria-valuenow={Math.min(max, Math.max(0, value))}
        aria-valuetext={text}
        className="meter-track"
      >
        <div className="meter-fill" style={{ inlineSize: `${share * 100}%` }} />
      </div>
    </div>
  );
}
